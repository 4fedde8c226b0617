// The shipped translation server takes a document's dictionaries, and what it refuses is repaired.
#include "documents_fixture.h"

#include "outside/dictionary/dictionary_file.h"
#include "places.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::SizeIs;

namespace {

// Connect() needs a client, but these tests work with what Request() returns directly, so posted
// commands are dropped.
class Client : public MorvaneClient
{
public:
    void postEngineCommand(int) override {}
};

class RealEngine : public DocumentsTest
{
protected:
    RealEngine()
    {
        startProgram();
        const std::vector<DengineSet> servers = {{DirectionEJ, "", "ej\\bin\\rukej11M.exe"},
                                                 {DirectionJE, "", "je\\bin\\rukje11M.exe"}};
        // EXPECT rather than ASSERT, because a fatal assertion returns from the function and
        // cannot be used in a constructor.
        EXPECT_TRUE(manage.Init(EDITOR_STAGE, 20000, false, servers));
        engine = manage.Connect(DirectionEJ, &client, 0, true);
        settings = documents->create(DirectionEJ, nullptr);
    }
    // The entry translates an invented word into the dictionary's own name, so a translated
    // sentence tells which dictionary was used: with "kept", frobnicator comes out as "kept". The
    // returned path lacks the extension, as entry() expects.
    Path makeDictionary(const char* name)
    {
        const Path path = app->GetUserSubPath(DirectionEJ) / name;
        const auto file = dictionary::DictionaryFile::create(path.string() + ".udc", name, true);
        EXPECT_TRUE(file && file->put(dictionary::Entry{.headword = "frobnicator", .translation = name}));
        return path;
    }
    // Translates one sentence between Lock and UnLock. The checks are not fatal, so UnLock is
    // requested even when the translation fails and the next call is not left with a locked
    // engine.
    std::string translate(const std::string& source)
    {
        CMorvaneParam parameter;
        parameter.SetTranslateOriginalText(0, source);
        EXPECT_TRUE(engine->Request(EngineRequest::Lock));
        EXPECT_TRUE(engine->Request(EngineRequest::Translate, &parameter)) << engine->GetResultCode();
        EXPECT_TRUE(engine->Request(EngineRequest::UnLock));
        return platform::toUtf8(platform::fromCp932(parameter.GetTranslateText()));
    }

    // Members are destroyed from the bottom up: the settings go first, then the manager behind the
    // engine pointer, and the client last, as the connection was given its address.
    Client client;
    CMorvaneManage manage;
    CMorvaneBase* engine = nullptr;
    std::unique_ptr<CdataDocParam> settings;
};

TEST_F(RealEngine, ANewUserTranslatesAndHasADictionary)
{
    settings->ApplyToEngine(engine);
    // The streamed part is evaluated only when the check fails, and then there is at least one
    // message, so the index is valid.
    EXPECT_THAT(messages.shown(), SizeIs(0)) << platform::toUtf8(messages.shown()[0].text);
    // A new user starts without a dictionary of their own; applying the settings creates it and
    // puts it before the basic one.
    EXPECT_THAT(paths(settings->dictionaries.active), ElementsAre("rukuser", ""));
    EXPECT_TRUE(std::filesystem::exists(app->GetUserSubPath(DirectionEJ) / "rukuser.udc"));
    EXPECT_TRUE(std::filesystem::exists(settings->dictionaries.learningPath.string() + ".ldc"));
    EXPECT_THAT(translate("The cat sleeps."), HasSubstr("猫"));
}

TEST_F(RealEngine, AMissingDictionaryIsRepairedAndTheOthersAreUsed)
{
    const Path kept = makeDictionary("kept"), lost = makeDictionary("lost");
    // Both dictionaries hold the same word. The first in the list wins, so "lost" is expected
    // until its file disappears.
    use(*settings, {entry(lost, DictionaryKind::Technical), entry(kept, DictionaryKind::UserWritable)});
    ASSERT_TRUE(settings->SetupDictionaries(engine, false, false));
    EXPECT_THAT(translate("The frobnicator sleeps."), HasSubstr("lost"));

    // The file vanishes while the settings still list it. The next setup must report it, take it
    // off the active list and still succeed with the rest, so the word now comes from "kept".
    std::filesystem::remove(lost.string() + ".udc");
    ASSERT_TRUE(settings->SetupDictionaries(engine, false, false));
    ASSERT_THAT(messages.shown(), SizeIs(1));
    EXPECT_THAT(platform::toUtf8(messages.shown()[0].text), HasSubstr("が開けません。"));
    EXPECT_THAT(paths(settings->dictionaries.active), ElementsAre("kept", ""));
    EXPECT_THAT(translate("The frobnicator sleeps."), HasSubstr("kept"));
}

TEST_F(RealEngine, AWriteProtectedDictionaryIsOnlyRead)
{
    const Path user = makeDictionary("user");
    use(*settings, {entry(user, DictionaryKind::UserWritable)});
    // By default permissions() replaces all the bits, so this takes away every right except
    // reading by the owner.
    std::filesystem::permissions(user.string() + ".udc", std::filesystem::perms::owner_read);
    ASSERT_TRUE(settings->SetupDictionaries(engine, false, false));
    // The dictionary no longer counts as one that can be written, but it stays active and its
    // words are still found.
    EXPECT_FALSE(settings->dictionaries.active.IsWriteUserDic());
    EXPECT_THAT(platform::toUtf8(messages.shown().at(0).text), HasSubstr("が読み取り専用です。"));
    EXPECT_THAT(translate("The frobnicator sleeps."), HasSubstr("user"));
}

} // namespace
