// Draws the cells of the result grid: texts with their marks, wrapped to the column's width.
#pragma once

#include "transmem/grid/grid_model.h"

#include <QStyledItemDelegate>

class QTableView;

class GridCellPainter : public QStyledItemDelegate
{
    Q_OBJECT
public:
    GridCellPainter(const QTableView& view, const GridModel& model, QObject* parent);

    int heightOf(int row, int column) const; // in the column as wide as it is
    void updateFont();                       // the user's font for results has changed

    void paint(QPainter* painter, const QStyleOptionViewItem& option,
               const QModelIndex& index) const override;
    QSize sizeHint(const QStyleOptionViewItem& option, const QModelIndex& index) const override;

    QWidget* createEditor(QWidget* parent, const QStyleOptionViewItem& option,
                          const QModelIndex& index) const override;
    void setEditorData(QWidget* editor, const QModelIndex& index) const override;
    void setModelData(QWidget* editor, QAbstractItemModel* model, const QModelIndex& index) const override;

protected:
    bool eventFilter(QObject* editor, QEvent* event) override;

private:
    struct Colours
    {
        QColor text, background;
    };
    Colours coloursOf(const QStyleOptionViewItem& option, const QModelIndex& index) const;

    const QTableView& view;
    const GridModel& model;
    QFont font;
};
