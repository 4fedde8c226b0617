// The columns of a pane, left to right: bookmarks, marks, sentence numbers, source text, translation. Plain
// arithmetic over the pane's size, its fonts and the display switches of the settings.
#pragma once

#include "client/data/model/positions.h"
#include "client/data/settings/setting_records.h"
#include "client/edit/text_measurer.h"

enum class PaneRegion { Source, Target, Numbers, Marks, Bookmarks, Outside };

constexpr bool isText(PaneRegion region)
{
    return region == PaneRegion::Source || region == PaneRegion::Target;
}

struct PaneLayout
{
    static constexpr int Margin = 4;

    int width = 0, height = 0;
    int lineHeight = 1;
    int bookmarkWidth = 0, markWidth = 0, numberWidth = 0;
    int textWidth = 0; // of each text column
    bool choosesSentences = true;

    PaneLayout() = default;
    PaneLayout(int width, int height, const EditorDisplayRecord& switches, int digits,
               const TextMeasurer& measurer);

    int numberLeft() const { return bookmarkWidth + markWidth; }
    int textLeft() const { return numberLeft() + numberWidth; }
    int columnLeft(model::Side side) const
    {
        return textLeft() + (side == model::Side::Target ? textWidth : 0);
    }
    int columnRight(model::Side side) const { return columnLeft(side) + textWidth; }
    int textX(model::Side side) const { return columnLeft(side) + Margin; }
    int wrapWidth() const { return textWidth - 2 * Margin; }

    // Rows that are visible as a whole, and the place of one.
    int rowCount() const;
    int shownRowCount() const; // with those that are cut off at the bottom; at least one more
    int rowTop(int row) const { return Margin + row * lineHeight; }
    int rowAt(double y) const; // 0 for the top margin; may lie beyond the last row

    PaneRegion regionAt(double x) const;
};
