// The English words for numbers, months and weekdays that the recogniser reads. Keys are lower-case.
#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string_view>

namespace mvtm {

struct WordValue
{
    std::u16string_view word;
    std::int64_t value;
};

extern const std::span<const WordValue> CardinalWords, OrdinalWords; // 0 to 20 and the tens
extern const std::span<const WordValue> ScaleWords, OrdinalScaleWords;

inline constexpr int AbbreviatedMonth = 100; // added to the month of an abbreviation
extern const std::span<const WordValue> MonthNames;
extern const std::span<const WordValue> WeekdayNames; // abbreviations have DaysInWeek added

std::optional<std::int64_t> LookUp(std::span<const WordValue> table, std::u16string_view word);

} // namespace mvtm
