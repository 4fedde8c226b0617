/*
 * Pairs lower-case English words with numbers in constant tables and finds a word in them by
 * linear search. The arrays stay private to this translation unit and are reached through spans,
 * which carry the length along, so one LookUp serves all of them. For months and weekdays the
 * number also tells how the word was written: short forms are shifted by a fixed amount that a
 * reader has to take off again.
 */
#include "engine/values/english_words.h"

#include <algorithm>

namespace mvtm {

namespace {

// clang-format off
constexpr WordValue cardinals[] = {
    {u"zero", 0}, {u"one", 1}, {u"two", 2}, {u"three", 3}, {u"four", 4}, {u"five", 5}, {u"six", 6},
    {u"seven", 7}, {u"eight", 8}, {u"nine", 9}, {u"ten", 10}, {u"eleven", 11}, {u"twelve", 12},
    {u"thirteen", 13}, {u"fourteen", 14}, {u"fifteen", 15}, {u"sixteen", 16}, {u"seventeen", 17},
    {u"eighteen", 18}, {u"nineteen", 19}, {u"twenty", 20}, {u"thirty", 30}, {u"forty", 40}, {u"fifty", 50},
    {u"sixty", 60}, {u"seventy", 70}, {u"eighty", 80}, {u"ninety", 90},
};
// Same values as the cardinals: «twelfth» and «twelve» both give 12. What makes a number ordinal
// is the table where the word was found, not the value.
constexpr WordValue ordinals[] = {
    {u"zeroth", 0}, {u"first", 1}, {u"second", 2}, {u"third", 3}, {u"fourth", 4}, {u"fifth", 5}, {u"sixth", 6},
    {u"seventh", 7}, {u"eighth", 8}, {u"ninth", 9}, {u"tenth", 10}, {u"eleventh", 11}, {u"twelfth", 12},
    {u"thirteenth", 13}, {u"fourteenth", 14}, {u"fifteenth", 15}, {u"sixteenth", 16}, {u"seventeenth", 17},
    {u"eighteenth", 18}, {u"nineteenth", 19}, {u"twentieth", 20}, {u"thirtieth", 30}, {u"fortieth", 40},
    {u"fiftieth", 50}, {u"sixtieth", 60}, {u"seventieth", 70}, {u"eightieth", 80}, {u"ninetieth", 90},
};
constexpr WordValue scales[] = {
    {u"hundred", 100}, {u"thousand", 1'000}, {u"million", 1'000'000}, {u"billion", 1'000'000'000},
    {u"trillion", 1'000'000'000'000},
};
// The value is a multiplier. From the trillion on it no longer fits into 32 bits, so keep the
// arithmetic on it in 64 bits.
constexpr WordValue ordinalScales[] = {
    {u"hundredth", 100}, {u"thousandth", 1'000}, {u"millionth", 1'000'000}, {u"billionth", 1'000'000'000},
    {u"trillionth", 1'000'000'000'000},
};
// «sept» gives 109: 109 % AbbreviatedMonth is the month 9, and a value above 100 tells that it was
// abbreviated. «may» is as short as its abbreviation and stands here once, as a full name.
constexpr WordValue months[] = {
    {u"january", 1}, {u"february", 2}, {u"march", 3}, {u"april", 4}, {u"may", 5}, {u"june", 6}, {u"july", 7},
    {u"august", 8}, {u"september", 9}, {u"october", 10}, {u"november", 11}, {u"december", 12},
    {u"jan", 101}, {u"feb", 102}, {u"mar", 103}, {u"apr", 104}, {u"jun", 106}, {u"jul", 107}, {u"aug", 108},
    {u"sep", 109}, {u"sept", 109}, {u"oct", 110}, {u"nov", 111}, {u"dec", 112},
};
// Plurals share the value of the singular. «tues» gives 9, and 9 % DaysInWeek is 2, the same day
// as «tuesday».
constexpr WordValue weekdays[] = {
    {u"sunday", 0}, {u"monday", 1}, {u"tuesday", 2}, {u"wednesday", 3}, {u"thursday", 4}, {u"friday", 5},
    {u"saturday", 6},
    {u"sundays", 0}, {u"mondays", 1}, {u"tuesdays", 2}, {u"wednesdays", 3}, {u"thursdays", 4}, {u"fridays", 5},
    {u"saturdays", 6},
    {u"sun", 7}, {u"mon", 8}, {u"tues", 9}, {u"tue", 9}, {u"wed", 10}, {u"thurs", 11}, {u"thur", 11},
    {u"thu", 11}, {u"thr", 11}, {u"fri", 12}, {u"sat", 13},
};
// clang-format on

} // namespace

// constinit makes the spans ready before any dynamic initialisation, so static objects of other
// translation units can use them while they are constructed.
constinit const std::span<const WordValue> CardinalWords = cardinals;
constinit const std::span<const WordValue> OrdinalWords = ordinals;
constinit const std::span<const WordValue> ScaleWords = scales;
constinit const std::span<const WordValue> OrdinalScaleWords = ordinalScales;
constinit const std::span<const WordValue> MonthNames = months;
constinit const std::span<const WordValue> WeekdayNames = weekdays;

// Compares the whole word exactly: the caller lower-cases it and cuts it out of the text first.
// «May» or «may.» is not found.
std::optional<std::int64_t> LookUp(std::span<const WordValue> table, std::u16string_view word)
{
    const auto found = std::ranges::find(table, word, &WordValue::word);
    // 0 is a real result, for «zero» and «sunday», so a caller must test whether there is a value
    // and not whether it differs from 0.
    return found == table.end() ? std::nullopt : std::optional(found->value);
}

} // namespace mvtm
