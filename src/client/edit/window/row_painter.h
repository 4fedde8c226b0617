// Draws the rows of an edit pane.
#pragma once

#include "client/edit/pane_layout.h"
#include "client/edit/row_picture.h"
#include "client/edit/window/pane_fonts.h"

#include <QPainter>

// Keeps references to the painter, the layout and the fonts, which must therefore outlive it. Only
// the line colour is a copy.
class RowPainter
{
public:
    RowPainter(QPainter& painter, const PaneLayout& layout, const PaneFonts& fonts, Colour lineColour);

    void paint(const RowPicture& picture, int top);
    void paintMargin(const RowPicture& picture); // above the first row

private:
    // Needs the whole picture as well, because only backgrounds that differ from its paper are
    // painted.
    void paintColumn(const RowPicture::Column& column, const RowPicture& picture, model::Side side, int top);
    void paintText(const TextRun& run, double x, int top);
    void paintNumber(const RowPicture& picture, int top);
    void paintMarks(const RowPicture& picture, int top);
    // Changes pen, brush and font without restoring them, so it is called between save() and
    // restore().
    void paintMark(SentenceMark mark, QRectF cell, QColor colour);
    void paintLock(QRectF cell, QColor colour, bool filled);
    void paintBookmark(QRectF cell, QColor colour, QColor pole);
    void paintColumnLines(const RowPicture& picture, int top, int bottom);
    void fill(QRectF area, Colour colour);

    QPainter& painter;
    const PaneLayout& layout;
    const PaneFonts& fonts;
    const Colour lineColour;
};
