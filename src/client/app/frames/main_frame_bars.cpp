// Panes and tool bars: where they stand at first, and where the user left them.
#include "client/app/frames/bar_commands.h"
#include "client/app/frames/main_frame.h"
#include "client/app/frames/tool_bar_dialog.h"
#include "client/app/frames/tool_bars.h"
#include "client/modules/data/settings/app_param.h"
#include "client/modules/exp/window/control_bar.h"
#include "client/modules/tool/bookmark_manager.h"

namespace {

constexpr std::string_view layoutSection = "WORKSPACE-Summary";
constexpr int assistHeight = 160;
constexpr int translationBar = 59396, memoryBar = 59397, webBar = 59399;

// Shares of the panes at the right, from the top.
constexpr double rightShares[] = {1.0, 0.45, 0.34};

} // namespace

// Must run before anything calls pane() or showPane(), which expect each pane to exist.
void CqvDeskMainFrame::makePanes()
{
    const std::pair<WorkPane, const char16_t*> titles[] = {
        {WorkPane::EquivalentWords, u"訳語ペイン"}, {WorkPane::Bookmarks, u"ブックマークペイン"},
        {WorkPane::Dictionary, u"辞書ペイン"},      {WorkPane::Assist, u"アシストペイン"},
        {WorkPane::Memory, u"翻訳メモリペイン"},
    };
    setDockNestingEnabled(true);
    for (const auto& [id, title] : titles)
        panes[id] = new CexpControlBar(int(id), QString::fromUtf16(title), this);
    arrangePanes();
}

// Sets the standard layout. The order of `right` has to match rightShares, one share for each
// pane.
void CqvDeskMainFrame::arrangePanes()
{
    const FrameSettings& frame = editor.settings.frame;
    const QList<QDockWidget*> right = {panes[WorkPane::EquivalentWords], panes[WorkPane::Bookmarks],
                                       panes[WorkPane::Dictionary]};
    const QList<QDockWidget*> bottom = {panes[WorkPane::Assist], panes[WorkPane::Memory]};
    for (QDockWidget* pane : right)
        addDockWidget(Qt::RightDockWidgetArea, pane, Qt::Vertical);
    for (QDockWidget* pane : bottom)
        addDockWidget(Qt::BottomDockWidgetArea, pane, Qt::Vertical);
    // At a frame height of 900 each third is 300, which gives heights of 300, 135 and 102. Qt fits
    // them to the space there is.
    QList<int> heights;
    for (const double share : rightShares)
        heights += int(share * frame.initialFrame.height() / std::size(rightShares));
    resizeDocks(right, heights, Qt::Vertical);
    // Panes stacked in one column share its width, so setting the first is enough.
    resizeDocks({right.front()}, {frame.arrangeWidth}, Qt::Horizontal);
    resizeDocks(bottom, {assistHeight, frame.arrangeHeight}, Qt::Vertical);

    addToolBarBreak();
    addToolBar(&toolBars->bar(translationBar));
    addToolBar(Qt::BottomToolBarArea, &toolBars->bar(webBar));
    // Pattern 2 puts the memory bar at the right, any other value at the bottom.
    addToolBar(frame.arrangePattern == 2 ? Qt::RightToolBarArea : Qt::BottomToolBarArea,
               &toolBars->bar(memoryBar));
}

// The order matters: defaults first, then the stored layout over them, and last what the lack of a
// memory rules out, so that a stored layout cannot bring the memory pane back.
void CqvDeskMainFrame::restoreWorkspace()
{
    if (!editor.settings.HasFramePlacement()) {
        showPane(WorkPane::Bookmarks, false);
        showPane(WorkPane::Assist, false);
    }
    const auto store = editor.settings.accessor();
    toolBars->load(*store);
    // With nothing stored the state is empty; restoreState() then refuses it and the standard
    // layout stays.
    restoreState(QByteArray::fromBase64(store->GetString(layoutSection, "Layout", "").c_str()));
    if (!editor.memory) {
        showPane(WorkPane::Memory, false);
        toolBars->bar(memoryBar).hide();
    }
}

void CqvDeskMainFrame::saveWorkspace()
{
    const auto store = editor.settings.accessor();
    toolBars->save(*store);
    // The state is binary, so it is stored as base64 text.
    store->WriteString(layoutSection, "Layout", saveState().toBase64().toStdString());
}

CexpControlBar& CqvDeskMainFrame::pane(WorkPane id) const
{
    return *panes.at(id);
}

// Raising brings the pane to the front when it shares its place with others as tabs.
void CqvDeskMainFrame::showPane(WorkPane id, bool on)
{
    pane(id).setVisible(on);
    if (on)
        pane(id).raise();
}

// The id must be in barCommands, as the result of the search is used unchecked.
void CqvDeskMainFrame::onShowBar(CommandId id)
{
    QToolBar& bar = toolBars->bar(std::ranges::find(barCommands, id, &BarCommand::command)->bar);
    // isHidden() tells the bar's own state, whereas isVisible() is also false while the whole
    // window is hidden.
    bar.setVisible(bar.isHidden());
}

void CqvDeskMainFrame::updateShowBar(CommandId id, CommandState& state)
{
    const int bar = std::ranges::find(barCommands, id, &BarCommand::command)->bar;
    state.check(!toolBars->bar(bar).isHidden());
    // Without a translation memory the command is greyed.
    if (id == CommandId::ShowMemoryBar)
        state.enable(editor.memory);
}

void CqvDeskMainFrame::onShowPane(CommandId id)
{
    const WorkPane which = std::ranges::find(paneCommands, id, &PaneCommand::command)->pane;
    showPane(which, pane(which).isHidden());
    // Done after hiding as well as after showing.
    if (which == WorkPane::Bookmarks)
        bookmarkManager->UpdateCategoryCombo();
}

void CqvDeskMainFrame::updateShowPane(CommandId id, CommandState& state)
{
    const WorkPane which = std::ranges::find(paneCommands, id, &PaneCommand::command)->pane;
    state.check(!pane(which).isHidden());
    if (which == WorkPane::Memory)
        state.enable(editor.memory);
}

// The bars take over the dialog's choices only if run() returns true.
void CqvDeskMainFrame::onCustomizeToolBars()
{
    ToolBarDialog dialog(this, *toolBars, edition);
    if (dialog.run())
        dialog.apply(*toolBars);
}
