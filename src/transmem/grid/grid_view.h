// The grid under the pane's text boxes: a row for each result of the last search.
//
// The pane hands results over and asks which ones the user has selected. Everything else the grid does by
// itself: columns and their widths, highlights, keys, sorting, finding. It serves the commands
// CommandId::FrameworkFind, PaneFindNext, PaneCopySource and PaneCopyTranslation.
#pragma once

#include "platform/window/command_target.h"
#include "transmem/grid/grid_owner.h"
#include "transmem/search/tm_result.h"

#include <QTableView>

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
    bool HasResults() const;

    // Makes a row current and scrolls to it. Rows and columns count from 1.
    int SelectSide(int row, int column);
    // Those of the selected rows, in the order of the rows.
    std::vector<std::shared_ptr<mavo::TmResult>> GetSelectedResults() const;
    // After their entries were deleted.
    void RemoveDeletedRows(const std::vector<std::shared_ptr<mavo::TmResult>>& deleted);

    void RefreshCells();      // the result font has changed
    bool HasFindText() const; // something can be found again

protected:
    std::span<const Entry> commands() const override;

private:
    struct State;
    GridOwner& owner;
    const std::unique_ptr<State> state;
};
