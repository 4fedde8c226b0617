/*
 * Drives the dialogs for translation memories through their real controls, with scripted answers
 * in place of a user. The operation dialog is checked for what it does to the files and for the
 * calls it makes to MemoryFiles, since open memories must be closed before their files go away.
 * The list dialog is checked for which shared memories it shows as changed and which it reads. The
 * fixture gives a temporary folder the network name //office/memories and ends the shared manager
 * after each test.
 */
#include "client/data/document_settings/open_document_settings.h"
#include "client/tool/sharing/file_page.h"
#include "client/tool/sharing/memory_files.h"
#include "client/tool/sharing/operation_dialogs.h"
#include "client/tool/sharing/shared_files_dialog.h"
#include "platform/system/network_paths.h"
#include "platform/window/dialog.h"
#include "platform/window/dialog_items.h"
#include "platform/window/scripted_dialogs.h"
#include "tests/client/data/settings/settings_fixture.h"
#include "tests/outside/tarnell/sharing_fixture.h"

#include <QComboBox>
#include <QPushButton>
#include <QRadioButton>
#include <QTabBar>

using namespace platform;
using File = CfileOperationFilePage;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr int Execute = 6538;

// Writes down what the dialogs do with open memories.
class RecordingMemories : public MemoryFiles
{
public:
    // The calls in the order they came. Tests compare the whole list, so an unexpected extra call
    // fails as well as a missing one.
    std::vector<std::string> calls;

    int TMCloseAllDB() override { return note("close"); }
    int TMReopenAllDB() override { return note("reopen"); }
    int TMCloseAllUserDB() override { return note("close the user's"); }
    int TMReopenAllUserDB() override { return note("reopen the user's"); }
    int TMSetDBNameAtPath(const Path& file, const std::string& name, const std::string&) override
    {
        // A name can only be written into a file that is already in its place, so this checks the
        // order of copying and naming from inside the call.
        EXPECT_TRUE(std::filesystem::exists(file.native() + ".ty3"));
        // Only the last folder is noted, which tells the share from the local folder without
        // depending on temporary paths.
        return note(name + " to " + file.parent_path().filename().string());
    }
    void ReloadSharedDBNames() override { note("names"); }

private:
    int note(std::string call)
    {
        calls.push_back(std::move(call));
        return 0;
    }
};

class OperationDialogsTest : public SettingsTest
{
protected:
    // The share needs its network name before a dialog is opened, because the paths typed there
    // are resolved by it. The memory itself is an ordinary local file that nobody shares yet.
    OperationDialogsTest() : settings(start())
    {
        std::filesystem::create_directories(share);
        std::filesystem::create_directories(mine.parent_path());
        EXPECT_TRUE(setNetworkShare("//office/memories", share));
        EXPECT_TRUE(manager.Initialize(host, folder.path() / "home", folder.path() / "env"));
        EXPECT_TRUE(WordFile(mine.native() + ".ty3").create());
    }
    ~OperationDialogsTest() override { manager.Terminate(); }

    DfileOperationResult operate(int kind, const QString& where, const Path& file = {})
    {
        // The answer is set up before run(), which shows the dialog and lets the script work it.
        // The kind of operation is chosen first and the boxes are filled after it, as a user would
        // do. The returned value tells whether the button has closed the dialog.
        script.answerDialog(828, [&](Dialog& dialog) {
            control<QRadioButton>(dialog, kind)->click();
            DlgSetItemText(&dialog, File::FolderBox, where);
            DlgSetItemText(&dialog, File::NameBox, u"Group"_qs);
            control<QPushButton>(dialog, Execute)->click();
            return dialog.result() != 0;
        });
        // Calls and flag are cleared for each operation, so a test can run several and look at
        // each alone.
        memories.calls.clear();
        isClosed = false;
        CtrmOperationDlg dialog(nullptr, *settings, memories, {file.empty() ? mine : file, "Mine", ""},
                                isClosed);
        // A dialog that ends without success gives a default result, whose isValid is false.
        return dialog.run() ? dialog.result() : DfileOperationResult();
    }

    std::unique_ptr<CdataAppParam> settings;
    const Path share = folder.path() / "share", mine = folder.path() / "mine/words";
    CsharedFileMgr& manager = CsharedFileMgr::GetInstance();
    SharedFileHost host;
    ScriptedDialogs script;
    RecordingMemories memories;
    bool isClosed = false;
};

TEST_F(OperationDialogsTest, MemoriesAreClosedOnlyBeforeTheyLeaveTheirPlace)
{
    const QString copies = QString::fromStdString((folder.path() / "copies").string());
    std::filesystem::create_directory(copies.toStdString());
    EXPECT_TRUE(operate(File::CopyRadio, copies).isValid);
    // Copying leaves the original where it is, so nothing is closed and only the copy gets the new
    // name.
    EXPECT_THAT(memories.calls, ElementsAre("Group to copies"));
    EXPECT_FALSE(isClosed);

    const QString shared = u"\\\\office\\memories"_qs;
    // The answer No comes before anything has happened: no call is made, not even to close, and
    // the file stays.
    script.answerBox(BoxButton::No);
    EXPECT_FALSE(operate(File::MoveRadio, shared).isValid);
    EXPECT_THAT(memories.calls, IsEmpty());
    EXPECT_TRUE(std::filesystem::exists(mine.native() + ".ty3"));

    script.answerBox(BoxButton::Yes);
    const DfileOperationResult moved = operate(File::MoveRadio, shared);
    // The memories are closed first. Then the name is written twice, into the master in the share
    // and into the user's new local copy in "dic".
    EXPECT_THAT(memories.calls, ElementsAre("close", "Group to share", "Group to dic"));
    // The flag tells the caller that the memories have been closed.
    EXPECT_TRUE(isClosed);
    // The file keeps its own name "words"; "Group" is only the name written inside it.
    EXPECT_EQ(moved.destination, "//office/memories/words");
    EXPECT_FALSE(std::filesystem::exists(mine.native() + ".ty3"));
}

TEST_F(OperationDialogsTest, WhoeverHasTheFileIsWaitedForAndNamed)
{
    RecordingPresenter messages;
    // The presenter is global, so the former one is kept and put back at the end of the test; this
    // one lives only as long as the test.
    MessagePresenter* const before = CmsgApi::instance().setPresenter(&messages);
    const Path master = share / "group.ty3", network = "//office/memories/group";
    Path copy;
    ASSERT_TRUE(WordFile(master).create());
    ASSERT_EQ(manager.Download(SharedFileType::Memory, network, copy), 0);
    ASSERT_TRUE(manager.AddInfo({SharedFileType::Memory, network, copy, "Group"}));
    {
        // This colleague holds the master until the end of the block. The deletion is confirmed
        // but has to fail with a message that the file is in use, and both master and copy must
        // survive.
        const BusyColleague colleague(master);
        script.answerBox(BoxButton::Yes);
        EXPECT_FALSE(operate(File::DeleteRadio, {}, network).isValid);
        ASSERT_EQ(messages.shown().size(), 1u);
        EXPECT_THAT(Path(messages.shown().back().text).string(), testing::HasSubstr("が使用しています"));
        EXPECT_TRUE(std::filesystem::exists(master));
        EXPECT_TRUE(std::filesystem::exists(copy.native() + ".ty3"));
    }
    const BusyColleague colleague(master, 500'000);
    script.answerBox(BoxButton::Yes);
    // The colleague has the file when the deletion starts, yet it succeeds: the dialog waits for
    // the file to become free. The number of messages stays at 1, so the wait is not reported as a
    // failure.
    EXPECT_TRUE(operate(File::DeleteRadio, {}, network).isValid);
    EXPECT_EQ(messages.shown().size(), 1u);
    EXPECT_FALSE(std::filesystem::exists(master));
    CmsgApi::instance().setPresenter(before);
}

// The document settings need a port to their surroundings. This one has no name, no settings sheet
// and no changes to offer, which is enough for a list of shared files.
class NoPort : public TranslationSettingsPort
{
    std::optional<std::string> askDictionaryName(const std::string&) override { return {}; }
    void dictionariesChanged(CdataDocParam&) override {}
    void SetGrammarLevel(int) override {}
    bool editSettings(CdataDocParam&, std::string&, bool) override { return false; }
    bool hasSettingsSheet() const override { return false; }
    void showStyle(int, const std::string&) override {}
};

TEST_F(OperationDialogsTest, TheListReadsWhatIsChosenAndStopsAtTheFirstFailure)
{
    NoPort port;
    OpenDocumentSettings documents(*settings, port, false);
    // Three memories are shared and fetched, so at this point each copy equals its master.
    for (const char* name : {"a", "b", "c"}) {
        const Path network = Path("//office/memories") / name;
        ASSERT_TRUE(WordFile(share / (std::string(name) + ".ty3")).create());
        Path copy;
        ASSERT_EQ(manager.Download(SharedFileType::Memory, network, copy), 0);
        ASSERT_TRUE(manager.AddInfo({SharedFileType::Memory, network, copy, name}));
    }
    // Now a and c have news in the share, while the master of b is gone. The order matters: b
    // stands between two files that could be read.
    ASSERT_TRUE(WordFile(share / "a.ty3").add("new"));
    std::filesystem::remove(share / "b.ty3");
    ASSERT_TRUE(WordFile(share / "c.ty3").add("new"));

    CtoolSharedFilesDlg dialog(nullptr, documents, &memories);
    auto* list = control<ReportList>(dialog, 6556);
    auto* read = control<QPushButton>(dialog, Dialog::ok);
    // Turns the column of marks into one digit per row, from top to bottom. "101" says that a and
    // c have changed and b has not.
    const auto changed = [&] {
        std::string all;
        for (int row = 0; row < list->model()->rowCount(); ++row)
            all += list->model()->index(row, 3).data().toString() == u"○"_qs ? '1' : '0';
        return all;
    };
    EXPECT_EQ(changed(), "101");
    DlgComboSetCurSel(&dialog, 6558, 2); // the chosen ones
    // Nothing is chosen in the list yet, so there is nothing to read.
    EXPECT_FALSE(read->isEnabled());
    list->setCurrentRow(0);
    read->click();
    // Only the first row was chosen: a is up to date now, and c still waits.
    EXPECT_EQ(changed(), "001");
    DlgComboSetCurSel(&dialog, 6558, 0); // all
    read->click();
    // Reading all fails at b and stops there, so c keeps its mark although its master could be
    // read.
    EXPECT_EQ(changed(), "001");
    // The message names the file at which the reading stopped, in the Windows spelling of its
    // network path.
    EXPECT_TRUE(script.boxes.back().text.endsWith(u"\\\\office\\memories\\b"_qs));
    memories.calls.clear();
    dialog.reject();
    // The user's memories are opened again when the dialog closes, even if it is left by
    // cancelling.
    EXPECT_THAT(memories.calls, ElementsAre("reopen the user's"));

    // Without the memory module there are only dictionaries.
    const CtoolSharedFilesDlg dictionaries(nullptr, documents, nullptr);
    EXPECT_EQ(control<QTabBar>(dictionaries, 6555)->count(), 3);
    // The three memories are still registered with the manager, but they are not listed here.
    EXPECT_EQ(control<ReportList>(dictionaries, 6556)->model()->rowCount(), 0);
}

} // namespace
