/*
 * Runs work in a second thread while a local event loop keeps the windows painting. The threads
 * share the atomic values in Shared, and the worker posts quit() to the loop when it ends. The
 * window reads the percentage from a timer. Its cancel button only sets a flag, which the work
 * gets as a false answer to its next progress report, so the work has to stop by itself.
 */
#include "outside/wexfold/progress.h"

#include "platform/window/dialog.h"
#include "platform/window/scripted_dialogs.h"

#include <QCoreApplication>
#include <QEventLoop>
#include <QLabel>
#include <QProgressBar>
#include <QPushButton>
#include <QThread>
#include <QTimer>
#include <QVBoxLayout>

#include <atomic>
#include <future>

namespace {

constexpr int DialogNumber = 900, MessageControl = 901, BarControl = 902;
constexpr int QuietTime = 400;      // milliseconds until the window appears
constexpr int RefreshInterval = 50; // milliseconds

struct Shared
{
    std::atomic<int> percent = 0;
    std::atomic<bool> cancelled = false, finished = false;
};

class ProgressWindow : public platform::Dialog
{
public:
    ProgressWindow(QWidget* owner, const ProgressTexts& texts, Shared& shared)
        : Dialog(owner, DialogNumber, texts.title), shared(shared)
    {
        setWindowModality(Qt::ApplicationModal);
        auto* layout = new QVBoxLayout(this);
        layout->addWidget(platform::numbered(MessageControl, new QLabel(texts.message)));
        layout->addWidget(platform::numbered(BarControl, bar = new QProgressBar));
        layout->addWidget(platform::numbered(cancel, button = new QPushButton(u"キャンセル"_qs)), 0,
                          Qt::AlignRight);
        connect(button, &QPushButton::clicked, this, &QDialog::reject);
        connect(&timer, &QTimer::timeout, this, &ProgressWindow::refresh);
        timer.start(RefreshInterval);
        // Sets the range of the bar before the timer ticks for the first time.
        refresh();
    }
    // The window stays until the work has really ended.
    void reject() override
    {
        shared.cancelled = true;
        button->setEnabled(false);
    }

private:
    void refresh()
    {
        const int percent = shared.percent;
        bar->setRange(0, percent > 0 ? 100 : 0); // without an end while nobody knows it
        bar->setValue(percent);
    }

    Shared& shared;
    QProgressBar* bar;
    QPushButton* button;
    QTimer timer;
};

} // namespace

int runWithProgress(QWidget* owner, const ProgressTexts& texts,
                    const std::function<int(const TransferProgress&)>& work)
{
    if (!QCoreApplication::instance() || QThread::currentThread() != QCoreApplication::instance()->thread())
        return work({});
    Shared shared;
    QEventLoop loop;
    std::future<int> result = std::async(std::launch::async, [&] {
        const auto finish = [&](void*) {
            // Set before quit() is posted, so that a loop woken by it finds the work finished.
            shared.finished = true;
            QMetaObject::invokeMethod(&loop, &QEventLoop::quit, Qt::QueuedConnection);
        };
        // A unique_ptr used for its deleter: finish runs when the work returns and also when it
        // throws, or the loop would go on waiting. The pointer only has to be other than null.
        const std::unique_ptr<void, decltype(finish)> atEnd(&shared, finish);
        return work([&](int percent) {
            shared.percent = percent;
            return !shared.cancelled;
        });
    });

    QTimer::singleShot(QuietTime, &loop, &QEventLoop::quit);
    // Ends with the work or after 400 milliseconds, whichever comes first, so short work opens no
    // window.
    loop.exec(QEventLoop::ExcludeUserInputEvents);
    if (!shared.finished) {
        ProgressWindow window(owner, texts, shared);
        const bool isShown = !texts.message.isEmpty() && !platform::ScriptedDialogs::current();
        window.setVisible(isShown);
        loop.exec(isShown ? QEventLoop::AllEvents : QEventLoop::ExcludeUserInputEvents);
        // The program is ending: the work must not go on without it.
        shared.cancelled = !shared.finished;
    }
    // Waits for the worker, which holds references to `shared` and `loop`, and throws again what
    // the work threw.
    return result.get();
}
