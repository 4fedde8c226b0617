// The user gives keys to commands; menus and windows follow.
#include "client/opt/data/accelerator_list.h"
#include "client/opt/window/accelerator_key_box.h"
#include "platform/files/file.h"
#include "platform/text/cp932.h"
#include "platform/window/command_ids.h"
#include "tests/client/frames/frames_fixture.h"

#include <QAbstractButton>
#include <QKeyEvent>
#include <QLineEdit>
#include <QListWidget>
#include <gmock/gmock.h>

using platform::BoxButton;
using platform::control;
using platform::Dialog;
using platform::packKey;
using testing::HasSubstr;
using testing::StartsWith;

namespace {

// The numbers run on from the given ones: Commands is 6318, KeyBox 6319, and so on to Holder at
// 6324; List is 6377. A name put in between would shift those behind it.
enum : int { Categories = 6317, Commands, KeyBox, Keys, Assign, Remove, Reset, Holder, ToTop = 6376, List };

// The dialog is modal, so its tests hand over a function that acts as the user while the dialog is
// open. Return true for OK and false for Cancel.
class KeysTest : public FramesTest
{
protected:
    static void press(QWidget& window, int id) { control<QAbstractButton>(window, id)->click(); }
    static void type(Dialog& dialog, int key, Qt::KeyboardModifiers held = {})
    {
        QKeyEvent event(QEvent::KeyPress, key, held);
        QApplication::sendEvent(control<QLineEdit>(dialog, KeyBox), &event);
    }
    void select(Dialog& dialog, CommandId id) const
    {
        // Takes the row numbers from the same lists that the dialog shows, so the order in both
        // has to agree.
        const auto& categories = keys->commandNames().categories;
        for (std::size_t category = 0; category < categories.size(); ++category) {
            const auto& elements = categories[category].elements;
            const auto element = std::ranges::find(elements, id, &CoptAccelMenuElement::command);
            if (element == elements.end())
                continue;
            // The category comes first, because the rows of the second list belong to the category
            // chosen.
            control<QListWidget>(dialog, Categories)->setCurrentRow(int(category));
            control<QListWidget>(dialog, Commands)->setCurrentRow(int(element - elements.begin()));
            return;
        }
        // Reached when no category has the command. FAIL() leaves this function only; the test
        // goes on.
        FAIL() << commandNumber(id);
    }
    static QStringList shownKeys(Dialog& dialog)
    {
        QStringList texts;
        // Keeps the order of the list, which matters: the first key is the one shown in the menu.
        const auto* list = control<QListWidget>(dialog, Keys);
        for (int row = 0; row < list->count(); ++row)
            texts += list->item(row)->text();
        return texts;
    }
    void customize(std::function<bool(Dialog&)> user)
    {
        // Has to be set before the command runs, since runCommand() does not come back until the
        // dialog has closed.
        script.answerDialog(743, std::move(user));
        EXPECT_TRUE(frame->runCommand(CommandId::CustomizeKeys));
    }
    // Asks the manager and not the dialog, so it shows what is in force outside.
    std::string menuText(CommandId id) const { return keys->MenuKeyText(id); }
};

TEST_F(KeysTest, TheBoxTakesTheKeysThatACommandCanHave)
{
    CoptAccelKeyEdit box;
    // A value of 0 in taken means that the keys make no shortcut: plain A, Shift with A, and plain
    // Enter. The function keys follow one another, so F5 is F1 + 4.
    const struct
    {
        int key;
        Qt::KeyboardModifiers held;
        const char16_t* shown;
        platform::PackedKey taken;
    } cases[] = {
        {Qt::Key_A, {}, u"", 0},
        {Qt::Key_A, Qt::ShiftModifier, u"Shift + ", 0},
        {Qt::Key_A, Qt::ControlModifier, u"Ctrl+A", packKey('A', platform::KeyFlag::Control)},
        {Qt::Key_7, Qt::AltModifier, u"Alt+7", packKey('7', platform::KeyFlag::Alt)},
        {Qt::Key_F5, {}, u"F5", packKey(platform::VirtualKey::F1 + 4)},
        {Qt::Key_Escape, {}, u"Esc", packKey(platform::VirtualKey::Escape)},
        {Qt::Key_Return, {}, u"", 0},
        {Qt::Key_Return, Qt::ShiftModifier, u"Shift+Enter",
         packKey(platform::VirtualKey::Enter, platform::KeyFlag::Shift)},
    };
    // One box serves for all cases, so each press also has to replace what the case before left in
    // it.
    for (const auto& [key, held, shown, taken] : cases) {
        QKeyEvent press(QEvent::KeyPress, key, held), release(QEvent::KeyRelease, key, held);
        QApplication::sendEvent(&box, &press);
        EXPECT_EQ(box.text(), QString::fromUtf16(shown));
        EXPECT_EQ(box.GetAccelKey(), taken) << box.text().toStdString();
        EXPECT_TRUE(press.isAccepted()) << "the dialog would get it";
        QApplication::sendEvent(&box, &release);
        // Releasing keeps a complete shortcut on show, while a half-finished one such as "Shift +
        // " disappears.
        EXPECT_EQ(box.text().isEmpty(), taken == 0);
    }
}

TEST_F(KeysTest, AKeyMovesToAnotherCommandOnlyWhenTheUserWantsIt)
{
    customize([&](Dialog& dialog) {
        select(dialog, CommandId::PageSetup);
        EXPECT_EQ(shownKeys(dialog), QStringList());
        type(dialog, Qt::Key_O, Qt::ControlModifier);
        // Ctrl+O belongs to another command, and the label names it before anything is assigned.
        EXPECT_EQ(control<QLabel>(dialog, Holder)->text(), u"[ファイル] 開く"_qs);
        // Each answer is used for one question. After No the key stays where it was, and after Yes
        // it moves.
        script.answerBox(BoxButton::No);
        press(dialog, Assign);
        EXPECT_EQ(shownKeys(dialog), QStringList());
        script.answerBox(BoxButton::Yes);
        press(dialog, Assign);
        type(dialog, Qt::Key_F7);
        press(dialog, Assign);
        // Assigning F7 a second time neither doubles it in the list nor asks a question, so two
        // boxes are all that appear.
        type(dialog, Qt::Key_F7);
        press(dialog, Assign);
        EXPECT_EQ(shownKeys(dialog), (QStringList{u"Ctrl+O"_qs, u"F7"_qs}));
        // Moves the key just assigned to the first place, which is why the menu shows F7 and not
        // Ctrl+O afterwards.
        press(dialog, ToTop);
        EXPECT_EQ(shownKeys(dialog), (QStringList{u"F7"_qs, u"Ctrl+O"_qs}));
        EXPECT_EQ(menuText(CommandId::Open), "Ctrl+O") << "nothing holds before OK";
        return true;
    });
    EXPECT_EQ(script.boxes.size(), 2u);
    EXPECT_EQ(menuText(CommandId::PageSetup), "F7");
    EXPECT_EQ(menuText(CommandId::Open), "");
    // A new manager on the same file shows that OK has also saved the keys.
    const CoptAccelDataMgr nextStart(edition.menus, edition.accelerators, home / "user.acl");
    EXPECT_EQ(nextStart.MenuKeyText(CommandId::PageSetup), "F7");

    // Reset gives Ctrl+O back to its first owner. Removing that single key leaves nothing to
    // remove, so the button goes off. Returning false then drops all of it.
    customize([&](Dialog& dialog) {
        script.answerBox(BoxButton::Yes);
        press(dialog, Reset);
        select(dialog, CommandId::Open);
        EXPECT_EQ(shownKeys(dialog), QStringList{u"Ctrl+O"_qs});
        press(dialog, Remove);
        EXPECT_FALSE(control<QWidget>(dialog, Remove)->isEnabled());
        return false;
    });
    EXPECT_EQ(menuText(CommandId::PageSetup), "F7") << "cancelled";
}

TEST_F(KeysTest, KeysAreExportedAndImported)
{
    const platform::Path file = home / "mine.acl", damaged = home / "bad.acl";
    // replaceFile() returns an error, so false means that the file was written.
    ASSERT_FALSE(platform::replaceFile(damaged, "no keys"));
    customize([&](Dialog& dialog) {
        select(dialog, CommandId::PageSetup);
        type(dialog, Qt::Key_F7);
        press(dialog, Assign);
        script.answerFiles({file});
        press(dialog, 6337);
        // Takes F7 away again after the export, so that its return below can only come from the
        // imported file.
        press(dialog, Remove);

        script.answerFiles({damaged});
        // The import asks before it reads the keys, so even the damaged file needs a Yes before
        // the error box appears.
        script.answerBox(BoxButton::Yes);
        press(dialog, 6336);
        EXPECT_EQ(script.boxes.back().icon, platform::BoxIcon::Error);
        select(dialog, CommandId::Open);
        EXPECT_EQ(shownKeys(dialog), QStringList{u"Ctrl+O"_qs}) << "a damaged file changes nothing";

        script.answerFiles({file});
        script.answerBox(BoxButton::Yes);
        press(dialog, 6336);
        return true;
    });
    EXPECT_EQ(menuText(CommandId::PageSetup), "F7");
    EXPECT_EQ(menuText(CommandId::Open), "Ctrl+O");
}

TEST_F(KeysTest, TheListIsWrittenInColumnsOrWithCommas)
{
    // The first row has a comma inside a text, and the second has a key text of exactly 30
    // characters, as wide as its column.
    const std::vector<KeyListRow> rows = {{u"Ctrl+A", u"編集", u"すべて, 選択"},
                                          {std::u16string(30, u'k'), u"m", u"c"}};
    const auto written = [&](const char* name) {
        const platform::Path file = home / name;
        EXPECT_TRUE(WriteKeyList(file, rows));
        std::string text;
        EXPECT_FALSE(platform::readFile(file, text));
        // The file is in code page 932 and is turned into UTF-8 to be compared with the literals
        // here.
        return platform::toUtf8(platform::fromCp932(text));
    };
    // The ending is recognised in capitals too. Texts are written as they are, without quotes,
    // even if they contain a comma.
    EXPECT_EQ(written("a.CSV"), "アクセラレータキー,分類,コマンド\r\nCtrl+A,編集,すべて, 選択\r\n" +
                                    std::string(30, 'k') + ",m,c\r\n");
    // The columns are 30 and 20 wide, counted in bytes of code page 932: "Ctrl+A" is 6 and gets 24
    // spaces, and the two characters of the category are 4 and get 16.
    EXPECT_THAT(written("a.txt"),
                HasSubstr("\r\nCtrl+A" + std::string(24, ' ') + "編集" + std::string(16, ' ') + "すべて"));
    // A text that fills its column still gets one space behind it, so it does not run into the
    // next. The "m" then takes 1 and 19 spaces.
    EXPECT_THAT(written("a.txt"), HasSubstr(std::string(30, 'k') + " m" + std::string(19, ' ') + "c\r\n"));
    EXPECT_FALSE(WriteKeyList(home / "missing" / "a.txt", rows));
}

} // namespace
