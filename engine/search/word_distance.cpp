/*
 * Measures how far two sentences are apart by whole words: leaving out or inserting one costs its
 * length and one for the blank, replacing one costs the edit distance between the two. The
 * constructor prepares the query's words, and within() takes the other sentence word by word,
 * keeping a single row of costs.
 */
#include "engine/search/word_distance.h"

#include <algorithm>

namespace mvtm {

namespace {

template <typename Text, typename Use> void forEachWord(Text text, Use use)
{
    while (!text.empty()) {
        const std::size_t length = std::min(text.find(' '), text.size());
        use(text.substr(0, length));
        text.remove_prefix(std::min(length + 1, text.size()));
    }
}

} // namespace

WordDistance::WordDistance(std::u16string_view normalForm)
{
    forEachWord(normalForm, [this](std::u16string_view word) {
        words.push_back({static_cast<int>(word.size()), EditDistance(word)});
    });
}

template <typename Character>
int WordDistance::within(int limit, std::basic_string_view<Character> normalForm) const
{
    // costs[i]: from the first i words of this sentence to the words of the other one that were taken so far.
    std::vector<int> costs(words.size() + 1, 0);
    for (std::size_t i = 0; i < words.size(); ++i)
        costs[i + 1] = costs[i] + words[i].length + 1;

    int lowest = 0;
    forEachWord(normalForm, [&](auto word) {
        // forEachWord cannot be broken off, so the remaining words pass without work. Costs never
        // fall below the lowest of an earlier row, so the limit stays out of reach.
        if (lowest > limit)
            return;
        const int insertion = static_cast<int>(word.size()) + 1;
        int diagonal = costs[0];
        costs[0] += insertion;
        lowest = costs[0];
        for (std::size_t i = 0; i < words.size(); ++i) {
            int cost = std::min(costs[i + 1] + insertion, costs[i] + words[i].length + 1);
            // Replacing pays only if it beats the other two ways and keeps the limit: with cost 9,
            // limit 5 and diagonal 3 the words may differ by 2 at most.
            const int mostForReplacing = std::min(cost - 1, limit) - diagonal;
            if (mostForReplacing >= 0)
                cost = std::min(cost, diagonal + words[i].distance.within(mostForReplacing, word));
            // Keeps the old value for the next word before it is overwritten.
            diagonal = costs[i + 1];
            costs[i + 1] = cost;
            lowest = std::min(lowest, cost);
        }
    });
    // A result above the limit only means too far and need not be the true distance.
    return lowest > limit ? limit + 1 : costs.back();
}

// The template's body stands in this file, so each character type needs its line here to link.
template int WordDistance::within(int, std::u16string_view) const;
template int WordDistance::within(int, std::string_view) const;

} // namespace mvtm
