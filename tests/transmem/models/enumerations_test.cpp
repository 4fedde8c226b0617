/*
 * Tests the conversions between the program's enumerations and the numbers of the engine, together
 * with display texts and file extensions. The tests call free functions and static methods with
 * known values and with values outside the tables. What an unknown value becomes differs from one
 * conversion to the next, so each fallback is pinned down here. They need no fixture and no order.
 */
#include "transmem/models/entry_kinds.h"
#include "transmem/models/exchange_kinds.h"
#include "transmem/models/languages.h"
#include "transmem/models/memory_kinds.h"
#include "transmem/models/search_kinds.h"

#include "engine/include/engine_api.h"

#include <gmock/gmock.h>

using namespace mavo;
using testing::ElementsAre;

namespace {

TEST(Enumerations, LanguagesHaveTheNumbersOfTheEngine)
{
    // The search language goes out as 0, but 0 does not lead back to it: it is read as no
    // language.
    EXPECT_EQ(TmLanguageUtil::ToPrimaryLanguageId(TmLanguage::SearchLanguage), 0);
    EXPECT_EQ(TmLanguageUtil::FromPrimaryLanguageId(0), TmLanguage::None);
    EXPECT_EQ(TmLanguageUtil::ToPrimaryLanguageId(TmLanguage::TraditionalChinese), 0x7C04);
    EXPECT_EQ(TmLanguageUtil::FromPrimaryLanguageId(77), TmLanguage::None);
    // Goes by number from the first to the last language, so every value in between must exist and
    // survive the way to the engine and back.
    for (std::int32_t i = TmLanguage::English; i <= TmLanguage::PatternLanguage; ++i)
        EXPECT_EQ(TmLanguageUtil::FromPrimaryLanguageId(TmLanguageUtil::ToPrimaryLanguageId(i)), i);
}

TEST(Enumerations, OnlyTheRegistrationMemoryIsToldFromOtherUserMemories)
{
    // The flag matters to user memories alone; a learning memory stays one although the flag is
    // true.
    EXPECT_EQ(ToTmMemoryPermission(mvtm::UserMemory, true), TmMemoryPermission::Registration);
    EXPECT_EQ(ToTmMemoryPermission(mvtm::UserMemory, false), TmMemoryPermission::User);
    EXPECT_EQ(ToTmMemoryPermission(mvtm::LearningMemory, true), TmMemoryPermission::Learning);
    EXPECT_EQ(ToTmMemoryPermission(3, true), TmMemoryPermission::Unknown);
    // The engine gets the same code for the registration memory as for a user memory, so the
    // difference has to be kept outside it.
    EXPECT_EQ(ToEnginePermissionCode(TmMemoryPermission::Registration), mvtm::UserMemory);
    EXPECT_EQ(ToEnginePermissionCode(TmMemoryPermission::Unknown), -1);
}

TEST(Enumerations, SearchTypesAreBitsOfTheEngine)
{
    // An unknown type such as 99 adds no bit and does not spoil the others.
    EXPECT_EQ(ToEngineSearchMethods({TmSearchType::Exact, TmSearchType::Fuzzy, 99}), 0x100100u);
    EXPECT_THAT(ToSearchTypes(0x100100), ElementsAre(TmSearchType::Exact, TmSearchType::Fuzzy));
    EXPECT_EQ(ToSearchTypes(mvtm::AllMethods).size(), 11u);
    EXPECT_EQ(ToEngineSearchOptions({TmSearchOption::IgnoreSpaces, TmSearchOption::PaneSearch}), 0x20002u);
}

TEST(Enumerations, PatternCodesBecomeResultsWithTexts)
{
    // The results do not run in step with the codes: -5011 becomes 2 and -5010 becomes 11. They
    // cannot be had by subtraction, and a code that is not about patterns gives 0.
    EXPECT_EQ(ToTmAnalyzePatternTagResult(-5011), 2);
    EXPECT_EQ(ToTmAnalyzePatternTagResult(-5010), 11);
    EXPECT_EQ(ToTmAnalyzePatternTagResult(-5016), 16);
    EXPECT_EQ(ToTmAnalyzePatternTagResult(-1), 0);
    // The text is looked up by the converted result, not by the code of the engine.
    EXPECT_EQ(GetAnalyzePatternTagResultText(5), u"文型タグの中に文型タグを書くことはできません。");
    EXPECT_EQ(GetAnalyzePatternTagResultText(-1), u"未知のエラーです。");
}

TEST(Enumerations, FormatsFollowTheExtensionInAnyCase)
{
    // One extension gives a format of its own for each direction. On import txt is read as TSV,
    // while no extension at all is an unknown format for export.
    EXPECT_EQ(TmImportFileFormatFromExtension("/a/b.TMX"), TmImportFileFormat::Tmx);
    EXPECT_EQ(TmExportFileFormatFromExtension("/a/b.TMX"), TmExportFileFormat::Tmx11);
    EXPECT_EQ(TmImportFileFormatFromExtension("a.tl3"), TmImportFileFormat::Ty3);
    EXPECT_EQ(TmImportFileFormatFromExtension("a.txt"), TmImportFileFormat::Tsv);
    EXPECT_EQ(TmExportFileFormatFromExtension(""), TmExportFileFormat::Unknown);
    EXPECT_EQ(ToEngineImportFormat(TmImportFileFormat::Tsv), mvtm::FormatTsv);
    EXPECT_EQ(ToEngineExportFormat(TmExportFileFormat::Ty3), 0);
    // Several flags are joined into one number, here 0x40 and 0x01.
    EXPECT_EQ(ToEngineExportFlags({5, 1}), 0x41);
    EXPECT_EQ(ToEngineCharacterSetName(TmCharacterSet::ShiftJis), u"Shift_JIS");
}

TEST(Enumerations, EntriesAreWrittenWithTheCodesOfTheEngine)
{
    // Automatic is written as a human translation, so it comes back as Human and the choice itself
    // is not stored.
    EXPECT_EQ(ToEngineInfo(TmTranslation::Automatic), mvtm::HumanTranslation);
    EXPECT_EQ(ToTmTranslation(mvtm::HumanTranslation), TmTranslation::Human);
    EXPECT_EQ(ToEngineSegmentType(3), mvtm::Sentence);
    EXPECT_EQ(ToEngineSegmentPosition(4), mvtm::AnyPosition);
    // 20 still has a code in the engine; 24 has none and becomes 0.
    EXPECT_EQ(ToEnginePartOfSpeech(20), 4014);
    EXPECT_EQ(ToEnginePartOfSpeech(24), 0);
}

TEST(Enumerations, ClausesHaveNamesOfTheirOwn)
{
    // The loop looks up every phrase value among the clause names, so the tables must be of equal
    // size first.
    ASSERT_EQ(TmClauseNames().size(), TmPhraseNames().size());
    for (const auto& [value, phrase] : TmPhraseNames()) {
        const std::u16string clause(DisplayName(TmClauseNames(), value));
        // These two values are no parts of speech, so both tables name them alike; every other
        // name must differ.
        const bool isShared = value == TmPartOfSpeech::Automatic || value == TmPartOfSpeech::LastValue;
        EXPECT_EQ(clause == phrase, isShared) << value.Value();
    }
    EXPECT_EQ(DisplayName(TmClauseNames(), TmPartOfSpeech(7)), u"副詞節 (文頭)");
}

TEST(Enumerations, UnknownStoredValuesBecomeTheFirst)
{
    EXPECT_EQ(ToTmSearchResultSortBy(5), TmSearchResultSortBy::Newest);
    EXPECT_EQ(ToTmSearchResultSortBy(2), TmSearchResultSortBy::DocumentName);
    // 5 is still kept as it is, and 6 already falls back to the first value.
    EXPECT_EQ(ToTmMemoryDialogResult(6), TmMemoryDialogResult::Nothing);
    EXPECT_EQ(ToTmMemoryDialogResult(5), 5);
}

} // namespace
