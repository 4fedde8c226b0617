#include "platform/files/database_file.h"

#include "platform/files/file_lock.h"

#include <fcntl.h>
#include <stdio.h>
#include <unistd.h>

#include <cerrno>

namespace platform {

namespace {

constexpr int LockPatience = 1000; // milliseconds; others hold it for a moment

std::error_code lastError()
{
    return {errno, std::generic_category()};
}

// Keeps apart those who make and remove databases in a folder: between the look at a name and the removal of
// its leftovers nobody can begin to use it.
class FolderGuard
{
public:
    explicit FolderGuard(const Path& file) : lock(file.has_parent_path() ? file.parent_path() : Path("."))
    {
        (void)lock.acquire(LockPatience);
    }

private:
    FileLock lock;
};

void removeLeftovers(const Path& database)
{
    for (const char* ending : {"-journal", "-wal", "-shm"})
        unlink((database.native() + ending).c_str());
}

} // namespace

std::error_code placeNewDatabase(const Path& complete, const Path& target)
{
    const FolderGuard guard(target);
    std::error_code error;
    if (std::filesystem::exists(std::filesystem::symlink_status(target, error)))
        return std::make_error_code(std::errc::file_exists);
    removeLeftovers(target);
    if (renameat2(AT_FDCWD, complete.c_str(), AT_FDCWD, target.c_str(), RENAME_NOREPLACE) == 0)
        return {};
    // Network drives only know the plain form.
    if (errno == EINVAL && rename(complete.c_str(), target.c_str()) == 0)
        return {};
    return lastError();
}

std::error_code removeDatabase(const Path& file)
{
    const FolderGuard guard(file);
    if (unlink(file.c_str()) != 0)
        return lastError();
    removeLeftovers(file);
    return {};
}

} // namespace platform
