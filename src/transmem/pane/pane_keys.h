// The keys of the memory pane, while one of its parts has the focus. Keys that the pane has no use for reach
// the editor.
#pragma once

#include "platform/window/command_tables.h"

const std::vector<Accelerator>& PaneKeys();
std::string PaneKeyText(CommandId command); // the first key of a command, for menus
