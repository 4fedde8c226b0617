/*
 * Checks that the keywords typed into the web bar and the chosen search engine outlast the frame.
 */
#include "platform/text/cp932.h"
#include "platform/window/command_ids.h"
#include "tests/client/frames/frames_fixture.h"

#include <QLineEdit>

TEST_F(FramesTest, KeywordsOfWebSearchesAreKept)
{
    // Asked for anew each time, because openFrame() replaces the box.
    const auto box = [this] { return platform::control<QComboBox>(*frame, 6564); };
    for (const char16_t* word : {u"辞書", u"cat", u"辞書"}) {
        box()->setEditText(QString::fromUtf16(word));
        emit box()->lineEdit()->returnPressed();
    }
    // Three searches leave two entries, since the repeated word is kept once.
    EXPECT_EQ(box()->count(), 2);
    EXPECT_TRUE(frame->runCommand(commandAt(CommandId::FirstSearchEngine, 1)));
    EXPECT_TRUE(*frame->commandState(commandAt(CommandId::FirstSearchEngine, 1)).checked);
    EXPECT_TRUE(frame->close());

    openFrame();
    EXPECT_EQ(box()->count(), 2);
    EXPECT_EQ(frame->GetWebKeywordText(), platform::toCp932(u"辞書").text);
    EXPECT_TRUE(*frame->commandState(commandAt(CommandId::FirstSearchEngine, 1)).checked);
}
