// An English sentence as words with their parts of speech.
//
// The longest entries that the dictionaries have become one word ("dialog box", "turned on"). Which class a
// word has here is decided for the whole sentence at once: by how usual the class is for the word, and by
// which classes follow each other.
#pragma once

#include "outside/translation_server/english_forms.h"
#include "outside/translation_server/english_tokens.h"
#include "outside/translation_server/lexicon.h"
#include "outside/translation_server/sentence.h"

namespace translation {

enum class Tag {
    Noun,
    Pronoun,
    Determiner,
    Possessive,
    Adjective,
    Adverb,
    Number,
    Verb,
    Participle,
    Ing,
    Modal,
    Be,
    Have,
    Do,
    To,
    Not,
    Preposition,
    Coordinator,
    Subordinator,
    Relative,
    Question,
    There,
    Interjection,
    Punctuation,
    Fixed,
    Count
};

struct EnglishWord
{
    Range place;
    Range particle; // of a verb, behind its object: "turn it off"
    Text surface;
    std::string lemma; // lower case; for several words joined by blanks
    Tag tag = Tag::Noun;
    EnglishForm form = EnglishForm::Base;
    std::vector<Choice> choices; // of the class, best first
    int number = NoWord;         // in the list of the sentence's words
    Pieces fixed;                // a phrase that is translated already
    bool modifiesNoun = false;   // begins a phrase that the user gave to the noun before it
    bool blankBefore = false;
    bool isPerson = false;
    const VerbSenses* senses = nullptr; // what the lexicon knows of verbs and of kinds of nouns
    const Attachments* attachments = nullptr;
    bool isLabel = false;  // the name of a menu, a button …
    bool isDenied = false; // of a verb: its "not" stands elsewhere
    bool isAdded = false;  // "of", where "northern Japan" is read as "northern part of Japan"
};

// Whether it names such a kind of thing: "bus" a "Vehicle".
inline bool isOf(const EnglishWord& word, std::string_view kind)
{
    return word.senses && word.senses->isOf(word.lemma, kind);
}

// What the user says about a stretch of the source, by phrase code.
enum EnglishPhrase : int {
    NotTranslated = 4,
    AnyPhrase,
    NounPhraseMark,
    AdjectivePhrase,
    AdjectivePhraseBehind, // the noun
    AdverbPhrase,
    PrepositionPhrase,
    VerbPhrase,
    ClausePhrase,
    WholeClause, // with `pieces` that say all of it
    Quotation    // a word or more between quotation marks
};

// A stretch of the source that no word crosses. With `pieces` it is one word, whatever the dictionaries say.
struct FixedStretch
{
    Range place;
    int code = 0;
    Pieces pieces;
};

std::vector<EnglishWord> analyseEnglish(const Text& sentence, Range part, const Lexicon&, const Style&,
                                        const std::vector<FixedStretch>& fixed = {}, const Borders& = {});

// The dictionary forms under which a word or group of words may stand, with the class that each form tells.
std::vector<EnglishReading> dictionaryForms(std::string_view lowerWords);

// An abbreviation, or a word of a heading: "USB", "PCs".
bool isInCapitals(std::string_view word);

// What the word or group of words can mean, by the meanings of its dictionary forms: "runs" is rather a form
// of "run" than the noun "runs". `dictionaries`: the ids to ask; all when empty.
std::vector<Choice> englishMeanings(const Lexicon&, std::string_view lowerWords,
                                    const std::vector<int>& dictionaries = {});

} // namespace translation
