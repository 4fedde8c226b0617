// The classes of command objects, and which commands each of them carries out.
//
// A command that no class serves is disabled everywhere. Who adds a class, or an operation to one, lists it
// in command_classes.cpp, and menus, keys and tool bars offer it.
#pragma once

#include "client/edit/command_factory.h"

class CommandView;
class CommandServices;

enum class CommandClass { Edit, Find, Translation, Attributes, Memory, Dictionary, WordLists, Tools };

// Never null. Commands of a class that does not exist do nothing.
std::unique_ptr<CcmdFactory> makeCommandFactory(CommandClass kind, CommandServices& services,
                                                CommandView* view = nullptr);

bool isCommandServed(CommandId id);

// Runs it with the class that serves it.
void runCommandObject(CommandId id, CommandServices& services, CommandView* view = nullptr,
                      const CcmdParam& parameter = {});
