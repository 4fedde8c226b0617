/*
 * Builds menus and tool bars out of QActions that carry a command number, and keeps their states
 * in step with the current target. Choosing an action runs its command at target() and then calls
 * updateSoon(). That posts an event to the application, which eventFilter() sees beside the user's
 * own input; it starts a timer whose end calls update() for the tool-bar buttons. Menu items are
 * refreshed as their menu opens. Texts, icons and controls are read while bars are filled, so they
 * have to be set before; key texts are read at each refresh.
 */
#include "platform/window/command_bars.h"

#include "platform/window/command_ids.h"
#include "platform/window/composed_text.h"

#include <QApplication>
#include <QDialog>
#include <QEvent>
#include <QMenu>
#include <QMenuBar>
#include <QToolBar>

namespace platform {

namespace {

constexpr int updateDelay = 50; // milliseconds; collects what one action of the user sets off

QString toQString(const std::u16string& text)
{
    return QString::fromStdU16String(text);
}

// Heard by every object of the class, in the thread of the windows.
QEvent::Type updateEvent()
{
    // Registered once, so that sender and filter compare the same number. The first call may come
    // from any thread, which a static local allows.
    static const int type = QEvent::registerEventType();
    return static_cast<QEvent::Type>(type);
}

// The item's own text, without key text.
constexpr char textProperty[] = "itemText";
// Marks a menu whose aboutToShow is already connected.
constexpr char preparedProperty[] = "commandMenu";

// Remembers the focus while it is in a menu bar, also when a dialog has opened from there.
class FocusKeeper : public QObject
{
public:
    explicit FocusKeeper(QApplication* application) : QObject(application), last(QApplication::focusWidget())
    {
        // A null focus, as when another program becomes active, leaves the remembered widget as it
        // is.
        connect(application, &QApplication::focusChanged, this, [this](QWidget*, QWidget* now) {
            if (now && !qobject_cast<QMenuBar*>(now) && !qobject_cast<QMenu*>(now) &&
                !qobject_cast<QDialog*>(now->window()))
                last = now;
        });
    }
    // Qt leaves it in the menu bar after a command from the second menu that was opened there.
    void leaveClosedMenus() const
    {
        // Acts only when the bar has the focus with no entry active and no popup open, so a user
        // who is still choosing is not disturbed.
        const auto* bar = qobject_cast<QMenuBar*>(QApplication::focusWidget());
        if (bar && !bar->activeAction() && !QApplication::activePopupWidget() && last)
            last->setFocus(Qt::MenuBarFocusReason);
    }
    QPointer<QWidget> last;
};

FocusKeeper& focusKeeper()
{
    static QPointer<FocusKeeper> keeper;
    if (!keeper)
        keeper = new FocusKeeper(qApp);
    return *keeper;
}

} // namespace

CommandId commandOf(const QAction& action)
{
    // An action without data, such as a separator, gives 0 and so CommandId::None.
    return static_cast<CommandId>(action.data().toInt());
}

QWidget* commandFocus()
{
    QWidget* now = QApplication::focusWidget();
    const bool inMenu = qobject_cast<QMenuBar*>(now) || qobject_cast<QMenu*>(now);
    return inMenu ? focusKeeper().last.data() : now;
}

void postCommand(QObject* receiver, CommandId id)
{
    // Queued with the receiver as context, so Qt drops the call when the receiver is destroyed
    // first. The cast waits until the call is delivered.
    QMetaObject::invokeMethod(
        receiver,
        [receiver, id] {
            if (auto* target = dynamic_cast<CommandTarget*>(receiver))
                target->runCommand(id);
            CommandBars::updateSoon();
        },
        Qt::QueuedConnection);
}

CommandBars::CommandBars(std::function<CommandTarget*()> target, QObject* parent)
    : QObject(parent), target(std::move(target))
{
    // Made now, before a menu can take the focus; later there would be no earlier widget to
    // remember.
    focusKeeper();
    watchComposedText(*qApp);
    timer.setSingleShot(true);
    timer.setInterval(updateDelay);
    connect(&timer, &QTimer::timeout, this, &CommandBars::update);
    qApp->installEventFilter(this);
}

void CommandBars::setTexts(const std::vector<CommandText>& list)
{
    texts.clear();
    for (const CommandText& text : list)
        texts.emplace(text.command, text);
}

void CommandBars::setControl(CommandId id, std::function<QAction*(QToolBar&)> maker)
{
    controls[id] = std::move(maker);
}

void CommandBars::fillMenuBar(QMenuBar& bar, const Menu& items)
{
    // A menu can be replaced by a command of its own, so the old one must outlive it.
    for (QMenu* old : bar.findChildren<QMenu*>(Qt::FindDirectChildrenOnly))
        old->deleteLater();
    bar.clear();
    for (const MenuItem& item : items)
        fillMenu(*bar.addMenu(toQString(item.text)), item.items);
}

void CommandBars::fillMenu(QMenu& menu, const Menu& items)
{
    // Runs for submenus too, through the recursion below, so that each is refreshed when it opens
    // itself.
    prepareMenu(menu);
    for (const MenuItem& item : items) {
        if (item.isSeparator())
            menu.addSeparator();
        else if (item.isSubMenu())
            fillMenu(*menu.addMenu(toQString(item.text)), item.items);
        else
            addCommand(menu, item.command, toQString(item.text));
    }
}

void CommandBars::prepareMenu(QMenu& menu)
{
    // A menu may be filled several times; a second connection would announce and refresh it twice.
    if (menu.property(preparedProperty).toBool())
        return;
    menu.setProperty(preparedProperty, true);
    connect(&menu, &QMenu::aboutToShow, this, [this, &menu] {
        // Comes before actions() is read, so that items added by a listener are refreshed as well.
        emit menuOpening(&menu);
        for (QAction* action : menu.actions())
            refresh(*action);
    });
}

QAction* CommandBars::addCommand(QMenu& menu, CommandId id, const QString& text)
{
    QAction* action = menu.addAction(text);
    // This property is how refresh() tells a menu item from a tool-bar button. The item is
    // refreshed only if its menu has been through fillMenu().
    action->setProperty(textProperty, text);
    connectAction(*action, id);
    return action;
}

void CommandBars::fillToolBar(QToolBar& bar, const std::vector<CommandId>& commands)
{
    // One of them may run this.
    for (QAction* old : bar.actions()) {
        bar.removeAction(old);
        old->deleteLater();
    }
    for (CommandId id : commands) {
        if (id == CommandId::None) {
            bar.addSeparator();
            continue;
        }
        const auto control = controls.find(id);
        // An action made by a control gets its number and nothing more: it is neither connected to
        // the target nor kept in `buttons`, so its maker has to see to its effect and state.
        if (QAction* own = control == controls.end() ? nullptr : control->second(bar))
            own->setData(commandNumber(id));
        else
            addButton(bar, id);
    }
    // Drops buttons that are already destroyed. Those handed to deleteLater() above still exist
    // and go at a later filling.
    std::erase_if(buttons, [](const QPointer<QAction>& button) { return !button; });
    updateSoon();
}

void CommandBars::addButton(QToolBar& bar, CommandId id)
{
    const auto text = texts.find(id);
    // A command without a text shows its number.
    auto* action = new QAction(
        text == texts.end() ? QString::number(commandNumber(id)) : toQString(text->second.name), &bar);
    if (icons)
        action->setIcon(icons(id));
    connectAction(*action, id);
    bar.addAction(action);
    buttons.emplace_back(action);
}

void CommandBars::connectAction(QAction& action, CommandId id)
{
    action.setData(commandNumber(id));
    // Keeps Qt from moving an item to the application menu on macOS because of its text.
    action.setMenuRole(QAction::NoRole);
    if (const auto text = texts.find(id); text != texts.end()) {
        action.setStatusTip(toQString(text->second.prompt));
        action.setWhatsThis(toQString(text->second.prompt));
    }
    // The target is asked at the click and not when the bar is filled, so the same button serves
    // whichever document is current.
    connect(&action, &QAction::triggered, this, [this, id] {
        if (CommandTarget* now = target())
            now->runCommand(id);
        updateSoon();
    });
}

void CommandBars::refresh(QAction& action)
{
    const CommandId id = commandOf(action);
    if (id == CommandId::None)
        return;
    CommandTarget* now = target();
    const CommandState state = now ? now->commandState(id) : CommandState{.enabled = false};
    action.setEnabled(*state.enabled);
    action.setCheckable(state.checked.has_value());
    // setChecked() emits toggled() and not triggered(), so a refresh runs no command.
    action.setChecked(state.checked.value_or(false));
    const std::string key = keyText ? keyText(id) : std::string();
    const QVariant own = action.property(textProperty);
    // Tool-bar buttons have no text property; their key goes into the tool tip, as in "Save
    // (Ctrl+S)".
    if (!own.isValid()) {
        action.setToolTip(key.empty() ? action.text()
                                      : u"%1 (%2)"_qs.arg(action.text(), QString::fromStdString(key)));
        return;
    }
    // Starts from the stored text and not from the action's present one, to which the key was
    // added at the last opening. The tab puts the key into the menu's shortcut column.
    const QString text = state.text ? toQString(*state.text) : own.toString();
    action.setText(key.empty() ? text : text + u'\t' + QString::fromStdString(key));
}

CommandId CommandBars::popup(const Menu& items, QPoint position)
{
    QMenu menu;
    fillMenu(menu, items);
    // The choice has already run its command through triggered() when exec() returns, so callers
    // must not run the result again.
    const QAction* chosen = menu.exec(position);
    return chosen ? commandOf(*chosen) : CommandId::None;
}

void CommandBars::update()
{
    // Comes first, so that states which depend on the focus see it back in its widget.
    focusKeeper().leaveClosedMenus();
    // commandState() must not refill a tool bar from here, as that changes the list being walked.
    for (const QPointer<QAction>& button : buttons) {
        if (button)
            refresh(*button);
    }
    emit updated();
}

void CommandBars::updateSoon()
{
    // Without an application there is nothing to update. Low priority lets events that are already
    // waiting go first.
    if (qApp)
        QCoreApplication::postEvent(qApp, new QEvent(updateEvent()), Qt::LowEventPriority);
}

bool CommandBars::eventFilter(QObject*, QEvent* event)
{
    switch (event->type()) {
    case QEvent::KeyRelease:
    case QEvent::MouseButtonRelease:
    case QEvent::FocusIn:
    case QEvent::WindowActivate:
    case QEvent::InputMethod: // what is being composed can be saved
        break;
    default:
        // The number is known only at run time and so cannot be a case label.
        if (event->type() != updateEvent())
            return false;
    }
    // A running timer is not started again: steady input cannot put off the update, which comes 50
    // ms after the first event.
    if (!timer.isActive())
        timer.start();
    return false;
}

} // namespace platform
