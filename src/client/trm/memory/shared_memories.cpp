/*
 * Answers the memory module's questions about memories that are shared over the network, where a
 * local copy belongs to a master file. handTo() gives the module these functions as callbacks;
 * they get no context from it, so what they need lies in variables of this file until takeBack().
 * A write has two halves: the first checks the master, the permission and the copy's state and
 * keeps the element in `current`, and the second sends a changed copy back. The module reaches the
 * halves through PreRegDB() and PostRegDB(), the editor through beginRegistration() and
 * endRegistration().
 */
#include "client/trm/memory/shared_memories.h"

#include "client/data/settings/app_param.h"
#include "client/tool/sharing/operation_dialogs.h"
#include "client/trm/memory/memory_exports.h"
#include "outside/kelpra/message_ids.h"
#include "outside/tarnell/shared_file_names.h"
#include "outside/tarnell/tarnell.h"
#include "platform/settings/settings_store.h"
#include "platform/system/network_paths.h"

#include <QApplication>

#include <unistd.h>

#include <algorithm>

using platform::Path;

namespace {

constexpr SharedFileType Memory = SharedFileType::Memory;
constexpr int Patience = 6000; // milliseconds, for others who use a memory
constexpr unsigned ErrorBox = MessageKind::Box | MessageKind::Error;

// Borrowed, not owned: set by handTo() and null again after takeBack().
const MemoryExports* module = nullptr;
CdataAppParam* settings = nullptr;
MemoryFiles* files = nullptr;
// The last confirmed dialog's result, kept until the module asks for it with a second call.
DfileOperationResult lastOperation;
// What is being written. Begin and end come from the same thread: an import in a worker does not meet a
// registration in the pane.
thread_local std::unique_ptr<CsharedFileElement> current;
// One lock for the whole process, unlike `current`, which each thread has for itself.
std::unique_ptr<CopenLocker> openLocker;

CsharedFileMgr& manager()
{
    return CsharedFileMgr::GetInstance();
}

// The default argument is evaluated at the call, so the log names the caller's place and not this
// function.
void logError(int code, const Path& path, std::source_location place = std::source_location::current())
{
    manager().WriteErrorLog(code, path.native(), Memory, place);
}

// Asks the others to close their memories, then waits up to 6 seconds. On false the user has
// already been told.
bool waitForOthers(const Path& path, const std::string& title = {})
{
    manager().BroadcastCloseAllUserTMDB();
    if (manager().WaitForAccess(Memory, path, Patience))
        return true;
    manager().ShowErrorMessageForAnotherClientUsing(Memory, title, {});
    return false;
}

// Writing

void refuse(int permission, const Path& path, const std::string& title, bool showsMessage = true)
{
    // Without a message the refusal still goes to the log.
    if (showsMessage)
        CmsgApi::instance().Display(nullptr, ErrorBox,
                                    CsharedFileMgr::GetWritePermissionErrorMessage(permission, title));
    logError(permission, path);
}

// Being allowed only to read is a valid answer here and gives true, so a caller that wants to
// write has to look at the permission itself. Other codes are shown and logged.
bool isPermissionKnown(int permission, const Path& path, const std::string& title = {})
{
    if (SharedFileCode::allowsWriting(permission) || permission == SharedFileCode::MemoryNotWritable)
        return true;
    refuse(permission, path, title);
    return false;
}

bool isMasterThere(const CsharedFileElement& element)
{
    const int code = element.FindNetFile();
    const DsharedFileInfo& info = element.info();
    if (code != SharedFileCode::Missing)
        return isPermissionKnown(code, info.networkPath, info.title);
    // Yes forgets the memory, no keeps its entry but clears the recorded time. Either way the
    // result is false, as there is no master to write to now.
    if (CmsgApi::instance().Ask(nullptr, MessageId::AskForgetMissingMemory, {info.title, info.networkPath}))
        element.RemoveFromDB();
    else
        element.ClearModTime();
    logError(SharedFileCode::Missing, info.networkPath);
    return false;
}

// Who may only read gets the others' entries all the same.
bool bringUpToDate(CsharedFileElement& element, int permission)
{
    const DsharedFileInfo& info = element.info();
    // Others are disturbed, and the wait risked, only if the times differ.
    if (element.IsChangedModTimeWithDB() && !waitForOthers(info.downloadPath, info.title))
        return false;
    // Zero is success in both cases. Someone who may not write only fetches the master's state.
    const int code =
        SharedFileCode::allowsWriting(permission) ? element.SharedExclusiveForNetFile() : element.DownSync();
    if (!code)
        return true;
    logError(code, info.networkPath);
    if (code != SharedFileCode::Interrupted) // the module only says that nothing was registered
        CmsgApi::instance().Display(
            nullptr, MessageKind::Box | MessageKind::Warning, MessageId::SharedFileNotRead,
            {info.title, CsharedFileMgr::GetErrorMessage(code, SharedFileAction::Other), info.networkPath});
    return false;
}

bool beginWriting(std::unique_ptr<CsharedFileElement> element)
{
    const int permission = element->CheckWritePermission();
    // The order matters: a missing master leads to the question in isMasterThere(), and the
    // permission check behind it would otherwise report the same loss as an error.
    if (!isMasterThere(*element) ||
        !isPermissionKnown(permission, element->info().networkPath, element->info().title) ||
        !bringUpToDate(*element, permission))
        return false;
    // Set only when every step has succeeded, so isRegistering() means that there is an element to
    // finish.
    current = std::move(element);
    return true;
}

// Zero from UpSync() ends the matter. Otherwise the module lets go of the copy while
// RescueUpSync() deals with it, and gets it back whatever came of that. The first error is logged
// even if the rescue succeeds.
bool send(CsharedFileElement& element)
{
    const int code = element.UpSync();
    if (!code)
        return true;
    const std::string copy = element.info().downloadPath.native();
    if (module)
        module->TMCloseDBAtPath(copy.c_str());
    const int rescued = element.RescueUpSync(code);
    if (module)
        module->TMReopenDBAtPath(copy.c_str());
    logError(code, element.info().networkPath);
    return rescued == SharedFileCode::Success;
}

// What the module calls. Paths are without extension.

int OperationDlg(const char* path, const char* name, const char* comment, int* closed)
{
    bool isClosed = false;
    CtrmOperationDlg dialog(QApplication::activeWindow(), *settings, *files, {path, name, comment}, isClosed);
    const bool isConfirmed = dialog.run();
    // A cancelled dialog leaves the result of the one before in place.
    if (isConfirmed)
        lastOperation = dialog.result();
    *closed = isClosed;
    return isConfirmed;
}

int GetLastOperationResult(int* operation, int* flag, std::string* source, std::string* destination,
                           std::string* second, std::string* name, std::string* comment, int* valid)
{
    *operation = int(lastOperation.code);
    *flag = lastOperation.isShared;
    *source = lastOperation.source.native();
    *destination = lastOperation.destination.native();
    *second = lastOperation.secondDestination.native();
    *name = lastOperation.name;
    *comment = lastOperation.comment;
    *valid = lastOperation.isValid;
    return 0;
}

// For an unknown path the result is 0 and the output string stays as it was. GetDownloadPath()
// does the same in the other direction.
int GetNetPath(const char* localPath, std::string* networkPath)
{
    const auto info = manager().GetInfoFromDownloadPath(Memory, localPath);
    if (info)
        *networkPath = info->networkPath.native();
    return info.has_value();
}

int GetDownloadPath(const char* networkPath, std::string* localPath)
{
    const auto info = manager().GetInfoFromNetPath(Memory, networkPath);
    if (info)
        *localPath = info->downloadPath.native();
    return info.has_value();
}

int CanWriteFiles(const char* path)
{
    return manager().CanOpen(Memory, path, CsharedFileMgr::OpenMode::Write);
}

int CanReadFiles(const char* path)
{
    return manager().CanOpen(Memory, path, CsharedFileMgr::OpenMode::Read);
}

// The user's editions share one copy.
int Download(const char* networkPath, std::string* localPath)
{
    // A known copy is used again only if its main file is really on the disk; an entry whose file
    // has gone leads to a new download.
    if (const auto info = manager().GetInfoFromNetPath(Memory, networkPath);
        info && access(SharedFileNames::mainFile(Memory, info->downloadPath).c_str(), F_OK) == 0) {
        *localPath = info->downloadPath.native();
        return 1;
    }
    Path copy;
    // The manager returns an error code, the module expects a truth value: any code but zero
    // becomes 0 here.
    if (manager().Download(Memory, networkPath, copy))
        return 0;
    *localPath = copy.native();
    return 1;
}

int RegisterToSharedDB(const char* networkPath, const char* localPath, const char* name)
{
    // What is known of a copy in use stays: it may hold changes that the master lacks.
    const auto known = manager().GetInfoFromDownloadPath(Memory, localPath);
    // The same pair of copy and master counts as success without touching the entry. A copy known
    // for another master goes on to AddInfo().
    return (known && SharedFileNames::isSameFile(Memory, known->networkPath, networkPath)) ||
           manager().AddInfo({Memory, networkPath, localPath, name});
}

int UnregisterFromSharedDB(const char* networkPath)
{
    return manager().RemoveInfoFromNetPath(Memory, networkPath);
}

// A file that is used where it lies is everybody's, and one with changes has the only copy of them.
bool isDisposable(const DsharedFileInfo& info)
{
    const auto element = manager().CreateElmObjFromDownloadPath(Memory, info.downloadPath);
    // If no element can be made for the copy, no changes are assumed and only the paths decide.
    return info.downloadPath != info.networkPath && !(element && element->IsChangedModTimeForDLFile());
}

// Whether any of the user's editions has the memory in its list: each has a list of its own.
bool isListed(const Path& memory)
{
    const platform::SettingsStore& store = platform::SettingsStore::instance();
    constexpr auto Tree = platform::SettingsTree::CurrentUser;
    const std::string company = "Software\\" + settings->edition.company;
    // Goes through every product under the company's key and reads DBFILE01 to DBFILE09, then
    // DBFILE10 and on. The first missing or empty entry ends a product's list: with 01, 02 and 04
    // stored, 04 is not reached.
    for (const std::string& product : store.subKeys(Tree, company))
        for (int number = 1;; ++number) {
            const std::string name = (number < 10 ? "DBFILE0" : "DBFILE") + std::to_string(number);
            const auto stored = store.text(Tree, company + "\\" + product + "\\TRANSMEM", name);
            if (!stored || stored->empty())
                break;
            if (platform::samePath(platform::fromStored(*stored), memory))
                return true;
        }
    return false;
}

// With no memory named, all are forgotten, but the copies stay.
int SlimSharedDB(int count, const char* const* networkPaths)
{
    // A null array or a negative count gives an empty list, which means that no memory is named.
    const std::vector<const char*> kept(networkPaths, networkPaths + (networkPaths ? std::max(count, 0) : 0));
    for (const DsharedFileInfo& info : manager().ExtractInfoByType(Memory)) {
        // An entry stays if the caller names its master or an edition still lists its copy. Null
        // names in the array are skipped.
        if (std::ranges::any_of(kept,
                                [&](const char* path) {
                                    return path && platform::equalNames(path, info.networkPath.native());
                                }) ||
            isListed(info.downloadPath))
            continue;
        // Files are deleted only when the caller named memories to keep. The entry goes in both
        // cases, even if the deletion fails, which is logged.
        if (!kept.empty() && isDisposable(info)) {
            if (const int code = manager().DeleteFiles(Memory, info.downloadPath))
                logError(code, info.downloadPath);
        }
        manager().RemoveInfoFromDownloadPath(Memory, info.downloadPath);
    }
    return 1;
}

int IsModifiedNetDB(const char* networkPath)
{
    return manager().CheckModifiedWithNetPath(Memory, networkPath);
}

int PreRegDB(const char* localPath)
{
    // What an unfinished write left behind in this thread is dropped, not sent.
    current.reset();
    auto element = manager().CreateElmObjFromDownloadPath(Memory, localPath);
    // A memory without an element is not shared and may be written without preparation.
    return !element || beginWriting(std::move(element));
}

int PostRegDB()
{
    // Taken out first, so the write counts as ended even when sending fails. An unchanged copy is
    // not sent and counts as success.
    const auto element = std::move(current);
    return !element || !element->IsChangedModTimeForDLFile() || send(*element);
}

int DownSync(const char* networkPath)
{
    const auto element = manager().CreateElmObjFromNetPath(Memory, networkPath);
    // The others must let go of the copy before the master's state replaces it.
    return element && waitForOthers(element->info().downloadPath, element->info().title) &&
           element->DownSync() == SharedFileCode::Success;
}

int UpSync(const char* networkPath)
{
    if (const auto element = manager().CreateElmObjFromNetPath(Memory, networkPath))
        send(*element);
    return 0;
}

// The result says whether the module may go on, `writable` whether it may write. For a memory that
// is not shared the result is 1 and `writable` is left untouched.
int CheckWritePermission(const char* path, int isNetworkPath, int showsMessage, int* writable)
{
    const auto element = isNetworkPath ? manager().CreateElmObjFromNetPath(Memory, path)
                                       : manager().CreateElmObjFromDownloadPath(Memory, path);
    if (!element)
        return 1;
    const int permission = element->CheckWritePermission();
    if (SharedFileCode::allowsWriting(permission)) {
        *writable = permission == SharedFileCode::Success;
        return 1;
    }
    if (permission == SharedFileCode::Missing && showsMessage)
        return isMasterThere(*element); // the user may go on with the copy alone
    refuse(permission, path, element->info().title, showsMessage != 0);
    return 0;
}

int CheckExistSharedDB(const char* path)
{
    return manager().IsExist(Memory, path);
}

int CheckExistIniFile(const char* path)
{
    return manager().IsExistIniFile(Memory, path);
}

int WaitForWritable(const char* localPath)
{
    return waitForOthers(localPath);
}

int BeginOpenLock(const char* path)
{
    // The previous lock is given up before the next is asked for, so two are not held at once.
    openLocker.reset();
    int code = 0;
    openLocker = manager().CreateOpenLocker(Memory, path, code);
    if (code) {
        CmsgApi::instance().Display(nullptr, ErrorBox, MessageId::MemoryNotLocked);
        logError(code, path);
    }
    // The lock itself decides the result; the code only decides whether there is a message and a
    // log entry.
    return openLocker != nullptr;
}

void EndOpenLock()
{
    openLocker.reset();
}

int ModifySharedDBName(const char* localPath, const char* name)
{
    const auto info = manager().GetInfoFromDownloadPath(Memory, localPath);
    return info && manager().SetTitle(*info, name);
}

int Local2UNCPath(const char* localPath, std::string* networkPath)
{
    *networkPath = platform::networkPath(localPath).native();
    return !networkPath->empty();
}

} // namespace

namespace SharedMemories {

bool areAvailable()
{
    return manager().IsActive();
}

// Keeps the addresses, not copies, so all three objects must live until takeBack().
void handTo(const MemoryExports& exports, CdataAppParam& appSettings, MemoryFiles& memoryFiles)
{
    // Set before the callbacks are handed over, so that a call coming at once finds them.
    module = &exports;
    settings = &appSettings;
    files = &memoryFiles;
// The name serves twice: HAND(Download) becomes exports.TMSetCallBackForDownload(&Download). A
// callback must therefore be called exactly like the ending of its setter.
#define HAND(name) exports.TMSetCallBackFor##name(&name);
    HAND(OperationDlg)
    HAND(GetLastOperationResult)
    HAND(GetNetPath)
    HAND(GetDownloadPath)
    HAND(CanWriteFiles)
    HAND(CanReadFiles)
    HAND(Download)
    HAND(RegisterToSharedDB)
    HAND(UnregisterFromSharedDB)
    HAND(SlimSharedDB)
    HAND(IsModifiedNetDB)
    HAND(PreRegDB)
    HAND(PostRegDB)
    HAND(DownSync)
    HAND(UpSync)
    HAND(CheckWritePermission)
    HAND(CheckExistSharedDB)
    HAND(CheckExistIniFile)
    HAND(WaitForWritable)
    HAND(BeginOpenLock)
    HAND(EndOpenLock)
    HAND(ModifySharedDBName)
    HAND(Local2UNCPath)
#undef HAND
}

void takeBack()
{
    // From here on send() leaves out closing and reopening the copy in the module.
    module = nullptr;
    settings = nullptr;
    files = nullptr;
    lastOperation = {};
}

bool beginRegistration(const Path& memory)
{
    // Comes before the test for sharing: another program of the user may hold a memory that is
    // purely local.
    if (!waitForOthers(memory))
        return false;
    if (!areAvailable())
        return true;
    if (auto element = manager().CreateElmObjFromDownloadPath(Memory, memory)) {
        // Someone who may only read is refused here at once. beginWriting() would let the same
        // permission through and merely update the copy.
        if (element->CheckWritePermission() != SharedFileCode::MemoryNotWritable)
            return beginWriting(std::move(element));
        CmsgApi::instance().Display(nullptr, ErrorBox, MessageId::ShareMemoryNotWritable);
        return false;
    }
    // No element: the memory is not shared, so it is enough that the file exists and its
    // permission can be told. `current` is not set on this path, and endRegistration() has nothing
    // to send.
    if (!manager().IsExist(Memory, memory)) {
        CmsgApi::instance().Display(nullptr, ErrorBox, MessageId::MemoryMissing, {memory});
        logError(SharedFileCode::Missing, memory);
        return false;
    }
    return isPermissionKnown(manager().CheckWritePermission(Memory, memory), memory);
}

// Answers for the calling thread only, as `current` is kept per thread.
bool isRegistering()
{
    return current != nullptr;
}

// True also when nothing was begun, so it can be called after a failed start.
bool endRegistration()
{
    return PostRegDB();
}

} // namespace SharedMemories
