/*
 * Wraps the engine's search hits for the pane and the host. TmResults makes one TmResult per hit
 * while it is constructed, and they share one list of the searched paths, which turns a hit's
 * memory index into a path. Without a hit, reading texts, entries or search methods throws, while
 * the score and the spans fall back to zero and empty. For the host, the search methods are
 * reduced to one code and the matched spans are inverted into the stretches left uncovered.
 */
#include "transmem/search/tm_result.h"

#include "transmem/api/orlam_exports.h"
#include "transmem/models/app.h"
#include "transmem/models/error_texts.h"
#include "transmem/models/tm_entry.h"

#include <algorithm>

namespace mavo {

namespace {

// The first position behind the range: {3, 4} ends at 7.
int endOf(const TmRange& range)
{
    return range.offset + range.length;
}

// Takes `span` out of the one range that holds it; out of none when it lies in several.
void cutOut(const TmRange& span, std::vector<TmRange>& ranges)
{
    const auto holder = std::find_if(ranges.begin(), ranges.end(), [&](const TmRange& range) {
        return range.offset <= span.offset && endOf(range) >= endOf(span);
    });
    if (holder == ranges.end())
        return;
    // Both remainders are worked out before the erase, which invalidates holder. Taking {3, 4} out
    // of {0, 10} leaves {0, 3} and {7, 3}.
    const TmRange before{holder->offset, span.offset - holder->offset};
    const TmRange behind{endOf(span), endOf(*holder) - endOf(span)};
    auto place = ranges.erase(holder);
    // The rear part goes in first and place then points at it, so the front part lands before it
    // and the order of the text is kept.
    if (behind.length > 0)
        place = ranges.insert(place, behind);
    if (before.length > 0)
        ranges.insert(place, before);
}

} // namespace

TmResult::TmResult(EngineObject<mvtm::TMSearchHit> hit, TmSearchedPaths searched)
    : hit(std::move(hit)), searched(std::move(searched))
{}

mvtm::TMSearchHit& TmResult::engineHit(std::u16string_view whatFailed) const
{
    if (!hit)
        throw Exception(AppendAccessViolation(std::u16string(whatFailed)));
    return *hit;
}

std::u16string TmResult::GetText(TmLanguage language) const
{
    const char16_t* text = engineHit().GetText(TmLanguageUtil::ToPrimaryLanguageId(language));
    return text ? text : u"";
}

double TmResult::GetScore() const
{
    return hit ? hit->GetScore() : 0;
}

std::vector<TmSearchType> TmResult::GetSearchTypes() const
{
    return ToSearchTypes(engineHit(u"翻訳メモリ検索に使用した検索方法取得に失敗しました。").GetMethod());
}

unsigned TmResult::GetEntryCount() const
{
    return static_cast<unsigned>(engineHit().GetEntryCount());
}

std::shared_ptr<TmEntry> TmResult::GetEntry(unsigned index) const
{
    mvtm::TMEntry* const entry = engineHit().GetEntry(static_cast<int>(index));
    if (!entry)
        throw Exception(u"検索に使用したエントリーの取得に失敗しました。");
    return std::make_shared<TmEntry>(ShareEngineObject(entry));
}

int TmResult::GetMemoryIndex(unsigned entry) const
{
    return engineHit(u"翻訳メモリ検索に使用した辞書のインデックス取得に失敗しました。")
        .IndexOfMemory(static_cast<int>(entry));
}

platform::Path TmResult::GetMemoryPath(unsigned entry) const
{
    const int index = GetMemoryIndex(entry);
    // The index counts in the list as it was when the search ran. One outside it, such as -1,
    // gives an empty path.
    const bool isKnown = index >= 0 && static_cast<std::size_t>(index) < searched->size();
    return isKnown ? (*searched)[static_cast<std::size_t>(index)] : platform::Path();
}

std::shared_ptr<TmMemory> TmResult::FindMemory(unsigned entry) const
{
    return FindTmMemoryByPath(GetMemoryPath(entry));
}

std::vector<TmRange> TmResult::GetMatchRanges(TmLanguage language) const
{
    const std::u16string text = hit ? GetText(language) : std::u16string();
    if (text.empty())
        return {};
    // The whole text starts as uncovered, and the matched spans are cut out of it. For 10 units
    // with a matched span {3, 4} and a part {5, 1} the result is {0, 3}, {7, 3}, {5, 1}: the parts
    // are appended, so the list as a whole is not sorted.
    std::vector<TmRange> ranges{{0, static_cast<int>(text.size())}};
    for (const TmRange& span : GetMatchedSpans(language))
        cutOut(span, ranges);
    const std::vector<TmRange> parts = GetPartSpans(language);
    ranges.insert(ranges.end(), parts.begin(), parts.end());
    return ranges;
}

std::vector<TmRange> TmResult::GetMatchedSpans(TmLanguage language) const
{
    const TmRange* spans = nullptr;
    const int count = hit ? hit->GetMatchedSpans(TmLanguageUtil::ToPrimaryLanguageId(language), &spans) : 0;
    // Without a hit, spans is null and count is 0, which makes an empty vector. Otherwise the
    // spans are copied out of the engine's array.
    return {spans, spans + count};
}

std::vector<TmRange> TmResult::GetPartSpans(TmLanguage language) const
{
    const TmRange* spans = nullptr;
    const int count = hit ? hit->GetPartSpans(TmLanguageUtil::ToPrimaryLanguageId(language), &spans) : 0;
    return {spans, spans + count};
}

std::vector<TmKeywordRange> TmResult::GetKeywordRanges() const
{
    const TmKeywordRange* spans = nullptr;
    const int count = hit ? hit->GetKeywordSpans(&spans) : 0;
    return {spans, spans + count};
}

TmResults::TmResults(EngineObject<mvtm::TMSearchResults> results, std::vector<platform::Path> searched)
    : results(std::move(results)),
      searched(std::make_shared<const std::vector<platform::Path>>(std::move(searched)))
{
    // MakeResult() reads both members, so they must be set before this call.
    Fill();
}

void TmResults::Fill()
{
    Clear();
    if (!results)
        throw Exception(ErrorText::AccessViolation());
    for (int i = 0; i < results->GetCount(); ++i)
        Add(MakeResult(i));
}

std::shared_ptr<TmResult> TmResults::MakeResult(int index) const
{
    mvtm::TMSearchHit* const hit = results->GetHit(index);
    if (!hit)
        throw Exception(AppendAccessViolation(u"翻訳メモリ検索結果の取得に失敗しました。"));
    return std::make_shared<TmResult>(ShareEngineObject(hit), searched);
}

int ToHostTranType(const std::shared_ptr<TmResult>& result)
{
    constexpr std::pair<TmSearchType, int> codes[] = {
        {TmSearchType::Fuzzy, TmTranslationType::Similar},
        {TmSearchType::PartialPattern, TmTranslationType::PartialPattern},
        {TmSearchType::PartialExact, TmTranslationType::PartialExact},
        {TmSearchType::AutoPattern, TmTranslationType::AutoPattern},
        {TmSearchType::Pattern, TmTranslationType::Pattern},
        {TmSearchType::Exact, TmTranslationType::Exact},
    };
    const std::vector<TmSearchType> types = result ? result->GetSearchTypes() : std::vector<TmSearchType>();
    // The order of the table decides when a hit has several methods: {Exact, Fuzzy} gives Similar,
    // because the row of Fuzzy comes first. A null result, or one found only by a method without a
    // row, such as Keyword, gives None.
    for (const auto& [type, code] : codes) {
        if (std::find(types.begin(), types.end(), type) != types.end())
            return code;
    }
    return TmTranslationType::None;
}

} // namespace mavo
