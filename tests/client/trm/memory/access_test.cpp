/*
 * Checks the loading, start and use of the memory module through CtrmAccessManage, against a fake
 * library whose record the test can reach. Hooks in that record run inside the module's calls, in
 * the calling thread, and so hold a start or a search open while the test looks at the state in
 * between. What the module was told is then read from the same record.
 */
#include "tests/client/trm/memory/memory_fixture.h"

#include "outside/kelpra/message_ids.h"
#include "outside/morvane/morvane.h"
#include "platform/window/gui_calls.h"

#include <qtestsupport_core.h>

#include <thread>

using testing::Contains;
using testing::ElementsAre;

namespace {

// Values for settings->memoryStart, counted from 0, so their order matters.
enum { InThread, AtOnce, WhenUsed };

TEST_F(MemoryTest, OnlyACompleteModuleIsLoaded)
{
    EXPECT_FALSE(CtrmAccessManage::Load(*settings)); // no file
    EXPECT_TRUE(load());
    // Loading only introduces the program; "init" is absent because the start comes later.
    EXPECT_THAT(module->calls(), ElementsAre("names Mavoretix " + product, "version 2"));
}

// A suite of its own for modules built without certain functions; the suffix given to load() picks
// the library.
struct LacksAFunction : MemoryTest
{};

TEST_F(LacksAFunction, OneVersionIsEnough)
{
    EXPECT_TRUE(load("-WITHOUT_VERSION2"));
    EXPECT_THAT(module->calls(), Contains("version"));
}
TEST_F(LacksAFunction, NoVersion)
{
    EXPECT_FALSE(load("-WITHOUT_VERSION2-WITHOUT_VERSION"));
}
TEST_F(LacksAFunction, NoStop)
{
    EXPECT_FALSE(load("-WITHOUT_STOP"));
}

TEST_F(MemoryTest, BecomesReadyInAThreadThatMayNeedTheWindows)
{
    const auto memory = load();
    settings->memoryStart = InThread;
    QThread* asked = nullptr;
    // The pause keeps the start unfinished during the checks below. The call to the GUI thread
    // means that Init() must go on serving such calls while it waits, or both threads would wait
    // for each other.
    module->duringInit = [&] {
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        (void)platform::callOnGui([&] { asked = QThread::currentThread(); });
    };
    EXPECT_TRUE(memory->initAtStart());
    memory->SetActiveDocument(u"本.txt", DirectionJE);
    EXPECT_FALSE(memory->IsReady());
    EXPECT_EQ(module->kind, -1); // nothing disturbs the module meanwhile
    memory->Init();
    EXPECT_TRUE(memory->IsReady());
    EXPECT_EQ(asked, QApplication::instance()->thread());
    // The document was set before the module was ready, so it has been kept and passed on after
    // the start.
    EXPECT_EQ(module->documentName, narrow(u"本.txt"));
    EXPECT_EQ(module->kind, DirectionJE);
}

TEST_F(MemoryTest, ResultsFollowTheFontThatTheUserChooses)
{
    settings->memoryStart = AtOnce;
    const auto memory = load();
    memory->Init();
    ASSERT_TRUE(settings->memoryDisplay);
    settings->display.memoryListSize = 23;
    settings->memoryDisplay->SetFonts(settings->display.japanese, settings->display.european);
    // The fake takes over this size only when its grid is refreshed, so setting the font alone
    // would not satisfy the check.
    EXPECT_EQ(module->shownFontSize, 23);
}

TEST_F(MemoryTest, AFailedStartIsTriedAgainAndTold)
{
    const auto memory = load();
    settings->memoryStart = InThread;
    module->initResult = 0;
    // True although the start will fail: the thread's result is known only at Init().
    EXPECT_TRUE(memory->initAtStart());
    memory->Init();
    EXPECT_FALSE(memory->IsReady());
    EXPECT_EQ(messages.shown().back().number, CmsgApi::Number(MessageId::MemoryInitFailed));
    module->initResult = 1;
    memory->Init();
    EXPECT_TRUE(memory->IsReady());

    module->initResult = 0;
    settings->memoryStart = AtOnce;
    // Uses Load directly, since load() would copy the library onto an existing file, which
    // copy_file refuses.
    EXPECT_FALSE(CtrmAccessManage::Load(*settings)->initAtStart());
}

TEST_F(MemoryTest, TheFirstUseTellsOfTheWait)
{
    const auto memory = load();
    settings->memoryStart = WhenUsed;
    EXPECT_TRUE(memory->initAtStart());
    EXPECT_FALSE(memory->IsReady());
    memory->Init();
    memory->Init();
    std::vector<int> numbers;
    for (const Message& message : messages.shown())
        numbers.push_back(message.number);
    // Two calls of Init() but one pair of messages: the second finds the memory ready.
    EXPECT_THAT(numbers, ElementsAre(CmsgApi::Number(MessageId::MemoryBeingPrepared),
                                     CmsgApi::Number(MessageId::MemoryPrepared)));
}

TEST_F(MemoryTest, ASearchLeavesTheWindowsAliveAndCanBeStopped)
{
    const auto memory = load();
    memory->Init();
    memory->SetActiveDocument(u"a", DirectionEJ);
    // Empties the list, so that the last check sees only the calls made from here on.
    module->calls();
    std::atomic<bool> wasInGui = false;
    // Keeps the search running until it is stopped, and needs the GUI thread in each round, so a
    // blocked window would show up at once.
    module->duringSearch = [&] {
        while (!module->stopped)
            wasInGui = platform::callOnGui([] {});
    };
    memory->SearchFuzzy();
    EXPECT_TRUE(memory->sentences()->isBusy());
    memory->SetActiveDocument(u"b", DirectionJE);
    EXPECT_EQ(module->kind, DirectionEJ); // the search goes on in its languages
    EXPECT_TRUE(QTest::qWaitFor([&] { return wasInGui.load(); }));
    memory->endWork();
    EXPECT_FALSE(memory->sentences()->isBusy());
    // The languages of the new document, held back during the search, arrive once it is over.
    EXPECT_EQ(module->kind, DirectionJE);
    EXPECT_THAT(module->calls(), ElementsAre("search"));
}

class SilentEngine : public CMorvaneBase
{
public:
    explicit SilentEngine(int direction) : direction(direction) {}
    bool Request(EngineRequest, CMorvaneParam*) override { return false; }
    int GetResultCode() const override { return 0; }
    int GetEngineType() const override { return direction; }

private:
    const int direction;
};

TEST_F(MemoryTest, ARunInAnotherWindowSearchesInItsOwnLanguages)
{
    const auto memory = load();
    memory->Init();
    memory->SetActiveDocument(u"a", DirectionJE);
    SilentEngine engine(DirectionEJ);
    module->translations["3 cats"] = narrow(u"3 匹の猫");
    module->translationType = TmTranslationType::AutoPattern;
    // The first number is how many phrases follow, each with three numbers; here one phrase of
    // zeros.
    module->phrases = {1, 0, 0, 0};
    const auto hit = memory->sentences()->TMSrch2(engine, "3 cats", 0x1000);
    ASSERT_TRUE(hit);
    EXPECT_EQ(hit->translation, narrow(u"3 匹の猫"));
    EXPECT_EQ(hit->match, MemoryMatch::AutomaticPattern);
    EXPECT_EQ(hit->phrases, (EnginePhrases{{0, 0, 0}}));
    EXPECT_EQ(module->kindOfSearch, DirectionEJ);
    // The search ran in the engine's languages, and afterwards those of the active document are
    // back.
    EXPECT_EQ(module->kind, DirectionJE);

    module->phrases = {1000, 0, 0, 0}; // more than there can be
    EXPECT_EQ(memory->sentences()->TMSrch2(engine, "3 cats", 0x1000)->phrases.size(), 33u);
    EXPECT_FALSE(memory->sentences()->TMSrch2(engine, "4 cats", 0x1000));
}

TEST_F(MemoryTest, TheUserTakesOverWhatThePaneHas)
{
    const auto memory = load();
    memory->Init();
    EXPECT_FALSE(memory->adoptPair());
    const std::string longText(10'000, 'x');
    memory->TMSetSentencePair({"a", longText}, true);
    EXPECT_EQ(memory->adoptPair()->translation, longText);
    // The module refuses a text that does not fit the buffer, so 10,000 bytes must come whole and
    // 100,000 give no pair.
    module->translation.assign(100'000, 'x');
    EXPECT_FALSE(memory->adoptPair()); // rather than half of it
}

} // namespace
