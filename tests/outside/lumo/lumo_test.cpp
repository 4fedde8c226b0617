#include "outside/lumo/lumo.h"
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
        std::string result = "!";
        EXPECT_FALSE(platform::replaceFile(folder.path() / "in.txt", text));
        EXPECT_FALSE(platform::replaceFile(folder.path() / "commands", commands));
        const LumoResult done = LumoRun(folder.path() / "in.txt", folder.path() / "commands", out, goesOn);
        EXPECT_EQ(done.code == 0, done.error.empty());
        if (done.code == 0) {
            EXPECT_FALSE(platform::readFile(out, result));
        }
        return result;
    }
    const platform::TemporaryFolder folder;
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
    EXPECT_EQ(edit("表示\n", narrow(u"s/表/図/")), "図示\n");
    EXPECT_EQ(edit("caf\xE9 1\n", "s/1/2/"), "caf\xE9 2\n"); // Western
}

TEST_F(LumoTest, CommandsReachNoOtherFileAndNoProgram)
{
    const Path secret = folder.path() / "secret";
    EXPECT_EQ(edit("a\n", "w " + secret.string()), "!");
    EXPECT_EQ(edit("a\n", "1e touch " + secret.string()), "!");
    EXPECT_FALSE(std::filesystem::exists(secret));
}

TEST_F(LumoTest, EndlessCommandsCanBeStopped)
{
    int questions = 0;
    EXPECT_EQ(edit("a\n", ":a\nba", [&] { return ++questions < 3; }), "!");
    EXPECT_FALSE(std::filesystem::exists(out));
}

} // namespace
