/*
 * Tests the rows of the result grid: how ranges are merged and complemented, how a column is
 * sorted, how text is found in rows and how search results become rows. The plain tests fill rows
 * by hand with rowsOf and read a column back with textsOf. The fixture tests open memories, search
 * them and hand the results to MakeGridRows. The finder's options are static, so its test changes
 * them for the whole process and sets them back at the end.
 */
#include "tests/transmem/grid/grid_fixture.h"
#include "transmem/grid/rows/find_text.h"

using mavo::Highlight;
using mavo::TmLanguage;
using mavo::TmRange;
using mavo::TmSearchType;
using testing::ElementsAre;

namespace {

// Fills one column and the group of each row; the other cells keep what a new GridRow holds.
GridRows rowsOf(const std::vector<std::pair<std::u16string, int>>& textsAndGroups, int column)
{
    GridRows rows;
    for (const auto& [text, group] : textsAndGroups) {
        GridRow row;
        row.texts[std::size_t(column)] = text;
        row.group = group;
        rows.push_back(row);
    }
    return rows;
}

std::vector<std::u16string> textsOf(const GridRows& rows, int column)
{
    std::vector<std::u16string> texts;
    for (const GridRow& row : rows)
        texts.push_back(row.texts[std::size_t(column)]);
    return texts;
}

} // namespace

TEST(GridRanges, AreMergedAndComplemented)
{
    // A range is a start and a length, and the input may be unsorted. {0, 3} ends at 3 where {3,
    // 2} begins, so touching ranges join to {0, 5}; {8, 1} lies inside 7 to 10 and disappears in
    // {7, 4}.
    EXPECT_THAT(MergeRanges({{3, 2}, {0, 3}, {7, 4}, {8, 1}}), ElementsAre(TmRange{0, 5}, TmRange{7, 4}));
    // {1, 2} covers positions 1 and 2 of five, which leaves {0, 1} before it and {3, 2} behind it.
    EXPECT_THAT(RangesBetween({{1, 2}}, 5), ElementsAre(TmRange{0, 1}, TmRange{3, 2}));
    EXPECT_THAT(RangesBetween({{0, 5}}, 5), ElementsAre());
    EXPECT_THAT(RangesBetween({}, 5), ElementsAre()) << "without a match nothing is different";
}

TEST(GridOrder, ComparesWhatAColumnHolds)
{
    // Each case is the given texts, whether to sort descending, and the expected order. Where all
    // cells are numbers they compare by value, so 1,000 follows 10 and 100% is above 85%. One x
    // among them makes the column compare as text, and 10 comes before 9. A lone hyphen is below
    // the digits, so it ends a descending column of dates.
    const std::vector<std::tuple<std::vector<std::u16string>, bool, std::vector<std::u16string>>> cases = {
        {{u"9", u"10", u"1,000", u"-5"}, false, {u"-5", u"9", u"10", u"1,000"}},
        {{u"85%", u"100%", u"9%"}, true, {u"100%", u"85%", u"9%"}},
        {{u"9", u"10", u"x"}, false, {u"10", u"9", u"x"}},
        {{u"2026/01/02 00:00:00", u"-", u"2025/12/31 23:59:59"},
         true,
         {u"2026/01/02 00:00:00", u"2025/12/31 23:59:59", u"-"}},
    };
    for (const auto& [given, isDescending, sorted] : cases) {
        std::vector<std::pair<std::u16string, int>> rowTexts;
        for (const std::u16string& text : given)
            rowTexts.emplace_back(text, 0);
        GridRows rows = rowsOf(rowTexts, GridColumn::Comment);
        // std::less compares code units, which keeps the expected order independent of any locale.
        SortGridRows(rows, GridColumn::Comment, isDescending, std::less<std::u16string>());
        EXPECT_EQ(textsOf(rows, GridColumn::Comment), sorted);
    }
}

TEST(GridOrder, EqualRowsStayAsTheyWere)
{
    GridRows rows = rowsOf({{u"b", 1}, {u"a", 2}, {u"b", 3}, {u"a", 4}}, GridColumn::Creator);
    // Descending order must not be made by turning an ascending one round: that would give 3, 1,
    // 4, 2 instead of keeping equal rows in their old order.
    SortGridRows(rows, GridColumn::Creator, true, std::less<std::u16string>());
    std::vector<int> groups;
    for (const GridRow& row : rows)
        groups.push_back(row.group);
    EXPECT_THAT(groups, ElementsAre(1, 3, 2, 4));
}

TEST(GridFinderTest, GoesThroughTheRowsAndBeginsAgain)
{
    GridRows rows = rowsOf({{u"円の計算", 1}, {u"原文", 2}, {u"表の計算 ABC", 3}}, GridColumn::Source);
    // This mark from a search is there to be replaced: after the hit in this row, its list holds
    // the Found mark alone.
    rows[2].sourceMarks = {{0, 1, Highlight::PartialExact}};
    GridFinder finder;
    // The options hold the text as code page 932 bytes, so the Japanese word is converted first.
    GridFinder::options = {.text = platform::toCp932(u"計算").text};

    // The same finder and rows serve every call, so each search goes on from where the last one
    // stopped.
    const auto next = [&] {
        const GridFinder::Outcome outcome = finder.FindNext(rows, TextSide::Source);
        return std::pair(outcome.row, std::u16string(outcome.status));
    };
    EXPECT_EQ(next(), std::pair(0, std::u16string(u"見つかりました")));
    EXPECT_EQ(next(), std::pair(2, std::u16string())) << "a hit in the last row is a hit";
    // 計算 begins at unit 2 of the text and is two units long.
    EXPECT_THAT(rows[2].sourceMarks, ElementsAre(GridMark{2, 2, Highlight::Found}));
    EXPECT_EQ(next().first, 0);

    GridFinder::options.text = "zzz";
    EXPECT_EQ(next(), std::pair(-1, std::u16string(u"見つかりません")));
    // Without matchCase abc finds the ABC of row 2; with it no row matches.
    GridFinder::options.text = "abc";
    EXPECT_EQ(next(), std::pair(2, std::u16string(u"最初に戻って検索します")));
    GridFinder::options.matchCase = true;
    EXPECT_EQ(next().first, -1);
    // The options outlive this finder, so they go back to their defaults for whoever searches
    // next.
    GridFinder::options = {};
}

class GridRowsTest : public GridTest
{};

TEST_F(GridRowsTest, TranslationsOfOneSentenceMakeAGroup)
{
    // The first two pairs share source and creator but differ in date and translation, which
    // decides below which cells may be merged. The third has no creator and no date of its own.
    open("alpha", {{u"Press the button.", u"ボタンを押します。", u"鈴木", 0},
                   {u"Press the button.", u"ボタンを押してください。", u"鈴木", 86400},
                   {u"Press the big button.", u"大きなボタンを押します。"}});
    open("beta", {{u"Press the button.", u"ボタンを押せ。"}});
    const GridRows rows =
        MakeGridRows(*search(u"Press the button.", {TmSearchType::Exact, TmSearchType::Fuzzy}),
                     TmLanguage::English, TmLanguage::Japanese);
    ASSERT_EQ(rows.size(), 4u);
    // The two alpha rows share source number 1. The same sentence in beta gets number 2, because a
    // group does not reach across memories, and the fuzzy hit gets 3.
    EXPECT_THAT(textsOf(rows, GridColumn::SourceNumber), ElementsAre(u"1", u"1", u"2", u"3"));
    EXPECT_THAT(textsOf(rows, GridColumn::Number), ElementsAre(u"1", u"2", u"3", u"4"));
    EXPECT_THAT(textsOf(rows, GridColumn::Memory), ElementsAre(u"alpha", u"alpha", u"beta", u"alpha"));
    EXPECT_EQ(rows[0].texts[GridColumn::Similarity], u"100%");
    EXPECT_EQ(rows[3].texts[GridColumn::Date], u"-");
    EXPECT_EQ(rows[3].texts[GridColumn::Kind], u"H");

    EXPECT_EQ(MergedRows(rows, 1, GridColumn::Source).count(), 2);
    EXPECT_EQ(MergedRows(rows, 1, GridColumn::Creator).count(), 2);
    EXPECT_EQ(MergedRows(rows, 1, GridColumn::Date).count(), 1) << "each translation keeps its own date";
    EXPECT_EQ(MergedRows(rows, 1, GridColumn::Translation).count(), 1);
}

TEST_F(GridRowsTest, MarksFollowTheKindOfHit)
{
    open("alpha", {{u"Open the file menu", u"ファイルメニューを開く"},
                   {u"The meeting starts at 10 o'clock.", u"会議は10時に始まります。"}});
    // Gives an empty row when the search finds nothing, so a miss shows up as a failed expectation
    // and not as a crash.
    const auto first = [&](const std::u16string& query, TmSearchType type) {
        const auto results = search(query, {type});
        return results && results->Count()
                   ? MakeGridRows(*results, TmLanguage::English, TmLanguage::Japanese).at(0)
                   : GridRow();
    };
    const GridRow words = first(u"menu open", TmSearchType::Keyword);
    // Marks follow the order of the text, not of the query, and case does not matter: Open stands
    // at 0 and menu at 14.
    EXPECT_THAT(words.sourceMarks,
                ElementsAre(GridMark{0, 4, Highlight::Keyword}, GridMark{14, 4, Highlight::Keyword}));
    EXPECT_THAT(words.translationMarks, ElementsAre());
    EXPECT_EQ(words.texts[GridColumn::Similarity], u"-");

    const GridRow pattern = first(u"The meeting starts at 11 o'clock.", TmSearchType::AutoPattern);
    // The number stands at 22 in the source. In the translation it begins after three characters,
    // and the mark takes in the 時 behind it, hence length 3.
    EXPECT_THAT(pattern.sourceMarks, ElementsAre(GridMark{22, 2, Highlight::AutoPattern}));
    EXPECT_THAT(pattern.translationMarks, ElementsAre(GridMark{3, 3, Highlight::AutoPattern}));

    EXPECT_THAT(first(u"Open the file menus", TmSearchType::Fuzzy).sourceMarks, ElementsAre());
}

TEST_F(GridRowsTest, ResultsOfADroppedMemoryHaveNoRow)
{
    open("alpha", {{u"Yes", u"はい"}});
    open("beta", {{u"Yes", u"ええ"}});
    const auto results = search(u"Yes", {TmSearchType::Exact});
    // The results were found while both memories were open. Opening a list with beta alone drops
    // alpha before the rows are made, so its result must be passed over.
    mavo::App::GetInstance().OpenTmMemories({opened[1]});
    const GridRows rows = MakeGridRows(*results, TmLanguage::English, TmLanguage::Japanese);
    EXPECT_THAT(textsOf(rows, GridColumn::Translation), ElementsAre(u"ええ"));
    EXPECT_THAT(textsOf(rows, GridColumn::Memory), ElementsAre(u"beta"));
}
