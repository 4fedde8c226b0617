// Dialogs on small screens, and with large texts.
#pragma once

#include <QSize>

class QDialog;

namespace platform {

// What the dialog's screen has for it, without its title bar.
QSize spaceFor(const QDialog& dialog);

// Makes a dialog no larger than this. When its controls need more they scroll, above its row of buttons.
void fitInto(QDialog& dialog, QSize space);

} // namespace platform
