// Translating documents in the whole editor, with the shipped engine and with engines that misbehave.
#include "client/trm/run/translation_run.h"
#include "client/work/window/desk_view.h"
#include "platform/text/cp932.h"
#include "platform/window/command_ids.h"
#include "tests/client/app/editor_fixture.h"

#include <QApplication>
#include <QLabel>
#include <QStatusBar>
#include <gmock/gmock.h>
#include <qtestsupport_core.h>

using namespace model;
using enum CommandId;

namespace {

// Starts translation runs and checks what each sentence holds afterwards, both with the shipped
// engine and with small shell scripts that hang, die or answer nonsense. A run goes on in the
// background: the command returns once it has started, isDone waits for its end, and in between a
// test can stop it, start another document or close the window. useEngine must come before the run
// that is to use the script.
class TranslationFlowTest : public EditorTest
{
protected:
    static std::string target(CqvDeskDoc& document, int sentence)
    {
        return text(document).GetDisplayText(atSentence(sentence), Side::Target);
    }
    static int origin(CqvDeskDoc& document, int sentence)
    {
        // Masks out the other flags of the sentence, such as its lock, so that the value can be
        // compared directly.
        return text(document).GetSentFlags(atSentence(sentence)) & SentenceFlag::OriginMask;
    }
};

TEST_F(TranslationFlowTest, TwoDocumentsAreTranslatedAtOnce)
{
    CqvDeskDoc& english = openText("a.txt", "The cat sleeps. It is a new book. She reads it.");
    ASSERT_TRUE(run(english, TranslateAll));
    EXPECT_TRUE(english.isTranslating());
    // A document that is being translated refuses a second run, while another document may start
    // its own.
    EXPECT_FALSE(run(english, Translate));
    CqvDeskDoc& japanese = openText("b.txt", platform::toCp932(u"私は本を読む。猫は寝る。").text);
    ASSERT_TRUE(run(japanese, Translate));
    ASSERT_TRUE(isDone(english));
    ASSERT_TRUE(isDone(japanese));
    for (int sentence = 1; sentence <= 3; ++sentence) {
        EXPECT_NE(target(english, sentence), "");
        EXPECT_EQ(origin(english, sentence), 0x100);
    }
    // No sentence may stay marked once the run is over.
    EXPECT_EQ(english.GetEdit()->display().markedSentence, 0);
    EXPECT_EQ(target(japanese, 1), "I read a book.");
    // Translate handles the sentence at the caret alone, so the second one stays empty.
    EXPECT_EQ(target(japanese, 2), "");
    EXPECT_TRUE(script.boxes.empty());
}

TEST_F(TranslationFlowTest, StopsAtOnceWhateverTheEngineDoesAndGoesOn)
{
    // A branch of the script's case: any sentence with "hang" in it sleeps for 100 seconds, and
    // the others are answered with "fine".
    useEngine("*hang*) sleep 100 ;;");
    CqvDeskDoc& document = openText("a.txt", "One. This will hang. Three.");
    ASSERT_TRUE(run(document, TranslateAll));
    // Once the first sentence is there, the engine is on the second and hangs.
    ASSERT_TRUE(QTest::qWaitFor([&] { return !target(document, 1).empty(); }, 30'000));
    ASSERT_TRUE(run(document, StopTranslation));
    // Checked without waiting: the command itself has to end the run, whatever the engine is
    // doing.
    EXPECT_FALSE(document.isTranslating());

    // The old sentence would hang again when the run is taken up from here.
    text(document).SetText(atSentence(2), Side::Source, "Two.", CdataNBase::Action::New);
    document.GetEdit()->MoveCaret({atSentence(2), 0, Side::Source});
    ASSERT_TRUE(run(document, TranslateFromCaret));
    ASSERT_TRUE(isDone(document));
    EXPECT_EQ(target(document, 2), "fine");
    EXPECT_EQ(target(document, 3), "fine");
}

TEST_F(TranslationFlowTest, SentencesOnWhichTheEngineFailsAreCounted)
{
    useEngine("*dies*) exit 1 ;;\n*rubbish*) echo rubbish ;;");
    CqvDeskDoc& document = openText("a.txt", "One. It dies. Three. This is rubbish. Five.");
    text(document).SetLock(atSentence(3), LockKind::User, CdataNBase::Action::New);
    ASSERT_TRUE(run(document, TranslateAll));
    ASSERT_TRUE(isDone(document));
    // Lets the events still waiting be handled, so that the status bar has its final text.
    QApplication::processEvents();
    for (const auto& [sentence, translation] : {std::pair{1, "fine"}, {2, ""}, {3, ""}, {4, ""}, {5, "fine"}})
        EXPECT_EQ(target(document, sentence), translation) << sentence;
    EXPECT_TRUE(script.boxes.empty());
    QStringList texts;
    for (const QLabel* label : application->mainFrame()->statusBar()->findChildren<QLabel*>())
        texts << label->text();
    // Sentence 3 is locked; 2 and 4 failed, which makes two failures with the first at 2. Sentence
    // 5 shows that the run went on after both.
    EXPECT_TRUE(texts.contains(u"1番から5番までの文を翻訳しました。ロックされている1文は翻訳していません。 "
                               u"翻訳できなかった文が2文あります。（最初は2番）"_qs))
        << texts.join(u'|').toStdString();
}

TEST_F(TranslationFlowTest, TheProgramEndsInTheMiddleOfARun)
{
    useEngine("*hang*) sleep 100 ;;");
    CqvDeskDoc& document = openText("a.txt", "This will hang. Two.");
    ASSERT_TRUE(run(document, TranslateAll));
    script.answerBox(platform::BoxButton::No);
    EXPECT_FALSE(application->mainFrame()->close());
    EXPECT_TRUE(document.isTranslating());
    script.answerBox(platform::BoxButton::Yes);
    // Yes ends the run, but the window stays open; closing would need another request.
    EXPECT_FALSE(application->mainFrame()->close());
    EXPECT_FALSE(document.isTranslating());
    ASSERT_TRUE(run(document, TranslateAll));
    // Takes the application down while the new run is going. The document goes with it and must
    // not be touched afterwards.
    application.reset();
}

} // namespace
