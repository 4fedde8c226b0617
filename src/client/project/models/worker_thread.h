// Long work beside the window that started it: one thread, and tasks that run on it one at a time.
//
// The owner keeps thread and tasks together and calls Shutdown() before any of them, or anything that a task
// uses, is destroyed. Shutdown() asks the tasks to stop and then waits until the thread has ended, however
// long that takes. So a task that waits for an answer from the owner's thread must give up when Cancel() is
// called.
#pragma once

#include <cstddef>
#include <memory>

namespace mavo {

class AsyncTask;

class FixedWorkerThread
{
public:
    static constexpr std::size_t MostTasks = 63;

    FixedWorkerThread();
    ~FixedWorkerThread(); // shuts down
    FixedWorkerThread(const FixedWorkerThread&) = delete;
    FixedWorkerThread& operator=(const FixedWorkerThread&) = delete;

    [[nodiscard]] bool Initialize(); // false when no thread can be had
    void Shutdown();

private:
    friend class AsyncTask;
    struct State;
    std::unique_ptr<State> state;
};

class AsyncTask
{
public:
    explicit AsyncTask(FixedWorkerThread& worker) : worker(worker) {}
    virtual ~AsyncTask() { Unregister(); }
    AsyncTask(const AsyncTask&) = delete;
    AsyncTask& operator=(const AsyncTask&) = delete;

    // False when the thread has its full number of tasks.
    [[nodiscard]] bool Register();
    void Unregister();
    // Returns when the work has begun. False when it cannot: the thread does not run, or the task is not
    // registered.
    [[nodiscard]] bool Start();
    // Waits until no work is going on; -1 for ever.
    [[nodiscard]] bool WaitDone(int milliseconds = -1);

protected:
    // On the worker thread. An exception that leaves it ends the work and is traced.
    virtual void Run() = 0;
    // On the thread that shuts down, possibly while Run() is at work: make it end soon.
    virtual void Cancel() {}

private:
    friend class FixedWorkerThread;
    FixedWorkerThread& worker;
    bool isRegistered = false, isRequested = false, isRunning = false;
    unsigned timesBegun = 0;
};

} // namespace mavo
