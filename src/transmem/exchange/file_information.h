// What the import and the export dialog tell the user about a file, and find out about it by themselves.
#pragma once

#include "transmem/models/exchange_kinds.h"

#include <string>

namespace mavo {

// The format in words; a memory with its name and the number of its entries. Empty for an unknown format and
// for a memory that is still to be made. Throws when a memory cannot be opened.
std::u16string DescribeTmFile(const platform::Path& path, TmImportFileFormat format);
std::u16string DescribeTmFile(const platform::Path& path, TmExportFileFormat format);

// By the beginning of the file. Unknown when it can be any, as in English texts.
TmCharacterSet DetectTmCharacterSet(const platform::Path& path);

} // namespace mavo
