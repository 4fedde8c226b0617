// How often each letter occurs in a normal form: two texts cannot be more alike than their letters are, which
// spares the search from comparing nearly all of them.
#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <cstdlib>
#include <string_view>

namespace mvtm {

class LetterCounts
{
public:
    LetterCounts() = default;
    explicit LetterCounts(std::u16string_view normalForm);

    // The least number of edits that can lead from one text to another whose length differs by
    // `lengthDifference`.
    int leastDistance(const LetterCounts& other, int lengthDifference) const
    {
        int difference = 0;
        for (std::size_t i = 0; i < groups; ++i)
            difference += std::abs(counts[i] - other.counts[i]);
        return (difference + lengthDifference) / 2;
    }

    // Whether every letter occurs at least as often as in the other text.
    bool include(const LetterCounts& other) const
    {
        std::uint8_t isMissing = 0;
        for (std::size_t i = 0; i < groups; ++i)
            isMissing |= counts[i] < other.counts[i];
        return isMissing == 0;
    }

    void keepSmaller(const LetterCounts& other);

private:
    static constexpr std::size_t groups = 32; // many letters share one; more would cost more than they spare
    alignas(16) std::array<std::uint8_t, groups> counts{};
};

} // namespace mvtm
