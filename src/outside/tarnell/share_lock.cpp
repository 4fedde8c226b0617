/*
 * Gives each shared file one lock object within the process, kept in a table, and a lock file
 * beside it for other programs. of() finds or makes the object, acquire() takes the lock and
 * writes the user's name into the file, and release() lets go. isFree() and owner() ask about the
 * lock without keeping it.
 */
#include "outside/tarnell/share_lock.h"

#include "outside/tarnell/shared_file.h"
#include "platform/files/file.h"
#include "platform/system/system.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <map>

using platform::Path;

namespace {

constexpr std::size_t LongestOwner = 300;

Path lockFileOf(const Path& file)
{
    // Different spellings of one folder must lead to the same key in the table. For "words.db" the
    // name is ".words.db.lock".
    std::error_code error;
    const Path folder = std::filesystem::weakly_canonical(file.parent_path(), error);
    return (error ? file.parent_path() : folder) / ("." + file.filename().string() + ".lock");
}

struct Locks
{
    std::mutex guard;
    // Weak, so that the table does not keep a lock alive after its last user.
    std::map<Path, std::weak_ptr<ShareLock>> all;
};

Locks& locks()
{
    static Locks table;
    return table;
}

// Everybody who can write in the folder must be able to lock.
int makeLockFile(const Path& path)
{
    constexpr mode_t everybody = 0666;
    // With O_EXCL only the program that makes the file sets its rights.
    const int file = open(path.c_str(), O_RDWR | O_CREAT | O_EXCL | O_CLOEXEC, everybody);
    if (file >= 0) {
        // open() applies the umask, which at 022 would leave 0644 and shut colleagues out.
        if (fchmod(file, everybody) != 0)
            errno = 0; // a network drive that keeps no rights of its own
        close(file);
    } else if (errno != EEXIST) {
        return errno == ENOENT ? SharedFileCode::Missing : SharedFileCode::ofSystem(errno);
    }
    struct stat status
    {};
    // lstat() looks at a link itself, not at its target.
    if (lstat(path.c_str(), &status) == 0 && !S_ISREG(status.st_mode))
        return SharedFileCode::ofSystem(ELOOP);
    return access(path.c_str(), W_OK) == 0 ? SharedFileCode::Success : SharedFileCode::ofSystem(errno);
}

} // namespace

std::shared_ptr<ShareLock> ShareLock::of(const Path& file)
{
    const Path path = lockFileOf(file);
    // Held over search and creation, so two threads cannot make two objects for one file.
    const std::lock_guard hold(locks().guard);
    std::weak_ptr<ShareLock>& known = locks().all[path];
    std::shared_ptr<ShareLock> lock = known.lock();
    if (!lock)
        known = lock = std::shared_ptr<ShareLock>(new ShareLock(path));
    return lock;
}

int ShareLock::acquire(int patience)
{
    const std::lock_guard hold(guard);
    // Nothing is counted: a second acquire() succeeds at once, and a single release() ends the
    // lock for all who share the object.
    if (lock)
        return SharedFileCode::Success;
    if (const int code = makeLockFile(path))
        return code;
    auto wanted = std::make_unique<platform::FileLock>(path);
    if (!wanted->isValid())
        return SharedFileCode::ofSystem(EACCES);
    if (!wanted->acquire(patience))
        return SharedFileCode::InUse;
    if (!wanted->excludesOthers())
        return SharedFileCode::NoLocks;
    // Kept only after all tests, so each earlier return drops the attempt.
    lock = std::move(wanted);
    (void)lock->write(platform::loginName() + "@" + platform::hostName()); // it holds without a name too
    return SharedFileCode::Success;
}

void ShareLock::release()
{
    const std::lock_guard hold(guard);
    lock.reset();
}

bool ShareLock::owned() const
{
    const std::lock_guard hold(guard);
    return lock != nullptr;
}

bool ShareLock::isFree(const Path& file)
{
    const Path path = lockFileOf(file);
    // A lock held by this process counts as free, as does a lock file that is missing or not
    // writable.
    if (access(path.c_str(), W_OK) != 0 || of(file)->owned())
        return true;
    platform::FileLock other(path);
    return !other.isValid() || other.acquire(0); // nobody can hold one that is none
}

std::string ShareLock::owner(const Path& file)
{
    std::string owner;
    // Empty when the file cannot be read.
    return platform::readFile(lockFileOf(file), owner, LongestOwner) ? std::string() : owner;
}
