/*
 * Lists shared files by type, marks those that have changed, and reads the chosen ones from the
 * network. FillList asks the manager for the files of the current tab and rebuilds the rows;
 * cells, targets and the state of the download button are all derived from these rows. Download
 * first closes whatever may hold the files, then reads them one by one, loads the names again and
 * refills the list. Two flags remember what was closed, and done() uses them to open it again once
 * the settings are stored.
 */
#include "client/tool/sharing/shared_files_dialog.h"

#include "client/data/document_settings/open_document_settings.h"
#include "client/tool/sharing/file_operation_dialog.h"
#include "client/tool/sharing/memory_files.h"
#include "platform/system/network_paths.h"
#include "platform/window/progress.h"
#include "platform/window/standard_dialogs.h"
#include "platform/window/stored_text.h"

#include <QComboBox>
#include <QDialogButtonBox>
#include <QGuiApplication>
#include <QLabel>
#include <QPushButton>
#include <QScreen>
#include <QTabBar>
#include <QVBoxLayout>

#include <set>

using platform::BoxIcon;
using platform::numbered;
using platform::Path;
using platform::ReportCell;

namespace {

constexpr int Tabs = 6555, List = 6556, RefreshButton = 6557, TargetBox = 6558, TargetTitle = 6559;
constexpr int Patience = 6000; // milliseconds, for others who use a file
constexpr char Section[] = "toolSharedFilesDlg";

// In the order of the combo box entries: the index is compared with these values and stored in the
// settings.
enum Target { All, Changed, Selected };

struct ColumnSetting
{
    const char* key;
    int width;
};
// In the order of the Column enum, which serves as index here.
constexpr ColumnSetting columnSettings[] = {
    {"LCW_Desc", 90}, {"LCW_InfoType", 60}, {"LCW_Status", 40}, {"LCW_Modified", 40}, {"LCW_Path", 230}};

CsharedFileMgr& manager()
{
    return CsharedFileMgr::GetInstance();
}

QString titleOf(SharedFileType type)
{
    return QString::fromStdU16String(
        CsharedFileMgr::GetInfoTitleByType(type, CsharedFileMgr::TitleForm::Heading));
}

bool isOnScreen(const QRect& rectangle)
{
    // Touching one screen is enough. A place on a screen that is no longer connected is refused,
    // so the window cannot open out of sight.
    return std::ranges::any_of(QGuiApplication::screens(), [&](const QScreen* screen) {
        return screen->availableGeometry().intersects(rectangle);
    });
}

// The window's place, as the settings keep it.
QRect loadPlace(const CdataAppParam& app)
{
    const auto value = [&](const char* key) { return app.GetDialogProfileInt(Section, key, 0); };
    // The settings keep right and bottom exclusive, QRect inclusive: a window at left 100 with
    // width 680 has right() 779, is stored as 780 and read back as 779. With nothing stored, all
    // values are 0 and the rectangle ends at -1, which isValid() refuses.
    return {QPoint(value("rcLeft"), value("rcTop")), QPoint(value("rcRight") - 1, value("rcBottom") - 1)};
}

void storePlace(CdataAppParam& app, const QRect& place)
{
    app.WriteDialogProfileInt(Section, "rcTop", place.top());
    app.WriteDialogProfileInt(Section, "rcLeft", place.left());
    app.WriteDialogProfileInt(Section, "rcBottom", place.bottom() + 1);
    app.WriteDialogProfileInt(Section, "rcRight", place.right() + 1);
}

} // namespace

CtoolSharedFilesDlg::CtoolSharedFilesDlg(QWidget* owner, OpenDocumentSettings& documents,
                                         MemoryFiles* memories)
    : Dialog(owner, 824, u"共有ファイルの確認"_qs), documents(documents), memories(memories),
      tabs(numbered(Tabs, new QTabBar(this))), list(numbered(List, new platform::ReportList(this)))
{
    const CdataAppParam& app = documents.app;
    tabs->setExpanding(false);
    tabs->addTab(u"すべて"_qs);
    // Elsewhere a tab's index is taken as the type's number plus one. The types must therefore
    // come in the order of their numbers, and memories last, so that leaving them out shifts no
    // other tab.
    for (const SharedFileType type : AllSharedFileTypes)
        if (memories || type != SharedFileType::Memory)
            tabs->addTab(titleOf(type));
    // A stored index may lie beyond the last tab, for instance when the memory tab was there the
    // last time; it then falls back to the last one.
    tabs->setCurrentIndex(
        std::clamp(app.GetDialogProfileInt(Section, "ListViewType", 0), 0, tabs->count() - 1));
    makeList();
    auto* column = new QVBoxLayout(this);
    column->addWidget(tabs);
    column->addWidget(list, 1);
    column->addWidget(makeFoot());
    setMinimumSize(460, 180);
    if (const QRect place = loadPlace(app); place.isValid() && isOnScreen(place))
        setGeometry(place);
    else
        resize(680, 360);
    // Needs the list and the foot, as it also updates the download button. The tab signal is
    // connected only afterwards, so restoring the tab above does not fill the list too early.
    FillList();
    tabs->setFocus();
    connect(tabs, &QTabBar::currentChanged, this, &CtoolSharedFilesDlg::FillList);
}

void CtoolSharedFilesDlg::makeList()
{
    const int widestType = fontMetrics().horizontalAdvance(titleOf(SharedFileType::Memory)) + 16;
    const QString titles[ColumnCount] = {u"名称"_qs, u"種類"_qs, u"状態"_qs, u"更新"_qs, u"場所"_qs};
    for (int column = 0; column < ColumnCount; ++column) {
        const ColumnSetting& setting = columnSettings[column];
        // 0 stands for a width that was never stored. The type column is then at least as wide as
        // the title for memories: if that measures 70 pixels, 70 + 16 = 86 wins over the default
        // 60.
        const int stored = documents.app.GetDialogProfileInt(Section, setting.key, 0);
        list->addColumn(
            {.title = titles[column],
             .cell = [this, column](int row) { return cell(row, Column(column)); },
             .width = stored > 0       ? stored
                      : column == Type ? std::max(setting.width, widestType)
                                       : setting.width,
             .alignment = column == Status || column == Modified ? Qt::AlignHCenter : Qt::AlignLeft});
    }
    list->setSelectionMode(QAbstractItemView::ExtendedSelection);
    connect(list, &platform::ReportList::selected, this, &CtoolSharedFilesDlg::UpdateDownloadButton);
}

ReportCell CtoolSharedFilesDlg::cell(int row, Column column) const
{
    const Row& file = rows.at(std::size_t(row));
    const bool isWholeList = tabs->currentIndex() == 0;
    switch (column) {
    case Name:
        return {.text = platform::toQString(file.info.title)};
    case Type:
        return {.text = titleOf(file.info.type)};
    case Status:
        return {.picture = shareStatusPicture(file.status, *this)};
    // The list of all types also shows the type column, so it uses short marks here; the tabs of a
    // single type have room for words.
    case Modified:
        if (isWholeList)
            return {.text = file.isModified ? u"○"_qs : u"--"_qs};
        return {.text = file.isModified ? u"更新あり"_qs : u"---"_qs};
    default:
        return {.text = folderText(file.info.networkPath)};
    }
}

QWidget* CtoolSharedFilesDlg::makeFoot()
{
    auto* foot = new QWidget(this);
    auto* row = new QHBoxLayout(foot);
    row->setContentsMargins({});
    auto* refresh = numbered(RefreshButton, new QPushButton(u"リスト更新(&U)"_qs, foot));
    // Push buttons in a dialog are auto-default in Qt, so Enter could otherwise refresh the list
    // while this button has the focus.
    refresh->setAutoDefault(false);
    connect(refresh, &QPushButton::clicked, this, &CtoolSharedFilesDlg::FillList);
    targets = numbered(TargetBox, new QComboBox(foot));
    targets->addItems(
        {u"リストのファイルすべて"_qs, u"更新されたファイルのみ"_qs, u"選択されたファイルのみ"_qs});
    targets->setCurrentIndex(
        std::clamp(documents.app.GetDialogProfileInt(Section, "DLType", 0), 0, int(Selected)));
    // Connected after the index is set: the slot uses the download button, which does not exist
    // until a few lines below.
    connect(targets, &QComboBox::currentIndexChanged, this, &CtoolSharedFilesDlg::UpdateDownloadButton);
    QDialogButtonBox* buttons = addButtons({{ok, u"読み込む(&D)"_qs}, {cancel, u"閉じる(&C)"_qs}});
    download = platform::control<QPushButton>(*buttons, ok);
    disconnect(buttons, &QDialogButtonBox::accepted, this, nullptr); // the dialog stays
    connect(download, &QPushButton::clicked, this, &CtoolSharedFilesDlg::Download);
    row->addWidget(refresh);
    row->addStretch();
    row->addWidget(numbered(TargetTitle, new QLabel(u"対象："_qs, foot)));
    row->addWidget(targets);
    row->addWidget(buttons);
    return foot;
}

// The list

std::vector<DsharedFileInfo> CtoolSharedFilesDlg::listed() const
{
    std::vector<DsharedFileInfo> files;
    for (const SharedFileType type : AllSharedFileTypes) {
        const int tab = tabs->currentIndex();
        // Tab 0 takes every type, another tab only the type numbered one less: tab 2 takes type 1.
        // Without the memory module no memory gets into the rows, and the rest of the dialog
        // relies on that when it uses the pointer.
        if ((tab == 0 || tab == int(type) + 1) && (memories || type != SharedFileType::Memory))
            std::ranges::move(manager().ExtractInfoByType(type), std::back_inserter(files));
    }
    return files;
}

// A share may take its time to answer.
void CtoolSharedFilesDlg::FillList()
{
    // The files are collected while the capture is set up, so the work itself does not read the
    // tabs.
    rows = platform::runWithProgress(
        this, {.title = windowTitle(), .message = u"共有ファイルを確認しています。"_qs},
        [files = listed()](platform::Progress& progress) {
            std::vector<Row> found;
            for (const DsharedFileInfo& info : files) {
                // When the user stops the check, the rows found so far are kept and shown; the
                // list is then incomplete until it is refreshed.
                if (!progress.report(int(found.size()), int(files.size())))
                    break;
                const CsharedFileElement element(manager(), info);
                // The time is compared only for files on a network path; others count as
                // unmodified.
                found.push_back(
                    {info, shareStatusOf(element),
                     platform::isNetworkPath(info.networkPath) && element.IsChangedModTimeWithDB()});
            }
            return found;
        });
    list->setColumnHidden(Type, tabs->currentIndex() != 0);
    // The selection consists of row numbers, which would point at other files once the rows are
    // replaced.
    list->clearSelection();
    list->setRows(int(rows.size()));
    UpdateDownloadButton();
}

std::vector<DsharedFileInfo> CtoolSharedFilesDlg::CollectTargets() const
{
    // Row numbers of the list are indexes into rows, which holds as long as the list is not sorted
    // on its own.
    const std::vector<int> chosen = list->selectedRows();
    std::vector<DsharedFileInfo> files;
    for (int row = 0; row < int(rows.size()); ++row) {
        const Row& file = rows[std::size_t(row)];
        const int target = targets->currentIndex();
        if (target == All || (target == Changed && file.isModified) ||
            (target == Selected && std::ranges::count(chosen, row)))
            files.push_back(file.info);
    }
    return files;
}

void CtoolSharedFilesDlg::UpdateDownloadButton()
{
    // Uses the same collection as Download, so the button is enabled only when there is something
    // to read.
    download->setEnabled(!CollectTargets().empty());
}

// Reading

bool CtoolSharedFilesDlg::isFree(const DsharedFileInfo& info) const
{
    if (manager().WaitForAccess(info.type, info.downloadPath, Patience))
        return true;
    manager().ShowErrorMessageForAnotherClientUsing(info.type, info.title, {});
    return false;
}

// Names that are read again after a reading open memories again: all are closed each time.
bool CtoolSharedFilesDlg::releaseAll(const std::vector<DsharedFileInfo>& files)
{
    // insert() reports true only for the first file of each kind: three dictionaries and a memory
    // lead to one closing of dictionaries and one of memories.
    std::set<bool> isClosed; // by whether it is a memory
    for (const DsharedFileInfo& info : files) {
        const bool isMemory = info.type == SharedFileType::Memory;
        const bool isFirst = isClosed.insert(isMemory).second;
        if (isMemory && isFirst) {
            // Set before closing and kept when a file turns out to be in use, so that done() opens
            // the memories again even if nothing was read.
            closedMemories = true;
            memories->TMCloseAllUserDB();
            manager().BroadcastCloseAllUserTMDB();
        } else if (isFirst) {
            releasedDictionaries = true;
            documents.ReleaseUserDictionaries();
            manager().BroadcastCloseAllUserDict();
        }
        // The first file that stays in use ends the whole reading before anything is copied.
        if (!isFree(info))
            return false;
    }
    return true;
}

void CtoolSharedFilesDlg::Download()
{
    // A copy, since FillList replaces the rows at the end.
    const std::vector<DsharedFileInfo> files = CollectTargets();
    if (!releaseAll(files))
        return;
    int code = SharedFileCode::Success;
    bool isAnyLeft = false;
    Path last;
    for (const DsharedFileInfo& info : files) {
        if (!platform::isNetworkPath(info.networkPath))
            continue;
        if (!isFree(info)) { // since a moment ago; the others need not wait
            isAnyLeft = true;
            continue;
        }
        // Remembered before the attempt, so that an error message can name the folder of the file
        // that failed.
        last = info.networkPath;
        code = manager().DownSyncWithNetPath(info.type, info.networkPath);
        // The first error or interruption ends the loop; files read before it stay read, which is
        // why names and list are loaded again below in any case.
        if (code)
            break;
    }
    const int tab = tabs->currentIndex();
    // Tabs 1 and 2 become directions 0 and 1, the whole list stands for both. The memory tab has
    // no dictionaries to load.
    if (tab != int(SharedFileType::Memory) + 1)
        documents.LoadDictDescriptions(tab == 0 ? OpenDocumentSettings::AnyDirection : tab - 1);
    if (memories && (tab == 0 || tab == int(SharedFileType::Memory) + 1))
        memories->ReloadSharedDBNames();
    FillList();
    // When a file was left out, isFree has already told the user, and a message of completion
    // would contradict it. An error or interruption is still reported.
    if (code || !isAnyLeft)
        tellResult(code, last);
}

void CtoolSharedFilesDlg::tellResult(int code, const Path& last)
{
    platform::BoxRequest box{.text = u"共有ファイルの読み込みが完了しました。"_qs};
    // Tested before the general case, because an interruption is also a non-zero code but needs
    // neither a reason nor a warning.
    if (code == SharedFileCode::Interrupted) {
        box.text = u"共有ファイルの読み込みを中断しました。"_qs;
    } else if (code) {
        const auto reason = CsharedFileMgr::GetErrorMessage(code, SharedFileAction::Other);
        box.text = u"共有ファイルの読み込み中にエラーが発生しました。\n%1\n%2"_qs.arg(
            QString::fromStdU16String(reason), folderText(last));
        box.icon = BoxIcon::Warning;
    }
    platform::showBox(this, box);
}

void CtoolSharedFilesDlg::done(int result)
{
    CdataAppParam& app = documents.app;
    app.WriteDialogProfileInt(Section, "ListViewType", tabs->currentIndex());
    app.WriteDialogProfileInt(Section, "DLType", targets->currentIndex());
    storePlace(app, geometry());
    // The type column is hidden on the tabs of a single type; skipping it preserves the width
    // stored earlier.
    for (int column = 0; column < ColumnCount; ++column)
        if (!list->isColumnHidden(column))
            app.WriteDialogProfileInt(Section, columnSettings[column].key, list->columnWidth(column));
    Dialog::done(result);
    // Exchanging clears the flag, so another call of done() does not open things twice.
    // closedMemories can only be true when the memory module exists, hence no test of the pointer.
    if (std::exchange(releasedDictionaries, false))
        documents.ApplyDictionaries();
    if (std::exchange(closedMemories, false))
        memories->TMReopenAllUserDB();
}
