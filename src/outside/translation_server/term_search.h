// Finds dictionary words in a sentence, and their translations in its translation, whoever made that.
#pragma once

#include "outside/translation_server/japanese_to_english.h"
#include "outside/translation_server/lexicon.h"
#include "outside/translation_server/sentence.h"

#include <optional>

namespace translation {

struct Term
{
    Range source;
    std::vector<Choice> choices;
    std::vector<Range> translation; // empty when the translation does not have it
    std::size_t chosen = 0;         // the choice that was found there
};

class TermSearch
{
public:
    TermSearch(const Lexicon& lexicon, const JapaneseAnalyser& analyser, bool isEnglishSource)
        : lexicon(lexicon), analyser(analyser), isEnglish(isEnglishSource)
    {}
    // `dictionaries`: the ids to ask; all when empty. The longest entries win.
    std::vector<Term> terms(const Text& source, const std::vector<int>& dictionaries) const;
    // Looks for each term's translation in the text, as whole words; no place is taken twice.
    void align(std::vector<Term>&, const Text& source, const Text& translation) const;

private:
    std::vector<Range> tokens(const Text& source) const;
    const Lexicon& lexicon;
    const JapaneseAnalyser& analyser;
    const bool isEnglish;
};

} // namespace translation
