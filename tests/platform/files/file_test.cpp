#include "platform/files/file.h"

#include <gmock/gmock.h>

#include <fstream>

#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

using namespace platform;
namespace fs = std::filesystem;

namespace {

std::string contentOf(const Path& file)
{
    std::string content;
    EXPECT_FALSE(readFile(file, content)) << file;
    return content;
}

TEST(AtomicFile, KeepsTheOldFileUntilTheNewOneIsComplete)
{
    TemporaryFolder temporary;
    const Path file = temporary.path() / "a.txt";
    ASSERT_FALSE(replaceFile(file, "old"));
    {
        AtomicFile abandoned(file);
        abandoned.write("half");
    }
    EXPECT_EQ(contentOf(file), "old");

    fs::permissions(file, fs::perms::owner_read | fs::perms::owner_write);
    fs::create_symlink(file, temporary.path() / "link");
    ASSERT_FALSE(replaceFile(temporary.path() / "link", "new"));
    EXPECT_EQ(contentOf(file), "new");
    EXPECT_TRUE(fs::is_symlink(temporary.path() / "link"));
    EXPECT_EQ(fs::status(file).permissions(), fs::perms::owner_read | fs::perms::owner_write);
    EXPECT_EQ(std::distance(fs::directory_iterator(temporary.path()), {}), 2);
}

TEST(AtomicFile, RemovesWhatKilledSavesLeft)
{
    TemporaryFolder temporary;
    const Path file = temporary.path() / "a.txt";
    const pid_t child = fork();
    if (child == 0) {
        AtomicFile killed(file);
        killed.write("half");
        _exit(0);
    }
    waitpid(child, nullptr, 0);
    const auto files = [&] { return std::distance(fs::directory_iterator(temporary.path()), {}); };
    ASSERT_EQ(files(), 1);
    fs::create_symlink("anna@pc.1234", temporary.path() / ".#a.txt"); // locks and backups of other editors
    fs::create_symlink("anna@pc.1234", temporary.path() / ".#a.txtabcdef");
    std::ofstream(temporary.path() / ".#a.txt.1.23");
    AtomicFile running(file);
    ASSERT_FALSE(replaceFile(file, "new"));
    EXPECT_EQ(files(), 5);
    running.write("last");
    EXPECT_FALSE(running.commit());
    EXPECT_EQ(contentOf(file), "last");
    EXPECT_EQ(files(), 4);
}

TEST(AtomicFile, SavingAsRootLeavesTheFileToItsOwner)
{
    constexpr unsigned Owner = 12345;
    TemporaryFolder temporary;
    const Path file = temporary.path() / "a.txt";
    ASSERT_FALSE(replaceFile(file, "old"));
    if (chown(file.c_str(), Owner, Owner) != 0)
        GTEST_SKIP() << "only root can give a file away";
    ASSERT_FALSE(replaceFile(file, "new"));
    struct stat status
    {};
    ASSERT_EQ(stat(file.c_str(), &status), 0);
    EXPECT_EQ(status.st_uid, Owner);
    EXPECT_EQ(status.st_gid, Owner);
}

TEST(AtomicFile, TellsWhyItFailed)
{
    TemporaryFolder temporary;
    std::string content;
    EXPECT_EQ(readFile(temporary.path() / "missing", content), std::errc::no_such_file_or_directory);
    EXPECT_EQ(readFile(temporary.path(), content), std::errc::is_a_directory);
    EXPECT_EQ(replaceFile(temporary.path() / "missing" / "a", "x"), std::errc::no_such_file_or_directory);
    EXPECT_EQ(replaceFile(temporary.path(), "x"), std::errc::is_a_directory);
    EXPECT_EQ(replaceFile("/dev/full/a", "x"), std::errc::not_a_directory);
    const Path pipe = temporary.path() / "pipe"; // no device or pipe gives way to a file
    ASSERT_EQ(mkfifo(pipe.c_str(), 0600), 0);
    EXPECT_EQ(replaceFile(pipe, "x"), std::errc::invalid_argument);
    ASSERT_FALSE(replaceFile(temporary.path() / "a", "12345"));
    EXPECT_EQ(readFile(temporary.path() / "a", content, 4), std::errc::file_too_large);
    EXPECT_FALSE(readBeginning(temporary.path() / "a", content, 3));
    EXPECT_EQ(content, "123");
}

// Others can name the file, and it need not take any place on their disk.
TEST(ReadFile, RefusesWhatNobodyCouldHold)
{
    TemporaryFolder temporary;
    const Path file = temporary.path() / "table";
    ASSERT_FALSE(replaceFile(file, "a"));
    std::filesystem::resize_file(file, std::uintmax_t(1) << 40);
    std::string content;
    EXPECT_EQ(readFile(file, content), std::errc::file_too_large);
    EXPECT_EQ(TextReader().open(file), std::errc::file_too_large);
    EXPECT_FALSE(readBeginning(file, content, 1));
    EXPECT_EQ(content, "a");
}

TEST(TextReader, ReadsEveryLineEndAndStopsAtTheEndMark)
{
    TextReader reader("a\r\nb\n\r\nlast\x1Aignored\n");
    std::vector<std::string> lines;
    for (std::string line; reader.readLine(line);)
        lines.push_back(line + (reader.lineHadEnd() ? "+" : ""));
    EXPECT_THAT(lines, testing::ElementsAre("a+", "b+", "+", "last"));
    EXPECT_EQ(withCrLf("a\nb\r\n"), "a\r\nb\r\n");
}

} // namespace
