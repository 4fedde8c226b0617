/*
 * Follows changes between two download copies and their master: ordinary transfers, unsent and
 * half-finished changes, failed uploads, broken files, new names and files that are gone. An
 * element gets exclusive access, the word is written into the copy, UpSync carries it to the
 * master, and DownloadAll brings it to the other copy. Between these steps the tests rename,
 * shorten or overwrite files directly, and then compare the words in the master and in the copies.
 * Where both sides have changed, the unsent version is expected in a file of its own beside the
 * copy.
 */
#include "sharing_fixture.h"

#include "outside/dictionary/dictionary_file.h"
#include "outside/tarnell/shared_file_names.h"
#include "platform/files/file.h"
#include "platform/text/cp932.h"

#include <sys/wait.h>
#include <unistd.h>

namespace {

using testing::HasSubstr;
using testing::UnorderedElementsAre;

// One registration as the editor makes it.
int registerWord(Translator& translator, const platform::Path& copy, const std::string& word)
{
    // The element lives until the function returns, also when it returns early, so one
    // registration doesn't stand in the way of the next.
    const auto element = translator.manager.CreateElmObjFromDownloadPath(SharedFileType::DictionaryEJ, copy);
    if (const int code = element->SharedExclusiveForNetFile())
        return code;
    // Comes after exclusive access, which first brings the copy up to date. That is how Ben's
    // upload of "third" also contains Anna's "second".
    EXPECT_TRUE(WordFile(copy.native() + ".udc").add(word));
    return element->UpSync();
}

TEST_F(Sharing, AChangeReachesTheOthers)
{
    const auto annas = join(anna), bens = join(ben);
    EXPECT_FALSE(ben.manager.CheckModifiedAll());
    ASSERT_EQ(registerWord(anna, annas, "second"), 0);
    EXPECT_FALSE(anna.manager.CheckModifiedAll());
    EXPECT_TRUE(ben.manager.CheckModifiedWithNetPath(Type, "//server/group/glossary")); // Anna's name for it

    // Ben's own change begins with hers.
    ASSERT_EQ(registerWord(ben, bens, "third"), 0);
    EXPECT_THAT(wordsOf(master), UnorderedElementsAre("first", "second", "third"));
    EXPECT_TRUE(anna.manager.DownloadAll());
    EXPECT_EQ(wordsOf(fileOf(annas)), wordsOf(master));
    EXPECT_TRUE(messages.shown().empty());
}

TEST_F(Sharing, AChangeThatAKilledProgramLeftIsSentLater)
{
    const auto annas = join(anna);
    // Writes to the copy without access or UpSync, which is the state a program leaves when it
    // dies between writing and sending.
    ASSERT_TRUE(WordFile(fileOf(annas)).add("unsent"));
    EXPECT_TRUE(anna.manager.CheckModifiedAll());
    // The master hasn't changed since the download, so the copy can simply be sent, although the
    // call is named for the other direction.
    EXPECT_EQ(anna.manager.DownSyncWithNetPath(Type, "//server/group/glossary"), 0);
    EXPECT_THAT(wordsOf(master), UnorderedElementsAre("first", "unsent"));
}

TEST_F(Sharing, ChangesThatCannotBeSentAreKeptInAFileOfTheirOwn)
{
    std::filesystem::remove(master); // a real one, which has a name
    ASSERT_TRUE(dictionary::DictionaryFile::create(master, "Terms", true));
    // Adds the words table to the dictionary just created, so the file has both a name and words
    // that can be compared.
    ASSERT_TRUE(WordFile(master).create() && WordFile(master).add("first"));
    const auto annas = join(anna), bens = join(ben);
    ASSERT_TRUE(WordFile(fileOf(annas)).add("unsent"));
    // Now both sides have changed: Anna's copy has "unsent" and the master has "second". Neither
    // can replace the other without losing a word.
    ASSERT_EQ(registerWord(ben, bens, "second"), 0);

    ASSERT_EQ(registerWord(anna, annas, "third"), 0);
    EXPECT_THAT(wordsOf(master), UnorderedElementsAre("first", "second", "third"));
    const platform::Path kept = annas.native() + "（未反映の変更）.udc";
    // The kept file is Anna's copy as it was before the master's version took its place, so it
    // lacks both "second" and "third".
    EXPECT_THAT(wordsOf(kept), UnorderedElementsAre("first", "unsent"));
    // The name inside the dictionary is marked as well as the file name, so the two can be told
    // apart when both are open.
    EXPECT_THAT(dictionary::DictionaryFile::open(kept, dictionary::DictionaryFile::Access::Read)->name(),
                HasSubstr("（未反映の変更）"));
    EXPECT_THAT(lastMessage(), HasSubstr(kept.string()));
    EXPECT_EQ(messages.shown().size(), 1u);
}

TEST_F(Sharing, AnUploadThatFailsIsMadeUpFor)
{
    const auto annas = join(anna);
    auto element = anna.manager.CreateElmObjFromDownloadPath(Type, annas);
    ASSERT_EQ(element->SharedExclusiveForNetFile(), 0);
    ASSERT_TRUE(WordFile(fileOf(annas)).add("second"));
    // The network name still points to root/share, which is now missing, as when a drive is
    // unplugged after access was gained.
    std::filesystem::rename(root / "share", root / "unplugged");
    EXPECT_TRUE(element->IsChangedModTimeForDLFile());
    const int code = element->UpSync();
    EXPECT_NE(code, 0);
    // Still an error, since the rescue can't reach the folder either. The message promises a later
    // transfer, which DownloadAll makes good below.
    EXPECT_NE(element->RescueUpSync(code), 0);
    EXPECT_THAT(lastMessage(), HasSubstr("次に共有ファイルを読み込むときに反映されます"));

    std::filesystem::rename(root / "unplugged", root / "share");
    EXPECT_THAT(wordsOf(master), UnorderedElementsAre("first"));
    EXPECT_TRUE(anna.manager.DownloadAll());
    EXPECT_THAT(wordsOf(master), UnorderedElementsAre("first", "second"));
}

TEST_F(Sharing, HalfAChangeNeverMeetsANewCopy)
{
    const auto annas = join(anna), bens = join(ben);
    const pid_t child = fork();
    if (child == 0) { // dies in a large change that has reached the file in part
        WordFile file(fileOf(annas));
        // With a cache of one page SQLite has to write changed pages into the file before the
        // commit. Leaving by _exit keeps the connection from being closed, so the journal that
        // could undo them stays behind.
        const bool begun =
            file.run("PRAGMA cache_size = 1") && file.run("BEGIN") &&
            file.run("WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 5000)"
                     " INSERT INTO words SELECT 'half' || i FROM n");
        _exit(begun ? 0 : 1);
    }
    int status = 0;
    waitpid(child, &status, 0);
    ASSERT_EQ(status, 0);
    // Makes sure that the case has arisen at all; without a journal the rest would prove nothing.
    ASSERT_TRUE(std::filesystem::exists(fileOf(annas).native() + "-journal"));

    // A newer master means that Anna's copy gets replaced. If the old journal stayed beside the
    // new file, SQLite would roll old pages back into it.
    ASSERT_EQ(registerWord(ben, bens, "second"), 0);
    ASSERT_TRUE(anna.manager.DownloadAll());
    EXPECT_TRUE(WordFile(fileOf(annas)).isSound());
    EXPECT_EQ(wordsOf(fileOf(annas)), wordsOf(master));
    EXPECT_TRUE(messages.shown().empty()); // nothing was lost that anybody had finished
}

TEST_F(Sharing, GarbageIsNotPassedOn)
{
    const auto annas = join(anna), bens = join(ben);
    // An empty copy must not count as a change to be sent; the master replaces it.
    std::filesystem::resize_file(fileOf(annas), 0);
    ASSERT_TRUE(anna.manager.DownloadAll());
    EXPECT_THAT(wordsOf(fileOf(annas)), UnorderedElementsAre("first"));

    // The other way round, the empty master is reported and Ben's copy keeps its word.
    std::filesystem::resize_file(master, 0);
    EXPECT_FALSE(ben.manager.DownloadAll());
    EXPECT_THAT(lastMessage(), HasSubstr("壊れています"));
    EXPECT_THAT(wordsOf(fileOf(bens)), UnorderedElementsAre("first"));
}

// The header is sound, and so is everything that a look at the file shows.
void damageInside(const platform::Path& file)
{
    std::string rows;
    // Enough rows to spread the table over more pages than the few before the place that is
    // overwritten.
    for (int i = 0; i < 2000; ++i)
        rows += (i ? ",('row" : "('row") + std::to_string(i) + "')";
    ASSERT_TRUE(WordFile(file).run("INSERT INTO words VALUES" + rows));
    // With pages of 4096 bytes, offset 12288 is the start of the fourth page. The header stands in
    // the first, so only a check that reads the contents notices the damage.
    std::fstream(file, std::ios::in | std::ios::out | std::ios::binary).seekp(3 * 4096)
        << std::string(4096, 'x');
}

TEST_F(Sharing, DamageDeepInAFileIsNotPassedOn)
{
    const auto annas = join(anna), bens = join(ben);
    damageInside(master);
    EXPECT_FALSE(ben.manager.DownloadAll());
    EXPECT_THAT(lastMessage(), HasSubstr("壊れています"));
    EXPECT_THAT(wordsOf(fileOf(bens)), UnorderedElementsAre("first"));
    platform::Path another;
    // A first download has to refuse the file as well, not only the renewal of an existing copy.
    EXPECT_EQ(ben.manager.Download(Type, ben.share / "glossary", another), SharedFileCode::Damaged);

    ASSERT_FALSE(platform::replaceFile(master, "")); // somebody puts a good one back
    // Ben's copy can serve as the good one because the damaged master was not passed on to it.
    std::filesystem::copy_file(fileOf(bens), master, std::filesystem::copy_options::overwrite_existing);
    ASSERT_TRUE(ben.manager.DownloadAll());
    damageInside(fileOf(bens)); // with changes that the master lacks
    // Succeeds, because the master is sound: it replaces the damaged copy, which is kept aside and
    // not sent.
    EXPECT_TRUE(ben.manager.DownloadAll());
    EXPECT_TRUE(WordFile(master).isSound());
    EXPECT_THAT(wordsOf(fileOf(bens)), UnorderedElementsAre("first"));
    EXPECT_THAT(lastMessage(), HasSubstr("（未反映の変更）"));
}

TEST_F(Sharing, ANewNameReachesTheMasterAndTheList)
{
    using dictionary::DictionaryFile;
    const platform::Path file = root / "share/names.udc";
    ASSERT_TRUE(DictionaryFile::create(file, "old", true));
    // Works with the network name alone, before anybody has a download copy.
    EXPECT_EQ(anna.manager.RenameDictionary(Type, "//server/group/names", "published"), 0);
    const auto copy = join(anna, "names");
    EXPECT_EQ(DictionaryFile::open(fileOf(copy), DictionaryFile::Access::Read)->name(), "published");

    const std::string name = platform::toCp932(u"用語集").text;
    // The name goes in as CP932 and stands in the file as UTF-8, while the title in the list
    // remains CP932.
    ASSERT_EQ(anna.manager.RenameDictionary(Type, copy, name), 0);
    EXPECT_EQ(DictionaryFile::open(file, DictionaryFile::Access::Read)->name(), "用語集");
    EXPECT_EQ(anna.manager.GetInfoFromDownloadPath(Type, copy)->title, name);
    // Renaming through the copy leaves it level with the master, so one's own new name isn't
    // reported as somebody's change.
    EXPECT_FALSE(anna.manager.CheckModifiedAll());
}

TEST_F(Sharing, TheListForgetsFilesThatAreGone)
{
    const auto annas = join(anna);
    std::filesystem::remove(master);
    EXPECT_TRUE(anna.manager.VerifyInfoDB().empty()); // the copy is still there
    ASSERT_EQ(anna.manager.DeleteFiles(Type, annas), 0);
    // With master and copy both gone, the entry is returned once and is no longer in the list.
    EXPECT_EQ(anna.manager.VerifyInfoDB().size(), 1u);
    EXPECT_TRUE(anna.manager.GetAllInfo().empty());
}

TEST_F(Sharing, AFreeNameIsFreeForAllFiles)
{
    // Neither file is called just "tm" plus one extension, yet each takes a base name: the first
    // "tm", the second "tm(2)". The first free one is therefore "tm(3)".
    std::ofstream(root / "share/tm.ja.tyi");
    std::ofstream(root / "share/tm(2).ty3-admin");
    platform::Path base = "//server/group/tm";
    ASSERT_TRUE(SharedFileNames::makeFree(SharedFileType::Memory, base));
    EXPECT_EQ(base, "//server/group/tm(3)");
}

} // namespace
