/*
 * Answers Qt's questions about the result rows and takes changed texts back into them. With no
 * results it still reports one row, although shown is empty, so code that looks up a row has to
 * rule out the blank one first. Edits pass through flags and setData, while whole sets of rows are
 * exchanged by change() under a model reset.
 */
#include "transmem/grid/grid_model.h"

int GridModel::rowCount(const QModelIndex& parent) const
{
    // A valid parent is a cell, and cells of a table have no children.
    return parent.isValid() ? 0 : std::max(int(shown.size()), 1);
}

int GridModel::columnCount(const QModelIndex& parent) const
{
    return parent.isValid() ? 0 : GridColumn::Count;
}

QString GridModel::text(int row, int column) const
{
    return row >= 0 && row < int(shown.size())
               ? QString::fromStdU16String(shown[std::size_t(row)].texts[std::size_t(column)])
               : QString();
}

QModelIndex GridModel::numberBeside(const QModelIndex& cell) const
{
    // From the Number column on, the number is in the same row. Left of it, rows can be merged,
    // and the first of them holds the number: for row 4 in a group of 3 to 5 the answer is row 3.
    // An invalid cell gives an invalid index.
    if (!cell.isValid() || cell.column() >= GridColumn::Number)
        return cell.siblingAtColumn(GridColumn::Number);
    const int row = isBlank() ? 0 : MergedRows(shown, cell.row(), GridColumn::SourceNumber).first;
    return index(row, GridColumn::SourceNumber);
}

QVariant GridModel::data(const QModelIndex& index, int role) const
{
    return role == Qt::DisplayRole || role == Qt::EditRole ? text(index.row(), index.column()) : QVariant();
}

Qt::ItemFlags GridModel::flags(const QModelIndex& index) const
{
    const bool isText = index.column() == GridColumn::Source || index.column() == GridColumn::Translation;
    return QAbstractTableModel::flags(index).setFlag(Qt::ItemIsEditable, isText && !isBlank());
}

// Expects a cell that flags() lets the user edit, so a Source or Translation cell in a row that
// exists.
bool GridModel::setData(const QModelIndex& index, const QVariant& value, int)
{
    const std::u16string text = value.toString().toStdU16String();
    GridRow& row = shown[std::size_t(index.row())];
    std::u16string& old = row.texts[std::size_t(index.column())];
    // An unchanged text keeps its marks and sends no signal.
    if (text == old)
        return true;
    // The marks go with the old text, as their positions would point to other characters in the
    // new one.
    old = text;
    (index.column() == GridColumn::Source ? row.sourceMarks : row.translationMarks).clear();
    emit dataChanged(index, index);
    return true;
}

QVariant GridModel::headerData(int section, Qt::Orientation orientation, int role) const
{
    if (orientation != Qt::Horizontal)
        return {};
    // With ownTitle at -1 no section matches, and all titles share one colour.
    if (role == Qt::ForegroundRole)
        return section == ownTitle ? ownTitleColour : titleColour;
    if (role != Qt::DisplayRole)
        return {};
    const std::u16string_view title = TraitsOfGridColumn(section).title;
    // The length is passed along because a view need not end with a zero.
    return QString(reinterpret_cast<const QChar*>(title.data()), qsizetype(title.size()));
}

void GridModel::setTitleColours(const QColor& all, int column, const QColor& own)
{
    titleColour = all;
    ownTitle = column;
    ownTitleColour = own;
    emit headerDataChanged(Qt::Horizontal, 0, GridColumn::Count - 1);
}
