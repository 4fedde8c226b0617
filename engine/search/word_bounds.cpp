/*
 * Finds a lower bound for the distance of an indexed text from the query by adding up the least
 * cost of each of its words. QueryWords packs the query's words into 64-bit pieces and compares
 * another word with a whole piece in one pass. WordBounds keeps the costs in a table by word
 * number and works one out when a text first needs it. It refers to the query words and the index
 * part, which must outlive it, and canBeWithin changes the table, so threads must not share one
 * without a lock.
 */
#include "engine/search/word_bounds.h"

#include <algorithm>
#include <bit>

namespace mvtm {

QueryWords::QueryWords(std::u16string_view normalForm)
{
    constexpr int Places = 64;
    // Starts as full, so that the first word that fits opens a piece before pieces.back() is used.
    int used = Places;
    for (std::size_t begin = 0, end = 0; begin < normalForm.size(); begin = end + 1) {
        end = std::min(normalForm.find(u' ', begin), normalForm.size());
        const std::u16string_view word = normalForm.substr(begin, end - begin);
        const int length = static_cast<int>(word.size());
        // With its empty place such a word needs more than 64. Its length alone still gives a
        // bound, as the distance is at least the difference in length.
        if (length >= Places) {
            longWords.push_back(length);
            continue;
        }
        // Words of 30, 30 and 5 characters: the first two take places 0 to 29 and 31 to 60, which
        // leaves 62 as the next place, and 62 + 6 is too much, so the third opens a new piece.
        if (used + length + 1 > Places) {
            pieces.emplace_back();
            used = 0;
        }
        Piece& piece = pieces.back();
        for (int i = 0; i < length; ++i)
            piece.places[word[i] & 0xFF] |= std::uint64_t{1} << (used + i);
        const std::uint64_t mask = ((std::uint64_t{1} << length) - 1) << used;
        piece.all |= mask;
        piece.first |= std::uint64_t{1} << used;
        words.push_back({pieces.size() - 1, length, mask});
        used += length + 1;
    }
}

int QueryWords::leastCost(const PackedText& word) const
{
    return word.visit([this](auto text) { return leastCostOf(text); });
}

// The method of edit_distance.cpp, for several patterns at once: the empty place behind each word takes the
// carry of its addition. A distance is the length of the text and all differences down the last column.
template <typename Text> int QueryWords::leastCostOf(Text text) const
{
    const int textLength = static_cast<int>(text.size());
    int least = textLength + 1; // as a new word
    for (const int length : longWords)
        least = std::min(least, std::abs(length - textLength));
    std::size_t piece = pieces.size();
    std::uint64_t positive = 0, negative = 0;
    for (const Word& word : words) {
        // The difference in length is the least possible distance, so this word cannot improve the
        // result. Words of one piece follow each other, so each piece is worked out at most once.
        if (std::abs(word.length - textLength) >= least)
            continue;
        if (word.piece != piece) {
            piece = word.piece;
            const auto& [places, all, first] = pieces[piece];
            positive = all;
            negative = 0;
            for (const auto c : text) {
                const std::uint64_t equal = places[static_cast<unsigned char>(c)];
                const std::uint64_t diagonal =
                    ((((equal & positive) + positive) ^ positive) | equal | negative) & all;
                // The bit at each word's first place lets its distance from nothing grow by one
                // with each character of the text.
                const std::uint64_t right = (((negative | ~(diagonal | positive)) & all) << 1) | first;
                const std::uint64_t left = (diagonal & positive) << 1;
                positive = (left | ~(diagonal | right)) & all;
                negative = diagonal & right & all;
            }
        }
        // For «cat» against «cut» the last column goes 3, 2, 2, 1: no rise and two falls, so 3 + 0
        // - 2 = 1.
        least = std::min(least, textLength + std::popcount(positive & word.mask) -
                                    std::popcount(negative & word.mask));
    }
    return least;
}

bool WordBounds::canBeWithin(int limit, std::span<const WordNumber> words)
{
    int sum = 0;
    bool isComplete = true;
    for (const WordNumber word : words) {
        // A number beyond the table costs nothing, so it can never rule out a text.
        const std::uint8_t cost = word < costs.size() ? costs[word] : 0;
        sum += cost == Unknown ? 0 : cost;
        isComplete &= cost != Unknown;
    }
    // Unknown costs count as 0 so far, so a sum over the limit is final without working them out.
    if (isComplete || sum > limit)
        return sum <= limit;
    for (const WordNumber word : words)
        if (word < costs.size() && costs[word] == Unknown) {
            // At most 254, to keep it apart from Unknown. A word that occurs twice is added only
            // once here, as its cost is known the second time; the sum is then lower but still a
            // valid bound.
            costs[word] = static_cast<std::uint8_t>(std::min(query.leastCost(part.word(word)), Unknown - 1));
            sum += costs[word];
            if (sum > limit)
                return false;
        }
    return true;
}

} // namespace mvtm
