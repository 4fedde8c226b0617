// Work that a worker thread needs done in the thread of the windows.
//
// run() does the work there and waits for it; in the GUI thread itself it is a plain call. The GUI thread
// must never wait for a worker that may be in run(): it calls cancel() first. Then every waiting and later
// call comes back at once with false, and only work that has begun is finished. Hold no lock across run().
#pragma once

#include <functional>
#include <memory>

namespace platform {

class GuiCalls
{
public:
    GuiCalls();
    ~GuiCalls(); // cancels
    GuiCalls(const GuiCalls&) = delete;
    GuiCalls& operator=(const GuiCalls&) = delete;

    // False: cancelled, or the application ended before the work began. An exception of `work` comes through.
    [[nodiscard]] bool run(const std::function<void()>& work);
    void cancel();

private:
    struct State;
    std::shared_ptr<State> state;
};

// For workers that nobody waits for.
[[nodiscard]] bool callOnGui(const std::function<void()>& work);

} // namespace platform
