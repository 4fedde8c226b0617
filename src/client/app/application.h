// The application: starts and ends the program, runs the commands that need no window, and opens every
// document, whether it is asked for by a menu, the command line, a second start, dropped files or a script.
#pragma once

#include "client/app/automation_server.h"
#include "client/app/command_line.h"
#include "client/app/desk_document.h"
#include "client/app/desktop.h"
#include "client/app/edition_parts.h"
#include "client/app/file_commands.h"
#include "client/app/script_host.h"
#include "client/app/shared_files.h"
#include "client/app/single_instance.h"
#include "client/app/unseen_messages.h"
#include "client/data/document_settings/open_document_settings.h"
#include "client/data/settings/app_param.h"
#include "client/file/recent_files.h"
#include "client/frames/document_template.h"
#include "client/frames/translation_settings.h"
#include "client/opt/data/accelerator_manager.h"
#include "client/tool/check/english_checker.h"
#include "client/tool/check/window/check_dialog.h"
#include "client/work/window/frame_services.h"
#include "outside/morvane/morvane.h"
#include "platform/bus/bus.h"
#include "platform/window/command_target.h"

#include <QObject>
#include <QTimer>

#include <deque>
#include <memory>
#include <optional>

class CqvDeskMainFrame;
class CsplashWnd;
class FileTranslations;
class CtrmAccessManage;
class QMenu;
class WebWindows;

class CqvDeskApp : public QObject, public CommandTarget
{
    Q_OBJECT
public:
    // `installation` is the folder around "bin".
    CqvDeskApp(const Edition&, platform::Path installation,
               std::unique_ptr<EditionParts> parts = std::make_unique<EditionParts>());
    ~CqvDeskApp() override;

    enum class Start {
        Running,
        Done,  // another editor has taken the files, or there was nothing to do
        Failed // the user has been told why
    };
    [[nodiscard]] Start InitInstance(const CommandLine& line = {});
    CqvDeskMainFrame* mainFrame() const { return frame.get(); }

    CdataAppParam settings;
    RecentFiles recentFiles;
    CcmdFile& files() { return fileCommands; }
    ScriptHost& scripts() { return toolScripts; }
    bool isUsedByScripts(); // by such that still run
    bool isAnsweringScript() const { return automation.isAnswering(); }
    WebWindows* webWindows() { return web.get(); }
    PrinterChoice& printer() { return *commandServices->printerChoice(); }

    // Documents. Kinds are directions, and 2 for web pages. None: the user knows why.
    FrameDocument* OpenDocumentFile(const platform::Path& file);
    FileTranslations& fileTranslations() { return *translations; }
    FrameDocument* OpenNewDocument(int kind, const QString& title = {});
    CqvMultiDocTemplate& documentTemplate(int kind) { return templates.at(std::size_t(kind)); }
    // `fill` gives the document its content; false: there is none, and no window.
    using DocumentFiller = std::function<bool(CqvDeskDoc&)>;
    FrameDocument* openInNewWindow(int direction, const platform::Path& file, const DocumentFiller& fill);
    bool fillDocument(CqvDeskDoc& document, const platform::Path& file);
    // Opens or prints files from the event loop, one after another, and not while a dialog is open.
    void openLater(const CommandLine& line);
    // What was handed over while the user was closing the program: the next start is to open it.
    std::vector<CommandLine> leftForNextStart() const;

    int CountDocuments(int kind) const; // those that the user sees
    CqvDeskDoc* FindOpenDocument(int kind, const platform::Path& original, OpenType type) const;
    // A document that can take a file of this direction, as nobody has worked in it; best the active one.
    // Where a window works on one sentence, any can.
    CqvDeskDoc* unusedDocument(int direction) const;
    std::vector<CqvDeskDoc*> documents() const; // translation documents
    bool canOpenWindow(int direction) const;
    bool isEngineUsable(int direction) const { return engine.IsUse(direction); }
    int backupInterval() const; // minutes; below 1: no backups
    BackupList backupList() const;
    // After it has changed.
    void RestartBackupTimers();
    // The program ends and nobody can be asked.
    void leaveBackups();

    // Brings the editor before the user. One that another program has started in secret is his from then on.
    void showToUser();
    // A script hides the main window. It comes back when the script needs the editor no more.
    void hideForScript();
    bool isHiddenByScript() const { return unseen->areOn(); }
    std::u16string lastUnseenMessage() const { return unseen->lastText(); }
    // A script needs something no more. An editor that only served scripts ends with the last of them, or
    // shows the user the documents that they have left, as the user's own does.
    void endWhenUnused();

    // With the program that the desktop has for it. False: the user has been told.
    bool ShellOpenFile(const platform::Path& file);

    // Encoding, filter and script of a file that no file dialog has chosen. False: the user has cancelled.
    // Text whose language and encoding are known leaves only the others to choose.
    bool askHowToOpen(FileChoice& choice, bool isLanguageKnown = false);
    // Direction and encoding as the file itself shows them. False: it cannot be opened, and the user knows.
    bool examine(FileChoice& choice);

protected:
    std::span<const Entry> commands() const override;

private:
    // The steps of the start
    platform::Path programFile() const;
    std::optional<Start> startWithoutFrame(const CommandLine& line);
    std::optional<Start> registerOnly(const CommandLine& line);
    std::optional<Start> enterAlone(const CommandLine& line);
    bool openSettings();
    bool startEngine();
    bool loadMemoryModule();
    bool initMemoryModule();
    void startEnglishCheck();
    void fillPanes();
    void followFrame();
    void makeTemplates();
    std::unique_ptr<CsplashWnd> showSplash() const;
    void showFrame();
    void checkSharedFiles();
    void openAtStart(const CommandLine& line);
    std::vector<BackupList::Entry> findLeftBackups();
    void offerBackups(const std::vector<BackupList::Entry>& left);

    QCborValue answer(const QString& question, const QCborArray& values);
    void openWaiting();
    void printFile(const platform::Path& file, const std::string& printer);
    std::optional<FileChoice> chooseHowToOpen(const platform::Path& file);
    bool hasWindowFor(int direction) const;
    void tellWindowLimit();
    void fillRecentFiles(QMenu* menu);
    platform::Path updateProgram() const;
    void StartUpdateCheck(const std::vector<std::string>& switches);

    void onNew();
    void onOpenWebPage(CommandId);
    void updateOpenWebPage(CommandState&);
    void onWebSearch();
    void updateWebSearch(CommandState&);
    void onNewDocument(CommandId);
    void updateNewDocument(CommandState&);
    void onOpen();
    void onRecentFile(CommandId);
    void updateRecentFile(CommandState&);
    void updateOpen(CommandState&);
    void onRunScript();
    void updateRunScript(CommandState&);
    void onSettings();
    void updateSettings(CommandState&);
    void onWordCount();
    void onTranslateFiles();
    void updateTranslateFiles(CommandState&);
    void onPageSetup();
    void onPrinterSetup();
    void updatePrinting(CommandState&);
    void onReloadSharedFiles();
    void updateReloadSharedFiles(CommandState&);
    void onCheckSharedFiles();
    void onAdministratorKey();
    void onHelp(CommandId);
    void updateHelp(CommandState&);
    void onCheckForUpdate();
    void updateCheckForUpdate(CommandState&);
    void onExit();
    void onAbout();

    const Edition& edition;
    const std::unique_ptr<EditionParts> parts;
    const platform::Path installation;
    const Desktop desktop;
    const std::int64_t startTime;
    platform::Bus bus;
    SingleInstance instance;
    TranslationSettings translationSettings;
    CMorvaneManage engine;
    std::optional<OpenDocumentSettings> documentSettings;
    std::unique_ptr<CtrmAccessManage> memory;
    std::unique_ptr<CoptAccelDataMgr> accelerators;
    CheckWindows checkWindows;
    EnglishChecker checker;
    ScriptHost toolScripts;
    CcmdFile fileCommands;
    AutomationServer automation;
    std::unique_ptr<CqvDeskMainFrame> frame;
    std::unique_ptr<UnseenMessages> unseen;
    std::unique_ptr<FrameServices> commandServices;
    std::unique_ptr<SharedFiles> sharedFiles;
    std::unique_ptr<FileTranslations> translations;
    std::unique_ptr<WebWindows> web;            // none in an edition without web pages
    std::vector<CqvMultiDocTemplate> templates; // by kind

    const DocumentFiller* filler = nullptr; // of the document that is being made
    struct WaitingFile
    {
        platform::Path path;
        std::optional<std::string> printer; // none: it is to be opened
    };
    std::deque<WaitingFile> waiting;
    bool isStarting = false, isStartedToPrint = false, isOpening = false, openFailed = false,
         isAutomated = false, isEnding = false, sharedFilesChecked = false;
    QTimer scriptWatch; // while the editor may wait for scripts in secret
};

// False, after a message, when a file or folder is missing that the program cannot do without.
[[nodiscard]] bool checkInstallation(const platform::Path& installation);

// False, after a message, when settings cannot be kept in this folder.
[[nodiscard]] bool checkSettingsFolder(const platform::Path& folder);
