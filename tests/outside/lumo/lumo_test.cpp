/*
 * Runs editing commands in the style of sed over a text and compares what comes out. Both go into
 * files of a temporary folder through edit, which calls LumoRun, checks that code and message
 * agree, and gives back the output or "!". The error text stays in a member, so a test can look at
 * it after the call. The cases cover encodings, character ranges, the shipped filter files,
 * commands that are refused, and stopping a loop.
 */
#include "outside/lumo/lumo.h"
#include "places.h"
#include "platform/files/file.h"
#include "platform/text/cp932.h"

#include <gtest/gtest.h>

using platform::Path;

namespace {

class LumoTest : public testing::Test
{
protected:
    // The text after the commands; "!" when they failed.
    std::string edit(std::string_view text, std::string_view commands,
                     const std::function<bool()>& goesOn = {})
    {
        // The file functions return something that is false on success, hence EXPECT_FALSE around
        // them.
        EXPECT_FALSE(platform::replaceFile(folder.path() / "in.txt", text));
        EXPECT_FALSE(platform::replaceFile(folder.path() / "commands", commands));
        const LumoResult done = LumoRun(folder.path() / "in.txt", folder.path() / "commands", out, goesOn);
        // Code 0 and an empty message go together: a failure without a message, or a success with
        // one, fails here in whichever test called.
        EXPECT_EQ(done.code == 0, done.error.empty());
        error = done.error;
        return done.code == 0 ? read(out) : "!";
    }
    static std::string read(const Path& file)
    {
        std::string text;
        EXPECT_FALSE(platform::readFile(file, text)) << file;
        return text;
    }
    std::u16string error;
    const platform::TemporaryFolder folder;
    // Built from folder, so it has to stay declared after it: members are initialised in the order
    // of their declaration.
    const Path out = folder.path() / "out.txt";
};

std::string narrow(std::u16string_view text)
{
    return platform::toCp932(text).text;
}

TEST_F(LumoTest, TheTextKeepsItsEncodingAndLineEnds)
{
    // The second byte of 表 is a backslash, and "." is a whole character.
    EXPECT_EQ(edit(narrow(u"表示。\r\n予定表\r\n"), "s/表/図/\ns/^予.図$/終/"), narrow(u"図示。\r\n終\r\n"));
    // Text and commands need not share an encoding: here the text is UTF-8 and the commands are
    // CP932, and the result follows the text.
    EXPECT_EQ(edit("表示\n", narrow(u"s/表/図/")), "図示\n");
    EXPECT_EQ(edit("caf\xE9 1\n", "s/1/2/"), "caf\xE9 2\n"); // Western
}

TEST_F(LumoTest, RangesHoldCharactersOfEveryKind)
{
    // In the third row the address matches because "]" directly after "[" is a member of the set,
    // and a, ], 表 and / all lie between ! and 龠, which gives four x.
    const struct
    {
        const char *text, *commands, *result;
    } cases[] = {
        {"表とカタカナ", "s/[ァ-ヶー]*$/K/", "表とK"},
        {"東京（とうきょう）", "s,（[^ァ-ヶ一-龠]*）,,", "東京"},
        {"a]表/", "/[]ぁ-ん]/s/[!-龠]/x/g", "xxxx"},
        {"かな1", "\\|[ぁ-ん]|{s/[[:digit:]ぁ-ん]/x/g;s/$/[ぁ-ん]/\n}", "xxx[ぁ-ん]"},
        {"a", "y/a/b/;/b/a\\\ns/[ぁ-ん]/", "b\ns/[ぁ-ん]/"},
        {"あ", "bend\ns/あ/い/\n:end\ns/[ぁ-ん]/う/", "う"},
    };
    for (const auto& [text, commands, result] : cases)
        EXPECT_EQ(edit(text + std::string("\n"), commands), result + std::string("\n")) << commands;
}

TEST_F(LumoTest, ShippedFiltersDoWhatTheirNamesSay)
{
    const struct
    {
        const char *filter, *text, *result;
    } cases[] = {
        {"ej/prefilter/メールの引用記号を取る.sed", "> > I am\n\n>here > there", "I am\n\nhere > there"},
        {"ej/prefilter/米国式のつづりにする.sed", "Colour, organisation, organism",
         "Color, organization, organism"},
        {"ej/postfilter/句読点を「，．」にする.sed", "私は、行く。", "私は，行く．"},
        {"je/prefilter/全角の英数字を半角にする.sed", "ＡＢｚ９の表", "ABz9の表"},
        {"je/prefilter/漢字の読みがなを取る.sed", "東京（とうきょう）へ（毎日）行く（はず）",
         "東京へ（毎日）行く（はず）"},
        {"je/postfilter/引用符をまっすぐにする.sed", "“It’s.”", "\"It's.\""},
    };
    for (const auto& [filter, text, result] : cases)
        EXPECT_EQ(edit(text, read(Path(EDITOR_STAGE) / filter)), result) << filter;
}

TEST_F(LumoTest, CommandsReachNoOtherFileAndNoProgram)
{
    const Path secret = folder.path() / "secret";
    // In sed, w writes to a file and e runs a program. Both have to fail, and the last check shows
    // that neither left the file behind.
    EXPECT_EQ(edit("a\n", "w " + secret.string()), "!");
    EXPECT_EQ(edit("a\n", "1e touch " + secret.string()), "!");
    EXPECT_FALSE(std::filesystem::exists(secret));
}

TEST_F(LumoTest, AMistakeIsNamedWithItsLine)
{
    EXPECT_EQ(edit("a\n", "s/[ァ-ヶ]/x/\n\ns/a\n"), "!");
    EXPECT_EQ(error, u"編集コマンドの 3 行目に誤りがあります: " + (folder.path() / "commands").u16string());
    EXPECT_EQ(edit("a\n", "bnowhere"), "!");
    EXPECT_TRUE(error.starts_with(u"編集コマンドに誤りがあります: "));
}

TEST_F(LumoTest, EndlessCommandsCanBeStopped)
{
    int questions = 0;
    // The function answers true for 1 and 2 and false for 3, which ends the loop; no output file
    // may be there then.
    EXPECT_EQ(edit("a\n", ":a\nba", [&] { return ++questions < 3; }), "!");
    EXPECT_FALSE(std::filesystem::exists(out));
}

} // namespace
