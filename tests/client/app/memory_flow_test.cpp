// A translator's way with the memory in the whole editor, with the shipped module.
#include "client/frames/memory_commands.h"
#include "outside/kelpra/message_ids.h"
#include "platform/text/cp932.h"
#include "platform/window/command_ids.h"
#include "tests/client/app/editor_fixture.h"

using namespace model;
using enum CommandId;

namespace {

class MemoryFlowTest : public EditorTest
{
protected:
    static std::u16string target(CqvDeskDoc& document, int sentence)
    {
        return platform::fromCp932(text(document).GetDisplayText(atSentence(sentence), Side::Target));
    }
    static void translateAs(CqvDeskDoc& document, int sentence, std::u16string_view translation)
    {
        text(document).SetText(atSentence(sentence), Side::Target, platform::toCp932(translation).text,
                               Action::New);
    }
    static void goTo(CqvDeskDoc& document, int sentence)
    {
        document.GetEdit()->MoveCaret({atSentence(sentence), 0, Side::Source});
    }
    // Runs a search command and waits for its end.
    bool search(CqvDeskDoc& document, CommandId id)
    {
        const MemoryCommands& memory = application->mainFrame()->memory();
        if (!run(document, id))
            return false;
        return QTest::qWaitFor([&] { return memory.isSearching(); }, 30'000) &&
               QTest::qWaitFor([&] { return !memory.isSearching(); }, 30'000);
    }
};

TEST_F(MemoryFlowTest, WhatIsRegisteredComesBackInTheNextDocument)
{
    CqvDeskDoc& first = openText("a.txt", "Open 3 valves now. The dog waits. Close the door.");
    translateAs(first, 1, u"今すぐ 3 個の弁を開く。");
    translateAs(first, 2, u"犬は待っている。");
    script.answerDialog(797, [](platform::Dialog&) { return true; });
    ASSERT_TRUE(run(first, RegisterSentencesInBatch));
    ASSERT_FALSE(script.boxes.empty());
    EXPECT_EQ(script.boxes.back().text.toStdU16String(),
              CmsgApi::LoadString(MessageId::RegistrationSummary, {3, 2, 0, 0, 1, 0}));

    // A run takes what the memory knows, and the engine does the rest.
    CqvDeskDoc& second = openText("b.txt", "The dog waits. She reads a book. Open 5 valves now.");
    ASSERT_TRUE(run(second, TranslateAll));
    ASSERT_TRUE(isDone(second));
    EXPECT_EQ(target(second, 1), u"犬は待っている。");
    EXPECT_EQ(text(second).GetSentFlags(atSentence(1)) & SentenceFlag::OriginMask, 0x200);
    EXPECT_NE(target(second, 2), u"");

    // One key sends the sentence, the next searches, the third takes the translation over.
    goTo(second, 3);
    ASSERT_TRUE(run(second, SendSentenceToMemory));
    QApplication::processEvents();
    ASSERT_TRUE(search(second, SearchMemorySimilar));
    ASSERT_TRUE(run(second, AdoptMemoryPair));
    EXPECT_EQ(target(second, 3), u"今すぐ 5 個の弁を開く。");
}

} // namespace
