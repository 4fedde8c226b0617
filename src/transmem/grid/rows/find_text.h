// The grid's search for words in one of its two columns of texts.
//
// It goes through the rows from where it was last, up to the last row; the next search begins at the first
// again. The place outlives the rows, so it may lie behind them.
#pragma once

#include "transmem/dialogs/find_text_dialog.h"
#include "transmem/grid/rows/result_rows.h"

class GridFinder
{
public:
    static inline TmFindOptions options; // those of the last search, in whichever grid

    void Begin(int firstRow);

    struct Outcome
    {
        int row = -1;               // -1: not found
        std::u16string_view status; // empty: the status line stays as it is
    };
    // Marks what it finds, in the place of the row's other marks.
    Outcome FindNext(GridRows& rows, TextSide side);

private:
    int row = 0;
    bool isAtEnd = false;
};
