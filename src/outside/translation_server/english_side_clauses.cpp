/*
 * Rewrites an English sentence, held as a list of tokens, so that clauses hanging on another one
 * get a verb or link word of their own or are cut off with ";". The entry point first tries the
 * rules that concern the opening word, then walks through the list and offers each position to the
 * rest. A rule compares the words around its position with a narrow pattern and leaves the list
 * alone if they don't fit. Tense, number and mood are guessed by small shared helpers from word
 * lists and readings. The rules edit the same list in place, so each sees what the earlier ones
 * have changed.
 */
#include "outside/translation_server/english_side_clauses.h"

#include "outside/translation_server/english_amounts.h"
#include "outside/translation_server/english_forms.h"
#include "outside/translation_server/english_rewriting.h"
#include "outside/translation_server/english_tags.h"

#include <algorithm>

namespace translation {

namespace {

using Place = Tokens::difference_type;

// A rough tense for the clause that gets added. said() tells only Before from the rest, so a
// caller has to deal with ToCome itself, as findResult does with "will".
enum class Time { Now, Before, ToCome };

// Expects lower case. Numbers aren't among these words, so beginsOrder asks for them separately.
bool isDeterminer(const std::string& word)
{
    return isOneOf(word, {"a",   "an",  "the", "any", "this",  "that", "these", "those", "my",    "your",
                          "his", "her", "its", "our", "their", "some", "all",   "each",  "every", "no"});
}

// Open means that the word has no closed class, so nouns, verbs, adjectives and adverbs can all
// pass. The rules therefore combine this with a look at the neighbouring words. An empty string is
// turned down first, whatever closedClasses would say of it.
bool isOpenWord(const std::string& word)
{
    return !word.empty() && closedClasses(word).empty();
}

// "rose", "warned", "cut", but not "need"
bool isPast(const std::string& word)
{
    // These five look the same in the past as in the base form, so the lemma test below would turn
    // them down. Other words need at least four letters: "ran" doesn't count as past here.
    return isOneOf(word, {"cut", "put", "hit", "shut", "burst"}) ||
           (word.size() > 3 && std::ranges::any_of(readingsOf(word), [&](const EnglishReading& reading) {
                // "warned" passes because its lemma "warn" differs from it. Words in "-eed" are
                // kept out for the sake of "need" and "feed", with "agreed" as the one exception.
                return reading.wordClass == WordClass::Verb && reading.form == EnglishForm::Past &&
                       reading.lemma != word && (!word.ends_with("eed") || word == "agreed") &&
                       word != "hundred";
            }));
}

// When the deed of this part is done: "have agreed to merge" is still to come.
Time timeOf(const Tokens& tokens, std::size_t first, std::size_t last)
{
    // The first telling word decides, so the order matters: "is closed" gives Now at "is", before
    // "closed" could be taken for a past.
    for (std::size_t i = first; i < last; ++i) {
        const std::string& word = tokens[i].lower;
        // "agreed" has to be caught here, ahead of the test for past forms below: "they agreed to
        // merge" tells of a merger still to come.
        if (isOneOf(word, {"will", "would", "plans", "plan", "agreed", "wants", "want", "intends", "may",
                           "could", "might"}))
            return Time::ToCome;
        // The look at the next word may reach beyond last. "had decided" is ToCome, "had closed"
        // is Before.
        if (isOneOf(word, {"was", "were", "had", "did", "has", "have"}))
            return isOneOf(at(tokens, i + 1), {"agreed", "decided", "plans"}) ? Time::ToCome : Time::Before;
        if (isOneOf(word, {"is", "are", "does", "do", "can", "must", "should"}))
            return Time::Now;
        // A past form behind a determiner describes a noun: "the closed shop" says nothing about
        // time, "the shop closed" does. Starting behind first also keeps the look back inside the
        // range.
        if (i > first && !isDeterminer(tokens[i - 1].lower) && isOpenWord(word) && isPast(word))
            return Time::Before;
    }
    // Without any sign the present is assumed, so "the shop opens at ten" is Now, and so is an
    // empty range.
    return Time::Now;
}

// Tells a command from a statement by its first two or three words. Several rules depend on it,
// some to leave orders alone and others to act on nothing else.
bool beginsOrder(const Tokens& tokens, std::size_t i)
{
    // Only one such word is stepped over, so "never" is not reported to the caller; those who care
    // about a ban look at the first word again.
    i += at(tokens, i) == "please" || at(tokens, i) == "always" || at(tokens, i) == "never" ? 1 : 0;
    const std::string &verb = at(tokens, i), &next = at(tokens, i + 1);
    if (verb == "do" && next == "not")
        return true;
    // No verb reading is asked for. The word merely mustn't look like a plural, a past or an
    // "-ing" form; what follows it makes the decision.
    const bool isVerb = isOpenWord(verb) && !verb.ends_with('s') && !isPast(verb) && !verb.ends_with("ing");
    // An object or a particle right behind makes it an order: "clean it", "stir the paint", "turn
    // off". "Dust gathers" has neither and stays a statement.
    return isVerb && (isDeterminer(next) || isNumber(next) ||
                      isOneOf(next, {"it", "them", "and", "off", "on", "down", "up", "out"}));
}

// Judges by spelling: "sales" is many, "class" and "news" are not. Words such as "most" and "few"
// are listed because findDetail also passes the word in front of "of".
bool areMany(const std::string& noun)
{
    return isOneOf(noun, {"people", "children", "men", "women", "them", "most", "many", "some", "both", "all",
                          "half", "few", "others", "they"}) ||
           (noun.ends_with('s') && !noun.ends_with("ss") &&
            !isOneOf(noun, {"this", "us", "news", "business"}));
}

// The number matters only outside the past: "create" becomes "created" for Before, otherwise
// "create" for many and "creates" for one.
std::string said(const std::string& verb, Time time, bool isByMany)
{
    return inflect(verb, WordClass::Verb,
                   time == Time::Before ? EnglishForm::Past
                   : isByMany           ? EnglishForm::Base
                                        : EnglishForm::S);
}

// The verb of which this is the "-ing" form; empty for "morning" and what else isn't meant.
std::string deedOf(const std::string& word, std::initializer_list<std::string_view> deeds)
{
    // A word can have several readings, so the search goes on until one is an "-ing" form whose
    // lemma is among the wanted deeds. Callers test the result for being empty.
    for (const EnglishReading& reading : readingsOf(word))
        if (reading.wordClass == WordClass::Verb && reading.form == EnglishForm::Ing &&
            isOneOf(reading.lemma, deeds))
            return reading.lemma;
    return {};
}

// "making it cheaper", "making them one of the largest"; but "was in the kitchen, making dinner"
bool makesSo(const Tokens& tokens, std::size_t i)
{
    // The start is capped at the size, as an iterator beyond the end would be invalid. The search
    // runs to the end of the list; findResult has by then made sure that the clause is the last
    // one.
    return std::any_of(tokens.begin() + static_cast<Place>(std::min(i, tokens.size())), tokens.end(),
                       [](const Token& token) {
                           // "one" is there for "one of the largest". The length test lets
                           // "largest" through but keeps "west" and "guest" from counting as
                           // superlatives.
                           return isOneOf(token.lower,
                                          {"more",     "less",    "possible",  "impossible", "easier",
                                           "harder",   "easy",    "difficult", "one",        "cheaper",
                                           "faster",   "larger",  "smaller",   "safer",      "lighter",
                                           "stronger", "bigger",  "quicker",   "higher",     "lower",
                                           "longer",   "shorter", "better",    "worse",      "unable"}) ||
                                  (token.lower.size() > 5 && token.lower.ends_with("est"));
                       });
}

// "They merged, creating the largest chain": and created it
void findResult(Tokens& tokens, std::size_t comma)
{
    // At most one token, such as the full stop, may follow the clause. A clause between two commas
    // is left to other rules.
    if (comma < 2 || at(tokens, comma) != "," || endOfPart(tokens, comma + 1) + 1 < tokens.size())
        return;
    const std::size_t first = beginOfPart(tokens, comma);
    std::size_t verb = comma + 1;
    // A "thus" is stepped over here and, as the count in the replacements below runs from the
    // comma to the verb, dropped along with the comma.
    verb += isOneOf(at(tokens, verb), {"thus", "thereby", "therefore"}) ? 1 : 0;
    const std::string result =
        deedOf(at(tokens, verb), {"create", "bring",  "leave",    "make",    "reflect", "cut",     "prevent",
                                  "raise",  "reduce", "increase", "lower",   "help",    "give",    "push",
                                  "save",   "boost",  "end",      "cause",   "block",   "disrupt", "affect",
                                  "injure", "kill",   "destroy",  "damage",  "exceed",  "beat",    "delay",
                                  "mark",   "drive",  "double",   "improve", "threaten"});
    const std::string speech =
        deedOf(at(tokens, verb), {"say", "add", "warn", "argue", "claim", "explain", "cite", "blame",
                                  "announce", "promise", "complain", "admit"});
    // At least two tokens must stand before the comma, enough for a subject and a verb. Orders are
    // passed over because findFurtherOrder turns their "-ing" part into a second order, not into
    // "and" with a statement.
    if ((result.empty() && speech.empty()) || comma - first < 2 || beginsOrder(tokens, first) ||
        at(tokens, verb + 1).empty() || (result == "make" && !makesSo(tokens, verb + 1)))
        return;
    const Time time = timeOf(tokens, first, comma);
    // Looks at the first word, or at the one behind a determiner: "the firms" gives "firms", which
    // is many.
    const bool isByMany = areMany(at(tokens, first + (isDeterminer(at(tokens, first)) ? 1 : 0)));
    // "cut" is the same in past and present, while "reduce" and "reduced" keep the two apart.
    const std::string deed = result.empty() ? speech : result == "cut" ? "reduce" : result;
    // "They merged, creating the largest chain": "merged" gives Before, so the comma and
    // "creating" become "and created". With "They will merge" it is "and will create", where the
    // number plays no part.
    if (time == Time::ToCome)
        replace(tokens, comma, verb + 1 - comma, {"and", "will", deed});
    else
        replace(tokens, comma, verb + 1 - comma, {"and", said(deed, time, isByMany)});
}

// Where in "with sales falling sharply" it is said what they do or how they are; 0 when that isn't said.
std::size_t stateBehindWith(const Tokens& tokens, std::size_t with, std::size_t end)
{
    constexpr std::size_t LongestNoun = 6;
    std::size_t state = 0;
    // Starting two behind "with" leaves room for at least one word of the noun, and up to six
    // places are tried. There is no break, so the last fitting word wins.
    for (std::size_t i = with + 2; i < std::min(end, with + 2 + LongestNoun); ++i) {
        const std::string &word = tokens[i].lower, &next = at(tokens, i + 1);
        // The length test drops "king" and "ring". The listed words are left out because they are
        // mostly nouns or, like "during" and "including", link words.
        const bool isDeed = word.size() > 4 && word.ends_with("ing") && isOpenWord(word) &&
                            !isOneOf(word, {"during", "morning", "evening", "building", "meeting", "ceiling",
                                            "nothing", "something", "anything", "everything", "housing",
                                            "training", "funding", "clothing", "opening", "including"});
        const bool isState =
            isOneOf(word, {"due", "expected", "payable", "available", "planned", "scheduled"});
        // Behind a determiner or "of" the word belongs to the noun: in "with the running costs"
        // nobody runs.
        const bool isAfterNoun = !isDeterminer(tokens[i - 1].lower) && tokens[i - 1].lower != "of";
        // An open word behind it would make it an attribute: in "with high heating costs",
        // "heating" is turned down because of "costs". An adverb may follow, as in "falling
        // sharply".
        const bool isEnd = i + 1 == end || !isOpenWord(next) || next.ends_with("ly") || isDeterminer(next);
        if ((isDeed || isState) && isAfterNoun && isEnd)
            state = i;
    }
    // 0 can stand for "not found" because the search begins no earlier than index 2.
    return state;
}

// "With sales falling, the firm closed": because they are. "With the engine running, pull it": while it is
void findCircumstance(Tokens& tokens)
{
    const std::size_t end = endOfPart(tokens, 0);
    if (at(tokens, 0) != "with" || at(tokens, end) != ",")
        return;
    const std::size_t state = stateBehindWith(tokens, 0, end);
    // stateBehindWith also finds words such as "due" or "available". Those are turned down here,
    // whereas findDetail accepts them.
    if (!state || !tokens[state].lower.ends_with("ing"))
        return;
    const bool isOrder = beginsOrder(tokens, end + 1);
    // timeOf counts "has" as Before, but "With sales falling, the firm has closed" needs "are
    // falling". "has" is then the third token behind the comma, which is where this looks.
    const bool wasSo = timeOf(tokens, end + 1, endOfPart(tokens, end + 1)) == Time::Before &&
                       !isOneOf(at(tokens, end + 3), {"has", "have"});
    const bool isByMany = areMany(tokens[state - 1].lower);
    tokens[0].lower = isOrder ? "while" : "because";
    // A copy, since the replacement below edits the very list that this token lives in.
    const Token deed = tokens[state];
    // "With sales falling, the firm closed" becomes "because sales were falling, the firm closed":
    // "closed" gives Before and "sales" is many. Before an order it is the present, "while the
    // engine is running", whatever the time.
    replace(tokens, state, 1,
            {wasSo && !isOrder ? (isByMany ? "were" : "was") : (isByMany ? "are" : "is"), deed.lower});
}

// "a fire, for which we were not responsible": we were not responsible for it
void findRelation(Tokens& tokens, std::size_t comma)
{
    if (comma < 3 || at(tokens, comma) != "," || at(tokens, comma + 2) != "which" ||
        !isOneOf(at(tokens, comma + 1), {"for", "about", "with", "in", "on"}) ||
        !isOneOf(at(tokens, comma + 3), {"i", "you", "we", "he", "she", "it", "they"}))
        return;
    const std::size_t end = endOfPart(tokens, comma + 1);
    // The relation has to end the sentence, and at least two tokens must follow the pronoun.
    // Otherwise there is no whole clause to set apart.
    if (end + 1 < tokens.size() || end < comma + 6)
        return;
    // Copies the preposition and "which", as the originals are deleted further down.
    Tokens relation(tokens.begin() + static_cast<Place>(comma) + 1,
                    tokens.begin() + static_cast<Place>(comma) + 3);
    relation[1].lower = "this";
    if (relation[0].lower == "in") { // "your letter, in which you ask": you ask there
        relation[0].lower = "there";
        relation.pop_back();
    }
    // Inserting comes before deleting: end lies behind the two words, so taking them out first
    // would shift it. The comma lies in front of both changes, so its index stays good. The
    // outcome is "a fire; we were not responsible for this".
    tokens.insert(tokens.begin() + static_cast<Place>(end), relation.begin(), relation.end());
    leaveOut(tokens, comma + 1, 2);
    tokens[comma].lower = ";";
}

// "Placed near a radiator, the sensor may …": if it is placed there
void findCondition(Tokens& tokens)
{
    const std::size_t end = endOfPart(tokens, 0);
    const bool isDone = isOneOf(at(tokens, 0), {"placed", "used", "seen", "stored", "handled", "kept", "left",
                                                "taken", "viewed", "mixed", "combined", "exposed", "treated",
                                                "heated", "cooked", "connected"});
    // The main clause must not be in the past: "Placed near a radiator, the sensor failed" tells
    // what happened once and sets no condition. At least one word has to follow the participle.
    if (!isDone || at(tokens, end) != "," || end < 2 ||
        !(isDeterminer(at(tokens, end + 1)) || isOneOf(at(tokens, end + 1), {"it", "they"})) ||
        timeOf(tokens, end + 1, endOfPart(tokens, end + 1)) == Time::Before)
        return;
    replace(tokens, 0, 1, {"if", at(tokens, 0)});
}

// "It depends on the weather whether we can finish": whether we can finish depends on it
void findDependence(Tokens& tokens, std::size_t i)
{
    // "it" must begin a clause, so no word may stand right before it.
    if (at(tokens, i) != "it" || !isOneOf(at(tokens, i + 1), {"depends", "depended"}) ||
        at(tokens, i + 2) != "on" || (i > 0 && tokens[i - 1].isWord))
        return;
    const std::size_t end = endOfPart(tokens, i);
    std::size_t whether = i + 3;
    while (whether < end && tokens[whether].lower != "whether")
        ++whether;
    // "It depends on whether we can finish" has nothing between "on" and "whether" and stays as it
    // is. The clause also has to end the sentence, as it is about to be moved to the front.
    if (whether >= end || whether == i + 3 || end + 1 < tokens.size())
        return;
    const auto place = [&](std::size_t at) { return tokens.begin() + static_cast<Place>(at); };
    // With i = 0, "whether" at 5 and end at 9, the rotation gives "whether we can finish it
    // depends on the weather". The four moved tokens put "it" at 0 + 9 - 5 = 4, and that one is
    // left out below.
    std::rotate(place(i), place(whether), place(end));
    leaveOut(tokens, i + end - whether, 1);
}

// "criticised the way the money was spent": how it was spent
void findManner(Tokens& tokens, std::size_t i)
{
    // The determiner behind "way" shows that a clause with its own subject follows, so "explain
    // the way to the station" is not touched.
    if (i > 0 && at(tokens, i) == "the" && at(tokens, i + 1) == "way" && isDeterminer(at(tokens, i + 2)) &&
        isOneOf(at(tokens, i - 1),
                {"criticise", "criticised", "criticize", "criticized", "describe", "described", "explain",
                 "explained", "examine", "examined", "review", "discuss", "discussed", "change", "changed"}))
        replace(tokens, i, 2, {"how"});
}

// "makes 400 cars a day, with most of them going to Asia": most of them go there
void findDetail(Tokens& tokens, std::size_t comma)
{
    if (comma < 3 || at(tokens, comma) != "," || at(tokens, comma + 1) != "with")
        return;
    const std::size_t end = endOfPart(tokens, comma + 1), first = beginOfPart(tokens, comma);
    const std::size_t state = stateBehindWith(tokens, comma + 1, end);
    // Unlike in findCircumstance, the phrase stands last and becomes a statement of its own, which
    // wouldn't go with an order before it.
    if (!state || end + 1 < tokens.size() || beginsOrder(tokens, first))
        return;
    const bool wasSo = timeOf(tokens, first, comma) == Time::Before;
    // In "most of them" the number is in "most", two behind the comma; otherwise it is in the word
    // right before the state.
    const std::size_t noun = at(tokens, comma + 3) == "of" ? comma + 2 : state - 1; // "most of them"
    const bool isByMany = areMany(tokens[noun].lower) || areMany(tokens[state - 1].lower);
    const std::string how = tokens[state].lower;
    // The changes go from back to front, so the smaller indices still hold: first the verb is put
    // in, then the comma becomes ";" and "with" goes. That gives "; most of them are going to
    // Asia".
    replace(tokens, state, 1, {wasSo ? (isByMany ? "were" : "was") : (isByMany ? "are" : "is"), how});
    tokens[comma].lower = ";";
    leaveOut(tokens, comma + 1, 1);
}

// Stricter than isPast in asking for the participle, but without its limit on length. Words equal
// to their lemma are accepted only if listed.
bool isParticiple(const std::string& word)
{
    return isOpenWord(word) && std::ranges::any_of(readingsOf(word), [&](const EnglishReading& reading) {
               return reading.wordClass == WordClass::Verb && reading.form == EnglishForm::Participle &&
                      (reading.lemma != word || isOneOf(word, {"cut", "put", "hit", "set", "shut"}));
           });
}

bool isHelper(const std::string& word)
{
    return isOneOf(word,
                   {"is",    "are", "was",  "were", "has", "have", "had",   "will",   "would", "can",
                    "could", "may", "must", "do",   "did", "does", "might", "should", "shall", "cannot"});
}

// Whether a verb that belongs to a subject before it begins here: "attracts", "was"
bool isDeedOfSubject(const Tokens& tokens, std::size_t i)
{
    const std::string& word = at(tokens, i);
    // A final "s" alone could be a plural, so a verb reading for it is required as well.
    const bool isNow = word.size() > 3 && isOpenWord(word) && word.ends_with('s') &&
                       std::ranges::any_of(readingsOf(word), [](const EnglishReading& reading) {
                           return reading.wordClass == WordClass::Verb && reading.form == EnglishForm::S;
                       });
    const std::string& next = at(tokens, i + 1);
    // A helper is enough by itself. Other words may be nouns in a row, "visits, tours and talks",
    // so "and" or a comma behind them rules them out.
    return isHelper(word) || ((isNow || (isOpenWord(word) && isPast(word))) && next != "and" && next != ",");
}

// "The fair, held every June, attracts …", "The tower, damaged in the storm, was …": which is held, which was
// damaged
void findDescription(Tokens& tokens, std::size_t comma)
{
    constexpr std::size_t LongestSubject = 8, LongestDescription = 14;
    if (comma < 2 || at(tokens, comma) != ",")
        return;
    const std::size_t first = beginOfPart(tokens, comma), end = endOfPart(tokens, comma + 1);
    std::size_t done = comma + 1;
    // Steps over adverbs to reach the participle: in "badly damaged in the storm" done ends up on
    // "damaged".
    while (isOneOf(at(tokens, done), {"first", "once", "now", "also", "only", "long", "better", "best"}) ||
           (at(tokens, done).size() > 4 && at(tokens, done).ends_with("ly")))
        ++done;
    const std::string &next = at(tokens, done + 1), &time = at(tokens, done + 2);
    // An object shows that the word is an active past and no participle. "a" is a determiner too,
    // so the word behind it is checked: "a century" is a time, "the door" an object.
    const bool hasObject = // "opened the door", but "held every August", "founded a century ago"
        !isOneOf(next, {"every", "each", "last", "this"}) && isDeterminer(next) &&
        !isOneOf(time, {"year", "century", "month", "week", "decade", "day"});
    // An open word right behind the participle suggests that it merely describes that noun, as in
    // "painted walls". Words of time and adverbs are let through.
    const bool isWhole = isOpenWord(next) && !isNumber(next) && !next.ends_with("ly") &&
                         !isOneOf(next, {"every", "last", "daily", "annually", "twice", "once", "years"});
    // The verb behind the second comma is the main proof that a subject was interrupted here.
    // Before the first comma there must be no past verb yet: in "The tower was old, damaged in the
    // storm, …" the "was" makes timeOf return Before, and nothing is done.
    if (at(tokens, end) != "," || end > comma + LongestDescription || comma - first > LongestSubject ||
        end < done + 2 || !isParticiple(at(tokens, done)) || hasObject || isWhole ||
        at(tokens, done) == "said" || !isDeedOfSubject(tokens, end + 1) ||
        !isOpenWord(at(tokens, comma - 1)) || !(isDeterminer(at(tokens, first)) || comma - first <= 3) ||
        timeOf(tokens, first, comma) != Time::Now)
        return;
    // Words of repetition or of a lasting state ask for the present: "held every June" gets "is",
    // "damaged in the storm" gets "was".
    const bool isHabit = std::any_of(
        tokens.begin() + static_cast<Place>(done), tokens.begin() + static_cast<Place>(end),
        [](const Token& token) {
            return isOneOf(token.lower,
                           {"every", "each", "annually", "daily", "usually", "located", "situated", "known",
                            "called", "based", "surrounded", "loved", "owned", "used", "aged", "dressed"});
        });
    const bool areSeveral = areMany(at(tokens, comma - 1));
    // Taken before the insertion, which shifts the tokens behind it. Both new words get the place
    // of the participle. They go right behind the comma and so before any adverb: "which was badly
    // damaged".
    const Range place = tokens[done].place;
    tokens.insert(tokens.begin() + static_cast<Place>(comma) + 1,
                  {{place, "which"},
                   {place, isHabit      ? (areSeveral ? "are" : "is")
                           : areSeveral ? "were"
                                        : "was"}});
}

// "The tour starts at ten, followed by lunch": then there is lunch
void findSequel(Tokens& tokens, std::size_t comma)
{
    if (comma < 3 || at(tokens, comma) != "," || at(tokens, comma + 1) != "followed" ||
        at(tokens, comma + 2) != "by" || endOfPart(tokens, comma + 1) + 1 < tokens.size())
        return;
    const std::size_t first = beginOfPart(tokens, comma);
    if (beginsOrder(tokens, first))
        return;
    const Time time = timeOf(tokens, first, comma);
    // The last word of the clause decides on the number, since "there is" or "there are" must
    // agree with what follows.
    const bool areSeveral = areMany(at(tokens, endOfPart(tokens, comma + 1) - 1));
    tokens[comma].lower = ";";
    // "The tour starts at ten, followed by lunch" becomes "; then there is lunch", and with
    // "started" it is "there was". What is to come needs no number: "there will be".
    if (time == Time::ToCome)
        replace(tokens, comma + 1, 2, {"then", "there", "will", "be"});
    else if (time == Time::Before)
        replace(tokens, comma + 1, 2, {"then", "there", areSeveral ? "were" : "was"});
    else
        replace(tokens, comma + 1, 2, {"then", "there", areSeveral ? "are" : "is"});
}

// "Never run it on carpets or when the floor is wet": nor when that is so
void findForbiddenCase(Tokens& tokens, std::size_t i)
{
    if (i < 4 || at(tokens, i) != "or" ||
        !isOneOf(at(tokens, i + 1), {"when", "while", "if", "after", "before", "during"}))
        return;
    const std::size_t first = beginOfPart(tokens, i);
    const bool isForbidden =
        at(tokens, first) == "never" || (at(tokens, first) == "do" && at(tokens, first + 1) == "not");
    // If a case was named before "or", the second merely joins it, as in "Never run it when it is
    // hot or when the floor is wet". That reads well as it stands.
    const bool hasCase = std::any_of(tokens.begin() + static_cast<Place>(first),
                                     tokens.begin() + static_cast<Place>(i), [](const Token& token) {
                                         return isOneOf(token.lower, {"when", "while", "if", "after",
                                                                      "before", "during", "until", "unless"});
                                     });
    if (!isForbidden || hasCase)
        return;
    // Gives "Never run it on carpets; do not do so when the floor is wet". The ban is repeated so
    // that the case keeps a verb to hang on.
    replace(tokens, i, 1, {";", "do", "not", "do", "so"});
    // The token stands where the word "or" was, so the flag has to be cleared. endOpeningPhrase
    // and findDependence take a token that is no word as the border of a clause.
    tokens[i].isWord = false;
}

// "Apply two coats, allowing four hours between them": a second order. But "before showering, swimming or …"
void findFurtherOrder(Tokens& tokens, std::size_t comma)
{
    if (comma < 2 || at(tokens, comma) != "," || at(tokens, comma - 1).ends_with("ing"))
        return;
    const std::size_t first = beginOfPart(tokens, comma), end = endOfPart(tokens, comma + 1);
    const std::string deed = deedOf(
        at(tokens, comma + 1),
        {"make",  "take",  "leave",  "allow",   "keep",  "use",    "start",  "press", "hold",   "ensure",
         "add",   "stir",  "sweep",  "lean",    "turn",  "pull",   "push",   "check", "pay",    "avoid",
         "work",  "begin", "apply",  "pour",    "move",  "wait",   "let",    "align", "rub",    "bend",
         "place", "put",   "remove", "breathe", "lift",  "rinse",  "repeat", "mix",   "smooth", "follow",
         "cut",   "rest",  "tilt",   "shake",   "point", "rotate", "adjust", "aim",   "observe"});
    // Starts one behind first, as each token is compared with its neighbour to the left. If an
    // "-ing" form there depends on a preposition, the one behind the comma probably continues that
    // row.
    const bool isMeans = std::any_of( // "by removing it, rinsing the mesh and …"
        tokens.begin() + static_cast<Place>(first) + 1, tokens.begin() + static_cast<Place>(comma),
        [](const Token& token) {
            return token.lower.ends_with("ing") &&
                   isOneOf((&token - 1)->lower,
                           {"by", "before", "after", "when", "while", "without", "for", "of", "from"});
        });
    // An "or" before a later "-ing" form also marks a row of equal members, which must not be torn
    // apart.
    const bool isRow = std::any_of(
        tokens.begin() + static_cast<Place>(comma) + 2, tokens.begin() + static_cast<Place>(end),
        [](const Token& token) { return token.lower.ends_with("ing") && (&token - 1)->lower == "or"; });
    // Behind "never" or "do not" the "-ing" part may belong to what is forbidden; made into an
    // order of its own, it would ask for just that.
    if (deed.empty() || isRow || isMeans || end + 1 < tokens.size() || !beginsOrder(tokens, first) ||
        at(tokens, first) == "never" || at(tokens, first + 1) == "not")
        return;
    // "Apply two coats, allowing four hours between them" becomes "Apply two coats; allow four
    // hours between them".
    replace(tokens, comma + 1, 1, {deed});
    tokens[comma].lower = ";";
}

// "Stir it before use and do not apply it when it is cold": only the second has that condition
void tellForbiddenDeedApart(Tokens& tokens, std::size_t i)
{
    if (i < 3 || at(tokens, i) != "and" ||
        !(at(tokens, i + 1) == "never" || (at(tokens, i + 1) == "do" && at(tokens, i + 2) == "not")) ||
        !beginsOrder(tokens, beginOfPart(tokens, i)))
        return;
    // Only what follows "and" is searched. Without a condition there, nothing could be taken to
    // apply to the first order, and the sentence stays whole.
    const bool hasCondition = std::any_of(
        tokens.begin() + static_cast<Place>(i), tokens.begin() + static_cast<Place>(endOfPart(tokens, i)),
        [](const Token& token) {
            return isOneOf(token.lower, {"when", "while", "if", "until", "unless", "before", "after"});
        });
    if (!hasCondition)
        return;
    // Here too a word turns into a mark, so its flag changes with it.
    tokens[i].lower = ";";
    tokens[i].isWord = false;
}

// "You can go on printing, but have a new cartridge ready": an order behind what is said
void findOrderBehindBut(Tokens& tokens, std::size_t comma)
{
    const std::string& next = at(tokens, comma + 3);
    // What comes before must not be an order. The verb behind "but" needs a fitting word after it
    // as well, since "have" or "make" alone would not show a request.
    if (comma < 3 || at(tokens, comma) != "," || at(tokens, comma + 1) != "but" ||
        beginsOrder(tokens, beginOfPart(tokens, comma)) ||
        !isOneOf(at(tokens, comma + 2),
                 {"have", "watch", "keep", "make", "bring", "check", "leave", "let"}) ||
        !(isDeterminer(next) || isOneOf(next, {"what", "where", "it", "them", "sure", "out", "that", "if",
                                               "whether", "me", "us", "him", "her"})))
        return;
    tokens[comma].lower = ";";
    // One word becomes two tokens, so the new comma is at comma + 2 and must be marked as no word:
    // "; however, have a new cartridge ready".
    replace(tokens, comma + 1, 1, {"however", ","});
    tokens[comma + 2].isWord = false;
}

// "Clean it often, as dust and leaves reduce its output": because they do. But "as a guide to your work"
void findReason(Tokens& tokens, std::size_t comma)
{
    if (comma < 3 || at(tokens, comma) != "," || at(tokens, comma + 1) != "as")
        return;
    const std::size_t end = endOfPart(tokens, comma + 1);
    // Looks for a verb between a noun and an object, which shows that "as" opens a clause.
    const auto isDeed = [&](std::size_t i) {
        const std::string &word = at(tokens, i), &before = at(tokens, i - 1), &next = at(tokens, i + 1);
        const bool isVerb =
            isOpenWord(word) && std::ranges::any_of(readingsOf(word), [](const EnglishReading& reading) {
                return reading.wordClass == WordClass::Verb &&
                       (reading.form == EnglishForm::Base || reading.form == EnglishForm::S);
            });
        // Subject and verb must agree, so just one of them may carry the "s": "leaves reduce" and
        // "rain reduces" pass, two words both in "-s" don't. In "as a guide to your work", "guide"
        // fails because "a" before it is no open word.
        return isVerb && isOpenWord(before) && !before.ends_with("ing") &&
               areMany(before) != word.ends_with('s') &&
               (isDeterminer(next) || isOneOf(next, {"it", "them", "you", "us"}));
    };
    // Begins at comma + 3, as "as" and at least one word of the subject come first, and stops
    // early enough to leave room for an object.
    for (std::size_t i = comma + 3; i + 1 < end; ++i)
        if (isDeed(i)) {
            tokens[comma + 1].lower = "because";
            return;
        }
}

// "Select a city, or touch the flag to change the language": only that is what the flag is for
void tellOtherOrderApart(Tokens& tokens, std::size_t comma)
{
    // Both halves have to be orders, as each is going to stand alone.
    if (comma < 2 || at(tokens, comma) != "," || at(tokens, comma + 1) != "or" ||
        !beginsOrder(tokens, comma + 2) || !beginsOrder(tokens, beginOfPart(tokens, comma)))
        return;
    const std::size_t end = endOfPart(tokens, comma + 1);
    // If neither half has an aim or a condition, nothing can be tied to the wrong one, and "Select
    // a city, or touch the flag" remains one sentence.
    const bool hasAim = std::any_of(tokens.begin() + static_cast<Place>(comma) + 3,
                                    tokens.begin() + static_cast<Place>(end), [](const Token& token) {
                                        return isOneOf(token.lower, {"to", "if", "when", "until"});
                                    });
    const bool hadAim = std::any_of(tokens.begin() + static_cast<Place>(beginOfPart(tokens, comma)),
                                    tokens.begin() + static_cast<Place>(comma),
                                    [](const Token& token) { return token.lower == "to"; });
    if (!hasAim && !hadAim)
        return;
    tokens[comma].lower = ";";
    // Gives "Select a city; alternatively, touch the flag to change the language", with the new
    // comma at comma + 2.
    replace(tokens, comma + 1, 1, {"alternatively", ","});
    tokens[comma + 2].isWord = false;
}

// "The twins go to bed at seven, and don't let them stay up", "We'll be back soon, call me if …": a request
// behind what is said
void tellRequestApart(Tokens& tokens, std::size_t comma)
{
    if (comma < 3 || at(tokens, comma) != ",")
        return;
    const std::size_t first = beginOfPart(tokens, comma);
    const std::string& subject = at(tokens, first);
    // The part must open with a subject and must not itself follow a comma, where it could be a
    // member of a row. "all" and "any" are determiners but are not accepted as a beginning.
    const bool isStatement =
        (isDeterminer(subject) || isOneOf(subject, {"i", "we", "he", "she", "it", "they", "there", "someone",
                                                    "nobody", "everyone"})) &&
        (first == 0 || at(tokens, first - 1) != ",") && !isOneOf(subject, {"all", "any"});
    // Points at the verb of the request, one further on if "and" comes first. The tests below
    // compare it with the comma to learn whether there was an "and".
    const std::size_t verb = comma + (at(tokens, comma + 1) == "and" ? 2 : 1);
    const std::string &word = at(tokens, verb), &next = at(tokens, verb + 1);
    // Handled before the test for a statement, which two bans in a row would not pass.
    const bool isForbiddenToo = // "Don't open the oven, don't even look"
        at(tokens, first) == "do" && at(tokens, first + 1) == "not" && word == "do" && next == "not";
    if (isForbiddenToo && verb == comma + 1) {
        tokens[comma].lower = ";";
        return;
    }
    // This is the form with "and". A ban right behind the comma is covered by isAsked, whose lists
    // hold "do" and "not".
    const bool isForbidden = word == "do" && next == "not" && verb == comma + 2;
    const bool isAsked =
        verb == comma + 1 &&
        isOneOf(word, {"call",  "ring",  "text",     "write", "tell", "ask",   "let",  "help",
                       "bring", "come",  "remember", "try",   "wait", "send",  "take", "use",
                       "keep",  "check", "see",      "have",  "give", "leave", "do",   "get"}) &&
        isOneOf(next,
                {"me",   "us",  "him", "her", "them", "it",  "if", "when", "before", "yourself", "yourselves",
                 "your", "not", "and", "to",  "some", "the", "a",  "over", "in",     "by"});
    // Behind a helper or "to" a bare verb may still depend on it: in "We can cook, bring the
    // drinks and …" the "bring" goes with "can" and is no request. A ban with "and" is split off
    // regardless.
    const bool isHelped = std::any_of( // "We can cook, bring the drinks and …"
        tokens.begin() + static_cast<Place>(first), tokens.begin() + static_cast<Place>(comma),
        [](const Token& token) {
            return isOneOf(token.lower,
                           {"to", "can", "could", "must", "should", "may", "not", "do", "let", "help"});
        });
    if (!isStatement || !(isForbidden || (isAsked && !isHelped)) || tokens.back().lower == "?")
        return;
    tokens[comma].lower = ";";
    // Only a ban found behind "and" has that word to drop: "The twins go to bed at seven; do not
    // let them stay up".
    if (isForbidden)
        leaveOut(tokens, comma + 1, 1);
}

// "Do not hang it on an outside wall, where it gets damp": there it does
void findPlaceOfOrder(Tokens& tokens, std::size_t comma)
{
    if (comma < 3 || at(tokens, comma) != "," || at(tokens, comma + 1) != "where" ||
        !beginsOrder(tokens, beginOfPart(tokens, comma)) || endOfPart(tokens, comma + 1) + 1 < tokens.size())
        return;
    tokens[comma].lower = ";";
    // "where" grows into four tokens, the last of them a comma at comma + 4: "; in that place, it
    // gets damp".
    replace(tokens, comma + 1, 1, {"in", "that", "place", ","});
    tokens[comma + 4].isWord = false;
}

// "May the new year bring you luck": I hope that it brings that
void findWish(Tokens& tokens)
{
    constexpr std::size_t LongestSubject = 5;
    // The question mark tells "May the children come?" from a wish.
    if (at(tokens, 0) != "may" || !isDeterminer(at(tokens, 1)) || tokens.back().lower == "?")
        return;
    // Begins at 3, behind "may", a determiner and at least one word of the subject.
    for (std::size_t i = 3; i < 3 + LongestSubject; ++i) {
        const std::string word = at(tokens, i);
        const bool isVerb = isOneOf(word, {"bring", "give", "make", "fill", "find", "come", "last", "go",
                                           "keep", "turn", "see", "grow", "never", "always", "be"});
        if (!isVerb)
            continue;
        // These are in the list so that the search stops at them. The verb would come later and
        // isn't looked for, so the wish stays as it is.
        if (isOneOf(word, {"never", "always"}))
            return;
        const bool areSeveral = areMany(at(tokens, i - 1));
        // "be" has its forms written out, the others go through said: "May the new year bring you
        // luck" becomes "i hope that the new year brings you luck".
        replace(tokens, i, 1,
                {word == "be" ? (areSeveral ? "are" : "is") : said(word, Time::Now, areSeveral)});
        // Done last, because one token becomes three and i would no longer point at the verb.
        replace(tokens, 0, 1, {"i", "hope", "that"});
        return;
    }
}

// "It keeps falling off, is there a stronger one?": a statement, and what is asked then
void tellQuestionApart(Tokens& tokens, std::size_t comma)
{
    constexpr std::size_t ShortestQuestion = 4;
    const std::string &verb = at(tokens, comma + 1), &next = at(tokens, comma + 2);
    const bool isAsked =
        isHelper(verb) && (isDeterminer(next) || isOneOf(next, {"it", "there", "i", "you", "he", "she", "we",
                                                                "they", "anyone", "anybody"}));
    const std::size_t first = beginOfPart(tokens, comma);
    // The question needs four tokens or more, so that "It works, does it?" keeps its tag. If the
    // first part opens with a helper or a word such as "if" or "when", it belongs to the question
    // and must stay with it.
    if (comma < 3 || at(tokens, comma) != "," || tokens.back().lower != "?" || !isAsked ||
        endOfPart(tokens, comma + 1) < comma + 1 + ShortestQuestion || isHelper(at(tokens, first)) ||
        isOneOf(at(tokens, first),
                {"if",     "when",   "what",   "how",  "why", "who",  "where", "which", "after",
                 "before", "once",   "since",  "so",   "in",  "for",  "at",    "on",    "as",
                 "then",   "well",   "excuse", "with", "or",  "and",  "but",   "to",    "because",
                 "while",  "unless", "during", "from", "by",  "until"}))
        return;
    tokens[comma].lower = ";";
}

// "In your last letter you asked about it": what begins there is no part of the letter
void endOpeningPhrase(Tokens& tokens, std::size_t i)
{
    const bool isSeason = // "This season we have gone back to wood"
        i == 0 && isOneOf(at(tokens, 0), {"this", "last", "next", "every", "each", "most"}) &&
        isOneOf(at(tokens, 1), {"season", "term", "semester", "quarter", "summer", "winter", "spring",
                                "autumn", "weekend"}) &&
        isOneOf(at(tokens, 2), {"i", "we", "you", "they", "he", "she"});
    if (isSeason) {
        // The comma takes its place in the text from the pronoun it is put before: "this season,
        // we have gone back to wood".
        tokens.insert(tokens.begin() + 2, {tokens[2].place, ",", false});
        return;
    }
    constexpr std::size_t LongestPhrase = 8;
    // The phrase must open a clause: at the start, behind a mark, behind "that", or behind an
    // "and" or "but" that itself follows a mark.
    const bool isFirst = i == 0 || !tokens[i - 1].isWord || at(tokens, i - 1) == "that" ||
                         (i > 1 && isOneOf(at(tokens, i - 1), {"and", "but"}) && !tokens[i - 2].isWord);
    if (!isFirst || !isOneOf(at(tokens, i),
                             {"in", "on", "at", "after", "before", "since", "during", "for", "from", "under",
                              "with", "throughout", "over", "within", "at", "around", "about", "by"}))
        return;
    std::size_t subject = i + 2;
    // The parameter hides the function of the same name, hence the qualified call.
    const auto isActor = [&](std::size_t at) {
        return isOneOf(translation::at(tokens, at), {"i", "you", "he", "she", "we", "they"});
    };
    // Walks over what can belong to the noun until a pronoun turns up, for at most eight tokens
    // from the preposition. Any other closed word ends the walk, and the test below then gives up.
    while (
        subject < i + LongestPhrase && subject < tokens.size() && tokens[subject].isWord &&
        !isActor(subject) &&
        (isOpenWord(at(tokens, subject)) || isDeterminer(at(tokens, subject)) ||
         isOneOf(at(tokens, subject), {"of", "'s", "and", "first", "last", "next", "few", "two", "three"})))
        ++subject;
    if (!isActor(subject) || isDeterminer(at(tokens, subject - 1)) || !isOpenWord(at(tokens, subject - 1)))
        return;
    const auto isVerb = [&](std::size_t at) {
        const std::string& word = translation::at(tokens, at);
        return isHelper(word) ||
               (isOpenWord(word) && isPast(word) && !isDeterminer(translation::at(tokens, at - 1)));
    };
    // "In the house you rented there was a piano": the phrase has a clause of its own, and the verb comes
    // later
    std::size_t next = subject + 2;
    // The token behind the pronoun is skipped as its own verb. In "In the house you rented there
    // was a piano" the search meets "was" and gives up, as "you rented" then belongs to the house.
    // "you have asked" is no such case: its second verb directly follows the first.
    while (next < tokens.size() && tokens[next].isWord &&
           !isOneOf(at(tokens, next), {"that",   "who",   "which", "when", "if",      "because", "and",
                                       "but",    "so",    "how",   "what", "why",     "where",   "while",
                                       "before", "after", "until", "to",   "whether", "as"})) {
        if (isVerb(next) && !isVerb(next - 1) &&
            !isOneOf(at(tokens, next - 1), {"not", "never", "always", "just"}))
            return;
        ++next;
    }
    // If a comma with no link word behind it comes here, the phrase reaches that far and is closed
    // already.
    const bool isOpen = // "At the hotel we stayed at, breakfast was free"
        at(tokens, next) == "," && next + 1 < tokens.size() &&
        !isOneOf(at(tokens, next + 1),
                 {"and", "but", "so", "which", "who", "or", "because", "as", "where", "though"});
    if (isOpen || next < subject + 2)
        return;
    if (i > 0 && at(tokens, i - 1) == "that") { // "agreed that from May you would …": that you would from May
        const auto place = [&](std::size_t at) { return tokens.begin() + static_cast<Place>(at); };
        // Swaps the phrase with the clause up to next: "that from May you would pay" becomes "that
        // you would pay from May". A comma after "that" would not help there.
        std::rotate(place(i), place(subject), place(next));
        return;
    }
    // The new comma lies ahead of i, so the walk in tellSideClausesApart comes to it later and
    // offers it to the rules like any other.
    tokens.insert(tokens.begin() + static_cast<Place>(subject), {tokens[subject].place, ",", false});
}

} // namespace

// Expects short forms to be spelled out already: the rules look for "do" followed by "not" and
// would miss "don't" as a single token. The list is changed in place.
void tellSideClausesApart(Tokens& tokens)
{
    findCircumstance(tokens);
    findCondition(tokens);
    findWish(tokens);
    // The size is read anew on each turn because rules lengthen and shorten the list. At one
    // position their order counts: a rule that turns the comma into ";" shuts out those below it
    // that need a comma there.
    for (std::size_t i = 0; i < tokens.size(); ++i) {
        findResult(tokens, i);
        findDescription(tokens, i);
        findSequel(tokens, i);
        findForbiddenCase(tokens, i);
        findFurtherOrder(tokens, i);
        tellForbiddenDeedApart(tokens, i);
        findOrderBehindBut(tokens, i);
        tellQuestionApart(tokens, i);
        tellRequestApart(tokens, i);
        findPlaceOfOrder(tokens, i);
        findReason(tokens, i);
        tellOtherOrderApart(tokens, i);
        endOpeningPhrase(tokens, i);
        findDetail(tokens, i);
        findRelation(tokens, i);
        findManner(tokens, i);
        findDependence(tokens, i);
    }
}

} // namespace translation
