// How a document is saved, closed and backed up.
#include "client/app/application.h"
#include "client/app/desk_document.h"
#include "client/app/file_commands.h"
#include "client/app/web_windows.h"
#include "client/data/formats/work_file.h"
#include "client/file/window/file_dialogs.h"
#include "client/frames/child_frame.h"
#include "client/frames/main_frame.h"
#include "client/work/window/desk_view.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "platform/window/command_ids.h"
#include "platform/window/composed_text.h"
#include "platform/window/standard_dialogs.h"
#include "platform/window/stored_text.h"
#include "platform/window/wait_cursor.h"

#include <QApplication>

using platform::BoxButton;
using platform::Path;

namespace {

constexpr int MillisecondsPerMinute = 60000;
constexpr std::chrono::milliseconds Pause{2000}; // in the user's work
constexpr int RestForDuration = 5; // copies do not keep the disk busy

} // namespace

bool CqvDeskDoc::write(const Path& file, OpenType form, const std::string& charset)
{
    // Text still being composed is put into the document first, else it would be missing in the
    // file.
    platform::enterComposedText(frame());
    const platform::WaitCursor wait;
    if (!writeDocument(parts(), file, form, {.title = platform::fromQString(title()), .charset = charset}))
        return false;
    // Another window may have been read from this file or be saved there. Its document is marked
    // as changed, unless it is empty, so that closing it asks.
    for (CqvDeskDoc* other : application.documents())
        if (other != this &&
            (platform::samePath(other->path(), file) || platform::samePath(other->original, file)))
            other->settingsChanged(); // what it had saved is nowhere but in its window now
    return true;
}

bool CqvDeskDoc::saveAs(const Path& file)
{
    if (!write(file, OpenType::WorkFileEd))
        return false;
    // Cleared only after the file has been written, and before SetDocTitle, whose SetupBackup may
    // then remove the recovered copy.
    isRecovered = false;
    SetDocTitle(file, false, true);
    if (application.settings.edition.features.manySentences) { // whatever a script has called it
        // SetDocTitle derives the path by putting the usual extension on the name. If a script has
        // chosen another extension, this restores the name that was really written. The state is
        // taken after writing, so the next Save does not take its own file for a changed one.
        setPath(file);
        ownFile = FileState::of(file);
    }
    return true;
}

bool CqvDeskDoc::saveWork()
{
    std::optional<Path> file = path();
    // A document without a path, or a user who does not want the file replaced, leads to the
    // dialog. Saving is given up only if that brings no file either.
    if (file->empty() || !mayReplace(*file))
        file = askForFile();
    return file && saveAs(*file);
}

std::optional<Path> CqvDeskDoc::askForFile()
{
    const ProductKind product = application.settings.edition.product;
    const std::string extension(GetDocumentExtension(direction, product));
    // Only the first form is offered, as saveAs writes nothing but a translation file. The dialog
    // leaves out backups in use, so that they are not chosen as a target.
    const std::vector<FileFilterItem> forms = GetFileFilterItems(CommandId::SaveAs, direction, product);
    return platform::askFile(frame(),
                             {.kind = platform::FileRequest::Kind::Save,
                              .title = u"名前を付けて保存"_qs,
                              .filters = QString::fromStdU16String(forms.front().filter + u"|"),
                              .defaultExtension = QString::fromStdString(extension),
                              .start = lastFolder(CommandId::SaveAs, application.settings, path()) /
                                       ReplaceDocumentExtension(direction, titleAsFileName(), product),
                              .leavesOut = DocumentBackup::isUsed});
}

bool CqvDeskDoc::mayReplace(const Path& file)
{
    const FileState now = FileState::of(file);
    // No question if the file is still as this document last read or wrote it, or if there is none
    // to lose. Otherwise the message depends on whether the document knew the file: it has changed
    // since, or it belongs to something else.
    if (now == ownFile || now == FileState())
        return true;
    const bool isOwn = ownFile != FileState();
    return CmsgApi::instance().Ask(
        frame(), isOwn ? MessageId::AskReplaceChangedFile : MessageId::AskReplaceFile, {file});
}

QString CqvDeskDoc::knownTitle() const
{
    return title().isEmpty()
               ? QString::fromStdU16String(application.settings.edition.templates[direction].newTitle)
               : title();
}

// A word processor may call its document "Prices 1/2".
Path CqvDeskDoc::titleAsFileName() const
{
    constexpr int Longest = 60;
    // A slash would be taken for a folder, so "Prices 1/2" is proposed as "Prices 1-2". Cutting at
    // 60 characters works on a copy; the title itself stays whole.
    return knownTitle().left(Longest).replace(u'/', u'-').toStdString();
}

Path CqvDeskDoc::fileToPropose() const
{
    return path().empty() ? titleAsFileName() : path();
}

bool CqvDeskDoc::SaveModified()
{
    // Comes first because entering the composed text can turn an unchanged document into a changed
    // one, which must then be asked about.
    platform::enterComposedText(frame());
    if (application.isHiddenByScript() && (modified || isTranslating()))
        application.showToUser(); // the question is about what he has to see
    // Closing is refused whatever the answer: a yes only gives the command to stop, and the user
    // closes again afterwards.
    if (isTranslating()) {
        if (CmsgApi::instance().Ask(frame(), view->stopQuestion()))
            view->runCommand(CommandId::StopTranslation);
        return false;
    }
    if (!modified)
        return true;
    application.mainFrame()->activateSheet(*frame());
    const BoxButton answer =
        platform::showBox(frame(), {.text = knownTitle() + u" への変更を保存しますか？"_qs,
                                    .icon = platform::BoxIcon::Warning,
                                    .buttons = {BoxButton::Yes, BoxButton::No, BoxButton::Cancel}});
    // True lets the window close. After Yes this needs a successful save, so a cancelled file
    // dialog or a failed write keeps it open, just as Cancel does.
    return answer == BoxButton::No || (answer == BoxButton::Yes && saveWork());
}

// Backups

int CqvDeskDoc::backupInterval() const
{
    // A result below 1 means no backups; SetupBackup and DoBackup both test for it.
    return isInBatch ? 0 : application.backupInterval();
}

void CqvDeskDoc::SetupBackup()
{
    const int interval = backupInterval();
    if (interval < 1) {
        backupTimer.stop();
        // The copy of a recovered document holds the only saved form of its work, so it stays even
        // when backups are switched off.
        if (!isRecovered)
            backup.remove();
        return;
    }
    backupTimer.start(interval * MillisecondsPerMinute);
    // Opening and saving need not wait for it.
    QTimer::singleShot(0, this, &CqvDeskDoc::DoBackup);
}

void CqvDeskDoc::DoBackup()
{
    // A timer can fire after the view is gone or the settings have changed, so both are checked
    // again here.
    if (!view || backupInterval() < 1)
        return;
    if (backup.isWriting())
        backupAtPause(); // what it leaves out is still to be kept
    else
        writeBackup();
}

void CqvDeskDoc::backupAtPause()
{
    using std::chrono::ceil, std::chrono::milliseconds;
    // Starting a running timer begins its time anew, so it fires only once the changes have
    // paused. If nextBackup is 12 seconds away it waits those 12, if it has passed the usual 2.
    // Rounding up keeps it from firing just before the permitted time.
    pauseTimer.start(std::max(Pause, ceil<milliseconds>(nextBackup - std::chrono::steady_clock::now())));
}

void CqvDeskDoc::writeBackup()
{
    using Clock = std::chrono::steady_clock;
    const DocumentParts all = parts();
    // The document is copied here, at one moment, and content() works on that copy alone; later
    // changes in the window cannot mix into a backup being written. The shared pointer keeps the
    // copy alive for as long as the callback exists.
    const auto copy = std::make_shared<const WorkFileCopy>(all.text, all.files, all.settings);
    const auto ended = [this, start = Clock::now()](std::error_code error) {
        const auto end = Clock::now();
        // The result is queued to this object's thread, since it changes members and may show
        // messages.
        QMetaObject::invokeMethod(
            this,
            [=, this] {
                // A copy that took 2 seconds is followed by at least 10 without one started at a
                // pause, so large documents are copied less often.
                nextBackup = end + (end - start) * RestForDuration;
                backupEnded(error);
            },
            Qt::QueuedConnection);
    };
    // Without a name it could not be opened again.
    backup.write(
        fileToPropose(), modified, [copy] { return copy->content(); }, ended);
}

void CqvDeskDoc::backupEnded(std::error_code error)
{
    // While text is being composed the same result is presented again every 2 seconds until the
    // message can be shown.
    if (platform::isComposingText()) { // a message would end it
        QTimer::singleShot(Pause, this, [=, this] { backupEnded(error); });
        return;
    }
    // After a failure changes no longer start the pause timer and only the interval tries again;
    // the next success brings the quick copies back.
    backupIsQuick = !error; // else it is enough to be told so at each interval
    CmsgApi& messages = CmsgApi::instance();
    if (error) {
        messages.Display(frame(), MessageKind::Box | MessageKind::Error, MessageId::BackupFailed,
                         {title().toStdU16String()});
    } else if (backup.usesWorkFolder() && !std::exchange(backupMoveTold, true)) {
        // backupMoveTold is exchanged only when the work folder is in use, so each document gives
        // this warning once.
        messages.Display(frame(), MessageKind::Box | MessageKind::Warning, MessageId::BackupMoved);
    }
}

void CqvDeskDoc::leaveBackup()
{
    platform::enterComposedText(frame());
    if (!modified)
        return;
    // Called directly and not through DoBackup, whose test of the interval would leave unsaved
    // work without a copy when backups are off.
    writeBackup();
    backup.keep(); // an older one, when no new one could be written
}

// Commands

std::span<const CommandTarget::Entry> CqvDeskDoc::commands() const
{
    static const Entry table[] = {
        on(CommandId::Save, &CqvDeskDoc::onSave, &CqvDeskDoc::updateSave),
        on(CommandId::SaveAs, &CqvDeskDoc::onSaveAs, &CqvDeskDoc::updateSaveAs),
        on(CommandId::InsertAtCaret, &CqvDeskDoc::onInsert, &CqvDeskDoc::updateInsert),
        on(CommandId::PastePreprocessed, &CqvDeskDoc::onPastePreprocessed,
           &CqvDeskDoc::updatePastePreprocessed),
        on(CommandId::Properties, &CqvDeskDoc::onProperties),
        on(CommandId::BrowserView, CommandId::BrowserPreview, &CqvDeskDoc::onBrowserView,
           &CqvDeskDoc::updateBrowserView),
    };
    return table;
}

void CqvDeskDoc::updateSaveAs(CommandState& state)
{
    // An engine that cannot be used must not keep anybody from saving.
    state.enable(GetEdit() && !view->isPrinting() && !isTranslating());
}

void CqvDeskDoc::updateInsert(CommandState& state)
{
    updateSaveAs(state);
    // updateSaveAs has to run first: it fills state.enabled, which is dereferenced here and only
    // narrowed further. updateSave works in the same way.
    state.enable(*state.enabled && application.mainFrame()->IsEngineInUse());
}

void CqvDeskDoc::updateSave(CommandState& state)
{
    updateSaveAs(state);
    // Composed text is not yet marked as a change, but saving enters it, so Save must be available
    // for it too.
    state.enable(*state.enabled && (modified || platform::isComposingText(frame())));
}

void CqvDeskDoc::onSave()
{
    (void)saveWork();
}

void CqvDeskDoc::onSaveAs()
{
    application.files().SaveAs(*this);
}

void CqvDeskDoc::onInsert()
{
    application.files().Insert(*this);
}

void CqvDeskDoc::onPastePreprocessed()
{
    application.files().PastePreprocessed(*this);
}

// What else it needs, its window says; a preview says nothing.
void CqvDeskDoc::updatePastePreprocessed(CommandState& state)
{
    state.enable(GetEdit() != nullptr);
}

void CqvDeskDoc::onProperties()
{
    application.files().ShowProperties(*this);
}

void CqvDeskDoc::onBrowserView()
{
    application.webWindows()->preview(*this);
}

void CqvDeskDoc::updateBrowserView(CommandState& state)
{
    // Without web windows the command is disabled, which is what lets onBrowserView use the
    // pointer without a test.
    state.enable(application.webWindows() != nullptr);
}
