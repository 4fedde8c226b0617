// Puts the words of a Japanese sentence into English order.
//
// Japanese says everything about a verb before the verb. So this goes through the words once, keeps what it
// meets, and makes a clause of it all when the verb comes. A clause before a noun describes that noun.
#pragma once

#include "outside/translation_server/english_forms.h"
#include "outside/translation_server/je_words.h"

#include <optional>

namespace translation::je {

// English words with blanks between them.
class English
{
public:
    English() = default;
    English(Text text, int word = NoWord) { say(std::move(text), word); }
    English& say(Text text, int word = NoWord);
    English& say(const English& other);
    bool empty() const { return pieces.empty(); }
    Pieces pieces;
};

struct Nominal
{
    English before, core, behind; // "new" "file" "of the folder"
    std::string particle;
    int particleWord = NoWord;
    const JapaneseWord* head = nullptr;
    bool determined = false, plural = false, adjective = false, time = false, bare = false, asks = false,
         yours = false;
    English pronounOwner; // "my" for 私
};

enum class Person { First, Third, Plural };
enum class ClauseForm { Finite, Infinitive, Gerund, Relative, Imperative };

class Grammar
{
public:
    Grammar(const std::vector<JapaneseWord>& words, const JapaneseKind& kind, const Style& style)
        : words(words), kind(kind), style(style)
    {}
    Pieces sentence();

private:
    const JapaneseWord* peek(std::size_t ahead = 0) const
    {
        return at + ahead < words.size() ? &words[at + ahead] : nullptr;
    }
    bool isParticle(std::string_view base, std::size_t ahead = 0) const
    {
        return peek(ahead) && peek(ahead)->part == Part::Particle && peek(ahead)->base == base;
    }
    bool beginsNoun(std::size_t ahead) const;

    void readNominal();
    void joinNext(const Nominal& first, Text joint, int word);
    bool readTime(Nominal&);
    bool readOrdinal(Nominal&);
    bool readRemark(Nominal&);
    void readPredicate();
    bool readFormalNoun(const JapaneseWord& predicate);
    bool readThanks(const JapaneseWord& predicate);
    Text pronounFor(const Nominal&) const;
    void readSymbol();
    bool isYet(const JapaneseWord& adverb) const;
    std::string readParticle(int& word);

    English textOf(const JapaneseWord&) const;
    std::string lemmaOf(const JapaneseWord&) const;
    English whole(const Nominal&, bool indefinite = false) const;
    English article(const Nominal&, bool indefinite) const;
    English clause(const JapaneseWord& predicate, ClauseForm);
    bool describesSubject() const;
    bool denyWithNoun(std::vector<Nominal>& parts, std::string_view verb) const;
    English complementOf(const JapaneseWord& predicate, std::vector<Nominal>& parts);
    English verbPhrase(const JapaneseWord& predicate, Ending, Person, ClauseForm,
                       const English& complement) const;
    English asked(const English& subject, const English& verbs) const;
    English askedFor(std::vector<Nominal>& parts);
    English asObject(const Nominal&, bool indefinite = false) const;
    bool countBefore(const Nominal& number, const Text& digits);
    Person personOf(const Nominal&) const;
    Text prepositionFor(const Nominal&, const std::string& verb, bool hasObject) const;
    void close(English text); // a clause is complete

    const std::vector<JapaneseWord>& words;
    const JapaneseKind& kind;
    const Style& style;
    std::size_t at = 0;

    std::vector<Nominal> arguments; // of the verb to come
    std::vector<English> adverbs;
    English modifier, details; // of the noun to come: "new", "that I bought"
    bool determinedNext = false, pluralNext = false;
    Text speaker;           // "he", for what he says of himself
    Text lastSubject;       // "he", who also does what follows: 彼は起きて、走る
    English text;           // what is complete
    bool asksNow = false;   // the sentence is a question
    bool isOnly = false;    // しか: the verb to come denies everything else
    bool asksNext = false;  // どの: the noun to come is what is asked for
    English questionWord;   // "why", "how": what the clause to come asks for
    bool saysYet = false;   // まだ, and the verb denies
    bool feelsFree = false; // お気軽に
    bool isInside = false;  // a question within a sentence: "where he lives"
    Text owner = u"my";     // of the mother that nobody is named for
};

} // namespace translation::je
