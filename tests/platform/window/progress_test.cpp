/*
 * Checks long work with a progress window. runWithProgress() runs the work in another thread while
 * the window stays usable, then hands back its result or its exception. The work learns that it
 * should stop when report() returns false, so it has to call it regularly. The helper User plays
 * the person at the screen with a timer that fires in the event loop kept running meanwhile.
 */
#include "platform/window/progress.h"

#include "platform/window/gui_calls.h"
#include "platform/window/scripted_dialogs.h"

#include <QApplication>
#include <QProgressBar>
#include <QPushButton>
#include <QThread>
#include <QTimer>
#include <gmock/gmock.h>

#include <stdexcept>

using namespace platform;

namespace {

// Does something in the progress window as soon as it is there.
class User
{
public:
    explicit User(std::function<void(ProgressDialog&)> act)
    {
        // Fires every 5 ms and acts only if the active modal window is a progress window, so ticks
        // before it appears do nothing.
        QObject::connect(&timer, &QTimer::timeout, [this, act = std::move(act)] {
            if (auto* window = qobject_cast<ProgressDialog*>(QApplication::activeModalWidget()))
                act(*window);
        });
        timer.start(5);
    }

private:
    QTimer timer;
};

void press(ProgressDialog& window)
{
    control<QPushButton>(window, Dialog::cancel)->click();
}

const ProgressTexts texts{.title = u"試験"_qs, .message = u"待っています"_qs, .patience = 0};

} // namespace

TEST(Progress, TheUserSeesTheWorkAndCanStopIt)
{
    int seen = -1;
    const User user([&](ProgressDialog& window) {
        seen = window.findChild<QProgressBar*>()->value();
        // 2 of 5 steps are 40 percent. Cancel is pressed only once the bar shows that, which
        // proves the report arrived before the work was stopped.
        if (seen == 40)
            press(window);
    });
    EXPECT_EQ(runWithProgress(nullptr, texts,
                              [](Progress& progress) {
                                  while (progress.report(2, 5))
                                      QThread::msleep(1);
                                  return 7;
                              }),
              7);
    EXPECT_EQ(seen, 40);
}

TEST(Progress, WithoutPatienceTheUserSeesTheShortestWork)
{
    bool isSeen = false;
    const User user([&](ProgressDialog&) { isSeen = true; });
    runWithProgress(nullptr, texts, [](Progress&) {});
    EXPECT_TRUE(isSeen);
}

TEST(Progress, WorkRunsBesideTheWindowsAndItsFailureComesBack)
{
    // The work throws at once, so the failure is tested with a window due immediately and with one
    // that has patience left.
    for (const int patience : {0, 400}) {
        ProgressTexts own = texts;
        own.patience = patience;
        EXPECT_THROW(runWithProgress(nullptr, own,
                                     [](Progress&) {
                                         EXPECT_FALSE(isGuiThread());
                                         throw std::runtime_error("x");
                                     }),
                     std::runtime_error);
    }
}

TEST(Progress, TheEndOfTheProgramStopsTheWork)
{
    // Queued so that it runs inside exec() below; exit() needs a running loop to end. The inner
    // timer then fires while the work is still reporting.
    QTimer::singleShot(0, [] {
        QTimer::singleShot(20, [] { QCoreApplication::exit(); });
        const bool isStopped = runWithProgress(nullptr, texts, [](Progress& progress) {
            while (progress.report(1))
                QThread::msleep(1);
            EXPECT_TRUE(callOnGui([] {})) << "what must be put in order at the end still can be";
            return progress.isStopped();
        });
        EXPECT_TRUE(isStopped);
    });
    QApplication::exec();
}

TEST(Progress, WorkInTheGuiThreadLetsTheWindowsLive)
{
    ProgressDialog window(nullptr, texts);
    // No other thread is involved here: report() itself must process events, or the timer would
    // not fire and Cancel could not be pressed.
    const User user(press);
    int steps = 0;
    while (window.report(++steps, 0)) {
        // Ends the test with a failure instead of an endless loop if the press is never noticed.
        ASSERT_LT(steps, 10000);
        QThread::msleep(1);
    }
    EXPECT_TRUE(window.isVisible());
}
