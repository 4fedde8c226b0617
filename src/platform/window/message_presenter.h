// Shows CmsgApi's messages on the screen: status line, boxes, questions and beeps.
#pragma once

#include "outside/kelpra/kelpra.h"
#include "platform/window/gui_calls.h"

#include <QString>

class QWidget;

namespace platform {

// Messages may come from any thread. One for the status line is passed on without waiting; for a box the
// worker waits, so whoever waits for that worker in the GUI thread calls cancel() first, and its questions
// answer No.
class WindowPresenter : public MessagePresenter
{
public:
    // `statusLine` is called in the GUI thread; an empty text clears the line.
    WindowPresenter(QWidget* mainWindow, std::function<void(const QString&)> statusLine);
    ~WindowPresenter() override; // stop using it first: CmsgApi::setPresenter()

    Answer show(void* window, const Message&) override;
    void cancel() { calls.cancel(); }

private:
    struct Shared;
    std::shared_ptr<Shared> shared; // outlives messages that are still on their way
    GuiCalls calls;
};

} // namespace platform
