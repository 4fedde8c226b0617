/*
 * Checks how the English recognizer reads dates, times, weekdays and numbers from figures and
 * words. Most tests pass tables to the helpers of matching.h, which compare the value and the
 * length of the match. The ordinal and range tests call the recognizer directly, because they need
 * the ordinal flag or a generated text. Many rows end a match early, so that the length shows
 * which trailing words or punctuation stay outside.
 */
#include "engine/values/english_value_recognizer.h"

#include "tests/engine/values/matching.h"

using namespace mvtm;

static const auto& recognizer = EnglishValueRecognizer::GetInstance();

TEST(EnglishValueRecognizer, readsDates)
{
    // A number counts as a day or year only next to a month, and that month may lie outside the
    // range: from position 9 of "January, 2010" the match is the year 2010//, and with limit 2 the
    // 15 of "15 January" is //15. Alone, 2010 and "the 15th" are refused. A day that does not fit
    // is left out, so "January 32" gives the month and length 7. Without a hyphen "twenty first"
    // is read only as far as twenty.
    expectMatches(recognizer, &ValueRecognizer::MatchDate,
                  {{u"January 15, 2010", u"2010/1/15"},
                   {u"15 January 2010", u"2010/1/15"},
                   {u"Jan. 15, 2010", u"2010/1/15"},
                   {u"January 15th, 2010", u"2010/1/15"},
                   {u"ｓｅｐｔ. ９", u"/9/9"},
                   {u"January 2010", u"2010/1/"},
                   {u"January 15,", u"/1/15", 10},
                   {u"January 32", u"/1/", 7},
                   {u"May I", u"/5/", 3},
                   {u"May.", u"/5/", 3},
                   {u"march the 3rd", u"/3/", 5},
                   {u"January twenty-first", u"/1/21"},
                   {u"January twenty first", u"/1/20", 14},
                   {u"15 2010", u""},
                   {u"2010", u""},
                   {u"January, 2010", u"2010//", 4, 9},
                   {u"March the 15th", u"//15", 4, 10},
                   {u"the 15th", u""},
                   {u"the 15th", u"", 0, 4},
                   {u"15 January", u"//15", 2, 0, 2},
                   {u"1.5 January", u""},
                   {u"2010/1/15", u"2010/1/15"},
                   {u"January", u"", 0, 0, 0},
                   {u"January", u"", 0, 7}});
}

TEST(EnglishValueRecognizer, readsTimes)
{
    // The words pm and o'clock make the number a time but stay out of both value and length:
    // "seven pm" gives 7:: and length 5, not hour 19. The hour must therefore suit a twelve-hour
    // clock, which rules out 13 pm and 0 am.
    expectMatches(recognizer, &ValueRecognizer::MatchTime,
                  {{u"seven pm", u"7::", 5},
                   {u"7 p.m.", u"7::", 1},
                   {u"twelve o'clock", u"12::", 6},
                   {u"7th pm", u"7::", 3},
                   {u"7:30 pm", u"7:30:", 4},
                   {u"13 pm", u""},
                   {u"0 am", u""},
                   {u"1.5 pm", u""},
                   {u"seven", u""}});
}

TEST(EnglishValueRecognizer, readsWeekdays)
{
    // Abbreviations add 7 to the day, so Thurs is 4 + 7 = 11. The full stop belongs to the match
    // unless the limit cuts it off. The name must begin exactly at the start and end at a word
    // boundary, which an apostrophe provides but a further letter does not.
    expectWeekdays(recognizer, {{u"Sunday", 0, 6},
                                {u"Sun.", 7, 4},
                                {u"Sun.", 7, 3, 0, 3},
                                {u"Thurs", 11, 5},
                                {u"thursday's", 4, 8},
                                {u"SATURDAY", 6, 8},
                                {u" Monday", -1, 0},
                                {u"Sundayx", -1, 0}});
}

TEST(EnglishValueRecognizer, readsNumbersInWords)
{
    // A scale word multiplies the group before it: "two hundred and five thousand" is (200 + 5) ×
    // 1,000 = 205,000. It needs a number or "a" in front, and a second thousand is left out,
    // giving length 12. A dangling "and" is not taken either. Figures may lead, as in "3 million",
    // but do not continue a number in words, so "twenty 5" stops at 20.
    expectMatches(recognizer, &ValueRecognizer::MatchSpelledNumber,
                  {{u"one hundred and twenty-three", u"123"},
                   {u"one hundred twenty three thousand", u"123,000"},
                   {u"one million two hundred thousand and five", u"1,200,005"},
                   {u"one hundred, twenty", u"120"},
                   {u"two hundred and five thousand", u"205,000"},
                   {u"ninety-nine hundred trillion", u"9,900,000,000,000,000"},
                   {u"zero", u"0"},
                   {u"A Thousand", u"1,000"},
                   {u"a", u""},
                   {u"a dog", u""},
                   {u"hundred thousand", u""},
                   {u"twenty zero", u"20", 6},
                   {u"twenty-zero", u"20"},
                   {u"five-one", u""},
                   {u"twenty-one-two", u""},
                   {u"five thousand and", u"5,000", 13},
                   {u"one, two", u"1", 3},
                   {u"one thousand thousand", u"1,000", 12},
                   {u"5st", u"5", 1},
                   {u"3 million", u"3,000,000"},
                   {u"1.5 billion", u"1,500,000,000"},
                   {u"0.5 million", u"500,000"},
                   {u"-0.5 hundred", u"-50"},
                   {u"0 million", u"0"},
                   {u"3 hundred thousand", u"300,000"},
                   {u"1,000", u"1,000"},
                   {u"3 hundred and 5", u"300", 9},
                   {u"twenty 5", u"20", 6},
                   {u"  five", u"5"},
                   {u"five", u"", 0, 0, 0},
                   {u"  ", u""}});
}

TEST(EnglishValueRecognizer, tellsOrdinals)
{
    const std::pair<std::u16string, std::u16string> ordinals[] = {
        {u"zeroth", u"0"},
        {u"twenty first", u"21"},
        {u"Twenty-First", u"21"},
        {u"ninety ninth", u"99"},
        {u"one hundred and first", u"101"},
        {u"one hundred thousandth", u"100,000"},
        {u"a thousandth", u"1,000"},
        {u"twelve hundredth", u"1,200"},
        {u"21 st", u"21"},
        {u"11th", u"11"},
        {u"2 hundredth", u"200"},
    };
    for (const auto& [text, expected] : ordinals) {
        std::u16string number;
        // Starts as false, so that the true expected below has to come from the matcher.
        bool isOrdinal = false;
        // The ordinal ending counts towards the length, even after a space as in "21 st".
        EXPECT_EQ(recognizer.MatchNumberWords(number, isOrdinal, text, 0, NoLimit), text.size());
        EXPECT_EQ(number, expected);
        EXPECT_TRUE(isOrdinal) << testing::PrintToString(text);
    }
}

TEST(EnglishValueRecognizer, refusesNumbersBeyondItsRange)
{
    std::u16string text, number;
    for (int i = 0; i < 12; ++i)
        text += u"one hundred "; // each multiplies all before it
    // Twelve hundreds multiplied together reach at least 10 to the power 24. The result must be
    // length 0, not a wrapped value or a shorter match of the first few words.
    EXPECT_EQ(recognizer.MatchSpelledNumber(number, text, 0, NoLimit), 0u);
}
