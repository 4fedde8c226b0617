/*
 * Shows rows in a table and asks for the contents of a cell when the view needs them. ReportList
 * hands its columns and row count to Model, Model calls the column's cell function, and
 * CellPainter draws what comes back. What the user changes travels the other way: the model and
 * the key handler emit signals, and the owner alters its data and calls setRows() again.
 * shareWidth() sets the column widths until isSized is true, and isSharing marks the width changes
 * that come from the code and not from the user.
 */
#include "platform/window/report_list.h"

#include <QAbstractTableModel>
#include <QHeaderView>
#include <QKeyEvent>
#include <QMimeData>
#include <QPainter>
#include <QStyledItemDelegate>

#include <algorithm>

namespace platform {

// Carries ReportCell::chosenColour from the model to CellPainter, as Qt has no role for the
// background of a selected cell.
constexpr int ChosenColourRole = Qt::UserRole;

class ReportList::Model : public QAbstractTableModel
{
public:
    explicit Model(ReportList& list) : QAbstractTableModel(&list), list(list) {}

    std::vector<ReportColumn> columns;
    // The number of rows the view has been told of. Change it through setCount(), or the view and
    // the model disagree.
    int count = 0;

    int rowCount(const QModelIndex& parent) const override { return parent.isValid() ? 0 : count; }
    int columnCount(const QModelIndex& parent) const override
    {
        return parent.isValid() ? 0 : int(columns.size());
    }

    void addColumn(ReportColumn column)
    {
        const int place = int(columns.size());
        beginInsertColumns({}, place, place);
        columns.push_back(std::move(column));
        endInsertColumns();
    }

    // Inserts or removes just the difference at the end, so that the selection and the scroll
    // position survive: from 10 rows to 7 it removes rows 7 to 9, and back to 10 it inserts them
    // again. A reset of the model would lose both.
    void setCount(int wanted)
    {
        if (wanted > count) {
            beginInsertRows({}, count, wanted - 1);
            count = wanted;
            endInsertRows();
        } else if (wanted < count) {
            beginRemoveRows({}, wanted, count - 1);
            count = wanted;
            endRemoveRows();
        }
        // The data behind rows that stay may have changed too, even when the count is the same, so
        // the whole table is announced as changed. Without rows or columns there is no valid index
        // to name.
        if (count > 0 && !columns.empty())
            emit dataChanged(index(0, 0), index(count - 1, int(columns.size()) - 1));
    }

    // Runs the owner's function anew at each call and keeps nothing. One drawn cell leads here
    // several times, once for each role that needs it, so the function has to be quick.
    ReportCell cell(const QModelIndex& index) const
    {
        return columns[std::size_t(index.column())].cell(index.row());
    }

    QVariant data(const QModelIndex& index, int role) const override
    {
        if (!index.isValid())
            return {};
        if (role == Qt::TextAlignmentRole)
            return int(columns[std::size_t(index.column())].alignment | Qt::AlignVCenter);
        // Other roles leave before cell() is called, which spares the owner's function a call
        // whose result would be thrown away.
        if (role != Qt::DisplayRole && role != Qt::EditRole && role != Qt::DecorationRole &&
            role != Qt::ForegroundRole && role != Qt::BackgroundRole && role != Qt::CheckStateRole &&
            role != Qt::ToolTipRole && role != ChosenColourRole)
            return {};
        const ReportCell shown = cell(index);
        switch (role) {
        case Qt::DecorationRole:
            return shown.picture.isNull() ? QVariant() : shown.picture;
        case Qt::ForegroundRole:
            return shown.colour.isValid() ? QVariant(shown.colour) : QVariant();
        case Qt::BackgroundRole:
            return shown.background.isValid() ? QVariant(shown.background) : QVariant();
        case ChosenColourRole:
            return shown.chosenColour.isValid() ? QVariant(shown.chosenColour) : QVariant();
        case Qt::CheckStateRole:
            return shown.checked ? QVariant(*shown.checked ? Qt::Checked : Qt::Unchecked) : QVariant();
        case Qt::ToolTipRole:
            // The whole text appears as a tooltip where the column is too narrow for it. isCut()
            // measures through the delegate, which comes back to data(), but for other roles, so
            // this does not run in a circle.
            return list.isCut(index) ? shown.text : QVariant();
        default:
            return shown.text;
        }
    }

    QVariant headerData(int section, Qt::Orientation orientation, int role) const override
    {
        if (orientation != Qt::Horizontal || section >= int(columns.size()))
            return {};
        const ReportColumn& column = columns[std::size_t(section)];
        if (role == Qt::TextAlignmentRole)
            return int(column.alignment | Qt::AlignVCenter);
        return role == Qt::DisplayRole ? column.title : QVariant();
    }

    Qt::ItemFlags flags(const QModelIndex& index) const override
    {
        // The invalid index stands for the space between and below the rows. Since cells do not
        // accept drops themselves, a dragged row lands between two others and never on one.
        if (!index.isValid())
            return Qt::ItemIsDropEnabled;
        Qt::ItemFlags flags = Qt::ItemIsEnabled | Qt::ItemIsSelectable | Qt::ItemIsDragEnabled;
        const ReportCell shown = cell(index);
        flags.setFlag(Qt::ItemIsUserCheckable, shown.checked.has_value());
        flags.setFlag(Qt::ItemIsEditable, shown.isEditable);
        // Replaces the enabled flag set above. Qt draws a cell without it grey and lets the user
        // neither check nor edit it.
        flags.setFlag(Qt::ItemIsEnabled, shown.isUsable);
        return flags;
    }

    // The owner changes the data, and shows it.
    bool setData(const QModelIndex& index, const QVariant& value, int role) override
    {
        // Leaving the editor with the text unchanged emits nothing, so the owner hears of real
        // edits.
        if (role == Qt::CheckStateRole)
            emit list.checked(index.row(), value.toInt() == Qt::Checked);
        else if (role == Qt::EditRole && value.toString() != cell(index).text)
            emit list.edited(index.row(), index.column(), value.toString());
        return true;
    }

    Qt::DropActions supportedDropActions() const override { return Qt::MoveAction; }
    bool dropMimeData(const QMimeData*, Qt::DropAction, int row, int, const QModelIndex&) override
    {
        // The dragged row is taken to be the selected one; the mime data is not read.
        const int from = list.currentRow();
        int to = count - 1; // below the last row
        // Here row is the gap above which the drop falls, counted while the dragged row is still
        // in place. Moving row 2 to gap 5 gives 4, since taking it out shifts the rest up; moving
        // row 5 to gap 2 gives 2. The gaps directly above and below the row lead back to its own
        // place and emit nothing.
        if (row >= 0)
            to = row > from ? row - 1 : row;
        if (from >= 0 && to != from)
            emit list.moved(from, to);
        return false; // or the view would remove the row
    }

private:
    ReportList& list;
};

namespace {

class CellPainter : public QStyledItemDelegate
{
public:
    using QStyledItemDelegate::QStyledItemDelegate;

    // A picture without a text stands where a text would.
    void paint(QPainter* painter, const QStyleOptionViewItem& given, const QModelIndex& index) const override
    {
        QStyleOptionViewItem option = given;
        option.state.setFlag(QStyle::State_HasFocus, false); // it is the row that is chosen
        const QIcon picture = index.data(Qt::DecorationRole).value<QIcon>();
        const bool isAlone = !picture.isNull() && index.data().toString().isEmpty();
        // The base class calls initStyleOption() while it paints. The flag makes that call drop
        // the picture, so that background and selection are drawn without it and the picture then
        // follows once, in the column's alignment.
        isPictureHidden = isAlone;
        QStyledItemDelegate::paint(painter, option, index);
        isPictureHidden = false;
        if (isAlone)
            picture.paint(painter, option.rect.adjusted(3, 1, -3, -1),
                          Qt::Alignment(index.data(Qt::TextAlignmentRole).toInt()));
        if (!option.state.testFlag(QStyle::State_Selected))
            markRowWithKeys(*painter, option, index);
    }

protected:
    void initStyleOption(QStyleOptionViewItem* option, const QModelIndex& index) const override
    {
        // The base class fills the option from the model first; the changes below would be
        // overwritten if they came before it.
        QStyledItemDelegate::initStyleOption(option, index);
        if (isPictureHidden)
            option->features.setFlag(QStyleOptionViewItem::HasDecoration, false);
        if (const QVariant chosen = index.data(ChosenColourRole); chosen.isValid())
            option->palette.setColor(QPalette::Highlight, chosen.value<QColor>());
    }

private:
    // Where the arrow keys start, as long as nothing is chosen.
    static void markRowWithKeys(QPainter& painter, const QStyleOptionViewItem& option,
                                const QModelIndex& index)
    {
        const auto* list = qobject_cast<const QAbstractItemView*>(option.widget);
        if (!list || !list->hasFocus() || list->currentIndex().row() != index.row())
            return;
        painter.setPen(QPen(option.palette.text(), 1, Qt::DotLine));
        painter.drawLine(option.rect.topLeft(), option.rect.topRight());
        painter.drawLine(option.rect.bottomLeft(), option.rect.bottomRight());
    }

    // Set only for the length of the base call in paint(). It is mutable because paint() and
    // initStyleOption() are both const.
    mutable bool isPictureHidden = false;
};

} // namespace

ReportList::ReportList(QWidget* parent) : QTableView(parent), content(new Model(*this))
{
    // Comes before the connection to selectionModel() below, because setModel() gives the view a
    // new selection model.
    setModel(content);
    setItemDelegate(new CellPainter(this));
    setSelectionBehavior(SelectRows);
    setSelectionMode(SingleSelection);
    setEditTriggers(SelectedClicked | EditKeyPressed);
    setTabKeyNavigation(false);
    setWordWrap(false);
    setHorizontalScrollMode(ScrollPerPixel);
    verticalHeader()->hide();
    verticalHeader()->setSectionResizeMode(QHeaderView::Fixed);
    horizontalHeader()->setHighlightSections(false);
    horizontalHeader()->setStretchLastSection(true);
    horizontalHeader()->setMinimumSectionSize(16);
    setIconSize({16, 16});
    fitRows();
    connect(selectionModel(), &QItemSelectionModel::selectionChanged, this, &ReportList::selected);
    connect(horizontalHeader(), &QHeaderView::sectionResized, this, [this](int column) {
        // The last one follows the window; nobody but the user changes others.
        const QHeaderView& header = *horizontalHeader();
        // A changed width counts as the user's when shareWidth() or addColumn() is not at work and
        // the column is not the last in visual order. From then on shareWidth() leaves the widths
        // alone.
        isSized = isSized || (!isSharing && header.visualIndex(column) < header.count() - 1);
    });
}

int ReportList::addColumn(ReportColumn column)
{
    isSharing = true; // Qt gives the column that was last a size
    content->addColumn(std::move(column));
    isSharing = false;
    shareWidth();
    return int(content->columns.size()) - 1;
}

void ReportList::setRows(int count)
{
    content->setCount(count);
}

// Reads the selection, not Qt's current index, which can stand on a row that is not selected. With
// several rows selected it is the topmost.
int ReportList::currentRow() const
{
    const std::vector<int> all = selectedRows();
    return all.empty() ? -1 : all.front();
}

void ReportList::setCurrentRow(int row)
{
    setCurrentIndex(content->index(row, 0));
}

std::vector<int> ReportList::selectedRows() const
{
    std::vector<int> result;
    for (const QModelIndex& index : selectionModel()->selectedRows())
        result.push_back(index.row());
    // Qt gives the rows in the order of the selection; currentRow() relies on the smallest being
    // in front.
    std::ranges::sort(result);
    return result;
}

void ReportList::setRowsMovable()
{
    setDragDropMode(InternalMove);
    setDragDropOverwriteMode(false);
}

// Until the user drags a border, columns without a width of their own follow the window.
void ReportList::shareWidth()
{
    if (isSized)
        return;
    // Fixed widths are taken off first, then the rest is divided by share. In a view of 600 pixels
    // with one column of 100 and two with shares 1 and 2, 500 remain and the two get 166 and 333.
    // The last column stretches over the pixel lost in rounding.
    int left = viewport()->width(), shares = 0;
    for (const ReportColumn& column : content->columns) {
        left -= column.width;
        shares += column.width ? 0 : column.share;
    }
    isSharing = true;
    for (std::size_t i = 0; i < content->columns.size(); ++i) {
        const ReportColumn& column = content->columns[i];
        setColumnWidth(int(i), column.width ? column.width : std::max(left, 0) * column.share / shares);
    }
    isSharing = false;
}

bool ReportList::isCut(const QModelIndex& index) const
{
    return sizeHintForIndex(index).width() > columnWidth(index.column());
}

void ReportList::resizeEvent(QResizeEvent* event)
{
    QTableView::resizeEvent(event);
    shareWidth();
}

void ReportList::changeEvent(QEvent* event)
{
    QTableView::changeEvent(event);
    // The row height comes from the font, so it has to be worked out again when the font or the
    // style changes.
    if (event->type() == QEvent::FontChange || event->type() == QEvent::StyleChange)
        fitRows();
}

// A list that cannot be used shows no choice.
void ReportList::initViewItemOption(QStyleOptionViewItem* option) const
{
    QTableView::initViewItemOption(option);
    QPalette& colours = option->palette;
    colours.setColor(QPalette::Disabled, QPalette::Highlight, Qt::transparent);
    colours.setColor(QPalette::Disabled, QPalette::HighlightedText,
                     colours.color(QPalette::Disabled, QPalette::Text));
}

void ReportList::fitRows()
{
    // Room for the taller of text and picture, and 4 pixels more: a font 18 high with pictures of
    // 16 gives rows of 22.
    verticalHeader()->setDefaultSectionSize(std::max(fontMetrics().height(), iconSize().height()) + 4);
}

// The blank checks the row and F2 edits it, whichever of its cells was clicked.
void ReportList::keyPressEvent(QKeyEvent* event)
{
    const int row = currentRow(), last = model()->rowCount() - 1;
    const bool isHome = event->key() == Qt::Key_Home, isEnd = event->key() == Qt::Key_End;
    if ((isHome || isEnd) && event->modifiers() == Qt::NoModifier && last >= 0) // not among the columns
        return setCurrentRow(isHome ? 0 : last);
    // The first cell with a box in the selected row decides. If it is not usable the key is still
    // used up, so the blank does not reach the table's own handling.
    for (int column = 0; event->key() == Qt::Key_Space && row >= 0 && column < int(content->columns.size());
         ++column) {
        const ReportCell cell = content->cell(content->index(row, column));
        if (cell.checked) {
            if (cell.isUsable)
                emit checked(row, !*cell.checked);
            return;
        }
    }
    const auto isEditable = [](const QModelIndex& cell) { return bool(cell.flags() & Qt::ItemIsEditable); };
    // The base class opens the editor on the current cell, so the current index first moves to the
    // first editable cell of the row. With no row selected index() gives invalid cells, which are
    // not editable, and nothing moves.
    if (event->key() == Qt::Key_F2 && !isEditable(currentIndex()))
        for (int column = 0; column < int(content->columns.size()); ++column)
            if (const QModelIndex cell = content->index(row, column); isEditable(cell)) {
                setCurrentIndex(cell);
                break;
            }
    QTableView::keyPressEvent(event);
}

QIcon colourPicture(const QColor& colour)
{
    QPixmap picture(32, 32);
    picture.fill(Qt::black);
    // Leaves a black frame 2 pixels wide around the colour. The painter is a temporary and ends
    // with this statement, before the icon takes the picture.
    QPainter(&picture).fillRect(picture.rect().adjusted(2, 2, -2, -2), colour);
    QIcon icon(picture);
    icon.addPixmap(picture, QIcon::Selected); // or a chosen row would tint it
    return icon;
}

} // namespace platform
