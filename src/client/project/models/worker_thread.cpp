/*
 * Runs registered tasks one at a time on a single thread. One mutex guards the task list and the
 * tasks' flags, and one condition variable announces their changes. Start() sets a request, work()
 * takes it up and counts the beginning, and WaitDone() waits until both request and run are over.
 * Run() and Cancel() are called without the lock.
 */
#include "client/project/models/worker_thread.h"

#include "outside/kelpra/kelpra.h"

#include <algorithm>
#include <chrono>
#include <condition_variable>
#include <mutex>
#include <system_error>
#include <thread>
#include <vector>

namespace mavo {

struct FixedWorkerThread::State
{
    std::mutex guard; // of all that follows and of the tasks' own state
    std::condition_variable changed;
    std::vector<AsyncTask*> tasks;
    std::thread thread;
    bool isStopping = false;

    bool isRunning() const { return thread.joinable() && !isStopping; }

    // The lock is released just for the run itself, so other threads can request, cancel or wait
    // meanwhile.
    void work()
    {
        std::unique_lock lock(guard);
        while (AsyncTask* task = waitForRequest(lock)) {
            task->isRequested = false;
            task->isRunning = true;
            // Start() watches this count and not isRunning, because a short run may be over before
            // the waiting thread wakes.
            ++task->timesBegun;
            changed.notify_all();
            lock.unlock();
            run(*task);
            lock.lock();
            task->isRunning = false;
            changed.notify_all();
        }
    }

    // Null when the thread is to end.
    AsyncTask* waitForRequest(std::unique_lock<std::mutex>& lock)
    {
        auto requested = tasks.end();
        // The search is repeated at each wake-up, since the list may have changed during the wait.
        // Among several requests the task registered first wins. The iterator stays valid
        // afterwards because the lock is still held.
        changed.wait(lock, [&] {
            requested = std::find_if(tasks.begin(), tasks.end(),
                                     [](const AsyncTask* task) { return task->isRequested; });
            return isStopping || requested != tasks.end();
        });
        // Stopping goes before a pending request; requested may then be the end of the list and
        // must not be read.
        return isStopping ? nullptr : *requested;
    }

    // An exception leaving the thread function would end the whole program, and work() would not
    // get to clear isRunning.
    static void run(AsyncTask& task)
    {
        try {
            task.Run();
        } catch (const std::exception& failure) {
            TRACE_LINE(TraceLevel::Error, failure.what());
        } catch (...) {
            TRACE_LINE(TraceLevel::Error, "a task ended with an unknown exception");
        }
    }
};

FixedWorkerThread::FixedWorkerThread() : state(std::make_unique<State>()) {}
FixedWorkerThread::~FixedWorkerThread()
{
    Shutdown();
}

bool FixedWorkerThread::Initialize()
{
    const std::lock_guard lock(state->guard);
    // A repeated call keeps the existing thread. After Shutdown() has joined it, a new one can be
    // started.
    if (state->thread.joinable())
        return true;
    try {
        state->thread = std::thread([this] { state->work(); });
    } catch (const std::system_error&) {
        return false;
    }
    return true;
}

void FixedWorkerThread::Shutdown()
{
    std::unique_lock lock(state->guard);
    if (!state->isRunning())
        return;
    state->isStopping = true;
    state->changed.notify_all();
    // Cancel() is called on a copy without the lock, so it may use functions that take it. The
    // worker also needs the lock to finish its run, so joining while holding it would never end.
    const std::vector<AsyncTask*> tasks = state->tasks;
    lock.unlock();
    for (AsyncTask* task : tasks)
        task->Cancel();
    state->thread.join();
    lock.lock();
    // isRunning() stays false even so, because the joined thread is no longer joinable.
    state->isStopping = false;
    // Requests that were not taken up are dropped; otherwise WaitDone() would go on waiting and a
    // later Initialize() would run them.
    for (AsyncTask* task : state->tasks)
        task->isRequested = false;
    state->changed.notify_all();
}

bool AsyncTask::Register()
{
    const std::lock_guard lock(worker.state->guard);
    std::vector<AsyncTask*>& tasks = worker.state->tasks;
    if (!isRegistered && tasks.size() < FixedWorkerThread::MostTasks) {
        tasks.push_back(this);
        isRegistered = true;
    }
    return isRegistered;
}

void AsyncTask::Unregister()
{
    const std::lock_guard lock(worker.state->guard);
    std::erase(worker.state->tasks, this);
    isRegistered = isRequested = false;
    // Wakes a Start() that waits for this task, which then returns false unless the work had
    // begun.
    worker.state->changed.notify_all();
}

bool AsyncTask::Start()
{
    FixedWorkerThread::State& state = *worker.state;
    std::unique_lock lock(state.guard);
    // On the worker thread itself the wait could not end, as that thread would have to begin the
    // work.
    if (!isRegistered || !state.isRunning() || state.thread.get_id() == std::this_thread::get_id())
        return false;
    isRequested = true;
    // If the task is already running, this waits for the next run: called during run 4, it returns
    // when the count reaches 5.
    const unsigned before = timesBegun;
    state.changed.notify_all();
    state.changed.wait(lock, [&] { return timesBegun != before || !isRegistered || !state.isRunning(); });
    return timesBegun != before;
}

bool AsyncTask::WaitDone(int milliseconds)
{
    FixedWorkerThread::State& state = *worker.state;
    std::unique_lock lock(state.guard);
    const auto isDone = [this] { return !isRequested && !isRunning; };
    // With 0 this merely asks for the present state; false means that the time ran out first.
    if (milliseconds >= 0)
        return state.changed.wait_for(lock, std::chrono::milliseconds(milliseconds), isDone);
    state.changed.wait(lock, isDone);
    return true;
}

} // namespace mavo
