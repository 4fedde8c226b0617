// Panes and tool bars: where they stand at first, and where the user left them.
#include "client/data/settings/app_param.h"
#include "client/exp/window/control_bar.h"
#include "client/frames/bar_commands.h"
#include "client/frames/dictionary_bar.h"
#include "client/frames/equivalent_bar.h"
#include "client/frames/frame_view.h"
#include "client/frames/main_frame.h"
#include "client/frames/memory_bar.h"
#include "client/frames/pane_focus.h"
#include "client/frames/tool_bar_dialog.h"
#include "client/frames/tool_bars.h"
#include "client/tool/bookmark_manager.h"
#include "platform/window/command_ids.h"

#include <QLayout>
#include <QMenu>
#include <QScreen>
#include <QTimer>
#include <QToolBar>
#include <QWindow>

namespace {

constexpr std::string_view layoutSection = "WORKSPACE-Summary";
constexpr int assistHeight = 160, smallestPane = 100;
constexpr int translationBar = 59396, memoryBar = 59397, webBar = 59399;

// What a pane of the right side takes from those above it.
double rightShare(WorkPane id)
{
    // The first shown pane of the side takes the whole height whatever is given here, see
    // shareRightSide(). Equivalent words come first in rightPanes, so their 1 never shrinks a pane
    // above them to nothing.
    return id == WorkPane::Bookmarks ? 0.45 : id == WorkPane::Dictionary ? 0.34 : 1;
}

// A maximised window is shown in its normal size first, which would squeeze the panes: it is laid out when it
// has its own size. Qt has a way of its own for that, but on a screen smaller than the window's least size
// that never comes to an end, and crashes.
class LayoutOnceMaximised : public QObject
{
public:
    // The window is the parent, so this object goes with it at the latest.
    explicit LayoutOnceMaximised(QMainWindow& window) : QObject(&window), window(window)
    {
        // From here until layOut() the window's layout stands still. Every path has to end there,
        // or the panes would never be placed.
        window.layout()->setEnabled(false);
        window.installEventFilter(this);
    }

protected:
    bool eventFilter(QObject*, QEvent* event) override
    {
        constexpr int patience = 500; // not every desktop maximises windows
        // The timer is bound to this object, so it does not fire any more once a resize has led to
        // layOut() and the object is deleted.
        if (event->type() == QEvent::Show)
            QTimer::singleShot(patience, this, &LayoutOnceMaximised::layOut);
        const QSize room = window.screen()->availableSize() * 0.9;
        // True only when the window is at least as large as `room` in both directions. With 1920 x
        // 1040 available, `room` is 1728 x 936: a window of 1800 x 700 still waits, one of 1920 x
        // 1010 is laid out.
        if (event->type() == QEvent::Resize && room.boundedTo(window.size()) == room)
            layOut();
        // The window has to get the event itself too.
        return false;
    }

private:
    void layOut()
    {
        // The filter goes first, so that resizes caused by the new layout do not lead back here.
        window.removeEventFilter(this);
        window.layout()->setEnabled(true);
        // A disabled layout ignores activate(), so it has to be enabled before.
        window.layout()->activate();
        deleteLater();
    }

    QMainWindow& window;
};

bool restoreLayout(QMainWindow& window, const QByteArray& layout)
{
    // The saved state is applied to a window in normal state, and the window's own state is put
    // back afterwards, also when Qt refuses the layout. The result tells the caller whether the
    // panes still need sizes.
    const Qt::WindowStates state = window.windowState();
    window.setWindowState(Qt::WindowNoState);
    const bool isRestored = window.restoreState(layout);
    window.setWindowState(state);
    if (isRestored && state != Qt::WindowNoState)
        new LayoutOnceMaximised(window);
    return isRestored;
}

} // namespace

// Where panes and bars share their sides, the memory bar is short of room: only its first button stands
// apart.
std::vector<ToolBarTable> CqvDeskMainFrame::shippedToolBars() const
{
    // A copy, as the edition's own tables are constant and stay as shipped.
    std::vector<ToolBarTable> tables = edition.toolBars;
    const auto memory = std::ranges::find(tables, memoryBar, &ToolBarTable::id);
    const bool isShort = edition.features.barsAround && editor.settings.frame.paneDockingLayout == 0;
    if (isShort && memory != tables.end()) {
        std::vector<CommandId>& buttons = memory->buttons;
        const auto first = std::ranges::find(buttons, CommandId::None);
        // Everything up to and including the first None stays, later ones go: A, None, B, None, C
        // becomes A, None, B, C. A bar without any None is left alone.
        if (first != buttons.end())
            buttons.erase(std::remove(first + 1, buttons.end(), CommandId::None), buttons.end());
    }
    return tables;
}

// Bars may already hold a plain button for the command. Those that do are given their own buttons
// once more, now that the maker is known; the others are not touched.
void CqvDeskMainFrame::setToolBarControl(CommandId id, std::function<QAction*(QToolBar&)> maker)
{
    bars.setControl(id, std::move(maker));
    for (const ToolBarTable& table : toolBars->tables()) {
        if (const std::vector<CommandId> buttons = toolBars->buttons(table.id);
            std::ranges::count(buttons, id))
            toolBars->setButtons(table.id, buttons);
    }
}

// The order of the add() calls is the order from the top on each side, and also the order in which
// focusPanes() walks. Equivalent words and memory exist in every edition, which sizePanes() and
// restoreWorkspace() rely on; the others are in `panes` only if the edition has them.
void CqvDeskMainFrame::makePanes()
{
    setDockNestingEnabled(true);
    const auto add = [this](std::vector<WorkPane>& side, WorkPane id, CexpControlBar* bar) {
        panes[id] = bar;
        side.push_back(id);
    };
    const Edition::Features& features = edition.features;
    add(rightPanes, WorkPane::EquivalentWords, equivalentBar = new CeqivMainCtrlBar(*this));
    if (features.bookmarkPane)
        add(rightPanes, WorkPane::Bookmarks,
            new CexpControlBar(int(WorkPane::Bookmarks), u"ブックマークペイン"_qs, this));
    if (features.dictionaryPane)
        add(rightPanes, WorkPane::Dictionary, dictionaryBar = new CtdicMainCtrlBar(*this));
    if (features.assistPane)
        add(bottomPanes, WorkPane::Assist,
            new CexpControlBar(int(WorkPane::Assist), u"アシストペイン"_qs, this));
    add(bottomPanes, WorkPane::Memory, new CtrmMainCtrlBar(*this));
    arrangePanes();
    arrangeToolBars();
}

// Docks added to one area with a vertical orientation stack up in the order of the calls, so the
// vectors decide who stands above whom.
void CqvDeskMainFrame::arrangePanes()
{
    for (const WorkPane id : rightPanes)
        addDockWidget(Qt::RightDockWidgetArea, panes[id], Qt::Vertical);
    for (const WorkPane id : bottomPanes)
        addDockWidget(Qt::BottomDockWidgetArea, panes[id], Qt::Vertical);
}

void CqvDeskMainFrame::arrangeToolBars()
{
    if (!edition.features.barsAround)
        return; // one behind the other at the top, as they were made
    // The break puts the translation bar in a row of its own at the top. Adding a bar that the
    // window already has only moves it.
    addToolBarBreak();
    addToolBar(&toolBars->bar(translationBar));
    addToolBar(Qt::BottomToolBarArea, &toolBars->bar(webBar));
    // Pattern 2 sets the memory bar upright at the right edge; with other values it follows the
    // web bar at the bottom.
    const bool atRight = editor.settings.frame.arrangePattern == 2;
    addToolBar(atRight ? Qt::RightToolBarArea : Qt::BottomToolBarArea, &toolBars->bar(memoryBar));
}

// Before the window has its own size the panes' sizes would come to nothing.
void CqvDeskMainFrame::showEvent(QShowEvent* event)
{
    QMainWindow::showEvent(event);
    // The flag is cleared while it is read, so later shows leave the user's sizes alone. The call
    // is queued to run after the show event has been dealt with.
    if (std::exchange(isPaneSizeOpen, false))
        QMetaObject::invokeMethod(this, &CqvDeskMainFrame::sizePanes, Qt::QueuedConnection);
}

void CqvDeskMainFrame::sizePanes()
{
    // Width comes first, for the right side as a column; the two calls after it only deal with
    // heights.
    resizeDocks({panes[WorkPane::EquivalentWords]}, {editor.settings.frame.arrangeWidth}, Qt::Horizontal);
    sizeBottomPanes();
    shareRightSide();
}

// Together they take no more than a third of the window.
void CqvDeskMainFrame::sizeBottomPanes()
{
    QList<QDockWidget*> shown;
    QList<int> heights;
    int all = 0;
    for (const WorkPane id : bottomPanes) {
        CexpControlBar* next = panes[id];
        // Hidden and floating panes and those dragged to another side take no height here, and
        // must not count in the sum.
        if (next->isHidden() || next->isFloating() || dockWidgetArea(next) != Qt::BottomDockWidgetArea)
            continue;
        shown += next;
        heights += id == WorkPane::Assist ? assistHeight : editor.settings.frame.arrangeHeight;
        all += heights.back();
    }
    for (int& each : heights)
        each = std::min(each, each * (height() / 3) / all);
    resizeDocks(shown, heights, Qt::Vertical);
}

void CqvDeskMainFrame::shareRightSide()
{
    QList<QDockWidget*> shown;
    QList<int> heights;
    for (const WorkPane id : rightPanes) {
        CexpControlBar* next = panes[id];
        if (next->isHidden() || next->isFloating() || dockWidgetArea(next) != Qt::RightDockWidgetArea)
            continue;
        // Each pane takes its share of the full height, and those already listed are reduced by
        // the same part, which keeps the sum near the full height. With all three and a height of
        // 900: equivalent words get 900, then about 495 beside 405 for bookmarks, then about 327
        // and 267 beside 306 for the dictionary.
        const double share = shown.isEmpty() ? 1 : rightShare(id);
        for (int& height : heights)
            height = int(height * (1 - share));
        shown += next;
        heights += int(height() * share);
    }
    // The heights are parts of the whole window, which is more than the docks have. Qt spreads
    // what is missing by their relative weight, so only the proportions matter.
    resizeDocks(shown, heights, Qt::Vertical);
}

// A pane counts as squeezed at 100 pixels or less, or at its least height if that is more. At a
// height of 120 it is squeezed with a least height of 140, and not with one of 60. showPane() uses
// this to leave sides alone that have room enough.
bool CqvDeskMainFrame::isSqueezed(WorkPane id) const
{
    const QDockWidget& dock = pane(id);
    return !dock.isHidden() && !dock.isFloating() &&
           dock.height() <= std::max(smallestPane, dock.minimumSizeHint().height());
}

void CqvDeskMainFrame::restoreWorkspace()
{
    // The edition's hidden panes are only a default for a window whose place was never stored.
    // Each of them must be a pane that this edition makes, because showPane() goes through pane().
    if (!editor.settings.HasFramePlacement()) {
        for (const int id : edition.hiddenPanes)
            showPane(WorkPane(id), false);
    }
    const auto store = editor.settings.accessor();
    toolBars->load(*store);
    const std::string layout = store->GetString(layoutSection, "Layout", "");
    // If no layout could be restored, the first showEvent() gives the panes their sizes. Qt places
    // only docks and bars that exist already, so makePanes() has to come before.
    isPaneSizeOpen = !restoreLayout(*this, QByteArray::fromBase64(layout.c_str()));
    // This comes after the layout, which may have been saved with the memory parts showing.
    if (!editor.memory) {
        showPane(WorkPane::Memory, false);
        toolBars->bar(memoryBar).hide();
    }
}

// Those that floated at the last end came before this window, and would lie behind it.
void CqvDeskMainFrame::raiseFloating()
{
    for (QWidget* part : findChildren<QWidget*>(Qt::FindDirectChildrenOnly)) {
        // Only direct children that have become windows of their own are meant; docked ones are
        // skipped by isWindow() below.
        const bool canFloat = qobject_cast<QDockWidget*>(part) || qobject_cast<QToolBar*>(part);
        if (!canFloat || !part->isWindow() || !part->isVisible())
            continue;
        // The new transient parent counts when the part is shown again, hence the hiding. This
        // window must have its native handle by now, or there would be nothing to attach to.
        part->hide();
        part->windowHandle()->setTransientParent(windowHandle());
        part->show();
    }
}

void CqvDeskMainFrame::saveWorkspace()
{
    const auto store = editor.settings.accessor();
    toolBars->save(*store);
    // The saved state is binary, so it is stored as Base64 text. Section and key have to match
    // those in restoreWorkspace().
    store->WriteString(layoutSection, "Layout", saveState().toBase64().toStdString());
}

CexpControlBar& CqvDeskMainFrame::pane(WorkPane id) const
{
    // Throws std::out_of_range for a pane that the edition lacks. Callers with an uncertain id ask
    // hasPane() first.
    return *panes.at(id);
}

void CqvDeskMainFrame::showPane(WorkPane id, bool on)
{
    pane(id).setVisible(on);
    if (!on)
        return;
    // Among docks that share a place as tabs, this brings the pane to the front.
    pane(id).raise();
    // One that was never seen has had no part of the window yet, and takes it from the others.
    QTimer::singleShot(0, this, [this, id] {
        // By now the layout has taken in the new pane. One squeezed pane is enough to divide its
        // whole side anew; otherwise the sizes that the user has dragged stay.
        if (std::ranges::any_of(bottomPanes, [this](WorkPane each) { return isSqueezed(each); }))
            sizeBottomPanes();
        if (std::ranges::any_of(rightPanes, [this](WorkPane each) { return isSqueezed(each); }))
            shareRightSide();
    });
}

// Commands of bars and panes that this edition lacks do nothing.

void CqvDeskMainFrame::onShowBar(CommandId id)
{
    // The result is used without a check for the end: commands() registers this handler just for
    // the entries of barCommands. updateShowBar() relies on the same.
    const int bar = std::ranges::find(barCommands, id, &BarCommand::command)->bar;
    // isHidden() tells the bar's own state. isVisible() would also be false while the window
    // itself is not shown.
    if (toolBars->has(bar))
        toolBars->bar(bar).setVisible(toolBars->bar(bar).isHidden());
}

void CqvDeskMainFrame::updateShowBar(CommandId id, CommandState& state)
{
    const int bar = std::ranges::find(barCommands, id, &BarCommand::command)->bar;
    if (!toolBars->has(bar))
        return;
    state.check(!toolBars->bar(bar).isHidden());
    // Without a translation memory the command is greyed, in line with restoreWorkspace(), which
    // hides the bar then.
    if (id == CommandId::ShowMemoryBar)
        state.enable(editor.memory);
}

void CqvDeskMainFrame::onShowPane(CommandId id)
{
    // As with the bars, the id is sure to be found, since only entries of paneCommands lead here.
    // Several commands may lead to one pane.
    const WorkPane which = std::ranges::find(paneCommands, id, &PaneCommand::command)->pane;
    if (!hasPane(which))
        return;
    showPane(which, pane(which).isHidden());
    if (which == WorkPane::Bookmarks)
        bookmarkManager->UpdateCategoryCombo();
}

void CqvDeskMainFrame::updateShowPane(CommandId id, CommandState& state)
{
    const WorkPane which = std::ranges::find(paneCommands, id, &PaneCommand::command)->pane;
    if (!hasPane(which))
        return;
    state.check(!pane(which).isHidden());
    if (which == WorkPane::Memory)
        state.enable(editor.memory);
}

QMenu* CqvDeskMainFrame::createPopupMenu()
{
    Menu items;
    for (const BarCommand& bar : barCommands)
        if (toolBars->has(bar.bar))
            items.push_back({bar.command, toolBars->bar(bar.bar).windowTitle().toStdU16String()});
    items.emplace_back();
    const CexpControlBar* last = nullptr;
    for (const PaneCommand& command : paneCommands) {
        if (!hasPane(command.pane))
            continue;
        const CexpControlBar& next = pane(command.pane);
        // Compares with the pane of the entry before and remembers the new one. This drops the
        // second command only because both stand next to each other in paneCommands; apart, the
        // pane would be listed twice.
        if (std::exchange(last, &next) != &next) // a pane has two commands that do the same
            items.push_back({command.command, next.windowTitle().toStdU16String()});
    }
    items.emplace_back();
    items.push_back({CommandId::CustomizeToolBars, u"カスタマイズ(&C)..."});
    // Qt leaves the returned menu to whoever asked for it; the window as its parent is the last to
    // clean it up.
    auto* menu = new QMenu(this);
    bars.fillMenu(*menu, items);
    return menu;
}

// The document first, then as the window is read: down the right side, then along the bottom.
std::vector<QWidget*> CqvDeskMainFrame::focusPanes() const
{
    std::vector<QWidget*> result;
    // Without a document the round consists of the panes alone. Only the view's direct children
    // count as stops, not what lies inside them.
    if (const FrameView* view = GetActiveView()) {
        for (QWidget* part : view->findChildren<QWidget*>(Qt::FindDirectChildrenOnly))
            result.push_back(part);
    }
    for (const WorkPane id : rightPanes)
        result.push_back(pane(id).widget());
    for (const WorkPane id : bottomPanes)
        result.push_back(pane(id).widget());
    return result;
}

void CqvDeskMainFrame::onNextPane(CommandId id)
{
    PaneFocus(focusPanes()).move(id == CommandId::NextPane);
}

void CqvDeskMainFrame::updateNextPane(CommandState& state)
{
    state.enable(PaneFocus(focusPanes()).canMove());
}

void CqvDeskMainFrame::onCustomizeToolBars()
{
    ToolBarDialog dialog(this, *toolBars, edition);
    // The bars change only after the dialog has been confirmed.
    if (dialog.run())
        dialog.apply(*toolBars);
}
