// Documents: from files, new, and what a crash has left.
#include "client/app/application.h"
#include "client/app/web_windows.h"
#include "client/data/formats/file_kind.h"
#include "client/data/opening/document_text.h"
#include "client/data/opening/work_names.h"
#include "client/file/window/document_conversion.h"
#include "client/file/window/pre_open_dialog.h"
#include "client/frames/main_frame.h"
#include "client/work/window/desk_view.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "platform/settings/settings_store.h"
#include "platform/system/network_paths.h"

#include <QApplication>
#include <QScopeGuard>
#include <QTimer>

#include <algorithm>
#include <ranges>

using platform::Path;

namespace {

constexpr std::size_t NamedBackups = 10;
constexpr int DialogWait = 200; // milliseconds

} // namespace

void CqvDeskApp::makeTemplates()
{
    for (const int direction : {DirectionEJ, DirectionJE}) {
        const auto makeDocument = [this, direction]() -> std::unique_ptr<FrameDocument> {
            auto document = parts->makeDocument(direction, *this);
            connect(document.get(), &QObject::destroyed, this, &CqvDeskApp::endWhenUnused,
                    Qt::QueuedConnection);
            return document;
        };
        const auto makeView = [this](CqvDeskChildFrame& child) -> std::unique_ptr<FrameView> {
            auto view = parts->makeView(child, *commandServices);
            if (!view->Create())
                return nullptr;
            static_cast<CqvDeskDoc*>(child.document())->setView(*view);
            return view;
        };
        templates.emplace_back(*frame, direction, DocumentMakers{makeDocument, makeView});
    }
    if (edition.features.webPages) {
        web = std::make_unique<WebWindows>(*this, *commandServices);
        commandServices->setWebPages(*web);
        templates.emplace_back(*frame, CqvDeskChildFrame::WebPages, web->makers());
    }
}

// Opening files

FrameDocument* CqvDeskApp::openInNewWindow(int direction, const Path& file, const DocumentFiller& fill)
{
    if (!canOpenWindow(direction)) {
        tellWindowLimit();
        return nullptr;
    }
    filler = &fill;
    const auto end = qScopeGuard([this] { filler = nullptr; });
    return templates[std::size_t(direction)].OpenDocumentFile({.file = file});
}

bool CqvDeskApp::fillDocument(CqvDeskDoc& document, const Path& file)
{
    if (filler)
        return (*filler)(document);
    return fileCommands.openInto(
        document, {.file = file, .direction = document.direction, .type = ClassifyFile(file).refined});
}

FrameDocument* CqvDeskApp::OpenDocumentFile(const Path& file)
{
    openFailed = false;
    CmsgApi& messages = CmsgApi::instance();
    std::error_code error;
    if (!std::filesystem::is_regular_file(file, error)) {
        messages.Display(frame.get(), MessageKind::Box | MessageKind::Error, MessageId::FileNotReadable,
                         {file});
        openFailed = true;
        return nullptr;
    }
    // Pictures, too, are shown as pages.
    if (web && IsBrowserFile(file) && (web->active() || ClassifyFile(file).refined == OpenType::None)) {
        web->open(file);
        return frame->GetActiveDocument();
    }
    const std::optional<FileChoice> choice = chooseHowToOpen(file);
    if (!choice)
        return nullptr;
    FrameDocument* document = fileCommands.execOpenProcess(*choice);
    openFailed = !document && hasWindowFor(choice->direction);
    return document;
}

// What the file itself tells, and then the user. None: it is not to be opened.
std::optional<FileChoice> CqvDeskApp::chooseHowToOpen(const Path& file)
{
    CmsgApi& messages = CmsgApi::instance();
    const FileClass found = ClassifyFile(file);
    FileChoice choice{.file = file, .direction = found.direction, .type = found.refined};
    if (found.type == OpenType::Text || found.type == OpenType::None)
        choice.type = ConfirmOpenType(ExpectedForm::Any, file, found.refined);
    if (choice.type == OpenType::None) {
        messages.Display(frame.get(), MessageKind::Box | MessageKind::Error,
                         MessageId::NamedFileTypeUnsupported, {file});
        return std::nullopt;
    }
    if (!examine(choice))
        return std::nullopt;
    if (!hasWindowFor(choice.direction) && !FindOpenDocument(choice.direction, choice.file, choice.type)) {
        tellWindowLimit();
        return std::nullopt;
    }
    const bool hasChoices = IsTextSourceType(choice.type, edition) || choice.type == OpenType::MemoryFile;
    if (!hasChoices)
        return choice;
    if (!askHowToOpen(choice))
        return std::nullopt;
    parts->directionChosen(choice.direction);
    return choice;
}

bool CqvDeskApp::examine(FileChoice& choice)
{
    if (IsTextSourceType(choice.type, edition)) {
        if (!convertBeforeOpening(frame.get(), choice.file, choice.type, edition))
            return false;
        const DocumentCheck check = PrepareOpenFile(choice.file, choice.type, edition);
        if (!check)
            return false;
        choice.direction = check.japanese ? DirectionJE : DirectionEJ;
        choice.codePage = check.codePage;
    } else if (choice.direction < 0 && choice.type == OpenType::MemoryFile && IsFromJapanese(choice.file)) {
        choice.direction = DirectionJE;
    } else if (choice.direction < 0) {
        const CqvDeskChildFrame* active = frame->GetActiveChildFrame();
        choice.direction =
            active && active->direction() != CqvDeskChildFrame::WebPages ? active->direction() : DirectionEJ;
    }
    return true;
}

bool CqvDeskApp::askHowToOpen(FileChoice& choice, bool isLanguageKnown)
{
    CfilePreOpenTypeDlg dialog(choice, settings, toolScripts, frame.get());
    PreparationPanel& choices = dialog.choices();
    choices.enableFor(choice.type);
    if (isLanguageKnown) { // the clipboard's text, whose file is the editor's own
        dialog.setWindowTitle(u"前処理操作"_qs);
        choices.enableDirection(false);
        choices.enableEncoding(false);
    }
    if (!dialog.run())
        return false;
    choice.direction = choices.direction();
    if (IsTextSourceType(choice.type, edition))
        choice.codePage = choices.codePage();
    choice.filter = choices.filter();
    choice.script = choices.script();
    choice.extractsDefinedWords = choices.extractsDefinedWords();
    return true;
}

void CqvDeskApp::openLater(const CommandLine& line)
{
    for (const Path& file : line.files)
        waiting.push_back({file, line.prints ? std::optional(line.printer) : std::nullopt});
    QTimer::singleShot(0, this, &CqvDeskApp::openWaiting);
}

std::vector<CommandLine> CqvDeskApp::leftForNextStart() const
{
    std::vector<CommandLine> starts;
    for (const WaitingFile& file : waiting) {
        if (!isEnding) // the session ends, and nobody waits for it
            break;
        if (starts.empty() || file.printer || starts.back().prints)
            starts.push_back({.prints = file.printer.has_value(), .printer = file.printer.value_or("")});
        starts.back().files.push_back(file.path);
    }
    return starts;
}

void CqvDeskApp::openWaiting()
{
    if (isOpening || isEnding)
        return;
    if (QApplication::activeModalWidget()) {
        QTimer::singleShot(DialogWait, this, &CqvDeskApp::openWaiting);
        return;
    }
    {
        isOpening = true;
        const auto end = qScopeGuard([this] { isOpening = false; });
        while (!waiting.empty()) {
            const WaitingFile file = waiting.front();
            waiting.pop_front();
            if (file.printer)
                printFile(file.path, *file.printer);
            else
                (void)OpenDocumentFile(file.path);
        }
    }
    if (!std::exchange(isStarting, false))
        return;
    if (isStartedToPrint)
        QTimer::singleShot(0, this, [this] { // closed windows have gone by then
            if (frame->childFrames().empty())
                frame->close();
        });
    else if (frame->childFrames().empty())
        onNew();
}

// What was not open before is closed again.
void CqvDeskApp::printFile(const Path& file, const std::string& name)
{
    const std::vector<CqvDeskDoc*> before = documents();
    const auto open = std::ranges::find(before, file, &CqvDeskDoc::originalFile);
    FrameDocument* document = open != before.end() ? *open : OpenDocumentFile(file);
    if (!document)
        return;
    const PrinterChoice usual = printer();
    if (!name.empty())
        printer().choose(QString::fromStdString(name));
    CqvDeskChildFrame& window = *document->frame();
    (void)window.documentView()->runCommand(CommandId::PrintDirect);
    printer() = usual;
    if (std::ranges::find(before, document) == before.end())
        window.close();
}

void CqvDeskApp::openAtStart(const CommandLine& line)
{
    isStartedToPrint = line.prints;
    const std::vector<BackupList::Entry> left =
        line.prints ? std::vector<BackupList::Entry>() : findLeftBackups();
    if (left.empty() && line.files.empty()) {
        onNew();
        return;
    }
    // The window shows before there are questions.
    isStarting = true;
    QTimer::singleShot(0, this, [this, left, line] {
        if (!left.empty())
            offerBackups(left);
        openLater(line);
    });
}

// New windows

bool CqvDeskApp::canOpenWindow(int direction) const
{
    constexpr int sharedServerWindows = 5;
    if (direction == CqvDeskChildFrame::WebPages)
        return true;
    return engine.IsMultiServer() ? settings.CanOpenWindow(direction)
                                  : CountDocuments(direction) < sharedServerWindows;
}

bool CqvDeskApp::hasWindowFor(int direction) const
{
    return unusedDocument(direction) || canOpenWindow(direction);
}

void CqvDeskApp::tellWindowLimit()
{
    CmsgApi::instance().Display(frame.get(), MessageKind::Box | MessageKind::Warning,
                                MessageId::TooManyWindows);
}

FrameDocument* CqvDeskApp::OpenNewDocument(int kind, const QString& title)
{
    if (canOpenWindow(kind))
        return documentTemplate(kind).OpenDocumentFile({.title = title});
    tellWindowLimit();
    return nullptr;
}

// Open documents

std::vector<CqvDeskDoc*> CqvDeskApp::documents() const
{
    std::vector<CqvDeskDoc*> all;
    for (const int direction : {DirectionEJ, DirectionJE}) {
        for (FrameDocument* document : templates[std::size_t(direction)].documents())
            all.push_back(static_cast<CqvDeskDoc*>(document));
    }
    return all;
}

int CqvDeskApp::CountDocuments(int kind) const
{
    const std::vector<FrameDocument*> open = templates.at(std::size_t(kind)).documents();
    return int(std::ranges::count_if(
        open, [](const FrameDocument* document) { return document->frame()->isVisible(); }));
}

CqvDeskDoc* CqvDeskApp::FindOpenDocument(int kind, const Path& original, OpenType type) const
{
    const std::vector<CqvDeskDoc*> all = documents();
    const auto found = std::ranges::find_if(all, [&](const CqvDeskDoc* document) {
        return document->direction == kind && document->originalType() == type &&
               document->originalFile() == original;
    });
    return found == all.end() ? nullptr : *found;
}

CqvDeskDoc* CqvDeskApp::unusedDocument(int direction) const
{
    const auto canTake = [&](const CqvDeskDoc* document) {
        // Of windows for one sentence the user sees one of each direction.
        return document && document->direction == direction &&
               (document->isUnused() || !edition.features.manySentences);
    };
    if (auto* active = dynamic_cast<CqvDeskDoc*>(frame->GetActiveDocument()); canTake(active))
        return active;
    const std::vector<CqvDeskDoc*> all = documents();
    const auto found = std::ranges::find_if(all, [&](const CqvDeskDoc* document) {
        return canTake(document) && !document->frame()->isHidden(); // hidden ones wait for web pages
    });
    return found == all.end() ? nullptr : *found;
}

// Backups

// What scripts do in a hidden editor is not the user's work.
int CqvDeskApp::backupInterval() const
{
    return isAutomated ? 0 : settings.backupInterval;
}

// It lies where the lock of the single editor belongs, which the work folder does not: another editor's
// copies must not be taken for those of a crash.
BackupList CqvDeskApp::backupList() const
{
    return BackupList(platform::SettingsStore::folder() / (edition.productKey + ".backups"));
}

void CqvDeskApp::RestartBackupTimers()
{
    for (CqvDeskDoc* document : documents())
        document->SetupBackup();
}

void CqvDeskApp::leaveBackups()
{
    for (CqvDeskDoc* document : documents())
        document->leaveBackup();
}

// What editors that nobody closed have left. Copies without unsaved work are of no use any more.
std::vector<BackupList::Entry> CqvDeskApp::findLeftBackups()
{
    BackupList list = backupList();
    std::vector<BackupList::Entry> left = list.entries();
    std::erase_if(left, [&](const BackupList::Entry& entry) {
        if (!entry.holdsWork && DeleteFileIfExists(entry.backup))
            list.remove(entry.backup);
        return !entry.holdsWork;
    });
    return left;
}

// A single sentence comes back unasked: the word processor waits, and its next sentence takes the place.
void CqvDeskApp::offerBackups(const std::vector<BackupList::Entry>& left)
{
    std::u16string names;
    for (const BackupList::Entry& entry : left | std::views::take(NamedBackups))
        names += (names.empty() ? u"" : u"\n") + platform::shownPath(entry.backup);
    if (left.size() > NamedBackups)
        names += u"\n...";
    if (edition.features.manySentences &&
        !CmsgApi::instance().Ask(frame.get(), MessageId::AskOpenBackups, {names})) {
        BackupList list = backupList();
        for (const BackupList::Entry& entry : left)
            list.remove(entry.backup);
        return;
    }
    for (const BackupList::Entry& entry : left)
        openInNewWindow(entry.direction, entry.document,
                        [&](CqvDeskDoc& document) { return document.recover(entry); });
}
