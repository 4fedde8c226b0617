/*
 * Turns key presses into a packed key and its text. event() takes key events before the line edit
 * or the dialog can use them, and take() stores a key only if the manager accepts it, then emits
 * keyChanged().
 */
#include "client/opt/window/accelerator_key_box.h"

#include "client/opt/data/accelerator_manager.h"
#include "platform/window/key_events.h"

namespace {

// Shift+Tab arrives as Key_Backtab.
bool isTab(const QKeyEvent& event)
{
    return event.key() == Qt::Key_Tab || event.key() == Qt::Key_Backtab;
}

} // namespace

CoptAccelKeyEdit::CoptAccelKeyEdit(QWidget* parent) : QLineEdit(parent)
{
    setAttribute(Qt::WA_InputMethodEnabled, false);
    setAcceptDrops(false);
    setReadOnly(true); // only pressed keys get in, no pasted text
    setContextMenuPolicy(Qt::NoContextMenu);
}

// Emits no signal; callers update what depends on the key.
void CoptAccelKeyEdit::ClearKey()
{
    key = 0;
    clear();
}

bool CoptAccelKeyEdit::event(QEvent* event)
{
    switch (event->type()) {
    case QEvent::ShortcutOverride: // or Alt+A would press a button
    case QEvent::KeyPress:
    case QEvent::KeyRelease:
        break;
    default:
        return QLineEdit::event(event);
    }
    const auto& pressed = *static_cast<QKeyEvent*>(event);
    if (isTab(pressed))
        return QLineEdit::event(event);
    // A release clears the text only if no valid key was found, so a finished combination stays
    // visible.
    if (event->type() == QEvent::KeyPress)
        take(pressed);
    else if (event->type() == QEvent::KeyRelease && !key && !pressed.isAutoRepeat())
        clear();
    event->accept();
    return true;
}

void CoptAccelKeyEdit::take(const QKeyEvent& pressed)
{
    const platform::PackedKey candidate = platform::packedKey(pressed);
    key = CoptAccelDataMgr::IsValidKey(candidate) ? candidate : 0;
    // While only modifiers are held, `key` is 0 and their text gets a trailing plus: "Ctrl"
    // becomes "Ctrl + ".
    const std::string held = platform::keyText(platform::packKey(0, platform::heldModifiers(pressed)), true);
    setText(QString::fromStdString(key ? platform::keyText(key) : held.empty() ? held : held + " + "));
    emit keyChanged();
}

void CoptAccelKeyEdit::focusOutEvent(QFocusEvent* event)
{
    QLineEdit::focusOutEvent(event);
    if (!key)
        clear();
}
