/*
 * Builds the named objects from files in runtimeFolder(). A mutex is a lock on its file; mappings,
 * events and semaphores are a SharedFile, which the first opener sizes and fills and later ones
 * map as it is. Events and semaphores keep two atomic words there: waiters try to take the first
 * one and sleep on it with a futex while it is 0, and whoever raises it wakes them. Opening and
 * closing a SharedFile happens under a lock on the folder, so that nobody joins a file that is
 * just being removed.
 */
#include "platform/system/named_objects.h"

#include "platform/files/file_lock.h"
#include "platform/system/system.h"

#include <fcntl.h>
#include <linux/futex.h>
#include <sys/file.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <sys/syscall.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <climits>
#include <cstdint>
#include <functional>

namespace platform {

namespace {

using Word = std::atomic<std::uint32_t>;
// The words are shared between processes, where a lock inside std::atomic would not be, and a
// futex is 32 bits wide.
static_assert(Word::is_always_lock_free && sizeof(Word) == 4);

constexpr int GuardWait = 10000; // milliseconds; the guard is held for a few system calls only
constexpr std::size_t LongestShownName = 60;

// The object's file: the readable part of its name, and a number that tells names apart which look the same
// there.
Path fileOf(const Path& folder, std::string_view name, std::string_view kind)
{
    std::string file;
    std::uint32_t number = 2166136261; // FNV-1a
    for (const char c : name) {
        // The number takes in the whole name, also what is cut off or replaced below: "a b" and
        // "a_b" both show as "a_b" but differ in their numbers.
        number = (number ^ static_cast<unsigned char>(c)) * 16777619;
        if (file.size() < LongestShownName)
            file += (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') ? c : '_';
    }
    return folder / (file + '-' + std::to_string(number) + std::string(kind));
}

// A mapped file that is fresh for the first one to open it. Everybody who has it open holds a shared lock,
// which the kernel releases for a killed process too: who gets the exclusive lock is alone.
class SharedFile
{
public:
    // Each early return leaves `address` null, which is how the objects know that they are not
    // valid. The guard must be held from before open() until the shared lock is taken: otherwise a
    // closing process could unlink the file in between, and the next opener would make a second
    // one of the same name.
    SharedFile(std::string_view name, std::string_view kind, std::size_t size,
               const std::function<void(void*)>& fill)
        : folder(runtimeFolder()), size(size)
    {
        if (folder.empty() || size == 0)
            return;
        FileLock guard(folder);
        if (!guard.acquire(GuardWait))
            return;
        path = fileOf(folder, name, kind);
        file = open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
        if (file < 0)
            return;
        // The exclusive lock fails as soon as anybody else has the file open. Getting it means
        // being the first, even if a killed process left the file behind.
        const bool existed = flock(file, LOCK_EX | LOCK_NB) != 0;
        // Cutting to 0 first throws away old contents; growing again gives zeros.
        if (!existed && (ftruncate(file, 0) != 0 || ftruncate(file, static_cast<off_t>(size)) != 0))
            return;
        map();
        if (!existed && address && fill)
            fill(address);
        // For the first opener this turns the exclusive lock into a shared one, after the contents
        // are complete; the others join it.
        flock(file, LOCK_SH);
    }

    ~SharedFile()
    {
        if (file < 0)
            return;
        FileLock guard(folder);
        if (address)
            munmap(address, size);
        // Without the guard the file stays. That does no harm: the next opener finds it unlocked
        // and starts it afresh.
        if (guard.acquire(GuardWait) && flock(file, LOCK_EX | LOCK_NB) == 0)
            unlink(path.c_str());
        close(file);
    }

    // It owns a descriptor and a mapping. The State objects below build theirs in place, so no
    // move is needed.
    SharedFile(const SharedFile&) = delete;
    SharedFile& operator=(const SharedFile&) = delete;

    void* data() const { return address; }
    Word* words() const { return static_cast<Word*>(address); }

private:
    void map()
    {
        struct stat status
        {};
        // Touching a mapped page beyond the end of the file would raise SIGBUS, so a different
        // size is refused.
        if (fstat(file, &status) != 0 || static_cast<std::size_t>(status.st_size) != size)
            return;
        void* const mapped = mmap(nullptr, size, PROT_READ | PROT_WRITE, MAP_SHARED, file, 0);
        if (mapped != MAP_FAILED)
            address = mapped;
    }

    Path folder, path;
    std::size_t size;
    int file = -1;
    void* address = nullptr;
};

// Tries until it succeeds or the time is over, sleeping while the word has the value 0.
template <class Try> bool waitUntil(Word& word, int milliseconds, Try tryOnce)
{
    using Clock = std::chrono::steady_clock;
    const auto end = Clock::now() + std::chrono::milliseconds(milliseconds);
    // The try comes before the look at the clock, so a limit of 0 still gives one attempt.
    while (!tryOnce()) {
        timespec rest{};
        if (milliseconds >= 0) {
            const auto left = std::chrono::nanoseconds(end - Clock::now()).count();
            if (left <= 0)
                return false;
            // 2500 ms left are 2'500'000'000 ns, thus 2 s and 500'000'000 ns.
            rest = {left / 1'000'000'000, left % 1'000'000'000};
        }
        // The kernel sleeps only if the word is still 0, so a change since the try is not missed.
        // Its result does not matter: after a wake, a signal or a timeout the loop tries again.
        // The futex is not a private one, as the waker may be another process.
        syscall(SYS_futex, &word, FUTEX_WAIT, 0, milliseconds < 0 ? nullptr : &rest, nullptr, 0);
    }
    return true;
}

// Always wakes everybody: a single one that was woken could be killed before it takes its turn.
void wakeAll(Word& word)
{
    syscall(SYS_futex, &word, FUTEX_WAKE, INT_MAX, nullptr, nullptr, 0);
}

} // namespace

struct NamedMutex::State
{
    FileLock lock;
};

NamedMutex::NamedMutex(std::string_view name)
{
    if (const Path folder = runtimeFolder(); !folder.empty())
        state.reset(new State{FileLock(fileOf(folder, name, ".mutex"))});
}

NamedMutex::~NamedMutex() = default;

bool NamedMutex::acquire(int milliseconds)
{
    return state && state->lock.acquire(milliseconds);
}
void NamedMutex::release()
{
    if (state)
        state->lock.release();
}

bool NamedMutex::isValid() const
{
    return state && state->lock.isValid();
}

struct NamedMapping::State
{
    SharedFile file;
};

NamedMapping::NamedMapping(std::string_view name, std::size_t size)
    : state(new State{SharedFile(name, ".mapping", size, nullptr)})
{}

NamedMapping::~NamedMapping() = default;
void* NamedMapping::data() const
{
    return state->file.data();
}
struct NamedEvent::State
{
    SharedFile file;
    // The word that waitUntil() sleeps on, so 0 has to mean "not set".
    Word& isSet() const { return file.words()[0]; }
    Word& manualReset() const { return file.words()[1]; }
};

NamedEvent::NamedEvent(std::string_view name, bool manualReset, bool set)
    : state(new State{SharedFile(name, ".event", 2 * sizeof(Word), [&](void* data) {
          static_cast<Word*>(data)[0] = set;
          static_cast<Word*>(data)[1] = manualReset;
      })})
{}

NamedEvent::~NamedEvent() = default;
bool NamedEvent::isValid() const
{
    return state->file.data();
}

void NamedEvent::set()
{
    if (!isValid())
        return;
    // Stored before the wake, or a woken waiter could still read 0 and go back to sleep.
    state->isSet() = 1;
    wakeAll(state->isSet());
}

bool NamedEvent::reset()
{
    return isValid() && state->isSet().exchange(0) != 0;
}

bool NamedEvent::isSet() const
{
    return isValid() && state->isSet() != 0;
}

bool NamedEvent::wait(int milliseconds)
{
    return isValid() && waitUntil(state->isSet(), milliseconds, [&] {
               // With manual reset the word is just read. Otherwise the exchange takes it, so of
               // several woken waiters one gets the 1 and the others sleep on.
               return (state->manualReset() ? state->isSet().load() : state->isSet().exchange(0)) != 0;
           });
}

struct NamedSemaphore::State
{
    SharedFile file;
    Word& count() const { return file.words()[0]; }
    Word& maximum() const { return file.words()[1]; }
};

NamedSemaphore::NamedSemaphore(std::string_view name, int initial, int maximum)
    : state(new State{SharedFile(name, ".semaphore", 2 * sizeof(Word), [&](void* data) {
          static_cast<Word*>(data)[0] = static_cast<std::uint32_t>(initial);
          static_cast<Word*>(data)[1] = static_cast<std::uint32_t>(maximum);
      })})
{}

NamedSemaphore::~NamedSemaphore() = default;
bool NamedSemaphore::isValid() const
{
    return state->file.data();
}

int NamedSemaphore::count() const
{
    return isValid() ? static_cast<int>(state->count()) : 0;
}

bool NamedSemaphore::release(int count)
{
    if (!isValid() || count <= 0)
        return false;
    const auto added = static_cast<std::uint32_t>(count);
    std::uint32_t old = state->count();
    do {
        // Written as a subtraction because old + added could overflow. With a maximum of 5 and a
        // count of 3, adding 2 passes and adding 3 is refused. It relies on the count not being
        // above the maximum.
        if (added > state->maximum() - old)
            return false;
    } while (!state->count().compare_exchange_weak(old, old + added));
    wakeAll(state->count());
    return true;
}

bool NamedSemaphore::wait(int milliseconds)
{
    return isValid() && waitUntil(state->count(), milliseconds, [&] {
               std::uint32_t old = state->count();
               // A failed exchange loads the present count into `old`, so the loop ends with 0
               // when others took the rest. After a success `old` is still the count from before,
               // which is above 0.
               while (old > 0 && !state->count().compare_exchange_weak(old, old - 1)) {
               }
               return old > 0;
           });
}

} // namespace platform
