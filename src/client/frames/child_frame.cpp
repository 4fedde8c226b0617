// Child frames: what they show. Their way through activation is in child_frame_activation.cpp.
#include "client/frames/child_frame.h"

#include "client/data/document_settings/open_document_settings.h"
#include "client/frames/command_icons.h"
#include "client/frames/editor_services.h"
#include "client/frames/main_frame.h"
#include "client/tdic/defined_words/manager.h"
#include "platform/system/network_paths.h"
#include "platform/window/command_bars.h"
#include "platform/window/command_ids.h"

#include <QCloseEvent>
#include <QLabel>
#include <QProgressBar>
#include <QStackedWidget>
#include <QStatusBar>
#include <QVBoxLayout>

namespace {

constexpr int iconInterval = 100; // milliseconds

// Their pictures stand for the documents themselves.
constexpr CommandId iconCommands[] = {CommandId::NewEnglishDocument, CommandId::NewJapaneseDocument,
                                      CommandId::OpenWebSearchPage};

// The number is cast without a check, so SheetKind has to number its values as the directions do.
SheetKind kindOf(int direction)
{
    return static_cast<SheetKind>(direction);
}

} // namespace

CqvDeskChildFrame::CqvDeskChildFrame(CqvDeskMainFrame& mainFrame, int direction)
    : CexpWorksheet(mainFrame, kindOf(direction)), owner(mainFrame), translationDirection(direction),
      views(new QStackedWidget), statusBar(new QStatusBar), statusText(new QLabel), progress(new QProgressBar)
{
    auto* inside = new QWidget;
    auto* layout = new QVBoxLayout(inside);
    layout->setContentsMargins({});
    layout->setSpacing(0);
    layout->addWidget(views, 1);
    layout->addWidget(statusBar);
    statusBar->setSizeGripEnabled(false);
    statusBar->addWidget(statusText, 1);
    statusBar->addPermanentWidget(progress);
    progress->hide();
    setWidget(inside);
    // The direction is the index: 0 and 1 give the two document pictures, WebPages (2) the third.
    // Another value would read past the array.
    setWindowIcon(commandIcon(iconCommands[direction]));
    setFocusProxy(views);
    showProgressBar(owner.services().settings.frame.progressBar != 0);

    clearTimer.setSingleShot(true);
    connect(&clearTimer, &QTimer::timeout, this, [this] { SetStatusText({}); });
    iconTimer.setInterval(iconInterval);
    connect(&iconTimer, &QTimer::timeout, this, [this] {
        // The picture changes at each tick of 100 ms, so a full cycle takes 200 ms.
        translatingIconShown = !translatingIconShown;
        setTabIcon(translatingIconShown ? owner.translatingIcon() : ownIcon);
    });

    // For web pages settings stays null, and code that uses it has to rule them out first. The
    // word manager is made second because it takes a reference to the settings.
    if (direction != WebPages) {
        settings = owner.services().documentSettings.create(direction, this);
        settings->definedWords = std::make_unique<CdefwordMgr>(*settings);
    }
    owner.services().settings.windows.add(*this);
}

CqvDeskChildFrame::~CqvDeskChildFrame()
{
    // leave() comes first, as it may still call the view, the main frame and the engine manager.
    // It does nothing if this frame is not the active one.
    leave();
    owner.services().settings.windows.remove(*this);
    delete widget(); // the views know the document
    // The document goes only after the widgets above, and the engine is released last.
    content.reset();
    owner.services().engine.Release(this);
}

// Document and view

void CqvDeskChildFrame::setDocument(std::unique_ptr<FrameDocument> document)
{
    content = std::move(document);
    content->owner = this;
    // The title is read through content when the signal arrives. The connection ends with the
    // document that sends it.
    const auto showTitle = [this] { setWindowTitle(content->title()); };
    connect(content.get(), &FrameDocument::titleChanged, this, showTitle);
    showTitle();
}

FrameView* CqvDeskChildFrame::view() const
{
    return static_cast<FrameView*>(views->currentWidget());
}

FrameView* CqvDeskChildFrame::documentView() const
{
    // Index 0 is the view that was shown first, so the document's view has to be shown before any
    // preview. The result is null as long as there is no view.
    return static_cast<FrameView*>(views->widget(0));
}

void CqvDeskChildFrame::showView(FrameView* view)
{
    // addWidget() appends: a preview gets index 1 and leaves the document's view at index 0.
    views->addWidget(view);
    views->setCurrentWidget(view);
    views->setFocusProxy(view);
}

void CqvDeskChildFrame::closeView(FrameView* closed)
{
    // removeWidget() does not delete the view. deleteLater() does so once control is back in the
    // event loop, so a handler of the closed view that led here can still return.
    views->removeWidget(closed);
    closed->hide();
    closed->deleteLater();
    views->setFocusProxy(view());
    if (view())
        view()->setFocus();
}

QString CqvDeskChildFrame::toolTip() const
{
    if (!content || content->path().empty())
        return windowTitle();
    return QString::fromStdU16String(platform::shownPath(content->path()));
}

bool CqvDeskChildFrame::isTranslating() const
{
    return documentView() && documentView()->isTranslating();
}

void CqvDeskChildFrame::closeEvent(QCloseEvent* event)
{
    // If SaveModified() gives false, the window stays open and nothing below happens.
    if (content && !content->SaveModified()) {
        event->ignore();
        return;
    }
    // This is the last frame, and the arrangement is taken while the frame still exists.
    if (owner.childFrames().size() == 1)
        owner.rememberArrangement(*this);
    CexpWorksheet::closeEvent(event);
}

// Commands

std::span<const CommandTarget::Entry> CqvDeskChildFrame::commands() const
{
    static const Entry table[] = {
        on(CommandId::Close, &CqvDeskChildFrame::onClose),
        on(CommandId::ShowProgressBar, &CqvDeskChildFrame::onToggleProgressBar,
           &CqvDeskChildFrame::updateToggleProgressBar),
    };
    return table;
}

CommandTarget* CqvDeskChildFrame::nextCommandTarget() const
{
    return &owner;
}

void CqvDeskChildFrame::onClose()
{
    close();
}

void CqvDeskChildFrame::onToggleProgressBar()
{
    CdataAppParam& app = owner.services().settings;
    app.frame.progressBar = !app.frame.progressBar;
    app.windows.ShowProgressBars(app.frame.progressBar);
}

void CqvDeskChildFrame::updateToggleProgressBar(CommandState& state)
{
    // isHidden() tells whether the bar itself was hidden; isVisible() would also be false while a
    // parent is not shown.
    state.check(!statusBar->isHidden());
}

void CqvDeskChildFrame::postEngineCommand(int command)
{
    // Queued on this frame: the command runs after the caller has returned, and is dropped if the
    // frame is destroyed before. The target is looked up only then, and without a view the frame
    // itself takes the command.
    QMetaObject::invokeMethod(
        this,
        [this, command] {
            CommandTarget* target = documentView();
            (target ? target : this)->runCommand(CommandId(command));
        },
        Qt::QueuedConnection);
}

// Status line and tab

void CqvDeskChildFrame::showProgressBar(bool on)
{
    // The setting hides the whole status line, text included, and an edition without windowStatus
    // never shows it.
    statusBar->setVisible(on && owner.services().settings.edition.features.windowStatus);
}

void CqvDeskChildFrame::SetStatusText(const QString& text)
{
    // A clearing still pending from an earlier text would otherwise wipe out the new one.
    clearTimer.stop();
    statusText->setText(text);
}

int CqvDeskChildFrame::ShowProgress(int position, int maximum, const QString& text, bool withTime,
                                    int clearDelay)
{
    // Comes before the test against the maximum, so position 0 starts the clock even when the
    // maximum is 0 too.
    if (position <= 0) {
        progressTime.start();
        SetStatusText(text);
        progress->reset();
        progress->show();
        return 0;
    }
    const int elapsed = progressTime.isValid() ? int(progressTime.elapsed()) : 0;
    // 12345 ms becomes "12.3".
    const QString seconds = QString::number(elapsed / 1000.0, 'f', 1);
    if (position < maximum) {
        SetStatusText(withTime ? u"%1(%2秒経過)"_qs.arg(text, seconds) : text);
        // Position 3 of 8 gives 300 / 8 = 37 percent. The product is made in 64 bits, since 100
        // times a position above 21474836 does not fit an int.
        progress->setValue(int(100LL * position / maximum));
        progress->show();
    } else {
        progress->hide();
        SetStatusText(withTime ? u"%1(処理に要した時間 %2秒)"_qs.arg(text, seconds) : text);
        // Started after SetStatusText(), which stops this timer.
        clearTimer.start(clearDelay);
    }
    return elapsed;
}

void CqvDeskChildFrame::StartIconTimer(bool on)
{
    // A second start would take the tab's current picture, perhaps the translating one, for
    // ownIcon, and the real one would be lost.
    if (on == iconTimer.isActive())
        return;
    if (on) {
        ownIcon = tabIcon();
        iconTimer.start();
    } else {
        iconTimer.stop();
        translatingIconShown = false;
        setTabIcon(ownIcon);
    }
}
