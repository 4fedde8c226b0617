// The editor's main window: menu bar, tool bars, status bar, the sheets of the open documents, and the panes
// around them. Everything that has to do with "the active document" goes through GetActiveChildFrame(), which
// follows the user from sheet to sheet, also while a pane or a dialog has the focus.
//
// Commands start at the active view. Those of the memory module, tool bars and panes are served here.
#pragma once

#include "client/data/settings/setting_records.h"
#include "client/exp/window/workbook.h"
#include "client/frames/completion_ids.h"
#include "client/frames/editor_services.h"
#include "platform/window/command_bars.h"
#include "platform/window/message_presenter.h"

#include <memory>
#include <vector>

struct Edition;
class CbookmarkMgr;
class CeqivMainCtrlBar;
class CexpControlBar;
class CqvDeskChildFrame;
class CqvDeskEdit;
class CtdicMainCtrlBar;
class FrameDocument;
class FrameView;
class MemoryCommands;
class OptionDialogs;
class ScriptRunner;
class StatusPanes;
class StyleBox;
class ToolBars;
class TrayIcon;
class WebBar;
struct TranslationSources;

// The panes around the documents, by the numbers under which their places are stored.
enum class WorkPane : int {
    Dictionary = 36082,
    EquivalentWords = 36083,
    Memory = 36084,
    Bookmarks = 36085,
    Assist = 37250,
};

class CqvDeskMainFrame : public CexpWorkbook, public CommandTarget
{
    Q_OBJECT
public:
    explicit CqvDeskMainFrame(const EditorServices&);
    ~CqvDeskMainFrame() override;

    const EditorServices& services() const { return editor; }

    // Documents. None without an open document, and for windows that have no such thing.
    CqvDeskChildFrame* GetActiveChildFrame() const;
    std::vector<CqvDeskChildFrame*> childFrames() const; // in the order of their tabs, hidden ones too
    FrameView* GetActiveView() const;
    FrameDocument* GetActiveDocument() const;
    CqvDeskEdit* GetActiveEdit() const;

    // The engine of the active document's direction. Without a document it is usable.
    bool IsEngineInUse() const;

    // Panes. What they show is put in with setWidget(), and follows the signals below.
    bool hasPane(WorkPane id) const { return panes.contains(id); } // this edition
    CexpControlBar& pane(WorkPane) const;
    void showPane(WorkPane, bool on);
    CeqivMainCtrlBar& equivalentWords() const { return *equivalentBar; }
    CtdicMainCtrlBar* dictionaryPane() const { return dictionaryBar; } // null in an edition without it
    CbookmarkMgr& bookmarks() const { return *bookmarkManager; }

    // Translation memory
    MemoryCommands& memory() const { return *memoryCommands; }
    // The name that new entries of the active document get.
    virtual QString documentNameForMemory() const;
    // An edition may decide for all documents at once where their translations come from.
    virtual void chooseSources(TranslationSources&) const {}
    // The memory pane is asked for commands before the document is.
    virtual bool IsTmCommandEnabled(CommandId moduleCommand) const;
    virtual void ExecTmCommand(CommandId moduleCommand);
    bool isMemorySearching() const;

    OptionDialogs& options() const { return *optionDialogs; }

    // The box of translation styles
    void FillStyleCombo(const std::string& style, int direction);
    void SelectStyle(const std::string& style, bool apply);
    void EnableStyleCombo(bool enable);

    // The keyword box of the web bar
    std::string GetWebKeywordText() const;
    void AddWebKeyword(const std::string& keyword); // also to those that the settings keep

    // Scripts
    ScriptRunner& scripts() const { return *scriptRunner; }
    bool isScriptRunning() const;
    TrayIcon& tray() const { return *trayIcon; }

    void SetStatusText(const QString& text);
    void ShowIdleText(); // nothing is going on
    // Who gets commands now: the active view, or this window.
    CommandTarget* commandTarget();
    platform::CommandBars& commandBars() { return bars; }
    // Shows a context menu. Gives the choice after it has run, or none.
    CommandId showMenu(const Menu&, QPoint globalPosition);
    // After the user has changed the keys.
    void updateKeys();

    // Also shows the window, unless only scripts use it.
    void SetPlacement(const WindowPlacement&, bool isShown = true);
    WindowPlacement placement() const;
    // The layout and all that is kept when the program ends. Closing the window does it.
    virtual void saveSettings();

    const QIcon& translatingIcon() const { return translating; }
    CompletionIds completionIds; // of the windows that share an engine

signals:
    // The active document is another one; the engine is connected by then. In between, and after the last
    // one closed, there is none.
    void childFrameActivated(CqvDeskChildFrame* frame);
    void childFrameDeactivated(CqvDeskChildFrame* frame);
    // It has other dictionaries or another translation style.
    void documentSettingsChanged(CqvDeskChildFrame* frame);
    // Fonts, colours and the other settings of the environment are others now; documents show them already.
    void environmentChanged();
    void backupIntervalChanged();
    // A translation run is over. `sentence` is the one that CommandId::Translate has translated: readings and
    // back-translation may follow it. 0 after every other run, and after a stop or failure.
    void translationEnded(CqvDeskChildFrame* frame, int sentence, bool wasStopped);
    void closed(); // the program ends
    void filesDropped(const std::vector<platform::Path>& files);
    // Before a menu opens: the time to fill lists in it.
    void menuOpening(QMenu* menu);

protected:
    QMenu* createPopupMenu() override; // of tool bars and captions
    std::span<const Entry> commands() const override;
    CommandTarget* nextCommandTarget() const override;
    // What stands on the tool bars in the place of a plain button; see CommandBars::setControl().
    void setToolBarControl(CommandId, std::function<QAction*(QToolBar&)> maker);
    void showEvent(QShowEvent*) override;
    void closeEvent(QCloseEvent*) override;
    void changeEvent(QEvent*) override;
    void dragEnterEvent(QDragEnterEvent*) override;
    void dropEvent(QDropEvent*) override;

private:
    friend class CqvDeskChildFrame;
    void childActivated(CqvDeskChildFrame&);
    void childDeactivated(CqvDeskChildFrame&);
    void noChildLeft();
    void rememberArrangement(const CqvDeskChildFrame& last);

    // Creation
    void makeMenus();
    std::vector<ToolBarTable> shippedToolBars() const;
    void makePanes();
    void makeScripts();
    void arrangePanes();
    void arrangeToolBars();
    void sizePanes();
    void sizeBottomPanes();
    void shareRightSide();
    bool isSqueezed(WorkPane) const;
    void restoreWorkspace();
    void saveWorkspace();
    void raiseFloating();

    void connectStyles();
    void connectWebBar();
    void connectTerms();
    void removeUnavailable(QMenu&);
    void fillBookmarkCategories(QMenu&);
    void useMenu(int number);
    std::vector<Accelerator> keysOf(int menu) const;
    void giveKeys(CqvDeskChildFrame&);
    void receiveBroadcast(const QString& name);
    void reopenShared();

    void onShowBar(CommandId);
    void updateShowBar(CommandId, CommandState&);
    void onShowPane(CommandId);
    void updateShowPane(CommandId, CommandState&);
    void onArrange(CommandId);
    void updateArrange(CommandId, CommandState&);
    void onMoveTab(CommandId);
    void updateMoveTab(CommandId, CommandState&);
    void onCloseAll();
    void updateCloseAll(CommandState&);
    void onCustomizeToolBars();
    void onCustomizeKeys();
    std::vector<QWidget*> focusPanes() const;
    void onNextPane(CommandId);
    void updateNextPane(CommandState&);
    void onContextHelp();
    void onChooseSearchEngine(CommandId);
    void updateChooseSearchEngine(CommandId, CommandState&);
    void onAbortScript();
    void updateAbortScript(CommandState&);

    const EditorServices editor;
    const Edition& edition;
    platform::CommandBars bars;
    platform::WindowPresenter presenter;
    MessagePresenter* earlierPresenter;
    StatusPanes* statusPanes;
    ToolBars* toolBars;
    StyleBox* styleBox;
    WebBar* webControls;
    CbookmarkMgr* bookmarkManager;
    ScriptRunner* scriptRunner;
    TrayIcon* trayIcon;
    std::unique_ptr<MemoryCommands> memoryCommands;
    const std::unique_ptr<OptionDialogs> optionDialogs;
    std::map<WorkPane, CexpControlBar*> panes;
    std::vector<WorkPane> rightPanes, bottomPanes; // from the top
    CeqivMainCtrlBar* equivalentBar = nullptr;
    CtdicMainCtrlBar* dictionaryBar = nullptr;
    QIcon translating;
    int menuNumber = 0;
    QPoint frameCorner; // of the window's own size, from that of its frame; unknown while always maximised
    bool isPaneSizeOpen = false; // nobody has seen the window yet
    bool memoriesClosed = false; // another program changes them
};
