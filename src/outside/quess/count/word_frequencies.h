// Counts the words of sentences under their dictionary form: "files" counts for "file", and a term of several
// words that a dictionary has counts as one. Japanese particles, endings and signs are left out.
#pragma once

#include "outside/morvane/dictionary_list.h"
#include "outside/translation_server/japanese_to_english.h"

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

class WordFrequencies
{
public:
    WordFrequencies(int direction, const platform::Path& installation,
                    const CMorvaneDataDictList& dictionaries);

    void add(std::string_view sentence); // UTF-8
    // The most frequent first; words of the same number by their text.
    std::vector<std::pair<std::string, int>> words(int least = 1) const;

private:
    struct Word
    {
        translation::Range place;
        std::string base;
        bool counts = true;
    };
    std::vector<Word> singleWords(const translation::Text& sentence) const;

    const bool isEnglish;
    translation::Lexicon lexicon;
    translation::JapaneseAnalyser japanese;
    std::unordered_map<std::string, int> counts;
};
