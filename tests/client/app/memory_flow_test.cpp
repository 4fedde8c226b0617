// A translator's way with the memory in the whole editor, with the shipped module.
#include "client/frames/memory_access.h"
#include "client/frames/memory_commands.h"
#include "outside/kelpra/message_ids.h"
#include "platform/text/cp932.h"
#include "platform/window/command_ids.h"
#include "platform/window/dialog.h"
#include "platform/window/progress.h"
#include "tests/client/app/editor_fixture.h"

#include <QAbstractButton>
#include <QTimer>

using namespace model;
using enum CommandId;

namespace {

// Runs the editor's memory commands on small documents as a user would: translate, register,
// search, adopt. The helpers hide two things the commands depend on: the model keeps its text in
// code page 932, and a search goes on after its command has returned. Answers for dialogs are put
// into the script before the command that opens them, since that command does not return until its
// dialog is done.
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
        // The sentence commands take no number, so the caret is what tells them which sentence is
        // meant.
        document.GetEdit()->MoveCaret({atSentence(sentence), 0, Side::Source});
    }
    // Runs a search command and waits for its end.
    bool search(CqvDeskDoc& document, CommandId id)
    {
        const MemoryCommands& memory = application->mainFrame()->memory();
        if (!run(document, id))
            return false;
        // Two waits are needed. Waiting just for the end would succeed at once if the search had
        // not begun yet. The result is false when either takes longer than 30 seconds.
        return QTest::qWaitFor([&] { return memory.isSearching(); }, 30'000) &&
               QTest::qWaitFor([&] { return !memory.isSearching(); }, 30'000);
    }
};

TEST_F(MemoryFlowTest, WhatIsRegisteredComesBackInTheNextDocument)
{
    CqvDeskDoc& first = openText("a.txt", "Open 3 valves now. The dog waits. Close the door.");
    // The third sentence stays without a translation on purpose. The summary below therefore
    // counts 3 sentences handled, 2 registered and 1 passed over.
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
    // The mask leaves the origin bits alone, so other flags of the sentence cannot upset the
    // comparison.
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

TEST_F(MemoryFlowTest, ALongRegistrationCanBeStoppedAndAddsUp)
{
    constexpr int Sentences = 20'000, First = 11;
    CqvDeskDoc& document = openText("a.txt", "One.");
    for (int n = 2; n <= Sentences; ++n) {
        const std::string number = std::to_string(n);
        text(document).InsertSent(atLine(n - 1), {.source = "Sentence " + number, .target = "x" + number});
    }
    // The end lies one character into the last sentence, so that sentence belongs to the
    // selection. It holds 20,000 - 11 + 1 = 19,990 sentences.
    document.GetEdit()->SetSelection({atSentence(First), 0, Side::Source},
                                     {atSentence(Sentences), 1, Side::Source});
    script.answerDialog(797, [](platform::Dialog& dialog) {
        dialog.findChild<QAbstractButton*>(u"6442"_qs)->click(); // what is selected
        return true;
    });
    // The command blocks this function, so a timer has to press the stop button. It looks every 5
    // ms and does nothing until the progress dialog exists.
    QTimer user;
    QObject::connect(&user, &QTimer::timeout, [&] {
        if (auto* progress = document.frame()->findChild<platform::ProgressDialog*>())
            progress->reject();
    });
    user.start(5);
    ASSERT_TRUE(run(document, RegisterSentencesInBatch));
    ASSERT_FALSE(script.boxes.empty());
    const QString summary = script.boxes.back().text;
    std::vector<int> counts;
    // Behind the full-width colon stands a number with a unit of one character, which chopped(1)
    // removes: "：12件" gives 12. Lines without a colon are skipped.
    for (const QString& line : summary.split(u'\n'))
        if (const qsizetype colon = line.indexOf(u'：'); colon >= 0)
            counts.push_back(line.mid(colon + 1).chopped(1).trimmed().toInt());
    ASSERT_EQ(counts.size(), 6u) << summary.toStdString();
    EXPECT_GT(counts[1], 0);
    // The selected sentences have translations, so as many are registered as are handled. Those
    // not reached are in counts[5], and both together must give the 19,990 selected.
    EXPECT_EQ(counts[1], counts[0]);
    EXPECT_GT(counts[5], 0);
    EXPECT_EQ(counts[0] + counts[5], Sentences - First + 1);
}

TEST_F(MemoryFlowTest, TheFirstCommandMakesAModuleReadyThatWaitsForIt)
{
    constexpr int WhenUsed = 2;
    // The setting has to be saved before start(), which brings up the application that reads it.
    // Module and document are fetched after that.
    application->mainFrame()->services().settings.memoryStart = WhenUsed;
    application->mainFrame()->saveSettings();
    start();
    MemoryAccess& module = *application->mainFrame()->services().memory;
    CqvDeskDoc& document = openText("a.txt", "The dog waits.");
    EXPECT_FALSE(module.IsReady());
    EXPECT_TRUE(run(document, SendSentenceToMemory));
    EXPECT_TRUE(module.IsReady());
    EXPECT_TRUE(search(document, SearchMemoryExact));
}

} // namespace
