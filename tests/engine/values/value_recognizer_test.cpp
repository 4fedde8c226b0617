/*
 * Tests the recognition shared by the languages: numeric dates and times, symbols such as (1), and
 * the two entry points that try several kinds of value. RecognizeWhole must account for the
 * complete range and reports the kind it found, while RecognizeAt moves a rough range until it
 * fits a value. Recognizers come from GetLanguageInfo, whose refusal of unknown languages is
 * tested last.
 */
#include "tests/engine/values/matching.h"

#include "engine/exception.h"
#include "engine/text/language.h"

using namespace mvtm;

TEST(ValueRecognizer, readsNumericDatesAndTimes)
{
    const auto& plain = GetLanguageInfo(Korean).GetRecognizer();
    // Both separators must be the same, and full-width characters become plain ones while a
    // leading zero is kept. A limit may cut a number: 8 characters of 2010/1/15 read as 2010/1/1.
    // A final full stop is left outside the match, whereas in the times below a trailing colon
    // refuses the whole text.
    expectMatches(plain, &ValueRecognizer::MatchDate,
                  {{u"2010/1/05", u"2010/1/05"},
                   {u"２０１０－１－５", u"2010/1/5"},
                   {u"2010.1.5.", u"2010/1/5", 8},
                   {u"2010/1-5", u""},
                   {u"12010/1/5", u""},
                   {u"2010/13/5", u""},
                   {u"2010/1/32", u""},
                   {u"2010/1/15", u"2010/1/1", 8, 0, 8},
                   {u"2010/1/", u""}});
    expectMatches(plain, &ValueRecognizer::MatchTime,
                  {{u"7:30", u"7:30:"},
                   {u"７：３０：０５", u"7:30:05"},
                   {u"7:30:", u""},
                   {u"30:00", u""},
                   {u"7:60", u""}});
}

TEST(ValueRecognizer, readsSymbolsAsNumbers)
{
    // Several symbols in a row form one value, and different styles are unified, so ㈢ becomes ⑶.
    // The match ends at a line break and leaves out the space before other text.
    expectMatches(
        ValueRecognizer::GetInstance(), &ValueRecognizer::MatchSymbolNumber,
        {{u"（１） x", u"(1)", 3}, {u"㈢㊀", u"⑶①"}, {u"Ⅲ.", u"Ⅲ."}, {u"()", u""}, {u"1\n2", u"1", 1}});
}

struct WholeCase
{
    int language;
    std::u16string text;
    ValueKind kind;
    std::u16string value;
};

static std::u16string valueText(const RecognizedValue& value)
{
    // Asked first because the number kinds all share GetNumber, so the switch deals only with
    // dates, times and weekdays.
    if (value.IsNumber())
        return value.GetNumber();
    switch (value.GetKind()) {
    case ValueKind::Date:
        return value.GetDate();
    case ValueKind::Time:
        return value.GetTime();
    case ValueKind::Weekday:
        return IntToWString(value.GetWeekday());
    case ValueKind::DateTime:
        // Absent parts stay visible: without a date the text begins with a space, and without a
        // weekday it ends in -1.
        return value.GetDate() + u" " + value.GetTime() + u" " + IntToWString(value.GetWeekday());
    default:
        return u"";
    }
}

TEST(ValueRecognizer, recognisesWholeTexts)
{
    // The spelling decides the kind of number: 123 is Digits, 1,234.5 is DecimalNumber and "three
    // hundred" is SpelledNumber. "1 dog" is None because a word is left over.
    const WholeCase cases[] = {
        {English, u" 1,234.5 ", ValueKind::DecimalNumber, u"1,234.5"},
        {English, u"１２３", ValueKind::Digits, u"123"},
        {English, u"three hundred", ValueKind::SpelledNumber, u"300"},
        {English, u"(1)", ValueKind::SymbolNumber, u"(1)"},
        {English, u"Sunday, January 15, 2010, 7:30", ValueKind::DateTime, u"2010/1/15 7:30: 0"},
        {English, u"Jan. 15", ValueKind::Date, u"/1/15"},
        {English, u"1 dog", ValueKind::None, u""},
        {Japanese, u"2008年5月3日(土)9時半", ValueKind::DateTime, u"2008/5/3 9:30: 13"},
        {Japanese, u"三百", ValueKind::SpelledNumber, u"300"},
        {ChineseSimplified, u"星期五 3点半", ValueKind::DateTime, u" 3:30: 5"},
        {French, u"2010/1/5 7:30", ValueKind::DateTime, u"2010/1/5 7:30: -1"},
        {French, u"  ", ValueKind::None, u""},
    };
    for (const WholeCase& expected : cases) {
        RecognizedValue value;
        // Fills the value beforehand, so the None rows also prove that a failed call clears what
        // was there.
        value.SetWeekday(3);
        const auto& recognizer = GetLanguageInfo(expected.language).GetRecognizer();
        EXPECT_EQ(
            recognizer.RecognizeWhole(value, RecognizeNumbers | RecognizeDates, expected.text, 0, NoLimit),
            expected.kind != ValueKind::None);
        EXPECT_EQ(value.GetKind(), expected.kind) << testing::PrintToString(expected.text);
        EXPECT_EQ(valueText(value), expected.value) << testing::PrintToString(expected.text);
    }
}

TEST(ValueRecognizer, doesNotTakeAPartOfANumberForTheWhole)
{
    RecognizedValue value;
    // The limit of 6 selects "twenty", which would be 20 by itself, but the number goes on behind
    // the range.
    EXPECT_FALSE(GetLanguageInfo(English).GetRecognizer().RecognizeWhole(value, RecognizeNumbers,
                                                                         u"twenty one", 0, 6));
}

TEST(ValueRecognizer, fitsTheRangeToTheValue)
{
    struct Case
    {
        int language;
        std::u16string text;
        std::size_t start, length;
        std::u16string matched, value;
    };
    // The range can shrink, grow or move back: " Friday we" shrinks to Friday, "twenty" grows to
    // "twenty one", and in 下星期一見 the start moves from 3 to 1 to take in 星期. Brackets directly
    // around 土 are included, but not when spaces separate them.
    const Case cases[] = {
        {English, u"on Friday we", 2, 10, u"Friday", u"5"},
        {English, u"costs twenty one yen", 6, 6, u"twenty one", u"21"},
        {Japanese, u"3日( 土 )に", 4, 1, u"土", u"13"},
        {Japanese, u"3日(土)に", 3, 3, u"(土)", u"13"},
        {ChineseTraditional, u"下星期一見", 3, 2, u"星期一", u"1"},
        {ChineseSimplified, u"共 12 人", 1, 4, u"12", u"12"},
    };
    for (const Case& expected : cases) {
        RecognizedValue value;
        // Copies, because RecognizeAt writes the fitted range back into both.
        std::size_t start = expected.start, length = expected.length;
        const auto& recognizer = GetLanguageInfo(expected.language).GetRecognizer();
        // Ends the test on failure, since the checks below rely on the range and value set by this
        // call.
        ASSERT_TRUE(recognizer.RecognizeAt(value, start, length, expected.text));
        EXPECT_EQ(expected.text.substr(start, length), expected.matched);
        EXPECT_EQ(valueText(value), expected.value);
    }
}

TEST(LanguageInfo, refusesUnknownLanguages)
{
    // Adding or removing a language means changing this count.
    EXPECT_EQ(AllLanguages().size(), 14u);
    EXPECT_THROW(GetLanguageInfo(1), TMException);
}
