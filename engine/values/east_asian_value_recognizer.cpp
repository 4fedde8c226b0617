/*
 * Finds numbers, dates and times in a text and answers how many characters of the range they take,
 * or 0. Dates and times are tried in numeric form first and then as numerals followed by their
 * units, each numeral being read by ReadEastAsianNumeral(). A date is handed on as year/month/day,
 * where a field that was not written stays empty between the slashes. The subclass supplies the
 * unit characters and decides what an hour without 分 means.
 */
#include "engine/values/east_asian_value_recognizer.h"

namespace mvtm {

namespace {

// An empty field is one that was not written. A number with a sign or fraction counts something and names no
// date.
bool isFieldWithin(const std::u16string& field, int lowest, int highest)
{
    // Callers have to check for themselves that the fields they need are present.
    if (field.empty())
        return true;
    const std::u16string digits = ReplaceAll(field, u",", u"");
    const int value = WStringToInt(digits);
    // A sign or a decimal point makes the digit count fall short of the length, so 1.5 fails
    // whatever its value.
    return CountDigits(digits) == digits.size() && value >= lowest && value <= highest;
}

// Lets 2,024 count as the four digits of a year.
std::size_t lengthWithoutSeparators(const std::u16string& number)
{
    return ReplaceAll(number, u",", u"").size();
}

} // namespace

std::size_t EastAsianValueRecognizer::MatchDecimalNumber(std::u16string& number, std::u16string_view text,
                                                         std::size_t start, std::size_t limit) const
{
    return MatchNumber(u',', u'.', number, text, start, limit);
}

std::size_t EastAsianValueRecognizer::MatchSpelledNumber(std::u16string& number, std::u16string_view text,
                                                         std::size_t start, std::size_t limit) const
{
    return ReadEastAsianNumeral(rules, number, text, start, limit);
}

std::size_t EastAsianValueRecognizer::MatchDate(std::u16string& date, std::u16string_view text,
                                                std::size_t start, std::size_t limit) const
{
    if (const std::size_t length = MatchNumericDate(date, text, start, limit))
        return length;

    constexpr std::size_t yearLength = 4;
    const std::size_t range = ClippedLength(text, start, limit);
    const std::size_t end = start + range;
    std::u16string number;
    std::size_t length = MatchSpelledNumber(number, text, start, range);
    if (length == 0)
        return 0;

    std::u16string year, month, day;
    std::size_t position = start;
    // A numeral that fills the range leaves no room for a unit, so the text around it decides. A
    // year needs four digits, which rules out 3年, and a day needs 月 before it as well as its own
    // unit behind.
    if (length == range) {
        position = end;
        if (lengthWithoutSeparators(number) == yearLength && SpaceThenWordAfter(text, start, range, u"年"))
            year = number;
        else if (SpaceThenWordAfter(text, start, range, u"月"))
            month = number;
        else if (SpaceThenWordBefore(text, start, u"月") && SpaceThenCharAfter(text, start, range, units.day))
            day = number;
    } else {
        const std::pair<std::u16string*, std::u16string_view> fields[] = {
            {&year, u"年"}, {&month, u"月"}, {&day, units.day}};
        // The numeral is kept until a unit fits it. In 5月3日 the year is passed over, 5 becomes the
        // month, and the 3 read after it becomes the day.
        for (const auto& [field, unit] : fields) {
            const std::size_t unitPlace = position + length;
            if (length == 0 || unitPlace >= end || unit.find(text[unitPlace]) == NoLimit)
                continue; // the numeral may belong to the next unit
            *field = number;
            // The position moves only past a unit that was found, so the answer for 5月3 ends
            // behind 月.
            position = unitPlace + 1;
            length = position < end ? MatchSpelledNumber(number, text, position, end - position) : 0;
        }
    }

    const bool isEmpty = year.empty() && month.empty() && day.empty();
    // A year or a month may stand alone, but a year and a day without the month between them make
    // no date.
    const bool lacksMonth = !year.empty() && !day.empty() && month.empty();
    if (isEmpty || lacksMonth || !isFieldWithin(year, 1, 9999) || !isFieldWithin(month, 1, 12) ||
        !isFieldWithin(day, 1, 31))
        return 0;
    date = year + u"/" + month + u"/" + day;
    return position - start;
}

std::size_t EastAsianValueRecognizer::MatchTime(std::u16string& time, std::u16string_view text,
                                                std::size_t start, std::size_t limit) const
{
    if (const std::size_t length = MatchNumericTime(time, text, start, limit))
        return length;

    constexpr std::size_t longestField = 2;
    const std::size_t end = start + ClippedLength(text, start, limit);
    std::size_t position = start;
    std::u16string hour, minutes, seconds;
    const std::pair<std::u16string*, std::u16string_view> fields[] = {
        {&hour, units.hour}, {&minutes, u"分"}, {&seconds, u"秒"}};
    // The first field without its unit ends the loop, unlike in MatchDate(), so seconds are read
    // only after minutes with 分.
    for (const auto& [field, unit] : fields) {
        std::u16string number;
        const std::size_t length =
            position < end ? MatchSpelledNumber(number, text, position, end - position) : 0;
        const std::size_t unitPlace = position + length;
        // The unit may stand just behind the range, so its place is checked against the text and
        // not against `end`.
        if (length == 0 || number.size() > longestField || unitPlace >= text.size() ||
            unit.find(text[unitPlace]) == NoLimit)
            break;
        *field = number;
        // A unit outside the range is not counted: for the range 9 in 9時 the position stays at the
        // end and the answer is 1.
        position = unitPlace + (unitPlace < end ? 1 : 0);
    }
    // Asked only when there is an hour but no 分. The call can move the position, and with it the
    // length answered below.
    if (hour.empty() || (minutes.empty() && !ReadMinutesWithoutUnit(minutes, text, position, end)))
        return 0;
    // Hours run on past midnight up to 29, so 25時 is accepted and stays 25.
    if (!isFieldWithin(hour, 0, 29) || !isFieldWithin(minutes, 0, 59) || !isFieldWithin(seconds, 0, 59))
        return 0;
    time = hour + u":" + PadWithZeros(minutes, longestField) + u":" + PadWithZeros(seconds, longestField);
    return position - start;
}

} // namespace mvtm
