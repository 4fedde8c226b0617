// The commands that need no document.
#include "client/app/about_dialog.h"
#include "client/app/application.h"
#include "client/app/file_translation.h"
#include "client/app/web_windows.h"
#include "client/cmd/command_classes.h"
#include "client/frames/child_frame.h"
#include "client/frames/main_frame.h"
#include "client/frames/option_dialogs.h"
#include "client/tool/count/window/word_count_dialog.h"
#include "client/tool/sharing/administrator_key_dialog.h"
#include "client/work/window/desk_view.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "platform/system/network_paths.h"
#include "platform/system/system.h"
#include "platform/window/command_ids.h"
#include "platform/window/help_window.h"

#include <QApplication>
#include <QMenu>
#include <QTimer>

using platform::Path;

std::span<const CommandTarget::Entry> CqvDeskApp::commands() const
{
    using App = CqvDeskApp;
    static const Entry table[] = {
        on(CommandId::New, &App::onNew),
        on(CommandId::NewEnglishDocument, CommandId::NewJapaneseDocument, &App::onNewDocument,
           &App::updateNewDocument),
        on(CommandId::OpenWebSearchPage, &App::onOpenWebPage, &App::updateOpenWebPage),
        on(CommandId::ProductSupport, &App::onOpenWebPage, &App::updateOpenWebPage),
        on(CommandId::WebSearch, &App::onWebSearch, &App::updateWebSearch),
        on(CommandId::Open, &App::onOpen, &App::updateOpen),
        on(CommandId::FirstRecentFile, CommandId::LastRecentFile, &App::onRecentFile, &App::updateRecentFile),
        on(CommandId::RunScript, &App::onRunScript, &App::updateRunScript),
        on(CommandId::Settings, &App::onSettings, &App::updateSettings),
        on(CommandId::PageSetup, &App::onPageSetup, &App::updatePrinting),
        on(CommandId::PrinterSetup, &App::onPrinterSetup, &App::updatePrinting),
        on(CommandId::WordCount, &App::onWordCount),
        on(CommandId::TranslateFiles, &App::onTranslateFiles, &App::updateTranslateFiles),
        on(CommandId::ReloadSharedFiles, &App::onReloadSharedFiles, &App::updateReloadSharedFiles),
        on(CommandId::CheckSharedFiles, &App::onCheckSharedFiles, &App::updateReloadSharedFiles),
        on(CommandId::ShowAdministratorKey, &App::onAdministratorKey),
        on(CommandId::HelpContents, &App::onHelp, &App::updateHelp),
        on(CommandId::HelpIndex, &App::onHelp, &App::updateHelp),
        on(CommandId::HelpSearch, &App::onHelp, &App::updateHelp),
        on(CommandId::Help, &App::onHelp, &App::updateHelp),
        on(CommandId::CheckForUpdate, &App::onCheckForUpdate, &App::updateCheckForUpdate),
        on(CommandId::Exit, &App::onExit),
        on(CommandId::About, &App::onAbout),
    };
    return table;
}

// New documents and files

void CqvDeskApp::onNew()
{
    if (isAutomated)
        return;
    enum : int { English = 1, Japanese = 2, Both = 3 };
    const int wanted = settings.frame.newType;
    std::vector<FrameDocument*> made;
    for (const auto& [flag, direction] : {std::pair{English, DirectionEJ}, {Japanese, DirectionJE}}) {
        if (!(wanted & flag))
            continue;
        if (FrameDocument* document = OpenNewDocument(direction))
            made.push_back(document);
    }
    // Of two, the settings name the one to work in first.
    const std::size_t first =
        (wanted & Both) == Both ? std::size_t(std::max(settings.frame.activeType - 1, 0)) : 0;
    if (first < made.size())
        frame->activateSheet(*made[first]->frame());
}

void CqvDeskApp::onNewDocument(CommandId id)
{
    (void)OpenNewDocument(id == CommandId::NewEnglishDocument ? DirectionEJ : DirectionJE);
}

void CqvDeskApp::updateNewDocument(CommandState& state)
{
    state.enable(frame->IsEngineInUse() && !frame->isScriptRunning() && !CqvMultiDocTemplate::isOpening());
}

void CqvDeskApp::onOpenWebPage(CommandId id)
{
    if (id != CommandId::ProductSupport)
        web->search({});
    else if (settings.supportPage.empty())
        web->openAddress((settings.GetCommonPath() / "help/support.html").string());
    else
        web->openAddress(settings.supportPage);
}

void CqvDeskApp::updateOpenWebPage(CommandState& state)
{
    state.enable(web && !frame->isScriptRunning() && !CqvMultiDocTemplate::isOpening());
}

// Without a document, for what the web bar's box has.
void CqvDeskApp::onWebSearch()
{
    runCommandObject(CommandId::WebSearch, *commandServices);
}

void CqvDeskApp::updateWebSearch(CommandState& state)
{
    state.enable(web && !frame->GetWebKeywordText().empty());
}

void CqvDeskApp::onOpen()
{
    fileCommands.Open();
}

void CqvDeskApp::updateOpen(CommandState& state)
{
    state.enable(frame->IsEngineInUse());
}

void CqvDeskApp::onRecentFile(CommandId id)
{
    const std::vector<Path> files = recentFiles.all();
    const std::size_t place = std::size_t(commandNumber(id) - commandNumber(CommandId::FirstRecentFile));
    if (place < files.size() && !OpenDocumentFile(files[place]) && openFailed)
        recentFiles.remove(files[place]);
}

void CqvDeskApp::updateRecentFile(CommandState& state)
{
    state.enable(!recentFiles.all().empty());
}

// Where the menu has a place for them.
void CqvDeskApp::fillRecentFiles(QMenu* menu)
{
    const auto isRecent = [](const QAction* action) {
        const CommandId id = platform::commandOf(*action);
        return id >= CommandId::FirstRecentFile && id <= CommandId::LastRecentFile;
    };
    QList<QAction*> places;
    for (QAction* action : menu->actions()) {
        if (isRecent(action))
            places << action;
    }
    const std::vector<Path> files = recentFiles.all();
    if (places.isEmpty() || files.empty())
        return;
    for (std::size_t place = 0; place < files.size(); ++place) {
        QString name = QString::fromStdU16String(platform::shownPath(files[place].filename()));
        QAction* action =
            frame->commandBars().addCommand(*menu, commandAt(CommandId::FirstRecentFile, int(place)),
                                            u"&%1 %2"_qs.arg(place + 1).arg(name.replace(u'&', u"&&"_qs)));
        action->setToolTip(QString::fromStdString(files[place].string()));
        menu->insertAction(places.front(), action);
    }
    for (QAction* old : places)
        menu->removeAction(old);
    qDeleteAll(places);
}

void CqvDeskApp::onRunScript()
{
    if (commandServices->isShiftDown())
        toolScripts.openEditor();
    else
        toolScripts.choose();
}

// A document that is at work is left alone; without one the user says what the script is to translate.
void CqvDeskApp::updateRunScript(CommandState& state)
{
    const FrameView* view = frame->GetActiveView();
    state.enable(frame->IsEngineInUse() &&
                 (!view || (view->GetEdit() && !view->isPrinting() && !view->isTranslating())));
}

void CqvDeskApp::onSettings()
{
    frame->options().editEnvironment();
}

void CqvDeskApp::updateSettings(CommandState& state)
{
    const FrameView* view = frame->GetActiveView();
    const bool isEditing = view && view->GetEdit() && !view->isPrinting();
    state.enable(!isEditing || (frame->IsEngineInUse() && !view->isTranslating()));
}

void CqvDeskApp::updatePrinting(CommandState& state)
{
    state.enable(edition.features.printing);
}

void CqvDeskApp::onPageSetup()
{
    fileCommands.SetUpPage();
}

void CqvDeskApp::onPrinterSetup()
{
    if (fileCommands.SetUpPrinter(frame.get()))
        fileCommands.ReopenPreview();
}

void CqvDeskApp::onWordCount()
{
    std::vector<WordCountDialog::Row> rows;
    for (const CqvDeskDoc* document : documents()) {
        if (const CdataNBase* text = document->frame()->documentView()->text(); text && !text->IsEmpty())
            rows.push_back({.name = document->title(), .counts = mavo::countWords(*text)});
    }
    (void)WordCountDialog(frame.get(), settings, toolScripts, std::move(rows)).run();
}

void CqvDeskApp::updateReloadSharedFiles(CommandState& state)
{
    state.enable(sharedFiles->isActive() && !settings.windows.IsAnyWindowTranslating());
}

void CqvDeskApp::onReloadSharedFiles()
{
    sharedFiles->reloadAll();
}

void CqvDeskApp::onCheckSharedFiles()
{
    sharedFiles->showList();
}

void CqvDeskApp::onAdministratorKey()
{
    (void)CtoolAdminKeyDlg(frame.get()).run();
}

// Other programs

bool CqvDeskApp::ShellOpenFile(const Path& file)
{
    const platform::OpenResult result = platform::openWithDesktop(file.string());
    if (result == platform::OpenResult::Opened)
        return true;
    constexpr unsigned warning = MessageKind::Box | MessageKind::Warning;
    if (result == platform::OpenResult::NoProgram) {
        TRACE_LINE(TraceLevel::Error, "no association for file extension: " + file.string());
        CmsgApi::instance().Display(frame.get(), warning, MessageId::NoProgramForFile);
        return false;
    }
    const bool isMissing = result == platform::OpenResult::NotFound;
    TRACE_LINE(TraceLevel::Error, (isMissing ? "file not found: " : "access denied: ") + file.string());
    CmsgApi::instance().Display(frame.get(), warning, MessageId::FileNotOpenedByDesktop, {isMissing ? 2 : 5});
    return false;
}

void CqvDeskApp::updateHelp(CommandState& state)
{
    std::error_code error;
    state.enable(std::filesystem::exists(settings.GetSystemPath() / settings.helpFile, error));
}

void CqvDeskApp::onHelp(CommandId id)
{
    using platform::HelpView;
    const platform::Path file = settings.GetSystemPath() / settings.helpFile;
    const HelpView view = id == CommandId::HelpIndex    ? HelpView::Index
                          : id == CommandId::HelpSearch ? HelpView::Search
                                                        : HelpView::Contents;
    if (!platform::HelpWindow::open(file, view)) // another kind of file, named in the settings
        (void)ShellOpenFile(file);
}

// A program of its own looks for updates, when one is installed.

Path CqvDeskApp::updateProgram() const
{
    const Path program = settings.GetSystemPath() / "bin" / "Tessaly";
    std::error_code error;
    return std::filesystem::exists(program, error) ? program : Path();
}

void CqvDeskApp::StartUpdateCheck(const std::vector<std::string>& switches)
{
    const Path program = updateProgram();
    if (program.empty())
        return;
    std::vector<std::string> arguments = {"/all"};
    arguments.insert(arguments.end(), switches.begin(), switches.end());
    if (!platform::startDetached(program, arguments))
        CmsgApi::instance().Display(frame.get(), MessageKind::Box | MessageKind::Warning,
                                    MessageId::UpdateCheckFailed);
}

void CqvDeskApp::updateCheckForUpdate(CommandState& state)
{
    state.enable(!updateProgram().empty());
}

void CqvDeskApp::onCheckForUpdate()
{
    StartUpdateCheck({"/showmsgifnone", "/forced"});
}

void CqvDeskApp::onExit()
{
    frame->close();
}

void CqvDeskApp::onAbout()
{
    const CqvDeskChildFrame* active = frame->GetActiveChildFrame();
    AboutDetails details{
        .installation = installation, .userFolder = settings.GetUserPath(), .startTime = startTime};
    if (active)
        details.direction = active->direction();
    if (active && active->direction() <= DirectionJE)
        details.engineBuild = engine.GetEngineVersion(active->direction());
    (void)CqvDeskAboutDlg(frame.get(), edition, details).run();
}

void CqvDeskApp::onTranslateFiles()
{
    translations->start(frame->GetActiveChildFrame()->direction());
}

void CqvDeskApp::updateTranslateFiles(CommandState& state)
{
    const CqvDeskChildFrame* active = frame->GetActiveChildFrame();
    state.enable(active && active->direction() != CqvDeskChildFrame::WebPages &&
                 !translations->isOn(active->direction()));
}

// A later start of the program

QCborValue CqvDeskApp::answer(const QString& question, const QCborArray& values)
{
    if (!frame || isEnding)
        return QCborValue::Undefined;
    if (const auto result = automation.answer(question, values))
        return *result;
    const auto line = SingleInstance::filesOf(question, values);
    if (!line)
        return QCborValue::Undefined;
    const bool wasHidden = !frame->isVisible();
    showToUser();
    openLater(*line);
    // Where no menu makes a new document, starting the program again is the way to one.
    const bool needsDocument = wasHidden || !edition.features.manySentences;
    if (needsDocument && line->files.empty() && frame->childFrames().empty())
        QTimer::singleShot(0, this, &CqvDeskApp::onNew);
    return true;
}
