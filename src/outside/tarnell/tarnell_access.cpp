// CsharedFileMgr: other users of a file, and who may write to it.
#include "outside/kelpra/message_ids.h"
#include "outside/tarnell/shared_file_names.h"
#include "outside/tarnell/tarnell.h"
#include "platform/system/network_paths.h"

#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <thread>

using platform::Path;

namespace {

// Answers who else is using a shared file and who may change it, and keeps its list of
// administrators. A given path is first turned into that of the master; ShareLock, access() and
// the list beside the master then give the answer. CreateIniFile() goes through UpdateAdminInfo(),
// which asks CheckWritePermission(), which in turn reads the same list. The manager itself keeps
// no lock: one that outlasts a call lives in the object handed out.
constexpr std::chrono::milliseconds PauseBetweenTries(50);

// An empty path counts as free, so a file without a path cannot hold up WaitForAccess() until its
// time is over.
bool isFree(const Path& file)
{
    return file.empty() || (ShareLock::isFree(file) && isDatabaseFree(file));
}

int notWritable(SharedFileType type)
{
    return type == SharedFileType::Memory ? SharedFileCode::MemoryNotWritable
                                          : SharedFileCode::DictionaryNotWritable;
}

} // namespace

// Any outcome but Success comes back as false, so a caller cannot tell a stop by the user from the
// end of the time. No lock is taken: true speaks for that moment, and CreateOpenLocker() has to
// follow to hold the file.
bool CsharedFileMgr::WaitForAccess(SharedFileType type, const Path& path, int milliseconds)
{
    const auto record = recordOf(type, path);
    const Path master = SharedFileNames::mainFile(type, record ? record->info.networkPath : path);
    const Path copy = SharedFileNames::mainFile(type, record ? record->info.downloadPath : path);
    const auto end = std::chrono::steady_clock::now() + std::chrono::milliseconds(milliseconds);
    const std::u16string what = CmsgApi::LoadString(MessageId::WaitingForSharedFile, {path.filename()});
    return host().run(what, [&](const TransferProgress& progress) {
        // Tested before the clock, so a free file succeeds even with 0 milliseconds. With 120 and
        // a busy file the tries come at about 0, 50, 100 and 150, and the last one gives InUse.
        while (!isFree(copy) || !isFree(master)) {
            if (std::chrono::steady_clock::now() >= end)
                return int(SharedFileCode::InUse);
            if (progress && !progress(0))
                return int(SharedFileCode::Interrupted);
            std::this_thread::sleep_for(PauseBetweenTries);
        }
        return int(SharedFileCode::Success);
    }) == SharedFileCode::Success;
}

void CsharedFileMgr::ShowErrorMessageForAnotherClientUsing(SharedFileType type, const std::string& title,
                                                           const Path& path) const
{
    const MessageArgument name = !title.empty()  ? MessageArgument(title)
                                 : !path.empty() ? MessageArgument(path.filename())
                                                 : GetInfoTitleByType(type, TitleForm::InSentence);
    const unsigned kind = MessageKind::Box | MessageKind::Warning;
    // Without a path the file is one of those that somebody else holds right now.
    for (const DsharedFileInfo& info : ExtractInfoByType(type)) {
        const Path master = SharedFileNames::mainFile(type, info.networkPath);
        // A path decides alone when there is one; the title counts only without it. With neither,
        // each record is meant, and the first whose lock has a known owner is named.
        const bool isMeant = path.empty() ? title.empty() || info.title == title
                                          : info.downloadPath == path || info.networkPath == path;
        const std::string owner =
            isMeant && !ShareLock::isFree(master) ? ShareLock::owner(master) : std::string();
        if (!owner.empty()) {
            CmsgApi::instance().Display(nullptr, kind, MessageId::SharedFileInUseBy,
                                        {title.empty() ? MessageArgument(info.title) : name, Path(owner)});
            return;
        }
    }
    CmsgApi::instance().Display(nullptr, kind, MessageId::SharedFileInUse, {name});
}

// Reading asks only for the right to read, even while somebody holds the lock; writing also needs
// the master free.
bool CsharedFileMgr::CanOpen(SharedFileType type, const Path& path, OpenMode mode) const
{
    const Path file = SharedFileNames::mainFile(type, masterBase(type, path));
    if (mode == OpenMode::Read)
        return access(file.c_str(), R_OK) == 0;
    return access(file.c_str(), W_OK) == 0 && isFree(file);
}

std::unique_ptr<CopenLocker> CsharedFileMgr::CreateOpenLocker(SharedFileType type, const Path& path,
                                                              int& code) const
{
    const Path file = SharedFileNames::mainFile(type, masterBase(type, path));
    std::shared_ptr<ShareLock> lock = ShareLock::of(file);
    code = file.empty() ? int(SharedFileCode::UnknownShare) : lock->acquire(0);
    return code ? nullptr : std::make_unique<CopenLocker>(std::move(lock));
}

// Empty when the master has no local path; IsExistIniFile() then answers false, as access() fails
// on an empty path.
Path CsharedFileMgr::administratorsFile(SharedFileType type, const Path& path) const
{
    const Path base = platform::localPath(masterBase(type, path));
    return base.empty()
               ? base
               : SharedFileNames::withExtension(base, SharedFileNames::administratorsExtension(type));
}

int CsharedFileMgr::CheckWritePermission(SharedFileType type, const Path& path) const
{
    const Path file = SharedFileNames::mainFile(type, masterBase(type, path));
    // Asked first, so that a master that cannot be found is reported with its own code and not as
    // a lack of rights.
    if (const int code = findFile(file))
        return code;
    if (access(file.c_str(), W_OK) != 0 || access(file.parent_path().c_str(), W_OK) != 0)
        return notWritable(type);
    std::vector<std::string> administrators;
    const int code = Administrators::read(administratorsFile(type, path), administrators);
    // A missing list goes on as an empty one and ends in NotAdministered; any other failure stops
    // here, so an unreadable list is not taken for none.
    if (code && code != SharedFileCode::Missing)
        return code;
    if (administrators.empty())
        return SharedFileCode::NotAdministered;
    const auto own = CadminInfoParser::GetOwnAdminInfoStr();
    return own && std::ranges::find(administrators, *own) != administrators.end() ? SharedFileCode::Success
                                                                                  : notWritable(type);
}

bool CsharedFileMgr::IsExistIniFile(SharedFileType type, const Path& path) const
{
    return access(administratorsFile(type, path).c_str(), F_OK) == 0;
}

int CsharedFileMgr::CreateIniFile(SharedFileType type, const Path& path) const
{
    if (IsExistIniFile(type, path))
        return SharedFileCode::Exists;
    const auto own = CadminInfoParser::GetOwnAdminInfoStr();
    return own ? UpdateAdminInfo(type, path, {*own}) : int(SharedFileCode::NoOwnKey);
}

std::unique_ptr<CadminFile> CsharedFileMgr::OpenIniFile(SharedFileType type, const Path& path) const
{
    const Path file = administratorsFile(type, path);
    std::shared_ptr<ShareLock> lock = ShareLock::of(file);
    // A second owner in this program would not be kept apart.
    if (!IsExistIniFile(type, path) || lock->owned() || lock->acquire(0))
        return nullptr;
    return std::make_unique<CadminFile>(file, std::move(lock));
}

int CsharedFileMgr::GetAdminInfoArray(SharedFileType type, const Path& path,
                                      std::vector<std::string>& keys) const
{
    return Administrators::read(administratorsFile(type, path), keys);
}

int CsharedFileMgr::UpdateAdminInfo(SharedFileType type, const Path& path,
                                    const std::vector<std::string>& keys) const
{
    // CreateIniFile() comes here before there is a list, so the answer is then NotAdministered at
    // best, and allowsWriting() decides whether that goes through.
    if (const int permission = CheckWritePermission(type, path); !SharedFileCode::allowsWriting(permission))
        return permission;
    const Path file = administratorsFile(type, path);
    const std::shared_ptr<ShareLock> lock = ShareLock::of(file);
    // Refuses a list that OpenIniFile() holds open in this program, as its lock would not stop a
    // second owner here.
    if (lock->owned())
        return SharedFileCode::InUse;
    if (const int code = lock->acquire(0))
        return code;
    return Administrators::write(file, keys);
}
