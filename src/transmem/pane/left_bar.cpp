/*
 * Paints three labels in one column, each with its characters one below the other and centred in a
 * row whose height LayoutLabels() has stored.
 */
#include "transmem/pane/left_bar.h"

#include <QPainter>

CLeftBar::CLeftBar(QWidget* parent) : QWidget(parent)
{
    QFont small = font();
    small.setPixelSize(12);
    setFont(small);
}

void CLeftBar::LayoutLabels(int sourceHeight, int translationHeight, int resultsHeight)
{
    heights[0] = sourceHeight;
    heights[1] = translationHeight;
    heights[2] = resultsHeight;
    update();
}

QSize CLeftBar::sizeHint() const
{
    // One full-width character and 6 pixels of room; the height is left to the layout.
    return {fontMetrics().horizontalAdvance(u'原') + 6, 0};
}

// The names are written from top to bottom.
void CLeftBar::paintEvent(QPaintEvent*)
{
    static const QString names[3] = {u"原文"_qs, u"訳文"_qs, u"検索結果"_qs};
    QPainter painter(this);
    const int line = fontMetrics().ascent() + 1;
    int top = 0;
    for (int row = 0; row < 3; top += heights[row++]) {
        const int length = int(names[row].size()) * line;
        // With lines of 12 pixels a name of two characters is 24 high, so in a row of 60 it begins
        // 18 below the top. In a row that is too low it begins at the top, and the clipping cuts
        // off the rest.
        int y = top + std::max(heights[row] - length, 0) / 2;
        painter.setClipRect(0, top, width(), heights[row]);
        for (const QChar character : names[row]) {
            painter.drawText(QRect(0, y, width(), line), Qt::AlignCenter | Qt::TextDontClip, character);
            y += line;
        }
    }
}
