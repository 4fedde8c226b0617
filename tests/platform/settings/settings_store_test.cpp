/*
 * Checks SettingsStore, which keeps a tree of keys with typed values in one text file,
 * settings.txt, a line per entry with its fields set apart by tabs. The tests change that file and
 * its folder from outside, through links, damaged lines, removal and missing rights, and then ask
 * the store what it makes of them. All share the one instance of the process, so the fixture
 * removes the folder before each test and relies on the store to notice. The last test forks
 * writers and kills them at random moments.
 */
#include "platform/settings/settings_store.h"

#include "platform/files/file.h"
#include "platform/text/cp932.h"

#include <gmock/gmock.h>

#include <poll.h>
#include <sys/wait.h>
#include <unistd.h>

#include <array>
#include <csignal>
#include <fstream>
#include <random>
#include <thread>

using namespace platform;
namespace fs = std::filesystem;

namespace {

constexpr SettingsTree User = SettingsTree::CurrentUser, Machine = SettingsTree::LocalMachine;

struct SettingsStoreTest : testing::Test
{
    SettingsStore& store = SettingsStore::instance();
    const Path file = SettingsStore::folder() / "settings.txt";

    SettingsStoreTest()
    {
        std::error_code ignored;
        // Also clears a plain file or a link that stands in the folder's place; a link is removed
        // without touching its target.
        fs::remove_all(SettingsStore::folder(), ignored);
    }
    // The stream is a temporary and closes at the end of the statement, so the text is in the file
    // before the store looks again.
    void append(std::string_view text) const { std::ofstream(file, std::ios::app) << text; }
};

TEST_F(SettingsStoreTest, FolderAndFilesCanBeLinks)
{
    TemporaryFolder elsewhere;
    const Path folder = SettingsStore::folder();
    // Possible because the constructor has removed the folder; the store must then write through
    // the link.
    fs::create_directory_symlink(elsewhere.path(), folder);
    EXPECT_TRUE(store.setInteger(User, "Software", "Size", 1));
    EXPECT_TRUE(fs::exists(elsewhere.path() / "settings.txt"));

    // Takes away the link alone, so settings.txt in the other folder stays and is reached below
    // through a link of its own.
    fs::remove(folder);
    fs::create_directory(folder);
    for (const char* name : {"settings.txt", "settings.lock"})
        fs::create_symlink(elsewhere.path() / name, folder / name);
    EXPECT_TRUE(store.setInteger(User, "Software", "Size", 2));
    // A new file renamed over the link would have put a plain file in its place.
    EXPECT_TRUE(fs::is_symlink(file));
    EXPECT_EQ(store.integer(User, "Software", "Size"), 2u);
}

TEST_F(SettingsStoreTest, KeepsTypesOrderAndNamesWithoutCase)
{
    const std::string japanese = toCp932(u"表ソ能\\ソ").text; // second bytes that look like "\"
    // The largest 32-bit number, to show that the whole range is kept without a sign.
    ASSERT_TRUE(store.setInteger(User, "Software\\B\\FONT", "Size", 0xFFFFFFFF));
    // Other case and a trailing backslash still lead to the same key. Tab and line end separate
    // fields and lines in the file, so they must be stored in another form, and "%41" must not
    // come back decoded.
    ASSERT_TRUE(store.setText(User, "software\\b\\Font\\", "size2", "a\tb\r\n%41\x81"));
    // The real backslash before the last character makes two levels of this name, so subKeys()
    // lists only the first part. The empty name is a value like others.
    ASSERT_TRUE(store.setText(User, "Software\\" + japanese, "", japanese));
    ASSERT_TRUE(store.createKey(User, "Software\\A"));

    EXPECT_EQ(store.integer(User, "SOFTWARE\\b\\font", "SIZE"), 0xFFFFFFFF);
    // Types are not converted: a number asked for as text is missing, and the reverse.
    EXPECT_EQ(store.text(User, "Software\\B\\FONT", "Size"), std::nullopt);
    EXPECT_EQ(store.integer(User, "Software\\B\\FONT", "Size2"), std::nullopt);
    EXPECT_EQ(store.text(User, "Software\\B\\FONT", "Size2"), "a\tb\r\n%41\x81");
    EXPECT_EQ(store.text(User, "Software\\" + japanese, ""), japanese);
    // The order is that of creation, not of the alphabet, and the first spelling of a name stays.
    EXPECT_THAT(store.subKeys(User, "Software"), testing::ElementsAre("B", toCp932(u"表ソ能").text, "A"));
    EXPECT_THAT(store.valueNames(User, "Software\\B\\FONT"), testing::ElementsAre("Size", "size2"));
    EXPECT_FALSE(store.hasKey(Machine, "Software"));

    // A key that still has keys below it is refused, so a tree has to be removed from its leaves
    // upwards; a key already gone gives false too.
    EXPECT_FALSE(store.removeKey(User, "Software\\B"));
    EXPECT_TRUE(store.removeKey(User, "Software\\B\\FONT"));
    EXPECT_TRUE(store.removeKey(User, "Software\\B"));
    EXPECT_FALSE(store.removeKey(User, "Software\\B"));
    EXPECT_FALSE(store.removeValue(User, "Software\\A", "x"));
    EXPECT_THAT(store.subKeys(User, "Software"), testing::SizeIs(2));
}

TEST_F(SettingsStoreTest, KeepsADamagedFileAsideAndWhatCanBeRead)
{
    ASSERT_TRUE(store.setInteger(User, "A", "x", 1));
    // Adds a value that is no number, a good line for z, and x=9 without a line end. Only z may
    // count.
    append("number\tHKEY_CURRENT_USER\\A\ty\tnot a "
           "number\nnumber\tHKEY_CURRENT_USER\\A\tz\t3\nnumber\tHKEY_CURRENT_USER\\A\tx\t9");
    std::string damaged;
    ASSERT_FALSE(readFile(file, damaged));

    EXPECT_EQ(store.integer(User, "A", "x"), 1u); // the last line is not complete
    EXPECT_EQ(store.integer(User, "A", "z"), 3u);
    ASSERT_TRUE(store.setInteger(User, "A", "new", 4));
    ASSERT_EQ(store.damagedFiles().size(), 1u);
    std::string aside;
    ASSERT_FALSE(readFile(store.damagedFiles()[0], aside));
    // The first change has to rewrite the file, so the damaged text must be kept beforehand, byte
    // for byte.
    EXPECT_EQ(aside, damaged);
    EXPECT_THAT(store.valueNames(User, "A"), testing::ElementsAre("x", "z", "new"));
    ASSERT_TRUE(store.setInteger(User, "A", "x", 5));
    // The file is whole again after that change, so the next one sets nothing aside.
    EXPECT_EQ(store.damagedFiles().size(), 1u);
}

TEST_F(SettingsStoreTest, TellsBeforeAnyChangeWhetherTheFileServes)
{
    ASSERT_TRUE(store.setInteger(User, "A", "x", 1));
    // Later counts are compared with this one, so files listed earlier do not matter.
    const std::size_t before = store.damagedFiles().size();
    EXPECT_TRUE(store.makeWritable());
    EXPECT_EQ(store.damagedFiles().size(), before);
    append("damage\n");
    // Sets the damaged file aside without changing any value: x is still 1 below.
    EXPECT_TRUE(store.makeWritable());
    EXPECT_EQ(store.damagedFiles().size(), before + 1);
    EXPECT_EQ(store.integer(User, "A", "x"), 1u);

    fs::permissions(file, fs::perms::owner_read);
    const bool isAdministrator = access(file.c_str(), W_OK) == 0; // who may write everywhere
    // File rights do not stop an administrator, so the expected answer is measured with access()
    // rather than fixed.
    EXPECT_EQ(store.makeWritable(), isAdministrator);
    fs::permissions(file, fs::perms::owner_read | fs::perms::owner_write);
}

TEST_F(SettingsStoreTest, NoticesEveryChangeFromOutside)
{
    ASSERT_TRUE(store.setInteger(User, "A", "x", 1));
    std::string text;
    ASSERT_FALSE(readFile(file, text));
    // An editor that writes into the same file: more text, but not behind the old one.
    std::ofstream(file) << "key\tHKEY_CURRENT_USER\\Bbbbbbbbbbbbbbbbbbbbbbb\n"
                        << text << "key\tHKEY_CURRENT_USER\\C\n";
    // The file has grown, but a reader that went on from the old end would miss the key now
    // standing first. The order follows the file.
    EXPECT_THAT(store.subKeys(User, ""), testing::ElementsAre("Bbbbbbbbbbbbbbbbbbbbbbb", "A", "C"));
    fs::remove(file);
    // A file that is gone means an empty store, unlike one that cannot be reached for the moment.
    EXPECT_EQ(store.integer(User, "A", "x"), std::nullopt);
}

TEST_F(SettingsStoreTest, SaysSoWhenItCannotWrite)
{
    std::ofstream(SettingsStore::folder()) << "a file where the folder should be";
    EXPECT_FALSE(store.setInteger(User, "A", "x", 1));
    // A value that could not be written must not linger in memory either.
    EXPECT_EQ(store.integer(User, "A", "x"), std::nullopt);
    fs::remove(SettingsStore::folder());
    fs::create_directories(file); // neither readable nor replaceable
    EXPECT_FALSE(store.setInteger(User, "A", "x", 1));
}

TEST_F(SettingsStoreTest, KeepsWhatItKnowsWhileTheFileCannotBeReached)
{
    ASSERT_TRUE(store.setInteger(User, "A", "x", 1));
    const Path away = SettingsStore::folder() / "away";
    fs::rename(file, away);
    // A link to itself cannot be opened, yet the error is not "no such file", so the store must
    // keep x. It must also refuse a change, since it cannot see what the file holds now.
    fs::create_symlink(file, file); // fails as a home folder on a server does that is gone for a moment
    EXPECT_EQ(store.integer(User, "A", "x"), 1u);
    EXPECT_FALSE(store.setInteger(User, "A", "y", 2));
    // Puts the real file over the link, after which the refused change succeeds and x is still
    // there.
    fs::rename(away, file);
    EXPECT_TRUE(store.setInteger(User, "A", "y", 2));
    EXPECT_EQ(store.integer(User, "A", "x"), 1u);
}

TEST_F(SettingsStoreTest, CarriesATreeIntoAnotherStore)
{
    TemporaryFolder temporary;
    const Path exported = temporary.path() / "tree.txt";
    ASSERT_TRUE(store.setText(User, "A\\B", "x", "old"));
    ASSERT_TRUE(store.setInteger(User, "Other", "x", 1));
    // Takes only the tree below A, found in spite of the other case, so "Other" is not part of the
    // export.
    ASSERT_TRUE(store.exportTree(User, "a", exported));
    ASSERT_TRUE(store.setText(User, "A\\B", "x", "new"));
    ASSERT_TRUE(store.setText(User, "A\\B", "y", "kept"));
    ASSERT_TRUE(store.setInteger(User, "Other", "x", 2));
    // Merges instead of replacing: x goes back to "old", while y, which the export lacks, stays.
    ASSERT_TRUE(store.importTree(exported));
    EXPECT_EQ(store.text(User, "A\\B", "x"), "old");
    EXPECT_EQ(store.text(User, "A\\B", "y"), "kept");
    EXPECT_EQ(store.integer(User, "Other", "x"), 2u);

    // The first line is good and the second is not. An import is taken whole or not at all, so x
    // must not become "worse".
    std::ofstream(exported) << "text\tHKEY_CURRENT_USER\\A\\B\tx\tworse\ngarbage\n";
    EXPECT_FALSE(store.importTree(exported));
    EXPECT_FALSE(store.importTree(temporary.path() / "missing"));
    EXPECT_FALSE(store.exportTree(User, "missing", exported));
    EXPECT_EQ(store.text(User, "A\\B", "x"), "old");
}

// Writers count in keys of their own and report each number that the store has taken.
struct Writer
{
    pid_t process = -1;
    int reports = -1;
    // The last number known to be stored; the next child goes on from the one after it.
    std::uint32_t reported = 0;

    void start(SettingsStore& store, const std::string& name)
    {
        std::array<int, 2> ends;
        ASSERT_EQ(pipe(ends.data()), 0);
        process = fork();
        if (process == 0) {
            // Stores first and reports afterwards, so a kill between the two leaves the store one
            // ahead and never behind. The child leaves only by the signal or by _exit, so it never
            // runs on into the test.
            for (std::uint32_t i = reported + 1;; ++i)
                if (!store.setInteger(User, "Writers", name, i) || write(ends[1], &i, sizeof i) != sizeof i)
                    _exit(1);
        }
        // While the parent kept this end open, the reading in kill() would wait forever for the
        // end of the pipe.
        close(ends[1]);
        reports = ends[0];
    }
    void kill()
    {
        ::kill(process, SIGKILL);
        int status = 0;
        waitpid(process, &status, 0);
        // A child that ended by itself had a failed write or report; only the signal is expected.
        EXPECT_TRUE(WIFSIGNALED(status)) << "a write failed";
        // Reads the reports until the pipe is empty and keeps the last. The end of the pipe leaves
        // reported as it was.
        while (read(reports, &reported, sizeof reported) == sizeof reported) {
        }
        close(reports);
    }
};

TEST_F(SettingsStoreTest, LosesNothingWhenWritersAreKilled)
{
    // The fixed seed repeats the same pauses in each run, though not the same moments of the kill.
    std::mt19937 random(1);
    std::array<Writer, 2> writers;
    for (int round = 0; round < 40; ++round) {
        for (std::size_t i = 0; i < writers.size(); ++i)
            writers[i].start(store, std::to_string(i));
        std::this_thread::sleep_for(std::chrono::microseconds(random() % 20000));
        for (std::size_t i = 0; i < writers.size(); ++i) {
            writers[i].kill();
            // 0 when a writer was killed before its first number. After a last report of 57 the
            // store may hold 57 or 58.
            const std::uint32_t stored = store.integer(User, "Writers", std::to_string(i)).value_or(0);
            // The last number may be stored without its report.
            ASSERT_GE(stored, writers[i].reported);
            ASSERT_LE(stored, writers[i].reported + 1);
            // Goes on from what is stored, so the bounds also hold for a next round that is killed
            // before its first report.
            writers[i].reported = stored;
        }
    }
    // Makes sure that the writers got far enough for the kills to meet real work.
    EXPECT_GT(writers[0].reported, 100u);
    EXPECT_GT(writers[1].reported, 100u);
}

} // namespace
