// A quick test that spares the search nearly every comparison of sentences in languages that write blanks.
//
// Whatever way leads from one sentence to another, each word of the second is either new or made from a word
// of the first, so it costs at least the cheapest of these. Of a word that many texts have this is found out
// once in a search; the sum over a text's words is then read off a table, and is the least that its
// WordDistance from the query can be.
#pragma once

#include "engine/search/index_part.h"

#include <array>

namespace mvtm {

// The words of a query side by side in a few bit vectors, so that one pass over another word compares it with
// all of them.
class QueryWords
{
public:
    explicit QueryWords(std::u16string_view normalForm);

    // The least that this word adds to the distance of any text from the query. Never too much.
    int leastCost(const PackedText& word) const;

private:
    struct Piece
    {                                            // 64 places, with an empty one behind each word
        std::array<std::uint64_t, 256> places{}; // of each character, by its lowest byte
        std::uint64_t all = 0, first = 0;        // of the words' characters, of their first ones
    };
    struct Word
    {
        std::size_t piece;
        int length;
        std::uint64_t mask;
    };
    template <typename Text> int leastCostOf(Text word) const;

    std::vector<Piece> pieces;
    std::vector<Word> words;
    std::vector<int> longWords; // the lengths of those that don't fit into a piece
};

class WordBounds
{
public:
    WordBounds(const QueryWords& query, const IndexPart& part)
        : query(query), part(part), costs(part.wordCount(), Unknown)
    {}

    // Whether a text with these words can be within that distance of the query. Never misses one.
    bool canBeWithin(int limit, std::span<const WordNumber> words);

private:
    static constexpr std::uint8_t Unknown = 255;

    const QueryWords& query;
    const IndexPart& part;
    std::vector<std::uint8_t> costs; // by word number, 254 for more
};

} // namespace mvtm
