/*
 * Runs one exchange at a time on a worker thread and lets handlers do their work on the window
 * thread. Start() sets the flags and wakes the worker, Succeeds() turns exceptions into a result,
 * and Shutdown() releases a worker that pauses or waits before it ends the thread.
 */
#include "transmem/exchange/exchange_job.h"

#include "outside/kelpra/kelpra.h"

#include <chrono>

namespace mavo {

void TmExchangeJob::Initialize()
{
    if (!worker.Initialize())
        throw Exception(threadFailure);
    if (!task.Register())
        throw Exception(threadFailure.substr(0, threadFailure.size() - 1)); // without its full stop
}

void TmExchangeJob::CheckIdle()
{
    if (!task.WaitDone(0))
        throw Exception(u"前の処理がまだ終了していません。");
}

void TmExchangeJob::Start()
{
    // Set before the task starts, since the worker may read them before Start() returns.
    abortRequest = false;
    lastError.reset();
    isRunning = true;
    if (task.Start())
        return;
    isRunning = false;
    throw Exception(threadFailure);
}

void TmExchangeJob::Shutdown()
{
    {
        // Under the lock, or the flag could change between the test and the wait in
        // PauseBeforeEnd() and the notification be missed.
        const std::lock_guard lock(pauseGuard);
        isEnding = true;
    }
    pauseEnded.notify_all();
    calls.cancel(); // the worker may be waiting for this thread
    worker.Shutdown();
}

bool TmExchangeJob::Succeeds(const std::function<void()>& steps, std::optional<Exception>& error)
{
    try {
        steps();
        return true;
    } catch (const Exception& failure) {
        error = failure;
    } catch (const std::exception& failure) {
        TRACE_LINE(TraceLevel::Error, failure.what());
    }
    if (lastError)
        error = lastError;
    // Cleared already here, so that handlers of the failed end find IsRunning() false.
    isRunning = false;
    return false;
}

void TmExchangeJob::CallOnGui(const std::function<void()>& work)
{
    if (!calls.run(work))
        abortRequest = true; // nobody is left to see the end
}

void TmExchangeJob::PauseBeforeEnd()
{
    constexpr std::chrono::milliseconds pause(500);
    std::unique_lock lock(pauseGuard);
    pauseEnded.wait_for(lock, pause, [this] { return isEnding.load(); });
}

} // namespace mavo
