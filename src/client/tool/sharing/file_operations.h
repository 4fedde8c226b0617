// Copies, moves, publishes and deletes all files of one dictionary or memory. No user is asked here.
//
// Whoever moves or deletes a shared file has it alone meanwhile: an entry that a colleague has stored is in
// the file that moves. A new place is complete and known before anything is taken away from the old one.
// Results are SharedFileCode values; after a failure the old files are as they were, and of new ones nothing
// is left.
#pragma once

#include "outside/tarnell/tarnell.h"

class QWidget;

struct FileOperation
{
    SharedFileType type;
    platform::Path file; // base path; of a shared file the network path
    QWidget* owner = nullptr;
    // Run before the first file is touched and when all new ones are there. Another answer than 0 ends the
    // operation with that code.
    std::function<int()> before = {}, after = {};
};

// Where the new files are; known when `after` runs.
struct FilePlaces
{
    platform::Path destination;
    platform::Path download; // the download copy of a file that moved into a shared folder
};

// What a move that succeeded could not do.
struct MoveRemainder
{
    int administratorsCode = 0;        // the list of administrators did not come along
    std::vector<platform::Path> files; // old ones that are still there
};

namespace FileOperations {

[[nodiscard]] int copy(const FileOperation&, const platform::Path& folder, FilePlaces&);
// Into a folder with a network name the file becomes a shared one under the title.
[[nodiscard]] int move(const FileOperation&, const platform::Path& folder, const std::string& title,
                       FilePlaces&, MoveRemainder&);
// The file stays as the download copy of the new shared one.
[[nodiscard]] int publish(const FileOperation&, const platform::Path& folder, const std::string& title,
                          bool isAdministered, FilePlaces&);
// `left`: files that could not be removed beside the main one.
[[nodiscard]] int remove(const FileOperation&, std::vector<platform::Path>& left);

} // namespace FileOperations
