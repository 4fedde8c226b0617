// Keys, input methods and the mouse.
#include "client/edit/window/edit_pane_widget.h"

#include "client/edit/window/pane_fonts.h"
#include "platform/window/composed_text.h"

#include <QApplication>
#include <QContextMenuEvent>
#include <QKeyEvent>
#include <QMouseEvent>
#include <QTextFormat>

namespace {

using Key = PaneInput::Key;

// Filled by position: Control first, then Shift.
PaneWindow::Modifiers modifiersOf(const QInputEvent& event)
{
    return {event.modifiers().testFlag(Qt::ControlModifier), event.modifiers().testFlag(Qt::ShiftModifier)};
}

// Qt reports Shift+Tab as Backtab, so both become Tab and Shift is told by the modifiers. Return
// is the main key, Enter that of the number pad. A key without a counterpart gives nullopt and is
// then tried as text.
std::optional<Key> keyOf(int key)
{
    switch (key) {
    case Qt::Key_Tab:
    case Qt::Key_Backtab:
        return Key::Tab;
    case Qt::Key_Return:
    case Qt::Key_Enter:
        return Key::Enter;
    case Qt::Key_Backspace:
        return Key::Backspace;
    case Qt::Key_Delete:
        return Key::Delete;
    case Qt::Key_Home:
        return Key::Home;
    case Qt::Key_End:
        return Key::End;
    case Qt::Key_PageDown:
        return Key::PageDown;
    case Qt::Key_PageUp:
        return Key::PageUp;
    case Qt::Key_Up:
        return Key::Up;
    case Qt::Key_Down:
        return Key::Down;
    case Qt::Key_Right:
        return Key::Right;
    case Qt::Key_Left:
        return Key::Left;
    case Qt::Key_Escape:
        return Key::Escape;
    default:
        return std::nullopt;
    }
}

} // namespace

// The Alt key alone would open the menu bar, and with it end what the user is composing.
bool EditPaneWidget::event(QEvent* event)
{
    // Accepting the override tells Qt that this widget wants the key itself, so it is not used as
    // a shortcut.
    if (event->type() == QEvent::ShortcutOverride && isComposing() &&
        static_cast<QKeyEvent*>(event)->key() == Qt::Key_Alt) {
        event->accept();
        return true;
    }
    return QAbstractScrollArea::event(event);
}

// The pane's logic gets the first chance at a key. What it declines, or what has no counterpart
// there, is entered as text if it is printable.
void EditPaneWidget::keyPressEvent(QKeyEvent* event)
{
    // Control is missing here on purpose: Ctrl+Home reaches the logic with its modifier, while
    // Alt+Left does not.
    const bool opensMenus = event->modifiers() & (Qt::AltModifier | Qt::MetaModifier);
    if (const auto key = keyOf(event->key());
        key && !opensMenus && input.OnKeyDown(*key, modifiersOf(*event)))
        return;
    const QString text = event->text();
    const bool isCommand = event->modifiers() & (Qt::ControlModifier | Qt::AltModifier | Qt::MetaModifier);
    // Ignoring the event lets Qt offer it to the parent widget. Only the first character is tested
    // for being printable.
    if (text.isEmpty() || !text.front().isPrint() || isCommand) {
        event->ignore();
        return;
    }
    input.OnText(text.toStdU16String());
}

void EditPaneWidget::inputMethodEvent(QInputMethodEvent* event)
{
    // The order matters: first the replaced stretch, then the text that is entered, and last the
    // new composition, which stands behind the entered text.
    input.OnReplace(event->replacementStart(), event->replacementLength());
    if (!event->commitString().isEmpty())
        input.OnText(event->commitString().toStdU16String());
    const std::u16string preedit = event->preeditString().toStdU16String();
    // Without a Cursor attribute the caret stands at the end: behind the fourth unit of a preedit
    // of four.
    PaneInput::Composition composition{.text = preedit, .caret = int(preedit.size())};
    for (const QInputMethodEvent::Attribute& attribute : event->attributes()) {
        if (attribute.type == QInputMethodEvent::Cursor) {
            composition.caret = attribute.start;
        } else if (attribute.type == QInputMethodEvent::TextFormat &&
                   attribute.value.value<QTextFormat>().background().style() != Qt::NoBrush) {
            // A format with a background marks the clause being converted. Start 2 and length 3
            // give 2 to 5, the end exclusive. If several formats have a background, the last one
            // counts.
            composition.clauseStart = attribute.start;
            composition.clauseEnd = attribute.start + attribute.length;
        }
    }
    // Also called with an empty preedit, so that the pane learns when nothing is being composed
    // any more.
    input.OnComposition(composition);
    event->accept();
}

QVariant EditPaneWidget::inputMethodQuery(Qt::InputMethodQuery query) const
{
    switch (query) {
    case Qt::ImEnabled:
        return edit.exists();
    case Qt::ImCursorRectangle:
        // The caret is kept in the viewport's coordinates, while Qt asks for the widget's.
        return caret.translated(viewport()->pos());
    case Qt::ImFont:
        return fonts->font(PaneFont::Japanese);
    case Qt::ImHints:
        return int(japaneseInput ? Qt::ImhNone : Qt::ImhPreferLatin);
    case Qt::ImSurroundingText:
        return edit.exists() ? QString::fromStdU16String(input.surroundings().text) : QString();
    case Qt::ImCursorPosition:
        return edit.exists() ? input.surroundings().caret : 0;
    case Qt::ImAnchorPosition:
        return edit.exists() ? input.surroundings().anchor : 0;
    case Qt::ImCurrentSelection: {
        if (!edit.exists())
            return QString();
        // The caret may stand on either side of the anchor: caret 7 and anchor 3 give four units
        // from 3. The local caret hides the member, which is a rectangle.
        const auto [text, caret, anchor] = input.surroundings();
        return QString::fromStdU16String(text).mid(std::min(caret, anchor), std::abs(caret - anchor));
    }
    default:
        return QAbstractScrollArea::inputMethodQuery(query);
    }
}

void EditPaneWidget::focusInEvent(QFocusEvent* event)
{
    QAbstractScrollArea::focusInEvent(event);
    if (edit.exists())
        edit.OnSetFocus();
    // placeCaret shows a caret only with the focus, so gaining or losing it has to place the caret
    // anew.
    caretMoved();
}

void EditPaneWidget::focusOutEvent(QFocusEvent* event)
{
    QAbstractScrollArea::focusOutEvent(event);
    // An empty composition takes the unfinished text out of the display once the keys go
    // elsewhere.
    if (edit.exists())
        edit.SetComposition({});
    caretMoved();
}

void EditPaneWidget::mousePressEvent(QMouseEvent* event)
{
    // Comes before the click is handled, because what is being composed may still change the text
    // the click is looked up in.
    platform::enterComposedText();
    mouse = event->position();
    if (event->button() == Qt::LeftButton)
        input.OnButtonDown(mouse.x(), mouse.y(), modifiersOf(*event));
    else if (event->button() == Qt::RightButton)
        input.OnRightButtonDown(mouse.x(), mouse.y());
}

void EditPaneWidget::mouseMoveEvent(QMouseEvent* event)
{
    mouse = event->position();
    // Without a press in progress only the cursor's shape and the hover follow the mouse, and
    // hover only while no button is held.
    if (!input.isPressed()) {
        showCursorAt(mouse);
        if (!event->buttons())
            input.OnMouseMove(mouse.x(), mouse.y());
        return;
    }
    // Outside, the text scrolls at its own pace.
    if (viewport()->rect().contains(mouse.toPoint())) {
        dragTimer.stop();
        input.OnDrag(mouse.x(), mouse.y());
    } else if (!dragTimer.isActive()) {
        // Started only when it is idle; a restart at each move would put off the next tick for as
        // long as the mouse keeps moving.
        dragTimer.start();
    }
}

void EditPaneWidget::mouseReleaseEvent(QMouseEvent* event)
{
    mouse = event->position();
    if (event->button() == Qt::LeftButton) {
        // Stopped before the logic hears of the release, so no OnDrag from the timer follows it.
        dragTimer.stop();
        input.OnButtonUp(mouse.x(), mouse.y());
    } else if (event->button() == Qt::RightButton) {
        input.OnRightButtonUp(mouse.x(), mouse.y());
    }
}

void EditPaneWidget::mouseDoubleClickEvent(QMouseEvent* event)
{
    mouse = event->position();
    if (event->button() == Qt::LeftButton)
        input.OnDoubleClick(mouse.x(), mouse.y());
}

void EditPaneWidget::wheelEvent(QWheelEvent* event)
{
    // Qt counts 120 for one step of a common wheel; finer devices send less. The rest is kept:
    // three events of 50 make one step at 150 and leave 30. Turning back uses up the rest first.
    constexpr int notch = 120;
    wheelAngle += event->angleDelta().y();
    for (; std::abs(wheelAngle) >= notch; wheelAngle -= wheelAngle > 0 ? notch : -notch)
        input.OnWheel(wheelAngle > 0 ? 1 : -1, QApplication::wheelScrollLines(), modifiersOf(*event));
    event->accept();
}

void EditPaneWidget::contextMenuEvent(QContextMenuEvent* event)
{
    // That of the mouse opens when its button is released.
    if (event->reason() == QContextMenuEvent::Keyboard)
        input.OnKeyDown(Key::Menu, {});
}
