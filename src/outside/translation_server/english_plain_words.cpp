/*
 * Corrects the word classes given to the words of an English sentence, judging doubtful words by
 * their neighbours. reviewPlainWords runs a fixed series of passes over one list of words; a pass
 * that finds its pattern sets a new tag and, where needed, new dictionary choices that fit it. A
 * few passes also add or remove a word, so a place in the list need not hold from one pass to the
 * next. The lexicon is read and not changed. The order counts, as later passes test or step over
 * tags that earlier ones have set.
 */
#include "outside/translation_server/english_plain_words.h"

#include "outside/translation_server/english_candidates.h"
#include "outside/translation_server/english_changes.h"

#include <algorithm>

namespace translation {

namespace {

using Words = std::vector<EnglishWord>;

// "Is this a pen?", "Is that the man you met?": another determiner begins the next noun.
void findPointers(Words& words)
{
    // Two patterns count. A determiner right before another one has no noun of its own, and after
    // an opening "be" the second word stands alone unless a noun or another "be" follows, as in
    // "Is this yours?".
    for (std::size_t i = 0; i + 1 < words.size(); ++i)
        if (isOneOf(words[i].lemma, {"this", "that", "these", "those"}) &&
            ((words[i].tag == Tag::Determiner && words[i + 1].tag == Tag::Determiner) ||
             (i == 1 && words[0].tag == Tag::Be && words[i + 1].tag != Tag::Noun &&
              words[i + 1].tag != Tag::Be))) {
            words[i].tag = Tag::Pronoun;
            // The choices belong to the old class, so they go along with the tag.
            words[i].choices.clear();
        }
}

bool endsClause(const Words& words, std::size_t i)
{
    // Past the end counts as the end of a clause. The passes rely on this when they write
    // endsClause(words, i + 1) || words[i + 1]…: in that order the second half is not read beyond
    // the list.
    return i >= words.size() || words[i].tag == Tag::Punctuation || words[i].tag == Tag::Coordinator ||
           words[i].tag == Tag::Subordinator;
}

// "What he did was wrong": what he did, no help for another verb
void findDeedsDone(Words& words, const Lexicon& lexicon)
{
    // "what" is looked for two places back, so the loop starts at 2 and the doer has to be one
    // word: what, he, did, was. The "be" or modal that follows shows that "did" helps no other
    // verb.
    for (std::size_t i = 2; i + 1 < words.size(); ++i)
        if (words[i].tag == Tag::Do && (words[i + 1].tag == Tag::Be || words[i + 1].tag == Tag::Modal) &&
            words[i - 2].lemma == "what") {
            words[i].tag = Tag::Verb;
            words[i].choices = choicesAs(WordClass::Verb, "do", lexicon);
        }
}

// "interested in who she is": a question. "a pretty good bet": quite good
void findAskedPeople(Words& words, const Lexicon& lexicon)
{
    // Several small corrections share this loop, and its bounds give each of them a word before
    // and a word after to look at.
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        // The one choice written here replaces whatever was offered before.
        if (words[i].lemma == "each other" && words[i].tag == Tag::Noun) // "each other's names"
            words[i].choices = {{{"each other", WordClass::Noun, "互い", "n", 0}, 1}};
        if (words[i].lemma == "super" && words[i].tag == Tag::Adjective && words[i + 1].tag == Tag::Adjective)
            becomes(words[i], Tag::Adverb, WordClass::Adverb, lexicon); // "super nice"
        if (words[i].surface == u"drunk" && words[i].tag != Tag::Adjective && endsClause(words, i + 1) &&
            isOneOf(words[i - 1].lemma, {"me", "you", "him", "her", "us", "them"})) // "saw him drunk"
            becomes(words[i], Tag::Adjective, WordClass::Adjective, lexicon);
        // "this" may still belong to a noun, as in "this harder exam", so the word two places on
        // must be neither a noun nor an adjective.
        if (isOneOf(words[i].lemma, {"this", "that"}) && words[i].tag == Tag::Determiner &&
            words[i + 1].form == EnglishForm::Comparative && i + 2 < words.size() &&
            words[i + 2].tag != Tag::Noun &&
            words[i + 2].tag != Tag::Adjective) { // "make this harder than it is"
            words[i].tag = Tag::Pronoun;
            words[i].choices.clear();
        }
        // The preposition needs an object. With a pronoun right behind "who", that object is the
        // whole question "who she is", and nobody is described by it.
        if (words[i].lemma == "who" && words[i].tag == Tag::Relative &&
            words[i - 1].tag == Tag::Preposition && words[i + 1].tag == Tag::Pronoun)
            words[i].tag = Tag::Question;
        // A lemma may hold several words, so its first one is compared: "good idea" is cut at the
        // space to "good", and a lemma without a space is compared whole.
        if (words[i].lemma == "pretty" && words[i].tag == Tag::Adjective &&
            isOneOf(words[i + 1].lemma.substr(0, words[i + 1].lemma.find(' ')), // "good idea" as well
                    {"good", "bad", "big", "small", "cool", "clear", "dull", "easy", "hard", "boring",
                     "strange", "long", "nice", "old", "sure", "weird", "safe"}))
            becomes(words[i], Tag::Adverb, WordClass::Adverb, lexicon);
    }
}

// "I have seen it before": when, not before what.
void findEarlier(Words& words, const Lexicon& lexicon)
{
    // "before" with nothing behind it in its clause is an adverb, unless a subordinator comes
    // next. "earlier" stays an adjective after "be" or an adverb, as in "The train was earlier",
    // and changes at the end of a clause or before words such as "today".
    for (std::size_t i = 1; i < words.size(); ++i)
        if (words[i].surface == u"before" && words[i].tag != Tag::Adverb && endsClause(words, i + 1) &&
            (i + 1 == words.size() || words[i + 1].tag != Tag::Subordinator))
            becomes(words[i], Tag::Adverb, WordClass::Adverb, lexicon);
        else if (words[i].surface == u"earlier" && words[i].tag == Tag::Adjective && i > 1 &&
                 words[i - 1].tag != Tag::Be && words[i - 1].tag != Tag::Adverb && // "saw him earlier"
                 (endsClause(words, i + 1) || isOneOf(words[i + 1].lemma, {"today", "this", "tonight"})))
            becomes(words[i], Tag::Adverb, WordClass::Adverb, lexicon);
}

bool isQuality(const EnglishWord& word)
{
    // Participles count too, as "more" may stand before them just as before adjectives.
    return word.tag == Tag::Adjective || word.tag == Tag::Participle;
}

// "much more expensive", "a lot cheaper", "far better": by how much
void findMargins(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        // "more" needs a quality or an adverb behind it: "much more expensive" is a margin, while
        // "much more money" has a noun there and stays an amount.
        const bool isMore = isOneOf(words[i + 1].lemma, {"more", "less"}) && i + 2 < words.size() &&
                            (isQuality(words[i + 2]) || words[i + 2].tag == Tag::Adverb);
        // "more" is kept out here, or it would pass without the stricter test of isMore.
        const bool isCompared = words[i + 1].form == EnglishForm::Comparative && words[i + 1].lemma != "more";
        if (!isOneOf(words[i].lemma, {"much", "far", "a lot", "way", "lots", "so much"}) ||
            !(isMore || isCompared))
            continue;
        // All these words turn into "much", so "a lot cheaper" and "far better" draw on the same
        // choices. A "more" behind them becomes an adverb as well, since it belongs to the
        // quality.
        words[i].tag = Tag::Adverb;
        words[i].lemma = "much";
        words[i].choices = choicesAs(WordClass::Adverb, "much", lexicon);
        if (isMore)
            becomes(words[i + 1], Tag::Adverb, WordClass::Adverb, lexicon);
    }
}

// Whether "be" alone stands before this word, or with an adverb: "is always …"
bool isSaidOf(const Words& words, std::size_t i)
{
    // Steps back over adverbs but not beyond 1, so i - 1 stays within the list. From "pretty" in
    // "is always very pretty" it gets to "always", with "is" right before it.
    while (i > 1 && words[i - 1].tag == Tag::Adverb)
        --i;
    // i is 0 here only when the caller asked about the first word, and then the answer is false.
    return i > 0 && (words[i - 1].tag == Tag::Be || isOneOf(words[i - 1].lemma, {"look", "seem", "feel"}));
}

// "She is very pretty", "two meters high", "Is that clear?": qualities, though the words are others as well
void findSaidQualities(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i < words.size(); ++i) {
        // A "pretty" that ends its clause or comes before a preposition has no quality to
        // strengthen, so it is one itself.
        const bool isPretty = words[i].lemma == "pretty" && words[i].tag == Tag::Adverb &&
                              (endsClause(words, i + 1) || words[i + 1].tag == Tag::Preposition) &&
                              isSaidOf(words, i);
        // In "two meters high" the number stands two places back, with the unit between.
        const bool isHigh =
            words[i].lemma == "high" && words[i].tag == Tag::Noun && i > 1 && words[i - 2].tag == Tag::Number;
        // Being the third word and the last of its clause, "clear" has no object, which speaks
        // against the verb it was taken for.
        const bool isAsked = i == 2 && words[0].tag == Tag::Be && words[i].tag == Tag::Verb &&
                             isOneOf(words[1].lemma, {"that", "this", "it"}) && endsClause(words, i + 1);
        // Tested before the adjective, so "cleaned" becomes a participle even if the lexicon has
        // an adjective of that lemma. The other cases change only if it has one, or the word would
        // be left without choices.
        if (isAsked && words[i].form == EnglishForm::Past) // "Was it cleaned?"
            becomesParticiple(words[i]);
        else if ((isPretty || isHigh || isAsked) &&
                 !choicesAs(WordClass::Adjective, words[i].lemma, lexicon).empty())
            becomes(words[i], Tag::Adjective, WordClass::Adjective, lexicon);
        // "in the past" ends its clause and gives a noun; in "the past week" something follows,
        // which makes it an adjective. Other determiners, as in "this past week", count when a
        // noun comes next.
        if (words[i].lemma == "past" && words[i].tag == Tag::Preposition &&
            (words[i - 1].lemma == "the" ||
             (words[i - 1].tag == Tag::Determiner && i + 1 < words.size() && words[i + 1].tag == Tag::Noun)))
            becomes(words[i], endsClause(words, i + 1) ? Tag::Noun : Tag::Adjective,
                    endsClause(words, i + 1) ? WordClass::Noun : WordClass::Adjective, lexicon);
    }
}

// What says how something is wherever it is said of it, though it has a commoner use as another word
constexpr std::string_view qualities[] = {
    "light",        "cold",        "warm",       "cool",       "dark",      "kind",         "right",
    "real",         "hard",        "patient",    "free",       "single",    "round",        "flat",
    "sweet",        "clean",       "dry",        "open",       "safe",      "slow",         "quiet",
    "calm",         "sick",        "deep",       "rich",       "poor",      "full",         "empty",
    "clear",        "thin",        "thick",      "tight",      "loose",     "smooth",       "rough",
    "sharp",        "sour",        "bitter",     "mild",       "tender",    "novel",        "capital",
    "individual",   "public",      "private",    "local",      "foreign",   "modern",       "boring",
    "exciting",     "interesting", "tiring",     "surprising", "confusing", "embarrassing", "shocking",
    "excited",      "bored",       "interested", "surprised",  "worried",   "confused",     "crowded",
    "married",      "tired",       "scared",     "frightened", "pleased",   "embarrassed",  "annoyed",
    "disappointed", "shocked",     "loud",       "fast",       "wrong",     "true",         "false",
    "correct",      "perfect",     "complete",   "final",      "special",   "normal",       "secret",
    "official",     "original",    "personal",   "native",     "wet",       "fit",          "fair",
    "fine",         "content",     "blind",      "deaf",       "lame",      "pale",         "black",
    "white",        "red",         "blue",       "green",      "yellow",    "brown",        "alternative",
    "solid",        "liquid",      "plain",      "firm",       "ready",     "busy",         "lazy",
    "mean",         "cheap",       "dear",       "present",    "ill",       "well-known",   "weak",
    "strong"};

// "It is light", "Is he kind?", "How cold is it?", "It looks hard", "something cool", "Keep it warm"
void findQualitiesSaid(Words& words, const Lexicon& lexicon)
{
    // With "the" and a fitting preposition in front and the end of the clause behind, "dark" and
    // "cold" name things. This runs before the search for qualities below.
    for (std::size_t i = 2; i < words.size(); ++i) // "afraid of the dark"
        if (words[i].lemma == "dark" && words[i].tag == Tag::Adjective && words[i - 1].lemma == "the" &&
            words[i - 2].tag == Tag::Preposition && endsClause(words, i + 1))
            becomes(words[i], Tag::Noun, WordClass::Noun, lexicon);
        else if (words[i].lemma == "cold" && words[i - 1].lemma == "the" && endsClause(words, i + 1) &&
                 isOneOf(words[i - 2].lemma,
                         {"despite", "in spite of", "from", "in", "because of", "against"})) {
            words[i].tag = Tag::Noun; // no illness
            words[i].choices = {{{"cold", WordClass::Noun, "寒さ", "", 0}, 1}};
        }
    for (std::size_t i = 1; i < words.size(); ++i) {
        // The word is compared as it is written and not by its lemma, so "tired" is found even
        // where it was taken for a form of "tire".
        const std::string said = asciiLower(words[i].surface);
        // A meaning chosen for this very place outranks the table if it changes the class. Words
        // tagged as adjectives or as fixed are left alone too.
        const ChosenMeaning* chosen = lexicon.chosenAt(words[i].place);
        if (words[i].tag == Tag::Adjective || words[i].tag == Tag::Fixed ||
            (chosen && chosen->changesClass) || std::ranges::find(qualities, said) == std::end(qualities))
            continue;
        // "light" in "light bulbs" is not said of anything, so a noun, an adjective or "of" behind
        // the word rules it out.
        const bool isBeforeThing =
            i + 1 < words.size() && (words[i + 1].tag == Tag::Noun || words[i + 1].tag == Tag::Adjective ||
                                     words[i + 1].lemma == "of");
        // "right" with more of its clause to come strengthens what follows, as in "right behind
        // the house".
        const bool isPlace = said == "right" && i + 1 < words.size() && !endsClause(words, i + 1);
        // Walks back over adverbs, "not" and words of degree to whatever the quality is said of.
        // In "It is not so cold" it passes "so" and "not" and stops at "is".
        std::size_t before = i - 1;
        while (before > 0 && (words[before].tag == Tag::Adverb || words[before].tag == Tag::Not ||
                              isOneOf(words[before].lemma, {"more", "less", "as", "so", "too"})))
            --before;
        const EnglishWord& told = words[before];
        const bool isState =
            told.tag == Tag::Be || isOneOf(told.lemma, {"look", "seem", "sound", "taste", "feel", "smell",
                                                        "get", "become", "stay", "remain", "turn", "grow"});
        // In a question "be" has moved to the front, so the person or thing stands where "be"
        // would otherwise be: "he" in "Is he kind?".
        const bool isAsked = before > 0 && words[0].tag == Tag::Be && words.back().lemma == "?" &&
                             (told.tag == Tag::Pronoun || told.tag == Tag::Noun) && endsClause(words, i + 1);
        // The word behind tells: both "How cold is it?" and "how cold it is" count.
        const bool isDegree = words[i - 1].lemma == "how" && i + 1 < words.size() &&
                              (words[i + 1].tag == Tag::Be || words[i + 1].tag == Tag::Pronoun);
        const bool isOfSomething =
            i > 0 && isOneOf(words[i - 1].lemma, {"something", "anything", "nothing", "everything"});
        // Walks back over the noun and its determiner. In "keep the window open" i is 3 and verb
        // goes from 2 to 0. The test verb + 2 < i asks for at least two words between, so a bare
        // noun does not match.
        std::size_t verb = i - 1; // "keep the window open at night"
        while (verb > 0 && (words[verb].tag == Tag::Noun || words[verb].tag == Tag::Determiner))
            --verb;
        const bool isKeptSo = words[i - 1].tag == Tag::Noun && verb + 2 < i &&
                              isOneOf(words[verb].lemma, {"keep", "leave", "with"}) &&
                              (endsClause(words, i + 1) || words[i + 1].tag == Tag::Preposition);
        // A pronoun needs no such walk, as the verb stands right before it: in "Keep it warm" it
        // is at i - 2.
        const bool isKept =
            isKeptSo || (i > 1 && words[i - 1].tag == Tag::Pronoun && endsClause(words, i + 1) &&
                         isOneOf(words[i - 2].lemma, {"keep", "make", "leave", "find"}));
        // Either exclusion outranks all five signs of a quality.
        if (isBeforeThing || isPlace || !(isState || isAsked || isDegree || isOfSomething || isKept))
            continue;
        // The written word is passed on as a base form, so "tired" is a quality in its own right
        // and no form of a verb.
        becomesQuality(words[i], said, EnglishForm::Base, lexicon);
    }
}

// "This is the best", "was the cheapest": a quality, no thing
void findBest(Words& words, const Lexicon& lexicon)
{
    // "the" goes when the superlative ends its clause or a preposition follows; "the best book"
    // keeps it. In "This is the best" isSaidOf is asked about "the" at 2 and finds "is" at 1.
    for (std::size_t i = 2; i < words.size(); ++i)
        if (words[i].form == EnglishForm::Superlative && words[i].tag == Tag::Adjective &&
            words[i - 1].lemma == "the" && isSaidOf(words, i - 1) &&
            (endsClause(words, i + 1) || words[i + 1].tag == Tag::Preposition))
            leaveOut(words, i - 1);
        else if (isOneOf(words[i].lemma, {"best", "worst"}) && words[i].tag == Tag::Noun &&
                 words[i - 1].lemma == "the" && endsClause(words, i + 1) && i > 1 &&
                 words[i - 2].tag == Tag::Be) {
            // A "best" that was taken for a noun is looked up as "best of all". It is changed
            // before "the" goes, since afterwards it stands at i - 1.
            words[i].tag = Tag::Adjective;
            words[i].choices = choicesAs(WordClass::Adjective, words[i].lemma + " of all", lexicon);
            leaveOut(words, i - 1);
        }
}

// "Does Ken like fish?": no likeness
void findAskedLiking(Words& words, const Lexicon& lexicon)
{
    // Takes the first "like" tagged as a preposition; later ones are not looked at.
    const auto like = std::ranges::find_if(words, [](const EnglishWord& word) {
        return word.surface == u"like" && word.tag == Tag::Preposition;
    });
    // The order of the tests counts: with "do" as the first word, like lies behind it, and the
    // range from the second word up to like is valid. A finite verb, an "-ing" form or a
    // participle in that range means that the sentence has its verb already.
    if (!words.empty() && words[0].tag == Tag::Do && like != words.end() &&
        std::none_of(words.begin() + 1, like, [](const EnglishWord& word) {
            return isFinite(word) || word.tag == Tag::Ing || word.tag == Tag::Participle;
        }))
        becomesVerb(*like, lexicon);
}

// "Which is better?": what is asked for
void findAskedThings(Words& words)
{
    // A finite verb right behind an opening "which" and a question mark at the end show that there
    // is nothing for it to relate to. With more than two words, words[1] cannot be that mark.
    if (words.size() > 2 && words[0].lemma == "which" && words[0].tag == Tag::Relative &&
        words.back().lemma == "?" && isFinite(words[1]))
        words[0].tag = Tag::Question;
}

// "Is it necessary to book?": what one does, no book
void findDeedsBehindQualities(Words& words, const Lexicon& lexicon)
{
    // "to" before a noun often tells of a direction, so one of these qualities has to stand in
    // front. becomesVerb comes last because it changes the word: it runs once the rest has
    // matched, and "to" gets its new tag only if it reports success.
    for (std::size_t i = 1; i + 1 < words.size(); ++i)
        if (words[i].lemma == "to" && words[i].tag == Tag::Preposition && words[i + 1].tag == Tag::Noun &&
            words[i + 1].form == EnglishForm::Base &&
            (endsClause(words, i + 2) || words[i + 2].tag == Tag::Adverb) &&
            isOneOf(words[i - 1].lemma, {"necessary", "possible", "important", "impossible", "better", "free",
                                         "able", "safe", "dangerous", "ready", "afraid", "legal", "illegal",
                                         "rude", "healthy", "unhealthy", "nice", "wrong"}) &&
            becomesVerb(words[i + 1], lexicon))
            words[i].tag = Tag::To;
}

// "My knife needs sharpening": needs to be sharpened
void findNeededDeeds(Words& words, const Lexicon& lexicon)
{
    // becomesFormOf stands last in the test, since it changes the word and may refuse.
    for (std::size_t i = 1; i < words.size(); ++i)
        if (words[i - 1].lemma == "need" && words[i - 1].tag == Tag::Verb && endsClause(words, i + 1) &&
            words[i].surface.ends_with(u"ing") && (words[i].tag == Tag::Ing || words[i].tag == Tag::Noun) &&
            becomesFormOf(words[i], EnglishForm::Ing, Tag::Verb, lexicon)) {
            // The deed now follows "to", so it counts as a base form although it is written with
            // "-ing".
            words[i].form = EnglishForm::Base;
            // The new "to" is a copy of the deed and shares its surface and place; tag, lemma and
            // choices are its own.
            EnglishWord to = words[i];
            to.tag = Tag::To;
            to.lemma = "to";
            to.choices.clear();
            // i++ names the place for "to" and then moves i on to the deed, which the insertion
            // pushes back by one. With "sharpening" at 3, "to" ends up at 3 and the deed at 4.
            words.insert(words.begin() + static_cast<std::ptrdiff_t>(i++), to);
        }
}

// "Where is the cat hiding?": what it does
void findAskedDeeds(Words& words, const Lexicon& lexicon)
{
    // Five words are the least, as in "Where is Tom hiding?" with its mark. The doer, third from
    // the end, is then at 2, right behind "be"; with four it would be "be" itself.
    if (words.size() < 5 || words.back().lemma != "?" || words[0].tag != Tag::Question ||
        words[1].tag != Tag::Be)
        return;
    EnglishWord& deed = words[words.size() - 2];
    const EnglishWord& doer = words[words.size() - 3];
    // Without a noun before it the "-ing" word may be the thing asked about, as in "What is the
    // meaning?", and is left alone.
    if (deed.tag == Tag::Noun && deed.surface.ends_with(u"ing") && doer.tag == Tag::Noun)
        becomesFormOf(deed, EnglishForm::Ing, Tag::Ing, lexicon);
}

// "I'll buy you lunch": a meal, nobody who has it
void findGivenMeals(Words& words, const Lexicon& lexicon)
{
    // The verb two places back already has its person in the pronoun, and the clause ends here, so
    // the meal is what is given.
    for (std::size_t i = 2; i < words.size(); ++i)
        if (words[i].tag == Tag::Verb && isOneOf(words[i].lemma, {"lunch", "dinner", "breakfast", "drink"}) &&
            words[i - 1].tag == Tag::Pronoun && words[i - 2].tag == Tag::Verb && endsClause(words, i + 1))
            becomes(words[i], Tag::Noun, WordClass::Noun, lexicon);
}

// "a man aged fifty": his age, no old people
void findAges(Words& words, const Lexicon& lexicon)
{
    // The number behind it sets this apart from "the aged", where the noun is right.
    for (std::size_t i = 1; i + 1 < words.size(); ++i)
        if (words[i].surface == u"aged" && words[i].tag == Tag::Noun && words[i - 1].tag == Tag::Noun &&
            words[i + 1].tag == Tag::Number)
            becomes(words[i], Tag::Adjective, WordClass::Adjective, lexicon);
}

// "It's cold there", "We go there every Sunday": a place
void findPlaces(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 2; i < words.size(); ++i) {
        // After one of these verbs "there" is a place even when the clause goes on. The end of the
        // clause is not among the signs, as the test below covers it for any word but "be".
        const bool isBehindDeed =
            words[i - 1].tag == Tag::Verb && i + 1 < words.size() &&
            isOneOf(words[i - 1].lemma,
                    {"go", "come", "live", "stay", "sit", "stand", "swim", "walk", "drive", "eat", "work",
                     "meet", "shop", "play", "travel", "arrive", "get", "move", "run"}) &&
            (words[i + 1].tag == Tag::Determiner || words[i + 1].tag == Tag::Preposition ||
             words[i + 1].tag == Tag::Adverb || words[i + 1].tag == Tag::Noun ||
             words[i + 1].tag == Tag::Adjective);
        // With "be" right before it, as in "How many are there?", a closing "there" names no place
        // and stays.
        if (words[i].tag == Tag::There &&
            (isBehindDeed || (endsClause(words, i + 1) && words[i - 1].tag != Tag::Be)))
            becomes(words[i], Tag::Adverb, WordClass::Adverb, lexicon);
    }
}

// "It's five degrees outside", "The children are outside"
void findOutside(Words& words, const Lexicon& lexicon)
{
    // "be" may stand right before the word, before a "not", or at the head of a question such as
    // "Are the children outside?". What follows decides as well: in "is outside the house" a
    // determiner comes next, and the preposition stays. The second branch takes clauses without
    // "be" before the word, such as "wait outside".
    for (std::size_t i = 1; i + 1 < words.size(); ++i)
        if (isOneOf(words[i].lemma, {"outside", "inside"}) && words[i].tag != Tag::Adverb &&
            (words[i - 1].tag == Tag::Be ||
             (words[i - 1].tag == Tag::Not && i > 1 && words[i - 2].tag == Tag::Be) ||
             (words[0].tag == Tag::Be && !hasVerbBeforeMark(words, 1) && words[i - 1].tag == Tag::Noun)) &&
            (endsClause(words, i + 1) || words[i + 1].tag == Tag::Adverb ||
             words[i + 1].tag == Tag::Preposition))
            becomes(words[i], Tag::Adverb, WordClass::Adverb, lexicon);
        else if (isOneOf(words[i].lemma, {"outside", "inside"}) && words[i].tag == Tag::Preposition &&
                 (words[i - 1].tag == Tag::Adjective
                      ? isSaidOf(words, i - 1) &&
                            words[i + 1].tag == Tag::Subordinator // "dark outside when …"
                      : endsClause(words, i + 1) &&
                            isOneOf(words[i - 1].lemma, {"degree", "degrees", "wait", "play", "eat"})))
            becomes(words[i], Tag::Adverb, WordClass::Adverb, lexicon);
}

// "Is Tom in?": no tomcat
void findNames(Words& words)
{
    // Starts at 1, since the capital of the first word says nothing about a name.
    for (std::size_t i = 1; i < words.size(); ++i) {
        std::vector<Choice>& choices = words[i].choices;
        const auto isName = [](const Choice& choice) {
            return choice.entry.wordClass == WordClass::ProperNoun;
        };
        // Puts the names first and drops nothing; the other choices keep their order. A leading
        // choice from any dictionary but the basic one stays in front.
        if (words[i].tag == Tag::Noun && words[i].surface[0] >= u'A' && words[i].surface[0] <= u'Z' &&
            isOf(words[i], "Person") && words[i - 1].tag != Tag::Determiner && !choices.empty() &&
            choices.front().dictionary == BasicDictionary)
            std::ranges::stable_partition(choices, isName);
    }
}

// "Tomorrow is a holiday", "The day after tomorrow is Sunday"
void findNamedDays(Words& words, const Lexicon& lexicon)
{
    // "the" may be a word of its own or part of the lemma, so the day is looked for at 1 or at 0.
    const std::size_t day = !words.empty() && words[0].lemma == "the" ? 1 : 0;
    if (words.size() > day + 2 && words[day].tag == Tag::Adverb && words[day + 1].tag == Tag::Be &&
        isOneOf(words[day].lemma, {"day after tomorrow", "day before yesterday", "the day after tomorrow",
                                   "the day before yesterday"}))
        becomes(words[day], Tag::Noun, WordClass::Noun, lexicon);
}

// "I have always wanted to go": ever since
void findLastingWishes(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 1 < words.size(); ++i)
        if (words[i].lemma == "always" && words[i - 1].tag == Tag::Have &&
            (words[i + 1].form == EnglishForm::Participle || words[i + 1].form == EnglishForm::Past)) {
            words[i].lemma = "all along";
            words[i].choices = choicesAs(WordClass::Adverb, "all along", lexicon);
        }
}

// "I need more time", but "More people came"
void findMoreThings(Words& words)
{
    // A "than" anywhere in the sentence means a real comparison, and "more" then keeps its
    // translation.
    const auto than = [](const EnglishWord& word) { return word.lemma.starts_with("than"); };
    for (std::size_t i = 1; i + 1 < words.size(); ++i)
        if (words[i].lemma == "more" && words[i].tag == Tag::Adjective && !words[i].choices.empty() &&
            words[i].choices.front().dictionary == BasicDictionary && words[i + 1].tag == Tag::Noun &&
            isOneOf(words[i - 1].lemma, {"want", "need", "eat", "drink", "have", "give", "get", "buy", "take",
                                         "spend", "use", "like", "me", "us"}) &&
            std::ranges::none_of(words, than)) {
            // Keeps the leading choice and rewrites its translation. The test above has made sure
            // that there is one.
            words[i].choices.resize(1);
            words[i].choices.front().entry.translation = "もっと多くの";
        }
}

// "lighter than it looks": no thing to light a cigarette with
void findLighter(Words& words, const Lexicon& lexicon)
{
    // A "than" behind the word, or "be" or a verb like "look" before it, tells the quality from
    // the thing.
    for (std::size_t i = 1; i + 1 < words.size(); ++i)
        if (words[i].surface == u"lighter" && words[i].tag == Tag::Noun &&
            (words[i + 1].lemma.starts_with("than") || isSaidOf(words, i))) {
            // Lemma and form are set by hand, so the choices are looked up for "light" and the
            // comparison is kept in the form.
            words[i].tag = Tag::Adjective;
            words[i].lemma = "light";
            words[i].form = EnglishForm::Comparative;
            words[i].choices = choicesAs(WordClass::Adjective, "light", lexicon);
        }
}

// "My father is out right now"
void findMoments(Words& words, const Lexicon& lexicon)
{
    // The lemma holds both words, so a "right" and a "now" that stand apart are not matched.
    for (EnglishWord& word : words)
        if (word.lemma == "right now" && word.tag == Tag::Noun)
            becomes(word, Tag::Adverb, WordClass::Adverb, lexicon);
}

} // namespace

void reviewPlainWords(Words& words, const Lexicon& lexicon)
{
    // The order matters. In "It is pretty hard" findAskedPeople turns "pretty" into an adverb, and
    // findQualitiesSaid can then step back over it to "is" and make "hard" a quality. The other
    // way round it would stop at "pretty" and change nothing.
    findPointers(words);
    findDeedsDone(words, lexicon);
    findAskedPeople(words, lexicon);
    findEarlier(words, lexicon);
    findMargins(words, lexicon);
    findSaidQualities(words, lexicon);
    findQualitiesSaid(words, lexicon);
    findBest(words, lexicon);
    findLastingWishes(words, lexicon);
    findAskedLiking(words, lexicon);
    findAskedThings(words);
    findNamedDays(words, lexicon);
    findNames(words);
    findAskedDeeds(words, lexicon);
    findOutside(words, lexicon);
    findPlaces(words, lexicon);
    findAges(words, lexicon);
    findGivenMeals(words, lexicon);
    findDeedsBehindQualities(words, lexicon);
    findNeededDeeds(words, lexicon);
    findMoreThings(words);
    findMoments(words, lexicon);
    findLighter(words, lexicon);
}

} // namespace translation
