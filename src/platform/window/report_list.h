// A list of rows in columns. It holds no data: each cell is asked for when it is drawn, so that 100,000 rows
// open at once.
//
//     auto* list = numbered(6486, new ReportList(this));
//     list->addColumn({.title = u"文番号"_qs, .cell = [&](int row) { return ReportCell{.text = numbers[row]};
//     },
//                      .share = 1, .alignment = Qt::AlignRight});
//     list->addColumn({.title = u"原文"_qs, .cell = [&](int row) { return ReportCell{.text = texts[row]}; },
//                      .share = 2});
//     list->setRows(int(texts.size()));   // again after every change of the data
//
// The data must outlive the list. Rows stand in the order of the data, which its owner sorts.
#pragma once

#include <QIcon>
#include <QTableView>

#include <functional>
#include <optional>
#include <vector>

namespace platform {

struct ReportCell
{
    QString text = {};
    QIcon picture = {};               // alone in its cell it follows the column's alignment
    QColor colour = {};               // of the text; none: the usual one
    QColor background = {};           // none: the usual one
    QColor chosenColour = {};         // behind the text in a chosen row; none: the usual one
    std::optional<bool> checked = {}; // with a box that the user can check
    bool isEditable = false;          // in its place, with F2 or a second click
    bool isUsable = true;             // false: grey, and not to be checked or edited
};

struct ReportColumn
{
    QString title;
    std::function<ReportCell(int row)> cell;
    int width = 0; // in pixels; 0: its share of what the others leave
    int share = 1;
    Qt::Alignment alignment = Qt::AlignLeft;
};

class ReportList : public QTableView
{
    Q_OBJECT
public:
    explicit ReportList(QWidget* parent = nullptr);

    int addColumn(ReportColumn); // its number, which columnWidth() takes too
    void setRows(int count);     // shows all data anew; selection and place stay

    int currentRow() const; // the selected one; -1: none
    void setCurrentRow(int row);
    std::vector<int> selectedRows() const; // see setSelectionMode(); in ascending order
    void setRowsMovable();                 // with the mouse

signals:
    void selected(); // another row, or none
    void checked(int row, bool on);
    void edited(int row, int column, const QString& text);
    void moved(int from, int to);

protected:
    void resizeEvent(QResizeEvent*) override;
    void changeEvent(QEvent*) override;
    void keyPressEvent(QKeyEvent*) override;
    void initViewItemOption(QStyleOptionViewItem*) const override;

private:
    class Model;
    void shareWidth();
    void fitRows();
    bool isCut(const QModelIndex&) const;

    Model* const content;
    bool isSized = false; // by the user
    bool isSharing = false;
};

// A sample of a colour, for lists and buttons.
QIcon colourPicture(const QColor&);

} // namespace platform
