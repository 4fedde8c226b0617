/*
 * Corrects classes, forms and meanings in an analysed sentence, one rule for each pattern of
 * neighbouring words. reviewClauseWords runs the rules in a fixed order over one shared vector, so
 * a later rule sees the tags, lemmas and positions that an earlier one left. Where a rule finds
 * its pattern, it retags the word through the helpers of english_changes, or gives it a Japanese
 * meaning that is written out here. A few rules also remove or insert a word, which moves all that
 * stand behind it. Where no pattern fits, the words stay as they are.
 */
#include "outside/translation_server/english_clause_words.h"

#include "outside/translation_server/ej_word_lists.h"
#include "outside/translation_server/english_changes.h"
#include "outside/translation_server/english_tokens.h"

#include <algorithm>

namespace translation {

namespace {

using Words = std::vector<EnglishWord>;

// The end of the sentence counts as well, so callers may pass an index past the last word.
// Adverbs, nouns and verbs don't end a part.
bool endsPart(const Words& words, std::size_t i)
{
    return i >= words.size() || words[i].tag == Tag::Punctuation || words[i].tag == Tag::Preposition ||
           words[i].tag == Tag::Subordinator || words[i].tag == Tag::Coordinator ||
           words[i].tag == Tag::Relative || words[i].tag == Tag::To;
}

// "He sent her flowers", "told her stories": she gets them, and it isn't said whose they were.
void findReceivingHer(Words& words)
{
    // In a sentence that begins with "she", "her" may be her own: "She sent her books". The test
    // for no words must come first, as front() needs one.
    if (words.empty() || words.front().lemma == "she")
        return;
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        const bool isGiven = words[i].lemma == "her" && words[i].tag == Tag::Determiner &&
                             isOneOf(words[i - 1].lemma, {"give", "send", "tell", "show", "buy", "bring",
                                                          "lend", "teach", "offer", "get", "ask", "hand"});
        // Passes the adjectives: in "sent her fresh red flowers" `thing` moves from "fresh" to
        // "flowers". The bound stops it at the last word, so `noun` exists in any case.
        std::size_t thing = i + 1;
        while (thing + 1 < words.size() && words[thing].tag == Tag::Adjective)
            ++thing;
        const EnglishWord& noun = words[thing];
        // These have no plural, so they stand without an article even when she receives them:
        // "gave her money". A single countable thing, as in "gave her book", would need "a" or
        // "the", so there "her" says whose it is.
        const bool isMuch =
            isOneOf(noun.lemma, {"money",   "advice",     "information", "water",    "food",     "coffee",
                                 "tea",     "permission", "help",        "medicine", "jewelry",  "chocolate",
                                 "work",    "candy",      "wine",        "bread",    "soup",     "news",
                                 "space",   "time",       "privacy",     "hope",     "strength", "courage",
                                 "support", "attention",  "credit",      "pleasure", "power"});
        // People, relatives and parts of the body are rather hers than given to her: "showed her
        // parents", "gave her hands". Anything else must be several things or one of the words
        // above.
        const bool isThing = noun.tag == Tag::Noun && !noun.isPerson &&
                             !ej::isAmong(ej::Words::Person, noun.lemma) && !isOf(noun, "Family") &&
                             !isOf(noun, "Body") && (noun.form == EnglishForm::S || isMuch);
        // The "to" names who gets it, so "her" tells whose tickets they are. endsPart alone would
        // accept that "to" as an end.
        const bool isReceived = // "showed her tickets to the guard"
            thing + 1 < words.size() && words[thing + 1].lemma == "to";
        if (isGiven && isThing && !isReceived && endsPart(words, thing + 1))
            words[i].tag = Tag::Pronoun;
    }
}

// "singing and dancing", "cooking and baking cakes": both are what one does.
void findJoinedDeeds(Words& words, const Lexicon& lexicon)
{
    // Asks the spelling and not the tag, because one of the two may have been read as a noun, and
    // that is the very case to mend.
    const auto isIng = [](const EnglishWord& word) { return word.surface.ends_with(u"ing"); };
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        EnglishWord &first = words[i - 1], &second = words[i + 1];
        if (words[i].tag != Tag::Coordinator || !isIng(first) || !isIng(second))
            continue;
        // Both words can be nouns, a verb or preposition stands before them and nothing behind.
        // "cooking and baking cakes" fails here, because "cakes" is no end of a part. `i > 1` must
        // be asked before words[i - 2] is read.
        const bool isKnown = // "likes reading and cooking"
            endsPart(words, i + 2) && i > 1 &&
            (words[i - 2].tag == Tag::Verb || words[i - 2].tag == Tag::Preposition) &&
            !choicesAs(WordClass::Noun, asciiLower(first.surface), lexicon).empty() &&
            !choicesAs(WordClass::Noun, asciiLower(second.surface), lexicon).empty();
        // Two words that are both Ing already agree and stay so; it takes one noun to draw the
        // other along.
        if (isKnown && (first.tag == Tag::Noun || second.tag == Tag::Noun)) {
            becomes(first, Tag::Noun, WordClass::Noun, lexicon);
            becomes(second, Tag::Noun, WordClass::Noun, lexicon);
            continue;
        }
        // One noun and one deed: the noun becomes a deed too. When both have the same tag, the
        // test below fails, whichever of them `noun` refers to.
        EnglishWord& noun = first.tag == Tag::Noun ? first : second;
        const EnglishWord& deed = first.tag == Tag::Noun ? second : first;
        if (noun.tag == Tag::Noun && deed.tag == Tag::Ing)
            becomesFormOf(noun, EnglishForm::Ing, Tag::Ing, lexicon);
    }
}

// "is nice and kind", "was small but clean": one quality and another
void findJoinedQualities(Words& words, const Lexicon& lexicon)
{
    // `joint` is the "and" or "but", with at most one adverb behind it: "small but very clean".
    // Beginning at 3 keeps `joint - 1` inside the sentence even with that adverb.
    for (std::size_t i = 3; i < words.size(); ++i) {
        const std::size_t joint = words[i - 1].tag == Tag::Adverb ? i - 2 : i - 1;
        // "nice and kind people" is no case, as the noun behind ends no part. "nice and kind of
        // quiet" is none either: "of" is a preposition and would pass endsPart, so it is excluded
        // by name.
        const bool isOther = (words[i].tag == Tag::Noun || words[i].tag == Tag::Verb) &&
                             words[i].form == EnglishForm::Base && endsPart(words, i + 1) &&
                             (i + 1 == words.size() || words[i + 1].lemma != "of");
        if (!isOther || words[joint].tag != Tag::Coordinator || words[joint - 1].tag != Tag::Adjective)
            continue;
        // Goes back over the whole row to the verb: in "is tall, slim and kind" it passes "slim",
        // the comma and "tall" and stops at "is". Without a form of "be" there, the words needn't
        // be qualities of the subject.
        std::size_t first = joint - 1;
        while (first > 0 && (words[first].tag == Tag::Adjective || words[first].tag == Tag::Adverb ||
                             words[first].tag == Tag::Not || words[first].lemma == ","))
            --first;
        const std::vector<Choice> qualities =
            choicesAs(WordClass::Adjective, asciiLower(words[i].surface), lexicon);
        // A rank of 20000 or more marks an adjective too unusual to overrule the first reading;
        // 19999 still passes. Only the best choice is asked.
        constexpr int Rare = 20000;
        if (words[first].tag == Tag::Be && !qualities.empty() && qualities.front().entry.rank < Rare)
            becomes(words[i], Tag::Adjective, WordClass::Adjective, lexicon);
    }
}

// "gave me a present, which …": an adjective would have its noun.
void findThingsBehindArticle(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        // An adjective straight behind "a" with a relative clause next, with or without a comma,
        // has no noun left to describe, so it must be the thing itself.
        const bool isAlone =
            words[i].tag == Tag::Adjective && isOneOf(words[i - 1].lemma, {"a", "an"}) &&
            ((words[i + 1].lemma == "," && i + 2 < words.size() && words[i + 2].tag == Tag::Relative) ||
             (words[i + 1].tag == Tag::Relative));
        // Words such as "bet" or "cut" are spelt alike as participle and as noun. Those in "ed"
        // are left out: "the injured and the dead" are no nouns of that kind.
        const bool isBare = // "lost the bet and …"
            words[i].tag == Tag::Participle && !words[i].surface.ends_with(u"ed") &&
            words[i - 1].tag == Tag::Determiner &&
            isOneOf(words[i - 1].lemma, {"a", "the", "my", "his", "her", "our"}) && endsPart(words, i + 1);
        // Both cases need a noun in the dictionaries; `becomes` would otherwise leave the word
        // without a meaning.
        if ((isAlone || isBare) && !choicesAs(WordClass::Noun, asciiLower(words[i].surface), lexicon).empty())
            becomes(words[i], Tag::Noun, WordClass::Noun, lexicon);
    }
}

// "is big enough for all of us": how big, no enough that is big. "It's harder than I thought": a quality
void findDegrees(Words& words, const Lexicon& lexicon)
{
    // Set field by field, because `becomes` would look up "harder" and call it a base form. Here
    // the lemma is "hard" and the form tells the comparison.
    for (std::size_t i = 1; i < words.size(); ++i)
        if (words[i].surface == u"harder" && words[i].tag == Tag::Adverb && words[i - 1].tag == Tag::Be) {
            words[i].choices = choicesAs(WordClass::Adjective, "hard", lexicon);
            words[i].lemma = "hard";
            words[i].tag = Tag::Adjective;
            words[i].form = EnglishForm::Comparative;
        }
    // The adjective before it and the end of the part behind it show that "enough" measures: "big
    // enough for us". In "big enough rooms" a noun follows and nothing changes.
    for (std::size_t i = 1; i < words.size(); ++i)
        if (words[i].lemma == "enough" && words[i].tag == Tag::Adjective &&
            words[i - 1].tag == Tag::Adjective && endsPart(words, i + 1))
            becomes(words[i], Tag::Adverb, WordClass::Adverb, lexicon);
}

// "the song I like best": somebody likes it, and is not like it.
void findLikedThings(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i < words.size(); ++i)
        if (words[i].lemma == "like" && words[i].tag == Tag::Preposition &&
            isOneOf(words[i - 1].lemma, {"i", "you", "he", "she", "we", "they"}) &&
            words[i - 1].tag == Tag::Pronoun && (i < 2 || !isFinite(words[i - 2])))
            becomesVerb(words[i], lexicon);
        else if (i > 1 && words[i].lemma == "like" && words[i].tag == Tag::Preposition &&
                 isOneOf(words[i - 1].lemma,
                         {"quite", "really", "also", "still"}) && // "would also like a glass"
                 (words[i - 2].lemma == "would" ||
                  (words[i - 2].tag == Tag::Pronoun &&
                   isOneOf(words[i - 2].lemma, {"i", "you", "he", "she", "we", "they"}))))
            becomesVerb(words[i], lexicon);
}

// "The woman whose car was stolen called the police": only the clause inside has had its verb.
void findVerbsBehindClauses(Words& words, const Lexicon& lexicon)
{
    // These verbs may be followed by a participle that belongs to them, which matters for finding
    // where the inner clause has its whole verb.
    const auto isHelper = [](const EnglishWord& word) {
        return word.tag == Tag::Be || word.tag == Tag::Have || word.tag == Tag::Modal || word.tag == Tag::Do;
    };
    const auto relative = std::ranges::find_if(
        words, [](const EnglishWord& word) { return word.tag == Tag::Relative || word.lemma == "whose"; });
    if (relative == words.end() || std::any_of(words.begin(), relative, isFinite))
        return;
    // Looks for the end of the verb inside the clause. In "whose car was stolen called the
    // police", `inner` is "was" and `behind` moves on to "stolen", so that "stolen" isn't taken
    // for the verb of the main clause.
    const auto inner = std::find_if(relative, words.end(), isFinite);
    auto behind = inner;
    const bool isPassive = inner != words.end() && isHelper(*inner);
    while (behind != words.end() &&
           (isHelper(*behind) || behind->tag == Tag::Adverb || behind->tag == Tag::Not))
        ++behind;
    // Without a participle behind the helper, the finite verb itself is the end. In "who was ill
    // called" the search goes on behind "was".
    if (!isPassive || behind == words.end() || behind->tag != Tag::Participle)
        behind = inner;
    // Another finite verb further on is the main verb, and no participle has to take its place.
    if (behind == words.end() || std::any_of(behind + 1, words.end(), isFinite))
        return;
    // The first of these three decides. A mark or a coordinator before the participle means that a
    // new part has begun, and then nothing changes.
    const auto done = std::find_if(behind + 1, words.end(), [](const EnglishWord& word) {
        return word.tag == Tag::Participle || word.tag == Tag::Punctuation || word.tag == Tag::Coordinator;
    });
    // A regular participle looks just like the past; "stolen" or "seen" can't be what somebody
    // did.
    if (done != words.end() && done->tag == Tag::Participle && done->surface.ends_with(u"ed"))
        becomesFormOf(*done, EnglishForm::Past, Tag::Verb, lexicon);
}

// "can both sing and dance": the second verb looks like a thing.
void findBothDeeds(Words& words, const Lexicon& lexicon)
{
    // Needs "both", two deeds and the joint between them, hence three words behind `i`.
    for (std::size_t i = 1; i + 3 < words.size(); ++i) {
        if (words[i].lemma != "both" || words[i - 1].tag != Tag::Modal || words[i + 1].tag != Tag::Verb)
            continue;
        // From here on words[i] is the first verb. "can both sing and dance" is now "can sing and
        // dance", and the search for "and" begins at "sing". "both" goes even if the second word
        // needs no change.
        leaveOut(words, i);
        const auto joint = std::find_if(words.begin() + static_cast<std::ptrdiff_t>(i), words.end(),
                                        [](const EnglishWord& word) { return word.lemma == "and"; });
        if (joint != words.end() && joint + 1 != words.end() && (joint + 1)->tag == Tag::Noun &&
            (joint + 1)->form == EnglishForm::Base)
            becomesVerb(*(joint + 1), lexicon);
    }
}

// "get more sleep", "so much snow": how much of it, no deed
void findAmounts(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 2; i < words.size(); ++i) {
        // "so much" and "too much" are single words here, so words[i - 2] is the verb in front of
        // them.
        const bool isMuch =
            isOneOf(words[i - 1].lemma, {"more", "so much", "too much", "less", "much", "enough"}) &&
            words[i - 1].tag == Tag::Adverb;
        // The verb before the amount shows that what follows is its object, and so a thing.
        const bool isHad = words[i - 2].tag == Tag::Verb || words[i - 2].tag == Tag::Participle ||
                           words[i - 2].tag == Tag::Have;
        if (!isMuch || !isHad || words[i].tag != Tag::Verb || words[i].form != EnglishForm::Base ||
            !endsPart(words, i + 1) || choicesAs(WordClass::Noun, words[i].lemma, lexicon).empty())
            continue;
        becomes(words[i], Tag::Noun, WordClass::Noun, lexicon);
        const bool isDenied = std::ranges::find(words, Tag::Not, &EnglishWord::tag) != words.end() ||
                              std::ranges::any_of(words, [](const EnglishWord& word) {
                                  return isOneOf(word.lemma, {"never", "hardly", "nobody"});
                              });
        if (words[i - 1].lemma == "so much") // "I've never seen so much snow"
            words[i - 1].choices = {
                {{"so much", WordClass::Adjective, isDenied ? "こんなに多くの" : "とても多くの", "adj-no", 0},
                 1}};
        else if (words[i - 1].lemma != "too much")
            becomes(words[i - 1], Tag::Adjective, WordClass::Adjective, lexicon);
        // Each amount ends as an adjective, since what it measures is now a noun.
        words[i - 1].tag = Tag::Adjective;
    }
}

// "how long it is going to last": what will happen, and no last one
void findComingVerbs(Words& words, const Lexicon& lexicon)
{
    // The order of the tests matters: becomesVerb changes the word, so it comes last, and "to"
    // becomes the To of a verb only when there is such a verb.
    for (std::size_t i = 2; i < words.size(); ++i)
        if (words[i - 2].surface == u"going" && words[i - 1].lemma == "to" && words[i].lemma == "last" &&
            words[i].tag == Tag::Adjective && endsPart(words, i + 1) && becomesVerb(words[i], lexicon))
            words[i - 1].tag = Tag::To;
}

// "ever since he left": since then
void findSinces(Words& words)
{
    // The spelling is compared with its case, so "Times" with a capital keeps its lemma.
    for (std::size_t i = 1; i < words.size(); ++i) // "three times last week": no newspaper
        if (words[i].lemma == "times" && words[i].surface == u"times" && words[i - 1].tag == Tag::Number)
            words[i].lemma = "time";
    for (std::size_t i = 0; i + 1 < words.size(); ++i)
        if (words[i].lemma == "ever" && words[i + 1].lemma == "since") {
            // After this words[i] is "since". In the middle of a sentence it keeps its own lemma;
            // at the front it needs the longer one, or the time would be lost together with
            // "ever".
            leaveOut(words, i);
            if (i == 0) // "Since he left" may also be the reason.
                words[i].lemma = "ever since";
        }
}

// "keep forgetting where I put it": what one has forgotten is a question.
void findAskedPlaces(Words& words)
{
    for (std::size_t i = 1; i < words.size(); ++i)
        if (words[i].tag == Tag::Relative && isOneOf(words[i].lemma, {"where", "when", "why"}) &&
            isOneOf(words[i - 1].lemma,
                    {"forget", "know", "remember", "see", "ask", "wonder", "find out", "guess", "decide",
                     "explain", "understand", "say", "hear", "learn", "figure out"}))
            words[i].tag = Tag::Question;
}

// "He won't buy any more books": none beyond those
void findFurtherOnes(Words& words)
{
    // A sentence that has a "not" has at least one word, so back() may be asked after the first
    // test. The order of the two tests must stay.
    const auto denial = std::ranges::find(words, Tag::Not, &EnglishWord::tag);
    if (denial == words.end() || words.back().lemma == "?")
        return;
    // Begins behind the "not", because only what follows is denied by it.
    for (std::size_t i = static_cast<std::size_t>(denial - words.begin()) + 1; i + 2 < words.size(); ++i)
        if (words[i].lemma == "any" && words[i + 1].surface == u"more" && words[i + 2].tag == Tag::Noun) {
            // words[i] is "more" from here on. これ以上の says "any" and "more" in one, so "any" would
            // be said twice if it stayed.
            leaveOut(words, i);
            words[i].tag = Tag::Adjective;
            words[i].choices = {{{"more", WordClass::Adjective, "これ以上の", "adj-no", 0}, 1}};
        }
}

// "She just smiled": nothing more, and not at that moment
void findMereDeeds(Words& words)
{
    // With such a time in the sentence "just" tells how lately it happened, so neither "just" nor
    // "only" is touched.
    const bool isLately =
        std::ranges::any_of(words, [](const EnglishWord& word) { // "just opened it last month"
            return isOneOf(word.lemma, {"yesterday", "today", "ago", "last week", "last month", "last year",
                                        "last night", "this morning", "this week", "recently", "now"});
        });
    if (isLately)
        return;
    for (std::size_t i = 0; i + 1 < words.size(); ++i) {
        // The new lemma keeps this word apart from the "only" of amounts and from the "just"
        // below.
        if (words[i].lemma == "only" && words[i].tag == Tag::Adverb && words[i + 1].tag == Tag::Verb &&
            isOneOf(words[i + 1].lemma, {"want", "try", "ask", "mean", "wonder", "hope", "wish"})) {
            words[i].lemma = "merely"; // "I only wanted to help you"
            words[i].choices = {{{"merely", WordClass::Adverb, "ただ", "", 0}, 1}};
        }
        // Overrules the basic dictionary alone, whose number is 1. What another dictionary says
        // stands. The test for no choices must come before front().
        if (words[i].lemma != "just" || words[i].tag != Tag::Adverb || words[i].choices.empty() ||
            words[i].choices.front().dictionary != 1)
            continue;
        // A reference into the first choice: writing to it changes the word itself and leaves its
        // other choices in place.
        std::string& said = words[i].choices.front().entry.translation;
        const bool isState = i > 0 && words[i - 1].tag == Tag::Be && words[i + 1].tag == Tag::Adjective;
        // Before a verb just the one meaning ちょうど is replaced. Between "be" and an adjective any
        // meaning gives way to ただ.
        if ((words[i + 1].tag == Tag::Verb && said == "ちょうど") || isState) // "She's just tired"
            said = "ただ";
    }
}

// "What do you do when you can't sleep?": then, and no question
void findTimes(Words& words)
{
    // beginsClause asks for a subject and its verb behind "when": in "do when you can't sleep"
    // these are "you" and "can". "say when to come" has none and stays a question. Behind a
    // coordinator, a mark, a preposition or a verb of asking nothing changes either.
    for (std::size_t i = 1; i < words.size(); ++i)
        if (words[i].lemma == "when" && words[i].tag == Tag::Question &&
            words[i - 1].tag != Tag::Coordinator && words[i - 1].tag != Tag::Punctuation &&
            words[i - 1].tag != Tag::Preposition && !ej::isAmong(ej::Words::Asking, words[i - 1].lemma) &&
            beginsClause(words, i + 1) &&
            isOneOf(words[i - 1].lemma, {"do", "happen", "say", "feel", "eat", "think", "go", "wear"}))
            words[i].tag = Tag::Subordinator;
}

// "why people like this music": they like it, within their clause.
void findLikingInClause(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 2; i + 1 < words.size(); ++i) {
        // "people" has the lemma "person" without the form S, so it is let in by name, and the
        // single "person" is kept out by its spelling.
        const bool areMany = words[i - 1].tag == Tag::Noun &&
                             (words[i - 1].form == EnglishForm::S || words[i - 1].lemma == "person") &&
                             words[i - 1].surface != u"person";
        if (words[i].lemma != "like" || words[i].tag != Tag::Preposition || !areMany)
            continue;
        // Goes back over the subject to the word that opens the clause: in "why young people like
        // this music" from "people" over "young" to "why".
        std::size_t joint = i - 1;
        while (joint > 0 && (words[joint].tag == Tag::Noun || words[joint].tag == Tag::Determiner ||
                             words[joint].tag == Tag::Adjective || words[joint].tag == Tag::Number))
            --joint;
        const bool isJoint = words[joint].tag == Tag::Question || words[joint].tag == Tag::Subordinator ||
                             words[joint].tag == Tag::Relative;
        // A verb further on means that "like" only compares: "why people like him win" has "win"
        // as its verb.
        if (isJoint && !hasVerbBeforeMark(words, i + 1))
            becomesVerb(words[i], lexicon);
    }
}

// "the first Sunday of every month", "in your home": what stands there names a time or a place.
void findNamedAdverbs(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i < words.size(); ++i) {
        // "every month" is one word whose lemma begins with "every "; the blank keeps "everyone"
        // and its kind out.
        const bool isRepeated = words[i - 1].lemma == "of" && words[i].lemma.starts_with("every ");
        const bool isHome = words[i].lemma == "home" && words[i - 1].tag == Tag::Determiner;
        if (words[i].tag != Tag::Adverb || !(isRepeated || isHome))
            continue;
        // As nouns, both can follow "of" or a determiner. "every month" keeps the meanings it has;
        // "home" needs those of the noun, as its adverb tells a direction or a place.
        words[i].tag = Tag::Noun;
        if (isHome)
            words[i].choices = choicesAs(WordClass::Noun, "home", lexicon);
    }
}

// "He sings and dances", "drinks or smokes": no things beside what he does
void findVerbPairs(Words& words, const Lexicon& lexicon)
{
    // "sings and dances": "dances" has the form S as a noun too, and becomesFormOf finds the verb
    // "dance" for it. Something behind it that ends no part, as in "sings and dances well", leaves
    // it alone. The lexicon must know the first verb as one without an object.
    for (std::size_t i = 1; i + 2 < words.size(); ++i)
        if (words[i].tag == Tag::Verb && words[i].form == EnglishForm::S &&
            words[i + 1].tag == Tag::Coordinator && words[i + 2].tag == Tag::Noun &&
            words[i + 2].form == EnglishForm::S && endsPart(words, i + 3) && isOf(words[i], "WithoutObject"))
            becomesFormOf(words[i + 2], EnglishForm::S, Tag::Verb, lexicon);
}

// "To change or cancel your booking, call us": two deeds, no change
void findPurposes(Words& words, const Lexicon& lexicon)
{
    // At the front or behind a mark, "to" names a purpose. The verb behind the joint shows what
    // sort of word the first one is, and the determiner begins the object that both verbs share.
    for (std::size_t i = 0; i + 4 < words.size(); ++i)
        if (words[i].lemma == "to" && (i == 0 || words[i - 1].tag == Tag::Punctuation) &&
            words[i + 1].tag == Tag::Noun && words[i + 1].form == EnglishForm::Base &&
            words[i + 2].tag == Tag::Coordinator && words[i + 3].tag == Tag::Verb &&
            words[i + 4].tag == Tag::Determiner &&
            !choicesAs(WordClass::Verb, words[i + 1].lemma, lexicon).empty()) {
            // Both words must change together: with its old tag "to" could still be read as a
            // preposition before a thing.
            words[i].tag = Tag::To;
            becomes(words[i + 1], Tag::Verb, WordClass::Verb, lexicon);
        }
}

// "the right to access, correct or delete your data": a row of deeds
void findDeedsInRow(Words& words, const Lexicon& lexicon)
{
    // Fits a row of three: "to access, correct or delete" has "access" at i, "correct" at i + 2
    // and "delete" at i + 4. The verbs on both sides decide what the middle one is.
    for (std::size_t i = 1; i + 4 < words.size(); ++i)
        if (words[i - 1].tag == Tag::To && words[i].tag == Tag::Verb && words[i + 1].lemma == "," &&
            (words[i + 2].tag == Tag::Adjective || words[i + 2].tag == Tag::Noun) &&
            words[i + 2].form == EnglishForm::Base && words[i + 3].tag == Tag::Coordinator &&
            words[i + 4].tag == Tag::Verb && !choicesAs(WordClass::Verb, words[i + 2].lemma, lexicon).empty())
            becomes(words[i + 2], Tag::Verb, WordClass::Verb, lexicon);
}

// "The man I bought it from lives here": his deed, no lives from which it was bought
void findVerbsBehindPrepositions(Words& words, const Lexicon& lexicon)
{
    // The sentence must begin with a determiner, so that its first noun can be the subject that
    // still waits for a verb.
    const auto first = std::ranges::find_if(words, isFinite);
    if (first == words.end() || words.front().tag != Tag::Determiner)
        return;
    const bool isInside = first != words.begin() && (first - 1)->tag == Tag::Pronoun &&
                          first - 1 != words.begin() && (first - 2)->tag == Tag::Noun;
    // Looks behind the inner verb for a preposition with a plural next to it: "from lives". If a
    // finite verb still follows before the next mark, that is the main verb and the plural stays a
    // thing. One main verb is enough, hence the return.
    for (std::size_t i = static_cast<std::size_t>(first - words.begin()) + 1;
         isInside && i + 1 < words.size(); ++i)
        if (words[i].tag == Tag::Preposition && words[i + 1].tag == Tag::Noun &&
            words[i + 1].form == EnglishForm::S && !hasVerbBeforeMark(words, i + 1) &&
            becomesFormOf(words[i + 1], EnglishForm::S, Tag::Verb, lexicon))
            return;
}

// "have plans that night": when, and no plans for a night
void findThoseTimes(Words& words)
{
    // The noun before "that" shows that the verb has its object already: "have plans that night".
    for (std::size_t i = 2; i + 1 < words.size(); ++i)
        if (words[i].lemma == "that" && words[i].tag == Tag::Determiner && words[i - 1].tag == Tag::Noun &&
            isOneOf(words[i + 1].lemma, {"night", "evening", "morning", "weekend", "summer", "winter"})) {
            words[i].tag = Tag::Adverb;
            // The test above lets six words through, so the last case can only be "winter".
            const char* when = words[i + 1].lemma == "night"     ? "その夜"
                               : words[i + 1].lemma == "evening" ? "その晩"
                               : words[i + 1].lemma == "morning" ? "その朝"
                               : words[i + 1].lemma == "weekend" ? "その週末"
                               : words[i + 1].lemma == "summer"  ? "その夏"
                                                                 : "その冬";
            // All that is needed of the second word is taken over before it is removed. The place
            // reaches from the start of "that" to the end of "night", so the joined word still
            // covers its stretch of the source.
            words[i].choices = {{{"that " + words[i + 1].lemma, WordClass::Adverb, when, "", 0}, 1}};
            words[i].lemma = "that " + words[i + 1].lemma;
            words[i].surface += u" " + words[i + 1].surface;
            words[i].place.length = words[i + 1].place.end() - words[i].place.start;
            leaveOut(words, i + 1);
        }
}

// "You could have told me earlier": sooner than you did
void findSooner(Words& words, const Lexicon&)
{
    // Only a sentence with such a modal speaks of what might have been: "He came earlier" keeps
    // its meanings.
    const bool isUnreal = std::ranges::any_of(words, [](const EnglishWord& word) {
        return word.tag == Tag::Modal && isOneOf(word.lemma, {"should", "could", "would", "can", "must"});
    });
    // The index is worked out from the address, as endsPart needs the position. "earlier trains"
    // is no end of a part, and the meaning of another dictionary than the basic one is kept.
    for (EnglishWord& word : words)
        if (word.surface == u"earlier" && isUnreal && !word.choices.empty() &&
            word.choices.front().dictionary == 1 &&
            endsPart(words, static_cast<std::size_t>(&word - words.data()) + 1)) {
            word.tag = Tag::Adverb;
            word.choices = {{{"earlier", WordClass::Adverb, "もっと早く", "", 0}, 1}};
        }
}

// ", who never wear them": more about them, and no question
void findRemarksAboutPeople(Words& words)
{
    // In a question "who" may really ask, so such sentences are left out.
    if (words.empty() || words.back().lemma == "?")
        return;
    for (std::size_t i = 2; i + 1 < words.size(); ++i) {
        // Passes adverbs to reach the verb: in ", who never wear them" from "never" to "wear". The
        // bound keeps `verb` on a word of the sentence.
        std::size_t verb = i + 1;
        while (verb + 1 < words.size() && words[verb].tag == Tag::Adverb)
            ++verb;
        if (words[i].lemma == "who" && words[i].tag == Tag::Question && words[i - 1].lemma == "," &&
            words[i - 2].tag == Tag::Noun && isFinite(words[verb]))
            words[i].tag = Tag::Relative;
    }
}

// "keep the old airport open": how it stays
void findKeptStates(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 2; i < words.size(); ++i) {
        // At the end of the sentence endsPart is true already, so words[i + 1] is asked only where
        // there is one. An adverb may follow too: "keep the window open overnight".
        if (words[i].lemma != "open" || words[i].tag != Tag::Verb ||
            (!endsPart(words, i + 1) && words[i + 1].tag != Tag::Adverb) || words[i - 1].tag != Tag::Noun)
            continue;
        // Goes back over the object to its verb: from "airport" over "old" and "the" to "keep".
        // With another verb there, "open" stays what it was.
        std::size_t verb = i - 1;
        while (verb > 0 && (words[verb].tag == Tag::Noun || words[verb].tag == Tag::Determiner ||
                            words[verb].tag == Tag::Adjective))
            --verb;
        if (isOneOf(words[verb].lemma, {"keep", "leave", "hold"}))
            becomes(words[i], Tag::Adjective, WordClass::Adjective, lexicon);
    }
}

// "if you ever come", "Will he ever learn?": some day, not until now
void findSomeDay(Words& words)
{
    for (std::size_t i = 1; i < words.size(); ++i) {
        if (words[i].lemma != "ever" || words[i].tag != Tag::Adverb || words[i].choices.empty())
            continue;
        // Just the words before "ever" count; an "if" or a "have" that comes later belongs to
        // something else.
        const auto end = words.begin() + static_cast<std::ptrdiff_t>(i);
        const bool isToCome = std::any_of(words.begin(), end, [](const EnglishWord& word) {
            return isOneOf(word.lemma, {"will", "would", "if"});
        });
        // "have", "not" and "nobody" point to experience or to never: "If you have ever been
        // there" has both "if" and "have" and keeps its meaning.
        const bool isOver = std::any_of(words.begin(), end, [](const EnglishWord& word) {
            return word.tag == Tag::Have || isOneOf(word.lemma, {"nobody", "nothing", "no one", "not"});
        });
        if (isToCome && !isOver)
            words[i].choices = {{{"ever", WordClass::Adverb, "いつか", "", 0}, 1}};
    }
}

// "works as a waiter to pay for it": what he is, and no time
void findRoles(Words& words)
{
    // The first case relies on the verb, such as "work" or "serve", and takes any noun with a
    // joint behind it. The second takes any verb but asks for a person: "as a waiter to pay". In
    // "as a waiter dropped a plate" a verb follows, neither case fits, and "as" still begins a
    // clause.
    for (std::size_t i = 0; i + 3 < words.size(); ++i)
        if (i > 0 && words[i].lemma == "as" && words[i].tag == Tag::Subordinator &&
            isOneOf(words[i + 1].lemma, {"a", "an"}) && words[i + 2].tag == Tag::Noun &&
            isOneOf(words[i - 1].lemma, {"work", "serve", "start", "job", "live"}) &&
            (words[i + 3].tag == Tag::Subordinator || words[i + 3].tag == Tag::Coordinator))
            words[i].tag = Tag::Preposition; // "worked as a waiter before he became an actor"
        else if (words[i].lemma == "as" && words[i].tag == Tag::Subordinator &&
                 isOneOf(words[i + 1].lemma, {"a", "an"}) && words[i + 2].tag == Tag::Noun &&
                 words[i + 2].isPerson &&
                 (words[i + 3].tag == Tag::To || words[i + 3].tag == Tag::Preposition ||
                  words[i + 3].tag == Tag::Punctuation))
            words[i].tag = Tag::Preposition;
}

// "The first thing I do is make coffee": to make it
void findDoneDeeds(Words& words)
{
    bool isDone = false;
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        // Stays true once "do" has been met, so "is" may stand some words behind it.
        isDone = isDone || words[i].lemma == "do";
        if (!isDone || words[i].tag != Tag::Be || words[i + 1].tag != Tag::Verb ||
            words[i + 1].form != EnglishForm::Base || words[0].lemma == "do" || words.back().lemma == "?")
            continue;
        // A copy of the verb, so that the fields not set here have sensible values. Its own
        // meanings are cleared, for they belong to the verb.
        EnglishWord to = words[i + 1];
        to.tag = Tag::To;
        to.lemma = "to";
        to.surface = u" ";
        // The new word has no letters in the source; it gets the one character directly behind the
        // "be".
        to.place = {words[i].place.end(), 1};
        to.choices.clear();
        // `to` is moved into the vector, which shifts the verb by one. The loop must not go on to
        // meet the same "be" again, and one insertion is enough.
        words.insert(words.begin() + static_cast<std::ptrdiff_t>(i) + 1, std::move(to));
        return;
    }
}

// "can't find it anywhere": どこにも. "Did you go anywhere?": どこかに
void findNowhere(Words& words)
{
    // Both grow from left to right, so a word counts only if it stands before "anywhere".
    bool isDenied = false, isPlaced = false;
    for (EnglishWord& word : words) {
        isDenied = isDenied || word.tag == Tag::Not || word.lemma == "never";
        isPlaced = isPlaced || isOneOf(word.lemma, {"find", "go", "see", "put", "fit", "travel", "be"});
        // Denied, and with a verb of finding, going or being: どこにも. With any other verb, a denied
        // "anywhere" keeps its meanings.
        if (isDenied && isPlaced && word.lemma == "anywhere" && word.tag == Tag::Adverb)
            word.choices = {{{"anywhere", WordClass::Adverb, "どこにも", "", 0}, 1}};
        else if (!isDenied && words.back().lemma == "?" &&
                 word.lemma == "anywhere" && // "Did you go anywhere?"
                 word.tag == Tag::Adverb && isFinite(words.front()) && words.size() > 2 &&
                 words[1].tag != Tag::There)
            word.choices = {{{"anywhere", WordClass::Adverb, isPlaced ? "どこかに" : "どこかで", "", 0}, 1}};
    }
}

// "borrowed my dress and spilled wine on it": what she did next, no spilled wine
void findSecondDeeds(Words& words, const Lexicon& lexicon)
{
    const auto born =
        std::ranges::find_if(words, [](const EnglishWord& word) { return word.surface == u"born"; });
    // Without "born" the loop has nothing to do. "born" itself fails the test for "ed", so `word -
    // 1` is read only for words behind it.
    for (auto word = born; word != words.end();
         ++word) // "was born there and moved to Rome": nobody moved her
        if (word->tag == Tag::Participle && word->surface.ends_with(u"ed") &&
            (word - 1)->tag == Tag::Coordinator)
            becomesFormOf(*word, EnglishForm::Past, Tag::Verb, lexicon);
    const auto first = std::ranges::find_if(words, isFinite);
    // The second deed is put in the past because the first is; a first verb in the present gives
    // no such hint.
    if (first == words.end() || first->form != EnglishForm::Past)
        return;
    // Beginning two words behind the first verb leaves room for the "and". In "spilled wine on it"
    // the pronoun at i + 3 points back to something named before, so "spilled" begins a new
    // statement. The other branch needs only a determiner, as it knows its few verbs.
    for (std::size_t i = static_cast<std::size_t>(first - words.begin()) + 2; i + 3 < words.size(); ++i)
        if (words[i].tag == Tag::Participle && words[i - 1].lemma == "and" &&
            words[i].surface.ends_with(u"ed") && words[i + 1].tag == Tag::Noun &&
            words[i + 2].tag == Tag::Preposition && words[i + 3].tag == Tag::Pronoun)
            becomesFormOf(words[i], EnglishForm::Past, Tag::Verb, lexicon);
        else if (words[i].tag == Tag::Participle &&
                 words[i - 1].lemma == "and" && // "and watched the people go"
                 isOneOf(words[i].lemma, {"watch", "hear", "help", "notice"}) &&
                 words[i + 1].tag == Tag::Determiner)
            becomesFormOf(words[i], EnglishForm::Past, Tag::Verb, lexicon);
}

// "hear the clock ticking", "smell something burning": what it does
void findSensedDeeds(Words& words, const Lexicon& lexicon)
{
    // Counts exactly: "hear the clock ticking" has the verb three words back, then determiner and
    // noun. With "old" before "clock" the pattern doesn't fit.
    for (std::size_t i = 3; i < words.size(); ++i)
        if (words[i].tag == Tag::Noun && words[i].surface.ends_with(u"ing") &&
            words[i - 1].tag == Tag::Noun && words[i - 2].tag == Tag::Determiner && endsPart(words, i + 1) &&
            ej::isAmong(ej::Words::Perceiving, words[i - 3].lemma))
            becomesFormOf(words[i], EnglishForm::Ing, Tag::Ing, lexicon);
}

// "It still isn't finished": how things stand, and nothing that somebody does to it
void findFinishedThings(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i < words.size(); ++i) {
        // Passes adverbs and "not" to reach the verb: in "It isn't quite finished" from "quite"
        // over "not" to "is".
        std::size_t be = i - 1;
        while (be > 0 && (words[be].tag == Tag::Adverb || words[be].tag == Tag::Not))
            --be;
        // "by" names who did it and keeps the passive. It is a preposition, which endsPart
        // accepts, so it must be ruled out separately. The "be" has to be in the past here.
        const bool isBroken = words[i].surface == u"broken" && words[be].form == EnglishForm::Past &&
                              endsPart(words, i + 1) && (i + 1 == words.size() || words[i + 1].lemma != "by");
        if (isBroken && words[i].tag == Tag::Participle && words[be].tag == Tag::Be)
            becomes(words[i], Tag::Adjective, WordClass::Adjective, lexicon);
        // Any form of "be" will do, but nothing may follow except a mark or "yet": "finished by
        // noon" stays a participle.
        if (words[i].surface == u"finished" && words[i].tag == Tag::Participle && words[be].tag == Tag::Be &&
            (i + 1 == words.size() || words[i + 1].tag == Tag::Punctuation || words[i + 1].lemma == "yet"))
            becomes(words[i], Tag::Adjective, WordClass::Adjective, lexicon);
    }
}

// "The tickets sold out before …": what they did
void findSales(Words& words, const Lexicon& lexicon)
{
    // The noun directly before it and no finite verb so far show that the sentence still lacks its
    // verb. In "were sold out" the word before is "were", so the quality stays.
    for (std::size_t i = 1; i < words.size(); ++i)
        if (words[i].lemma == "sold out" && words[i].tag == Tag::Adjective && words[i - 1].tag == Tag::Noun &&
            std::none_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(i), isFinite)) {
            words[i].tag = Tag::Verb;
            words[i].form = EnglishForm::Past;
            // The dictionaries have the verb under "sell out", which the spelling "sold out"
            // doesn't give, so lemma and choices are set by hand.
            words[i].lemma = "sell out";
            words[i].choices = choicesAs(WordClass::Verb, "sell out", lexicon);
        }
}

// "It sounds good, but who will pay?": a question of its own
void findSecondQuestions(Words& words)
{
    // The question mark shows that something is asked. In other sentences "who" behind "and" may
    // go on describing a person.
    if (words.empty() || words.back().lemma != "?")
        return;
    // The finite verb right behind it makes it a question: "but who will pay". In "and where he
    // lives" a pronoun follows, and the word stays relative.
    for (std::size_t i = 1; i + 1 < words.size(); ++i)
        if (words[i].tag == Tag::Relative && isOneOf(words[i].lemma, {"who", "where", "when", "why"}) &&
            words[i - 1].tag == Tag::Coordinator && isFinite(words[i + 1]))
            words[i].tag = Tag::Question;
}

// "makes it harder for them to buy a house": a quality that something gets
void findMadeHarder(Words& words, const Lexicon& lexicon)
{
    // As in findDegrees the lemma must be "hard" with the form of a comparison. Here it is "make
    // it" or "find it" before the word, in place of "be", that asks for a quality.
    for (std::size_t i = 2; i < words.size(); ++i)
        if (words[i].surface == u"harder" && words[i].tag == Tag::Adverb && words[i - 1].lemma == "it" &&
            isOneOf(words[i - 2].lemma, {"make", "find"})) {
            words[i].choices = choicesAs(WordClass::Adjective, "hard", lexicon);
            words[i].lemma = "hard";
            words[i].tag = Tag::Adjective;
            words[i].form = EnglishForm::Comparative;
        }
}

// "stamps from all over the world": where they are from
void findOrigins(Words& words)
{
    // "all over the world" is one word and an adverb. Behind "from" a noun is needed, and 世界中 can
    // take the particle for "from".
    for (std::size_t i = 1; i + 1 < words.size(); ++i)
        if (words[i].lemma == "from" && words[i + 1].lemma == "all over the world") {
            words[i + 1].tag = Tag::Noun;
            words[i + 1].choices = {{{"all over the world", WordClass::Noun, "世界中", "n", 0}, 1}};
        }
}

// "got broken", "gets locked out": it was done to them
void findPassivesWithGet(Words& words)
{
    // The participle must end its part: in "got broken glass" the glass is what one got, and "get"
    // stays.
    for (std::size_t i = 1; i + 1 < words.size(); ++i)
        if (words[i].lemma == "get" && words[i].tag == Tag::Verb && words[i + 1].tag == Tag::Participle &&
            endsPart(words, i + 2)) {
            // From here on the pair is "be" with a participle, like any other passive. The form is
            // kept, so "got" is still past; the meanings of "get" would be wrong for "be" and go.
            words[i].tag = Tag::Be;
            words[i].lemma = "be";
            words[i].choices.clear();
        }
}

// "was lighter than it looked", "He was lighter": a quality, no thing to light a fire with
void findComparedThings(Words& words, const Lexicon& lexicon)
{
    // The word before the last is the latest that can fit, since "than" must follow. One adverb
    // may stand behind "be": "was much lighter than".
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        const bool isBehindBe = words[i - 1].tag == Tag::Be ||
                                (words[i - 1].tag == Tag::Adverb && i > 1 && words[i - 2].tag == Tag::Be);
        std::string quality = asciiLower(words[i].surface);
        if (words[i].tag != Tag::Noun || !quality.ends_with("er") ||
            !words[i + 1].lemma.starts_with("than") || !isBehindBe)
            continue;
        // Takes "er" away: "lighter" gives "light". "nicer" gives "nic", which no dictionary
        // should know, and the second try adds the "e" again. That works because a failed
        // becomesQuality changes nothing.
        quality.resize(quality.size() - 2);
        if (!becomesQuality(words[i], quality, EnglishForm::Comparative, lexicon))
            becomesQuality(words[i], quality + "e", EnglishForm::Comparative, lexicon);
    }
}

// "bring me flowers": what one gets, and nothing that flowers
void findGivenThings(Words& words, const Lexicon& lexicon)
{
    // In "The invoice that you sent us shows the wrong address", "that" stands four words before
    // "shows" and a determiner follows, so "shows" is the verb of the whole sentence and no gift.
    const auto isMainVerb = [&](std::size_t i) { // "The invoice you sent us shows the wrong address"
        return i + 1 < words.size() && i > 3 && words[i - 4].tag == Tag::Relative &&
               (words[i + 1].tag == Tag::Determiner || words[i + 1].tag == Tag::Preposition);
    };
    // Plurals look like verbs with "s": "bring me flowers". Food has often no plural, so its base
    // form is taken too, but only at the end of a part: "cook us fish".
    for (std::size_t i = 2; i < words.size(); ++i)
        if (words[i].tag == Tag::Verb && !isMainVerb(i) &&
            (words[i].form == EnglishForm::S || (isOf(words[i], "Food") && endsPart(words, i + 1))) &&
            words[i - 1].tag == Tag::Pronoun &&
            isOneOf(words[i - 1].lemma, {"me", "us", "him", "her", "them", "you"}) &&
            isOneOf(words[i - 2].lemma, {"bring", "give", "send", "buy", "show", "tell", "write", "lend",
                                         "serve", "cook", "feed", "ask"}) &&
            !choicesAs(WordClass::Noun, words[i].lemma, lexicon).empty()) {
            // Looks up the lemma and keeps the form, so "flowers" is still several of "flower".
            // `becomes` would search for "flowers" and call it a base form.
            words[i].tag = Tag::Noun;
            words[i].choices = choicesAs(WordClass::Noun, words[i].lemma, lexicon);
        }
}

// "was once a famous actor": in those days, and not a single time
void findFormerTimes(Words& words)
{
    // What follows tells what somebody was: "was once a famous actor", "was once famous". Without
    // a determiner or an adjective behind it, "once" may still count.
    for (std::size_t i = 1; i + 1 < words.size(); ++i)
        if (words[i].lemma == "once" && words[i].tag == Tag::Adverb && words[i - 1].tag == Tag::Be &&
            words[i - 1].form == EnglishForm::Past &&
            (words[i + 1].tag == Tag::Determiner || words[i + 1].tag == Tag::Adjective)) {
            // The lemma changes with the meaning, so that rules which know "once" as a number of
            // times pass it by.
            words[i].lemma = "formerly";
            words[i].choices = {{{"formerly", WordClass::Adverb, "かつて", "", 0}, 1}};
        }
}

// "The shirt has a hole in it": there it is, as "has" says already
void leaveItsPlaceOut(Words& words)
{
    // Subject, "has", the thing and "in" need four words, so 3 is the first place for the
    // preposition.
    for (std::size_t i = 3; i + 1 < words.size(); ++i) {
        const bool isItself = words[i].tag == Tag::Preposition && words[i + 1].lemma == "it" &&
                              isOneOf(words[i].lemma, {"in", "on"}) && endsPart(words, i + 2) &&
                              words[i - 1].tag == Tag::Noun;
        // Goes back over the thing to its verb: in "The shirt has a hole in it" from "hole" over
        // "a" to "has".
        std::size_t verb = i - 1;
        while (verb > 0 && (words[verb].tag == Tag::Noun || words[verb].tag == Tag::Determiner ||
                            words[verb].tag == Tag::Adjective || words[verb].tag == Tag::Number))
            --verb;
        // The subject must be a thing, for then "it" is that very thing. In "He has a picture on
        // it" the "it" is something else and has to be translated.
        const bool isThing = verb > 0 && !words[verb - 1].isPerson && words[verb - 1].tag != Tag::Pronoun;
        if (isItself && words[verb].tag == Tag::Have && isThing) {
            // Takes preposition and "it" out together. `i` no longer fits the words then, so the
            // search ends here.
            leaveOut(words, i, 2);
            return;
        }
    }
}

// "ate so much that …": a lot
void findMuch(Words& words)
{
    // The word behind must carry the lemma "to such a degree that" when this runs; no rule here
    // gives it that lemma. A plain "that" leaves "so much" as it was.
    for (std::size_t i = 0; i + 1 < words.size(); ++i)
        if (words[i].lemma == "so much" && words[i].tag == Tag::Adverb &&
            words[i + 1].lemma == "to such a degree that")
            words[i].choices = {{{"so much", WordClass::Adverb, "とてもたくさん", "", 0}, 1}};
}

// "the only yellow house": no other is
void findOnlyOnes(Words& words, const Lexicon& lexicon)
{
    // Determiner before, adjective and noun behind: "only" belongs to the noun, and as an
    // adjective it can stand before it like "yellow".
    for (std::size_t i = 1; i + 2 < words.size(); ++i)
        if (words[i].lemma == "only" && words[i].tag == Tag::Adverb && words[i - 1].tag == Tag::Determiner &&
            words[i + 1].tag == Tag::Adjective && words[i + 2].tag == Tag::Noun)
            becomes(words[i], Tag::Adjective, WordClass::Adjective, lexicon);
}

// "since the museum reopened": what it did, and no reopened museum
void findPastsBehindJoints(Words& words, const Lexicon& lexicon)
{
    // Joint, determiner, noun and participle take four words, and the participle must be the last
    // before a mark. "after the concert recorded in May" goes on and may well mean a recorded
    // concert.
    for (std::size_t i = 3; i < words.size(); ++i) {
        const bool isEnd = i + 1 == words.size() || words[i + 1].tag == Tag::Punctuation;
        if (words[i].tag != Tag::Participle || !words[i].surface.ends_with(u"ed") || !isEnd ||
            words[i - 1].tag != Tag::Noun || words[i - 2].tag != Tag::Determiner ||
            !isOneOf(words[i - 3].lemma, {"since", "after", "before", "until", "when"}))
            continue;
        // Only with a verb behind it does "since" begin a clause, so its tag waits for the result.
        if (becomesFormOf(words[i], EnglishForm::Past, Tag::Verb, lexicon))
            words[i - 3].tag = Tag::Subordinator;
    }
}

// "who retired last year": behind "who" stands what he did. "to the school plays": things that one goes to
void findVerbsBehindWho(Words& words, const Lexicon& lexicon)
{
    bool hasVerb = false;
    for (std::size_t i = 1; i < words.size(); ++i) {
        // The noun behind "whose" needs a verb of its own. No test for "ed" is needed, as
        // becomesFormOf refuses a participle that isn't also a past: "stolen" stays.
        if (words[i].tag == Tag::Participle && i > 1 && words[i - 1].tag == Tag::Noun &&
            words[i - 2].lemma == "whose") // "the man whose dog saved my life"
            becomesFormOf(words[i], EnglishForm::Past, Tag::Verb, lexicon);
        // An "ed" word straight behind the relative word can't be a quality, as no "be" stands
        // between them.
        const bool isDeed = words[i - 1].tag == Tag::Relative &&
                            isOneOf(words[i - 1].lemma, {"who", "which", "that"}) &&
                            (words[i].tag == Tag::Adjective || words[i].tag == Tag::Participle) &&
                            words[i].surface.ends_with(u"ed");
        if (isDeed)
            becomesFormOf(words[i], EnglishForm::Past, Tag::Verb, lexicon);
        // "We went to the school plays": the sentence has "went" already, and "plays" ends a group
        // that began with a preposition and a determiner. Without an earlier verb it may be the
        // verb that is missing.
        const bool isThing = i > 2 && hasVerb && words[i].tag == Tag::Verb &&
                             words[i].form == EnglishForm::S && words[i - 1].tag == Tag::Noun &&
                             words[i - 2].tag == Tag::Determiner && words[i - 3].tag == Tag::Preposition &&
                             endsPart(words, i + 1) && words[i - 1].form != EnglishForm::S;
        if (isThing && !choicesAs(WordClass::Noun, words[i].lemma, lexicon).empty()) {
            // The lemma is looked up and the form S kept, so it stays several plays.
            words[i].tag = Tag::Noun;
            words[i].choices = choicesAs(WordClass::Noun, words[i].lemma, lexicon);
        }
        // Comes last, so that a word never counts as its own earlier verb, and one just made a
        // noun doesn't count at all. A verb straight behind a relative word belongs to the inner
        // clause.
        hasVerb = hasVerb || (isFinite(words[i]) && words[i - 1].tag != Tag::Relative);
    }
}

// "My husband hates being early", "his brother studies": what a person does, where nothing else is a verb
void findDeedsOfPeople(Words& words, const Lexicon& lexicon)
{
    std::size_t first = 0; // of the clause
    for (std::size_t i = 1; i < words.size(); ++i) {
        const bool begins = words[i].tag == Tag::Punctuation || words[i].tag == Tag::Coordinator ||
                            words[i].tag == Tag::Subordinator || words[i].tag == Tag::Relative;
        // A joint or mark opens a new clause behind it. `first` may lie past the end then, but it
        // is used only for a later word.
        if (begins) {
            first = i + 1;
            continue;
        }
        // An interjection counts as well, so a part with one in it is not searched for a missing
        // verb.
        const auto isAct = [](const EnglishWord& word) {
            return isFinite(word) || word.tag == Tag::Interjection;
        };
        const auto start = words.begin() + static_cast<std::ptrdiff_t>(first);
        // Reaches to the next mark, over any joints. The test for a lone noun is therefore strict:
        // a verb in a following clause forbids the change too.
        const auto end = std::find_if(words.begin() + static_cast<std::ptrdiff_t>(i), words.end(),
                                      [](const EnglishWord& word) { return word.tag == Tag::Punctuation; });
        // "his brother studies": a determiner first, then a person in the singular, then a word in
        // "s", and nothing finite up to the mark. Behind a plural such as "brothers" a verb would
        // have no "s".
        const bool isLone =
            i > first + 1 && words[i].tag == Tag::Noun && words[i].form == EnglishForm::S &&
            ((words[i - 1].tag == Tag::Noun && words[i - 1].isPerson) ||
             isOneOf(words[i - 1].lemma, {"one", "other"})) && // "the last one leaves at four"
            words[i - 1].form != EnglishForm::S &&
            words[first].tag == Tag::Determiner && std::none_of(start, end, isAct);
        // Stops at joints as well. In "The last train back leaves before the concert ends" it
        // stops at "before", so "ends" doesn't hide that "leaves" is the missing verb.
        const auto next = std::find_if(
            words.begin() + static_cast<std::ptrdiff_t>(i), words.end(), [](const EnglishWord& word) {
                return word.tag == Tag::Punctuation || word.tag == Tag::Subordinator ||
                       word.tag == Tag::Coordinator || word.tag == Tag::Relative;
            });
        // Such verbs have things as subjects, so no person is asked for; the list takes the place
        // of that test. "of" behind it tells a noun: "the leaves of the tree".
        const bool isCourse = // "The last train back leaves before the concert ends"
            i > first + 1 && words[i].tag == Tag::Noun && words[first].tag == Tag::Determiner &&
            isOneOf(asciiLower(words[i].surface),
                    {"leaves", "stops", "starts", "costs", "takes", "opens", "closes", "lasts", "smells",
                     "tastes", "sounds", "needs", "works"}) &&
            words[i - 1].form != EnglishForm::S && std::none_of(start, next, isAct) && i + 1 < words.size() &&
            words[i + 1].lemma != "of";
        if (isCourse)
            becomesFormOf(words[i], EnglishForm::S, Tag::Verb, lexicon);
        // A plural subject takes "like" without "s", and with no other verb in the clause it can't
        // compare.
        if (words[i].surface == u"like" && words[i].tag == Tag::Preposition &&
            i > first && // "the birds like it"
            words[i - 1].tag == Tag::Noun && words[i - 1].form == EnglishForm::S &&
            std::none_of(start, next, isAct))
            becomesVerb(words[i], lexicon);
        // Straight behind "have" the word completes the verb, so it must be a participle with the
        // meanings of "miss" and not the quality.
        if (isOneOf(asciiLower(words[i].surface), {"missed", "skipped", "forgotten", "finished"}) &&
            words[i].tag == Tag::Adjective && words[i - 1].tag == Tag::Have) // "had missed lunch"
            becomesFormOf(words[i], EnglishForm::Participle, Tag::Participle, lexicon);
        // "bored by" names the cause and stays a passive. Elsewhere the whole word "bored" is
        // looked up as an adjective, hence the base form.
        if (words[i].surface == u"bored" && words[i].tag == Tag::Participle && i + 1 < words.size() &&
            words[i + 1].lemma != "by") // "tired or just bored"
            becomesQuality(words[i], "bored", EnglishForm::Base, lexicon);
        // Counts back from the "ing" word: "be", the modal, then the subject. In "She will be
        // teaching Class 4" these are at 2, 1 and 0. The noun behind is the object of the deed.
        const bool isGoingOn = // "will be teaching Class 4", but "There will be parking"
            i > 2 && words[i].tag == Tag::Noun && words[i].surface.ends_with(u"ing") &&
            words[i - 1].lemma == "be" && words[i - 2].tag == Tag::Modal && words[i - 3].tag != Tag::There &&
            i + 1 < words.size() && words[i + 1].tag == Tag::Noun;
        if (isGoingOn)
            becomesFormOf(words[i], EnglishForm::Ing, Tag::Ing, lexicon);
        // "being" directly behind is proof enough, so here neither a person nor a clause without
        // other verbs is asked for.
        const bool isState = i + 1 < words.size() && words[i + 1].tag == Tag::Be && // "hates being early"
                             words[i + 1].form != EnglishForm::Past && words[i + 1].surface == u"being";
        if (isLone || (isState && words[i].tag == Tag::Noun && words[i].form == EnglishForm::S))
            becomesFormOf(words[i], EnglishForm::S, Tag::Verb, lexicon);
    }
}

// "Someone named Smith called", "Nobody called Peter lives here": the name says who, and the verb comes
// behind
void findNamedPeople(Words& words, const Lexicon& lexicon)
{
    // Name and verb have to follow, so the last two words can't be "named" or "called" in this
    // sense.
    for (std::size_t i = 1; i + 2 < words.size(); ++i) {
        const Tag before = words[i - 1].tag;
        if (!isOneOf(asciiLower(words[i].surface), {"named", "called"}) || words[i].tag == Tag::Noun ||
            !(before == Tag::Noun || isOneOf(words[i - 1].lemma, {"someone", "somebody", "nobody", "no one",
                                                                  "anyone", "anybody", "everyone"})))
            continue;
        // Collects the name, which may have several words with capitals: in "Someone named John
        // Smith called" `behind` moves from "John" to the second verb.
        std::size_t behind = i + 1;
        while (behind < words.size() && words[behind].tag == Tag::Noun && words[behind].surface[0] >= u'A' &&
               words[behind].surface[0] <= u'Z')
            ++behind;
        // Without a name, or with nothing behind it, "called" may be the only verb there is.
        if (behind == i + 1 || behind == words.size())
            continue;
        // This verb must be mended first, because the next test asks whether it is finite.
        if (words[behind].tag == Tag::Participle)
            becomesFormOf(words[behind], EnglishForm::Past, Tag::Verb, lexicon);
        // The verb is found by its past form, which gives the lemma and meanings of "name" or
        // "call"; then the form is set to match the tag. In "Somebody called Peter yesterday" no
        // finite verb follows, and "called" remains what somebody did.
        if (isFinite(words[behind]) && becomesFormOf(words[i], EnglishForm::Past, Tag::Participle, lexicon))
            becomesParticiple(words[i]);
    }
}

// "was praised and laughed", "A sound occurred during the night": what nobody can do to another, one does
// oneself
void findOwnDeeds(Words& words, const Lexicon& lexicon)
{
    // What the clause has had before the word at `i`.
    bool hasVerb = false, hasHave = false;
    for (std::size_t i = 1; i < words.size(); ++i) {
        const EnglishWord& before = words[i - 1];
        // A new clause starts from nothing. A mark before "and" is the exception: in "He was
        // praised, and laughed" the second verb still leans on the first.
        if (before.tag == Tag::Subordinator || before.tag == Tag::Relative ||
            (before.tag == Tag::Punctuation && words[i].tag != Tag::Coordinator))
            hasVerb = hasHave = false;
        hasVerb = hasVerb || isFinite(before);
        hasHave = hasHave || before.tag == Tag::Have;
        // Behind "have" the participle is right: "has arrived". The verbs listed take no object,
        // so a passive makes no sense with them.
        if (words[i].tag != Tag::Participle || hasHave ||
            !isOneOf(words[i].lemma, {"laugh", "smile", "cry", "die", "faint", "arrive", "disappear", "sleep",
                                      "sigh", "nod", "happen", "occur", "appear", "go", "come"}))
            continue;
        // Passes adverbs to find the joint: in "fell and suddenly laughed" from "suddenly" to
        // "and".
        std::size_t joint = i - 1;
        while (joint > 0 && words[joint].tag == Tag::Adverb)
            --joint;
        // Behind a joint the clause needs an earlier verb to go on from: "was praised and
        // laughed". Elsewhere it must have none yet, and a noun directly before as the subject: "A
        // sound occurred".
        if (words[joint].tag == Tag::Coordinator ? hasVerb : !hasVerb && before.tag == Tag::Noun)
            becomesFormOf(words[i], EnglishForm::Past, Tag::Verb, lexicon);
    }
}

} // namespace

// The order is part of the rules: they share the words, and many ask whether a verb is finite,
// which earlier ones may have changed. A new rule has to be placed with regard to those that read
// or write the same tags.
void reviewClauseWords(Words& words, const Lexicon& lexicon)
{
    findReceivingHer(words);
    findJoinedDeeds(words, lexicon);
    findJoinedQualities(words, lexicon);
    findThingsBehindArticle(words, lexicon);
    findDegrees(words, lexicon);
    findBothDeeds(words, lexicon);
    findLikedThings(words, lexicon);
    findVerbsBehindClauses(words, lexicon);
    findAmounts(words, lexicon);
    findComingVerbs(words, lexicon);
    findSinces(words);
    findAskedPlaces(words);
    findFurtherOnes(words);
    findMereDeeds(words);
    findVerbsBehindPrepositions(words, lexicon);
    findThoseTimes(words);
    findSooner(words, lexicon);
    findRemarksAboutPeople(words);
    findKeptStates(words, lexicon);
    findSomeDay(words);
    findRoles(words);
    findDoneDeeds(words);
    findNowhere(words);
    findSecondDeeds(words, lexicon);
    findSensedDeeds(words, lexicon);
    findFinishedThings(words, lexicon);
    findSales(words, lexicon);
    findSecondQuestions(words);
    findMadeHarder(words, lexicon);
    findOrigins(words);
    findPassivesWithGet(words);
    findComparedThings(words, lexicon);
    findGivenThings(words, lexicon);
    findFormerTimes(words);
    leaveItsPlaceOut(words);
    findMuch(words);
    findOnlyOnes(words, lexicon);
    findPastsBehindJoints(words, lexicon);
    findVerbsBehindWho(words, lexicon);
    findTimes(words);
    findVerbPairs(words, lexicon);
    findPurposes(words, lexicon);
    findDeedsInRow(words, lexicon);
    findLikingInClause(words, lexicon);
    findNamedAdverbs(words, lexicon);
    findNamedPeople(words, lexicon);
    findOwnDeeds(words, lexicon);
    // Stands last because it mostly fills in a verb where a clause has none. All other rules must
    // have made their verbs by then, or a noun would become a second one.
    findDeedsOfPeople(words, lexicon);
}

} // namespace translation
