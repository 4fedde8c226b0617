// The main frame's making and end, and the ways to the active document. Panes and tool bars are in
// main_frame_bars.cpp, what the boxes in tool bars do in main_frame_boxes.cpp, menus and keys in
// main_frame_menus.cpp.
#include "client/frames/main_frame.h"

#include "client/data/document_settings/dictionary_lending.h"
#include "client/data/document_settings/open_document_settings.h"
#include "client/frames/child_frame.h"
#include "client/frames/command_icons.h"
#include "client/frames/document_template.h"
#include "client/frames/memory_access.h"
#include "client/frames/memory_commands.h"
#include "client/frames/option_dialogs.h"
#include "client/frames/status_panes.h"
#include "client/frames/style_box.h"
#include "client/frames/tool_bars.h"
#include "client/frames/tray_icon.h"
#include "client/frames/web_bar.h"
#include "client/tool/bookmark_manager.h"
#include "client/tool/script_runner.h"
#include "outside/kelpra/message_ids.h"
#include "platform/bus/bus.h"
#include "platform/system/network_paths.h"
#include "platform/window/command_ids.h"
#include "platform/window/fonts.h"
#include "platform/window/notices.h"
#include "platform/window/stored_text.h"

#include <QCloseEvent>
#include <QFontDatabase>
#include <QMimeData>
#include <QStatusBar>
#include <QUrl>
#include <QWindow>

using platform::CommandBars;

// The presenter for messages is installed already among the initialisers, and the one it displaces
// is kept for the destructor to put back. The command bars get a function, not a target, so that
// they ask for the current command target each time.
CqvDeskMainFrame::CqvDeskMainFrame(const EditorServices& services)
    : editor(services), edition(services.settings.edition), bars([this] { return commandTarget(); }, this),
      presenter(this, [this](const QString& text) { SetStatusText(text); }),
      earlierPresenter(CmsgApi::instance().setPresenter(&presenter)), statusPanes(new StatusPanes(*this)),
      styleBox(new StyleBox(this)), webControls(new WebBar(bars, editor.settings.web, this)),
      bookmarkManager(new CbookmarkMgr(
          [this]() -> const CdataNBase* {
              // Asked anew at each call, so the bookmarks follow the active view; null stands for
              // no view or one without text.
              const FrameView* view = GetActiveView();
              return view ? view->text() : nullptr;
          },
          this)),
      scriptRunner(new ScriptRunner(this)), trayIcon(new TrayIcon(*this)),
      memoryCommands(std::make_unique<MemoryCommands>(*this)),
      optionDialogs(std::make_unique<OptionDialogs>(*this)), translating(commandIcon(CommandId::Translate))
{
    setWindowTitle(QString::fromStdU16String(edition.title));
    setWindowIcon(programIcon());
    setAcceptDrops(true);
    ShowIdleText();
    const FrameSettings& frame = editor.settings.frame;
    setTabs(frame.tabTop != 0, frame.tabFlat != 0);
    if (!edition.features.sheetTabs)
        hideTabs();
    setSingleWebPage(editor.settings.web.fixedWindow != 0);

    bars.setTexts(edition.commandTexts);
    bars.setIcons(commandIcon);
    bars.setControl(CommandId::ChooseStyle, [this](QToolBar& bar) { return styleBox->makeControl(bar); });
    connect(&bars, &CommandBars::updated, statusPanes, &StatusPanes::update);
    toolBars = new ToolBars(*this, bars, edition, shippedToolBars());
    // Without the installation's face the desktop's font serves better than a substitute in its size.
    if (const platform::FontRecord& font = frame.toolBarFont;
        QFontDatabase::hasFamily(platform::toQString(font.face)))
        toolBars->setFont(platform::toQFont(font));
    makePanes();
    makeMenus();
    makeScripts();
    connectStyles();
    connectWebBar();
    connectTerms();
    connect(this, &CexpWorkbook::lastSheetLeft, this, &CqvDeskMainFrame::noChildLeft);
    if (editor.bus)
        connect(editor.bus, &platform::Bus::received, this, &CqvDeskMainFrame::receiveBroadcast);
}

CqvDeskMainFrame::~CqvDeskMainFrame()
{
    // The child frames refer to this frame and its members. Left to the QWidget destructor, they
    // would go only after members such as memoryCommands had been destroyed.
    deleteSheets();
    // The presenter is a member of this frame, so the messages must let go of it before it dies.
    CmsgApi::instance().setPresenter(earlierPresenter);
}

// The active document

CqvDeskChildFrame* CqvDeskMainFrame::GetActiveChildFrame() const
{
    // Relies on every sheet of this workbook being a CqvDeskChildFrame; the cast is not checked.
    // Null, for no active sheet, stays null.
    return static_cast<CqvDeskChildFrame*>(activeSheet());
}

std::vector<CqvDeskChildFrame*> CqvDeskMainFrame::childFrames() const
{
    std::vector<CqvDeskChildFrame*> frames;
    for (CexpWorksheet* sheet : sheets())
        frames.push_back(static_cast<CqvDeskChildFrame*>(sheet));
    return frames;
}

FrameView* CqvDeskMainFrame::GetActiveView() const
{
    const CqvDeskChildFrame* frame = GetActiveChildFrame();
    return frame ? frame->view() : nullptr;
}

FrameDocument* CqvDeskMainFrame::GetActiveDocument() const
{
    const CqvDeskChildFrame* frame = GetActiveChildFrame();
    return frame ? frame->document() : nullptr;
}

CqvDeskEdit* CqvDeskMainFrame::GetActiveEdit() const
{
    const FrameView* view = GetActiveView();
    return view ? view->GetEdit() : nullptr;
}

bool CqvDeskMainFrame::IsEngineInUse() const
{
    const CqvDeskChildFrame* frame = GetActiveChildFrame();
    // True as well without a window and for web pages; the engine is asked only about the two
    // directions of translation.
    return !frame || frame->direction() == CqvDeskChildFrame::WebPages ||
           editor.engine.IsUse(frame->direction());
}

void CqvDeskMainFrame::childActivated(CqvDeskChildFrame& frame)
{
    // The menu numbers must follow the order of the directions: EnglishDocument + 0 for English, +
    // 1 for Japanese, + 2 for web pages.
    useMenu(MenuNumber::EnglishDocument + frame.direction());
    giveKeys(frame);
    // Null for a window without translation settings: the style box then gets an empty name, the
    // remembered style stays and the bookmark pane is disabled.
    const CdataDocParam* settings = frame.documentSettings();
    EnableStyleCombo(!frame.isTranslating());
    FillStyleCombo(settings ? settings->GetStyleInfoName() : std::string(), frame.direction());
    if (settings)
        editor.settings.SetStyleName(frame.direction(), settings->GetStyleInfoName());
    memoryCommands->followDocument();
    bookmarkManager->EnablePane(settings != nullptr);
    if (!frame.isTranslating() && !CqvMultiDocTemplate::isOpening()) // who opens it has told of it
        ShowIdleText();
    // Sent once menu, keys and style box fit the new window. The dictionary and equivalent-word
    // bars set themselves up on this signal, and they ignore a frame that GetActiveChildFrame()
    // does not return.
    emit childFrameActivated(&frame);
    CommandBars::updateSoon();
}

void CqvDeskMainFrame::childDeactivated(CqvDeskChildFrame& frame)
{
    emit childFrameDeactivated(&frame);
    CommandBars::updateSoon();
}

void CqvDeskMainFrame::noChildLeft()
{
    // Takes back what childActivated() has set up for a document; the next activation sets it
    // again.
    useMenu(MenuNumber::NoDocument);
    EnableStyleCombo(false);
    bookmarkManager->EnablePane(false);
}

// The window

void CqvDeskMainFrame::SetStatusText(const QString& text)
{
    statusPanes->setText(text);
}

void CqvDeskMainFrame::ShowIdleText()
{
    SetStatusText(u"レディ"_qs);
}

void CqvDeskMainFrame::SetPlacement(const WindowPlacement& placement, bool isShown)
{
    // The normal area is applied even for a maximised window, before its state is set, so that
    // leaving the maximised state has a size to return to.
    const ScreenArea& area = placement.normal;
    move(area.left, area.top); // the title bar's corner, so that it can always be reached
    resize(area.width(), area.height());
    setWindowState(placement.show == WindowPlacement::Maximised ? Qt::WindowMaximized : Qt::WindowNoState);
    restoreWorkspace(); // the panes' sizes are meant for the window's own
    if (!isShown || placement.show == WindowPlacement::Hidden)
        return;
    show();
    raiseFloating();
}

WindowPlacement CqvDeskMainFrame::placement() const
{
    // pos() counts from the corner of the window's frame, normalGeometry() from the area inside
    // it. With margins of 8 and 30, a normal geometry at (108, 130) becomes (100, 100), the corner
    // that SetPlacement() hands to move().
    const QRect area = isMaximized() ? normalGeometry().translated(-frameCorner) : QRect(pos(), size());
    // Right and bottom lie just past the area: left 100 and width 800 give 900, where
    // QRect::right() would give 899. So width() can return the same 800 to SetPlacement().
    return {.show = isMaximized() ? WindowPlacement::Maximised : WindowPlacement::Normal,
            .normal = {area.left(), area.top(), area.left() + area.width(), area.top() + area.height()}};
}

void CqvDeskMainFrame::closeEvent(QCloseEvent* event)
{
    // Refused from the start, so that each early return below leaves the window open; it is
    // accepted only when nothing stands in the way any more.
    event->ignore();
    CmsgApi& messages = CmsgApi::instance();
    // Stopping a running search uses up this attempt to close; the user has to close the window
    // again.
    if (memoryCommands->stopSearch()) {
        messages.Display(this, MessageKind::StatusLine | MessageKind::Warning,
                         MessageId::MemorySearchStopped);
        return;
    }
    if (isScriptRunning()) {
        messages.Display(this, MessageKind::Box | MessageKind::Warning, MessageId::ScriptKeepsProgram);
        return;
    }
    // All are asked before any closes, so that a change of mind costs no window.
    for (const CqvDeskChildFrame* frame : childFrames()) {
        if (frame->document() && !frame->document()->SaveModified())
            return;
    }
    event->accept();
    // Must come before deleteSheets(), after which there is no active frame to ask. The same step
    // in saveSettings() then finds none and does nothing.
    if (const CqvDeskChildFrame* active = GetActiveChildFrame())
        rememberArrangement(*active);
    deleteSheets();
    saveSettings();
    emit closed();
}

void CqvDeskMainFrame::saveSettings()
{
    if (const CqvDeskChildFrame* active = GetActiveChildFrame())
        rememberArrangement(*active);
    // With resetWorkspace set, the present arrangement of the panes is not stored.
    if (!editor.settings.resetWorkspace)
        saveWorkspace();
    webControls->storeLast();
    editor.settings.SaveAtExit(placement());
}

void CqvDeskMainFrame::rememberArrangement(const CqvDeskChildFrame& last)
{
    // In an automated run CqvMultiDocTemplate::show() maximises the windows by itself, so their
    // state says nothing of the user's choice.
    if (!editor.automated)
        editor.settings.lastChildCloses(last.isMaximized());
}

void CqvDeskMainFrame::changeEvent(QEvent* event)
{
    CexpWorkbook::changeEvent(event);
    // Notes the frame's margins for placement() when the window leaves a state that was not
    // maximised. On the way back from maximised the old value stays, as the margins may be
    // different there. Without a native window there are none to read.
    if (event->type() == QEvent::WindowStateChange && windowHandle() &&
        !(static_cast<QWindowStateChangeEvent*>(event)->oldState() & Qt::WindowMaximized)) {
        const QMargins margins = windowHandle()->frameMargins();
        frameCorner = {margins.left(), margins.top()};
    }
    // Coming back to this window is the sign to reopen what another program had asked to be
    // closed.
    if (event->type() == QEvent::ActivationChange && isActiveWindow())
        reopenShared();
}

void CqvDeskMainFrame::dragEnterEvent(QDragEnterEvent* event)
{
    // One local file among the things dragged is enough; dropEvent() leaves out the rest. Two
    // files and a web link give two paths.
    const QList<QUrl> urls = event->mimeData()->urls();
    if (std::ranges::any_of(urls, &QUrl::isLocalFile))
        event->acceptProposedAction();
}

void CqvDeskMainFrame::dropEvent(QDropEvent* event)
{
    std::vector<platform::Path> files;
    for (const QUrl& url : event->mimeData()->urls()) {
        if (url.isLocalFile())
            files.emplace_back(url.toLocalFile().toStdU16String());
    }
    event->acceptProposedAction();
    emit filesDropped(files);
}

// Other programs

// They change dictionaries or memories that are open here.
void CqvDeskMainFrame::receiveBroadcast(const QString& name)
{
    if (name == QLatin1StringView(platform::Broadcast::closeUserDictionaries)) {
        DictionaryLending::instance().lend(editor.documentSettings);
    } else if (name == QLatin1StringView(platform::Broadcast::closeUserMemories)) {
        if (editor.memory && editor.memory->IsReady())
            editor.memory->TMCloseAllDB();
        // Set even when no memory was ready to be closed; reopenShared() looks again whether there
        // is one.
        memoriesClosed = true;
    }
}

void CqvDeskMainFrame::reopenShared()
{
    DictionaryLending::instance().takeBack(editor.documentSettings);
    // The exchange clears the flag whether or not a memory is ready, so several requests to close
    // lead to at most one reopening, and later activations do not repeat it.
    if (std::exchange(memoriesClosed, false) && editor.memory && editor.memory->IsReady())
        editor.memory->TMReopenAllDB();
}

// Translation memory

QString CqvDeskMainFrame::documentNameForMemory() const
{
    const FrameDocument* document = GetActiveDocument();
    return document ? document->title() : QString();
}

bool CqvDeskMainFrame::IsTmCommandEnabled(CommandId moduleCommand) const
{
    // Without the memory module all of its commands are disabled, and ExecTmCommand() does
    // nothing.
    return editor.memory && editor.memory->TMEnableUpdateCmdUI(moduleCommand);
}

void CqvDeskMainFrame::ExecTmCommand(CommandId moduleCommand)
{
    if (editor.memory)
        editor.memory->TMExecCommand(moduleCommand);
}

bool CqvDeskMainFrame::isMemorySearching() const
{
    return memoryCommands && memoryCommands->isSearching();
}

// Scripts

void CqvDeskMainFrame::makeScripts()
{
    // Captured by value below, because the handler outlives this function.
    const QString product = QString::fromStdString(edition.productName);
    trayIcon->SetTrayTip(product);
    // A silent run changes neither status line nor tray icon when it starts.
    connect(scriptRunner, &ScriptRunner::started, this, [this, product](const ToolScriptRun& run) {
        if (run.silent)
            return;
        const QString text =
            u"%1 スクリプト実行中..."_qs.arg(QString::fromStdU16String(platform::shownPath(run.script)));
        SetStatusText(text);
        trayIcon->SetTrayTip(product + u' ' + text);
        trayIcon->ShowTrayIcon(true);
        trayIcon->AnimateTrayIcon(true);
    });
    connect(scriptRunner, &ScriptRunner::ended, this, [this] {
        ShowIdleText();
        trayIcon->AnimateTrayIcon(false);
        trayIcon->ShowTrayIcon(false);
        updateTabs();
        CommandBars::updateSoon();
    });
    // The edition must supply at least one menu under MenuNumber::TrayIcon, since front() may not
    // be called on an empty list.
    connect(trayIcon, &TrayIcon::menuWanted, this,
            [this] { showMenu(edition.menu(MenuNumber::TrayIcon).front().items, QCursor::pos()); });
    // When another program has started this one, the icon shows at once, without waiting for a
    // script.
    if (editor.automated) {
        trayIcon->ShowTrayIcon(true);
        trayIcon->AnimateTrayIcon(true);
    }
}

bool CqvDeskMainFrame::isScriptRunning() const
{
    return scriptRunner->isRunning();
}

// The terminology pane

void CqvDeskMainFrame::connectTerms()
{
    platform::Notices& notices = platform::Notices::instance();
    connect(&notices, &platform::Notices::termLiveUpdateChanged, this, [this](bool on) {
        // The setting is kept either way, but the view renews its terms only when live updating is
        // switched on.
        editor.settings.liveTermUpdate = on;
        if (FrameView* view = GetActiveView(); view && on)
            view->termDisplayOutdated();
    });
    // This and the next notice run as ordinary commands. The target is looked up when the notice
    // arrives, so they go to whichever view is active then.
    connect(&notices, &platform::Notices::termReplaceWanted, this,
            [this] { commandTarget()->runCommand(CommandId::InsertChosenTerm); });
    connect(&notices, &platform::Notices::termHighlightWanted, this,
            [this] { commandTarget()->runCommand(CommandId::HighlightChosenTerm); });
}
