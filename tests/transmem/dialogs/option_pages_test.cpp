// The settings of searches and new entries.
#include "dialog_fixture.h"
#include "tests/doubled_letters.h"
#include "transmem/pane/settings_sheet.h"

#include <QAbstractButton>
#include <QLineEdit>
#include <QSlider>
#include <QTabWidget>

using platform::Dialog;
using platform::DlgGetItemText;
using platform::DlgSetCheck;
using platform::DlgSetItemText;

namespace {

// The id by which press() finds the sheet's reset button, whichever page is active.
constexpr int Reset = 12321;

class OptionPagesTest : public DialogTest
{
protected:
    // The logon name and the stored user name differ on purpose, so that a test can tell from the
    // text in a box which of the two it got.
    void SetUp() override
    {
        DialogTest::SetUp();
        CTransMemApp& module = CTransMemApp::GetInstance();
        module.logonName = "tanaka";
        module.settings.registrationTime = "2004/01/02 03:04:05";
        module.settings.userName = "other";
    }
    // Opens the sheet at the given page and plays the user: work changes the controls, then the
    // dialog is accepted. The result is false when the sheet refuses to close with what was typed.
    // The answer has to be registered before run(), which shows the dialog and comes back with its
    // outcome.
    bool play(int page, const std::function<void(Dialog&)>& work)
    {
        settings().firstPage = page;
        CSetup sheet(nullptr, CTransMemApp::GetInstance());
        user.answerDialog(sheet.number(), [&](Dialog& dialog) {
            work(dialog);
            return true;
        });
        return sheet.run();
    }
    static TmPaneSettings& settings() { return CTransMemApp::GetInstance().settings; }
};

} // namespace

TEST_F(OptionPagesTest, NoLetterBelongsToTwoControls)
{
    EXPECT_TRUE(play(0, [](Dialog& dialog) { EXPECT_EQ(doubledLetters(dialog), QStringList()); }));
}

TEST_F(OptionPagesTest, SearchOptionsAreStoredTogetherWithThoseOfNewEntries)
{
    EXPECT_TRUE(play(0, [](Dialog& dialog) {
        platform::control<QSlider>(dialog, 1082)->setValue(55);
        EXPECT_EQ(DlgGetItemText(&dialog, 1094), u"【55%】"_qs);
        // Ticking 1055 enables box 1029 and disables box 1032, so only one of the two can be
        // filled in.
        DlgSetCheck(&dialog, 1055, true);
        EXPECT_TRUE(isEnabled(dialog, 1029));
        EXPECT_FALSE(isEnabled(dialog, 1032));
        DlgSetItemText(&dialog, 1029, u"鈴木"_qs);
        // The second page is filled in within the same run, so a single acceptance has to store
        // both pages.
        dialog.findChild<QTabWidget*>()->setCurrentIndex(1);
        DlgSetItemText(&dialog, 1034, u"備考"_qs);
    }));
    EXPECT_EQ(settings().rate, 55);
    EXPECT_EQ(settings().sortBy, 1);
    // The settings hold CP932 bytes, so they are converted before they are compared with UTF-16
    // text.
    EXPECT_EQ(platform::fromCp932(settings().sortUserName), u"鈴木");
    EXPECT_EQ(platform::fromCp932(settings().comment), u"備考");
}

TEST_F(OptionPagesTest, APageWithAWrongValueIsNotLeft)
{
    // Page, box, typed text and expected message. Lengths are counted in half-width characters: 65
    // full-width ones make 130, over the limit of 128, and 129 make 258, over 256. The two dates
    // fail differently, one by its form and the other by its month 13.
    const std::tuple<int, int, QString, std::u16string> cases[] = {
        {0, 1006, u"a"_qs, u"指定された入力値は不正です。半角数字で入力してください。"},
        {0, 1006, u""_qs, u"指定された入力値は不正です。半角数字で入力してください。"},
        {0, 1006, u"1000"_qs, u"指定された入力値は有効範囲外です。1 - 999 までの数字を入力してください。"},
        {0, 1032, QString(65, u'あ'),
         u"指定された文字数の制限を超えました。\r\n半角128文字(全角64文字)以内で入力してください。"},
        {1, 1026, u"2004-01-01"_qs, u"登録日時は yyyy/mm/dd hh:mm:ss の形式で入力して下さい。"},
        {1, 1026, u"2004/13/01 00:00:00"_qs, u"指定した日時の入力に誤りがあります。"},
        {1, 1034, QString(129, u'あ'),
         u"指定された文字数の制限を超えました。\r\n半角256文字(全角128文字)以内で入力してください。"},
    };
    for (const auto& [page, box, text, message] : cases) {
        EXPECT_FALSE(play(page, [&, id = box, typed = text](Dialog& dialog) {
            // Box 1026 is disabled while 1058 is ticked, so the date cases need it unticked.
            DlgSetCheck(&dialog, 1058, false);
            // Control 1006 is a compound widget, so the text goes into the line edit inside it.
            if (id == 1006)
                platform::control<QWidget>(dialog, id)->findChild<QLineEdit*>()->setText(typed);
            else
                DlgSetItemText(&dialog, id, typed);
        })) << box;
        EXPECT_THAT(told(), testing::ElementsAre(message));
    }
    // Still the default: a refused sheet stores nothing.
    EXPECT_EQ(settings().items, 100);
}

TEST_F(OptionPagesTest, NewEntriesGetAutomaticValuesOrThoseOfTheUser)
{
    EXPECT_TRUE(play(1, [](Dialog& dialog) {
        EXPECT_FALSE(isEnabled(dialog, 1026));
        EXPECT_EQ(DlgGetItemText(&dialog, 1062), u"tanaka"_qs);
        DlgSetCheck(&dialog, 1058, false);
        // Without the automatic value the box shows the stored time instead.
        EXPECT_EQ(DlgGetItemText(&dialog, 1026), u"2004/01/02 03:04:05"_qs);
        // Parts of one digit are accepted and stored padded, as checked below.
        DlgSetItemText(&dialog, 1026, u"2004/2/3 4:5:6"_qs);
        DlgSetCheck(&dialog, 1059, false);
        EXPECT_EQ(DlgGetItemText(&dialog, 1062), u"other"_qs);
    }));
    EXPECT_FALSE(settings().usesCurrentTime);
    EXPECT_EQ(settings().registrationTime, "2004/02/03 04:05:06");
    EXPECT_EQ(settings().userName, "other");

    EXPECT_TRUE(play(1, [](Dialog& dialog) {
        DlgSetItemText(&dialog, 1062, u"tanaka"_qs);
        // Setting the text from code does not emit this signal, so it is emitted by hand. Entering
        // the logon name switches the box back to the automatic value and disables it.
        emit platform::control<QLineEdit>(dialog, 1062)->editingFinished();
        EXPECT_FALSE(isEnabled(dialog, 1062));
    }));
    EXPECT_TRUE(settings().usesLogonName);
}

TEST_F(OptionPagesTest, TheResetButtonResetsTheActivePage)
{
    // Values unlike the defaults, and a comment that belongs to the other page and must survive
    // the first reset.
    settings().rate = 20;
    settings().ignoresCase = false;
    settings().comment = "kept";
    EXPECT_TRUE(play(0, [](Dialog& dialog) { press(dialog, Reset); }));
    EXPECT_EQ(settings().rate, 70);
    EXPECT_TRUE(settings().ignoresCase);
    // The reset fills this name with the logon name rather than clearing it.
    EXPECT_EQ(settings().sortUserName, "tanaka");
    EXPECT_EQ(settings().comment, "kept");
    settings().usesCurrentTime = false;
    EXPECT_TRUE(play(1, [](Dialog& dialog) { press(dialog, Reset); }));
    EXPECT_EQ(settings().comment, "");
    EXPECT_TRUE(settings().usesCurrentTime);
    EXPECT_NE(settings().registrationTime, "2004/01/02 03:04:05");
}
