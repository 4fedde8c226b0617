/*
 * Answers questions about shared memories by calling functions that the editor supplies in a
 * record. Where a function is not set, most wrappers answer as for a local memory. After a refusal
 * many of them ask IsNetSharing(), so that a memory whose sharing has ended meanwhile does not
 * count as a failure. NetSharingAutoUpdate strings the calls together for a write: close the
 * memory, check the permission, wait, PreRegDB, then the change, then close again and PostRegDB.
 */
#include "transmem/models/net_sharing.h"

#include "client/project/models/exception.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "platform/system/network_paths.h"
#include "platform/text/cp932.h"
#include "transmem/models/error_texts.h"
#include "transmem/models/sadrel.h"
#include "transmem/models/tm_setting.h"

#include <atomic>

namespace mavo {

using platform::Path;

namespace NetSharingUtil {

namespace {

// Only the pointer is atomic. The record belongs to whoever set it and must stay valid until null
// is set and running calls have come back.
std::atomic<const TmHostCallbacks*> hostCallbacks = nullptr;

// The editor's function, or null when every memory counts as a local one.
template <class Function> Function callback(Function TmHostCallbacks::*function)
{
    // Each lookup reads the record anew, and sharing may go off between two of them, so a caller
    // that needs two functions tests both.
    const TmHostCallbacks* const callbacks = GetHostCallbacks();
    return callbacks ? callbacks->*function : nullptr;
}

// The form in which the editor knows memories.
std::string hostPath(const Path& path)
{
    return NormalizePath(path).native();
}

using FindPath = int (*TmHostCallbacks::*)(const char*, std::string*);

// True with an empty `found` means that there was no function to ask; false means that the editor
// failed or gave no path. `found` must not be the same object as `path`, since it is cleared
// before `path` is read.
bool tryFindPath(FindPath function, const Path& path, Path& found)
{
    found.clear();
    const std::string known = hostPath(path);
    const auto find = callback(function);
    if (!find)
        return true;
    std::string text;
    if (!find(known.c_str(), &text) || text.empty())
        return false;
    found = AppendMemoryExtension(text);
    return true;
}

Path findPath(FindPath function, const Path& path)
{
    Path found;
    return tryFindPath(function, path, found) ? found : Path();
}

} // namespace

void SetHostCallbacks(const TmHostCallbacks* callbacks)
{
    hostCallbacks = callbacks;
}

const TmHostCallbacks* GetHostCallbacks()
{
    const TmHostCallbacks* const callbacks = hostCallbacks;
    return callbacks && callbacks->netShareAvailable ? callbacks : nullptr;
}

Path NormalizePath(const Path& path)
{
    if (path.empty())
        throw Exception(ErrorText::FileNameEmpty());
    return RemoveExtension(path);
}

Path AppendMemoryExtension(const Path& path)
{
    if (path.empty())
        throw Exception(ErrorText::FileNameEmpty());
    return AddTmMemoryExtension(path);
}

bool TryGetNetPath(const Path& localPath, Path& networkPath)
{
    return tryFindPath(&TmHostCallbacks::GetNetPath, localPath, networkPath);
}

bool TryGetDownloadPath(const Path& networkPath, Path& localPath)
{
    return tryFindPath(&TmHostCallbacks::GetDownloadPath, networkPath, localPath);
}

bool IsNetSharing(const Path& path)
{
    return !GetNetPath(path).empty();
}

Path GetNetPath(const Path& path)
{
    return findPath(&TmHostCallbacks::GetNetPath, path);
}

Path GetDownloadPath(const Path& path)
{
    return findPath(&TmHostCallbacks::GetDownloadPath, path);
}

// The answers of the following functions count only for a path that is still shared after the call.

bool CheckWritePermission(const Path& path, bool showsMessage)
{
    const std::string known = hostPath(path);
    const auto check = callback(&TmHostCallbacks::CheckWritePermission);
    int writable = 0;
    // Only the success of the call counts here; `writable` is dropped. IsNetSharing() comes last
    // because it is needed only after a refusal: a failed check on a path that is no longer shared
    // still gives true.
    return !check || check(known.c_str(), false, showsMessage, &writable) || !IsNetSharing(path);
}

bool IsWritable(const Path& path, bool showsMessage)
{
    const std::string known = hostPath(path);
    const auto check = callback(&TmHostCallbacks::CheckWritePermission);
    int writable = 0;
    // Stricter than CheckWritePermission(): a call that succeeds and sets `writable` to 0 gives
    // true there and false here, as long as the path is shared.
    return !check || (check(known.c_str(), false, showsMessage, &writable) && writable) ||
           !IsNetSharing(path);
}

bool CanWriteMemory(const Path& path, bool showsMessage)
{
    return CheckWritePermission(path, showsMessage);
}

bool CheckExistSharedDB(const Path& path)
{
    const std::string known = hostPath(path);
    const auto check = callback(&TmHostCallbacks::CheckExistSharedDB);
    // Without a function the answer is false, unlike in the checks above, so ask IsNetSharing()
    // first, as GetSharingPermission() does.
    return check && check(known.c_str()) && IsNetSharing(path);
}

TmNetSharingPermission GetSharingPermission(const Path& path)
{
    if (!IsNetSharing(path))
        return TmNetSharingPermission::NotShared;
    if (!CheckExistSharedDB(path))
        return TmNetSharingPermission::Missing;
    if (!CheckWritePermission(path, false))
        return TmNetSharingPermission::NotWritable;
    // Reached only for a shared memory that exists and passed the silent check. If the editor now
    // sets `writable` to 1, the result is Administered; with 0 it is Unadministered.
    return IsWritable(path, true) ? TmNetSharingPermission::Administered
                                  : TmNetSharingPermission::Unadministered;
}

bool WaitForWritable(const Path& path)
{
    const std::string known = hostPath(path);
    const auto wait = callback(&TmHostCallbacks::WaitForWritable);
    return !wait || wait(known.c_str()) || !IsNetSharing(path);
}

bool ModifySharedDBName(const Path& path, const std::u16string& name)
{
    const std::string known = hostPath(path);
    const auto modify = callback(&TmHostCallbacks::ModifySharedDBName);
    if (!modify)
        return false;
    modify(known.c_str(), platform::toCp932(name).text.c_str());
    return IsNetSharing(path);
}

bool RenameSharedMemory(const Path& path, const std::u16string& name)
{
    if (name.empty())
        throw Exception(ErrorText::ArgumentEmpty());
    // True here means that nothing had to be done, not that the name has changed: local memories
    // and those that the user may not write are passed over.
    if (!IsNetSharing(path) || !CheckWritePermission(path, false))
        return true;
    return WaitForWritable(path) && ModifySharedDBName(path, name);
}

bool PreRegDB(const Path& path)
{
    const std::string known = hostPath(path);
    const auto prepare = callback(&TmHostCallbacks::PreRegDB);
    return !prepare || prepare(known.c_str()) || !IsNetSharing(path);
}

bool PostRegDB(const Path& path)
{
    // The editor's function takes no path. It is normalized only so that an empty one throws here
    // too.
    const std::string known = hostPath(path);
    const auto finish = callback(&TmHostCallbacks::PostRegDB);
    return !finish || finish() || !IsNetSharing(path);
}

bool BeginSharedUpdate(const Path& path)
{
    // A memory without write permission also gives true, without waiting or PreRegDB(). Whoever is
    // going to write must check the permission first.
    if (!IsNetSharing(path) || !CheckWritePermission(path, false))
        return true;
    return WaitForWritable(path) && PreRegDB(path);
}

bool EndSharedUpdate(const Path& path)
{
    return PostRegDB(path);
}

Path GetLocalPath(const Path& path)
{
    // The result is never empty: the editor's copy comes first, then what the platform finds, then
    // the path as given.
    if (const Path download = GetDownloadPath(path); !download.empty())
        return download;
    const Path local = platform::localPath(path);
    return local.empty() ? path : local;
}

Path ToNetPath(const Path& path)
{
    if (platform::isNetworkPath(path))
        return path;
    const std::string known = hostPath(path);
    const TmHostCallbacks* const callbacks = hostCallbacks; // also while sharing is off
    std::string found;
    if (!callbacks || !callbacks->Local2UNCPath || !callbacks->Local2UNCPath(known.c_str(), &found) ||
        found.empty())
        return {};
    return AppendMemoryExtension(found);
}

TmNetSharingPermission GetNetSharingPermission(const Path& networkPath)
{
    const std::string known = hostPath(networkPath);
    const auto exists = callback(&TmHostCallbacks::CheckExistSharedDB);
    if (!exists || !exists(known.c_str()))
        return TmNetSharingPermission::Missing;
    const auto check = callback(&TmHostCallbacks::CheckWritePermission);
    int writable = 0;
    // The second argument is true for a network path and false in the functions that take a local
    // one. This check is silent; the one below may show a message and runs only when this one
    // succeeded.
    if (check && !check(known.c_str(), true, false, &writable))
        return TmNetSharingPermission::NotWritable;
    return !check || (check(known.c_str(), true, true, &writable) && writable)
               ? TmNetSharingPermission::Administered
               : TmNetSharingPermission::Unadministered;
}

bool AddSharedMemory(const Path& networkPath, const std::u16string& name, Path& localPath)
{
    localPath.clear();
    const std::string known = hostPath(networkPath);
    if (name.empty())
        throw Exception(ErrorText::ArgumentEmpty());
    const TmHostCallbacks* const callbacks = hostCallbacks;
    if (callbacks && callbacks->CanReadFiles && !callbacks->CanReadFiles(known.c_str()))
        return false;
    const auto download = callback(&TmHostCallbacks::Download);
    const auto enter = callback(&TmHostCallbacks::RegisterToSharedDB);
    std::string local;
    if (!download || !enter || !download(known.c_str(), &local) || local.empty())
        return false;
    // Set before the memory is entered, so `localPath` is filled even when entering fails and the
    // result is false.
    localPath = AppendMemoryExtension(local);
    return enter(known.c_str(), local.c_str(), platform::toCp932(name).text.c_str()) ||
           !IsNetSharing(localPath);
}

void KeepSharedMemories(const std::vector<Path>& localPaths)
{
    const auto slim = callback(&TmHostCallbacks::SlimSharedDB);
    if (!slim)
        return;
    std::vector<std::string> names;
    for (const Path& path : localPaths)
        if (const Path shared = GetNetPath(path); !shared.empty())
            names.push_back(hostPath(shared));
    // Pointers are taken only when `names` is complete: a growing vector moves its strings, and a
    // pointer into a short one would dangle.
    std::vector<const char*> texts;
    for (const std::string& name : names)
        texts.push_back(name.c_str());
    // With three paths of which one is local the count is 2. With none shared the editor gets 0
    // and null.
    slim(static_cast<int>(texts.size()), texts.empty() ? nullptr : texts.data());
}

TmMemoryDialogResult RunOperationDialog(TmMemoryDialogParam& param)
{
    constexpr int Confirmed = 1;
    const auto run = callback(&TmHostCallbacks::OperationDlg);
    const auto getResult = callback(&TmHostCallbacks::GetLastOperationResult);
    const std::string known = hostPath(param.memory);
    if (!run || !getResult)
        return TmMemoryDialogResult::Nothing;
    int isClosed = 0; // a closed memory opens again at its next use
    const int answer = run(known.c_str(), platform::toCp932(param.name).text.c_str(),
                           platform::toCp932(param.comment).text.c_str(), &isClosed);
    if (answer != Confirmed)
        return TmMemoryDialogResult::Nothing;

    int operation = 0, flag = 0, isValid = 0;
    std::string memory, second, third, name, comment;
    // Asked only after a confirmed dialog, since it reports the last operation. An empty text
    // leaves its field in `param` as it was.
    getResult(&operation, &flag, &memory, &second, &third, &name, &comment, &isValid);
    if (!memory.empty())
        param.memory = AppendMemoryExtension(memory);
    if (!second.empty())
        param.second = AppendMemoryExtension(second);
    if (!name.empty())
        param.name = platform::fromCp932(name);
    if (!comment.empty())
        param.comment = platform::fromCp932(comment);
    // Code 0 is also the value of Copied; `isValid` tells such a copy from a dialog that did
    // nothing.
    return operation == 0 && !isValid ? TmMemoryDialogResult::Nothing : ToTmMemoryDialogResult(operation);
}

} // namespace NetSharingUtil

namespace {

// The editor copies the files of a shared memory. Those of a local one stay open for whoever uses them.
void closeForHost(const Path& path)
{
    const Path local = NetSharingUtil::GetLocalPath(path);
    if (NetSharingUtil::IsNetSharing(local))
        Sadrel::GetInstance().CloseMemoryFiles(local);
    else
        Sadrel::GetInstance().CloseMemory(local);
}

void throwUpdateFailed(const Path& path)
{
    throw Exception(AppendPathText(u"ネット共有されている翻訳メモリの更新に失敗しました。", path));
}

// The copy would keep an entry that nobody else ever sees.
void mustBeWritable(const Path& path)
{
    if (!NetSharingUtil::CheckWritePermission(path, false))
        throwUpdateFailed(path);
}

} // namespace

NetSharingAutoUpdate::NetSharingAutoUpdate(const Path& path, Aim aim) : path(path)
{
    closeForHost(path);
    // BeginSharedUpdate() lets a read-only memory pass, so a writer has to be stopped before it.
    if (aim == Aim::Write)
        mustBeWritable(path);
    if (!NetSharingUtil::BeginSharedUpdate(path))
        throwUpdateFailed(path);
    // Set last: when the constructor throws, no destructor runs, and no PostRegDB() follows.
    isOpen = true;
}

NetSharingAutoUpdate::~NetSharingAutoUpdate()
{
    // An exception that leaves a destructor ends the program, so a failure is only traced.
    try {
        Finish();
    } catch (const std::exception& failure) {
        TRACE_LINE(TraceLevel::Error, failure.what());
    }
}

void NetSharingAutoUpdate::Finish()
{
    // The flag falls before the work, so a second call does nothing, and the destructor does not
    // repeat a Finish() that has thrown.
    if (!std::exchange(isOpen, false))
        return;
    // The change may have opened the memory again, and its files must be closed before
    // PostRegDB().
    closeForHost(path);
    if (!NetSharingUtil::EndSharedUpdate(path))
        throwUpdateFailed(path);
}

void ChangeTmMemoryHeader(const Path& path, const std::function<void()>& change)
{
    if (!NetSharingUtil::IsNetSharing(path))
        return change();
    NetSharingAutoUpdate update(path);
    change();
    // Called by hand so that a failure reaches the caller; the destructor would only trace it. The
    // destructor still ends the update when change() throws.
    update.Finish();
}

} // namespace mavo
