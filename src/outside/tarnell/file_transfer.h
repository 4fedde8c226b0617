// Copies of whole files that others may have open.
//
// Dictionaries and memories are SQLite files. They are read only through SQLite, under its lock: a copy never
// holds half a change, and the locks of this process on the same file stay (opening and closing it otherwise
// would drop them). A copy is written beside its place and put there complete. Other files are copied the
// same way, without the locks. A database that turns out to be damaged replaces nothing. Results are
// SharedFileCode values.
#pragma once

#include "platform/files/path.h"

#include <cstdint>
#include <functional>

// Tells two states of a file apart.
struct FileStamp
{
    std::int64_t size = -1;
    std::uint32_t changes = 0; // how often it was written, as SQLite counts; 0 for other files
    std::int64_t time = 0;     // seconds

    bool exists() const { return size >= 0; }
    bool isDatabase() const { return changes > 0; }
    bool operator==(const FileStamp&) const = default;
    // Also after an interrupted change was taken back, which sets a new time.
    bool sameContent(const FileStamp& other) const { return size == other.size && changes == other.changes; }
};

// Missing when there is no such file.
[[nodiscard]] int stampOf(const platform::Path& file, FileStamp& stamp);

// Called with the percentage done; false ends the work with Interrupted.
using TransferProgress = std::function<bool(int)>;

// The states that a copy was made from and has.
struct CopiedStamps
{
    FileStamp source, destination;
};

// None is for saving what can still be saved.
enum class CopyCheck { Whole, None };

// Makes a new file; Exists when there is one. `forEverybody` gives it the rights of its folder, so that all
// who can write there can write the file.
[[nodiscard]] int copyToNewFile(const platform::Path& source, const platform::Path& destination,
                                bool forEverybody, const TransferProgress& progress = {},
                                CopiedStamps* stamps = nullptr, CopyCheck check = CopyCheck::Whole);
// Replaces a file, which keeps its rights; Conflict when it no longer is as `expected`. One at a time for one
// destination.
[[nodiscard]] int copyOverFile(const platform::Path& source, const platform::Path& destination,
                               const FileStamp& expected, const TransferProgress& progress = {},
                               CopiedStamps* stamps = nullptr);

// Missing: the folder can be seen, and the file is not in it. Any other failure may be over tomorrow.
[[nodiscard]] int findFile(const platform::Path& file);
// Whether nobody reads or writes the file at this moment.
bool isDatabaseFree(const platform::Path& file);
// Success also when it is not there.
[[nodiscard]] int removeFile(const platform::Path& file);
