// Entries that were reported as stored survive whatever happens to the process that stored them.
#include "engine/exchange/entry_writer.h"
#include "engine/exchange/transfer.h"
#include "tests/engine/test_memory.h"

#include <sqlite3.h>

#include <csignal>
#include <functional>

#include <sys/resource.h>
#include <sys/wait.h>

namespace mvtm {

// Sends a byte for every progress report.
class ProgressReporter : public TMCallback
{
public:
    // The descriptor is borrowed: whoever created the pipe closes it.
    explicit ProgressReporter(int pipe) : pipe(pipe) {}
    int IsAbort() override { return 0; }
    // One byte goes out per call, so the reader of the pipe can count the reports. A write that
    // fails returns Aborted instead of 0.
    int Progress(int) override { return write(pipe, "x", 1) == 1 ? 0 : Aborted; }
    int Importing(int, std::uint32_t, std::uint32_t, const char16_t*, TMEntry*, TMEntry*) override
    {
        return 0;
    }
    int Translating(int, int, std::intptr_t, const char16_t*, std::intptr_t, std::uint32_t, char16_t*,
                    std::intptr_t, std::intptr_t, int*) override
    {
        return 1;
    }

private:
    const int pipe;
};

// Fixture for tests that fork. SQLite connections must not be carried across a fork, so a test
// closes its memory before it starts a child, and the child opens one of its own.
class SurvivalTest : public MemoryTest
{
protected:
    // Runs `work` in a process of its own and kills it a moment after it has sent that many bytes through its
    // pipe, unless it ends before. Returns how many it sent in all.
    template <class Work> std::int64_t runAndKill(std::int64_t bytes, int microseconds, Work work)
    {
        int ends[2];
        EXPECT_EQ(pipe(ends), 0);
        const pid_t child = fork();
        // The child is a copy of the test process: failures recorded by gtest macros in here would
        // not reach the parent. What the parent learns comes through the pipe and the file.
        if (child == 0) {
            work(ends[1]);
            // Leaves without unwinding. Returning would run the rest of the test in the child, and
            // the fixture's destructor would remove the folder the parent still needs.
            _exit(0);
        }
        // The parent must give up its copy of the writing end. Otherwise read() would not see the
        // end of the pipe after the child's death, and the loops below would hang.
        close(ends[1]);
        std::int64_t sent = 0;
        char byte = 0;
        // Ends at the wanted count or when the child has gone. With `bytes` 0 nothing is read here
        // and the child may be killed before it has opened anything.
        while (sent < bytes && read(ends[0], &byte, 1) == 1)
            ++sent;
        usleep(static_cast<useconds_t>(microseconds));
        // Does no harm if the child has already ended: its process id stays reserved until
        // waitpid() collects it.
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        // Bytes sent between the last read and the kill are still in the pipe. They were reported
        // as well and have to count.
        while (read(ends[0], &byte, 1) == 1)
            ++sent;
        close(ends[0]);
        return sent;
    }

    void expectSound()
    {
        Connection connection(path("test.ty3"), Connection::Access::Write);
        // SQLite answers with the single row `ok` for an intact file, and with descriptions of the
        // damage otherwise.
        Query check(connection, "PRAGMA integrity_check");
        ASSERT_TRUE(check.next());
        EXPECT_EQ(check.utf8(0), "ok");
    }

    // Entries 0, 1, 2 … without a gap, each with both texts.
    void expectSamples(const Ref<Memory>& memory, std::int64_t count)
    {
        const auto entries = all(memory);
        // A failing ASSERT leaves just this helper, not the test that called it. Checking the size
        // first keeps the loop below within the vector.
        ASSERT_EQ(std::ssize(entries), count);
        ASSERT_EQ(memory->GetEntryCount(), count);
        for (std::int64_t i = 0; i < count; ++i)
            ASSERT_EQ(entries[i].segments, sample::pair(static_cast<std::uint64_t>(i)).segments) << i;
    }
};

TEST_F(SurvivalTest, KilledWhileRegistering)
{
    newMemory()->Close();
    std::int64_t stored = 0;
    for (int run = 0; run < 12; ++run) {
        // The run number sets both the reports to wait for (0 to 11) and the delay (0 to 7700
        // microseconds), so the kills hit different moments, from before the first entry to well
        // into the work.
        const std::int64_t reported = runAndKill(run, run * 700, [&](int report) {
            const auto memory = open();
            memory->Open();
            // Goes on where the last run ended, which keeps the samples free of gaps. A byte is
            // sent after add() has returned Ok, so each byte stands for an entry that must
            // survive.
            for (std::int64_t i = stored;; ++i)
                if (add(memory, sample::pair(static_cast<std::uint64_t>(i))) != Ok ||
                    write(report, "x", 1) != 1)
                    _exit(1);
        });
        const auto memory = open();
        // With 10 entries stored before and 4 reported, 14 or 15 are right: the child can die
        // between storing an entry and sending its byte.
        const std::int64_t found = memory->GetEntryCount();
        // The one being stored when the process died may be there or not.
        ASSERT_GE(found, stored + reported);
        ASSERT_LE(found, stored + reported + 1);
        expectSamples(memory, found);
        // Takes the count found, not the one reported; otherwise an entry that was stored but not
        // reported would be added again.
        stored = found;
    }
    // Without this the test would also pass if no child had managed to store anything.
    EXPECT_GT(stored, 0);
    expectSound();
}

TEST_F(SurvivalTest, KilledWhileImporting)
{
    constexpr std::int64_t Entries = 6000, Batch = 250;
    const auto writer = openEntryWriter({path("pairs.tmx"), FormatTmx, "", {English, Japanese}, {}});
    for (std::uint64_t i = 0; i < Entries; ++i)
        writer->write(sample::pair(i));
    writer->finish();
    const ImportRequest request{path("pairs.tmx"), FormatAuto, "", nullptr, {}, Batch};

    newMemory()->Close();
    for (int run = 0; run < 8; ++run) {
        // Waits for 5, 18, 31 … 96 reports, so later runs tend to be killed further into the
        // import. Each run starts again at the beginning of the same file.
        runAndKill(5 + run * 13, run * 900, [&](int pipe) {
            ProgressReporter reporter(pipe);
            // The listener goes into a copy, because the last import below uses `request` without
            // one.
            ImportRequest reported = request;
            reported.listener = &reporter;
            const auto memory = open();
            memory->Open();
            importEntries(*memory->shared(), reported);
        });
        const auto memory = open();
        // The 6000 pairs make 24 batches of 250. A count such as 1600 would mean that part of a
        // batch had been kept.
        EXPECT_EQ(memory->GetEntryCount() % Batch, 0) << "a batch is stored whole";
        expectSamples(memory, memory->GetEntryCount());
    }
    const auto memory = open();
    memory->Open();
    const std::int64_t before = memory->GetEntryCount();
    const ImportCounts rest = importEntries(*memory->shared(), request);
    // What the killed runs left is recognised and skipped: with 1500 entries there, 1500 are
    // skipped and 4500 imported.
    EXPECT_EQ(rest.skipped, before);
    EXPECT_EQ(rest.imported, Entries - before);
    expectSamples(memory, Entries);
    expectSound();
}

// Killed in the middle of a change that has reached the file in part.
TEST_F(SurvivalTest, WhatAnOlderMemoryLeftBehindDamagesNoNewOne)
{
    newMemory()->Close();
    const pid_t child = fork();
    if (child == 0) {
        Connection connection(path("test.ty3"), Connection::Access::Write);
        // With a cache this small SQLite has to write changed pages to the file before the commit,
        // and it must first save their old content in the journal.
        connection.run("PRAGMA cache_size = 1");
        connection.run("BEGIN");
        connection.run("WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 5000)"
                       " INSERT INTO entry (comment) SELECT 'half' || i FROM n");
        // Neither commits nor closes the connection: closing would roll the change back and remove
        // the journal this test needs.
        _exit(0);
    }
    waitpid(child, nullptr, 0);
    ASSERT_TRUE(std::filesystem::exists(path("test.ty3-journal")));
    Engine* const engine = new Engine;
    const Ref owned(engine);
    const int languages[] = {English, Japanese};
    // The refused call must leave the journal alone, since it is what turns the half-changed file
    // back into a sound one.
    EXPECT_EQ(engine->CreateMemory(path("test.ty3").c_str(), UserMemory, languages, 2), CannotCreate);
    ASSERT_TRUE(std::filesystem::exists(path("test.ty3-journal"))) << "a memory that exists needs its own";

    // Now the journal has lost its file. If it stayed beside a new file of the same name, SQLite
    // could take it for that file's own and play old pages into it.
    std::filesystem::remove(path("test.ty3"));
    const auto memory = newMemory();
    EXPECT_EQ(add(memory, sample::pair(0)), Ok);
    memory->Close();
    expectSamples(memory, 1);
    expectSound();
}

TEST_F(SurvivalTest, TwoProgramsUseOneMemory)
{
    constexpr std::uint64_t Each = 60;
    newMemory()->Close();
    const pid_t child = fork();
    // Both processes run the same block: the parent adds samples 0 to 59, the child 60 to 119.
    const std::uint64_t first = child == 0 ? Each : 0;
    int failures = 0;
    {
        const auto memory = open();
        for (std::uint64_t i = first; i < first + Each; ++i) {
            // Opening and closing around each entry lets the two processes take turns instead of
            // one holding the memory throughout.
            memory->Open();
            failures += add(memory, sample::pair(i)) != Ok;
            memory->Close();
        }
    }
    // The exit status carries the child's failures to the parent. At most 60 fit into its eight
    // bits, and `status` is 0 just when the child ended normally without a failure.
    if (child == 0)
        _exit(failures);
    int status = -1;
    waitpid(child, &status, 0);
    EXPECT_EQ(failures, 0);
    EXPECT_EQ(status, 0);
    EXPECT_EQ(open()->GetEntryCount(), 2 * Each);
    EXPECT_EQ(all(open()).size(), 2 * Each);
}

// What happens right after SQLite has removed its journal, which makes a change final: flushing the
// folder can fail, and another program can exchange the file.
class AfterCommit
{
public:
    explicit AfterCommit(std::function<void()> event) : vfs(sqlite3_vfs_find(nullptr))
    {
        // Static, because SQLite calls a plain function that has no object to look in. So one
        // AfterCommit can exist at a time.
        happens = std::move(event);
        vfs->xSetSystemCall(vfs, "unlink", reinterpret_cast<sqlite3_syscall_ptr>(removeJournal));
    }
    ~AfterCommit()
    {
        // A null pointer gives SQLite back its own function. Both are reset, though
        // "openDirectory" is replaced only if failToFlush() has run.
        vfs->xSetSystemCall(vfs, "unlink", nullptr);
        vfs->xSetSystemCall(vfs, "openDirectory", nullptr);
    }
    // The folder that is to be flushed turns out to be something that cannot be.
    static void failToFlush()
    {
        sqlite3_vfs* const vfs = sqlite3_vfs_find(nullptr);
        vfs->xSetSystemCall(vfs, "openDirectory", reinterpret_cast<sqlite3_syscall_ptr>(openPipe));
    }

private:
    static int removeJournal(const char* path)
    {
        // The file is really removed before the event happens, so the change is already final by
        // then.
        const int result = unlink(path);
        // Emptied before the call, so the event happens once and later removals go through
        // untouched.
        if (const auto event = std::exchange(happens, nullptr))
            event();
        return result;
    }
    static int openPipe(const char*, int* descriptor)
    {
        // fsync() fails on a pipe, so opening the folder succeeds and flushing it does not. SQLite
        // gets the reading end and closes it itself.
        int ends[2];
        if (pipe(ends) != 0)
            return SQLITE_CANTOPEN;
        close(ends[1]);
        *descriptor = ends[0];
        return SQLITE_OK;
    }

    static inline std::function<void()> happens;
    sqlite3_vfs* const vfs;
};

TEST_F(SurvivalTest, WhatIsStoredIsReportedAsStored)
{
    const auto memory = newMemory();
    {
        const AfterCommit failure(AfterCommit::failToFlush);
        // SQLite sees an error after the point of no return. The entry is in the file, so a
        // failure reported here would be untrue.
        EXPECT_EQ(add(memory, sample::pair(0)), Ok);
    }
    {
        // The copy is made after the commit and so contains entry 1; renaming it puts a different
        // file with the same content under the old name.
        const AfterCommit exchange([&] {
            std::filesystem::copy_file(path("test.ty3"), path("copy"));
            std::filesystem::rename(path("copy"), path("test.ty3"));
        });
        EXPECT_EQ(add(memory, sample::pair(1)), Ok) << "the new file holds it already";
    }
    // Shows that the memory goes on with the file now under that name: an entry written to the
    // replaced one would be missing below.
    EXPECT_EQ(add(memory, sample::pair(2)), Ok);
    expectSamples(memory, 3);
}

// A limit on the size of files stands for a full disk.
TEST_F(SurvivalTest, AFullDiskIsReportedAndCostsNothing)
{
    newMemory()->Close();
    // No count is ever reached, so the parent reads until the child ends by itself.
    const std::int64_t reported = runAndKill(INT64_MAX, 0, [&](int report) {
        // By default this signal ends the process. Ignored, it lets the write fail with an error
        // that add() can report.
        signal(SIGXFSZ, SIG_IGN);
        // Holds in the child alone, so the parent can open the memory without it.
        const rlimit limit{75000, 75000};
        setrlimit(RLIMIT_FSIZE, &limit);
        const auto memory = open();
        memory->Open();
        for (std::uint64_t i = 0; add(memory, sample::pair(i)) == Ok; ++i)
            if (write(report, "x", 1) != 1)
                _exit(1);
    });
    EXPECT_GT(reported, 0);
    // The count must match exactly: the entry that was refused may not have been left behind.
    expectSamples(open(), reported);
    expectSound();
}

} // namespace mvtm
