/*
 * Manages the user's shared dictionaries and memories: it looks them up, downloads, renames and
 * checks them. Initialize() must come first, as it sets the download folder, the registry and the
 * host that runs long work. Records are read from the registry at each call, and a short-lived
 * CsharedFileElement made from one does the transfers and holds the lock. Download() only makes
 * the copy and remembers its stamps in `downloaded`; AddInfo() then takes them into the registry.
 */
#include "outside/tarnell/tarnell.h"

#include "outside/dictionary/dictionary_file.h"
#include "outside/kelpra/message_ids.h"
#include "outside/tarnell/shared_file_names.h"
#include "platform/system/network_paths.h"
#include "platform/system/system.h"
#include "platform/text/cp932.h"

#include <unistd.h>

#include <algorithm>

using platform::Path;

namespace {

// What cannot be looked at counts as not there, so VerifyInfoDB() asks for the folder before it
// believes that a master is gone.
bool isThere(const Path& file)
{
    std::error_code error;
    return std::filesystem::exists(file, error);
}

std::vector<DsharedFileInfo> infosOf(const std::vector<SharedFileRecord>& records)
{
    std::vector<DsharedFileInfo> infos;
    for (const SharedFileRecord& record : records)
        infos.push_back(record.info);
    return infos;
}

std::optional<DsharedFileInfo> infoOf(const std::optional<SharedFileRecord>& record)
{
    return record ? std::optional(record->info) : std::nullopt;
}

// The name comes in code page 932 and is stored as UTF-8. The dictionary is opened only within
// this function, as RenameDictionary() sends the file right afterwards and it has to be closed by
// then.
int writeName(const Path& file, const std::string& name)
{
    const auto dictionary = dictionary::DictionaryFile::open(file, dictionary::DictionaryFile::Access::Write);
    const bool done =
        dictionary && dictionary->setProperty("name", platform::toUtf8(platform::fromCp932(name)));
    return done ? int(SharedFileCode::Success) : int(SharedFileCode::NameNotWritten);
}

} // namespace

CsharedFileMgr& CsharedFileMgr::GetInstance()
{
    static CsharedFileMgr manager;
    return manager;
}

bool CsharedFileMgr::Initialize(SharedFileHost& program, const Path& downloadRoot,
                                const Path& environmentRoot)
{
    downloads = downloadRoot / "download";
    registry = SharedFileRegistry(environmentRoot / "shared-files.ini");
    active = platform::makeFolder(downloads) && platform::makeFolder(environmentRoot);
    // Only the address is kept, so `program` must live until Terminate(). Without the folders
    // `alone` stays in place, and work can still be run.
    currentHost = active ? &program : &alone;
    return active;
}

void CsharedFileMgr::Terminate()
{
    currentHost = &alone;
    active = false;
}

std::vector<DsharedFileInfo> CsharedFileMgr::GetAllInfo() const
{
    return infosOf(registry.all());
}

std::vector<DsharedFileInfo> CsharedFileMgr::ExtractInfoByType(SharedFileType type) const
{
    std::vector<DsharedFileInfo> infos = GetAllInfo();
    std::erase_if(infos, [&](const DsharedFileInfo& info) { return info.type != type; });
    return infos;
}

std::optional<DsharedFileInfo> CsharedFileMgr::GetInfoFromNetPath(SharedFileType type, const Path& path) const
{
    return infoOf(registry.findByNetworkPath(type, path));
}

std::optional<DsharedFileInfo> CsharedFileMgr::GetInfoFromDownloadPath(SharedFileType type,
                                                                       const Path& path) const
{
    return infoOf(registry.findByDownloadPath(type, path));
}

// Records a file together with the state in which master and copy were last the same. Stamps from
// a Download() in this process come first, then `copy` if the caller gives one, and last a look at
// the files.
bool CsharedFileMgr::AddInfo(const DsharedFileInfo& info, const std::optional<FileStamp>& copy)
{
    SharedFileRecord record{info, {}, copy};
    const auto known = std::ranges::find_if(downloaded, [&](const SharedFileRecord& made) {
        return made.info.type == info.type && made.info.downloadPath == info.downloadPath;
    });
    if (known != downloaded.end()) {
        // These stamps tell what was really copied. A fresh look could show a master changed since
        // then, and the copy would wrongly pass for up to date. They must be taken before erase()
        // makes `known` invalid.
        record.master = known->master;
        record.copy = known->copy;
        downloaded.erase(known);
    } else {
        FileStamp stamp;
        // If the master cannot be looked at, its stamp stays unknown and the next transfer reads
        // it again.
        if (!stampOf(SharedFileNames::mainFile(info.type, info.networkPath), stamp))
            record.master = stamp;
        // A stamp given by the caller is kept even if the copy differs from it: the copy then
        // counts as changed, and its changes are sent.
        if (!copy && !stampOf(SharedFileNames::mainFile(info.type, info.downloadPath), stamp))
            record.copy = stamp;
    }
    return registry.put(record);
}

bool CsharedFileMgr::SetTitle(const DsharedFileInfo& info, const std::string& title) const
{
    return registry.update(info, [&](SharedFileRecord& record) { record.info.title = title; });
}

bool CsharedFileMgr::RemoveInfoFromNetPath(SharedFileType type, const Path& path) const
{
    // `path` may be another network name of the same file. The record found supplies the download
    // path by which the registry removes it.
    const auto info = GetInfoFromNetPath(type, path);
    return !info || registry.remove(*info);
}

bool CsharedFileMgr::RemoveInfoFromDownloadPath(SharedFileType type, const Path& path) const
{
    const auto info = GetInfoFromDownloadPath(type, path);
    return !info || registry.remove(*info);
}

// Drops records whose master and copy are both gone, and returns them. A copy that still exists
// keeps its record, as it may be the last one. For an unknown share the master's path is empty,
// its folder is not found, and the record stays.
std::vector<DsharedFileInfo> CsharedFileMgr::VerifyInfoDB() const
{
    std::vector<DsharedFileInfo> gone;
    for (const DsharedFileInfo& info : GetAllInfo()) {
        const Path master = SharedFileNames::mainFile(info.type, info.networkPath);
        // A folder that cannot be seen may only be out of reach today.
        const bool masterIsGone = isThere(master.parent_path()) && !isThere(master);
        // Removing comes last in the condition, so only records that really left the registry are
        // returned.
        if (masterIsGone && !isThere(SharedFileNames::mainFile(info.type, info.downloadPath)) &&
            registry.remove(info))
            gone.push_back(info);
    }
    return gone;
}

std::optional<SharedFileRecord> CsharedFileMgr::recordOf(SharedFileType type, const Path& path) const
{
    auto record = registry.findByDownloadPath(type, path);
    return record ? record : registry.findByNetworkPath(type, path);
}

// A path that is no known download path is taken for the master's own.
Path CsharedFileMgr::masterBase(SharedFileType type, const Path& path) const
{
    const auto record = registry.findByDownloadPath(type, path);
    return record ? record->info.networkPath : path;
}

bool CsharedFileMgr::IsExist(SharedFileType type, const Path& path) const
{
    return isThere(SharedFileNames::mainFile(type, masterBase(type, path)));
}

int CsharedFileMgr::DeleteFiles(SharedFileType type, const Path& base) const
{
    const Path local = platform::localPath(base);
    if (local.empty())
        return SharedFileCode::UnknownShare;
    // Goes on after a failure, so that as many files as possible are removed; the first failure is
    // the one returned.
    int result = SharedFileCode::Success;
    for (const std::string& extension : SharedFileNames::extensions(type))
        if (const int code = removeFile(SharedFileNames::withExtension(local, extension)); code && !result)
            result = code;
    return result;
}

int CsharedFileMgr::RenameDictionary(SharedFileType type, const Path& path, const std::string& name)
{
    const auto record = recordOf(type, path);
    // A file without a record has no master elsewhere: its name is written directly, without a
    // lock or a transfer. keepAside() counts on this.
    if (!record)
        return writeName(SharedFileNames::mainFile(type, path), name);
    // Lives until the end of the function, so the lock covers writing the name, sending it and
    // noting the title.
    CsharedFileElement element(*this, record->info);
    if (const int code = element.SharedExclusiveForNetFile())
        return code;
    // Written into the download copy, which is up to date and locked now; UpSync() carries it to
    // the master.
    if (const int code = writeName(SharedFileNames::mainFile(type, record->info.downloadPath), name))
        return code;
    if (const int code = element.UpSync()) {
        element.RescueUpSync(code);
        return code;
    }
    // Comes last, so that the list shows the new title only once the master has the name.
    return SetTitle(record->info, name) ? int(SharedFileCode::Success) : int(SharedFileCode::NameNotWritten);
}

Path CsharedFileMgr::GetDownloadFolderPath(SharedFileType type) const
{
    // Indexed by the value of SharedFileType, so the order must match it: Memory is 2 and gives
    // "dic". A new type needs an entry here.
    static constexpr const char* folders[] = {"ej", "je", "dic"};
    return downloads / folders[static_cast<int>(type)];
}

bool CsharedFileMgr::CreateDownloadDirIfNeed(SharedFileType type) const
{
    return platform::makeFolder(GetDownloadFolderPath(type));
}

std::unique_ptr<CsharedFileElement> CsharedFileMgr::CreateElmObjFromNetPath(SharedFileType type,
                                                                            const Path& path)
{
    const auto info = GetInfoFromNetPath(type, path);
    return info ? std::make_unique<CsharedFileElement>(*this, *info) : nullptr;
}

std::unique_ptr<CsharedFileElement> CsharedFileMgr::CreateElmObjFromDownloadPath(SharedFileType type,
                                                                                 const Path& path)
{
    const auto info = GetInfoFromDownloadPath(type, path);
    return info ? std::make_unique<CsharedFileElement>(*this, *info) : nullptr;
}

bool CsharedFileMgr::CheckModifiedWithNetPath(SharedFileType type, const Path& path)
{
    const auto element = CreateElmObjFromNetPath(type, path);
    return element && element->IsChangedModTimeWithDB();
}

// Makes a passing element for each file and stops at the first with something to do. Each look
// reads the stamp of a master, so this can take time on a slow network.
bool CsharedFileMgr::CheckModifiedWithInfoType(SharedFileType type)
{
    return std::ranges::any_of(ExtractInfoByType(type), [&](const DsharedFileInfo& info) {
        return CsharedFileElement(*this, info).IsChangedModTimeWithDB();
    });
}

bool CsharedFileMgr::CheckModifiedAll()
{
    return std::ranges::any_of(AllSharedFileTypes,
                               [&](SharedFileType type) { return CheckModifiedWithInfoType(type); });
}

int CsharedFileMgr::Download(SharedFileType type, const Path& networkPath, Path& downloadPath)
{
    const Path master = SharedFileNames::mainFile(type, networkPath);
    if (master.empty())
        return SharedFileCode::UnknownShare;
    if (!CreateDownloadDirIfNeed(type))
        return SharedFileCode::NoDownloadFolder;
    Path base = GetDownloadFolderPath(type) / networkPath.filename();
    // Files from different shares may have the same name; the second becomes "name(2)" in the
    // download folder.
    if (!SharedFileNames::makeFree(type, base))
        return SharedFileCode::NoFreeName;
    CopiedStamps stamps;
    const std::u16string what = CmsgApi::LoadString(MessageId::SharedFileBeingRead, {networkPath.filename()});
    const int code = host().run(what, [&](const TransferProgress& progress) {
        return copyToNewFile(master, SharedFileNames::mainFile(type, base), false, progress, &stamps);
    });
    if (code)
        return code;
    // Kept until AddInfo() is called with the same type and download path. The title is left
    // empty, because AddInfo() takes only the stamps from here.
    downloaded.push_back({{type, networkPath, base, {}}, stamps.source, stamps.destination});
    downloadPath = base;
    return SharedFileCode::Success;
}

int CsharedFileMgr::DownSyncWithNetPath(SharedFileType type, const Path& networkPath)
{
    const auto element = CreateElmObjFromNetPath(type, networkPath);
    return element ? element->DownSync() : SharedFileCode::NotShared;
}

// One file that fails does not hold up the others: the failure is logged and shown, and the loop
// goes on. Only an interruption by the user ends it at once, without a message, as it is meant for
// the whole run.
bool CsharedFileMgr::DownloadAll()
{
    bool allDone = true;
    for (const DsharedFileInfo& info : GetAllInfo()) {
        // The element is gone at the end of this statement, so it holds no lock while a message
        // waits for the user.
        const int code = CsharedFileElement(*this, info).DownSync();
        if (code == SharedFileCode::Interrupted)
            return false;
        if (!code)
            continue;
        allDone = false;
        WriteErrorLog(code, info.networkPath.native(), info.type);
        CmsgApi::instance().Display(
            nullptr, MessageKind::Box | MessageKind::Warning, MessageId::SharedFileNotRead,
            {info.title, GetErrorMessage(code, SharedFileAction::Other), info.networkPath});
    }
    return allDone;
}
