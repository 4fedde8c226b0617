// The forms in which texts are compared. Width never counts: full-width letters are ASCII, half-width
// katakana are full-width. All take plain text: replace pattern tags by their values first.
#pragma once

#include "engine/include/engine_api.h"

#include <string>
#include <string_view>
#include <vector>

namespace mvtm {

struct FoldedText
{
    std::u16string text;
    std::vector<Span> places; // of each character of `text` in the original

    // Where a stretch of `text` stands in the original, without what was dropped around it.
    Span placeOf(std::size_t start, std::size_t length) const;
};

// Folds width and what `searchOptions` ask to ignore: IgnoreCase, IgnoreSpaces, IgnorePunctuation. A text
// without letters and digits keeps its punctuation, or all such texts would be equal.
FoldedText foldText(std::u16string_view text, std::uint32_t searchOptions);

// The small letters and digits alone; for a text without any, everything but blanks.
std::u16string contentOf(std::u16string_view text);

// How many characters of the text at `position` are equal to `wanted`, which foldText has folded: 0 when they
// differ. It costs far less than folding a whole text to look for a word.
std::size_t foldedLengthAt(std::u16string_view text, std::size_t position, std::u16string_view wanted,
                           bool ignoreCase);

// What decides how similar two sentences are: small letters, NumberMark for each number, and single blanks
// between words in languages that write blanks. Punctuation only separates words, and an apostrophe not even
// that.
inline constexpr char16_t NumberMark = u'#';
std::u16string normalForm(std::u16string_view text, bool writesBlanks);

// The full-width form of half-width katakana and their punctuation (U+FF61 to U+FF9F), without joining
// voicing marks; every other character as it is.
char16_t withoutHalfWidth(char16_t c);

// Letters and digits stand for the content of a text, everything else for its punctuation and blanks.
bool isContent(char16_t c);

std::uint64_t hashText(std::u16string_view text);

} // namespace mvtm
