/*
 * Recognizes Chinese weekdays and the minutes that follow an hour without their unit, leaving
 * other matching to EastAsianValueRecognizer. One shared instance reads simplified and traditional
 * script alike, so its tables mix both. Matchers report a length in characters, with 0 for no
 * match, while ReadMinutesWithoutUnit moves the position it is given.
 */
#include "engine/values/east_asian_value_recognizer.h"

namespace mvtm {

namespace {

// 礼拜 and 禮拜 stand before their own ending 拜, so that the search backwards tries the longer word
// first.
constexpr std::u16string_view weekPrefixes[] = {u"星期", u"周", u"週", u"礼拜", u"禮拜", u"拜"};

constexpr NumeralRules numerals{.tenThousands = u"万萬",
                                .hundredMillions = u"亿億",
                                .counts = u"两兩",
                                .decimalMarks = u".．・",
                                .isChinese = true};

int weekdayOf(char16_t c)
{
    if (c == u'天')
        return 0;
    const std::size_t day = std::u16string_view(u"日一二三四五六").find(c);
    return day == NoLimit ? NoWeekday : static_cast<int>(day);
}

} // namespace

ChineseValueRecognizer::ChineseValueRecognizer()
    : EastAsianValueRecognizer(numerals, {u"日号號", u"点點时時"})
{}

const ChineseValueRecognizer& ChineseValueRecognizer::GetInstance()
{
    static const ChineseValueRecognizer recognizer;
    return recognizer;
}

bool ChineseValueRecognizer::ReadMinutesWithoutUnit(std::u16string& minutes, std::u16string_view text,
                                                    std::size_t& position, std::size_t end) const
{
    constexpr std::pair<std::u16string_view, std::u16string_view> words[] = {
        {u"半", u"30"},   {u"一刻", u"15"}, {u"1刻", u"15"}, {u"１刻", u"15"},
        {u"三刻", u"45"}, {u"3刻", u"45"},  {u"３刻", u"45"}};
    // Also keeps the unsigned end - position below from wrapping. Every path returns true; only a
    // moved position shows that minutes were read.
    if (position >= end)
        return true;
    const auto rest = text.substr(position, end - position);
    for (const auto& [word, value] : words) {
        if (rest.starts_with(word)) {
            minutes = value;
            position += word.size();
            return true;
        }
    }
    // 三点十五 is a quarter past three, 三点十五秒 is not.
    std::u16string number;
    // Exactly two digits are required, so 三点五 leaves minutes unchanged. The check for 秒 looks at
    // the whole text, even past end.
    const std::size_t length = MatchSpelledNumber(number, text, position, end - position);
    if (length > 0 && number.size() == 2 && CountDigits(number) == 2 &&
        !text.substr(position + length).starts_with(u"秒")) {
        minutes = number;
        position += length;
    }
    return true;
}

std::size_t ChineseValueRecognizer::MatchWeekday(int& weekday, std::u16string_view text, std::size_t start,
                                                 std::size_t limit, std::size_t* charsBefore) const
{
    ValueRecognizer::MatchWeekday(weekday, text, start, limit, charsBefore);
    // substr throws if its start lies beyond the text, hence the min.
    const auto range = text.substr(std::min(start, text.size()), limit);
    if (range.empty())
        return 0;
    // The match may start at the day itself: in 星期三, starting at 三, the prefix is found backwards
    // and the length is 1. Without a prefix the character is no weekday, and as no prefix begins
    // with a day character, the forward search can be skipped.
    if (const int day = weekdayOf(range[0]); day != NoWeekday) {
        for (std::u16string_view prefix : weekPrefixes) {
            if (const std::size_t before = SpaceThenWordBefore(text, start, prefix)) {
                weekday = day;
                if (charsBefore)
                    *charsBefore = before;
                return 1;
            }
        }
        return 0;
    }
    for (std::u16string_view prefix : weekPrefixes) {
        // The size test leaves room for the day within limit. 星期三 gives 3 characters; 周末 gives 0,
        // as 末 is no day.
        if (range.size() > prefix.size() && range.starts_with(prefix)) {
            weekday = weekdayOf(range[prefix.size()]);
            return weekday == NoWeekday ? 0 : prefix.size() + 1;
        }
    }
    return 0;
}

} // namespace mvtm
