/*
 * Turns learnt weights into text and back, one line per clue: its number in hexadecimal, a space,
 * then the weight in whole hundredths, so that 0.256 is stored as 26 and read as 0.26.
 */
#include "outside/translation_server/clue_weights.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <map>

namespace translation {

namespace {

constexpr double Precision = 100; // steps that a stored weight has
constexpr int Hexadecimal = 16;

} // namespace

ClueWeights::ClueWeights(std::string_view text)
{
    weights.reserve(static_cast<std::size_t>(std::ranges::count(text, '\n')));
    const char *at = text.data(), *end = at + text.size();
    while (at < end) {
        std::uint64_t clue = 0;
        int steps = 0;
        at = std::from_chars(at, end, clue, Hexadecimal).ptr;
        // The inner + 1 skips the blank behind the clue, the outer one the line feed; `min` keeps
        // the start within the text.
        at = std::from_chars(std::min(at + 1, end), end, steps).ptr + 1;
        weights.emplace(clue, static_cast<float>(steps / Precision));
    }
}

std::string ClueWeights::text(const std::unordered_map<std::uint64_t, double>& learnt)
{
    std::string text;
    // The sorted copy gives the same text whatever the hash order; weights that round to zero are
    // dropped, as `of` answers 0 for them anyway.
    for (const auto& [clue, weight] : std::map(learnt.begin(), learnt.end()))
        if (const long steps = std::lround(weight * Precision)) {
            char number[Hexadecimal];
            text.append(number, std::to_chars(std::begin(number), std::end(number), clue, Hexadecimal).ptr);
            text += ' ' + std::to_string(steps) + '\n';
        }
    return text;
}

} // namespace translation
