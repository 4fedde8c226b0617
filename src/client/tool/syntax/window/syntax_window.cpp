/*
 * Draws a sentence as a row of words, with translations and part of speech marks below them and
 * brackets for the phrases underneath. Layout measures the segments once, without scrolling, and
 * painting, phrase extents and the scroll bar work from those numbers. A new font therefore needs
 * Layout again, while a new size needs only the scroll range. The dialog around it gives the view
 * its whole area.
 */
#include "client/tool/syntax/window/syntax_window.h"

#include "platform/window/stored_text.h"

#include <QEvent>
#include <QPainter>
#include <QScreen>
#include <QScrollBar>

#include <algorithm>

CtoolAnalyzeWnd::CtoolAnalyzeWnd(SyntaxLayout layout, QWidget* parent)
    : QAbstractScrollArea(parent), syntax(std::move(layout))
{
    // Set before Layout, which measures with it.
    setFont(QFont(u"ＭＳ Ｐゴシック"_qs, 11));
    setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOn);
    Layout();
}

QString CtoolAnalyzeWnd::part(const std::string& text, const AnalysisRecord::Range& range) const
{
    // substr throws for a start behind the end, so that is caught here. A length that reaches too
    // far is simply cut.
    if (range.start < 0 || range.length < 0 || range.start > int(text.size()))
        return {};
    return platform::toQString(
        std::string_view(text).substr(std::size_t(range.start), std::size_t(range.length)));
}

void CtoolAnalyzeWnd::Layout()
{
    const QFontMetrics metrics = fontMetrics();
    textHeight = metrics.height();
    gap = metrics.averageCharWidth();
    markWidth = metrics.horizontalAdvance(u"漢"_qs);
    bracketsWidth = metrics.horizontalAdvance(u"[]"_qs);
    total = 0;
    segments.clear();
    // Adds one extent for each segment, in the same order: drawSegment and extentOf use one index
    // for both lists. With widths 30 and 20 and a gap of 6, the starts are 0 and 36 and total is
    // 62.
    for (const SyntaxSegment& segment : syntax.segments) {
        int width = metrics.horizontalAdvance(part(syntax.source, segment.source));
        if (segment.translation)
            width =
                std::max(width, metrics.horizontalAdvance(part(syntax.translation, *segment.translation)));
        // The 4 pixels leave room for the bracket's strokes beside the mark, even below a very
        // narrow word.
        if (segment.partOfSpeech >= 0)
            width = std::max(width, markWidth + 4);
        segments.push_back({total, width});
        total += width + gap;
    }
    updateScrollBar();
}

void CtoolAnalyzeWnd::updateScrollBar()
{
    QScrollBar* bar = horizontalScrollBar();
    // The 4 is the left margin that paintEvent adds. A total of 500 in a viewport of 300 scrolls
    // up to 204; a sentence that fits gives 0, not a negative end.
    bar->setRange(0, std::max(0, total + 4 - viewport()->width()));
    bar->setSingleStep(markWidth);
    bar->setPageStep(std::max(1, viewport()->width() / 4));
}

void CtoolAnalyzeWnd::resizeEvent(QResizeEvent*)
{
    updateScrollBar();
}

void CtoolAnalyzeWnd::changeEvent(QEvent* event)
{
    QAbstractScrollArea::changeEvent(event);
    if (event->type() == QEvent::FontChange)
        Layout();
}

void CtoolAnalyzeWnd::paintEvent(QPaintEvent*)
{
    QPainter painter(viewport());
    painter.fillRect(viewport()->rect(), palette().base());
    painter.setPen(palette().color(QPalette::Text));
    const int scrolled = horizontalScrollBar()->value();
    for (std::size_t i = 0; i < segments.size(); ++i)
        drawSegment(painter, i, 4 - scrolled + segments[i].start);
    // The deepest level is not drawn. If no phrase is deeper than 1, no phrase bracket appears.
    for (const SyntaxPhrase& phrase : syntax.phrases)
        if (phrase.depth < syntax.depth)
            drawPhrase(painter, phrase, scrolled);
}

namespace {

// A mark with lines that embrace what stands above it.
void drawBracket(QPainter& painter, int left, int right, int top, int middle, int markLeft, int markRight)
{
    // Two strokes, each from the top down and then inwards, leave the space between markLeft and
    // markRight free for the mark.
    painter.drawPolyline(QPolygon({{left, top}, {left, middle}, {markLeft, middle}}));
    painter.drawPolyline(QPolygon({{markRight, middle}, {right, middle}, {right, top}}));
}

} // namespace

void CtoolAnalyzeWnd::drawSegment(QPainter& painter, std::size_t index, int x) const
{
    const SyntaxSegment& segment = syntax.segments[index];
    const int width = segments[index].width, ascent = fontMetrics().ascent();
    painter.drawText(x, 4 + ascent, part(syntax.source, segment.source));
    if (segment.translation)
        painter.drawText(x, textHeight + 6 + ascent, part(syntax.translation, *segment.translation));
    if (segment.partOfSpeech < 0)
        return;
    // Third row, below source and translation. With a text height of 15 the rows begin at 4, 21
    // and 42.
    const int mark = x + (width - markWidth) / 2, y = 2 * textHeight + 12;
    painter.drawText(mark, y + ascent, QString::fromStdU16String(syntax.markOf(segment.partOfSpeech)));
    drawBracket(painter, x, x + width, y - 1, y + textHeight / 2, mark, mark + markWidth + 1);
}

// From the segment that begins with it to the one that ends with it.
CtoolAnalyzeWnd::Extent CtoolAnalyzeWnd::extentOf(const SyntaxPhrase& phrase) const
{
    // The first segment that fits sets the start, while the end is overwritten so that the last
    // one counts. Where no segment begins or ends exactly with the phrase, the extent stays empty
    // and drawPhrase skips it.
    std::optional<int> start;
    int end = 0;
    for (std::size_t i = 0; i < segments.size(); ++i) {
        const AnalysisRecord::Range& text = syntax.segments[i].source;
        if (text.start == phrase.text.start && !start)
            start = segments[i].start;
        if (text.start + text.length == phrase.text.start + phrase.text.length)
            end = segments[i].start + segments[i].width;
    }
    return start && *start < end ? Extent{*start, end - *start} : Extent{};
}

void CtoolAnalyzeWnd::drawPhrase(QPainter& painter, const SyntaxPhrase& phrase, int scrolled) const
{
    const Extent extent = extentOf(phrase);
    if (extent.width == 0)
        return;
    // Depth 1 comes right below the marks: with a text height of 15 its top is 57, and each
    // further level lies 19 lower.
    const int left = extent.start - scrolled + 4, top = (textHeight + 4) * (phrase.depth + 2);
    const int label = left + (extent.width - markWidth - bracketsWidth) / 2;
    const QString mark = QString::fromStdU16String(syntax.markOf(phrase.partOfSpeech));
    painter.drawText(label, top + 8 + fontMetrics().ascent(), u"[%1]"_qs.arg(mark));
    drawBracket(painter, left, left + extent.width, top + 4, top + 8 + textHeight / 2, label,
                label + markWidth + bracketsWidth + 1);
}

CtoolAnalyzeDlg::CtoolAnalyzeDlg(QWidget* view, SyntaxLayout layout, const QRect& place)
    : Dialog(view, 761, u"構文解析"_qs),
      tree(platform::numbered(1, new CtoolAnalyzeWnd(std::move(layout), this)))
{
    // The dialog deletes itself, so it must be made with new, and a plain pointer to it is invalid
    // once it has closed.
    setAttribute(Qt::WA_DeleteOnClose);
    // 230 by 145 units of the dialog's font.
    const QFontMetrics metrics(QFont(u"ＭＳ ゴシック"_qs, 10));
    // A unit is a quarter of the average character width and an eighth of the height. With 7 and
    // 14 this gives 402 by 253; dividing first would lose more to rounding.
    resize(230 * metrics.averageCharWidth() / 4, 145 * metrics.height() / 8);
    // No window becomes larger than the first one.
    static const QSize first = size();
    const QSize screen = this->screen()->size();
    // A side that is not smaller than the screen gets no limit, which is what QWIDGETSIZE_MAX
    // means to Qt.
    setMaximumSize(first.width() < screen.width() ? first.width() : QWIDGETSIZE_MAX,
                   first.height() < screen.height() ? first.height() : QWIDGETSIZE_MAX);
    // Comes after the maximum, so an earlier place that is larger is cut down to it.
    if (place.isValid())
        setGeometry(place);
}

void CtoolAnalyzeDlg::resizeEvent(QResizeEvent*)
{
    tree->setGeometry(rect());
}
