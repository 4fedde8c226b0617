/*
 * Lets the user add, remove, order, rename, colour and share memories in a list that becomes the
 * stored one only in store(). The page and its list control hold the same collection, so changes
 * from either side meet there. The buttons run their actions through Guarded(), and
 * UpdateButtons() enables those that fit the selected row, which is why most actions use the
 * selection without a test. Rename() and RunOperation() run their commands at once and do not wait
 * for store().
 */
#include "transmem/dialogs/memory_page.h"

#include "client/project/models/message_box.h"
#include "platform/system/network_paths.h"
#include "platform/window/dialog_items.h"
#include "platform/window/fonts.h"
#include "platform/window/standard_dialogs.h"
#include "transmem/dialogs/add_memory.h"
#include "transmem/dialogs/memory_dialogs.h"
#include "transmem/models/error_texts.h"
#include "transmem/models/memory_commands.h"
#include "transmem/models/net_sharing.h"

#include <QPushButton>

using mavo::CommandInvoker;
using mavo::TmMemoryPermission;
using mavo::TmMemorySetting;
using platform::Path;

namespace NetSharing = mavo::NetSharingUtil;

namespace {

constexpr int List = 1044, AddId = 1045, RemoveId = 1046, RegistrationId = 1047, RenameId = 1049,
              ColourId = 1051, UpId = 1003, DownId = 1007, OperationId = 1095;

// After an operation on its files
void setPlace(TmMemorySetting& memory, const Path& path)
{
    // The three fields are set together from one path. A network path is itself the shared name
    // and its download path becomes the file name; a local path stays the file name and its net
    // path becomes the shared name.
    const bool isShared = platform::isNetworkPath(path);
    memory.SetFileName(isShared ? NetSharing::GetDownloadPath(path) : path);
    memory.SetSharingFileName(isShared ? path : NetSharing::GetNetPath(path));
    memory.SetSharingPermission(isShared ? NetSharing::GetNetSharingPermission(path)
                                         : NetSharing::GetSharingPermission(path));
}

} // namespace

CPageDB::CPageDB()
    : TmSettingPage(160, u"翻訳メモリ"_qs), memories(std::make_shared<mavo::TmMemorySettings>())
{}

// Failures go to the user; the page stays as it is.
template <class Work> void CPageDB::Guarded(const Work& work)
{
    // Only mavo::Exception ends here, others pass through. What the work had done before it failed
    // is not undone.
    try {
        work();
    } catch (const mavo::Exception& failure) {
        mavo::ShowException(failure, window());
    }
}

void CPageDB::build(platform::Form& form)
{
    control = form.add(List, {}, new mavo::TmMemoryListCtrl(this));
    // The minimum grows with the font: a height of 16 pixels gives 720 by 192.
    control->setMinimumSize(control->fontMetrics().height() * QSize(45, 12));
    control->setEditTriggers(QAbstractItemView::SelectedClicked | QAbstractItemView::EditKeyPressed);
    control->setRowsMovable();
    connect(control, &platform::ReportList::selected, this, &CPageDB::UpdateButtons);
    // Dragging a row and the arrow buttons end in the same Move().
    connect(control, &platform::ReportList::moved, this, &CPageDB::Move);
    // The column number can be dropped because CellOf() makes only cells of the Name column
    // editable.
    connect(control, &platform::ReportList::edited, this,
            [this](int row, int, const QString& name) { RenameInPlace(row, name); });

    platform::Form& buttons = form.line();
    AddButton(buttons, AddId, u"追加(&O)"_qs, &CPageDB::Add);
    AddButton(buttons, RemoveId, u"解除(&D)"_qs, &CPageDB::Remove);
    AddButton(buttons, RegistrationId, u"登録用(&W)"_qs, &CPageDB::SetRegistrationMemory);
    AddButton(buttons, RenameId, u"名称変更(&N)"_qs, &CPageDB::Rename);
    AddButton(buttons, ColourId, u"表示色(&C)"_qs, &CPageDB::ChooseColour);
    AddButton(buttons, UpId, u"↑"_qs, &CPageDB::MoveUp);
    AddButton(buttons, DownId, u"↓"_qs, &CPageDB::MoveDown);
    AddButton(form.line(), OperationId, u"翻訳メモリ操作(&F)"_qs, &CPageDB::RunOperation);
    control->SetItemsSource(memories);
    // The buttons are looked up by their ids, so all of them have to exist by now.
    UpdateButtons();
}

void CPageDB::AddButton(platform::Form& form, int id, const QString& text, void (CPageDB::*action)())
{
    auto* button = form.add(id, {}, new QPushButton(text, this));
    // Push buttons in a QDialog are auto-default otherwise, and Enter could set off one of these
    // actions.
    button->setAutoDefault(false);
    connect(button, &QPushButton::clicked, this, [=, this] { Guarded([&] { (this->*action)(); }); });
}

void CPageDB::UpdateButtons()
{
    const auto memory = control->GetSelectedItem();
    const int row = control->currentRow(), count = int(memories->Count());
    // Without a selection the type is the enum's zero value. The last three states below look at
    // the type alone, so they rely on zero being less than Registration and neither User nor
    // Learning.
    const auto type = memory ? memory->GetType() : TmMemoryPermission();
    const bool canRegister = type == TmMemoryPermission::User || type == TmMemoryPermission::Learning;
    const bool isUsers = type >= TmMemoryPermission::Registration;
    // With three entries and the last one selected, row is 2: up is enabled as 2 > 0, down is not
    // as 2 < 2 fails. A single entry can't be removed.
    const std::pair<int, bool> states[] = {
        {RemoveId, memory && count > 1},
        {ColourId, bool(memory)},
        {UpId, row > 0},
        {DownId, memory && row < count - 1},
        {RegistrationId, canRegister},
        {RenameId, isUsers},
        {OperationId, isUsers},
    };
    for (const auto& [id, isEnabled] : states)
        platform::DlgEnableItem(this, id, isEnabled);
}

void CPageDB::Add()
{
    // Row 2 gives place 3. With nothing selected currentRow() is -1 and the place is 1, as if the
    // first row were selected.
    const int place = std::max(control->currentRow(), 0) + 1; // behind the selected one
    CommandInvoker::InvokeCommand(
        std::make_shared<mavo::InsertTmMemorySettingCommand>(window(), memories, std::size_t(place)));
    // With three entries and the last one selected, place is 3: once an entry has been added 3 < 4
    // holds and it is selected, otherwise 3 < 3 fails and the selection stays.
    if (place < int(memories->Count())) // cancelled behind the last one
        control->setCurrentRow(place);
}

void CPageDB::Remove()
{
    // Needs a selected row, as -1 would turn into a huge index; the button is enabled only with
    // one.
    memories->RemoveAt(std::size_t(control->currentRow()));
}

void CPageDB::Move(int from, int to)
{
    memories->Move(std::size_t(from), std::size_t(to));
    // The list drops its selection when the collection reports a change, so the row is selected
    // after the move. This lets the user press an arrow several times in a row.
    control->setCurrentRow(to);
}

void CPageDB::SetRegistrationMemory()
{
    const auto chosen = control->GetSelectedItem();
    if (chosen->GetType() == TmMemoryPermission::User) {
        // Former registration memories become User before the chosen one is promoted, so that one
        // is left. The other way round the loop would demote the chosen one too.
        for (std::size_t i = 0; i < memories->Count(); ++i)
            if (memories->At(i)->GetType() == TmMemoryPermission::Registration)
                memories->At(i)->SetType(TmMemoryPermission::User);
        chosen->SetType(TmMemoryPermission::Registration);
    }
    // A new type only makes the list repaint and does not lead to UpdateButtons(), so the button
    // is switched off here.
    platform::DlgEnableItem(this, RegistrationId, false);
}

void CPageDB::Rename()
{
    const auto memory = control->GetSelectedItem();
    const Path path = memory->GetFileName();
    if (!NetSharing::CanWriteMemory(path, true))
        return;
    // The dialog works on this copy; the entry changes only after the user has confirmed.
    TmMemoryInformation information{path, memory->GetName(), memory->GetComment()};
    if (!AskMemoryName(window(), information))
        return;
    memory->SetName(information.name);
    memory->SetComment(information.comment);
    CommandInvoker::InvokeCommand(std::make_shared<mavo::SetTmMemoryNameCommand>(path, information.name));
}

// This name reaches the memory when the list is stored.
void CPageDB::RenameInPlace(int row, const QString& name)
{
    // An empty name is ignored and the entry keeps its old one. Unlike Rename(), no command runs
    // here.
    if (!name.isEmpty())
        memories->At(std::size_t(row))->SetName(name.toStdU16String());
}

void CPageDB::ChooseColour()
{
    const auto memory = control->GetSelectedItem();
    if (const auto colour = platform::askColour(window(), platform::toQColor(memory->GetColor())))
        memory->SetColor(platform::fromQColor(*colour));
}

// Copies, moves, shares or deletes the memory's files, wherever they are. What has happened to them holds
// also when the sheet is cancelled.
void CPageDB::RunOperation()
{
    using Result = mavo::TmMemoryDialogResult;
    const auto memory = control->GetSelectedItem();
    if (!NetSharing::GetHostCallbacks() || memory->GetFileName().empty())
        return;
    // Both paths are copied before the operation, because setPlace() overwrites them in the entry
    // and Follow() below still needs the former one.
    const Path former = memory->GetFileName(), shared = memory->GetSharingFileName();
    // For a shared memory the operation gets the shared path, not that of the local copy.
    NetSharing::TmMemoryDialogParam param{
        shared.empty() ? memory->GetFileName() : shared, {}, memory->GetName(), memory->GetComment()};
    const Result result = NetSharing::RunOperationDialog(param);
    if (result == Result::Nothing || result == Result::Copied) // the copy has a name of its own
        return;
    if (result == Result::Removed) {
        memories->Remove(memory);
    } else if (result == Result::AdministratorsChanged) {
        // The files are where they were, so only the permission is read again.
        memory->SetSharingPermission(NetSharing::GetSharingPermission(former));
    } else {
        setPlace(*memory, result == Result::HasSecondPath ? param.second : param.memory);
        memory->SetName(param.name);
        memory->SetComment(param.comment);
    }
    // Follow() gets the former path and the changed entry, or null after a removal. What it
    // returns is loaded, not the page's own list, whose other changes still wait for store().
    CommandInvoker::InvokeCommand(std::make_shared<mavo::LoadTmMemoriesCommand>(
        memories->Follow(former, result == Result::Removed ? nullptr : memory)));
    // The remove button and the Delete key leave the last entry alone, but the removal of its
    // files can empty the list.
    if (memories->Count() == 0)
        memories->Load();
    UpdateButtons();
}

void CPageDB::store()
{
    Guarded([&] {
        // Saving comes first: if it fails, the exception skips the other two commands and no
        // memories are opened from a list that was not stored.
        CommandInvoker::InvokeCommand(std::make_shared<mavo::SaveSettingCommand>(memories.get()));
        CommandInvoker::InvokeCommand(
            std::make_shared<mavo::NormalizeTmMemoriesForNetSharingCommand>(memories));
        CommandInvoker::InvokeCommand(std::make_shared<mavo::LoadTmMemoriesCommand>(memories));
    });
}

void CPageDB::ResetPage()
{
    // Replaces the entries of the page's own list; the stored one is not written here.
    Guarded([&] { memories->Load(); });
}

// The editor may have brought copies of shared memories here that the list does not have after all.
void CPageDB::OnSheetCancelled()
{
    Guarded([&] {
        // A new TmMemorySettings holds the stored list. The page's own one would bring in the
        // changes that the user has just cancelled.
        CommandInvoker::InvokeCommand(std::make_shared<mavo::NormalizeTmMemoriesForNetSharingCommand>(
            std::make_shared<mavo::TmMemorySettings>()));
    });
}
