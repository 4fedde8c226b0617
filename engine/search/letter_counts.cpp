#include "engine/search/letter_counts.h"

#include <algorithm>

namespace mvtm {

namespace {

// Latin letters, the blank and the mark for numbers have groups of their own.
unsigned groupOf(char16_t c)
{
    return c < 0x80 ? (c == u'#' ? 27 : c & 31) : (c ^ c >> 5) & 31;
}

} // namespace

LetterCounts::LetterCounts(std::u16string_view normalForm)
{
    for (const char16_t c : normalForm) {
        std::uint8_t& count = counts[groupOf(c)];
        count += count != UINT8_MAX;
    }
}

void LetterCounts::keepSmaller(const LetterCounts& other)
{
    std::ranges::transform(counts, other.counts, counts.begin(),
                           [](auto a, auto b) { return std::min(a, b); });
}

} // namespace mvtm
