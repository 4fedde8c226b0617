/*
 * Turns the spans that a result carries into marks for one of its texts. The kind of match decides
 * whether the matched parts, the gaps between them, the keywords or nothing is marked. Ranges are
 * merged first and then cut to the text, which keeps the marks in order and apart.
 */
#include "transmem/grid/rows/highlights.h"

#include "transmem/api/orlam_exports.h"

#include <algorithm>

using mavo::Highlight;
using mavo::TmRange;

namespace {

int endOf(const TmRange& range)
{
    return range.offset + range.length;
}

std::vector<TmRange> keywordsInText(const mavo::TmResult& result)
{
    std::vector<TmRange> ranges;
    for (const mavo::TmKeywordRange& keyword : result.GetKeywordRanges())
        ranges.push_back(keyword.text);
    return ranges;
}

GridMarks marksOf(const std::vector<TmRange>& ranges, int length, Highlight style)
{
    GridMarks marks;
    for (const TmRange& range : MergeRanges(ranges)) {
        // Cuts off what lies outside the text: offset -2 with length 5 becomes {0, 3}. A range
        // that is wholly outside leaves no mark.
        const int start = std::max(range.offset, 0), end = std::min(endOf(range), length);
        if (start < end)
            marks.push_back({start, end - start, style});
    }
    return marks;
}

} // namespace

std::vector<TmRange> MergeRanges(std::vector<TmRange> ranges)
{
    // Once sorted by offset, a range can only meet the last merged one. {0, 3}, {3, 2} and {7, 1}
    // become {0, 5} and {7, 1}; the larger end is taken because a range may lie inside the one
    // before.
    std::ranges::sort(ranges, {}, &TmRange::offset);
    std::vector<TmRange> merged;
    for (const TmRange& range : ranges) {
        if (merged.empty() || range.offset > endOf(merged.back()))
            merged.push_back(range);
        else
            merged.back().length = std::max(endOf(merged.back()), endOf(range)) - merged.back().offset;
    }
    return merged;
}

std::vector<TmRange> RangesBetween(const std::vector<TmRange>& ranges, int length)
{
    if (ranges.empty())
        return {};
    std::vector<TmRange> between;
    int end = 0;
    // In a text of length 10, {2, 3} and {7, 1} leave {0, 2}, {5, 2} and {8, 2}.
    for (const TmRange& range : MergeRanges(ranges)) {
        if (range.offset > end)
            between.push_back({end, range.offset - end});
        end = endOf(range);
    }
    if (end < length)
        between.push_back({end, length - end});
    return between;
}

GridMarks MarksOfResult(const std::shared_ptr<mavo::TmResult>& result, mavo::TmLanguage language,
                        TextSide side)
{
    const int length = int(result->GetText(language).size());
    const auto parts = [&](Highlight style) {
        return marksOf(result->GetPartSpans(language), length, style);
    };
    const auto differences = [&](Highlight style) {
        return marksOf(RangesBetween(result->GetMatchedSpans(language), length), length, style);
    };
    // Partial hits mark what was not matched, and without matched spans they get no marks at all.
    // Exact hits and keywords are marked on the source side alone, patterns on both.
    switch (mavo::ToHostTranType(result)) {
    case TmTranslationType::Exact:
        return side == TextSide::Source ? parts(Highlight::Exact) : GridMarks();
    case TmTranslationType::Pattern:
        return parts(Highlight::Exact);
    case TmTranslationType::AutoPattern:
        return parts(Highlight::AutoPattern);
    case TmTranslationType::PartialExact:
        return differences(Highlight::PartialExact);
    case TmTranslationType::PartialPattern:
        return differences(Highlight::PartialPattern);
    case TmTranslationType::Similar:
        return {};
    default:
        return side == TextSide::Source ? marksOf(keywordsInText(*result), length, Highlight::Keyword)
                                        : GridMarks();
    }
}
