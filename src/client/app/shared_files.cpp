/*
 * Passes the requests of the document settings on to the manager of shared files, with the
 * direction turned into a file type, and builds the larger jobs on it. These first bring the list
 * of shared files up to date. A reading then closes dictionaries and memories, downloads, and
 * opens them again, in this order. The constructor enters the object in the documents as their
 * port, and the destructor takes it out.
 */
#include "client/app/shared_files.h"

#include "client/app/read_shared_files_dialog.h"
#include "client/data/document_settings/open_document_settings.h"
#include "client/tool/sharing/shared_files_dialog.h"
#include "client/trm/memory/access_manage.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "outside/tarnell/shared_file_names.h"
#include "platform/system/network_paths.h"
#include "platform/system/system.h"

#include <algorithm>

using platform::Path;

namespace {

// Rests on the dictionary types having the same numbers as the directions.
SharedFileType typeOf(int direction)
{
    return static_cast<SharedFileType>(direction);
}

} // namespace

SharedFiles::SharedFiles(OpenDocumentSettings& documents, platform::Bus& bus, QWidget* mainWindow,
                         CtrmAccessManage* memory)
    : documents(documents), manager(CsharedFileMgr::GetInstance()), desktop(bus, mainWindow),
      mainWindow(mainWindow), memory(memory)
{
    const CdataAppParam& app = documents.app;
    // After a failure the documents do not get this object as their port.
    if (!manager.Initialize(desktop, app.GetUserPath(), app.GetSharedEnvPath()))
        return;
    if (app.sharedFiles.writeLog) {
        std::string name = app.edition.sharedFilesLog;
        // The name must contain "%s", else `replace` throws. With the host "pc1", "shared_%s.log"
        // would become "shared_pc1.log", so each host writes a log of its own in the common
        // folder.
        name.replace(name.find("%s"), 2, platform::hostName());
        manager.SetLogFile(app.GetSharedEnvPath() / name);
    }
    documents.sharedFiles = this;
}

SharedFiles::~SharedFiles()
{
    // The port goes first, so that the documents cannot reach a manager that has ended.
    documents.sharedFiles = nullptr;
    manager.Terminate();
}

// Dictionaries that lie in the user's folder and are shared enter the list, those that have gone leave it.
void SharedFiles::VerifySharedFileInfo()
{
    for (const int direction : {DirectionEJ, DirectionJE})
        documents.RegisterUserDictsWithSharedFiles(direction);
    if (memory)
        memory->RegisterSharedDBs();
    // Comes after the registrations, so that what is new is in the list when it is checked.
    const std::vector<DsharedFileInfo> gone = manager.VerifyInfoDB();
    // Dictionaries need no reloading if nothing but memories has gone.
    if (std::ranges::any_of(gone,
                            [](const DsharedFileInfo& file) { return file.type != SharedFileType::Memory; }))
        documents.ReloadAllDictionaries();
}

void SharedFiles::checkAtStart()
{
    if (!isActive())
        return;
    VerifySharedFileInfo();
    auto& settings = documents.app.sharedFiles;
    // The files are compared only if the user wants reading at the start at all.
    if (!settings.downloadOnBoot || !manager.CheckModifiedAll())
        return;
    // The dialog gets the setting itself and changes it. Once that is false, the dialog is not
    // even made and the files are read at once.
    if (!settings.askBeforeDownload || CbootDLMsgDlg(mainWindow, settings.askBeforeDownload).run())
        readAll();
}

void SharedFiles::reloadAll()
{
    VerifySharedFileInfo();
    readAll();
}

void SharedFiles::showList()
{
    VerifySharedFileInfo();
    (void)CtoolSharedFilesDlg(mainWindow, documents, memory).run();
}

void SharedFiles::readAll()
{
    // A copy in use cannot be replaced.
    documents.ReleaseUserDictionaries();
    // The broadcast asks the other users of the dictionaries to close theirs as well.
    manager.BroadcastCloseAllUserDict();
    const bool hasClosedMemories = closeMemories();
    const bool allRead = manager.DownloadAll(); // has told what failed
    // Done after a failed download too, since the dictionaries were released above in any case.
    documents.ReloadAllDictionaries();
    if (hasClosedMemories)
        reopenMemories();
    if (allRead)
        CmsgApi::instance().Display(mainWindow, MessageKind::Box, MessageId::SharedFilesRead);
}

// Tells whether `reopenMemories` is due. False if there is no memory module, no shared memory in
// the list, or if closing has failed.
bool SharedFiles::closeMemories()
{
    if (!memory || manager.ExtractInfoByType(SharedFileType::Memory).empty())
        return false;
    memory->Init(); // a thread may be opening them
    manager.BroadcastCloseAllUserTMDB();
    return memory->IsReady() && memory->TMCloseAllDB() == 0;
}

void SharedFiles::reopenMemories()
{
    constexpr unsigned kind = MessageKind::StatusLine | MessageKind::Warning;
    CmsgApi& messages = CmsgApi::instance();
    messages.Display(mainWindow, kind, MessageId::MemoriesBeingReopened);
    memory->TMReopenAllDB();
    memory->ReloadSharedDBNames();
    // The empty text takes the place of the notice above.
    messages.Display(mainWindow, MessageKind::StatusLine, std::u16string());
}

std::optional<Path> SharedFiles::networkPath(int direction, const Path& localCopy) const
{
    const auto info = manager.GetInfoFromDownloadPath(typeOf(direction), localCopy);
    return info ? std::optional(info->networkPath) : std::nullopt;
}

// An entry in the list is not enough: the main file of the copy must be on the disk. An error
// while looking counts as not there and throws nothing.
std::optional<Path> SharedFiles::localCopy(int direction, const Path& networkPath) const
{
    const auto info = manager.GetInfoFromNetPath(typeOf(direction), networkPath);
    std::error_code ignored;
    const bool isThere =
        info && std::filesystem::exists(SharedFileNames::mainFile(info->type, info->downloadPath), ignored);
    return isThere ? std::optional(info->downloadPath) : std::nullopt;
}

bool SharedFiles::IsExistIniFile(int direction, const Path& localCopy) const
{
    return manager.IsExistIniFile(typeOf(direction), localCopy);
}

void SharedFiles::AddInfo(int direction, const Path& networkPath, const Path& localCopy,
                          const std::string& title)
{
    if (!manager.AddInfo({typeOf(direction), networkPath, localCopy, title}))
        WriteErrorLog(SharedFileCode::NotShared, localCopy);
}

void SharedFiles::SetTitle(int direction, const Path& localCopy, const std::string& title)
{
    if (const auto info = manager.GetInfoFromDownloadPath(typeOf(direction), localCopy))
        (void)manager.SetTitle(*info, title); // the next reading tries again
}

// A path without a network name comes back unchanged, so the result is empty only for an empty
// path.
Path SharedFiles::Local2UNCPath(const Path& path) const
{
    const Path name = platform::networkPath(path);
    return name.empty() ? path : name;
}

int SharedFiles::Download(int direction, const Path& networkPath, Path& localCopy)
{
    return manager.Download(typeOf(direction), networkPath, localCopy);
}

void SharedFiles::DeleteFiles(int direction, const Path& path)
{
    // Zero means success; other codes go to the log, as the caller gets no result.
    if (const int code = manager.DeleteFiles(typeOf(direction), path))
        WriteErrorLog(code, path);
}

int SharedFiles::RenameDictionary(int direction, const Path& localCopy, const std::string& name)
{
    return manager.RenameDictionary(typeOf(direction), localCopy, name);
}

// Both copies are the same: they count as equal from now on.
void SharedFiles::UpdateModTimeWithNetPath(int direction, const Path& networkPath)
{
    // Adds the entry again with the values it already has. A path that is not in the list is left
    // alone.
    if (const auto info = manager.GetInfoFromNetPath(typeOf(direction), networkPath))
        AddInfo(direction, info->networkPath, info->downloadPath, info->title);
}

int SharedFiles::CheckWritePermission(int direction, const Path& networkPath) const
{
    return manager.CheckWritePermission(typeOf(direction), networkPath);
}

std::u16string SharedFiles::GetWritePermissionErrorMessage(int code) const
{
    return CsharedFileMgr::GetWritePermissionErrorMessage(code, {});
}

// Asks for opening to write, not just to read.
bool SharedFiles::CanOpen(int direction, const Path& networkPath) const
{
    return manager.CanOpen(typeOf(direction), networkPath, CsharedFileMgr::OpenMode::Write);
}

void SharedFiles::WriteErrorLog(int code, const Path& path)
{
    manager.WriteErrorLog(code, path.string());
}
