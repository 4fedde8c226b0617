/*
 * Runs small texts through the shipped tidying patterns of both translation directions, before and
 * after translation. Each call of tidy() writes the text to a file, lets a new pattern manager
 * turn it into a second file and returns what that holds. The last test makes sure that missing or
 * malformed patterns stop Init().
 */
#include "outside/dravik/dravik.h"
#include "places.h"
#include "platform/files/file.h"

#include <gtest/gtest.h>

using platform::Path;

namespace {

class PatternTest : public testing::Test
{
protected:
    const Path stage = EDITOR_STAGE;
    const platform::TemporaryFolder folder;

    // `direction` names the folder with the patterns, and `before` chooses between the pass before
    // translation and the one after it. The file functions return an error, so false means
    // success.
    std::string tidy(const char* direction, bool before, std::string_view text)
    {
        Mavoretix::PatManager patterns(stage / direction);
        EXPECT_TRUE(patterns.Init());
        patterns.SetCatalogFile(stage / "common/DTD/html.cat");
        const Path in = folder.path() / "in", out = folder.path() / "out";
        EXPECT_FALSE(platform::replaceFile(in, text));
        EXPECT_TRUE(before ? patterns.PreProcess(in, out) : patterns.PostProcess(in, out));
        std::string result;
        EXPECT_FALSE(platform::readFile(out, result));
        return result;
    }
};

TEST_F(PatternTest, ShippedPatternsTidyTexts)
{
    EXPECT_EQ(tidy("ej", true, "A trans-\r\nlation  of it. \r\n"), "A translation of it.\r\n");
    EXPECT_EQ(tidy("ej", false, "これは 表 です。 \n"), "これは表です。\n");
    EXPECT_EQ(tidy("je", true, "これは 表 です。\n"), "これは表です。\n");
    EXPECT_EQ(tidy("je", false, "It is  so , too .\n"), "It is so, too.\n");
}

TEST_F(PatternTest, MarkupStaysAsItIs)
{
    // Only the blanks between "c" and "d" are running text; those in the attribute, the style and
    // the comment have to survive.
    EXPECT_EQ(tidy("ej", true, "<html><a title=\"a  b\">c  d</a><style>e  f</style><!-- g  h --></html>"),
              "<html><a title=\"a  b\">c d</a><style>e  f</style><!-- g  h --></html>");
}

TEST_F(PatternTest, WrongPatternsAreRefused)
{
    EXPECT_FALSE(Mavoretix::PatManager(folder.path()).Init());
    std::filesystem::create_directory(folder.path() / "data");
    // The parenthesis in "(a" is never closed. Both files get it, so that Init() now fails because
    // of the pattern and no longer because of a missing file.
    for (const char* name : {"pattern_pre.txt", "pattern_post.txt"})
        EXPECT_FALSE(platform::replaceFile(folder.path() / "data" / name, "# (\n(a\tb\n"));
    EXPECT_FALSE(Mavoretix::PatManager(folder.path()).Init());
}

} // namespace
