// The program's start and end. Documents are in application_documents.cpp, commands in
// application_commands.cpp.
#include "client/app/application.h"
#include "client/app/desktop_registration.h"
#include "client/app/file_translation.h"
#include "client/app/web_windows.h"

#include "client/exp/window/control_bar.h"
#include "client/frames/editor_services.h"
#include "client/frames/main_frame.h"
#include "client/frames/splash_window.h"
#include "client/frames/tray_icon.h"
#include "client/tool/script_runner.h"
#include "client/tool/window/bookmark_pane.h"
#include "client/trm/memory/access_manage.h"
#include "client/trm/window/assist_bar.h"
#include "client/work/window/desk_view.h"
#include "outside/fendil/fendil.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "platform/settings/settings_store.h"
#include "platform/system/system.h"
#include "platform/system/time.h"
#include "platform/window/message_presenter.h"

#include <QApplication>
#include <QMenu>
#include <QTimer>

#include <ranges>

using platform::Path;

namespace {

constexpr unsigned ErrorBox = MessageKind::Box | MessageKind::Error;

// With several servers every window has one of its own; else those of a direction take turns.
std::vector<DengineSet> engineServers(bool several)
{
    if (several)
        return {{DirectionEJ, "TrnSrvEJ.DocumentM.ruk11", "ej\\bin\\rukej11M.exe"},
                {DirectionJE, "TrnSrvJE.DocumentM.ruk11", "je\\bin\\rukje11M.exe"}};
    return {{DirectionEJ, "TrnSrvEJ.DocumentA.ruk11", "ej\\bin\\rukej11A.srv"},
            {DirectionEJ, "TrnSrvEJ.DocumentB.ruk11", "ej\\bin\\rukej11B.srv"},
            {DirectionJE, "TrnSrvJE.DocumentA.ruk11", "je\\bin\\rukje11A.srv"},
            {DirectionJE, "TrnSrvJE.DocumentB.ruk11", "je\\bin\\rukje11B.srv"}};
}

} // namespace

// The parameter `installation` is moved into the member of the same name, so checkWindows has to
// read this->installation. Its lambda looks up `frame` only when called, because the frame is not
// made until InitInstance.
CqvDeskApp::CqvDeskApp(const Edition& edition, Path installation, std::unique_ptr<EditionParts> editionParts)
    : settings(edition, desktop, installation / "bin"), recentFiles(settings), edition(edition),
      parts(std::move(editionParts)), installation(std::move(installation)),
      startTime(platform::currentTime()), bus(QString::fromStdString(edition.programName)),
      instance(edition.productKey, edition.programName, bus),
      checkWindows([this] { return frame->GetActiveView(); }, this->installation / "common"),
      checker(makeBexlam(), checkWindows), toolScripts(*this), fileCommands(*this), automation(*this)
{
    // Set in the body, when all members that answer() may need have been built.
    bus.setAnswerer(
        [this](const QString& question, const QCborArray& values) { return answer(question, values); });
}

CqvDeskApp::~CqvDeskApp()
{
    // Without a frame the start ended early. With one, the memory module was loaded before it, so
    // `memory` can be used below without a test.
    if (!frame)
        return;
    memory->endWork();
    // translationSettings holds a plain pointer to the frame, which must be cleared before the
    // frame is destroyed.
    translationSettings.setFrame(nullptr);
    translations.reset();
    unseen.reset();
    // The frame was given references to the settings and the engine and a pointer to the memory
    // module, so it goes before those are shut down. `unseen` was built on the frame and therefore
    // goes earlier still.
    frame.reset();
    sharedFiles.reset();
    settings.Term();
    engine.Term();
    memory.reset();
    // Counterpart of td_init_ej in startEngine.
    td_end_ej();
}

CqvDeskApp::Start CqvDeskApp::InitInstance(const CommandLine& line)
{
    // Everything that can end the program without a window comes first; a value here is the final
    // result of the start.
    if (const std::optional<Start> end = startWithoutFrame(line))
        return *end;
    // Must be set before showSplash, which shows no picture in an automated start.
    isAutomated = line.isAutomated;
    const std::unique_ptr<CsplashWnd> splash = showSplash();
    // Needs the settings loaded and the engine started by startWithoutFrame. Like the
    // accelerators, it is handed to the frame by reference below, so both must exist first.
    documentSettings.emplace(settings, translationSettings, engine.IsMultiServer());
    accelerators = std::make_unique<CoptAccelDataMgr>(edition.menus, edition.accelerators,
                                                      settings.GetUserPath() / edition.keysFile);
    frame = parts->makeFrame(EditorServices{.settings = settings,
                                            .documentSettings = *documentSettings,
                                            .engine = engine,
                                            .accelerators = *accelerators,
                                            .application = *this,
                                            .bus = &bus,
                                            .memory = memory.get(),
                                            .automated = isAutomated});
    // Built on the frame, so it cannot come sooner. In an automated start it begins at once,
    // before the panes and modules that follow can report anything.
    unseen = std::make_unique<UnseenMessages>(*frame);
    if (isAutomated)
        unseen->begin();
    translationSettings.setFrame(frame.get());
    // fillPanes and startEnglishCheck use commandServices without testing it, so it has to be made
    // before they run.
    commandServices = std::make_unique<FrameServices>(*frame, settings);
    translations = std::make_unique<FileTranslations>(*this);
    commandServices->setFileTranslation([this](int direction) { return translations->isOn(direction); });
    fillPanes();
    startEnglishCheck();
    followFrame();
    makeTemplates();
    sharedFiles = std::make_unique<SharedFiles>(*documentSettings, bus, frame.get(), memory.get());
    // From here on a failure leaves a complete frame behind, which the destructor takes down in
    // order.
    if (!initMemoryModule())
        return Start::Failed;
    if (!parts->start(*this))
        return Start::Failed;
    // The main window is placed before the splash picture is hidden.
    showFrame();
    if (splash)
        splash->Hide();
    // Sooner, the message would spoil the place of the main window and the sizes of its panes.
    if (!settings.spellCheckAvailable)
        QMetaObject::invokeMethod(
            frame.get(),
            [owner = frame.get()] {
                CmsgApi::instance().Display(
                    owner, MessageKind::Box | MessageKind::Warning,
                    u"スペルチェックの辞書ファイルが見つかりません。\nスペルチェックの機能が使えません。");
            },
            Qt::QueuedConnection);
    // An empty path means success, otherwise it names the file that failed. The editor works
    // without the registration, so a failure is only logged.
    if (const Path file = registerWithDesktop(edition, programFile()); !file.empty())
        TRACE_LINE(TraceLevel::Warning, "not registered with the desktop: " + file.string());
    // An automated start opens no files from the command line and looks for no update; instead the
    // timer begins to watch whether scripts still need the editor.
    if (isAutomated) {
        scriptWatch.start();
    } else {
        openAtStart(line);
        StartUpdateCheck({"/winpos", "rightbottom"});
    }
    return Start::Running;
}

// None: the main window can come.
std::optional<CqvDeskApp::Start> CqvDeskApp::startWithoutFrame(const CommandLine& line)
{
    // Until the main frame shows messages there is no status line.
    platform::WindowPresenter boxes(nullptr, [](const QString&) {});
    ConsoleMessages console; // a script waits, and nobody would press OK
    MessagePresenter* before = CmsgApi::instance().setPresenter(
        line.isAutomated ? static_cast<MessagePresenter*>(&console) : &boxes);
    // Registration comes before enterAlone, so a call that only registers neither becomes the
    // single instance nor hands its command line to a running one.
    std::optional<Start> end = registerOnly(line);
    if (!end)
        end = enterAlone(line);
    // The chain stops at the first step that fails, and its order matters: startEngine reads the
    // time-out that openSettings has loaded.
    if (!end && !(checkInstallation(installation) && openSettings() && startEngine() && loadMemoryModule()))
        end = Start::Failed;
    // Both presenters above are local objects, so the former one must be back before this function
    // ends. A new early return in between would leave a dangling pointer.
    CmsgApi::instance().setPresenter(before);
    return end;
}

void CqvDeskApp::followFrame()
{
    connect(frame.get(), &CqvDeskMainFrame::filesDropped, this,
            [this](const std::vector<Path>& files) { openLater({.files = files}); });
    connect(frame.get(), &CqvDeskMainFrame::menuOpening, this, &CqvDeskApp::fillRecentFiles);
    // Queued, so the check and any question it asks come after the activation has finished.
    connect(frame.get(), &CqvDeskMainFrame::childFrameActivated, this, &CqvDeskApp::checkSharedFiles,
            Qt::QueuedConnection);
    connect(frame.get(), &CqvDeskMainFrame::backupIntervalChanged, this, &CqvDeskApp::RestartBackupTimers);
    // Queued because the handler can close the frame, and the runner that sends the signal is
    // reached through that frame; it should have returned by then.
    connect(
        &frame->scripts(), &ScriptRunner::ended, this,
        [this] {
            // Finishing and releasing come first, since endWhenUnused asks whether the automation
            // is idle.
            toolScripts.finish();
            automation.releaseDead();
            endWhenUnused();
        },
        Qt::QueuedConnection);
    // A script that was stopped says no more that it needs the editor.
    scriptWatch.setInterval(std::chrono::minutes(1));
    connect(&scriptWatch, &QTimer::timeout, this, [this] {
        if (!isUsedByScripts())
            endWhenUnused();
    });
    // Keeps endWhenUnused from closing or showing a frame that is already going away.
    connect(frame.get(), &CqvDeskMainFrame::closed, this, [this] { isEnding = true; });
}

void CqvDeskApp::fillPanes()
{
    if (edition.features.assistPane) {
        auto* assist = new CworkAssistMainCtrlBar(*frame);
        frame->pane(WorkPane::Assist).setWidget(assist);
        commandServices->setWorkAssist(*assist);
    }
    if (edition.features.bookmarkPane)
        frame->pane(WorkPane::Bookmarks).setWidget(new CbookmarkPane(*frame));
}

Path CqvDeskApp::programFile() const
{
    return settings.GetProgramPath() / edition.programName;
}

// No value means that the command line asks for no registration and the start goes on. Otherwise
// the program ends here, with Done or Failed.
std::optional<CqvDeskApp::Start> CqvDeskApp::registerOnly(const CommandLine& line)
{
    using Registration = CommandLine::Registration;
    if (line.registration == Registration::None)
        return std::nullopt;
    // Both functions give an empty path on success, or the file that could not be written, which
    // the message then names.
    const Path failed = line.registration == Registration::Register
                            ? registerWithDesktop(edition, programFile())
                            : unregisterFromDesktop(edition);
    if (failed.empty())
        return Start::Done;
    CmsgApi::instance().Display(nullptr, ErrorBox, MessageId::FileNotSaved, {failed});
    return Start::Failed;
}

std::optional<CqvDeskApp::Start> CqvDeskApp::enterAlone(const CommandLine& line)
{
    // HandedOver counts as success: a running editor has taken the command line, so this process
    // has nothing left to do. Only the first instance goes on.
    switch (instance.enter(line)) {
    case SingleInstance::Role::HandedOver:
        return Start::Done;
    case SingleInstance::Role::NoAnswer:
        CmsgApi::instance().Display(nullptr, ErrorBox, MessageId::RunningEditorSilent);
        return Start::Failed;
    case SingleInstance::Role::First:
        break;
    }
    return std::nullopt;
}

void CqvDeskApp::startEnglishCheck()
{
    // The result 0 means success. Otherwise neither the translation settings nor the commands get
    // a checker, and InitInstance warns once the window is there.
    settings.spellCheckAvailable = checker.DuckInitGc(settings.GetCommonPath(), settings.GetUserPath()) == 0;
    if (settings.spellCheckAvailable) {
        translationSettings.setEnglishChecker(&checker);
        commandServices->setEnglishChecker(&checker);
    }
}

bool CqvDeskApp::openSettings()
{
    if (!checkSettingsFolder(platform::SettingsStore::folder()))
        return false;
    CmsgApi& messages = CmsgApi::instance();
    platform::SettingsStore& store = platform::SettingsStore::instance();
    // Noted before loading, so that only files found damaged by LoadAll are reported below. With 2
    // before and 3 after, the first 2 are dropped and one message appears.
    const std::size_t alreadyTold = store.damagedFiles().size();
    if (!settings.LoadAll()) {
        messages.Display(nullptr, ErrorBox, settings.errorText());
        return false;
    }
    const bool isWritable = store.makeWritable();
    // A store that cannot be written is tolerated if it already holds this edition's key: the user
    // is warned and the start goes on. In the other cases the key must be creatable, or the start
    // fails.
    if (!isWritable && store.hasKey(platform::SettingsTree::CurrentUser, settings.registryKey())) {
        messages.Display(nullptr, MessageKind::Box | MessageKind::Warning, MessageId::SettingsReadOnly,
                         {platform::SettingsStore::folder()});
    } else if (!store.createKey(platform::SettingsTree::CurrentUser, settings.registryKey())) {
        messages.Display(nullptr, ErrorBox, MessageId::SettingsFolderUnwritable,
                         {platform::SettingsStore::folder()});
        return false;
    }
    for (const Path& file : store.damagedFiles() | std::views::drop(alreadyTold))
        messages.Display(nullptr, MessageKind::Box | MessageKind::Warning, MessageId::SettingsDamaged,
                         {file});
    return true;
}

bool CqvDeskApp::startEngine()
{
    CmsgApi& messages = CmsgApi::instance();
    if (!engine.Init(settings.GetSystemPath(), settings.engine.timeOut, settings.engine.forcedStart != 0,
                     engineServers(engine.IsMultiServer()))) {
        messages.Display(nullptr, ErrorBox, MessageId::EngineModuleFailed);
        return false;
    }
    // A negative result means that the tables could not be loaded, which ends the start just as a
    // failing engine does.
    if (td_init_ej(settings.GetSystemSubPath(DirectionEJ)) < 0) {
        messages.Display(nullptr, ErrorBox, MessageId::GrammarTablesMissing);
        return false;
    }
    return true;
}

bool CqvDeskApp::loadMemoryModule()
{
    memory = parts->loadMemoryModule(settings);
    // Ending the start here is what lets later code use `memory` without a test.
    if (!memory)
        CmsgApi::instance().Display(nullptr, ErrorBox, MessageId::MemoryModuleFailed);
    return memory != nullptr;
}

// Its pane exists by now, and it can ask which memories are shared.
bool CqvDeskApp::initMemoryModule()
{
    memory->shareMemories();
    if (memory->initAtStart())
        return true;
    CmsgApi::instance().Display(nullptr, ErrorBox, MessageId::MemoryInitFailed);
    return false;
}

// Null when a script drives the editor, when the setting is off or when the picture cannot be
// loaded. None of these is an error, so InitInstance just tests the pointer.
std::unique_ptr<CsplashWnd> CqvDeskApp::showSplash() const
{
    if (isAutomated || !settings.frame.splash)
        return nullptr;
    using Flag = CsplashWnd::Flag;
    auto splash = std::make_unique<CsplashWnd>(
        nullptr, 0, Flag::FadeIn | Flag::FadeOut | Flag::Shadow | Flag::CentreOnScreen);
    if (!splash->LoadBitmap(settings.GetProgramPath() / edition.splashPicture))
        return nullptr;
    splash->Show();
    return splash;
}

void CqvDeskApp::showFrame()
{
    WindowPlacement placement{.normal = settings.frame.initialFrame};
    settings.LoadFrame(&placement);
    frame->SetPlacement(placement, !isAutomated);
}

void CqvDeskApp::showToUser()
{
    // The exchange makes the tray and timer steps run once, at the change from script to user;
    // later calls merely bring the window to the front.
    if (std::exchange(isAutomated, false)) {
        frame->tray().AnimateTrayIcon(false);
        frame->tray().ShowTrayIcon(false);
        RestartBackupTimers();
    }
    if (frame->isMinimized())
        frame->showNormal();
    if (!frame->isVisible())
        frame->restoreState(frame->saveState()); // a maximised window shows small at first, and squeezes them
    frame->show();
    frame->raise();
    frame->activateWindow();
    // The user can close the window now, so the editor need no longer watch for its own end.
    scriptWatch.stop();
    QMetaObject::invokeMethod(this, &CqvDeskApp::checkSharedFiles, Qt::QueuedConnection);
}

void CqvDeskApp::hideForScript()
{
    // Leaves an already hidden window alone, so `unseen` is not begun a second time. isAutomated
    // stays as it was, and by this endWhenUnused can tell an editor the user started from one
    // started for a script.
    if (!frame->isVisible())
        return;
    unseen->begin();
    frame->hide();
    scriptWatch.start();
}

bool CqvDeskApp::isUsedByScripts()
{
    // Scripts that have died are released first, or they would still count as users.
    automation.releaseDead();
    return !automation.isIdle();
}

void CqvDeskApp::endWhenUnused()
{
    // Does nothing while the window is visible, the end has begun, a script still holds something
    // or a modal dialog is open. While scriptWatch runs, a later tick tries again.
    if (!isHiddenByScript() || isEnding || !automation.isIdle() || QApplication::activeModalWidget())
        return;
    // A window hidden from its user comes back, and so does a scripted editor with child windows
    // left. Only one started for a script and now empty is closed.
    if (!isAutomated || !frame->childFrames().empty())
        showToUser(); // nobody else can reach what the script has left
    else
        frame->close();
}

// Once, when there is somebody to ask.
void CqvDeskApp::checkSharedFiles()
{
    // The exchange stands last so that a call without a user or an open child window does not use
    // up the single check.
    if (!isHiddenByScript() && frame->GetActiveChildFrame() && !std::exchange(sharedFilesChecked, true))
        sharedFiles->checkAtStart();
}

bool checkInstallation(const Path& installation)
{
    for (const char* needed : {"bin/VersionInfo.ini", "ej", "je", "common"}) {
        const Path path = platform::resolveCase(installation / needed);
        // With an error code, exists() reports failure instead of throwing, so a path that cannot
        // be examined counts as missing.
        std::error_code error;
        if (!std::filesystem::exists(path, error)) {
            CmsgApi::instance().Display(nullptr, ErrorBox, MessageId::InstallationIncomplete, {path});
            return false;
        }
    }
    return true;
}

bool checkSettingsFolder(const Path& folder)
{
    // Reports the failure itself, so a caller only has to stop when it gets false.
    if (platform::makeFolder(folder))
        return true;
    CmsgApi::instance().Display(nullptr, ErrorBox, MessageId::SettingsFolderUnwritable, {folder});
    return false;
}
