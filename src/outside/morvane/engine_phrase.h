// A phrase as the translation engine sees it: a range of the text that it is given or gives, in bytes.
#pragma once

#include <cstdint>
#include <vector>

struct EnginePhrase
{
    std::int16_t code = 0;  // its kind, by codes that differ between the directions
    std::int16_t start = 0; // -1 when the phrase has no counterpart
    std::int16_t end = 0;   // the last byte; the one before `start` for a tag, which has no text
    bool isFound() const { return start >= 0 && end >= start - 1; }
    bool operator==(const EnginePhrase&) const = default;
};
// A translation's table has an entry for every phrase of its source, in the same order.
using EnginePhrases = std::vector<EnginePhrase>;
constexpr std::size_t MaxEnginePhrases = 32;
