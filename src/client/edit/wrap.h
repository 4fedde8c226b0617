// Where the rows of a text end in a column of a given width.
#pragma once

#include "client/edit/text_cells.h"

#include <vector>

class CeditNWrap
{
public:
    // A column narrower than the first character has one row without text.
    void Wrap(const MeasuredText& text, double width);

    int rowCount() const { return int(ends.size()); }
    // Bytes; beyond the last row both are the end of the text.
    int GetRowStart(int row) const { return row <= 0 ? 0 : GetRowEnd(row - 1); }
    int GetRowEnd(int row) const { return row < rowCount() ? ends[std::size_t(row)] : size; }

private:
    std::vector<int> ends;
    int size = 0;
};
