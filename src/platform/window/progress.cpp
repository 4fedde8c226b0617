/*
 * Shows how far long work has come and passes on the user's wish to stop it. The work writes its
 * state into a Progress under a mutex, and the dialog copies it to its controls in refresh(), in
 * the GUI thread. runInThread() starts a worker and keeps an event loop running until the work has
 * ended; work in the GUI thread calls the dialog's report() instead, which handles events itself.
 * The way back is the stop flag, which report() returns to the work.
 */
#include "platform/window/progress.h"

#include "platform/window/scripted_dialogs.h"

#include <QCoreApplication>
#include <QDialogButtonBox>
#include <QEventLoop>
#include <QLabel>
#include <QProgressBar>
#include <QPushButton>
#include <QThread>
#include <QTimer>
#include <QVBoxLayout>

#include <algorithm>
#include <thread>

namespace platform {

namespace {

constexpr int RefreshInterval = 50, ShortestLook = 500; // milliseconds

} // namespace

bool isGuiThread()
{
    const QCoreApplication* application = QCoreApplication::instance();
    return application && QThread::currentThread() == application->thread();
}

bool Progress::report(std::int64_t newDone, std::int64_t newTotal, const QString& newDetail)
{
    // The values change together under the lock, so refresh() cannot pair a new count with an old
    // total.
    const std::lock_guard lock(guard);
    done = newDone;
    total = newTotal;
    detail = newDetail;
    return !stopped;
}

void Progress::setMessage(const QString& text)
{
    const std::lock_guard lock(guard);
    message = text;
}

void Progress::stop()
{
    stopped = true;
}

ProgressDialog::ProgressDialog(QWidget* owner, const ProgressTexts& texts)
    : Dialog(owner, texts.number, texts.title), patience(texts.patience),
      isWanted(!texts.message.isEmpty() && !ScriptedDialogs::current()),
      message(numbered(texts.messageId, new QLabel(this))),
      detail(numbered(texts.detailId, new QLabel(this))), bar(numbered(texts.barId, new QProgressBar(this)))
{
    setWindowModality(Qt::ApplicationModal);
    message->setTextFormat(Qt::PlainText);
    message->setWordWrap(true);
    detail->setTextFormat(Qt::PlainText);
    auto* column = new QVBoxLayout(this);
    column->addWidget(message);
    column->addWidget(detail);
    column->addWidget(bar);
    column->addWidget(addButtons({{cancel, texts.stop}}));
    setMinimumWidth(360);
    // Written without the lock, as no worker knows this object before runInThread().
    progress.message = texts.message;
    sinceStart.start();
    sincePaint.start();
    refresh();
}

void ProgressDialog::refresh()
{
    const std::lock_guard lock(progress.guard);
    message->setText(progress.message);
    detail->setText(progress.detail);
    detail->setVisible(!progress.detail.isEmpty());
    bar->setTextVisible(progress.detail.isEmpty());
    bar->setRange(0, progress.total > 0 ? 100 : 0); // moves to and fro while nobody knows the end
    // The percentage is worked out in 64 bits, as counts may exceed an int: 3,000,000,000 of
    // 4,000,000,000 gives 75. A count beyond the total stays at 100.
    if (progress.total > 0)
        bar->setValue(int(std::clamp<std::int64_t>(progress.done * 100 / progress.total, 0, 100)));
}

void ProgressDialog::appear()
{
    if (!isWanted || isVisible())
        return;
    refresh();
    show();
    sinceShown.start();
}

void ProgressDialog::reject()
{
    progress.stop();
    control<QPushButton>(*this, cancel)->setEnabled(false);
}

bool ProgressDialog::report(std::int64_t done, std::int64_t total, const QString& text)
{
    const bool goesOn = progress.report(done, total, text);
    // Keeps frequent reports cheap: however often the work calls, it paints at most once in 50
    // milliseconds, and not before the patience has run out.
    if (!goesOn || sinceStart.elapsed() < patience || sincePaint.elapsed() < RefreshInterval)
        return goesOn;
    sincePaint.restart();
    appear();
    refresh();
    QCoreApplication::processEvents();
    // The events just handled may include the stop button, so the flag is read again; the earlier
    // answer may be out of date.
    return !progress.isStopped();
}

void ProgressDialog::runInThread(const std::function<void(Progress&)>& work)
{
    QEventLoop loop;
    std::atomic<bool> isDone = false;
    std::jthread worker([&] {
        work(progress);
        // Set before the loop is told to quit: whoever wakes by that quit must find the flag set,
        // or would go on waiting.
        isDone = true;
        QMetaObject::invokeMethod(&loop, &QEventLoop::quit, Qt::QueuedConnection);
    });
    // Returns after the given time or when the worker ends, whichever comes first, so callers look
    // at isDone or the clock afterwards. User input stays queued meanwhile.
    const auto wait = [&](int milliseconds) {
        QTimer::singleShot(milliseconds, &loop, &QEventLoop::quit);
        loop.exec(QEventLoop::ExcludeUserInputEvents);
    };

    if (patience > 0)
        wait(patience);
    else
        appear(); // also for work that has ended already
    if (!isDone) {
        appear();
        QTimer timer;
        connect(&timer, &QTimer::timeout, this, &ProgressDialog::refresh);
        timer.start(RefreshInterval);
        // A visible dialog is modal and keeps input from the other windows itself. Without one,
        // the loop has to hold the input back, or the user could work in the owner's windows.
        loop.exec(isVisible() ? QEventLoop::AllEvents : QEventLoop::ExcludeUserInputEvents);
    }
    if (!isDone) { // the program is ending: the work must not go on without it, but may still need this
                   // thread
        progress.stop();
        while (!isDone)
            loop.processEvents(QEventLoop::WaitForMoreEvents);
    }
    worker.join();
    // The worker's end may still wake this loop.
    while (isVisible() && !progress.isStopped() && sinceShown.elapsed() < ShortestLook) {
        refresh();
        // A window shown for 120 milliseconds stays for another 380, so that it does not just
        // flash up.
        wait(int(ShortestLook - sinceShown.elapsed()));
    }
}

} // namespace platform
