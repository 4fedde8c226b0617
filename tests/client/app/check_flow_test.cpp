// The English check and the syntax analysis, as a translator uses them in a document.
#include "client/tool/check/window/check_dialog.h"
#include "client/tool/syntax/window/syntax_window.h"
#include "outside/kelpra/kelpra.h"
#include "platform/window/command_ids.h"
#include "tests/client/app/editor_fixture.h"

#include <QAbstractButton>
#include <QListWidget>
#include <QPlainTextEdit>
#include <QRadioButton>
#include <QTimer>
#include <gmock/gmock.h>

using model::Side;
using testing::ElementsAre;

namespace {

// Runs the English check and the syntax windows on documents in the whole editor. press() queues
// the answer to one dialog of the check, and check() sets the options, empties the records and
// runs the command to its end. A test must therefore queue its answers first, in the order in
// which the mistakes come up. Afterwards it reads the sentences, the numbers of the dialogs that
// appeared and the texts of the message boxes.
class CheckFlowTest : public EditorTest
{
protected:
    // Presses a button of the next dialog, after choosing an alternative.
    void press(int button, int alternative = 0)
    {
        // Captured by value, because the answer is given long after press() has returned. An
        // alternative of 0 leaves the dialog's own choice as it is.
        script.answerDialog(CheckDialog::Number, [=](platform::Dialog& dialog) {
            if (alternative)
                platform::control<QRadioButton>(dialog, alternative)->click();
            platform::control<QAbstractButton>(dialog, button)->click();
            return true;
        });
    }
    void check(CqvDeskDoc& document, int kind = 1, int level = 1)
    {
        CdataDocParam& settings = *document.frame()->documentSettings();
        settings.check = {.grammar = kind, .level = level};
        settings.ApplyGrammarLevel();
        // Only the records of what has appeared are emptied; answers queued before the call are
        // still used.
        script.boxes.clear();
        script.dialogs.clear();
        ASSERT_TRUE(run(document, CommandId::CheckEnglish));
        // Even a check without mistakes ends with a message, and the tests read the last one.
        ASSERT_FALSE(script.boxes.empty());
    }
    static std::string sentence(CqvDeskDoc& document, int number)
    {
        return text(document).GetDisplayText(model::atSentence(number), Side::Source);
    }
};

TEST_F(CheckFlowTest, MistakesAreMendedInTheDocument)
{
    // Three mistakes for three answers: the doubled "is" is deleted, "tset" replaced, and "These
    // car" mended as "This car". Empty lines are not counted, so the last sentence is number 3.
    CqvDeskDoc& document = openText("a.txt", "This is is a tset.\n\nIt is new. These car is new.");
    press(CheckDialog::DeleteButton);
    press(CheckDialog::ReplaceButton);
    press(CheckDialog::ReplaceButton, 4022); // the second of two ways
    check(document);
    EXPECT_EQ(sentence(document, 1), "This is a test.");
    EXPECT_EQ(sentence(document, 3), "This car is new.");
    EXPECT_EQ(script.boxes.back().text, u"チェックは正常に終了しました。"_qs);

    EXPECT_TRUE(run(document, CommandId::Undo));
    EXPECT_EQ(sentence(document, 3), "These car is new.");
    // "These car" is wrong again after the undo, but its words are spelled correctly, so nothing
    // is reported.
    check(document, 0);
    EXPECT_EQ(script.dialogs.size(), 0u) << "spelling alone";
}

TEST_F(CheckFlowTest, ANewUsersCheckKnowsGrammar)
{
    // The command is run directly, since check() would replace the settings that a new user starts
    // with.
    CqvDeskDoc& document = openText("a.txt", "He have a book.");
    press(CheckDialog::ReplaceButton);
    ASSERT_TRUE(run(document, CommandId::CheckEnglish));
    EXPECT_EQ(sentence(document, 1), "He has a book.");
}

TEST_F(CheckFlowTest, SentencesBehindJapaneseOnesAreChecked)
{
    CqvDeskDoc& document = openText("a.txt", "It is new.\n\nIt is 新しい.\n\nIt is 古い.\n\nA a tset.");
    script.answerBox(platform::BoxButton::Yes);
    press(CheckDialog::DeleteButton);
    press(CheckDialog::ReplaceButton);
    check(document);
    // Two sentences contain Japanese, but there is one question, and the second box is the message
    // at the end.
    EXPECT_EQ(script.boxes.size(), 2u) << "asked once";
    EXPECT_EQ(sentence(document, 4), "A test.");

    // Back to the start, so that the second check meets the Japanese sentences again.
    document.GetEdit()->ResetCaret(true);
    script.answerBox(platform::BoxButton::No);
    check(document);
    EXPECT_EQ(script.boxes.back().text, u"チェックはユーザーによって中断されました。"_qs);
}

TEST_F(CheckFlowTest, SentencesMayGoOnBehindAColon)
{
    CqvDeskDoc& document = openText("a.txt", "Note the following: it is very new; the old one is here.");
    // If the text were not divided at the colon or semicolon, the test would show nothing about
    // parts that begin with a small letter.
    ASSERT_GT(text(document).GetSentCount(), 1);
    check(document);
    EXPECT_THAT(script.dialogs, testing::IsEmpty());
}

TEST_F(CheckFlowTest, OfAJapaneseDocumentTheTranslationIsChecked)
{
    CqvDeskDoc& document = openText("a.txt", "これは試験です。");
    CqvDeskEdit& pane = *document.GetEdit();
    const model::LineAddress line = model::atSentence(1);
    // The source is Japanese, so the mistake is written into the translation, and the caret is put
    // on that side.
    pane.model().InsertText(line, 0, Side::Target, 0, "It is a tset.", model::Action::New);
    pane.MoveCaret({line, 0, Side::Target});
    press(CheckDialog::ReplaceButton);
    check(document);
    EXPECT_EQ(pane.model().GetDisplayText(line, Side::Target), "It is a test.");
}

TEST_F(CheckFlowTest, EscEndsTheCheck)
{
    CqvDeskDoc& document = openText("a.txt", "It is new.\n\nIt is old.\n\nA tset.");
    EXPECT_FALSE(run(document, CommandId::StopTranslation)) << "nothing to stop";
    bool isStopped = false;
    // Runs as soon as the check lets events through, so the command comes in the middle of it. The
    // mistake is in the third sentence and is never reached.
    QTimer::singleShot(0, [&] { isStopped = run(document, CommandId::StopTranslation); });
    check(document);
    EXPECT_TRUE(isStopped);
    EXPECT_THAT(script.dialogs, testing::IsEmpty());
    EXPECT_EQ(script.boxes.back().text, u"チェックはユーザーによって中断されました。"_qs);
}

TEST_F(CheckFlowTest, ClosingTheDocumentEndsTheCheck)
{
    CqvDeskDoc& document = openText("a.txt", "A tset.\n\nA sdfg.");
    const std::size_t before = application->documents().size();
    script.answerDialog(CheckDialog::Number, [&](platform::Dialog& dialog) {
        document.frame()->close();
        // Inside the dialog's event loop Qt would put this deletion off; forced here, it leaves
        // the dialog without its document before the button is pressed.
        QApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
        platform::control<QAbstractButton>(dialog, CheckDialog::ReplaceButton)->click();
        return true;
    });
    EXPECT_TRUE(run(document, CommandId::CheckEnglish));
    // "sdfg" would have brought up a second dialog of the check, had it gone on.
    EXPECT_EQ(script.dialogs, (std::vector{730, int(CheckDialog::Number)}));
    EXPECT_EQ(application->documents().size(), before - 1);
}

TEST_F(CheckFlowTest, TypingIntoTheSentenceReplacesIt)
{
    CqvDeskDoc& document = openText("a.txt", "A tset.");
    script.answerDialog(CheckDialog::Number, [](platform::Dialog& dialog) {
        platform::control<QPlainTextEdit>(dialog, CheckDialog::SentenceBox)->setPlainText("dropped");
        // With changed text in the box this drops the change, and the next dialog shows the same
        // sentence with the same word selected.
        platform::control<QAbstractButton>(dialog, CheckDialog::SkipButton)->click();
        return true;
    });
    script.answerDialog(CheckDialog::Number, [](platform::Dialog& dialog) {
        auto* box = platform::control<QPlainTextEdit>(dialog, CheckDialog::SentenceBox);
        EXPECT_EQ(box->toPlainText(), "A tset.");
        EXPECT_EQ(box->textCursor().selectedText(), "tset");
        box->setPlainText("A new text.");
        auto* button = platform::control<QAbstractButton>(dialog, CheckDialog::ReplaceButton);
        // The caption changes with the text: now the button puts in the whole sentence, not a
        // correction for one word.
        EXPECT_EQ(button->text(), u"編集(&A)"_qs);
        button->click();
        return true;
    });
    check(document);
    EXPECT_EQ(sentence(document, 1), "A new text.");
}

TEST_F(CheckFlowTest, OwnWordsSurviveARestart)
{
    press(CheckDialog::LearnButton);
    check(openText("a.txt", "A wortle."));
    EXPECT_EQ(script.dialogs.size(), 1u);
    // A new application, so the word can only be known from what the first one stored. The
    // document is opened again as well.
    start();
    check(openText("a.txt", "A wortle."));
    EXPECT_THAT(script.dialogs, testing::IsEmpty());
}

TEST_F(CheckFlowTest, SyntaxOfBothDirections)
{
    for (const char* content : {"The new folder contains the old files of the user.",
                                "新しいフォルダーに、ユーザーの古いファイルが入っています。"}) {
        CqvDeskDoc& document = openText("s.txt", content);
        EXPECT_FALSE(run(document, CommandId::AnalyseSyntax)) << "not translated yet";
        ASSERT_TRUE(run(document, CommandId::Translate));
        ASSERT_TRUE(isDone(document));
        ASSERT_TRUE(run(document, CommandId::AnalyseSyntax));
        // Asked a second time, the command must not leave two windows; the deletions are carried
        // out before they are counted.
        ASSERT_TRUE(run(document, CommandId::AnalyseSyntax));
        QApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
        const auto windows = document.frame()->findChildren<CtoolAnalyzeDlg*>();
        ASSERT_EQ(windows.size(), 1);
        EXPECT_GT(windows[0]->findChild<CtoolAnalyzeWnd*>()->totalWidth(), 100);
        // Becomes null when the window is deleted, which can be tested without touching the window
        // itself.
        const QPointer<CtoolAnalyzeDlg> shown = windows[0];
        openText("other.txt", "Another document.");
        QApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
        EXPECT_FALSE(shown) << "it belongs to the document that the user has left";
    }
}

} // namespace
