// Reading and replacing whole files.
//
// A file that replaces another is written beside it, flushed, checked and renamed (AtomicFile), so that a
// full disk, an error or a killed process leaves either the old file or the new one. What a killed process
// left beside it, the next save removes. Failures are
// std::error_code values that tell "access denied" from the rest; nothing here throws but for lack of memory.
#pragma once

#include "platform/files/path.h"

#include <cstdio>
#include <string>
#include <string_view>
#include <system_error>

namespace platform {

// A few bytes on a disk can be a file of terabytes, and others choose which files are read.
constexpr std::size_t LargestWholeFile = std::size_t(1) << 30, LargestTable = 64 << 20,
                      AnySize = std::size_t(-1);

// The whole file. Larger ones than `limit` are refused (std::errc::file_too_large), and so are folders and
// devices.
[[nodiscard]] std::error_code readFile(const Path& path, std::string& content,
                                       std::size_t limit = LargestWholeFile);
// At most the first `bytes` of the file, for looking at what it is.
[[nodiscard]] std::error_code readBeginning(const Path& path, std::string& content, std::size_t bytes);
[[nodiscard]] std::error_code replaceFile(const Path& path, std::string_view content);

// A file that is read piece by piece, as it may be too large to be held whole. Folders and devices are
// refused.
class InputFile
{
public:
    explicit InputFile(const Path& path);
    ~InputFile();
    InputFile(const InputFile&) = delete;
    InputFile& operator=(const InputFile&) = delete;

    // After the first one nothing is read any more.
    [[nodiscard]] std::error_code error() const { return failure; }
    std::size_t size() const { return bytes; } // when it was opened
    // Appends the next bytes; fewer than `count` only at the end or after an error.
    void read(std::string& content, std::size_t count);
    // The last bytes of the file, wherever it is being read.
    std::string end(std::size_t count);

private:
    int file = -1;
    std::size_t bytes = 0;
    std::error_code failure;
};

class AtomicFile
{
public:
    explicit AtomicFile(Path target);
    // Without commit() the old file stays as it was and nothing is left behind.
    ~AtomicFile();
    AtomicFile(const AtomicFile&) = delete;
    AtomicFile& operator=(const AtomicFile&) = delete;

    // The first error is kept and returned by commit(); writes after it do nothing.
    void write(std::string_view bytes);
    [[nodiscard]] std::error_code error() const { return failure; }
    [[nodiscard]] std::error_code commit();
    // Where the new content lies until commit(), for a library that writes by path.
    const Path& temporaryPath() const { return temporary; }

private:
    int makeTemporary();

    Path target, temporary;
    std::FILE* file = nullptr;
    int held = -1; // keeps others from removing the new file
    std::error_code failure;
};

// Text files in the form of Windows: "\n" is written as CR LF; reading takes CR LF and LF for "\n", lines may
// have any length, and a final Ctrl+Z ends the text.
class TextReader
{
public:
    [[nodiscard]] std::error_code open(const Path& path); // at most LargestTable
    explicit TextReader(std::string content = {});
    // The next line without its line end; false at the end. `hadEnd` tells whether a line end followed.
    bool readLine(std::string& line);
    bool lineHadEnd() const { return hadEnd; }

private:
    std::string content;
    std::size_t position = 0;
    bool hadEnd = false;
};

// `text` with every "\n" that has no "\r" before it made "\r\n".
std::string withCrLf(std::string_view text);

} // namespace platform
