// Numbers, dates, times and weekdays that a search carries from the query into the translation.
#include "tests/engine/search/search_fixture.h"

namespace mvtm {
namespace {

// The entry and its translation are stored; the query is the entry with another value. The
// expected text is the translation with that value in it, in the way the target language writes
// it.
struct CarriedValue
{
    int source, target;
    std::u16string_view entry, translation, query, expected;
};

class CarriedValues : public SearchTest, public testing::WithParamInterface<CarriedValue>
{
protected:
    // The fixture's languages and index are replaced by those of the parameter. The member pair is
    // already built when this body runs, so the index can be made over it.
    CarriedValues()
    {
        source = GetParam().source;
        target = GetParam().target;
        index = std::make_unique<MemoryIndex>(dataFile(), pair);
    }
    // The index belongs to the base class and would outlive pair, which is destroyed first. It has
    // to go while the memory it was built over still exists.
    ~CarriedValues() override { index.reset(); }

    MemoryInVector pair{{GetParam().source, GetParam().target}};
};

TEST_P(CarriedValues, AreWrittenInTheOtherLanguage)
{
    const CarriedValue& given = GetParam();
    pair.add(
        {.segments = {{source, std::u16string(given.entry)}, {target, std::u16string(given.translation)}}});
    // The entry was added after the index was made, so the search has to take it in first. One hit
    // is required before its text is read.
    const auto results = find(given.query, AutoPattern);
    ASSERT_EQ(results->GetCount(), 1);
    EXPECT_EQ(std::u16string(results->GetHit(0)->GetText(target)), given.expected);
}

// The value is recognised in one notation and written in another: 9:30 stands for 9時半, so 10:15
// becomes 10時15分, and 1.5 million becomes 150万, because 万 is ten thousand. Words and digits mix as
// well: "twelve days" gives 12日間, but the way back gives "12 days" although the old translation
// said "three".
INSTANTIATE_TEST_SUITE_P(
    EnglishAndJapanese, CarriedValues,
    testing::Values(CarriedValue{English, Japanese, u"The meeting is on January 15, 2023.",
                                 u"会議は2023年1月15日です。", u"The meeting is on March 3, 2024.",
                                 u"会議は2024年3月3日です。"},
                    CarriedValue{Japanese, English, u"会議は2023年1月15日です。",
                                 u"The meeting is on January 15, 2023.", u"会議は2024年3月3日です。",
                                 u"The meeting is on March 3, 2024."},
                    CarriedValue{English, Japanese, u"We meet on Monday.", u"月曜日に会います。",
                                 u"We meet on Friday.", u"金曜日に会います。"},
                    CarriedValue{Japanese, English, u"月曜日に会います。", u"We meet on Monday.",
                                 u"金曜日に会います。", u"We meet on Friday."},
                    CarriedValue{English, Japanese, u"The shop opens at 9:30.", u"店は9時半に開きます。",
                                 u"The shop opens at 10:15.", u"店は10時15分に開きます。"},
                    CarriedValue{Japanese, English, u"店は9時半に開きます。", u"The shop opens at 9:30.",
                                 u"店は10時15分に開きます。", u"The shop opens at 10:15."},
                    CarriedValue{English, Japanese, u"It took three days.", u"3日間かかりました。",
                                 u"It took twelve days.", u"12日間かかりました。"},
                    CarriedValue{Japanese, English, u"3日間かかりました。", u"It took three days.",
                                 u"12日間かかりました。", u"It took 12 days."},
                    CarriedValue{English, Japanese, u"It sold 2 million copies.", u"200万部売れました。",
                                 u"It sold 1.5 million copies.", u"150万部売れました。"}));

// The value is written as the translation wrote the old one, where anything else would not be language.
INSTANTIATE_TEST_SUITE_P(
    InTheFormOfTheTranslation, CarriedValues,
    testing::Values(CarriedValue{Japanese, English, u"10日後に届く。", u"It arrives 10 days later.",
                                 u"15日後に届く。", u"It arrives 15 days later."},
                    CarriedValue{English, Japanese, u"On March 3, 12 dogs came.", u"3月3日に12匹の犬が来た。",
                                 u"On March 3, 15 dogs came.", u"3月3日に15匹の犬が来た。"},
                    CarriedValue{Japanese, English, u"15時に会う。", u"We meet at 15:00.", u"17時に会う。",
                                 u"We meet at 17:00."},
                    CarriedValue{Japanese, English, u"(日)の正午です。", u"It is on Sun at noon.",
                                 u"(月)の正午です。", u"It is on Mon at noon."},
                    CarriedValue{Japanese, English, u"毎週月曜日に開く。", u"It opens on Mondays.",
                                 u"毎週金曜日に開く。", u"It opens on Fridays."},
                    CarriedValue{Japanese, English, u"3番目の質問です。", u"It is the third question.",
                                 u"9番目の質問です。", u"It is the ninth question."},
                    CarriedValue{Japanese, English, u"5階にある。", u"It is on the 5th floor.",
                                 u"21階にある。", u"It is on the 21st floor."},
                    CarriedValue{Japanese, English, u"三つの質問です。", u"Three questions.",
                                 u"五つの質問です。", u"Five questions."}));

// Signs and zeros belong to the value. A minus comes and goes with the number, 9:30 becomes 9:03
// with its zero, and 2024/12/10 becomes 2024/03/05; but the ratio 1:50 becomes 1:5, since it is no
// time. 午後8時30分 turns into 午後9時 without minutes. "May" is short and long form at once, and the
// full "September" is expected for it. Digits of full width stay so: ５ becomes １０.
INSTANTIATE_TEST_SUITE_P(
    WithTheirSigns, CarriedValues,
    testing::Values(
        CarriedValue{English, Japanese, u"Keep it at 5 °C.", u"5 °Cに保つ。", u"Keep it at -10 °C.",
                     u"-10 °Cに保つ。"},
        CarriedValue{Japanese, English, u"-10 °Cに保つ。", u"Keep it at -10 °C.", u"5 °Cに保つ。",
                     u"Keep it at 5 °C."},
        CarriedValue{Japanese, English, u"3月に。", u"In March.", u"9月に。", u"In September."},
        CarriedValue{Japanese, English, u"5月に。", u"In May.", u"9月に。", u"In September."},
        CarriedValue{English, Japanese, u"Use 1 with it.", u"それと一緒に1つ使う。", u"Use 2 with it.",
                     u"それと一緒に2つ使う。"},
        CarriedValue{English, Japanese, u"Leave at 9:30.", u"9:30に出る。", u"Leave at 9:03.",
                     u"9:03に出る。"},
        CarriedValue{English, Japanese, u"Leave at 10:15.", u"10:15に出る。", u"Leave at 9:03.",
                     u"9:03に出る。"},
        CarriedValue{Japanese, English, u"2024/12/10に。", u"On 2024/12/10.", u"2024/03/05に。",
                     u"On 2024/03/05."},
        CarriedValue{English, Japanese, u"The ratio is 1:50.", u"比率は1:50です。", u"The ratio is 1:5.",
                     u"比率は1:5です。"},
        CarriedValue{English, Japanese, u"It closes at 8:30 p.m. today.", u"今日は午後8時30分に閉まる。",
                     u"It closes at 9:00 p.m. today.", u"今日は午後9時に閉まる。"},
        CarriedValue{English, Japanese, u"120,000 came.", u"12万人来た。", u"130,000 came.", u"13万人来た。"},
        CarriedValue{Japanese, English, u"200万部売れた。", u"It sold 2 million copies.", u"300万部売れた。",
                     u"It sold 3 million copies."},
        CarriedValue{English, Japanese, u"Take two.", u"二つ取る。", u"Take five.", u"五つ取る。"},
        CarriedValue{English, Japanese, u"Wait 5 minutes.", u"５分待つ。", u"Wait 10 minutes.",
                     u"１０分待つ。"}));

// Where the translation does not tell what belongs to the changed value, or would not be language.
TEST_F(SearchTest, ValuesAreCarriedOnlyWhereItIsClearHow)
{
    // The target is not given, because these cases run between English and Japanese alone and the
    // loop takes the other language.
    struct Case
    {
        int source;
        std::u16string entry, translation, query;
    };
    // In some cases it is not clear which number to change: 5 stands for the article and for the
    // days, or twice for parts, and 03/03/2024 does not show which is the month. In others the
    // result would not be language: "1 days", "3 file", or つ after 20. In the rest the translation
    // has no number, or more than the plain number changes: the currency from $ to £, the form
    // 1,5, or 10-1 against 1001. No hit is better than a wrong translation.
    const Case cases[] = {
        {Japanese, u"第5条により5日以内", u"Under Article 5 within five days", u"第3条により5日以内"},
        {English, u"Take 5 of 5 parts.", u"5つのうち5つを取る。", u"Take 3 of 5 parts."},
        {English, u"Use one with it.", u"それと一緒に使う。", u"Use two with it."},
        {Japanese, u"2日に3回動かす。", u"Run it 3 times in 2 days.", u"1日に3回動かす。"},
        {English, u"Take 2 parts.", u"部品を2つ取る。", u"Take 20 parts."},
        {Japanese, u"1個のファイルを消す。", u"Delete 1 file.", u"3個のファイルを消す。"},
        {English, u"It ends on 03/03/2024.", u"2024/3/3に終わる。", u"It ends on 03/05/2024."},
        {Japanese, u"5%増えた。", u"It rose by 5%.", u"1,5%増えた。"},
        {English, u"It costs $500.", u"500ドルです。", u"It costs £400."},
        {Japanese, u"10-1号室です。", u"It is room 10-1.", u"1001号室です。"},
    };
    for (const Case& each : cases) {
        // The search takes its languages from the fixture, so both have to be set before find is
        // called.
        source = each.source;
        target = source == English ? Japanese : English;
        const std::int64_t id = memory.add({.segments = {{source, each.entry}, {target, each.translation}}});
        EXPECT_EQ(find(each.query, AutoPattern)->GetCount(), 0) << testing::PrintToString(each.query);
        // The memory is shared by the cases, and some sentences are alike, such as "Take 5 of 5
        // parts." and "Take 2 parts.". An entry left behind could give a later query a hit.
        memory.remove(id);
    }
}

// Simplified and traditional Chinese name weekdays differently, 星期 and 週, and each keeps its own
// word. The last case does without English: 三萬五千 is 35,000, written as 3万5000 because the stored
// Japanese has digits before 万.
INSTANTIATE_TEST_SUITE_P(
    Chinese, CarriedValues,
    testing::Values(CarriedValue{English, ChineseSimplified, u"The meeting is on January 15, 2023.",
                                 u"会议在2023年1月15日举行。", u"The meeting is on March 3, 2024.",
                                 u"会议在2024年3月3日举行。"},
                    CarriedValue{ChineseSimplified, English, u"星期一见面。", u"We meet on Monday.",
                                 u"星期五见面。", u"We meet on Friday."},
                    CarriedValue{English, ChineseTraditional, u"We meet on Monday.", u"週一見面。",
                                 u"We meet on Friday.", u"週五見面。"},
                    CarriedValue{ChineseTraditional, Japanese, u"賣出兩萬本。", u"2万部売れた。",
                                 u"賣出三萬五千本。", u"3万5000部売れた。"}));

} // namespace
} // namespace mvtm
