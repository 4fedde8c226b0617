/*
 * Builds the main window's tool bars from the shipped tables and keeps the current button list of
 * each bar by its number. Changes of buttons go through setButtons(), which stores the list and
 * fills the bar from it; the constructor, load() and a turned bar use it as well. Buttons that
 * open a menu are made by makeMenuButton() and find their items when they open, by the menu number
 * in force. save() writes the size and the lists that differ from the shipped ones, and load()
 * lays them over the shipped state.
 */
#include "client/frames/tool_bars.h"

#include "common/settings_accessor.h"
#include "platform/window/command_bars.h"
#include "platform/window/command_ids.h"

#include <QLineEdit>
#include <QMenu>
#include <QToolButton>
#include <QWindow>

#include <sstream>

namespace {

constexpr int smallButton = 20, largeButton = 32; // pixels
constexpr std::string_view section = "WORKSPACE-ToolBarManager";

std::string buttonsKey(int bar)
{
    return "Buttons" + std::to_string(bar);
}

// Numbers with commas between them; 0 is a separator.
std::string toText(const std::vector<CommandId>& buttons)
{
    std::string text;
    // The comma stands before each number but the first: the numbers 105, 0 and 107 become
    // "105,0,107". No buttons give an empty text.
    for (CommandId id : buttons)
        text += (text.empty() ? "" : ",") + std::to_string(commandNumber(id));
    return text;
}

std::vector<CommandId> fromText(const std::string& text)
{
    std::vector<CommandId> buttons;
    std::istringstream stream(text);
    // An empty text gives no buttons. A piece that is no number reads as 0, a separator, so
    // "105,,107" has one in the middle.
    for (std::string number; std::getline(stream, number, ',');)
        buttons.push_back(CommandId(std::atoi(number.c_str())));
    return buttons;
}

} // namespace

ToolBars::ToolBars(QMainWindow& window, platform::CommandBars& commands, const Edition& edition,
                   std::vector<ToolBarTable> tables)
    : QObject(&window), commands(commands), edition(edition), shipped(std::move(tables))
{
    const int menus = int(edition.menu(MenuNumber::EnglishDocument).size());
    for (int menu = 0; menu < menus; ++menu) {
        // These controls are registered before the loop below fills the first bar, whose buttons
        // may ask for them.
        const CommandId id = commandAt(CommandId::FirstMenuButton, menu);
        commands.setControl(id, [this, id](QToolBar& bar) { return makeMenuButton(bar, id); });
    }
    for (const ToolBarTable& table : shipped) {
        QToolBar* bar = window.addToolBar(QString::fromStdU16String(table.title));
        bar->setObjectName(QString::number(table.id));
        // Entered before setButtons(), which finds the bar through this map.
        bars[table.id] = bar;
        bar->installEventFilter(this);
        setButtons(table.id, table.buttons);
        // Boxes stand only on level bars.
        connect(
            bar, &QToolBar::orientationChanged, this, [this, id = table.id] { setButtons(id, buttons(id)); },
            Qt::QueuedConnection);
    }
    setLargeButtons(false);
}

// Else a click on a floating bar would take the focus from the document, and its commands with it. A box to
// type in needs the focus.
bool ToolBars::eventFilter(QObject* object, QEvent* event)
{
    // The cast holds because the filter is installed on tool bars alone.
    auto* bar = static_cast<QToolBar*>(object);
    // A docked bar is no window of its own and is skipped. The flag is worked out at each showing,
    // since the buttons may have changed in between.
    if (event->type() == QEvent::Show && bar->isWindow() && bar->windowHandle())
        bar->windowHandle()->setFlag(Qt::WindowDoesNotAcceptFocus, !bar->findChild<QLineEdit*>());
    return false;
}

// Takes the list by value: the handler of a turned bar passes the stored list itself, which is
// copied before it is replaced.
void ToolBars::setButtons(int id, std::vector<CommandId> buttons)
{
    current[id] = std::move(buttons);
    commands.fillToolBar(bar(id), current[id]);
    for (QAction* action : bar(id).actions()) {
        if (platform::commandOf(*action) == CommandId::WebTextSize)
            openTextSizes(bar(id), *action);
    }
    // A floating bar has no layout of the main window around it to fit it to its new buttons.
    if (bar(id).isFloating())
        bar(id).adjustSize();
}

void ToolBars::openTextSizes(QToolBar& bar, QAction& action)
{
    auto* button = static_cast<QToolButton*>(bar.widgetForAction(&action));
    auto* menu = new QMenu(button);
    // The sizes are the items under the last entry of the web context menu, so that entry must
    // stay last. The button owns the menu, and both go together.
    commands.fillMenu(*menu, edition.menu(MenuNumber::WebContext).back().items);
    action.setMenu(menu);
    button->setPopupMode(QToolButton::InstantPopup);
}

QString ToolBars::menuButtonText(const Edition& edition, CommandId button)
{
    const Menu& menus = edition.menu(MenuNumber::EnglishDocument);
    const std::u16string& text =
        menus.at(std::size_t(commandOffset(button, CommandId::FirstMenuButton))).text;
    // Cuts off the access key: "編集(&E)" gives "編集". A text without a bracket stays whole.
    return QString::fromStdU16String(text.substr(0, text.find(u'(')));
}

// Filled when it opens: another kind of document has other items, or no such menu.
QAction* ToolBars::makeMenuButton(QToolBar& bar, CommandId id)
{
    const QString title = menuButtonText(edition, id);
    auto* button = new QToolButton;
    auto* menu = new QMenu(button);
    button->setText(title);
    button->setMenu(menu);
    button->setPopupMode(QToolButton::InstantPopup);
    connect(menu, &QMenu::aboutToShow, this, [this, menu, title] {
        menu->clear();
        // The menu number is read at each opening, so setMenu() needs no refilling of the bars.
        // The bracket in the comparison keeps a title from matching a longer one that merely
        // begins with it.
        for (const MenuItem& item : edition.menu(menuNumber)) {
            if (QString::fromStdU16String(item.text).startsWith(title + u'('))
                commands.fillMenu(*menu, item.items);
        }
    });
    return bar.addWidget(button);
}

void ToolBars::setLargeButtons(bool on)
{
    large = on;
    const int size = on ? largeButton : smallButton;
    for (const auto& [id, bar] : bars)
        bar->setIconSize({size, size});
}

void ToolBars::setFont(const QFont& font)
{
    for (const auto& [id, bar] : bars)
        bar->setFont(font);
}

void ToolBars::load(const mavoretix::RegIniAccessor& store)
{
    setLargeButtons(store.GetInt(section, "LargeButtons", 0) != 0);
    for (const ToolBarTable& table : shipped) {
        // "-" stands for a missing entry. An empty entry is something else: a bar from which the
        // user took all buttons.
        const std::string text = store.GetString(section, buttonsKey(table.id), "-");
        if (text != "-")
            setButtons(table.id, fromText(text));
    }
}

void ToolBars::save(mavoretix::RegIniAccessor& store) const
{
    // Clears old entries first, else a bar set back to its shipped buttons would get its former
    // list again at the next load.
    store.DeleteSection(section);
    store.WriteInt(section, "LargeButtons", large);
    for (const ToolBarTable& table : shipped) {
        if (buttons(table.id) != table.buttons)
            store.WriteString(section, buttonsKey(table.id), toText(buttons(table.id)));
    }
}
