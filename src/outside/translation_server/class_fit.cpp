/*
 * Judges whether a word can take another word class at its place in the sentence. The words are
 * put in source order, and the classes of the two words before, the word itself and the one after
 * are kept as a small snapshot. An unchanged class or an unknown place is accepted at once;
 * otherwise the English or the Japanese rules decide from that snapshot alone.
 */
#include "outside/translation_server/class_fit.h"

#include <algorithm>

namespace translation {

namespace {

bool isNoun(WordClass wordClass)
{
    return wordClass == WordClass::Noun || wordClass == WordClass::ProperNoun;
}

bool isQuality(WordClass wordClass)
{
    return wordClass == WordClass::Adjective || wordClass == WordClass::AdjectivalNoun;
}

// What stands around a word. WordClass::None: nothing.
struct Neighbours
{
    Neighbours(Range place, const std::vector<Word>& words)
    {
        std::vector<const Word*> inOrder;
        // Words without a source have no position to sort by, and front() on their empty list
        // would be undefined, so they are left out before the sort.
        for (const Word& word : words)
            if (!word.source.empty())
                inOrder.push_back(&word);
        std::ranges::sort(inOrder, {}, [](const Word* word) { return word->source.front().start; });
        // The place must equal the first source range of a word; a range that merely overlaps it,
        // or matches a later one, is not found.
        const auto here =
            std::ranges::find(inOrder, place, [](const Word* word) { return word->source.front(); });
        isKnown = here != inOrder.end();
        // Reads isKnown, which therefore has to be set first. Past either end of the sentence, or
        // for an unknown place, the class is None.
        const auto classAt = [&](std::ptrdiff_t offset) {
            const std::ptrdiff_t at = here - inOrder.begin() + offset;
            const bool exists = isKnown && at >= 0 && at < std::ssize(inOrder);
            return exists ? inOrder[static_cast<std::size_t>(at)]->wordClass : WordClass::None;
        };
        beforePrevious = classAt(-2);
        previous = classAt(-1);
        own = classAt(0);
        next = classAt(1);
    }

    bool isKnown;
    WordClass beforePrevious, previous, own, next;

    bool follows(std::initializer_list<WordClass> classes) const
    {
        return std::ranges::find(classes, previous) != classes.end();
    }
    bool precedes(std::initializer_list<WordClass> classes) const
    {
        return std::ranges::find(classes, next) != classes.end();
    }
};

using enum WordClass;

bool fitsAsEnglishNoun(const Neighbours& around)
{
    // Needs two words back: in "envelopes and stamps" the coordinator alone would not tell whether
    // nouns or verbs are being joined.
    const bool isListed = around.previous == Coordinator && isNoun(around.beforePrevious);
    switch (around.own) {
    case Adjective: // "private trips", "half of them", "the poor"
        return isNoun(around.next) ||
               (around.next == Preposition && !around.follows({Auxiliary, Adverb, Verb})) ||
               (around.previous == Determiner && !around.precedes({Adjective, Number})) ||
               (around.previous == Auxiliary && around.next == None); // "The answer is right"
    case Verb: // "my cooking", "envelopes and stamps", "The test reports are late", "Swimming is allowed"
        // After a preposition a verb passes as a noun only without an object of its own: "by
        // cooking" does, "by cooking rice" does not.
        return around.follows({Determiner, Adjective, Number}) || isListed ||
               (around.previous == Preposition && !isNoun(around.next) &&
                !around.precedes({Determiner, Adjective, Number, Pronoun})) ||
               ((isNoun(around.previous) || around.previous == None) && around.precedes({Auxiliary, Verb}));
    default: // "my back"
        return around.follows({Determiner, Adjective, Preposition, Number}) || isListed;
    }
}

bool fitsAsEnglishVerb(const Neighbours& around, bool isInflected)
{
    // An inflected adjective is accepted before the neighbours are asked, because the determiner
    // in front of "supplied" would otherwise rule the verb out.
    const bool isParticiple = isQuality(around.own) && isInflected; // "the supplied wrench"
    return isParticiple ||
           (!around.follows({Determiner, Adjective, Preposition, Number, Verb, Adverb}) &&
            !around.precedes({Auxiliary, Verb}) && !(isQuality(around.own) && isNoun(around.next)));
}

bool fitsAsEnglishAdjective(const Neighbours& around)
{
    if (around.own == Adverb) // "objects closer than that"
        return isNoun(around.next) ||
               (isNoun(around.previous) && around.precedes({Preposition, Conjunction}));
    return isNoun(around.next) || (isNoun(around.own) && around.previous == Auxiliary);
}

bool fitsAsEnglishAdverb(const Neighbours& around)
{
    // "drive safe" fits, but in "drive safe cars" the noun behind claims the word as its
    // adjective.
    const bool canFollow = around.previous == Verb || isNoun(around.previous); // "drive safe", "go home"
    return canFollow && (isQuality(around.own) || isNoun(around.own)) && !isNoun(around.next) &&
           !around.precedes({Number, Auxiliary, Verb});
}

bool fitsInEnglish(WordClass wanted, const Neighbours& around, bool isInflected)
{
    // Pronouns are settled here, so the rules below never see one as the word itself.
    if (around.own == Pronoun) // "this", but never "I"
        return wanted == Determiner || (wanted == Adjective && isNoun(around.next));
    // Classes without a case, such as Preposition, fit only where the word already had them, which
    // fitsAsClass has accepted before.
    switch (wanted) {
    case Noun:
    case ProperNoun:
        return isNoun(around.own) || fitsAsEnglishNoun(around);
    case Verb:
        return fitsAsEnglishVerb(around, isInflected);
    case Adjective:
    case AdjectivalNoun:
        return fitsAsEnglishAdjective(around);
    case Adverb:
        return fitsAsEnglishAdverb(around);
    case Interjection:
        return around.previous == None;
    default:
        return false;
    }
}

// A particle tells what its noun does, and nothing else can do that.
bool fitsInJapanese(WordClass wanted, const Neighbours& around, bool isInflected)
{
    // A particle behind the word is enough for a noun, whatever the word was before, and it
    // excludes adverbs, interjections and conjunctions.
    const bool hasParticle = around.next == Particle;
    switch (wanted) {
    case Noun:
    case ProperNoun:
    case Pronoun:
        return isNoun(around.own) || around.own == Pronoun || hasParticle;
    case Adjective:
    case AdjectivalNoun:
        // A noun directly before another noun can give way to an adjective, since it already
        // stands where a describing word would.
        return isQuality(around.own) || (isNoun(around.own) && isNoun(around.next));
    case Adverb:
        return !hasParticle && !isInflected && around.own != Verb;
    case Verb:
        return around.own == Auxiliary;
    case Interjection:
    case Conjunction:
        // These two are accepted only as the first word, where nothing stands in front.
        return around.previous == None && !hasParticle;
    default:
        return false;
    }
}

} // namespace

bool fitsAsClass(WordClass wanted, Range place, const std::vector<Word>& words, bool isInflected,
                 bool english)
{
    const Neighbours around(place, words);
    // The order matters: with an unknown place the neighbours are all None and would say nothing
    // about the word, so the rules must not be asked.
    return !around.isKnown || around.own == wanted ||
           (english ? fitsInEnglish(wanted, around, isInflected)
                    : fitsInJapanese(wanted, around, isInflected));
}

} // namespace translation
