// The text of an RTF document: a line for each paragraph and a blank one behind it, which ends a heading
// without a full stop; tabs between the cells of a row. Text boxes stand behind their paragraph, notes at the
// end. Formats, pictures, headers, hidden and deleted text are left out. Damaged documents give what can be
// read of them.
#pragma once

#include <string>
#include <string_view>

std::u16string textOfRtf(std::string_view document);
