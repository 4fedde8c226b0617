/*
 * Plays the user in the dialogs for registering, naming, overwriting and finding, and checks the
 * result, the changed data and the messages. Each answer is a function queued under a dialog's
 * number before the call that opens it; it works the controls, and what it returns confirms or
 * cancels. For registration, one helper spoils or changes a single box of an otherwise acceptable
 * entry, so a message can be traced to that box.
 */
#include "dialog_fixture.h"
#include "platform/system/time.h"
#include "platform/window/dialog.h"
#include "platform/window/dialog_items.h"
#include "platform/window/stored_text.h"
#include "transmem/dialogs/choice_boxes.h"
#include "transmem/dialogs/find_text_dialog.h"
#include "transmem/dialogs/memory_dialogs.h"
#include "transmem/dialogs/registration_dialog.h"

#include <QComboBox>

using mavo::TmLanguage;
using platform::Dialog;
using platform::DlgGetItemText;
using platform::DlgSetItemText;

namespace {

class DialogsTest : public DialogTest
{
protected:
    void SetUp() override
    {
        DialogTest::SetUp();
        mavo::App::GetInstance().OpenTmMemories({makeMemory("a")});
        // Acceptable as it stands, so a test case has to change just one box to be refused.
        registration.sides[0] = {TmLanguage::English, "Press the button.", {}, {}, {}};
        registration.sides[1] = {TmLanguage::Japanese, "osu", {}, {}, {}};
        registration.date = 1000000000;
    }

    // What the user types into one box before he registers; what he is told then, empty when it is fine.
    std::u16string registerWith(int box, const QString& text)
    {
        // Without this, the first message read below could belong to an earlier call.
        messages.clear();
        user.answerDialog(146, [&](Dialog& dialog) {
            DlgSetItemText(&dialog, box, text);
            return true;
        });
        // The dialog works on a copy, so each call starts from the same entry; `last` changes only
        // on success.
        TmRegistration edited = registration;
        const bool isDone = AskTmRegistration(nullptr, edited);
        if (isDone)
            last = edited;
        // Success and silence go together: a refusal has to say why, and an accepted entry says
        // nothing.
        EXPECT_EQ(isDone, messages.shown().empty());
        return isDone ? u"" : messages.shown().at(0).text;
    }

    TmRegistration registration, last;
};

} // namespace

TEST_F(DialogsTest, RegistrationRefusesWhatAMemoryCannotTake)
{
    // Both long texts have 1025 characters, one too many: for the source the limit is 1024, while
    // 1025 full-width characters make 2050 bytes against the 2048 of the translation. The dates
    // fail for their form and for month 13. A full-width space counts as blank like an ordinary
    // one, and the last source has one pattern tag where the translation "osu" has none.
    const std::tuple<int, QString, std::u16string> cases[] = {
        {1019, QString(1025, u'a'),
         u"指定された文字数の制限を超えました。\r\n半角1024文字(全角512文字)以内で入力してください。"},
        {1022, QString(1025, u'あ'),
         u"指定された文字数の制限を超えました。\r\n半角2048文字(全角1024文字)以内で入力してください。"},
        {1030, u"2004-01-01"_qs, u"登録日時は yyyy/mm/dd hh:mm:ss の形式で入力して下さい。"},
        {1030, u"2004/13/01 00:00:00"_qs, u"指定した日時の入力に誤りがあります。"},
        {1019, u" \u3000"_qs, u"原文を入力してください。"},
        {1022, u""_qs, u"訳語を入力してください。"},
        {1022, u"漢字 한"_qs, u"この文字は登録できません: 한"},
        {1019, u"Press the <$1=button>."_qs, u"原文と訳文で文型タグ数が異なります。"},
    };
    for (const auto& [box, text, told] : cases)
        EXPECT_EQ(registerWith(box, text), told) << box;
}

TEST_F(DialogsTest, RegistrationHandsBackWhatWasTyped)
{
    EXPECT_EQ(registerWith(1019, u"Press\tthe\nkey."_qs), u"");
    // The tab turns into a space and the line break vanishes, which joins "the" and "key".
    EXPECT_EQ(last.sides[0].text, "Press thekey.") << "a sentence is one line";
    EXPECT_EQ(last.date, registration.date);
    EXPECT_EQ(registerWith(1030, u"2004/02/29 12:00:00"_qs), u"");
    // 2004 is a leap year, so the 29th is valid. Comparing local time keeps the test independent
    // of the machine's time zone.
    EXPECT_EQ(platform::localTime(last.date), (platform::LocalTime{2004, 2, 29, 12, 0, 0, 0}));
}

TEST_F(DialogsTest, APartOfASentenceIsAskedForEachTime)
{
    // The wish to hide the dialog is set, yet it has to appear: the choices made in it arrive
    // below, and the wish is cleared.
    registration.hidesNextTime = true;
    user.answerDialog(146, [](Dialog& dialog) {
        EXPECT_FALSE(platform::control<QWidget>(dialog, 1137)->isEnabled());
        // Choosing an entry in 1135 enables 1137 at once, which has to happen before a position
        // can be chosen there; 1140 is not affected.
        platform::DlgComboSetCurSel(&dialog, 1135, 1);
        EXPECT_TRUE(platform::control<QWidget>(dialog, 1137)->isEnabled());
        EXPECT_FALSE(platform::control<QWidget>(dialog, 1140)->isEnabled());
        platform::DlgComboSetCurSel(&dialog, 1137, 2);
        platform::DlgComboSetCurSel(&dialog, 1136, 7);
        return true;
    });
    ASSERT_TRUE(AskTmRegistration(nullptr, registration));
    EXPECT_EQ(registration.sides[0].segment, mavo::TmSegment::Phrase);
    EXPECT_EQ(registration.sides[0].position, mavo::TmSegmentPosition::End);
    EXPECT_EQ(registration.sides[0].part, 7);
    EXPECT_FALSE(registration.hidesNextTime);
}

TEST_F(DialogsTest, PartsOfSpeechChangeTheirNamesAndNotTheChoice)
{
    mavo::TmPartOfSpeechComboBox box;
    box.SelectValue(7);
    EXPECT_EQ(box.currentText(), u"副詞句 (文頭)"_qs);
    // Reloading swaps the wording from phrase to clause, while the value 7 stays selected.
    box.Reload(true);
    EXPECT_EQ(box.currentText(), u"副詞節 (文頭)"_qs);
    EXPECT_EQ(box.GetSelectedValue(), 7);
    box.Reload(false);
    EXPECT_EQ(box.currentText(), u"副詞句 (文頭)"_qs);
}

TEST_F(DialogsTest, MemoriesGetNames)
{
    // Only the last ending is hidden in the dialog, so "a.b.ty3" shows as "a.b" and gets its
    // ending back in the result.
    TmMemoryInformation information{"/tm/a.b.ty3", u"a", u""};
    user.answerDialog(170, [](Dialog& dialog) {
        EXPECT_EQ(DlgGetItemText(&dialog, 1096), u"/tm/a.b"_qs);
        DlgSetItemText(&dialog, 1097, u"製品"_qs);
        return true;
    });
    ASSERT_TRUE(AskNewMemory(nullptr, information));
    EXPECT_EQ(information.file, "/tm/a.b.ty3");
    EXPECT_EQ(information.name, u"製品");

    // An empty name and one of 17 full-width characters are both refused, and the name given
    // before survives.
    for (const QString& refused : {u""_qs, QString(17, u'あ')}) {
        user.answerDialog(162, [&](Dialog& dialog) {
            DlgSetItemText(&dialog, 1068, refused);
            return true;
        });
        EXPECT_FALSE(AskMemoryName(nullptr, information));
    }
    EXPECT_EQ(messages.shown().at(0).text, u"名称を入力してください。");
    EXPECT_EQ(information.name, u"製品");
}

TEST_F(DialogsTest, AnExistingEntryIsSkippedUnlessTheUserWantsElse)
{
    // No answer is queued here, so the dialog ends without a choice, and that counts as Skip.
    EXPECT_EQ(AskOverwriteEntry(nullptr, u"x"), TmOverwriteAnswer::Skip);
    for (const auto answer : {TmOverwriteAnswer::Overwrite, TmOverwriteAnswer::OverwriteAll,
                              TmOverwriteAnswer::Skip, TmOverwriteAnswer::SkipAll}) {
        user.answerDialog(166, [&](Dialog& dialog) {
            // The enum values double as the numbers of the buttons, so changing either alone
            // breaks the dialog.
            platform::control<QPushButton>(dialog, int(answer))->click();
            return true;
        });
        EXPECT_EQ(AskOverwriteEntry(nullptr, u"x"), answer);
    }
}

TEST_F(DialogsTest, NothingIsFoundWithoutAText)
{
    // A text from the last search is already there, so the button starts out enabled.
    TmFindOptions options{.text = "a"};
    user.answerDialog(152, [](Dialog& dialog) {
        auto* find = platform::control<QPushButton>(dialog, 1091);
        EXPECT_TRUE(find->isEnabled());
        EXPECT_TRUE(find->isDefault()) << "Enter finds";
        DlgSetItemText(&dialog, 1089, {});
        EXPECT_FALSE(find->isEnabled());
        platform::DlgSetCheck(&dialog, 1090, true);
        DlgSetItemText(&dialog, 1089, u"検索"_qs);
        // Confirms only if the button came back to life with the new text.
        return find->isEnabled();
    });
    EXPECT_TRUE(AskFindText(nullptr, options));
    // The text is handed over in code page 932 and must be decoded before comparing.
    EXPECT_EQ(platform::fromCp932(options.text), u"検索");
    EXPECT_TRUE(options.matchCase);
}
