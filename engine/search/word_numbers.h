// Numbers the different words of many texts, in the order in which they first come.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace mvtm {

class WordNumbers
{
public:
    // The word's number, new or known; counts how often it was asked for.
    std::uint32_t take(std::u16string_view word);

    std::uint32_t size() const { return static_cast<std::uint32_t>(words.size()); }
    std::u16string_view word(std::uint32_t number) const
    {
        return std::u16string_view(characters).substr(words[number].offset, words[number].length);
    }
    // The numbers of all words, the most frequent first.
    std::vector<std::uint32_t> byFrequency() const;

private:
    struct Word
    {
        std::size_t offset;
        std::uint32_t length, hash, uses;
    };
    void grow();

    std::u16string characters;
    std::vector<Word> words;
    std::vector<std::uint32_t> slots; // hash table of number + 1, at most half full
};

} // namespace mvtm
