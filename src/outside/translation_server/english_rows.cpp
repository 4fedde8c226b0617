/*
 * Corrects the class and form of words by their neighbours, above all in rows, where words joined
 * by commas, "and" or "or" are expected to be of one kind. Small passes go over the same list of
 * words in a fixed order and change it in place, so that a later pass builds on the tags an
 * earlier one has set. Shared helpers find the next member of a row and tell where a state ends.
 * repeatSharedHelpers also puts words in, so an index doesn't hold from one pass to the next.
 */
#include "outside/translation_server/english_rows.h"

#include "outside/translation_server/english_changes.h"
#include "outside/translation_server/english_left_out_words.h"
#include "outside/translation_server/english_participles.h"
#include "outside/translation_server/english_tokens.h"

#include <algorithm>

namespace translation {

namespace {

using Words = std::vector<EnglishWord>;

// Tells whether a state before word i stands alone: "clean and" does, "clean water" doesn't. An
// index beyond the end counts as an end, so callers may ask for i + 1 without a check.
bool endsState(const Words& words, std::size_t i)
{
    return i >= words.size() || words[i].tag == Tag::Punctuation || words[i].tag == Tag::Coordinator ||
           words[i].tag == Tag::Subordinator || words[i].tag == Tag::Preposition || words[i].tag == Tag::To ||
           words[i].tag == Tag::Adverb;
}

bool isState(const EnglishWord& word)
{
    return word.tag == Tag::Adjective || word.tag == Tag::Participle;
}

// How a thing is when something is wrong with it, and the adjective for it; empty for what is done.
std::string faultOf(const EnglishWord& word)
{
    // Goes by the surface, so "bent" is found and "bend" is not. "cut", "rusted" and "discoloured"
    // are answered with another word than their own.
    const std::string surface = asciiLower(word.surface);
    if (surface == "cut")
        return "severed";
    if (surface == "rusted")
        return "rusty";
    if (surface == "discoloured")
        return "discolored";
    const bool isFault = isOneOf(
        surface, {"frayed",  "bent",       "torn",       "worn",    "dented",      "scratched", "chipped",
                  "twisted", "swollen",    "corroded",   "burnt",   "melted",      "warped",    "deformed",
                  "soiled",  "stained",    "punctured",  "tangled", "discolored",  "clogged",   "cracked",
                  "broken",  "worn out",   "blocked",    "frozen",  "jammed",      "pinched",   "injured",
                  "kinked",  "obstructed", "misaligned", "damaged", "contaminated"});
    return isFault ? surface : std::string();
}

// "the chairs stacked", but "the alarm sounded"
bool isOnlyDoneToThings(const EnglishWord& verb)
{
    return !isOneOf(verb.lemma,
                    {"improve", "change",   "open",     "close",   "stop",   "start",   "begin",    "end",
                     "move",    "increase", "decrease", "drop",    "sound",  "develop", "continue", "grow",
                     "return",  "break",    "turn",     "burn",    "spread", "melt",    "freeze",   "dry",
                     "cool",    "leave",    "follow",   "finish",  "fail",   "recover", "respond",  "reply",
                     "escape",  "react",    "double",   "decline", "crash",  "sink",    "shut down"});
}

// The word behind "not", "completely" and the like.
std::size_t behindAdverbs(const Words& words, std::size_t i)
{
    // Stops at the last word even if that is an adverb, so a valid index gives a valid one back.
    while (i + 1 < words.size() && (words[i].tag == Tag::Adverb || words[i].tag == Tag::Not))
        ++i;
    return i;
}

// The word behind the comma or the "and" that lets the row go on; 0 where it ends. Phrases that hang on a
// word of the row may stand between.
std::size_t nextInRow(const Words& words, std::size_t i)
{
    // In "is frayed at one end, bent or torn", counted from 0, it goes from 1 to 6 and then to 8.
    // A member found has an index of at least 2, so 0 is free to mean the end. If the list ends in
    // a comma and "and", the result is its size, so callers have to test for that too.
    for (++i; i + 1 < words.size(); ++i) {
        const bool isJoint = words[i].lemma == "," || words[i].tag == Tag::Coordinator;
        const bool isOwnClause = // "is late, so please come in", "is late, but come in"
            words[i].lemma == "," &&
            (isOneOf(words[i + 1].lemma, {"so", "please", "just"}) ||
             (words[i + 1].lemma == "but" && i + 2 < words.size() && words[i + 2].tag == Tag::Verb &&
              words[i + 2].form == EnglishForm::Base));
        if (isOwnClause)
            return 0;
        if (isJoint) {
            if (words[i].lemma == "," && words[i + 1].tag == Tag::Coordinator)
                ++i;
            return behindAdverbs(words, i + 1);
        }
        // Comes after the test for a joint: a comma is a mark too and would otherwise end the row.
        if (isFinite(words[i]) || words[i].tag == Tag::Punctuation || words[i].tag == Tag::Subordinator ||
            words[i].tag == Tag::Relative)
            return 0;
    }
    return 0;
}

// Whether an "and" or "or" comes before the clause ends, so that commas before it part the words of a row.
bool hasJointAhead(const Words& words, std::size_t i)
{
    // In "frayed, cut or damaged" it goes from "cut" to "or" and says yes. Without such a joint
    // ahead, the comma may just as well part two clauses, and the callers leave the words alone.
    while (i < words.size() && words[i].tag != Tag::Subordinator && words[i].tag != Tag::Relative &&
           (words[i].tag != Tag::Punctuation || words[i].lemma == ",") && words[i].tag != Tag::Coordinator)
        ++i;
    return i < words.size() && words[i].tag == Tag::Coordinator;
}

// "pretended to be pleased and applauded": the second verb goes on with the first.
bool isToldInPast(const Words& words, std::size_t i)
{
    // Goes back from word i to the nearest finite verb. In the example i is "be" and "pretended"
    // is found, so levelStates leaves "applauded" a verb. A mark or a subordinator on the way
    // gives false.
    while (i > 0 && words[i - 1].tag != Tag::Punctuation && words[i - 1].tag != Tag::Subordinator)
        if (--i; isFinite(words[i]))
            return words[i].form == EnglishForm::Past;
    return false;
}

// "were weighed, measured and asked": what was done to them, behind the first comma of a row
bool isDoneInRow(const Words& words, std::size_t first, std::size_t next)
{
    const auto isComma = [](const EnglishWord& word) { return word.lemma == ","; };
    const auto start = words.begin();
    // After "was" or "were" a past form may also go on with the story, as in "was tired and left".
    // A participle in front and a comma between the two speak for a row. The search for the comma
    // begins at the first member, so one comma serves for the later members too.
    return words[first].tag == Tag::Participle &&
           std::any_of(start + static_cast<std::ptrdiff_t>(first), start + static_cast<std::ptrdiff_t>(next),
                       isComma) &&
           (!happensByItself(words[next]) || words[next].lemma == "return") &&
           (isOnlyDoneToThings(words[next]) ||
            isOneOf(words[next].lemma,
                    {"return", "open", "close", "move", "change", "break", "burn", "drop"}));
}

// "is larger, closer to the motorway and …"
void findNearness(Words& words, const Lexicon& lexicon)
{
    // As an adverb "closer" would be stepped over by behindAdverbs, and the row would break at
    // "to". So this has to run before levelStates.
    for (std::size_t i = 1; i + 1 < words.size(); ++i)
        if (words[i].tag == Tag::Adverb && isOneOf(asciiLower(words[i].surface), {"closer", "nearer"}) &&
            words[i + 1].lemma == "to" && (words[i - 1].lemma == "," || words[i - 1].tag == Tag::Coordinator))
            becomesQuality(words[i], "close", EnglishForm::Comparative, lexicon);
}

// "is frayed, cut or damaged", "must be clean, tidy and in good order": no verb or thing among states.
void levelStates(Words& words, const Lexicon& lexicon)
{
    // Starts at a form of "be" with a state behind it and brings the next members into line, until
    // one is no state and can't be made one. In "is frayed, cut or damaged" a "cut" tagged as a
    // verb becomes a participle here, and the second run of findFaults makes it "severed".
    for (std::size_t i = 0; i + 3 < words.size(); ++i) {
        const std::size_t first = behindAdverbs(words, i + 1);
        if (words[i].tag != Tag::Be || !isState(words[first]))
            continue;
        // As participles these two let `isEvent` hold for the words behind them.
        if ((words[first].surface == u"opened" || words[first].surface == u"stolen") &&
            words[first].tag == Tag::Adjective)
            becomesFormOf(words[first], EnglishForm::Participle, Tag::Participle, lexicon);
        for (std::size_t next = nextInRow(words, first); next && next < words.size();
             next = nextInRow(words, next)) {
            EnglishWord& word = words[next];
            if (words[next - 1].lemma == "," && !hasJointAhead(words, next))
                break;
            // In "is old and needs repair" an object follows "needs", so it is no state. A time
            // such as "the same day" is no object and doesn't end the row.
            const bool isThen = // "picked by hand and sold the same day"
                next + 2 < words.size() && (isOneOf(words[next + 1].lemma, {"every", "each"}) ||
                                            (words[next + 1].lemma == "the" &&
                                             isOneOf(words[next + 2].lemma, {"same", "next", "following"})));
            if (!endsState(words, next + 1) && !isThen)
                break;
            const std::string surface = asciiLower(word.surface);
            // Behind "opened", a deed, the adjective "returned" is taken for a deed too. Behind
            // "broken", a fault, an adjective such as "bent" goes on telling how the thing is.
            // "dated" counts as a deed whatever comes first.
            const bool isEvent = // "was opened and returned", "must be dated and signed"
                word.tag == Tag::Adjective && (surface == "dated" || (words[first].tag == Tag::Participle &&
                                                                      faultOf(words[first]).empty()));
            if (isEvent && becomesFormOf(word, EnglishForm::Participle, Tag::Participle, lexicon))
                continue;
            if (surface == "missing" && word.tag != Tag::Adjective)
                becomesQuality(word, surface, EnglishForm::Base, lexicon);
            else if (word.tag == Tag::Verb && canBeParticiple(word) && !isToldInPast(words, i) &&
                     (words[i].form != EnglishForm::Past || isDoneInRow(words, first, next)))
                becomesParticiple(word);
            else if (word.tag == Tag::Noun && words[first].tag == Tag::Participle && surface == "lent")
                becomesFormOf(word, EnglishForm::Participle, Tag::Participle, lexicon); // not the fast
            else if (word.tag == Tag::Noun && word.form == EnglishForm::Base &&
                     words[first].tag == Tag::Adjective && words[next - 1].tag != Tag::Adjective)
                becomesQuality(word, surface, EnglishForm::Base, lexicon);
            if (!isState(word))
                break;
        }
    }
}

// "that he had repaired the roof, painted the doors and left", "after you have filled it, closed it and …"
void levelPerfects(Words& words)
{
    // Set by the first subordinator or relative and kept to the end. Outside such a clause, as in
    // "He had repaired the roof and left", the second verb may tell a new step, so it stays as it
    // is.
    bool isInside = false;
    for (std::size_t i = 0; i + 3 < words.size(); ++i) {
        isInside = isInside || words[i].tag == Tag::Subordinator || words[i].tag == Tag::Relative;
        const std::size_t first = behindAdverbs(words, i + 1);
        if (!isInside || words[i].tag != Tag::Have || words[first].tag != Tag::Participle ||
            words[first].lemma == "be")
            continue;
        // In "that he had repaired the roof, painted the doors and left", counted from 0, this
        // goes from 3 to 7 and 11. The comma before 7 counts because "and" is ahead at 10.
        for (std::size_t next = nextInRow(words, first);
             next && next < words.size() && canBeParticiple(words[next]) &&
             (words[next - 1].lemma != "," || hasJointAhead(words, next));
             next = nextInRow(words, next)) {
            if (!isPastForm(words[next]))
                break;
            becomesParticiple(words[next]);
        }
    }
}

// "keep the premises clean, tidy and dry"
void levelResults(Words& words, const Lexicon& lexicon)
{
    // Here i is "tidy". Before "clean" must stand the thing that is kept so, a noun or pronoun;
    // behind an article, "clean" would belong to a noun still to come. A noun or an article after
    // the "and" speaks for a list of things.
    for (std::size_t i = 2; i + 2 < words.size(); ++i)
        if (words[i - 2].tag == Tag::Adjective && words[i - 1].lemma == "," && words[i].tag == Tag::Noun &&
            words[i].form == EnglishForm::Base && words[i + 1].tag == Tag::Coordinator &&
            words[i + 2].tag != Tag::Noun && words[i + 2].tag != Tag::Determiner &&
            (i < 3 || words[i - 3].tag == Tag::Noun || words[i - 3].tag == Tag::Pronoun))
            becomesQuality(words[i], asciiLower(words[i].surface), EnglishForm::Base, lexicon);
}

// "if the mast is bent": how it is, unless somebody does it
void findFaults(Words& words, const Lexicon& lexicon)
{
    // "was bent" may tell what somebody did, so past forms are left out, as is "being bent".
    for (std::size_t i = 0; i + 1 < words.size(); ++i) {
        if (words[i].tag != Tag::Be || words[i].form == EnglishForm::Past ||
            words[i].form == EnglishForm::Ing)
            continue;
        // Goes back over "not" and adverbs, so that the modal is also found in "must not be bent".
        std::size_t helper = i;
        while (helper > 0 && (words[helper - 1].tag == Tag::Not || words[helper - 1].tag == Tag::Adverb))
            --helper;
        const bool isHelped = // "must not be bent" forbids the deed
            helper > 0 && (words[helper - 1].tag == Tag::Modal || words[helper - 1].tag == Tag::Have);
        for (std::size_t at = behindAdverbs(words, i + 1); at && at < words.size() && !isHelped;
             at = nextInRow(words, at)) {
            const bool isDone =
                at + 1 < words.size() && (words[at + 1].lemma == "by" || words[at + 1].tag == Tag::To ||
                                          words[at + 1].lemma == "into");
            if (const std::string fault = faultOf(words[at]);
                words[at].tag == Tag::Participle && !fault.empty() && !isDone)
                becomesQuality(words[at], fault, EnglishForm::Base, lexicon);
            if (!isState(words[at]))
                break;
        }
    }
}

// "could be tested and the filters replaced", "are removed and the stems cut": what both share is said once.
void repeatSharedHelpers(Words& words)
{
    // In "the pump could be tested and the filters replaced" i is 3, `joint` 5 and `done` 8.
    // "could be" is copied in front of "replaced", which moves to 10. In the second example "are"
    // alone is copied. The loop may come to the copied "be" later, so a third part can take the
    // helpers from there.
    for (std::size_t i = 1; i + 4 < words.size(); ++i) {
        const bool isNow = words[i - 1].tag == Tag::Modal || words[i].form != EnglishForm::Past;
        if (words[i].tag != Tag::Be || words[behindAdverbs(words, i + 1)].tag != Tag::Participle)
            continue;
        std::size_t joint = i + 2;
        while (joint < words.size() && words[joint].tag != Tag::Coordinator && !isFinite(words[joint]) &&
               words[joint].tag != Tag::Punctuation && words[joint].tag != Tag::Subordinator)
            ++joint;
        std::size_t done = joint + 1;
        while (done < words.size() && (words[done].tag == Tag::Determiner || words[done].tag == Tag::Noun ||
                                       words[done].tag == Tag::Adjective))
            ++done;
        // Keeps out verbs that have a subject of their own. A person in front may be the one who
        // acts, and an object behind the verb shows that somebody does. After "was" or "were" the
        // verb must also pass isOnlyDoneToThings, so "the alarm sounded" stays.
        const bool isShared =
            joint < words.size() && words[joint].tag == Tag::Coordinator && done > joint + 1 &&
            done < words.size() && words[joint + 1].tag == Tag::Determiner && !words[done - 1].isPerson &&
            canBeParticiple(words[done]) && (words[done].tag == Tag::Participle || isPastForm(words[done])) &&
            !happensByItself(words[done]) && (isNow || isOnlyDoneToThings(words[done])) &&
            (endsState(words, done + 1) && words[done + 1].tag != Tag::Adverb);
        if (!isShared)
            continue;
        // Has to come before the insertion, after which `done` is the index of the first helper.
        // The helpers are copied out because a vector can't insert a range of its own elements.
        becomesParticiple(words[done]);
        const std::size_t first = words[i - 1].tag == Tag::Modal ? i - 1 : i;
        const Words helpers(words.begin() + static_cast<std::ptrdiff_t>(first),
                            words.begin() + static_cast<std::ptrdiff_t>(i) + 1);
        words.insert(words.begin() + static_cast<std::ptrdiff_t>(done), helpers.begin(), helpers.end());
    }
}

// "lowering the limit, widening the pavement and planting trees": no planting that trees have
void levelDeeds(Words& words, const Lexicon& lexicon)
{
    // Two deeds in -ing must come before the noun. In "by lowering the limit, widening the
    // pavement and planting trees" the steps go 1, 5, 9, and "trees" behind "planting" is taken
    // for its object.
    for (std::size_t i = 1; i + 4 < words.size(); ++i) {
        if (words[i].tag != Tag::Ing || words[i - 1].tag == Tag::Determiner)
            continue;
        const std::size_t second = nextInRow(words, i), third = second ? nextInRow(words, second) : 0;
        if (third && third + 1 < words.size() && words[second].tag == Tag::Ing &&
            words[third].tag == Tag::Noun && words[third].surface.ends_with(u"ing") &&
            words[third + 1].tag == Tag::Noun)
            becomesFormOf(words[third], EnglishForm::Ing, Tag::Ing, lexicon);
    }
}

// "has no money and lives in a tent": no lives that he has
void findLiving(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 3; i + 1 < words.size(); ++i)
        if (words[i].surface == u"lives" && words[i].tag == Tag::Noun &&
            words[i - 1].tag == Tag::Coordinator &&
            isOneOf(words[i + 1].lemma,
                    {"in", "with", "at", "near", "on", "alone", "there", "here", "next to"}))
            becomesFormOf(words[i], EnglishForm::S, Tag::Verb, lexicon);
}

// "The firm designs, builds and repairs boats": no firm designs
void findFirstOfVerbs(Words& words, const Lexicon& lexicon)
{
    // The places are fixed, so this holds just for a sentence that begins in this way. The change
    // of word 2 is the last test, so it is tried once the others have passed.
    if (words.size() < 7 || words[0].tag != Tag::Determiner || words[2].tag != Tag::Noun ||
        words[2].form != EnglishForm::S || words[3].lemma != "," || words[4].tag != Tag::Verb ||
        words[4].form != EnglishForm::S || words[5].tag != Tag::Coordinator ||
        !becomesFormOf(words[2], EnglishForm::S, Tag::Verb, lexicon))
        return;
    // With "designs" a verb, the word before it is the subject, so "firm" can't stay an adjective.
    if (words[1].tag == Tag::Adjective)
        becomes(words[1], Tag::Noun, WordClass::Noun, lexicon);
}

// "does not light up, flickers or changes colour"
void findVerbsBeforeVerbs(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 2; i + 2 < words.size(); ++i) {
        // Steps over the object: in this example i is 3 and `joint` goes past "trees" to 5. The
        // verb "looks" at 6 shows that "plants" is one too.
        std::size_t joint = i + 1; // "designs gardens, plants trees and looks after parks"
        while (joint + 1 < words.size() &&
               (words[joint].tag == Tag::Noun || words[joint].tag == Tag::Adjective))
            ++joint;
        if (words[i].tag == Tag::Noun && words[i].form == EnglishForm::S && words[i - 1].lemma == "," &&
            words[joint].tag == Tag::Coordinator && words[joint + 1].tag == Tag::Verb &&
            words[joint + 1].form == EnglishForm::S)
            becomesFormOf(words[i], EnglishForm::S, Tag::Verb, lexicon);
    }
}

// "that the doors close, the heating works and the taps do not drip", "until the beeping stops"
void findVerbsOfClauses(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 3; i + 1 < words.size(); ++i) {
        if (words[i].tag != Tag::Noun || words[i].form != EnglishForm::S ||
            words[i - 2].tag != Tag::Determiner)
            continue;
        // In the first example i is 7, with the comma at 4, the article at 5, "and" at 8 and a new
        // clause from 9. Without a subordinator before it, "the heating works" might be one more
        // thing in a list.
        const bool isBetween =
            words[i - 1].tag == Tag::Noun && words[i - 3].lemma == "," &&
            words[i + 1].tag == Tag::Coordinator && beginsClause(words, i + 2) &&
            std::any_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(i),
                        [](const EnglishWord& word) { return word.tag == Tag::Subordinator; });
        const bool isEnd = (words[i - 1].tag == Tag::Ing || words[i - 1].tag == Tag::Noun) &&
                           endsState(words, i + 1) && isOneOf(words[i].lemma, {"stop"}) &&
                           words[i - 1].surface.ends_with(u"ing");
        // The word in front is now the subject, so "beeping" becomes a noun, but not if "stops"
        // couldn't be made a verb.
        if ((isBetween || isEnd) && becomesFormOf(words[i], EnglishForm::S, Tag::Verb, lexicon) &&
            words[i - 1].tag == Tag::Ing)
            becomes(words[i - 1], Tag::Noun, WordClass::Noun, lexicon);
    }
}

// "keep the terms secret": how they are kept
void findKeptStates(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 2; i + 1 < words.size(); ++i) {
        const bool isKept = words[i].tag == Tag::Noun && words[i - 1].tag == Tag::Noun &&
                            isOneOf(words[i].lemma, {"secret", "private", "level", "upright", "constant",
                                                     "cool", "flat", "intact", "warm", "dry", "clean"}) &&
                            endsState(words, i + 1);
        const auto isKeeping = [](const EnglishWord& word) {
            return word.tag == Tag::Verb && isOneOf(word.lemma, {"keep", "make", "leave", "hold"});
        };
        // The verb may stand far ahead, as in "Keep the terms of the contract secret", so the
        // whole front is searched. Without one, "trade secret" stays two nouns.
        if (isKept && std::any_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(i), isKeeping))
            becomesQuality(words[i], words[i].lemma, EnglishForm::Base, lexicon);
    }
}

// "Remove the packaging, check that nothing is missing and …": no check among orders
void findOrdersInRows(Words& words, const Lexicon& lexicon)
{
    // The sentence itself must begin with an order; that is the ground for taking a noun further
    // on for one. An empty list or "please" alone ends here.
    const std::size_t first = !words.empty() && words[0].lemma == "please" ? 1 : 0;
    if (first >= words.size() || words[first].tag != Tag::Verb || words[first].form != EnglishForm::Base)
        return;
    for (std::size_t i = first + 2; i + 2 < words.size(); ++i) {
        const EnglishWord& next = words[i + 1];
        const bool hasObject = next.tag == Tag::Determiner || next.tag == Tag::Pronoun ||
                               next.lemma == "that" || next.lemma == "whether";
        if ((words[i - 1].lemma != "," && words[i - 1].tag != Tag::Coordinator) ||
            words[i].tag != Tag::Noun || words[i].form != EnglishForm::Base || !hasObject ||
            !becomesVerb(words[i], lexicon))
            continue;
        // With "check" a verb, "that" no longer hangs on a noun but begins what is checked.
        // findVerbsOfClauses looks for a subordinator, so it has to run after this.
        if (next.lemma == "that" && next.tag == Tag::Relative)
            words[i + 1].tag = Tag::Subordinator;
    }
}

// "when you cough or sneeze", "when the phone rings or beeps": no sneeze that one coughs
void levelVerbs(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 2 < words.size(); ++i) {
        EnglishWord& next = words[i + 1];
        if (words[i - 1].tag != Tag::Verb || words[i].tag != Tag::Coordinator || next.tag != Tag::Noun ||
            !endsState(words, i + 2) || words[i - 1].lemma.find(' ') != std::string::npos)
            continue;
        const EnglishForm form = words[i - 1].form;
        const bool isPlural = next.form == EnglishForm::S;
        // The endings have to agree: "cough or sneeze" has no -s, "rings or beeps" has it twice.
        // Behind a past verb a noun without -s is tried as a past form. Other pairs stay as they
        // are.
        if (form == EnglishForm::Base && !isPlural)
            becomesVerb(next, lexicon);
        else if (form == EnglishForm::S ? isPlural : form == EnglishForm::Past && !isPlural)
            becomesFormOf(next, form, Tag::Verb, lexicon);
    }
}

// "said it would close 40 stores and cut 600 jobs": it hasn't cut them yet
void levelBareVerbs(Words& words)
{
    for (std::size_t i = 3; i + 1 < words.size(); ++i) {
        if (words[i].tag != Tag::Verb || words[i].form != EnglishForm::Past ||
            inflect(words[i].lemma, WordClass::Verb, EnglishForm::Past) != words[i].lemma ||
            words[i - 1].tag != Tag::Coordinator)
            continue;
        // In the example, counted from "said" as 0, i is 7. The search goes from "and" at 6 back
        // to "close" at 3, a base form with "would" before it, so "cut" becomes a base form too.
        // After "closed 40 stores" the verb found is past, and nothing changes.
        std::size_t verb = i - 1;
        while (verb > 0 && !isFinite(words[verb]) && words[verb].tag != Tag::Punctuation)
            --verb;
        if (verb > 0 && words[verb].form == EnglishForm::Base &&
            (words[verb - 1].tag == Tag::Modal || words[verb - 1].tag == Tag::To))
            words[i].form = EnglishForm::Base;
    }
}

// "Remove all packaging, including the foam pads under the tray": things, and nothing that foam does
void findThingsIncluded(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 2 < words.size(); ++i) {
        if (!isOneOf(words[i].lemma, {"including", "excluding", "such as", "except", "except for"}) ||
            words[i].tag != Tag::Preposition)
            continue;
        // In the example "pads" at 7 follows the noun "foam" and no verb comes after it, so it
        // becomes a thing. The comma before "including" is needed: in "Everything except the lamp
        // works" the verb is that of the sentence.
        for (std::size_t next = i + 2;
             next < words.size() && words[next].tag != Tag::Punctuation && words[next].tag != Tag::Relative &&
             words[next].tag != Tag::Subordinator && words[next].tag != Tag::Pronoun;
             ++next)
            if (words[next].tag == Tag::Verb && words[next].form == EnglishForm::S &&
                words[next - 1].tag == Tag::Noun && words[next - 1].form == EnglishForm::Base &&
                !hasVerbBeforeMark(words, next + 1) && words[i - 1].lemma == ",")
                becomesThings(words[next], lexicon);
    }
}

} // namespace

// The order matters. Nouns become verbs before the rows of states are gone through, because
// nextInRow ends a row at a finite verb. findVerbsBeforeVerbs comes before findFirstOfVerbs, which
// needs a verb behind the comma: in "The firm designs, builds and repairs boats", "builds" may
// have to become one first.
void reviewRows(Words& words, const Lexicon& lexicon)
{
    levelVerbs(words, lexicon);
    findOrdersInRows(words, lexicon);
    findKeptStates(words, lexicon);
    levelDeeds(words, lexicon);
    findLiving(words, lexicon);
    findVerbsBeforeVerbs(words, lexicon);
    findFirstOfVerbs(words, lexicon);
    findVerbsOfClauses(words, lexicon);
    findNearness(words, lexicon);
    findFaults(words, lexicon);
    levelStates(words, lexicon);
    findFaults(words, lexicon); // also what stood for a verb among them
    levelPerfects(words);
    levelResults(words, lexicon);
    repeatSharedHelpers(words);
    findThingsIncluded(words, lexicon);
    levelBareVerbs(words);
    repeatSharedVerbs(words);
}

} // namespace translation
