// The Japanese for English words of grammar, with the user's own wordings where there are some.
#pragma once

#include "outside/translation_server/japanese_forms.h"
#include "outside/translation_server/lexicon.h"
#include "outside/translation_server/sentence.h"

#include <optional>
#include <string>

namespace translation::ej {

// Which of a word's wordings: see the editor's settings page.
enum ConjunctionUse { BetweenSentences = 0, BetweenVerbs = 1, BetweenNouns = 2, BetweenAdverbs = 3 };
enum PrepositionUse { OfSentence = 0, OfVerb = 1, OfNoun = 2 };

// The user has said how to translate this word; by default every word is translated as usual.
bool hasWording(const std::string& lemma, std::size_t use, const Style&);
// The user wants no "you" or "we" where Japanese can do without: as a subject, a receiver, an owner.
bool isLeftUnsaid(const std::string& pronoun, const Style&);

// Empty for words that Japanese leaves out.
Text determiner(const std::string& lemma, const Style&);
Text pronoun(const std::string& lemma, const Style&);
Text possessive(const std::string& lemma, const Style&); // "my"
Text preposition(const std::string& lemma, PrepositionUse, const Style&);
Text conjunction(const std::string& lemma, ConjunctionUse, const Style&);
Text questionWord(const std::string& lemma);
Text number(const Text& digits, const Style&);

// What joins two nouns in katakana.
Text katakanaJoint(const Style&);
// "UN" as the user wants abbreviations: as it is, translated, spelled out, or with one of these behind it.
// None when dictionaries decide.
std::optional<Text> abbreviation(const Text& word, const std::vector<Choice>& meanings, const Lexicon&,
                                 const Style&);

// The user's full stops and commas, letters and signs in the width that he wants, and katakana with or
// without its last long vowel.
void spell(Pieces&, const Style&);

// What a button or a position of a switch is called: "Finish" 完了, "Low" 低. Empty for words that keep their
// usual translation.
std::u16string_view labelText(std::string_view lowerWord);

// A helping verb in its sentence: "may" that means "must", as in "you may not".
struct ModalUse
{
    const std::string &said, &meant;
    bool ofNoun = false;  // no pronoun is the subject
    bool ofThing = false; // which intends nothing and needs no leave
    bool isDenied = false;
};
// What is said for it, as on the settings page: "～できる". Empty for what Japanese leaves out.
Text modalWording(const ModalUse&, const Style&);
// Whether "can" is translated as an ability, "must" as a guess, and "could" tells of the past.
bool saysAbility(const std::string& said, const Style&, bool isDenied = false);
bool wantsGuess(const std::string& said, const Style&);
bool tellsOfPast(const Text& wording);
Predicate withModal(Text wording, const Predicate& verb, bool negative);

// What a subordinate clause ends with: "if" is たら behind the past form.
struct Subordination
{
    enum class Form { Plain, Past, Conditional, Te, Attributive } form;
    Text ending;
};
Subordination subordination(const std::string& lemma);

} // namespace translation::ej
