// The numbers by which the data file finds equal texts. They are stored, so what they compute may never
// change within one version of the file format.
#pragma once

#include "engine/store/entry_record.h"

namespace mvtm {

// The same for texts that differ only in case, width, blanks or punctuation, or in a pattern tag that stands
// for its value. Deliberately coarse (accents and voicing marks do not count either): equal keys call for a
// comparison.
std::uint64_t segmentKey(int language, std::u16string_view text);

// The same for entries with exactly the same texts in the same languages, whatever their order and
// properties.
std::uint64_t entryDigest(const EntryRecord& entry);

} // namespace mvtm
