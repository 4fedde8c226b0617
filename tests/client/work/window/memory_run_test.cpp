// Translation runs in documents' windows: with a memory that is asked first, and with one engine for all.
#include "client/data/model/text_model.h"
#include "client/trm/run/translation_run.h"
#include "client/work/window/desk_view.h"
#include "client/work/window/frame_services.h"
#include "platform/text/cp932.h"
#include "platform/window/command_ids.h"
#include "tests/client/frames/fake_memory.h"
#include "tests/client/frames/frames_fixture.h"

#include <qtestsupport_core.h>

using namespace model;

namespace {

// Answers from the map hits and can be stopped in the middle of a search: meanwhile runs inside
// TMSrch2 and may lead to TMStop, after which even a known sentence gives no hit.
class KnownSentences : public TranslationMemory
{
public:
    bool busy = false;
    std::map<std::string, Hit> hits;
    std::function<void()> meanwhile;
    bool stopped = false;

    bool isBusy() const override { return busy; }
    std::optional<Hit> TMSrch2(CMorvaneBase&, const std::string& source, int) override
    {
        // A stop counts for one search; left set, it would void the next one as well.
        stopped = false;
        if (meanwhile)
            meanwhile();
        const auto found = hits.find(source);
        return stopped || found == hits.end() ? std::nullopt : std::optional(found->second);
    }
    void TMStop() override { stopped = true; }
};

class MemoryRunTest : public FramesTest
{
protected:
    explicit MemoryRunTest(CMorvaneManage::Servers servers = CMorvaneManage::Servers::Several)
    {
        // The memory is in place before the frame is opened; services and the template follow, as
        // they take *frame.
        module.known = &known;
        memory = &module;
        openFrame(servers);
        services.emplace(*frame, *app);
        templates[DirectionEJ] = std::make_unique<CqvMultiDocTemplate>(
            *frame, DirectionEJ,
            DocumentMakers{[] { return std::make_unique<FakeDocument>(); },
                           [this](CqvDeskChildFrame& child) -> std::unique_ptr<FrameView> {
                               auto view = std::make_unique<CqvDeskView>(child, *services);
                               return view->Create() ? std::move(view) : nullptr;
                           }});
        view = openView();
        view->frame().documentSettings()->mode.exact = 1;
    }
    CqvDeskView* openView()
    {
        auto* opened = static_cast<CqvDeskView*>(open(DirectionEJ).view());
        settle();
        return opened;
    }
    // Writes to the window in view and teaches that window's engine to answer "engine", so a test
    // that changes windows has to set view first.
    void add(const std::string& source)
    {
        CdataNBase& text = view->GetEdit()->model();
        const bool isNew = text.IsEmpty();
        text.InsertSent(atLine(text.GetLineCount()), {.source = source});
        if (isNew)
            text.DeleteSent(atLine(1)); // the one that a new document has
        engineOf(view->frame()).translates(source, "engine");
    }
    void translate()
    {
        // A failed ASSERT_TRUE leaves this function, not the test that called it.
        ASSERT_TRUE(view->runCommand(CommandId::TranslateAll));
        // The run needs the event loop to come to its end, and qWaitFor keeps that going until
        // then or until its time is up.
        EXPECT_TRUE(QTest::qWaitFor([this] { return !view->translationRun()->isTranslating(); }));
    }
    std::string target(int sentence) const
    {
        return view->GetEdit()->model().GetDisplayText(atSentence(sentence), Side::Target);
    }

    KnownSentences known;
    FakeMemory module;
    std::optional<FrameServices> services;
    CqvDeskView* view = nullptr;
};

TEST_F(MemoryRunTest, HitsShowWhereTheyComeFrom)
{
    const int matches[] = {MemoryMatch::Exact,          MemoryMatch::Similar,
                           MemoryMatch::Pattern,        MemoryMatch::PartialExact,
                           MemoryMatch::PartialPattern, MemoryMatch::AutomaticPattern};
    for (const int match : matches) {
        const std::string source = "Match " + std::to_string(match);
        add(source);
        known.hits[source] = {match, "memory", {{0, 0, 5}}};
    }
    add("Unknown.");
    translate();
    // Each of the six kinds of match is taken as the translation; sentence 7 has no hit and goes
    // to the engine.
    for (int sentence = 1; sentence <= 6; ++sentence)
        EXPECT_EQ(target(sentence), "memory");
    EXPECT_EQ(target(7), "engine");
    if (const char* file = std::getenv("EDITOR_PICTURE"))
        frame->grab().save(QString::fromUtf8(file));
}

TEST_F(MemoryRunTest, ASlowMemoryCanBeStoppedAndAMissingOneIsLeftOut)
{
    add("One.");
    known.hits["One."] = {MemoryMatch::Exact, "memory", {}};
    // Runs while the memory is searching: a second translation is refused, the stop is accepted,
    // and TMSrch2 then returns nothing although "One." is known. The engine does not step in
    // either, so the target stays empty.
    known.meanwhile = [this] {
        EXPECT_FALSE(view->runCommand(CommandId::Translate));
        EXPECT_TRUE(view->runCommand(CommandId::StopTranslation));
    };
    translate();
    EXPECT_EQ(target(1), "");
    known.meanwhile = {};
    // Without a memory the same sentence goes to the engine, though hits still holds it.
    module.known = nullptr;
    translate();
    EXPECT_EQ(target(1), "engine");
}

class OneServerTest : public MemoryRunTest
{
protected:
    OneServerTest() : MemoryRunTest(CMorvaneManage::Servers::One) {}
    // Looks from the back for the latest translation request, passing over requests of other
    // kinds; 0 means that there was none. The engine asked is that of view.
    int completionOfLastRequest()
    {
        const auto& seen = engineOf(view->frame()).seen;
        const auto last = std::find_if(seen.rbegin(), seen.rend(), [](const auto& each) {
            return each.request == EngineRequest::Translate;
        });
        return last == seen.rend() ? 0 : last->parameter.GetTranslateCmdID();
    }
};

TEST_F(OneServerTest, WindowsTranslateInTurnAndHearOnlyTheirOwnAnswers)
{
    CqvDeskView* const first = view;
    CqvDeskView* const second = openView();
    frame->activateSheet(first->frame());
    settle();
    add("One.");
    // Set before the run starts, so that it is still translating while the windows change below.
    engineOf(first->frame()).holdAnswers = true;
    ASSERT_TRUE(first->runCommand(CommandId::TranslateAll));
    EXPECT_EQ(completionOfLastRequest(), 36023);

    frame->activateSheet(second->frame());
    settle();
    // The change was refused: the window that translates stays the active one until its answer has
    // come.
    EXPECT_EQ(frame->GetActiveChildFrame(), &first->frame());
    EXPECT_TRUE(first->translationRun()->isTranslating());
    second->runCommand(CommandId::FirstTranslationEnd); // another window's answer
    EXPECT_TRUE(first->translationRun()->isTranslating());
    engineOf(first->frame()).answerNow();
    settle();
    EXPECT_FALSE(first->translationRun()->isTranslating());
    EXPECT_EQ(target(1), "engine");

    frame->activateSheet(second->frame());
    settle();
    ASSERT_EQ(frame->GetActiveChildFrame(), &second->frame());
    // add, translate and target work on view, so from here on they mean the second window.
    view = second;
    add("Two.");
    translate();
    EXPECT_EQ(completionOfLastRequest(), 36024);
    EXPECT_EQ(target(1), "engine");
}

TEST_F(OneServerTest, AClosedWindowLeavesItsPlaceToTheNext)
{
    CqvDeskView* fifth = nullptr;
    // The places of five windows go with the completion commands 36023 to 36027, and a sixth
    // window gets no run. Once the fifth is closed its 36027 is free and goes to the next window
    // opened.
    for (int window = 2; window <= 5; ++window)
        fifth = openView();
    CqvDeskView* const sixth = openView();
    EXPECT_EQ(sixth->translationRun(), nullptr);
    sixth->frame().close();
    fifth->frame().close();
    settle();
    view = openView();
    add("One.");
    translate();
    EXPECT_EQ(completionOfLastRequest(), 36027);
    EXPECT_EQ(target(1), "engine");
}

} // namespace
