/*
 * Rearranges the tokens of a sentence so that an amount reads as a number followed by its unit.
 * arrangeAmounts runs the steps over one vector, and their order matters because later steps look
 * for numbers and units that earlier ones have split or moved. The steps change the lower-case
 * text, and where tokens are split or joined they adjust place too, so that it still covers the
 * matching stretch of the source. isNumber and endOfNumber decide what counts as a number and how
 * far it reaches, both for these steps and for other callers.
 */
#include "outside/translation_server/english_amounts.h"

#include <algorithm>
#include <cstdlib>

namespace translation {

namespace {

bool isScale(const std::vector<Token>& tokens, std::size_t i)
{
    // An index past the end gives false, so callers may ask about following tokens without a check
    // of their own.
    return i < tokens.size() &&
           isOneOf(tokens[i].lower, {"hundred", "thousand", "million", "billion", "trillion"});
}

// The unit that a sign or code before or behind an amount stands for; empty for other words.
std::string_view currencyOf(std::string_view sign)
{
    static constexpr std::pair<std::string_view, std::string_view> all[] = {
        {"$", "dollars"},   {"€", "euros"},   {"£", "pounds"},   {"¥", "yen"},
        {"usd", "dollars"}, {"eur", "euros"}, {"gbp", "pounds"}, {"jpy", "yen"}};
    const auto found = std::ranges::find(all, sign, &std::pair<std::string_view, std::string_view>::first);
    // The result points into string literals and stays valid while the tokens are moved about.
    return found == std::end(all) ? std::string_view() : found->second;
}

void putCurrencyBehind(std::vector<Token>& tokens)
{
    for (std::size_t i = 0; i < tokens.size(); ++i) {
        const std::string_view unit = currencyOf(tokens[i].lower);
        if (unit.empty())
            continue;
        // Copied before the rotation below, which moves the token away from i.
        Token sign = tokens[i];
        sign.lower = unit;
        sign.isWord = true;
        // endOfNumber needs an index inside the list, hence the check. When end equals amount, no
        // number follows.
        const std::size_t amount = i + 1, end = amount < tokens.size() ? endOfNumber(tokens, amount) : amount;
        if (end == amount) {
            // Only a token marked as a word is taken as a unit behind its number; it is already in
            // the right place and just gets its new name.
            if (i > 0 && tokens[i].isWord && isNumber(tokens[i - 1].lower)) // "300 EUR"
                tokens[i] = std::move(sign);
            continue;
        }
        // Moves the sign behind the whole number: "$", "5", "million" becomes "5", "million", "$",
        // and the last one is then replaced by "dollars".
        std::rotate(tokens.begin() + static_cast<std::ptrdiff_t>(i),
                    tokens.begin() + static_cast<std::ptrdiff_t>(amount),
                    tokens.begin() + static_cast<std::ptrdiff_t>(end));
        // Goes on behind the moved sign. With i = 0 and end = 3 that is index 2.
        i = end - 1;
        tokens[i] = std::move(sign);
    }
}

std::string digitsOf(const std::string& number)
{
    // Zero means that the word is no spelled number, and it is returned as it is.
    const int spelled = spelledNumber(number);
    return spelled ? std::to_string(spelled) : number;
}

// "2-3"; empty for other words, such as "2010-03-01".
std::string hyphenedRange(std::string word)
{
    const std::size_t hyphen = word.find('-');
    // Exactly one hyphen is allowed, neither first nor last, so "-5" and "5-" are refused as well.
    if (hyphen == 0 || hyphen == std::string::npos || hyphen + 1 == word.size() ||
        word.find('-', hyphen + 1) != std::string::npos ||
        word.find_first_not_of("0123456789.-") != std::string::npos)
        return {};
    word[hyphen] = '~';
    return word;
}

// "a 60-day extension", "a two-year guarantee": the unit is a word of its own.
void splitMeasures(std::vector<Token>& tokens)
{
    for (std::size_t i = 0; i < tokens.size(); ++i) {
        // A copy, because the token's own text is cut and the list grows below.
        const std::string word = tokens[i].lower;
        // The last hyphen is the one before the unit, so a number that has a hyphen itself stays
        // whole.
        const std::size_t hyphen = word.rfind('-');
        if (hyphen == std::string::npos || hyphen == 0 || !isNumber(word.substr(0, hyphen)) ||
            !isOneOf(std::string_view(word).substr(hyphen + 1),
                     {"day", "week", "month", "year", "hour", "minute", "second", "page", "meter", "inch",
                      "foot", "liter", "gallon", "kilometer", "mile", "digit", "percent", "dollar", "night"}))
            continue;
        Token unit = tokens[i];
        // For "60-day" the hyphen is at 2 and length is 6 - 2 - 1 = 3. The unit gets the last 3
        // characters of the place, and the number keeps 6 - 4 = 2, as the hyphen belongs to
        // neither.
        const int length = static_cast<int>(word.size() - hyphen - 1);
        unit.lower = word.substr(hyphen + 1);
        unit.place = {tokens[i].place.end() - length, length};
        tokens[i].lower.resize(hyphen);
        tokens[i].place.length -= length + 1;
        tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(i) + 1, std::move(unit));
    }
}

// "3mm thick", "500g of flour", but "a 3mm drill": the unit is a word of its own.
void splitUnits(std::vector<Token>& tokens)
{
    for (std::size_t i = 0; i < tokens.size(); ++i) {
        const std::size_t unit = tokens[i].lower.find_first_not_of("0123456789.,");
        // The unit is split off only at the end, before a token that is no word, or before one of
        // the listed words. Another word behind it, such as "drill", is taken to be what the
        // measure describes.
        const bool isMeasure =
            unit != std::string::npos && unit > 0 &&
            isOneOf(std::string_view(tokens[i].lower).substr(unit),
                    {"mm", "cm", "m", "km", "kg", "g", "mg", "ml", "l"}) &&
            (i + 1 == tokens.size() || !tokens[i + 1].isWord ||
             isOneOf(tokens[i + 1].lower, {"long", "wide", "thick", "deep", "tall", "high", "of", "or", "and",
                                           "from", "away", "apart", "above", "below", "per", "in", "to"}));
        if (!isMeasure)
            continue;
        Token behind = tokens[i];
        // No hyphen is lost here, so the two places together cover the old one: "500g" gives "500"
        // with 3 characters and "g" with 1.
        const int length = static_cast<int>(tokens[i].lower.size() - unit);
        behind.lower = tokens[i].lower.substr(unit);
        behind.place = {tokens[i].place.end() - length, length};
        tokens[i].lower.resize(unit);
        tokens[i].place.length -= length;
        tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(i) + 1, std::move(behind));
    }
}

// "30 x 20 x 15 cm", "5 m x 4 m": one measure, which stays as it is written
void joinSizes(std::vector<Token>& tokens)
{
    const auto isTimes = [&](std::size_t i) {
        return i < tokens.size() && isOneOf(tokens[i].lower, {"x", "×"});
    };
    // Only a unit between the first number and the sign is looked up here; it is dropped when the
    // sizes are joined, and the unit behind the last number remains.
    const auto isLength = [&](std::size_t i) {
        return i < tokens.size() && isOneOf(tokens[i].lower, {"m", "cm", "mm", "in", "ft"});
    };
    for (std::size_t i = 0; i + 2 < tokens.size(); ++i) {
        // In "5 m x 4 m" unit is 1 and next is 3, which leaves "5x4" and "m". In "30 x 20" unit is
        // 0 and next is 2.
        const std::size_t unit = isLength(i + 1) ? 1 : 0;
        const std::size_t next = i + unit + 2;
        if (!isDigit(static_cast<unsigned char>(tokens[i].lower[0])) || !isTimes(i + unit + 1) ||
            next >= tokens.size() || !isDigit(static_cast<unsigned char>(tokens[next].lower[0])))
            continue;
        tokens[i].lower += "x" + tokens[next].lower;
        tokens[i].place.length = tokens[next].place.end() - tokens[i].place.start;
        tokens.erase(tokens.begin() + static_cast<std::ptrdiff_t>(i) + 1,
                     tokens.begin() + static_cast<std::ptrdiff_t>(next) + 1);
        // Looks at the joined token again, so "30x20" can also take up "x 15". At i = 0 the
        // unsigned index wraps round, and the ++i of the loop brings it back to 0.
        --i; // "… x 15"
    }
}

void joinRanges(std::vector<Token>& tokens)
{
    // A range is joined only when something countable follows or a word such as "steps" stands
    // before it. Without this, "2-3" could just as well be a score.
    const auto isCounted = [&](std::size_t i) {
        return i < tokens.size() && tokens[i].isWord &&
               (tokens[i].lower.ends_with('s') ||
                isOneOf(tokens[i].lower,
                        {"working", "business", "calendar", "percent", "people", "yen", "°c",  "°f",
                         "mm",      "cm",       "m",        "km",      "km/h",   "mph", "kg",  "g",
                         "mg",      "ml",       "l",        "v",       "w",      "kw",  "a",   "ma",
                         "hz",      "khz",      "mhz",      "ghz",     "mb",     "gb",  "bar", "psi",
                         "rpm",     "nm",       "db",       "feet"}));
    };
    const auto isNumbered = [&](std::size_t i) { // "steps 2 to 5"
        return i > 0 &&
               isOneOf(tokens[i - 1].lower, {"steps", "pages", "chapters", "sections", "levels", "rows",
                                             "columns", "lines", "items", "figures", "positions", "floors",
                                             "rooms", "gates", "platforms", "questions"});
    };
    // Times, percentages and ranges that are already joined cannot be the end of a new range.
    const auto isSimple = [&](std::size_t i) {
        return i < tokens.size() && isNumber(tokens[i].lower) &&
               tokens[i].lower.find_first_of(":%~") == std::string::npos;
    };
    for (std::size_t i = 0; i < tokens.size(); ++i) {
        if (std::string range = isCounted(i + 1) ? hyphenedRange(tokens[i].lower) : ""; !range.empty()) {
            tokens[i].lower = std::move(range);
            continue;
        }
        const bool isBetween = i > 0 && tokens[i - 1].lower == "between" && i + 1 < tokens.size() &&
                               tokens[i + 1].lower == "and"; // "between 10 and 72 points"
        // With "or", only neighbouring numbers make a range: "two or three days" becomes "2~3", as
        // 3 = 2 + 1, while 24 is not 12 + 1 and "12 or 24 hours" stays a choice. digitsOf lets
        // atoi read spelled numbers.
        const bool isChoice = i + 2 < tokens.size() && tokens[i + 1].lower == "or" && // "12 or 24 hours"
                              std::atoi(digitsOf(tokens[i + 2].lower).c_str()) !=
                                  std::atoi(digitsOf(tokens[i].lower).c_str()) + 1;
        // isSimple(i + 2) comes first and so makes sure that tokens[i + 1] exists. A range with
        // "from" in front is left as it is, and "between" is joined only together with "and".
        const bool isRange = isSimple(i) && isSimple(i + 2) && !isChoice &&
                             (isCounted(i + 3) || isScale(tokens, i + 3) || isNumbered(i)) &&
                             (isBetween || (isOneOf(tokens[i + 1].lower, {"to", "or", "-", "–"}) &&
                                            !(i > 0 && isOneOf(tokens[i - 1].lower, {"from", "between"}))));
        if (!isRange)
            continue;
        tokens[i].lower = digitsOf(tokens[i].lower) + "~" + digitsOf(tokens[i + 2].lower);
        tokens[i].place.length = tokens[i + 2].place.end() - tokens[i].place.start;
        // Removes the joining word and the second number; the unit or scale stays: "50 to 55
        // million" becomes "50~55", "million".
        tokens.erase(tokens.begin() + static_cast<std::ptrdiff_t>(i) + 1,
                     tokens.begin() + static_cast<std::ptrdiff_t>(i) + 3);
    }
}

// "30x20", "4×6"
bool isSize(std::string_view word)
{
    // Set once a sign between two lengths has been seen; digits and dots alone make no size.
    bool isSplit = false;
    if (word.starts_with("0x")) // hexadecimal
        return false;
    // In UTF-8 "×" takes two bytes: one is removed in its branch and the other by the loop. An "x"
    // counts only with something behind it, so "30x" is no size.
    for (; !word.empty(); word.remove_prefix(1))
        if (word.starts_with("×"))
            word.remove_prefix(1), isSplit = true;
        else if (word[0] == 'x')
            isSplit = word.size() > 1;
        else if (!isDigit(static_cast<unsigned char>(word[0])) && word[0] != '.')
            return false;
    return isSplit;
}

} // namespace

bool isNumber(const std::string& word)
{
    // A minus counts only directly before a digit, so a lone hyphen is no number.
    const bool isNegative = word.size() > 1 && word[0] == '-' && isDigit(static_cast<unsigned char>(word[1]));
    // Joined ranges such as "2~3", times and percentages count as numbers too. "2-3" does not, as
    // a hyphen is accepted only in front. For an empty word, word[0] is the null character, and
    // the result is false.
    return isNegative || spelledNumber(word) > 0 ||
           (isDigit(static_cast<unsigned char>(word[0])) &&
            (word.find_first_not_of("0123456789.,%:~|") == std::string::npos || isSize(word)));
}

// Returns the index behind the number, or first itself when no number starts there. The caller
// must pass an index inside the list.
std::size_t endOfNumber(const std::vector<Token>& tokens, std::size_t first)
{
    const auto isSmall = [&](std::size_t i) {
        return i < tokens.size() && spelledNumber(tokens[i].lower) > 0;
    };
    if (!isNumber(tokens[first].lower) && !isScale(tokens, first))
        return first;
    std::size_t end = first + 1;
    // Only a scale word lets the number go on, so two numbers side by side stay two.
    if (!isScale(tokens, end))
        return end;
    const auto isNextSpan = [&] { // "from $140 million one year ago"
        return tokens[end].lower == "one" && end + 1 < tokens.size() &&
               isOneOf(tokens[end + 1].lower, {"year", "month", "week", "day", "hour", "quarter"});
    };
    // In "two hundred and fifty" end goes from 1 over "hundred" and "and" to 4. An "and" belongs
    // to the number only directly after "hundred" and before a small number. isNextSpan reads
    // tokens[end] unchecked and relies on isSmall(end) before it.
    while (isScale(tokens, end) || (isSmall(end) && !isNextSpan()) ||
           (tokens[end - 1].lower == "hundred" && end < tokens.size() && tokens[end].lower == "and" &&
            isSmall(end + 1)))
        ++end;
    return end;
}

// "from 10 to 12 million euros": from 10 million
static void repeatScale(std::vector<Token>& tokens)
{
    // These ranges are left for joinRanges, which puts the scale behind both numbers at once.
    const auto isRange = [&](std::size_t i) { // "sales of 50 to 55 million euros"
        return isOneOf(tokens[i + 1].lower, {"to", "-", "–"}) &&
               !(i > 0 && isOneOf(tokens[i - 1].lower, {"from", "between"}));
    };
    // The scale is repeated only when the first number is the smaller one: 10 < 12 gives "10
    // million to 12 million", while in "from 900 to 2 million" the 900 stands for itself.
    for (std::size_t i = 0; i + 3 < tokens.size(); ++i)
        if (isNumber(tokens[i].lower) && isOneOf(tokens[i + 1].lower, {"to", "and", "or", "-", "–"}) &&
            !isRange(i) && isNumber(tokens[i + 2].lower) && isScale(tokens, i + 3) &&
            tokens[i + 3].lower != "hundred" &&
            std::atof(digitsOf(tokens[i].lower).c_str()) < std::atof(digitsOf(tokens[i + 2].lower).c_str()))
            tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(i) + 1,
                          {tokens[i + 3].place, tokens[i + 3].lower});
}

// repeatScale must come before putCurrencyBehind: "from $10 to 12 million" first gets its second
// "million", and the sign then moves behind "10 million". After the move, "dollars" would stand
// between the number and "to", and the pattern would no longer fit. Units are split before
// joinSizes and joinRanges, which expect bare numbers. Currency codes are renamed before
// joinRanges, so "10 to 20 EUR" ends in the countable "euros" and becomes "10~20 euros".
void arrangeAmounts(std::vector<Token>& tokens)
{
    repeatScale(tokens);
    putCurrencyBehind(tokens);
    splitMeasures(tokens);
    splitUnits(tokens);
    joinSizes(tokens);
    joinRanges(tokens);
}

} // namespace translation
