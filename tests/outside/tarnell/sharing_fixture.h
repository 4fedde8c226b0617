// Two translators with folders of their own, who reach one shared folder by different network names.
#pragma once

#include "outside/tarnell/tarnell.h"
#include "platform/files/file_lock.h"
#include "platform/system/network_paths.h"

#include <gmock/gmock.h>
#include <signal.h>
#include <sqlite3.h>
#include <sys/wait.h>
#include <unistd.h>

#include <fstream>
#include <set>

// A small dictionary: its words tell which changes it holds.
class WordFile
{
public:
    // SQLite creates a missing file on the first write, which is what create() relies on.
    explicit WordFile(const platform::Path& file)
    {
        sqlite3_open(file.c_str(), &database);
        // Waits up to five seconds while another connection holds the database, instead of failing
        // at once.
        sqlite3_busy_timeout(database, 5000);
    }
    ~WordFile() { sqlite3_close(database); }
    WordFile(const WordFile&) = delete;
    WordFile& operator=(const WordFile&) = delete;

    // Takes several statements separated by semicolons and stops at the first that fails.
    bool run(const std::string& sql)
    {
        return sqlite3_exec(database, sql.c_str(), nullptr, nullptr, nullptr) == SQLITE_OK;
    }
    bool create() { return run("CREATE TABLE words(word TEXT)"); }
    bool add(const std::string& word) { return run("INSERT INTO words VALUES('" + word + "')"); }
    std::set<std::string> words() { return column("SELECT word FROM words"); }
    // A sound file gives the single row "ok". Faults give other rows and a failed query gives
    // none, and both count as unsound.
    bool isSound() { return column("PRAGMA integrity_check") == std::set<std::string>{"ok"}; }

private:
    // Collects the first column of each row. Equal values fall together, so a word that was added
    // twice can't be told from one added once.
    std::set<std::string> column(const char* sql)
    {
        std::set<std::string> values;
        sqlite3_exec(
            database, sql,
            [](void* all, int, char** value, char**) {
                static_cast<std::set<std::string>*>(all)->insert(value[0]);
                return 0;
            },
            &values, nullptr);
        return values;
    }
    sqlite3* database = nullptr;
};

// Somebody at another computer who has a shared file, until he goes or his time is over.
class BusyColleague
{
public:
    // Returns only after the child has reported through the pipe that it has the lock, so the file
    // is in use from the next statement on. With 0 microseconds the lock is held until the
    // destructor; otherwise the child ends by itself after that time.
    explicit BusyColleague(const platform::Path& file, unsigned microseconds = 0)
    {
        int ready[2];
        EXPECT_EQ(pipe(ready), 0);
        process = fork();
        if (process == 0) {
            // For "glossary.udc" this is ".glossary.udc.lock" in the same folder.
            platform::FileLock lock(file.parent_path() / ("." + file.filename().string() + ".lock"));
            const char isLocked = lock.acquire(0);
            (void)!write(ready[1], &isLocked, 1);
            microseconds ? usleep(microseconds) : pause();
            _exit(0);
        }
        char isLocked = 0;
        EXPECT_EQ(read(ready[0], &isLocked, 1), 1);
        EXPECT_TRUE(isLocked);
        close(ready[0]);
        close(ready[1]);
    }
    ~BusyColleague()
    {
        // A colleague whose time is over remains a zombie until waitpid, so the id is still his
        // and the signal hits nobody else.
        kill(process, SIGKILL);
        waitpid(process, nullptr, 0);
    }
    BusyColleague(const BusyColleague&) = delete;
    BusyColleague& operator=(const BusyColleague&) = delete;

private:
    pid_t process;
};

struct Translator
{
    Translator(const platform::Path& home, platform::Path shareName) : share(std::move(shareName))
    {
        if (!manager.Initialize(host, home / "user", home / "env"))
            ADD_FAILURE() << "no folders in " << home;
    }
    platform::Path share; // the network name this translator uses
    // Declared before the manager that is initialized with it, and therefore destroyed after it.
    SharedFileHost host;
    CsharedFileMgr manager;
};

class Sharing : public testing::Test
{
protected:
    static constexpr auto Type = SharedFileType::DictionaryEJ;

    void SetUp() override
    {
        std::filesystem::create_directory(root / "share");
        // Both names lead to one folder, so a change made under one has to be seen under the
        // other.
        ASSERT_TRUE(platform::setNetworkShare("//server/group", root / "share"));
        ASSERT_TRUE(platform::setNetworkShare("//backup-name/g", root / "share"));
        // Messages are recorded instead of shown. The former presenter is kept, because this one
        // dies with the fixture and TearDown has to put the other back.
        before = CmsgApi::instance().setPresenter(&messages);
        ASSERT_TRUE(WordFile(master).create());
        ASSERT_TRUE(WordFile(master).add("first"));
    }
    void TearDown() override { CmsgApi::instance().setPresenter(before); }

    // Takes part in sharing the dictionary; returns the download copy.
    static platform::Path join(Translator& translator, const std::string& name = "glossary")
    {
        platform::Path copy;
        // Download chooses the copy's path and fills it in, so it has to come before AddInfo,
        // which enters the pair in the translator's list.
        EXPECT_EQ(translator.manager.Download(Type, translator.share / name, copy), 0);
        EXPECT_TRUE(translator.manager.AddInfo({Type, translator.share / name, copy, "glossary"}));
        return copy;
    }
    static platform::Path fileOf(const platform::Path& base) { return base.native() + ".udc"; }
    static std::set<std::string> wordsOf(const platform::Path& file) { return WordFile(file).words(); }

    std::string lastMessage() const
    {
        const auto shown = messages.shown();
        return shown.empty() ? "" : platform::Path(shown.back().text).string();
    }

    // The order counts: root, master and the translators are built from what stands above them,
    // and destruction runs backwards, so the managers go before the folder. The translators are
    // also initialized before SetUp makes the network names known.
    platform::TemporaryFolder folder;
    const platform::Path root = folder.path();
    const platform::Path master = root / "share/glossary.udc";
    RecordingPresenter messages;
    MessagePresenter* before = nullptr;
    Translator anna{root / "anna", "//server/group"}, ben{root / "ben", "//backup-name/g"};
};
