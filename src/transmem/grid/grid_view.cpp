#include "transmem/grid/grid_view.h"

#include "transmem/models/error_texts.h"

#include <QHeaderView>
#include <QStandardItemModel>

// A plain list of texts so far.
struct CTMGridView::State
{
    std::shared_ptr<mavo::TmResults> results;
    QStandardItemModel rows;
};

CTMGridView::CTMGridView(GridOwner& owner, QWidget* parent)
    : QTableView(parent), owner(owner), state(std::make_unique<State>())
{
    setModel(&state->rows);
    setSelectionBehavior(SelectRows);
    setEditTriggers(NoEditTriggers);
    horizontalHeader()->setSectionResizeMode(QHeaderView::Stretch);
    verticalHeader()->hide();
    ClearResults();
}

CTMGridView::~CTMGridView()
{
    setModel(nullptr);
}

void CTMGridView::SetResults(std::shared_ptr<mavo::TmResults> results, mavo::TmLanguage source,
                             mavo::TmLanguage target)
{
    if (!results)
        throw mavo::Exception(mavo::ErrorText::ArgumentNull());
    ClearResults();
    state->results = std::move(results);
    for (std::size_t i = 0; i < state->results->Count(); ++i) {
        const auto result = state->results->At(i);
        state->rows.appendRow({new QStandardItem(QString::fromStdU16String(result->GetText(source))),
                               new QStandardItem(QString::fromStdU16String(result->GetText(target)))});
    }
    resizeRowsToContents();
}

void CTMGridView::ClearResults()
{
    state->results.reset();
    state->rows.clear();
    state->rows.setHorizontalHeaderLabels({u"原文"_qs, u"訳文"_qs});
}

bool CTMGridView::HasResults() const
{
    return bool(state->results);
}

int CTMGridView::SelectSide(int row, int column)
{
    setCurrentIndex(state->rows.index(std::max(row, 1) - 1, column < 4 ? 0 : 1));
    return 1;
}

std::vector<std::shared_ptr<mavo::TmResult>> CTMGridView::GetSelectedResults() const
{
    std::vector<std::shared_ptr<mavo::TmResult>> selected;
    for (std::size_t i = 0; state->results && i < state->results->Count(); ++i)
        if (selectionModel()->isRowSelected(int(i)))
            selected.push_back(state->results->At(i));
    return selected;
}

void CTMGridView::RemoveDeletedRows(const std::vector<std::shared_ptr<mavo::TmResult>>& deleted)
{
    for (std::size_t i = state->results ? state->results->Count() : 0; i-- > 0;) {
        if (std::ranges::find(deleted, state->results->At(i)) == deleted.end())
            continue;
        state->results->RemoveAt(i);
        state->rows.removeRow(int(i));
    }
}

void CTMGridView::RefreshCells() {}

bool CTMGridView::HasFindText() const
{
    return false;
}

std::span<const CommandTarget::Entry> CTMGridView::commands() const
{
    return {};
}
