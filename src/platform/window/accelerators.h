// Keys that run commands.
//
// Each kind of window has a table of its own. A key press is looked up in the tables of the window that has
// the focus and of those around it, nearest first; the first table that knows the key decides. The command's
// state is asked at that moment. While it is disabled nothing happens, except that a text box still gets the
// keys it edits with. Dialogs and open menus keep their keys.
#pragma once

#include "platform/window/command_tables.h"

#include <functional>

class CommandTarget;
class QWidget;

namespace platform {

// `target` names who gets the command now; it may return none. An empty table removes the window's keys.
void setAccelerators(QWidget* window, std::vector<Accelerator> table, std::function<CommandTarget*()> target);

} // namespace platform
