// Which parts of a result's texts the grid marks, and how: what was found for an exact hit, what is different
// for a partial one.
#pragma once

#include "transmem/models/settings_file.h"
#include "transmem/search/tm_result.h"

#include <vector>

struct GridMark
{
    int start = 0, length = 0; // in UTF-16 units
    mavo::Highlight style = mavo::Highlight::Keyword;
    bool operator==(const GridMark&) const = default;
};
using GridMarks = std::vector<GridMark>; // in the order of the text, apart from one another

enum class TextSide { Source, Translation };
GridMarks MarksOfResult(const std::shared_ptr<mavo::TmResult>& result, mavo::TmLanguage language,
                        TextSide side);

// In order, with those that overlap or touch made one.
std::vector<mavo::TmRange> MergeRanges(std::vector<mavo::TmRange> ranges);
// What lies between them in a text of this length. Nothing when there are no ranges.
std::vector<mavo::TmRange> RangesBetween(const std::vector<mavo::TmRange>& ranges, int length);
