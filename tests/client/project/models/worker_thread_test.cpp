/*
 * Drives a worker thread through tasks whose Run calls a given function and whose Cancel merely
 * raises a flag. A task can start once the worker is initialized and the task registered; WaitDone
 * then waits for its end, and Shutdown cancels what still runs.
 */
#include "client/project/models/worker_thread.h"

#include <gmock/gmock.h>

#include <atomic>
#include <functional>
#include <future>
#include <stdexcept>
#include <thread>

using namespace mavo;

namespace {

struct Task : AsyncTask
{
    Task(FixedWorkerThread& worker, std::function<void()> work) : AsyncTask(worker), work(std::move(work)) {}
    void Run() override { work(); }
    void Cancel() override { cancelled = true; }
    std::function<void()> work;
    std::atomic<bool> cancelled = false;
};

TEST(WorkerThread, StartReturnsWhenTheWorkHasBegun)
{
    FixedWorkerThread worker;
    std::atomic<int> begun = 0;
    std::promise<void> go;
    // Holds the first run inside its work, so that WaitDone(0) can be seen to fail. Once set, the
    // future stays ready and the second and third runs pass straight through.
    std::shared_future<void> gone = go.get_future().share();
    Task task(worker, [&] {
        ++begun;
        gone.wait();
    });
    Task failing(worker, [] { throw std::runtime_error("x"); });
    EXPECT_FALSE(task.Start()); // no thread
    ASSERT_TRUE(worker.Initialize());
    EXPECT_FALSE(task.Start()); // not registered
    ASSERT_TRUE(task.Register());
    ASSERT_TRUE(failing.Register());
    EXPECT_TRUE(task.Start());
    EXPECT_FALSE(task.WaitDone(0));
    go.set_value();
    EXPECT_TRUE(task.WaitDone());
    EXPECT_EQ(begun, 1);
    EXPECT_TRUE(failing.Start());
    EXPECT_TRUE(task.Start()); // the thread has outlived the exception
    EXPECT_TRUE(task.WaitDone());
    EXPECT_EQ(begun, 2);
    worker.Shutdown();
    EXPECT_FALSE(task.Start());
    ASSERT_TRUE(worker.Initialize());
    // The registration has survived the shutdown, so no second Register is needed.
    EXPECT_TRUE(task.Start());
    worker.Shutdown();
}

TEST(WorkerThread, ShutdownCancelsTheWorkAndWaitsForItsEnd)
{
    FixedWorkerThread worker;
    std::atomic<bool> ended = false;
    // The work needs the flag of the very task it is built into, so it goes through a pointer that
    // must be set before Start.
    Task* running = nullptr;
    Task task(worker, [&] {
        while (!running->cancelled)
            std::this_thread::yield();
        ended = true;
    });
    running = &task;
    ASSERT_TRUE(worker.Initialize() && task.Register() && task.Start());
    worker.Shutdown();
    // Set only after the flag was seen, so it proves both the cancelling and the waiting.
    EXPECT_TRUE(ended);
}

TEST(WorkerThread, HasALimitedNumberOfTasks)
{
    FixedWorkerThread worker;
    std::vector<std::unique_ptr<Task>> tasks;
    // Goes one past the limit: the last task is refused until the first gives up its place.
    for (std::size_t i = 0; i <= FixedWorkerThread::MostTasks; ++i) {
        tasks.push_back(std::make_unique<Task>(worker, [] {}));
        EXPECT_EQ(tasks.back()->Register(), i < FixedWorkerThread::MostTasks);
    }
    tasks.front()->Unregister();
    EXPECT_TRUE(tasks.back()->Register());
}

} // namespace
