/*
 * Checks the English text produced from recognised values. Generate puts one form in place of the
 * $ of a short text and may choose it by the characters around it, while ListForms returns the
 * alternative spellings in a fixed order. The helpers numberValue and calendarValue build the
 * values, and written and joinedForms turn the results into single strings to compare.
 * NumberToWords and AdjustInitialCase are called directly, the latter changing its text in place.
 */
#include "engine/values/english_value_generator.h"

#include "tests/engine/values/forms.h"

using namespace mvtm;

static const auto& generator = EnglishValueGenerator::GetInstance();

TEST(EnglishValueGenerator, writesSpelledNumbers)
{
    // Small whole numbers become words, with leading zeros dropped, so 05 is five; 99 is still
    // spelled out but 300 is not. Exact millions and above shorten to a figure and a scale word,
    // provided the number was written with commas: 1,000,000 becomes 1 million, while 1000000 and
    // 1,000,001 stay as they are. The scale words end at trillion, so 1,000,000,000,000,000 is
    // copied.
    const std::pair<std::u16string, std::u16string> cases[] = {
        {u"7", u"seven"},
        {u"99", u"ninety-nine"},
        {u"05", u"five"},
        {u"00", u"zero"},
        {u"-5", u"-5"},
        {u"2.5", u"2.5"},
        {u"300", u"300"},
        {u"100,000", u"100,000"},
        {u"1,000,000", u"1 million"},
        {u"-3,000,000", u"-3 million"},
        {u"1,000,001", u"1,000,001"},
        {u"1000000", u"1000000"},
        {u"999,000,000,000,000", u"999 trillion"},
        {u"1,000,000,000,000,000", u"1,000,000,000,000,000"},
    };
    for (const auto& [number, text] : cases)
        EXPECT_EQ(written(generator, numberValue(number)), text);
}

TEST(EnglishValueGenerator, copiesDecimalNumbers)
{
    RecognizedValue value;
    value.SetDecimalNumber(u"0,500"); // half a kilogram to many Europeans
    // A decimal number must come back character for character, because reading its comma as a
    // thousands separator and regrouping would change the amount.
    EXPECT_EQ(written(generator, value), u"0,500");
}

TEST(EnglishValueGenerator, listsNumberForms)
{
    // The joined string fixes the order as well as the content: figures, words, then ordinals.
    // Whole numbers of four digits or more appear with and without commas, whichever way the value
    // was written. Negative numbers and fractions get figures only. The misspelling nineth is
    // listed on purpose next to ninth, so it must not be corrected here.
    const std::pair<std::u16string, std::u16string> cases[] = {
        {u"5", u"5; five; 5th; fifth"},
        {u"9", u"9; nine; 9th; ninth; nineth"},
        {u"0", u"0; zero; 0th; zeroth"},
        {u"12", u"12; twelve; 12th; twelfth"},
        {u"21", u"21; twenty-one; 21st; twenty-first"},
        {u"105", u"105; one hundred five; 105th; one hundred fifth"},
        {u"1500", u"1500; 1,500; 1 thousand 500; one thousand five hundred; 1 thousand 500th; "
                  u"one thousand five hundredth"},
        {u"1,000,000", u"1000000; 1,000,000; 1 million; one million; 1 millionth; one millionth"},
        {u"-3", u"-3"},
        {u"1,234.5", u"1234.5; 1,234.5"},
    };
    for (const auto& [number, forms] : cases)
        EXPECT_EQ(joinedForms(generator, numberValue(number)), forms);
    EXPECT_EQ(EnglishValueGenerator::NumberToWords(u"21000000000000", true), u"twenty-one trillion");
    // Leading zeros make NumberToWords return its input unchanged, although Generate above writes
    // 05 as five.
    EXPECT_EQ(EnglishValueGenerator::NumberToWords(u"007", false), u"007");
}

TEST(EnglishValueGenerator, writesDatesTimesAndWeekdays)
{
    struct Case
    {
        RecognizedValue value;
        std::u16string text, result;
    };
    // The neighbours of the $ decide the form. Month 3 becomes a figure in $/15 but March in "on $
    // 15", and day 5 is 5 after a slash but 5th before one. Before PM an hour above 12 is reduced,
    // 21 - 12 = 9, while 12 stays and a time with seconds is copied. Weekdays from 7 up are the
    // short forms, so 12 is 5 + 7, Fri. The value 14 lies past the last of them, 13, and leaves
    // the $ in place.
    const Case cases[] = {
        {calendarValue(u"2011/1/5", u"15:30:", 0), u"$", u"Sunday, January 5th 2011, 15:30"},
        {calendarValue(u"//5", u"3::"), u"$", u"5th, 3"},
        {calendarValue(u"", u"9:15:", 12), u"$", u"Fri., 9:15"},
        {calendarValue(u"2011/1/"), u"$", u"January 2011"},
        {calendarValue(u"2,000//"), u"$", u"2000"},
        {calendarValue(u"/3/"), u"$/15", u"3/15"},
        {calendarValue(u"/3/"), u"on $ 15", u"on March 15"},
        {calendarValue(u"2011//"), u"$-05", u"2011-05"},
        {calendarValue(u"//5"), u"3 / $", u"3 / 5"},
        {calendarValue(u"//5"), u"$/3", u"5th/3"},
        {calendarValue(u"", u"21::"), u"at $ PM", u"at 9 PM"},
        {calendarValue(u"", u"12::"), u"$ pm", u"12 pm"},
        {calendarValue(u"", u"15:30:45"), u"$ pm", u"15:30:45 pm"},
        {calendarValue(u"", u"", 10), u"$", u"Wed."},
        {calendarValue(u"", u"", 14), u"$", u"$"},
    };
    for (const Case& expected : cases)
        EXPECT_EQ(written(generator, expected.value, expected.text), expected.result);
}

TEST(EnglishValueGenerator, listsDateForms)
{
    // The first 42 forms are 18 in figures (three separators, padded or not, three orders of the
    // parts) and 24 with a month name and a comma (three spellings of the month, padded or not,
    // four arrangements). A new form among them shifts this boundary.
    constexpr std::size_t withoutComma = 42;
    TextList january = generator.ListForms(calendarValue(u"2011/1/5"));
    // Must run before the resize below, which drops these forms. Only membership is checked here,
    // not order.
    EXPECT_THAT(TextList(january.begin() + withoutComma, january.end()),
                testing::IsSupersetOf({u"5 January 2011", u"January 5th 2011", u"Jan. 5 2011"}));
    january.resize(withoutComma);
    EXPECT_EQ(
        JoinStrings(january, u"; "),
        u"2011/01/05; 2011.01.05; 2011-01-05; 2011/1/5; 2011.1.5; 2011-1-5; 01/05/2011; 01.05.2011; "
        u"01-05-2011; 1/5/2011; 1.5.2011; 1-5-2011; 05/01/2011; 05.01.2011; 05-01-2011; 5/1/2011; 5.1.2011; "
        u"5-1-2011; 5 January, 2011; 5th January, 2011; January 5, 2011; January 5th, 2011; 5 Jan., 2011; "
        u"5th Jan., 2011; Jan. 5, 2011; Jan. 5th, 2011; 5 Jan, 2011; 5th Jan, 2011; Jan 5, 2011; "
        u"Jan 5th, 2011; 05 January, 2011; 05th January, 2011; January 05, 2011; January 05th, 2011; "
        u"05 Jan., 2011; 05th Jan., 2011; Jan. 05, 2011; Jan. 05th, 2011; 05 Jan, 2011; 05th Jan, 2011; "
        u"Jan 05, 2011; Jan 05th, 2011");
    const TextList september = generator.ListForms(calendarValue(u"2011/9/30"));
    EXPECT_THAT(september, testing::IsSupersetOf({u"30 Sept., 2011", u"Sept 30th, 2011"}));
    EXPECT_THAT(generator.ListForms(calendarValue(u"2011/9/")),
                testing::IsSupersetOf({u"September, 2011", u"September 2011"}));
    EXPECT_THAT(generator.ListForms(calendarValue(u"/1/5")),
                testing::IsSupersetOf({u"1/5", u"05.01", u"January 5th"}));
}

TEST(EnglishValueGenerator, listsTimeAndWeekdayForms)
{
    // Minutes below ten are listed padded and unpadded, as 3:05 and 3:5. A full hour also yields
    // the bare hour, and an hour without minutes gives nearly the same forms in another order. A
    // time with seconds has a single form.
    const std::pair<std::u16string, std::u16string> times[] = {
        {u"15:30:", u"15:30; fifteen thirty; fifteen-thirty"},
        {u"3:05:", u"03:05; 3:05; 3:5; three five; three-five"},
        {u"3:25:", u"03:25; 3:25; three twenty-five"},
        {u"3:00:", u"03:00; 3:00; 3:0; 03; 3; three"},
        {u"3::", u"3:00; 03:00; 03; 3; three"},
        {u":30:", u"30; thirty"},
        {u"12:30:45", u"12:30:45"},
    };
    for (const auto& [time, forms] : times)
        EXPECT_EQ(joinedForms(generator, calendarValue(u"", time)), forms);
    // The space before the second semicolon belongs to the form "Sun ", which ends in a blank. The
    // kind of the value sets the order: a full weekday puts Sunday first, a short one such as 8
    // puts Mon. first.
    EXPECT_EQ(joinedForms(generator, calendarValue(u"", u"", 0)), u"Sunday; Sun.; Sun ; Sundays");
    EXPECT_EQ(joinedForms(generator, calendarValue(u"", u"", 8)), u"Mon.; Mon ; Monday; Mondays");
}

TEST(EnglishValueGenerator, correctsTheFirstLetterOfAPart)
{
    struct Case
    {
        std::u16string text;
        std::size_t position;
        EntryPart part;
        std::u16string result;
    };
    // At position 0 the letter becomes a capital. Further on it follows the part: dog lowers the D
    // of Dog, and a sentence's opening The is lowered because its capital came from its place,
    // while Paris keeps its own. An empty part, a position at the end of the text and the accented
    // é leave the text alone.
    const Case cases[] = {
        {u"the cat sat", 0, {u"the cat", Phrase}, u"The cat sat"},
        {u"The Dog sat", 4, {u"dog", Phrase}, u"The dog sat"},
        {u"The Dog sat", 4, {u"Dog", Clause}, u"The Dog sat"},
        {u"Now The cat sat", 4, {u"The cat sat.", Sentence}, u"Now the cat sat"},
        {u"Now Paris calls", 4, {u"Paris calls.", Sentence}, u"Now Paris calls"},
        {u"été", 0, {u"été", Sentence}, u"été"},
        {u"the", 0, {u"", Sentence}, u"the"},
        {u"The", 3, {u"Dog", Sentence}, u"The"},
    };
    for (const Case& expected : cases) {
        // A copy, since AdjustInitialCase edits the string it is given and the rows are const.
        std::u16string text = expected.text;
        generator.AdjustInitialCase(text, expected.position, expected.part);
        EXPECT_EQ(text, expected.result);
    }
}
