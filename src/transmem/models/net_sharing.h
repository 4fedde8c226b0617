// Memories in shared folders, through the editor's functions for them.
//
// The module works on a local copy; its editor knows the network path, brings the copy up to date before a
// write and hands it back afterwards. Where sharing is off, the pane does not exist or the editor has not set
// a function, every memory is a local one. Functions that take a path throw for an empty one.
#pragma once

#include "transmem/api/orlam_exports.h"
#include "transmem/models/memory_kinds.h"

#include "platform/files/path.h"

#include <functional>
#include <string>
#include <vector>

namespace mavo {

namespace NetSharingUtil {

// The pane's record of functions; null when the pane goes.
void SetHostCallbacks(const TmHostCallbacks* callbacks);
// Null while sharing is off.
const TmHostCallbacks* GetHostCallbacks();

platform::Path NormalizePath(const platform::Path& path);         // without its extension
platform::Path AppendMemoryExtension(const platform::Path& path); // ".ty3"

bool TryGetNetPath(const platform::Path& localPath, platform::Path& networkPath);
bool TryGetDownloadPath(const platform::Path& networkPath, platform::Path& localPath);
bool IsNetSharing(const platform::Path& path);
platform::Path GetNetPath(const platform::Path& path);      // empty for a local memory
platform::Path GetDownloadPath(const platform::Path& path); // empty for a path that is no network path
// The file that the module works on: the copy of a network path, else the file itself.
platform::Path GetLocalPath(const platform::Path& path);

bool CheckWritePermission(const platform::Path& path, bool showsMessage);
bool IsWritable(const platform::Path& path, bool showsMessage);
bool CanWriteMemory(const platform::Path& path, bool showsMessage);
bool CheckExistSharedDB(const platform::Path& path);
TmNetSharingPermission GetSharingPermission(const platform::Path& path);
bool WaitForWritable(const platform::Path& path);
bool ModifySharedDBName(const platform::Path& path, const std::u16string& name);
bool RenameSharedMemory(const platform::Path& path, const std::u16string& name);
bool PreRegDB(const platform::Path& path);
bool PostRegDB(const platform::Path& path);
bool BeginSharedUpdate(const platform::Path& path);
bool EndSharedUpdate(const platform::Path& path);

// For the list of memories, which takes in memories from shared folders.

// Empty for a file that lies in no shared folder.
platform::Path ToNetPath(const platform::Path& path);
TmNetSharingPermission GetNetSharingPermission(const platform::Path& networkPath);
// Brings a copy of a memory here, at `localPath`, and has the editor keep it up to date.
[[nodiscard]] bool AddSharedMemory(const platform::Path& networkPath, const std::u16string& name,
                                   platform::Path& localPath);
// The editor forgets the shared memories that are not among these.
void KeepSharedMemories(const std::vector<platform::Path>& localPaths);

// The editor's dialog that moves, copies, renames and deletes the files of a memory.
struct TmMemoryDialogParam
{
    platform::Path memory; // where it is, and afterwards where it has gone
    platform::Path second; // see TmMemoryDialogResult
    std::u16string name, comment;
};
TmMemoryDialogResult RunOperationDialog(TmMemoryDialogParam& param);

} // namespace NetSharingUtil

// Around a write to a memory that may be shared. Closes the memory, and throws when the write must not
// happen, as when the user may only read the shared memory or it is out of reach.
//
//     NetSharingAutoUpdate update(path);
//     memory->AddEntryToEngine(entry, false);
//     update.Finish();
//
// Finish() throws when the change has not reached the shared memory. An exception that skips it ends the
// update silently.
class NetSharingAutoUpdate
{
public:
    enum class Aim {
        Write,
        Refresh, // only to get what others have written; without the shared memory the copy stays as it is
    };
    explicit NetSharingAutoUpdate(const platform::Path& path, Aim aim = Aim::Write);
    ~NetSharingAutoUpdate();
    void Finish();
    NetSharingAutoUpdate(const NetSharingAutoUpdate&) = delete;
    NetSharingAutoUpdate& operator=(const NetSharingAutoUpdate&) = delete;

private:
    const platform::Path path;
    bool isOpen = false;
};

// Changes a memory's name or comment, of a shared one for all who share it.
void ChangeTmMemoryHeader(const platform::Path& path, const std::function<void()>& change);

} // namespace mavo
