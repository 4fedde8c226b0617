/*
 * Copies whole files by way of a temporary file in the folder of the destination. HeldFile opens
 * the source through SQLite and keeps it locked while writeUnchecked() passes its bytes to a
 * NewFile. The copy is then synced, checked if it is a database, and only at the end given its
 * real name by place(). On any earlier return the destructors release the lock and remove the
 * temporary file. Functions that return int give zero for success, which is why they are tested
 * with a plain `if`.
 */
#include "outside/tarnell/file_transfer.h"

#include "outside/tarnell/shared_file.h"
#include "platform/database/untrusted_database.h"
#include "platform/files/database_file.h"
#include "platform/system/time.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <cerrno>
#include <chrono>
#include <memory>
#include <string>
#include <vector>

using platform::Path;

namespace {

constexpr int LockPatience = 5000;         // milliseconds
constexpr std::size_t ChunkSize = 1 << 20; // bytes between two reports of progress

// Call it right after the call that failed, before anything else can change errno. An errno of 0
// is reported as EIO.
int systemCode()
{
    return errno == ENOENT ? SharedFileCode::Missing : SharedFileCode::ofSystem(errno ? errno : EIO);
}

int sqliteCode(int result, const Path& file)
{
    // The low byte is the primary code, the rest only adds detail: SQLITE_BUSY_RECOVERY is 261,
    // and 261 & 0xFF is 5, SQLITE_BUSY.
    switch (result & 0xFF) {
    case SQLITE_OK:
        return SharedFileCode::Success;
    case SQLITE_BUSY:
    case SQLITE_LOCKED:
        return SharedFileCode::InUse;
    case SQLITE_CORRUPT:
    case SQLITE_NOTADB:
        return SharedFileCode::Damaged;
    case SQLITE_INTERRUPT:
        return SharedFileCode::Interrupted;
    case SQLITE_FULL:
        return SharedFileCode::ofSystem(ENOSPC);
    case SQLITE_READONLY:
    case SQLITE_PERM:
    case SQLITE_AUTH:
        return SharedFileCode::ofSystem(EACCES);
    case SQLITE_CANTOPEN:
        // SQLite does not say why it could not open the file. access() does, and leaves the errno
        // that systemCode() reads.
        return access(file.c_str(), F_OK) != 0 ? systemCode() : SharedFileCode::ofSystem(EACCES);
    default:
        return SharedFileCode::ofSystem(EIO);
    }
}

struct CloseDatabase
{
    void operator()(sqlite3* handle) const { sqlite3_close(handle); }
};
using Database = std::unique_ptr<sqlite3, CloseDatabase>;

// A file held open through SQLite. Until it goes out of scope nobody can change it.
class HeldFile
{
public:
    // Reading lets other readers in; Alone shuts out readers and writers.
    enum class Hold { Reading, Alone };

    // Opens the file, takes the lock and then the stamp, so the stamp describes the state that the
    // lock keeps. Waits up to `patience` milliseconds for others.
    int open(const Path& path, Hold hold, int patience = LockPatience)
    {
        sqlite3* handle = nullptr;
        int result = platform::openUntrusted(path, SQLITE_OPEN_READWRITE | SQLITE_OPEN_NOMUTEX, &handle);
        // Owned before the result is looked at, so a handle that comes with an error is closed
        // too.
        database.reset(handle);
        if (result != SQLITE_OK)
            return sqliteCode(result, path);
        // Set before the first statement, since each of them may meet somebody else's lock. With 0
        // they fail at once.
        sqlite3_busy_timeout(handle, patience);
        // Brings changes that wait in a file beside it into the file itself.
        run("PRAGMA journal_mode = DELETE");
        result = run(hold == Hold::Alone ? "BEGIN EXCLUSIVE" : "BEGIN");
        if (result == SQLITE_OK)
            result =
                run("PRAGMA schema_version"); // only reading takes the lock, and rolls back what a crash left
        // A file that is no database goes on, without a lock, and readStamp() learns of it through
        // its second argument.
        if (result != SQLITE_OK && result != SQLITE_NOTADB)
            return sqliteCode(result, path);
        // Borrows the file that SQLite itself has open, so no second descriptor is needed. The
        // pointer belongs to the connection and dies with it.
        const int code =
            sqliteCode(sqlite3_file_control(handle, "main", SQLITE_FCNTL_FILE_POINTER, &file), path);
        return code ? code : readStamp(path, result == SQLITE_OK);
    }

    const FileStamp& stamp() const { return state; }

    // SQLite reports a read past the end as an error, so the range must lie within the size in the
    // stamp. The count has to fit an int.
    [[nodiscard]] bool read(std::int64_t offset, char* bytes, std::size_t count) const
    {
        return file->pMethods->xRead(file, bytes, static_cast<int>(count), offset) == SQLITE_OK;
    }

private:
    int run(const char* sql) { return sqlite3_exec(database.get(), sql, nullptr, nullptr, nullptr); }

    int readStamp(const Path& path, bool isDatabase)
    {
        constexpr std::size_t HeaderSize = 100, WriteVersion = 18, ChangeCounter = 24;
        constexpr char WriteAheadLog = 2;
        struct stat status
        {};
        sqlite3_int64 size = 0;
        if (stat(path.c_str(), &status) != 0)
            return systemCode();
        if (!S_ISREG(status.st_mode))
            return SharedFileCode::ofSystem(EISDIR);
        if (file->pMethods->xFileSize(file, &size) != SQLITE_OK)
            return SharedFileCode::ofSystem(EIO);
        // The change count stays 0 for files that are no database and for those too short for a
        // header, such as an empty one. isDatabase() is then false, and writeCopy() leaves out the
        // check.
        state = {size, 0, status.st_mtim.tv_sec};
        std::array<char, HeaderSize> header{};
        if (!isDatabase || size < static_cast<sqlite3_int64>(HeaderSize))
            return SharedFileCode::Success;
        if (!read(0, header.data(), HeaderSize))
            return SharedFileCode::ofSystem(EIO);
        // Still in this mode after open() tried to switch it off, as happens while another
        // connection is open. Changes may then sit in the log beside the file, and a copy of the
        // file alone would lack them.
        if (header[WriteVersion] == WriteAheadLog)
            return SharedFileCode::InUse;
        // The bytes 0, 0, 1, 2 give 0, 0, 1 and then 1 * 256 + 2 = 258. The cast keeps bytes above
        // 127 from being extended with their sign.
        for (std::size_t i = 0; i < 4; ++i) // big-endian
            state.changes = state.changes << 8 | static_cast<unsigned char>(header[ChangeCounter + i]);
        return SharedFileCode::Success;
    }

    Database database;
    sqlite3_file* file = nullptr;
    FileStamp state;
};

// Beside `destination`, where a killed program may have left unfinished copies: those of yesterday go.
Path unfinishedName(const Path& destination)
{
    // For "words.db" this is ".words.db.new-". The copy lies in the same folder because a rename
    // works only within one file system.
    const std::string beginning = "." + destination.filename().string() + ".new-";
    const auto yesterday = std::filesystem::file_time_type::clock::now() - std::chrono::hours(24);
    std::error_code error;
    for (std::filesystem::directory_iterator entry(destination.parent_path(), error), end;
         !error && entry != end; entry.increment(error)) {
        // Trouble with one entry must not end the loop, which stops at `error`.
        std::error_code ignored;
        if (entry->path().filename().native().starts_with(beginning) &&
            entry->last_write_time(ignored) < yesterday)
            std::filesystem::remove(entry->path(), ignored);
    }
    // mkostemp() replaces the six X with characters that make the name unique.
    return destination.parent_path() / (beginning + "XXXXXX");
}

// A copy that is not in its place yet; gone without place().
class NewFile
{
public:
    // The name is kept only when the file was made, so after a failure the destructor has nothing
    // to remove. mkostemp() gives the rights 0600, for the owner alone.
    explicit NewFile(const Path& destination) : destination(destination)
    {
        std::string name = unfinishedName(destination);
        descriptor = mkostemp(name.data(), O_CLOEXEC);
        if (descriptor < 0)
            code = systemCode();
        else
            path = name;
    }
    ~NewFile()
    {
        if (descriptor >= 0)
            close(descriptor);
        // place() empties the path, so a copy that reached its place is left alone.
        if (!path.empty())
            unlink(path.c_str());
    }
    // Two owners would close the descriptor and remove the file twice.
    NewFile(const NewFile&) = delete;
    NewFile& operator=(const NewFile&) = delete;

    int error() const { return code; }
    const Path& temporaryPath() const { return path; }

    void write(const char* bytes, std::size_t count)
    {
        // The first error stays in `code` and turns later writes into nothing, so a caller may ask
        // once at the end. A write may take only a part: of 1000 bytes with 600 written, 400 go
        // into the next round. An interrupted one counts as 0 bytes and is tried again.
        while (!code && count > 0) {
            const ssize_t written = ::write(descriptor, bytes, count);
            if (written < 0 && errno != EINTR)
                code = systemCode();
            bytes += std::max<ssize_t>(written, 0);
            count -= static_cast<std::size_t>(std::max<ssize_t>(written, 0));
        }
    }

    // Rights of the folder or file that the copy is to resemble. A group that this user is not in stays away.
    void takeRightsOf(const Path& model)
    {
        // A folder with 0775 gives the file 0664. Own keeps the file usable for its owner: a model
        // with 0444 gives 0644.
        constexpr mode_t ReadAndWrite = 0666, Own = 0600;
        struct stat status
        {};
        if (code || stat(model.c_str(), &status) != 0)
            return;
        // The user id -1 leaves the owner as it is. A refusal is accepted, and errno is cleared so
        // that it does not turn up as the reason for something later.
        if (fchown(descriptor, static_cast<uid_t>(-1), status.st_gid) != 0)
            errno = 0;
        // Some network drives keep no rights of their own.
        if (fchmod(descriptor, (status.st_mode & ReadAndWrite) | Own) != 0)
            errno = 0;
    }

    // On disk, with a time that every file system stores exactly: even seconds.
    int finish(std::int64_t& time)
    {
        // Clearing the lowest bit rounds down: 1001 becomes 1000, and 1000 stays. The time is set
        // after the last write, which would change it again.
        time = platform::currentTime() & ~std::int64_t(1);
        const timespec times[2] = {{time, 0}, {time, 0}};
        if (!code && (futimens(descriptor, times) != 0 || fsync(descriptor) != 0))
            code = systemCode();
        // A network drive may report a failed write only on closing, so the result counts. The
        // descriptor is given up even then, or the destructor would close it a second time.
        if (descriptor >= 0 && close(descriptor) != 0 && !code)
            code = systemCode();
        descriptor = -1;
        return code;
    }

    // Call after finish(), so that the name never points to contents that are not on disk.
    // rename() swaps the old file for the new one in a single step; the other branch reports
    // Exists when the name is taken.
    int place(bool mayReplace)
    {
        if (mayReplace) {
            if (rename(path.c_str(), destination.c_str()) != 0)
                return systemCode();
        } else if (const std::error_code error = platform::placeNewDatabase(path, destination)) {
            // systemCode() reads errno, so the error is handed over there.
            errno = error.value();
            return errno == EEXIST ? SharedFileCode::Exists : systemCode();
        }
        path.clear();
        // The file already has its name here, so a folder that cannot be opened or synced does not
        // make the copy a failure.
        if (const int folder = ::open(destination.parent_path().c_str(), O_RDONLY | O_CLOEXEC); folder >= 0) {
            fsync(folder); // the new name is on disk only when the folder is
            close(folder);
        }
        return SharedFileCode::Success;
    }

private:
    Path destination, path;
    int descriptor = -1, code = SharedFileCode::Success;
};

// SQLite calls this during the check. Any value but 0 stops the statement with SQLITE_INTERRUPT,
// which sqliteCode() turns into Interrupted. It reports 100 because all bytes are copied by then.
int stopIfUnwanted(void* progress)
{
    const auto& report = *static_cast<const TransferProgress*>(progress);
    return report && !report(100);
}

// Damaged pages deep in a database show only when all of it is read. The quick check reads it all, but does
// not compare indexes with their tables, which takes six times as long.
int checkWhole(const Path& file, const TransferProgress& progress)
{
    constexpr int StepsBetweenReports = 100000;
    sqlite3* handle = nullptr;
    int result = platform::openUntrusted(file, SQLITE_OPEN_READONLY | SQLITE_OPEN_NOMUTEX, &handle);
    const Database database(handle);
    if (result != SQLITE_OK)
        return sqliteCode(result, file);
    // The handler keeps the address of the caller's function, which outlives this handle. The cast
    // only satisfies the parameter type; the handler reads it as const.
    sqlite3_progress_handler(handle, StepsBetweenReports, stopIfUnwanted,
                             const_cast<TransferProgress*>(&progress));
    // The check reads every table.
    if (platform::computesValues(handle, nullptr, result))
        return SharedFileCode::Damaged;
    if (result != SQLITE_OK)
        return sqliteCode(result, file);
    // Stays false unless the check answers "ok", so an answer of any other kind counts as damage.
    // The 1 ends the check at the first fault found.
    bool isSound = false;
    result = sqlite3_exec(
        handle, "PRAGMA quick_check(1)",
        [](void* sound, int, char** answer, char**) {
            *static_cast<bool*>(sound) = answer[0] && std::string_view(answer[0]) == "ok";
            // Any other value would end sqlite3_exec() with SQLITE_ABORT.
            return 0;
        },
        &isSound, nullptr);
    return result != SQLITE_OK || isSound ? sqliteCode(result, file) : int(SharedFileCode::Damaged);
}

int writeUnchecked(const Path& source, NewFile& copy, const TransferProgress& progress, CopiedStamps& stamps)
{
    // Lives until the function returns, so nobody can change a database between the first chunk
    // and the last.
    HeldFile held;
    if (const int code = held.open(source, HeldFile::Hold::Reading))
        return code;
    // The copy has the same bytes, hence the same size and change count; only its time differs,
    // and finish() sets that below.
    stamps.source = stamps.destination = held.stamp();
    std::vector<char> chunk(ChunkSize);
    const std::int64_t size = held.stamp().size;
    // For 2,621,440 bytes the chunks are 1,048,576 twice and 524,288, reported as 40, 80 and 100.
    // An empty file skips the loop, and with it the division by its size. After a failed write the
    // loop ends and finish() returns that error.
    for (std::int64_t done = 0; done < size && !copy.error();) {
        const auto count = static_cast<std::size_t>(std::min<std::int64_t>(size - done, ChunkSize));
        if (!held.read(done, chunk.data(), count))
            return SharedFileCode::ofSystem(EIO);
        copy.write(chunk.data(), count);
        done += static_cast<std::int64_t>(count);
        if (progress && !progress(static_cast<int>(done * 100 / size)))
            return SharedFileCode::Interrupted;
    }
    return copy.finish(stamps.destination.time);
}

int writeCopy(const Path& source, NewFile& copy, const TransferProgress& progress, CopiedStamps& stamps,
              CopyCheck check)
{
    // The lock on the source is gone once this returns, so the long check of the copy keeps nobody
    // waiting.
    const int code = writeUnchecked(source, copy, progress, stamps);
    const bool isChecked = !code && check == CopyCheck::Whole && stamps.source.isDatabase();
    return isChecked ? checkWhole(copy.temporaryPath(), progress) : code;
}

} // namespace

int stampOf(const Path& file, FileStamp& stamp)
{
    // After a failure the stamp says that no file exists, with a size of -1.
    stamp = {};
    HeldFile held;
    const int code = held.open(file, HeldFile::Hold::Reading);
    if (!code)
        stamp = held.stamp();
    return code;
}

int copyToNewFile(const Path& source, const Path& destination, bool forEverybody,
                  const TransferProgress& progress, CopiedStamps* stamps, CopyCheck check)
{
    // Only spares a useless copy. A file that appears while the copy is made is met by
    // place(false), which does not replace it.
    if (access(destination.c_str(), F_OK) == 0)
        return SharedFileCode::Exists;
    CopiedStamps made;
    NewFile copy(destination);
    if (copy.error())
        return copy.error();
    // Otherwise the copy keeps the 0600 it was made with.
    if (forEverybody)
        copy.takeRightsOf(destination.parent_path());
    int code = writeCopy(source, copy, progress, made, check);
    if (!code)
        code = copy.place(false);
    // After a failure the caller's stamps are untouched.
    if (!code && stamps)
        *stamps = made;
    return code;
}

int copyOverFile(const Path& source, const Path& destination, const FileStamp& expected,
                 const TransferProgress& progress, CopiedStamps* stamps)
{
    // rename() asks only for rights to the folder, so without this test a file that the user may
    // not write would be replaced.
    if (access(destination.c_str(), W_OK) != 0)
        return systemCode();
    CopiedStamps made;
    NewFile copy(destination);
    if (copy.error())
        return copy.error();
    copy.takeRightsOf(destination);
    if (const int code = writeCopy(source, copy, progress, made, CopyCheck::Whole))
        return code;
    // Under the lock nobody has a journal beside the old file, which would be taken for the new one's.
    HeldFile old;
    // Taken only after the slow copying and checking, so others are shut out of the destination
    // for a short time.
    if (const int code = old.open(destination, HeldFile::Hold::Alone))
        return code;
    // Compared under the lock, where the contents can no longer change before place(). The time is
    // left out, so a file that was merely touched is no conflict.
    if (!old.stamp().sameContent(expected))
        return SharedFileCode::Conflict;
    const int code = copy.place(true);
    if (!code && stamps)
        *stamps = made;
    return code;
}

int findFile(const Path& file)
{
    if (file.empty())
        return SharedFileCode::UnknownShare;
    if (access(file.c_str(), F_OK) == 0)
        return SharedFileCode::Success;
    // Anything but a plain absence, such as a refused folder, is reported as it is.
    if (errno != ENOENT)
        return systemCode();
    // Where a shared file has been there is still its lock. An empty folder waits for its drive to be
    // mounted.
    std::error_code error;
    // When the folder cannot be read `error` is set, and the file counts as out of reach. The same
    // holds for an empty folder, while one that holds just a lock file gives Missing.
    const bool isReached = !std::filesystem::is_empty(file.parent_path(), error) && !error;
    return isReached ? int(SharedFileCode::Missing) : SharedFileCode::ofSystem(EHOSTUNREACH);
}

bool isDatabaseFree(const Path& file)
{
    // Asks without waiting, and the lock it may get is released before the function returns. Any
    // other failure, such as a missing file, also counts as free.
    return HeldFile().open(file, HeldFile::Hold::Alone, 0) != SharedFileCode::InUse;
}

int removeFile(const Path& file)
{
    return unlink(file.c_str()) == 0 || errno == ENOENT ? SharedFileCode::Success : systemCode();
}
