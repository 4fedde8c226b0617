#include "client/app/application.h"

#include "client/app/about_dialog.h"
#include "client/app/frames/main_frame.h"
#include "outside/kelpra/kelpra.h"
#include "platform/settings/settings_store.h"
#include "platform/system/system.h"
#include "platform/window/message_presenter.h"

#include <QApplication>

CqvDeskApp::CqvDeskApp(const Edition& edition, platform::Path installation)
    : edition(edition), installation(std::move(installation)),
      settings(edition, desktop, this->installation / "bin"),
      documentSettings(settings, translationSettings, engine.IsMultiServer())
{}

CqvDeskApp::~CqvDeskApp()
{
    if (frame)
        settings.Term();
}

bool CqvDeskApp::InitInstance()
{
    {
        // Until the main frame shows messages there is no status line.
        platform::WindowPresenter presenter(nullptr, [](const QString&) {});
        MessagePresenter* before = CmsgApi::instance().setPresenter(&presenter);
        const bool usable = checkInstallation(installation) && openSettings();
        CmsgApi::instance().setPresenter(before);
        if (!usable)
            return false;
    }
    accelerators = std::make_unique<CoptAccelDataMgr>(edition.menus, edition.accelerators,
                                                      settings.GetUserPath() / "user.acl");
    frame = std::make_unique<CqvDeskMainFrame>(
        EditorServices{settings, documentSettings, engine, *accelerators, *this});
    WindowPlacement placement;
    settings.LoadFrame(&placement);
    frame->SetPlacement(placement);
    return true;
}

bool CqvDeskApp::openSettings()
{
    if (!checkSettingsFolder(platform::SettingsStore::folder()))
        return false;
    CmsgApi& messages = CmsgApi::instance();
    if (!settings.LoadAll()) {
        messages.Display(nullptr, MessageKind::Box | MessageKind::Error, settings.errorText());
        return false;
    }
    // The first write of a run also shows whether the settings are sound.
    platform::SettingsStore& store = platform::SettingsStore::instance();
    if (!store.createKey(platform::SettingsTree::CurrentUser, settings.registryKey())) {
        messages.Display(nullptr, MessageKind::Box | MessageKind::Error, MessageId::SettingsFolderUnwritable,
                         {platform::SettingsStore::folder()});
        return false;
    }
    for (const platform::Path& file : store.damagedFiles())
        messages.Display(nullptr, MessageKind::Box | MessageKind::Warning, MessageId::SettingsDamaged,
                         {file});
    return true;
}

std::span<const CommandTarget::Entry> CqvDeskApp::commands() const
{
    static const Entry table[] = {
        on(CommandId::Exit, &CqvDeskApp::onExit),
        on(CommandId::About, &CqvDeskApp::onAbout),
    };
    return table;
}

void CqvDeskApp::onExit()
{
    frame->close();
}

void CqvDeskApp::onAbout()
{
    (void)CqvDeskAboutDlg(frame.get(), edition, installation / "bin").run();
}

bool checkInstallation(const platform::Path& installation)
{
    for (const char* needed : {"bin/VersionInfo.ini", "ej", "je", "common"}) {
        const platform::Path path = platform::resolveCase(installation / needed);
        std::error_code error;
        if (!std::filesystem::exists(path, error)) {
            CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Error,
                                        MessageId::InstallationIncomplete, {path});
            return false;
        }
    }
    return true;
}

bool checkSettingsFolder(const platform::Path& folder)
{
    if (platform::makeFolder(folder))
        return true;
    CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Error,
                                MessageId::SettingsFolderUnwritable, {folder});
    return false;
}
