// Menus and keys of the main frame, and the commands that arrange its sheets.
#include "client/data/document_settings/open_document_settings.h"
#include "client/data/model/text_model.h"
#include "client/frames/bar_commands.h"
#include "client/frames/child_frame.h"
#include "client/frames/main_frame.h"
#include "client/frames/memory_commands.h"
#include "client/frames/tool_bars.h"
#include "client/opt/data/accelerator_manager.h"
#include "client/opt/window/accelerator_dialog.h"
#include "client/tool/script_runner.h"
#include "outside/kelpra/kelpra.h"
#include "platform/window/accelerators.h"
#include "platform/window/command_ids.h"
#include "platform/window/keys.h"
#include "platform/window/stored_text.h"

#include <QMenu>
#include <QMenuBar>
#include <QWhatsThis>

#include <algorithm>

using platform::CommandBars;

void CqvDeskMainFrame::makeMenus()
{
    // The callback is set before useMenu() fills the menu bar at the end. It reads menuNumber when
    // it is called, so its answers follow the current menu.
    bars.setKeyText([this](CommandId id) {
        // Web pages have keys of their own, which are fixed.
        if (id == CommandId::WebReload || id == CommandId::WebStop)
            return std::string(id == CommandId::WebReload ? "F5" : "Esc");
        // For commands whose keys the user can change, the user's table decides alone.
        if (editor.accelerators.commandNames().contains(id))
            return editor.accelerators.MenuKeyText(id);
        // A context menu has it, and the menu bar lacks it.
        const std::vector<Accelerator> keys = keysOf(menuNumber);
        const auto key = std::ranges::find(keys, id, &Accelerator::command);
        return key == keys.end() ? std::string() : platform::keyText(key->key);
    });
    connect(&bars, &CommandBars::menuOpening, this, [this](QMenu* menu) {
        // The window's own changes come first; whoever listens to menuOpening finds the menu
        // already brought up to date.
        removeUnavailable(*menu);
        fillBookmarkCategories(*menu);
        emit menuOpening(menu);
    });
    connect(this, &CexpWorkbook::sheetMenuWanted, this, [this](CexpWorksheet* sheet, QPoint position) {
        const Menu& kinds = edition.menu(MenuNumber::SheetTab);
        // The kind of sheet is the index of its menu here, so the edition's list must follow the
        // order of the kinds; at() throws if one is missing.
        showMenu(kinds.at(std::size_t(sheet->sheetKind())).items, position);
    });
    useMenu(MenuNumber::NoDocument);
}

void CqvDeskMainFrame::useMenu(int number)
{
    // Saves the rebuilding when the user moves between documents with the same menu. menuNumber
    // starts at 0, so a first call with 0 would build nothing.
    if (number == menuNumber)
        return;
    // Set before the rest, because the key texts and updateKeys() read it.
    menuNumber = number;
    toolBars->setMenu(number);
    bars.fillMenuBar(*menuBar(), edition.menu(number));
    updateKeys();
}

// While a pane has the focus, the active document's keys count behind the program's own.
void CqvDeskMainFrame::updateKeys()
{
    // Evaluated at each call and not now, so a key reaches the view that is active at that moment.
    const auto target = [this] { return commandTarget(); };
    std::vector<Accelerator> keys = keysOf(MenuNumber::NoDocument);
    // Without a document both tables are the same one, and its keys would be listed twice.
    if (menuNumber != MenuNumber::NoDocument)
        std::ranges::copy(keysOf(menuNumber), std::back_inserter(keys));
    // As in every program with windows inside its own. The user's keys come first.
    constexpr unsigned f4 = platform::VirtualKey::F1 + 3;
    keys.push_back({platform::packKey(f4, platform::KeyFlag::Control), CommandId::Close});
    platform::setAccelerators(this, std::move(keys), target);
    // Every open document is served, not only the active one, since changed keys concern the
    // tables of all directions.
    for (CqvDeskChildFrame* frame : childFrames())
        giveKeys(*frame);
}

// Commands that no menu offers have the edition's keys; the user's own come first.
std::vector<Accelerator> CqvDeskMainFrame::keysOf(int menu) const
{
    std::vector<Accelerator> keys = editor.accelerators.GetAccelTableForMenu(menu);
    // An edition need not have keys of its own for a menu; then the user's table is all there is.
    const auto shipped = edition.accelerators.find(menu);
    if (shipped == edition.accelerators.end())
        return keys;
    for (const Accelerator& key : shipped->second)
        if (!editor.accelerators.commandNames().contains(key.command) &&
            !editor.accelerators.current().FindParamByKey(key.key))
            keys.push_back(key);
    return keys;
}

void CqvDeskMainFrame::giveKeys(CqvDeskChildFrame& frame)
{
    // Menu numbers of documents follow each other in the order of the directions: direction 0 has
    // the English one, direction 1 the number after it. A new direction has to keep to this.
    const int menu = MenuNumber::EnglishDocument + frame.direction();
    platform::setAccelerators(&frame, keysOf(menu), [this] { return commandTarget(); });
}

CommandTarget* CqvDeskMainFrame::commandTarget()
{
    // The view comes first and passes on what it does not serve; without a document the commands
    // start at this window.
    if (FrameView* view = GetActiveView())
        return view;
    return this;
}

CommandTarget* CqvDeskMainFrame::nextCommandTarget() const
{
    // What the table in commands() lacks is offered to the memory commands next.
    return memoryCommands.get();
}

CommandId CqvDeskMainFrame::showMenu(const Menu& menu, QPoint position)
{
    return bars.popup(menu, position);
}

// Files can be shared, or no longer, while the program runs.
void CqvDeskMainFrame::removeUnavailable(QMenu& menu)
{
    const SharedFilesPort* shared = editor.documentSettings.sharedFiles;
    const QList<QAction*> items = menu.actions();
    for (int place = 0; place < items.size(); ++place) {
        if (platform::commandOf(*items[place]) == CommandId::TranslateAsClaim) {
            // Entries are hidden and not deleted, because the same menu opens again and the answer
            // may be another one by then.
            items[place]->setVisible(edition.product == ProductKind::Zub);
        } else if (items[place]->text() == u"共有(&H)") {
            const bool isShared = shared && shared->isActive();
            items[place]->setVisible(isShared);
            // The separator behind the entry goes and comes with it, or two lines would be left
            // side by side.
            if (place + 1 < items.size() && items[place + 1]->isSeparator())
                items[place + 1]->setVisible(isShared);
        }
    }
}

void CqvDeskMainFrame::fillBookmarkCategories(QMenu& menu)
{
    const CdataNBase* text = GetActiveView() ? GetActiveView()->text() : nullptr;
    const QList<QAction*> items = menu.actions();
    // The menu is known by the command of its first entry. Filling starts again with that command,
    // at offset 0, so the menu is still recognised the next time. Without a document it stays as
    // it is.
    if (!text || items.isEmpty() || platform::commandOf(*items.front()) != CommandId::FirstBookmarkCategory)
        return;
    menu.clear();
    int place = 0;
    for (const std::string& name : text->GetCategoryNames()) {
        QString shown = platform::toQString(name);
        // A single & would mark a shortcut letter in Qt. Doubled, it is shown: "R&D" is passed as
        // "R&&D".
        bars.addCommand(menu, commandAt(CommandId::FirstBookmarkCategory, place++),
                        shown.replace(u'&', u"&&"_qs));
    }
}

// Commands

std::span<const CommandTarget::Entry> CqvDeskMainFrame::commands() const
{
    using Frame = CqvDeskMainFrame;
    // Built once and shared by all windows of this class. It has to be static, as the caller gets
    // only a span that points into it.
    static const std::vector<Entry> table = [] {
        std::vector<Entry> entries = {
            on(CommandId::Cascade, CommandId::TileVertically, &Frame::onArrange, &Frame::updateArrange),
            on(CommandId::ArrangeIcons, &Frame::onArrange, &Frame::updateArrange),
            on(CommandId::MoveTabLeft, &Frame::onMoveTab, &Frame::updateMoveTab),
            on(CommandId::MoveTabRight, &Frame::onMoveTab, &Frame::updateMoveTab),
            on(CommandId::CloseAllTabs, &Frame::onCloseAll, &Frame::updateCloseAll),
            on(CommandId::CustomizeToolBars, &Frame::onCustomizeToolBars),
            on(CommandId::CustomizeKeys, &Frame::onCustomizeKeys),
            on(CommandId::NextPane, CommandId::PreviousPane, &Frame::onNextPane, &Frame::updateNextPane),
            on(CommandId::ContextHelp, &Frame::onContextHelp),
            on(CommandId::FirstSearchEngine, CommandId::LastSearchEngine, &Frame::onChooseSearchEngine,
               &Frame::updateChooseSearchEngine),
            on(CommandId::AbortScript, &Frame::onAbortScript, &Frame::updateAbortScript),
        };
        // Bars and panes are registered from their own tables. A new entry there is served without
        // a change here, and the handlers can count on finding the id they get.
        for (const BarCommand& bar : barCommands)
            entries.push_back(on(bar.command, &Frame::onShowBar, &Frame::updateShowBar));
        for (const PaneCommand& pane : paneCommands)
            entries.push_back(on(pane.command, &Frame::onShowPane, &Frame::updateShowPane));
        return entries;
    }();
    return table;
}

void CqvDeskMainFrame::onCustomizeKeys()
{
    CoptAccelDlg dialog(this, editor.accelerators, edition.commandTexts);
    // A cancelled dialog leaves the current keys untouched.
    if (!dialog.run())
        return;
    editor.accelerators.SetCurrent(dialog.GetAccelData());
    // A failed save does not take the new keys back, so updateKeys() below runs in either case.
    if (!editor.accelerators.ApplyAndSave())
        CmsgApi::instance().Display(
            this, MessageKind::Box | MessageKind::Warning,
            u"キーの割り当てを保存できませんでした。エディタを終了するまでは有効です。");
    updateKeys();
}

void CqvDeskMainFrame::onContextHelp()
{
    QWhatsThis::enterWhatsThisMode();
}

void CqvDeskMainFrame::onArrange(CommandId id)
{
    switch (id) {
    case CommandId::Cascade:
        cascade();
        break;
    case CommandId::TileHorizontally: // one above the other
        tile(Qt::Vertical);
        break;
    case CommandId::TileVertically:
        tile(Qt::Horizontal);
        break;
    // Only ArrangeIcons is left: commands() sends no other command here.
    default:
        arrangeIcons();
    }
    // Arranging may leave the focus elsewhere; the user goes on in the active document.
    if (FrameView* view = GetActiveView())
        view->setFocus();
}

void CqvDeskMainFrame::updateArrange(CommandId id, CommandState& state)
{
    const auto frames = childFrames();
    // One visible frame is enough for tiling and cascading. Arranging icons also needs that frame
    // to be minimised.
    state.enable(std::ranges::any_of(frames, [id](const CqvDeskChildFrame* frame) {
        return frame->isVisible() && (id != CommandId::ArrangeIcons || frame->isMinimized());
    }));
}

void CqvDeskMainFrame::onMoveTab(CommandId id)
{
    moveActiveSheet(id == CommandId::MoveTabLeft ? End::Left : End::Right);
}

void CqvDeskMainFrame::updateMoveTab(CommandId id, CommandState& state)
{
    // The choice of the end must be the same as in onMoveTab(), or the command would be enabled
    // for the wrong direction.
    state.enable(canMoveActiveSheet(id == CommandId::MoveTabLeft ? End::Left : End::Right));
}

void CqvDeskMainFrame::onCloseAll()
{
    CloseAllSheets();
}

void CqvDeskMainFrame::updateCloseAll(CommandState& state)
{
    // Counts sheets of every kind and not just documents, because CloseAllSheets() is not limited
    // to childFrames() either.
    state.enable(!sheets().empty());
}

void CqvDeskMainFrame::onAbortScript()
{
    scriptRunner->abort();
}

void CqvDeskMainFrame::updateAbortScript(CommandState& state)
{
    // Available only while a script runs, so onAbortScript() needs no check of its own.
    state.enable(isScriptRunning());
}
