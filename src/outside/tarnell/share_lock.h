// Keeps the programs that change one shared file apart, also on different computers.
//
// The lock is a small hidden file beside the shared one; it stays there, and the kernel frees it when its
// owner ends. It names its owner, so that others can be told who keeps them waiting. A process has one lock
// for each file, shared by all who ask for it; when the last of them is gone, others can have it.
#pragma once

#include "platform/files/file_lock.h"

#include <memory>
#include <mutex>
#include <string>

class ShareLock
{
public:
    // For a whole file name. Not locked yet.
    static std::shared_ptr<ShareLock> of(const platform::Path& file);

    // Waits up to so many milliseconds. InUse, NoLocks, or an error of the system when the folder cannot be
    // written.
    [[nodiscard]] int acquire(int patience);
    void release();
    bool owned() const;

    static bool isFree(const platform::Path& file);
    // "account@host" of the owner, empty when it is not known.
    static std::string owner(const platform::Path& file);

private:
    explicit ShareLock(platform::Path lockFile) : path(std::move(lockFile)) {}
    platform::Path path;
    mutable std::mutex guard;
    std::unique_ptr<platform::FileLock> lock;
};
