/*
 * Sets two managers, and processes forked from the test, against one shared folder to check who
 * may write there, who is kept waiting and what survives a kill. A forked process has its own copy
 * of the test's memory, so it reports through files in the test's folder, which the parent polls
 * or reads afterwards. Changes follow one order: exclusive access through an element, then the
 * write to the local copy, then UpSync. Other tests put lists, links or a FIFO in the shared
 * folder themselves and then look at what the managers return and which files have changed.
 */
#include "sharing_fixture.h"

#include "platform/files/file.h"
#include "platform/system/system.h"

#include <fcntl.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <thread>

namespace {

using testing::HasSubstr;
using testing::IsSupersetOf;
using testing::UnorderedElementsAre;

constexpr char Colleague[] = "tanaka@pc-12";

// Runs work in a forked process for as long as the object lives. The process starts with a copy of
// the test's memory, so later changes to variables pass in neither direction.
class Child
{
public:
    template <class Work> explicit Child(Work work) : process(fork())
    {
        if (process == 0) {
            work();
            // _exit skips destructors and exit handlers; otherwise the child would tear down the
            // fixture's folder and go on with the parent's tests.
            _exit(0);
        }
    }
    ~Child() { kill(); }
    void kill()
    {
        // A failed fork leaves -1, and kill() would take -1 or 0 for whole groups of processes, so
        // only a positive id gets through.
        if (process > 0) {
            ::kill(process, SIGKILL);
            // Once the process is reaped, the system has closed its files, so callers can rely on
            // its being gone when kill() returns.
            waitpid(process, nullptr, 0);
        }
        // After an explicit kill() the destructor finds 0 and does nothing; by then the system may
        // have given the old id to another process.
        process = 0;
    }

private:
    pid_t process;
};

// Asks every 10 ms, up to 1000 times, so it gives up after about ten seconds. The condition is
// asked once more at the end, even when the loop stopped because it held, so it has to stay true.
bool waitFor(const std::function<bool()>& condition)
{
    for (int tries = 0; tries < 1000 && !condition(); ++tries)
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    return condition();
}

TEST_F(Sharing, AdministratorsDecideWhoWrites)
{
    const auto copy = join(anna);
    CsharedFileMgr& manager = anna.manager;
    const std::string own = CadminInfoParser::GetOwnAdminInfoStr().value();
    const platform::Path list = root / "share/glossary.udc-admin";
    // An empty list counts like no list at all. One bad line spoils the whole list: the last text
    // begins with the own key, yet the control character in its second line makes the result
    // AdministratorsUnreadable.
    const std::pair<std::string, int> cases[] = {
        {"", SharedFileCode::NotAdministered},
        {own + "\r\n" + Colleague, SharedFileCode::Success},
        {Colleague, SharedFileCode::DictionaryNotWritable},
        {own + "\nx\x01y", SharedFileCode::AdministratorsUnreadable},
    };
    EXPECT_EQ(manager.CheckWritePermission(Type, copy), SharedFileCode::NotAdministered); // no list
    for (const auto& [text, code] : cases) {
        ASSERT_FALSE(platform::replaceFile(list, text));
        EXPECT_EQ(manager.CheckWritePermission(Type, copy), code) << text;
        // The second network name leads to the same folder, so the same list has to decide. The
        // line before asks with the download copy instead of a network path.
        EXPECT_EQ(manager.CheckWritePermission(Type, "//backup-name/g/glossary"), code) << text;
    }
}

TEST_F(Sharing, AReadOnlyShareCanBeReadAndNotChanged)
{
    const auto annas = join(anna);
    // Succeeds because there is no list yet. From here on Anna is not on it, so she can't even
    // empty it again.
    ASSERT_EQ(anna.manager.UpdateAdminInfo(Type, annas, {Colleague}), 0);
    EXPECT_EQ(anna.manager.UpdateAdminInfo(Type, annas, {}), SharedFileCode::DictionaryNotWritable);
    const auto element = anna.manager.CreateElmObjFromDownloadPath(Type, annas);
    EXPECT_EQ(element->SharedExclusiveForNetFile(), SharedFileCode::DictionaryNotWritable);

    // Written straight into the master, past any manager, as a change from elsewhere. DownSync has
    // to fetch it although exclusive access was refused.
    ASSERT_TRUE(WordFile(master).add("second"));
    EXPECT_EQ(element->DownSync(), 0);
    EXPECT_THAT(wordsOf(fileOf(annas)), UnorderedElementsAre("first", "second"));
}

TEST_F(Sharing, TheListOfAdministratorsIsChangedByOneAtATime)
{
    const platform::Path base = "//server/group/glossary";
    ASSERT_EQ(anna.manager.CreateIniFile(Type, base), 0);
    EXPECT_EQ(anna.manager.CreateIniFile(Type, base), SharedFileCode::Exists);
    // The key belongs to the login and the computer, not to a manager, so it serves Ben as well as
    // Anna here.
    const std::string own = CadminInfoParser::GetOwnAdminInfoStr().value();
    auto open = anna.manager.OpenIniFile(Type, base);
    ASSERT_TRUE(open);
    // Both managers run in this one process, so the list must be closed to a second opener within
    // a process too. It is free again as soon as open is reset.
    EXPECT_FALSE(ben.manager.OpenIniFile(Type, base));
    EXPECT_EQ(ben.manager.UpdateAdminInfo(Type, base, {own}), SharedFileCode::InUse);
    open.reset();
    ASSERT_EQ(ben.manager.UpdateAdminInfo(Type, base, {own, Colleague}), 0);
    std::vector<std::string> keys;
    ASSERT_EQ(anna.manager.GetAdminInfoArray(Type, base, keys), 0);
    EXPECT_THAT(keys, UnorderedElementsAre(own, Colleague));
}

TEST(AdministratorKey, NamesOfAllKindsSurvive)
{
    // Only the bare @ separates account and computer; %40 is part of the account. %E5%B1%B1 is 山
    // in UTF-8, and the result holds it in CP932 as 8E 52.
    EXPECT_EQ(CadminInfoParser::ExtractUserAccount("%E5%B1%B1%40x@pc"), "\x8E\x52@x");
    EXPECT_EQ(CadminInfoParser::ExtractNetBiosName("a@PC-1"), "PC-1");
    // A key needs exactly one @ with something on both sides, no space, and two hexadecimal digits
    // after a percent sign: "%zz" has the wrong ones and "%4" is one short.
    for (const char* key : {"", "a", "@b", "a@", "a@b@c", "a b@c", "%zz@c", "a@%4"})
        EXPECT_FALSE(CadminInfoParser::IsValidAdminInfo(key)) << key;
}

TEST_F(Sharing, WhoKeepsOthersWaitingIsNamed)
{
    const auto annas = join(anna), bens = join(ben);
    const platform::Path ready = root / "ready";
    Child holder([&] {
        int code = 0;
        // The locker is made before the ready file, so the parent doesn't look before the attempt
        // has been made. It lasts as long as the process, which stays in pause().
        const auto locker = ben.manager.CreateOpenLocker(Type, bens, code);
        (void)!creat(ready.c_str(), 0600);
        pause();
    });
    ASSERT_TRUE(waitFor([&] { return std::filesystem::exists(ready); }));

    EXPECT_FALSE(anna.manager.WaitForAccess(Type, annas, 20));
    EXPECT_FALSE(anna.manager.CanOpen(Type, annas, CsharedFileMgr::OpenMode::Write));
    EXPECT_TRUE(anna.manager.CanOpen(Type, annas, CsharedFileMgr::OpenMode::Read));
    // The path is empty, so the dictionary's name in the message has to come from what the manager
    // already knows. The holder is shown with the test's own login and host, under which the child
    // runs.
    anna.manager.ShowErrorMessageForAnotherClientUsing(Type, "", {});
    EXPECT_THAT(lastMessage(),
                HasSubstr("「glossary」は、" + platform::loginName() + "@" + platform::hostName()));

    // SIGKILL leaves the holder no chance to run a destructor, so its death alone has to make the
    // dictionary free.
    holder.kill();
    EXPECT_TRUE(anna.manager.WaitForAccess(Type, annas, 2000));
}

// Order and repetition are lost in the set. A file that can't be read fails the test but doesn't
// stop the caller.
std::set<std::string> linesOf(const platform::Path& file)
{
    std::string text;
    EXPECT_FALSE(platform::readFile(file, text));
    platform::TextReader lines(text);
    std::set<std::string> all;
    for (std::string line; lines.readLine(line);)
        all.insert(line);
    return all;
}

// Whoever can write in the shared folder could name any file of the others.
TEST_F(Sharing, LinksInTheSharedFolderCostNobodyAFile)
{
    const auto annas = join(anna);
    const platform::Path own = root / "letter";
    ASSERT_FALSE(platform::replaceFile(own, "Dear Ben"));
    const platform::Path lock = root / "share/.glossary.udc.lock", list = root / "share/glossary.udc-admin";
    const auto element = anna.manager.CreateElmObjFromDownloadPath(Type, annas);
    for (const bool isSymbolic : {true, false}) {
        // Takes away a lock file left by join, or the symbolic link of the first round. remove()
        // deletes the link itself and not the letter it leads to.
        std::filesystem::remove(lock);
        isSymbolic ? std::filesystem::create_symlink(own, lock)
                   : std::filesystem::create_hard_link(own, lock);
        // A symbolic link in place of the lock is refused. A hard link can be locked, but the
        // letter behind it must keep its text, so nothing may be written into the lock file.
        EXPECT_EQ(element->SharedExclusiveForNetFile() == 0, !isSymbolic);
        EXPECT_EQ(linesOf(own), std::set<std::string>{"Dear Ben"});
    }
    std::filesystem::create_symlink(own, list);
    (void)anna.manager.UpdateAdminInfo(Type, annas, {CadminInfoParser::GetOwnAdminInfoStr().value()});
    EXPECT_EQ(linesOf(own), std::set<std::string>{"Dear Ben"});
}

TEST_F(Sharing, NothingBesideOrInASharedFileStopsAStart)
{
    const auto annas = join(anna);
    const platform::Path journal = master.native() + "-journal";
    // Opening a FIFO for reading blocks until somebody opens the other end. SQLite looks for a
    // journal of this name beside a database, so opening the master in place could hang here.
    ASSERT_EQ(mkfifo(journal.c_str(), 0600), 0);
    (void)anna.manager.DownloadAll(); // returns
    EXPECT_EQ(wordsOf(fileOf(annas)), std::set<std::string>{"first"});
    // The WordFile below opens the master itself and would meet the FIFO.
    std::filesystem::remove(journal);

    // What a column computes can take for ever.
    platform::Path copy;
    // A generated column makes the file count as damaged. The CHECK is accepted although the row
    // breaks it, a being 1 where more than 1 is asked for.
    const std::pair<std::string, int> columns[] = {{"b AS (a || a)", SharedFileCode::Damaged},
                                                   {"b CHECK (a > 1)", SharedFileCode::Success}};
    for (const auto& [column, code] : columns) {
        ASSERT_TRUE(WordFile(master).run("PRAGMA ignore_check_constraints = ON; DROP TABLE IF EXISTS more; "
                                         "CREATE TABLE more (a, " +
                                         column + "); INSERT INTO more (a) VALUES (1)"));
        EXPECT_EQ(ben.manager.Download(Type, ben.share / "glossary", copy), code) << column;
    }
    EXPECT_EQ(wordsOf(fileOf(copy)), std::set<std::string>{"first"});
}

// Appends the line as one string and flushes it, so notes from two processes don't overwrite each
// other and a later kill can't take back what was noted.
void note(const platform::Path& file, const std::string& word)
{
    std::ofstream(file, std::ios::app) << word + "\n" << std::flush;
}

// Registers words until it is killed. Notes those that stand in the copy, and those reported as shared.
void registerForEver(Translator& translator, const platform::Path& copy, const std::string& name,
                     const platform::Path& written, const platform::Path& shared)
{
    // The number also rises after a failed attempt, so names may have gaps but no word is tried
    // twice.
    for (int number = 0;; ++number) {
        auto element = translator.manager.CreateElmObjFromDownloadPath(SharedFileType::DictionaryEJ, copy);
        const std::string word = name + std::to_string(number);
        if (element->SharedExclusiveForNetFile() || !WordFile(copy.native() + ".udc").add(word))
            continue;
        // Each note follows the deed. A kill in between leaves a word that stands in a file but in
        // no note, which the test allows, since it asks only that noted words are found.
        note(written, word);
        if (!element->UpSync())
            note(shared, word);
        element.reset();
        std::this_thread::sleep_for(std::chrono::milliseconds(10)); // or nobody else has a turn
    }
}

TEST_F(Sharing, TwoProgramsThatAreKilledAtAnyTimeLoseNothing)
{
    const auto annas = join(anna), bens = join(ben);
    const platform::Path written = root / "written", shared = root / "shared";
    {
        // Ben's process runs through all eight lives of Anna's and is killed at the end of this
        // block, before the test starts to compare.
        const Child steady([&] { registerForEver(ben, bens, "ben", written, shared); });
        for (int life = 0; life < 8; ++life) {
            // Numbers start at 0 in each life, so the life is part of the name: "anna3-0" can't be
            // mistaken for "anna4-0".
            const std::string name = "anna" + std::to_string(life) + "-";
            const Child brief([&] { registerForEver(anna, annas, name, written, shared); });
            // Lives last from 60 to 235 ms in steps of 25, so that the kills fall at different
            // points of a registration.
            std::this_thread::sleep_for(std::chrono::milliseconds(60 + life * 25));
        }
    }
    // Either side may still have unsent words. Anna goes first, Ben then adds his, and her second
    // turn fetches what he brought; only then can both copies equal the master.
    EXPECT_TRUE(anna.manager.DownloadAll());
    EXPECT_TRUE(ben.manager.DownloadAll());
    EXPECT_TRUE(anna.manager.DownloadAll());

    const std::set<std::string> reported = linesOf(shared);
    // Without a reported word from each side the comparisons below would hold for an empty list
    // and prove nothing.
    for (const char* name : {"anna", "ben"})
        EXPECT_TRUE(std::ranges::any_of(reported, [&](auto& word) { return word.starts_with(name); }))
            << name;
    EXPECT_TRUE(WordFile(master).isSound());
    EXPECT_THAT(wordsOf(master), IsSupersetOf(reported));
    EXPECT_EQ(wordsOf(fileOf(annas)), wordsOf(master));
    EXPECT_EQ(wordsOf(fileOf(bens)), wordsOf(master));

    // What a killed program had written but not sent is in the master or was kept aside.
    std::set<std::string> all = wordsOf(master);
    for (const platform::Path& copy : {annas, bens})
        for (const platform::Path& file : platform::filesWithExtension(copy.parent_path(), ".udc"))
            all.merge(wordsOf(file));
    EXPECT_THAT(all, IsSupersetOf(linesOf(written)));
}

} // namespace
