/*
 * Carries out the commands that open, insert, paste and save files, and shows the dialogs that go
 * with them. A dialog gives a FileChoice, prepare() turns the chosen file into a readable one, and
 * a script or the document then reads that, while the chosen path remains the name shown. Saving
 * runs the other way, with exportDocument calling back for the content. prepare() has to come
 * before sourceOf(), since it sets the eight-bit setting that sourceOf() reads. Conversions and
 * scripts can outlast a document, so several steps hold it in a QPointer and look again
 * afterwards.
 */
#include "client/app/file_commands.h"

#include "client/app/application.h"
#include "client/app/desk_document.h"
#include "client/app/web_windows.h"
#include "client/data/formats/encoding.h"
#include "client/data/formats/html_table.h"
#include "client/data/opening/document_text.h"
#include "client/edit/desk_edit.h"
#include "client/file/clipboard_file.h"
#include "client/file/export_file.h"
#include "client/file/prepared_file.h"
#include "client/file/window/document_conversion.h"
#include "client/file/window/file_dialogs.h"
#include "client/file/window/page_setup_dialog.h"
#include "client/file/window/printer_setup_dialog.h"
#include "client/file/window/property_dialog.h"
#include "client/frames/child_frame.h"
#include "client/frames/main_frame.h"
#include "client/tdic/defined_words/extraction_mode.h"
#include "client/work/print/window/preview_view.h"
#include "client/work/window/desk_view.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "platform/window/command_ids.h"
#include "platform/window/stored_text.h"

using platform::Path;

namespace {

MessageId savedMessage(OpenType type)
{
    if (isWorkFile(type))
        return MessageId::WorkFileSaved;
    return type == OpenType::Html         ? MessageId::HtmlFileSaved
           : type == OpenType::MemoryFile ? MessageId::MemoryFileSaved
                                          : MessageId::FileSaved;
}

void extractDefinedWords(const FrameDocument& document)
{
    // The active view may be of another class, such as the preview; then nothing is extracted and
    // nothing is reported.
    if (auto* view = dynamic_cast<CqvDeskView*>(document.frame()->view()))
        view->extractDefinedWords();
}

} // namespace

// Opening

void CcmdFile::Open(OpenType type)
{
    CqvDeskMainFrame& frame = *application.mainFrame();
    // An active web window takes the command over, and the requested type is then ignored.
    if (WebWindows* pages = application.webWindows(); pages && pages->active()) {
        openPage(*pages);
        return;
    }
    // Direction -1 tells the dialog that there is no active document to take one from.
    const CqvDeskChildFrame* active = frame.GetActiveChildFrame();
    CfileCustomOpenDlg dialog(CommandId::Open, active ? active->direction() : -1, {}, application.settings,
                              application.scripts(), &frame);
    dialog.selectType(type);
    std::optional<FileChoice> choice = dialog.choose();
    if (!choice)
        return;
    // A choice with a type but a negative direction must pass examine() first; if that refuses,
    // nothing is opened.
    if (choice->type == OpenType::None) // a picture, or nothing that can be opened
        (void)application.OpenDocumentFile(choice->file);
    else if (choice->direction >= 0 || application.examine(*choice))
        (void)execOpenProcess(*choice);
}

void CcmdFile::openPage(WebWindows& pages)
{
    CqvDeskMainFrame& frame = *application.mainFrame();
    const QString filters = QString::fromStdU16String(
        GetFileFilter(CommandId::OpenWebSearchPage, -1, application.settings.edition.product));
    CfileCustomDlg dialog(CommandId::OpenWebSearchPage, {.filters = filters}, application.settings, &frame);
    const std::optional<Path> file = dialog.ask();
    if (!file)
        return;
    if (IsBrowserFile(*file))
        pages.open(*file);
    else
        CmsgApi::instance().Display(&frame, MessageKind::Box | MessageKind::Error,
                                    MessageId::NamedFileTypeUnsupported, {*file});
}

// Gives null if nothing was opened, with a note in the status line. A file already open in the
// same direction and type is not read again: its sheet comes to the front, the user is warned, and
// that document is the result.
FrameDocument* CcmdFile::execOpenProcess(const FileChoice& choice)
{
    CmsgApi& messages = CmsgApi::instance();
    CqvDeskMainFrame& frame = *application.mainFrame();
    if (CqvDeskDoc* open = application.FindOpenDocument(choice.direction, choice.file, choice.type)) {
        frame.activateSheet(*open->frame());
        messages.Display(&frame, MessageKind::Box | MessageKind::Warning, MessageId::DocumentAlreadyOpen);
        return open;
    }
    // Made before the file is prepared and destroyed on return, so the mode covers conversion,
    // reading and the extraction at the end.
    std::optional<DefwordExtractMode> extracting;
    if (choice.extractsDefinedWords)
        extracting.emplace();
    // Held in this scope so that it outlives openPrepared, which reads from its path.
    const std::optional<PreparedFile> prepared = prepare(choice);
    FrameDocument* document = prepared ? openPrepared(choice, *prepared) : nullptr;
    if (!document)
        messages.Display(&frame, MessageKind::StatusLine | MessageKind::Error, MessageId::DocumentNotOpened);
    else if (extracting)
        extractDefinedWords(*document);
    return document;
}

std::optional<PreparedFile> CcmdFile::prepare(const FileChoice& choice)
{
    // Runs first, so that a refusal here leaves the eight-bit setting as it was.
    if (!convertBeforeOpening(application.mainFrame(), choice.file, choice.type,
                              application.settings.edition))
        return std::nullopt;
    CdataAppParam& settings = application.settings;
    // Changes a setting of the whole application, which sourceOf and prepareText read afterwards.
    // For English to Japanese text, CodePage::Western turns it on and CodePage::ShiftJis turns it
    // off; code page 0, another direction or another type leaves the value of the previous file.
    if (choice.direction == DirectionEJ && choice.codePage != 0 &&
        IsTextSourceType(choice.type, settings.edition))
        settings.eightBitConv = choice.codePage == CodePage::Ascii || choice.codePage == CodePage::Western;
    return PreparedFile::make({choice.file, choice.type, choice.direction, choice.codePage, choice.filter},
                              settings.edition, application.scripts());
}

// For callers that read the text themselves instead of going through sourceOf, so the eight-bit
// flag is handed to the document's edit pane here. The flag is off for a converted file, whose
// bytes are no longer in the chosen encoding. On failure the pane is not touched.
std::optional<PreparedFile> CcmdFile::prepareText(CqvDeskDoc& document, const Path& file, int codePage)
{
    std::optional<PreparedFile> text = prepare(
        {.file = file, .direction = document.direction, .type = OpenType::Text, .codePage = codePage});
    if (text)
        document.GetEdit()->files().SetEightBitConv(application.settings.eightBitConv &&
                                                    !text->isConverted());
    return text;
}

CqvDeskDoc::Source CcmdFile::sourceOf(const FileChoice& choice, const PreparedFile& prepared) const
{
    // file is what the user chose, content what is actually read; the two differ when a filter or
    // conversion wrote a temporary file. Call this after prepare() for the same choice, or
    // westernText reflects an earlier one.
    return {.file = choice.file,
            .content = prepared.path(),
            .type = choice.type,
            .lineMode = choice.lineMode,
            .westernText = application.settings.eightBitConv && !prepared.isConverted()};
}

// Loads a file into a document that already exists. False also covers the case that the user
// closed the document while the file was being converted.
bool CcmdFile::openInto(CqvDeskDoc& document, const FileChoice& choice)
{
    const QPointer<CqvDeskDoc> target(&document);
    const std::optional<PreparedFile> prepared = prepare(choice);
    if (!prepared || !target)
        return false;
    if (choice.script.empty()) {
        if (!document.open(sourceOf(choice, *prepared)))
            return false;
        document.settleStyle(false);
        return true;
    }
    application.mainFrame()->activateSheet(*document.frame()); // scripts work on the active document
    // The checks behind the script matter as much as its result: it may have closed the document
    // or moved on to another one, and the title must not go to the wrong document.
    if (!runScript(choice, "Opened", {prepared->path(), choice.file}) || !target ||
        application.scripts().document() != target)
        return false;
    // The script was given the prepared path first, so the title is set from the chosen file.
    target->SetDocTitle(choice.file, false, true);
    return true;
}

// Reuses an unused document of the same direction if there is one. It is activated before loading
// because a script works on the active document.
FrameDocument* CcmdFile::openPrepared(const FileChoice& choice, const PreparedFile& prepared)
{
    CqvDeskMainFrame& frame = *application.mainFrame();
    // Remembered so that a failed attempt can bring back the sheet the user was on. A QPointer, as
    // that sheet may be closed meanwhile; it is null if no sheet was open.
    const QPointer<CqvDeskChildFrame> before = frame.GetActiveChildFrame();
    CqvDeskDoc* unused = application.unusedDocument(choice.direction);
    if (unused)
        frame.activateSheet(*unused->frame());
    FrameDocument* opened = openPrepared(choice, prepared, unused);
    if (!opened && unused && before)
        frame.activateSheet(*before);
    return opened;
}

// unused is null when a new window is needed. Scripts and direct reading share the result rule:
// the document on success, null otherwise.
FrameDocument* CcmdFile::openPrepared(const FileChoice& choice, const PreparedFile& prepared,
                                      CqvDeskDoc* unused)
{
    if (!choice.script.empty()) {
        // "Opened" has the script fill the active, unused document; "New" is sent when there is
        // none to fill. Either way the result is the document the scripts hold afterwards, so
        // success without a document still counts as failure.
        const bool done = runScript(choice, unused ? "Opened" : "New", {prepared.path(), choice.file});
        CqvDeskDoc* opened = application.scripts().document();
        if (!done || !opened)
            return nullptr;
        opened->SetDocTitle(choice.file, false, true); // the script may have read a temporary file
        return opened;
    }
    const CqvDeskDoc::Source source = sourceOf(choice, prepared);
    // One reading step for both ways: openInNewWindow is given it to fill the new document, and
    // the unused document is passed to it directly.
    const auto open = [&](CqvDeskDoc& document) { return document.open(source); };
    CqvDeskDoc* document = unused;
    // Null stays null through the cast, so a failure on either way reaches the same test below.
    if (!unused)
        document = static_cast<CqvDeskDoc*>(application.openInNewWindow(choice.direction, choice.file, open));
    else if (!open(*unused))
        document = nullptr;
    if (document)
        document->settleStyle(true);
    return document;
}

// The direction comes from the choice, not from a document. The type name goes first in fileType;
// writeByScript, for output, leaves the first place empty and fills the second. Opening and
// inserting pass the prepared path first and the chosen file second, an order the scripts rely on.
bool CcmdFile::runScript(const FileChoice& choice, const char* event, std::vector<Path> arguments)
{
    return application.scripts().run(choice.direction,
                                     {.path = choice.script,
                                      .dataType = event,
                                      .fileType = {scriptTypeName(choice.type, application.settings.edition)},
                                      .arguments = std::move(arguments)});
}

// Inserting

void CcmdFile::Insert(CqvDeskDoc& document)
{
    CfileCustomOpenDlg dialog(CommandId::InsertAtCaret, document.direction, {}, application.settings,
                              application.scripts(), application.mainFrame());
    if (const std::optional<FileChoice> choice = dialog.choose())
        (void)execInsertProcess(document, *choice);
}

bool CcmdFile::execInsertProcess(CqvDeskDoc& document, const FileChoice& choice)
{
    const QPointer<CqvDeskDoc> target(&document); // filters leave the user time to close it
    const std::optional<PreparedFile> prepared = prepare(choice);
    if (!prepared || !target)
        return false;
    // Here the result tells just whether the script succeeded; unlike in openInto, the active
    // document is not checked afterwards.
    if (!choice.script.empty())
        return runScript(choice, "Insert", {prepared->path(), choice.file});
    return document.insert(sourceOf(choice, *prepared));
}

// Writes the clipboard to a file so that pasting takes the same way through filters and scripts as
// inserting. The folder is declared first and so outlives the insertion that reads from it.
void CcmdFile::PastePreprocessed(CqvDeskDoc& document)
{
    platform::TemporaryFolder folder;
    FileChoice choice{.file = folder.path() / "CLIP.txt",
                      .direction = document.direction,
                      .type = OpenType::Text,
                      .codePage = CodePage::ShiftJis};
    // Ends without a message if the clipboard could not be saved or the user cancels the question.
    // The choice is passed on to be completed there, so its preset type and code page are starting
    // values.
    if (!SaveClipboardToFile(*document.GetEdit(), document.direction, choice.file) ||
        !application.askHowToOpen(choice, true))
        return;
    const QPointer<CqvDeskDoc> target(&document);
    const bool pasted = execInsertProcess(document, choice);
    // Words are extracted after a successful paste without a script; target is tested because the
    // document may be gone by then.
    if (pasted && target && choice.extractsDefinedWords && choice.script.empty())
        extractDefinedWords(document);
    CmsgApi::instance().Display(application.mainFrame(),
                                pasted ? MessageKind::StatusLine
                                       : MessageKind::StatusLine | MessageKind::Beep,
                                pasted ? MessageId::PasteDone : MessageId::PasteFailed);
}

// Saving

void CcmdFile::SaveAs(CqvDeskDoc& document, int form)
{
    CfileCustomOpenDlg dialog(CommandId::SaveAs, document.direction, document.fileToPropose(),
                              application.settings, application.scripts(), application.mainFrame());
    dialog.selectForm(form);
    const std::optional<FileChoice> choice = dialog.choose();
    const QPointer<CqvDeskDoc> saved(&document);
    // The order of the tests counts: saving comes before the look at saved, since the document may
    // be closed while a filter or script runs.
    if (choice && execSaveProcess(document, *choice) && choice->opensAfterSave && saved)
        openSaved(document, *choice);
}

// A work file without a script is saved by the document itself and returns here at once. Anything
// else is an export: exportDocument calls write with a path and deals with encoding and filter by
// the fields of file.
bool CcmdFile::execSaveProcess(CqvDeskDoc& document, const FileChoice& choice)
{
    const bool hasScript = !choice.script.empty();
    if (isWorkFile(choice.type) && !hasScript)
        return document.saveAs(choice.file);
    const FileToExport file{.file = choice.file,
                            .direction = document.direction,
                            .typeName = std::string(GetFileTypeName(choice.type)),
                            .codePage = hasScript ? 0 : choice.codePage, // it has chosen the encoding
                            .filter = choice.filter,
                            .isWrittenWhole = !hasScript};
    // Code page 0 means that none was chosen; the document is then written with the Shift-JIS
    // name.
    const std::string charset = GetCharsetName(choice.codePage ? choice.codePage : int(CodePage::ShiftJis));
    const auto write = [&](const Path& path) {
        return hasScript ? writeByScript(document, choice, path) : document.write(path, choice.type, charset);
    };
    if (!exportDocument(file, write, application.scripts()))
        return false;
    // The document keeps its changes: only a translation file holds all of the work.
    CmsgApi::instance().Display(nullptr, MessageKind::StatusLine, savedMessage(choice.type));
    return true;
}

bool CcmdFile::writeByScript(CqvDeskDoc& document, const FileChoice& choice, const Path& path)
{
    if (application.scripts().run(document.direction,
                                  {.path = choice.script,
                                   .dataType = "Opened",
                                   .fileType = {"", std::string(GetFileTypeName(choice.type))},
                                   .arguments = {path}}))
        return true;
    // Names the chosen file, because path is whatever exportDocument passed in and may mean
    // nothing to the user.
    CmsgApi::instance().Display(application.mainFrame(),
                                MessageKind::Box | MessageKind::Error | MessageKind::Beep,
                                MessageId::FileNotSaved, {choice.file});
    return false;
}

// Pair files are read more easily as a page.
void CcmdFile::openSaved(const CqvDeskDoc& document, const FileChoice& choice)
{
    // Lies in the work folder, not in a temporary one, because the browser reads it after this
    // function has returned. There is one page for each direction, and the next pair file
    // overwrites it. If the page can't be made, the saved file itself is opened.
    const Path page = application.settings.GetWorkPath() /
                      (document.direction == DirectionEJ ? "tra_view_ej.html" : "tra_view_je.html");
    const bool hasPage = choice.type == OpenType::PairFile && writePairPage(document, choice, page);
    (void)application.ShellOpenFile(hasPage ? page : choice.file);
}

bool CcmdFile::writePairPage(const CqvDeskDoc& document, const FileChoice& choice, const Path& page)
{
    const platform::TemporaryFolder folder;
    const Path copy = folder.path() / "pairs";
    const EncodingResult encoding = ConvertTextEncoding(choice.file, copy, choice.codePage);
    const std::string title = platform::fromQString(document.title());
    // With NotNeeded the original is read, as no converted copy is to be expected; otherwise the
    // copy in the temporary folder is the source. A failed conversion ends the chain before the
    // table is written.
    return encoding.outcome != EncodingResult::Failed &&
           ConvertPairFileToHtmlTable(
               title, encoding.outcome == EncodingResult::NotNeeded ? choice.file : copy, page,
               GetCharsetName(CodePage::ShiftJis), PageTexts::Plain) == HtmlTableResult::Written;
}

// Dialogs about documents

void CcmdFile::ShowProperties(CqvDeskDoc& document)
{
    const CqvDeskEdit* pane = document.GetEdit();
    // A document without an edit pane still shows its properties, with 0 sentences and 0 lines.
    const FileDetails details{.type = document.originalType(),
                              .file = document.originalFile(),
                              .title = document.title(),
                              .sentences = pane ? pane->model().GetSentCount() : 0,
                              .lines = pane ? pane->model().GetLineCount() : 0};
    (void)CfilePropertyDlg(details, application.mainFrame()).run();
}

void CcmdFile::SetUpPage()
{
    CqvDeskMainFrame* frame = application.mainFrame();
    // The page dialog opens the printer setup through the callback, so frame is captured as its
    // owner. The preview is renewed only if the page dialog was accepted.
    if (CfilePrintPageSetupDlg(
            application.settings, [this, frame] { (void)SetUpPrinter(frame); }, frame)
            .run())
        ReopenPreview();
}

bool CcmdFile::SetUpPrinter(QWidget* owner)
{
    return PrinterSetupDialog(application.printer(), owner).run();
}

void CcmdFile::ReopenPreview()
{
    // Does nothing unless the active view is a preview. An open preview is closed and the command
    // run again, so that it is laid out with the new page settings.
    if (auto* preview = dynamic_cast<CqvDeskPreviewView*>(application.mainFrame()->GetActiveView()))
        preview->closeAndRun(CommandId::PrintPreview);
}
