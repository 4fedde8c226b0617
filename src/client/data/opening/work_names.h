// Names for files that the editor makes in its work folder.
#pragma once

#include "platform/files/path.h"

#include <string_view>

// "$$name" with the time and a count: no file has it, and no later call gives it again.
platform::Path MakeSavePath(const platform::Path& folder, std::string_view name, std::string_view extension);
// For a copy of a document; one that becomes text on the way gets the extension ".txt".
platform::Path MakeSavePath(const platform::Path& folder, const platform::Path& source);
// The first of "name1", "name2" … that no file has.
platform::Path MakeUniqueFileName(const platform::Path& folder, std::string_view name,
                                  std::string_view extension);

// False only when the file is there and cannot be deleted.
[[nodiscard]] bool DeleteFileIfExists(const platform::Path& path);
// What translations of web pages and previews have left: texts and pages "WEB-EJ…" and "WEB-JE…". A document
// that the user has saved there stays.
void DeleteWebWorkFiles(const platform::Path& folder);
