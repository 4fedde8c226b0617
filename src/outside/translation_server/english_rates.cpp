/*
 * Rewrites the ways a sentence states ages, amounts, ratios and multiples into plainer ones, some
 * of them a single joined token such as "just-under". At each position the finders are tried one
 * after another and change the token list in place, so a later finder sees what an earlier one
 * wrote. Some start from the first word of their phrase, others from the unit with its number
 * before it. A finder that does not recognise its phrase changes nothing.
 */
#include "outside/translation_server/english_rates.h"

#include "outside/translation_server/english_amounts.h"
#include "outside/translation_server/english_rewriting.h"
#include "outside/translation_server/english_tags.h"

#include <algorithm>
#include <string>

namespace translation {

namespace {

bool isCounted(const Tokens& tokens, std::size_t i) // "six years", "6 years"
{
    return i > 0 && isNumber(tokens[i - 1].lower);
}

// The end of the list, a token that is no word, or a closed-class word ends a phrase. Another word
// may carry it on, as "manual" does in "operation manual".
bool endsPhrase(const Tokens& tokens, std::size_t i)
{
    return i >= tokens.size() || !tokens[i].isWord || !closedClasses(tokens[i].lower).empty();
}

// "under six years of age"
void findAge(Tokens& tokens, std::size_t i)
{
    // At "years" the two words behind it become "old", giving "under six years old". The test
    // below then sees "old" there and adds no second one.
    if (isCounted(tokens, i) && at(tokens, i + 1) == "of" && at(tokens, i + 2) == "age" &&
        isOneOf(at(tokens, i), {"year", "years", "month", "months", "week", "weeks"}))
        replace(tokens, i + 1, 2, {"old"});
    const bool isOfPerson = // "children under 8 years"
        i > 2 && isCounted(tokens, i) && isOneOf(at(tokens, i), {"year", "years"}) &&
        isOneOf(at(tokens, i - 2), {"under", "over", "above", "below"}) &&
        isOneOf(at(tokens, i - 3),
                {"children", "persons", "people", "kids", "boys", "girls", "adults", "pupils", "students",
                 "employees", "passengers", "patients", "drivers"}) &&
        !isOneOf(at(tokens, i + 1), {"old", "of"});
    if (isOfPerson)
        tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(i) + 1, {tokens[i].place, "old"});
    const std::string quality = at(tokens, i); // "customers older than 65"
    if (isOneOf(quality, {"older", "younger"}) && at(tokens, i + 1) == "than" && i > 0 &&
        closedClasses(at(tokens, i - 1)).empty() && i + 2 < tokens.size() && isNumber(at(tokens, i + 2)) &&
        !isOneOf(at(tokens, i + 3), {"year", "years", "month", "months", "day", "days", "week", "weeks"})) {
        const std::string side = quality == "older" ? "over" : "under";
        // This shortens the list by one, so the number moves from i + 2 to i + 1: "customers older
        // than 65" becomes "customers over 65", and then "customers over 65 years old".
        replace(tokens, i, 2, {side});
        replace(tokens, i + 1, 1, {at(tokens, i + 1), "years", "old"});
    }
}

// "after 200 hours of operation", "every 500 running hours"
void findOperatingHours(Tokens& tokens, std::size_t i)
{
    if (!isCounted(tokens, i))
        return;
    const auto isRunning = [&](std::size_t word) {
        return isOneOf(at(tokens, word), {"operation", "operating", "running", "service", "use"});
    };
    const auto isHours = [&](std::size_t word) { return isOneOf(at(tokens, word), {"hours", "hour"}); };
    const bool isUse = at(tokens, i) == "use" || at(tokens, i + 2) == "use";
    // The number stays outside: "200 hours of operation" becomes "200 operating-hours". Hours of
    // use get a token of their own, and only in this word order.
    if (isHours(i) && at(tokens, i + 1) == "of" && isRunning(i + 2) && endsPhrase(tokens, i + 3))
        replace(tokens, i, 3, {isUse ? "hours-of-use" : "operating-hours"});
    else if (isRunning(i) && isHours(i + 1) && !isUse)
        replace(tokens, i, 2, {"operating-hours"});
}

// "just under three hours", "a little over 200 euros"
void findNearAmount(Tokens& tokens, std::size_t i)
{
    // Equals `i` when no softening word stands there, and then nothing is rewritten. For "a little
    // over 200 euros" from 0 the limit is 2 and the number 3, so three tokens become "just-over".
    const std::size_t limit = at(tokens, i) == "a" && isOneOf(at(tokens, i + 1), {"little", "bit"}) ? i + 2
                              : isOneOf(at(tokens, i), {"just", "slightly", "barely"})              ? i + 1
                                                                                                    : i;
    const bool isLong = at(tokens, limit + 1) == "than"; // "slightly more than"
    const std::size_t number = limit + (isLong ? 2 : 1);
    const std::string& side = at(tokens, limit);
    const bool isOver = isLong ? side == "more" : isOneOf(side, {"over", "above"});
    const bool isUnder = isLong ? isOneOf(side, {"less", "fewer"}) : isOneOf(side, {"under", "below"});
    // "a" or "an" counts as an amount only before a listed unit, as in "just under an hour".
    const bool isAmount = number < tokens.size() &&
                          (isNumber(at(tokens, number)) || at(tokens, number) == "half" ||
                           (isOneOf(at(tokens, number), {"a", "an"}) &&
                            isOneOf(at(tokens, number + 1), {"hour", "minute", "week", "month", "year",
                                                             "kilometer", "meter", "third", "quarter"})));
    if (limit > i && isAmount && (isOver || isUnder))
        replace(tokens, i, number - i, {isOver ? "just-over" : "just-under"});
}

// "at a ratio of 50 to 1", "The ratio of women to men is 3 to 2"
void findRatio(Tokens& tokens, std::size_t i)
{
    // A number that holds "|" is refused, so a ratio already joined is not joined again.
    const auto isPlain = [&](std::size_t number) {
        return number < tokens.size() && isNumber(at(tokens, number)) &&
               at(tokens, number).find_first_of(":%~|") == std::string::npos;
    };
    const auto namesRatio = [](const Token& token) {
        return isOneOf(token.lower, {"ratio", "proportion", "proportions", "scale", "odds", "score", "vote"});
    };
    // Without a word such as "ratio" earlier in the sentence or right behind the numbers, "9 to 5"
    // may be a span of time and stays as it is.
    if (!isPlain(i) || at(tokens, i + 1) != "to" || !isPlain(i + 2) ||
        (std::none_of(tokens.begin(), tokens.begin() + static_cast<std::ptrdiff_t>(i), namesRatio) &&
         !(i + 3 < tokens.size() && namesRatio(tokens[i + 3]))))
        return;
    // Spelled numbers become digits, so "three to two" gives "3|2". A result of 0 keeps the text
    // as it stands.
    const auto digits = [&](std::size_t number) {
        const int spelled = spelledNumber(at(tokens, number));
        return spelled ? std::to_string(spelled) : at(tokens, number);
    };
    replace(tokens, i, 3, {digits(i) + "|" + digits(i + 2)});
}

// "is rented by the half day", "sold by the kilo": in what units it is counted
void findCountingUnit(Tokens& tokens, std::size_t i)
{
    if (at(tokens, i) != "by" || at(tokens, i + 1) != "the" || i == 0)
        return;
    const bool isHalf = at(tokens, i + 2) == "half";
    const std::size_t unit = i + (isHalf ? 3 : 2);
    // In "by the half day" the unit is at i + 3, and four tokens become "by-the-half-day". "of" is
    // refused by name, as a closed-class word would otherwise pass for the end of the phrase.
    if (!isOneOf(at(tokens, unit),
                 {"hour",  "minute", "day",      "week",  "month", "night", "kilometer", "mile",
                  "meter", "kilo",   "kilogram", "pound", "gram",  "liter", "ton",       "dozen",
                  "piece", "page",   "word",     "yard",  "case",  "box"}) ||
        !endsPhrase(tokens, unit + 1) || at(tokens, unit + 1) == "of")
        return;
    replace(tokens, i, unit + 1 - i, {(isHalf ? "by-the-half-" : "by-the-") + at(tokens, unit)});
}

// "earns twice the average wage": a multiple, nothing that happens twice
void findTwice(Tokens& tokens, std::size_t i)
{
    if (at(tokens, i) == "twice" &&
        isOneOf(at(tokens, i + 1), {"the", "my", "our", "your", "his", "her", "their", "its"}) &&
        !isOneOf(at(tokens, i + 2),
                 {"size", "price", "length", "width", "height", "weight", "amount", "number", "cost", "speed",
                  "area", "same", "day", "week", "month", "year", "first", "last"}))
        replace(tokens, i, 1, {"two", "times"});
}

// "twice as many as we had hoped for", "three times as much as planned"
void findExpectedAmount(Tokens& tokens, std::size_t i)
{
    const std::string first = at(tokens, i);
    // "twice" and "half" are one word, so "as" comes next; "three times" takes two.
    const std::size_t as = i + (isOneOf(first, {"twice", "half"}) ? 1 : 2);
    if ((as == i + 2 && !(isNumber(first) && at(tokens, i + 1) == "times")) || at(tokens, as) != "as" ||
        !isOneOf(at(tokens, as + 1), {"many", "much"}) || at(tokens, as + 2) != "as")
        return;
    // Steps over what may stand before the verb. In "twice as many as we had hoped for" from 0, it
    // goes from 4 past "we" and "had" to 6, "for" makes 7 the last, and eight tokens become "two
    // times the expected-level".
    std::size_t hope = as + 3;
    hope += isOneOf(at(tokens, hope), {"we", "they", "i", "he", "she", "you", "originally"}) ? 1 : 0;
    hope += isOneOf(at(tokens, hope), {"had", "was", "were"}) ? 1 : 0;
    const std::string& hoped = at(tokens, hope);
    const bool isPlan = isOneOf(hoped, {"planned", "budgeted", "scheduled"});
    if (!isPlan && !isOneOf(hoped, {"hoped", "expected", "anticipated", "predicted", "forecast"}))
        return;
    const std::size_t last = at(tokens, hope + 1) == "for" ? hope + 1 : hope;
    const std::string level = isPlan ? "planned-level" : "expected-level";
    if (first == "half")
        replace(tokens, i, last + 1 - i, {"half", "the", level});
    else
        replace(tokens, i, last + 1 - i, {first == "twice" ? "two" : first, "times", "the", level});
}

} // namespace

void sayRatesPlainly(std::vector<Token>& tokens)
{
    // The size is read anew in each round, as the finders lengthen and shorten the list.
    for (std::size_t i = 0; i < tokens.size(); ++i) {
        findAge(tokens, i);
        findOperatingHours(tokens, i);
        findNearAmount(tokens, i);
        findRatio(tokens, i);
        findCountingUnit(tokens, i);
        findExpectedAmount(tokens, i);
        findTwice(tokens, i);
    }
}

} // namespace translation
