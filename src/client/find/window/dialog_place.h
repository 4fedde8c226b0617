// Where the find dialogs appear: beside the text that they work on, not over it.
#pragma once

class QDialog;
class QWidget;

// Leaves the dialog where it is when it would lie outside the desktop.
void placeBesidePane(QDialog& dialog, const QWidget& view, bool caretInTranslation);
