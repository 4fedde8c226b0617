/*
 * Drives the main frame through commands, panes, tool bars, posted events and scripts, and checks
 * what the user would then see. The frame comes from the fixture, and openFrame() puts a new one
 * in its place; tests of lasting settings close the old frame first and compare the new one with
 * it. Layout, focus and posted events take effect only as events are worked off, so settle() or
 * processEvents() stands between an action and what is measured.
 */
#include "platform/window/command_ids.h"
#include "tests/client/frames/fake_memory.h"
#include "tests/client/frames/frames_fixture.h"

#include "client/exp/window/control_bar.h"
#include "client/frames/memory_commands.h"
#include "client/frames/splash_window.h"
#include "client/frames/tray_icon.h"
#include "client/tool/script_runner.h"
#include "places.h"
#include "transmem/api/search_notification.h"

#include <QFontDatabase>
#include <QLineEdit>
#include <QListWidget>
#include <QMenu>
#include <QPushButton>
#include <QStatusBar>
#include <QStatusTipEvent>
#include <QTabWidget>
#include <QToolBar>
#include <QToolButton>
#include <QWindow>
#include <qtestsupport_core.h>

namespace {

// Panes and tool bars

TEST_F(FramesTest, PanesAndBarsComeBackAsTheyWereLeft)
{
    EXPECT_TRUE(frame->pane(WorkPane::Bookmarks).isHidden()); // at the first start
    EXPECT_FALSE(frame->pane(WorkPane::Dictionary).isHidden());
    // Each pane is switched here by one of its two commands, and its state is read after the
    // restart by the other. ShowDictionaryPane hides the pane, as it was visible before.
    EXPECT_TRUE(frame->runCommand(CommandId::SwitchBookmarkPane));
    EXPECT_TRUE(frame->runCommand(CommandId::ShowDictionaryPane));
    frame->addDockWidget(Qt::LeftDockWidgetArea, &frame->pane(WorkPane::Bookmarks));
    EXPECT_TRUE(frame->runCommand(CommandId::ShowWebBar));
    // The answer must be in place before CustomizeToolBars runs, because that command opens the
    // dialog.
    script.answerDialog(777, [](platform::Dialog& dialog) {
        // The first button of the standard bar goes, and the second takes its place.
        auto* buttons = platform::control<QListWidget>(dialog, 107);
        buttons->setCurrentRow(0);
        platform::control<QPushButton>(dialog, 109)->click();
        return true;
    });
    EXPECT_TRUE(frame->runCommand(CommandId::CustomizeToolBars));
    EXPECT_TRUE(frame->close());

    openFrame();
    EXPECT_EQ(frame->dockWidgetArea(&frame->pane(WorkPane::Bookmarks)), Qt::LeftDockWidgetArea);
    EXPECT_TRUE(*frame->commandState(CommandId::ShowBookmarkPane).checked);
    EXPECT_FALSE(*frame->commandState(CommandId::SwitchDictionaryPane).checked);
    EXPECT_FALSE(*frame->commandState(CommandId::ShowWebBar).checked);
    const auto actions = platform::control<QToolBar>(*frame, 59392)->actions();
    EXPECT_EQ(platform::commandOf(*actions.front()), CommandId::NewJapaneseDocument);
}

TEST_F(FramesTest, PanesKeepTheirSizesInAMaximisedWindow)
{
    // The normal rectangle is only 300 wide, so a pane of 444 can come back only if its size is
    // restored against the maximised window.
    placement = {.show = WindowPlacement::Maximised, .normal = {0, 0, 300, 200}};
    openFrame();
    QApplication::processEvents();
    frame->resizeDocks({&frame->pane(WorkPane::Dictionary)}, {444}, Qt::Horizontal);
    QApplication::processEvents();
    EXPECT_EQ(frame->pane(WorkPane::Dictionary).width(), 444);
    EXPECT_TRUE(frame->close());

    openFrame();
    QApplication::processEvents();
    EXPECT_EQ(frame->pane(WorkPane::Dictionary).width(), 444);
}

TEST_F(FramesTest, TheInstallationChoosesTheFontOfToolBars)
{
    // Looks the button up at each call, because openFrame() replaces the frame and with it the
    // tool bars.
    const auto faceOfBars = [&] {
        return platform::control<QToolBar>(*frame, 59392)->findChild<QToolButton*>()->font().family();
    };
    // The usual face is read before any defaults are written. The other is the last installed
    // family that can write Japanese, so at least one must be installed.
    const QString usual = faceOfBars(), chosen = QFontDatabase::families(QFontDatabase::Japanese).back();
    // A face that is not installed leaves the usual one, and an installed one is used.
    for (const auto& [face, shown] : {std::pair(u"lacking"_qs, usual), {chosen, chosen}}) {
        writeDefaults("[FRAME]\r\nToolBarFontName=" + face.toStdString() + "\r\n");
        openFrame();
        EXPECT_EQ(faceOfBars(), shown);
    }
}

TEST_F(FramesTest, TheDictionaryPaneHasRoomOnASmallScreen)
{
    frame->resize(1280, 760);
    const auto height = [&](WorkPane id) { return frame->pane(id).height(); };
    constexpr int readable = 130;
    settle();
    EXPECT_GT(height(WorkPane::Dictionary), readable);
    // A third pane now shares the same height of 760, and none of the three may fall to 130 or
    // less to make room for it.
    frame->showPane(WorkPane::Bookmarks, true);
    settle();
    EXPECT_GT(height(WorkPane::Dictionary), readable);
    EXPECT_GT(height(WorkPane::Bookmarks), readable);
    EXPECT_GT(height(WorkPane::EquivalentWords), readable);
}

// A script has started the editor for the first time.
TEST_F(FramesTest, PanesHaveTheirSizesAlsoWhenTheWindowShowsLater)
{
    frame->resize(1280, 900);
    settle();
    // The width to be reached is taken from a frame that was visible while it got its size.
    const int usual = frame->pane(WorkPane::EquivalentWords).width();
    // There is no close() before this, unlike in the tests that expect a stored layout. The new
    // frame is then placed and laid out while hidden, and showing it must not spoil the widths.
    openFrame();
    frame->hide();
    frame->SetPlacement({.normal = {0, 0, 1280, 900}}, false);
    settle();
    frame->show();
    settle();
    EXPECT_EQ(frame->pane(WorkPane::EquivalentWords).width(), usual);
}

TEST_F(FramesTest, WhatAButtonDoesShowsInThePlaceOfTheMessage)
{
    // Gathers what can be read in the status bar, whether it stands in a label or is the bar's
    // temporary message. A label squeezed to a width of 1 still has its text but shows nothing, so
    // it does not count.
    const auto visibleTexts = [&] {
        QStringList texts;
        for (const QLabel* label : frame->statusBar()->findChildren<QLabel*>())
            if (label->isVisible() && label->width() > 1 && !label->text().isEmpty())
                texts += label->text();
        return texts + QStringList(frame->statusBar()->currentMessage());
    };
    frame->SetStatusText(u"message"_qs);
    // An empty tip is Qt's sign that the pointer has left, and it brings the message back.
    QStatusTipEvent enter(u"tip"_qs), leave{QString()};
    QApplication::sendEvent(frame.get(), &enter);
    EXPECT_TRUE(visibleTexts().contains(u"tip"_qs));
    EXPECT_FALSE(visibleTexts().contains(u"message"_qs));
    QApplication::sendEvent(frame.get(), &leave);
    EXPECT_TRUE(visibleTexts().contains(u"message"_qs));
}

TEST_F(FramesTest, AFloatingPaneLiesBeforeTheWindowAlsoAfterARestart)
{
    frame->pane(WorkPane::Dictionary).setFloating(true);
    EXPECT_TRUE(frame->close());
    openFrame();
    // Placing the frame once more where it already is must neither dock nor hide the floating
    // pane.
    frame->SetPlacement(frame->placement());
    const CexpControlBar& pane = frame->pane(WorkPane::Dictionary);
    EXPECT_TRUE(pane.isFloating());
    EXPECT_TRUE(pane.isVisible());
    // Window systems keep a transient window above its parent, so this link is what holds the pane
    // before the frame.
    EXPECT_EQ(pane.windowHandle()->transientParent(), frame->windowHandle());
}

// The layout of a large screen, on one that is smaller than the window's least size.
TEST_F(FramesTest, ALargeLayoutOpensMaximisedOnASmallScreen)
{
    frame->resize(1900, 1000);
    frame->showPane(WorkPane::Bookmarks, true);
    settle();
    EXPECT_TRUE(frame->close());
    openFrame();
    frame->SetPlacement({.show = WindowPlacement::Maximised, .normal = {0, 0, 300, 200}});
    settle();
    // Hiding a pane and shrinking the window make the docks share out their space anew, and the
    // dictionary pane must still be there afterwards.
    frame->showPane(WorkPane::Bookmarks, false);
    frame->resize(310, 210);
    settle();
    EXPECT_TRUE(frame->pane(WorkPane::Dictionary).isVisible());
}

TEST_F(FramesTest, AKeyLeadsThroughThePanes)
{
    // The bookmark pane is hidden from the start, so with these three gone and no document open
    // NextPane has nowhere to go.
    for (WorkPane other : {WorkPane::EquivalentWords, WorkPane::Assist, WorkPane::Dictionary})
        frame->showPane(other, false);
    EXPECT_FALSE(frame->runCommand(CommandId::NextPane));
    const QWidget* text = viewOf(open(0)).focusProxy();
    // The focus should go to the field inside the tab, not to the tab widget around it. The panes
    // own the widgets they are given, so nothing is deleted here.
    auto* dictionary = new QTabWidget;
    auto* term = new QLineEdit;
    dictionary->addTab(term, u"term"_qs);
    frame->pane(WorkPane::Dictionary).setWidget(dictionary);
    frame->showPane(WorkPane::Dictionary, true);
    auto* bookmarks = new QListWidget;
    frame->pane(WorkPane::Bookmarks).setWidget(bookmarks); // hidden
    frame->activateWindow();
    settle();
    ASSERT_EQ(QApplication::focusWidget(), text);
    EXPECT_TRUE(frame->runCommand(CommandId::NextPane));
    EXPECT_EQ(QApplication::focusWidget(), term);
    EXPECT_TRUE(frame->runCommand(CommandId::NextPane));
    EXPECT_EQ(QApplication::focusWidget(), text);
    // With the bookmarks visible the ring is text, bookmarks, dictionary and text again. One step
    // forward from the text reaches the bookmarks, and two steps back lead over the text to the
    // dictionary.
    frame->showPane(WorkPane::Bookmarks, true);
    EXPECT_TRUE(frame->runCommand(CommandId::NextPane));
    EXPECT_EQ(QApplication::focusWidget(), bookmarks);
    EXPECT_TRUE(frame->runCommand(CommandId::PreviousPane));
    EXPECT_TRUE(frame->runCommand(CommandId::PreviousPane));
    EXPECT_EQ(QApplication::focusWidget(), term);

    auto* words = new QWidget;
    auto* empty = new QListWidget(words);
    auto* add = new QPushButton(words);
    frame->pane(WorkPane::Bookmarks).setWidget(words);
    // Qt does not show a widget by itself when it is put into a dock that is already visible, and
    // a hidden one cannot take the focus.
    words->show();
    EXPECT_TRUE(frame->runCommand(CommandId::PreviousPane));
    EXPECT_EQ(QApplication::focusWidget(), add) << "an empty list does not show that it has the focus";
    empty->addItem(u"word"_qs);
    // Leaving the pane and coming back makes it choose again, and now the list has an item to show
    // the focus on.
    EXPECT_TRUE(frame->runCommand(CommandId::PreviousPane));
    EXPECT_TRUE(frame->runCommand(CommandId::NextPane));
    EXPECT_EQ(QApplication::focusWidget(), empty);
}

TEST_F(FramesTest, TheMenuOfTheBarsOffersWhatThereIs)
{
    // The caller owns the menu that createPopupMenu() returns.
    const std::unique_ptr<QMenu> menu(static_cast<QMainWindow&>(*frame).createPopupMenu());
    // The menu never pops up here, so the signal that goes before showing is sent by hand, and the
    // states are read after it.
    emit menu->aboutToShow();
    std::map<CommandId, QAction*> items;
    for (QAction* action : menu->actions())
        items[platform::commandOf(*action)] = action;
    EXPECT_FALSE(items.at(CommandId::ShowMemoryPane)->isEnabled()); // no module
    EXPECT_FALSE(items.at(CommandId::ShowMemoryBar)->isEnabled());
    EXPECT_TRUE(items.at(CommandId::ShowWebBar)->isChecked());
    items.at(CommandId::ShowBookmarkPane)->trigger();
    EXPECT_FALSE(frame->pane(WorkPane::Bookmarks).isHidden());
}

// Translation memory

TEST_F(FramesTest, MemoryCommandsNeedADocumentAndAnIdleModule)
{
    EXPECT_FALSE(*frame->commandState(CommandId::ShowMemoryPane).enabled);
    FakeMemory module;
    // The module must be set before openFrame(), so that the new frame finds it.
    memory = &module;
    openFrame();
    EXPECT_FALSE(frame->runCommand(CommandId::SearchMemoryExact));
    CqvDeskChildFrame& child = open(0);
    EXPECT_TRUE(frame->runCommand(CommandId::SearchMemoryExact));
    // A command that the module disables is refused by the frame too, while others such as the
    // import still run.
    module.disabled = CommandId::PaneRegister;
    EXPECT_FALSE(frame->runCommand(CommandId::RegisterMemoryPair));
    EXPECT_TRUE(frame->runCommand(CommandId::ImportMemory));
    EXPECT_FALSE(frame->runCommand(CommandId::StopMemorySearch));
    viewOf(child).translating = true;
    EXPECT_FALSE(frame->runCommand(CommandId::SearchMemorySimilar));
    viewOf(child).translating = false;

    // Posts the code as the module would; the frame gets it only in settle(). The queue owns the
    // event, hence the new.
    const auto notify = [this](int code) {
        QCoreApplication::postEvent(frame.get(), new SearchNotification(code, nullptr));
    };
    notify(TmSearchNotify::Search + 4 * 256); // keywords
    notify(TmSearchNotify::Search + 2 * 256); // nothing
    notify(TmSearchNotify::Started);
    settle();
    EXPECT_FALSE(frame->runCommand(CommandId::SearchMemorySimilar));
    EXPECT_FALSE(frame->close()); // stops the search first
    // Refused commands leave no trace here. The search for nothing adds no entry either, and
    // close() adds "stop" although it returns false.
    EXPECT_EQ(module.calls, (std::vector<std::string>{"exact", "import", "keyword", "stop"}));
    notify(TmSearchNotify::Ended);
    settle();
    EXPECT_TRUE(frame->close());
    // The module is a local of this test and the frame belongs to the fixture, so the frame must
    // go first or it would outlive the module it uses.
    frame.reset();
}

TEST_F(FramesTest, TheMemoryGetsTranslationsAndAlwaysAnAnswer)
{
    // Takes the part of the module's window that waits for a translation, and counts the
    // notifications that come back to it.
    struct WaitingPane : QWidget
    {
        int answers = 0;
        bool event(QEvent* event) override
        {
            answers += event->type() == SearchNotification::Number;
            return QWidget::event(event);
        }
    } pane;
    CMorvaneParam parameter;
    parameter.SetTranslateOriginalText(0, "Hello.");
    parameter.SetClientWnd(static_cast<QWidget*>(&pane));
    // The event carries only a pointer to the parameter, so the parameter must live until the
    // answer has come.
    const auto request = [&] {
        QCoreApplication::postEvent(frame.get(),
                                    new SearchNotification(TmSearchNotify::Translate, &parameter));
        settle();
    };
    // Without a document nothing can translate, but the waiting pane still gets its answer, with a
    // negative result.
    request();
    EXPECT_EQ(pane.answers, 1);
    EXPECT_LT(parameter.GetResultCode(), 0);

    CqvDeskChildFrame& child = open(0);
    engineOf(child).translates("Hello.", "x");
    request();
    EXPECT_EQ(pane.answers, 2);
    EXPECT_EQ(parameter.GetResultCode(), EngineResult::Ok);
    EXPECT_EQ(parameter.GetTranslateText(), "x");

    // A slow engine keeps the module waiting, not the windows; one of them can even close.
    for (int i = 0; i < 1000; ++i)
        engineOf(child).prepare(EngineRequest::TranslateResult, EngineResult::Busy);
    request();
    EXPECT_EQ(pane.answers, 2);
    EXPECT_TRUE(child.close());
    // The third answer comes when the engine's document closes, not when the engine is ready.
    // Waiting for it also keeps the pane and the parameter alive as long as the frame uses them.
    EXPECT_TRUE(QTest::qWaitFor([&] { return pane.answers == 3; }));
    EXPECT_LT(parameter.GetResultCode(), 0);
}

// Scripts

ToolScriptRun shell(const char* command)
{
    // With -c, sh puts the first argument after the command into $0. The blank in it shows whether
    // an argument arrives in one piece.
    return {"tool.js", u"/bin/sh"_qs, {u"-c"_qs, QString::fromUtf8(command), u"a b"_qs}};
}

TEST_F(FramesTest, ScriptsKeepTheProgramOpen)
{
    ScriptRunner& scripts = frame->scripts();
    EXPECT_TRUE(scripts.run(shell("test \"$0\" = 'a b'")));
    // run() waits for the end and is true only for success. A bad exit code and a missing program
    // both give false, with one message box between them.
    EXPECT_FALSE(scripts.run(shell("exit 3")));
    EXPECT_FALSE(scripts.run({"tool.js", u"/no/such/program"_qs, {}}));
    EXPECT_EQ(script.boxes.size(), 1u);

    EXPECT_FALSE(frame->runCommand(CommandId::AbortScript));
    // start() returns at once. The exec puts sleep in the place of the shell, so that stopping the
    // process leaves no child behind.
    EXPECT_TRUE(scripts.start(shell("exec sleep 60")));
    EXPECT_FALSE(frame->close());
    // Another one is awaited, and both are stopped.
    QTimer::singleShot(0, frame.get(), [this] { EXPECT_TRUE(frame->runCommand(CommandId::AbortScript)); });
    // run() works off events while it waits, so the timer fires inside it and aborts both scripts;
    // being aborted counts as failure.
    EXPECT_FALSE(scripts.run(shell("exec sleep 60")));
    // The script that was only started may end a little later, and the frame does not close before
    // that.
    while (scripts.isRunning())
        QApplication::processEvents(QEventLoop::WaitForMoreEvents);
    EXPECT_TRUE(frame->close());
}

// Start picture

TEST(Splash, ShowsAPictureInItsOwnOutline)
{
    CsplashWnd splash(nullptr, 0, CsplashWnd::CentreOnScreen | CsplashWnd::CloseOnInput);
    // A failed load leaves the window usable for another try.
    EXPECT_FALSE(splash.LoadBitmap("/no/such/picture.bmp"));
    ASSERT_TRUE(splash.LoadBitmap(platform::Path(EDITOR_STAGE) / "bin/Splash.bmp", QColor(0x23, 0x40, 0x5f)));
    // The mask made with the given colour leaves out the corner and keeps a point within the
    // picture.
    EXPECT_FALSE(splash.mask().contains(QPoint(2, 2)));
    EXPECT_TRUE(splash.mask().contains(QPoint(240, 260)));
    splash.Show();
    EXPECT_TRUE(splash.isVisible());
    splash.Hide();
    EXPECT_FALSE(splash.isVisible());
}

} // namespace
