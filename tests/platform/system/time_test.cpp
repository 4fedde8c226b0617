/*
 * Checks the conversion between local time and seconds since 1970, and the writing of dates by
 * pictures such as "yyyy/MM/dd". The conversion depends on the zone of the process, so its test
 * sets one first. The formatter is given the fields of a LocalTime directly, so its tests set no
 * zone.
 */
#include "platform/system/time.h"

#include <gmock/gmock.h>

#include <cstdlib>
#include <ctime>

using namespace platform;

namespace {

void setZone(const char* zone)
{
    setenv("TZ", zone, 1);
    // Makes the C library read the changed variable.
    tzset();
}

TEST(LocalTime, AcceptsOnlyWhatExists)
{
    // One hour ahead of UTC, and two from the last Sunday in March at 2:00 to the last Sunday in
    // October at 3:00.
    setZone("CET-1CEST,M3.5.0,M10.5.0/3");
    // On 26 March 2023 the clock goes from 2:00 to 3:00, so 2:30 does not exist and 3:30 does.
    // 0:59:59 on 1 January 1970 is -1 second here, which must not be mistaken for the C library's
    // sign of failure.
    const struct
    {
        LocalTime time;
        bool exists;
    } cases[] = {{{2024, 2, 29, 0, 0, 0}, true},    {{2023, 2, 29, 0, 0, 0}, false},
                 {{2023, 4, 31, 0, 0, 0}, false},   {{2023, 0, 1, 0, 0, 0}, false},
                 {{2023, 13, 1, 0, 0, 0}, false},   {{2023, 1, 0, 0, 0, 0}, false},
                 {{2023, 1, 1, 24, 0, 0}, false},   {{2023, 1, 1, 23, 60, 0}, false},
                 {{2023, 1, 1, 23, 59, 60}, false}, {{2023, 1, 1, -1, 0, 0}, false},
                 {{2023, 3, 26, 2, 30, 0}, false}, // summer time leaves it out
                 {{2023, 3, 26, 3, 30, 0}, true},   {{1969, 12, 31, 23, 59, 59}, true},
                 {{1970, 1, 1, 0, 59, 59}, true},   {{9999, 12, 31, 23, 59, 59}, true}};
    for (const auto& c : cases) {
        const auto seconds = fromLocalTime(c.time);
        ASSERT_EQ(seconds.has_value(), c.exists) << formatDateTime(c.time, "yyyy-M-d H:m:s");
        if (!seconds)
            continue;
        const LocalTime back = localTime(*seconds);
        // Compares down to the second but leaves out the weekday, which the cases do not fill in.
        EXPECT_EQ(formatDateTime(back, "yyyyMMddHHmmss"), formatDateTime(c.time, "yyyyMMddHHmmss"));
    }
    setZone("UTC");
    EXPECT_EQ(fromLocalTime({2000, 1, 1, 0, 0, 0}), 946684800);
    // Saturday, counted from Sunday as 0.
    EXPECT_EQ(localTime(946684800).weekday, 6);
}

TEST(FormatDateTime, FillsPictures)
{
    // The seventh field is the weekday: Tuesday and Friday.
    const LocalTime evening{2024, 3, 5, 18, 7, 9, 2}, midnight{1999, 12, 31, 0, 0, 0, 5};
    // Hours with h run from 12 through 11, so 18 gives 06 and midnight 12. Two quotes inside
    // quoted text give one, and a quote left open runs to the end. A y after gg counts the years
    // of the era: 2024 is the sixth of Reiwa.
    const struct
    {
        LocalTime time;
        const char *picture, *japanese, *english;
    } cases[] = {{evening, "yyyy/MM/dd", "2024/03/05", "2024/03/05"},
                 {evening, "y-yy-M-d", "24-24-3-5", "24-24-3-5"},
                 {evening, "ddd dddd MMM MMMM", "火 火曜日 3月 3月", "Tue Tuesday Mar March"},
                 {evening, "tth'時'm'分' t", "午後6時7分 午後", "PM6時7分 P"},
                 {evening, "HH:mm:ss H:m:s hh", "18:07:09 18:7:9 06", "18:07:09 18:7:9 06"},
                 {midnight, "tth H", "午前12 0", "AM12 0"},
                 {evening, "'d''g'yy'", "d'g24", "d'g24"},
                 {evening, "'open d", "open d", "open d"},
                 {evening, "yyyy年(ggy年)", "2024年(令和6年)", "2024年(Reiwa6年)"}};
    for (const auto& c : cases) {
        EXPECT_EQ(formatDateTime(c.time, c.picture), c.japanese) << c.picture;
        EXPECT_EQ(formatDateTime(c.time, c.picture, true), c.english) << c.picture;
    }
}

TEST(FormatDateTime, KnowsTheFirstDayOfEveryEra)
{
    // Takes the first day of an era and the day before it, as with 30 April 2019, still Heisei 31.
    // Before the first era gg gives nothing and yy falls back to the common year: 1867 gives 67.
    const struct
    {
        int year, month, day;
        const char* text;
    } cases[] = {{2026, 1, 1, "令和08年"},   {2019, 5, 1, "令和01年"},  {2019, 4, 30, "平成31年"},
                 {1989, 1, 8, "平成01年"},   {1989, 1, 7, "昭和64年"},  {1926, 12, 25, "昭和01年"},
                 {1926, 12, 24, "大正15年"}, {1912, 7, 30, "大正01年"}, {1912, 7, 29, "明治45年"},
                 {1868, 1, 25, "明治01年"},  {1867, 1, 1, "67年"}};
    for (const auto& c : cases)
        EXPECT_EQ(formatDateTime({c.year, c.month, c.day}, "ggyy'年'"), c.text);
}

} // namespace
