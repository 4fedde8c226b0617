/*
 * Builds menus and tool bars from data and checks that they show the states of a recording target
 * and run commands on it. Menus ask for states and key texts as they open, while tool bars catch
 * up from the event loop. Further tests cover focus that rests in a menu bar, and posted commands,
 * which wait for the event loop and are dropped if their target is gone or the command is
 * disabled.
 */
#include "platform/window/command_bars.h"
#include "platform/window/command_ids.h"

#include "recording_target.h"

#include <QApplication>
#include <QDialog>
#include <QLineEdit>
#include <QMainWindow>
#include <QMenuBar>
#include <QThread>
#include <QToolBar>
#include <gmock/gmock.h>

using namespace platform;
using testing::ElementsAre;

namespace {

// The empty entry takes a place among the actions, so the submenu is number 2 in the file menu.
const Menu menu = {{.text = u"ファイル(&F)",
                    .items = {{CommandId::Open, u"開く(&O)..."},
                              {},
                              {.text = u"印刷", .items = {{CommandId::Print, u"印刷(&P)..."}}}}}};

template <class Condition> bool waitFor(Condition condition)
{
    // Polls for up to 500 rounds, with events and a pause of a millisecond in each, so a state
    // that does not come ends in a failed check and not in a hang.
    for (int i = 0; i < 500 && !condition(); ++i) {
        QApplication::processEvents(QEventLoop::AllEvents, 10);
        QThread::msleep(1);
    }
    return condition();
}

TEST(CommandBars, MenusAskStatesAndKeysWhenTheyOpen)
{
    RecordingTarget target;
    CommandBars bars([&] { return &target; }, &target);
    std::string key;
    bars.setKeyText([&](CommandId) { return key; });
    QMenuBar bar;
    bars.fillMenuBar(bar, menu);
    auto* file = bar.actions().at(0)->menu();
    auto* print = file->actions().at(2)->menu();
    const QAction* item = print->actions().at(0);

    // Qt emits this signal just before a menu shows; sending it by hand refreshes the items
    // without a menu on the screen.
    emit print->aboutToShow();
    EXPECT_FALSE(item->isEnabled());
    target.canPrint = true;
    key = "Ctrl+P";
    emit print->aboutToShow();
    EXPECT_TRUE(item->isEnabled());
    EXPECT_TRUE(item->isChecked());
    // Qt shows the part behind the tab as the key column; without a key the tab has to go too.
    EXPECT_EQ(item->text(), u"印刷(&P)...\tCtrl+P"_qs);
    key.clear();
    emit print->aboutToShow();
    EXPECT_EQ(item->text(), u"印刷(&P)..."_qs);

    file->actions().at(0)->trigger();
    EXPECT_THAT(target.done, ElementsAre(CommandId::Open));
}

TEST(CommandBars, ToolBarsFollowTheStates)
{
    RecordingTarget target;
    CommandBars bars([&] { return &target; }, &target);
    bars.setTexts({{CommandId::Print, u"文書を印刷する", u"印刷"}});
    QToolBar bar;
    bars.fillToolBar(bar, {CommandId::Open, CommandId::None, CommandId::Print});
    const QAction* print = bar.actions().at(2);
    EXPECT_EQ(print->text(), u"印刷"_qs);
    EXPECT_TRUE(waitFor([&] { return !print->isEnabled(); }));
    target.canPrint = true;
    // The new state may arrive after this call has returned, hence the wait.
    CommandBars::updateSoon();
    EXPECT_TRUE(waitFor([&] { return print->isEnabled(); }));
}

TEST(CommandBars, AMenuBarCanBeReplacedByItsOwnCommand)
{
    RecordingTarget target;
    CommandBars bars([&] { return &target; }, &target);
    QMenuBar bar;
    bars.fillMenuBar(bar, menu);
    QAction* open = bar.actions().at(0)->menu()->actions().at(0);
    // The menu is rebuilt while one of its own actions is still emitting, so that action has to
    // outlive the call. A single title at the end shows that the old menu was replaced, not added
    // to.
    QObject::connect(open, &QAction::triggered, [&] { bars.fillMenuBar(bar, menu); });
    open->trigger();
    QApplication::processEvents();
    EXPECT_EQ(bar.actions().size(), 1);
}

TEST(CommandBars, FocusInAMenuBarCountsAsTheFocusBefore)
{
    QMainWindow window;
    auto* pane = new QWidget(&window);
    pane->setFocusPolicy(Qt::StrongFocus);
    window.setCentralWidget(pane);
    RecordingTarget target;
    CommandBars bars([&] { return &target; }, &target);
    bars.fillMenuBar(*window.menuBar(), menu);
    window.show();
    window.activateWindow();
    pane->setFocus();
    QApplication::processEvents();
    window.menuBar()->setFocus();
    ASSERT_EQ(QApplication::focusWidget(), window.menuBar());
    EXPECT_EQ(commandFocus(), pane);

    QAction* file = window.menuBar()->actions().at(0);
    // An active title means that the user is working in the menus, so update must leave the focus
    // there.
    window.menuBar()->setActiveAction(file);
    bars.update();
    EXPECT_EQ(QApplication::focusWidget(), window.menuBar()) << "the user is in it";
    file->menu()->close();
    window.menuBar()->setActiveAction(nullptr);
    {
        // The dialog's box may hold the focus in between and is destroyed at the end of this
        // block, so the focus must go back to the pane and not to a dead widget.
        QDialog dialog(&window);
        QLineEdit box(&dialog);
        dialog.show();
        dialog.activateWindow();
        QApplication::processEvents();
    }
    window.activateWindow();
    QApplication::processEvents();
    window.menuBar()->setFocus();
    bars.update();
    EXPECT_EQ(QApplication::focusWidget(), pane);
}

TEST(PostedCommands, RunFromTheEventLoopInOrderUnlessTheWindowIsGone)
{
    RecordingTarget target;
    auto* gone = new RecordingTarget;
    postCommand(&target, CommandId::Open);
    // This target is deleted before the loop runs, so its command must vanish without touching it.
    postCommand(gone, CommandId::Open);
    postCommand(&target, CommandId::Print); // disabled
    postCommand(&target, CommandId::Copy);
    EXPECT_TRUE(target.done.empty());
    delete gone;
    QApplication::processEvents();
    EXPECT_THAT(target.done, ElementsAre(CommandId::Open, CommandId::Copy));
}

} // namespace
