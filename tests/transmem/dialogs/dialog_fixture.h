// The module's dialogs with a user who answers them, and with memories of his own.
#pragma once

#include "outside/kelpra/kelpra.h"
#include "platform/window/dialog.h"
#include "platform/window/dialog_items.h"
#include "platform/window/scripted_dialogs.h"
#include "tests/transmem/memory_test.h"
#include "transmem/application/trans_mem_app.h"
#include "transmem/models/app.h"

#include <QCoreApplication>
#include <QKeyEvent>
#include <QPushButton>

// Base for tests that run real dialogs. Answers are queued in `user` before the call that opens a
// dialog, and what the program tells the user collects in `messages`. A derived SetUp calls this
// one first.
class DialogTest : public mavo::MemoryTest
{
protected:
    void SetUp() override
    {
        MemoryTest::SetUp();
        // The application object is shared by the tests, so settings left by an earlier one are
        // wiped here.
        CTransMemApp::GetInstance().settings = {};
        mavo::TmSetting::GetInstance().SetApplication(&application);
        before = CmsgApi::instance().setPresenter(&messages);
    }
    void TearDown() override
    {
        // The presenter in place until now points to a member of this fixture, so the former one
        // must return before the fixture is destroyed.
        CmsgApi::instance().setPresenter(before);
        MemoryTest::TearDown();
    }

    static void press(platform::Dialog& dialog, int button)
    {
        // Qt ignores a click on a disabled button, so a press then has no effect.
        platform::control<QPushButton>(dialog, button)->click();
    }
    static void type(QWidget& control, Qt::Key key)
    {
        QKeyEvent event(QEvent::KeyPress, key, Qt::NoModifier);
        QCoreApplication::sendEvent(&control, &event);
    }
    static bool isEnabled(const QWidget& window, int id)
    {
        return platform::control<QWidget>(window, id)->isEnabled();
    }
    static void waitUntil(const std::function<bool()>& condition)
    {
        // The condition is looked at again only after an event arrives in this thread, so whatever
        // makes it true must also cause one.
        while (!condition()) // or the test's own time limit ends it
            QCoreApplication::processEvents(QEventLoop::AllEvents | QEventLoop::WaitForMoreEvents);
    }
    // What the user was told since the last call.
    std::vector<std::u16string> told()
    {
        std::vector<std::u16string> texts;
        for (const Message& message : messages.shown())
            texts.push_back(message.text);
        messages.clear();
        return texts;
    }

    platform::ScriptedDialogs user;
    RecordingPresenter messages;

private:
    MessagePresenter* before = nullptr;
};
