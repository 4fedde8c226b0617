/*
 * Supplies the Japanese units and separators to the East Asian generator and writes weekdays
 * itself. A weekday from 0 to 6 is written as a full name and one from 7 to 13 in brackets; beside
 * a date or time it is moved to the bracketed range before the base class formats the whole.
 */
#include "engine/values/east_asian_value_generator.h"

namespace mvtm {

namespace {

// 6 gives 土曜日 and 13 gives (土). A negative number would index before the string, so callers check
// the range first.
std::u16string dayName(int weekday)
{
    const char16_t day = u"日月火水木金土"[weekday % DaysInWeek];
    return weekday < DaysInWeek ? std::u16string{day, u'曜', u'日'} : std::u16string{u'(', day, u')'};
}

} // namespace

const JapaneseValueGenerator& JapaneseValueGenerator::GetInstance()
{
    static const JapaneseValueGenerator generator;
    return generator;
}

JapaneseValueGenerator::JapaneseValueGenerator()
    : EastAsianValueGenerator({.tenThousand = u"万",
                               .hundredMillion = u"億",
                               .isChinese = false,
                               .date = {u"/", u"/-.", {u"年", u"月", u"日"}, {u"年", u"月", u"日"}},
                               .time = {u":", u":：", {u"時", u"分", u"秒"}, {u"時", u"分", u"秒"}}})
{}

// Beside a date or time the weekday stands in brackets: 2008/5/3(土)9:30.
std::u16string JapaneseValueGenerator::FormatDateTime(const RecognizedValue& value, int index,
                                                      const AnalyzedSegment& segment) const
{
    RecognizedValue bracketed = value;
    // 6 and 13 both become 13. NoWeekday has to be left out: -1 % 7 + 7 is 6, which would turn a
    // missing weekday into a Saturday.
    if (const int weekday = value.GetWeekday(); weekday != NoWeekday)
        bracketed.SetDateTime(value.GetDate(), value.GetTime(), weekday % DaysInWeek + DaysInWeek);
    return EastAsianValueGenerator::FormatDateTime(bracketed, index, segment);
}

std::u16string JapaneseValueGenerator::FormatWeekday(const RecognizedValue& value) const
{
    const int weekday = value.GetWeekday();
    // The empty text for NoWeekday makes Generate leave the variable as it is.
    return weekday >= 0 && weekday < 2 * DaysInWeek ? dayName(weekday) : std::u16string();
}

TextList JapaneseValueGenerator::WeekdayVariants(int weekday) const
{
    if (weekday < 0 || weekday >= 2 * DaysInWeek)
        return {};
    // The way it was written comes first, then the other one, then the name without 日: 2 gives
    // 火曜日, (火), 火曜 and 9 gives (火), 火曜日, 火曜.
    const std::u16string name = dayName(weekday % DaysInWeek);
    return {dayName(weekday), dayName((weekday + DaysInWeek) % (2 * DaysInWeek)),
            name.substr(0, name.size() - 1)};
}

} // namespace mvtm
