/*
 * Keeps the records sorted by word and merges repeats: Add() makes a key of a term's texts, looks
 * it up in the map, and either adds a place to the known record or first inserts a new one where
 * placeFor() says. The vector owns the records and the map points at them, so both have to change
 * together.
 */
#include "client/tdic/terms/term_list.h"

#include <algorithm>
#include <ranges>

namespace {

std::string textsOf(const CyougoExtractRecord& term)
{
    std::string texts;
    // The zero byte keeps neighbours apart: without it "ab" before "c" and "a" before "bc" would
    // give the same key.
    for (const std::string* text :
         {&term.word, &term.translation, &term.partOfSpeech, &term.dictionary, &term.found})
        texts += *text + '\0';
    return texts + char(term.match);
}

bool isSamePlace(const CyougoExtractPos& one, const CyougoExtractPos& other)
{
    return one.sentence == other.sentence && std::ranges::equal(one.place.source(), other.place.source());
}

} // namespace

void CyougoExtractRecordList::Add(CyougoExtractRecord term, const CyougoExtractPos& place)
{
    CyougoExtractRecord*& known = byTexts[textsOf(term)];
    if (!known) {
        // The word is needed here before the term is moved away. The map's pointers outlast the
        // insertion, as the vector shifts unique_ptrs and not the records.
        const auto at = records.begin() + std::ptrdiff_t(placeFor(term.word));
        known = records.insert(at, std::make_unique<CyougoExtractRecord>(std::move(term)))->get();
    }
    // Sentences ascend, so the places in this one can only stand at the end.
    const auto inSentence =
        known->places | std::views::reverse | std::views::take_while([&](const CyougoExtractPos& other) {
            return other.sentence == place.sentence;
        });
    if (std::ranges::none_of(inSentence,
                             [&](const CyougoExtractPos& other) { return isSamePlace(other, place); }))
        known->places.push_back(place);
}

void CyougoExtractRecordList::Clear()
{
    byTexts.clear();
    records.clear();
}

// Before the first word that is greater in the characters that both have.
std::size_t CyougoExtractRecordList::placeFor(const std::string& word) const
{
    // For "abc" in ["abd", "a"] the middle is 1. "a" is a beginning of the word and nothing
    // follows it, so the search turns left; "abd" is greater, which gives 0. With nothing greater
    // the place stays at the end.
    std::size_t low = 0, high = records.size(), place = high;
    while (low < high) {
        const std::size_t middle = low + (high - low) / 2;
        std::size_t probe = middle;
        // Where a beginning of the word stands says nothing about the others.
        while (probe < high && records[probe]->word.size() < word.size() &&
               word.starts_with(records[probe]->word))
            ++probe;
        if (probe == high) {
            high = middle;
        } else if (records[probe]->word.compare(0, word.size(), word) > 0) {
            place = probe;
            high = middle;
        } else {
            low = probe + 1;
        }
    }
    return place;
}

std::vector<int> CyougoExtractRecordList::sentences() const
{
    std::vector<int> numbers;
    for (const auto& record : records)
        for (const CyougoExtractPos& place : record->places)
            numbers.push_back(place.sentence);
    std::ranges::sort(numbers);
    const auto rest = std::ranges::unique(numbers);
    numbers.erase(rest.begin(), rest.end());
    return numbers;
}
