/*
 * Drives the results grid with real key, mouse and menu events and checks the selection, the texts
 * and what reaches the owner. The fixture fills one memory with five entries, searches it and
 * shows the hits in a grid whose owner is a recording Pane. SelectSide() and current() count rows
 * and columns from 1, while the model and text() count from 0, so many checks shift by one. Column
 * settings and find options outlive a grid, which two of the tests depend on or tidy up after.
 */
#include "transmem/grid/grid_view.h"

#include "platform/text/cp932.h"
#include "platform/window/command_ids.h"
#include "platform/window/dialog.h"
#include "platform/window/dialog_items.h"
#include "platform/window/scripted_dialogs.h"
#include "tests/transmem/grid/grid_fixture.h"

#include <QApplication>
#include <QHeaderView>
#include <QKeyEvent>
#include <QMenu>
#include <QPlainTextEdit>
#include <QTimer>

using mavo::TmLanguage;
using mavo::TmSearchType;

namespace {

// Is both the grid's parent widget and its owner, and records what the grid asks for. Box 0 takes
// source texts and box 1 translations, converted from the CP932 bytes that the grid hands over.
class Pane : public QWidget, public GridOwner
{
public:
    void CycleFocus(PaneSide, bool backwards) override { cycled.push_back(backwards); }
    void SetBoxText(const std::string& text, PaneSide side) override
    {
        boxes[int(side)] = platform::fromCp932(text);
    }
    void ShowStatusText(const std::u16string& text) override { status = text; }
    bool IsBusy() const override { return false; }

    std::vector<bool> cycled;
    std::array<std::u16string, 2> boxes;
    std::u16string status;
};

// Sends the press and the release straight to the widget, so both are handled before this returns.
void press(QWidget& window, Qt::Key key, Qt::KeyboardModifiers modifiers = Qt::NoModifier)
{
    for (const QEvent::Type type : {QEvent::KeyPress, QEvent::KeyRelease}) {
        QKeyEvent event(type, key, modifiers);
        QApplication::sendEvent(&window, &event);
    }
}

class GridViewTest : public GridTest
{
protected:
    void SetUp() override
    {
        GridTest::SetUp();
        // The first three entries share their English text and form one group of three rows. The
        // other two are groups of one row.
        open("alpha", {{u"Press the button.", u"ボタンを押します。", u"佐藤"},
                       {u"Press the button.", u"ボタンを押してください。", u"鈴木"},
                       {u"Press the button.", u"ボタンを押す。", u"佐藤"},
                       {u"Press the big button.", u"大きなボタンを押します。", u"田中"},
                       {u"Press the red button.", u"赤いボタンを押します。", u"伊藤"}});
    }

    std::unique_ptr<CTMGridView> makeGrid()
    {
        // The pane is the parent, but the pointer owns the grid. It is destroyed before the pane,
        // which then no longer counts it as a child.
        auto grid = std::make_unique<CTMGridView>(pane, &pane);
        grid->resize(900, 400);
        pane.show();
        grid->show();
        pane.activateWindow();
        QApplication::processEvents();
        return grid;
    }
    void showResults(CTMGridView& grid)
    {
        grid.SetResults(search(u"Press the button.", {TmSearchType::Exact, TmSearchType::Fuzzy}),
                        TmLanguage::English, TmLanguage::Japanese);
        grid.SelectSide(1, 1);
    }
    static std::u16string text(const CTMGridView& grid, int row, int column)
    {
        return grid.model()->index(row, column).data().toString().toStdU16String();
    }
    // Row and column counted from 1, as SelectSide() takes them. With no current cell this gives 0
    // and 0.
    static std::pair<int, int> current(const CTMGridView& grid)
    {
        return {grid.currentIndex().row() + 1, grid.currentIndex().column() + 1};
    }

    Pane pane;
};

} // namespace

TEST_F(GridViewTest, KeysWalkGroupsOnOneSideAndRowsOnTheOther)
{
    const auto grid = makeGrid();
    showResults(*grid);
    ASSERT_EQ(grid->model()->rowCount(), 5);
    EXPECT_EQ(grid->rowSpan(0, GridColumn::Source), 3);

    // In column 1 the keys go from group to group: rows 1, 4 and 5, stopping at both ends. In
    // column 4 they go row by row, so Down leads from 1 to 2. Left from row 2 comes back to row 1,
    // where the group begins.
    const std::vector<std::pair<Qt::Key, std::pair<int, int>>> steps = {
        {Qt::Key_Up, {1, 1}},    {Qt::Key_Down, {4, 1}}, {Qt::Key_Down, {5, 1}},  {Qt::Key_Down, {5, 1}},
        {Qt::Key_Up, {4, 1}},    {Qt::Key_Up, {1, 1}},   {Qt::Key_Right, {1, 4}}, {Qt::Key_Down, {2, 4}},
        {Qt::Key_Right, {2, 4}}, {Qt::Key_Left, {1, 1}},
    };
    for (const auto& [key, expected] : steps) {
        press(*grid, key);
        EXPECT_EQ(current(*grid), expected) << "after " << QKeySequence(key).toString().toStdString();
    }
    press(*grid, Qt::Key_Tab);
    press(*grid, Qt::Key_Backtab, Qt::ShiftModifier);
    EXPECT_THAT(pane.cycled, testing::ElementsAre(false, true));

    // Row 2 is the second of its group. F5 copies its own translation and leaves the source box
    // alone.
    grid->SelectSide(2, 5);
    press(*grid, Qt::Key_F5);
    EXPECT_EQ(pane.boxes[1], text(*grid, 1, GridColumn::Translation));
    EXPECT_EQ(pane.boxes[0], u"");
}

TEST_F(GridViewTest, SortedRowsKeepTheirResults)
{
    const auto grid = makeGrid();
    showResults(*grid);
    emit grid->horizontalHeader()->sectionDoubleClicked(GridColumn::Translation);
    // Sorting moves the rows, so the result behind each one must still be the one whose text is
    // shown.
    for (int row = 0; row < 5; ++row) {
        grid->SelectSide(row + 1, 4);
        const auto selected = grid->GetSelectedResults();
        ASSERT_EQ(selected.size(), 1u);
        EXPECT_EQ(selected[0]->GetText(TmLanguage::Japanese), text(*grid, row, GridColumn::Translation));
    }
    // The loop has left the last row selected. Once it is removed, the selection moves to the row
    // above, now the last of four.
    const auto selected = grid->GetSelectedResults();
    const std::u16string above = text(*grid, 3, GridColumn::Translation);
    grid->RemoveDeletedRows(selected);
    EXPECT_EQ(grid->model()->rowCount(), 4);
    EXPECT_EQ(current(*grid), std::pair(4, 4));
    EXPECT_EQ(text(*grid, 3, GridColumn::Translation), above);
}

TEST_F(GridViewTest, HeadersSortDescendingFirstThenAlternate)
{
    const auto grid = makeGrid();
    showResults(*grid);
    const auto sortBy = [&](int column) {
        emit grid->horizontalHeader()->sectionDoubleClicked(column);
        return text(*grid, 0, GridColumn::Number);
    };
    EXPECT_EQ(sortBy(GridColumn::Number), u"5");
    EXPECT_EQ(sortBy(GridColumn::Number), u"1");
    EXPECT_EQ(sortBy(GridColumn::Number), u"5");
    // New results begin the order afresh. The last sort was descending, so mere alternation would
    // give "1" here.
    showResults(*grid);
    EXPECT_EQ(sortBy(GridColumn::Number), u"5");
}

TEST_F(GridViewTest, WithoutResultsOneBlankRowStays)
{
    const auto grid = makeGrid();
    // Null is refused with an exception; emptying the grid is the task of ClearResults().
    EXPECT_THROW(grid->SetResults(nullptr, TmLanguage::English, TmLanguage::Japanese), mavo::Exception);
    showResults(*grid);
    grid->ClearResults();
    EXPECT_EQ(grid->model()->rowCount(), 1);
    EXPECT_EQ(text(*grid, 0, GridColumn::Source), u"");
    EXPECT_TRUE(grid->GetSelectedResults().empty());
    // The blank row has no result behind it, and neither sorting nor moving may stumble over that.
    emit grid->horizontalHeader()->sectionDoubleClicked(GridColumn::Number);
    press(*grid, Qt::Key_Down);
    // Copying from the blank row must not wipe what the user has typed into the box.
    pane.boxes[0] = u"The user's.";
    press(*grid, Qt::Key_F5);
    EXPECT_FALSE(grid->runCommand(CommandId::PaneCopySource));
    EXPECT_EQ(pane.boxes[0], u"The user's.");

    CTransMemApp::GetInstance().settings.showsInformation = false;
    // The changed setting takes effect when the grid is filled or cleared again, so this call is
    // needed before the check.
    grid->ClearResults();
    EXPECT_TRUE(grid->isColumnHidden(GridColumn::Kind));
    EXPECT_FALSE(grid->isColumnHidden(GridColumn::Translation));
}

TEST_F(GridViewTest, ColumnsStayAsTheUserLeftThem)
{
    auto grid = makeGrid();
    const int date = grid->columnWidth(GridColumn::Date);
    // This variable hides the fixture's text() for the rest of the test.
    const int text = grid->columnWidth(GridColumn::Translation);
    EXPECT_GT(text, date);
    grid->setColumnWidth(GridColumn::Memory, 201);
    grid->setColumnWidth(GridColumn::Source, 150);
    grid->horizontalHeader()->moveSection(GridColumn::Kind, 0);
    // Destroying the grid is what keeps its layout for the next one. Assigning the new grid
    // directly would build it before the old one had gone, and it would miss the changes.
    grid.reset();
    grid = makeGrid();
    EXPECT_NEAR(grid->columnWidth(GridColumn::Memory), 201, 6);
    EXPECT_NEAR(grid->columnWidth(GridColumn::Source), 150, 6);
    EXPECT_EQ(grid->columnWidth(GridColumn::Date), date);
    // Visual position 0 now shows the Kind column; its logical number stays the same.
    EXPECT_EQ(grid->horizontalHeader()->logicalIndex(0), GridColumn::Kind);
}

TEST_F(GridViewTest, FindAsksAndGoesToTheRow)
{
    const auto grid = makeGrid();
    showResults(*grid);
    grid->SelectSide(1, 4);
    EXPECT_FALSE(grid->HasFindText());
    platform::ScriptedDialogs user;
    // The answer has to be ready before the command runs, as the command opens the dialog and
    // waits for it.
    user.answerDialog(152, [](platform::Dialog& dialog) {
        platform::DlgSetItemText(&dialog, 1089, u"赤い"_qs);
        return true;
    });
    EXPECT_TRUE(grid->runCommand(CommandId::FrameworkFind));
    EXPECT_EQ(text(*grid, current(*grid).first - 1, GridColumn::Translation), u"赤いボタンを押します。");
    EXPECT_EQ(current(*grid).second, 4);
    EXPECT_TRUE(grid->HasFindText());
    // The options are static and would otherwise carry the text into later tests, where
    // HasFindText() is expected to be false at first.
    GridFinder::options = {};
}

TEST_F(GridViewTest, ATextCanBeChangedInItsPlace)
{
    const auto grid = makeGrid();
    showResults(*grid);
    grid->SelectSide(4, 4);
    press(*grid, Qt::Key_F2);
    // The editor is a child of the viewport and exists only while a cell is being edited.
    auto* editor = grid->viewport()->findChild<QPlainTextEdit*>();
    ASSERT_TRUE(editor);
    EXPECT_EQ(editor->toPlainText().toStdU16String(), text(*grid, 3, GridColumn::Translation));
    EXPECT_FALSE(*grid->commandState(CommandId::Copy).enabled) << "Ctrl+C is the editor's";
    editor->setPlainText(u"押す"_qs);
    press(*editor, Qt::Key_Return);
    // Lets whatever the key has put into the event queue happen before the grid is read.
    QApplication::processEvents();
    EXPECT_EQ(text(*grid, 3, GridColumn::Translation), u"押す");
    press(*grid, Qt::Key_F5);
    EXPECT_EQ(pane.boxes[1], u"押す");
    // Only the text shown in the grid has changed, and F5 copies that one. The result found by the
    // search keeps its own.
    EXPECT_NE(grid->GetSelectedResults().at(0)->GetText(TmLanguage::Japanese), u"押す");
}

TEST_F(GridViewTest, TheMouseChoosesSidesAndCopies)
{
    const auto grid = makeGrid();
    showResults(*grid);
    // Sends the event to the viewport, where item views take their mouse input, at the centre of
    // the cell. Row and column count from 0 here, so a click on row 1 makes row 2 current.
    const auto mouse = [&](QEvent::Type type, int row, int column) {
        const QPointF place = grid->visualRect(grid->model()->index(row, column)).center();
        QMouseEvent event(type, place, grid->viewport()->mapToGlobal(place), Qt::LeftButton, Qt::LeftButton,
                          {});
        QApplication::sendEvent(grid->viewport(), &event);
    };
    const auto click = [&](int row, int column) {
        mouse(QEvent::MouseButtonPress, row, column);
        mouse(QEvent::MouseButtonRelease, row, column);
    };
    click(1, GridColumn::Translation);
    EXPECT_EQ(current(*grid), std::pair(2, 4));
    mouse(QEvent::MouseButtonDblClick, 1, GridColumn::Translation);
    EXPECT_EQ(pane.boxes[1], text(*grid, 1, GridColumn::Translation));
    click(3, GridColumn::Source);
    EXPECT_EQ(current(*grid), std::pair(4, 1));
    mouse(QEvent::MouseButtonDblClick, 3, GridColumn::Source);
    EXPECT_EQ(pane.boxes[0], text(*grid, 3, GridColumn::Source));

    // The other button shows a menu for the row under it.
    QTimer::singleShot(0, grid.get(), [] {
        // The menu holds up the sendEvent() below until it closes. This timer is therefore set
        // beforehand and fires while the menu is open.
        auto* menu = qobject_cast<QMenu*>(QApplication::activePopupWidget());
        ASSERT_TRUE(menu);
        menu->actions().at(1)->trigger();
        // Ends the menu's wait, so that the test can go on.
        menu->close();
    });
    // Row 5 is under the mouse while row 4 is current, which shows that the menu acts on the row
    // it was opened over.
    const QPoint place = grid->visualRect(grid->model()->index(4, GridColumn::Translation)).center();
    QContextMenuEvent event(QContextMenuEvent::Mouse, place, grid->viewport()->mapToGlobal(place));
    QApplication::sendEvent(grid->viewport(), &event);
    EXPECT_EQ(pane.boxes[1], text(*grid, 4, GridColumn::Translation));
}
