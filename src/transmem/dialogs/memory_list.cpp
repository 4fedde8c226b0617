/*
 * Shows the entries of a shared memory collection as rows of a report list and remembers the order
 * and widths of its columns. The constructor makes the columns from the settings, CellOf() works
 * out a cell from the collection, and the destructor writes the columns back. SetItemsSource()
 * comes before any search by file name, since the loops there use the collection without a test
 * for null. A change of the collection rebuilds the rows, while a change inside one entry only
 * repaints them.
 */
#include "transmem/dialogs/memory_list.h"

#include "platform/system/network_paths.h"
#include "platform/window/fonts.h"
#include "transmem/dialogs/sharing_pictures.h"

#include <QHeaderView>
#include <QKeyEvent>

namespace mavo {

using Column = TmMemoryListCtrlSetting::Column;

TmMemoryListCtrl::TmMemoryListCtrl(QWidget* parent) : ReportList(parent)
{
    std::vector<Column> shown;
    for (const Column column : {Column::Name, Column::Type, Column::Sharing, Column::FileName})
        if (setting.GetIndex(column) >= 0)
            shown.push_back(column);
    // Columns with the same stored place keep the order of the enum. With the defaults and no
    // sharing the places are Name 0, Type 1, Sharing -1 and FileName 2, so three columns are made.
    std::ranges::stable_sort(shown, {}, [this](Column column) { return setting.GetIndex(column); });
    for (const Column column : shown)
        AddColumn(column, column == shown.back() ? 0 : FirstWidth(column)); // 0 follows the window
    horizontalHeader()->setSectionsMovable(true);
    setEditTriggers(NoEditTriggers);
}

TmMemoryListCtrl::~TmMemoryListCtrl()
{
    const QHeaderView& header = *horizontalHeader();
    for (int i = 0; i < header.count(); ++i) {
        // i counts the columns in the order of their making, also after the user has dragged a
        // header; visualIndex() tells where the column stands now.
        const Column column = columns[std::size_t(i)];
        setting.SetIndex(column, header.visualIndex(i));
        // The last column follows the window, so its width says nothing about the user's wish. An
        // unchanged width is left out as well: a Type column widened from 150 to 170 by
        // FirstWidth() would otherwise pass for the user's choice and no longer be fitted.
        if (header.visualIndex(i) < header.count() - 1 && columnWidth(i) != firstWidths[std::size_t(i)])
            setting.SetWidth(column, columnWidth(i));
    }
    setting.Save();
}

// Only the ends of the types differ. Until the user has sized their column none is cut off.
int TmMemoryListCtrl::FirstWidth(Column column)
{
    int width = setting.GetWidth(column);
    if (column == Column::Type && setting.HasInitialWidth(column))
        for (const auto& [type, name] : TmMemoryPermissionNames())
            width =
                std::max(width, fontMetrics().horizontalAdvance(QString::fromStdU16String(name) + u"  "_qs));
    // The setting is the lower bound: with 150 set, a longest name of 170 gives 170 and one of 120
    // gives 150.
    return width;
}

void TmMemoryListCtrl::AddColumn(Column column, int width)
{
    constexpr const char16_t* titles[] = {u"名前", u"種類", u"共有", u"ファイル名"};
    columns.push_back(column);
    firstWidths.push_back(width);
    addColumn({.title = QString::fromUtf16(titles[column]),
               .cell = [=, this](int row) { return CellOf(column, std::size_t(row)); },
               .width = std::max(width, 0),
               .alignment = column == Column::Sharing ? Qt::AlignHCenter : Qt::AlignLeft});
}

platform::ReportCell TmMemoryListCtrl::CellOf(Column column, std::size_t row) const
{
    // No source yet, a row past the end and an entry without a file name all give an empty cell.
    const auto memory = memories && row < memories->Count() ? memories->At(row) : nullptr;
    if (!memory || memory->GetFileName().empty())
        return {};
    platform::ReportCell cell;
    if (isEnabled()) {
        const QColor own = platform::toQColor(memory->GetColor());
        cell.colour = platform::textColourOn(own, palette().color(QPalette::Base));
        if (cell.colour == own && own != palette().color(QPalette::HighlightedText))
            cell.chosenColour = own;
    }
    const platform::Path shared = memory->GetSharingFileName();
    switch (column) {
    case Column::Name:
        cell.text = QString::fromStdU16String(memory->GetName());
        cell.isEditable = memory->GetType() == TmMemoryPermission::Registration ||
                          memory->GetType() == TmMemoryPermission::User;
        break;
    case Column::Type:
        cell.text = QString::fromStdU16String(DisplayName(TmMemoryPermissionNames(), memory->GetType()));
        break;
    case Column::Sharing:
        cell.picture = SharingPicture(memory->GetSharingPermission());
        // The text only stands in where there is no picture for the permission.
        if (cell.picture.isNull())
            cell.text = shared.empty() ? u"--"_qs : u"共有"_qs;
        break;
    case Column::FileName:
        cell.text =
            QString::fromStdU16String(platform::shownPath(shared.empty() ? memory->GetFileName() : shared));
        break;
    }
    return cell;
}

void TmMemoryListCtrl::SetItemsSource(std::shared_ptr<TmMemorySettings> source)
{
    memories = std::move(source);
    changes = memories->CollectionChanged.Connect([this](void*, auto*) { ShowMemories(); });
    ShowMemories();
}

// The rows are others now: none of them is the chosen one.
void TmMemoryListCtrl::ShowMemories()
{
    // Without this each rebuild would add a second connection for the entries that stay.
    entryChanges.clear();
    for (std::size_t i = 0; i < memories->Count(); ++i)
        entryChanges.emplace_back(
            memories->At(i)->PropertyChanged.Connect([this](void*, auto*) { viewport()->update(); }));
    setCurrentRow(-1);
    setRows(int(memories->Count()));
}

std::shared_ptr<TmMemorySetting> TmMemoryListCtrl::GetSelectedItem() const
{
    const int row = currentRow();
    return row < 0 ? nullptr : memories->At(std::size_t(row));
}

platform::Path TmMemoryListCtrl::GetSelectedFileName() const
{
    const auto memory = GetSelectedItem();
    return memory ? memory->GetFileName() : platform::Path();
}

void TmMemoryListCtrl::SelectItemByFileName(const platform::Path& path)
{
    // The first match wins; without a match the selection stays as it was.
    for (std::size_t i = 0; i < memories->Count(); ++i)
        if (platform::samePath(memories->At(i)->GetFileName(), path))
            return setCurrentRow(int(i));
}

void TmMemoryListCtrl::keyPressEvent(QKeyEvent* event)
{
    if (event->key() != Qt::Key_Delete)
        return ReportList::keyPressEvent(event);
    // The same limit as for the remove button of CPageDB: the last entry stays.
    if (const int row = currentRow(); row >= 0 && memories->Count() > 1) // somebody has to take the entries
        memories->RemoveAt(std::size_t(row));
}

} // namespace mavo
