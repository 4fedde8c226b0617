// What counts when sentences are compared: everything that changes what they say, whatever the search options
// ignore. A sentence with another sign, point, unit or currency is another sentence.
#pragma once

#include "engine/text/folding.h"

namespace mvtm {

// Marks that only divide or decorate a sentence: full stops, commas and quotation marks.
bool isIgnorableMark(char16_t c);

// Equal for sentences that are equal under the search options. Width and the form of dashes never count.
// IgnorePunctuation leaves out ignorable marks and IgnoreSpaces blanks, except where they keep numbers or
// words apart (1.5 is not 15, nor 1 5); IgnoreCase leaves out case, except in units (5 mW is not 5 MW).
FoldedText comparableText(std::u16string_view text, std::uint32_t searchOptions);

} // namespace mvtm
