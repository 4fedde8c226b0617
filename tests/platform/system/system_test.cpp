/*
 * Checks starting and limiting programs, opening files with the desktop, loading modules and
 * finding folders. Small shell scripts in temporary folders play the programs, and their output or
 * exit status shows what reached them. Some tests change PATH or HOME for the whole process and
 * put them back at their end.
 */
#include "platform/system/system.h"

#include "platform/files/file.h"

#include <gmock/gmock.h>

#include <unistd.h>

#include <chrono>
#include <cstdlib>
#include <thread>

using namespace platform;
namespace fs = std::filesystem;

namespace {

// The caller has no process to wait for, so the file is polled up to 500 times, 10 ms apart. After
// these 5 seconds the text may still be empty.
std::string waitForContent(const Path& file)
{
    std::string content;
    for (int i = 0; i < 500 && (readFile(file, content) || content.empty()); ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    return content;
}

void writeScript(const Path& file, std::string_view commands)
{
    ASSERT_FALSE(replaceFile(file, "#!/bin/sh\n" + std::string(commands)));
    // Without the right to execute, the script could not be started.
    fs::permissions(file, fs::perms::owner_all);
}

TEST(Programs, GetTheirArgumentsAsTheyStand)
{
    TemporaryFolder temporary;
    const Path script = temporary.path() / "a program", output = temporary.path() / "output";
    // Writes under another name and renames, so that waitForContent() never sees half of the
    // output.
    writeScript(script, "printf '%s|' \"$@\" > \"$1.new\"; mv \"$1.new\" \"$1\"\n");
    ASSERT_TRUE(startDetached(script, {output, "a b", "$(id)", "'\"", ""}));
    // A shell in between would have split "a b" and run $(id). The second bar at the end comes
    // from the empty last argument.
    EXPECT_EQ(waitForContent(output), output.native() + "|a b|$(id)|'\"||");
    EXPECT_FALSE(startDetached(temporary.path() / "missing", {}));
}

TEST(Programs, OneThatTakesAllMemoryIsEnded)
{
    TemporaryFolder temporary;
    const Path script = temporary.path() / "program", output = temporary.path() / "output";
    writeScript(script, "x=$(head -c \"$1\" /dev/zero | tr '\\0' x); sleep \"$2\"\n");
    // 50 << 20 is 52,428,800 bytes. The first run holds 1,000 bytes and ends with 0; the second
    // wants 100,000,000 and would then sleep for 60 seconds, so the limit has to end it.
    const ProgramLimits limits{std::chrono::minutes(1), 50 << 20};
    EXPECT_EQ(runProgram(script, {"1000", "0"}, output, limits), 0);
    EXPECT_EQ(runProgram(script, {"100000000", "60"}, output, limits), ProgramTooLarge);
}

TEST(Programs, DesktopOpenerTellsWhatWentWrong)
{
    TemporaryFolder temporary;
    const Path file = temporary.newFile("a", ".txt");
    // A copy, because setenv may invalidate what getenv returned.
    const std::string searchPath = std::getenv("PATH");
    // No opener can be found in this folder until the script is written below, whatever the
    // machine has installed.
    setenv("PATH", temporary.path().c_str(), 1);
    EXPECT_EQ(openWithDesktop(temporary.path() / "missing"), OpenResult::NotFound);
    EXPECT_EQ(openWithDesktop(file), OpenResult::NoProgram);
    // Uses only what is built into the shell, since PATH leads to no other tools. Its status 3 for
    // other files must be told as NoProgram.
    writeScript(temporary.path() / "xdg-open", "case $1 in *.txt|http*) exit 0;; esac; exit 3\n");
    EXPECT_EQ(openWithDesktop(file), OpenResult::Opened);
    EXPECT_EQ(openWithDesktop("https://example.org/?q=a b"), OpenResult::Opened);
    EXPECT_EQ(openWithDesktop(temporary.newFile("a", ".odd")), OpenResult::NoProgram);
    setenv("PATH", searchPath.c_str(), 1);
}

TEST(Module, IsFoundByItsNameInTheSettings)
{
    std::string error;
    // The name is in Windows style; as with Missing.dll and libMissing.so below, it has to be
    // turned into that of a shared library.
    const auto module = Module::load(programFolder(), ".\\probe.dll", &error);
    ASSERT_TRUE(module) << error;
    EXPECT_EQ(module->function<int()>("probeAnswer")(), 42);
    EXPECT_EQ(module->symbol("missing"), nullptr);
    // Finds the folder from nothing but an address inside the loaded library.
    EXPECT_EQ(moduleFolder(module->symbol("probeAnswer")), programFolder());
    EXPECT_FALSE(Module::load(programFolder(), "Missing.dll", &error));
    EXPECT_THAT(error, testing::HasSubstr("libMissing.so"));
}

TEST(Folders, PrivateOnesBelongToTheUserAlone)
{
    TemporaryFolder temporary;
    const Path deep = temporary.path() / "a" / "b";
    EXPECT_TRUE(makeFolder(deep, true));
    EXPECT_EQ(fs::status(deep).permissions(), fs::perms::owner_all);
    // A link to a folder will do for an ordinary folder but is refused for a private one, even
    // though its target has the right permissions.
    fs::create_directory_symlink(deep, temporary.path() / "link");
    EXPECT_TRUE(makeFolder(temporary.path() / "link"));
    EXPECT_FALSE(makeFolder(temporary.path() / "link", true));
    EXPECT_FALSE(makeFolder(temporary.newFile("a", ".txt")));

    const Path runtime = runtimeFolder();
    EXPECT_EQ(runtime, runtimeFolder());
    EXPECT_LT(runtime.native().size(), 60u);
}

TEST(Folders, DocumentsAreWhereTheDesktopSays)
{
    TemporaryFolder temporary;
    const std::string home = std::getenv("HOME");
    // Would take the place of $HOME/.config and hide the file written below.
    unsetenv("XDG_CONFIG_HOME");
    setenv("HOME", temporary.path().c_str(), 1);
    // Without a user-dirs.dirs file the home folder itself is the answer.
    EXPECT_EQ(documentsFolder(), temporary.path());
    fs::create_directories(temporary.path() / ".config");
    fs::create_directories(temporary.path() / "書類");
    ASSERT_FALSE(
        replaceFile(temporary.path() / ".config/user-dirs.dirs", "# x\nXDG_DOCUMENTS_DIR=\"$HOME/書類\"\n"));
    EXPECT_EQ(documentsFolder(), temporary.path() / "書類");
    setenv("HOME", home.c_str(), 1);
}

} // namespace
