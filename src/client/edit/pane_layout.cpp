/*
 * Turns the pane's size and the display switches into fixed column widths when constructed, then
 * finds rows and columns for pixel places by arithmetic on them.
 */
#include "client/edit/pane_layout.h"

#include <algorithm>

PaneLayout::PaneLayout(int width, int height, const EditorDisplayRecord& switches, int digits,
                       const TextMeasurer& measurer)
    : width(width), height(height), lineHeight(std::max(1, measurer.lineHeight())),
      choosesSentences(switches.choosesSentences)
{
    const int character = measurer.characterWidth();
    bookmarkWidth = switches.bookmarks ? character + Margin : 0;
    markWidth = switches.attributes ? character + Margin : character / 2;
    numberWidth = switches.numbers ? digits * character + 2 * Margin : character / 2;
    textWidth = std::max(0, width - textLeft()) / 2;
}

int PaneLayout::rowCount() const
{
    // A last row that lacks one pixel still counts as whole: a height of 107 with lines of 20
    // gives (107 - 8 + 1) / 20 = 5.
    return std::max(0, (height - 2 * Margin + 1) / lineHeight);
}

int PaneLayout::shownRowCount() const
{
    const int touched = (height - Margin + lineHeight - 1) / lineHeight;
    return std::max({touched, rowCount() + 1, 2});
}

int PaneLayout::rowAt(double y) const
{
    return y < Margin ? 0 : int(y - Margin) / lineHeight;
}

PaneRegion PaneLayout::regionAt(double x) const
{
    if (x < 0 || x >= width)
        return PaneRegion::Outside;
    if (x < bookmarkWidth)
        return PaneRegion::Bookmarks;
    if (x < numberLeft())
        return PaneRegion::Marks;
    // When sentences cannot be chosen, the strip of numbers counts as source text.
    if (choosesSentences && x < textLeft())
        return PaneRegion::Numbers;
    return x < columnLeft(model::Side::Target) ? PaneRegion::Source : PaneRegion::Target;
}
