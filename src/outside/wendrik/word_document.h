// Word-processor documents in the form of a zip package, made ready for pandoc.
#pragma once

#include "platform/files/path.h"

#include <string>
#include <system_error>

// A package with the text of the document and its notes alone. std::errc::file_too_large when there is more
// than `limit` bytes of it; any other error: it is no such document, or damaged.
[[nodiscard]] std::error_code readableWordDocument(const platform::Path& source, std::size_t limit,
                                                   std::string& package);
