// Menus and tool bars that run commands.
//
// One object serves a main window: it fills menu bars, context menus and tool bars from tables, asks the
// states afresh when a menu opens and, for tool bars, shortly after the user or the program did something.
// What a button or item does is always runCommand() of the target that is in force at that moment.
#pragma once

#include "platform/window/command_tables.h"
#include "platform/window/command_target.h"

#include <QAction>
#include <QPoint>
#include <QPointer>
#include <QTimer>

#include <functional>
#include <map>

class QMenu;
class QMenuBar;
class QToolBar;

namespace platform {

class CommandBars : public QObject
{
    Q_OBJECT
public:
    // `target` names who gets commands now; it may return none.
    CommandBars(std::function<CommandTarget*()> target, QObject* parent);

    // The text behind the command's name in menus ("Ctrl+T"), asked whenever a menu opens.
    void setKeyText(std::function<std::string(CommandId)> text) { keyText = std::move(text); }
    void setTexts(const std::vector<CommandText>& texts);
    // Pictures of the buttons; a command without one shows its name.
    void setIcons(std::function<QIcon(CommandId)> picture) { icons = std::move(picture); }
    // Makes something else than a plain button for a command, for example a box to choose from. When it
    // makes nothing, the bar gets a plain button.
    void setControl(CommandId, std::function<QAction*(QToolBar&)> maker);

    void fillMenuBar(QMenuBar&, const Menu&);                           // replaces what was there
    void fillMenu(QMenu&, const Menu&);                                 // adds at the end
    void fillToolBar(QToolBar&, const std::vector<CommandId>& buttons); // replaces what was there
    QAction* addCommand(QMenu&, CommandId, const QString& text);

    // Shows a context menu, runs the choice and returns it; none when the menu was left.
    CommandId popup(const Menu&, QPoint globalPosition);

    // States of the tool bars: now, or once the event loop is idle. The second may be called from any thread.
    void update();
    static void updateSoon();

signals:
    // Before the states are asked: the time to add, fill or remove items.
    void menuOpening(QMenu* menu);
    // The states of the buttons have been asked: something may have changed.
    void updated();

protected:
    bool eventFilter(QObject*, QEvent*) override;

private:
    void prepareMenu(QMenu&);
    void addButton(QToolBar&, CommandId);
    void connectAction(QAction&, CommandId);
    void refresh(QAction&);

    std::function<CommandTarget*()> target;
    std::function<std::string(CommandId)> keyText;
    std::function<QIcon(CommandId)> icons;
    std::map<CommandId, CommandText> texts;
    std::map<CommandId, std::function<QAction*(QToolBar&)>> controls;
    std::vector<QPointer<QAction>> buttons;
    QTimer timer;
};

// The command that an action of these menus and bars runs.
CommandId commandOf(const QAction&);

// The widget that has the focus, or had it before the user went into a menu. Command states ask this one.
QWidget* commandFocus();

// Runs the command from the event loop, as if the user had chosen it. `receiver` is a window or document that
// is a CommandTarget; when it is gone by then, the command is dropped.
void postCommand(QObject* receiver, CommandId);

} // namespace platform
