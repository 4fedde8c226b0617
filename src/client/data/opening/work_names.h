// Names for files that the editor makes in its work folder.
#pragma once

#include "platform/files/path.h"

#include <string_view>

// The first of "name1", "name2" … that no file has.
platform::Path MakeUniqueFileName(const platform::Path& folder, std::string_view name,
                                  std::string_view extension);

// False only when the file is there and cannot be deleted.
[[nodiscard]] bool DeleteFileIfExists(const platform::Path& path);
// What translations of web pages and previews have left: texts and pages "WEB-EJ…" and "WEB-JE…". A document
// that the user has saved there stays.
void DeleteWebWorkFiles(const platform::Path& folder);
