// The formulas of English letters, which Japanese letters say in their own words.
#pragma once

#include "outside/translation_server/sentence.h"

#include <string_view>

namespace translation::ej {

struct Formula
{
    std::size_t length = 0; // in characters; 0: none
    Text japanese;
};

// The formula that the text begins with; it ends where a word ends. `isFirst`: nothing stands before the
// text.
Formula formulaAt(std::u16string_view lowerText, bool isFirst);

} // namespace translation::ej
