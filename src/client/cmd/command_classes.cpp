/*
 * Joins the command classes into one table that is built at compile time, with a pair of function
 * pointers for each class in place of a common virtual interface. servedCommands() gathers the
 * ranges from it, and runCommandObject() offers a command to one class after another until one has
 * a row for it. The object that does the work lives just for that call.
 */
#include "client/cmd/command_classes.h"

#include "client/cmd/attribute_command.h"
#include "client/cmd/dictionary_command.h"
#include "client/cmd/edit_command.h"
#include "client/cmd/find_command.h"
#include "client/cmd/memory_command.h"
#include "client/cmd/tool_command.h"
#include "client/cmd/translate_command.h"
#include "client/cmd/word_list_command.h"

#include <algorithm>
#include <array>

namespace {

template <class Command> void addCommands(std::vector<CommandRange>& all)
{
    for (const auto& operation : Command::operations())
        all.push_back({operation.first, operation.last});
}

// True means that the class has a row for the command, not that anything was done: Exec() may find
// no pane, and the search ends all the same.
template <class Command>
bool run(CommandId id, CommandServices& services, CommandView* view, const CcmdParam& parameter)
{
    if (!operationFor(id, Command::operations()))
        return false;
    Command(services, view).Exec(id, parameter);
    return true;
}

struct Class
{
    void (*addCommands)(std::vector<CommandRange>&);
    bool (*run)(CommandId, CommandServices&, CommandView*, const CcmdParam&);
};

template <class... Commands> constexpr std::array<Class, sizeof...(Commands)> classesOf()
{
    return {Class{addCommands<Commands>, run<Commands>}...};
}

constexpr auto classes =
    classesOf<CcmdEdit, CcmdFind, CcmdAttr, CcmdTdic, CcmdTrs, CcmdTrm, CcmdWordLists, CcmdTool>();

} // namespace

std::vector<CommandRange> servedCommands()
{
    std::vector<CommandRange> all;
    for (const Class& commands : classes)
        commands.addCommands(all);
    return all;
}

// any_of stops at the first class that returns true, so if two ranges overlapped, the class listed
// earlier would win.
void runCommandObject(CommandId id, CommandServices& services, CommandView* view, const CcmdParam& parameter)
{
    (void)std::ranges::any_of(
        classes, [&](const Class& commands) { return commands.run(id, services, view, parameter); });
}
