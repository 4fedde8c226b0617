// The sharing of files in a program with windows: progress that can be stopped, and the bus to the user's
// other programs. The application gives one to CsharedFileMgr::Initialize().
#pragma once

#include "outside/tarnell/shared_file_host.h"
#include "platform/bus/bus.h"

#include <QPointer>
#include <QWidget>

class SharedFileDesktop : public SharedFileHost
{
public:
    SharedFileDesktop(platform::Bus& bus, QWidget* mainWindow) : bus(bus), mainWindow(mainWindow) {}

    int run(const std::u16string& what, const std::function<int(const TransferProgress&)>& work) override;
    void closeDictionariesElsewhere() override;
    void closeMemoriesElsewhere() override;

private:
    void broadcast(const char* name);
    platform::Bus& bus;
    QPointer<QWidget> mainWindow;
};
