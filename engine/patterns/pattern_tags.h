// Pattern tags: the variable places of a sentence, written into its text.
//
//   "<$" name ["#" analysis] {"/" generation} ["=" value] ">"
//
// The value is everything behind the first "=". Every "<" inside a tag takes one ">" with it, so a value can
// hold markup. A "<" without "$" is plain text.
#pragma once

#include "engine/include/engine_api.h"

#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

namespace mvtm {

struct PatternTag
{
    std::size_t start = 0, end = 0; // from the "<" to behind the ">"
    std::u16string name, analysis, value;
    std::vector<std::u16string> generation;
};

struct PatternText
{
    std::vector<PatternTag> tags; // the sound ones; the others count as plain text
    int error = Ok;               // the first fault: PatternUnclosed, PatternNested, PatternNoName ...
};

inline constexpr std::size_t MaxPatternTags = 10;

PatternText parsePatternText(std::u16string_view text);

inline bool mayHoldTags(std::u16string_view text)
{
    return text.find(u"<$") != text.npos;
}

// The text with its tags replaced by their values; faulty tags stay as they are.
std::u16string textWithoutTags(std::u16string text);

// The text with one character in the place of each tag.
std::u16string textWithMarks(std::u16string_view text, const std::vector<PatternTag>& tags, char16_t mark);

// Ok when the tags of the two texts pair up, else one of the codes PatternNone ... PatternEmptyAnalysis.
int checkPatternPair(std::u16string_view source, std::u16string_view target);

} // namespace mvtm
