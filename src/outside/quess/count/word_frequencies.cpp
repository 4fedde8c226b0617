/*
 * Tallies the words of sentences given to add() one after another, and words() hands out the
 * sorted result. Each sentence is divided twice: singleWords() gives its words with their base
 * forms, and TermSearch gives the terms of the dictionaries. add() walks both from left to right,
 * so that words within a term count for the term and the others for themselves. The counts add up
 * over all calls.
 */
#include "outside/quess/count/word_frequencies.h"

#include "outside/translation_server/english_tokens.h"
#include "outside/translation_server/term_search.h"
#include "outside/ulvrin/search/word_search.h"
#include "platform/text/cp932.h"

#include <algorithm>

using namespace translation;

// `isEnglish` has to be declared before `lexicon`, whose initialiser reads it to choose the file.
WordFrequencies::WordFrequencies(int direction, const platform::Path& installation,
                                 const CMorvaneDataDictList& dictionaries)
    : isEnglish(direction == DirectionEJ),
      lexicon((installation / (isEnglish ? "ej/data/basic.udc" : "je/data/basic.jdc")).string(), isEnglish)
{
    ulvrin::useDictionaries(lexicon, direction, dictionaries);
}

std::vector<WordFrequencies::Word> WordFrequencies::singleWords(const Text& sentence) const
{
    const Range all{0, int(sentence.size())};
    std::vector<Word> words;
    if (isEnglish) {
        for (const Range& place : englishTokens(sentence, all)) {
            const Text text = sub(sentence, place);
            // A token without a letter, such as "42", stays in the list without counting, because
            // a term may begin with it.
            words.push_back({place, asciiLower(text), std::ranges::any_of(text, isEnglishLetter)});
        }
        return words;
    }
    for (const Morpheme& morpheme : japanese.analyse(sentence, all)) {
        // Particles, auxiliaries, signs and numerals stay in the list too, marked as not counting.
        const bool isContent =
            !morpheme.is("助詞") && !morpheme.is("助動詞") && !morpheme.is("記号") && morpheme.detail != "数";
        words.push_back({morpheme.place,
                         platform::toUtf8(morpheme.base.empty() ? morpheme.surface : morpheme.base),
                         isContent});
    }
    return words;
}

void WordFrequencies::add(std::string_view text)
{
    const Text sentence = platform::fromUtf8(text);
    const auto reading = lexicon.read();
    const std::vector<Term> terms = TermSearch(lexicon, japanese, isEnglish).terms(sentence, {});
    auto term = terms.begin();
    for (const Word& word : singleWords(sentence)) {
        // Passes the terms that end before this word. `term` never goes back, so this relies on
        // terms in the order of their places.
        while (term != terms.end() && term->source.end() <= word.place.start)
            ++term;
        if (term == terms.end() || word.place.start < term->source.start) {
            // Adds 1 or 0. A word that does not count may leave an entry of 0, which words() drops
            // by asking for at least 1.
            counts[word.base] += word.counts; // in no dictionary
            continue;
        }
        // Once for the term, at its first word.
        if (word.place.start == term->source.start && (word.counts || term->source != word.place))
            ++counts[term->choices.front().entry.headword];
    }
}

std::vector<std::pair<std::string, int>> WordFrequencies::words(int least) const
{
    std::vector<std::pair<std::string, int>> sorted;
    for (const auto& [word, count] : counts)
        if (count >= std::max(1, least))
            sorted.emplace_back(word, count);
    // The map has no order of its own; comparing the text on equal counts makes the list the same
    // each time.
    std::ranges::sort(sorted, [](const auto& left, const auto& right) {
        return left.second != right.second ? left.second > right.second : left.first < right.first;
    });
    return sorted;
}
