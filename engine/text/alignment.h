// Finds what two texts of one language have in common, word by word, in languages without blanks character by
// character.
#pragma once

#include "engine/include/engine_api.h"

#include <string_view>
#include <vector>

namespace mvtm {

struct LanguageInfo;

struct AlignedSpans
{
    Span first, second;
};

// The longest row of words that both texts have in this order. Width never counts, `searchOptions` say
// whether case and punctuation do. Neighbouring words make one span.
std::vector<AlignedSpans> AlignWords(std::u16string_view first, std::u16string_view second,
                                     const LanguageInfo& language, std::uint32_t searchOptions);

} // namespace mvtm
