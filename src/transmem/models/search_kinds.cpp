/*
 * Translates between the search kinds of the module and the numbers of the engine. Lists of
 * methods and options become one bit mask each by way of a table of pairs, and a mask of methods
 * can be turned back into a list. The results of checking pattern tags have a table of their own,
 * where the position of a row is the module's value, so that it serves both the conversion and the
 * message.
 */
#include "transmem/models/search_kinds.h"

#include "engine/include/engine_api.h"
#include "transmem/models/code_table.h"

namespace mavo {

namespace {

// The order here is also the order in which ToSearchTypes() lists its results.
constexpr CodePair searchMethods[] = {
    {TmSearchTypes::Keyword, mvtm::Keyword},
    {TmSearchTypes::Wildcard, mvtm::Wildcard},
    {TmSearchTypes::Learn, mvtm::Learn},
    {TmSearchTypes::Exact, mvtm::Exact},
    {TmSearchTypes::Pattern, mvtm::Pattern},
    {TmSearchTypes::AutoPattern, mvtm::AutoPattern},
    {TmSearchTypes::PartialExact, mvtm::PartialExact},
    {TmSearchTypes::PartialPattern, mvtm::PartialPattern},
    {TmSearchTypes::Fuzzy, mvtm::Fuzzy},
    {TmSearchTypes::Translate, mvtm::Translate},
    {TmSearchTypes::All, mvtm::AllMethods},
};

constexpr CodePair searchOptions[] = {
    {TmSearchOptions::IgnoreCase, mvtm::IgnoreCase},
    {TmSearchOptions::IgnoreSpaces, mvtm::IgnoreSpaces},
    {TmSearchOptions::IgnorePunctuation, mvtm::IgnorePunctuation},
    {TmSearchOptions::RecursivePatterns, mvtm::RecursivePatterns},
    {TmSearchOptions::PaneSearch, mvtm::PaneSearch},
};

// By the values of TmAnalyzePatternTagResult.
struct PatternResult
{
    int engineCode;
    std::u16string_view text;
};
// A row moved or added in the middle changes the meaning of the rows after it. Row 0 is Ok, row 3
// PatternTooMany, and row 16 the last.
constexpr PatternResult patternResults[] = {
    {mvtm::Ok, u"文型タグに異常はありません。"},
    {mvtm::PatternNone, u"文型タグがありません。文型文ではありません。"},
    {mvtm::PatternAllValues, u"文型タグ値を含んでいます。"},
    {mvtm::PatternTooMany, u"利用できる文型タグの最大数は10個までです。"},
    {mvtm::PatternAdjacent, u"文型タグを並べて書くことはできません。"},
    {mvtm::PatternNested, u"文型タグの中に文型タグを書くことはできません。"},
    {mvtm::PatternUnclosed, u"文型タグが閉じていません。"},
    {mvtm::PatternNoName, u"文型タグ名が空です。"},
    {mvtm::PatternSameName, u"同じ名前の文型タグが複数存在します。"},
    {mvtm::PatternEmptyGeneration, u"文型タグの生成情報が空です。[/] しかありません。"},
    {mvtm::PatternEmptyValue, u"文型タグ値が空です。[=] しかありません。"},
    {mvtm::PatternSomeValues, u"文型タグ値の足りない箇所があります。"},
    {mvtm::PatternCounts, u"原文と訳文で文型タグ数が異なります。"},
    {mvtm::PatternPairing, u"文型タグ名が原文と訳文で対になっていません。"},
    {mvtm::PatternOnlyTags, u"文型タグしかありません。"},
    {mvtm::PatternPartOrder, u"文型タグのフォーマットに不整合があります。"},
    {mvtm::PatternEmptyAnalysis, u"文型タグの解析情報が空です。[#] しかありません。"},
};

} // namespace

std::uint32_t ToEngineSearchMethods(const std::vector<TmSearchType>& types)
{
    return static_cast<std::uint32_t>(ToBits<TmSearchType>(searchMethods, types));
}

std::vector<TmSearchType> ToSearchTypes(std::uint32_t methods)
{
    std::vector<TmSearchType> types;
    for (const CodePair& pair : searchMethods) {
        const auto bits = static_cast<std::uint32_t>(pair.code);
        // Needs all bits of a row, as one may stand for several: bits 6 match a mask of 7 but not
        // one of 5.
        if ((methods & bits) == bits)
            types.emplace_back(pair.value);
    }
    return types;
}

std::uint32_t ToEngineSearchOptions(const std::vector<TmSearchOption>& options)
{
    return static_cast<std::uint32_t>(ToBits<TmSearchOption>(searchOptions, options));
}

TmSearchResultSortBy ToTmSearchResultSortBy(int stored)
{
    // A stored number that is neither of the two falls back to Newest.
    const bool isKnown =
        stored == TmSearchResultSortBy::Creator || stored == TmSearchResultSortBy::DocumentName;
    return isKnown ? stored : TmSearchResultSortBy::Newest;
}

TmAnalyzePatternTagResult ToTmAnalyzePatternTagResult(int engineCode)
{
    const auto found = std::ranges::find(patternResults, engineCode, &PatternResult::engineCode);
    // A code without a row counts as Good.
    if (found == std::end(patternResults))
        return TmAnalyzePatternTagResult::Good;
    // The distance from the first row is the result: PatternUnclosed stands in row 6 and gives 6.
    return static_cast<std::int32_t>(found - patternResults);
}

std::u16string GetAnalyzePatternTagResultText(TmAnalyzePatternTagResult result)
{
    // A negative value becomes a huge index, so the one comparison below catches both ends: -1 and
    // 17 both give the text for an unknown error.
    const auto index = static_cast<std::size_t>(result.Value());
    return std::u16string(index < std::size(patternResults) ? patternResults[index].text
                                                            : u"未知のエラーです。");
}

} // namespace mavo
