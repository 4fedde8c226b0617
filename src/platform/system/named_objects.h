// Objects that several processes of one user share by name: a mutex, memory, events and semaphores.
//
// Names are compared with case and live in runtimeFolder(). An object exists as long as somebody has it open;
// the next one to open it finds it new. A process that is killed releases its mutex (a file lock) and leaves
// events and semaphores usable. Waiting takes a limit in milliseconds, -1 for none. When the runtime folder
// cannot be had, isValid() is false, waits fail at once and nothing is shared.
#pragma once

#include <cstddef>
#include <memory>
#include <string>
#include <string_view>

namespace platform {

// Objects of the same name exclude each other in one process too. Acquiring an owned mutex changes nothing.
class NamedMutex
{
public:
    explicit NamedMutex(std::string_view name);
    ~NamedMutex(); // releases it
    NamedMutex(const NamedMutex&) = delete;
    NamedMutex& operator=(const NamedMutex&) = delete;
    [[nodiscard]] bool acquire(int milliseconds = -1);
    void release();
    bool isValid() const;

private:
    struct State;
    std::unique_ptr<State> state;
};

// Zero-filled when made; every opener of the name sees the same bytes. The size must agree, else data() is
// null.
class NamedMapping
{
public:
    NamedMapping(std::string_view name, std::size_t size);
    ~NamedMapping();
    NamedMapping(const NamedMapping&) = delete;
    NamedMapping& operator=(const NamedMapping&) = delete;
    void* data() const; // null when it could not be made

private:
    struct State;
    std::unique_ptr<State> state;
};

// A set event lets one waiter through and is reset by that; with `manualReset` it lets all through until
// reset(). `manualReset` and `set` count for the one who makes it.
class NamedEvent
{
public:
    NamedEvent(std::string_view name, bool manualReset, bool set = false);
    ~NamedEvent();
    NamedEvent(const NamedEvent&) = delete;
    NamedEvent& operator=(const NamedEvent&) = delete;
    void set();
    bool reset(); // whether it was set: of several at once only one is told so
    bool isSet() const;
    bool isValid() const;
    [[nodiscard]] bool wait(int milliseconds = -1);

private:
    struct State;
    std::unique_ptr<State> state;
};

// `initial` and `maximum` count for the one who makes it.
class NamedSemaphore
{
public:
    NamedSemaphore(std::string_view name, int initial, int maximum);
    ~NamedSemaphore();
    NamedSemaphore(const NamedSemaphore&) = delete;
    NamedSemaphore& operator=(const NamedSemaphore&) = delete;
    bool isValid() const;
    int count() const;                         // of those that could pass now
    [[nodiscard]] bool release(int count = 1); // false when the maximum would be passed
    [[nodiscard]] bool wait(int milliseconds = -1);

private:
    struct State;
    std::unique_ptr<State> state;
};

} // namespace platform
