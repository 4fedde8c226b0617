// The commands that can be run in a document. What they are stands in the tables of their classes,
// operations(); who adds an operation or a class has menus, keys, tool bars and scripts offer it.
#pragma once

#include "client/edit/command_parameter.h"
#include "platform/window/command_id.h"

#include <vector>

class CommandView;
class CommandServices;

struct CommandRange
{
    CommandId first, last;
};
std::vector<CommandRange> servedCommands();

// Runs it with the class that serves it; a command that none serves does nothing. Without a view it works on
// the active one.
void runCommandObject(CommandId id, CommandServices& services, CommandView* view = nullptr,
                      const CcmdParam& parameter = {});
