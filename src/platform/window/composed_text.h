// Text that an input method is still composing. It is not in the box yet: whoever reads, saves, translates or
// closes what the user has typed enters it first. The user's own steps do so by themselves (a click
// elsewhere, another focus, a button's or menu's key, a command, a window that closes); only what a program
// starts, as the end of a session, has to ask for it. Timed work leaves the typing alone.
#pragma once

class QApplication;
class QWidget;

namespace platform {

// Once, before windows are made; a second time changes nothing.
void watchComposedText(QApplication&);

// Whether it is in this window or a part of it; none: anywhere.
bool isComposingText(const QWidget* within = nullptr);
void enterComposedText(const QWidget* within = nullptr);

} // namespace platform
