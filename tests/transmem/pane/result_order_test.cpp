/*
 * Checks the order in which PaneSearch lists its hits, using a real memory in a temporary folder.
 * SetUp stores three pairs with the same source sentence, so their hits are equally good and only
 * the user's sort choice can tell them apart. The function found stores that choice, runs a search
 * and returns the translations in the order of the hits.
 */
#include "platform/text/cp932.h"
#include "transmem/application/trans_mem_app.h"
#include "transmem/models/memory_commands.h"
#include "transmem/models/tm_entry.h"
#include "transmem/models/tm_setting.h"
#include "transmem/pane/pane_search.h"
#include "transmem/pane/registration.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

class ResultOrder : public testing::Test
{
protected:
    void SetUp() override
    {
        // The order of these steps matters: the names and folders come before whatever is loaded
        // with them, and pairs can be added only once the memories are loaded.
        mavo::TmSetting::GetInstance().SetNames(u"Maker", u"Order", u"無題", folder.path(), folder.path());
        CTransMemApp& application = CTransMemApp::GetInstance();
        application.LoadSettings();
        mavo::LoadSadrelCommand().Execute();
        mavo::LoadTmMemoriesCommand(std::make_shared<mavo::TmMemorySettings>()).Execute();
        add("a", "ann", "one", 10);
        // The B is written as \x42 because a plain B after \xB6 would be read as one more digit of
        // that escape.
        add("b", "\x95\xB6\x42ob", "two", 30); // 文Bob
        add("c", "Ann", "two", 20);
    }
    void TearDown() override
    {
        // Both are shared instances, so they are released here for the next test to start with new
        // ones.
        mavo::App::ReleaseInstance();
        CTransMemApp::ReleaseInstance();
    }

    static void add(const char* translation, const char* creator, const char* document, int date)
    {
        TmRegistration pair =
            MakeRegistration("Same sentence.", translation, true, mavo::TmLanguage::English);
        pair.creator = creator;
        pair.document = document;
        pair.date = date;
        ASSERT_TRUE(RegisterSentencePair(mavo::App::GetInstance().GetEntryTmMemory(), pair));
    }

    static std::vector<std::string> found(int sortBy, const char* creator = "", const char* document = "",
                                          const char* query = "Same sentence.")
    {
        // Stored before the search is made, so that it runs with this choice.
        mavo::TmSetting::GetInstance().WriteRegistryDword("TMDSPSORT", std::uint32_t(sortBy));
        TmPaneSettings& settings = CTransMemApp::GetInstance().settings;
        settings.sortUserName = creator;
        settings.sortDocumentName = document;
        PaneSearch search({.query = query, .language = mavo::TmLanguage::English});
        search.Run();
        std::vector<std::string> texts;
        for (int i = 0; i < search.Count(); ++i)
            texts.push_back(platform::toUtf8(search.results->At(std::size_t(i))->GetText(search.target)));
        return texts;
    }

    const platform::TemporaryFolder folder;
};

TEST_F(ResultOrder, FollowsTheUsersChoiceAmongEqualHits)
{
    // Choice 0 puts the newest first: the dates 30, 20 and 10 give b, c, a.
    EXPECT_THAT(found(0), ElementsAre("b", "c", "a"));
    // Choice 1 prefers a creator. With no name given the order is left open, and only the number
    // of hits is checked.
    const std::vector<std::string> asFound = found(1);
    ASSERT_EQ(asFound.size(), 3u);
    // Creators are compared without regard to case, even after a two-byte character. ANN therefore
    // matches both ann and Ann, which leaves b at the end.
    EXPECT_EQ(found(1, "\x95\xB6\x42OB").front(), "b");
    EXPECT_EQ(found(1, "ANN").back(), "b");
    // Choice 2 prefers a document, so a comes first although it is the oldest.
    EXPECT_EQ(found(2, "", "one").front(), "a");
}

// The engine makes "5 apples." from an older pair with another number.
TEST_F(ResultOrder, WhatIsStoredComesBeforeWhatIsMade)
{
    const auto store = [](const char* source, const char* translation, int date) {
        TmRegistration pair = MakeRegistration(
            source, platform::toCp932(platform::fromUtf8(translation)).text, true, mavo::TmLanguage::English);
        pair.date = date;
        ASSERT_TRUE(RegisterSentencePair(mavo::App::GetInstance().GetEntryTmMemory(), pair));
    };
    // The pair that fits exactly has the older date, so sorting by date alone would put it second.
    store("Take 5 apples today.", "今日は、りんごを5個取ってください。", 10);
    store("Take 7 apples today.", "今日7個のりんご。", 20);
    const std::vector<std::string> texts = found(0, "", "", "Take 5 apples today.");
    ASSERT_GE(texts.size(), 2u);
    EXPECT_EQ(texts[0], "今日は、りんごを5個取ってください。");
    EXPECT_EQ(texts[1], "今日5個のりんご。");
}

TEST_F(ResultOrder, NothingIsFoundAfterAStop)
{
    PaneSearch search({.query = "Same sentence.", .language = mavo::TmLanguage::English});
    // A stop that comes before Run must hold; Run may not clear it.
    search.Stop();
    search.Run();
    EXPECT_TRUE(search.IsStopped());
    EXPECT_EQ(search.Count(), 0);
}
