// Calendar time: local date and time, strict checks, and the date and time pictures of headers and footers.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace platform {

struct LocalTime
{
    int year = 1970, month = 1, day = 1, hour = 0, minute = 0, second = 0;
    int weekday = 4; // 0 is Sunday
    bool operator==(const LocalTime&) const = default;
};

std::int64_t currentTime(); // seconds since 1970-01-01 UTC
LocalTime localTime(std::int64_t seconds);
// None for a date or time that does not exist (30 February, hour 24, the hour that summer time leaves out):
// nothing rolls over. The weekday is not looked at.
std::optional<std::int64_t> fromLocalTime(const LocalTime&);

// Fills a date and time picture. Result: UTF-8, with Japanese names unless `english`.
//   d dd day, ddd dddd its name · M MM month, MMM MMMM its name · y yy yyyy year · g gg Japanese era: y and
//   yy then count its years · H HH h hh hours of 24 and 12 · m mm minutes · s ss seconds · t tt morning or
//   afternoon 'text' as it stands, with '' for a quotation mark; so does every other character
std::string formatDateTime(const LocalTime&, std::string_view picture, bool english = false);

} // namespace platform
