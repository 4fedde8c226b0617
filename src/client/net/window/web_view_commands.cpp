// The commands of a web page's window.
#include "client/data/settings/app_param.h"
#include "client/file/window/print_dialog.h"
#include "client/file/window/url_dialog.h"
#include "client/find/find_histories.h"
#include "client/frames/child_frame.h"
#include "client/frames/main_frame.h"
#include "client/net/window/outside_page.h"
#include "client/net/window/page_printing.h"
#include "client/net/window/web_view.h"
#include "outside/kelpra/kelpra.h"
#include "platform/window/command_ids.h"
#include "platform/window/form.h"
#include "platform/window/stored_text.h"

#include <QClipboard>
#include <QDialogButtonBox>
#include <QGuiApplication>
#include <QPageRanges>
#include <QPrinter>
#include <QWebEngineHistory>
#include <QWebEngineScript>
#include <QWebEngineView>

#include <map>

using enum CommandId;

namespace {

// Covers just the eight commands that commands() ties to onPageAction(). at() throws for any
// other, so a command added there needs an entry here too.
QWebEnginePage::WebAction pageAction(CommandId id)
{
    using Page = QWebEnginePage;
    static const std::map<CommandId, Page::WebAction> actions = {
        {WebBack, Page::Back}, {WebForward, Page::Forward}, {WebReload, Page::Reload},
        {WebStop, Page::Stop}, {Copy, Page::Copy},          {Cut, Page::Cut},
        {Paste, Page::Paste},  {Undo, Page::Undo},
    };
    return actions.at(id);
}

// Of translation windows: nobody behind this view may offer them for a page.
constexpr CommandId notForPages[] = {
    StopTranslation,
    SendSentenceToMemory,
    LookUpWord,
    RegisterWord,
    AlternativeTranslation,
    TagForMemory,
    NumberTagForMemory,
    RemoveMemoryTag,
    Thesaurus,
    TranslateFromCaret,
    TranslateAsTitle,
    TranslateAsListItem,
    TranslateNormally,
    SetPhrase,
    SetPhraseUntranslated,
    RemovePhrase,
    RegisterMemoryPair,
    DeleteMemoryPair,
    AdoptMemoryPair,
    AnalyseSyntax,
    StopMemorySearch,
    MemorySettings,
    RegisterSentence,
    TranslateFiles,
    SubjectGiven,
    TranslatePassive,
    OmitSubjectBaseForm,
    UserDictionaryBrowser,
    ChooseStyle,
    TranslationSettings,
    TranslationStyles,
    AssignReadings,
    ShowTerms,
    BackTranslate,
};

} // namespace

std::span<const CommandTarget::Entry> CqvDeskViewHtml::commands() const
{
    using View = CqvDeskViewHtml;
    // Built at the first call and shared by all views. It holds methods, not objects, and being
    // static it keeps the returned span valid.
    static const std::vector<Entry> table = [] {
        std::vector<Entry> entries = {
            on(WebHome, &View::onHome),
            stateOf(WebTextSize, &View::updateAlways),
            stateOf(WebHistory, &View::updateIdle),
            stateOf(SearchEngines, &View::updateAlways),
            on(WebTextLargest, WebTextSmallest, &View::onTextSize, &View::updateTextSize),
            on(FirstVisitedPage, LastVisitedPage, &View::onVisitedPage, &View::updateVisitedPage),
            on(OpenWebAddress, &View::onOpenAddress),
            on(OpenLinkInNewWindow, &View::onOpenLink, &View::updateLink),
            on(CopyLinkAddress, &View::onCopyLink, &View::updateLink),
            on(Properties, &View::onProperties, &View::updatePrint),
            on(Print, &View::onPrint, &View::updatePrint),
            on(PrintPreview, &View::onPrintPreview, &View::updatePrint),
            on(SelectAll, &View::onSelectAll, &View::updateSelectAll),
            on(Find, &View::onFind),
            on(FindNext, FindPrevious, &View::onFindNext, &View::updateFindNext),
            on(WebSearch, &View::onWebSearch, &View::updateWebSearch),
            on(TranslateWebSelection, &View::onTranslate, &View::updateTranslate),
            on(LookUpWebSelection, &View::onLookUp, &View::updateWord),
            on(RegisterWebSelection, &View::onRegister, &View::updateWord),
        };
        for (const CommandId id : {WebBack, WebForward, WebReload, WebStop, Copy, Cut, Paste, Undo})
            entries.push_back(on(id, &View::onPageAction, &View::updatePageAction));
        for (const CommandId id : notForPages)
            entries.push_back(stateOf(id, &View::updateNever));
        return entries;
    }();
    return table;
}

void CqvDeskViewHtml::updateAlways(CommandState& state)
{
    state.enable(true);
}

void CqvDeskViewHtml::updateNever(CommandState& state)
{
    state.enable(false);
}

void CqvDeskViewHtml::updateIdle(CommandState& state)
{
    // A view without a page counts as idle.
    state.enable(!page || !page->isLoading());
}

// Ways through pages

void CqvDeskViewHtml::onPageAction(CommandId id)
{
    // Needs a page; updatePageAction() disables these commands until there is one.
    page->triggerAction(pageAction(id));
}

void CqvDeskViewHtml::updatePageAction(CommandId id, CommandState& state)
{
    if (!page)
        state.enable(false);
    else if (id == WebReload || id == WebStop)
        state.enable(page->isLoading() == (id == WebStop));
    else
        state.enable(page->action(pageAction(id))->isEnabled());
}

void CqvDeskViewHtml::onSelectAll()
{
    page->triggerAction(QWebEnginePage::SelectAll);
}

void CqvDeskViewHtml::updateSelectAll(CommandState& state)
{
    // isComplete becomes true only through signals of a page, so onSelectAll() can use `page`
    // without a test.
    state.enable(isComplete);
}

void CqvDeskViewHtml::onHome()
{
    // Without a current search engine there is no home page, and the command does nothing.
    if (const WebEngine* engine = settings().web.currentEngine())
        Navigate(platform::toQString(engine->homePage));
}

void CqvDeskViewHtml::onTextSize(CommandId id)
{
    // Indexed by textSize, from 0 for the smallest to 4 for the largest; 2 is the page's natural
    // size.
    constexpr double factors[] = {0.7, 0.85, 1, 1.25, 1.5};
    // Counted backwards from WebTextSmallest, the last of the range: WebTextLargest gives 4 and so
    // 1.5, WebTextSmallest gives 0 and so 0.7. Without a page the number is kept, and
    // pageCompleted() applies it later.
    textSize = commandOffset(WebTextSmallest, id);
    if (page)
        page->setZoomFactor(factors[textSize]);
}

void CqvDeskViewHtml::updateTextSize(CommandId id, CommandState& state)
{
    state.check(textSize == commandOffset(WebTextSmallest, id));
}

void CqvDeskViewHtml::onVisitedPage(CommandId id)
{
    const std::vector<WebPage>& visited = settings().web.pages;
    // The menu shows the list from its end: with 5 pages the first command opens index 4, the
    // second index 3. The offset must be below the size, or the subtraction wraps around;
    // updateVisitedPage() enables no others.
    Navigate(platform::toQString(
        visited[visited.size() - 1 - std::size_t(commandOffset(id, FirstVisitedPage))].address));
}

void CqvDeskViewHtml::updateVisitedPage(CommandId id, CommandState& state)
{
    state.enable(std::size_t(commandOffset(id, FirstVisitedPage)) < settings().web.pages.size());
}

void CqvDeskViewHtml::onOpenAddress()
{
    CfileUrlOpenDlg dialog(settings().web.pages, frame().window());
    if (dialog.run() && !dialog.address().isEmpty())
        Navigate(dialog.address());
}

void CqvDeskViewHtml::onOpenLink()
{
    // The address comes from the page, so it has to pass the same test as one that is typed. A
    // refused link only brings its reason into the status line.
    if (OutsidePage::mayLeadTo(link))
        pages.openInNewWindow(link.toEncoded().toStdString());
    else
        say(OutsidePage::refusal(link));
}

void CqvDeskViewHtml::onCopyLink()
{
    // An encoded address consists of ASCII characters alone, so reading it as Latin-1 loses
    // nothing.
    QGuiApplication::clipboard()->setText(QString::fromLatin1(link.toEncoded()));
}

void CqvDeskViewHtml::updateLink(CommandState& state)
{
    state.enable(!link.isEmpty());
}

// Uses `page` without a test, because this command shares updatePrint() with the printing
// commands, and that requires a page.
void CqvDeskViewHtml::onProperties()
{
    platform::Dialog dialog(frame().window(), 0, u"プロパティ"_qs);
    platform::Form form(dialog);
    form.fixedText(0, u"タイトル:"_qs, page->title())->setMinimumWidth(400);
    form.fixedText(0, u"アドレス:"_qs, page->url().toDisplayString());
    auto* buttons = new QDialogButtonBox(QDialogButtonBox::Ok);
    connect(buttons, &QDialogButtonBox::accepted, &dialog, &QDialog::accept);
    form.add(buttons);
    (void)dialog.run();
}

// Printing

void CqvDeskViewHtml::updatePrint(CommandState& state)
{
    // One PDF at a time: `printing` is a single flag, and the first to finish would clear it for
    // both.
    state.enable(page && isComplete && !printing);
}

// A page that hangs is not printed: the engine cannot stop that again, not even by ending the page.
void CqvDeskViewHtml::whenPageAnswers(std::function<void()> print)
{
    // Stays in the status line for as long as the page does not answer, so the user sees why no
    // dialog opens.
    say(u"ページの応答を待っています..."_qs);
    const QPointer<CqvDeskViewHtml> self = this;
    // The value of the script does not matter. That an answer comes at all shows that the page is
    // still working.
    page->runJavaScript(u"0"_qs, QWebEngineScript::ApplicationWorld, [self, print](const QVariant& answer) {
        // The answer is invalid when the page ended before it could reply.
        if (!self || !answer.isValid())
            return;
        self->say({});
        // Queued, so that the dialogs in `print` do not run inside the engine's callback. With the
        // view as context the call is dropped if the view goes first, which is why `print` may
        // capture `this`.
        QMetaObject::invokeMethod(self, print, Qt::QueuedConnection);
    });
}

// The page may outlive this view, as the engine writes to the end.
void CqvDeskViewHtml::writePdf(const QPrinter& printer, std::function<void(const QByteArray&)> use)
{
    // Has to be set before the engine starts, as the destructor decides by it whether the view may
    // be deleted.
    printing = true;
    say(u"印刷するページを作成しています..."_qs);
    const bool isAll = printer.printRange() != QPrinter::PageRange;
    const QPointer<CqvDeskViewHtml> self = this;
    // `view` is captured by itself because it cannot be reached through `self` once this object is
    // gone. `use` is then called all the same, with the application as context, so it must check
    // for itself whatever it needs of this view.
    page->printToPdf(
        [self, window = view, use](const QByteArray& pdf) {
            if (self) {
                self->printing = false;
                self->say({});
            } else {
                // The destructor has cut the view loose, and nobody else deletes it. It has to be
                // later, since this runs in a callback of its own page.
                window->deleteLater();
            }
            // Nothing that waits for the user may keep the engine waiting.
            QMetaObject::invokeMethod(
                qApp, [use, pdf] { use(pdf); }, Qt::QueuedConnection);
        },
        printer.pageLayout(), isAll ? QPageRanges() : printer.pageRanges());
}

void CqvDeskViewHtml::onPrint()
{
    whenPageAnswers([this] {
        // Shared, because the PDF arrives long after this function has returned and the last
        // callback still needs the printer.
        const auto printer = std::make_shared<QPrinter>(QPrinter::HighResolution);
        printer->setDocName(page->title());
        const QPointer<CqvDeskViewHtml> self = this;
        // `printing` is tested again, since another request may have got this far during the wait.
        // The dialog runs an event loop in which the view can be destroyed, so `self` is tested
        // after it and before any member is used.
        if (printing || CfilePrintDlg(*printer, frame().window()).exec() != QDialog::Accepted || !self)
            return;
        writePdf(*printer, [printer, owner = QPointer<QWidget>(frame().window())](const QByteArray& pdf) {
            printPdf(owner, pdf, *printer);
        });
    });
}

void CqvDeskViewHtml::onPrintPreview()
{
    // Shows the page as the default printer would have it. If the user then wants to print,
    // onPrint() starts from the beginning and makes a new PDF for the printer he chooses.
    whenPageAnswers([this] {
        if (printing)
            return;
        const QPointer<CqvDeskViewHtml> self = this;
        // The printer may be a temporary: writePdf() reads its layout and ranges before it
        // returns, and the callback does not use it.
        writePdf(QPrinter(QPrinter::HighResolution), [self](const QByteArray& pdf) {
            if (self && pdf.isEmpty())
                CmsgApi::instance().Display(self->frame().window(), MessageKind::Box | MessageKind::Error,
                                            u"印刷プレビューを作成できませんでした。");
            else if (self && PagePreview(self->frame().window(), pdf).run() && self)
                self->onPrint();
        });
    });
}

// Finding and searching

void CqvDeskViewHtml::onFindNext(CommandId id)
{
    find(id == FindNext);
}

void CqvDeskViewHtml::updateFindNext(CommandState& state)
{
    // Asks for texts alone; find() itself does nothing while there is no page.
    state.enable(!histories.of(FindHistories::WebPages).texts.empty());
}

void CqvDeskViewHtml::onWebSearch()
{
    CqvDeskMainFrame& main = frame().mainFrame();
    std::optional<std::string> keyword = selectedWord();
    // Only an empty selection falls back on the keyword of the main window. One that was too long
    // is nullopt and ends below, so no other word than the selected one is searched.
    if (keyword && keyword->empty())
        keyword = main.GetWebKeywordText();
    if (!keyword || keyword->empty())
        return;
    main.AddWebKeyword(*keyword);
    pages.search(*keyword);
}

void CqvDeskViewHtml::updateWebSearch(CommandState& state)
{
    state.enable(hasSelection() || !frame().mainFrame().GetWebKeywordText().empty());
}

// Translation and dictionaries

void CqvDeskViewHtml::onTranslate()
{
    // A selection is at hand and goes off at once. The text of the whole page has to be asked for
    // and comes later.
    if (hasSelection()) {
        pages.translate(page->selectedText().toStdU16String());
        return;
    }
    const QPointer<CqvDeskViewHtml> self = this;
    page->runJavaScript(textScript(), QWebEngineScript::ApplicationWorld, [self](const QVariant& text) {
        if (!self || !text.isValid())
            return;
        // Queued to get out of the engine's callback before the translation starts. The text is
        // converted now and carried along; if the view ends first, the call is dropped.
        QMetaObject::invokeMethod(
            self, [self, text = text.toString().toStdU16String()] { self->pages.translate(text); },
            Qt::QueuedConnection);
    });
}

void CqvDeskViewHtml::updateTranslate(CommandState& state)
{
    // The question is put here, but its answer comes too late for this update. When it finds text
    // it asks for another update, and that one enables the command.
    checkText();
    state.enable(hasText || hasSelection());
}

void CqvDeskViewHtml::onLookUp()
{
    // Does nothing for a selection that was too long, which the user has already been told, or
    // that holds only spaces.
    if (const std::optional<std::string> word = selectedWord(); word && !word->empty())
        pages.lookUp(*word);
}

void CqvDeskViewHtml::onRegister()
{
    if (const std::optional<std::string> word = selectedWord(); word && !word->empty())
        pages.registerWord(*word);
}

void CqvDeskViewHtml::updateWord(CommandState& state)
{
    // Does not look at the length, so a selection that is too long is refused only when the
    // command runs.
    state.enable(hasSelection());
}
