// The view and its page. Its commands are in web_view_commands.cpp.
#include "client/net/window/web_view.h"

#include "client/data/settings/app_param.h"
#include "client/edit/find_options.h"
#include "client/find/find_histories.h"
#include "client/find/window/text_dialog.h"
#include "client/frames/child_frame.h"
#include "client/frames/editor_services.h"
#include "client/frames/main_frame.h"
#include "client/net/window/load_failure.h"
#include "client/net/window/outside_page.h"
#include "client/net/window/page_search.h"
#include "client/opt/data/accelerator_manager.h"
#include "outside/kelpra/kelpra.h"
#include "platform/window/accelerators.h"
#include "platform/window/command_bars.h"
#include "platform/window/command_ids.h"
#include "platform/window/stored_text.h"

#include <QQuickWindow>
#include <QVBoxLayout>
#include <QWebEngineContextMenuRequest>
#include <QWebEngineLoadingInfo>
#include <QWebEngineScript>
#include <QWebEngineView>

using platform::CommandBars;

namespace {

constexpr int ClearDelay = 3000; // milliseconds
// Compared with std::string::size(), so it counts bytes, not characters.
constexpr std::size_t LongestWord = 100;
// Out of reach of the page's own scripts.
constexpr quint32 OwnWorld = QWebEngineScript::ApplicationWorld;

} // namespace

// There is no page yet: `view` and `page` stay null until the first Navigate(), and methods that
// can run earlier have to test them.
CqvDeskViewHtml::CqvDeskViewHtml(CqvDeskChildFrame& frame, FindHistories& histories, WebPages& pages)
    : FrameView(frame), histories(histories), pages(pages), textSize(settings().web.characterSize)
{
    auto* layout = new QVBoxLayout(this);
    layout->setContentsMargins({});
    setFocusPolicy(Qt::StrongFocus);
    giveKeys();
}

// The page answers what it was asked when it ends, so it ends while this view is whole.
CqvDeskViewHtml::~CqvDeskViewHtml()
{
    if (!page)
        return;
    // Signals that the page sends while it ends must not reach the handlers of a view that is
    // being destroyed.
    page->disconnect(this);
    if (!printing) {
        // The page is a child of `view` and goes with it.
        delete view;
        return;
    }
    // The engine would end the whole program with a page that it is printing: it goes when that is done.
    view->hide();
    // Without a parent it is not deleted along with this widget. The callback in writePdf() finds
    // this view gone and deletes it then.
    view->setParent(nullptr);
}

CdataAppParam& CqvDeskViewHtml::settings() const
{
    return frame().mainFrame().services().settings;
}

// Builds the whole list anew each time. followLoading() calls it whenever a load starts or ends,
// because Escape belongs to the list only while the page loads.
void CqvDeskViewHtml::giveKeys()
{
    using platform::packKey;
    namespace Key = platform::VirtualKey;
    constexpr auto control = [](char letter) {
        return packKey(unsigned(letter), platform::KeyFlag::Control);
    };
    // The codes of the function keys follow one another, so F1 + 2 is F3.
    constexpr unsigned f3 = Key::F1 + 2, f5 = Key::F1 + 4;
    std::vector<Accelerator> keys = {
        {packKey(f5), CommandId::WebReload},
        {control('A'), CommandId::SelectAll},
        {control('D'), CommandId::LookUpWebSelection},
        {control('F'), CommandId::Find},
        {packKey(f3), CommandId::FindNext},
        {packKey(f3, platform::KeyFlag::Shift), CommandId::FindPrevious},
    };
    // The menu shows the user's key for printing; a page takes it from no table of the main window.
    const CoptAccelDataMgr& chosen = frame().mainFrame().services().accelerators;
    // Null when the user's table has nothing for printing; then no key is added.
    if (const CoptAccelParam* print = chosen.current().FindParamByCommand(CommandId::Print))
        for (const platform::PackedKey key : print->keys)
            keys.push_back({key, CommandId::Print});
    if (page && page->isLoading()) // at other times the page gets it
        keys.push_back({packKey(Key::Escape), CommandId::WebStop});
    platform::setAccelerators(this, std::move(keys), [this] { return this; });
}

// The engine takes a moment to start: it does so with the first page.
void CqvDeskViewHtml::startEngine()
{
    // Has to come before the first QWebEngineView, as Qt Quick takes its graphics API only before
    // its first window exists.
    if (QQuickWindow::sceneGraphBackend() != u"software") // the program has loaded no drivers
        QQuickWindow::setGraphicsApi(QSGRendererInterface::Software);
    view = new QWebEngineView(this);
    page = new OutsidePage(view);
    view->setPage(page);
    view->setAcceptDrops(false); // the main window opens files
    view->setContextMenuPolicy(Qt::CustomContextMenu);
    layout()->addWidget(view);
    setFocusProxy(view);
    // The proxy only passes on focus that comes later. A view that is already the active one hands
    // it over here.
    if (frame().mainFrame().GetActiveView() == this)
        view->setFocus();

    connect(view, &QWidget::customContextMenuRequested, this, &CqvDeskViewHtml::showContextMenu);
    connect(page, &QWebEnginePage::loadingChanged, this, &CqvDeskViewHtml::followLoading);
    connect(page, &QWebEnginePage::loadProgress, this, [this](int percent) {
        // 0 and 100 are left out, because followLoading() reports the start and the end itself.
        if (percent > 0 && percent < 100)
            frame().ShowProgress(percent, 100, u"処理中"_qs, true, ClearDelay);
    });
    connect(page, &QWebEnginePage::titleChanged, this, [this](const QString& title) {
        // An empty title would wipe out the one the document has.
        if (!title.isEmpty())
            frame().document()->setTitle(title);
    });
    connect(page, &QWebEnginePage::linkHovered, this, [this](const QString& address) {
        // The address is empty when the mouse leaves a link. `link` keeps the last one, since the
        // commands for links use it after the mouse has moved on to a menu.
        if (address.isEmpty())
            return;
        link = QUrl(address);
        say(address);
    });
    connect(page, &QWebEnginePage::selectionChanged, this, [this] {
        // Any change of the selection makes the page's own answer count again, including the
        // change that clearSelection() brings about.
        isSelectionDropped = false;
        CommandBars::updateSoon();
    });
    // Clearing isCheckingText lets checkText() ask again after the next load. Clearing `printing`
    // lets the destructor delete the view at once instead of leaving it to a PDF that will not
    // come.
    connect(page, &QWebEnginePage::renderProcessTerminated, this, [this] {
        // What it was asked it will never answer.
        isComplete = hasText = isCheckingText = printing = false;
        say(u"ページの処理が異常終了しました。「更新」でもう一度表示できます。"_qs);
    });
    connect(page, &QWebEnginePage::windowCloseRequested, this, [this] {
        // While page->isAsking(), the wish to close is dropped, not kept for later.
        if (!page->isAsking())
            frame().close();
    });
    connect(page, &OutsidePage::said, this, [this](const QString& text) {
        // Kept as well as shown, because the progress report at the end of loading takes it as its
        // text.
        said = text;
        say(text);
    });
    connect(page, &OutsidePage::newWindowWanted, this,
            [this](const QUrl& address) { pages.openInNewWindow(address.toEncoded().toStdString()); });
}

// Every way to an address within this view comes through here: home page, visited pages and the
// address dialog. A refused address leaves the present page as it is and does not start the
// engine.
void CqvDeskViewHtml::Navigate(const QString& typed)
{
    // A bare host name becomes an http address. The folder "/" makes relative file names count
    // from the root instead of the folder the program happens to run in.
    const QUrl address = QUrl::fromUserInput(typed.trimmed(), u"/"_qs);
    if (!OutsidePage::mayLeadTo(address) && !address.isLocalFile()) {
        CmsgApi::instance().Display(this, MessageKind::Box | MessageKind::Warning,
                                    u"http:// または https:// で始まるURLを入力してください。");
        return;
    }
    if (!page)
        startEngine();
    page->open(address);
}

void CqvDeskViewHtml::focusInEvent(QFocusEvent*)
{
    // Before the first page there is nothing to pass the focus to, and this widget keeps it.
    if (view)
        view->setFocus();
}

void CqvDeskViewHtml::frameDeactivated()
{
    if (findDialog) // it would search a page that nobody sees
        findDialog->hide();
}

// What the page tells

void CqvDeskViewHtml::say(const QString& text)
{
    frame().SetStatusText(text);
}

// A load passes through here twice, at its start and at its end. isComplete is false in between,
// which holds back printing, selecting all and checkText().
void CqvDeskViewHtml::followLoading(const QWebEngineLoadingInfo& info)
{
    if (info.status() == QWebEngineLoadingInfo::LoadStartedStatus) {
        isComplete = false;
        frame().ShowProgress(0, 0, u" 処理を開始します..."_qs, true, ClearDelay);
    } else {
        // The exchange empties `said`, so that the next load does not end with the words of this
        // one.
        frame().ShowProgress(1, 1, std::exchange(said, {}), false, ClearDelay);
        isComplete = true; // as it was, when the page led nowhere
        // A load that was stopped gets no entry in the history and no new check for text.
        if (info.status() != QWebEngineLoadingInfo::LoadStoppedStatus)
            pageCompleted(info.url(), loadFailure(info));
    }
    // Comes after the branches for both start and end, since the keys depend on page->isLoading().
    giveKeys();
    CommandBars::updateSoon();
}

// Runs for loads that succeeded and for those that failed; `failure` is empty when there was none.
void CqvDeskViewHtml::pageCompleted(const QUrl& address, const QString& failure)
{
    const QString shown = address.toDisplayString();
    // User names, passwords and queries can be private, so the trace gets the address without
    // them.
    TRACE_LINE(
        TraceLevel::Information,
        "page shown: " +
            address.toString(QUrl::RemoveUserInfo | QUrl::RemoveQuery | QUrl::RemoveFragment).toStdString());
    isComplete = true;
    // Has to be reset before checkText(), which returns at once while it still holds the answer
    // for the page before.
    hasText = false;
    addToHistory(address);
    say(failure.isEmpty() ? shown : failure);
    // Gives the new page the chosen zoom by way of the command. The commands run from largest to
    // smallest: size 4 is WebTextLargest itself, size 0 the fourth behind it, and onTextSize()
    // turns each back into the same number.
    onTextSize(commandAt(CommandId::WebTextLargest, 4 - textSize));
    checkText();
}

void CqvDeskViewHtml::addToHistory(const QUrl& address)
{
    const std::string title = platform::fromQString(page->title()), url = address.toEncoded().toStdString();
    // A page without a title is listed under its address.
    settings().AddVisitedPage({.name = title.empty() ? url : title, .address = url});
}

// Pages also write texts after they are complete, so it is asked again as long as there is none.
void CqvDeskViewHtml::checkText()
{
    // updateTranslate() calls this at every update of its command. Without isCheckingText,
    // questions would pile up in a page that is slow to answer.
    if (hasText || isCheckingText || !isComplete)
        return;
    isCheckingText = true;
    const QPointer<CqvDeskViewHtml> self = this;
    // textScript() is an expression, so more can be appended to it. Only the first 4096 characters
    // are looked at, and just a yes or no comes back, however long the page is.
    page->runJavaScript(textScript() + u".slice(0, 4096).trim() !== ''"_qs, OwnWorld,
                        [self](const QVariant& result) {
                            if (!self)
                                return;
                            self->isCheckingText = false;
                            // Another load may have begun since the question was put; isComplete
                            // is false then, and the old answer does not count. An invalid result
                            // reads as false.
                            self->hasText = self->isComplete && result.toBool();
                            if (self->hasText)
                                CommandBars::updateSoon();
                        });
}

// A page made of frames has its text in them. Those of other servers keep theirs to themselves.
QString CqvDeskViewHtml::textScript()
{
    // Frames are read only where a document's own text is blank, and the same rule holds for
    // frames within frames. Blank ones are left out and the others joined with an empty line
    // between them.
    return uR"((function textOf(view) {
        try {
            const own = view.document.body ? view.document.body.innerText : '';
            return own.trim() ? own : Array.from(view.frames, textOf).filter(Boolean).join('\n\n');
        } catch (refusal) {
            return '';
        }
    })(window))"_qs;
}

// The selection

bool CqvDeskViewHtml::hasSelection() const
{
    return page && !isSelectionDropped && page->hasSelection();
}

void CqvDeskViewHtml::clearSelection()
{
    if (!page)
        return;
    // Set first, because the page carries out the action later. From here on hasSelection() is
    // false and selectedText() empty.
    isSelectionDropped = true;
    page->triggerAction(QWebEnginePage::Unselect);
}

std::string CqvDeskViewHtml::selectedText() const
{
    return hasSelection() ? platform::fromQString(page->selectedText()) : std::string();
}

// Callers must tell two results apart: an empty string means that nothing but spaces, or nothing
// at all, is selected; nullopt means that the text was too long and the user has been told.
std::optional<std::string> CqvDeskViewHtml::selectedWord() const
{
    const std::string text = selectedText();
    // Measured before trimming: 98 letters with 3 spaces around them make 101 bytes and are
    // refused.
    if (text.size() <= LongestWord)
        return std::string(platform::trimSpaces(text));
    CmsgApi::instance().Display(frame().window(), MessageKind::StatusLine,
                                u"選択範囲のテキストが最大数を超えたので処理を中断しました。");
    return std::nullopt;
}

void CqvDeskViewHtml::showContextMenu(QPoint place)
{
    const QWebEngineContextMenuRequest* clicked = view->lastContextMenuRequest();
    if (!clicked)
        return;
    // These are positions in the list of context menus in the settings, so their order must agree
    // with that list.
    enum : std::size_t { Page, InputField, Selection, Link };
    std::size_t menu = Page;
    // The order of the tests is the precedence: a link wins even when text is selected, and an
    // input field wins over a selection inside it.
    if (!clicked->linkUrl().isEmpty()) {
        // The link commands of the menu work on `link`, so it has to be the one that was clicked,
        // not the last one the mouse passed over.
        link = clicked->linkUrl();
        menu = Link;
    } else if (clicked->isContentEditable()) {
        menu = InputField;
    } else if (!clicked->selectedText().isEmpty()) {
        menu = Selection;
    }
    CqvDeskMainFrame& main = frame().mainFrame();
    main.showMenu(settings().edition.menu(MenuNumber::WebContext).at(menu).items, view->mapToGlobal(place));
}

// Finding

void CqvDeskViewHtml::onFind()
{
    // frameDeactivated() only hides the dialog, so it comes back as the user left it. Once closed
    // it deletes itself, the pointer turns null and a new one is made below.
    if (findDialog) {
        findDialog->show();
        findDialog->activateWindow();
        return;
    }
    const std::optional<std::string> word = selectedWord();
    if (!word)
        return;
    findDialog = new CfindTextDlg(frame().window(), CfindTextDlg::For::WebPage, *word,
                                  histories.of(FindHistories::WebPages));
    findDialog->setAttribute(Qt::WA_DeleteOnClose);
    // Its parent is the frame's window, not this view, so it would otherwise outlive the page it
    // searches.
    connect(this, &QObject::destroyed, findDialog, &QObject::deleteLater);
    findDialog->adjustSize();
    // Needs the size from adjustSize(). Without a remembered place the centres are laid upon each
    // other: a view centred at (500, 400) and a dialog of 200 by 100, whose centre is (99, 49),
    // give (401, 351).
    findDialog->move(findDialogPlace.value_or(mapToGlobal(rect().center()) - findDialog->rect().center()));
    connect(findDialog, &QDialog::finished, this, [this] {
        findDialogPlace = findDialog->pos();
        setFocus();
    });
    connect(findDialog, &CfindTextDlg::searchWanted, this, [this](const FindHistory& wanted) {
        // Has to come before find(), which takes texts and options from the histories. That is
        // also how the commands for next and previous repeat this search.
        histories.set(FindHistories::WebPages, wanted);
        find(unsigned(wanted.mode) & FindOptions::Forward);
    });
    findDialog->show();
}

void CqvDeskViewHtml::find(bool forward)
{
    const FindHistory& wanted = histories.of(FindHistories::WebPages);
    if (!page || wanted.texts.empty())
        return;
    // The answer may come after the window has closed, so the callback holds it by a pointer that
    // turns null.
    const QPointer<QWidget> window = frame().window();
    page->runJavaScript(searchScript(wanted, forward), OwnWorld, [window](const QVariant& found) {
        if (window && found.isValid()) // else the page has ended
            CmsgApi::instance().Display(window, MessageKind::StatusLine,
                                        found.toBool() ? u"見つかりました。" : u"見つかりませんでした。");
    });
}
