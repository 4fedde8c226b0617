/*
 * Finds where the opening of a sentence ends when no comma shows it, and puts the comma in, so
 * that the opening's last noun is not read together with the subject behind it. The entry function
 * goes by the first word: joining words, aims and -ing forms go to a helper for clauses or for
 * deeds, while likenesses and phrases with a preposition are handled in the function itself. A
 * phrase with the verb before the subject gets "there" or is turned round instead. The work is
 * done in the caller's list, and doubtful sentences get no comma.
 */
#include "outside/translation_server/english_opening_phrases.h"

#include "outside/translation_server/ej_numbers.h"
#include "outside/translation_server/english_changes.h"

#include <algorithm>

namespace translation {

namespace {

using Words = std::vector<EnglishWord>;

std::ptrdiff_t place(std::size_t i)
{
    return static_cast<std::ptrdiff_t>(i);
}

// A number whose lemma has four characters passes as a year, so a plain count of "1500" does too.
bool isMoment(const EnglishWord& word)
{
    const bool isYear = word.tag == Tag::Number && word.lemma.size() == 4;
    return isYear || (word.tag == Tag::Noun &&
                      (ej::isTime(word.lemma) || ej::monthOf(word.lemma) > 0 || word.lemma.ends_with("day") ||
                       isOneOf(word.lemma, {"noon", "midnight", "lunch", "dinner", "breakfast", "war",
                                            "christmas", "easter", "work", "school"})));
}

// "weekdays", "most countries": nothing that tells which kind the next noun is of, unlike "sales" and
// "sports".
bool areMany(const EnglishWord& word)
{
    return word.tag == Tag::Noun && word.form == EnglishForm::S &&
           !isOneOf(word.lemma,
                    {"sale", "sales", "sport", "sports", "saving", "savings", "custom", "customs", "good",
                     "goods", "arm", "arms", "system", "systems", "news", "human resources"});
}

// "Under these conditions use", "For security purposes keep": an order follows.
bool isCircumstance(const EnglishWord& word)
{
    return isOneOf(word.lemma, {"condition", "purpose", "situation", "circumstance", "environment", "result",
                                "reason", "temperature", "emergency", "case", "area", "place", "use"}) ||
           isMoment(word);
}

bool isPartOfPhrase(const EnglishWord& word)
{
    return word.tag == Tag::Determiner || word.tag == Tag::Adjective || word.tag == Tag::Noun ||
           word.tag == Tag::Number || word.tag == Tag::Preposition || isOneOf(word.lemma, {"and", "or"});
}

// "In front of you is the old town hall"
bool isBesideSomebody(const Words& words, std::size_t i)
{
    return i > 0 && i + 1 < words.size() && words[i - 1].tag == Tag::Preposition &&
           words[i + 1].tag == Tag::Be &&
           isOneOf(words[i].lemma, {"you", "me", "us", "him", "her", "them", "it"});
}

// Where the subject begins among the nouns from `first` to the verb; `verb` when there is none.
std::size_t beginOfSubject(const Words& words, std::size_t first, std::size_t verb)
{
    // There must be at least one word from first to verb, as the walk starts at the last of them.
    // In "On cold days ten old men slept" it goes from "men" back over "old" and "ten" and stops
    // at "days".
    std::size_t subject = verb - 1;
    while (subject > first && (words[subject - 1].tag == Tag::Adjective ||
                               (words[subject - 1].tag == Tag::Number && !isMoment(words[subject - 1]))))
        --subject;
    // A time before something else, or a plural, ends the phrase earlier than the walk back does,
    // and the first such place wins. In "In 2019 house prices fell" the walk stays at "prices",
    // but this moves the subject to "house".
    for (std::size_t i = first; i + 1 < verb; ++i)
        if ((isMoment(words[i]) && !isMoment(words[i + 1])) || areMany(words[i])) {
            subject = i + 1;
            break;
        }
    // The preposition needs something of its own. In "In old houses" the walk takes both words and
    // leaves none for "in", so the answer is verb.
    const bool hasThing =
        std::any_of(words.begin() + place(first), words.begin() + place(subject),
                    [](const EnglishWord& word) { return word.tag == Tag::Noun || isMoment(word); });
    return hasThing ? subject : verb;
}

// "In cold weather conditions use a thicker oil": an order, and no conditions that use anything
bool doesIt(const EnglishWord& subject, const EnglishWord& verb)
{
    // A base form may be an order, so a single thing before it is refused as its subject: "cooks
    // use" is a statement, "the cook use" is not.
    const bool isOrder = verb.tag == Tag::Verb && verb.form == EnglishForm::Base;
    const bool areSeveral = subject.form == EnglishForm::S || subject.isPerson ||
                            isOneOf(subject.lemma, {"people", "police", "staff", "person"});
    return subject.tag == Tag::Noun && !isCircumstance(subject) && (!isOrder || areSeveral);
}

// "On the table is a vase", "Next to the church stands an old oak"
bool isTurned(const Words& words, std::size_t verb)
{
    const bool isPlaced =
        words[verb].tag == Tag::Be || isOneOf(words[verb].lemma, {"stand", "lie", "hang", "sit", "live"});
    if (!isPlaced || verb + 2 >= words.size() || words.back().lemma == "?")
        return false;
    const auto beginOfMore = // "a lantern that nobody had lit"
        std::find_if(words.begin() + place(verb) + 1, words.end(),
                     [](const EnglishWord& word) { return word.tag == Tag::Relative; });
    return (isOneOf(words[verb + 1].lemma, {"a", "an", "some", "several", "the"}) ||
            words[verb + 1].tag == Tag::Number) &&
           std::none_of(words.begin() + place(verb) + 1, beginOfMore, [](const EnglishWord& word) {
               const EnglishWord& before = *(&word - 1);
               const bool isQuality = word.tag == Tag::Adjective && (&word + 1)->tag != Tag::Noun &&
                                      (&word + 1)->tag != Tag::Adjective;
               // Another finite verb, a participle or an adjective without its noun means more
               // than a bare thing behind the verb, and the sentence is then not taken as turned.
               return (isFinite(word) && before.tag != Tag::Relative) || word.tag == Tag::Participle ||
                      isQuality;
           });
}

// The comma has length 0, as the source has none, and takes the start of words[i], so i must be
// the index of a word. Afterwards that word is at i + 1, and references into the list no longer
// hold.
void putCommaBefore(Words& words, std::size_t i)
{
    EnglishWord comma;
    comma.place = {words[i].place.start, 0};
    comma.surface = u",";
    comma.lemma = ",";
    comma.tag = Tag::Punctuation;
    words.insert(words.begin() + place(i), std::move(comma));
}

// "When the bell rings students leave the room": they are not rung
void endOpeningClause(Words& words)
{
    std::size_t verb = 1;
    while (verb < words.size() && !isFinite(words[verb]))
        ++verb;
    std::size_t next = verb + 1;
    // A second finite verb right behind a noun is the sign of an unmarked main clause. A joining
    // word, a mark or a pronoun on the way leaves the sentence unchanged.
    for (; next < words.size() && !(isFinite(words[next]) && words[next - 1].tag == Tag::Noun); ++next)
        if (words[next].tag == Tag::Punctuation || words[next].tag == Tag::Subordinator ||
            words[next].tag == Tag::Relative || words[next].tag == Tag::Question ||
            words[next].tag == Tag::Coordinator || words[next].tag == Tag::Pronoun)
            return;
    if (next >= words.size())
        return;
    // In "When you open the box parts fall out" this walk goes back from "parts" to "box" and
    // stops behind "the". beginOfSubject then moves first on to "parts".
    std::size_t first = next - 1;
    while (first > verb + 1 &&
           (words[first - 1].tag == Tag::Noun || words[first - 1].tag == Tag::Adjective) &&
           words[first - 2].tag != Tag::Be)
        --first;
    const EnglishWord& before = words[first - 1];
    if (words[first - 2].tag == Tag::Be && before.tag == Tag::Adjective) // "is ready": no ready visitors
        ;
    else if (before.tag == Tag::Determiner || before.tag == Tag::Possessive || before.tag == Tag::Number ||
             before.tag == Tag::Preposition)
        first = beginOfSubject(words, first, next);
    // Here before is still the word in front of the whole run of nouns, while words[first - 1]
    // follows first when it has moved: "the" and "box" in that example. After a verb like "have"
    // the noun may be its object, so no comma is put.
    const bool isWhole = // "When the bell rings", "are finished", but "If you have children"
        before.tag == Tag::Participle || before.tag == Tag::Adjective || before.tag == Tag::Adverb ||
        before.tag == Tag::Noun || words[first - 1].tag == Tag::Noun ||
        isOneOf(before.lemma,
                {"ring",  "open",    "close",  "end",  "start",  "begin", "stop", "arrive", "come",   "go",
                 "leave", "rain",    "snow",   "boil", "rise",   "fall",  "die",  "happen", "finish", "fail",
                 "sleep", "wake up", "return", "play", "freeze", "melt",  "land", "meet"});
    if (first < next && isWhole && doesIt(words[next - 1], words[next]))
        putCommaBefore(words, first);
}

// "To save energy the screen turns off", "Having lost his keys he had to wait"
void endOpeningDeed(Words& words)
{
    const bool isAim = words[0].tag == Tag::To;
    const bool isWhole = words[0].lemma.find(' ') != std::string::npos; // "Walking home"
    for (std::size_t i = isWhole ? 1 : 2; i + 1 < words.size(); ++i) {
        const EnglishWord &word = words[i], &before = words[i - 1];
        if (word.tag == Tag::Punctuation || word.tag == Tag::Subordinator || word.tag == Tag::Relative ||
            word.tag == Tag::Question || word.tag == Tag::Coordinator)
            return;
        const bool isActor = isOneOf(word.lemma, {"i", "he", "she", "we", "they", "it", "you"}) ||
                             isOneOf(word.lemma, {"many", "most", "some", "all"}) ||
                             (word.tag == Tag::Noun && areMany(before) && isFinite(words[i + 1]) &&
                              doesIt(word, words[i + 1]));
        // A determiner is enough only after an aim. In "To save energy the screen turns off" index
        // 2 fails, as a verb stands before "energy", and "the" at 3 passes.
        if ((i > 1 && before.tag != Tag::Noun && before.tag != Tag::Adverb) || !beginsClause(words, i) ||
            !(isActor || (isAim && word.tag == Tag::Determiner)))
            continue;
        const std::size_t verb = static_cast<std::size_t>(
            std::find_if(words.begin() + place(i), words.end(), isFinite) - words.begin());
        const bool hasOther = // "To open the file you sent, …": the file has its clause
            std::any_of(words.begin() + place(verb) + 1, words.end(), [](const EnglishWord& later) {
                return isFinite(later) && (&later - 1)->tag != Tag::Modal && (&later - 1)->tag != Tag::Not &&
                       (&later - 1)->tag != Tag::To;
            });
        if (!hasOther)
            putCommaBefore(words, i);
        // Only the first possible subject is judged; the search ends here even when no comma was
        // put.
        return;
    }
}

} // namespace

void tellOpeningPhrasesApart(Words& words)
{
    const bool isDeed = !words.empty() && (words[0].tag == Tag::To || words[0].tag == Tag::Ing ||
                                           (words[0].tag == Tag::Have && words[0].form == EnglishForm::Ing));
    const bool hasMark = std::any_of(words.begin(), words.end(), [](const EnglishWord& word) {
        return word.tag == Tag::Punctuation && word.lemma == ",";
    });
    // A joining word with an -ing form, as in "While waiting he read", has no subject of its own
    // and so counts as a deed.
    if (words.size() > 5 && !hasMark && (words[0].tag == Tag::Subordinator || isDeed))
        isDeed || words[1].tag == Tag::Ing ? endOpeningDeed(words) : endOpeningClause(words);
    const bool isLikeness = // "Like his father he became a doctor"
        words.size() > 5 && !hasMark && isOneOf(words[0].lemma, {"like", "unlike", "besides"});
    for (std::size_t i = 2; isLikeness && i + 2 < words.size() && !isFinite(words[i]); ++i)
        if (isOneOf(words[i].lemma, {"i", "he", "she", "we", "they", "it", "you"}) &&
            isFinite(words[i + 1])) {
            words[0].tag = Tag::Preposition;
            return putCommaBefore(words, i);
        }
    const bool isTime =
        !words.empty() && isOneOf(words[0].lemma, {"after", "before", "since", "until", "till"});
    if (words.size() < 4 ||
        !(words[0].tag == Tag::Preposition || (isTime && words[0].tag == Tag::Subordinator)))
        return;
    std::size_t first = 1, verb = 1; // of the last nouns, and behind them
    // At the end first is behind the last determiner, preposition or coordinator, so only the last
    // nouns are left to divide. "Under the old bridge boats wait" gives first 2 and verb 5, and
    // the comma goes before "boats" at 4.
    for (; verb < words.size() && (isPartOfPhrase(words[verb]) || isBesideSomebody(words, verb)); ++verb)
        if (words[verb].tag == Tag::Preposition || words[verb].tag == Tag::Determiner ||
            words[verb].tag == Tag::Coordinator)
            first = verb + 1;
    const std::size_t end = verb;
    while (verb < words.size() && words[verb].tag == Tag::Adverb)
        ++verb;
    const bool hasClauseLater = // "After dinner guests arrive, we start the music"
        std::any_of(words.begin() + place(verb), words.end(), [&](const EnglishWord& word) {
            return word.lemma == "," && &word + 1 <= &words.back() && (&word + 1)->tag != Tag::Coordinator;
        });
    if (verb >= words.size() || !isFinite(words[verb]) || first >= end || (isTime && hasClauseLater))
        return;
    if (end == verb && isTurned(words, verb)) {
        if (words[verb].tag == Tag::Be && words[verb + 1].lemma != "the") {
            // "On the table is a vase" becomes "On the table there is a vase". The new word is a
            // copy of the verb and keeps its place in the source.
            EnglishWord there = words[verb];
            there.tag = Tag::There;
            there.lemma = "there";
            there.choices.clear();
            words.insert(words.begin() + place(verb), std::move(there));
            return;
        }
        // The first turn moves the phrase and verb behind the subject, the second puts the verb
        // before the phrase, and a closing mark stays last. "In front of you is the old town hall"
        // becomes "the old town hall in front of you is" and then "the old town hall is in front
        // of you".
        const std::size_t last = words.size() - (words.back().tag == Tag::Punctuation ? 1 : 0);
        std::rotate(words.begin(), words.begin() + place(verb) + 1, words.begin() + place(last));
        std::rotate(words.begin() + place(last - verb - 1), words.begin() + place(last) - 1,
                    words.begin() + place(last));
        return;
    }
    // A single noun belongs to the phrase itself, so there is no subject to part from it.
    const std::size_t subject = end > first + 1 ? beginOfSubject(words, first, end) : end;
    if (subject >= end || !doesIt(words[end - 1], words[verb]))
        return;
    // "After" may have come as a subordinator, but with only nouns up to the comma it governs a
    // phrase and no clause.
    words[0].tag = Tag::Preposition;
    putCommaBefore(words, subject);
}

} // namespace translation
