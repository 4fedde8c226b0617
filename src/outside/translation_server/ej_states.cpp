// What somebody or something is by the preposition behind "be": above plan, without power.
#include "outside/translation_server/ej_grammar.h"

#include "outside/translation_server/ej_word_lists.h"

#include <utility>

namespace translation::ej {

// "was slightly above plan": 計画をわずかに上回った
bool Grammar::readAgainstFigure(Clause& read)
{
    const bool isAbove = isWord("above");
    // Persons are refused, since the verbs used below suit a figure that passes another.
    if (!(isAbove || isWord("below")) || !read.subject || read.subject->person)
        return false;
    // Finds the last noun of the phrase without moving at. In "above the annual sales target" it
    // stops at 4, on "target".
    std::size_t noun = 1;
    while (is(Tag::Determiner, noun) || is(Tag::Possessive, noun) || is(Tag::Adjective, noun) ||
           (is(Tag::Noun, noun) && is(Tag::Noun, noun + 1)))
        ++noun;
    if (isWord("zero", 1)) {
        at += 2;
        read.predicate = Predicate(isAbove ? u"0度以上" : u"氷点下", Predicate::Kind::Copula);
        return true;
    }
    // Only a noun that can serve as a measure makes this a comparison; "above the door" stays a
    // place.
    if (!is(Tag::Noun, noun) ||
        !isOneOf(lastWord(words[at + noun].lemma),
                 {"plan", "target", "expectation", "average", "forecast", "budget", "estimate", "normal",
                  "goal", "inflation", "minimum", "maximum", "limit", "capacity"}))
        return false;
    read.verbWord = words[at++].number;
    // Put in front of the adverbials already read, so that 計画を comes before わずかに.
    read.adverbials.insert(read.adverbials.begin(), nounPhrase(true).pieces.add(u"を"));
    const Predicate passes = isAbove ? Predicate::of(u"上回る", "v5r") : Predicate::of(u"下回る", "v5r");
    // A present state needs the progressive, 上回っている; for the past the plain verb is enough.
    read.predicate = read.past ? passes : passes.progressive();
    return true;
}

// "was without power": 電気がなかった
bool Grammar::readLack(Clause& read)
{
    // The method makes the clause negative itself, so one that is negative already is refused:
    // "not without power" would lose one of its two negatives.
    if (!isWord("without") || !beginsNoun(1) || !read.subject || read.negative)
        return false;
    const int without = words[at++].number;
    read.adverbials.push_back(nounPhrase(true).pieces.add(u"が"));
    // "Without" becomes a negated ある, with the missing thing marked by が. ある has the irregular
    // negative ない, so the predicate is given its own kind.
    read.predicate = Predicate(u"ある", Predicate::Kind::Aru);
    read.verbWord = without;
    read.negative = true;
    return true;
}

} // namespace translation::ej
