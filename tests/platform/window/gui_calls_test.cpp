/*
 * Checks how work and notices from other threads reach the GUI thread. GuiCalls::run() blocks the
 * worker until its work has run there, or returns false after cancel(); an exception from the work
 * is thrown again in the worker. Notices are posted without waiting. In both cases nothing arrives
 * until the GUI thread processes events, so the tests choose that moment themselves.
 */
#include "platform/window/gui_calls.h"
#include "platform/window/notices.h"

#include <QApplication>
#include <QThread>
#include <gmock/gmock.h>

#include <atomic>
#include <stdexcept>
#include <thread>

using namespace platform;

namespace {

TEST(GuiCalls, WorkRunsInTheGuiThreadAndItsFailureComesBack)
{
    QThread* ranIn = nullptr;
    std::atomic<bool> done = false;
    bool ran = false, failed = false;
    std::thread worker([&] {
        GuiCalls calls;
        ran = calls.run([&] { ranIn = QThread::currentThread(); });
        try {
            // The exception skips the assignment, so ran keeps the true of the first call.
            ran = calls.run([] { throw std::runtime_error("x"); }) && ran;
        } catch (const std::runtime_error&) {
            failed = true;
        }
        done = true;
    });
    while (!done)
        QApplication::processEvents();
    worker.join();
    EXPECT_TRUE(ran);
    EXPECT_TRUE(failed);
    EXPECT_EQ(ranIn, qApp->thread());
}

TEST(GuiCalls, CancelLetsTheGuiThreadWaitForTheWorker)
{
    GuiCalls calls;
    std::atomic<int> refused = 0;
    bool touched = false;
    std::thread worker([&] {
        // The first call may be waiting when cancel() comes, the second begins after a refusal;
        // both must return false.
        for (int i = 0; i < 2; ++i)
            refused += !calls.run([&] { touched = true; });
    });
    QThread::msleep(5);
    calls.cancel();
    worker.join(); // without the cancel this would never end
    // An event left over from a cancelled call may still be queued, and it must not run the work
    // now.
    QApplication::processEvents();
    EXPECT_EQ(refused, 2);
    EXPECT_FALSE(touched);
}

// The worker may not have woken up when the event of its call arrives.
TEST(GuiCalls, NothingBeginsAfterCancel)
{
    bool touched = false;
    // The outcome depends on timing, so many short rounds are run to meet different interleavings.
    for (int i = 0; i < 200; ++i) {
        GuiCalls calls;
        std::thread worker([&] { EXPECT_FALSE(calls.run([&] { touched = true; })); });
        QThread::msleep(1);
        calls.cancel();
        QApplication::processEvents();
        worker.join();
    }
    EXPECT_FALSE(touched);
}

TEST(Notices, ArriveInOrderFromAnyThreadWithoutClosedWindows)
{
    Notices& notices = Notices::instance();
    QObject listener;
    std::vector<int> heard;
    auto* pane = new QWidget;
    // The pointer must be null on arrival because the pane is gone by then; -1 would mark a window
    // still believed alive.
    QObject::connect(&notices, &Notices::equivalentChosen, &listener,
                     [&](const QPointer<QWidget>& from) { heard.push_back(from ? -1 : 1); });
    QObject::connect(&notices, &Notices::equivalentForgotten, &listener,
                     [&](const QPointer<QWidget>& from) { heard.push_back(from ? -1 : 2); });
    std::thread([&] {
        notices.post(&Notices::equivalentChosen, pane);
        notices.post(&Notices::equivalentForgotten, pane);
    }).join();
    EXPECT_TRUE(heard.empty());
    // Deleted between posting and delivery, the moment this test is about.
    delete pane;
    QApplication::processEvents();
    EXPECT_THAT(heard, testing::ElementsAre(1, 2));
}

} // namespace
