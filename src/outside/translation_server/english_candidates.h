// What a word of an English sentence may be, before its neighbours decide.
#pragma once

#include "outside/translation_server/english_analysis.h"

namespace translation {

inline constexpr int BasicDictionary = 1;

// From a dictionary that knows names and terms. What was learnt is a usual word's other meaning.
inline bool isNoUsualWord(const Choice& choice)
{
    return choice.dictionary != BasicDictionary && choice.source != Choice::Source::Chosen;
}

// One way to see a word.
struct Candidate
{
    Tag tag;
    EnglishForm form = EnglishForm::Base;
    std::string lemma;
    std::vector<Choice> choices;
    double cost = 0;
    bool isLabel = false;
};

struct Slot
{
    Range place;
    std::vector<Candidate> candidates;
};

// The words of a sentence with all that each can be, before one of the rows of classes is chosen.
std::vector<Slot> possibleWords(const Text& sentence, Range part, const Lexicon&, const Style&,
                                const std::vector<FixedStretch>& fixed = {}, const Borders& = {});

inline bool isFinite(const Candidate& word)
{
    return word.tag == Tag::Modal || word.tag == Tag::Do ||
           ((word.tag == Tag::Verb || word.tag == Tag::Be || word.tag == Tag::Have) &&
            word.form != EnglishForm::Participle && word.form != EnglishForm::Ing);
}

} // namespace translation
