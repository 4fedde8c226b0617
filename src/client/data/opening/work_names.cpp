/*
 * Finds free names in a folder and clears away files left there. The naming functions try one
 * numbered name after another until isThere finds no such file; they create nothing, so the caller
 * makes the file.
 */
#include "client/data/opening/work_names.h"

#include "client/data/opening/file_types.h"
#include "platform/system/time.h"

#include <atomic>
#include <string>
#include <vector>

namespace fs = std::filesystem;
using platform::Path;

namespace {

bool isThere(const Path& path)
{
    // An error counts as "not there", so a folder that cannot be read ends the search loops
    // instead of keeping them running.
    std::error_code ignored;
    return fs::exists(path, ignored);
}

} // namespace

Path MakeSavePath(const Path& folder, std::string_view name, std::string_view extension)
{
    // One count for the whole process and both overloads; being atomic, it gives threads different
    // numbers even within the same second.
    static std::atomic<int> counter = 0;
    const std::string stem = "$$" + std::string(name) +
                             platform::formatDateTime(platform::localTime(platform::currentTime()), "MdHms");
    for (;;) {
        Path path = folder / (stem + std::to_string(counter++) + std::string(extension));
        if (!isThere(path))
            return path;
    }
}

Path MakeSavePath(const Path& folder, const Path& source)
{
    const bool becomesText = IsConverterFileType(ClassifyFile(source).type);
    return MakeSavePath(folder, source.stem().string(), becomesText ? ".txt" : source.extension().string());
}

Path MakeUniqueFileName(const Path& folder, std::string_view name, std::string_view extension)
{
    for (int number = 1;; ++number) {
        Path path = folder / (std::string(name) + std::to_string(number) + std::string(extension));
        if (!isThere(path))
            return path;
    }
}

bool DeleteFileIfExists(const Path& path)
{
    // Removing a file that is not there sets no error, so it counts as success.
    std::error_code error;
    fs::remove(path, error);
    return !error;
}

void DeleteWebWorkFiles(const Path& folder)
{
    // The names are collected first, so that the folder does not change while it is being read.
    std::vector<Path> found;
    std::error_code error;
    for (fs::directory_iterator entry(folder, error), end; !error && entry != end; entry.increment(error)) {
        const std::string name = entry->path().filename().string();
        const bool isOurs = (name.starts_with("WEB-EJ") || name.starts_with("WEB-JE")) &&
                            (name.ends_with(".txt") || name.ends_with(".html"));
        if (isOurs && entry->is_regular_file(error))
            found.push_back(entry->path());
    }
    for (const Path& file : found)
        (void)DeleteFileIfExists(file); // one that is in use is deleted another time
}
