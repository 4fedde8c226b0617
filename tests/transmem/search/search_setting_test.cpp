/*
 * Checks how stored settings and the application's options become the values, search types and
 * options of a search. The first test uses the shared TmSetting instance and depends on its order:
 * the defaults must be read before anything is written. The others build their options in place
 * and compare whole lists, order included.
 */
#include "transmem/search/search_setting.h"

#include "transmem/models/tm_setting.h"

#include <gmock/gmock.h>

using namespace mavo;
using testing::ElementsAre;

TEST(SearchSetting, ValuesComeFromTheSettings)
{
    TmSetting& stored = TmSetting::GetInstance();
    TmSearchSetting missing;
    EXPECT_EQ(missing.GetRate(), 70);
    EXPECT_EQ(missing.GetItems(), 100);
    EXPECT_EQ(missing.GetSortBy(), TmSearchResultSortBy::DocumentName);

    stored.WriteRegistryDword("TMRATE", 85);
    stored.WriteRegistryDword("TMDSPSORT", 5);
    EXPECT_EQ(missing.GetRate(), 70) << "read once";
    TmSearchSetting set;
    EXPECT_EQ(set.GetRate(), 85);
    EXPECT_EQ(set.GetSortBy(), TmSearchResultSortBy::Newest);

    // Back to the defaults, which Save writes over the stored 85 and 5.
    set.Reset();
    set.Save();
    EXPECT_EQ(stored.ReadRegistryDword("TMRATE", 0), 70u);
    // The 9 is the fallback for a value that is not there, so a 0 here shows that Save really
    // wrote it.
    EXPECT_EQ(stored.ReadRegistryDword("TMALT", 9), 0u);
    EXPECT_EQ(stored.ReadRegistryDword("TMSPACE", 9), 0u);
    EXPECT_EQ(stored.ReadRegistryDword("TMPAT", 9), 1u);
    EXPECT_EQ(stored.ReadRegistryDword("TMDSPSORT", 9), 2u);
}

TEST(SearchSetting, HostAndPaneChooseMethods)
{
    TmApplicationOptions application;
    // Three bits are set, and three search types come out.
    application.hostTypes = 0x203;
    EXPECT_THAT(MakeHostSearchTypes(&application, u"a"),
                ElementsAre(TmSearchType::Exact, TmSearchType::PartialExact, TmSearchType::Fuzzy));
    // An empty text or a missing application gives an empty list, not an error.
    EXPECT_THAT(MakeHostSearchTypes(&application, u""), ElementsAre());
    EXPECT_THAT(MakeInteractiveSearchTypes(nullptr, u"a"), ElementsAre());
    EXPECT_EQ(MakeInteractiveSearchTypes(&application, u"*").size(), 6u) << "no keyword search";
    application.searchKind = 4;
    // With this kind a single asterisk of either width means Wildcard, while two give Keyword.
    EXPECT_THAT(MakeInteractiveSearchTypes(&application, u"＊"), ElementsAre(TmSearchType::Wildcard));
    EXPECT_THAT(MakeInteractiveSearchTypes(&application, u"**"), ElementsAre(TmSearchType::Keyword));
}

TEST(SearchSetting, OptionsFollowTheApplication)
{
    TmApplicationOptions application;
    application.ignoresCase = application.ignoresSpaces = application.findsRecursivePattern = false;
    // With everything switched off the list holds None; it is empty only without an application.
    EXPECT_THAT(MakeHostSearchOptions(&application), ElementsAre(TmSearchOption::None));
    EXPECT_THAT(MakeInteractiveSearchOptions(&application), ElementsAre(TmSearchOption::PaneSearch));
    application.ignoresCase = application.ignoresSpaces = application.findsRecursivePattern = true;
    // Three switches yield four options, so one of them brings in two.
    EXPECT_THAT(MakeHostSearchOptions(&application),
                ElementsAre(TmSearchOption::IgnoreCase, TmSearchOption::IgnorePunctuation,
                            TmSearchOption::IgnoreSpaces, TmSearchOption::RecursivePatterns));
    EXPECT_THAT(MakeHostSearchOptions(nullptr), ElementsAre());
}
