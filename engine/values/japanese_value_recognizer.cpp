/*
 * Reads Japanese dates, times without a minute unit, and weekdays, on top of what the East Asian
 * recogniser matches. Matches must lie within the given range, but the text behind it is consulted
 * too: 間 after a unit turns a date or an hour into a duration, which is refused. A weekday is
 * tried as a single symbol, then as a name inside the range, and last as a lone character that its
 * surroundings explain.
 */
#include "engine/values/east_asian_value_recognizer.h"

namespace mvtm {

namespace {

constexpr std::u16string_view dayCharacters = u"日月火水木金土";
constexpr std::u16string_view durationMark = u"間";

constexpr NumeralRules numerals{.tenThousands = u"万",
                                .hundredMillions = u"億",
                                .counts = u"",
                                .decimalMarks = u".．・点",
                                .isChinese = false};

bool isAt(std::u16string_view text, std::size_t place, std::u16string_view expected)
{
    // substr throws for a place beyond the end, so the size is checked first.
    return place < text.size() && text.substr(place).starts_with(expected);
}

// Whether «間» makes a count of days or hours of the match. The unit itself can stand behind the range.
bool isDuration(std::u16string_view text, std::size_t matchEnd, std::u16string_view units)
{
    // The match may end before or after its unit: for 3日間 both «3» and «3日» lead to 間.
    if (matchEnd < text.size() && units.find(text[matchEnd]) != NoLimit)
        ++matchEnd;
    return isAt(text, matchEnd, durationMark);
}

// The length of a name such as 月曜日, 月曜 or (月) at the beginning of the range, and its day.
std::size_t matchDayName(int& weekday, std::u16string_view range)
{
    const bool isBracketed = !range.empty() && (range[0] == u'(' || range[0] == u'（');
    const std::size_t dayPlace = isBracketed ? 1 : 0;
    const std::size_t day = dayPlace < range.size() ? dayCharacters.find(range[dayPlace]) : NoLimit;
    if (day == NoLimit)
        return 0;
    // The closing bracket must have the same width as the opening one and lie within the range; 月
    // with a mixed pair is no weekday here.
    if (isBracketed && !isAt(range, 2, range[0] == u'(' ? u")" : u"）"))
        return 0;
    if (!isBracketed && !isAt(range, 1, u"曜"))
        return 0;
    // (土) gives 13, while 土曜 and 土曜日 give 6.
    weekday = static_cast<int>(day) + (isBracketed ? DaysInWeek : 0);
    // The brackets and the day make 3 characters, as does 月曜日. Where the range ends before 日, the
    // name 月曜 counts with 2.
    return isBracketed || isAt(range, 1, u"曜日") ? 3 : 2;
}

} // namespace

JapaneseValueRecognizer::JapaneseValueRecognizer() : EastAsianValueRecognizer(numerals, {u"日", u"時"}) {}

const JapaneseValueRecognizer& JapaneseValueRecognizer::GetInstance()
{
    static const JapaneseValueRecognizer recognizer;
    return recognizer;
}

std::size_t JapaneseValueRecognizer::MatchDate(std::u16string& date, std::u16string_view text,
                                               std::size_t start, std::size_t limit) const
{
    std::u16string found;
    const std::size_t length = EastAsianValueRecognizer::MatchDate(found, text, start, limit);
    // A date of one field, such as «//3», has no slash left after trimming. Only such a date can
    // be a count of days, months or years; with two fields 間 behind it does not matter. On refusal
    // `date` keeps its old content.
    const bool isOneField = TrimSlashes(found).find(u'/') == NoLimit;
    if (length == 0 || (isOneField && isDuration(text, start + length, u"年月日")))
        return 0;
    date = ReplaceAll(found, u",", u""); // 二千八年 is the year 2008
    return length;
}

// For 9時半 this sets the minutes to 30 and moves past 半. Otherwise nothing is read, and the result
// is false where the hour turns out to be a count, as in 9時間. 半 must stand before `end`, but 間 is
// also seen behind it.
bool JapaneseValueRecognizer::ReadMinutesWithoutUnit(std::u16string& minutes, std::u16string_view text,
                                                     std::size_t& position, std::size_t end) const
{
    if (position < end && text[position] == u'半') {
        minutes = u"30";
        ++position;
        return true;
    }
    return !isDuration(text, position, u"時");
}

std::size_t JapaneseValueRecognizer::MatchWeekday(int& weekday, std::u16string_view text, std::size_t start,
                                                  std::size_t limit, std::size_t* charsBefore) const
{
    ValueRecognizer::MatchWeekday(weekday, text, start, limit, charsBefore);
    const std::size_t range = ClippedLength(text, start, limit);
    if (range == 0)
        return 0;
    // Each symbol is one UTF-16 unit and both strings begin with Sunday, so the index is the day:
    // ㈪ is at 1 and gives 8, a short form.
    for (std::u16string_view symbols : {u"㈰㈪㈫㈬㈭㈮㈯", u"㊐㊊㊋㊌㊍㊎㊏"}) {
        if (const std::size_t day = symbols.find(text[start]); day != NoLimit) {
            weekday = static_cast<int>(day) + DaysInWeek;
            return 1;
        }
    }
    if (const std::size_t length = matchDayName(weekday, text.substr(start, range)))
        return length;

    // From here on the range holds no complete name, and a day character counts only for what
    // stands around it, since 日 or 月 alone can mean much else.
    const std::size_t day = dayCharacters.find(text[start]);
    if (day == NoLimit)
        return 0;
    // The range ends between 月 and 曜. Only the day is matched, but it is the full name, so
    // DaysInWeek is not added.
    if (range == 1 && SpaceThenWordAfter(text, start, 1, u"曜")) {
        weekday = static_cast<int>(day);
        return 1;
    }
    // The match below may begin before `start`. Without `charsBefore` the caller could not learn
    // that, so a longer range is refused.
    if (range > 1 && !charsBefore)
        return 0;
    for (const auto& [open, close] : {std::pair(u"(", u")"), std::pair(u"（", u"）")}) {
        if (!EnclosedBy(text, start, 1, open, close))
            continue;
        weekday = static_cast<int>(day) + DaysInWeek;
        // A range of one character gets just the day, and the brackets stay outside the match.
        // This return also keeps the write to `charsBefore` below away from a null pointer.
        if (range == 1)
            return 1;
        *charsBefore = SpaceThenWordBefore(text, start, open);
        // With `start` at 月 in (月) the result is 2, for the day and the closing bracket, and
        // `charsBefore` is 1 for the opening one.
        return 1 + SpaceThenWordAfter(text, start, 1, close);
    }
    return 0;
}

} // namespace mvtm
