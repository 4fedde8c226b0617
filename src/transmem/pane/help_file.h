// The module's own help: a ".chm" file beside it, or one that the user names.
#pragma once

#include "platform/window/help_window.h"

class QWidget;

// Tells the user what is missing when there is no help.
void ShowPaneHelp(QWidget* owner, platform::HelpView view);
