/*
 * Checks IniFile against real files in a temporary folder: text is written raw or through setText,
 * then read back through the accessors or as bytes from the disk. The fixture gives each test a
 * folder and an IniFile of its own, so no file passes from one test to the next. The later tests
 * open an IniFile::Batch, under which readers see a change at once while the file gets it with
 * commit().
 */
#include "platform/settings/ini_file.h"

#include "platform/files/file.h"
#include "platform/text/cp932.h"

#include <gmock/gmock.h>

#include <thread>

using namespace platform;

namespace {

struct IniFileTest : testing::Test
{
    TemporaryFolder temporary;
    // Must stand after temporary, whose path it takes, because members are built in the order of
    // their declaration.
    IniFile ini{temporary.path() / "a.ini"};

    // Goes past IniFile so that a test sets the exact line ends. replaceFile and readFile give
    // something that is false on success, hence the negated checks here and in content().
    void write(std::string_view text) { ASSERT_FALSE(replaceFile(ini.path(), text)); }
    std::string content() const
    {
        std::string text;
        EXPECT_FALSE(readFile(ini.path(), text));
        return text;
    }
};

TEST_F(IniFileTest, ReadsAsPrivateProfilesDo)
{
    // Mixes a key before any section, commented lines, padded names, a line without "=", a second
    // section that differs only in case, and a last line without an end.
    write("stray=1\r\n; [A]\r\n[ Frame ]\r\n Size = 12 pt\n;Size=13\r\nQuoted=\" a "
          "\"\r\nSingle='b'\r\nEmpty=\r\n"
          "no equals "
          "sign\r\nMinus=-3\r\nColour=4294967295\r\nWord=abc\r\nEq=a=b\r\n[MODE\\EJ]\r\nSize=1\r\n[frame]"
          "\r\nLate=1");
    // The default 7 stands in for a missing or an empty value, but not for a text without a
    // number: "abc" gives 0. Leading digits are enough ("12 pt" gives 12), and 4294967295 wraps to
    // -1 in 32 bits.
    const struct
    {
        const char *key, *text;
        int integer;
    } cases[] = {{"size", "12 pt", 12}, {"QUOTED", " a ", 0}, {"Single", "b", 0},           {"Empty", "", 7},
                 {"Minus", "-3", -3},   {"Word", "abc", 0},   {"Colour", "4294967295", -1}, {"Eq", "a=b", 0}};
    for (const auto& c : cases) {
        EXPECT_EQ(ini.text("FRAME", c.key), c.text) << c.key;
        EXPECT_EQ(ini.integer("FRAME", c.key, 7), c.integer) << c.key;
    }
    EXPECT_EQ(ini.text("Frame", "missing"), std::nullopt);
    EXPECT_EQ(ini.integer("Frame", "missing", 7), 7);
    EXPECT_EQ(ini.integer("mode\\ej", "size", 7), 1);
    EXPECT_THAT(ini.sections(), testing::ElementsAre("Frame", "MODE\\EJ", "frame"));
    EXPECT_THAT(ini.keys("mode\\ej"), testing::ElementsAre("Size"));
}

TEST_F(IniFileTest, ChangesOneLineAndKeepsTheRest)
{
    // LF line ends, a control character within the text and no final line end: all this must
    // survive changes to other lines.
    write("; note\n[A]\nx=1\n\n\x1A garbage ]\n[B]\ny=2");
    EXPECT_TRUE(ini.setText("a", "X", "3"));
    EXPECT_TRUE(ini.setText("A", "new", "4"));
    EXPECT_TRUE(ini.setText("B", "z", "5"));
    EXPECT_TRUE(ini.setText("C", "w", "6"));
    // The changed line takes the caller's spelling X but keeps its LF, while added lines end in
    // CRLF. y=2 had no line end and gets one before z=5 follows it.
    EXPECT_EQ(content(), "; note\n[A]\nX=3\n\n\x1A garbage ]\nnew=4\r\n[B]\ny=2\r\nz=5\r\n[C]\r\nw=6\r\n");
    // Removing what is already gone counts as success, and so does creating D again as d, which
    // adds no second section.
    EXPECT_TRUE(ini.removeKey("B", "y"));
    EXPECT_TRUE(ini.removeKey("B", "y"));
    EXPECT_TRUE(ini.removeSection("a"));
    EXPECT_TRUE(ini.createSection("D"));
    EXPECT_TRUE(ini.createSection("d"));
    EXPECT_EQ(content(), "; note\n[B]\nz=5\r\n[C]\r\nw=6\r\n[D]\r\n");
}

TEST_F(IniFileTest, EveryValueComesBackOnItsOwnLine)
{
    const std::string trailing = toCp932(u"表示ソ").text;
    // Values that plain reading would trim or strip of quotes must still come back exactly, even
    // where the name ends in the byte of a backslash.
    for (const std::string& value :
         {std::string(" a "), std::string("\"a\""), std::string("'"), trailing, std::string()}) {
        EXPECT_TRUE(ini.setText(trailing, trailing, value));
        EXPECT_EQ(ini.text(trailing, trailing), value);
    }
    // Each CR or LF becomes one space; written as it stands, the value would open a section B.
    EXPECT_TRUE(ini.setText("A", "x", "1\r\n[B]\ny=2"));
    EXPECT_EQ(ini.text("A", "x"), "1  [B] y=2");
    EXPECT_THAT(ini.sections(), testing::ElementsAre(trailing, "A"));
    for (const char* name : {"", " ", "a=b", ";a", "[a", "a\nb"})
        EXPECT_FALSE(ini.setText("A", name, "1")) << name;
    EXPECT_FALSE(ini.setText("A\n", "a", "1"));
}

TEST_F(IniFileTest, FailsWithoutLossWhereNothingCanBeWritten)
{
    // The missing folder is not created; a folder in place of the file and an IniFile without a
    // path fail as well.
    EXPECT_FALSE(IniFile(temporary.path() / "missing" / "a.ini").setText("A", "x", "1"));
    EXPECT_FALSE(IniFile(temporary.path()).setText("A", "x", "1"));
    EXPECT_EQ(IniFile(temporary.path()).text("A", "x"), std::nullopt);
    EXPECT_FALSE(IniFile().setText("A", "x", "1"));
    EXPECT_FALSE(IniFile().removeSection("A"));
}

TEST_F(IniFileTest, ABatchInsideAnotherLeavesTheWritingToIt)
{
    IniFile::Batch outer(ini.path());
    EXPECT_TRUE(ini.setText("A", "first", "1"));
    {
        IniFile::Batch inner(ini.path());
        EXPECT_TRUE(ini.setText("A", "second", "2"));
        // Succeeds while outer is still open; afterwards both keys must be there, the one set
        // before inner began and the one set within it.
        EXPECT_TRUE(inner.commit());
    }
    EXPECT_EQ(ini.text("A", "first"), "1");
    EXPECT_TRUE(outer.commit());
    EXPECT_EQ(ini.keys("A").size(), 2u);
}

TEST_F(IniFileTest, ABatchKnowsItsFileAndFolderUnderOtherNames)
{
    std::filesystem::create_directory_symlink(temporary.path(), temporary.path() / "link");
    // Names the same file by way of the link. If the batch took it for another file, x and y would
    // not end up together.
    const IniFile same(temporary.path() / "link" / ini.path().filename());
    const IniFile neighbour(temporary.path() / "link" / "neighbour.ini");
    IniFile::Batch batch(ini.path());
    EXPECT_TRUE(same.setText("A", "x", "1"));
    EXPECT_TRUE(ini.setText("A", "y", "2"));
    EXPECT_TRUE(neighbour.setText("A", "z", "3")); // the batch holds the folder's lock
    EXPECT_TRUE(batch.commit());
    EXPECT_EQ(ini.keys("A").size(), 2u);
    EXPECT_EQ(neighbour.text("A", "z"), "3");
}

TEST_F(IniFileTest, BatchWritesOnceOrNotAtAll)
{
    write("[A]\r\nx=1\r\n");
    {
        // Destroyed without commit(), so the 2 that was readable meanwhile is dropped and x is 1
        // again.
        IniFile::Batch batch(ini.path());
        EXPECT_TRUE(ini.setText("A", "x", "2"));
        EXPECT_EQ(ini.text("A", "x"), "2");
    }
    EXPECT_EQ(ini.text("A", "x"), "1");
    IniFile::Batch batch(ini.path());
    EXPECT_TRUE(ini.setText("A", "x", "3"));
    // Looks at the disk itself, because ini.text() would already answer 3 here.
    EXPECT_EQ(content(), "[A]\r\nx=1\r\n");
    EXPECT_TRUE(batch.commit());
    EXPECT_EQ(content(), "[A]\r\nx=3\r\n");
}

TEST_F(IniFileTest, WritersDoNotLoseEachOthersKeys)
{
    std::vector<std::thread> writers;
    // Four threads add ten keys each, named like "2-7", through one IniFile. A writer that saved
    // an older reading of the file would wipe out another's key and the count would fall below 40.
    for (int writer = 0; writer < 4; ++writer)
        writers.emplace_back([&, writer] {
            for (int i = 0; i < 10; ++i)
                EXPECT_TRUE(ini.setText("A", std::to_string(writer) + "-" + std::to_string(i), "1"));
        });
    for (std::thread& writer : writers)
        writer.join();
    EXPECT_EQ(ini.keys("A").size(), 40u);
}

} // namespace
