// Calendar time: local date and time, strict checks, and the date and time pictures of headers and footers.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace platform {

struct LocalTime {
    int year = 1970, month = 1, day = 1, hour = 0, minute = 0, second = 0;
    int weekday = 4; // 0 is Sunday
    bool operator==(const LocalTime&) const = default;
};

std::int64_t currentTime();                     // seconds since 1970-01-01 UTC
LocalTime localTime(std::int64_t seconds);
// None for a date or time that does not exist (30 February, hour 24): nothing rolls over.
std::optional<std::int64_t> fromLocalTime(const LocalTime&);

// Fills a picture: d dd ddd dddd, M MM MMM MMMM, y yy yyyy, g gg (Japanese era, yy then counts its years),
// H HH h hh, m mm, s ss, t tt, quoted text as it stands. Names are Japanese unless `english`. Result: UTF-8.
std::string formatDateTime(const LocalTime&, std::string_view picture, bool english = false);

} // namespace platform
