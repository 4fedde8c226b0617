// The memory module as the editor has it: loaded by name, with the real engine and a user of his own, in a
// window that receives its notifications.
#pragma once

#include "outside/kelpra/kelpra.h"
#include "places.h"
#include "platform/files/file.h"
#include "platform/settings/settings_store.h"
#include "platform/system/system.h"
#include "platform/text/cp932.h"
#include "platform/window/scripted_dialogs.h"
#include "transmem/api/search_notification.h"

#include <QApplication>
#include <QTextEdit>
#include <QWidget>
#include <gmock/gmock.h>

#include <thread>

inline std::string narrow(std::u16string_view text)
{
    return platform::toCp932(text).text;
}

extern const char* const memoryModule; // which one this program tests

class HostWindow : public QWidget
{
public:
    std::vector<int> codes;

protected:
    bool event(QEvent* event) override
    {
        if (event->type() != SearchNotification::Number)
            return QWidget::event(event);
        codes.push_back(static_cast<SearchNotification*>(event)->code);
        return true;
    }
};

// The thread of the windows goes on meanwhile, as the editor's does.
template <class Work> void inOwnThread(const Work& work)
{
    std::atomic<bool> isDone = false;
    std::thread thread([&] {
        work();
        isDone = true;
    });
    while (!isDone)
        QCoreApplication::processEvents(QEventLoop::AllEvents, 10);
    thread.join();
    QCoreApplication::processEvents();
}

class LoadedModule : public testing::Test
{
protected:
    template <class Function> static Function* function(const char* name)
    {
        static const auto module = platform::Module::load(EDITOR_STAGE "/bin", memoryModule);
        return module->function<Function>(name);
    }
#define CALL(name) function<decltype(name)>(#name)

    // A module is initialised once, so all tests share a user and his memory.
    static void SetUpTestSuite()
    {
        static const platform::TemporaryFolder folder;
        const std::string path = folder.path();
        CALL(TMSetNames)("Maker", "Product", narrow(u"無題").c_str(), path.c_str(), path.c_str());
        CALL(TMSetVersion)(0, 0, "");
        ASSERT_EQ(CALL(TransMemInit)(), 1);
    }
    void SetUp() override
    {
        CmsgApi::instance().setPresenter(&messages);
        host.resize(700, 420);
        host.show();
        EXPECT_EQ(CALL(TMCreate)(&host, &host), 1);
        CALL(TMSetMessageAPI)(&CmsgApi::instance());
        CALL(TMSetTranKind)(0);
        CALL(TMResizeWindow)(0, 0, 700, 420);
    }
    void TearDown() override
    {
        CmsgApi::instance().setPresenter(nullptr);
    }

    static int add(std::u16string_view source, std::u16string_view translation, bool isHuman = true)
    {
        return CALL(TMAddSentencePairDirect)(narrow(source).c_str(), narrow(translation).c_str(), isHuman);
    }
    static void setPair(std::u16string_view source, std::u16string_view translation)
    {
        CALL(TMSetSentencePair)(narrow(source).c_str(), narrow(translation).c_str(), 1);
    }
    static std::u16string translation()
    {
        char buffer[4096] = "";
        CALL(TMGetTrnText)(buffer, sizeof buffer, 0);
        return platform::fromCp932(buffer);
    }
    std::u16string lastStatus() const
    {
        const auto shown = messages.shown();
        return shown.empty() ? std::u16string() : shown.back().text;
    }

    // As another program, or the editor's own options, would store it.
    static void storeSetting(std::string_view name, std::uint32_t value)
    {
        EXPECT_TRUE(platform::SettingsStore::instance().setInteger(
            platform::SettingsTree::CurrentUser, "Software\\Maker\\Product\\TRANSMEM", name, value));
        CALL(TransMemInit)();
    }
    QTextEdit& box(int side) const
    {
        return *host.findChildren<QTextEdit*>()[side];
    }

    platform::ScriptedDialogs dialogs;
    RecordingPresenter messages;
    HostWindow host;
};
