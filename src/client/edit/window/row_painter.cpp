/*
 * Paints one row of an edit pane at a time from a RowPicture, which already holds the runs,
 * colours and marks; only places are worked out here. paint() lays the paper first, then the
 * marks, the number, the two text columns and at last the lines. Text advances by the widths in
 * PaneFonts, the same ones for backgrounds, bars and letters, so these stay in line with each
 * other. Helpers change the painter's pen, font and brush freely; only the clip and the
 * antialiasing are kept from leaking into the next step.
 */
#include "client/edit/window/row_painter.h"

#include "platform/text/cp932.h"
#include "platform/window/fonts.h"
#include "platform/window/stored_text.h"

#include <QPainterPath>

using model::Side;
using platform::toQColor;

namespace {

constexpr int Margin = PaneLayout::Margin;
const QColor termGreen(0, 200, 0), termRed(255, 0, 0), markBlue(0, 0, 128);

} // namespace

RowPainter::RowPainter(QPainter& painter, const PaneLayout& layout, const PaneFonts& fonts, Colour lineColour)
    : painter(painter), layout(layout), fonts(fonts), lineColour(lineColour)
{}

void RowPainter::fill(QRectF area, Colour colour)
{
    painter.fillRect(area, toQColor(colour));
}

void RowPainter::paint(const RowPicture& picture, int top)
{
    // The strip left of the numbers is left out here, because paintMarks() fills it with a paper
    // of its own.
    fill(QRectF(layout.numberLeft(), top, layout.width - layout.numberLeft(), layout.lineHeight),
         picture.paper);
    paintMarks(picture, top);
    paintNumber(picture, top);
    for (const Side side : {Side::Source, Side::Target})
        paintColumn(picture.columns[side == Side::Target], picture, side, top);

    const int bottom = top + layout.lineHeight;
    // This also sets the pen with which the ruled line below is drawn, so it has to come first.
    paintColumnLines(picture, top, bottom);
    if (picture.ruledLine)
        painter.drawLine(picture.hasNumbers ? layout.numberLeft() : layout.textLeft(), bottom - Margin / 2,
                         layout.width, bottom - Margin / 2);
}

void RowPainter::paintMargin(const RowPicture& picture)
{
    // The paper covers the whole width at first; the mark paper then goes over its left part.
    fill(QRectF(0, 0, layout.width, Margin), picture.paper);
    fill(QRectF(0, 0, layout.numberLeft(), Margin), picture.markPaper);
    paintColumnLines(picture, 0, Margin);
}

void RowPainter::paintColumnLines(const RowPicture& picture, int top, int bottom)
{
    // Width 0 is Qt's cosmetic pen: one pixel wide under any scaling.
    painter.setPen(QPen(toQColor(lineColour), 0));
    for (const Side side : {Side::Source, Side::Target})
        if (side == Side::Target || picture.hasNumbers)
            painter.drawLine(layout.columnLeft(side), top, layout.columnLeft(side), bottom);
}

void RowPainter::paintColumn(const RowPicture::Column& column, const RowPicture& picture, Side side, int top)
{
    painter.save();
    // Starts one pixel to the right of the column line, so that no background covers it.
    // Intersecting keeps a narrower clip that the caller may have set.
    painter.setClipRect(QRectF(layout.columnLeft(side) + 1, top, layout.textWidth - 1, layout.lineHeight),
                        Qt::IntersectClip);
    // All backgrounds first: letters may reach a little into their neighbour's place.
    double x = layout.textX(side);
    for (const TextRun& run : column.runs) {
        if (run.background != picture.paper)
            fill(QRectF(x, top, run.width, layout.lineHeight), run.background);
        x += run.width;
    }
    if (column.rest != picture.paper)
        fill(QRectF(x, top, layout.columnRight(side) - Margin - x, layout.lineHeight), column.rest);
    // Back to the start of the column for the second pass, which takes the same steps as the
    // first.
    x = layout.textX(side);
    for (const TextRun& run : column.runs) {
        paintText(run, x, top);
        x += run.width;
    }
    painter.restore();
}

// Draws one run with its left edge at x. The bars go first, so that the letters stand on top of
// them where they reach below the baseline.
void RowPainter::paintText(const TextRun& run, double x, int top)
{
    constexpr int barHeight = 4;
    const double baseline = top + fonts.baseline();
    const QRectF bar(x, baseline, run.width, barHeight);
    if (run.redBar)
        painter.fillRect(bar, termRed);
    // With both bars, red is painted 4 high and green then covers its upper 2, so each shows half.
    if (run.greenBar)
        painter.fillRect(run.redBar ? bar.adjusted(0, 0, 0, -barHeight / 2) : bar, termGreen);
    // In a row 16 high this line lies at 14 and leaves the lowest pixel row free.
    if (run.composed)
        fill(QRectF(x, top + layout.lineHeight - 2, run.width, 1), run.colour);

    painter.setPen(toQColor(run.colour));
    // One call is enough for plain text: without kerning and shaping, the run is as wide as the
    // sum of its measured characters.
    if (!run.bold) {
        painter.setFont(fonts.font(run.font));
        painter.drawText(QPointF(x, baseline), platform::toQString(run.text));
        return;
    }
    // Bold letters are wider; each stays in the place that was measured.
    QFont bold = fonts.font(run.font);
    bold.setBold(true);
    painter.setFont(bold);
    // Steps by whole characters of one or two bytes, since cutting a pair would give two wrong
    // letters. The advance comes from the plain font, not from the bold one that draws.
    for (std::size_t byte = 0; byte < run.text.size();) {
        const std::size_t length = platform::characterLength(run.text, byte);
        const std::string_view character = std::string_view(run.text).substr(byte, length);
        painter.drawText(QPointF(x, baseline), platform::toQString(character));
        // Unsigned, because a char from 0x80 up may be negative and would spoil the key: 0x82 and
        // 0xA0 have to give 0x82A0.
        const auto first = static_cast<unsigned char>(character.front());
        x += fonts.width(
            run.font, length == 2 ? model::DoubleByte(first << 8 | static_cast<unsigned char>(character[1]))
                                  : model::DoubleByte(first));
        byte += length;
    }
}

void RowPainter::paintNumber(const RowPicture& picture, int top)
{
    const RowPicture::Number& number = picture.number;
    const QRectF cell(layout.numberLeft(), top, layout.numberWidth, layout.lineHeight);
    if (number.background != picture.paper)
        fill(cell, number.background);
    // The background above is painted even for a row without a number.
    if (number.text.empty())
        return;
    const double width = layout.numberWidth;
    // Summed up to align the number at the right: in a cell of 40 with a margin of 4, three digits
    // of 7 start at 40 - 4 - 21 = 15.
    double textWidth = 0;
    for (const char digit : number.text)
        textWidth += fonts.width(PaneFont::European, model::DoubleByte(digit));
    painter.setPen(toQColor(number.colour));
    painter.setFont(fonts.font(PaneFont::European));
    painter.drawText(QPointF(cell.left() + width - Margin - textWidth, top + fonts.baseline()),
                     platform::toQString(number.text));
}

// Marks

void RowPainter::paintMarks(const RowPicture& picture, int top)
{
    // Marks and bookmark are placed in cells as wide as a digit, each in the middle of its strip.
    // The bookmark comes last and so lies over the mark when bookmarkAmongMarks puts both into one
    // cell.
    fill(QRectF(0, top, layout.numberLeft(), layout.lineHeight), picture.markPaper);
    const QRectF column(layout.bookmarkWidth, top, layout.markWidth, layout.lineHeight);
    if (picture.pressedMark)
        fill(column, *picture.pressedMark);
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    const int width = fonts.characterWidth();
    const QRectF cell(column.left() + (layout.markWidth - width) / 2.0, top, width, layout.lineHeight);
    const auto isDarkColour = [](Colour colour) { return toQColor(colour).lightness() < 128; };
    const bool isDark = isDarkColour(picture.markPaper);
    // The mark has to stand out from what is really beneath it, which is the pressed colour if
    // there is one.
    paintMark(picture.mark, cell,
              isDarkColour(picture.pressedMark.value_or(picture.markPaper)) ? QColor(Qt::white) : markBlue);
    if (picture.bookmark) {
        const double left = picture.bookmarkAmongMarks ? cell.left() : (layout.bookmarkWidth - width) / 2.0;
        paintBookmark(QRectF(left, top, width, layout.lineHeight), toQColor(*picture.bookmark),
                      isDark ? QColor(220, 220, 220) : QColor(70, 70, 70));
    }
    painter.restore();
}

// Draws a shape in fractions of the cell, so that it grows with the font. Pen and brush stay
// changed afterwards; paintMarks() restores them.
void RowPainter::paintMark(SentenceMark mark, QRectF cell, QColor colour)
{
    using Shape = SentenceMark::Shape;
    const double w = cell.width(), h = cell.height(), x = cell.left(), y = cell.top(), middle = y + h / 2;
    const double stroke = std::max(1.0, w / 7);
    painter.setPen(QPen(colour, stroke));
    painter.setBrush(Qt::NoBrush);
    // Points to the right, with its upright side at a quarter of the cell's width; size is its
    // height.
    const auto triangle = [&](double top, double size) {
        const QPointF corners[] = {
            {x + w / 4, top}, {x + w * 3 / 4, top + size / 2}, {x + w / 4, top + size}};
        painter.setPen(Qt::NoPen);
        painter.setBrush(colour);
        painter.drawPolygon(corners, 3);
    };
    switch (mark.shape) {
    case Shape::None:
        break;
    case Shape::Lock:
    case Shape::UserLock:
        paintLock(cell, colour, mark.shape == Shape::Lock);
        break;
    case Shape::Title:
        painter.drawLine(QPointF(x + stroke, y + h / 4), QPointF(x + w - stroke, y + h / 4));
        painter.drawLine(QPointF(x + w / 2, y + h / 4), QPointF(x + w / 2, y + h * 3 / 4));
        break;
    case Shape::Square:
        painter.fillRect(cell.adjusted(w / 8, h / 3, -w / 8, -h / 3), colour);
        break;
    case Shape::Arc:
        // Qt counts angles in sixteenths of a degree, anticlockwise from three o'clock. From 90
        // over 180 degrees gives the left half, so the part of the rectangle that sticks out of
        // the cell stays empty.
        painter.drawArc(QRectF(x + w / 4, y + h / 4, w, h / 2), 90 * 16, 180 * 16);
        break;
    case Shape::Triangle:
        triangle(middle - w / 2, w);
        break;
    case Shape::DoubleTriangle:
        // For a width of 10 around a middle of 20, the two reach from 10 to 19 and from 21 to 30.
        triangle(middle - w, w * 0.9);
        triangle(middle + w * 0.1, w * 0.9);
        break;
    case Shape::Digit:
        painter.setFont(fonts.font(PaneFont::European));
        painter.drawText(QPointF(x, y + fonts.baseline()), QString::number(mark.digit));
        break;
    }
}

void RowPainter::paintLock(QRectF cell, QColor colour, bool filled)
{
    const double w = cell.width();
    const QRectF body(cell.left() + w * 0.08, cell.center().y(), w * 0.84, w * 0.65);
    // The centre of this ellipse lies on the upper edge of the body, so the half that is drawn
    // ends just there.
    const QRectF shackle(cell.left() + w * 0.22, body.top() - w * 0.42, w * 0.56, w * 0.84);
    painter.setPen(QPen(colour, std::max(1.0, w / 8)));
    painter.drawArc(shackle, 0, 180 * 16);
    painter.setBrush(filled ? QBrush(colour) : Qt::NoBrush);
    painter.drawRect(body);
}

void RowPainter::paintBookmark(QRectF cell, QColor colour, QColor pole)
{
    // The height follows the width but stays within the row: a cell of 10 by 20 gives 14, a cell
    // of 10 by 12 only 10.
    const double w = cell.width(), height = std::min(w * 1.4, cell.height() - 2);
    const QRectF flag(cell.left() + w * 0.2, cell.top() + (cell.height() - height) / 2, w * 0.75,
                      height * 0.55);
    painter.setPen(QPen(pole, 1));
    painter.setBrush(colour);
    painter.drawRect(flag);
    // The pole runs over the full height while the flag takes the upper 55 percent; the last line
    // is the foot.
    painter.fillRect(QRectF(flag.left() - 1, flag.top(), 2, height), pole);
    painter.fillRect(QRectF(cell.left(), flag.top() + height - 1, w * 0.6, 1), pole);
}
