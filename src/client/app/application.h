// The application: checks what it needs, makes the main frame, runs the commands that need no window, and
// opens every document: from menus, the command line, a second start, dropped files or scripts.
#pragma once

#include "client/app/desktop.h"
#include "client/app/translation_settings.h"
#include "client/modules/data/document_settings/open_document_settings.h"
#include "client/modules/data/opening/file_types.h"
#include "client/modules/data/settings/app_param.h"
#include "client/modules/opt/data/accelerator_manager.h"
#include "outside/morvane/morvane.h"
#include "platform/files/path.h"
#include "platform/window/command_target.h"

#include <memory>
#include <vector>

class CqvDeskDoc;
class CqvDeskMainFrame;
class FrameDocument;

class CqvDeskApp : public CommandTarget
{
public:
    // `installation` is the folder around "bin".
    CqvDeskApp(const Edition&, platform::Path installation);
    ~CqvDeskApp() override;

    // False when the program cannot run; the user has been told why.
    [[nodiscard]] bool InitInstance();
    CqvDeskMainFrame* mainFrame() const { return frame.get(); }

    // Documents. Kinds are directions, and 2 for web pages. None: the user knows why.
    FrameDocument* OpenDocumentFile(const platform::Path& file);
    FrameDocument* OpenNewDocument(int kind);
    // Also while a dialog is open: they wait until it is closed.
    void openLater(std::vector<platform::Path> files);
    int CountDocuments(int kind) const;
    int CountTranslatingDocuments(int kind) const;
    CqvDeskDoc* FindOpenDocument(int kind, const platform::Path& original, OpenType type) const;
    // After the interval between backups has changed.
    void RestartBackupTimers();

    // With the program that the desktop has for it. False: the user has been told.
    bool ShellOpenFile(const platform::Path& file);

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
    TranslationSettings translationSettings;
    CMorvaneManage engine;
    OpenDocumentSettings documentSettings;
    std::unique_ptr<CoptAccelDataMgr> accelerators;
    std::unique_ptr<CqvDeskMainFrame> frame;
};

// False, after a message, when a file or folder is missing that the program cannot do without.
[[nodiscard]] bool checkInstallation(const platform::Path& installation);

// False, after a message, when settings cannot be kept in this folder.
[[nodiscard]] bool checkSettingsFolder(const platform::Path& folder);
