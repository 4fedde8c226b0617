/*
 * Rewrites how a sentence states amounts, ranges, times and comparisons, so that what was left
 * unsaid or stood apart is said in its place. completeComparedAmounts goes over the token list
 * once and offers each place to a row of small rules, which look at the tokens around it and
 * change the list or do nothing. The list is all they share, so a rule sees what the earlier ones
 * made of it. Several of them count on that, and their order in the loop matters.
 */
#include "outside/translation_server/english_compared_amounts.h"

#include "outside/translation_server/english_amounts.h"
#include "outside/translation_server/english_rewriting.h"

#include <algorithm>

namespace translation {

namespace {

bool isPreposition(const std::string& word)
{
    // "of" is not in the list. A number followed by "of" is therefore not taken by
    // nameCountedAgain as one that lacks its noun.
    return isOneOf(word, {"in", "at", "for", "on", "per", "by", "from", "to", "with", "during", "before",
                          "after", "under", "near"});
}

bool isYear(const std::string& word)
{
    // Any four digits pass, whatever their value, so joinRange leaves "between 1500 and 2000"
    // alone just as it does "between 1990 and 1995".
    return word.size() == 4 && word.find_first_not_of("0123456789") == std::string::npos;
}

bool takesAmount(const std::string& word)
{
    // joinRange works only behind one of these words. "of" has to stay among them, because
    // joinRange also passes it for a range at the very start of the sentence.
    return isOneOf(word, {"need",  "needs", "needed", "take",   "takes",    "took",     "cost",     "costs",
                          "earn",  "earns", "earned", "sell",   "sells",    "sold",     "is",       "are",
                          "was",   "were",  "be",     "of",     "for",      "with",     "have",     "has",
                          "had",   "weigh", "weighs", "last",   "lasts",    "lasted",   "spend",    "spends",
                          "spent", "drink", "eat",    "expect", "expects",  "employs",  "employ",   "pay",
                          "paid",  "get",   "lose",   "lost",   "requires", "contains", "require",  "sleep",
                          "after", "work",  "works",  "worked", "add",      "use",      "uses",     "save",
                          "read",  "write", "writes", "make",   "makes",    "produce",  "produces", "holds",
                          "seats"});
}

// "between seven and nine hours of sleep": seven to nine
void joinRange(Tokens& tokens, std::size_t i)
{
    // The word behind the range has to be what is counted, so the end of the part, a preposition
    // or a word of the clock there stops the rule. "need between seven and nine hours" becomes
    // "need seven to nine hours"; "between seven and nine o'clock" stays.
    const std::size_t next = i + 4;
    if (at(tokens, i) != "between" || !isNumber(at(tokens, i + 1)) || at(tokens, i + 2) != "and" ||
        !isNumber(at(tokens, i + 3)) || endsPart(tokens, next) || isPreposition(at(tokens, next)) ||
        (isYear(at(tokens, i + 1)) && isYear(at(tokens, i + 3))) ||
        isOneOf(at(tokens, next), {"o'clock", "a.m.", "p.m.", "am", "pm", "and", "or", "is", "are", "was",
                                   "were", "the", "every", "each", "today", "tomorrow", "then", "when"}) ||
        !takesAmount(i == 0 ? "of" : at(tokens, i - 1)) ||
        (at(tokens, next) == "degrees" && isOneOf(at(tokens, i - 1), {"be", "is", "was"})))
        return;
    replace(tokens, i, 4, {at(tokens, i + 1), "to", at(tokens, i + 3)});
}

bool saysFinite(const std::string& word)
{
    // The ending "ed" counts from five letters on, which keeps out "bed" and "red"; "need" passes
    // because it is listed.
    return isOneOf(word, {"is",   "are",  "was",  "were", "has",   "have",  "had",  "will", "can",  "come",
                          "came", "live", "work", "use",  "go",    "went",  "buy",  "took", "take", "need",
                          "want", "left", "died", "got",  "speak", "spoke", "read", "fell", "grew"}) ||
           (word.size() > 4 && word.ends_with("ed"));
}

// "More people came than last year": more people than last year did
void joinWhatIsCompared(Tokens& tokens, std::size_t begin)
{
    const std::string& first = at(tokens, begin);
    // Two openings are known: "more", "fewer" or "less", and "twice as many" or "three times as
    // many". "times" moves the first "as" one token on. In the second kind the comparison starts
    // with another "as" instead of "than".
    const bool isTimes = isNumber(first) && at(tokens, begin + 1) == "times";
    const std::size_t as = begin + (isTimes ? 2 : 1);
    const bool isAs = (isTimes || isOneOf(first, {"twice", "half"})) && at(tokens, as) == "as" &&
                      isOneOf(at(tokens, as + 1), {"many", "much"});
    if (!isAs && !isOneOf(first, {"more", "fewer", "less"}))
        return;
    const std::size_t noun = isAs ? as + 2 : begin + 1, end = endOfPart(tokens, noun);
    if (isOneOf(at(tokens, noun), {"than", "and", "of", "as", "or", "important", "importantly"}))
        return;
    constexpr std::size_t LongestName = 3;
    // The search for the verb starts behind noun, so the name keeps at least one word even if that
    // word could be a verb.
    std::size_t verb = noun + 1, than = 0;
    while (verb < end && !saysFinite(at(tokens, verb)))
        ++verb;
    for (than = verb; than < end && at(tokens, than) != (isAs ? "as" : "than");)
        ++than;
    // verb - noun is the length of the name, three words at most. Without a verb both searches run
    // to end, and nothing is moved.
    if (verb > noun + LongestName || than >= end || (isAs && isPersonalPronoun(at(tokens, than + 1))))
        return;
    const auto place = [&](std::size_t i) { return tokens.begin() + static_cast<std::ptrdiff_t>(i); };
    // In "More people came than last year" verb is 2, than is 3 and end is 6. The three tokens
    // from "than" on change places with "came": "More people than last year came".
    std::rotate(place(verb), place(than), place(end));
}

// "lower than at any other election": than any other
void nameAnyOther(Tokens& tokens, std::size_t i)
{
    if (at(tokens, i) != "than")
        return;
    // The preposition goes first, so that the checks below find "any" right behind "than" in both
    // wordings.
    if (isOneOf(at(tokens, i + 1), {"in", "on", "at", "during"}) && at(tokens, i + 2) == "any")
        leaveOut(tokens, i + 1, 1);
    // "than any other election" becomes "than whichever-other election", with one token in place
    // of two.
    if (at(tokens, i + 1) == "any" && at(tokens, i + 2) == "other" && !endsPart(tokens, i + 3))
        replace(tokens, i + 1, 2, {"whichever-other"});
    else if (at(tokens, i + 1) == "any" && !endsPart(tokens, i + 2) && at(tokens, i + 2) != "of")
        replace(tokens, i + 1, 1, {"whichever-such"});
}

// "twice as much as in 2010": as that year
void compareWithTime(Tokens& tokens, std::size_t i)
{
    // i is the second "as", and i > 2 keeps i - 3 from running below zero. In "twice as much as in
    // 2010" the four tokens from "twice" to "as" must all match before "in" is left out, giving
    // "twice as much as 2010".
    if (i > 2 && at(tokens, i) == "as" && isOneOf(at(tokens, i - 1), {"much", "many"}) &&
        at(tokens, i - 2) == "as" && isOneOf(at(tokens, i + 1), {"in", "on", "at"}) &&
        (isOneOf(at(tokens, i - 3), {"twice", "half"}) || at(tokens, i - 3) == "times"))
        leaveOut(tokens, i + 1, 1);
}

// "12 bottles instead of the usual 8": eight bottles
void nameCountedAgain(Tokens& tokens, std::size_t i)
{
    if (at(tokens, i) != "instead" || at(tokens, i + 1) != "of")
        return;
    const bool isUsual = at(tokens, i + 2) == "the" &&
                         isOneOf(at(tokens, i + 3), {"usual", "planned", "ordered", "expected", "normal"});
    // The number stands two tokens behind "instead", or four when "the usual" or the like comes
    // between.
    const std::size_t number = i + (isUsual ? 4 : 2);
    // Some other word behind the number may already be what is counted, so a noun is added only
    // before the end of the part, a preposition or one of these words.
    if (!isNumber(at(tokens, number)) ||
        !(endsPart(tokens, number + 1) || isPreposition(at(tokens, number + 1)) ||
          isOneOf(at(tokens, number + 1), {"this", "today", "tomorrow", "next", "last", "a", "and", "as"})))
        return;
    // Goes back from "instead" to the nearest number with a word of its own. In "12 bottles
    // instead of the usual 8", counted stops at "12", and "8" becomes "8 bottles". If the part
    // holds no such number, nothing changes.
    for (std::size_t counted = i; counted-- > beginOfPart(tokens, i);)
        if (isNumber(at(tokens, counted)) && counted + 1 < i && !isPreposition(at(tokens, counted + 1)))
            return replace(tokens, number, 1, {at(tokens, number), at(tokens, counted + 1)});
}

std::string digitsOf(const std::string& number)
{
    // 0 means that the word is no spelled number, so digits such as "20" come back as they are.
    const int spelled = spelledNumber(number);
    return spelled ? std::to_string(spelled) : number;
}

// "in 20 min", "a room three metres by four"
void spellUnits(Tokens& tokens, std::size_t i)
{
    static const std::pair<std::string_view, const char*> units[] = {
        {"min", "minutes"},  {"mins", "minutes"}, {"hr", "hours"},  {"hrs", "hours"}, {"sec", "seconds"},
        {"secs", "seconds"}, {"yrs", "years"},    {"wks", "weeks"}, {"pcs", "pieces"}};
    // A number must stand before the unit, so "min" elsewhere in the sentence is not touched.
    if (i == 0 || !isNumber(at(tokens, i - 1)))
        return;
    // Worked on as a copy: the dot of "min." can go without changing the token, and the loop still
    // compares the old word after a replacement.
    std::string unit = at(tokens, i);
    if (unit.ends_with('.'))
        unit.pop_back();
    for (const auto& [shortly, fully] : units)
        if (unit == shortly)
            replace(tokens, i, 1, {fully});
    // i is the unit between the two numbers. "three metres by four" becomes "3 x 4 metres", but
    // only if the second number ends its part; "three metres by four metres" stays.
    if (isOneOf(at(tokens, i),
                {"metres", "meters", "feet", "cm", "centimetres", "centimeters", "m", "yards"}) &&
        at(tokens, i + 1) == "by" && isNumber(at(tokens, i + 2)) && endsPart(tokens, i + 3))
        replace(tokens, i - 1, 4,
                {digitsOf(at(tokens, i - 1)), "x", digitsOf(at(tokens, i + 2)), at(tokens, i)});
}

bool isCounted(const Tokens& tokens, std::size_t i)
{
    // One word such as "about" or "only" may stand before the number, so "and about 18 euros"
    // counts as an amount too.
    return isNumber(at(tokens, i)) ||
           (isOneOf(at(tokens, i), {"about", "around", "only", "just", "another"}) &&
            isNumber(at(tokens, i + 1)));
}

// "costs 15 euros in advance and 18 euros at the door": and costs 18
void repeatVerbOfAmounts(Tokens& tokens, std::size_t joint)
{
    const std::size_t begin = beginOfPart(tokens, joint), end = endOfPart(tokens, joint);
    if (at(tokens, joint) != "and" || !isCounted(tokens, joint + 1))
        return;
    // Starts two tokens behind from, past the number and the word after it: in "15 euros in
    // advance" the first word tested is "in".
    const auto hasPreposition = [&](std::size_t from, std::size_t to) {
        for (std::size_t i = from + 2; i < to; ++i)
            if (isPreposition(at(tokens, i)))
                return true;
        return false;
    };
    // Goes back from the joint to the nearest listed word. "between" and "from" are listed so that
    // the search stops at them: their "and" belongs to a range, and the check below then gives up.
    std::size_t verb = joint;
    while (verb > begin && !isOneOf(at(tokens, verb), {"cost", "costs", "have", "has", "had", "take", "takes",
                                                       "took", "there", "need", "needs", "needed", "saw",
                                                       "sold", "pay", "paid", "between", "from"}))
        --verb;
    const bool isThere =
        at(tokens, verb) == "there" && isOneOf(at(tokens, verb + 1), {"are", "is", "were", "was"});
    const std::size_t amount = verb + (isThere ? 2 : 1);
    // Both amounts need a preposition of their own, as in "15 euros in advance and 18 euros at the
    // door". A plain "costs 15 euros and 18 cents" keeps its one verb. Reaching begin without
    // "there is" or "there are" also ends the rule.
    if (isOneOf(at(tokens, verb), {"between", "from"}) || (verb == begin && !isThere) ||
        (at(tokens, verb) == "there" && !isThere) || !isCounted(tokens, amount) ||
        !hasPreposition(amount, joint) || !hasPreposition(joint + 1, end))
        return;
    // "there" can't be repeated without its verb, so both words go in behind "and".
    if (isThere)
        replace(tokens, joint, 1, {"and", "there", at(tokens, verb + 1)});
    else
        replace(tokens, joint, 1, {"and", at(tokens, verb)});
}

// "is two years younger than me and nearly as tall as him": and is
void repeatBeforeAs(Tokens& tokens, std::size_t joint)
{
    // Finds the first "as": right behind "and", one token later after a word like "nearly", two
    // later after "at", as in "and at least as tall as him".
    const std::size_t as =
        joint + (isOneOf(at(tokens, joint + 1), {"nearly", "almost", "just", "about", "not", "twice", "half",
                                                 "exactly", "quite", "at"})
                     ? at(tokens, joint + 1) == "at" ? 3 : 2
                     : 1);
    // One word must stand between the two "as". "as soon as", "as far as" and the like join
    // clauses and compare nothing, so they get no verb.
    if (at(tokens, joint) != "and" || at(tokens, as) != "as" || at(tokens, as + 2) != "as" ||
        isOneOf(at(tokens, as + 1), {"soon", "far", "long", "much", "many", "well"}))
        return;
    // The nearest form of "be" in the same part is repeated: "and nearly as tall as him" becomes
    // "and is nearly as tall as him". Without one the sentence is left alone.
    for (std::size_t be = joint; be-- > beginOfPart(tokens, joint);)
        if (isOneOf(at(tokens, be), {"is", "are", "was", "were"}))
            return replace(tokens, joint, 1, {"and", at(tokens, be)});
}

// "had not slept for two nights", but "three nights in a hotel": 二晩, not 2泊
void tellNightFromStay(Tokens& tokens, std::size_t i)
{
    // Looks through the whole sentence, since "hotel" or "booked" may stand far from the nights.
    // One such word is enough to keep "nights" as it is.
    const bool isStay = std::ranges::any_of(tokens, [](const Token& token) {
        return isOneOf(token.lower,
                       {"stay",  "stayed",  "staying",  "stays",   "book",      "booked",  "hotel", "room",
                        "rooms", "reserve", "reserved", "minimum", "guests",    "cottage", "flat",  "spend",
                        "spent", "cost",    "costs",    "price",   "breakfast", "per",     "trip"});
    });
    if (i > 0 && at(tokens, i) == "nights" && isNumber(at(tokens, i - 1)) && !isStay)
        replace(tokens, i, 1, {"dark-nights"});
}

// "Pick a number between one and ten": no hours
void tellNumbersFromHours(Tokens& tokens, std::size_t i)
{
    const auto isNumberNamed = [](const Token& token) {
        return isOneOf(token.lower,
                       {"number", "numbers", "value", "score", "digit", "scale", "level", "rating"});
    };
    // Both numbers must be spelled out and the second must end its part, so "between one and ten
    // people" is not meant. With "number" or "scale" in the sentence, "between one and ten"
    // becomes "between 1 and 10".
    if (isOneOf(at(tokens, i), {"between", "from"}) && spelledNumber(at(tokens, i + 1)) &&
        isOneOf(at(tokens, i + 2), {"and", "to"}) && spelledNumber(at(tokens, i + 3)) &&
        endsPart(tokens, i + 4) && std::ranges::any_of(tokens, isNumberNamed)) {
        replace(tokens, i + 3, 1, {digitsOf(at(tokens, i + 3))});
        replace(tokens, i + 1, 1, {digitsOf(at(tokens, i + 1))});
    }
}

// "Nobody sat there for the next ten years": those that came then
void findYearsThen(Tokens& tokens, std::size_t i)
{
    // std::min keeps the index from running below zero: at i = 0 it looks at "next" itself, which
    // is not "the", and the rule ends.
    if (at(tokens, i) != "next" || at(tokens, i - std::min<std::size_t>(i, 1)) != "the" ||
        !isNumber(at(tokens, i + 1)) || at(tokens, i + 1) == "one" ||
        isOneOf(at(tokens, i + 2), {"people", "pages", "steps"}))
        return;
    const auto isWord = [&](std::initializer_list<std::string_view> all) {
        return std::ranges::any_of(tokens, [&](const Token& token) { return isOneOf(token.lower, all); });
    };
    const bool isPast =
        isWord({"was", "were", "had", "did", "sat", "stayed", "lived", "worked", "spent", "slept", "waited",
                "remained", "rained", "lasted", "went", "kept", "stood", "became"});
    // A past verb alone is not enough. One word such as "will", "is" or "to" anywhere in the
    // sentence may put the years ahead of now, and "next" then stays.
    if (isPast &&
        !isWord({"will", "is", "are", "can", "would", "to", "plan", "should", "must", "have", "has"}))
        tokens[i].lower = "next-then";
}

// "more than a hundred years": 100, which other rules know as a number
void countHundred(Tokens& tokens, std::size_t i)
{
    const bool isHundred = at(tokens, i + 1) == "hundred";
    // What follows must be the thing counted. "a hundred years" becomes "100 years", while "a
    // hundred and fifty" and "a hundred thousand" are parts of a larger number and stay whole.
    if (isOneOf(at(tokens, i), {"a", "one"}) && (isHundred || at(tokens, i + 1) == "thousand") &&
        !endsPart(tokens, i + 2) && !isNumber(at(tokens, i + 2)) &&
        !isOneOf(at(tokens, i + 2), {"and", "million", "thousand", "or", "to", "percent", "per"}))
        replace(tokens, i, 2, {isHundred ? "100" : "1000"});
}

// "one tablet with breakfast and one before bed": one tablet again
void repeatPortion(Tokens& tokens, std::size_t joint)
{
    // A preposition right behind the number shows that its noun was left out.
    if (!isOneOf(at(tokens, joint), {"and", ","}) || !isNumber(at(tokens, joint + 1)) ||
        !isPreposition(at(tokens, joint + 2)) || endsPart(tokens, joint + 3))
        return;
    // Takes the first number in the part with one word and then a preposition behind it. In "one
    // tablet with breakfast and one before bed" i is 0 and joint is 4, so "tablet" goes in at 6:
    // "and one tablet before bed". A number that itself follows a preposition, as in "for two
    // days", is passed over.
    for (std::size_t i = beginOfPart(tokens, joint); i + 3 < joint; ++i)
        if (isNumber(at(tokens, i)) && !isPreposition(at(tokens, i + 1)) &&
            isPreposition(at(tokens, i + 2)) && (i == 0 || !isPreposition(at(tokens, i - 1))))
            return insert(tokens, joint + 2, at(tokens, i + 1));
}

// "open from six to half past seven": both are times
void spellHalfPast(Tokens& tokens, std::size_t i)
{
    if (at(tokens, i) == "from" && isNumber(at(tokens, i + 1)) &&
        at(tokens, i + 1).find(':') == std::string::npos &&
        isOneOf(at(tokens, i + 2), {"to", "until", "till"}) && at(tokens, i + 3) == "half" &&
        at(tokens, i + 4) == "past" && isNumber(at(tokens, i + 5))) {
        // "from six to half past seven" becomes "from 6:00 to 7:30": three tokens shrink to one,
        // and the first hour gets the same form.
        replace(tokens, i + 3, 3, {digitsOf(at(tokens, i + 5)) + ":30"});
        replace(tokens, i + 1, 1, {digitsOf(at(tokens, i + 1)) + ":00"});
    }
}

// "takes twice as long as the train": double its time
void compareDuration(Tokens& tokens, std::size_t i)
{
    static const std::pair<std::string_view, const char*> needing[] = {
        {"take", "need"}, {"takes", "needs"}, {"took", "needed"}};
    // With nothing behind "long" there is nothing to compare with, so the verb stays: "takes twice
    // as long" becomes "takes twice the time".
    if (i > 0 && at(tokens, i) == "twice" && at(tokens, i + 1) == "as" && at(tokens, i + 2) == "long" &&
        endsPart(tokens, i + 3) && isOneOf(at(tokens, i - 1), {"take", "takes", "took", "taken"}))
        return replace(tokens, i, 3, {"twice the time"}); // "but takes twice as long"
    if (i == 0 || !isOneOf(at(tokens, i), {"twice", "half"}) || at(tokens, i + 1) != "as" ||
        at(tokens, i + 2) != "long" || at(tokens, i + 3) != "as" || isPersonalPronoun(at(tokens, i + 4)))
        return;
    // The verb changes together with the amount: "takes twice as long as the train" becomes "needs
    // twice-the-time compared to the train". "taken" has no pair here, so that sentence keeps its
    // words.
    for (const auto& [take, need] : needing)
        if (at(tokens, i - 1) == take) {
            tokens[i - 1].lower = need;
            return replace(
                tokens, i, 4,
                {at(tokens, i) == "half" ? "half-the-time-of" : "twice-the-time", "compared", "to"});
        }
}

// "was changed from 9:30 to 11": both are times
void spellSecondHour(Tokens& tokens, std::size_t i)
{
    const auto isClock = [&](std::size_t word) { return at(tokens, word).find(':') != std::string::npos; };
    const std::string& second = at(tokens, i + 3);
    // The first time must have a colon and the second must not. At most two characters pass for an
    // hour: in "from 9:30 to 11" the "11" becomes "11:00", while "from 9:30 to 120" stays.
    if (at(tokens, i) == "from" && isNumber(at(tokens, i + 1)) && isClock(i + 1) && isNumber(second) &&
        isOneOf(at(tokens, i + 2), {"to", "until", "till"}) && !isClock(i + 3) && second.size() < 3 &&
        (endsPart(tokens, i + 4) || isPreposition(at(tokens, i + 4))))
        replace(tokens, i + 3, 1, {digitsOf(second) + ":00"});
}

// "Each question is worth ten marks": points
void countMarks(Tokens& tokens, std::size_t i)
{
    // "marks" behind a number is changed only if the sentence also speaks of a test, a score or
    // the like.
    if (i > 0 && at(tokens, i) == "marks" && isNumber(at(tokens, i - 1)) &&
        std::ranges::any_of(tokens, [](const Token& token) {
            return isOneOf(token.lower, {"question", "questions", "exam", "test", "worth", "pass", "score",
                                         "task", "essay", "maximum", "total"});
        }))
        replace(tokens, i, 1, {"points"});
}

// "about one in ten people": a number
void countOneIn(Tokens& tokens, std::size_t i)
{
    // A word such as "about" or "than" must come first; "more than one in ten people" becomes
    // "more than 1 in ten people".
    if (isOneOf(at(tokens, i), {"about", "around", "nearly", "almost", "only", "than", "roughly"}) &&
        at(tokens, i + 1) == "one" && at(tokens, i + 2) == "in" && isNumber(at(tokens, i + 3)))
        replace(tokens, i + 1, 1, {"1"});
}

// "have only sold half of them": sold only half
void limitAmount(Tokens& tokens, std::size_t i)
{
    const std::string& amount = at(tokens, i + 2);
    const bool isPart =
        isOneOf(amount, {"half", "part"}) ||
        (amount == "a" && isOneOf(at(tokens, i + 3), {"third", "quarter", "few", "fraction"}));
    // isPart is asked before tokens[i + 1] is read: a match at i + 2 shows that the token before
    // it exists. "only sold half" becomes "sold only half", but "only about half" already has
    // "only" in its place.
    if (at(tokens, i) == "only" && i > 0 && isPart && tokens[i + 1].isWord && !isNumber(at(tokens, i + 1)) &&
        !isPreposition(at(tokens, i + 1)) && !isOneOf(at(tokens, i + 1), {"a", "the", "about"}))
        std::swap(tokens[i], tokens[i + 1]);
    const bool isOne = // "can only register for one course at a time"
        at(tokens, i) == "only" && isOneOf(at(tokens, i + 2), {"for", "in", "on", "at"}) &&
        at(tokens, i + 3) == "one";
    // Turns three tokens by one, so "only register for" becomes "register for only" and "only"
    // stands right before "one".
    if (isOne)
        std::rotate(tokens.begin() + static_cast<std::ptrdiff_t>(i),
                    tokens.begin() + static_cast<std::ptrdiff_t>(i) + 1,
                    tokens.begin() + static_cast<std::ptrdiff_t>(i) + 3);
}

} // namespace

void completeComparedAmounts(Tokens& tokens)
{
    // The size is read again at every step, as rules add and remove tokens while the loop runs.
    for (std::size_t i = 0; i < tokens.size(); ++i) {
        // Goes first, so that the rules after it find one number at i instead of "a" and
        // "hundred".
        countHundred(tokens, i);
        findYearsThen(tokens, i);
        tellNumbersFromHours(tokens, i);
        // Has to run before repeatVerbOfAmounts, which looks for a preposition only from the
        // second token behind the number. In "takes one tablet with breakfast and one before bed"
        // it finds "before" there only after "tablet" has been put in, and can then repeat
        // "takes".
        repeatPortion(tokens, i);
        // Leaving out "somewhere" moves "between" to i, where joinRange looks for it next.
        if (at(tokens, i) == "somewhere" && at(tokens, i + 1) == "between" && isNumber(at(tokens, i + 2)))
            leaveOut(tokens, i, 1);
        joinRange(tokens, i);
        // Only the first word of a part can open such a comparison. Moving "than" forward leaves
        // it behind i, so nameAnyOther still meets it later: "More people came than in any other
        // year" ends as "More people than whichever-other year came".
        if (i == beginOfPart(tokens, i))
            joinWhatIsCompared(tokens, i);
        nameAnyOther(tokens, i);
        compareWithTime(tokens, i);
        nameCountedAgain(tokens, i);
        spellUnits(tokens, i);
        repeatVerbOfAmounts(tokens, i);
        repeatBeforeAs(tokens, i);
        countOneIn(tokens, i);
        spellHalfPast(tokens, i);
        spellSecondHour(tokens, i);
        compareDuration(tokens, i);
        countMarks(tokens, i);
        tellNightFromStay(tokens, i);
        limitAmount(tokens, i);
    }
}

} // namespace translation
