// Paths as the editor's settings, work files and macros write them, on this system.
//
// Inside the program a path is a std::filesystem::path with "/" between its folders. Stored texts may carry
// "\" (code page 932, where many second bytes look like one), drive letters or another case than the file
// has: they enter through fromStored() and leave through toStored(). Where a path must cross an interface as
// narrow text it is UTF-8: path.string().
#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

using Path = std::filesystem::path;

// A path read from a settings file, work file or list; both separators are understood.
Path fromStored(std::string_view cp932);
// The form to store: code page 932 with "/", and "\\host\share\…" for a shared folder. What that code page or
// a line of text cannot hold becomes %XX (a byte of the UTF-8 name), which fromStored() reads back.
std::string toStored(const Path& path);

// "/…", and the forms that stored texts know as absolute: "\\host\…" and "c:\…".
bool isAbsolute(const Path& path);

// Without "." and "..", by the text alone: "Orlam.so/../x.ini" is "x.ini". The "//" of a shared folder stays.
Path normalPath(const Path& path);

// The existing file or folder that `path` names when the case of its parts is ignored. An exact match always
// wins. Of a path that does not exist the existing folders are found and the rest stays as written.
Path resolveCase(const Path& path);

// Two file names (UTF-8), or paths as text, that differ at most in case.
bool equalNames(std::string_view left, std::string_view right);

// Equal when both name the same existing file, or, when at most one exists, the same text without case.
bool samePath(const Path& left, const Path& right);

// The folder's files that end in `extension` (".ini", without case), sorted by name; sub-folders are left
// out.
std::vector<Path> filesWithExtension(const Path& folder, std::string_view extension);

// Whether `name` can be a file name of its own, here and on a shared folder: not empty, "." or "..", without
// "/", "\", ":" and control characters, at most 255 bytes.
bool isPlainFileName(std::string_view utf8);

// A private folder (0700) of this process below the temporary folder; removed with the object. When it could
// not be made, both paths are empty.
class TemporaryFolder
{
public:
    TemporaryFolder();
    ~TemporaryFolder();
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;
    const Path& path() const { return folder; }
    // A name in the folder that no file has yet; the empty file is made at once.
    Path newFile(std::string_view stem, std::string_view extension);

private:
    Path folder;
};

} // namespace platform
