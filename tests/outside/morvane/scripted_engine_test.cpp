/*
 * Checks that the scripted engine behaves like a server towards its client. A translation is
 * requested with a command number, held back until answerNow, announced through postEngineCommand
 * and then fetched with TranslateResult.
 */
#include "outside/morvane/scripted_engine.h"

#include <gmock/gmock.h>

namespace {

struct Window : MorvaneClient
{
    std::vector<int> commands;
    void postEngineCommand(int command) override { commands.push_back(command); }
};

TEST(ScriptedEngine, TranslatesLikeAServer)
{
    Window window;
    ScriptedEngine engine(DirectionEJ, &window);
    engine.translates("one", "ichi");
    engine.holdAnswers = true;

    CMorvaneParam request;
    request.SetTranslateOriginalText(0, "one");
    request.SetTranslateCmdID(36042);
    ASSERT_TRUE(engine.Request(EngineRequest::Translate, &request));
    EXPECT_TRUE(window.commands.empty());
    engine.answerNow();
    // Nothing is waiting any more, so the second call posts no second command.
    engine.answerNow();
    EXPECT_THAT(window.commands, testing::ElementsAre(36042));

    CMorvaneParam result;
    ASSERT_TRUE(engine.Request(EngineRequest::TranslateResult, &result));
    EXPECT_EQ(result.GetTranslateText(), "ichi");

    // A prepared result counts for one request: the first fails with -4021, the next succeeds.
    engine.prepare(EngineRequest::Dictionaries, EngineResult::RefusedDictionary - 1);
    EXPECT_FALSE(engine.Request(EngineRequest::Dictionaries, &request));
    EXPECT_EQ(engine.GetResultCode(), -4021);
    EXPECT_TRUE(engine.Request(EngineRequest::Dictionaries, &request));
}

} // namespace
