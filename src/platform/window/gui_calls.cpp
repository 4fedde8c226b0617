/*
 * Runs a function in the GUI thread for a worker and blocks the worker until it has finished, was
 * cancelled or can no longer run. The call travels as a queued event, and worker, event and
 * cancel() meet in a shared State, whose mutex guards the progress of each call. The work itself
 * is only borrowed from the caller, so once it is running the caller has to wait for its end.
 */
#include "platform/window/gui_calls.h"

#include <QCoreApplication>
#include <QThread>

#include <condition_variable>
#include <exception>
#include <mutex>

namespace platform {

// Calls hold it through a shared pointer, so it outlives the GuiCalls object. One condition serves
// all waiting calls, hence notify_all().
struct GuiCalls::State
{
    std::mutex guard;
    std::condition_variable changed;
    bool cancelled = false;
};

namespace {

enum class Progress { Waiting, Running, Done, Dropped };

} // namespace

GuiCalls::GuiCalls() : state(std::make_shared<State>()) {}
GuiCalls::~GuiCalls()
{
    cancel();
}

void GuiCalls::cancel()
{
    const std::lock_guard lock(state->guard);
    state->cancelled = true;
    state->changed.notify_all();
}

bool GuiCalls::run(const std::function<void()>& work)
{
    // The event that carries the call may outlive the caller, or be deleted without having run.
    struct Call
    {
        std::shared_ptr<State> state;
        const std::function<void()>* work;
        Progress progress = Progress::Waiting;
        std::exception_ptr failure;

        void set(Progress next)
        {
            const std::lock_guard lock(state->guard);
            progress = next;
            state->changed.notify_all();
        }
        void execute()
        {
            {
                const std::lock_guard lock(state->guard);
                if (progress != Progress::Waiting || state->cancelled) // its caller may not have woken up yet
                    return;
                // From here on cancelling no longer releases the caller, whose function is in use.
                // The lock is let go before the work, which may take long or call cancel().
                progress = Progress::Running;
            }
            try {
                (*work)();
            } catch (...) {
                // Kept for the caller's thread, as an exception must not pass through Qt's event
                // loop.
                failure = std::current_exception();
            }
            set(Progress::Done);
        }
    };

    const std::shared_ptr<State> shared = state; // the object may go while the call waits
    QCoreApplication* application = QCoreApplication::instance();
    {
        const std::lock_guard lock(shared->guard);
        if (shared->cancelled || !application)
            return false;
    }
    // Queueing here would wait for an event that this very thread has to deliver.
    if (QThread::currentThread() == application->thread()) {
        work();
        return true;
    }
    const auto call = std::make_shared<Call>(Call{shared, &work, Progress::Waiting, nullptr});
    // Only the event holds this one; when it is deleted unread, the wait ends.
    std::shared_ptr<void> dropped(nullptr, [call](void*) {
        // A shared pointer runs its deleter even for null. After a normal run the progress is Done
        // and stays so.
        const std::lock_guard lock(call->state->guard);
        if (call->progress == Progress::Waiting)
            call->progress = Progress::Dropped;
        call->state->changed.notify_all();
    });
    QMetaObject::invokeMethod(
        application, [call, keep = std::move(dropped)] { call->execute(); }, Qt::QueuedConnection);

    std::unique_lock lock(shared->guard);
    shared->changed.wait(lock, [&] {
        return call->progress == Progress::Done || call->progress == Progress::Dropped ||
               (shared->cancelled && call->progress == Progress::Waiting);
    });
    if (call->progress != Progress::Done) {
        // Set under the lock: an event that is still queued sees it and does not touch `work`,
        // which may be gone once this returns.
        call->progress = Progress::Dropped;
        return false;
    }
    if (call->failure)
        std::rethrow_exception(call->failure);
    return true;
}

bool callOnGui(const std::function<void()>& work)
{
    // Nobody else knows this object, so nothing can cancel the wait.
    GuiCalls calls;
    return calls.run(work);
}

} // namespace platform
