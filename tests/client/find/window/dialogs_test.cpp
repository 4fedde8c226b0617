/*
 * Works the search dialogs through their numbered controls and through key events, then looks at
 * the signals, the pane's text and the messages that follow. The fixture takes the pane from its
 * base class and the settings from a second fixture that it holds as a member. The histories are
 * built on those settings and handed to the replace and phrase dialogs, so a later dialog can
 * offer what an earlier one used.
 */
#include "client/find/window/jump_dialog.h"
#include "client/find/window/phrase_dialog.h"
#include "client/find/window/replace_dialog.h"
#include "client/find/window/search_box.h"
#include "client/find/window/text_dialog.h"
#include "platform/window/dialog_items.h"
#include "tests/client/data/settings/settings_fixture.h"
#include "tests/client/edit/pane_fixture.h"

#include <QApplication>
#include <QComboBox>
#include <QKeyEvent>
#include <QPushButton>

using platform::control;

namespace {

class FindDialogsTest : public PaneTest
{
protected:
    // The body runs after the members are built, the inner SettingsTest included, so this
    // fixture's messages are the presenter that was set last.
    FindDialogsTest() { CmsgApi::instance().setPresenter(&messages); }

    // Qt ignores click() on a disabled button, so a press also needs the button to be enabled.
    static void press(QWidget& dialog, int button) { control<QPushButton>(dialog, button)->click(); }
    static void type(QWidget& target, int key, Qt::KeyboardModifiers modifiers = {})
    {
        QKeyEvent event(QEvent::KeyPress, key, modifiers);
        QApplication::sendEvent(&target, &event);
    }
    static void write(QWidget& dialog, const QString& text)
    {
        control<SearchBox>(dialog, 6623)->setPlainText(text);
    }

    // GoogleTest leaves TestBody() abstract. The empty override makes the fixture a class that can
    // be held as a member, just for its start().
    class Installation : public SettingsTest
    {
        void TestBody() override {}
    } installation;
    // Members are built in the order of declaration: installation has to come before settings, and
    // settings before histories.
    std::unique_ptr<CdataAppParam> settings = installation.start();
    FindHistories histories{*settings};
};

TEST_F(FindDialogsTest, FindOffersWhatTheWindowCanSearch)
{
    const FindHistory last{.texts = {"one", "two"}, .mode = FindOptions::WrapAround};
    std::vector<FindHistory> wanted;
    CfindTextDlg dialog(nullptr, CfindTextDlg::For::Translation, "", last);
    QObject::connect(&dialog, &CfindTextDlg::searchWanted, &dialog,
                     [&](const FindHistory& history) { wanted.push_back(history); });
    QPushButton& find = *control<QPushButton>(dialog, 6023);
    EXPECT_FALSE(find.isEnabled());

    SearchBox& box = *control<SearchBox>(dialog, 6623);
    // Ctrl+P brings back the last terms, one to a line, and Ctrl+Return opens a new line for the
    // third. Plain Return then starts the search instead of breaking the line.
    type(box, Qt::Key_P, Qt::ControlModifier);
    type(box, Qt::Key_Return, Qt::ControlModifier);
    box.insertPlainText(u"三"_qs);
    dialog.show();
    type(box, Qt::Key_Return);
    ASSERT_EQ(wanted.size(), 1u);
    EXPECT_THAT(wanted[0].texts, testing::ElementsAre("one", "two", sjis(u"三")));
    EXPECT_EQ(wanted[0].mode, FindOptions::WrapAround); // upwards, as the last time

    platform::DlgSetCheck(&dialog, 6019, true); // regular expressions go forwards only
    // The last mode had no Forward in it; choosing regular expressions adds it.
    press(dialog, 6023);
    EXPECT_EQ(wanted[1].mode,
              FindOptions::WrapAround | FindOptions::Forward | FindOptions::RegularExpression);

    write(dialog, u"new"_qs);
    press(dialog, 6023);
    // A lone line break holds no term, so the button is off, as it is for an empty box.
    write(dialog, u"\n"_qs);
    EXPECT_FALSE(find.isEnabled());
    type(box, Qt::Key_P, Qt::ControlModifier);
    EXPECT_THAT(box.terms(), testing::ElementsAre("new")) << "what this dialog searched last";
}

TEST_F(FindDialogsTest, ReplacingOnceCanBeUndone)
{
    open();
    add(u"cat, cat");
    add(u"a cat");
    pane.MoveCaret(at(1, 0));
    // Each call has a dialog of its own, so what one call leaves for the next goes through the
    // pane, the settings or the histories.
    const auto replace = [&](int button, int times) {
        CfindReplaceDlg dialog(nullptr, pane, *settings, histories, "cat");
        // The text goes in as half-width katakana, and the results below are full-width, so it is
        // converted on the way. The history keeps the converted form.
        control<QComboBox>(dialog, 6626)->setEditText(u"ﾈｺ"_qs);
        for (int i = 0; i < times; ++i)
            press(dialog, button);
        dialog.reject();
    };
    replace(6032, 2); // the first press finds
    EXPECT_EQ(text(1), sjis(u"ネコ, cat"));
    CfindReplaceDlg next(nullptr, pane, *settings, histories, "cat");
    auto* earlier = control<QComboBox>(next, 6626);
    EXPECT_EQ(earlier->currentText(), QString());
    type(*earlier, Qt::Key_Down);
    EXPECT_EQ(earlier->currentText(), u"ネコ"_qs);
    // Undo() takes back the single replacement, which also restores the three matches that the
    // next step counts.
    EXPECT_EQ(pane.model().Undo(), 0);
    EXPECT_EQ(text(1), "cat, cat");

    replace(6035, 1);
    EXPECT_EQ(text(1), sjis(u"ネコ, ネコ"));
    EXPECT_EQ(text(2), sjis(u"a ネコ"));
    EXPECT_EQ(messages.shown().back().text, u"3 箇所置換しました。");
    // Replacing everywhere leaves nothing to undo, unlike the single replacement above.
    EXPECT_EQ(pane.model().GetUndoKind(), 0u);
    EXPECT_TRUE(owner.modified);
    // No "cat" is left by now, so the other message comes.
    replace(6035, 1);
    EXPECT_EQ(messages.shown().back().text, u"置換できませんでした。");
}

TEST_F(FindDialogsTest, TabLeadsFromTheSoughtTextToItsReplacement)
{
    open();
    CfindReplaceDlg dialog(nullptr, pane, *settings, histories, "cat");
    dialog.show();
    control<QWidget>(dialog, 6623)->setFocus();
    // A Qt text box of several lines takes Tab as a character by default; here the key has to move
    // the focus.
    type(*control<QWidget>(dialog, 6623), Qt::Key_Tab);
    EXPECT_EQ(dialog.focusWidget(), control<QWidget>(dialog, 6626));
}

TEST_F(FindDialogsTest, JumpGoesToTheEndsToo)
{
    CfindJumpSentenceDlg dialog(nullptr, 7);
    std::vector<int> jumps;
    QObject::connect(&dialog, &CfindJumpSentenceDlg::jumpWanted, &dialog,
                     [&](int sentence) { jumps.push_back(sentence); });
    // The dialog is given one sentence number and no count. The first button sends that number,
    // the second sends 1, and the third sends a number above a million for the end.
    for (const int button : {6027, 6031, 6034})
        press(dialog, button);
    EXPECT_THAT(jumps, testing::ElementsAre(7, 1, testing::Gt(1'000'000)));
}

TEST_F(FindDialogsTest, PhrasesAreSetAndRemovedAtEveryMatch)
{
    open();
    add(u"The cat sees a cat.");
    add(u"A dog.");
    add(u"Cat food.");
    const auto phrases = [&](int sentence) {
        return pane.model().GetPhraseList(model::atSentence(sentence), source)->size();
    };
    // Position 5 lies inside "cat", which covers 4 to 6 in "The cat sees a cat."
    pane.MoveCaret(at(1, 5));
    CattrPhraseCollectDlg dialog(nullptr, pane, histories);
    const auto isEnabled = [&](int button) { return control<QPushButton>(dialog, button)->isEnabled(); };
    EXPECT_EQ(control<SearchBox>(dialog, 6623)->toPlainText(), u"cat"_qs); // the word at the caret
    // A match is selected, so a phrase can be set; there is none yet to remove.
    EXPECT_TRUE(isEnabled(6533));
    EXPECT_FALSE(isEnabled(6535));

    control<QComboBox>(dialog, 6530)->setCurrentText(u"翻訳しない"_qs);
    press(dialog, 6534);
    // Two matches are in the first sentence and one is "Cat" in the third, so case does not count
    // here.
    EXPECT_EQ(messages.shown().back().text, u"3 箇所フレーズをセットしました。");
    EXPECT_EQ(phrases(1), 2u);
    EXPECT_EQ(phrases(3), 1u);

    // One by one: the match goes on, the next phrase is there to be removed too.
    press(dialog, 6535);
    EXPECT_EQ(phrases(1), 1u);
    EXPECT_TRUE(isEnabled(6536));
    press(dialog, 6536);
    // One of the three phrases went with the button before, which leaves two for this one.
    EXPECT_EQ(messages.shown().back().text, u"2 箇所フレーズを解除しました。");
    EXPECT_EQ(phrases(1) + phrases(3), 0u);

    write(dialog, u"dog"_qs);
    EXPECT_FALSE(isEnabled(6533)); // the selection is still a cat
    // Searching selects "dog", so the selection fits the sought text again and the phrase can be
    // set.
    press(dialog, 6024);
    EXPECT_TRUE(isEnabled(6533));
}

} // namespace
