// Puts an analysed English sentence into Japanese order.
//
// A recursive descent over the words: sentence, clause, noun phrase. It takes every word exactly once,
// whatever the sentence looks like: what fits no rule is translated where it stands.
#pragma once

#include "outside/translation_server/ej_wordings.h"
#include "outside/translation_server/english_analysis.h"
#include "outside/translation_server/english_to_japanese.h"

#include <optional>
#include <vector>

namespace translation::ej {

struct NounPhrase
{
    Pieces pieces;
    std::string head; // the lemma of its last noun
    bool pronoun = false, negative = false, person = false, time = false;
    bool counted = false; // "20 days"
    bool empty() const { return pieces.empty(); }
};

// A verb with what hangs on it, before its ending is known.
struct Clause
{
    std::vector<Pieces> front; // what stands before the subject
    std::optional<NounPhrase> subject;
    std::vector<Pieces> times;      // "in May", "yesterday": they stand next to the subject
    std::vector<Pieces> adverbials; // in English order
    Pieces object, complement;
    std::optional<Predicate> predicate;
    int verbWord = NoWord, helperWord = NoWord; // "save" and "can"
    Text verbText;                              // of the verb alone
    bool past = false, negative = false, imperative = false, exists = false, question = false, gerund = false;
    bool quoted = false; // the object is what somebody says or thinks
    bool hasVerb() const { return predicate.has_value(); }
};

enum class Ending { Final, Attributive, Te, Plain, Past, Nominal, Stem };

// What stands behind a number; empty for nouns that take the general つ.
Text counterOf(const std::string& noun);

class Grammar
{
public:
    Grammar(const std::vector<EnglishWord>& words, EnglishKind kind, const Style& style)
        : words(words), kind(kind), style(style)
    {}
    Pieces sentence();

private:
    struct Verb; // what the words of a verb group say

    // Words
    const EnglishWord* peek(std::size_t ahead = 0) const
    {
        return at + ahead < end ? &words[at + ahead] : nullptr;
    }
    bool is(Tag tag, std::size_t ahead = 0) const { return at + ahead < end && words[at + ahead].tag == tag; }
    bool isWord(std::string_view lemma, std::size_t ahead = 0) const
    {
        return at + ahead < end && words[at + ahead].lemma == lemma;
    }
    Pieces plainWord(const EnglishWord&) const; // where it stands, without grammar
    Pieces nounText(const EnglishWord&) const;
    Pieces adjectiveText(const EnglishWord&) const; // before a noun
    Pieces adverbText(const EnglishWord&) const;
    // The text of "no longer" or "never", and that it denies the verb.
    Pieces readAdverb(Clause&);
    Predicate verbOf(const EnglishWord&, bool withObject) const;
    const Choice* choiceOf(const EnglishWord&) const;

    // Noun phrases
    bool beginsNoun(std::size_t ahead = 0) const;
    bool isModifier(std::size_t ahead) const; // an adjective or participle before a noun
    // "about", "more than" before a number; how many words that is.
    std::size_t amountWords(std::size_t ahead) const;
    bool isDay(std::size_t ahead = 0) const; // "today", "next year"
    Text thisDay(std::size_t ahead) const;
    bool isRepeated(std::size_t ahead = 0) const; // "every six months"
    Pieces plainNumber(const EnglishWord&) const;
    NounPhrase nounPhrase(bool takesPrepositions);
    NounPhrase simpleNoun();
    void addModifiers(NounPhrase&, bool takesPrepositions);
    bool addList(NounPhrase&, bool takesPrepositions, bool eachHasOwn);
    Pieces relativeClause();
    bool endsAsSubject(std::size_t from) const;        // a verb follows the next noun phrase
    bool beginsContactClause(const NounPhrase&) const; // "the file you saved"

    // Clauses
    Clause clause(bool withSubject = true);
    void readFront(Clause&);
    void readSubject(Clause&);
    bool asksPerfect() const;
    bool asksPassive() const;
    void readVerb(Clause&);
    void readRest(Clause&, const EnglishWord* verb, bool passive);
    void readCopula(Clause&);
    struct Liking
    {
        std::string_view quality, joint;
        std::u16string_view particle, japanese;
        Predicate::Kind kind;
    };
    const Liking* likingAt() const;
    Text stateAt() const;
    bool isDoneByOthers() const;
    bool isMadeTo(const EnglishWord* verb, const Clause&) const;
    Clause saidBy(const Clause& speaker);
    bool readInfinitive(Clause&, const EnglishWord* verb);
    // `isTime`: set when the phrase tells when something happens.
    Pieces prepositionPhrase(PrepositionUse, const EnglishWord* verb = nullptr, bool* isTime = nullptr);
    void readAdverbial(Clause&, const EnglishWord* verb); // one or several phrases that belong together
    void readState(Clause&, const EnglishWord& verb);     // "make it easier", "remain open"
    Pieces questionPhrase(Clause&);
    Pieces finish(const Clause&, Ending) const;
    Pieces arguments(const Clause&, bool topic) const;
    Text predicateText(const Clause&, Ending) const;
    Pieces verbPieces(const Clause&, const Text&) const;

    // Sentences
    bool speaksToReader() const;
    std::size_t wishLength() const;
    Pieces subordinateClause();
    bool atClauseEnd() const;
    Pieces punctuation(const EnglishWord&) const;

    const std::vector<EnglishWord>& words;
    EnglishKind kind;
    const Style& style;
    std::size_t at = 0, end = words.size();
    int depth = 0;
    bool isToReader = false;
};

} // namespace translation::ej
