#include "platform/database/untrusted_database.h"
#include "platform/files/file.h"
#include "platform/files/path.h"

#include <gmock/gmock.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <functional>

namespace fs = std::filesystem;

namespace {

using platform::Path;

constexpr char ManyRows[] = "WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 5000) "
                            "INSERT INTO word SELECT 'half a change ' || i FROM n";

// -1 when the database is refused.
int countWords(const Path& file)
{
    sqlite3* database = nullptr;
    int count = -1;
    if (platform::openUntrusted(file, SQLITE_OPEN_READWRITE, &database) == SQLITE_OK)
        sqlite3_exec(
            database, "SELECT count(*) FROM word",
            [](void* answer, int, char** values, char**) {
                *static_cast<int*>(answer) = std::stoi(values[0]);
                return 0;
            },
            &count, nullptr);
    sqlite3_close(database);
    return count;
}

// As another program would, which ends without closing the database.
void runAndDie(const Path& file, const std::string& sql)
{
    const pid_t child = fork();
    if (child == 0) {
        sqlite3* database = nullptr;
        sqlite3_open(file.c_str(), &database);
        sqlite3_exec(database, "PRAGMA cache_size = 1", nullptr, nullptr,
                     nullptr); // the file gets it in part
        _exit(sqlite3_exec(database, sql.c_str(), nullptr, nullptr, nullptr));
    }
    int status = -1;
    waitpid(child, &status, 0);
    ASSERT_EQ(status, 0);
}

std::string contentOf(const Path& file)
{
    std::ifstream stream(file, std::ios::binary);
    return {std::istreambuf_iterator<char>(stream), {}};
}

class UntrustedDatabase : public testing::Test
{
protected:
    void SetUp() override { make(words); }

    static void make(const Path& file, const std::string& more = "")
    {
        runAndDie(file, "CREATE TABLE word (text); INSERT INTO word VALUES ('one'); " + more);
    }
    Path beside(const char* ending) const { return words.native() + ending; }

    platform::TemporaryFolder folder;
    const Path words = folder.path() / "words.udc", letter = folder.path() / "letter";
};

TEST_F(UntrustedDatabase, WhatACrashLeftIsTakenBack)
{
    for (int crash = 0; crash < 3; ++crash) {
        runAndDie(words, std::string("BEGIN; ") + ManyRows);
        ASSERT_GT(fs::file_size(beside("-journal")), 0U);
        EXPECT_EQ(countWords(words), 1 + crash);
        EXPECT_FALSE(fs::exists(beside("-journal")));
        runAndDie(words, "INSERT INTO word VALUES ('another')");
    }
    runAndDie(words, "PRAGMA journal_mode = WAL; INSERT INTO word VALUES ('only in the file beside it')");
    ASSERT_GT(fs::file_size(beside("-wal")), 0U);
    EXPECT_EQ(countWords(words), 5);
}

TEST_F(UntrustedDatabase, ACrashWhileTheFileIsMadeAnewIsTakenBack)
{
    runAndDie(words, ManyRows);
    const pid_t child = fork();
    if (child == 0) {
        // Dies when the new pages are in the file and the old ones still beside it.
        sqlite3_vfs_find(nullptr)->xSetSystemCall(
            sqlite3_vfs_find(nullptr), "unlink",
            reinterpret_cast<sqlite3_syscall_ptr>(+[](const char*) -> int { _exit(0); }));
        sqlite3* database = nullptr;
        sqlite3_open(words.c_str(), &database);
        sqlite3_exec(database, "PRAGMA page_size = 1024; VACUUM", nullptr, nullptr, nullptr);
        _exit(1);
    }
    int status = -1;
    waitpid(child, &status, 0);
    ASSERT_EQ(status, 0);
    ASSERT_TRUE(fs::exists(beside("-journal")));
    EXPECT_EQ(countWords(words), 5001);
}

TEST_F(UntrustedDatabase, ForeignFilesBesideItAreRefusedAndStay)
{
    const auto leaveJournal = [&] { runAndDie(words, std::string("BEGIN; ") + ManyRows); };
    const auto useLog = [&] {
        runAndDie(words, "PRAGMA journal_mode = WAL; INSERT INTO word VALUES ('two')");
    };
    const auto moveAway = [&](const char* ending) {
        const Path elsewhere = folder.path() / "elsewhere";
        fs::rename(beside(ending), elsewhere);
        return elsewhere;
    };
    const Path other = folder.path() / "other.udc";
    const struct
    {
        const char *what, *ending;
        std::function<void()> plant;
    } cases[] = {
        {"names the letter", "-journal",
         [&] {
             leaveJournal();
             const std::string name = letter.string();
             std::uint32_t sum = 0;
             for (const char c : name)
                 sum += static_cast<std::uint32_t>(c);
             const auto number = [](std::uint32_t value) {
                 std::string bytes;
                 for (int shift = 24; shift >= 0; shift -= 8)
                     bytes += static_cast<char>(value >> shift);
                 return bytes;
             };
             std::ofstream(beside("-journal"), std::ios::binary | std::ios::app)
                 << number(1) << name << number(static_cast<std::uint32_t>(name.size())) << number(sum)
                 << contentOf(beside("-journal")).substr(0, 8);
         }},
        {"a text", "-journal", [&] { fs::copy_file(letter, beside("-journal")); }},
        {"a text beside an empty file", "-journal",
         [&] {
             fs::resize_file(words, 0);
             fs::copy_file(letter, beside("-journal"));
         }},
        {"a link", "-journal",
         [&] {
             leaveJournal();
             fs::create_symlink(moveAway("-journal"), beside("-journal"));
         }},
        {"a second name", "-journal",
         [&] {
             leaveJournal();
             fs::create_hard_link(beside("-journal"), folder.path() / "second name");
         }},
        {"a pipe", "-journal", [&] { mkfifo(beside("-journal").c_str(), 0600); }},
        {"of another database", "-journal",
         [&] {
             make(other, "CREATE TABLE more (x); INSERT INTO word VALUES ('two')");
             runAndDie(other, std::string("BEGIN; ") + ManyRows);
             fs::rename(other.native() + "-journal", beside("-journal"));
         }},
        {"of another database", "-wal",
         [&] {
             runAndDie(other,
                       std::string("PRAGMA journal_mode = WAL; CREATE TABLE word (text); ") + ManyRows);
             fs::rename(other.native() + "-wal", beside("-wal"));
         }},
        {"a pipe", "-wal",
         [&] {
             useLog();
             fs::remove(beside("-wal"));
             mkfifo(beside("-wal").c_str(), 0600);
         }},
        {"the letter's second name", "-shm",
         [&] {
             useLog();
             fs::remove(beside("-shm"));
             fs::create_hard_link(letter, beside("-shm"));
         }},
    };
    for (const auto& [what, ending, plant] : cases) {
        SCOPED_TRACE(std::string(ending) + ": " + what);
        for (const auto& entry : fs::directory_iterator(folder.path()))
            fs::remove(entry);
        make(words);
        std::ofstream(letter) << "Dear Ben, this is a letter and no journal.";
        plant();
        const std::string before = contentOf(words);
        EXPECT_EQ(countWords(words), -1);
        EXPECT_TRUE(fs::exists(fs::symlink_status(beside(ending))));
        EXPECT_EQ(contentOf(words), before);
        EXPECT_EQ(contentOf(letter), "Dear Ben, this is a letter and no journal.");
        // Without the foreign file, what is there can be used again.
        fs::remove(beside(ending));
    }
    fs::remove(words);
    mkfifo(words.c_str(), 0600);
    EXPECT_EQ(countWords(words), -1);
}

// Nobody closes his dictionaries before somebody else puts a file beside them.
TEST_F(UntrustedDatabase, AnOpenDatabaseIsGuardedToo)
{
    sqlite3* database = nullptr;
    ASSERT_EQ(platform::openUntrusted(words, SQLITE_OPEN_READWRITE, &database), SQLITE_OK);
    const char question[] = "SELECT * FROM word";
    EXPECT_EQ(sqlite3_exec(database, question, nullptr, nullptr, nullptr), SQLITE_OK);
    std::ofstream(beside("-journal")) << "not a journal";
    EXPECT_EQ(sqlite3_exec(database, question, nullptr, nullptr, nullptr), SQLITE_CANTOPEN);
    EXPECT_EQ(contentOf(beside("-journal")), "not a journal");
    fs::remove(beside("-journal"));
    EXPECT_EQ(sqlite3_exec(database, question, nullptr, nullptr, nullptr), SQLITE_OK);
    sqlite3_close(database);
}

TEST_F(UntrustedDatabase, OnlyPlainTablesAreRead)
{
    const struct
    {
        const char *sql, *table;
        bool computes;
    } cases[] = {
        {"CREATE TABLE t (a, b AS (a || a))", "T", true},
        {"CREATE TABLE t (a, b AS (a || a) STORED)", "t", true},
        {"CREATE VIEW t AS SELECT 1 AS a", "t", true},
        {"CREATE TABLE t (a, b AS (a || a))", nullptr, true},
        {"CREATE TABLE t (a, b AS (a || a))", "word", false},
        {"CREATE VIEW t AS SELECT 1 AS a", nullptr, false},
        {"ALTER TABLE word ADD COLUMN note; CREATE INDEX i ON word (note); CREATE TABLE t (a)", "word",
         false},
        {"CREATE INDEX i ON Word (text, hex(text))", "word", true},
        {"CREATE INDEX i ON word (text) WHERE length(text) > 1", nullptr, true},
        {"CREATE INDEX i ON word (text) WHERE text > 1", "word", false},
        {"CREATE TABLE t (a DEFAULT ('a' || hex(1) || 'b'))", "t", true},
        {"CREATE TABLE t (a DEFAULT '(none)', b DEFAULT 1, c DEFAULT '')", "t", false},
        {"CREATE TABLE t (a)", "missing", false},
    };
    for (const auto& [sql, table, computes] : cases) {
        fs::remove(words);
        make(words, sql);
        sqlite3* database = nullptr;
        ASSERT_EQ(platform::openUntrusted(words, SQLITE_OPEN_READWRITE, &database), SQLITE_OK);
        int result = -1;
        EXPECT_EQ(platform::computesValues(database, table, result), computes) << sql;
        EXPECT_EQ(result, SQLITE_OK) << sqlite3_errmsg(database);
        sqlite3_close(database);
    }
}

} // namespace
