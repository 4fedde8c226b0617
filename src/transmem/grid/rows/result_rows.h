// The rows of the result grid: their texts, their marks, their groups and their order.
//
// Each row carries its result, so that it can be found again wherever sorting has moved the row. Rows that
// show the same source text from the same memory with the same score make a group; adjacent ones of a group
// show what they have in common once.
#pragma once

#include "transmem/grid/rows/grid_columns.h"
#include "transmem/grid/rows/highlights.h"

struct GridRow
{
    std::shared_ptr<mavo::TmResult> result;
    std::array<std::u16string, GridColumn::Count> texts;
    GridMarks sourceMarks, translationMarks;
    std::uint32_t memoryColour = 0; // 0x00BBGGRR
    int group = 0;
};
constexpr int ColumnOf(TextSide side)
{
    return side == TextSide::Source ? GridColumn::Source : GridColumn::Translation;
}
using GridRows = std::vector<GridRow>;

// Without results that have no entry, or whose memory is gone.
GridRows MakeGridRows(const mavo::TmResults& results, mavo::TmLanguage source, mavo::TmLanguage translation);
// Numbers the groups of adjacent rows from 1.
void GroupGridRows(GridRows& rows);

// The rows from `first` to before `last` are of one group and have the same text in the column. Numbers and
// texts of translations stand alone.
struct RowRange
{
    int first = 0, last = 0;
    int count() const { return last - first; }
};
RowRange MergedRows(const GridRows& rows, int row, int column);

// By dates or numbers where a column has nothing else, else by texts. Equal rows keep their order. `isLess`
// compares texts as the user's language does.
void SortGridRows(GridRows& rows, int column, bool isDescending,
                  const std::function<bool(const std::u16string&, const std::u16string&)>& isLess);
