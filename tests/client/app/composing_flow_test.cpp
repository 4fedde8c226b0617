// Text that an input method is still composing when the user, a script or the session goes on.
#include "platform/text/cp932.h"
#include "platform/window/command_ids.h"
#include "platform/window/composed_text.h"
#include "tests/client/app/editor_fixture.h"

#include <QInputMethodEvent>

using namespace model;
using platform::BoxButton;

namespace {

// Puts text into a pane as an input method does before the user confirms it, and checks when that
// text reaches the document. Saving, closing and ending the session must take it over, while a
// timed backup must not disturb it. openAndCompose() prepares this state, and translationIn()
// opens the file again to see what was really written. The constant is the same text in code page
// 932, as the model returns it.
const std::string composed = platform::toCp932(u"日本").text;

class ComposingFlowTest : public EditorTest
{
protected:
    CqvDeskDoc& openAndCompose(const char* name)
    {
        CqvDeskDoc& document = openText(name, "One sentence.");
        compose(document);
        return document;
    }
    static void compose(CqvDeskDoc& document)
    {
        document.frame()->mainFrame().activateWindow();
        // The event below goes to the widget with the focus, so the pane must have it first.
        document.frame()->view()->setFocus();
        document.GetEdit()->MoveCaret({atSentence(1), 0, Side::Target});
        QApplication::processEvents();
        QWidget* pane = QApplication::focusWidget();
        ASSERT_TRUE(pane && document.frame()->isAncestorOf(pane));
        // Has text in preparation but none to commit, so the pane shows it while the model stays
        // empty.
        QInputMethodEvent event(u"日本"_qs, {});
        QApplication::sendEvent(pane, &event);
        ASSERT_TRUE(platform::isComposingText(document.frame()));
        ASSERT_EQ(text(document).GetText(atSentence(1), Side::Target), "");
    }
    std::string translationIn(const Path& file)
    {
        CqvDeskDoc* document = open(file);
        return std::string(document ? text(*document).GetText(atSentence(1), Side::Target) : "not opened");
    }
};

TEST_F(ComposingFlowTest, SavingClosingAndEndingKeepIt)
{
    const struct
    {
        const char* name;
        std::function<void(CqvDeskDoc&)> end;
    } ends[] = {
        {"save",
         [](CqvDeskDoc& document) {
             // Nothing else has changed in the document, so the unconfirmed text alone must make
             // saving possible.
             EXPECT_TRUE(*document.frame()->view()->commandState(CommandId::Save).enabled);
             EXPECT_TRUE(run(document, CommandId::Save));
         }},
        {"close",
         [this](CqvDeskDoc& document) {
             script.answerBox(BoxButton::Yes);
             document.frame()->close();
         }},
        {"script", [](CqvDeskDoc& document) { EXPECT_TRUE(document.saveAs(document.path())); }},
    };
    for (const auto& [name, end] : ends) {
        CqvDeskDoc& document = openAndCompose((name + std::string(".txt")).c_str());
        const Path file = document.path();
        // Null once the window is gone; after a mere save the loop still has to close it.
        const QPointer<CqvDeskChildFrame> window = document.frame();
        end(document);
        if (window)
            window->close();
        QTest::qWait(0);
        EXPECT_EQ(translationIn(file), composed) << name;
    }
    (void)openAndCompose("end.txt");
    application->leaveBackups();
    // For the question that the next start asks about the backups.
    script.answerBox(BoxButton::Yes);
    start();
    QTest::qWait(0);
    ASSERT_TRUE(application->documents().front()->GetEdit());
    EXPECT_EQ(text(*application->documents().front()).GetText(atSentence(1), Side::Target), composed);
}

TEST_F(ComposingFlowTest, ATimedBackupLeavesItAlone)
{
    CqvDeskDoc& document = openAndCompose("a.txt");
    document.SetupBackup();
    QTest::qWait(50);
    // Taking the text over would end the composing while the user is still typing.
    EXPECT_TRUE(platform::isComposingText(document.frame()));
    EXPECT_EQ(text(document).GetText(atSentence(1), Side::Target), "");
}

TEST_F(ComposingFlowTest, ANewWindowInWhichItStandsIsNotUnused)
{
    auto& fresh = static_cast<CqvDeskDoc&>(*application->OpenNewDocument(DirectionEJ));
    compose(fresh);
    // Opening a file might take the place of an untouched new window, so composed text has to
    // count as use.
    ASSERT_TRUE(open(write("b.txt", "Another sentence.")));
    EXPECT_EQ(text(fresh).GetText(atSentence(1), Side::Target), composed);
}

} // namespace
