/*
 * Measures and paints the cells of the result grid and edits their texts. heightOf and paint both
 * send a text through markedText, which applies its marks, and layOut, which breaks it into lines,
 * so the measured height fits what is drawn. coloursOf picks the colours by the state of the row
 * and the selection. The font is shared by measuring, painting and editing; after updateFont or a
 * change of a column's width, heights from heightOf are out of date. Edited text goes back through
 * the model's setData.
 */
#include "transmem/grid/cell_painter.h"

#include "platform/window/fonts.h"
#include "platform/window/stored_text.h"

#include <QKeyEvent>
#include <QPainter>
#include <QPlainTextEdit>
#include <QTableView>
#include <QTextLayout>

#include <cmath>

using platform::textColourOn;

namespace {

constexpr QMargins Margins(4, 2, 4, 3);
constexpr int StandardPoints = 10;

// Single bits that can be combined: 6 is bold and italic.
enum : int { Bold = 2, Italic = 4, Underlined = 8, StruckThrough = 16, Hidden = 32 }; // styles of marks

// What the colour codes of marks mean.
constexpr QRgb markColours[] = {
    qRgb(0, 0, 0),       qRgb(255, 255, 255), qRgb(255, 0, 0),     qRgb(0, 255, 0),     qRgb(0, 0, 255),
    qRgb(255, 255, 0),   qRgb(0, 255, 255),   qRgb(255, 128, 255), qRgb(128, 0, 255),   qRgb(192, 192, 192),
    qRgb(255, 0, 255),   qRgb(0, 0, 128),     qRgb(0, 128, 0),     qRgb(0, 128, 128),   qRgb(128, 0, 0),
    qRgb(128, 0, 128),   qRgb(192, 192, 192), qRgb(128, 128, 0),   qRgb(192, 220, 192), qRgb(166, 202, 240),
    qRgb(255, 251, 240), qRgb(160, 160, 164),
};

QTextCharFormat formatOf(mavo::HighlightStyle style, const QColor& background)
{
    QTextCharFormat format;
    if (style.style & Bold)
        format.setFontWeight(QFont::Bold);
    format.setFontItalic(style.style & Italic);
    format.setFontUnderline(style.style & Underlined);
    format.setFontStrikeOut(style.style & StruckThrough);
    // Code 0 and codes beyond the table set no colour, so such text takes the painter's pen. The
    // others are adapted to the background by textColourOn.
    if (style.colour > 0 && style.colour < int(std::size(markColours))) // black is the text's own colour
        format.setForeground(textColourOn(markColours[style.colour], background));
    return format;
}

struct MarkedText
{
    QString text;
    QList<QTextLayout::FormatRange> formats;
};

// Builds the text as it is shown, without hidden passages, and the formats that belong to it. The
// marks must be in order of their start and must not overlap, as done moves through the text once.
// With "abcdef", a hidden mark at 1 of length 2 and a bold one at 4 of length 1, the result is
// "adef" with bold at 2.
MarkedText markedText(const QString& text, const GridMarks& marks, const QColor& background)
{
    MarkedText marked;
    int done = 0;
    for (const GridMark& mark : marks) {
        const mavo::HighlightStyle style = mavo::HighlightStyles()[std::size_t(mark.style)];
        marked.text += text.mid(done, mark.start - done);
        done = mark.start + mark.length;
        if (style.style & Hidden)
            continue;
        // The start is the position in the text built so far, not mark.start, which is too far
        // right once something was hidden.
        marked.formats.push_back({int(marked.text.size()), mark.length, formatOf(style, background)});
        marked.text += text.mid(mark.start, mark.length);
    }
    marked.text += text.mid(done);
    // QTextLayout breaks lines at this character and not at a line feed. One character replaces
    // one, so the formats still fit.
    marked.text.replace(u'\n', QChar::LineSeparator);
    return marked;
}

const GridMarks& marksOf(const GridModel& model, int row, int column)
{
    // Static because a reference to it is returned. The blank row must be caught here, as there is
    // no entry in rows() for it.
    static const GridMarks none;
    if (model.isBlank() || (column != GridColumn::Source && column != GridColumn::Translation))
        return none;
    const GridRow& shown = model.rows()[std::size_t(row)];
    return column == GridColumn::Source ? shown.sourceMarks : shown.translationMarks;
}

Qt::Alignment alignmentOf(int column)
{
    return column == GridColumn::Source || column == GridColumn::Translation ? Qt::AlignLeft
                                                                             : Qt::AlignHCenter;
}

// Gives the text its lines, and tells how high they are together.
int layOut(QTextLayout& layout, const MarkedText& marked, const QFont& font, int column, int width)
{
    layout.setFont(font);
    layout.setText(marked.text);
    layout.setFormats(marked.formats);
    QTextOption option(alignmentOf(column));
    option.setWrapMode(QTextOption::WrapAtWordBoundaryOrAnywhere);
    layout.setTextOption(option);
    qreal height = 0;
    layout.beginLayout();
    for (QTextLine line = layout.createLine(); line.isValid(); line = layout.createLine()) {
        // A column narrower than its margins gives a negative width; at least 1 is used.
        line.setLineWidth(std::max(width, 1));
        line.setPosition({0, height});
        height += line.height();
    }
    layout.endLayout();
    // Rounded up, or the last line could lose its lowest pixels.
    return int(std::ceil(height));
}

// One part of the first colour to three of the second: black into white gives 191 for each
// component.
QColor mixed(const QColor& one, const QColor& other)
{
    return QColor((one.red() + 3 * other.red()) / 4, (one.green() + 3 * other.green()) / 4,
                  (one.blue() + 3 * other.blue()) / 4);
}

} // namespace

// The view and the model are kept as references and must outlive the painter.
GridCellPainter::GridCellPainter(const QTableView& view, const GridModel& model, QObject* parent)
    : QStyledItemDelegate(parent), view(view), model(model)
{
    updateFont();
}

void GridCellPainter::updateFont()
{
    const mavo::ResultFont& chosen = mavo::GetResultFont();
    // A size of zero or less stands for no choice and gives 10 points.
    font = QFont(platform::toQString(chosen.face), chosen.points > 0 ? chosen.points : StandardPoints);
}

int GridCellPainter::heightOf(int row, int column) const
{
    QTextLayout layout;
    // White is just a filler here, as colours do not change the height.
    const MarkedText marked = markedText(model.text(row, column), marksOf(model, row, column), Qt::white);
    // A column of 100 leaves 92 for the text, the same width that paint gets from marginsRemoved.
    // Text 30 high then needs a row of 35.
    const int width = view.columnWidth(column) - Margins.left() - Margins.right();
    return layOut(layout, marked, font, column, width) + Margins.top() + Margins.bottom();
}

// The first case that fits decides: the blank row, the number beside the current cell, then the
// other cells. The blank row has to come first, because the memory's colour is looked up in
// rows(), which is empty then.
GridCellPainter::Colours GridCellPainter::coloursOf(const QStyleOptionViewItem& option,
                                                    const QModelIndex& index) const
{
    const QPalette& palette = option.palette;
    if (model.isBlank())
        return {palette.color(QPalette::ButtonText), palette.color(QPalette::Button)};
    if (index == model.numberBeside(view.currentIndex()))
        return {palette.color(QPalette::HighlightedText), palette.color(QPalette::Highlight)};
    const QColor paper = palette.color(QPalette::Base);
    const QItemSelection selected = view.selectionModel()->selection();
    // A selection within one row is not tinted, since the highlighted number already shows where
    // it is. It takes several ranges or one that is more than a row high.
    const bool isOneOfMany = option.state & QStyle::State_Selected &&
                             (selected.size() > 1 || (!selected.isEmpty() && selected.first().height() > 1));
    const QColor background = isOneOfMany ? mixed(palette.color(QPalette::Highlight), paper) : paper;
    if (index.column() != GridColumn::Memory)
        return {palette.color(QPalette::Text), background};
    // Zero means that the memory has no colour of its own.
    const std::uint32_t colour = model.rows()[std::size_t(index.row())].memoryColour;
    return {colour ? textColourOn(platform::toQColor(colour), background) : palette.color(QPalette::Text),
            background};
}

void GridCellPainter::paint(QPainter* painter, const QStyleOptionViewItem& option,
                            const QModelIndex& index) const
{
    const Colours colours = coloursOf(option, index);
    painter->save();
    // Keeps a text that is higher or wider than its cell out of the neighbours.
    painter->setClipRect(option.rect);
    painter->fillRect(option.rect, colours.background);
    // Each cell draws its right and lower border alone, so that neighbours do not draw the same
    // line twice.
    painter->setPen(mixed(option.palette.color(QPalette::Text), option.palette.color(QPalette::Base)));
    painter->drawLine(option.rect.topRight(), option.rect.bottomRight());
    painter->drawLine(option.rect.bottomLeft(), option.rect.bottomRight());
    painter->setPen(colours.text);
    if (!model.isBlank()) {
        const QRect inside = option.rect.marginsRemoved(Margins);
        QTextLayout layout;
        layOut(layout,
               markedText(model.text(index.row(), index.column()),
                          marksOf(model, index.row(), index.column()), colours.background),
               font, index.column(), inside.width());
        layout.draw(painter, inside.topLeft());
    }
    // Drawn last, so that the dots lie over the background and the lower border.
    if (index == model.numberBeside(view.currentIndex())) {
        painter->setPen(QPen(colours.text, 1, Qt::DotLine));
        painter->drawLine(option.rect.topLeft(), option.rect.topRight());
        painter->drawLine(option.rect.bottomLeft(), option.rect.bottomRight());
    }
    painter->restore();
}

// For a double click on a column's border; a sentence stays within the window.
QSize GridCellPainter::sizeHint(const QStyleOptionViewItem&, const QModelIndex& index) const
{
    const int width = QFontMetrics(font).horizontalAdvance(model.text(index.row(), index.column())) +
                      Margins.left() + Margins.right() + 1;
    // The height is 0 because row heights come from heightOf. In a window 500 wide, a text of 300
    // would need 309 and gets 250.
    return {std::min(width, view.viewport()->width() / 2), 0};
}

QWidget* GridCellPainter::createEditor(QWidget* parent, const QStyleOptionViewItem& option,
                                       const QModelIndex&) const
{
    auto* editor = new QPlainTextEdit(parent);
    editor->setFrameShape(QFrame::NoFrame);
    editor->setFont(font);
    // One margin serves all four sides of a document, so the upper one is used.
    editor->document()->setDocumentMargin(Margins.top());
    QPalette palette = option.palette;
    const QColor paper = palette.color(QPalette::Base);
    // Sets the editor off from the cells around it: white paper becomes a light grey of about 230,
    // dark paper gets lighter.
    palette.setColor(QPalette::Base, paper.lightness() >= 128 ? paper.darker(111) : paper.lighter(150));
    editor->setPalette(palette);
    return editor;
}

void GridCellPainter::setEditorData(QWidget* editor, const QModelIndex& index) const
{
    // The cast relies on createEditor, which makes no other kind of editor. The text comes from
    // the model as it is stored, so passages hidden by marks appear here.
    static_cast<QPlainTextEdit*>(editor)->setPlainText(index.data(Qt::EditRole).toString());
}

void GridCellPainter::setModelData(QWidget* editor, QAbstractItemModel* target,
                                   const QModelIndex& index) const
{
    target->setData(index, static_cast<QPlainTextEdit*>(editor)->toPlainText());
}

// A sentence has no lines: Enter takes the text over.
bool GridCellPainter::eventFilter(QObject* editor, QEvent* event)
{
    if (event->type() == QEvent::KeyPress) {
        const int key = static_cast<QKeyEvent*>(event)->key();
        if (key == Qt::Key_Return || key == Qt::Key_Enter) {
            // The text must be committed before the editor is closed. Returning true keeps the key
            // from the editor, which would insert a line break; modifiers are not looked at, so
            // Shift+Enter does the same.
            emit commitData(static_cast<QWidget*>(editor));
            emit closeEditor(static_cast<QWidget*>(editor));
            return true;
        }
    }
    return QStyledItemDelegate::eventFilter(editor, event);
}
