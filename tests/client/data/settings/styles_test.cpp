/*
 * Checks how a style name becomes a file in the user's or the installation's style folder, and how
 * the current name is kept between starts and in work files. The style list belongs to the
 * settings object, so each test on styles begins with start(), which also makes the user's folders
 * known. Setup blocks are written by BlockWriter as counted strings and read back by
 * ApplySetupBlock, and the last test checks the counted strings alone.
 */
#include "client/data/settings/counted_string.h"
#include "outside/morvane/dictionary_list.h"
#include "settings_fixture.h"

using Styles = SettingsTest;

TEST_F(Styles, NamesAndFiles)
{
    // Lies in the installation and not in the user's folder, which is why the location text below
    // is that of a system style.
    write(installation / "ej/style/Legal.ini", "");
    const auto settings = start();
    CdataStyleInfoList& styles = settings->styles;
    const Path folder = settings->GetUserStylePath(DirectionEJ);
    EXPECT_EQ(styles.GetStyleFilePath(emptyStyleName(), DirectionEJ), folder / "#default#.ini");
    EXPECT_EQ(styles.GetSystemStyleFilePath("Legal", DirectionEJ), installation / "ej/style/Legal.ini");
    EXPECT_EQ(styles.GetLocationText("Legal", DirectionEJ), u"システム");

    // Only the last extension is taken off: "my.initial.ini" becomes "my.initial". A name without
    // .ini is refused.
    EXPECT_TRUE(styles.AddFromFileName("my.initial.ini", DirectionEJ, StyleFlag::User));
    EXPECT_TRUE(styles.Find("my.initial", DirectionEJ, StyleFlag::User));
    EXPECT_FALSE(styles.AddFromFileName("plain.txt", DirectionEJ, StyleFlag::User));

    // Separators, a drive colon, "..", an empty name and a control character give an empty path,
    // so a name cannot lead out of the style folder.
    for (const std::string name : {"../x", "a\\b", "c:d", "..", "", "a\nb"})
        EXPECT_EQ(styles.GetStyleFilePath(name, DirectionEJ), Path()) << name;
    EXPECT_EQ(styles.GetStyleFilePath(narrow(u"ソ表"), DirectionEJ),
              folder / "ソ表.ini"); // second bytes like "\"

    write(folder / "Loud.INI", "");
    // A file already there is found whatever the case of its extension, but the name itself must
    // match exactly; "loud" gets a new path with the usual .ini.
    EXPECT_EQ(styles.GetStyleFilePath("Loud", DirectionEJ), folder / "Loud.INI");
    EXPECT_EQ(styles.GetStyleFilePath("loud", DirectionEJ), folder / "loud.ini") << "another style";

    write(folder / "Style.ini", "");
    write(folder / "Style2.ini", "");
    // Style and Style2 are taken, so the first free number is 3. With true as third argument a
    // number is added even to a free name, and the format decides where it goes.
    EXPECT_EQ(styles.MakeUniqueName("Style", DirectionEJ), "Style3");
    EXPECT_EQ(styles.MakeUniqueName("New", DirectionEJ), "New");
    EXPECT_EQ(styles.MakeUniqueName("New", DirectionEJ, true), "New1");
    EXPECT_EQ(styles.MakeUniqueName("Style", DirectionEJ, true, "(%d) %s"), "(1) Style");
}

TEST_F(Styles, RenamingKeepsTheOldStyleUntilTheNewFileIsThere)
{
    const auto settings = start();
    CdataStyleInfoList& styles = settings->styles;
    const Path folder = settings->GetUserStylePath(DirectionEJ);
    write(folder / "old.ini", "");
    styles.Add("old", DirectionEJ, StyleFlag::User);
    // new.ini is not there yet, so the rename must fail and leave old.ini and its entry alone.
    // Once it exists, the same call removes both.
    EXPECT_FALSE(styles.Rename("old", "new", DirectionEJ));
    EXPECT_TRUE(styles.StyleFileExists("old", DirectionEJ));
    write(folder / "new.ini", "");
    EXPECT_TRUE(styles.Rename("old", "new", DirectionEJ));
    EXPECT_FALSE(styles.StyleFileExists("old", DirectionEJ));
    EXPECT_FALSE(styles.Find("old", DirectionEJ, StyleFlag::Any));
    EXPECT_TRUE(styles.Find("new", DirectionEJ, StyleFlag::User));
}

TEST_F(Styles, TheCurrentStyleIsRememberedWhileItExists)
{
    auto settings = start();
    write(settings->GetUserStylePath(DirectionJE) / "mine.ini", "");
    settings->SetStyleName(DirectionJE, "mine");
    settings->SaveSetup();
    settings = start();
    EXPECT_EQ(settings->GetStyleName(DirectionJE), "mine");
    EXPECT_EQ(settings->GetStyleName(DirectionEJ), emptyStyleName());
    // The store still names "mine", but a start falls back to the empty style name when the file
    // is gone.
    std::filesystem::remove(settings->GetUserStylePath(DirectionJE) / "mine.ini");
    EXPECT_EQ(start()->GetStyleName(DirectionJE), emptyStyleName());
}

TEST_F(Styles, SetupBlocksOfWorkFiles)
{
    const auto settings = start();
    const std::string block = settings->BuildSetupBlock(DirectionEJ, "abc");
    // Each string has a four-byte length, low byte first, that counts the closing zero: 8 for
    // "#SETUP#", 4 for "abc". Then come the length 0x14 and its 20 bytes, so 4+8+4+4+4+20 makes
    // 44.
    EXPECT_THAT(block, testing::StartsWith(std::string("\x08\0\0\0#SETUP#\0\x04\0\0\0abc\0\x14\0\0\0", 24)));
    EXPECT_EQ(block.size(), 44u);

    EXPECT_TRUE(settings->ApplySetupBlock(DirectionJE, block));
    EXPECT_EQ(settings->GetStyleName(DirectionJE), "abc");
    // The two strings end at byte 20, so each shorter piece cuts into one of them. The block is
    // refused and the earlier name is cleared, not kept.
    for (std::size_t size = 0; size < 20; ++size) {
        settings->SetStyleName(DirectionJE, "before");
        EXPECT_FALSE(settings->ApplySetupBlock(DirectionJE, block.substr(0, size))) << size;
        EXPECT_EQ(settings->GetStyleName(DirectionJE), "");
    }
    // A well-formed block with an empty name or one that leads elsewhere is accepted, but the
    // current name stays as it was.
    for (const std::string name : {"", "../../../.config/x"}) {
        BlockWriter writer;
        writer.PackString("#SETUP#");
        writer.PackString(name);
        settings->SetStyleName(DirectionJE, "before");
        EXPECT_TRUE(settings->ApplySetupBlock(DirectionJE, writer.block()));
        EXPECT_EQ(settings->GetStyleName(DirectionJE), "before");
    }
}

TEST(CountedString, ALengthPastTheEndReadsAsNothing)
{
    BlockWriter writer;
    writer.PackString("abcd");
    std::string block = writer.block();
    // Length 4 plus "abcd" with its zero is 9 bytes, filled up to 12.
    EXPECT_EQ(block.size(), 12u);
    EXPECT_EQ(BlockReader(block).UnpackString(), "abcd");
    // The right length is 5. With 0 or 4 the closing zero is not in the string, 6 takes in a
    // filling byte, 9 ends at byte 13 of 12, and -1 sets the low byte to 255.
    for (const char length : {0, 4, 6, 9, -1}) {
        block[0] = length;
        EXPECT_EQ(BlockReader(block).UnpackString(), std::nullopt) << int(length);
    }
}
