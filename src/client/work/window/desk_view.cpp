/*
 * Builds two edit panes over one text, keeps one of them active, lays them out around a movable
 * bar and holds the translation run of the window. Create() makes the panes and sets `active`,
 * which is null before that and again while the view is destroyed, so many methods test it first.
 * Mouse and key events only move an outline of the bar; when it is dropped, `split` takes the new
 * position and layOut() turns it into the geometry and visibility of the panes. The run begins
 * when the frame is activated and lasts, across later activations, until the view ends.
 */
#include "client/work/window/desk_view.h"

#include "client/edit/display_settings.h"
#include "client/find/window/jump_dialog.h"
#include "client/find/window/text_dialog.h"
#include "client/frames/child_frame.h"
#include "client/frames/main_frame.h"
#include "client/tool/syntax/window/syntax_window.h"
#include "client/trm/assist/work_assist.h"
#include "client/work/window/document_run.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "platform/window/composed_text.h"
#include "platform/window/progress.h"

#include <QKeyEvent>
#include <QMouseEvent>
#include <QPainter>

using Shown = PaneSplit::Shown;

CqvDeskView::CqvDeskView(CqvDeskChildFrame& frame, CommandServices& services)
    : FrameView(frame), services(services)
{
    setFocusPolicy(Qt::StrongFocus);
    setCursor(Qt::SplitVCursor); // the panes cover all but the bar
    setMouseTracking(true);      // after the split command the bar follows without a pressed button
    followWordPane();
}

CqvDeskView::~CqvDeskView()
{
    // The run ends while both panes still exist and GetEdit() still answers. A view whose Create()
    // failed has no active pane and skips this.
    if (active)
        closeTranslation();
    // The panes ask this view while they end, and the upper one has to outlive the lower one.
    active = nullptr;
    // Both pointers are null if Create() was never called, which delete accepts. Left to the
    // QWidget destructor, these children would end only after the members of this class were gone,
    // too late for the panes to ask anything.
    delete lower;
    delete upper;
}

bool CqvDeskView::Create()
{
    const CdataAppParam& settings = services.settings();
    upper = new EditPaneWidget(this, *this);
    lower = new EditPaneWidget(this, *this);
    const CdataNIo::Options import{.installFolder = settings.GetSystemPath(),
                                   .eightBitConv = settings.eightBitConv != 0};
    // A negative result means failure, and || keeps the lower pane from being created on an upper
    // one that failed. Direction, import options and work path go to the upper pane alone, because
    // the lower one is created from it. After a failure `active` stays null.
    if (upper->pane().Create(direction(), import, settings.GetWorkPath(),
                             !settings.edition.features.manySentences) < 0 ||
        lower->pane().Create(upper->pane()) < 0) {
        CmsgApi::instance().Display(window(), MessageKind::Box | MessageKind::Error,
                                    MessageId::WorkFileNotCreated);
        return false;
    }
    // The lower pane starts as the active one. This has to be set before the lines below, which
    // load the categories and build `display` through it.
    active = &lower->pane();
    active->model().LoadCategories(settings.bookmarkCategories);
    // Takes the place of the dictionaries when the frame has no document settings. It is static so
    // that it outlives this call, as `display` does.
    static const CMorvaneDataDictList noDictionaries;
    const CdataDocParam* documentSettings = frame().documentSettings();
    display = std::make_unique<PaneDisplaySettings>(
        *active, documentSettings ? documentSettings->dictionaries.active : noDictionaries);
    ApplyViewSettings();
    layOut();
    return true;
}

int CqvDeskView::direction() const
{
    return frame().direction();
}

SettingsWindow& CqvDeskView::translationWindow()
{
    return frame();
}

CqvDeskMainFrame& CqvDeskView::mainFrame() const
{
    return frame().mainFrame();
}

CqvDeskEdit* CqvDeskView::GetEdit() const
{
    return active;
}

// Answers the lower widget unless the upper pane is the active one, so with no active pane the
// result is still the lower widget, or null before Create().
EditPaneWidget* CqvDeskView::activeWidget() const
{
    return active && active == &upper->pane() ? upper : lower;
}

platform::Path CqvDeskView::documentPath() const
{
    const FrameDocument* document = frame().document();
    if (!document)
        return {};
    // A document that was never given a path is named by its title, so the result is not
    // necessarily a file that exists.
    return document->path().empty() ? platform::Path(document->title().toStdU16String()) : document->path();
}

void CqvDeskView::takeFocus()
{
    if (active)
        active->Activate();
}

// Focus that reaches the view itself, for example through a click on the bar, is passed on to the
// active pane.
void CqvDeskView::focusInEvent(QFocusEvent*)
{
    takeFocus();
}

void CqvDeskView::ClearText()
{
    if (!active)
        return;
    platform::enterComposedText(this); // else it would come into the next document
    active->model().ResetContents(true, true);
    active->model().LoadCategories(services.settings().bookmarkCategories);
}

// Needs `display`, so it must not run before Create() has made it. A new font can change the line
// height that layOut() reads, hence the layout at the end.
void CqvDeskView::ApplyViewSettings()
{
    services.settings().ApplyDisplaySettings(*display);
    services.settings().ApplyEditorSettings(*display);
    layOut();
}

EditDisplayPort* CqvDeskView::displaySettings()
{
    return display.get();
}

const CdataNBase* CqvDeskView::text() const
{
    return active ? &active->model() : nullptr;
}

QString CqvDeskView::caretText() const
{
    if (!active)
        return {};
    const model::TextPosition caret = active->GetCaretPos();
    return u"%1%2 :%3"_qs.arg(caret.side == model::Side::Source ? u"原文"_qs : u"訳文"_qs)
        .arg(caret.line.n, 6)
        .arg(caret.unit, 5);
}

bool CqvDeskView::wantsJapaneseInput() const
{
    return active && activeWidget()->wantsJapaneseInput();
}

RunFrame* CqvDeskView::runFrame() const
{
    return run.get();
}

CcmdTrsState* CqvDeskView::translationRun() const
{
    return run ? &run->run() : nullptr;
}

MessageId CqvDeskView::stopQuestion() const
{
    // Readings are asked about before back translation, and plain translation is the answer when
    // neither is running or there is no assist.
    if (const WorkAssist* assist = services.workAssist()) {
        if (assist->GetAssignTranMgr().isRunning(runFrame()))
            return MessageId::AskStopReadings;
        if (assist->GetVerifyTranMgr().isRunning(runFrame()))
            return MessageId::AskStopBackTranslation;
    }
    return MessageId::AskStopTranslation;
}

void CqvDeskView::openTranslation()
{
    if (!run)
        run = DocumentRun::make(*this);
}

void CqvDeskView::closeTranslation()
{
    if (WorkAssist* assist = services.workAssist(); assist && run) {
        // The assist runs hear of the closing while the DocumentRun still exists, since they get a
        // reference to it. Resetting first would leave nothing to pass.
        for (AssistRun* each : assist->runs())
            each->OnWindowClosed(*run);
    }
    run.reset();
}

void CqvDeskView::clearSelection()
{
    if (active)
        active->ClearHighlights(true);
}

void CqvDeskView::frameActivated(int)
{
    if (active)
        openTranslation();
}

void CqvDeskView::frameDeactivated()
{
    // Rejecting also deletes this dialog because it has WA_DeleteOnClose, so the next one starts
    // from the sentence of that moment. The find dialog below is only hidden and keeps its input.
    if (jumpDialog)
        jumpDialog->reject();
    // It would search a document that nobody sees.
    if (findDialog)
        findDialog->hide();
    // It shows a sentence of this document.
    if (syntaxWindow)
        syntaxWindow->close();
}

// The bar between the panes

void CqvDeskView::layOut()
{
    // A resize can arrive before Create() has made the panes.
    if (!lower)
        return;
    const Shown before = split.shown();
    // The second value is two text lines of the lower pane plus the margin: with lines of 18
    // pixels, 36 plus PaneLayout::Margin.
    split.resize(height(), 2 * lower->lineHeight() + PaneLayout::Margin);
    upper->setGeometry(0, 0, width(), split.upperHeight());
    lower->setGeometry(0, split.lowerTop(), width(), split.lowerHeight());
    upper->setVisible(split.shown() != Shown::Lower);
    lower->setVisible(split.shown() != Shown::Upper);
    if (split.shown() != before)
        update();
}

void CqvDeskView::showPanes()
{
    layOut();
    update();
    // When one pane is hidden, the visible one has to become active, or commands would go to text
    // that nobody sees. With both shown the active pane stays as it was.
    EditPaneWidget* visible = split.shown() == Shown::Upper ? upper : lower;
    if (split.shown() != Shown::Both || !active)
        visible->pane().Activate();
}

void CqvDeskView::resizeEvent(QResizeEvent*)
{
    // Read before layOut(), because hiding a focused widget takes its focus away. If the lower
    // pane had the focus, the upper one gets it; otherwise the upper one only becomes active and
    // the focus stays where the user has it.
    const bool hadFocus = lower && lower->hasFocus();
    layOut();
    if (!active || split.shown() != Shown::Upper || active == &upper->pane())
        return;
    // Commands must not go to the pane that gave way.
    if (hadFocus)
        upper->pane().Activate();
    else
        paneActivated(upper->pane());
}

void CqvDeskView::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    // Only the bar is painted, as the panes are child widgets that draw themselves.
    // QRect::bottom() is the last row inside the area, so both lines lie one pixel within its
    // edges.
    const QRect area(0, split.barTop(), width(), PaneSplit::BarHeight);
    painter.fillRect(area, palette().button());
    painter.setPen(palette().color(QPalette::Light));
    painter.drawLine(area.left(), area.top() + 1, area.right(), area.top() + 1);
    painter.setPen(palette().color(QPalette::Dark));
    painter.drawLine(area.left(), area.bottom() - 1, area.right(), area.bottom() - 1);
}

// The existence of `bar` is the sign that tracking is under way. The first call creates the
// outline and later ones move it within the limits of clampBar(), while the panes stay in place.
void CqvDeskView::trackBar(int y)
{
    if (!bar)
        bar = std::make_unique<QRubberBand>(QRubberBand::Rectangle, this);
    bar->setGeometry(0, split.clampBar(y), width(), PaneSplit::BarHeight);
    bar->show();
}

// Leaves `split` untouched, so without a following dropBar() the panes keep their places. After a
// plain drag nothing was grabbed explicitly, and the two releases have no effect.
void CqvDeskView::endTracking()
{
    bar.reset();
    releaseMouse();
    releaseKeyboard();
}

void CqvDeskView::mousePressEvent(QMouseEvent* event)
{
    if (event->button() == Qt::LeftButton)
        trackBar(event->pos().y());
}

void CqvDeskView::mouseMoveEvent(QMouseEvent* event)
{
    if (bar)
        trackBar(event->pos().y());
}

void CqvDeskView::mouseReleaseEvent(QMouseEvent* event)
{
    if (!bar || event->button() != Qt::LeftButton)
        return;
    // The grabs are released before showPanes(), which may activate a pane that needs mouse and
    // keyboard again.
    endTracking();
    split.dropBar(event->pos().y());
    showPanes();
}

void CqvDeskView::mouseDoubleClickEvent(QMouseEvent* event)
{
    if (event->button() != Qt::LeftButton)
        return;
    // Qt sends a double click in place of the second press, so no outline exists and the release
    // that follows is ignored. It cannot undo the toggle.
    split.toggle();
    showPanes();
}

// The bar follows the mouse until the user clicks; nobody may move the pointer itself.
void CqvDeskView::splitByMouse()
{
    trackBar(height() / 2);
    // Without the grabs, moves over the panes would go to the panes, and Escape would not reach
    // keyPressEvent().
    grabMouse(Qt::SplitVCursor);
    grabKeyboard();
}

void CqvDeskView::keyPressEvent(QKeyEvent* event)
{
    if (bar && event->key() == Qt::Key_Escape)
        endTracking();
    else
        FrameView::keyPressEvent(event);
}
