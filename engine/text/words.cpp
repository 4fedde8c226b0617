/*
 * Finds the word behind or in front of a position. Characters fall into three groups, namely word
 * characters, white space and symbols, and a word is a run of the first or, failing that, of the
 * last. NextWord and PreviousWord are mirror images: pass over white space, look at the first
 * character met to choose the kind of run, then extend it. Both report the far edge of the word
 * through a reference, from which the caller can go on.
 */
#include "engine/text/text.h"

#include <algorithm>

namespace mvtm {

namespace {

// Digits are asked for separately because CharClassOf does not count them as letters.
bool isWordChar(char16_t c)
{
    return IsDigit(c) || CharClassOf(c) == CharClass::Letter;
}

// Defined as what the other two groups leave over, so a character that is neither white space nor
// part of a word belongs to a symbol run, and a word is found wherever something other than white
// space follows.
bool isSymbol(char16_t c)
{
    return !isWordChar(c) && !IsSpace(c);
}

// Whether the character at `index` holds two parts of a word together, as in «o'clock» and «1,000».
bool isJoint(std::u16string_view text, std::size_t index)
{
    // The bounds come first, as both neighbours are read afterwards. Since both must be word
    // characters, two marks in a row join nothing: «a--b» falls into «a», «--» and «b».
    return index > 0 && index + 1 < text.size() &&
           std::u16string_view(u"',-.").find(text[index]) != NoLimit && isWordChar(text[index - 1]) &&
           isWordChar(text[index + 1]);
}

// Makes the copy handed to the caller; folding and lower-casing act on this copy, so the text and
// the indices into it stay as they are.
std::u16string wordText(std::u16string_view word, bool normalise)
{
    std::u16string result(word);
    if (normalise)
        NormalizeAndLower(result);
    return result;
}

} // namespace

// In «  o'clock, 5» from 0 the start is 2 and the run ends at 9: the apostrophe stands between
// letters, the comma before a blank. A position inside a word gives the rest of it. If nothing but
// white space follows, the result is empty and end is the size of the text.
std::u16string NextWord(std::u16string_view text, std::size_t position, std::size_t& end, bool normalise)
{
    // CountSpaces answers 0 for a position behind the text, which fits the clipped first term, so
    // start is at most the size.
    const std::size_t start = std::min(position, text.size()) + CountSpaces(text, position);
    end = start;
    // A mark found at the start itself opens a symbol run even between digits: «1,000» from 1
    // gives «,».
    if (start < text.size() && isWordChar(text[start])) {
        while (end < text.size() && (isWordChar(text[end]) || isJoint(text, end)))
            ++end;
    } else {
        while (end < text.size() && isSymbol(text[end]))
            ++end;
    }
    return wordText(text.substr(start, end - start), normalise);
}

// For callers that look at one word and do not go on from its end.
std::u16string WordAt(std::u16string_view text, std::size_t position, bool normalise)
{
    std::size_t end = 0;
    return NextWord(text, position, end, normalise);
}

// In «at 1,000 » from 9 the blank is passed, end is 8, and start runs down over the comma to 3,
// which gives «1,000». At the beginning of the text the result is empty and start is 0.
std::u16string PreviousWord(std::u16string_view text, std::size_t position, std::size_t& start,
                            bool normalise)
{
    // The count is at most the clipped position, so the difference cannot fall below 0.
    const std::size_t end = std::min(position, text.size()) - CountSpacesBefore(text, position);
    start = end;
    if (end > 0 && isWordChar(text[end - 1])) {
        // The candidate is the character in front of start, hence the index start - 1 in both
        // tests; start > 0 keeps it from wrapping.
        while (start > 0 && (isWordChar(text[start - 1]) || isJoint(text, start - 1)))
            --start;
    } else {
        while (start > 0 && isSymbol(text[start - 1]))
            --start;
    }
    return wordText(text.substr(start, end - start), normalise);
}

} // namespace mvtm
