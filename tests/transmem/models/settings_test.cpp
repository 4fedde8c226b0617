/*
 * Checks what the module reads and writes as settings: values under a key made of company and
 * product, the path of the memory that receives entries, and the installation's settings file. The
 * tests write through TmSetting or into the file, then read back through the functions that use
 * it. Styles and font are global to the process, so the test that changes them puts them back.
 */
#include "models_fixture.h"

#include "transmem/models/settings_file.h"

using namespace mavo;

namespace {

using Settings = ModelsTest;

TEST_F(Settings, FollowTheNamesThatTheEditorSets)
{
    TmSetting& setting = TmSetting::GetInstance();
    EXPECT_EQ(setting.GetRegistryKeyPath(), "Software\\Maker\\" + Path(product).string() + "\\TRANSMEM");
    setting.WriteRegistryDword("TMRATE", 80);
    setting.WriteRegistryString("USERNAME", u"山田");
    // Names of values ignore case. A value of the other type counts as missing and yields the
    // default.
    EXPECT_EQ(setting.ReadRegistryDword("tmrate", 70), 80u);
    EXPECT_EQ(setting.ReadRegistryString("TMRATE", u"none"), u"none");
    EXPECT_EQ(setting.ReadRegistryDword("USERNAME", 5), 5u);
    // A new product means a new key, so TMRATE falls back to 70. The empty folders, like the empty
    // company name, leave the old ones in force.
    setting.SetNames(u"", u"Other", u"", "", "");
    EXPECT_EQ(setting.GetRegistryKeyPath(), "Software\\Maker\\Other\\TRANSMEM");
    EXPECT_EQ(setting.ReadRegistryDword("TMRATE", 70), 70u);
    EXPECT_EQ(setting.GetUserTmMemoryFileName(), userMemory());
    EXPECT_EQ(setting.GetCompanyName(), u"Maker") << "an empty name keeps the old one";
    EXPECT_EQ(setting.GetProductName(), u"Other");
}

TEST_F(Settings, KnowTheMemoryThatReceivesEntries)
{
    EXPECT_TRUE(IsEntryTmMemoryFileName(userMemory()));
    // The extra dot in the name would break the match if the path were cut at the wrong one. Case
    // is ignored in the comparison.
    WriteEntryTmMemoryFileName("/tm/project.v2.ty3");
    EXPECT_TRUE(IsEntryTmMemoryFileName("/TM/Project.v2.ty3"));
    EXPECT_FALSE(IsEntryTmMemoryFileName(userMemory()));
    TmSetting::GetInstance().WriteRegistryPath("DBFILE", userMemory());
    EXPECT_TRUE(IsEntryTmMemoryFileName(userMemory())) << "stored with its extension";
    // A stored empty text is not the same as no value: with none the user's memory receives the
    // entries, with an empty one no memory does, not even the empty path.
    TmSetting::GetInstance().WriteRegistryString("DBFILE", u"");
    EXPECT_FALSE(IsEntryTmMemoryFileName(userMemory()));
    EXPECT_FALSE(IsEntryTmMemoryFileName(""));
}

TEST_F(Settings, ReadTheInstallationsFile)
{
    // The numbers have a gap: 02 is missing, so reading stops after 01 and third is not listed.
    std::ofstream(application.settingsFile) << "[TRANSMEM]\r\nDBFILE01=first\r\nDBFILE03=third\r\nSRAK="
                                               "8\r\nSRCN=x\r\nSRFN=MS Gothic\r\nSRFS=9\r\n";
    const auto system = [&](const char* name) { return folder.path() / "Common/Dic" / name; };
    EXPECT_THAT(TmSetting::GetInstance().GetSystemTmMemoryFileNames(),
                testing::ElementsAre(system("first.ty3")));
    const auto oldStyles = HighlightStyles();
    const ResultFont oldFont = GetResultFont();
    ReadSettingsIniStyles();
    EXPECT_EQ(HighlightStyles()[0].style, 8);
    EXPECT_EQ(HighlightStyles()[0].colour, oldStyles[0].colour);
    ReadSettingsIniFont();
    EXPECT_EQ(GetResultFont().face, "MS Gothic");
    EXPECT_EQ(GetResultFont().points, 9);
    std::filesystem::remove(application.settingsFile);
    HighlightStyles() = oldStyles;
    GetResultFont() = oldFont;

    application.isRukEdition = true;
    EXPECT_THAT(TmSetting::GetInstance().GetSystemTmMemoryFileNames(),
                testing::ElementsAre(system("rukdb.ty3")));
    // The first flag is still set, so this also shows that isZubEdition takes precedence.
    application.isZubEdition = true;
    EXPECT_THAT(TmSetting::GetInstance().GetSystemTmMemoryFileNames(),
                testing::ElementsAre(system("zubdb.ty3")));
}

TEST(QueryPrefix, IsOnlyADollarBeforeALetter)
{
    EXPECT_EQ(StripQueryPrefix("$abc"), "abc");
    // A digit, the end of the text or a byte above 127 after the dollar leaves the text whole.
    for (const char* const kept : {"$1ab", "$", "$\x82\xa0", "abc", ""})
        EXPECT_EQ(StripQueryPrefix(kept), kept);
}

} // namespace
