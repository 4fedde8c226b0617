// What the dictionaries have of the words in a text. Inflected words are found under their dictionary form,
// groups of words before single ones. All texts are UTF-8.
//
// User dictionaries are open only during a search, so that others can change and replace them.
#pragma once

#include "outside/morvane/dictionary_list.h"
#include "outside/translation_server/japanese_to_english.h"

#include <array>
#include <memory>
#include <string>
#include <vector>

namespace ulvrin {

struct Article
{
    struct Sense
    {
        WordClass wordClass = WordClass::None;
        std::vector<std::string> translations; // best first
    };
    std::string headword, reading; // the reading of a Japanese word that has kanji
    std::string dictionary;        // its name
    std::vector<Sense> senses;
};

// Makes the lexicon ask these dictionaries, without those that cannot be read.
void useDictionaries(translation::Lexicon& lexicon, int direction, const CMorvaneDataDictList& dictionaries);

class WordSearch
{
public:
    explicit WordSearch(const platform::Path& installation);
    ~WordSearch();

    // `dictionaries` in the order in which their articles come. One that cannot be read is left out.
    std::vector<Article> find(const std::string& text, int direction,
                              const CMorvaneDataDictList& dictionaries);

private:
    using Choices = std::vector<translation::Choice>;
    Choices englishWords(const translation::Text& text) const;
    Choices japaneseWords(const translation::Text& text) const;

    translation::JapaneseAnalyser analyser;
    std::array<std::unique_ptr<translation::Lexicon>, 2> lexicons; // by direction
};

} // namespace ulvrin
