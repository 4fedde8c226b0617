// How many characters must be inserted, deleted or replaced to turn one fixed text into another one, 64
// places at a time. Made once for a query and asked for many texts, of which most are given up early.
#pragma once

#include <array>
#include <cstdint>
#include <string_view>
#include <vector>

namespace mvtm {

class EditDistance
{
public:
    explicit EditDistance(std::u16string_view pattern);

    // The distance, or any number above `limit` once it is certain to be larger.
    template <typename Character> int within(int limit, std::basic_string_view<Character> text) const;

private:
    const std::uint64_t* placesOf(char16_t c) const;

    template <typename Text> int oneWord(int limit, Text text) const;
    template <typename Text> int alongDiagonal(int limit, Text text) const;
    template <typename Text> int allWords(int limit, Text text) const;

    // For each character of the pattern one row of bits, set where it stands. A row has an empty word at its
    // front and two at its end, so that a window over it may reach beyond the pattern.
    int length, rowWords;
    std::vector<std::uint64_t> rows;          // the first row is empty
    std::array<std::uint32_t, 256> lowRows{}; // row numbers
    struct HighRow
    {
        char16_t character;
        std::uint32_t row;
    };
    std::vector<HighRow> highRows; // hash table: at most half full
};

// One byte a character holds those below 256.
extern template int EditDistance::within(int, std::u16string_view) const;
extern template int EditDistance::within(int, std::string_view) const;

} // namespace mvtm
