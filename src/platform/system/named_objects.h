// Objects that several processes of one user share by name: a mutex, memory, events and semaphores.
//
// Names live in a folder of the user's own. A process that is killed releases its mutex (a file lock) and
// leaves events and semaphores usable; waiting takes a limit in milliseconds, -1 for none.
#pragma once

#include <cstddef>
#include <memory>
#include <string>
#include <string_view>

namespace platform {

class NamedMutex
{
public:
    explicit NamedMutex(std::string_view name);
    ~NamedMutex(); // releases it
    NamedMutex(const NamedMutex&) = delete;
    NamedMutex& operator=(const NamedMutex&) = delete;
    [[nodiscard]] bool acquire(int milliseconds = -1);
    void release();
    bool owned() const;

private:
    struct State;
    std::unique_ptr<State> state;
};

// Zero-filled when made; every opener of the name sees the same bytes. The size must agree.
class NamedMapping
{
public:
    NamedMapping(std::string_view name, std::size_t size);
    ~NamedMapping();
    NamedMapping(const NamedMapping&) = delete;
    NamedMapping& operator=(const NamedMapping&) = delete;
    void* data() const; // null when it could not be made
    bool alreadyExisted() const;

private:
    struct State;
    std::unique_ptr<State> state;
};

class NamedEvent
{
public:
    NamedEvent(std::string_view name, bool manualReset, bool set = false);
    ~NamedEvent();
    void set();
    void reset();
    [[nodiscard]] bool wait(int milliseconds = -1);

private:
    struct State;
    std::unique_ptr<State> state;
};

class NamedSemaphore
{
public:
    NamedSemaphore(std::string_view name, int initial, int maximum);
    ~NamedSemaphore();
    [[nodiscard]] bool release(int count = 1); // false when the maximum would be passed
    [[nodiscard]] bool wait(int milliseconds = -1);

private:
    struct State;
    std::unique_ptr<State> state;
};

} // namespace platform
