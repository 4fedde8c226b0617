/*
 * Corrects the tags and forms of an analysed English sentence in place, where the spelling of a
 * verb form alone does not settle its reading. The passes share one vector of words and run in a
 * fixed order, so each one sees what the passes before it have changed. A pass looks for a pattern
 * of neighbouring tags and lemmas and leaves the word as it was when the pattern does not fit.
 * Simple changes are written straight into tag, form or choices; the others go through helpers
 * such as becomesFormOf and becomesQuality, most of which take the lexicon.
 */
#include "outside/translation_server/english_alike_forms.h"

#include "outside/translation_server/english_changes.h"
#include "outside/translation_server/english_tokens.h"

#include <algorithm>

namespace translation {

namespace {

using Words = std::vector<EnglishWord>;

// Compares the written form and not the lemma, so "cuts" and "cutting", which show their form, do
// not count.
bool isSameInPast(const EnglishWord& word)
{
    // Only the part before the first space is compared, so an entry of several words such as "shut
    // down" is found by "shut". Without a space, find gives npos and substr keeps the whole word.
    return word.tag == Tag::Verb && isOneOf(asciiLower(word.surface.substr(0, word.surface.find(u' '))),
                                            {"put", "cut", "hit", "set", "shut", "hurt", "quit", "split",
                                             "let", "read", "cost", "spread", "burst", "beat", "bet"});
}

bool isActor(const EnglishWord& word)
{
    // Nouns are not covered here; findTime accepts them as subjects by a test of its own.
    return isOneOf(word.lemma, {"i", "you", "he", "she", "it", "we", "they", "someone", "somebody",
                                "everyone", "everybody", "nobody"});
}

// "in 2022", "after spending fifteen years there"
bool isOver(const Words& words, std::size_t i)
{
    const std::string& year = words[i].lemma;
    // Four digits that begin with 1 or 2 are a year only after "in" and with no noun behind: "in
    // 2022" fits, "in 2000 cases" does not.
    const bool isYear = i > 0 && words[i].tag == Tag::Number && year.size() == 4 &&
                        (year[0] == '1' || year[0] == '2') &&
                        year.find_first_not_of("0123456789") == year.npos && words[i - 1].lemma == "in" &&
                        (i + 1 == words.size() || words[i + 1].tag != Tag::Noun);
    // Both forms count only as the first two words of the sentence, and i is the place of the
    // second one.
    return isYear || (i == 1 && words[0].lemma == "after" && words[1].surface == u"spending") ||
           (i == 1 && words[0].lemma == "after" && words[1].lemma == "spend");
}

// Verbs that are the same in the past: by the other verbs and the times
void findTime(Words& words)
{
    // The first loop gathers signs of past and present from the whole sentence, the second one
    // uses them. In "we cut costs in 2022" the year at index 4 sets wasBefore, and "cut" at index
    // 1 with the subject "we" then becomes past.
    bool wasBefore = false, isNow = false;
    for (std::size_t i = 0; i < words.size(); ++i) {
        // A verb behind "to" or a modal has its base form whatever the time is, so it must not
        // count as a sign of the present.
        const bool isHelped = i > 0 && (words[i - 1].tag == Tag::To || words[i - 1].tag == Tag::Modal);
        // The verbs in question are no evidence either, or their provisional form would decide
        // about itself.
        if (isSameInPast(words[i]) || isHelped)
            continue;
        wasBefore =
            wasBefore || isOver(words, i) || (isFinite(words[i]) && words[i].form == EnglishForm::Past);
        // A modal is no sign of the present, but one in a past form can still set wasBefore above.
        isNow =
            isNow || (isFinite(words[i]) && words[i].tag != Tag::Modal && words[i].form != EnglishForm::Past);
    }
    for (std::size_t i = 1; i < words.size(); ++i) {
        std::size_t subject = i - 1;
        // Steps over adverbs to reach the subject: from "read" in "she never read" past "never" to
        // "she".
        while (subject > 0 && words[subject].tag == Tag::Adverb)
            --subject;
        if (!isSameInPast(words[i]) || !(isActor(words[subject]) || words[subject].tag == Tag::Noun))
            continue;
        // With a determiner behind it, "quit" needs no other sign of the past, but a sign of the
        // present still overrules it. "You quit the job" is left out.
        const bool isOnce = // "I quit my job"
            words[i].lemma == "quit" && i + 1 < words.size() && words[i + 1].tag == Tag::Determiner &&
            words[subject].lemma != "you";
        // In the present these subjects would need an s on the verb, so a base form means the
        // past, whatever other verbs say. The subject must open its clause: in "Did she read it"
        // another word stands before "she", and "read" stays a base form.
        const bool isOther = // "She never read it": she reads
            isOneOf(words[subject].lemma,
                    {"he", "she", "someone", "somebody", "everyone", "everybody", "nobody"}) &&
            words[i].form == EnglishForm::Base &&
            (subject == 0 || words[subject - 1].tag == Tag::Coordinator ||
             words[subject - 1].tag == Tag::Punctuation);
        // Mixed signs, past and present together, leave the form as it was unless isOther holds. A
        // noun as subject passes the check above but can only reach the branch for "cost".
        if (isOther || (!isNow && (wasBefore || isOnce) && isActor(words[subject])))
            words[i].form = EnglishForm::Past;
        else if (isNow && !wasBefore && words[i].lemma == "cost" &&
                 (words[subject].lemma == "they" || words[subject].form == EnglishForm::S))
            words[i].form = EnglishForm::Base;
    }
}

// "has lost pressure and shut itself down", "had packed his bag and put it by the door": has done both
void findPerfects(Words& words)
{
    // Starts at 3 because the shortest pattern has four words: have, participle, coordinator,
    // verb. findTime does not touch these verbs, since the coordinator before them is no subject.
    for (std::size_t i = 3; i < words.size(); ++i) {
        if (words[i - 1].tag != Tag::Coordinator || !isSameInPast(words[i]))
            continue;
        // Goes back to the nearest finite verb but not past punctuation or a relative, so that a
        // "have" from another clause is not taken.
        std::size_t verb = i - 1;
        while (verb > 0 && !isFinite(words[verb]) && words[verb].tag != Tag::Punctuation &&
               words[verb].tag != Tag::Relative)
            --verb;
        // The participle must directly follow "have". The index verb + 1 is at most i, so it stays
        // inside the sentence.
        if (words[verb].tag == Tag::Have && words[verb + 1].tag == Tag::Participle)
            becomesParticiple(words[i]);
    }
}

// "started the firm and never really retired": what he did, and no quality
void findDeniedDeeds(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 2; i < words.size(); ++i) {
        if (words[i].tag != Tag::Adjective || !words[i].surface.ends_with(u"ed"))
            continue;
        // Goes back over adverbs and stops at "never": from "retired" over "really" in "and never
        // really retired".
        std::size_t first = i - 1;
        while (first > 0 && words[first].tag == Tag::Adverb && words[first].lemma != "never")
            --first;
        // The coordinator or actor before "never" is what rules out "is never tired", where a verb
        // stands there and the adjective is right. A noun behind also keeps the adjective, as in
        // "never tired workers".
        const bool isDeed = words[first].lemma == "never" && first > 0 &&
                            (words[first - 1].tag == Tag::Coordinator || isActor(words[first - 1])) &&
                            (i + 1 == words.size() || words[i + 1].tag != Tag::Noun);
        if (isDeed)
            becomesFormOf(words[i], EnglishForm::Past, Tag::Verb, lexicon);
    }
}

// "My papers got soaked": what happened to them, and no soaked papers
void findSufferedDeeds(Words& words)
{
    for (std::size_t i = 1; i < words.size(); ++i) {
        // The verb and its "get" are a single word here, with a lemma that begins with "get ".
        if (words[i].tag != Tag::Participle || !words[i].lemma.starts_with("get ") ||
            words[i - 1].tag != Tag::Noun)
            continue;
        // Widens the range to the clause around the word. Backwards it ends at punctuation, a
        // coordinator or a subordinator, forwards only at punctuation, so a finite verb behind
        // "and" also counts.
        std::size_t first = i, last = i + 1;
        while (first > 0 && words[first - 1].tag != Tag::Punctuation &&
               words[first - 1].tag != Tag::Coordinator && words[first - 1].tag != Tag::Subordinator)
            --first;
        while (last < words.size() && words[last].tag != Tag::Punctuation)
            ++last;
        const auto begin = words.begin();
        // A clause that already has a finite verb needs no second one, and the participle is kept.
        if (std::none_of(begin + static_cast<std::ptrdiff_t>(first),
                         begin + static_cast<std::ptrdiff_t>(last), isFinite)) {
            words[i].tag = Tag::Verb;
            words[i].form = EnglishForm::Past;
        }
    }
}

// "far more stock than we had planned for"
void findMuchMore(Words& words)
{
    for (std::size_t i = 0; i + 2 < words.size(); ++i)
        if (isOneOf(words[i].lemma, {"much", "far"}) && words[i].tag == Tag::Adjective &&
            isOneOf(words[i + 1].lemma, {"more", "fewer", "less"}) && words[i + 2].tag == Tag::Noun &&
            !words[i].choices.empty()) {
            // The check for choices above is needed because front() must have an entry to change.
            // Cutting the list to one drops the other translations, which belong to the adjective
            // reading.
            words[i].tag = Tag::Adverb;
            words[i].choices.resize(1);
            words[i].choices.front().entry.wordClass = WordClass::Adverb;
            words[i].choices.front().entry.translation = "はるかに";
        }
}

// "the newly discovered lands", "a recently built house"
void findDoneThings(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 2; i + 1 < words.size(); ++i) {
        EnglishWord& how = words[i - 1];
        // Both lists are closed: only these adverbs with these words are taken, with a noun
        // directly behind.
        const bool isDone = // "the most widely used drug"
            how.tag == Tag::Adverb && isOneOf(how.lemma, {"widely", "commonly", "frequently", "highly"}) &&
            (words[i].tag == Tag::Adjective || words[i].tag == Tag::Verb) && words[i + 1].tag == Tag::Noun &&
            isOneOf(asciiLower(words[i].surface),
                    {"used", "spoken", "read", "sold", "played", "grown", "worn"});
        // When becomesFormOf reports failure, the adverb and "most" stay untouched as well.
        if (!isDone || !becomesFormOf(words[i], EnglishForm::Participle, Tag::Participle, lexicon))
            continue;
        words[i].form = EnglishForm::Participle;
        if (words[i - 2].lemma != "most" || how.choices.empty())
            continue;
        // "Most" moves into the translation of the adverb and is then left out, or it would be
        // said twice. The list is cut to one choice first, so the choice that gets the prefix is
        // the one that remains. leaveOut comes last because how refers into words.
        how.choices.resize(1);
        how.choices.front().entry.translation = "最も" + how.choices.front().entry.translation;
        leaveOut(words, i - 2);
    }
    // Between a determiner with its adverb and a noun there is no subject for a past verb, so it
    // must describe the noun: the, newly, discovered, lands.
    for (std::size_t i = 2; i + 1 < words.size(); ++i)
        if (words[i].tag == Tag::Verb && words[i].form == EnglishForm::Past &&
            words[i - 1].tag == Tag::Adverb && words[i - 1].surface.ends_with(u"ly") &&
            words[i - 2].tag == Tag::Determiner && words[i + 1].tag == Tag::Noun)
            becomesParticiple(words[i]);
}

// "keeps buildings cool", "leaves the skin clean"
void findKeptQualities(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 2; i < words.size(); ++i) {
        // The quality has to end its phrase. With an object behind, as in "clean the skin", the
        // word is a real verb.
        const bool isEnd = i + 1 == words.size() || words[i + 1].tag == Tag::Punctuation ||
                           words[i + 1].tag == Tag::Preposition || words[i + 1].tag == Tag::Subordinator ||
                           words[i + 1].tag == Tag::Coordinator;
        if (words[i].tag != Tag::Verb || words[i].form != EnglishForm::Base || !isEnd ||
            (words[i - 1].tag != Tag::Noun && words[i - 1].tag != Tag::Pronoun) ||
            !isOneOf(words[i].lemma, {"cool", "warm", "dry", "clean", "open"}))
            continue;
        // Goes back over the object to the verb that governs it: from "cool" over "buildings" to
        // "keeps".
        std::size_t verb = i - 1;
        while (verb > 0 && (words[verb].tag == Tag::Noun || words[verb].tag == Tag::Determiner ||
                            words[verb].tag == Tag::Adjective || words[verb].tag == Tag::Pronoun))
            --verb;
        if (words[verb].tag == Tag::Verb && isOneOf(words[verb].lemma, {"keep", "leave"}))
            becomesQuality(words[i], words[i].lemma, EnglishForm::Base, lexicon);
    }
}

// "found the film boring", "makes the text very confusing": how somebody finds it, and nothing it does
void findFoundQualities(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 2; i < words.size(); ++i) {
        const bool isEnd = i + 1 == words.size() || words[i + 1].tag == Tag::Punctuation ||
                           words[i + 1].tag == Tag::Preposition || words[i + 1].tag == Tag::Subordinator ||
                           words[i + 1].tag == Tag::Coordinator || words[i + 1].tag == Tag::To;
        // Besides the ends used in findKeptQualities, "to" is allowed, as in "found the film
        // boring to watch".
        if (words[i].tag != Tag::Ing || !isEnd)
            continue;
        if (isOneOf(words[i - 1].lemma, {"look", "sound"}) &&
            words[i - 1].tag == Tag::Verb) // "looks stunning"
            becomesQuality(words[i], asciiLower(words[i].surface), EnglishForm::Base, lexicon);
        // Two walks lead to the verb: first over adverbs to the noun, then over the noun phrase.
        // In "makes the text very confusing" they go from "very" to "text" and on to "makes".
        // Where no noun ends the object, the word stays as it is.
        std::size_t verb = i - 1;
        while (verb > 0 && words[verb].tag == Tag::Adverb)
            --verb;
        if (words[verb].tag != Tag::Noun)
            continue;
        while (verb > 0 && (words[verb].tag == Tag::Noun || words[verb].tag == Tag::Determiner ||
                            words[verb].tag == Tag::Adjective || words[verb].tag == Tag::Possessive))
            --verb;
        // The list is closed because the same pattern also holds real deeds, as in "found the man
        // sleeping".
        if (words[verb].tag == Tag::Verb && isOneOf(words[verb].lemma, {"find", "make"}) &&
            isOneOf(asciiLower(words[i].surface),
                    {"boring",     "interesting",   "confusing",  "tiring",     "amusing",    "disappointing",
                     "stunning",   "exhausting",    "inspiring",  "welcoming",  "annoying",   "exciting",
                     "surprising", "embarrassing",  "relaxing",   "charming",   "disturbing", "frightening",
                     "shocking",   "frustrating",   "convincing", "refreshing", "depressing", "satisfying",
                     "touching",   "entertaining",  "appealing",  "irritating", "rewarding",  "challenging",
                     "worrying",   "disgusting",    "puzzling",   "moving",     "misleading", "overwhelming",
                     "demanding",  "uninteresting", "fascinating"}))
            becomesQuality(words[i], asciiLower(words[i].surface), EnglishForm::Base, lexicon);
    }
}

// "You were only trying to help": what somebody does, and nothing that tires others
void findTrying(Words& words, const Lexicon& lexicon)
{
    // The "to" behind decides; "a trying day" stays an adjective.
    for (std::size_t i = 0; i + 1 < words.size(); ++i)
        if (words[i].tag == Tag::Adjective && words[i].surface == u"trying" && words[i + 1].tag == Tag::To)
            becomesFormOf(words[i], EnglishForm::Ing, Tag::Ing, lexicon);
}

// "He speaks French, too": the language
void findLanguages(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i < words.size(); ++i) {
        // Before a noun or another adjective the word describes what follows, as in "study French
        // history", and stays an adjective.
        const bool isBeforeNoun =
            i + 1 < words.size() && (words[i + 1].tag == Tag::Noun || words[i + 1].tag == Tag::Adjective);
        if (words[i].tag == Tag::Adjective && !isBeforeNoun && words[i - 1].tag == Tag::Verb &&
            isOneOf(words[i - 1].lemma, {"speak", "learn", "study", "teach", "understand"}) &&
            isOf(words[i], "Language"))
            becomes(words[i], Tag::Noun, WordClass::Noun, lexicon);
    }
}

} // namespace

void tellAlikeFormsApart(Words& words, const Lexicon& lexicon)
{
    // findTime comes before findDeniedDeeds, so the past verbs made there are no evidence for it.
    // findTrying comes after findFoundQualities, which could otherwise turn its result back into a
    // quality behind "look" or "sound". The loops add to the index and never subtract from the
    // size, so an empty or very short sentence passes through unchanged.
    findTime(words);
    findPerfects(words);
    findDeniedDeeds(words, lexicon);
    findSufferedDeeds(words);
    findMuchMore(words);
    findDoneThings(words, lexicon);
    findKeptQualities(words, lexicon);
    findFoundQualities(words, lexicon);
    findLanguages(words, lexicon);
    findTrying(words, lexicon);
}

} // namespace translation
