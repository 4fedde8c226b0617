#include "platform/system/time.h"

#include <algorithm>
#include <ctime>
#include <tuple>

namespace platform {

namespace {

struct Era
{
    int year, month, day; // its first day
    std::string_view japanese, english;
};

// The latest first.
constexpr Era eras[] = {{2019, 5, 1, "令和", "Reiwa"},
                        {1989, 1, 8, "平成", "Heisei"},
                        {1926, 12, 25, "昭和", "Showa"},
                        {1912, 7, 30, "大正", "Taisho"},
                        {1868, 1, 25, "明治", "Meiji"}};

const Era* eraOf(const LocalTime& time)
{
    const auto began = [&](const Era& era) {
        return std::tie(era.year, era.month, era.day) <= std::tie(time.year, time.month, time.day);
    };
    const Era* era = std::find_if(std::begin(eras), std::end(eras), began);
    return era == std::end(eras) ? nullptr : era;
}

constexpr std::string_view japaneseDays[] = {"日", "月", "火", "水", "木", "金", "土"};
constexpr std::string_view englishDays[] = {"Sunday",   "Monday", "Tuesday", "Wednesday",
                                            "Thursday", "Friday", "Saturday"};
constexpr std::string_view englishMonths[] = {"January",   "February", "March",    "April",
                                              "May",       "June",     "July",     "August",
                                              "September", "October",  "November", "December"};
constexpr std::size_t ShortName = 3;

std::string twoDigits(int number)
{
    return {static_cast<char>('0' + number / 10 % 10), static_cast<char>('0' + number % 10)};
}

std::string number(int value, std::size_t width)
{
    return width == 1 ? std::to_string(value) : twoDigits(value);
}

std::string dayName(int weekday, bool isShort, bool english)
{
    if (english)
        return std::string(englishDays[weekday].substr(0, isShort ? ShortName : std::string_view::npos));
    return std::string(japaneseDays[weekday]) + (isShort ? "" : "曜日");
}

std::string monthName(int month, bool isShort, bool english)
{
    if (english)
        return std::string(englishMonths[month - 1].substr(0, isShort ? ShortName : std::string_view::npos));
    return std::to_string(month) + "月";
}

std::string halfOfDay(int hour, bool isShort, bool english)
{
    if (english)
        return std::string(hour < 12 ? "AM" : "PM").substr(0, isShort ? 1 : 2);
    return hour < 12 ? "午前" : "午後";
}

struct Picture
{
    const LocalTime& time;
    const Era* era; // only when the picture names it
    bool english;

    std::string year(std::size_t width) const
    {
        if (width > 2)
            return std::to_string(time.year);
        return era ? number(time.year - era->year + 1, width) : number(time.year % 100, width);
    }

    // `width` times the same letter.
    std::string field(char letter, std::size_t width) const
    {
        switch (letter) {
        case 'd':
            return width > 2 ? dayName(time.weekday, width == 3, english) : number(time.day, width);
        case 'M':
            return width > 2 ? monthName(time.month, width == 3, english) : number(time.month, width);
        case 'y':
            return year(width);
        case 'g':
            return era ? std::string(english ? era->english : era->japanese) : "";
        case 'H':
            return number(time.hour, width);
        case 'h':
            return number((time.hour + 11) % 12 + 1, width);
        case 'm':
            return number(time.minute, width);
        case 's':
            return number(time.second, width);
        case 't':
            return halfOfDay(time.hour, width == 1, english);
        default:
            return std::string(width, letter);
        }
    }
};

// The text that begins behind the quotation mark at `position`, which moves behind the closing one.
std::string takeQuoted(std::string_view picture, std::size_t& position)
{
    std::string text;
    while (++position < picture.size()) {
        if (picture[position] == '\'' && (++position == picture.size() || picture[position] != '\''))
            break;
        text += picture[position];
    }
    return text;
}

bool namesEra(std::string_view picture)
{
    bool quoted = false;
    for (const char c : picture) {
        quoted ^= c == '\'';
        if (c == 'g' && !quoted)
            return true;
    }
    return false;
}

} // namespace

std::int64_t currentTime()
{
    return std::time(nullptr);
}

LocalTime localTime(std::int64_t seconds)
{
    const std::time_t time = seconds;
    std::tm local{};
    localtime_r(&time, &local);
    return {local.tm_year + 1900, local.tm_mon + 1, local.tm_mday, local.tm_hour,
            local.tm_min,         local.tm_sec,     local.tm_wday};
}

std::optional<std::int64_t> fromLocalTime(const LocalTime& time)
{
    std::tm local{};
    local.tm_year = time.year - 1900;
    local.tm_mon = time.month - 1;
    local.tm_mday = time.day;
    local.tm_hour = time.hour;
    local.tm_min = time.minute;
    local.tm_sec = time.second;
    local.tm_isdst = -1;
    const std::int64_t seconds = std::mktime(&local);
    // What did not exist has been rolled over to something else.
    LocalTime found = localTime(seconds);
    found.weekday = time.weekday;
    return found == time ? std::optional(seconds) : std::nullopt;
}

std::string formatDateTime(const LocalTime& time, std::string_view picture, bool english)
{
    const Picture fields{time, namesEra(picture) ? eraOf(time) : nullptr, english};
    std::string text;
    for (std::size_t i = 0; i < picture.size();) {
        if (picture[i] == '\'') {
            text += takeQuoted(picture, i);
            continue;
        }
        const std::size_t end = std::min(picture.find_first_not_of(picture[i], i), picture.size());
        text += fields.field(picture[i], end - i);
        i = end;
    }
    return text;
}

} // namespace platform
