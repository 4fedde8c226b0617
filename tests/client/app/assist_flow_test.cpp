// Readings and back-translations in the whole editor, with the shipped engine and with a silent one.
#include "client/exp/window/control_bar.h"
#include "client/trm/window/assist_bar.h"
#include "client/trm/window/html_page.h"
#include "client/work/window/desk_view.h"
#include "outside/kelpra/kelpra.h"
#include "platform/text/cp932.h"
#include "platform/window/command_ids.h"
#include "tests/client/app/editor_fixture.h"

#include <QCheckBox>
#include <QComboBox>
#include <QLabel>
#include <QPushButton>
#include <QWebEngineView>
#include <qtestsupport_core.h>

using namespace model;
using enum CommandId;

namespace {

// Runs the assist pane inside a complete editor: a test opens a document, runs a command on it and
// waits until a page of the pane shows the expected text. Results arrive later than the command
// returns, so the tests read pages through shown(), which polls until the text is there or the
// time is up. Most tests use the shipped engine; the last one puts in an engine that hangs, to see
// what closing does to work in progress.
class AssistFlowTest : public EditorTest
{
protected:
    // The values serve as tab indexes in widget() and setCurrentIndex(), so their order must match
    // that of the pane's tabs.
    enum Tab { Readings, BackTranslation };

    CworkAssistMainCtrlBar& bar() const
    {
        return static_cast<CworkAssistMainCtrlBar&>(
            *application->mainFrame()->pane(WorkPane::Assist).widget());
    }
    // What the user sees on a page, once it is what is expected or time is up.
    QString shown(Tab tab, const QString& expected) const
    {
        auto* page = bar().widget(tab)->findChild<CqvDeskHtmlDlg*>();
        // Shared with the callbacks below, because one of them may still be called after shown()
        // has given up and returned.
        const auto text = std::make_shared<QString>(); // a page answers when it can
        (void)QTest::qWaitFor(
            [&] {
                // Looked up anew in each round, since the page can change between a label and a
                // web view while the test waits.
                if (auto* label = qobject_cast<QLabel*>(page->currentWidget()))
                    *text = label->text();
                else
                    static_cast<QWebEngineView*>(page->currentWidget())
                        ->page()
                        ->toPlainText([text](const QString& now) { *text = now; });
                QTest::qWait(100); // asked all the time, it would not get on with the page
                return text->contains(expected);
            },
            30'000);
        // When time is up this is the last text seen, so the failed expectation can print it.
        return *text;
    }
};
// The message calls shown() a second time, so a failure can take another 30 seconds.
#define EXPECT_SHOWN(tab, text) EXPECT_TRUE(shown(tab, text).contains(text)) << shown(tab, text).toStdString()

TEST_F(AssistFlowTest, PagesFollowTranslationsAndWindows)
{
    application->mainFrame()->showPane(WorkPane::Assist, true);
    bar().setCurrentIndex(Readings);
    CqvDeskDoc& document = openText("a.txt", platform::toCp932(u"私は古い本を読む。").text);
    EXPECT_SHOWN(Readings, u"文にカーソルを置き、訳振りボタンを押してください。"_qs);
    ASSERT_TRUE(run(document, Translate));
    EXPECT_SHOWN(Readings, u"book"_qs);

    auto* styles = bar().findChild<QComboBox*>(u"6684"_qs);
    // The label names the way back, the opposite of the document's own direction: Japanese text
    // was translated into English, so it goes back from English to Japanese.
    EXPECT_EQ(bar().findChild<QLabel*>(u"6686"_qs)->text(), u"逆翻訳スタイル（英→日）："_qs);
    EXPECT_GT(styles->count(), 0);
    ASSERT_TRUE(run(document, BackTranslate));
    // The readings tab was chosen above, so the command itself has brought this one forward.
    EXPECT_EQ(bar().currentIndex(), int(BackTranslation));
    EXPECT_SHOWN(BackTranslation, u"私は"_qs);
    EXPECT_TRUE(isDone(document));

    openText("b.txt", "It is a cat.");
    EXPECT_SHOWN(BackTranslation, u"文にカーソルを置き、逆翻訳ボタンを押してください。"_qs);
    EXPECT_EQ(bar().findChild<QLabel*>(u"6686"_qs)->text(), u"逆翻訳スタイル（日→英）："_qs);
    // The second document was never translated, so there is nothing to translate back.
    bar().findChild<QPushButton*>(u"6690"_qs)->click();
    EXPECT_SHOWN(BackTranslation, u"逆翻訳対象の訳文が空です。"_qs);
}

TEST_F(AssistFlowTest, APaneThatAppearsLaterKnowsTheDocument)
{
    openText("a.txt", "It is a cat.");
    application->mainFrame()->showPane(WorkPane::Assist, true);
    EXPECT_SHOWN(Readings, u"文にカーソルを置き、訳振りボタンを押してください。"_qs);
}

TEST_F(AssistFlowTest, TheChosenStyleDecidesHowItGoesBack)
{
    CqvDeskDoc& document = openText("a.txt", platform::toCp932(u"私は毎朝本を読む。").text);
    ASSERT_TRUE(run(document, Translate));
    ASSERT_TRUE(isDone(document));
    bar().findChild<QCheckBox*>(u"6685"_qs)->setChecked(false);
    auto* styles = bar().findChild<QComboBox*>(u"6684"_qs);
    // The endings differ, so a page left over from the first style cannot satisfy the wait for the
    // second.
    for (const auto& [style, end] :
         {std::pair(u"ですます調"_qs, u"読みます。"_qs), {u"標準"_qs, u"読む。"_qs}}) {
        styles->setCurrentText(style);
        // Qt emits this signal only when a user chooses, not for setCurrentText().
        emit styles->textActivated(style);
        ASSERT_TRUE(run(document, BackTranslate));
        EXPECT_SHOWN(BackTranslation, end);
    }
}

TEST_F(AssistFlowTest, AResultIsSeenWhereverThePaneIs)
{
    CqvDeskDoc& document = openText("a.txt", platform::toCp932(u"私は毎朝本を読む。").text);
    ASSERT_TRUE(run(document, Translate));
    ASSERT_TRUE(isDone(document));
    ASSERT_TRUE(run(document, BackTranslate));
    application->mainFrame()->showPane(WorkPane::Assist, false); // the result opens it again
    EXPECT_SHOWN(BackTranslation, u"読む。"_qs);
    CexpControlBar& pane = application->mainFrame()->pane(WorkPane::Assist);
    EXPECT_FALSE(pane.isHidden());
    pane.setFloating(true);
    pane.resize(200, 200);
    QTest::qWait(100);
    EXPECT_SHOWN(BackTranslation, u"読む。"_qs);
    const auto* label = bar().findChild<QLabel*>(u"6686"_qs);
    // A narrow pane must not cut the label off.
    EXPECT_GE(label->width(), label->sizeHint().width());
}

TEST_F(AssistFlowTest, WhoOnlyReadsHasNothingToSave)
{
    CqvDeskDoc& document = openText("a.txt", "The old  cat sleeps.");
    ASSERT_TRUE(run(document, AssignReadings));
    ASSERT_TRUE(isDone(document));
    EXPECT_FALSE(document.isModified());
}

TEST_F(AssistFlowTest, AWindowThatIsBusyAsksBeforeItCloses)
{
    // Text with "hang" in it keeps the engine asleep for 100 seconds, so the command is still
    // running when the window is closed.
    useEngine("*hang*) sleep 100 ;;");
    CqvDeskDoc& document = openText("a.txt", "This will hang.");
    ASSERT_TRUE(run(document, AssignReadings));
    EXPECT_TRUE(document.isTranslating());
    script.answerBox(platform::BoxButton::No);
    EXPECT_FALSE(application->mainFrame()->close());
    EXPECT_EQ(script.boxes.back().text, u"訳振り実行中です。処理を中断しますか？"_qs);
    EXPECT_TRUE(document.isTranslating());
    script.answerBox(platform::BoxButton::Yes);
    // Yes stops the readings, but the window stays open this time too.
    EXPECT_FALSE(application->mainFrame()->close());
    EXPECT_SHOWN(Readings, u"訳振り処理を中止しました。"_qs);
    EXPECT_TRUE(isDone(document));

    ASSERT_TRUE(run(document, AssignReadings));
    QTest::qWait(100);
    // The application goes while the engine is still busy; the test is passed if this comes to an
    // end.
    application.reset();
}

} // namespace
