// SQLite's files as files: putting a new one in its place, and taking one away.
//
// Beside a database lie its unfinished changes, in files that are known by their names only. What an older
// database of the same name left there would be played into a new one, and damage it.
#pragma once

#include "platform/files/path.h"

#include <system_error>

namespace platform {

// Moves a complete, closed database to a name that is free; std::errc::file_exists when it is not. What
// belongs to a database that exists is never touched.
[[nodiscard]] std::error_code placeNewDatabase(const Path& complete, const Path& target);

// With everything that belongs to it. Nobody may have it open.
[[nodiscard]] std::error_code removeDatabase(const Path& file);

} // namespace platform
