/*
 * Catches key events of the whole application before its widgets get them and turns them into
 * commands. setAccelerators() stores a window's table in the one KeyFilter; eventFilter() packs
 * the key, find() searches the tables from the widget outwards, and the target found runs the
 * command. A key without a target may still open the menu bar or a context menu. A press can come
 * twice, as ShortcutOverride and then as KeyPress: the first only claims the key, the second acts.
 */
#include "platform/window/accelerators.h"

#include "platform/window/command_target.h"
#include "platform/window/key_events.h"

#include <QApplication>
#include <QComboBox>
#include <QContextMenuEvent>
#include <QDialog>
#include <QLineEdit>
#include <QMainWindow>
#include <QMenuBar>
#include <QPlainTextEdit>
#include <QTextEdit>

#include <map>

namespace platform {

namespace {

bool isTextBox(const QWidget* widget)
{
    // The focus of a combo box's text is the box's own.
    if (const auto* combo = qobject_cast<const QComboBox*>(widget))
        return combo->isEditable();
    return qobject_cast<const QLineEdit*>(widget) || qobject_cast<const QTextEdit*>(widget) ||
           qobject_cast<const QPlainTextEdit*>(widget);
}

constexpr PackedKey menuBarKey = packKey(VirtualKey::F1 + 9);
// Stands in for the menu key, which many keyboards lack.
constexpr PackedKey contextMenuKey = packKey(VirtualKey::F1 + 9, KeyFlag::Shift);

bool openMenuBar(const QWidget& widget)
{
    // Needs a main window whose menu widget is a QMenuBar with items; otherwise the key goes on to
    // the widget.
    const auto* frame = qobject_cast<const QMainWindow*>(widget.window());
    auto* bar = frame ? qobject_cast<QMenuBar*>(frame->menuWidget()) : nullptr;
    if (!bar || bar->actions().isEmpty())
        return false;
    bar->setActiveAction(bar->actions().front());
    return true;
}

// False: nobody has one there, and the key is the widget's.
bool openContextMenu(QWidget& widget)
{
    // The middle of the text cursor, so that the menu opens at the caret and not at the mouse.
    const QPoint place = widget.inputMethodQuery(Qt::ImCursorRectangle).toRect().center();
    QContextMenuEvent event(QContextMenuEvent::Keyboard, place, widget.mapToGlobal(place));
    QCoreApplication::sendEvent(&widget, &event);
    return event.isAccepted();
}

// Keys of every program that Qt leaves out on this desktop.
bool runDesktopKey(PackedKey key, QWidget& widget)
{
    return key == menuBarKey ? openMenuBar(widget) : key == contextMenuKey ? openContextMenu(widget) : false;
}

class KeyFilter : public QObject
{
public:
    explicit KeyFilter(QCoreApplication* application) : QObject(application)
    {
        application->installEventFilter(this);
    }

    void set(QWidget* window, std::vector<Accelerator> table, std::function<CommandTarget*()> target)
    {
        // Connected once for a window, even when its table is replaced later. The entry must go
        // with the window, as another widget could get the same address afterwards.
        if (!tables.contains(window))
            connect(window, &QObject::destroyed, this, [this, window] { tables.erase(window); });
        tables[window] = {std::move(table), std::move(target)};
    }

protected:
    bool eventFilter(QObject* object, QEvent* event) override
    {
        if (event->type() != QEvent::KeyPress && event->type() != QEvent::ShortcutOverride)
            return false;
        auto* widget = qobject_cast<QWidget*>(object);
        // A key that its widget ignores comes again for every parent; only the first time counts.
        const bool first = widget && (widget == QApplication::focusWidget() || !QApplication::focusWidget());
        // The cast holds because both event types let through above are QKeyEvents. A key of 0
        // means there is nothing to look up.
        const PackedKey key = first ? packedKey(static_cast<QKeyEvent&>(*event)) : 0;
        if (!key)
            return false;
        const auto [command, target] = find(widget, key);
        // Also reached when a table knows the key but its target is none. The ShortcutOverride
        // passes by, so that a menu is opened once, on the key press.
        if (!target)
            return event->type() == QEvent::KeyPress && runDesktopKey(key, *widget);
        if (event->type() == QEvent::ShortcutOverride) {
            event->accept(); // our key press follows, instead of a menu's access key
            return true;
        }
        // When runCommand() gives false, a text box still receives the key; for other widgets it
        // is swallowed.
        return target->runCommand(command) || !isTextBox(widget);
    }

private:
    struct Table
    {
        std::vector<Accelerator> keys;
        std::function<CommandTarget*()> target;
    };

    std::pair<CommandId, CommandTarget*> find(QWidget* widget, PackedKey key) const
    {
        if (qobject_cast<QMenuBar*>(widget)) // which Escape shall close
            return {};
        // A dialog or popup ends the search before its own table is looked at, so its keys do not
        // reach the window behind it.
        for (; widget && !qobject_cast<QDialog*>(widget) && widget->windowType() != Qt::Popup;
             widget = widget->parentWidget()) {
            const auto table = tables.find(widget);
            if (table == tables.end())
                continue;
            for (const Accelerator& accelerator : table->second.keys) {
                // Of two entries with the same key the first wins. The search ends here even if
                // the target is none; outer tables are not asked.
                if (accelerator.key == key)
                    return {accelerator.command, table->second.target()};
            }
        }
        return {};
    }

    std::map<QWidget*, Table> tables;
};

} // namespace

void setAccelerators(QWidget* window, std::vector<Accelerator> table, std::function<CommandTarget*()> target)
{
    // The filter is a child of the application and dies with it; the pointer is then null and the
    // next call makes a new one. An application must exist before the first call.
    static QPointer<KeyFilter> filter;
    if (!filter)
        filter = new KeyFilter(QCoreApplication::instance());
    filter->set(window, std::move(table), std::move(target));
}

} // namespace platform
