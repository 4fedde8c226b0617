// The similarity of sentences in its plainest form: whole tables, no filter, no bits.
#pragma once

#include "engine/text/folding.h"

#include <algorithm>
#include <numeric>
#include <string>
#include <vector>

namespace mvtm::plain {

// The least cost of turning one sequence into the other by removing, adding and replacing items.
// One row is enough: after each item of first, costs[i] is the price of reaching the first i items
// of second from what was read so far.
template <typename Items, typename CostOf, typename ReplaceCost>
int distance(const Items& first, const Items& second, CostOf costOf, ReplaceCost replaceCost)
{
    std::vector<int> costs{0};
    for (const auto& item : second)
        costs.push_back(costs.back() + costOf(item));
    for (const auto& item : first) {
        // Keeps the value of the row above, one place to the left, which the next lines overwrite
        // but a replacement builds on.
        int diagonal = costs[0];
        costs[0] += costOf(item);
        for (std::size_t i = 0; i < second.size(); ++i) {
            const int replaced = diagonal + replaceCost(item, second[i]);
            diagonal = costs[i + 1];
            // The three ways are to replace the item, to remove it, or to add second[i].
            costs[i + 1] = std::min({replaced, costs[i + 1] + costOf(item), costs[i] + costOf(second[i])});
        }
    }
    return costs.back();
}

inline int editDistance(const std::u16string& first, const std::u16string& second)
{
    return distance(
        first, second, [](char16_t) { return 1; }, [](char16_t a, char16_t b) { return a != b; });
}

inline int wordDistance(const std::u16string& first, const std::u16string& second)
{
    const auto split = [](const std::u16string& text) {
        // Starts with one word and opens another at each blank, so an empty text is one empty
        // word.
        std::vector<std::u16string> words(1);
        for (const char16_t c : text)
            c == u' ' ? words.emplace_back() : words.back() += c;
        return words;
    };
    // A whole word costs its letters and one blank, a replaced word only the letters that differ.
    // From "open the door" to "open door" it is 3 + 1 = 4.
    return distance(
        split(first), split(second),
        [](const std::u16string& word) { return static_cast<int>(word.size()) + 1; }, editDistance);
}

// By normal forms alone.
inline int score(const std::u16string& first, const std::u16string& second, bool hasWords)
{
    // The longer text is the measure: 4 edits on 13 characters give 100 * 9 / 13 = 69, rounded
    // down. Two empty texts score 0, which also avoids a division by zero.
    const int length = static_cast<int>(std::max(first.size(), second.size()));
    const int edits = hasWords ? wordDistance(first, second) : editDistance(first, second);
    return length == 0 ? 0 : std::max(0, 100 * (length - edits) / length);
}

} // namespace mvtm::plain
