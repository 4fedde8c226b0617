// The application: checks what it needs, makes the main frame, and runs the commands that need no window.
#pragma once

#include "client/app/desktop.h"
#include "client/modules/data/settings/app_param.h"
#include "platform/files/path.h"
#include "platform/window/command_target.h"

#include <memory>

class CqvDeskMainFrame;

class CqvDeskApp : public CommandTarget
{
public:
    // `installation` is the folder around "bin".
    CqvDeskApp(const Edition&, platform::Path installation);
    ~CqvDeskApp() override;

    // False when the program cannot run; the user has been told why.
    [[nodiscard]] bool InitInstance();
    CqvDeskMainFrame* mainFrame() const { return frame.get(); }

protected:
    std::span<const Entry> commands() const override;

private:
    bool openSettings();
    void onExit();
    void onAbout();

    const Edition& edition;
    const platform::Path installation;
    const Desktop desktop;
    CdataAppParam settings;
    std::unique_ptr<CqvDeskMainFrame> frame;
};

// False, after a message, when a file or folder is missing that the program cannot do without.
[[nodiscard]] bool checkInstallation(const platform::Path& installation);

// False, after a message, when settings cannot be kept in this folder.
[[nodiscard]] bool checkSettingsFolder(const platform::Path& folder);
