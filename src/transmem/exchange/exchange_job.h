// An import or export that runs beside its dialog: one worker thread, one run at a time.
//
// The job belongs to the dialog and is destroyed with it, never by a handler; that stops a run and waits for
// its end, which comes at once. Events of a run are raised on the worker thread. A dialog connects to them
// with ConnectOnGui(): then its handler runs on the thread of the windows, while the worker waits for it.
#pragma once

#include "client/project/models/event.h"
#include "client/project/models/exception.h"
#include "client/project/models/guards.h"
#include "client/project/models/worker_thread.h"
#include "platform/window/gui_calls.h"

#include <atomic>
#include <condition_variable>
#include <functional>
#include <mutex>
#include <optional>

namespace mavo {

class TmExchangeJob : public NotifyPropertyChanged
{
public:
    // Starts the worker thread; throws when there can be none.
    void Initialize();
    // The run ends at the engine's next question, which comes many times a second.
    void RequestAbort() { abortRequest = true; }
    bool IsRunning() const { return isRunning; }

    // Once the job is about to end the handler is no longer called.
    template <class Args> void ConnectOnGui(Event<Args>& event, std::function<void(Args&)> handler)
    {
        event.Connect([this, handler = std::move(handler)](void*, Args* args) {
            if (args)
                CallOnGui([&] { handler(*args); });
        });
    }
    // For the end of a run: half a second later, so that the last progress can be seen.
    template <class Args> void ConnectEndOnGui(Event<Args>& event, std::function<void(Args&)> handler)
    {
        event.Connect([this](void*, Args*) { PauseBeforeEnd(); });
        ConnectOnGui(event, std::move(handler));
    }

protected:
    explicit TmExchangeJob(std::u16string threadFailure) : threadFailure(std::move(threadFailure)) {}
    // Each class calls this in its destructor, while Run() still finds its members.
    void Shutdown();

    void CheckIdle();       // throws while a run is going on
    void Start();           // returns when the worker has begun; throws when it cannot
    virtual void Run() = 0; // on the worker thread

    // Whether the steps of a run ended without an exception. Otherwise `error` tells the reason: what a
    // handler of the listener threw, before what came of it.
    [[nodiscard]] bool Succeeds(const std::function<void()>& steps, std::optional<Exception>& error);

    // For the listener's events: keeps what a handler threw, and passes on that the run shall end.
    template <class Args> bool IsAnswered(Args& args)
    {
        if (args.Error)
            lastError = args.Error;
        else
            args.Abort = abortRequest || isEnding;
        return args.Error || args.Abort;
    }

    std::optional<Exception> lastError;

private:
    class Task : public AsyncTask
    {
    public:
        explicit Task(TmExchangeJob& job) : AsyncTask(job.worker), job(job) {}

    private:
        void Run() override
        {
            const AutoFalse notRunning(job.isRunning);
            job.Run();
        }
        TmExchangeJob& job;
    };

    void CallOnGui(const std::function<void()>& work);
    void PauseBeforeEnd();

    const std::u16string threadFailure;
    std::atomic<bool> abortRequest = false, isRunning = false, isEnding = false;
    platform::GuiCalls calls;
    std::mutex pauseGuard;
    std::condition_variable pauseEnded; // when the job is ending
    FixedWorkerThread worker;
    Task task{*this};
};

} // namespace mavo
