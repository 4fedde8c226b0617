/*
 * Runs the windows that show web pages and the two documents, one for each direction, that take
 * text from them for translation. Pages open in a view that is reused or made anew. A text to
 * translate goes through a work file into its direction's document, and a posted command starts
 * the engine. At the end the result is remembered, so that the next text can replace it without a
 * question if the user has changed nothing.
 */
#include "client/app/web_windows.h"

#include "client/app/application.h"
#include "client/cmd/command_classes.h"
#include "client/data/document/text_export.h"
#include "client/data/formats/encoding.h"
#include "client/data/opening/document_text.h"
#include "client/data/opening/work_names.h"
#include "client/edit/desk_edit.h"
#include "client/frames/child_frame.h"
#include "client/frames/main_frame.h"
#include "client/net/search_address.h"
#include "client/net/window/web_view.h"
#include "client/work/print/window/preview_view.h"
#include "client/work/window/desk_view.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "platform/files/file.h"
#include "platform/window/command_bars.h"
#include "platform/window/command_ids.h"
#include "platform/window/stored_text.h"

using platform::Path;

namespace {

constexpr int WebPageKind = CqvDeskChildFrame::WebPages;
constexpr std::size_t Classified = 4096; // bytes that tell the language

// The view does the work here. The document has no content of its own, so it opens without reading
// and never holds up closing.
class WebDocument : public FrameDocument
{
public:
    bool OnNewDocument() override { return true; }
    bool OnOpenDocument(const Path&) override { return true; }
    bool SaveModified() override { return true; }

protected:
    std::span<const Entry> commands() const override { return {}; }
};

std::string nameOf(int direction)
{
    return direction == DirectionEJ ? "WEB-EJ" : "WEB-JE";
}

// Judges by the first 4096 bytes; a long text is not searched to its end.
int directionOf(std::string_view text)
{
    return IsJapaneseText(platform::cutText(text, Classified)) ? DirectionJE : DirectionEJ;
}

// Source and translation together, so that a change to either makes the result differ. The
// document must have an edit pane.
std::string translationOf(const CqvDeskDoc& document)
{
    const CdataNBase& text = document.GetEdit()->model();
    return exportedText(text, {}) + exportedText(text, {.content = TextExport::Content::Translation});
}

} // namespace

WebWindows::WebWindows(CqvDeskApp& application, CommandServices& services)
    : application(application), services(services)
{
    CqvDeskMainFrame* frame = application.mainFrame();
    connect(frame, &CqvDeskMainFrame::translationEnded, this, &WebWindows::translationEnded);
    connect(frame, &CqvDeskMainFrame::environmentChanged, this, &WebWindows::applyStyles);
    // The style that the user gives such a window is that of web pages.
    connect(frame, &CqvDeskMainFrame::documentSettingsChanged, this, [this](CqvDeskChildFrame* changed) {
        // The directions serve as indexes here and in the settings. A change in another window
        // matches neither document and is ignored.
        for (const int direction : {DirectionEJ, DirectionJE}) {
            const CqvDeskDoc* document = translations[std::size_t(direction)].document;
            if (document && document->frame() == changed)
                this->application.settings.web.styles[std::size_t(direction)] =
                    changed->documentSettings()->GetStyleInfoName();
        }
    });
    connect(frame, &CqvDeskMainFrame::closed, this,
            [this] { DeleteWebWorkFiles(this->application.settings.GetWorkPath()); });
}

// Windows

DocumentMakers WebWindows::makers()
{
    return {[] { return std::make_unique<WebDocument>(); },
            [this](CqvDeskChildFrame& child) {
                return std::make_unique<CqvDeskViewHtml>(child, services.findHistories(), *this);
            }};
}

// Null if the active window shows something other than a web page.
CqvDeskViewHtml* WebWindows::active() const
{
    return dynamic_cast<CqvDeskViewHtml*>(application.mainFrame()->GetActiveView());
}

// The one that there is, when the user wants only one. None: the user knows why.
CqvDeskViewHtml* WebWindows::window()
{
    CqvDeskMainFrame& frame = *application.mainFrame();
    const std::vector<FrameDocument*> open = application.documentTemplate(WebPageKind).documents();
    FrameDocument* document = nullptr;
    // With a fixed window the last one in the list is brought to the front and used again.
    // Otherwise, or if none is open, a new one is made under a title that says it is loading.
    if (application.settings.web.fixedWindow && !open.empty()) {
        document = open.back();
        frame.activateSheet(*document->frame());
    } else {
        document = application.OpenNewDocument(WebPageKind, u"読み込み中..."_qs);
    }
    return document ? static_cast<CqvDeskViewHtml*>(document->frame()->documentView()) : nullptr;
}

void WebWindows::open(const Path& file)
{
    if (CqvDeskViewHtml* view = active() ? active() : window())
        view->Navigate(QString::fromStdString(file.string()));
}

void WebWindows::openAddress(const std::string& address)
{
    if (CqvDeskViewHtml* view = window())
        view->Navigate(QString::fromStdString(address));
}

// Makes a window even if the user has set a fixed one.
void WebWindows::openInNewWindow(const std::string& address)
{
    if (FrameDocument* document = application.documentTemplate(WebPageKind).OpenDocumentFile({}))
        static_cast<CqvDeskViewHtml*>(document->frame()->view())->Navigate(QString::fromStdString(address));
}

// Without a keyword, or with the home page as the keyword, the home page opens. Other words are
// encoded in the engine's code page and added to its search address. A page that the user is
// reading is replaced only by a search with a keyword.
void WebWindows::search(const std::string& keyword)
{
    const WebEngine* engine = application.settings.web.currentEngine();
    CqvDeskViewHtml* view = active() && !keyword.empty() ? active() : window();
    if (!engine || !view)
        return;
    const bool isHomePage = keyword.empty() || keyword == engine->homePage;
    view->Navigate(QString::fromStdString(
        isHomePage ? engine->homePage
                   : engine->searchAddress +
                         EncodeSearchKeyword(keyword, keywordCodePage(engine->keywordEncoding))));
}

void WebWindows::preview(CqvDeskDoc& document)
{
    // A document "report.txt" in the direction EJ gives a name that begins with "WEB-EJ-report".
    // The page is written to the work folder and shown only if that succeeds.
    const std::string name =
        nameOf(document.direction) + '-' + Path(document.title().toStdString()).stem().string();
    const Path page = MakeUniqueFileName(application.settings.GetWorkPath(), name, ".html");
    if (document.write(page, OpenType::Html, GetCharsetName(CodePage::ShiftJis)))
        open(page);
}

// Translation

CqvDeskDoc* WebWindows::translationDocument(int direction)
{
    // The pointer becomes null when the user closes the document; the next call then makes
    // another, which stays hidden until `translate` shows it.
    QPointer<CqvDeskDoc>& document = translations[std::size_t(direction)].document;
    if (!document) {
        FrameDocument* made = application.documentTemplate(direction).OpenDocumentFile(
            {.title = QString::fromStdString(nameOf(direction)), .visible = false});
        document = static_cast<CqvDeskDoc*>(made);
        // Needs the new document in its slot, as it goes through `translations`.
        applyStyles();
    }
    return document;
}

// Gives the stored styles to those translation documents that exist and have another one. If such
// a window is active, the main window selects the style as well.
void WebWindows::applyStyles()
{
    for (const int direction : {DirectionEJ, DirectionJE}) {
        const CqvDeskDoc* document = translations[std::size_t(direction)].document;
        const std::string& style = application.settings.web.styles[std::size_t(direction)];
        if (!document || document->frame()->documentSettings()->GetStyleInfoName() == style)
            continue;
        document->frame()->documentSettings()->SelectStyle(style, false);
        CqvDeskMainFrame& frame = *application.mainFrame();
        if (frame.GetActiveChildFrame() == document->frame())
            frame.SelectStyle(style, true);
    }
}

// What the engine has written it can write again; what the user has done there is his.
bool WebWindows::mayReplace(const Translation& translation) const
{
    CqvDeskDoc* document = translation.document;
    // No question is needed if there is no document, or if the engine is done and the text still
    // equals the recorded result. In the other cases SaveModified asks, and its false keeps the
    // document.
    if (!document ||
        (!document->isTranslating() && document->GetEdit() && translationOf(*document) == translation.result))
        return true;
    return document->SaveModified();
}

void WebWindows::translationEnded(const CqvDeskChildFrame* frame)
{
    for (Translation& translation : translations) {
        // The exchange comes after the check of the frame, so another window's end leaves the mark
        // alone. It also lets one end count for one `translate`: if the user translates again in
        // this window himself, the result is not recorded as replaceable.
        if (translation.document && translation.document->frame() == frame &&
            std::exchange(translation.isRunning, false) && translation.document->GetEdit())
            translation.result = translationOf(*translation.document);
    }
}

void WebWindows::translate(const std::u16string& text)
{
    CqvDeskMainFrame& frame = *application.mainFrame();
    // Cut before the conversion too, so that a long text is not converted just to find its
    // language.
    const int direction = directionOf(platform::toCp932(text.substr(0, Classified)).text);
    Translation& translation = translations[std::size_t(direction)];
    // A hidden or missing document will need one more window, which may be more than allowed. One
    // in view needs none.
    const bool isShown = translation.document && translation.document->frame()->isVisible();
    if (!isShown && !application.canOpenWindow(direction)) {
        const std::u16string name = direction == DirectionEJ ? u"EJ" : u"JE";
        CmsgApi::instance().Display(
            &frame, MessageKind::Box | MessageKind::Warning,
            name + u"翻訳を実行するウィンドウをこれ以上開くことができません。\n作業中の" + name +
                u"ウィンドウを閉じて、再度翻訳を実行して下さい。");
        return;
    }
    if (translation.document)
        if (auto* preview = dynamic_cast<CqvDeskPreviewView*>(translation.document->frame()->view()))
            preview->ClosePreview(); // of the text that goes now
    // Asked before the document is touched. If the user cancels, everything stays as it was.
    CqvDeskDoc* document = mayReplace(translation) ? translationDocument(direction) : nullptr;
    if (!document)
        return;
    const Path file = MakeUniqueFileName(application.settings.GetWorkPath(), nameOf(direction), ".txt");
    constexpr std::string_view utf8Mark = "\xEF\xBB\xBF";
    // A true result is an error here. The mark at the start tells the reader of the file that it
    // is UTF-8.
    if (platform::replaceFile(file, std::string(utf8Mark) + platform::toUtf8(text))) {
        CmsgApi::instance().Display(&frame, MessageKind::Box | MessageKind::Error,
                                    MessageId::WorkFileNotCreated);
        return;
    }
    application.documentTemplate(direction).show(*document->frame());
    // `prepared` must live until `open` has returned, since the content is read from its path.
    const std::optional<PreparedFile> prepared = application.files().prepareText(*document, file);
    // Where it is saved is up to the user: the work folder is emptied at the end.
    if (!prepared ||
        !document->open(
            {.file = file.filename(), .content = prepared->path(), .type = OpenType::Text, .lineMode = true}))
        return;
    document->SetDocTitle(file.filename(), true, false);
    // Cleared before the engine starts: if it never reaches its end, the old result cannot match
    // the new text, and the user is asked before that is replaced.
    translation.result.clear();
    translation.isRunning = true;
    // Posted, so it runs from the event loop after this method has returned, with the mark above
    // already set.
    platform::postCommand(document->frame()->view(), CommandId::TranslateAll);
}

// Dictionaries

void WebWindows::lookUp(const std::string& word)
{
    runInDictionary(CommandId::LookUpWord, word);
}

void WebWindows::registerWord(const std::string& word)
{
    runInDictionary(CommandId::RegisterWord, word);
}

// The word's own language chooses the document, which is made hidden if there is none, so a
// look-up works without a translation before it.
void WebWindows::runInDictionary(CommandId id, const std::string& word)
{
    const CqvDeskDoc* document = translationDocument(directionOf(word));
    if (!document)
        return;
    runCommandObject(id, services, dynamic_cast<CommandView*>(document->frame()->documentView()),
                     {.word = word, .activateTab = true, .showPane = true});
    // The command may have moved the focus to the dictionary pane; the user goes on in the window
    // he was in.
    if (FrameView* view = application.mainFrame()->GetActiveView())
        view->setFocus();
}
