// The editor's main window: menu bar, tool bars, status bar, the sheets of the open documents, and the panes
// around them. Everything that has to do with "the active document" goes through GetActiveChildFrame(), which
// follows the user from sheet to sheet, also while a pane or a dialog has the focus.
#pragma once

#include "client/modules/data/settings/app_param.h"
#include "platform/window/command_bars.h"
#include "platform/window/message_presenter.h"

#include <QMainWindow>

#include <vector>

class CbookmarkMgr;
class CexpControlBar;
class CqvDeskChildFrame;
class CqvDeskEdit;
class FrameDocument;
class FrameView;
class QLabel;
struct EditorServices;

// The panes around the documents, by the numbers under which their places are stored.
enum class WorkPane : int {
    Dictionary = 36082,
    EquivalentWords = 36083,
    Memory = 36084,
    Bookmarks = 36085,
    Assist = 37250,
};

class CqvDeskMainFrame : public QMainWindow, public CommandTarget
{
    Q_OBJECT
public:
    CqvDeskMainFrame(CdataAppParam&, CommandTarget& application);
    ~CqvDeskMainFrame() override;

    const EditorServices& services() const;

    // Documents. None without an open document; GetActiveEdit() also while a preview or a web page is shown.
    CqvDeskChildFrame* GetActiveChildFrame() const;
    std::vector<CqvDeskChildFrame*> childFrames() const; // in the order of their tabs, hidden ones too
    FrameView* GetActiveView() const;
    FrameDocument* GetActiveDocument() const;
    CqvDeskEdit* GetActiveEdit() const;

    // The engine of the active document. Usable, and without error, when there is no document.
    bool IsEngineInUse() const;
    bool IsEngineError() const;

    // Panes. Their content is put in with setWidget() and follows the signals below.
    CexpControlBar& pane(WorkPane) const;
    void showPane(WorkPane, bool on);
    CbookmarkMgr& bookmarks() const;

    // Translation memory
    bool IsTmCommandEnabled(CommandId moduleCommand) const;
    void ExecTmCommand(CommandId moduleCommand);
    bool isMemorySearching() const;

    // The box of translation styles
    void FillStyleCombo(const std::string& style, int direction);
    void SelectStyle(const std::string& style, bool apply);
    void EnableStyleCombo(bool enable);

    std::string GetWebKeywordText() const;
    // Shows a context menu; its commands go to the active view first. The choice, or none.
    CommandId showMenu(const Menu&, QPoint globalPosition);

    void SetStatusText(const QString& text);
    // Also shows the window.
    void SetPlacement(const WindowPlacement&);
    WindowPlacement placement() const;

signals:
    // The active document is another one; none after the last one closed. The engine is connected by then.
    void childFrameActivated(CqvDeskChildFrame* frame);
    void childFrameDeactivated(CqvDeskChildFrame* frame);

protected:
    std::span<const Entry> commands() const override;
    CommandTarget* nextCommandTarget() const override { return &application; }
    void closeEvent(QCloseEvent*) override;

private:
    void onShowBar(CommandId);
    void updateShowBar(CommandId, CommandState&);
    QToolBar* barOf(CommandId) const;
    std::string keyTextOf(CommandId) const;

    CdataAppParam& settings;
    const Edition& edition;
    CommandTarget& application;
    platform::CommandBars bars;
    QLabel* statusText;
    platform::WindowPresenter presenter;
    MessagePresenter* earlierPresenter;
};
