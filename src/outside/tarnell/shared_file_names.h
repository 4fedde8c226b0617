// The files that belong to a dictionary or memory. Paths are base paths, without extension; a name may have
// dots of its own, so only endings that the types have are ever taken off.
#pragma once

#include "outside/tarnell/shared_file.h"

#include <string>
#include <vector>

namespace SharedFileNames {

// The endings of all files of a type, main file first. Only that one always exists.
const std::vector<std::string>& extensions(SharedFileType type);
// Whether this is a file that a dictionary or memory need not have.
bool isOptional(const platform::Path& file);
// The ending of the file that lists the administrators.
std::string administratorsExtension(SharedFileType type);

platform::Path withExtension(const platform::Path& base, const std::string& extension);

// The main file as this system can open it; empty when the share is not known.
platform::Path mainFile(SharedFileType type, const platform::Path& base);
// Gives `base` a number when any file of that name exists; false when all numbers are taken.
[[nodiscard]] bool makeFree(SharedFileType type, platform::Path& base);
// Whether both lead to the same file, through whatever network names.
bool isSameFile(SharedFileType type, const platform::Path& left, const platform::Path& right);

} // namespace SharedFileNames
