/*
 * Cuts both texts into units, pairs equal units in order and joins neighbouring pairs into spans.
 * Each unit carries its place in the text as written beside its folded form, so comparing uses the
 * one and the result the other. Equal units at the beginning and the end are paired directly, and
 * only the middle goes through a table of longest common rows. The pairs must leave that step in
 * ascending order, because the joining looks at no more than the pair before.
 */
#include "engine/text/alignment.h"

#include "engine/text/comparable.h"
#include "engine/text/language.h"
#include "engine/text/text.h"
#include "engine/text/token_length.h"
#include "engine/text/tokenizer.h"

#include <algorithm>

namespace mvtm {

namespace {

struct Unit
{
    Span place;
    std::u16string text; // as it is compared
};

constexpr std::u16string_view separators = u" \t-,;:<>'\"(){}";

// A tag or amount is one unit, a separator another; the point behind a last word does not belong to it.
std::size_t unitLength(std::u16string_view text)
{
    if (const std::size_t tag = TagLength(text))
        return tag;
    const std::size_t spaceAt = std::ranges::find_if(text, IsSpace) - text.begin();
    // At least 1, even where a separator stands first, or splitWords would never move on.
    std::size_t length = std::max<std::size_t>(TokenLength(text.substr(0, spaceAt), separators), 1);
    // "end." is cut to "end", and the point becomes a unit of its own in the next round. A mark
    // that stands alone keeps its length of 1.
    while (length > 1 && CharClassOf(text[length - 1]) == CharClass::Symbol)
        --length;
    return length;
}

std::vector<Span> splitWords(std::u16string_view text)
{
    std::vector<Span> places;
    for (std::size_t position = CountSpaces(text, 0); position < text.size();) {
        const std::size_t length = unitLength(text.substr(position));
        places.push_back({static_cast<int>(position), static_cast<int>(length)});
        position += length;
        position += CountSpaces(text, position);
    }
    return places;
}

std::vector<Unit> unitsOf(std::u16string_view text, const LanguageInfo& language, std::uint32_t searchOptions)
{
    std::vector<Span> places;
    if (language.tokenizer().WritesBlanks())
        places = splitWords(text);
    else
        for (int i = 0; i < static_cast<int>(text.size()); ++i)
            places.push_back({i, 1});

    std::vector<Unit> units;
    for (const Span place : places) {
        const std::u16string_view unit = text.substr(place.offset, place.length);
        // A unit of several characters is dropped only when all of them are ignorable; the indexes
        // of the units left close up over the hole.
        const bool isIgnored =
            (searchOptions & IgnorePunctuation) != 0 && std::ranges::all_of(unit, isIgnorableMark);
        if (!isIgnored)
            units.push_back({place, foldText(unit, searchOptions & IgnoreCase).text});
    }
    return units;
}

// Cells of the table of longest common rows: beyond this many only the beginnings and ends are compared, so
// that two very long texts take no noticeable time.
constexpr std::size_t mostCells = 4'000'000;

using Pairs = std::vector<std::pair<std::size_t, std::size_t>>;

// Pairs within [begin, end) of both rows of units.
void pairMiddle(const std::vector<Unit>& first, const std::vector<Unit>& second, std::size_t begin,
                std::size_t firstEnd, std::size_t secondEnd, Pairs& pairs)
{
    const std::size_t rows = firstEnd - begin, columns = secondEnd - begin;
    // Dividing instead of multiplying keeps the test from overflowing: 2000 by 2000 units still
    // pass, 2001 by 2000 do not. The pairs found at the beginning and the end remain in either
    // case.
    if (rows == 0 || columns == 0 || rows > mostCells / columns)
        return;
    // The extra row and column stay 0 and stand for an exhausted text, so the steps below can read
    // one cell further without a test.
    std::vector<std::uint32_t> longest((rows + 1) * (columns + 1), 0); // from a cell to the end
    const auto at = [&](std::size_t row, std::size_t column) -> std::uint32_t& {
        return longest[row * (columns + 1) + column];
    };
    const auto isEqual = [&](std::size_t row, std::size_t column) {
        return first[begin + row].text == second[begin + column].text;
    };
    // Runs backwards because each cell needs those below it and to its right.
    for (std::size_t row = rows; row-- > 0;)
        for (std::size_t column = columns; column-- > 0;)
            at(row, column) = isEqual(row, column) ? at(row + 1, column + 1) + 1
                                                   : std::max(at(row + 1, column), at(row, column + 1));
    for (std::size_t row = 0, column = 0; row < rows && column < columns;) {
        if (isEqual(row, column))
            pairs.emplace_back(begin + row++, begin + column++);
        else if (at(row + 1, column) >= at(row, column + 1))
            ++row;
        else
            ++column;
    }
}

Pairs pairUnits(const std::vector<Unit>& first, const std::vector<Unit>& second)
{
    const std::size_t shorter = std::min(first.size(), second.size());
    Pairs pairs;
    std::size_t begin = 0;
    for (; begin < shorter && first[begin].text == second[begin].text; ++begin)
        pairs.emplace_back(begin, begin);
    std::size_t same = 0; // at the end
    // The limit keeps a unit from being paired twice: for "a a" and "a" the beginning takes the
    // one "a" of the second text, and nothing is left for the end.
    while (same < shorter - begin &&
           first[first.size() - 1 - same].text == second[second.size() - 1 - same].text)
        ++same;
    pairMiddle(first, second, begin, first.size() - same, second.size() - same, pairs);
    for (; same > 0; --same)
        pairs.emplace_back(first.size() - same, second.size() - same);
    return pairs;
}

void extend(Span& span, Span next)
{
    // `next` must lie behind the span; whatever stands between them is taken in.
    span.length = next.offset + next.length - span.offset;
}

} // namespace

std::vector<AlignedSpans> AlignWords(std::u16string_view first, std::u16string_view second,
                                     const LanguageInfo& language, std::uint32_t searchOptions)
{
    const std::vector<Unit> left = unitsOf(first, language, searchOptions);
    const std::vector<Unit> right = unitsOf(second, language, searchOptions);
    const Pairs pairs = pairUnits(left, right);
    std::vector<AlignedSpans> result;
    for (std::size_t i = 0; i < pairs.size(); ++i) {
        const auto [a, b] = pairs[i];
        // Neighbours are told by index, not by place, so a joined span also covers the blanks and
        // ignored marks between its words.
        if (i > 0 && pairs[i - 1].first + 1 == a && pairs[i - 1].second + 1 == b) {
            extend(result.back().first, left[a].place);
            extend(result.back().second, right[b].place);
        } else {
            result.push_back({left[a].place, right[b].place});
        }
    }
    return result;
}

} // namespace mvtm
