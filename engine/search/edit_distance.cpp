/*
 * Measures the distance by filling the edit table column by column, each column packed into words
 * of bits. The constructor gives each distinct pattern character a row of bits, which placesOf()
 * finds again for a character of the text. within() settles the plain cases and chooses one of
 * three loops; these pass the bits and the last column to takeStep() and follow the distance in
 * one cell per column.
 */
#include "engine/search/edit_distance.h"

#include <algorithm>
#include <cstdlib>

namespace mvtm {

// The columns of the distance table are kept as bits: whether a cell is one more (positive) or one less
// (negative) than the cell above it. One step takes one character of the text (Myers 1999; Hyyrö 2003 for the
// diagonal band).
namespace {

constexpr int wordBits = 64;
constexpr std::uint64_t highestBit = std::uint64_t{1} << (wordBits - 1);

struct Column
{
    std::uint64_t positive, negative; // differences downwards
};

struct Step
{
    std::uint64_t equalDiagonal, positive, negative; // differences to the column before
};

// The addition carries a match down through a run of positive bits, so that cells far below it
// learn of it in one operation. A set diagonal bit means that the cell equals its upper left
// neighbour. The other two results are not yet shifted down a row.
inline Step takeStep(const Column& column, std::uint64_t places)
{
    const std::uint64_t diagonal =
        (((places & column.positive) + column.positive) ^ column.positive) | places | column.negative;
    return {diagonal, column.negative | ~(diagonal | column.positive), diagonal & column.positive};
}

inline char16_t unit(char16_t c)
{
    return c;
}

inline char16_t unit(char c)
{
    // Without the detour a byte such as 0xE9 would become 0xFFE9 where char is signed, and miss
    // its row.
    return static_cast<unsigned char>(c);
}

unsigned hashSlot(char16_t c, std::size_t slots)
{
    return (c * 0x9E3779B1u >> 16) & (slots - 1);
}

} // namespace

EditDistance::EditDistance(std::u16string_view pattern)
    : length(static_cast<int>(pattern.size())), rowWords((length + wordBits - 1) / wordBits + 3)
{
    // Twice as many slots as characters leave empty ones, on which both probing loops rely to end:
    // 5 characters get 16 slots.
    std::size_t slots = 4;
    while (slots < pattern.size() * 2)
        slots *= 2;
    highRows.assign(slots, {0, 0});
    rows.assign(rowWords, 0);
    std::uint32_t rowCount = 1;
    for (int i = 0; i < length; ++i) {
        const char16_t c = pattern[i];
        std::uint32_t* row = c < lowRows.size() ? &lowRows[c] : nullptr;
        for (unsigned slot = hashSlot(c, slots); !row; slot = (slot + 1) & (slots - 1))
            if (highRows[slot].row == 0 || highRows[slot].character == c) {
                highRows[slot].character = c;
                row = &highRows[slot].row;
            }
        // Row 0 stays empty and its number means a character that the pattern lacks, so numbering
        // starts at 1.
        if (*row == 0) {
            *row = rowCount++;
            rows.resize(rowCount * rowWords);
        }
        rows[*row * rowWords + 1 + i / wordBits] |= std::uint64_t{1} << (i % wordBits);
    }
}

inline const std::uint64_t* EditDistance::placesOf(char16_t c) const
{
    std::uint32_t row = 0;
    if (c < lowRows.size()) {
        row = lowRows[c];
    } else {
        unsigned slot = hashSlot(c, highRows.size());
        while (highRows[slot].row != 0 && highRows[slot].character != c)
            slot = (slot + 1) & (highRows.size() - 1);
        row = highRows[slot].row;
    }
    return &rows[row * rowWords];
}

template <typename Character>
int EditDistance::within(int limit, std::basic_string_view<Character> text) const
{
    const int textLength = static_cast<int>(text.size());
    if (std::abs(length - textLength) > limit)
        return limit + 1;
    // Must come before oneWord(), whose shift by length - 1 needs at least one character.
    if (length == 0 || textLength == 0)
        return length + textLength;
    if (length <= wordBits)
        return oneWord(limit, text);
    // A limit of 31 needs 63 diagonals and still fits into one word; 32 needs 65.
    return 2 * limit + 1 <= wordBits ? alongDiagonal(limit, text) : allWords(limit, text);
}

template <typename Text> int EditDistance::oneWord(int limit, Text text) const
{
    const std::uint64_t last = std::uint64_t{1} << (length - 1);
    Column column{~std::uint64_t{0}, 0};
    int distance = length;
    int mayFall =
        limit + static_cast<int>(text.size()); // each further character lowers the distance by one at most
    for (const auto c : text) {
        const Step step = takeStep(column, placesOf(unit(c))[1]);
        distance += (step.positive & last) != 0;
        distance -= (step.negative & last) != 0;
        // With limit 2 and 10 characters, a distance above 11 after the first cannot come down to
        // 2 in the nine left.
        if (distance > --mayFall)
            return limit + 1;
        const std::uint64_t positive = step.positive << 1 | 1;
        column = {step.negative << 1 | ~(step.equalDiagonal | positive), step.equalDiagonal & positive};
    }
    return distance;
}

// Only cells within `limit` of the diagonal can matter; they fit into one word that slides along it.
template <typename Text> int EditDistance::alongDiagonal(int limit, Text text) const
{
    // The highest bit starts at row `limit`, whose distance to an empty text is `limit`, and moves
    // one row down per character.
    Column column{~std::uint64_t{0} << (wordBits - limit - 1), 0};
    int distance = limit;
    const int textLength = static_cast<int>(text.size());
    // Once the word reaches the pattern's end, textLength - length + limit steps remain, and each
    // lowers the distance by one at most. Lengths 100 and 98 with limit 5 leave 3 steps, so above
    // 8 there is no way back to 5.
    const int giveUpAbove = 2 * limit + textLength - length;
    std::uint64_t lastRow = highestBit >> 1;
    int window = limit + 1; // where the word begins in a row of bits, whose first word is empty
    for (int i = 0; i < textLength; ++i, ++window) {
        const std::uint64_t* row = placesOf(unit(text[i])) + window / wordBits;
        const int shift = window % wordBits;
        // Two shifts, since a single one by 64 would be undefined when `shift` is 0.
        const Step step = takeStep(column, row[0] >> shift | row[1] << 1 << (wordBits - 1 - shift));
        if (i < length - limit) {
            distance += (step.equalDiagonal & highestBit) == 0;
        } else { // the word has reached the end of the pattern
            distance += (step.positive & lastRow) != 0;
            distance -= (step.negative & lastRow) != 0;
            lastRow >>= 1;
        }
        if (distance > giveUpAbove)
            return limit + 1;
        // The word now begins one row lower, so the old diagonal bits move down by one place.
        const std::uint64_t diagonal = step.equalDiagonal >> 1;
        column = {step.negative | ~(diagonal | step.positive), diagonal & step.positive};
    }
    return distance;
}

template <typename Text> int EditDistance::allWords(int limit, Text text) const
{
    const int words = (length + wordBits - 1) / wordBits;
    const std::uint64_t last = std::uint64_t{1} << ((length - 1) % wordBits);
    std::vector<Column> columns(words, {~std::uint64_t{0}, 0});
    int distance = length;
    int mayFall = limit + static_cast<int>(text.size());
    for (const auto c : text) {
        const std::uint64_t* row = placesOf(unit(c)) + 1;
        std::uint64_t positiveCarry = 1, negativeCarry = 0;
        for (int word = 0; word < words; ++word) {
            Column& column = columns[word];
            // A fall carried out of the word above lets the first cell here equal its diagonal, as
            // a match would.
            const Step step = takeStep(column, row[word] | negativeCarry);
            if (word == words - 1) {
                distance += (step.positive & last) != 0;
                distance -= (step.negative & last) != 0;
            }
            const std::uint64_t positive = step.positive << 1 | positiveCarry;
            const std::uint64_t negative = step.negative << 1 | negativeCarry;
            positiveCarry = step.positive >> (wordBits - 1);
            negativeCarry = step.negative >> (wordBits - 1);
            column = {negative | ~(step.equalDiagonal | positive), step.equalDiagonal & positive};
        }
        if (distance > --mayFall)
            return limit + 1;
    }
    return distance;
}

template int EditDistance::within(int, std::u16string_view) const;
template int EditDistance::within(int, std::string_view) const;

} // namespace mvtm
