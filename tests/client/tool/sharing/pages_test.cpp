/*
 * Works the pages of the sharing dialogs for a dictionary: the page for copying, moving and
 * deleting, and beside it either the page that starts sharing or the one that changes it. Each
 * step opens a new dialog, lets a script set its controls and press the button, and then compares
 * the result with the files and the manager's entries. Steps within a test build on each other,
 * since the share and the manager keep what earlier dialogs have done. A temporary folder with the
 * network name //office/terms serves as the share.
 */
#include "client/tool/sharing/file_page.h"
#include "client/tool/sharing/sharing_pages.h"
#include "platform/system/network_paths.h"
#include "platform/window/dialog_items.h"
#include "platform/window/report_list.h"
#include "platform/window/scripted_dialogs.h"
#include "tests/client/data/settings/settings_fixture.h"
#include "tests/outside/tarnell/sharing_fixture.h"

#include <QLineEdit>
#include <QPushButton>
#include <QTabWidget>

using namespace platform;
using Code = DfileOperationResult::Code;
using File = CfileOperationFilePage;
using Start = CfileOperationStartSharedPage;
using Edit = CfileOperationEditSharedPage;

namespace {

constexpr int Execute = 6538;
constexpr SharedFileType Type = SharedFileType::DictionaryEJ;

// The smallest dialog that can hold the pages under test. The file page is added first and so has
// tab 0; the page given as Second has tab 1, and operate relies on this order.
template <class Second> class Operation : public CfileOperationBaseDlg
{
public:
    Operation(CdataAppParam& settings, const Path& file)
        : CfileOperationBaseDlg(nullptr, settings, u"辞書操作"_qs, {Type, file, "Terms"})
    {
        addPage(new File(*this));
        addPage(new Second(*this));
    }
};

// Holds what lasts through one test: the share, the manager, and a local dictionary that is not
// shared at first. The manager is a singleton and is ended in the destructor, so no entry reaches
// the next test.
class SharingPagesTest : public SettingsTest
{
protected:
    SharingPagesTest() : settings(start())
    {
        std::filesystem::create_directories(share);
        std::filesystem::create_directories(mine.parent_path());
        EXPECT_TRUE(setNetworkShare("//office/terms", share));
        EXPECT_TRUE(manager.Initialize(host, folder.path() / "home", folder.path() / "env"));
        EXPECT_TRUE(WordFile(mine.native() + ".udc").create());
    }
    ~SharingPagesTest() override { manager.Terminate(); }

    // Works the controls and presses the button; what the dialog has done.
    template <class Second>
    DfileOperationResult operate(const Path& file, bool first, const std::function<void(Dialog&)>& user)
    {
        Operation<Second> dialog(*settings, file);
        script.answerDialog(828, [&](Dialog& shown) {
            // The tab is chosen before the user's actions, because the button carries out the page
            // that is shown.
            control<QTabWidget>(shown, 6327)->setCurrentIndex(first ? 0 : 1);
            user(shown);
            // Has to be read before the click, which may close the dialog. A click on a disabled
            // button does nothing, so without this value a test could not tell a disabled button
            // from a refused operation.
            wasEnabled = control<QPushButton>(shown, Execute)->isEnabled();
            control<QPushButton>(shown, Execute)->click();
            return shown.result() != 0;
        });
        // A dialog that was not completed gives a default result, whose code is None.
        return dialog.run() ? dialog.result() : DfileOperationResult();
    }
    DfileOperationResult publish(const QString& where)
    {
        return operate<Start>(mine, false,
                              [&](Dialog& dialog) { DlgSetItemText(&dialog, Start::FolderBox, where); });
    }
    QString lastBox() const { return script.boxes.empty() ? QString() : script.boxes.back().text; }

    std::unique_ptr<CdataAppParam> settings;
    const Path share = folder.path() / "share", mine = folder.path() / "mine/terms";
    CsharedFileMgr& manager = CsharedFileMgr::GetInstance();
    SharedFileHost host;
    ScriptedDialogs script;
    bool wasEnabled = false;
};

TEST_F(SharingPagesTest, AFileIsPublishedOnlyWhereOthersCanReachIt)
{
    // Gives the user's own settings folder a network name too. It can then be reached like a
    // share, and the refusal below must come from whose folder it is, not from a missing name.
    ASSERT_TRUE(setNetworkShare("//office/own", settings->GetUserSubPath(0)));
    std::filesystem::create_directories(settings->GetUserSubPath(0));
    // Three folders and the reason expected for each: a local one without a network name, one that
    // does not exist, and the user's own.
    const std::pair<QString, QString> refused[] = {
        {QString::fromStdString(folder.path().string()), u"ネットワーク上のフォルダを指定"_qs},
        {uR"(\\office\terms\missing)"_qs, u"みつかりません"_qs},
        {uR"(\\office\own)"_qs, u"このフォルダにはファイルを公開できません。"_qs},
    };
    for (const auto& [where, problem] : refused) {
        EXPECT_EQ(publish(where).code, Code::None);
        EXPECT_TRUE(lastBox().contains(problem)) << lastBox().toStdString();
    }
    publish({});
    // An empty folder box is not answered with a message; the button is simply disabled.
    EXPECT_FALSE(wasEnabled);

    // The folder is given by its local path, and the result has its network name, since only that
    // is of use to others.
    const DfileOperationResult result = publish(QString::fromStdString(share.string())); // has a network name
    EXPECT_EQ(result.code, Code::SharingStarted);
    EXPECT_EQ(result.destination, "//office/terms/terms");
    EXPECT_EQ(manager.CheckWritePermission(Type, "//office/terms/terms"), SharedFileCode::Success);
}

TEST_F(SharingPagesTest, AdministratorsAreAddedAndMayLeave)
{
    // The user who publishes becomes the first administrator, which the later steps depend on.
    const Path shared = publish(uR"(\\office\terms)"_qs).destination;
    // Reads the keys from the share each time, so what is compared is the stored state and not
    // that of a dialog.
    const auto keys = [&] {
        std::vector<std::string> all;
        EXPECT_EQ(manager.GetAdminInfoArray(Type, shared, all), 0);
        return all;
    };
    // The add button opens a second dialog, so its answer has to be ready before the button is
    // pressed.
    script.answerDialog(833, [](Dialog& dialog) {
        DlgSetItemText(&dialog, CfileOperationAddAdminDlg::KeyBox, u"ben@desk"_qs);
        return true;
    });
    const auto add = [](Dialog& dialog) { control<QPushButton>(dialog, Edit::AddButton)->click(); };
    EXPECT_EQ(operate<Edit>(shared, false, add).code, Code::AdministratorsChanged);
    const std::string own = *CadminInfoParser::GetOwnAdminInfoStr();
    EXPECT_EQ(keys(), (std::vector<std::string>{own, "ben@desk"}));

    // Without the own key the user is asked, and may change his mind.
    const auto leave = [](Dialog& dialog) {
        // Row 0 is the user's own key, as the comparison above shows: it was there before Ben's
        // was added.
        control<ReportList>(dialog, Edit::List)->setCurrentRow(0);
        control<QPushButton>(dialog, Edit::RemoveButton)->click();
    };
    script.answerBox(BoxButton::No);
    // After No the operation counts as not done, and both keys are still in the share.
    EXPECT_EQ(operate<Edit>(shared, false, leave).code, Code::None);
    EXPECT_EQ(keys().size(), 2u);
    script.answerBox(BoxButton::Yes);
    EXPECT_EQ(operate<Edit>(shared, false, leave).code, Code::AdministratorsChanged);
    EXPECT_EQ(keys(), std::vector<std::string>{"ben@desk"});

    // Now it is Ben's: no changes, no moving, no deleting.
    operate<Edit>(shared, true, [&](Dialog& dialog) {
        EXPECT_FALSE(control<QWidget>(dialog, Edit::ChangeRadio)->isEnabled());
        EXPECT_FALSE(control<QWidget>(dialog, File::MoveRadio)->isEnabled());
        EXPECT_FALSE(control<QWidget>(dialog, File::DeleteRadio)->isEnabled());
        EXPECT_TRUE(DlgGetItemText(&dialog, File::NoteLabel).contains(u"権限がありません"_qs));
        DlgSetItemText(&dialog, File::FolderBox, {});
    });
    // The user can still go his own way, with his file.
    const auto stop = [](Dialog& dialog) { DlgSetCheck(&dialog, Edit::StopRadio, true); };
    script.answerBox(BoxButton::Yes);
    const DfileOperationResult result = operate<Edit>(shared, false, stop);
    EXPECT_EQ(result.code, Code::SharingStopped);
    // Publishing had made the user's own file the local copy. When he leaves, that file stays with
    // him and is reported as the source.
    EXPECT_EQ(result.source, mine);
    EXPECT_TRUE(manager.GetAllInfo().empty());
    // Leaving ends only this user's part; the master remains for the others.
    EXPECT_TRUE(std::filesystem::exists(share / "terms.udc"));
}

TEST_F(SharingPagesTest, AFileIsCopiedMovedAndDeleted)
{
    // Uses the first tab with the same new name each time, so the calls differ only in file, kind
    // and folder.
    const auto work = [&](const Path& file, int kind, const QString& where) {
        return operate<Start>(file, true, [&](Dialog& dialog) {
            DlgSetCheck(&dialog, kind, true);
            DlgSetItemText(&dialog, File::FolderBox, where);
            DlgSetItemText(&dialog, File::NameBox, u"用語"_qs);
        });
    };
    DfileOperationResult result = work(mine, File::CopyRadio, uR"(\\office\terms)"_qs);
    EXPECT_EQ(result.code, Code::Copied);
    // A copy in a share is just a file there: it creates no entry and is not linked to the
    // original.
    EXPECT_TRUE(manager.GetAllInfo().empty());

    // By its local name the share is recognised, and the name is taken already.
    result = work(mine, File::MoveRadio, QString::fromStdString(share.string()));
    EXPECT_EQ(result.code, Code::Moved);
    EXPECT_TRUE(result.isShared);
    EXPECT_EQ(result.destination, "//office/terms/terms(2)");
    // A move into a share leaves two files, the master and the user's new local copy; the second
    // destination is that copy.
    EXPECT_EQ(manager.GetInfoFromNetPath(Type, result.destination)->downloadPath, result.secondDestination);
    EXPECT_TRUE(lastBox().contains(u"辞書はネットワーク上に共有されました。"_qs));

    EXPECT_EQ(work(result.destination, File::DeleteRadio, {}).code, Code::Deleted);
    EXPECT_TRUE(manager.GetAllInfo().empty());
    // Only the moved master is deleted. The copy from the first step, which has nearly the same
    // name, must stay.
    EXPECT_FALSE(std::filesystem::exists(share / "terms(2).udc"));
    EXPECT_TRUE(std::filesystem::exists(share / "terms.udc"));
}

} // namespace
