/*
 * Fills out clipped remarks about amounts, times, scores, ages and distances, so that what follows
 * finds whole clauses and plain units. One walk goes over the tokens and tries every rewrite at
 * each position; they edit the same list in place, so it may grow or shrink under the walk.
 * Several rewrites split a remark off by turning its comma into ";" and putting a subject and verb
 * behind it, which also keeps the other comma rules from matching there. The rewrites look ahead
 * freely and leave it to at() to deal with positions beyond the end.
 */
#include "outside/translation_server/english_measured_remarks.h"

#include "outside/translation_server/english_amounts.h"
#include "outside/translation_server/english_rewriting.h"

#include <algorithm>

namespace translation {

namespace {

// Compares whole lower-case words, with singular and plural listed one by one. A word not in the
// list ends no measure: "degrees" is there but "degree" is not, so callers that care have to name
// it themselves.
bool isUnit(const std::string& word)
{
    return isOneOf(word, {"percent",     "second",      "seconds",   "minute", "minutes", "hour",
                          "hours",       "day",         "days",      "week",   "weeks",   "month",
                          "months",      "year",        "years",     "meter",  "meters",  "metres",
                          "centimeters", "centimetres", "cm",        "mm",     "m",       "km",
                          "kilometers",  "kilometres",  "miles",     "feet",   "inches",  "degrees",
                          "kilos",       "kg",          "kilograms", "grams",  "tons",    "tonnes",
                          "liters",      "litres",      "dollars",   "euros",  "yen",     "pounds",
                          "millimeters", "millimetres", "points",    "places", "times",   "pages",
                          "decades",     "centimeter",  "kilometer", "mile",   "inch"});
}

// Where the measure ends that begins here: "almost three weeks", "a few days"; `i` itself when none does
std::size_t endOfMeasure(const Tokens& tokens, std::size_t i)
{
    // Skips words that only soften or limit the amount, in any number and order, so "up to", "at
    // least" and "as much as" need no patterns of their own.
    std::size_t number = i;
    while (isOneOf(at(tokens, number),
                   {"about", "almost", "nearly", "over", "only", "just", "well", "around", "some", "roughly",
                    "up", "to", "at", "least", "more", "than", "as", "much"}))
        ++number;
    std::size_t unit = number;
    // "a few days" steps over two words and "a week" or "several days" over one. If there is
    // neither an article nor a number, `unit` stays equal to `number`, which marks that no amount
    // was found.
    if (isOneOf(at(tokens, number), {"a", "an", "several"}))
        unit = number + (at(tokens, number + 1) == "few" ? 2 : 1);
    else if (isNumber(at(tokens, number)))
        unit = endOfNumber(tokens, number);
    // The result lies one past the unit. For "almost three weeks" from i, the number is at i + 1,
    // the unit at i + 2, and i + 3 is returned. Getting `i` back is how callers see that there is
    // no measure.
    return unit > number && isUnit(at(tokens, unit)) ? unit + 1 : i;
}

// "I picked the first tomatoes today, two weeks earlier than my neighbor": that is earlier
void tellComparisonApart(Tokens& tokens, std::size_t comma)
{
    // The remark has to be the last part of the sentence, with at most one closing token behind
    // it, as the text after the comma is about to become a clause of its own.
    if (comma < 3 || at(tokens, comma) != "," || endOfPart(tokens, comma + 1) + 1 < tokens.size())
        return;
    const std::size_t more = endOfMeasure(tokens, comma + 1);
    const bool isCompared =
        isOneOf(at(tokens, more),
                {"later",   "earlier", "longer", "shorter", "more",   "less",    "higher", "lower",
                 "faster",  "slower",  "sooner", "cheaper", "older",  "younger", "taller", "heavier",
                 "lighter", "warmer",  "colder", "cooler",  "hotter", "better"}) &&
        at(tokens, more + 1) == "than";
    if (more == comma + 1 || !isCompared)
        return;
    // A percentage is higher or lower than another, so "ten percent more than" becomes "ten
    // percent higher than". This has to happen before words are put in front, as `more` would no
    // longer point at the right token.
    if (isOneOf(at(tokens, more), {"more", "less"}) && at(tokens, more - 1) == "percent")
        tokens[more].lower = at(tokens, more) == "more" ? "higher" : "lower";
    tokens[comma].lower = ";";
    // The first token of the measure is put back behind the new words: ", two weeks earlier than"
    // turns into "; this is two weeks earlier than".
    replace(tokens, comma + 1, 1, {"this", "is", at(tokens, comma + 1)});
}

// "Heavy rain is expected, with up to 80 millimeters in some places": that much is expected there
void tellForecastApart(Tokens& tokens, std::size_t comma)
{
    if (comma < 3 || at(tokens, comma) != "," || at(tokens, comma + 1) != "with")
        return;
    const std::size_t end = endOfPart(tokens, comma + 1), measure = endOfMeasure(tokens, comma + 2);
    const bool isWeather =
        isOneOf(at(tokens, comma + 2), {"highs", "lows", "temperatures", "gusts", "winds"});
    // The part before must speak of something to come. Without such a word, an amount behind
    // "with" may be a plain fact, and "are expected" would be wrong.
    const bool isForecast = std::any_of(
        tokens.begin(), tokens.begin() + static_cast<std::ptrdiff_t>(comma), [](const Token& token) {
            return isOneOf(token.lower, {"expected", "forecast", "will", "expect", "predicted"});
        });
    // Either a measure or a word such as "gusts" has to follow "with". A measure end equal to its
    // start means none was found.
    if (end + 1 < tokens.size() || !isForecast || (measure == comma + 2 && !isWeather))
        return;
    std::size_t place = isWeather ? comma + 3 : measure; // "of rain" belongs to the amount
    // Looks for the word that opens the place or time, since "are expected" belongs before it. If
    // there is none, it goes to the end: "; up to 80 millimeters are expected in some places" has
    // it before "in".
    while (place < end && !isOneOf(at(tokens, place), {"in", "on", "at", "along", "during", "by", "near"}))
        ++place;
    // A copy and no reference, as inserting may move the tokens. The new words take over the place
    // of the token they follow.
    const Token next = tokens[place - 1];
    tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(place),
                  {{next.place, "are"}, {next.place, "expected"}});
    // "with" goes only after the insertion, because `place` was counted while it was still there.
    leaveOut(tokens, comma + 1, 1);
    tokens[comma].lower = ";";
}

// "…, only two stops from the main station": it is that far
void tellDistanceApart(Tokens& tokens, std::size_t comma)
{
    // The comma must close the first part of the sentence and the remark must be the last, so "it"
    // can only mean what the sentence began with.
    if (comma < 3 || at(tokens, comma) != "," || endOfPart(tokens, comma + 1) + 1 < tokens.size() ||
        beginOfPart(tokens, comma) > 0)
        return;
    std::size_t number = comma + 1;
    while (isOneOf(at(tokens, number), {"only", "just", "about", "less", "than", "barely", "around"}))
        ++number;
    const bool isHere = std::any_of(
        tokens.begin(), tokens.begin() + static_cast<std::ptrdiff_t>(comma), [](const Token& token) {
            return isOneOf(token.lower, {"is", "are", "lies", "located", "stands"});
        });
    // Allows for one token of number and one of what is counted: in "only two stops from", "two"
    // is at `number`, "stops" at number + 1 and "from" at number + 2.
    const std::size_t from = number + 2;
    if (isHere && isNumber(at(tokens, number)) &&
        (at(tokens, from) == "from" || (at(tokens, from) == "away" && at(tokens, from + 1) == "from"))) {
        tokens[comma].lower = ";";
        // The hedge before the number is kept: ", only two stops from" becomes "; it is only two
        // stops from".
        replace(tokens, comma + 1, 1, {"it", "is", at(tokens, comma + 1)});
    }
}

// "The flat has three rooms, with a balcony facing south": there is one
void tellPossessionApart(Tokens& tokens, std::size_t comma)
{
    const std::size_t end = endOfPart(tokens, comma + 1), noun = comma + 2;
    // Asks for "with", then an article, "no" or a number, then at least one word for the thing,
    // all in the last part of the sentence.
    if (comma < 3 || at(tokens, comma) != "," || at(tokens, comma + 1) != "with" || end + 1 < tokens.size() ||
        !(isOneOf(at(tokens, noun), {"a", "an", "no"}) || isNumber(at(tokens, noun))) || end < noun + 2)
        return;
    const bool isState = std::any_of(
        tokens.begin(), tokens.begin() + static_cast<std::ptrdiff_t>(comma), [](const Token& token) {
            return isOneOf(token.lower, {"is", "are", "has", "have", "will", "was", "were", "had"});
        });
    // A sign of a deed or a person in the remark means that it tells how something is done, and
    // "there is" would break it. Endings are tested roughly, so a noun such as "building" also
    // keeps the sentence unchanged.
    const bool hasDeed = std::any_of(
        tokens.begin() + static_cast<std::ptrdiff_t>(noun), tokens.begin() + static_cast<std::ptrdiff_t>(end),
        [](const Token& token) {
            return token.lower.ends_with("ing") || token.lower.ends_with("ed") ||
                   isOneOf(token.lower, {"to", "who", "that", "which", "left", "his", "her", "on", "up"});
        });
    // With a personal pronoun as the first word, the remark more likely tells what that person has
    // or does, so it is left as it is.
    if (!isState || hasDeed || isOneOf(at(tokens, 0), {"he", "she", "i", "we", "they", "you"}))
        return;
    // "no" counts as one, so "with no lift" gives "there is no lift", while "with two balconies"
    // gives "there are".
    const bool isOne = isOneOf(at(tokens, noun), {"a", "an", "no"}) || at(tokens, noun) == "one";
    const bool isAhead = std::any_of(tokens.begin(), tokens.begin() + static_cast<std::ptrdiff_t>(comma),
                                     [](const Token& token) { return token.lower == "will"; });
    tokens[comma].lower = ";";
    // "will" before the comma carries over to the remark, and "there will be" is right for one and
    // for many, so the count matters only in the other case.
    if (isAhead)
        replace(tokens, comma + 1, 1, {"there", "will", "be"});
    else
        replace(tokens, comma + 1, 1, {"there", isOne ? "is" : "are"});
}

// "won its first game, beating its rivals": it did so then
void tellWinPlainly(Tokens& tokens, std::size_t comma)
{
    if (at(tokens, comma) != "," || at(tokens, comma + 1) != "beating")
        return;
    // Only the part right before the comma is searched, so that a win told further back does not
    // count. The comma itself stays, as "and defeated" continues the same subject.
    const auto first = tokens.begin() + static_cast<std::ptrdiff_t>(beginOfPart(tokens, comma));
    if (std::any_of(first, tokens.begin() + static_cast<std::ptrdiff_t>(comma), [](const Token& token) {
            return isOneOf(token.lower, {"won", "advanced", "reached", "finished", "claimed"});
        }))
        replace(tokens, comma + 1, 1, {"and", "defeated"});
}

// "won 3-1", "beat Leeds two to nothing": with that score
void findScore(Tokens& tokens, std::size_t i)
{
    // Gives the count in digits: "three" becomes "3", up to three digits pass unchanged, and
    // anything else gives an empty string, which stands for no count.
    const auto countOf = [](const std::string& count) {
        const int spelled = spelledNumber(count);
        const bool isCount = spelled > 0 || (!count.empty() && count.size() < 4 &&
                                             count.find_first_not_of("0123456789") == std::string::npos);
        return spelled > 0 ? std::to_string(spelled) : isCount ? count : std::string();
    };
    const std::string& score = at(tokens, i);
    const std::size_t hyphen = score.find('-');
    // "three to one" could also begin a range, so a spoken score needs an end or one of a few
    // harmless words behind it.
    const bool isSpoken =
        at(tokens, i + 1) == "to" && // "three to one"
        (endsPart(tokens, i + 3) ||
         isOneOf(at(tokens, i + 3), {"on", "in", "at", "yesterday", "last", "after", "and"}));
    // Something like "won" or a name has to stand right before the score. Behind a preposition or
    // an article, the numbers are more likely an amount or a range.
    if (i == 0 || !(isSpoken || hyphen != std::string::npos) || !tokens[i - 1].isWord ||
        isOneOf(at(tokens, i - 1), {"by", "with", "the", "a", "of", "at", "is", "was", "to", "from", "in"}))
        return;
    // The hyphen position is used only when the score is not spoken, and the test above has made
    // sure that there is one then. Both counts are copies, so they outlast the change to the
    // tokens.
    const std::string first = countOf(isSpoken ? score : score.substr(0, hyphen)),
                      second = countOf(isSpoken ? at(tokens, i + 2) : score.substr(hyphen + 1));
    if (first.empty() || second.empty())
        return;
    // Only with winning, losing or the like in the same part are the two numbers a score. "won
    // 3-1" becomes "won with 3|1", which has no hyphen and so is not matched again.
    for (std::size_t verb = beginOfPart(tokens, i); verb < i; ++verb)
        if (isOneOf(at(tokens, verb), {"win",   "wins",    "won",     "lose",   "loses",     "lost",   "beat",
                                       "beats", "beaten",  "draw",    "drew",   "defeated",  "defeat", "lead",
                                       "led",   "winning", "beating", "losing", "defeating", "leading"}))
            return replace(tokens, i, isSpoken ? 3 : 1, {"with", first + "|" + second});
}

// "died at 82", "retired at sixty-five": in that year of one's life
void findAge(Tokens& tokens, std::size_t i)
{
    constexpr int LastHour = 24, Oldest = 120;
    const std::string& age = at(tokens, i + 1);
    // Digits and length are checked before stoi, so it cannot fail. Numbers up to 24 may be hours,
    // as in "started at 9", and are left alone; 82 lies above 24 and not above 120, so it can be
    // an age.
    if (i == 0 || at(tokens, i) != "at" || age.empty() || age.size() > 3 ||
        age.find_first_not_of("0123456789") != std::string::npos || std::stoi(age) <= LastHour ||
        std::stoi(age) > Oldest ||
        !(endsPart(tokens, i + 2) || isOneOf(at(tokens, i + 2), {"in", "after", "and"})))
        return;
    // A turn in somebody's life must come before it in the same part. Only "at" is replaced, so
    // "died at 82" becomes "died at the age of 82".
    for (std::size_t verb = beginOfPart(tokens, i); verb < i; ++verb)
        if (isOneOf(at(tokens, verb),
                    {"die", "dies", "died", "retire", "retires", "retired", "married", "marry", "began",
                     "started", "learned", "became", "won", "left", "emigrated"}))
            return replace(tokens, i, 1, {"at", "the", "age", "of"});
}

// Takes spelled numbers from 1 to 24 and one or two digits up to 24. The short length keeps stoi
// from failing, and "25" is refused by value.
bool isHour(const std::string& word)
{
    constexpr int LastHour = 24;
    const int spelled = spelledNumber(word);
    const bool isDigits =
        !word.empty() && word.size() < 3 && word.find_first_not_of("0123456789") == std::string::npos;
    return (spelled > 0 && spelled <= LastHour) || (isDigits && std::stoi(word) <= LastHour);
}

// "2 to 8 degrees Celsius", "80 kilometers per hour", "70 by 140 cm"
void nameUnitsShortly(Tokens& tokens, std::size_t i)
{
    if (i == 0)
        return;
    if (isOneOf(at(tokens, i), {"degree", "degrees"}) &&
        isOneOf(at(tokens, i + 1), {"celsius", "centigrade"}))
        leaveOut(tokens, i + 1, 1);
    // "an hour" says the same as "per hour", but only with a number before the unit: "80
    // kilometers per hour" shrinks from three tokens behind the number to "km/h".
    const bool isSpeed = isOneOf(at(tokens, i + 1), {"per", "an"}) && at(tokens, i + 2) == "hour" &&
                         isNumber(at(tokens, i - 1));
    if (isSpeed && isOneOf(at(tokens, i), {"kilometers", "kilometres", "km"}))
        replace(tokens, i, 3, {"km/h"});
    else if (isSpeed && at(tokens, i) == "miles")
        replace(tokens, i, 3, {"mph"});
    // Numbers on both sides and a unit behind show a size: "70 by 140 cm" becomes "70 x 140 cm".
    // Percent, times and points do not measure sides, and "from" or "was" before the first number
    // points to a change.
    if (at(tokens, i) == "by" && isNumber(at(tokens, i - 1)) && isNumber(at(tokens, i + 1)) &&
        isUnit(at(tokens, i + 2)) && !isOneOf(at(tokens, i + 2), {"percent", "times", "points"}) &&
        !isOneOf(at(tokens, i - 2), {"from", "to", "was", "is"}))
        tokens[i].lower = "x";
}

// "drops below minus ten": ten degrees
void nameDegrees(Tokens& tokens, std::size_t i)
{
    // A unit already behind the number is left to stand, as are "million" and "billion", which
    // carry the number on. A word such as "below" must come before, so a plain subtraction is not
    // turned into a temperature.
    if (i > 0 && at(tokens, i) == "minus" && isNumber(at(tokens, i + 1)) && !isUnit(at(tokens, i + 2)) &&
        isOneOf(at(tokens, i - 1),
                {"below", "above", "to", "at", "around", "about", "reach", "under", "than", "as"}) &&
        !isOneOf(at(tokens, i + 2), {"degree", "million", "billion"}))
        replace(tokens, i + 1, 1, {at(tokens, i + 1), "degrees"});
}

// "A week before the wedding she fell ill": that was when, and no wedding she fell
void endOpeningTime(Tokens& tokens, std::size_t begin)
{
    const bool isOne = isOneOf(at(tokens, begin), {"a", "an"});
    if (!(isOne || isNumber(at(tokens, begin))) || !isUnit(at(tokens, begin + 1)) ||
        !isOneOf(at(tokens, begin + 2), {"before", "after"}) || isPersonalPronoun(at(tokens, begin + 3)))
        return;
    // Looks at no more than five tokens, from begin + 4 to begin + 8, for the pronoun that starts
    // the main clause. A relative word or "and" on the way means that the pronoun may belong
    // elsewhere, so the search gives up.
    for (std::size_t i = begin + 4; !endsPart(tokens, i) && i < begin + 9; ++i)
        if (isOneOf(at(tokens, i), {"that", "who", "which", "when", "and"}))
            return;
        else if (isPersonalPronoun(at(tokens, i)) && !endsPart(tokens, i + 1)) {
            // In "A week before the wedding she fell ill" the pronoun is found at 5 and the comma
            // goes in front of it. The walk is over then, as one comma is enough.
            tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(i), {tokens[i].place, ",", false});
            return;
        }
}

// "Shortly after ten the lights went out", "at seven on weekdays and at nine at weekends": o'clock
void nameHourAlone(Tokens& tokens, std::size_t i)
{
    // What follows the hour must be an end or the start of a new phrase. Any other word could be
    // what the number counts, as in "just after ten days".
    const bool isNear = isOneOf(at(tokens, i), {"shortly", "soon", "just", "right"}) &&
                        isOneOf(at(tokens, i + 1), {"after", "before"}) && isHour(at(tokens, i + 2)) &&
                        (endsPart(tokens, i + 3) || isPersonalPronoun(at(tokens, i + 3)) ||
                         isOneOf(at(tokens, i + 3), {"the", "a", "on", "my", "our", "there"}));
    const bool isSecond = at(tokens, i) == "and" && at(tokens, i + 1) == "at" && isHour(at(tokens, i + 2)) &&
                          isOneOf(at(tokens, i + 3), {"on", "at", "in"});
    const bool isHourNearly = // "had to wait until almost nine"
        isOneOf(at(tokens, i), {"until", "till"}) &&
        isOneOf(at(tokens, i + 1), {"almost", "nearly", "after", "about"}) && isHour(at(tokens, i + 2)) &&
        endsPart(tokens, i + 3);
    // All three patterns have their hour at i + 2, so one replacement serves them.
    if (isNear || isSecond || isHourNearly)
        replace(tokens, i + 2, 1, {at(tokens, i + 2), "o'clock"});
    // "by three" may also be an amount, so a subject must follow, or the phrase must end behind a
    // word for a state, such as "gone" or "back". The second case looks at the token before and
    // therefore needs i above 0.
    const bool isBy = // "By three we were sitting outside", "They are gone by one"
        at(tokens, i) == "by" && isHour(at(tokens, i + 1)) &&
        (isPersonalPronoun(at(tokens, i + 2)) ||
         (endsPart(tokens, i + 2) && i > 0 &&
          isOneOf(at(tokens, i - 1), {"gone", "back", "home", "there", "ready", "here", "open", "closed",
                                      "finished", "done", "over", "asleep", "you", "us", "me", "up"})));
    if (isBy)
        replace(tokens, i + 1, 1, {at(tokens, i + 1), "o'clock"});
}

// "Everything you need is in the box, except for the batteries": they are not
void tellExceptionFirst(Tokens& tokens, std::size_t comma)
{
    const std::size_t begin = beginOfPart(tokens, comma), end = endOfPart(tokens, comma + 1);
    // Only two parts are allowed: the statement from the start up to the comma, and the exception
    // up to the end. The words refused behind "except" would open a clause or a phrase of time or
    // place.
    if (at(tokens, comma) != "," || at(tokens, comma + 1) != "except" || begin > 0 ||
        end + 1 < tokens.size() ||
        !isOneOf(at(tokens, 0), {"everything", "everyone", "everybody", "all", "nothing", "nobody"}) ||
        isOneOf(at(tokens, comma + 2), {"when", "if", "that", "on", "in", "at"}))
        return;
    const auto first = tokens.begin() + static_cast<std::ptrdiff_t>(comma),
               last = tokens.begin() + static_cast<std::ptrdiff_t>(end);
    // Rotating only reorders the tokens, so the iterators stay valid for the second step. In the
    // example the comma is at 7 and `end` at 12; the four tokens from "except" to "batteries" move
    // to the front, and the comma lands at 11.
    std::rotate(tokens.begin(), first + 1, last); // the comma comes behind what went before it
    // The exception is end - comma - 1 tokens long, 12 - 7 - 1 = 4, so the comma moves from 11 to
    // 4, right behind "batteries".
    std::rotate(tokens.begin() + static_cast<std::ptrdiff_t>(end - comma - 1), last - 1, last);
}

// "the coldest winter in years": in recent ones
void findRecentYears(Tokens& tokens, std::size_t i)
{
    // The span has to end the part: with more words behind it, "in years" may belong to something
    // else.
    if (i < 2 || at(tokens, i) != "in" || !endsPart(tokens, i + 2) ||
        !isOneOf(at(tokens, i + 1), {"years", "months", "weeks", "ages", "decades"}))
        return;
    // Looks back over at most three words for a superlative. In "the coldest winter in years",
    // "in" is at 3, "winter" at 2 does not fit and "coldest" at 1 does; the two words then become
    // the single token "in-recent-years".
    for (std::size_t most = i - 1; most > 0 && most + 4 > i; --most)
        if (at(tokens, most).ends_with("est") || isOneOf(at(tokens, most), {"worst", "best", "most"}))
            return replace(tokens, i, 2, {"in-recent-" + at(tokens, i + 1)});
}

// "saw him weeks ago": several weeks
void countSpanAgo(Tokens& tokens, std::size_t i)
{
    // A number or a word of amount before the span already counts it. "several" is among them for
    // a second reason: the walk comes to "weeks" again after the insertion and must not add
    // another one.
    if (i == 0 || at(tokens, i + 1) != "ago" ||
        !isOneOf(at(tokens, i), {"minutes", "hours", "days", "weeks", "months", "decades"}) ||
        isNumber(at(tokens, i - 1)) ||
        isOneOf(at(tokens, i - 1), {"few", "several", "many", "of", "some", "couple", "more", "working",
                                    "business", "two", "half"}))
        return;
    replace(tokens, i, 1, {"several", at(tokens, i)});
}

// "tours at eleven and three": at three o'clock, too
void nameBothHours(Tokens& tokens, std::size_t i)
{
    // Both numbers have to be possible hours, and what follows the second must not be something
    // that it counts.
    if (at(tokens, i) != "at" || !isHour(at(tokens, i + 1)) || !isOneOf(at(tokens, i + 2), {"and", "or"}) ||
        !isHour(at(tokens, i + 3)) ||
        !(endsPart(tokens, i + 4) || isOneOf(at(tokens, i + 4), {"on", "every", "in", "from"})))
        return;
    // The later hour is completed first, since adding a token behind the first one would shift the
    // second away from i + 3.
    replace(tokens, i + 3, 1, {at(tokens, i + 3), "o'clock"});
    replace(tokens, i + 1, 1, {at(tokens, i + 1), "o'clock"});
}

} // namespace

// Changes the tokens in place. The size is read anew on every round, as the rewrites add and drop
// tokens.
void completeMeasuredRemarks(Tokens& tokens)
{
    for (std::size_t i = 0; i < tokens.size(); ++i) {
        tellComparisonApart(tokens, i);
        // Has to come before tellPossessionApart, as both accept "with" and a number: "Snow will
        // fall, with ten inches in some places" would otherwise become "there will be ten inches".
        // Once the comma is ";", the later rule passes it by.
        tellForecastApart(tokens, i);
        tellDistanceApart(tokens, i);
        tellPossessionApart(tokens, i);
        tellWinPlainly(tokens, i);
        findScore(tokens, i);
        findAge(tokens, i);
        nameUnitsShortly(tokens, i);
        findRecentYears(tokens, i);
        nameDegrees(tokens, i);
        countSpanAgo(tokens, i);
        nameBothHours(tokens, i);
        nameHourAlone(tokens, i);
        tellExceptionFirst(tokens, i);
        // An opening time can only stand where a part of the sentence begins, so the other
        // positions are skipped.
        if (i == beginOfPart(tokens, i))
            endOpeningTime(tokens, i);
    }
}

} // namespace translation
