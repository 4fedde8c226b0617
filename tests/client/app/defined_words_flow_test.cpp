// Defined words in the whole editor: what the user fixes counts in the next translation and stands in the
// saved file.
#include "client/tdic/defined_words/manager.h"
#include "client/work/window/desk_view.h"
#include "platform/text/cp932.h"
#include "platform/window/command_ids.h"
#include "platform/window/dialog.h"
#include "tests/client/app/editor_fixture.h"

#include <QCheckBox>
#include <QClipboard>
#include <QComboBox>
#include <QLineEdit>
#include <QPushButton>
#include <QTableView>
#include <gmock/gmock.h>

using namespace model;
using platform::BoxButton;
using platform::control;
using enum CommandId;

namespace {

// Drives the whole editor through its word dialogs, 801 for one word and 798 for the list, and
// checks that sentence 1 is then translated with the words and without them once they are switched
// off. Answers are queued in script before the command that opens the dialog is run, and answers
// for a nested dialog or question before the button that opens it is pressed. Some tests fill the
// list directly through words() instead, which reaches the same settings of the document as the
// dialogs do.
class DefinedWordsFlowTest : public EditorTest
{
protected:
    // Uses EXPECT and not ASSERT because a fatal assertion can only leave a function that returns
    // nothing. The target text is converted from CP932 to UTF-8, so that callers can compare it
    // with ordinary literals.
    static std::string translated(CqvDeskDoc& document)
    {
        document.GetEdit()->MoveCaret({atSentence(1), 0, Side::Source});
        EXPECT_TRUE(run(document, Translate));
        EXPECT_TRUE(isDone(document));
        return platform::toUtf8(
            platform::fromCp932(text(document).GetDisplayText(atSentence(1), Side::Target)));
    }
    // The cast is not checked at run time, so the settings must hold a CdefwordMgr. Changes made
    // through the reference go to the document's own list and skip every check of the dialogs.
    static CdefwordMgr& words(CqvDeskDoc& document)
    {
        return static_cast<CdefwordMgr&>(*document.frame()->documentSettings()->definedWords);
    }
    // click() does nothing on a disabled button, so without the check a test could go on as if it
    // had been pressed. A failure leaves only this function, not its caller.
    static void press(QWidget& dialog, int button)
    {
        auto* pressed = control<QPushButton>(dialog, button);
        ASSERT_TRUE(pressed->isEnabled()) << button;
        pressed->click();
    }
    static QTableView& list(QWidget& dialog) { return *control<QTableView>(dialog, 6459); }
    // The user's work in the dialog for one word.
    void answerWord(const QString& headword, const QString& translation)
    {
        // The strings are captured by copy: the answer runs after answerWord has returned, when
        // the temporaries behind its parameters are gone.
        script.answerDialog(801, [=](platform::Dialog& dialog) {
            control<QLineEdit>(dialog, 6478)->setText(headword);
            control<QComboBox>(dialog, 6484)->setEditText(translation);
            return true;
        });
    }
};

TEST_F(DefinedWordsFlowTest, AWordCountsInTheNextTranslationAndStandsInTheFile)
{
    CqvDeskDoc& document = openText("a.txt", "The cat sleeps.");
    // Shows that the engine does not use this translation of its own accord; otherwise the same
    // check after the registration would say nothing.
    EXPECT_THAT(translated(document), testing::Not(testing::HasSubstr("にゃんこ")));
    // Saved first, so that the modified state found below comes from the registration alone.
    ASSERT_TRUE(document.saveAs(folder.path() / "a.erh"));
    answerWord(u"cat "_qs, u"にゃんこ　"_qs); // as words are pasted
    ASSERT_TRUE(run(document, RegisterDefinedWord));
    EXPECT_TRUE(document.isModified());
    EXPECT_THAT(translated(document), testing::HasSubstr("にゃんこ"));
    ASSERT_TRUE(document.saveAs(folder.path() / "a.erh"));

    start();
    CqvDeskDoc* again = open(folder.path() / "a.erh");
    ASSERT_TRUE(again);
    again->frame()->view()->setFocus();
    QApplication::processEvents();
    // The count of 1 shows that the word came back with the file, before any translation is made
    // from it.
    EXPECT_EQ(words(*again).words.GetCount(), 1);
    EXPECT_THAT(translated(*again), testing::HasSubstr("にゃんこ"));

    // The word stays in the list and only its use is switched off, so the next translation must be
    // without it again.
    script.answerDialog(798, [](platform::Dialog& dialog) {
        control<QCheckBox>(dialog, 6457)->setChecked(false);
        return true;
    });
    ASSERT_TRUE(run(*again, DefinedWords));
    EXPECT_THAT(translated(*again), testing::Not(testing::HasSubstr("にゃんこ")));
}

TEST_F(DefinedWordsFlowTest, ANounIsProposedWithItsTranslation)
{
    CqvDeskDoc& document = openText("a.txt", "The cat sleeps.");
    const std::string translation = translated(document);
    // The caret counts bytes of the CP932 text, while translation is UTF-8. The part before the
    // noun is therefore converted back and measured: two kana before it take 6 bytes in UTF-8 but
    // 4 in CP932, which gives 4.
    const auto at =
        int(platform::toCp932(platform::fromUtf8(translation.substr(0, translation.find("猫")))).text.size());
    // Offset 5 of "The cat sleeps." lies inside "cat", which covers 4 to 6, and offset 9 inside
    // "sleeps", which begins at 8. The noun is proposed with its translation from either side, the
    // verb with an empty one.
    const struct
    {
        TextPosition caret;
        QString headword, translation;
    } cases[] = {
        {{atSentence(1), 5, Side::Source}, u"cat"_qs, u"猫"_qs},
        {{atSentence(1), at, Side::Target}, u"cat"_qs, u"猫"_qs},
        {{atSentence(1), 9, Side::Source}, u"sleeps"_qs, u""_qs},
    };
    for (const auto& each : cases) {
        document.GetEdit()->MoveCaret(each.caret);
        // Returning false leaves the dialog without registering, so no case finds a word of the
        // case before it.
        script.answerDialog(801, [&](platform::Dialog& dialog) {
            EXPECT_EQ(control<QLineEdit>(dialog, 6478)->text(), each.headword);
            EXPECT_EQ(control<QComboBox>(dialog, 6484)->currentText(), each.translation);
            return false;
        });
        ASSERT_TRUE(run(document, RegisterDefinedWord));
    }
    EXPECT_FALSE(words(document).areInUse()) << "nothing was registered";
}

TEST_F(DefinedWordsFlowTest, ARenamedWordReplacesAnotherOnlyAfterAQuestion)
{
    CqvDeskDoc& document = openText("a.txt", "One.");
    // Each translation equals its headword, so a later look at the translation tells whether the
    // old record or the renamed one is there.
    for (const char* headword : {"aaa", "bbb", "ccc"})
        words(document).words.AddCopy({headword, headword, {}});
    words(document).isUsed = true;
    // Row 0 is "aaa" at first, and it is renamed to "ccc", which index 2 already holds. With No
    // all three words stay as they were. With Yes "aaa" and the old "ccc" give way to one record,
    // which leaves two words with the new one at index 1.
    const auto rename = [&](BoxButton answer) {
        script.answerDialog(798, [&](platform::Dialog& dialog) {
            list(dialog).selectRow(0);
            answerWord(u"ccc"_qs, u"new"_qs);
            script.answerBox(answer);
            press(dialog, 6469);
            return true;
        });
        EXPECT_TRUE(run(document, DefinedWords));
    };
    rename(BoxButton::No);
    EXPECT_EQ(words(document).words.GetAt(2)->translation, "ccc");
    EXPECT_EQ(words(document).words.GetCount(), 3);
    rename(BoxButton::Yes);
    EXPECT_EQ(words(document).words.GetAt(1)->translation, "new");
    EXPECT_EQ(words(document).words.GetCount(), 2);
}

TEST_F(DefinedWordsFlowTest, ConfirmingAWordKeepsTheFeatureThatTheUserHasChosen)
{
    CqvDeskDoc& document = openText("a.txt", "One.");
    const CdataDefinedWordRecord cat = {"cat", platform::toCp932(u"猫").text,
                                        "PRO"}; // the table says: an animal
    words(document).words.AddCopy(cat);
    words(document).isUsed = true;
    script.answerDialog(798, [&](platform::Dialog& dialog) {
        list(dialog).selectRow(0);
        script.answerDialog(801, [](platform::Dialog& word) {
            word.show();
            auto* translation = control<QComboBox>(word, 6484)->lineEdit();
            // Emitted by hand, since no key is pressed here. The translation has not changed, so
            // the handler must not put the code from the table in place of "PRO".
            emit translation->editingFinished(); // as Enter does, and a click on the button
            return true;
        });
        press(dialog, 6469);
        return true;
    });
    ASSERT_TRUE(run(document, DefinedWords));
    // Compares the whole record, so a changed code fails as well as a changed text.
    EXPECT_EQ(*words(document).words.GetAt(0), cat);
}

TEST_F(DefinedWordsFlowTest, OkChecksWhatWasTypedLast)
{
    CqvDeskDoc& document = openText("a.txt", "One.");
    script.answerDialog(801, [&](platform::Dialog& dialog) {
        control<QLineEdit>(dialog, 6478)->setText(u" \\|word"_qs);
        // The first accept only corrects the text and leaves the dialog open, which is why the
        // result is still 0. Returning true below confirms the corrected word.
        dialog.accept();
        EXPECT_EQ(dialog.result(), 0) << "the user sees what became of it";
        EXPECT_EQ(control<QLineEdit>(dialog, 6478)->text(), u"word"_qs);
        return true;
    });
    ASSERT_TRUE(run(document, RegisterDefinedWord));
    ASSERT_EQ(script.boxes.size(), 1);
    // One box carries both complaints: the leading space gives the first line, the backslash with
    // the bar the second, and "word" is what remains.
    EXPECT_EQ(script.boxes[0].text,
              u"先頭にスペースを入力することはできません。\n"
              u"制御コードは入力することはできません。\n登録可能な文字列に変換します。"_qs);
    EXPECT_NE(words(document).words.IndexOf("word"), std::nullopt);
}

TEST_F(DefinedWordsFlowTest, WhoTypesFastGetsTheTranslationToo)
{
    CqvDeskDoc& document = openText("a.txt", "One.");
    script.answerDialog(801, [](platform::Dialog& dialog) {
        // setText sends no editingFinished, so nothing has looked at the word when the dialog is
        // confirmed. Confirming must itself drop the space and look up the translation.
        control<QLineEdit>(dialog, 6478)->setText(u"cat "_qs);
        return true;
    });
    ASSERT_TRUE(run(document, RegisterDefinedWord));
    ASSERT_EQ(words(document).words.GetCount(), 1);
    EXPECT_EQ(words(document).words.GetAt(0)->headword, "cat");
    EXPECT_EQ(words(document).words.GetAt(0)->translation, platform::toCp932(u"猫").text);
}

TEST_F(DefinedWordsFlowTest, OkChecksWhatTheDocumentProposes)
{
    CqvDeskDoc& document = openText("a.txt", "One two.");
    // Offsets 3 to 7 of "One two." take the space along, so the proposed headword is " two" until
    // it is checked.
    document.GetEdit()->SetSelection({atSentence(1), 3, Side::Source}, {atSentence(1), 7, Side::Source},
                                     CqvDeskEdit::CaretTo::End);
    script.answerDialog(801, [&](platform::Dialog& dialog) {
        auto& translation = *control<QComboBox>(dialog, 6484);
        // The emoji has no place in CP932. It is two units in UTF-16, yet it must become a single
        // question mark.
        translation.setEditText(u"二\U0001F600"_qs);
        dialog.accept();
        EXPECT_EQ(dialog.result(), 0);
        EXPECT_EQ(control<QLineEdit>(dialog, 6478)->text(), u"two"_qs);
        EXPECT_EQ(translation.currentText(), u"二?"_qs) << "and the user has been told";
        return true;
    });
    ASSERT_TRUE(run(document, RegisterDefinedWord));
    EXPECT_EQ(script.boxes.size(), 2);
}

TEST_F(DefinedWordsFlowTest, ExtractedTermsLeaveTheWordsOfTheUserAlone)
{
    CqvDeskDoc& document =
        openText("a.txt", "The environment variable is read by the printer driver. USB is fast.");
    // The same term occurs in the text, so the extraction meets it and must keep the user's
    // translation and its place at index 0.
    const CdataDefinedWordRecord own = {"printer driver", "my driver", {}};
    words(document).words.AddCopy(own);
    script.answerDialog(798, [](platform::Dialog&) { return true; });
    dynamic_cast<CqvDeskView&>(*document.frame()->view()).extractDefinedWords();
    const CdataDefinedWordList& all = words(document).words;
    EXPECT_EQ(*all.GetAt(0), own);
    // IndexOf gives an optional, which is true for index 0 too; only a missing word is false.
    EXPECT_TRUE(all.IndexOf("environment variable"));
}

TEST_F(DefinedWordsFlowTest, ExtractedTermsGetTranslationsAndPastedOnesJoinThem)
{
    script.answerDialog(730, [](platform::Dialog& dialog) {
        control<QCheckBox>(dialog, 6571)->setChecked(true);
        return true;
    });
    script.answerDialog(798, [&](platform::Dialog& dialog) {
        EXPECT_GE(list(dialog).model()->rowCount(), 2);
        // A tab parts headword and translation, and a line end closes the pair.
        QGuiApplication::clipboard()->setText(u"pasted word\t貼った語\n"_qs);
        press(dialog, 6475);
        auto* finish = control<QPushButton>(dialog, 1);
        // Button 1 cannot be pressed while the work on the words goes on, so the dialog is
        // confirmed only once it is enabled, after 30 seconds at the latest.
        EXPECT_TRUE(QTest::qWaitFor([&] { return finish->isEnabled(); }, 30'000));
        return true;
    });
    auto* document = dynamic_cast<CqvDeskDoc*>(application->OpenDocumentFile(
        write("a.txt", "The environment variable is read by the printer driver. USB is fast.")));
    ASSERT_TRUE(document);
    const CdataDefinedWordList& found = words(*document).words;
    const auto variable = found.IndexOf("environment variable");
    ASSERT_TRUE(variable);
    EXPECT_EQ(found.GetAt(*variable)->translation, platform::toCp932(u"環境変数").text);
    EXPECT_TRUE(found.IndexOf("USB"));
    EXPECT_TRUE(found.IndexOf("pasted word"));
    EXPECT_TRUE(words(*document).areInUse());
}

TEST_F(DefinedWordsFlowTest, AStoppedPasteChangesNothing)
{
    CqvDeskDoc& document = openText("a.txt", "One.");
    words(document).isUsed = true;
    script.answerDialog(798, [&](platform::Dialog& dialog) {
        // Long enough that the paste is still running when the button is pressed again. The same
        // button starts and stops it, and its text changes to show that.
        QGuiApplication::clipboard()->setText(u"word\tx\n"_qs.repeated(300'000));
        press(dialog, 6475);
        EXPECT_EQ(control<QPushButton>(dialog, 6475)->text(), u"中止"_qs);
        EXPECT_FALSE(control<QPushButton>(dialog, 6467)->isEnabled());
        press(dialog, 6475);
        QApplication::processEvents();
        EXPECT_EQ(list(dialog).model()->rowCount(), 0);
        return true;
    });
    ASSERT_TRUE(run(document, DefinedWords));
    EXPECT_EQ(words(document).words.GetCount(), 0);
}

TEST_F(DefinedWordsFlowTest, TermsAndVerbsCountInBothDirections)
{
    const struct
    {
        const char* file;
        std::u16string sentence, headword, translation;
        // For the verb only the stem is expected, since the ending depends on the sentence: 配置しまくる
        // may appear as 配置しまくります. The expected 耐火金庫を includes the particle, so the term must stand
        // as the object.
        const char *code, *expected; // the code tells the engine that it is a verb
    } cases[] = {
        {"a.txt", u"They deploy a server.", u"deploy", u"配置しまくる", "V", "配置しまく"},
        {"b.txt", u"They buy a fireproof data safe.", u"fireproof data safe", u"耐火金庫", "", "耐火金庫を"},
        {"c.txt", u"私は耐火金庫を買う。", u"耐火金庫", u"fireproof data safe", "ART", "fireproof data safe"},
        {"d.txt", u"環境変数を読む。", u"環境変数", u"envvar", "", "envvar"},
    };
    for (const auto& each : cases) {
        const auto sjis = [](const std::u16string& wide) { return platform::toCp932(wide).text; };
        CqvDeskDoc& document = openText(each.file, sjis(each.sentence));
        words(document).words.AddCopy({sjis(each.headword), sjis(each.translation), each.code});
        words(document).isUsed = true;
        // The words were put into the list directly, past the dialog, so the engine is told of
        // them before the translation.
        words(document).RefreshEngine();
        EXPECT_THAT(translated(document), testing::HasSubstr(each.expected));
    }
}

} // namespace
