// The grid under the pane's text boxes: a row for each result of the last search.
//
// The pane hands results over and asks which ones the user has selected. Everything else the grid does by
// itself: columns and their widths, highlights, keys, sorting, finding. Each row has two sides, and the
// current cell is always the number on one of them; on the source side it stands for all rows of its group.
// The grid serves the commands CommandId::FrameworkFind, PaneFindNext, PaneCopySource and
// PaneCopyTranslation.
#pragma once

#include "platform/window/command_target.h"
#include "transmem/grid/grid_owner.h"
#include "transmem/grid/rows/find_text.h"

#include <QTableView>
#include <QTimer>

class GridCellPainter;
class GridModel;

class CTMGridView : public QTableView, public CommandTarget
{
    Q_OBJECT
public:
    CTMGridView(GridOwner& owner, QWidget* parent);
    ~CTMGridView() override;

    // Shows a search's results, ready to be used: rows fitted and grouped, the next sort by a header
    // descending. Throws for null.
    void SetResults(std::shared_ptr<mavo::TmResults> results, mavo::TmLanguage source,
                    mavo::TmLanguage target);
    // Before each search, and after the settings have changed: columns that are shown follow them.
    void ClearResults();

    // Makes a side of a row current and scrolls to it. Rows and columns count from 1. Tells how many rows the
    // current cell stands for.
    int SelectSide(int row, int column);
    // Those of the selected rows, in the order of the rows.
    std::vector<std::shared_ptr<mavo::TmResult>> GetSelectedResults() const;
    // After their entries were deleted.
    void RemoveDeletedRows(const std::vector<std::shared_ptr<mavo::TmResult>>& deleted);

    void RefreshCells();                                                   // the result font has changed
    bool HasFindText() const { return !GridFinder::options.text.empty(); } // something can be found again

protected:
    std::span<const Entry> commands() const override;
    void currentChanged(const QModelIndex& current, const QModelIndex& previous) override;
    void keyPressEvent(QKeyEvent* event) override;
    void contextMenuEvent(QContextMenuEvent* event) override;
    bool focusNextPrevChild(bool) override { return false; } // Tab goes the pane's own way
    void focusInEvent(QFocusEvent* event) override;
    void focusOutEvent(QFocusEvent* event) override;
    void changeEvent(QEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    bool viewportEvent(QEvent* event) override;

private:
    template <class Change> void ChangeRows(const Change& change);
    void UpdateColumns();
    void UpdateTitles();
    void MergeCells();
    void FitRows();

    void SetColumnWidths();
    void ShareTextColumns(int width);
    int GetColumnPixelWidth(int column) const;
    void OnColumnsChanged();

    void SortBy(int column);
    void Step(bool isForward);
    bool HasCurrentRow() const; // of a result
    void CopyToBox(TextSide side);
    void CopySource() { CopyToBox(TextSide::Source); }
    void CopyTranslation() { CopyToBox(TextSide::Translation); }
    TextSide CurrentSide() const;

    void Find();
    void FindNext();
    void UpdateCopyToBox(CommandState& state);
    void CopyText();
    void EditText();
    void UpdateEdit(CommandState& state);

    GridOwner& owner;
    GridModel* const content;
    GridCellPainter* const painter;
    std::shared_ptr<mavo::TmResults> results;
    GridFinder finder;
    int sortedColumn = -1;
    bool isNextSortDescending = false;

    bool hasSharedWidth = false, isLayingOut = false;
    std::vector<int> resizedColumns; // by the user, and not stored yet
    QTimer columnsSettled;
};
