/*
 * Checks mutexes, mappings, events and semaphores that processes share by name. A forked Process
 * does its work inside the constructor and tells the parent through a named event how far it is,
 * or through its exit status how it ended. The parent kills it at a chosen moment and looks at
 * what the objects do then. The last test uses all of them together while users are killed at
 * random.
 */
#include "platform/system/named_objects.h"

#include <gmock/gmock.h>

#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <climits>
#include <csignal>
#include <functional>
#include <random>
#include <thread>
#include <utility>

using namespace platform;

namespace {

constexpr int Soon = 5000; // milliseconds: reached only when something is broken

// Another process; killed with the object unless its end has been waited for.
struct Process
{
    pid_t id;
    explicit Process(const std::function<bool()>& work) : id(fork())
    {
        // The child never returns from the constructor, so it cannot run the rest of the test as
        // well.
        if (id == 0)
            _exit(work() ? 0 : 1);
    }
    ~Process()
    {
        // 0 means that the end has been collected, -1 that fork() failed. For the system call
        // these stand for the own process group and for every process that may be signalled.
        if (id > 0)
            kill();
    }
    void kill()
    {
        ::kill(id, SIGKILL);
        // Forgets the number, which the system may give to another process once this one has been
        // waited for.
        waitpid(std::exchange(id, 0), nullptr, 0);
    }
    bool succeeded()
    {
        int status = 0;
        waitpid(std::exchange(id, 0), &status, 0);
        return WIFEXITED(status) && WEXITSTATUS(status) == 0;
    }
};

void sleepAWhile(std::mt19937& random, int most)
{
    std::this_thread::sleep_for(std::chrono::microseconds(random() % most));
}

TEST(NamedMutex, IsReleasedByAKilledOwner)
{
    NamedEvent owned("owned", false);
    Process owner([&] {
        NamedMutex mutex("m");
        if (!mutex.acquire())
            return false;
        // Set only once the mutex is held, so the parent's first acquire(20) surely meets an
        // owner.
        owned.set();
        return ::pause() == 0;
    });
    ASSERT_TRUE(owned.wait(Soon));
    // Case counts here, so "M" is another mutex. Two objects of one name shut each other out even
    // within one process.
    NamedMutex mutex("m"), same("m"), other("M");
    EXPECT_FALSE(mutex.acquire(20));
    EXPECT_TRUE(other.acquire(0));
    owner.kill();
    EXPECT_TRUE(mutex.acquire(Soon));
    EXPECT_FALSE(same.acquire(0));
    mutex.release();
    EXPECT_TRUE(same.acquire(0));
}

TEST(NamedMapping, IsSharedWhileOpenAndFreshAfterwards)
{
    {
        // The size is no round number, and the peer writes the very last byte, 4171. Another size
        // under the same name is refused while the mapping is open.
        NamedMapping mapping("map", 4172);
        ASSERT_TRUE(mapping.data());
        Process peer([] {
            NamedMapping same("map", 4172);
            static_cast<char*>(same.data())[4171] = 'x';
            return true;
        });
        EXPECT_TRUE(peer.succeeded());
        EXPECT_EQ(static_cast<char*>(mapping.data())[4171], 'x');
        EXPECT_EQ(NamedMapping("map", 100).data(), nullptr);
    }
    NamedEvent open("open", false);
    Process victim([&] {
        NamedMapping mapping("map", 8);
        static_cast<char*>(mapping.data())[0] = 'y';
        open.set();
        return ::pause() == 0;
    });
    ASSERT_TRUE(open.wait(Soon));
    victim.kill();
    // The victim never closed its mapping, yet neither its size of 8 nor its 'y' may be left over.
    NamedMapping fresh("map", 4172);
    EXPECT_EQ(static_cast<char*>(fresh.data())[0], 0);
}

TEST(NamedEvent, LetsOneOrAllThrough)
{
    // The first wait uses up "one", which starts set. "all" stays set until reset().
    NamedEvent one("one", false, true), all("all", true);
    EXPECT_TRUE(one.wait(0));
    EXPECT_FALSE(one.wait(0));
    EXPECT_FALSE(all.wait(10));
    // They ask for the other kind, but the event that exists decides, so one set() lets both
    // through whether they wait already or come later.
    Process first([] { return NamedEvent("all", false).wait(Soon); }),
        second([] { return NamedEvent("all", false).wait(Soon); });
    all.set();
    EXPECT_TRUE(first.succeeded());
    EXPECT_TRUE(second.succeeded());
    all.reset();
    EXPECT_FALSE(all.wait(0));
}

TEST(NamedSemaphore, CountsUpToItsMaximum)
{
    NamedSemaphore semaphore("s", 1, 2);
    EXPECT_TRUE(semaphore.wait(0));
    EXPECT_FALSE(semaphore.wait(0));
    // The count is 0 and the maximum 2. A release of 3 is refused whole, so the release of 2 still
    // fits; then one more is too many.
    EXPECT_FALSE(semaphore.release(3));
    EXPECT_TRUE(semaphore.release(2));
    EXPECT_FALSE(semaphore.release());
    EXPECT_FALSE(semaphore.release(0));
}

// Two processes hand work over through every kind of object while others that do the same are killed.
TEST(NamedObjects, StayUsableWhenUsersAreKilled)
{
    struct Shared
    {
        std::atomic<std::uint32_t> begun, done;
    };
    NamedMapping mapping("counts", sizeof(Shared));
    auto& shared = *static_cast<Shared*>(mapping.data());
    NamedMutex mutex("guard");
    // The maximum is out of reach, because a refused release would end a worker as a failure.
    NamedSemaphore work("work", 0, INT_MAX);
    NamedEvent stop("stop", true);
    const auto useAll = [&] {
        NamedMutex own("guard"); // the parent's would be the same lock
        while (!stop.wait(0)) {
            if (!own.acquire(Soon))
                return false;
            // A killed owner leaves the two apart; nobody else ever may.
            shared.begun = shared.done + 1;
            // With done at 7, begun became 8 and done now follows. A kill between the two steps
            // leaves 8 and 7, and the next owner sets begun anew from done.
            ++shared.done;
            const bool alone = shared.begun == shared.done;
            own.release();
            if (!alone || !work.release())
                return false;
        }
        return true;
    };
    Process survivor(useAll);
    std::mt19937 random(1);
    for (int round = 0; round < 60; ++round) {
        // The waiter is killed too, at the end of the round, if it is still waiting.
        Process victim(useAll), waiter([&] { return work.wait(Soon); });
        sleepAWhile(random, 8000);
        victim.kill();
        // Takes one unit a round, which the survivor can supply only if the victim's end left
        // mutex and semaphore working.
        ASSERT_TRUE(work.wait(Soon));
    }
    ASSERT_TRUE(mutex.acquire(Soon));
    mutex.release();
    stop.set();
    EXPECT_TRUE(survivor.succeeded());
    EXPECT_GT(shared.done, 60u);
}

} // namespace
