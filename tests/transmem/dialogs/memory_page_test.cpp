// The user changes the list of memories.
#include "dialog_fixture.h"
#include "platform/window/report_list.h"
#include "transmem/dialogs/memory_list.h"
#include "transmem/pane/settings_sheet.h"

using namespace mavo;
using platform::Dialog;

namespace {

constexpr int Add = 1045, Remove = 1046, Registration = 1047, Rename = 1049, Colour = 1051, Up = 1003,
              Down = 1007, Operation = 1095, Reset = 12321;

// Stores a list of memories, opens the settings sheet on it and reads the stored list back.
// Comparing the lists after a confirmed and a cancelled sheet shows which changes take effect
// when.
class MemoryPageTest : public DialogTest
{
protected:
    // The stored list: the user's own memory, then these.
    void list(const std::vector<std::string>& names) const
    {
        // A new settings object starts with what is stored, here the user's own memory; the named
        // ones follow it, so "a" is in row 1.
        TmMemorySettings stored;
        for (const std::string& name : names) {
            stored.Add(DescribeTmMemory(makeMemory(name)));
            stored.At(stored.Count() - 1)->SetName(platform::fromUtf8(name));
        }
        stored.Save();
    }
    static std::vector<std::string> stored()
    {
        std::vector<std::string> names;
        // Read anew each time, so it shows what was saved and not what an open sheet holds.
        const TmMemorySettings list;
        for (std::size_t i = 0; i < list.Count(); ++i)
            names.push_back(list.At(i)->GetFileName().stem().string());
        return names;
    }
    void play(bool isConfirmed, const std::function<void(Dialog&, platform::ReportList&)>& work)
    {
        // The sheet has to open on the page with the memories, whose controls `work` uses.
        CTransMemApp::GetInstance().settings.firstPage = 2;
        CSetup sheet(nullptr, CTransMemApp::GetInstance());
        user.answerDialog(sheet.number(), [&](Dialog& dialog) {
            work(dialog, *platform::control<platform::ReportList>(dialog, 1044));
            return isConfirmed;
        });
        EXPECT_EQ(sheet.run(), isConfirmed);
    }
};

} // namespace

TEST_F(MemoryPageTest, ChangesCountWhenTheyAreConfirmed)
{
    list({"a", "b", "c"});
    // From user, a, b, c the last moves up: user, a, c, b. Then c is made the memory for new
    // entries and gets a colour, a is removed from row 1, and b, now in row 2, is renamed. The
    // same steps run twice, first cancelled and then confirmed.
    const auto change = [&](Dialog& sheet, platform::ReportList& rows) {
        rows.setCurrentRow(3);
        press(sheet, Up);
        EXPECT_EQ(rows.currentRow(), 2);
        press(sheet, Registration);
        EXPECT_FALSE(isEnabled(sheet, Registration));
        user.answerColour(QColor(1, 2, 3));
        press(sheet, Colour);
        rows.setCurrentRow(1);
        press(sheet, Remove);
        // After a removal no row is selected, so a second press cannot take the neighbour as well.
        EXPECT_EQ(rows.currentRow(), -1);
        EXPECT_FALSE(isEnabled(sheet, Remove));
        emit rows.edited(2, 0, u"べー"_qs);
    };
    play(false, change);
    EXPECT_THAT(stored(), testing::ElementsAre("user", "a", "b", "c"));
    EXPECT_TRUE(IsEntryTmMemoryFileName(userMemory()));

    play(true, change);
    EXPECT_THAT(stored(), testing::ElementsAre("user", "c", "b"));
    EXPECT_TRUE(IsEntryTmMemoryFileName(file("c")));
    // Red is in the lowest byte and blue in the third, so the colour (1, 2, 3) is stored as
    // 0x030201.
    EXPECT_EQ(ReadTmMemoryColor(file("c")), 0x030201u);
    EXPECT_EQ(TmMemory(file("b")).GetName(), u"べー");
    EXPECT_EQ(App::GetInstance().GetOpenMemories()->Count(), 3u);

    play(true, [&](Dialog& sheet, platform::ReportList& rows) {
        rows.setCurrentRow(0);
        press(sheet, Remove);
        // Reset after the removal brings the list back to three, and confirming keeps it so.
        press(sheet, Reset);
    });
    EXPECT_EQ(stored().size(), 3u);
}

TEST_F(MemoryPageTest, ButtonsFollowTheSelectedMemory)
{
    list({"a"});
    play(false, [&](Dialog& sheet, platform::ReportList& rows) {
        const auto enabled = [&] {
            std::string text;
            // One digit per button, in this order: "1011011" means that all but Registration and
            // Up are enabled.
            for (const int id : {Remove, Registration, Rename, Colour, Up, Down, Operation})
                text += isEnabled(sheet, id) ? '1' : '0';
            return text;
        };
        EXPECT_EQ(enabled(), "0000000");
        rows.setCurrentRow(0);
        EXPECT_EQ(enabled(), "1011011") << "new entries go into it already";
        rows.setCurrentRow(1);
        // The last row cannot go down, so Down is off; Registration is on because new entries go
        // elsewhere.
        EXPECT_EQ(enabled(), "1111101");
        press(sheet, Remove);
        rows.setCurrentRow(0);
        EXPECT_EQ(enabled(), "0011001") << "the last one";
        // The Delete key is bound by the same rule as the disabled button and leaves the last
        // memory in place.
        type(rows, Qt::Key_Delete);
        EXPECT_EQ(rows.model()->rowCount(), 1);
    });
}

TEST_F(MemoryPageTest, AddsMemoriesThatThereAreAndNewOnes)
{
    list({});
    makeMemory("old");
    play(true, [&](Dialog& sheet, platform::ReportList& rows) {
        const auto add = [&](const std::string& name) {
            user.answerFiles({file(name)});
            press(sheet, Add);
            return told();
        };
        EXPECT_TRUE(add("old").empty());
        EXPECT_EQ(rows.currentRow(), 1);
        EXPECT_THAT(add("old"), testing::ElementsAre(u"指定された翻訳メモリは既に登録されています。"));
        // The file does not exist, so a name is asked for; with no answer queued that is
        // cancelled, and neither row nor file appears.
        EXPECT_TRUE(add("new").empty()); // and cancelled when it is to get a name
        EXPECT_EQ(rows.currentRow(), 1);
        EXPECT_FALSE(exists(file("new")));
        user.answerDialog(170, [](Dialog& dialog) {
            // The name of the file is proposed as the name of the memory.
            EXPECT_EQ(platform::DlgGetItemText(&dialog, 1097), u"new"_qs);
            platform::DlgSetItemText(&dialog, 1097, u"新しい"_qs);
            return true;
        });
        EXPECT_TRUE(add("new").empty());
        makeDamagedMemory("damaged");
        EXPECT_EQ(add("damaged").size(), 1u);
        // User, old and new make three rows, the damaged one having been refused, so seven more,
        // "3" to "9", fill the list to ten.
        for (int i = rows.model()->rowCount(); i < 10; ++i)
            EXPECT_TRUE(add(makeMemory(std::to_string(i)).stem().string()).empty());
        // No file is queued, because the limit is reported before any is asked for.
        press(sheet, Add);
        EXPECT_THAT(told(), testing::ElementsAre(u"同時に使える翻訳メモリファイルの最大数は１０個です。"));
    });
    EXPECT_EQ(TmMemory(file("new")).GetName(), u"新しい");
}

TEST_F(MemoryPageTest, RemembersTheColumns)
{
    list({});
    play(false, [](Dialog&, platform::ReportList& rows) {
        EXPECT_GE(rows.columnWidth(1), rows.sizeHintForIndex(rows.model()->index(0, 1)).width())
            << "its end tells which memory gets new entries";
        // The width is kept although this sheet is cancelled.
        rows.setColumnWidth(0, 77);
    });
    TmMemoryListCtrlSetting columns;
    EXPECT_TRUE(columns.HasInitialWidth(TmMemoryListCtrlSetting::Type)) << "it may need more another time";
    EXPECT_EQ(columns.GetWidth(TmMemoryListCtrlSetting::Name), 77);
    // Without host callbacks the column for sharing has no place, hence -1; once they are set, it
    // is at 2.
    EXPECT_EQ(columns.GetIndex(TmMemoryListCtrlSetting::Sharing), -1);
    const TmHostCallbacks host;
    NetSharingUtil::SetHostCallbacks(&host);
    EXPECT_EQ(TmMemoryListCtrlSetting().GetIndex(TmMemoryListCtrlSetting::Sharing), 2)
        << "it appears when memories are shared later";
}

// The editor's dialog for files, which has done this.
namespace {
// The callbacks below capture nothing, so the test hands them the next result through these
// variables.
int operation = 0;
std::string newPath, secondPath;
} // namespace

TEST_F(MemoryPageTest, FollowsAMemoryWhoseFilesWereMoved)
{
    list({"a"});
    makeMemory("moved");
    makeMemory("second");
    TmHostCallbacks host;
    host.OperationDlg = [](const char*, const char*, const char*, int*) { return 1; };
    host.GetLastOperationResult = [](int* kind, int*, std::string* path, std::string* other, std::string*,
                                     std::string* name, std::string*, int* isValid) {
        *kind = operation;
        *path = newPath;
        *other = secondPath;
        *name = "named";
        *isValid = 1;
        return 0;
    };
    NetSharingUtil::SetHostCallbacks(&host);
    // The host gives paths without an ending, and the list has to add it again.
    newPath = RemoveExtension(file("moved")).string();
    secondPath = RemoveExtension(file("second")).string();
    play(true, [&](Dialog& sheet, platform::ReportList& rows) {
        // Reports the given kind as the last operation for row 1 and returns the file that row
        // shows afterwards, from column 3. Kind 3 takes the first path, kind 1 the second, and 0
        // and 5 leave the file as it was.
        const auto run = [&](int kind) {
            operation = kind;
            rows.setCurrentRow(1);
            press(sheet, Operation);
            return rows.model()->index(1, 3).data().toString().toStdString();
        };
        EXPECT_EQ(run(0), file("a")) << "only copied";
        EXPECT_EQ(rows.model()->index(1, 0).data().toString(), u"a"_qs);
        EXPECT_EQ(run(3), file("moved"));
        EXPECT_EQ(run(1), file("second"));
        EXPECT_EQ(run(5), file("second")) << "only the administrators have changed";
        EXPECT_EQ(rows.model()->index(1, 0).data().toString(), u"named"_qs);
        EXPECT_EQ(stored().back(), "second") << "also when the sheet is cancelled";
        // Kind 2 removes the row, so the text returned here is empty and is ignored.
        run(2);
        EXPECT_EQ(rows.model()->rowCount(), 1);
        EXPECT_EQ(stored().size(), 1u);
        // The same kind is now reported for the only row left, and its file is really gone, yet
        // the row has to stay.
        std::filesystem::remove(TmSetting::GetInstance().GetUserTmMemoryFileName());
        rows.setCurrentRow(0);
        press(sheet, Operation);
        EXPECT_EQ(rows.model()->rowCount(), 1) << "the user never is without a memory";
    });
}

TEST_F(MemoryPageTest, ColoursCanBeReadOnADarkBackground)
{
    list({"a"});
    const auto memories = std::make_shared<TmMemorySettings>();
    // Pure blue has a lightness of 127, just under the bound below, so the colour must be
    // lightened to pass. Row 0 has the colour of the user's own memory and has to pass as well.
    memories->At(1)->SetColor(0xFF0000); // blue
    TmMemoryListCtrl control;
    QPalette dark;
    dark.setColor(QPalette::Base, Qt::black);
    control.setPalette(dark);
    control.SetItemsSource(memories);
    for (const int row : {0, 1}) {
        const QVariant colour = control.model()->index(row, 0).data(Qt::ForegroundRole);
        EXPECT_GE(colour.value<QColor>().lightness(), 128) << row;
    }
}
