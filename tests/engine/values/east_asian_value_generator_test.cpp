/*
 * Checks how recognized numbers, dates, times and weekdays are written in Japanese and in both
 * kinds of Chinese. Three things are tested for each language: converting a number to a numeral
 * style, writing a value into a text, and listing the forms a value can take. In the texts `$`
 * marks the place of the value. Calendar values keep the separators of parts that are absent, so
 * `/5/` is a month alone and `9::` an hour alone. Lists of forms are mostly compared as one
 * string, so their order counts too.
 */
#include "engine/values/east_asian_value_generator.h"

#include "tests/engine/values/forms.h"

using namespace mvtm;

static const auto& japanese = JapaneseValueGenerator::GetInstance();
static const auto& simplified = SimplifiedChineseValueGenerator::GetInstance();
static const auto& traditional = TraditionalChineseValueGenerator::GetInstance();

// A number with its expected results in the styles Myriads and Numerals.
struct NumberCase
{
    std::u16string number, myriads, numerals;
};

static void expectNumbers(const EastAsianValueGenerator& generator, std::initializer_list<NumberCase> cases)
{
    for (const NumberCase& expected : cases) {
        EXPECT_EQ(generator.ConvertNumber(expected.number, NumeralStyle::Myriads), expected.myriads);
        EXPECT_EQ(generator.ConvertNumber(expected.number, NumeralStyle::Numerals), expected.numerals);
    }
}

TEST(JapaneseValueGenerator, convertsNumbers)
{
    // Digits are regrouped by four: 12,345,678 becomes 1234 and 5678 around 万. Japanese writes no
    // zero for a gap (`一万五`) and no 一 before 千, 百 or 十 here. Sixteen digits still get units up to
    // 兆; with seventeen the numerals are written digit by digit.
    expectNumbers(japanese,
                  {{u"12,345,678", u"1234万5678", u"千二百三十四万五千六百七十八"},
                   {u"10005", u"1万5", u"一万五"},
                   {u"110000000", u"1億1000万", u"一億千万"},
                   {u"1111", u"1111", u"千百十一"},
                   {u"20", u"20", u"二十"},
                   {u"0", u"0", u"〇"},
                   {u"-1234.5", u"-1234.5", u"-千二百三十四．五"},
                   {u"9999999999999999", u"9999兆9999億9999万9999",
                    u"九千九百九十九兆九千九百九十九億九千九百九十九万九千九百九十九"},
                   {u"12345678901234567", u"12345678901234567", u"一二三四五六七八九〇一二三四五六七"}});
    // This style keeps the groups of three, with full-width commas.
    EXPECT_EQ(japanese.ConvertNumber(u"12,345,678", NumeralStyle::Digits), u"一二，三四五，六七八");
    EXPECT_EQ(japanese.ConvertNumber(u"5", NumeralStyle::TwoDigits), u"〇五");
}

TEST(JapaneseValueGenerator, writesValues)
{
    struct Case
    {
        RecognizedValue value;
        std::u16string text, result;
    };
    // The surrounding text decides on the unit. `5` gets no second 月 before 月 and none after
    // `2008-`, but does before に. An hour before a full-width colon stays bare. A number is
    // regrouped by myriads if it had separators and no fraction. The weekday stands between date
    // and time in place of the space.
    const Case cases[] = {
        {numberValue(u"123,456,789"), u"$", u"1億2345万6789"},
        {numberValue(u"1,234.5"), u"$", u"1,234.5"},
        {numberValue(u"12345"), u"$", u"12345"},
        {calendarValue(u"2008/5/3", u"9:30:", 6), u"$", u"2008/5/3(土)9:30"},
        {calendarValue(u"2008/5/3", u"9:30:"), u"$", u"2008/5/3 9:30"},
        {calendarValue(u"2008/5/3"), u"$", u"2008/5/3"},
        {calendarValue(u"2008/5/"), u"$", u"2008/5"},
        {calendarValue(u"2,000//"), u"$", u"2000年"},
        {calendarValue(u"/5/"), u"$月", u"5月"},
        {calendarValue(u"/5/"), u"2008-$", u"2008-5"},
        {calendarValue(u"/5/"), u"$に", u"5月に"},
        {calendarValue(u"//3"), u"$/", u"3日/"},
        {calendarValue(u"", u"9::"), u"$：30", u"9：30"},
        {calendarValue(u"", u"9::"), u"$から", u"9時から"},
        {calendarValue(u"", u"", 13), u"$", u"(土)"},
    };
    for (const Case& expected : cases)
        EXPECT_EQ(written(japanese, expected.value, expected.text), expected.result);
}

TEST(JapaneseValueGenerator, listsForms)
{
    // 半 is offered for 30 minutes without seconds, and a full hour also appears without its
    // minutes. Weekdays 3 and 10 are both Wednesday: adding 7 puts the short form `(水)` first.
    const std::pair<RecognizedValue, std::u16string> cases[] = {
        {numberValue(u"1000"), u"1000; 1,000; 千; 一千; 一，〇〇〇; 一〇〇〇"},
        {numberValue(u"10,000,000"),
         u"10000000; 10,000,000; 1000万; 千万; 一千万; 一〇，〇〇〇，〇〇〇; 一〇〇〇〇〇〇〇"},
        {numberValue(u"3.5"), u"3.5; 三．五"},
        {calendarValue(u"2008/5/3"),
         u"2008/05/03; 2008.05.03; 2008-05-03; 2008/5/3; 2008.5.3; 2008-5-3; 2008年5月3日; "
         u"2008年05月03日; 二千八年五月三日; 二〇〇八年五月三日; 二〇〇八年〇五月〇三日"},
        {calendarValue(u"//3"), u"03; 3; 3日; 03日; 三日; 〇三日"},
        {calendarValue(u"", u"9:30:"),
         u"09:30; 9:30; 9時30分; 09時30分; 九時三十分; 九時三〇分; 〇九時三〇分; 9時半; "
         u"09時半; 九時半; 〇九時半"},
        {calendarValue(u"", u"9:00:"),
         u"09:00; 9:00; 9:0; 9時0分; 9時00分; 09時00分; 九時〇分; 九時〇〇分; 〇九時〇〇分; "
         u"09; 9; 9時; 09時; 九時; 〇九時"},
        {calendarValue(u"", u"9:30:15"), u"09:30:15; 9:30:15; 9時30分15秒; 09時30分15秒; 九時三十分十五秒; "
                                         u"九時三〇分一五秒; 〇九時三〇分一五秒"},
        {calendarValue(u"", u"", 3), u"水曜日; (水); 水曜"},
        {calendarValue(u"", u"", 10), u"(水); 水曜日; 水曜"},
    };
    for (const auto& [value, forms] : cases)
        EXPECT_EQ(joinedForms(japanese, value), forms);
}

TEST(ChineseValueGenerator, convertsNumbers)
{
    // In these rows 零 appears where zeros stand right before a last units digit: `二千零八` and
    // `一万零五`, but `一千十` and `一万五十`. The Japanese generator leaves it out.
    expectNumbers(simplified, {{u"12,345", u"1万2345", u"一万二千三百四十五"},
                               {u"2008", u"2008", u"二千零八"},
                               {u"105", u"105", u"一百零五"},
                               {u"110", u"110", u"一百十"},
                               {u"1,010", u"1010", u"一千十"},
                               {u"10,005", u"1万零5", u"一万零五"},
                               {u"10,050", u"1万50", u"一万五十"},
                               {u"1,050,000", u"105万", u"一百五万"},
                               {u"1,000,000,010", u"10亿10", u"十亿十"},
                               {u"0", u"0", u"〇"}});
    // Only the part before the point is filled up to two digits.
    EXPECT_EQ(simplified.ConvertNumber(u"0.5", NumeralStyle::TwoDigits), u"〇〇．五");
    EXPECT_EQ(traditional.ConvertNumber(u"100,012,345", NumeralStyle::Myriads), u"1億1萬2345");
}

TEST(ChineseValueGenerator, writesValues)
{
    struct Case
    {
        const ValueGenerator& generator;
        RecognizedValue value;
        std::u16string text, result;
    };
    // A unit already in the text is kept even if it is not the generator's own: `3號` from the
    // simplified one, and `9 時` across a space. Without one the generator adds its own, 点 or 點.
    // Unlike in Japanese, the number of a weekday 7 higher than 0 changes the name from 天 to 日.
    const Case cases[] = {
        {simplified, numberValue(u"12,000"), u"$", u"1万2000"},
        {simplified, calendarValue(u"2008/5/1", u"9:30:", 4), u"$", u"2008/5/1星期四9:30"},
        {simplified, calendarValue(u"//3"), u"$號", u"3號"},
        {simplified, calendarValue(u"//3"), u"$-", u"3日-"},
        {simplified, calendarValue(u"2008//"), u"/$", u"/2008年"},
        {simplified, calendarValue(u"", u"9::"), u"$ 時", u"9 時"},
        {simplified, calendarValue(u"", u"9::"), u":$", u":9点"},
        {traditional, calendarValue(u"", u"9::"), u"$", u"9點"},
        {traditional, calendarValue(u"", u"", 7), u"$", u"星期日"},
    };
    for (const Case& expected : cases)
        EXPECT_EQ(written(expected.generator, expected.value, expected.text), expected.result);
}

TEST(ChineseValueGenerator, listsForms)
{
    // The single digit 2 may also be 两, as a number and as an hour, but 12 may not. Times are
    // listed with 点 and again with 时, and 分 can be dropped after the minutes. Days take 日 or 号.
    const std::pair<RecognizedValue, std::u16string> cases[] = {
        {numberValue(u"2"), u"2; 二; 两"},
        {calendarValue(u"/12/31"), u"12/31; 12.31; 12-31; 12月31日; 十二月三十一日; 一二月三一日; 12月31号; "
                                   u"十二月三十一号; 一二月三一号"},
        {calendarValue(u"", u"2:30:"), u"02:30; 2:30; 2点30分; 2点30; 02点30分; 02点30; 二点三十分; "
                                       u"二点三十; 二点三〇分; 二点三〇; 〇二点三〇分; "
                                       u"〇二点三〇; 两点三十分; 两点三十; 两点三〇分; 两点三〇; 2时30分; "
                                       u"2时30; 02时30分; 02时30; 二时三十分; 二时三十; "
                                       u"二时三〇分; 二时三〇; 〇二时三〇分; 〇二时三〇; 两时三十分; "
                                       u"两时三十; 两时三〇分; 两时三〇; 2点半; 02点半; 二点半; "
                                       u"〇二点半; 两点半; 2时半; 02时半; 二时半; 〇二时半; 两时半"},
        {calendarValue(u"", u"12:00:"), u"12:00; 12:0; 12点0分; 12点00分; 十二点〇分; 一二点〇分; "
                                        u"一二点〇〇分; 12时0分; 12时00分; 十二时〇分; 一二时〇分; "
                                        u"一二时〇〇分; 12; 12点; 十二点; 一二点; 12时; 十二时; 一二时"},
        {calendarValue(u"", u"", 1), u"星期一; 周一; 礼拜一; 拜一"},
    };
    for (const auto& [value, forms] : cases)
        EXPECT_EQ(joinedForms(simplified, value), forms);
    // For weekday 0 each name comes with 天 first and then with 日.
    EXPECT_EQ(joinedForms(traditional, calendarValue(u"", u"", 0)),
              u"星期天; 週天; 禮拜天; 拜天; 星期日; 週日; 禮拜日; 拜日");
    // These two look for single forms in a longer list, so they say nothing about order or about
    // what else is offered.
    EXPECT_THAT(traditional.ListForms(calendarValue(u"", u"2:30:")),
                testing::IsSupersetOf({u"2點30分", u"兩點半"}));
    EXPECT_THAT(traditional.ListForms(calendarValue(u"2008/5/1")), testing::Contains(u"2008年5月1號"));
}
