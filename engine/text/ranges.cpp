/*
 * Measures runs of digits, letters and white space at a place in a text, and tests what stands
 * beside a range. Results are mostly counts of characters, so a caller moves on by adding or
 * subtracting them, and a count of 0 doubles as «nothing found». The forward counts share one
 * helper that clips the start to the text, while the backward count walks down from its position
 * on its own. Trimming and the neighbour tests are built on these two: they step over the white
 * space first and look at the character or word behind it afterwards. No state is kept between
 * calls.
 */
#include "engine/text/text.h"

#include <algorithm>

namespace mvtm {

namespace {

// Length of the run from start on in which belongs holds for each character, at most limit long.
// Works for the forward counts below, which differ in the predicate they pass.
template <typename Predicate>
std::size_t countWhile(std::u16string_view text, std::size_t start, std::size_t limit, Predicate belongs)
{
    // substr throws for a start greater than the size, so the start is clipped first and a start
    // behind the text counts 0. A limit that is too large, NoLimit included, is cut by substr
    // itself.
    const auto range = text.substr(std::min(start, text.size()), limit);
    // Where no character fails the predicate, find_if_not answers the end of the range, and the
    // difference is then the whole clipped length.
    return std::ranges::find_if_not(range, belongs) - range.begin();
}

} // namespace

std::size_t ClippedLength(std::u16string_view text, std::size_t start, std::size_t limit)
{
    // The comparison has to come before the subtraction, because size() - start is unsigned and
    // would wrap to a huge number for a start behind the end. For 5 characters, start 3 and limit
    // 10 give min(10, 2) = 2; start 5 gives 0.
    return start < text.size() ? std::min(limit, text.size() - start) : 0;
}

// Counts full-width digits as well, since IsDigit accepts them. A sign, comma or point ends the
// run: «12,5» from 0 gives 2.
std::size_t CountDigits(std::u16string_view text, std::size_t start, std::size_t limit)
{
    return countWhile(text, start, limit, IsDigit);
}

std::size_t CountLetters(std::u16string_view text, std::size_t start)
{
    // Digits belong to class Other, so they end a run of letters: «km2» gives 2.
    return countWhile(text, start, NoLimit, [](char16_t c) { return CharClassOf(c) == CharClass::Letter; });
}

std::size_t CountSpaces(std::u16string_view text, std::size_t start, std::size_t limit)
{
    return countWhile(text, start, limit, IsSpace);
}

// Counts the white space that ends directly in front of position, walking to the left. For «ab»
// followed by two blanks and position 4 it looks at the indices 3 and 2, stops at «b» and answers
// 2.
std::size_t CountSpacesBefore(std::u16string_view text, std::size_t position, std::size_t limit)
{
    // A position behind the text is taken as its end; without this the index below would reach
    // outside the text.
    position = std::min(position, text.size());
    std::size_t count = 0;
    // count < position must be tested before the access: once count equals position the beginning
    // of the text is reached, and position - count - 1 would wrap.
    while (count < limit && count < position && IsSpace(text[position - count - 1]))
        ++count;
    return count;
}

// Narrows start and length in place. «  ab » with start 0 and length NoLimit is clipped to 5,
// loses 2 in front (start 2, length 3) and 1 behind, which leaves start 2, length 2 and the answer
// 1. A range of white space alone is counted wholly as its front: start moves to its end, length
// becomes 0 and the answer is 0.
std::size_t TrimRange(std::u16string_view text, std::size_t& start, std::size_t& length)
{
    // Clipping comes first because the sums and differences below need the real length; with
    // NoLimit start + length could wrap round.
    length = ClippedLength(text, start, length);
    const std::size_t before = CountSpaces(text, start, length);
    start += before;
    length -= before;
    // The length left over serves as the limit. It is 0 when the front trim took everything, which
    // keeps the same blanks from being counted a second time from behind.
    const std::size_t behind = CountSpacesBefore(text, start + length, length);
    length -= behind;
    return behind;
}

// «5 %» with start 0, length 1 and «%» among the characters: one blank, place 2, answer 2. The
// length must be the real one, not NoLimit, since start + length is computed without clipping.
std::size_t SpaceThenCharAfter(std::u16string_view text, std::size_t start, std::size_t length,
                               std::u16string_view characters)
{
    const std::size_t spaces = CountSpaces(text, start + length);
    const std::size_t place = start + length + spaces;
    // The test of place guards the access when the white space reaches the end of the text or the
    // range ends there. One is added for the character itself, so a hit directly beside the range
    // gives 1 and stays distinct from 0.
    return place < text.size() && characters.find(text[place]) != characters.npos ? spaces + 1 : 0;
}

// The mirror image of SpaceThenCharAfter. The position is the index of the first character of the
// range and may be at most the size of the text, because it is used below as it comes.
std::size_t SpaceThenCharBefore(std::u16string_view text, std::size_t position,
                                std::u16string_view characters)
{
    const std::size_t spaces = CountSpacesBefore(text, position);
    // When spaces equals position, nothing but white space lies in front, and there is no
    // character left to look at.
    return spaces < position && characters.find(text[position - spaces - 1]) != characters.npos ? spaces + 1
                                                                                                : 0;
}

// Compares the characters as they stand, without folding or lower-casing, and does not ask whether
// the word goes on: «km» is also found in «5 kmh». For «5 km» with start 0 and length 1 the answer
// is 1 blank + 2 = 3.
std::size_t SpaceThenWordAfter(std::u16string_view text, std::size_t start, std::size_t length,
                               std::u16string_view word)
{
    const std::size_t spaces = CountSpaces(text, start + length);
    const std::size_t place = start + length + spaces;
    // An empty word is turned away explicitly, since starts_with holds for it and the answer would
    // be the bare number of blanks. The test of place keeps substr from throwing for a place
    // behind the end.
    return !word.empty() && place < text.size() && text.substr(place).starts_with(word) ? spaces + word.size()
                                                                                        : 0;
}

// Works like SpaceThenWordAfter, but to the left. In «no 5» with position 3 and the word «no», one
// blank is passed, the remaining «no» ends with the word, and the answer is 1 + 2 = 3.
std::size_t SpaceThenWordBefore(std::u16string_view text, std::size_t position, std::u16string_view word)
{
    const std::size_t spaces = CountSpacesBefore(text, position);
    // The text is cut off in front of the white space, so ends_with compares the characters
    // directly before it. An empty word would match there too and is therefore excluded.
    return !word.empty() && text.substr(0, position - spaces).ends_with(word) ? spaces + word.size() : 0;
}

// Both sides have to match. An empty before or after counts as not found in the functions called,
// so it makes the answer false rather than leaving that side open.
bool EnclosedBy(std::u16string_view text, std::size_t start, std::size_t length, std::u16string_view before,
                std::u16string_view after)
{
    return SpaceThenWordAfter(text, start, length, after) > 0 && SpaceThenWordBefore(text, start, before) > 0;
}

} // namespace mvtm
