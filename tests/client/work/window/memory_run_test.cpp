// Translation runs that ask the memory first, in a document's window.
#include "client/modules/data/model/text_model.h"
#include "client/modules/trm/run/translation_run.h"
#include "client/modules/work/window/desk_view.h"
#include "client/modules/work/window/frame_services.h"
#include "platform/text/cp932.h"
#include "tests/client/frames/fake_memory.h"
#include "tests/client/frames/frames_fixture.h"

#include <qtestsupport_core.h>

using namespace model;

namespace {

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
    MemoryRunTest()
    {
        module.known = &known;
        memory = &module;
        openFrame();
        services.emplace(*frame, *app);
        templates[DirectionEJ] = std::make_unique<CqvMultiDocTemplate>(
            *frame, DirectionEJ,
            DocumentMakers{[] { return std::make_unique<FakeDocument>(); },
                           [this](CqvDeskChildFrame& child) -> std::unique_ptr<FrameView> {
                               auto view = std::make_unique<CqvDeskView>(child, *services);
                               return view->Create() ? std::move(view) : nullptr;
                           }});
        view = static_cast<CqvDeskView*>(open(DirectionEJ).view());
        settle();
        view->frame().documentSettings()->mode.exact = 1;
    }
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
        ASSERT_TRUE(view->runCommand(CommandId::TranslateAll));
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
    known.meanwhile = [this] {
        EXPECT_FALSE(view->runCommand(CommandId::Translate));
        EXPECT_TRUE(view->runCommand(CommandId::StopTranslation));
    };
    translate();
    EXPECT_EQ(target(1), "");
    known.meanwhile = {};
    module.known = nullptr;
    translate();
    EXPECT_EQ(target(1), "engine");
}

} // namespace
