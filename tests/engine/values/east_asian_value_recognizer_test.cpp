/*
 * Runs tables of Japanese and Chinese text through the number, date, time and weekday matchers of
 * the two recognizers. A row gives the text and the value expected in a common notation, such as
 * 2008/5/10 or 5:30:, plus a length, start and limit where the match or the search covers only
 * part of the text. expectMatches and expectWeekdays make a new call for each row, so no row
 * depends on another. Several rows cut the range just before a unit or suffix, to check that the
 * characters beyond the limit still decide how the range is read.
 */
#include "engine/values/east_asian_value_recognizer.h"

#include "tests/engine/values/matching.h"

using namespace mvtm;

static const auto& japanese = JapaneseValueRecognizer::GetInstance();
static const auto& chinese = ChineseValueRecognizer::GetInstance();

TEST(JapaneseValueRecognizer, readsNumbers)
{
    // Units multiply and add up: 1億2千万 is 1 × 100,000,000 + 2 × 1,000 × 10,000 = 120,000,000.
    // Digits without a unit keep their spelling, so 1234 gains no comma and 007 keeps its zeros. A
    // unit is taken only if the product is whole: 2.25万 gives 22,500, but 1.23456万 would be
    // 12,345.6, so the match ends after 7 characters, before 万. With limit 3, 12百万 is read as 12百,
    // or 1,200. Spaces around a number count towards its length, while a space between sign and
    // digit prevents a match.
    expectMatches(japanese, &ValueRecognizer::MatchSpelledNumber,
                  {{u"一万", u"10,000"},
                   {u"二十三", u"23"},
                   {u"百二十", u"120"},
                   {u"二〇〇八", u"2008"},
                   {u"１〇2", u"102"},
                   {u"1234", u"1234"},
                   {u"1,234", u"1,234"},
                   {u"三百", u"300"},
                   {u"2,000万", u"20,000,000"},
                   {u"1億2千万", u"120,000,000"},
                   {u"12,345万", u"123,450,000"},
                   {u"12十", u"120"},
                   {u"12百万", u"12,000,000"},
                   {u"12百万", u"1,200", 3, 0, 3},
                   {u"1.5万", u"15,000"},
                   {u"2.25万", u"22,500"},
                   {u"5.5千万", u"55,000,000"},
                   {u"1.23456万", u"1.23456", 7},
                   {u"三点一四", u"3.14"},
                   {u"三・五", u"3.5"},
                   {u"-５", u"-5"},
                   {u"±3", u"±3"},
                   {u"007", u"007"},
                   {u"零", u"0"},
                   {u"0.5", u"0.5"},
                   {u"0.5千", u"500"},
                   {u"-0.5百万", u"-500,000"},
                   {u" ＋5 人", u"+5", 4},
                   {u"- 5", u""},
                   {u"1，", u"1", 1},
                   {u"5.", u"5", 1},
                   {u"一億万", u""},
                   {u"万", u""},
                   {u"-", u""},
                   {u"99999999999999999999", u""},
                   {u"9999999兆兆", u""}});
}

TEST(JapaneseValueRecognizer, readsDates)
{
    // A date is year/month/day with absent parts left empty, so 10日 gives //10. A year and a day
    // without a month are refused. The limit counts from the start: start 2 and limit 2 select the
    // 10 of 5月10日, and the 日 behind it makes it a day. In the same way 間 turns 5日 into a duration
    // even when the limit hides it, yet after a month 5月3日 is still read. A limit inside the
    // digits of 200年 gives no match.
    expectMatches(japanese, &ValueRecognizer::MatchDate,
                  {{u"2008年5月10日", u"2008/5/10"},
                   {u"二〇〇八年五月十日", u"2008/5/10"},
                   {u"二千八年五月", u"2008/5/"},
                   {u"五月十日", u"/5/10"},
                   {u"2008 年 5 月", u"2008/5/"},
                   {u"10日", u"//10"},
                   {u"200年", u"200//"},
                   {u"2008年5日", u""},
                   {u"13月", u""},
                   {u"1.5月", u""},
                   {u"+5日", u""},
                   {u"5日間", u""},
                   {u"5日間", u"", 0, 0, 1},
                   {u"5月3日間", u"/5/3", 4},
                   {u"2008年", u"2008//", 4, 0, 4},
                   {u"200年", u"", 0, 0, 3 - 1},
                   {u"5月10日", u"//10", 2, 2, 2}});
}

TEST(JapaneseValueRecognizer, readsTimes)
{
    // A time is hour:minute:second, with minutes padded to two digits. Seconds need minutes before
    // them, so 5時10秒 yields only the hour and length 2. 5時間 is a duration and is refused at limits
    // 2 and 1 too, where 間 lies outside the range.
    expectMatches(japanese, &ValueRecognizer::MatchTime,
                  {{u"5時", u"5::"},
                   {u"5時半", u"5:30:"},
                   {u"5時半", u"5::", 2, 0, 2},
                   {u"5時5分", u"5:05:"},
                   {u"二十三時五十九分", u"23:59:"},
                   {u"12時30分15秒", u"12:30:15"},
                   {u"5時10秒", u"5::", 2},
                   {u"5時", u"5::", 1, 0, 1},
                   {u"5時間", u""},
                   {u"5時間", u"", 0, 0, 2},
                   {u"5時間", u"", 0, 0, 1},
                   {u"30時", u""},
                   {u"-5時", u""},
                   {u"+5時", u""},
                   {u"1.5時", u""}});
}

TEST(JapaneseValueRecognizer, readsWeekdays)
{
    // Full names count from Sunday as 0, and short forms add 7: 月曜日 is 1, （月） is 8 and (土) is 6 +
    // 7 = 13. A bare 月 also means month, so it needs brackets or 曜. With start 1 and limit 2 the
    // range holds the closing bracket, so the opening one before the start is reported in the last
    // column; with limit 1 neither bracket is taken. Brackets of different widths do not pair.
    expectWeekdays(japanese, {{u"月曜日", 1, 3},
                              {u"月曜日", 1, 2, 0, 2},
                              {u"（月）", 8, 3},
                              {u"㊊", 8, 1},
                              {u"㈯曜", 13, 1},
                              {u"土 曜", 6, 1, 0, 1},
                              {u"(土)", 13, 1, 1, 1},
                              {u"(土)", 13, 2, 1, 2, 1},
                              {u"(土）", -1, 0, 1},
                              {u"月", -1, 0}});
}

TEST(ChineseValueRecognizer, readsNumbers)
{
    // A last digit without a unit takes the next lower one, unless 零 stands before it: 一百五 is 150
    // but 一百零五 is 105, and 兩萬三 is 23,000 but 一万零三 is 10,003. Large units may stack upwards, as in
    // 一萬億 = 10,000 × 100,000,000, but 一亿万 is refused.
    expectMatches(chinese, &ValueRecognizer::MatchSpelledNumber,
                  {{u"一百五", u"150"},
                   {u"一百零五", u"105"},
                   {u"兩萬三", u"23,000"},
                   {u"一万零三", u"10,003"},
                   {u"十五", u"15"},
                   {u"二〇一〇", u"2010"},
                   {u"两千零一十", u"2,010"},
                   {u"一千二百三十四万五千六百七十八", u"12,345,678"},
                   {u"一萬億", u"1,000,000,000,000"},
                   {u"1.5百万", u"1,500,000"},
                   {u"1.5百万", u"150", 4, 0, 4},
                   {u"1.5万亿", u"1,500,000,000,000"},
                   {u"12千万", u"120,000,000"},
                   {u"1,2,3", u"123"},
                   {u"1,234,", u"1,234", 5},
                   {u"1.五", u"1.5"},
                   {u"三点", u"3", 1},
                   {u" 12 ", u"12"},
                   {u"，0", u"0"},
                   {u"百", u""},
                   {u"三万百", u""},
                   {u"一亿万", u""},
                   {u"9999万兆", u""}});
}

TEST(ChineseValueRecognizer, readsDates)
{
    // A year spelled with units keeps the thousands comma, as in 2,000//, so code that reads the
    // year must accept it. An impossible day refuses the whole text: 3月32日 does not fall back to
    // the month alone.
    expectMatches(chinese, &ValueRecognizer::MatchDate,
                  {{u"2010年3月5日", u"2010/3/5"},
                   {u"二〇一〇年十二月二十五號", u"2010/12/25"},
                   {u"3月5号", u"/3/5"},
                   {u"两千年", u"2,000//"},
                   {u"两千零八年", u"2,008//", 4, 0, 4},
                   {u"在3月", u"/3/", 1, 1, 1},
                   {u"2010年5日", u""},
                   {u"〇年", u""},
                   {u"3月32日", u""}});
}

TEST(ChineseValueRecognizer, readsTimes)
{
    // 刻 is a quarter of an hour, read for one and three quarters only; 3点二刻 stops after the hour.
    // Minutes may lack 分 if they have two digits, so 3点15 is 3:15 while 3点5 gives just the hour.
    // Hours run up to 29, but 60 minutes refuse the whole text.
    expectMatches(chinese, &ValueRecognizer::MatchTime,
                  {{u"十二點", u"12::"},
                   {u"3点半", u"3:30:"},
                   {u"3点一刻", u"3:15:"},
                   {u"三点三刻", u"3:45:"},
                   {u"3点15", u"3:15:"},
                   {u"3点15分", u"3:15:"},
                   {u"三点零五分", u"3:05:"},
                   {u"十点三十分二十秒", u"10:30:20"},
                   {u"3点5", u"3::", 2},
                   {u"3点30秒", u"3::", 2},
                   {u"3点二刻", u"3::", 2},
                   {u"3点", u"3::", 1, 0, 1},
                   {u"29点", u"29::"},
                   {u"30点", u""},
                   {u"3点60分", u""},
                   {u"3小时", u""}});
}

TEST(ChineseValueRecognizer, readsWeekdays)
{
    // In the row with start 3 the range begins at 一, and the matcher looks back over the space to
    // 星期, reporting 3 characters before the start. Without such a prefix 一 is only a number.
    expectWeekdays(chinese, {{u"星期天", 0, 3},
                             {u"禮拜六", 6, 3},
                             {u"週五", 5, 2},
                             {u"星期 一", 1, 1, 3, NoLimit, 3},
                             {u"周 一", -1, 0},
                             {u"星期七", -1, 0},
                             {u"一", -1, 0},
                             {u"星期", -1, 0}});
}
