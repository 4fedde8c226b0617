/*
 * Rewrites an English sentence in place, as a list of tokens, turning phrases whose sense hangs on
 * several words or on their order into plainer wording. The exported function walks the positions
 * from left to right and offers each to every rule in a fixed order. A rule looks at the words
 * around its position, returns at once if they do not fit, and otherwise replaces, drops or moves
 * tokens. The token list is the only state the rules share, so each one sees what the earlier ones
 * left. The words compared are lower case.
 */
#include "outside/translation_server/english_held_phrases.h"

#include "outside/translation_server/ej_grammar.h"
#include "outside/translation_server/english_amounts.h"
#include "outside/translation_server/english_forms.h"
#include "outside/translation_server/english_rewriting.h"
#include "outside/translation_server/english_tags.h"

#include <algorithm>

namespace translation {

namespace {

using Place = Tokens::difference_type;

// Takes possessives and demonstratives as well as articles, because the rules only ask whether a
// noun phrase may begin here.
bool isDeterminer(const std::string& word)
{
    return isOneOf(word, {"a", "an", "the", "any", "this", "that", "these", "those", "my", "your", "his",
                          "her", "its", "our", "their", "some"});
}

// Knows the singular only, so a caller that may meet "days" has to strip the ending first, as
// findOverdue does.
bool isSpan(const std::string& word)
{
    return isOneOf(word, {"minute", "hour", "day", "week", "month", "quarter", "year", "decade"});
}

// Judges by the forms the spelling allows and not by a dictionary, so a noun in -s can pass as a
// verb. Callers therefore look at the neighbouring words too.
bool canBe(const std::string& word, EnglishForm form)
{
    return std::ranges::any_of(readingsOf(word), [&](const EnglishReading& reading) {
        return reading.wordClass == WordClass::Verb && reading.form == form;
    });
}

// A noun, a verb or an adjective
bool isOpenWord(const std::string& word)
{
    // The empty word is refused first, since it has no closed class either and would otherwise
    // pass as a noun or verb.
    return !word.empty() && closedClasses(word).empty();
}

// Modals and the finite forms of "be" and "have". The rules use them as a sign that a clause has
// its own verb.
bool isHelper(const std::string& word)
{
    return isOneOf(word, {"is", "are", "was", "were", "will", "would", "can", "could", "may", "must", "shall",
                          "should", "cannot", "has", "have", "had"});
}

// Makes a punctuation token that takes its place from a neighbouring one. Clearing isWord matters
// because the rules find the start of a part by stepping back until they meet a token that is no
// word.
Token mark(const Token& place, std::string sign)
{
    Token added{place.place, std::move(sign)};
    added.isWord = false;
    return added;
}

// Puts the tokens before position i, and at the end if i equals the size. The added tokens must be
// a list of their own, not tokens itself, and references into tokens do not outlive the call.
void insert(Tokens& tokens, std::size_t i, const Tokens& added)
{
    tokens.insert(tokens.begin() + static_cast<Place>(i), added.begin(), added.end());
}

// "12 percent higher than a year earlier": than one year ago
void findEarlierTime(Tokens& tokens, std::size_t i)
{
    // At position 0 nothing is being compared, and the look back at i - 1 below would wrap around.
    if (at(tokens, i) != "than" || i == 0)
        return;
    // Counts the extra words of "it was", which shift the rest of the pattern by two and vanish in
    // the replacement: "than it was a year ago" also becomes "than one year ago".
    const std::size_t was = // "than it was a year ago"
        isOneOf(at(tokens, i + 1), {"it", "they"}) && isOneOf(at(tokens, i + 2), {"was", "were"}) ? 2 : 0;
    const std::string &count = at(tokens, i + was + 1), &span = at(tokens, i + was + 2),
                      &when = at(tokens, i + was + 3);
    // "He left more than a year ago" tells a length of time and must stay. A number or a word such
    // as "percent" before "more" makes it a comparison again: "4 percent more than a year ago".
    const bool isAmount = // "more than a year ago": how long ago
        isOneOf(at(tokens, i - 1), {"more", "less"}) && (i < 2 || !isNumber(at(tokens, i - 2))) &&
        (i < 2 || !isOneOf(at(tokens, i - 2),
                           {"percent", "%", "times", "much", "far", "slightly", "are", "was", "were", "is"}));
    // The phrase must end its part here, or words that belong to it would be cut off. "The year
    // before" goes to the second branch and gives "than the previous year".
    if (!isAmount && isOneOf(count, {"a", "an", "one"}) && isSpan(span) &&
        isOneOf(when, {"earlier", "ago", "before"}) && endsPart(tokens, i + was + 4))
        replace(tokens, i, was + 4, {"than", "one", span, "ago"});
    else if (!isAmount && count == "the" && isSpan(span) && when == "before" && endsPart(tokens, i + was + 4))
        replace(tokens, i, was + 4, {"than", "the", "previous", span});
}

// "in the same month a year earlier", "the level of a week earlier": of the previous one
void findEarlierPeriod(Tokens& tokens, std::size_t i)
{
    // Only "earlier" is taken here, and the phrase must end its part or be followed by "and", so
    // that "a year earlier than planned" is left alone.
    if (i == 0 || !isOneOf(at(tokens, i), {"a", "one"}) || !isSpan(at(tokens, i + 1)) ||
        at(tokens, i + 2) != "earlier" || !(endsPart(tokens, i + 3) || at(tokens, i + 3) == "and"))
        return;
    // Copied, because the token it comes from is among those replaced.
    const std::string span = at(tokens, i + 1);
    // The word before decides whether "of" has to be supplied. "The level of a week earlier" has
    // one and becomes "of the previous week", while "the same month a year earlier" needs it: "the
    // same month of the previous year". After "from" or "with" none is wanted.
    if (at(tokens, i - 1) == "of")
        replace(tokens, i, 3, {"the", "previous", span});
    else if (isOneOf(at(tokens, i - 1), {"month", "quarter", "period", "week", "time"}) && i > 2 &&
             at(tokens, i - 2) == "same")
        replace(tokens, i, 3, {"of", "the", "previous", span});
    else if (isOneOf(at(tokens, i - 1), {"from", "with"}))
        replace(tokens, i, 3, {"the", "previous", span});
}

// "We will contact you should a vacancy arise": the condition comes first, as in "Should a vacancy arise, …".
void putLateConditionFirst(Tokens& tokens, std::size_t i)
{
    // A "should" in a question, after a question word or after "nor", "only" or "so" is the
    // ordinary verb. "Under no circumstances should you" is turned around as well, which the test
    // for "no" as the second word catches.
    if (i < 2 || at(tokens, i) != "should" || tokens.back().lower == "?" ||
        !(isDeterminer(at(tokens, i + 1)) || isPersonalPronoun(at(tokens, i + 1)) ||
          isOneOf(at(tokens, i + 1), {"there", "anything", "anyone", "problems", "questions"})) ||
        isOneOf(at(tokens, i - 1),
                {"what", "why", "when", "how", "where", "which", "who", "nor", "only", "so", "neither"}) ||
        at(tokens, 1) == "no")
        return;
    // If a comma stands before "should", it is cut out with the condition, so that none is left
    // dangling at the end of the main clause.
    const std::size_t end = endOfPart(tokens, i), comma = tokens[i - 1].isWord ? i : i - 1;
    // At most one token, the closing mark, may follow the condition.
    const bool isLast = end + 1 >= tokens.size();
    const bool isQuestionInside =
        std::any_of(tokens.begin(), tokens.begin() + static_cast<Place>(i), [](const Token& token) {
            return isOneOf(token.lower, {"what", "why", "how", "where", ";", ":"}); // "what time should we"
        });
    // The condition needs at least three words, as in "should problems arise", and a mark before
    // it other than a comma means that it does not hang on the clause in front.
    if (!isLast || end < i + 3 || isQuestionInside || (comma < i && tokens[comma].lower != ","))
        return;
    // Copied before the cut. "We will contact you should a vacancy arise." has "should" at 4 and
    // its end at 8, so four tokens move to the front with a comma: "should a vacancy arise, we
    // will contact you."
    Tokens condition(tokens.begin() + static_cast<Place>(i), tokens.begin() + static_cast<Place>(end));
    condition.push_back(mark(tokens[i], ","));
    // The cut comes before the insertion, because inserting at the front would shift comma and
    // end.
    leaveOut(tokens, comma, end - comma);
    insert(tokens, 0, condition);
}

// "the invoice we sent you on 3 May, which remains unpaid": a sentence about the invoice, not about May
void tellFactApart(Tokens& tokens, std::size_t i)
{
    // "Which" has to be the subject, so a pronoun or determiner after it rules the sentence out:
    // in "which we sent" it is the object. "Which means" and "which is why" speak of the whole
    // statement and not of a thing. The clause must also run to the end of the sentence.
    if (i < 4 || at(tokens, i) != "," || at(tokens, i + 1) != "which" || endsPart(tokens, i + 2) ||
        isPersonalPronoun(at(tokens, i + 2)) || isDeterminer(at(tokens, i + 2)) ||
        isOneOf(at(tokens, i + 2), {"means", "meant"}) || at(tokens, i + 3) == "why" ||
        endOfPart(tokens, i + 1) + 1 < tokens.size())
        return;
    bool hasOwnClause = false; // "the invoice we sent"
    // Looks for a determiner, an open word and then a pronoun, as in "the invoice we". Starting at
    // 2 keeps both looks back inside the list.
    for (std::size_t actor = 2; actor + 1 < i; ++actor)
        hasOwnClause |= isOneOf(at(tokens, actor), {"i", "you", "we", "they"}) &&
                        isOpenWord(at(tokens, actor - 1)) && isDeterminer(at(tokens, actor - 2)) &&
                        at(tokens, actor - 1) != "that";
    if (!hasOwnClause)
        return;
    // The verb shows the number of the thing meant: "which are unpaid" gives "they are unpaid",
    // and a verb that shows no plural falls to "it".
    const bool areMany = isOneOf(at(tokens, i + 2), {"are", "were", "have"});
    // Only two words are overwritten and no token moves. The semicolon also keeps the later comma
    // rules from firing at this position.
    tokens[i].lower = ";";
    tokens[i + 1].lower = areMany ? "they" : "it";
}

// "Help yourself to coffee": take it freely
void findOffer(Tokens& tokens, std::size_t i)
{
    // "To" goes together with the verb, so that what is offered becomes the plain object: "freely
    // take coffee".
    if (at(tokens, i) == "help" && isOneOf(at(tokens, i + 1), {"yourself", "yourselves"}) &&
        at(tokens, i + 2) == "to")
        replace(tokens, i, 3, {"freely take"});
}

// "We regret that it is sold out and that we cannot say when …": one row of facts
void joinFacts(Tokens& tokens, std::size_t i)
{
    // The second clause needs more than one word, or dropping "that" might leave a pronoun with
    // nothing to say.
    if (i < 4 || at(tokens, i) != "and" || at(tokens, i + 1) != "that" || endsPart(tokens, i + 3))
        return;
    // Only the second "that" is dropped: "We regret that it is sold out and we cannot say when".
    // The first must stand among positions 1 to 5, right after a word such as "regret" or "note",
    // so that a "that" deep in the sentence is not taken for it.
    for (std::size_t that = 1; that < std::min<std::size_t>(i, 6); ++that)
        if (at(tokens, that) == "that" && isOneOf(at(tokens, that - 1), {"note", "regret", "out", "found"}))
            return leaveOut(tokens, i + 1, 1);
}

// "You can see from the table that sales rose": the table shows it, and no table that rose
void putSourceFirst(Tokens& tokens, std::size_t i)
{
    // The verbs listed take both a source and a "that" clause. After other verbs "from" may tell a
    // direction, and moving it would change the sense.
    if (i < 2 || at(tokens, i) != "from" || !isDeterminer(at(tokens, i + 1)) ||
        !isOneOf(at(tokens, i - 1), {"see", "learn", "learned", "learnt", "know", "gather", "conclude",
                                     "concluded", "understand", "heard", "hear", "infer", "tell"}))
        return;
    // The search for "that" stops at i + 6, or earlier where the part ends, so the source stays a
    // short noun phrase.
    std::size_t that = i + 2, first = i;
    while (that < i + 6 && !endsPart(tokens, that) && at(tokens, that) != "that")
        ++that;
    // Steps back to the start of this part and not of the whole sentence, so that the source stays
    // in its own clause.
    while (first > 0 && tokens[first - 1].isWord)
        --first;
    // A helper right after "that" suggests a relative clause, as in "from the table that was
    // sent", where "that" belongs to the table. The part must also open with a pronoun or
    // determiner, which can be its subject.
    const bool isClause = at(tokens, that) == "that" && !isHelper(at(tokens, that + 1)) &&
                          (isPersonalPronoun(at(tokens, first)) || isDeterminer(at(tokens, first)));
    if (!isClause)
        return;
    // In "You can see from the table that sales rose" the copy takes tokens 3 to 5, and the result
    // is "from the table, you can see that sales rose".
    Tokens source(tokens.begin() + static_cast<Place>(i), tokens.begin() + static_cast<Place>(that));
    source.push_back(mark(tokens[i], ","));
    // As first lies before i, the cut leaves it valid for the insertion.
    leaveOut(tokens, i, that - i);
    insert(tokens, first, source);
}

// "A valve failed, so that the plant had to be shut down": what followed, and no aim
void findResult(Tokens& tokens, std::size_t i)
{
    if (i < 3 || at(tokens, i) != "," || at(tokens, i + 1) != "so" || at(tokens, i + 2) != "that")
        return;
    const std::size_t end = endOfPart(tokens, i + 1);
    // A modal or a negation after "so that" can express an aim, as in "so that nobody could
    // enter", so one such word is enough to leave the sentence alone.
    const bool isAim = std::any_of(tokens.begin() + static_cast<Place>(i) + 3,
                                   tokens.begin() + static_cast<Place>(end), [](const Token& token) {
                                       return isOneOf(token.lower, {"can", "could", "will", "would", "may",
                                                                    "might", "not", "never", "no"});
                                   });
    // A result needs a sign that it has happened. The length test keeps short words such as "need"
    // and "feed" from counting as past forms in -ed.
    const bool isPast = std::any_of(tokens.begin() + static_cast<Place>(i) + 3,
                                    tokens.begin() + static_cast<Place>(end), [](const Token& token) {
                                        return isOneOf(token.lower, {"was", "were", "had"}) ||
                                               (token.lower.ends_with("ed") && token.lower.size() > 4) ||
                                               isOneOf(token.lower, {"got", "came", "went", "fell", "broke",
                                                                     "lost", "ran", "took", "left"});
                                    });
    // Without "that" the clause reads as a consequence: "a valve failed, so the plant had to be
    // shut down".
    if (!isAim && isPast)
        leaveOut(tokens, i + 2, 1);
}

// "40 employees, of which 12 work here": 12 of whom
void countParts(Tokens& tokens, std::size_t i)
{
    // The number is required, since moving it is what turns the phrase around. "Of which some" is
    // left as it stands.
    if (i > 1 && at(tokens, i) == "," && at(tokens, i + 1) == "of" &&
        isOneOf(at(tokens, i + 2), {"which", "whom"}) && isNumber(at(tokens, i + 3))) {
        // Brings the number before "of which" without a change in length: ", of which 12 work"
        // becomes ", 12 of which work".
        std::rotate(tokens.begin() + static_cast<Place>(i) + 1, tokens.begin() + static_cast<Place>(i) + 3,
                    tokens.begin() + static_cast<Place>(i) + 4);
        // After the rotation "which" stands at i + 3 and the word after the number still at i + 4.
        // A helper there, as in "12 are broken", tells nothing about persons, so "which" stays.
        if (!isHelper(at(tokens, i + 4))) // who does something is somebody
            tokens[i + 3].lower = "whom";
    }
}

// "There is a stop outside, from which buses leave": they leave from there
void tellPlaceApart(Tokens& tokens, std::size_t i)
{
    // "In which case" and "at which point" refer to an event and not to a place, so they are left
    // out.
    if (i < 3 || at(tokens, i) != "," || !isOneOf(at(tokens, i + 1), {"from", "in", "at", "on"}) ||
        at(tokens, i + 2) != "which" || isOneOf(at(tokens, i + 3), {"case", "event", "time", "point", "day"}))
        return;
    // The clause must close the sentence and have at least two words after "which", for a subject
    // and a verb. Only sentences that begin with "there" are taken, as they introduce the place.
    const std::size_t end = endOfPart(tokens, i + 1);
    if (end + 1 < tokens.size() || end < i + 5 || at(tokens, 0) != "there")
        return;
    // Built from a copy of the "which" token, so that the new word keeps its place in the text.
    // Only "from" is carried along: "from which" gives "from there", but "in which" just "there".
    Tokens there(1, tokens[i + 2]);
    there[0].lower = "there";
    if (at(tokens, i + 1) == "from")
        there.insert(there.begin(), tokens[i + 1]);
    // The insertion at the end goes first, while end is still right. Dropping two tokens earlier
    // would shift it. The outcome is "; buses leave from there".
    insert(tokens, end, there);
    leaveOut(tokens, i + 1, 2);
    tokens[i].lower = ";";
}

// "how to install it and how to use it": one way to do both. "would like to thank you and to wish you …"
void joinDeeds(Tokens& tokens, std::size_t i)
{
    if (i < 4 || at(tokens, i) != "and")
        return;
    std::size_t first = i;
    while (first > 0 && tokens[first - 1].isWord)
        --first;
    // Looks for a pair of neighbouring words between the start of this part and "and", so a match
    // in an earlier clause does not count.
    const auto hasBefore = [&](std::string_view word, std::string_view next) {
        for (std::size_t before = first; before + 1 < i; ++before)
            if (tokens[before].lower == word && tokens[before + 1].lower == next)
                return true;
        return false;
    };
    // With an earlier "how to" the second one is dropped whole: "how to install it and use it".
    // The other branch drops a lone "to", but only after a listed word followed by "to", because a
    // plain "to" before "and" might tell a direction.
    if (at(tokens, i + 1) == "how" && at(tokens, i + 2) == "to" && hasBefore("how", "to"))
        leaveOut(tokens, i + 1, 2);
    else if (at(tokens, i + 1) == "to" && isOpenWord(at(tokens, i + 2)) &&
             std::ranges::any_of( // "is obliged to inspect it and to report defects"
                 std::initializer_list<std::string_view>{
                     "like",       "obliged",    "required",  "entitled", "allowed",   "agree",   "agrees",
                     "agreed",     "undertakes", "undertake", "right",    "expected",  "advised", "have",
                     "has",        "need",       "ready",     "want",     "permitted", "ability", "duty",
                     "obligation", "willing",    "asked",     "decided"},
                 [&](std::string_view duty) { return hasBefore(duty, "to"); }))
        leaveOut(tokens, i + 1, 1);
}

// "was fined for failing to protect it": for not protecting it
void findOmission(Tokens& tokens, std::size_t i)
{
    // The preposition before it shows that "failing" is a noun-like deed. In "is failing to start"
    // it describes a state and must stay.
    if (i == 0 || at(tokens, i) != "failing" || at(tokens, i + 1) != "to" || endsPart(tokens, i + 2) ||
        !isOneOf(at(tokens, i - 1), {"for", "by", "of", "after"}))
        return;
    // Three words become two, with the verb put into its -ing form: "for failing to protect it"
    // gives "for not protecting it".
    replace(tokens, i, 3, {"not", inflect(at(tokens, i + 2), WordClass::Verb, EnglishForm::Ing)});
}

// "a bag weighing no more than 10 kilograms": that weighs
void findWeighed(Tokens& tokens, std::size_t i)
{
    // Each form in -ing stands beside its third person singular, so the relative clause is worded
    // for a single thing.
    static constexpr std::pair<std::string_view, std::string_view> measures[] = {
        {"weighing", "weighs"}, {"costing", "costs"}, {"lasting", "lasts"}};
    const auto measure = std::ranges::find(measures, std::string_view(at(tokens, i)),
                                           [](const auto& row) { return row.first; });
    // Words that begin a limit, as in "no more than", "at least" and "up to". Without one the
    // phrase is left alone.
    const bool isLimited = isOneOf(at(tokens, i + 1), {"no", "at", "up", "not"});
    if (i == 0 || measure == std::end(measures) || !isLimited || !isOpenWord(at(tokens, i - 1)))
        return;
    // Done before the replacement, which makes one word into two and would shift this position.
    // "Not more than" thus becomes "that weighs no more than".
    if (at(tokens, i + 1) == "not")
        tokens[i + 1].lower = "no";
    replace(tokens, i, 1, {"that", std::string(measure->second)});
}

// "is more than thirty days overdue": overdue for that long
void findOverdue(Tokens& tokens, std::size_t i)
{
    // The number must stand two words back and the span just before "overdue". Its plural ending
    // is stripped, so that "days" is found as "day".
    if (i < 2 || at(tokens, i) != "overdue" || !isNumber(at(tokens, i - 2)) ||
        !isSpan(at(tokens, i - 1).substr(0, at(tokens, i - 1).find_last_not_of('s') + 1)))
        return;
    // With "than" before the number the amount begins a word earlier still, at "more" or "less",
    // and the whole of it has to be passed over.
    const std::size_t first = i > 3 && at(tokens, i - 3) == "than" ? i - 4 : i - 2;
    const Token overdue = tokens[i];
    tokens[i].lower = "for";
    // In "is more than thirty days overdue" first is 1 and i is 5. The slot of "overdue" becomes
    // "for" and is rotated to 1, then the saved token goes in before it: "is overdue for more than
    // thirty days".
    std::rotate(tokens.begin() + static_cast<Place>(first), tokens.begin() + static_cast<Place>(i),
                tokens.begin() + static_cast<Place>(i) + 1);
    insert(tokens, first, {overdue});
}

// "There was nothing in the fridge but a lemon": only a lemon
void findOnlyThing(Tokens& tokens, std::size_t i)
{
    // A pronoun or "that" after "nothing" begins a clause about it, and what follows "but" is then
    // a deed and no thing.
    if (at(tokens, i) != "there" || !isOneOf(at(tokens, i + 1), {"is", "was"}) ||
        at(tokens, i + 2) != "nothing" || isPersonalPronoun(at(tokens, i + 3)) ||
        at(tokens, i + 3) == "that") // "nothing we could do but wait"
        return;
    const std::size_t end = endOfPart(tokens, i);
    std::size_t but = i + 3;
    while (but < end && tokens[but].lower != "but")
        ++but;
    // A helper after "but" shows a new clause, as in "but it was late". The smaller of the two
    // positions keeps the range valid when no "but" was found.
    const bool isClause = std::any_of(tokens.begin() + static_cast<Place>(std::min(but, end)),
                                      tokens.begin() + static_cast<Place>(end),
                                      [](const Token& token) { return isHelper(token.lower); });
    if (but + 1 >= end || isClause || isPersonalPronoun(at(tokens, but + 1)) || at(tokens, but + 1) == "to")
        return;
    // The article becomes a number, so that the result says how many there are: "there was only
    // one lemon in the fridge".
    Tokens things(tokens.begin() + static_cast<Place>(but) + 1, tokens.begin() + static_cast<Place>(end));
    if (isOneOf(things[0].lower, {"a", "an"}))
        things[0].lower = "one";
    // The tail goes first, then "left", so that the earlier positions still hold. "Left" makes no
    // sense once the thing stands where "nothing" was.
    leaveOut(tokens, but, end - but);
    if (at(tokens, i + 3) == "left")
        leaveOut(tokens, i + 3, 1);
    tokens[i + 2].lower = "only";
    insert(tokens, i + 3, things);
}

// "We hope you will understand and continue to use it": two hopes, and both are the reader's
void tellHopesApart(Tokens& tokens, std::size_t i)
{
    if (i != 1 || at(tokens, i) != "hope" || !isOneOf(at(tokens, 0), {"i", "we"}))
        return;
    // Finds the subject and then the first verb, past an optional "that" and any "will" or "can".
    const std::size_t you = at(tokens, 2) == "that" ? 3 : 2;
    std::size_t deed = you + 1;
    while (isOneOf(at(tokens, deed), {"will", "can"}))
        ++deed;
    if (at(tokens, you) != "you" || at(tokens, deed) != "understand" || at(tokens, deed + 1) != "and" ||
        !isOpenWord(at(tokens, deed + 2)) || isPersonalPronoun(at(tokens, deed + 2)))
        return;
    replace(tokens, deed + 1, 1, {";", at(tokens, 0), "hope", "you", "will"});
    // Makes the semicolon count as punctuation, so that rules stepping back through a part stop at
    // it.
    tokens[deed + 1].isWord = false;
}

// "We know that you are busy and will call you": it is we who will
void findOuterDoer(Tokens& tokens, std::size_t i)
{
    if (i < 4 || at(tokens, i) != "and" || !isOneOf(at(tokens, 0), {"i", "we"}) ||
        !isOneOf(at(tokens, 1), {"know", "understand", "see", "realise", "realize", "hear", "think",
                                 "believe", "trust", "appreciate", "regret"}))
        return;
    // The inner clause has to be about the reader, "you" or "your", or there would be no doubt
    // about who acts.
    const std::size_t inner = at(tokens, 2) == "that" ? 3 : 2;
    const bool isReader = isOneOf(at(tokens, inner), {"you", "your"});
    const std::string& next = at(tokens, i + 1);
    const std::size_t end = endOfPart(tokens, i);
    const bool isForReader =
        std::any_of(tokens.begin() + static_cast<Place>(i), tokens.begin() + static_cast<Place>(end),
                    [](const Token& token) { return token.lower == "you"; });
    // Signs that the second verb is the writer's: "am" fits nobody else, "have" does not fit a
    // singular subject such as "your order", and a later "you" makes the reader the receiver. In
    // the example the result is "and we will call you".
    const bool isOurs = next == "am" || (next == "have" && at(tokens, inner) != "you") || isForReader;
    if (isReader && isOurs && isOneOf(next, {"am", "are", "will", "have", "would", "can"}))
        replace(tokens, i, 1, {"and", at(tokens, 0)});
}

// "due to a strike by the drivers": theirs
void findWhoseDeed(Tokens& tokens, std::size_t i)
{
    if (i < 3 || at(tokens, i) != "by" || !isDeterminer(at(tokens, i + 1)) ||
        !isOneOf(at(tokens, i - 1),
                 {"strike",    "recall",     "attack",    "visit",        "decision", "error",  "mistake",
                  "complaint", "inspection", "protest",   "request",      "delay",    "breach", "negligence",
                  "default",   "failure",    "objection", "cancellation", "review",   "audit"}))
        return;
    // Steps back over the noun, over the word before it whatever it is, and then over determiners.
    // In "due to a sudden strike by the drivers" it passes "strike", "sudden" and "a" and stops at
    // "to".
    std::size_t cause = i - 1;
    while (cause > 0 && (isDeterminer(at(tokens, cause)) || cause == i - 1 || cause == i - 2))
        --cause;
    const bool isCause =
        isOneOf(at(tokens, cause), {"following", "after"}) ||
        (cause > 0 && isOneOf(at(tokens, cause), {"to", "of"}) &&
         isOneOf(at(tokens, cause - 1), {"due", "because", "owing", "result", "event", "case"}));
    // "A delay by a week" gives a measure and not a doer, so a span of time after the determiner
    // keeps "by".
    if (isCause && !isSpan(at(tokens, i + 2)))
        tokens[i].lower = "of";
}

// "We are looking for a cook to join our team": who will join it
void findWantedPerson(Tokens& tokens, std::size_t i)
{
    if (i < 4 || at(tokens, i) != "to" ||
        !isOneOf(at(tokens, i + 1),
                 {"join", "help", "assist", "lead", "manage", "support", "teach", "replace", "work", "run",
                  "supervise", "coordinate", "strengthen", "oversee"}))
        return;
    // Searches back to position 1, so that the look at the word before "for" stays inside the
    // list. Only "to" is replaced, which gives "a cook who will join our team".
    for (std::size_t first = i; first-- > 1;)
        if (at(tokens, first) == "for" && isOneOf(at(tokens, first - 1), {"looking", "searching", "look"}))
            return replace(tokens, i, 1, {"who", "will"});
}

// "is seeking a driver to deliver bread": who will deliver it
void findSoughtPerson(Tokens& tokens, std::size_t i)
{
    // Meets only what findWantedPerson left, since that rule has already turned its own "to" into
    // "who". Here any open word may follow, so the noun itself must look like a person.
    if (i < 3 || at(tokens, i) != "to" || endsPart(tokens, i + 1) || !isOpenWord(at(tokens, i + 1)))
        return;
    const std::string& who = at(tokens, i - 1);
    const bool isSomebody =
        who.ends_with("er") || who.ends_with("ers") || who.ends_with("ant") || who.ends_with("ants") ||
        who.ends_with("or") || who.ends_with("ist") ||
        isOneOf(who, {"person", "people", "someone", "cook", "nurse", "student", "staff"});
    // The verb of seeking may stand two to four words before "to". In "seeking a driver to
    // deliver" it is three back.
    for (std::size_t first = i - 1; first-- > 0 && first + 5 > i && isSomebody;)
        if (isOneOf(at(tokens, first), {"seeking", "seeks", "seek"}))
            return replace(tokens, i, 1, {"who", "will"});
}

// "Any money already paid will be returned": that has already been paid
void findSettledThings(Tokens& tokens, std::size_t i)
{
    // The helper two words on is the verb of the main clause, which shows that the participle only
    // describes the noun. A helper or pronoun before "already" would make it the main verb
    // instead.
    if (i == 0 || at(tokens, i) != "already" || endsPart(tokens, i + 1) || !isHelper(at(tokens, i + 2)) ||
        !canBe(at(tokens, i + 1), EnglishForm::Participle) || isHelper(at(tokens, i - 1)) ||
        isPersonalPronoun(at(tokens, i - 1)) || !isOpenWord(at(tokens, i - 1)))
        return;
    // Number is read from the spelling alone: "fees already paid" gets "have", "money already
    // paid" gets "has".
    const bool areMany = at(tokens, i - 1).ends_with('s');
    replace(tokens, i, 1, {"that", areMany ? "have" : "has", "already", "been"});
}

// "Fill it with water, or with oil if …": or fill it with oil
void repeatOrder(Tokens& tokens, std::size_t i)
{
    if (i < 3 || at(tokens, i) != "," || at(tokens, i + 1) != "or" ||
        !isOneOf(at(tokens, i + 2), {"with", "in", "by", "on", "at", "to", "from", "into"}))
        return;
    const std::size_t verb = at(tokens, 0) == "please" ? 1 : 0;
    const bool isOrder = isOneOf(
        at(tokens, verb),
        {"fill",    "pay",    "clean", "wipe",    "wash",   "rinse",   "connect",   "attach",   "store",
         "mix",     "serve",  "send",  "contact", "reply",  "call",    "order",     "cook",     "heat",
         "polish",  "cover",  "seal",  "secure",  "fasten", "mark",    "return",    "register", "apply",
         "book",    "travel", "cut",   "treat",   "dilute", "replace", "lubricate", "dry",      "write",
         "deliver", "hang",   "keep",  "place",   "put",    "close",   "open",      "remove",   "loosen"});
    // The comma must end the first part, so the order is a single clause and its verb governs both
    // phrases.
    if (!isOrder || endOfPart(tokens, 0) != i)
        return;
    // Looks for the first preposition after the verb. Without one there is no phrase for the
    // second to stand beside.
    std::size_t phrase = verb + 1;
    while (phrase < i && !isOneOf(at(tokens, phrase), {"with", "in", "by", "on", "at", "to", "from", "into"}))
        ++phrase;
    if (phrase == i)
        return;
    const std::string said = at(tokens, verb);
    // With nothing between verb and preposition the order has no object: "pay by card, or in cash"
    // gives "or pay in cash". Otherwise the object is taken up by a pronoun, whose number follows
    // the last word before the preposition.
    if (phrase == verb + 1)
        replace(tokens, i + 1, 1, {"or", said});
    else
        replace(tokens, i + 1, 1, {"or", said, at(tokens, phrase - 1).ends_with('s') ? "them" : "it"});
}

// "rose 4 percent year on year to 12 million": compared with the previous year, it rose
void comparePeriodsFirst(Tokens& tokens, std::size_t i)
{
    const std::string span = at(tokens, i);
    if (i < 3 || !isOneOf(span, {"year", "month", "quarter"}) ||
        !isOneOf(at(tokens, i + 1), {"on", "over"}) || at(tokens, i + 2) != span ||
        !isOneOf(at(tokens, i - 1), {"percent", "%", "points"}) || at(tokens, i + 3) != "to")
        return;
    // The comparison goes to the very front, so it must not cross another clause. The percent sign
    // is no word either but does no harm.
    const bool isPlain =
        std::none_of(tokens.begin(), tokens.begin() + static_cast<Place>(i), [](const Token& token) {
            return (!token.isWord && token.lower != "%") ||
                   isOneOf(token.lower, {"that", "and", "but", "while", "because", "if", "which"});
        });
    if (!isPlain)
        return;
    const Token place = tokens[i];
    // Three words are cut at i before six tokens go in at the front, as the insertion moves
    // everything behind it. The result begins "compared with the previous year,".
    leaveOut(tokens, i, 3);
    insert(tokens, 0,
           {{place.place, "compared"},
            {place.place, "with"},
            {place.place, "the"},
            {place.place, "previous"},
            {place.place, span},
            mark(place, ",")});
}

// "Nothing you own is safe": none of the things
void findNoThing(Tokens& tokens, std::size_t i)
{
    // A helper must follow the short clause, as "is" follows "you own". One right after the
    // pronoun, as in "nothing you can do", is refused. "Nothing" must also open its clause,
    // because as an object it has another reading.
    if (at(tokens, i) == "nothing" && isOneOf(at(tokens, i + 1), {"i", "you", "he", "she", "we", "they"}) &&
        isHelper(at(tokens, i + 3)) && !isHelper(at(tokens, i + 2)) &&
        (i == 0 || isOneOf(at(tokens, i - 1), {"that", "and", "but", ",", "because"})))
        replace(tokens, i, 1, {"none", "of", "the", "things"});
}

// "I don't think I could have done it": I think I could not
void denyAbility(Tokens& tokens, std::size_t i)
{
    // Expects "do" and "not" as two words.
    if (at(tokens, i) == "do" && at(tokens, i + 1) == "not" && at(tokens, i + 2) == "think" &&
        isPersonalPronoun(at(tokens, i + 3)) && at(tokens, i + 4) == "could" && at(tokens, i + 5) == "have") {
        replace(tokens, i + 4, 1, {"could", "not"});
        leaveOut(tokens, i, 2);
    }
}

// "at 7.30 p.m.", "leaves at 8.25 every morning": 7:30
void spellDottedTime(Tokens& tokens, std::size_t i)
{
    const std::string& time = at(tokens, i);
    const std::size_t dot = time.find('.');
    // One or two digits, a dot and exactly two digits, with an hour up to 23 and minutes below 60:
    // 7.30 passes, 8.75 does not. The test for digits comes before stoi, which then always finds a
    // number and stops at the dot.
    if (i == 0 || dot == std::string::npos || dot == 0 || dot > 2 || time.size() != dot + 3 ||
        !std::ranges::all_of(time, [](char c) { return c == '.' || (c >= '0' && c <= '9'); }) ||
        std::stoi(time) > 23 || time[dot + 1] > '5')
        return;
    const std::string& next = at(tokens, i + 1);
    const bool isHalfDay = isOneOf(next, {"a.m.", "p.m.", "am", "pm", "a.m", "p.m"});
    // A word such as "rate" or "percent" anywhere in the sentence makes the number a doubtful
    // time, so only a.m. or p.m. can still prove it.
    const bool isAmount = std::ranges::any_of(tokens, [](const Token& token) {
        return isOneOf(token.lower, {"rate", "rates", "index", "share", "shares", "price", "stock", "ratio",
                                     "ph", "version", "percent", "%", "$", "section", "clause"});
    });
    // Without a.m. or p.m. both sides must fit: a preposition of time before, and the end of the
    // part or a suitable word after.
    const bool isHour =
        !isAmount && isOneOf(at(tokens, i - 1), {"at", "until", "till", "before", "after", "from", "by"}) &&
        (endsPart(tokens, i + 1) ||
         isOneOf(next,
                 {"every", "on",   "in",  "and",  "to",  "until", "tomorrow", "today",   "tonight", "sharp",
                  "this",  "each", "for", "from", "but", "or",    "so",       "because", "when",    "with"}));
    if (isHalfDay || isHour)
        tokens[i].lower[dot] = ':';
}

// "Never leave it alone, not even for a minute": not for one minute
void findBriefTime(Tokens& tokens, std::size_t i)
{
    if (i == 0 || at(tokens, i) != "not" || at(tokens, i + 1) != "even" || at(tokens, i + 2) != "for" ||
        !isOneOf(at(tokens, i + 3), {"a", "an", "one"}))
        return;
    // Each span maps to a single hyphenated word, so that the phrase stays in one piece. "A while"
    // and "a period" share the word for a short time.
    static constexpr std::pair<std::string_view, std::string_view> spans[] = {
        {"second", "even-for-a-moment"},      {"moment", "even-for-a-moment"},
        {"minute", "even-for-a-minute"},      {"day", "even-for-a-day"},
        {"hour", "even-for-an-hour"},         {"seconds", "even-for-some-seconds"},
        {"minutes", "even-for-some-minutes"}, {"time", "even-for-a-short-time"},
        {"while", "even-for-a-short-time"},   {"period", "even-for-a-short-time"}};
    // Skips one adjective, so "a few minutes" is looked up by "minutes".
    const std::size_t last = isOneOf(at(tokens, i + 4), {"few", "short"}) ? i + 5 : i + 4;
    const auto span = std::ranges::find(spans, std::string_view(at(tokens, last)),
                                        [](const auto& row) { return row.first; });
    if (span == std::end(spans))
        return;
    // The comma goes too, which joins the phrase to the clause before it: "never leave it alone
    // even-for-a-minute".
    const std::size_t first = tokens[i - 1].lower == "," ? i - 1 : i;
    replace(tokens, first, last + 1 - first, {std::string(span->second)});
}

// "as soon as your parcel is on its way": has been sent
void findSentGoods(Tokens& tokens, std::size_t i)
{
    const bool isOne = isOneOf(at(tokens, i), {"order", "parcel", "package", "delivery", "shipment"});
    const bool areMany = isOneOf(at(tokens, i), {"orders", "parcels", "packages", "goods", "items", "books"});
    // The part must end after "way". "On its way to Leeds" tells where the goods are going and
    // stays.
    if ((isOne || areMany) && isOneOf(at(tokens, i + 1), {"is", "are"}) && at(tokens, i + 2) == "on" &&
        isOneOf(at(tokens, i + 3), {"its", "their", "the"}) && at(tokens, i + 4) == "way" &&
        endsPart(tokens, i + 5))
        replace(tokens, i + 1, 4, {isOne ? "has" : "have", "been", "shipped"});
}

// "The first train leaves at six and the second an hour later": the second leaves, too
void repeatVerb(Tokens& tokens, std::size_t i)
{
    if (i < 4 || at(tokens, i) != "and")
        return;
    std::size_t first = i;
    while (first > 0 && tokens[first - 1].isWord)
        --first;
    const auto isPreposition = [](const std::string& word) {
        return isOneOf(word, {"in", "at", "on", "by", "to", "from", "for", "with"});
    };
    // Wants an open word that could be a third person or past form. As that is only a matter of
    // spelling, the search below also asks isFollowed.
    const auto acts = [&](std::size_t word) {
        return closedClasses(at(tokens, word)).empty() &&
               (canBe(at(tokens, word), EnglishForm::S) || canBe(at(tokens, word), EnglishForm::Past));
    };
    // The search begins at the third word, after a determiner and at least one more word, and
    // gives up after three positions, so only a short subject is recognised.
    std::size_t verb = first + 2;
    if (!isDeterminer(at(tokens, first)))
        return;
    const auto isFollowed = [&](std::size_t word) { // "the bus leaves at": "bus" is no verb
        const std::string& next = at(tokens, word + 1);
        return isPreposition(next) || isDeterminer(next) || isNumber(next) ||
               isOneOf(next, {"about", "around"});
    };
    while (verb < first + 5 && verb < i && !isHelper(at(tokens, verb)) && !(acts(verb) && isFollowed(verb)))
        ++verb;
    if (verb >= i || verb >= first + 5)
        return;
    // How many words to repeat: a modal with the word after it, as in "will leave", a full verb
    // alone, and otherwise none, which ends the rule below.
    const std::size_t deeds = isOneOf(at(tokens, verb), {"will", "must", "can", "should", "may"}) ? 2
                              : acts(verb)                                                        ? 1
                                                                                                  : 0;
    const bool isOrder = at(tokens, first + 1) == "first" && at(tokens, i + 1) == "the" &&
                         isOneOf(at(tokens, i + 2), {"second", "other", "last"});
    // Both halves must use the same preposition right after the subject or verb, here "in". This
    // shows that they are built alike and that the verb is what the second half leaves out.
    const bool isOther = // "My brother works in a bank and my sister in a hospital"
        isDeterminer(at(tokens, i + 1)) && isPreposition(at(tokens, i + 3)) && deeds == 1 &&
        at(tokens, verb + 1) == at(tokens, i + 3) && !isPreposition(at(tokens, i + 2));
    const std::size_t rest = i + 3;
    const bool hasNoVerb =
        isNumber(at(tokens, rest)) || isPreposition(at(tokens, rest)) || isDeterminer(at(tokens, rest)) ||
        isOneOf(at(tokens, rest), {"a", "an", "about", "around", "some", "almost", "only"});
    // A helper after "and" means that the second half already has its verb.
    const bool isDone = std::any_of(tokens.begin() + static_cast<Place>(i),
                                    tokens.begin() + static_cast<Place>(endOfPart(tokens, i)),
                                    [](const Token& token) { return isHelper(token.lower); });
    if (deeds == 0 || isDone || !(isOther || (isOrder && hasNoVerb)))
        return;
    const Tokens said(tokens.begin() + static_cast<Place>(verb),
                      tokens.begin() + static_cast<Place>(verb + deeds));
    // Goes in after the two words of the second subject: "the second leaves an hour later", "my
    // sister works in a hospital".
    insert(tokens, rest, said);
}

// "Lay it on something soft, such as a towel, to avoid scratches": the order's purpose
void joinPurpose(Tokens& tokens, std::size_t i)
{
    // The purpose must close the sentence, and the first word must belong to no closed class, as
    // the verb of an order does.
    if (i < 3 || at(tokens, i) != "," || at(tokens, i + 1) != "to" ||
        !isOneOf(at(tokens, i + 2), {"avoid", "prevent", "protect", "ensure", "keep", "reduce", "make"}) ||
        endOfPart(tokens, i + 1) + 1 < tokens.size() || !closedClasses(at(tokens, 0)).empty())
        return;
    // Finds the word that opens the aside between the commas. Only an aside giving an example or a
    // preference is passed over, since there the purpose would seem to belong to the example.
    std::size_t aside = i;
    while (aside > 0 && tokens[aside - 1].isWord)
        --aside;
    const bool isExample = aside > 0 && isOneOf(at(tokens, aside), {"such", "for", "like", "preferably"});
    if (!isExample)
        return;
    Tokens purpose(tokens.begin() + static_cast<Place>(i) + 1,
                   tokens.begin() + static_cast<Place>(endOfPart(tokens, i + 1)));
    purpose.push_back(mark(tokens[i], ","));
    // The size fits exactly: the copy holds the purpose and one added comma, and the cut takes the
    // comma at i and the same words. The sentence becomes "to avoid scratches, lay it on something
    // soft, such as a towel".
    leaveOut(tokens, i, purpose.size());
    insert(tokens, 0, purpose);
}

} // namespace

// Changes the list in place. An empty list passes through untouched, and the rules may count on at
// least one token.
void holdPhrasesTogether(Tokens& tokens)
{
    // The size is read anew each round, because rules change it. The index is not adjusted: after
    // an insertion in front some words are met again, so a rule has to bear its own result. "Than
    // one year ago", for instance, is replaced by itself.
    for (std::size_t i = 0; i < tokens.size(); ++i) {
        // Each rule tests position i afresh, as one before it may have changed or removed the
        // token there. A new rule should do the same and keep no position from an earlier call.
        findEarlierTime(tokens, i);
        findEarlierPeriod(tokens, i);
        putLateConditionFirst(tokens, i);
        tellFactApart(tokens, i);
        findOffer(tokens, i);
        joinFacts(tokens, i);
        countParts(tokens, i);
        tellPlaceApart(tokens, i);
        joinDeeds(tokens, i);
        putSourceFirst(tokens, i);
        findResult(tokens, i);
        findWeighed(tokens, i);
        findOmission(tokens, i);
        findOverdue(tokens, i);
        findOnlyThing(tokens, i);
        tellHopesApart(tokens, i);
        findOuterDoer(tokens, i);
        findWhoseDeed(tokens, i);
        findWantedPerson(tokens, i);
        findSoughtPerson(tokens, i);
        findSettledThings(tokens, i);
        repeatOrder(tokens, i);
        comparePeriodsFirst(tokens, i);
        findNoThing(tokens, i);
        denyAbility(tokens, i);
        spellDottedTime(tokens, i);
        findBriefTime(tokens, i);
        findSentGoods(tokens, i);
        repeatVerb(tokens, i);
        joinPurpose(tokens, i);
    }
}

} // namespace translation
