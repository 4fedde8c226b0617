// A word processor's add-in without its word processor: one request to the editor on the command line. It
// uses nothing of the editor, only what docs/word-processor-link.md says, and can serve as an example.
//
//     add_in FOLDER title TEXT          add_in FOLDER translate TEXT     prints the translation
//     add_in FOLDER direction           add_in FOLDER register
//     add_in FOLDER listen              prints what the editor's next request wants
//     add_in FOLDER send TEXT           as translate, without waiting
//     add_in FOLDER many NUMBER         asks for so many translations, each as soon as it has the last one
//     add_in FOLDER fetch               prints the translation that is there, or "none"
//
// and, to see that the editor bears it:
//
//     add_in FOLDER die                 while it has the record
//     add_in FOLDER stall               until it has lost the record, and writes then
//     add_in FOLDER rubbish             into every byte of it
//     add_in FOLDER deaf                takes the editor's next request without a word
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
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <ctime>
#include <functional>
#include <string>
#include <string_view>
#include <thread>

using namespace std::chrono_literals;
using Word = std::atomic<std::uint32_t>;

namespace {

constexpr int AnswerLimit = 2000; // milliseconds

struct Record
{
    std::uint32_t writer, requestId, command;
    char reserved[60];
    std::uint32_t length;
    char data[4096];
};

[[noreturn]] void fail(const std::string& why)
{
    std::fprintf(stderr, "%s\n", why.c_str());
    std::exit(1);
}

void* openShared(const std::string& file, std::size_t size)
{
    for (;;) {
        const int handle = open(file.c_str(), O_RDWR | O_CLOEXEC);
        if (handle < 0)
            fail("no editor: " + file);
        struct stat opened, named;
        // The last one to close a file removes it.
        if (flock(handle, LOCK_SH) != 0 || fstat(handle, &opened) != 0 || stat(file.c_str(), &named) != 0 ||
            opened.st_ino != named.st_ino) {
            close(handle);
            continue;
        }
        void* const memory = mmap(nullptr, size, PROT_READ | PROT_WRITE, MAP_SHARED, handle, 0);
        if (memory == MAP_FAILED)
            fail("cannot map " + file);
        return memory; // handle and lock stay until the process ends
    }
}

bool waitFor(Word& word, int milliseconds, const std::function<bool()>& tryOnce)
{
    const auto end = std::chrono::steady_clock::now() + std::chrono::milliseconds(milliseconds);
    while (!tryOnce()) {
        const auto left = std::chrono::nanoseconds(end - std::chrono::steady_clock::now()).count();
        if (left <= 0)
            return false;
        const timespec rest{left / 1'000'000'000, left % 1'000'000'000};
        syscall(SYS_futex, &word, FUTEX_WAIT, 0, &rest, nullptr, 0);
    }
    return true;
}

void set(Word& word)
{
    word = 1;
    syscall(SYS_futex, &word, FUTEX_WAKE, INT_MAX, nullptr, nullptr, 0);
}

class Link
{
public:
    explicit Link(const std::string& folder)
        : record(static_cast<Record*>(
              openShared(folder + "/RUK_VorbeV11_VorbeComm_FileMap-709774684.mapping", sizeof(Record)))),
          isFree(word(folder + "/RUK_VorbeV11_VorbeComm_Semaphore-880915446.semaphore")),
          isWaiting(word(folder + "/RUK_VorbeV11_VorbeComm_EventRcv-368553127.event")),
          isTaken(word(folder + "/RUK_VorbeV11_VorbeComm_EventAck-1641628741.event"))
    {}

    void acquire()
    {
        if (!waitFor(isFree, 3 * AnswerLimit, [&] { return isFree.exchange(0) == 1; }))
            fail("the link stays busy");
    }
    void release() { set(isFree); }

    void send(std::uint32_t command, std::uint32_t requestId, std::string_view data)
    {
        acquire();
        write(command, requestId, data);
    }
    void write(std::uint32_t command, std::uint32_t requestId, std::string_view data)
    {
        Record made{};
        made.requestId = requestId;
        made.command = command;
        made.length = std::uint32_t(data.copy(made.data, sizeof made.data));
        *record = made;
        hand();
    }
    void hand()
    {
        isTaken = 0;
        set(isWaiting);
        if (waitFor(isTaken, AnswerLimit, [&] { return isTaken.exchange(0) == 1; }))
            return; // the editor has released the record
        isWaiting = 0;
        release();
        fail("the editor does not answer");
    }

    bool receive(Record& received, int milliseconds)
    {
        const auto end = std::chrono::steady_clock::now() + std::chrono::milliseconds(milliseconds);
        while (std::chrono::steady_clock::now() < end) {
            if (isWaiting && record->writer == 1) {
                received = *record;
                isWaiting = 0;
                set(isTaken);
                release();
                return true;
            }
            std::this_thread::sleep_for(10ms);
        }
        return false;
    }

    Record* const record;

private:
    static Word& word(const std::string& file)
    {
        return *static_cast<Word*>(openShared(file, 2 * sizeof(Word)));
    }

public:
    Word &isFree, &isWaiting, &isTaken;
};

// Asks until the editor has an answer. Empty: it had none so many times.
std::string ask(Link& link, std::uint32_t command, int most = 60)
{
    const std::uint32_t id = std::uint32_t(getpid());
    for (int tries = 0; tries < most; ++tries) {
        link.send(command, id, {});
        Record answer;
        while (link.receive(answer, 500))
            if (answer.command == command && answer.requestId == id)
                return {answer.data, std::min<std::size_t>(answer.length, sizeof answer.data)};
    }
    return {};
}

} // namespace

int main(int count, char** arguments)
{
    if (count < 3)
        fail("add_in FOLDER REQUEST [TEXT]");
    Link link(arguments[1]);
    const std::string_view request = arguments[2], text = count > 3 ? arguments[3] : "";
    Record received;
    if (request == "title") {
        link.send(1, 0, text);
    } else if (request == "send") {
        link.send(2, 0, text);
    } else if (request == "translate") {
        link.send(2, 0, text);
        const std::string translation = ask(link, 3);
        if (translation.empty())
            fail("no answer");
        std::puts(translation.c_str());
    } else if (request == "many") {
        for (int number = 1; number <= std::atoi(arguments[3]); ++number) {
            const std::string sentence = std::to_string(number);
            link.send(2, 0, sentence);
            const std::string translation = ask(link, 3, 1);
            if (translation != sentence)
                fail(sentence + " became " + translation);
        }
    } else if (request == "fetch") {
        const std::string translation = ask(link, 3, 1);
        std::puts(translation.empty() ? "none" : translation.c_str());
    } else if (request == "direction") {
        const std::string direction = ask(link, 4);
        if (direction.empty())
            fail("no answer");
        std::puts(direction[0] == 1 ? "Japanese to English" : "English to Japanese");
    } else if (request == "register") {
        link.send(5, 0, "\1");
    } else if (request == "listen") {
        if (!link.receive(received, 10'000))
            fail("nothing came");
        std::printf("%u %d\n", received.command, received.data[0]);
    } else if (request == "die") {
        link.acquire();
    } else if (request == "stall") {
        link.acquire();
        while (!link.isFree)
            std::this_thread::sleep_for(10ms);
        link.write(99, 0, "late");
    } else if (request == "rubbish") {
        link.acquire();
        std::memset(static_cast<void*>(link.record), 0xEE, sizeof(Record));
        link.isWaiting = 1;
    } else if (request == "deaf") {
        while (!link.isWaiting || link.record->writer != 1)
            std::this_thread::sleep_for(1ms);
        link.isWaiting = 0;
    } else {
        fail("no such request");
    }
    return 0;
}
