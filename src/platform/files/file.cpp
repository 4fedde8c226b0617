/*
 * Reads regular files into strings, replaces files as a whole, and takes text apart into lines.
 * Reading goes through InputFile, which keeps its first error and does nothing more after it.
 * AtomicFile fills a locked temporary copy beside the target, and commit renames it over the
 * target; until then the old content stays as it was. Each new AtomicFile also clears away copies
 * whose writers are gone, and the lock tells those from copies still being written.
 */
#include "platform/files/file.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdlib>
#include <utility>

namespace platform {

namespace {

std::error_code lastError()
{
    // An error code of 0 would read as success, so a failure that left errno at 0 becomes EIO.
    return {errno ? errno : EIO, std::generic_category()};
}

// Memory sticks and network drives refuse what they have no notion of; the content is none the worse.
bool isUnsupported(int error)
{
    return error == EPERM || error == EINVAL || error == ENOSYS || error == ENOTSUP;
}

// The umask can only be read by setting it; /proc tells it without disturbing other threads.
mode_t creationMask()
{
    // Stays in force when /proc cannot be read or has no such line.
    mode_t mask = 022;
    if (std::FILE* status = std::fopen("/proc/self/status", "r")) {
        char line[128];
        while (std::fgets(line, sizeof line, status))
            if (unsigned found; std::sscanf(line, "Umask: %o", &found) == 1)
                mask = found;
        std::fclose(status);
    }
    return mask;
}

// mkostemp demands exactly six X at the end of its template.
constexpr std::size_t RandomLetters = 6;

// What the names of a file's unfinished copies begin with.
std::string unfinishedStart(const Path& target)
{
    // Keeps the whole name at 208 bytes at most, below the usual limit of 255. Long names that
    // differ only further back share a start; the lock still protects their live copies.
    constexpr std::size_t LongestPart = 200;
    return ".#" + target.filename().string().substr(0, LongestPart);
}

// Unfinished files are locked by their writers, at a place behind any content: some network drives let nobody
// write where a lock is.
bool lockUnfinished(int file)
{
    struct flock place
    {};
    place.l_type = F_WRLCK;
    place.l_whence = SEEK_SET;
    place.l_start = off_t(1) << 40;
    place.l_len = 1;
    // This kind of lock belongs to the open file, not to the process: a second AtomicFile in the
    // same program is kept out too, and closing an unrelated descriptor does not drop it. The call
    // does not wait.
    return fcntl(file, F_OFD_SETLK, &place) == 0;
}

bool hasName(int file)
{
    struct stat status
    {};
    // The link count falls to 0 when somebody has unlinked the file while it was open here.
    return fstat(file, &status) == 0 && S_ISREG(status.st_mode) && status.st_nlink > 0;
}

// Copies that killed programs did not finish. Other editors have links and backups with similar names.
void removeUnfinished(const Path& target)
{
    const std::string start = unfinishedStart(target);
    const auto isTemporary = [&](const std::string& name) {
        // For "a.txt" the start is ".#a.txt", so ".#a.txtXb3k9Q" fits with 7 + 6 characters. The
        // length is compared first, which keeps the step back from the end inside the name.
        return name.size() == start.size() + RandomLetters && name.starts_with(start) &&
               std::all_of(name.end() - RandomLetters, name.end(), [](unsigned char c) {
                   return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
               });
    };
    std::error_code error;
    const Path folder = target.has_parent_path() ? target.parent_path() : Path(".");
    for (std::filesystem::directory_iterator entry(folder, error), end; !error && entry != end;
         entry.increment(error)) {
        if (!isTemporary(entry->path().filename().string()))
            continue;
        // A write lock needs a descriptor open for writing. Links are refused, and a pipe cannot
        // block the call.
        const int file = open(entry->path().c_str(), O_RDWR | O_NOFOLLOW | O_NONBLOCK | O_CLOEXEC);
        if (file < 0)
            continue;
        // Getting the lock shows that no writer holds it. It is kept until after the unlink, so a
        // writer that comes late fails to lock and takes another name.
        if (hasName(file) && lockUnfinished(file))
            unlink(entry->path().c_str());
        close(file);
    }
}

} // namespace

InputFile::InputFile(const Path& path)
    : file(open(path.c_str(), O_RDONLY | O_CLOEXEC | O_NONBLOCK)) // a pipe must not hang us
{
    struct stat status
    {};
    if (file < 0 || fstat(file, &status) != 0)
        failure = lastError();
    else if (!S_ISREG(status.st_mode))
        failure = std::make_error_code(S_ISDIR(status.st_mode) ? std::errc::is_a_directory
                                                               : std::errc::invalid_argument);
    else
        bytes = static_cast<std::size_t>(status.st_size);
}

InputFile::~InputFile()
{
    if (file >= 0)
        close(file);
}

// Appends up to `count` bytes. The end of the file is no error, so fewer may arrive; after an
// error, what was read before it stays in `content`.
void InputFile::read(std::string& content, std::size_t count)
{
    char block[1 << 16];
    while (!failure && count > 0) {
        const ssize_t got = ::read(file, block, std::min(sizeof block, count));
        if (got < 0 && errno == EINTR)
            continue;
        if (got < 0)
            failure = lastError();
        if (got <= 0)
            return;
        content.append(block, static_cast<std::size_t>(got));
        count -= static_cast<std::size_t>(got);
    }
}

std::string InputFile::end(std::size_t count)
{
    // With 30 bytes in the file and 100 wanted, this reads 30 from offset 0. pread leaves the
    // position of read() alone, and the result shrinks if the file did.
    std::string content(std::min(count, bytes), '\0');
    const ssize_t got =
        failure ? 0 : pread(file, content.data(), content.size(), static_cast<off_t>(bytes - content.size()));
    content.resize(static_cast<std::size_t>(std::max<ssize_t>(got, 0)));
    return content;
}

static std::error_code readBeginning(InputFile& file, std::string& content, std::size_t bytes)
{
    content.clear();
    content.reserve(std::min(file.size(), bytes));
    file.read(content, bytes);
    if (file.error())
        content.clear();
    return file.error();
}

std::error_code readBeginning(const Path& path, std::string& content, std::size_t bytes)
{
    InputFile file(path);
    return readBeginning(file, content, bytes);
}

std::error_code readFile(const Path& path, std::string& content, std::size_t limit)
{
    InputFile file(path);
    std::error_code error;
    if (file.size() <= limit) { // it may still grow
        // One byte more than allowed reveals growth: with a limit of 10, a file that grew from 8
        // to 15 bytes yields 11 and is refused.
        const std::size_t most = limit == AnySize ? limit : limit + 1;
        error = readBeginning(file, content, most);
        if (error || content.size() <= limit)
            return error;
    }
    content.clear();
    return std::make_error_code(std::errc::file_too_large);
}

std::error_code replaceFile(const Path& path, std::string_view content)
{
    AtomicFile file(path);
    file.write(content);
    return file.commit();
}

AtomicFile::AtomicFile(Path wanted) : target(std::move(wanted))
{
    // Behind a link the file that it names is replaced, not the link.
    std::error_code ignored;
    if (std::filesystem::is_symlink(target, ignored))
        if (Path real = std::filesystem::weakly_canonical(target, ignored); !ignored)
            target = std::move(real);
    struct stat old
    {};
    const bool exists = stat(target.c_str(), &old) == 0;
    // Renaming needs rights to the folder only, so without this check a write-protected file would
    // be replaced.
    if (exists && (!S_ISREG(old.st_mode) || access(target.c_str(), W_OK) != 0)) {
        failure = S_ISDIR(old.st_mode) ? std::make_error_code(std::errc::is_a_directory)
                  : !S_ISREG(old.st_mode)
                      ? std::make_error_code(std::errc::invalid_argument) // a device or pipe
                      : lastError();
        return;
    }
    removeUnfinished(target);
    const int descriptor = makeTemporary();
    if (descriptor < 0) {
        failure = lastError();
        return;
    }
    // Only root can give a file back to its owner; without that the owner could lose it by root's saving.
    if (exists && geteuid() == 0 && fchown(descriptor, old.st_uid, old.st_gid) != 0 && !isUnsupported(errno))
        failure = lastError();
    // mkostemp makes the file private to its owner. A new file gets the usual mode, 0644 with a
    // umask of 022. This follows fchown because a change of owner can clear the set-user-ID bits.
    if (fchmod(descriptor, exists ? old.st_mode & 07777 : 0666 & ~creationMask()) != 0 &&
        !isUnsupported(errno))
        failure = lastError();
    file = fdopen(descriptor, "wb");
    if (!file) {
        failure = lastError();
        close(descriptor);
    }
}

// Another program can take the new file for an abandoned one in the moment before it is locked.
int AtomicFile::makeTemporary()
{
    constexpr int MaximumTries = 10;
    for (int tries = 0; tries < MaximumTries; ++tries) {
        std::string name = target.parent_path() / (unfinishedStart(target) + std::string(RandomLetters, 'X'));
        const int descriptor = mkostemp(name.data(), O_CLOEXEC);
        if (descriptor < 0)
            return descriptor;
        const bool isLocked = lockUnfinished(descriptor);
        // Where nobody can lock, nobody removes anything either.
        if ((isLocked || (errno != EAGAIN && errno != EACCES)) && hasName(descriptor)) {
            temporary = name;
            // The duplicate shares the open file and so its lock; the fclose in commit therefore
            // does not release it before the rename.
            held = fcntl(descriptor, F_DUPFD_CLOEXEC, 0); // the lock is to outlive the writing
            return descriptor;
        }
        close(descriptor);
    }
    errno = EAGAIN;
    return -1;
}

// After a successful commit nothing is left to do here. Otherwise the copy is deleted while still
// locked.
AtomicFile::~AtomicFile()
{
    if (file)
        std::fclose(file);
    if (!temporary.empty())
        unlink(temporary.c_str());
    if (held >= 0)
        close(held);
}

void AtomicFile::write(std::string_view bytes)
{
    // Content is buffered, so a full disk may show only in commit.
    if (!failure && !bytes.empty() && std::fwrite(bytes.data(), 1, bytes.size(), file) != bytes.size())
        failure = lastError();
}

std::error_code AtomicFile::commit()
{
    // The content must reach the disk before the rename, or a crash could leave the target's name
    // on an incomplete file. Call commit once, and write nothing after it: the stream is gone
    // then.
    if (!failure && (std::fflush(file) != 0 || (fsync(fileno(file)) != 0 && !isUnsupported(errno))))
        failure = lastError();
    if (file && std::fclose(file) != 0 && !failure)
        failure = lastError();
    file = nullptr;
    if (!failure && rename(temporary.c_str(), target.c_str()) != 0)
        failure = lastError();
    if (failure)
        return failure;
    // The name is no longer ours, and the destructor must not unlink it.
    temporary.clear();
    if (held >= 0)
        close(std::exchange(held, -1));
    // The new name is on disk only when the folder is.
    if (const int folder =
            open(target.parent_path().empty() ? "." : target.parent_path().c_str(), O_RDONLY | O_CLOEXEC);
        folder >= 0) {
        fsync(folder);
        close(folder);
    }
    return {};
}

TextReader::TextReader(std::string text) : content(std::move(text))
{
    // Ctrl-Z ends a text in the DOS tradition; it and everything behind it are dropped.
    if (const std::size_t end = content.find('\x1A'); end != std::string::npos)
        content.resize(end);
}

std::error_code TextReader::open(const Path& path)
{
    std::string text;
    const std::error_code error = readFile(path, text, LargestTable);
    *this = TextReader(std::move(text));
    return error;
}

// "a\r\nb" gives "a" with hadEnd true, then "b" with hadEnd false, then no more. A final line
// break adds no empty line, and a '\r' without '\n' stays in the line.
bool TextReader::readLine(std::string& line)
{
    if (position >= content.size())
        return false;
    const std::size_t end = content.find('\n', position);
    hadEnd = end != std::string::npos;
    const std::size_t stop = hadEnd ? end : content.size();
    line.assign(content, position, stop - position);
    if (hadEnd && !line.empty() && line.back() == '\r')
        line.pop_back();
    position = stop + hadEnd;
    return true;
}

std::string withCrLf(std::string_view text)
{
    std::string result;
    result.reserve(text.size() + text.size() / 32);
    for (std::size_t i = 0; i < text.size(); ++i) {
        // Existing pairs are left alone: "a\nb\r\n" becomes "a\r\nb\r\n".
        if (text[i] == '\n' && (i == 0 || text[i - 1] != '\r'))
            result += '\r';
        result += text[i];
    }
    return result;
}

} // namespace platform
