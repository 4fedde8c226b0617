// The result grid's rows for Qt. Without results there is one row, which is blank.
#pragma once

#include "transmem/grid/rows/result_rows.h"

#include <QAbstractTableModel>
#include <QColor>

class GridModel : public QAbstractTableModel
{
    Q_OBJECT
public:
    using QAbstractTableModel::QAbstractTableModel;

    const GridRows& rows() const { return shown; }
    bool isBlank() const { return shown.empty(); }
    // Changes the rows in any way.
    template <class Change> void change(const Change& work)
    {
        beginResetModel();
        work(shown);
        endResetModel();
    }
    QString text(int row, int column) const; // empty in the blank row
    // The number on this cell's side of its row: the one cell that is drawn as the current one.
    QModelIndex numberBeside(const QModelIndex& cell) const;

    void setTitleColours(const QColor& all, int column, const QColor& own); // the column may be -1

    int rowCount(const QModelIndex& parent = {}) const override;
    int columnCount(const QModelIndex& parent = {}) const override;
    QVariant data(const QModelIndex& index, int role) const override;
    // A text can be changed for as long as it is shown, which changes no memory.
    Qt::ItemFlags flags(const QModelIndex& index) const override;
    bool setData(const QModelIndex& index, const QVariant& value, int role) override;
    QVariant headerData(int section, Qt::Orientation orientation, int role) const override;

private:
    GridRows shown;
    QColor titleColour, ownTitleColour;
    int ownTitle = -1;
};
