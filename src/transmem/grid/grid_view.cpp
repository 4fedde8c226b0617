/*
 * Shows search results as a table with merged cells, and turns clicks, keys and commands into
 * moves, sorts, finds and copies. The row list lives in the model; changes made to it here pass
 * through ChangeRows, which then renews spans and heights. Moves go through SelectSide, which puts
 * the current cell on a number column, and CurrentSide reads from it which text to edit or search.
 * Column widths and order come from the stored settings, and what the user drags is stored after a
 * short rest.
 */
#include "transmem/grid/grid_view.h"

#include "outside/kelpra/kelpra.h"
#include "platform/window/command_bars.h"
#include "platform/window/command_ids.h"
#include "platform/window/key_events.h"
#include "platform/window/stored_text.h"
#include "transmem/application/trans_mem_app.h"
#include "transmem/grid/cell_painter.h"
#include "transmem/models/error_texts.h"

#include <QClipboard>
#include <QCollator>
#include <QFontInfo>
#include <QGuiApplication>
#include <QHeaderView>
#include <QScrollBar>

#include <algorithm>
#include <cmath>
#include <numeric>

namespace {

// What a character of a stored width is in pixels. Qt's average width would be that of a kanji.
int characterUnit(const QFont& font)
{
    // Proportional fonts get half as much again, so an advance of 6 gives a unit of 9. The limits
    // keep 1000 / unit, which both width conversions use, from dividing by zero or becoming zero.
    const int average = QFontMetrics(font).horizontalAdvance(u'x');
    return std::clamp(QFontInfo(font).fixedPitch() ? average : average * 3 / 2, 1, 1000);
}

} // namespace

CTMGridView::CTMGridView(GridOwner& owner, QWidget* parent)
    : QTableView(parent), owner(owner), content(new GridModel(this)),
      painter(new GridCellPainter(*this, *content, this))
{
    setFont(QFont(u"ＭＳ Ｐゴシック"_qs, 10));
    setModel(content);
    setItemDelegate(painter);
    setSelectionBehavior(SelectRows);
    // EditText calls edit() directly, which this setting does not hold back.
    setEditTriggers(NoEditTriggers);
    setShowGrid(false); // the painter draws it around merged cells
    setHorizontalScrollMode(ScrollPerPixel);
    setVerticalScrollMode(ScrollPerPixel);
    setMouseTracking(true); // for the pointer's shape
    verticalHeader()->hide();
    verticalHeader()->setSectionResizeMode(QHeaderView::Fixed);
    verticalHeader()->setDefaultSectionSize(fontMetrics().height() + 5);
    horizontalHeader()->setHighlightSections(false);
    horizontalHeader()->setSectionsMovable(true);
    horizontalHeader()->setMinimumSectionSize(characterUnit(font()));
    SetColumnWidths();
    ClearResults();

    connect(this, &QTableView::clicked, this, [this](const QModelIndex& cell) {
        const bool extendsSelection =
            QGuiApplication::keyboardModifiers() & (Qt::ControlModifier | Qt::ShiftModifier);
        if (!extendsSelection)
            SelectSide(cell.row() + 1, cell.column() + 1);
    });
    connect(this, &QTableView::doubleClicked, this, [this](const QModelIndex& cell) {
        if (cell.column() == GridColumn::Source)
            CopySource();
        else if (cell.column() == GridColumn::Translation)
            CopyTranslation();
    });
    connect(content, &GridModel::dataChanged, this, [this] {
        MergeCells();
        FitRows();
    });
    connect(horizontalHeader(), &QHeaderView::sectionClicked, this,
            [this](int column) { SelectSide(1, column + 1); });
    connect(horizontalHeader(), &QHeaderView::sectionDoubleClicked, this, &CTMGridView::SortBy);

    // A border that is being dragged sends many sizes.
    columnsSettled.setSingleShot(true);
    columnsSettled.setInterval(100);
    connect(&columnsSettled, &QTimer::timeout, this, &CTMGridView::OnColumnsChanged);
    connect(horizontalHeader(), &QHeaderView::sectionResized, this, [this](int column, int, int size) {
        // Showing a column again reports its former width, and hiding one reports 0. Neither is a
        // width that the user chose, so neither may reach the settings.
        if (isLayingOut || size == 0)
            return;
        resizedColumns.push_back(column);
        columnsSettled.start();
    });
    connect(horizontalHeader(), &QHeaderView::sectionMoved, &columnsSettled, qOverload<>(&QTimer::start));
}

CTMGridView::~CTMGridView()
{
    // A drag that ended less than 100 ms ago is not stored yet, and the timer dies with the grid.
    if (columnsSettled.isActive())
        OnColumnsChanged();
}

// Results

void CTMGridView::SetResults(std::shared_ptr<mavo::TmResults> found, mavo::TmLanguage source,
                             mavo::TmLanguage target)
{
    if (!found)
        throw mavo::Exception(mavo::ErrorText::ArgumentNull());
    ClearResults();
    // ClearResults resets `results`, so the new ones move in after it.
    results = std::move(found);
    ChangeRows([&](GridRows& rows) { rows = MakeGridRows(*results, source, target); });
    isNextSortDescending = true;
}

void CTMGridView::ClearResults()
{
    results.reset();
    sortedColumn = -1;
    ChangeRows([](GridRows& rows) { rows.clear(); });
    UpdateColumns();
    UpdateTitles();
}

// Spans and heights are computed from the list, so they would describe the former rows if a change
// went past this. A dataChanged from the model leads to the same two steps.
template <class Change> void CTMGridView::ChangeRows(const Change& change)
{
    content->change(change);
    MergeCells();
    FitRows();
}

void CTMGridView::RemoveDeletedRows(const std::vector<std::shared_ptr<mavo::TmResult>>& deleted)
{
    const auto isDeleted = [&](const GridRow& row) {
        return std::ranges::find(deleted, row.result) != deleted.end();
    };
    // Finding none also covers a cleared grid, where `results` is null and must not be reached
    // below.
    const auto first = std::ranges::find_if(content->rows(), isDeleted);
    if (first == content->rows().end())
        return;
    // Rows before the first deleted one stay, so its index is where the next remaining row will
    // stand. With rows 2 and 3 of five deleted, the old row 4 moves to index 2 and is selected;
    // with 2 to 4 deleted, the smaller row count picks index 1, the last one left.
    const int next = int(first - content->rows().begin()), column = currentIndex().column();
    for (const std::shared_ptr<mavo::TmResult>& result : deleted)
        results->Remove(result);
    ChangeRows([&](GridRows& rows) { std::erase_if(rows, isDeleted); });
    SelectSide(std::min(next + 1, content->rowCount()), column + 1);
}

std::vector<std::shared_ptr<mavo::TmResult>> CTMGridView::GetSelectedResults() const
{
    std::vector<std::shared_ptr<mavo::TmResult>> selected;
    for (int row = 0; row < int(content->rows().size()); ++row)
        if (selectionModel()->isRowSelected(row))
            selected.push_back(content->rows()[std::size_t(row)].result);
    // With no row selected as a whole, the current one counts. The blank row has no entry in
    // rows(), so it must not be looked up.
    if (selected.empty() && currentIndex().isValid() && !content->isBlank())
        selected.push_back(content->rows()[std::size_t(currentIndex().row())].result);
    return selected;
}

void CTMGridView::RefreshCells()
{
    painter->updateFont();
    FitRows();
    viewport()->update();
}

// Cells

void CTMGridView::MergeCells()
{
    clearSpans();
    const GridRows& rows = content->rows();
    for (int column = 0; column < GridColumn::Count; ++column) {
        for (int row = 0; row < int(rows.size());) {
            // The range ends behind its last row: rows 0 to 2 merged give a span of 3, and the
            // loop goes on at row 3.
            const RowRange merged = MergedRows(rows, row, column);
            if (merged.count() > 1)
                setSpan(row, column, merged.count(), 1);
            row = merged.last;
        }
    }
}

// A cell over several rows makes the last of them higher when it needs more than they have.
void CTMGridView::FitRows()
{
    const GridRows& rows = content->rows();
    // Counted with rowCount() and not with the list, so that the blank row gets the default height
    // too.
    std::vector<int> heights(std::size_t(content->rowCount()), verticalHeader()->defaultSectionSize());
    // Single cells come first, so that merged ones see the heights which those have given their
    // rows. If three rows of 20 lie under a merged cell that needs 75, 15 are missing and the last
    // row becomes 35. For a single cell the sum is just its own row.
    for (const bool isMerged : {false, true}) {
        for (int column = 0; column < GridColumn::Count; ++column) {
            for (int row = 0; row < int(rows.size()) && !isColumnHidden(column);) {
                const RowRange cell = MergedRows(rows, row, column);
                const auto first = heights.begin() + cell.first, last = heights.begin() + cell.last;
                if ((cell.count() > 1) == isMerged)
                    last[-1] += std::max(painter->heightOf(row, column) - std::accumulate(first, last, 0), 0);
                row = cell.last;
            }
        }
    }
    for (int row = 0; row < int(heights.size()); ++row)
        setRowHeight(row, heights[std::size_t(row)]);
}

void CTMGridView::UpdateColumns()
{
    const TmPaneSettings& settings = CTransMemApp::GetInstance().settings;
    isLayingOut = true;
    setColumnHidden(GridColumn::Translation, !settings.showsTranslation);
    for (int column = GridColumn::Date; column < GridColumn::Count; ++column)
        setColumnHidden(column, !settings.showsInformation);
    isLayingOut = false;
}

// The titles are grey while the user is elsewhere.
void CTMGridView::UpdateTitles()
{
    if (hasFocus())
        content->setTitleColours(palette().color(QPalette::ButtonText), sortedColumn,
                                 palette().color(QPalette::Highlight));
    else
        content->setTitleColours(palette().color(QPalette::Disabled, QPalette::ButtonText), -1, {});
}

// Widths of columns

int CTMGridView::GetColumnPixelWidth(int column) const
{
    const int characters = mavo::TmSearchResultGridCtrlSetting().GetWidth(column);
    // Divided in two steps, so that OnColumnsChanged can undo it with the same quotient. With a
    // unit of 9, 1000 / 9 is 111, and 35 characters become 35000 / 111 = 315 pixels.
    return std::clamp(characters, 0, 1000) * 1000 / (1000 / characterUnit(font()));
}

void CTMGridView::SetColumnWidths()
{
    isLayingOut = true;
    for (int column = 0; column < GridColumn::Count; ++column)
        setColumnWidth(column, GetColumnPixelWidth(column));
    const std::vector<int> order = mavo::TmSearchResultGridCtrlSetting().GetOrder();
    // Filled from the left: later moves take sections from further right and leave the places
    // already filled alone. They do shift the rest, so the visual index is looked up anew for each
    // place.
    for (int place = 0; place < GridColumn::Count; ++place)
        horizontalHeader()->moveSection(horizontalHeader()->visualIndex(order[std::size_t(place)]), place);
    isLayingOut = false;
}

// Gives the two texts what the numbers and the memory's name leave. A text that the user has sized stays so.
void CTMGridView::ShareTextColumns(int width)
{
    constexpr int others[] = {GridColumn::Memory, GridColumn::SourceNumber, GridColumn::Number};
    for (const int column : others)
        width -= GetColumnPixelWidth(column);
    // With a unit of 9 and the standard widths, 1000 pixels lose 135 + 45 + 45, and (775 + 10) / 2
    // gives 392. From 800 pixels it would be 292, so the 315 of the source column stand.
    const int share = std::max((width + 10) / 2, GetColumnPixelWidth(GridColumn::Source));
    isLayingOut = true;
    mavo::TmSearchResultGridCtrlSetting setting;
    for (const int column : {GridColumn::Source, GridColumn::Translation}) {
        if (setting.GetWidth(column) == TraitsOfGridColumn(column).width)
            setColumnWidth(column, share);
    }
    isLayingOut = false;
    FitRows();
}

void CTMGridView::OnColumnsChanged()
{
    columnsSettled.stop();
    const int unit = characterUnit(font());
    // This object has read nothing yet, so Save writes the widths set here and the order, and
    // leaves the other columns' stored widths alone.
    mavo::TmSearchResultGridCtrlSetting setting;
    for (const int column : std::exchange(resizedColumns, {})) {
        // Undoes GetColumnPixelWidth: 315 * 111 / 1000 is 34.965, rounded to 35, so that a width
        // does not shrink with each store and load. A column hidden meanwhile has width 0 and
        // keeps its stored value.
        const double characters = columnWidth(column) * (1000 / unit) / 1000.0;
        if (columnWidth(column) > 0)
            setting.SetWidth(column, std::max(int(std::lround(characters)), 1));
    }
    std::vector<int> order;
    for (int place = 0; place < GridColumn::Count; ++place)
        order.push_back(horizontalHeader()->logicalIndex(place));
    setting.SetOrder(order);
    setting.Save();
    FitRows();
}

void CTMGridView::resizeEvent(QResizeEvent* event)
{
    QTableView::resizeEvent(event);
    if (hasSharedWidth || event->size().width() <= 0)
        return;
    // Set before the sharing, since new sizes can bring scroll bars and with them another
    // resizeEvent.
    hasSharedWidth = true;
    ShareTextColumns(event->size().width());
}

// The current cell

TextSide CTMGridView::CurrentSide() const
{
    return currentIndex().column() < GridColumn::Number ? TextSide::Source : TextSide::Translation;
}

int CTMGridView::SelectSide(int row, int column)
{
    // Row 99 of five becomes the fifth, and a column below 1 the first. The model must have at
    // least one row, or the clamp has no valid range.
    const QModelIndex cell =
        content->index(std::clamp(row, 1, content->rowCount()) - 1, std::max(column - 1, 0));
    const QModelIndex number = content->numberBeside(cell);
    setCurrentIndex(number);
    return rowSpan(number.row(), number.column());
}

// What is drawn for it may be another cell.
void CTMGridView::currentChanged(const QModelIndex& current, const QModelIndex& previous)
{
    QTableView::currentChanged(current, previous);
    viewport()->update();
}

void CTMGridView::Step(bool isForward)
{
    const QModelIndex number = content->numberBeside(currentIndex());
    if (!number.isValid())
        return;
    // Forward skips the rest of a merged cell: from a group at rows 2 to 4, 2 + 3 leads to row 5,
    // while back leads to row 1. The ends are checked here, because SelectSide would clamp and
    // select an end again.
    const int next = isForward ? number.row() + rowSpan(number.row(), number.column()) : number.row() - 1;
    if (next >= 0 && next < content->rowCount())
        SelectSide(next + 1, number.column() + 1);
}

void CTMGridView::keyPressEvent(QKeyEvent* event)
{
    const bool isSource = CurrentSide() == TextSide::Source;
    // Keys handled here do not reach QTableView, so its own navigation stays out. Left and Right
    // change sides, and scroll by a page when no side lies further that way.
    switch (event->key()) {
    case Qt::Key_Tab:
    case Qt::Key_Backtab:
        return owner.CycleFocus(PaneSide::Results, event->key() == Qt::Key_Backtab);
    case Qt::Key_F5:
        return CopyToBox(CurrentSide());
    case Qt::Key_F2:
        return EditText();
    case Qt::Key_Up:
    case Qt::Key_PageUp:
        return Step(false);
    case Qt::Key_Down:
    case Qt::Key_PageDown:
        return Step(true);
    case Qt::Key_Left:
        if (isSource)
            return horizontalScrollBar()->triggerAction(QScrollBar::SliderPageStepSub);
        SelectSide(currentIndex().row() + 1, 1 + GridColumn::SourceNumber);
        return;
    case Qt::Key_Right:
        if (!isSource)
            return horizontalScrollBar()->triggerAction(QScrollBar::SliderPageStepAdd);
        SelectSide(currentIndex().row() + 1, 1 + GridColumn::Number);
        return;
    case Qt::Key_Delete:
        return;
    default:
        event->ignore();
    }
}

bool CTMGridView::HasCurrentRow() const
{
    return currentIndex().isValid() && !content->isBlank();
}

void CTMGridView::contextMenuEvent(QContextMenuEvent* event)
{
    // A right click outside the selection moves to the cell under the pointer; one inside it
    // leaves several selected rows as they are. The menu key has no such cell and keeps the
    // current one.
    if (event->reason() == QContextMenuEvent::Mouse) {
        const QModelIndex cell = indexAt(event->pos());
        if (!cell.isValid())
            return;
        if (!selectionModel()->isSelected(cell))
            SelectSide(cell.row() + 1, cell.column() + 1);
    }
    platform::CommandBars bars([this] { return this; }, nullptr);
    bars.popup(
        {{CommandId::PaneCopySource, u"原文コピー(&O)"}, {CommandId::PaneCopyTranslation, u"訳文コピー(&T)"}},
        event->globalPos());
}

void CTMGridView::CopyToBox(TextSide side)
{
    // F5 and double clicks arrive without UpdateCopyToBox, so the check cannot be left to the
    // command's state.
    if (!HasCurrentRow())
        return; // the blank row must not empty the box
    const QString text = content->text(currentIndex().row(), ColumnOf(side));
    owner.SetBoxText(platform::fromQString(text),
                     side == TextSide::Source ? PaneSide::Source : PaneSide::Translation);
}

void CTMGridView::CopyText()
{
    QGuiApplication::clipboard()->setText(content->text(currentIndex().row(), ColumnOf(CurrentSide())));
}

void CTMGridView::EditText()
{
    if (HasCurrentRow())
        edit(currentIndex().siblingAtColumn(ColumnOf(CurrentSide())));
}

void CTMGridView::UpdateCopyToBox(CommandState& state)
{
    state.enable(HasCurrentRow());
}

// While a cell is edited these belong to its text.
void CTMGridView::UpdateEdit(CommandState& state)
{
    state.enable(platform::commandFocus() == this);
}

// Order

void CTMGridView::SortBy(int column)
{
    if (content->isBlank())
        return;
    const QCollator collator;
    const auto isLess = [&](const std::u16string& left, const std::u16string& right) {
        return collator.compare(QStringView(left), QStringView(right)) < 0;
    };
    // The direction alternates from sort to sort, whatever the column: after new results the first
    // is descending and the second ascending, even under another title.
    ChangeRows([&](GridRows& rows) { SortGridRows(rows, column, isNextSortDescending, isLess); });
    isNextSortDescending = !isNextSortDescending;
    sortedColumn = column;
    UpdateTitles();
    SelectSide(1, column + 1);
}

// Commands

std::span<const CommandTarget::Entry> CTMGridView::commands() const
{
    using Run = void (CTMGridView::*)();
    // Static, because the span that is returned must outlive the call. selectAll is inherited, so
    // the cast gives its address the same class as the others.
    static const Entry table[] = {
        on(CommandId::FrameworkFind, &CTMGridView::Find),
        on(CommandId::PaneFindNext, &CTMGridView::FindNext),
        on(CommandId::PaneCopySource, &CTMGridView::CopySource, &CTMGridView::UpdateCopyToBox),
        on(CommandId::PaneCopyTranslation, &CTMGridView::CopyTranslation, &CTMGridView::UpdateCopyToBox),
        on(CommandId::Copy, &CTMGridView::CopyText, &CTMGridView::UpdateEdit),
        on(CommandId::SelectAll, Run(&CTMGridView::selectAll), &CTMGridView::UpdateEdit),
    };
    return table;
}

void CTMGridView::Find()
{
    if (!AskFindText(this, GridFinder::options))
        return;
    if (currentIndex().isValid())
        finder.Begin(currentIndex().row());
    FindNext();
}

void CTMGridView::FindNext()
{
    if (!currentIndex().isValid())
        return;
    const TextSide side = CurrentSide();
    // Noted before the rows change: when nothing is found, the outcome's row is -1 and the
    // selection returns to this one.
    const int row = currentIndex().row(), column = currentIndex().column();
    GridFinder::Outcome outcome;
    ChangeRows([&](GridRows& rows) { outcome = finder.FindNext(rows, side); });
    if (!outcome.status.empty())
        owner.ShowStatusText(std::u16string(outcome.status));
    SelectSide((outcome.row >= 0 ? outcome.row : row) + 1, column + 1);
}

// Looks

void CTMGridView::focusInEvent(QFocusEvent* event)
{
    QTableView::focusInEvent(event);
    UpdateTitles();
}

void CTMGridView::focusOutEvent(QFocusEvent* event)
{
    QTableView::focusOutEvent(event);
    UpdateTitles();
}

void CTMGridView::changeEvent(QEvent* event)
{
    QTableView::changeEvent(event);
    // The model was handed colours, not the palette, so a new palette does not reach the titles by
    // itself.
    if (event->type() == QEvent::PaletteChange)
        UpdateTitles();
}

// A search may begin and end while the pointer rests here; the rows are drawn anew then.
bool CTMGridView::viewportEvent(QEvent* event)
{
    if (event->type() == QEvent::Enter || event->type() == QEvent::MouseMove ||
        event->type() == QEvent::Paint) {
        const Qt::CursorShape shape = owner.IsBusy() ? Qt::BusyCursor : Qt::ArrowCursor;
        if (viewport()->cursor().shape() != shape)
            viewport()->setCursor(shape);
    }
    return QTableView::viewportEvent(event);
}
