/*
 * Reads numbers, dates, times and weekdays that begin at a given place in UTF-16 text, and gives
 * back the matched length together with a normalised spelling of the value. Each Match method
 * tries one kind of value; the Recognize methods run them in a fixed order, compare the lengths
 * and store what was found in a RecognizedValue. In this base class the decimal, spelled and
 * weekday matchers find nothing, so a language adds those by overriding them. Lengths count
 * characters of the source text, and nothing is remembered between calls.
 */
#include "engine/values/value_recognizer.h"

#include <algorithm>

namespace mvtm {

namespace {

// One character from this set, or a digit, is enough to make a row of symbols a number in
// MatchSymbolNumber. The pieces join into a single string, so the line ends carry no meaning.
constexpr std::u16string_view numeralSymbols = u"ⅰⅱⅲⅳⅴⅵⅶⅷⅸⅹⅺⅻⅼⅽⅾⅿↀↁↂⅠⅡⅢⅣⅤⅥⅦⅧⅨⅩⅪⅫⅬⅭⅮⅯ"
                                               u"①②③④⑤⑥⑦⑧⑨⑩⑪⑫⑬⑭⑮⑯⑰⑱⑲⑳⑴⑵⑶⑷⑸⑹⑺⑻⑼⑽⑾⑿⒀⒁⒂⒃⒄⒅⒆⒇"
                                               u"⒈⒉⒊⒋⒌⒍⒎⒏⒐⒑⒒⒓⒔⒕⒖⒗⒘⒙⒚⒛❶❷❸❹❺❻❼❽❾❿➊➋➌➍➎➏➐➑➒➓➀➁➂➃➄➅➆➇➈➉"
                                               u"㊀㊁㊂㊃㊄㊅㊆㊇㊈㊉㈠㈡㈢㈣㈤㈥㈦㈧㈨㈩";
// Paired by index with plainSymbols: both hold 20 characters, and the one at place n here is
// replaced by the one at place n there. For example ㈢ at place 2 becomes ⑶, and ㊂ at place 12
// becomes ③. A change to one string needs the same change in the other.
constexpr std::u16string_view eastAsianSymbols = u"㈠㈡㈢㈣㈤㈥㈦㈧㈨㈩㊀㊁㊂㊃㊄㊅㊆㊇㊈㊉";
constexpr std::u16string_view plainSymbols = u"⑴⑵⑶⑷⑸⑹⑺⑻⑼⑽①②③④⑤⑥⑦⑧⑨⑩";

std::size_t signLength(std::u16string_view range)
{
    // The test for an empty range has to come first, because front() on an empty view is
    // undefined.
    return !range.empty() && IsNumberSign(range.front()) ? 1 : 0;
}

// Both bounds are inclusive. A time without seconds comes here with an empty string, so it passes
// only because of the number WStringToInt gives for that.
bool isWithin(std::u16string_view digits, int lowest, int highest)
{
    const int value = WStringToInt(digits);
    return value >= lowest && value <= highest;
}

// The one or two digits at `position`; empty when there are none.
std::u16string shortField(std::u16string_view range, std::size_t position)
{
    // substr throws when `position` lies beyond the end, so callers may pass at most the size of
    // the range. Leading zeros stay: "07" is not shortened to "7".
    return NormalizeChars(range.substr(position, CountDigits(range, position, 2)));
}

} // namespace

const ValueRecognizer& ValueRecognizer::GetInstance()
{
    // Built on the first call and shared by every caller afterwards; the language guarantees that
    // concurrent first calls build it once.
    static const ValueRecognizer recognizer;
    return recognizer;
}

std::size_t ValueRecognizer::MatchDigits(std::u16string_view text, std::size_t start, std::size_t limit) const
{
    // Clamping the start keeps substr from throwing; a start beyond the end gives an empty range
    // and so no match. substr itself cuts a limit that is too large.
    const auto range = text.substr(std::min(start, text.size()), limit);
    const std::size_t sign = signLength(range);
    const std::size_t digits = CountDigits(range, sign);
    // A sign without a digit behind it is no number. A sign and two digits give 3.
    return digits > 0 ? sign + digits : 0;
}

std::size_t ValueRecognizer::MatchDecimalNumber(std::u16string&, std::u16string_view, std::size_t,
                                                std::size_t) const
{
    // Finds nothing and leaves the string alone. An override can build on MatchNumber, passing the
    // marks of its language.
    return 0;
}

std::size_t ValueRecognizer::MatchSpelledNumber(std::u16string&, std::u16string_view, std::size_t,
                                                std::size_t) const
{
    return 0;
}

std::size_t ValueRecognizer::MatchSymbolNumber(std::u16string& number, std::u16string_view text,
                                               std::size_t start, std::size_t limit) const
{
    const auto range = text.substr(std::min(start, text.size()), limit);
    std::size_t length = 0;
    bool hasNumeral = false;
    // Takes digits, numeral symbols, other symbols and spaces, and stops at a line break or at the
    // first character of another kind, so a number never runs over a line end.
    for (; length < range.size(); ++length) {
        const char16_t c = range[length];
        if (IsDigit(c) || numeralSymbols.find(c) != NoLimit)
            hasNumeral = true;
        else if (IsLineBreak(c) || (!IsSpace(c) && CharClassOf(c) != CharClass::Symbol))
            break;
    }
    // Without a digit or numeral the row consists of symbols and spaces alone, which is no number.
    if (!hasNumeral)
        return 0;
    // Spaces inside the row belong to the number, those at its end do not. The numeral found above
    // ensures that something remains.
    length -= CountSpacesBefore(range, length);
    number = NormalizeChars(range.substr(0, length));
    for (char16_t& c : number)
        if (const std::size_t place = eastAsianSymbols.find(c); place != NoLimit)
            c = plainSymbols[place];
    return length;
}

std::size_t ValueRecognizer::MatchDate(std::u16string& date, std::u16string_view text, std::size_t start,
                                       std::size_t limit) const
{
    // The base class reads only the year-first form with digits; a language with other date forms
    // overrides this.
    return MatchNumericDate(date, text, start, limit);
}

std::size_t ValueRecognizer::MatchTime(std::u16string& time, std::u16string_view text, std::size_t start,
                                       std::size_t limit) const
{
    return MatchNumericTime(time, text, start, limit);
}

std::size_t ValueRecognizer::MatchWeekday(int& weekday, std::u16string_view, std::size_t, std::size_t,
                                          std::size_t* charsBefore) const
{
    // Both outputs are set although nothing matches, so a caller can read them without looking at
    // the result first.
    weekday = NoWeekday;
    if (charsBefore)
        *charsBefore = 0;
    return 0;
}

// Reads digits with optional groups of three and an optional fraction, and writes them with ","
// and "." whatever marks the text uses. With "." for groups and "," as decimal mark, "1.234,5"
// gives "1,234.5" and the length 7. The marks are compared with folded characters, so they must be
// passed in folded form.
std::size_t ValueRecognizer::MatchNumber(char16_t groupSeparator, char16_t decimalMark,
                                         std::u16string& number, std::u16string_view text, std::size_t start,
                                         std::size_t limit)
{
    constexpr std::size_t groupLength = 3;
    const auto range = text.substr(std::min(start, text.size()), limit);
    const std::size_t sign = signLength(range);
    const std::size_t firstRun = CountDigits(range, sign);
    if (firstRun == 0)
        return 0;

    std::size_t length = sign + firstRun;
    number = NormalizeChars(range.substr(0, length));
    const auto isAt = [&](std::size_t place, char16_t mark) {
        return place < range.size() && FoldChar(range[place]) == mark;
    };
    // A first run of more than three digits rules out grouping, and each group must have exactly
    // three digits. With "," as separator, "1,2345" therefore ends after the "1".
    while (firstRun <= groupLength && isAt(length, groupSeparator) &&
           CountDigits(range, length + 1) == groupLength) {
        number += u"," + NormalizeChars(range.substr(length + 1, groupLength));
        length += 1 + groupLength;
    }
    if (isAt(length, decimalMark)) {
        // A decimal mark counts only with a digit behind it, so the full stop after "12." stays
        // outside the number.
        if (const std::size_t fraction = CountDigits(range, length + 1)) {
            number += u"." + NormalizeChars(range.substr(length + 1, fraction));
            length += 1 + fraction;
        }
    }
    return length;
}

std::size_t ValueRecognizer::MatchNumericDate(std::u16string& date, std::u16string_view text,
                                              std::size_t start, std::size_t limit)
{
    constexpr std::size_t yearLength = 4;
    const auto range = text.substr(std::min(start, text.size()), limit);
    // Exactly four digits must come first, so a run of five is not cut down to a year. The size
    // test protects the access to the separator below.
    if (CountDigits(range) != yearLength || range.size() == yearLength)
        return 0;
    const char16_t separator = FoldChar(range[yearLength]);
    if (std::u16string_view(u"/.-").find(separator) == NoLimit)
        return 0;
    const std::u16string month = shortField(range, yearLength + 1);
    // The size of the normalised month is used as a distance in the source text, which relies on
    // normalising digits one for one.
    const std::size_t monthEnd = yearLength + 1 + month.size();
    // The end of the range is tested before the character there is read. The second separator must
    // equal the first, so "2024/3-5" is no date.
    if (!isWithin(month, 1, 12) || monthEnd == range.size() || FoldChar(range[monthEnd]) != separator)
        return 0;
    const std::u16string day = shortField(range, monthEnd + 1);
    if (!isWithin(day, 1, 31))
        return 0;
    // The result has slashes whatever the separator was, and month and day keep their digits:
    // "2024-03-5" becomes "2024/03/5", with 9 characters matched.
    date = NormalizeChars(range.substr(0, yearLength)) + u"/" + month + u"/" + day;
    return monthEnd + 1 + day.size();
}

std::size_t ValueRecognizer::MatchNumericTime(std::u16string& time, std::u16string_view text,
                                              std::size_t start, std::size_t limit)
{
    const auto range = text.substr(std::min(start, text.size()), limit);
    const auto isColon = [&](std::size_t place) {
        return place < range.size() && FoldChar(range[place]) == u':';
    };

    const std::u16string hour = shortField(range, 0);
    if (hour.empty() || !isColon(hour.size()))
        return 0;
    const std::u16string minutes = shortField(range, hour.size() + 1);
    if (minutes.empty())
        return 0;
    std::size_t length = hour.size() + 1 + minutes.size();
    std::u16string seconds;
    if (isColon(length)) {
        seconds = shortField(range, length + 1);
        // A second colon without digits behind it rejects the whole time instead of ending it
        // after the minutes.
        if (seconds.empty())
            return 0;
        length += 1 + seconds.size();
    }
    // Hours go up to 29, so times counted on past midnight such as 25:30 are read.
    if (!isWithin(hour, 0, 29) || !isWithin(minutes, 0, 59) || !isWithin(seconds, 0, 59))
        return 0;
    // The second colon is written even without seconds: "9:05" gives "9:05:", while the length
    // stays 4.
    time = hour + u":" + minutes + u":" + seconds;
    return length;
}

std::size_t ValueRecognizer::RecognizeNumber(RecognizedValue& value, std::u16string_view text,
                                             std::size_t start, std::size_t limit,
                                             bool skipSymbolNumbers) const
{
    const std::size_t range = ClippedLength(text, start, limit);
    const std::size_t digits = MatchDigits(text, start, range);
    std::size_t longest = digits;
    if (digits > 0)
        value.SetDigits(NormalizeChars(text.substr(start, digits)));
    // Once the whole range is covered no later reading could be longer, so the remaining matchers
    // are skipped.
    if (longest > 0 && longest >= range)
        return longest;

    std::u16string number;
    const std::size_t decimal = MatchDecimalNumber(number, text, start, range);
    // Only a strictly longer reading is stored. Where the decimal matcher merely repeats the run
    // of digits, the value remains plain digits.
    if (decimal > longest) {
        longest = decimal;
        value.SetDecimalNumber(number);
        if (longest >= range)
            return longest;
    }
    const std::size_t spelled = MatchSpelledNumber(number, text, start, range);
    if (spelled > longest) {
        longest = spelled;
        value.SetSpelledNumber(number);
        if (longest >= range)
            return longest;
    }

    // Symbols are tried only if the decimal and spelled readings found nothing or just the same
    // digits. `longest` then still equals `digits`, which is why comparing with `digits` below is
    // enough.
    const auto addsNothing = [digits](std::size_t length) { return length == 0 || length == digits; };
    if (skipSymbolNumbers || !addsNothing(decimal) || !addsNothing(spelled))
        return longest;
    const std::size_t symbols = MatchSymbolNumber(number, text, start, range);
    if (symbols > digits) {
        longest = symbols;
        value.SetSymbolNumber(number);
    }
    return longest;
}

std::size_t ValueRecognizer::RecognizeDateTime(RecognizedValue& value, std::u16string_view text,
                                               std::size_t start, std::size_t limit) const
{
    const std::size_t range = ClippedLength(text, start, limit);
    const std::size_t end = start + range;
    std::u16string date, time;
    int weekday = NoWeekday;
    int found = 0;
    std::size_t matchedEnd = start;

    // Each round looks for a kind not found yet, so the parts may come in any order but each kind
    // once. After at most three matches the loop ends.
    for (std::size_t position = start; position < end;) {
        std::size_t length = 0;
        const std::size_t rest = end - position;
        if (date.empty() && (length = MatchDate(date, text, position, rest)))
            value.SetDate(date);
        else if (weekday == NoWeekday && (length = MatchWeekday(weekday, text, position, rest)))
            value.SetWeekday(weekday);
        else if (time.empty() && (length = MatchTime(time, text, position, rest)))
            value.SetTime(time);
        else
            break;
        ++found;
        // Taken before the comma and spaces are skipped, so separators with no further part behind
        // them are not counted. "2024/1/2, 10:30" gives 15, but "2024/1/2, abc" gives 8.
        matchedEnd = position + length;
        if (length >= range)
            return length;
        position = matchedEnd;
        if (position < end && text[position] == u',')
            ++position;
        if (position < end)
            position += CountSpaces(text, position, end - position);
    }
    // A single part was already stored by its own setter; the combined value needs at least two. A
    // missing part is passed as an empty string or NoWeekday.
    if (found > 1)
        value.SetDateTime(date, time, weekday);
    return matchedEnd - start;
}

bool ValueRecognizer::RecognizeWhole(RecognizedValue& value, unsigned flags, std::u16string_view text,
                                     std::size_t start, std::size_t limit) const
{
    std::size_t length = limit;
    TrimRange(text, start, length);
    // A match can reach beyond the range, so only one of the same length covers it and nothing else.
    if (length > 0) {
        if ((flags & RecognizeDates) && RecognizeDateTime(value, text, start, length) == length)
            return true;
        if ((flags & RecognizeNumbers) && RecognizeNumber(value, text, start, length, false) == length)
            return true;
    }
    // A failed attempt may already have stored a part, as the date in "2024/1/2 abc", so the value
    // is emptied before reporting failure.
    value.Clear();
    return false;
}

bool ValueRecognizer::RecognizeAt(RecognizedValue& value, std::size_t& start, std::size_t& length,
                                  std::u16string_view text) const
{
    // Works on copies, so the caller's range stays unchanged when nothing is found.
    std::size_t matchStart = start;
    std::size_t range = length;
    TrimRange(text, matchStart, range);
    std::size_t charsBefore = 0;
    const std::size_t matched = range > 0 ? matchOnePart(value, text, matchStart, range, charsBefore) : 0;
    if (matched == 0) {
        value.Clear();
        return false;
    }
    // `matched` counts from matchStart, so characters in front move the start back and add to the
    // length. With matchStart 10, 2 characters before and 3 matched, the range becomes start 8,
    // length 5.
    start = matchStart - charsBefore;
    length = matched + charsBefore;
    return true;
}

std::size_t ValueRecognizer::matchOnePart(RecognizedValue& value, std::u16string_view text, std::size_t start,
                                          std::size_t limit, std::size_t& charsBefore) const
{
    std::u16string part;
    // Dates and times must be tried before numbers, or "2024/1/2" would be read as 2024 and
    // "10:30" as 10.
    if (const std::size_t length = MatchDate(part, text, start, limit)) {
        value.SetDate(part);
        return length;
    }
    int weekday = NoWeekday;
    if (const std::size_t length = MatchWeekday(weekday, text, start, limit, &charsBefore)) {
        value.SetWeekday(weekday);
        return length;
    }
    if (const std::size_t length = MatchTime(part, text, start, limit)) {
        value.SetTime(part);
        return length;
    }
    // Symbol numbers are left out here, unlike in RecognizeWhole, which allows them.
    std::size_t length = RecognizeNumber(value, text, start, limit, true);
    TrimRange(text, start, length);
    return length;
}

} // namespace mvtm
