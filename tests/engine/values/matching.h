// Tables of texts and what a matcher of a recogniser reads at a place in them.
#pragma once

#include "engine/values/value_recognizer.h"

#include <gmock/gmock.h>

#include <vector>

namespace mvtm {

// One row of a matcher table. The limit is a number of characters counted from start, not an end
// position.
struct MatchCase
{
    std::u16string text;
    std::u16string value;   // empty: no match expected
    std::size_t length = 0; // 0 with a value: the whole text
    std::size_t start = 0;
    std::size_t limit = NoLimit;
};

using TextMatcher = std::size_t (ValueRecognizer::*)(std::u16string&, std::u16string_view, std::size_t,
                                                     std::size_t) const;

inline void expectMatches(const ValueRecognizer& recognizer, TextMatcher matcher,
                          const std::vector<MatchCase>& cases)
{
    for (const MatchCase& expected : cases) {
        std::u16string value;
        const std::size_t length =
            (recognizer.*matcher)(value, expected.text, expected.start, expected.limit);
        // A row that starts inside the text must state its length, because the default is the size
        // of the whole text and not of the rest after start.
        const std::size_t wanted =
            expected.value.empty() || expected.length ? expected.length : expected.text.size();
        EXPECT_EQ(value, expected.value) << testing::PrintToString(expected.text);
        EXPECT_EQ(length, wanted) << testing::PrintToString(expected.text);
    }
}

// One row of a weekday table; weekday -1 with length 0 expects no match. charsBefore counts
// characters ahead of start that belong to the name, such as an opening bracket.
struct WeekdayCase
{
    std::u16string text;
    int weekday;
    std::size_t length;
    std::size_t start = 0;
    std::size_t limit = NoLimit;
    std::size_t charsBefore = 0;
};

inline void expectWeekdays(const ValueRecognizer& recognizer, const std::vector<WeekdayCase>& cases)
{
    for (const WeekdayCase& expected : cases) {
        // 99 is no result a row expects, so the comparison fails unless the matcher sets both
        // outputs, even when it finds nothing.
        int weekday = 99;
        std::size_t charsBefore = 99;
        EXPECT_EQ(
            recognizer.MatchWeekday(weekday, expected.text, expected.start, expected.limit, &charsBefore),
            expected.length)
            << testing::PrintToString(expected.text);
        EXPECT_EQ(weekday, expected.weekday) << testing::PrintToString(expected.text);
        EXPECT_EQ(charsBefore, expected.charsBefore) << testing::PrintToString(expected.text);
    }
}

} // namespace mvtm
