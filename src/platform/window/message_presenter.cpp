/*
 * Carries messages from any thread to the screen. show() splits a message by its kind bits: beeps
 * and status texts go through onGui(), which a worker does not wait for, while boxes go through
 * GuiCalls and bring back the pressed button. What a queued status text needs is held in Shared,
 * so it does not depend on the presenter's life.
 */
#include "platform/window/message_presenter.h"

#include "platform/window/standard_dialogs.h"

#include <QApplication>
#include <QPointer>
#include <QThread>

namespace platform {

struct WindowPresenter::Shared
{
    QPointer<QWidget> mainWindow;
    std::function<void(const QString&)> statusLine;
};

namespace {

BoxIcon iconOf(unsigned kind)
{
    // The question bit is tested first and so outranks whatever icon the low four bits ask for.
    if (kind & MessageKind::Question)
        return BoxIcon::Question;
    switch (kind & 0xF) {
    case MessageKind::Information:
        return BoxIcon::Information;
    case MessageKind::Warning:
        return BoxIcon::Warning;
    default:
        return BoxIcon::Error;
    }
}

// A worker's message may name a window that has closed since.
QWidget* openWindow(void* window, QWidget* otherwise)
{
    // The pointer is only compared with the living widgets and not followed, since it may point to
    // a destroyed one.
    auto* widget = static_cast<QWidget*>(window);
    return window && QApplication::allWidgets().contains(widget) ? widget : otherwise;
}

// From a worker the call returns before the work has run, so the work must own what it captures
// and not refer to the caller's variables.
void onGui(std::function<void()> work)
{
    if (QThread::currentThread() == qApp->thread())
        work();
    else
        QMetaObject::invokeMethod(qApp, std::move(work), Qt::QueuedConnection);
}

} // namespace

WindowPresenter::WindowPresenter(QWidget* mainWindow, std::function<void(const QString&)> statusLine)
    : shared(std::make_shared<Shared>(Shared{mainWindow, std::move(statusLine)}))
{}

WindowPresenter::~WindowPresenter() = default;

MessagePresenter::Answer WindowPresenter::show(void* window, const Message& message)
{
    const QString text = QString::fromStdU16String(message.text);
    if (message.kind & MessageKind::Beep)
        onGui([] { QApplication::beep(); });
    if (message.kind & MessageKind::StatusLine) {
        onGui([shared = shared, text] {
            if (shared->mainWindow)
                shared->statusLine(text);
        });
    }
    const bool asks = message.kind & MessageKind::Question;
    // A beep or status text alone is finished at this point. A message with neither bit gets a box
    // even without the Box bit, and a question gets one in any case, provided there is text.
    const bool elsewhere = message.kind & (MessageKind::StatusLine | MessageKind::Beep);
    if (text.isEmpty() || (elsewhere && !asks && !(message.kind & MessageKind::Box)))
        return Answer::Ok;

    BoxRequest request{text, iconOf(message.kind)};
    if (asks)
        request.buttons = {BoxButton::Yes, BoxButton::No};
    BoxButton pressed = BoxButton::No;
    const bool shown = calls.run([&] { pressed = showBox(openWindow(window, shared->mainWindow), request); });
    if (!shown)
        return asks ? Answer::No : Answer::Ok;
    // The number is taken over as it is, so Answer and BoxButton must agree in their values for
    // the buttons used here.
    return static_cast<Answer>(pressed);
}

} // namespace platform
