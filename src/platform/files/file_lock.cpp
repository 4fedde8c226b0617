#include "platform/files/file_lock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <thread>
#include <utility>

namespace platform {

using namespace std::chrono_literals;

FileLock::FileLock(const Path& path, Links links)
{
    file = open(path.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (file >= 0 || (errno != ENOTDIR && errno != ENOENT))
        return;
    const int refusal = links == Links::Refused ? O_NOFOLLOW : 0;
    file = open(path.c_str(), O_RDWR | O_CREAT | refusal | O_NONBLOCK | O_CLOEXEC, 0600);
    if (struct stat status; file >= 0 && (fstat(file, &status) != 0 || !S_ISREG(status.st_mode)))
        close(std::exchange(file, -1));
}

FileLock::~FileLock()
{
    release(); // at once, also while a program that this one starts still has its open files
    if (file >= 0)
        close(file);
}

bool FileLock::acquire(int milliseconds)
{
    if (isOwned || file < 0)
        return isOwned;
    const auto end = std::chrono::steady_clock::now() + std::chrono::milliseconds(milliseconds);
    // The kernel can wait for a lock, but not for a limited time. Locks are held shortly, or for a long time:
    // the pause grows so that neither is a burden.
    for (auto pause = 50us;; pause = std::min<std::chrono::microseconds>(pause * 2, 10ms)) {
        isReal = flock(file, LOCK_EX | LOCK_NB) == 0;
        if (isReal)
            return isOwned = true;
        if (errno != EWOULDBLOCK && errno != EINTR)
            return isOwned = true;
        if (milliseconds >= 0 && std::chrono::steady_clock::now() >= end)
            return false;
        std::this_thread::sleep_for(pause);
    }
}

bool FileLock::write(std::string_view text)
{
    struct stat status
    {};
    return isOwned && fstat(file, &status) == 0 && S_ISREG(status.st_mode) && status.st_nlink == 1 &&
           ftruncate(file, 0) == 0 && pwrite(file, text.data(), text.size(), 0) == ssize_t(text.size());
}

void FileLock::release()
{
    if (isOwned)
        flock(file, LOCK_UN);
    isOwned = false;
}

} // namespace platform
