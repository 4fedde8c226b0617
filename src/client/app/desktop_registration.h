// Makes an edition known to the user's desktop: the program with its picture, and the types of its
// translation files, so that a double click opens them here. The entries lie below $XDG_DATA_HOME, and each
// edition has its own. Of several installations the one that started last counts.
#pragma once

#include "common/edition.h"
#include "platform/files/path.h"

// Both give the file that could not be written or removed; an empty path: all is done. Entries that are as
// they should be are left alone.
[[nodiscard]] platform::Path registerWithDesktop(const Edition&, const platform::Path& program);
[[nodiscard]] platform::Path unregisterFromDesktop(const Edition&);
