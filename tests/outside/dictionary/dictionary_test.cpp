/*
 * Checks dictionary files, which are SQLite databases, for what they keep, what they refuse and
 * how they recover from a broken change. Where a state is needed that the class itself wouldn't
 * produce, the tests write to the file through plain SQLite calls and then open it with
 * DictionaryFile. Two objects on one path stand for two programs, one writing and one reading. At
 * the end the same file is also read through CVisparHelper, which has to agree with it.
 */
#include "outside/dictionary/dictionary_file.h"
#include "outside/vispar/vispar.h"
#include "platform/text/cp932.h"

#include <gmock/gmock.h>
#include <sqlite3.h>
#include <sys/wait.h>
#include <unistd.h>

#include <fstream>

using dictionary::DictionaryFile;
using dictionary::Entry;
using testing::ElementsAre;

namespace {

class DictionaryTest : public testing::Test
{
protected:
    platform::TemporaryFolder folder;
    // Built from the folder, so it has to be declared after it. The file doesn't exist until a
    // test creates it.
    const std::string path = (folder.path() / "words.udc").string();
};

// Nothing stored in a file from outside may run, let alone without an end.
TEST_F(DictionaryTest, TablesThatComputeAreRefused)
{
    // The first view never stops producing rows. The computed column would turn 400 million zero
    // bytes into 800 million digits and replace each by as many again, about 6.4 * 10^17
    // characters. The last case holds ordinary additions, which must not keep a dictionary from
    // being opened.
    const std::pair<const char*, bool> cases[] = {
        {"DROP TABLE property; CREATE VIEW property(name, value) AS WITH RECURSIVE n(i) AS "
         "(SELECT 1 UNION ALL SELECT i + 1 FROM n) SELECT i, i FROM n",
         false},
        {"DROP TABLE entry; CREATE TABLE entry (key, class, translation, headword, rank, "
         "grammar AS (replace(hex(zeroblob(400000000)), '0', hex(zeroblob(400000000)))))",
         false},
        {"CREATE TABLE note (text); CREATE VIEW nouns AS SELECT * FROM entry WHERE class = 1; "
         "ALTER TABLE entry ADD COLUMN source TEXT; CREATE INDEX by_rank ON entry (rank)",
         true},
    };
    for (const auto& [sql, isOpened] : cases) {
        // Each case needs an unchanged file, and create() refuses a path that exists, as the last
        // test shows.
        std::filesystem::remove(path);
        ASSERT_TRUE(DictionaryFile::create(path, "name", true));
        sqlite3* database = nullptr;
        ASSERT_EQ(sqlite3_open(path.c_str(), &database), SQLITE_OK);
        ASSERT_EQ(sqlite3_exec(database, sql, nullptr, nullptr, nullptr), SQLITE_OK)
            << sqlite3_errmsg(database);
        sqlite3_close(database);
        const auto file = DictionaryFile::open(path, DictionaryFile::Access::Read);
        // A refused file gives an empty name here, so one comparison covers both outcomes.
        EXPECT_EQ(file ? file->name() : "", isOpened ? "name" : "") << sql;
    }
}

// Whoever opens the dictionary next may only want to read it.
TEST_F(DictionaryTest, HalfAChangeOfAKilledProgramIsTakenBack)
{
    const Entry first{"first", WordClass::Noun, "最初", "n", 0};
    ASSERT_TRUE(DictionaryFile::create(path, "name", true)->put(first));
    // A process of its own is needed, because the change must be cut off without the clean-up that
    // closing the database would do.
    const pid_t child = fork();
    if (child == 0) {
        sqlite3* database = nullptr;
        sqlite3_open(path.c_str(), &database);
        // With a cache of one page SQLite has to write changed pages to the file before any
        // commit, and the 5000 rows are never committed. _exit runs no destructors, so the journal
        // stays behind. The result of sqlite3_exec becomes the exit status, 0 for success.
        _exit(sqlite3_exec(database,
                           "PRAGMA cache_size = 1; BEGIN; WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL "
                           "SELECT i + 1 FROM n WHERE i < 5000) INSERT INTO entry "
                           "SELECT 'half' || i, 1, 'x', 'x', 'x', 0 FROM n",
                           nullptr, nullptr, nullptr));
    }
    // Not 0 at the start, so that a failed waitpid can't pass for success.
    int status = -1;
    waitpid(child, &status, 0);
    ASSERT_EQ(status, 0);
    // Proves that there is something to take back; without a journal the checks below would pass
    // for nothing.
    ASSERT_TRUE(std::filesystem::exists(path + "-journal"));
    const auto file = DictionaryFile::open(path, DictionaryFile::Access::Read);
    ASSERT_TRUE(file);
    EXPECT_THAT(file->find("first"), ElementsAre(first));
    EXPECT_FALSE(file->hasPrefix("half"));
}

TEST_F(DictionaryTest, KeepsEntriesForEveryProgramThatHasItOpen)
{
    const auto writer = DictionaryFile::create(path, "医学用語", true);
    ASSERT_TRUE(writer);
    const auto reader = DictionaryFile::open(path, DictionaryFile::Access::Read);
    ASSERT_TRUE(reader);
    // Stored in the wrong order, so the ranks must decide what find() gives first. Capitals and
    // the doubled blank make no difference to the search for "heart attack".
    const Entry second{"Heart  Attack", WordClass::Noun, "心臓麻痺", "n", 1},
        first{"heart attack", WordClass::Noun, "心臓発作", "n", 0};
    ASSERT_TRUE(writer->put({second, first}));
    EXPECT_THAT(reader->find("heart attack"), ElementsAre(first, second));
    EXPECT_TRUE(reader->hasPrefix("heart "));
    EXPECT_FALSE(reader->hasPrefix("heart b"));
    EXPECT_FALSE(reader->put(first));
    ASSERT_TRUE(
        writer->put({"heart attack", WordClass::Noun, "心臓発作", "n", 5})); // the same, with another rank
    // The entry wasn't added again but moved from rank 0 to 5, behind the other one.
    EXPECT_EQ(reader->find("heart attack")[1].translation, "心臓発作");
    // `first` still says rank 0 while 5 is stored: the rank plays no part in finding the entry to
    // remove.
    ASSERT_TRUE(writer->remove(first));
    EXPECT_THAT(reader->find("heart attack"), ElementsAre(second));

    const Entry changed{"heart attack", WordClass::Noun, "心筋梗塞", "n", 1};
    ASSERT_TRUE(writer->replace({second}, {changed}));
    ASSERT_TRUE(writer->putFirst(first));
    EXPECT_EQ(reader->find("heart attack")[0].translation, "心臓発作");
    ASSERT_TRUE(writer->putFirst(changed)); // known already: only its place changes
    EXPECT_EQ(reader->find("heart attack")[0].translation, "心筋梗塞");
    // Moving an entry to the front must not leave a second copy. One is then removed, so that the
    // counts below come to 1 and 1.
    ASSERT_EQ(reader->find("heart attack").size(), 2U);
    ASSERT_TRUE(writer->remove(first));

    std::string description;
    int headwords = 0, translations = 0;
    // The helper gets the path without its ending. With 1 instead of 0 as the first argument, the
    // same path leads to no dictionary.
    const CVisparHelper helper(folder.path(), folder.path());
    ASSERT_TRUE(helper.GetDesc(0, folder.path() / "words", description));
    EXPECT_EQ(description, platform::toCp932(u"医学用語").text);
    ASSERT_TRUE(helper.GetProperty(0, folder.path() / "words", headwords, translations));
    EXPECT_EQ(headwords, 1);
    EXPECT_EQ(translations, 1);
    EXPECT_FALSE(helper.GetProperty(1, folder.path() / "words", headwords, translations));
}

TEST_F(DictionaryTest, RefusesWhatIsNoDictionary)
{
    // No file exists yet: opening for reading must fail.
    EXPECT_FALSE(DictionaryFile::open(path, DictionaryFile::Access::Read));
    std::ofstream(path) << "cat\tneko\n";
    EXPECT_FALSE(DictionaryFile::open(path, DictionaryFile::Access::Read));
    EXPECT_FALSE(DictionaryFile::create(path, "x", true));
    // The failed create() has left the foreign file in place.
    EXPECT_TRUE(std::filesystem::exists(path));
}

} // namespace
