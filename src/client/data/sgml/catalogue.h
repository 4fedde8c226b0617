// A catalogue says how a kind of tagged documents is read. It is a text file with the extension ".cat"; each
// line that begins with a keyword names a file, relative to the catalogue's folder:
//
//   TRANSLATE tags.tbl   elements inside sentences, translated with them (the first such line counts)
//   IGNORE tags.tbl      elements that are skipped with their content (the first)
//   REMOVE tags.tbl      tags taken out before parsing (the first)
//   DTD name.dtd         a document type definition; several are read in order
//
// All other lines are comments. Any other file given as a catalogue is taken for the only DTD, without
// tables.
#pragma once

#include "platform/files/path.h"

#include <system_error>
#include <vector>

struct SgmlCatalogue
{
    platform::Path translate, ignore, remove; // empty when not given or not readable
    std::vector<platform::Path> dtds;         // as named, readable or not
};

[[nodiscard]] std::error_code readSgmlCatalogue(const platform::Path& file, SgmlCatalogue& catalogue);
