/*
 * Keeps the characters of all words in one string and finds a word's number through a hash table
 * with linear probing. take() adds words, and grow() rebuilds the table from the stored hashes. No
 * word is ever removed, so a search may end at the first empty slot.
 */
#include "engine/search/word_numbers.h"

#include "engine/text/folding.h"

#include <algorithm>
#include <numeric>

namespace mvtm {

std::uint32_t WordNumbers::take(std::u16string_view text)
{
    // Growing first makes sure that the probing below meets an empty slot; the first call gets its
    // slots here too.
    if (words.size() * 2 >= slots.size())
        grow();
    const auto hash = static_cast<std::uint32_t>(hashText(text) >> 32);
    std::size_t slot = hash & (slots.size() - 1);
    for (; slots[slot] != 0; slot = (slot + 1) & (slots.size() - 1)) {
        Word& known = words[slots[slot] - 1];
        if (known.hash == hash && word(slots[slot] - 1) == text) {
            ++known.uses;
            return slots[slot] - 1;
        }
    }
    words.push_back({characters.size(), static_cast<std::uint32_t>(text.size()), hash, 1});
    characters += text;
    return (slots[slot] = size()) - 1;
}

void WordNumbers::grow()
{
    // A power of two, which doubling keeps, so that size - 1 serves as a mask.
    constexpr std::size_t Smallest = 1024;
    slots.assign(std::max(slots.size() * 2, Smallest), 0);
    for (std::uint32_t number = 0; number < size(); ++number) {
        std::size_t slot = words[number].hash & (slots.size() - 1);
        while (slots[slot] != 0)
            slot = (slot + 1) & (slots.size() - 1);
        slots[slot] = number + 1;
    }
}

std::vector<std::uint32_t> WordNumbers::byFrequency() const
{
    std::vector<std::uint32_t> numbers(words.size());
    std::iota(numbers.begin(), numbers.end(), 0);
    // Stable: equally frequent words stay in the order of their numbers.
    std::ranges::stable_sort(numbers, std::ranges::greater(),
                             [this](std::uint32_t number) { return words[number].uses; });
    return numbers;
}

} // namespace mvtm
