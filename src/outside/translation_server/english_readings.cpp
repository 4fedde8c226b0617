/*
 * Corrects the word classes in a tagged English sentence where the neighbouring words show that
 * another reading fits. reviewReadings runs small passes in a fixed order over one shared vector,
 * and a pass sees what the passes before it have changed. They compare tags, lemmas and surfaces
 * around a word and then rewrite it in place. Many rely on isFinite or endsPhrase: whether a
 * clause has its verb already and whether a phrase goes on decide between noun, verb and adverb.
 * splitAskedVerb is the one pass that makes the sentence longer.
 */
#include "outside/translation_server/english_readings.h"

#include "outside/translation_server/ej_numbers.h"
#include "outside/translation_server/english_changes.h"
#include "outside/translation_server/english_tokens.h"

#include <algorithm>

namespace translation {

namespace {

using Words = std::vector<EnglishWord>;

// An index behind the last word counts as an end, so callers may pass i + 1 without a check of
// their own. A determiner or an infinitive "to" does not end a phrase here.
bool endsPhrase(const Words& words, std::size_t i)
{
    return i >= words.size() || words[i].tag == Tag::Punctuation || words[i].tag == Tag::Coordinator ||
           words[i].tag == Tag::Subordinator || words[i].tag == Tag::Preposition;
}

// "brought the dog back to its owner", "on my way back to the office": the way, and no part of the body
void findWaysBack(Words& words, const Lexicon& lexicon)
{
    // In "on my way back to the office" the word before "back" is the noun "way" and "to" ends the
    // phrase, so "back" becomes an adverb. In "my back hurts" a determiner stands before it and
    // the noun stays. The search starts at the third word, since "back" needs a thing before it
    // and something before that.
    for (std::size_t i = 2; i < words.size(); ++i)
        if (words[i].surface == u"back" && words[i].tag == Tag::Noun &&
            (words[i - 1].tag == Tag::Noun || words[i - 1].tag == Tag::Pronoun) && endsPhrase(words, i + 1))
            becomes(words[i], Tag::Adverb, WordClass::Adverb, lexicon);
}

// "That movie makes me cry": the one spoken of, and no clause. "How much is this going to cost?": this thing
void findShownThings(Words& words, const Lexicon& lexicon)
{
    // The noun has to be in its base form: "That dogs bark is known" keeps its clause, because
    // "dogs" is a plural. Here only the tag changes, while lemma and choices stay as they were.
    if (words.size() > 2 && words[0].lemma == "that" && words[0].tag == Tag::Subordinator &&
        words[1].tag == Tag::Noun && words[1].form == EnglishForm::Base)
        words[0].tag = Tag::Determiner;
    // "this" has to stand between a form of "be" and "going". As a determiner it would take
    // "going" for the thing it points at, and the question would lose its subject.
    for (std::size_t i = 1; i + 1 < words.size(); ++i)
        if (isOneOf(words[i].lemma, {"this", "that"}) && words[i].tag == Tag::Determiner &&
            words[i - 1].tag == Tag::Be && words[i + 1].surface == u"going")
            becomes(words[i], Tag::Pronoun, WordClass::Pronoun, lexicon);
}

// "is going to cost a lot": what it will do, no way to go
void findComingDeeds(Words& words, const Lexicon& lexicon)
{
    // The list of verbs is closed because "going to" with a noun is often a real way, as in "going
    // to school". becomesVerb comes last in the condition, so "to" is marked as an infinitive only
    // after the noun has been accepted as a verb.
    for (std::size_t i = 2; i < words.size(); ++i)
        if (words[i - 2].surface == u"going" && words[i - 1].lemma == "to" && words[i].tag == Tag::Noun &&
            words[i].form == EnglishForm::Base &&
            isOneOf(words[i].lemma,
                    {"cost",   "rain", "snow",  "hurt",  "help", "change", "love", "need",  "miss",
                     "fall",   "win",  "quit",  "call",  "try",  "visit",  "move", "stop",  "stay",
                     "matter", "rent", "paint", "dress", "cook", "fight",  "end",  "answer"}) &&
            becomesVerb(words[i], lexicon))
            words[i - 1].tag = Tag::To;
}

// "left the milk out overnight": all night long
void findNightsLong(Words& words, const Lexicon& lexicon)
{
    // With a noun behind it, as in "an overnight train", the phrase does not end and the adjective
    // stays. Behind "be" it stays as well, since there it says what something is like.
    for (std::size_t i = 2; i < words.size(); ++i)
        if (words[i].lemma == "overnight" && words[i].tag == Tag::Adjective && endsPhrase(words, i + 1) &&
            words[i - 1].tag != Tag::Be)
            becomes(words[i], Tag::Adverb, WordClass::Adverb, lexicon);
}

// "painted the nursery yellow", "dyed her hair red": what it became
void findNewColors(Words& words, const Lexicon& lexicon)
{
    // The color must be a noun that closes its phrase. "painted the yellow door" fails here,
    // because "door" still follows the color.
    for (std::size_t i = 2; i < words.size(); ++i) {
        if (words[i].tag != Tag::Noun || !endsPhrase(words, i + 1) ||
            !isOneOf(words[i].lemma,
                     {"red", "blue", "green", "yellow", "white", "black", "pink", "brown", "grey", "gray",
                      "orange", "purple", "blonde", "blond", "silver", "gold"}))
            continue;
        // Walks left over the thing that was painted to the word that governs it. In "painted the
        // nursery yellow" it goes from "nursery" over "the" to "painted" at index 0. The test for
        // verb > 0 keeps the unsigned index from wrapping, and word 0 is then checked like
        // another.
        std::size_t verb = i - 1;
        while (verb > 0 && (words[verb].tag == Tag::Noun || words[verb].tag == Tag::Determiner ||
                            words[verb].tag == Tag::Possessive || words[verb].tag == Tag::Adjective))
            --verb;
        // The verb decides: in "She likes the colour blue" the walk passes "colour" and "the",
        // stops at "likes", and "blue" stays a noun.
        if (isOneOf(words[verb].lemma, {"paint", "dye", "colour", "color", "spray", "turn"}))
            becomes(words[i], Tag::Adjective, WordClass::Adjective, lexicon);
    }
}

// "have just finished lunch": what was done, no finished lunch
void findJustDone(Words& words, const Lexicon& lexicon)
{
    // Three words in a row are needed: a form of "have", one of the listed adverbs, and the
    // adjective. Without the adverb between them "have finished lunch" is left to
    // findPerfectDeeds, which asks more of the words around it.
    for (std::size_t i = 2; i + 1 < words.size(); ++i)
        if (words[i].tag == Tag::Adjective && words[i - 2].tag == Tag::Have &&
            isOneOf(words[i - 1].lemma, {"just", "already", "never", "recently", "finally", "not", "almost"}))
            becomesFormOf(words[i], EnglishForm::Participle, Tag::Participle, lexicon);
}

// "We have changed banks", "the room we had booked": what somebody did
void findPerfectDeeds(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 2; i < words.size(); ++i) {
        // Somebody who can act: a pronoun for a person, a name that isOf knows as an organization
        // or a person, or one of a few nouns for groups. "it" is left out, so "it has" with an
        // adjective behind it keeps its quality.
        const bool isActor =
            isOneOf(words[i - 2].lemma, {"i", "we", "you", "they", "he", "she"}) ||
            isOf(words[i - 2], "Organization") || isOf(words[i - 2], "Person") ||
            isOneOf(words[i - 2].lemma, {"city", "country", "town", "state", "school", "company"});
        const std::string deed = asciiLower(words[i].surface);
        // The listed words end in "ed" but mostly describe what is had, as in "We have limited
        // time", so they stay adjectives whatever follows.
        if (!isActor || words[i - 1].tag != Tag::Have || words[i].tag != Tag::Adjective ||
            !deed.ends_with("ed") ||
            isOneOf(deed, {"limited", "mixed", "used", "detailed", "advanced", "unlimited", "red", "talented",
                           "experienced", "qualified", "skilled", "gifted", "dedicated", "related"}))
            continue;
        // A noun behind the word leaves two readings open. "We have changed banks" has a plural
        // there and is taken as a deed; with a singular, as in "They have painted wood", the
        // adjective stays, unless the word is one of the feelings and habits listed below.
        const bool hasThings = i + 1 < words.size() && words[i + 1].tag == Tag::Noun;
        const bool isFeeling =
            isOneOf(deed, {"loved", "liked", "hated", "wanted", "needed", "studied", "played"});
        if (endsPhrase(words, i + 1) || isFeeling || (hasThings && words[i + 1].form == EnglishForm::S))
            becomesFormOf(words[i], EnglishForm::Participle, Tag::Participle, lexicon);
    }
}

// "what time your train leaves": a clause behind a question word has its verb.
void findAskedVerbs(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 2 < words.size(); ++i) {
        if (!isOneOf(words[i].lemma, {"what", "which", "where", "when", "why", "how"}) ||
            words[i].tag == Tag::Subordinator)
            continue;
        // Looks for a verb from the question word on. It stops at the first finite verb, mark,
        // coordinator or infinitive "to"; what follows is used only if it was a mark that stopped
        // it, since then the clause has no verb yet.
        std::size_t end = i + 1;
        while (end < words.size() && !isFinite(words[end]) && words[end].tag != Tag::Punctuation &&
               words[end].tag != Tag::Coordinator && words[end].tag != Tag::To)
            ++end;
        if (end == words.size() || words[end].tag != Tag::Punctuation || end < i + 3)
            continue;
        // Searches backward, as the verb of such a clause tends to stand at its end. In "Tell me
        // what time your train leaves." "what" is word 2 and the mark word 7; "leaves" at 6
        // follows the noun "train" and becomes the verb. The lower bound leaves room for a
        // subject. One verb is enough, so the pass ends there.
        for (std::size_t verb = end - 1; verb > i + 2; --verb)
            if (words[verb].tag == Tag::Noun && words[verb].form == EnglishForm::S &&
                words[verb - 1].tag == Tag::Noun &&
                becomesFormOf(words[verb], EnglishForm::S, Tag::Verb, lexicon))
                return;
    }
}

// "makes the screen hard to read": what it becomes
void findMadeQualities(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 2; i + 2 < words.size(); ++i) {
        if (words[i].tag != Tag::Adverb || !isOneOf(asciiLower(words[i].surface), {"hard", "easy"}) ||
            words[i + 1].tag != Tag::To || words[i - 1].tag != Tag::Noun)
            continue;
        // Goes back over the thing to the verb that governs it. In "makes the screen hard to read"
        // it passes "screen" and "the" and finds "makes". Behind another verb "hard" remains an
        // adverb, which tells how something is done.
        std::size_t verb = i - 1;
        while (verb > 0 && (words[verb].tag == Tag::Noun || words[verb].tag == Tag::Determiner ||
                            words[verb].tag == Tag::Adjective))
            --verb;
        if (words[verb].lemma == "make")
            becomes(words[i], Tag::Adjective, WordClass::Adjective, lexicon);
    }
}

// "He can cook, clean and sew": all that he can do
void findAbilities(Words& words, const Lexicon& lexicon)
{
    // The first ability must already be a verb behind a modal and have a comma after it; from
    // there the rest of the row is read alike.
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        if (words[i - 1].tag != Tag::Modal || words[i].tag != Tag::Verb || words[i + 1].lemma != ",")
            continue;
        // Steps by two, from one member of the row over its joint to the next. In "He can cook,
        // clean and sew" it starts at "clean", sees "and" behind it, goes on to "sew" and stops
        // there, as neither a coordinator nor a comma follows.
        for (std::size_t next = i + 2; next < words.size() && words[next].tag != Tag::Punctuation;
             next += 2) {
            if (words[next].tag == Tag::Adjective || words[next].tag == Tag::Noun)
                becomesVerb(words[next], lexicon);
            if (next + 1 < words.size() && words[next + 1].tag != Tag::Coordinator &&
                words[next + 1].lemma != ",")
                break;
        }
    }
}

// "my older daughter": 上の娘
void findElderOnes(Words& words)
{
    // Works only on a comparative with at least one choice, because front() needs an element. The
    // first choice is kept and its translation replaced. The form goes back to Base, so the word
    // no longer counts as a comparison. The lemma is renamed last, since the translation is picked
    // by the old one.
    for (std::size_t i = 1; i + 1 < words.size(); ++i)
        if (words[i].tag == Tag::Adjective && words[i].form == EnglishForm::Comparative &&
            isOneOf(words[i].lemma, {"old", "young"}) && !words[i].choices.empty() &&
            isOneOf(words[i + 1].lemma, {"daughter", "son", "child", "boy", "girl"}) &&
            words[i - 1].tag == Tag::Determiner) {
            words[i].form = EnglishForm::Base;
            words[i].choices.resize(1);
            words[i].choices.front().entry.translation = words[i].lemma == "old" ? "上の" : "下の";
            words[i].lemma = words[i].lemma == "old" ? "elder" : "younger";
        }
}

// "isn't moving much today"
void findAmountOfDeed(Words& words)
{
    // What follows "much" decides. An adverb, a preposition or a word for a time leaves it to the
    // verb; in "drink much water" the noun takes it and it stays an adjective. Its choices are
    // cleared, as they were found for the adjective.
    for (std::size_t i = 1; i + 1 < words.size(); ++i)
        if (words[i].surface == u"much" && words[i].tag == Tag::Adjective &&
            (words[i - 1].tag == Tag::Verb || words[i - 1].tag == Tag::Ing ||
             words[i - 1].tag == Tag::Participle) &&
            (words[i + 1].tag == Tag::Adverb || words[i + 1].tag == Tag::Preposition ||
             ej::isTime(words[i + 1].lemma) || ej::isDayWord(words[i + 1].lemma))) {
            words[i].tag = Tag::Adverb;
            words[i].choices.clear();
        }
}

// "Does the bus stop here?": no bus stop
void splitAskedVerb(Words& words, const Lexicon& lexicon)
{
    // A question opened by "do" or a modal needs a verb behind it. If none is tagged, it may be
    // hidden as the last part of a compound noun. The size is tested first, so back() is not
    // called on an empty list.
    const bool isAsked = words.size() > 3 && words.back().lemma == "?" &&
                         (words[0].tag == Tag::Do || words[0].tag == Tag::Modal) &&
                         std::none_of(words.begin() + 1, words.end(), [](const EnglishWord& word) {
                             return word.tag == Tag::Verb || word.tag == Tag::Be || word.tag == Tag::Have ||
                                    word.tag == Tag::Do;
                         });
    for (std::size_t i = 1; isAsked && i < words.size(); ++i) {
        const std::size_t blank = words[i].surface.rfind(u' ');
        if (words[i].tag != Tag::Noun || blank == Text::npos || words[i - 1].tag != Tag::Determiner)
            continue;
        // Works on a copy, so a compound whose last part is no verb stays whole. For "bus stop"
        // the last blank is at 3: the copy becomes "stop", its place starts 4 further on and its
        // length falls from 8 to 4, while the noun keeps "bus" with length 3.
        EnglishWord verb = words[i];
        verb.surface.erase(0, blank + 1);
        verb.place.start += static_cast<int>(blank) + 1;
        verb.place.length -= static_cast<int>(blank) + 1;
        if (!becomesVerb(verb, lexicon))
            continue;
        words[i].surface.resize(blank);
        words[i].place.length = static_cast<int>(blank);
        becomes(words[i], Tag::Noun, WordClass::Noun, lexicon);
        words.insert(words.begin() + static_cast<std::ptrdiff_t>(i) + 1, std::move(verb));
        return;
    }
}

// "How long does the meeting last?": what is asked for needs its verb
void findLastVerbs(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 0; i + 3 < words.size(); ++i) {
        // The helper "does" has to open a question: as first word, behind a question word or a
        // lemma beginning with "how", or near the start of a sentence opened by "what" or "which".
        const bool isAsked = i == 0 || words[i - 1].tag == Tag::Question ||
                             (i < 4 && isOneOf(words[0].lemma, {"what", "which"})) ||
                             words[i - 1].lemma.starts_with("how");
        if (words[i].tag != Tag::Do || words[i + 1].tag != Tag::Determiner || !isAsked ||
            words.back().lemma != "?")
            continue;
        // Runs to the last word that could belong to the subject. In "does the meeting last?" that
        // is "last", three places behind "does". A shorter run such as "does the meeting?" is
        // refused, since taking its last word as the verb would leave no subject.
        std::size_t last = i + 1;
        const auto isThing = [](const EnglishWord& word) {
            return word.tag == Tag::Noun || word.tag == Tag::Adjective || word.tag == Tag::Ing;
        };
        while (last + 1 < words.size() && isThing(words[last + 1]))
            ++last;
        if (last < i + 3 || !endsPhrase(words, last + 1) || words[last].form != EnglishForm::Base ||
            !becomesVerb(words[last], lexicon))
            continue;
        // Now that the verb is known, an -ing word before it can only be the subject: "meeting" is
        // a thing here, not something being done.
        if (words[last - 1].tag == Tag::Ing)
            becomes(words[last - 1], Tag::Noun, WordClass::Noun, lexicon);
    }
}

// "She has fair skin and burns easily": what else she does
void findSecondHabits(Words& words, const Lexicon& lexicon)
{
    // The first verb must have an s and stand right behind "he", "she" or "it". This shows that a
    // second word with an s, joined to it later, can share the same subject.
    const auto first = std::ranges::find_if(words, isFinite);
    if (first == words.end() || first->form != EnglishForm::S || first == words.begin() ||
        !isOneOf((first - 1)->lemma, {"he", "she", "it"}))
        return;
    // The adverb tells the verb from a plural: in "She has fair skin and burns easily" "easily"
    // makes "burns" a deed, while "She has cats and dogs" has no adverb and keeps its nouns.
    for (auto word = first + 1; word + 2 < words.end(); ++word)
        if (word->tag == Tag::Coordinator && word[1].tag == Tag::Noun && word[1].form == EnglishForm::S &&
            word[2].tag == Tag::Adverb &&
            (word[2].lemma.ends_with("ly") || isOneOf(word[2].lemma, {"well", "fast", "a lot", "hard"})) &&
            becomesFormOf(word[1], EnglishForm::S, Tag::Verb, lexicon))
            return;
}

// "whether to laugh or cry", "learning to read and write": two deeds
void findPairedDeeds(Words& words, const Lexicon& lexicon)
{
    // The pattern is "to", a base verb, a coordinator and a noun that ends its phrase. In "whether
    // to laugh or cry" these are words 1 to 4. A noun with more of its own phrase behind it is
    // left alone.
    for (std::size_t i = 3; i < words.size(); ++i)
        if (words[i].tag == Tag::Noun && words[i].form == EnglishForm::Base &&
            words[i - 1].tag == Tag::Coordinator && words[i - 2].tag == Tag::Verb &&
            words[i - 2].form == EnglishForm::Base && words[i - 3].tag == Tag::To && endsPhrase(words, i + 1))
            becomesVerb(words[i], lexicon);
}

// "The fish costs eight pounds a kilo"
void findCosts(Words& words, const Lexicon& lexicon)
{
    // No finite verb may stand before "costs". In a sentence that has its verb already, "costs"
    // remains the noun.
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        if (words[i].surface != u"costs" || words[i].tag != Tag::Noun || words[i - 1].tag != Tag::Noun ||
            words[i + 1].tag != Tag::Number ||
            std::any_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(i), isFinite))
            continue;
        becomesFormOf(words[i], EnglishForm::S, Tag::Verb, lexicon);
        if (i + 2 < words.size() && words[i + 2].tag == Tag::Verb) { // no "to pound"
            words[i + 2].tag = Tag::Noun;
            words[i + 2].choices = choicesAs(WordClass::Noun, words[i + 2].lemma, lexicon);
        }
    }
}

// "a very boring film", "long and tiring": what it is like
void findDescribing(Words& words, const Lexicon& lexicon)
{
    // Two patterns turn an -ing word into a quality: a determiner and an adverb of degree before
    // it with a noun behind, or an adjective and a coordinator before it. Otherwise it may still
    // be what somebody is doing.
    for (std::size_t i = 2; i < words.size(); ++i) {
        const bool isBeforeThing = i + 1 < words.size() && words[i + 1].tag == Tag::Noun;
        const bool isDegree =
            words[i - 1].tag == Tag::Adverb && words[i - 2].tag == Tag::Determiner && isBeforeThing &&
            isOneOf(words[i - 1].lemma, {"very", "really", "so", "quite", "pretty", "rather", "extremely",
                                         "truly", "incredibly", "somewhat"});
        const bool isSecond = words[i - 1].tag == Tag::Coordinator && words[i - 2].tag == Tag::Adjective &&
                              (endsPhrase(words, i + 1) || isBeforeThing);
        if (words[i].tag == Tag::Ing && (isDegree || isSecond))
            becomesQuality(words[i], asciiLower(words[i].surface), EnglishForm::Base, lexicon);
    }
}

// "Could it be delivered tomorrow?": what is done, not what it is like
void findDoneDeeds(Words& words, const Lexicon& lexicon)
{
    // A noun behind the word means that it describes that noun, so it stays an adjective. Two
    // cases are let through: "given", which can have an object of its own, as in "was given
    // flowers", and a day, as in "will be delivered Monday".
    for (std::size_t i = 1; i < words.size(); ++i)
        if (words[i].tag == Tag::Adjective && words[i - 1].tag == Tag::Be &&
            isOneOf(asciiLower(words[i].surface), {"given", "delivered", "postponed", "cancelled", "shipped",
                                                   "sent", "repaired", "changed", "replaced", "moved"}) &&
            (i + 1 == words.size() || words[i].surface == u"given" || words[i + 1].tag != Tag::Noun ||
             ej::isDayWord(words[i + 1].lemma)))
            becomesFormOf(words[i], EnglishForm::Participle, Tag::Participle, lexicon);
}

// "Check the brake pads for wear", "Use screws longer than 4 cm", "enough screws for two shelves": things,
// which do nothing
void findThingsAsObjects(Words& words, const Lexicon& lexicon)
{
    // A verb with an s may really be a plural, but not behind a pronoun: in "it leaks" it is what
    // the thing does.
    const auto isThing = [&](std::size_t i) {
        return words[i].tag == Tag::Verb && words[i].form == EnglishForm::S && i > 0 &&
               words[i - 1].tag != Tag::Pronoun;
    };
    const auto hasDeed = [&](std::size_t last) {
        return std::any_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(last), isFinite);
    };
    // Both words were read the wrong way round: "Use" as a noun and "screws" as its verb. The
    // second is changed only after the first has been accepted as a verb, so the sentence does not
    // lose the one verb it had.
    if (words.size() > 3 && words[0].surface == u"Use" && words[0].tag == Tag::Noun && isThing(1) &&
        becomesVerb(words[0], lexicon))
        becomesThings(words[1], lexicon);
    const auto main = std::ranges::find_if(words, [](const EnglishWord& word) {
        return word.tag == Tag::Subordinator || word.tag == Tag::Punctuation;
    });
    // Looks only as far as the first mark or subordinator. The preposition is what makes it an
    // order: "Clear snow from the roof" says where from, while "Warm water" alone may just name a
    // thing.
    const bool isOrder = // "Clear snow from the roof before …", "Empty water from the tray"
        words.size() > 3 && words[0].tag == Tag::Adjective && words[1].tag == Tag::Noun &&
        isOneOf(words[0].lemma,
                {"clear", "clean", "empty", "dry", "open", "lower", "secure", "level", "warm"}) &&
        std::none_of(words.begin(), main, isFinite) &&
        std::any_of(words.begin(), main,
                    [](const EnglishWord& word) { return word.tag == Tag::Preposition; });
    if (isOrder)
        becomesVerb(words[0], lexicon);
    for (std::size_t i = 2; i + 1 < words.size(); ++i) {
        const bool isChecked = // "check the hose leaks" would say what it does
            words[i + 1].lemma == "for" && words[i - 1].tag == Tag::Noun && words[0].tag == Tag::Verb &&
            isOneOf(words[0].lemma, {"check", "inspect", "examine", "test"});
        // "enough" counts things only when a verb has come before. Without one, the word behind it
        // may be the verb the sentence needs.
        const bool isCounted = words[i - 1].lemma == "enough" && hasDeed(i);
        if (isThing(i) && (isChecked || isCounted))
            becomesThings(words[i], lexicon);
    }
    // "covers" was taken for a plural and "damage" for its verb. "covers" must be accepted as the
    // verb before "damage" becomes its object, and "to" then leads to a noun, so it is a
    // preposition and no infinitive.
    for (std::size_t i = 2; i + 1 < words.size(); ++i) // "The insurance covers damage to the car"
        if (words[i].lemma == "damage" && words[i].tag == Tag::Verb && words[i].form == EnglishForm::Base &&
            words[i - 1].tag == Tag::Noun && words[i - 1].form == EnglishForm::S && !hasDeed(i) &&
            isOneOf(words[i + 1].lemma, {"to", "cause", "by", "from", "during", "."}) &&
            becomesFormOf(words[i - 1], EnglishForm::S, Tag::Verb, lexicon)) {
            becomes(words[i], Tag::Noun, WordClass::Noun, lexicon);
            if (words[i + 1].lemma == "to")
                words[i + 1].tag = Tag::Preposition;
        }
}

// "Children between 6 and 12 years old pay half price": what they do
void findDeedsBehindAge(Words& words, const Lexicon& lexicon)
{
    if (words.empty() || words[0].tag != Tag::Noun || words[0].form != EnglishForm::S ||
        std::ranges::any_of(words, isFinite))
        return;
    // Applies when the sentence opens with a plural and has no verb at all. In "Children under 6
    // pay half price" "pay" follows a number and "under" came before it; in "12 years old pay" the
    // word "old" is enough. The first noun accepted as a verb ends the search.
    for (std::size_t i = 3; i < words.size(); ++i) {
        const bool isAge = words[i - 1].lemma == "old" ||
                           (words[i - 1].tag == Tag::Number &&
                            std::any_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(i),
                                        [](const EnglishWord& word) {
                                            return isOneOf(word.lemma, {"aged", "age", "under", "over"});
                                        }));
        if (isAge && words[i].tag == Tag::Noun && words[i].form == EnglishForm::Base &&
            becomesVerb(words[i], lexicon))
            return;
    }
}

} // namespace

void reviewReadings(Words& words, const Lexicon& lexicon)
{
    // The order counts, because several passes ask whether a verb is there already.
    // findThingsAsObjects comes first, so the verbs it finds are seen by findDeedsBehindAge, which
    // gives up on a sentence that has one. splitAskedVerb likewise runs before findLastVerbs, and
    // a verb it cuts from a compound is then no longer a noun.
    findThingsAsObjects(words, lexicon);
    findDeedsBehindAge(words, lexicon);
    findWaysBack(words, lexicon);
    findNightsLong(words, lexicon);
    findShownThings(words, lexicon);
    findComingDeeds(words, lexicon);
    findNewColors(words, lexicon);
    findJustDone(words, lexicon);
    findAbilities(words, lexicon);
    findPerfectDeeds(words, lexicon);
    findMadeQualities(words, lexicon);
    findAskedVerbs(words, lexicon);
    findElderOnes(words);
    findAmountOfDeed(words);
    splitAskedVerb(words, lexicon);
    findDoneDeeds(words, lexicon);
    findLastVerbs(words, lexicon);
    findSecondHabits(words, lexicon);
    findPairedDeeds(words, lexicon);
    findCosts(words, lexicon);
    findDescribing(words, lexicon);
}

} // namespace translation
