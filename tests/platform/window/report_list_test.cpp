/*
 * Drives a three-column ReportList with key events, model calls and resizes, and checks both what
 * it asks of its owner and what it signals back. The first column's cell function reads the
 * fixture's numbers by row and counts its calls, so the tests can see how much the list fetches.
 * The list reports checks, edits and moves without the fixture acting on them, so the same rows
 * serve a whole test.
 */
#include "platform/window/report_list.h"

#include <QApplication>
#include <QHeaderView>
#include <QKeyEvent>
#include <gmock/gmock.h>

#include <numeric>

using namespace platform;
using testing::ElementsAre;

namespace {

class ReportListTest : public testing::Test
{
protected:
    ReportListTest()
    {
        // Row 1 alone starts checked and row 0 alone cannot be edited; the tests below count on
        // both.
        list.addColumn({.title = u"名前"_qs,
                        .cell =
                            [this](int row) {
                                ++asked;
                                return ReportCell{.text = QString::number(data[std::size_t(row)]),
                                                  .checked = row == 1,
                                                  .isEditable = row > 0};
                            },
                        .share = 3});
        list.addColumn({.title = u"値"_qs, .cell = [](int) { return ReportCell{}; }, .width = 40});
        list.addColumn({.title = u"残り"_qs, .cell = [](int) { return ReportCell{}; }});
        list.resize(442, 200);
        list.show();
        setCount(5);
    }
    void setCount(int count)
    {
        // The numbers grow before the list hears of the new rows, so a cell asked for during
        // setRows finds its number.
        data.resize(std::size_t(count));
        std::iota(data.begin(), data.end(), 0);
        list.setRows(count);
    }

    // Declared before the list, these are destroyed after it, so the cell function never outlives
    // what it reads.
    std::vector<int> data;
    int asked = 0;
    ReportList list;
};

} // namespace

TEST_F(ReportListTest, OnlyVisibleRowsAreAskedFor)
{
    asked = 0;
    setCount(100'000);
    QApplication::processEvents();
    list.setCurrentRow(99'999);
    list.grab();
    EXPECT_GT(asked, 0);
    // The bound allows several askings per visible row, for different roles and repaints, yet is a
    // hundredth of the row count.
    EXPECT_LT(asked, 1000);
}

TEST_F(ReportListTest, TheSelectionStaysWithItsRowWhileItExists)
{
    int changes = 0;
    QObject::connect(&list, &ReportList::selected, [&] { ++changes; });
    EXPECT_EQ(list.currentRow(), -1);
    list.setCurrentRow(3);
    // Row 3 is the last of the four that remain, so it stays current and no second signal comes.
    setCount(4);
    EXPECT_EQ(list.currentRow(), 3);
    EXPECT_EQ(changes, 1);
    // selectAll needs a mode that permits more than one selected row.
    list.setSelectionMode(QAbstractItemView::ExtendedSelection);
    list.selectAll();
    EXPECT_THAT(list.selectedRows(), ElementsAre(0, 1, 2, 3));
    setCount(0);
    EXPECT_EQ(list.currentRow(), -1);
}

TEST_F(ReportListTest, HomeAndEndLeadToTheFirstAndLastRow)
{
    // End comes first so that Home has a way to go, from row 4 back to 0.
    for (const auto& [key, row] : {std::pair(Qt::Key_End, 4), std::pair(Qt::Key_Home, 0)}) {
        QKeyEvent press(QEvent::KeyPress, key, Qt::NoModifier);
        QApplication::sendEvent(&list, &press);
        EXPECT_EQ(list.currentRow(), row);
    }
}

TEST_F(ReportListTest, ChecksEditsAndMovesAreToldToTheOwner)
{
    std::vector<QString> told;
    QObject::connect(&list, &ReportList::checked,
                     [&](int row, bool on) { told.push_back(u"%1 %2"_qs.arg(row).arg(on)); });
    QObject::connect(&list, &ReportList::edited, [&](int row, int column, const QString& text) {
        told.push_back(u"%1 %2 %3"_qs.arg(row).arg(column).arg(text));
    });
    QObject::connect(&list, &ReportList::moved,
                     [&](int from, int to) { told.push_back(u"%1>%2"_qs.arg(from).arg(to)); });
    QKeyEvent blank(QEvent::KeyPress, Qt::Key_Space, Qt::NoModifier, u" "_qs);
    // The current cell is in the last column, yet Space toggles the row's check: row 1 goes off,
    // then row 2 goes on.
    list.setCurrentIndex(list.model()->index(1, 2));
    QApplication::sendEvent(&list, &blank);
    list.setCurrentRow(2);
    QApplication::sendEvent(&list, &blank);
    QAbstractItemModel& model = *list.model();
    model.setData(model.index(2, 0), u"x"_qs, Qt::EditRole);
    model.setData(model.index(2, 0), u"2"_qs, Qt::EditRole); // as it was
    // A drop names the row it lands before, while the signal gives the row's place after the move.
    // For row 2 of five, a drop before 4 ends at 3, one before 2 changes nothing, and -1 means the
    // end, which is 4.
    model.dropMimeData(nullptr, Qt::MoveAction, 0, 0, {});   // above all
    model.dropMimeData(nullptr, Qt::MoveAction, 4, 0, {});   // between two
    model.dropMimeData(nullptr, Qt::MoveAction, 2, 0, {});   // beside itself
    model.dropMimeData(nullptr, Qt::MoveAction, -1, -1, {}); // below all
    EXPECT_THAT(told, ElementsAre(u"1 0"_qs, u"2 1"_qs, u"2 0 x"_qs, u"2>0"_qs, u"2>3"_qs, u"2>4"_qs));
    EXPECT_FALSE(model.flags(model.index(0, 0)) & Qt::ItemIsEditable);
}

TEST_F(ReportListTest, F2EditsTheRowWhicheverCellWasClicked)
{
    for (const int row : {0, 2}) { // the first one cannot be edited
        list.setCurrentIndex(list.model()->index(row, 2));
        QKeyEvent press(QEvent::KeyPress, Qt::Key_F2, Qt::NoModifier);
        QApplication::sendEvent(&list, &press);
        EXPECT_EQ(list.isPersistentEditorOpen(list.model()->index(row, 0)), row == 2);
    }
}

TEST_F(ReportListTest, ColumnsFollowTheWindowUntilTheUserSizesThem)
{
    // Of 442 pixels 440 go to columns: 40 are fixed, and the other 400 are split three to one into
    // 300 and 100.
    EXPECT_EQ(list.columnWidth(0), 300);
    EXPECT_EQ(list.columnWidth(2), 100);
    list.resize(842, 200);
    EXPECT_EQ(list.columnWidth(0), 600);
    list.horizontalHeader()->resizeSection(0, 200); // as dragging its border does
    list.resize(642, 200);
    EXPECT_EQ(list.columnWidth(0), 200);
    EXPECT_EQ(list.columnWidth(1), 40);
    // With 200 and 40 taken, the last column gets all that is left of 640.
    EXPECT_EQ(list.columnWidth(2), 400);
}
