#include "client/cmd/command_classes.h"

#include "client/cmd/attribute_command.h"
#include "client/cmd/dictionary_command.h"
#include "client/cmd/edit_command.h"
#include "client/cmd/find_command.h"
#include "client/cmd/memory_command.h"
#include "client/cmd/tool_command.h"
#include "client/cmd/translate_command.h"
#include "client/cmd/word_list_command.h"
#include "platform/window/command_ids.h"

#include <algorithm>

namespace {

struct Class
{
    CommandClass kind;
    bool (*serves)(CommandId);
    std::unique_ptr<CcmdBase> (*make)(CommandServices&, CommandView*);
};

template <class Command> constexpr Class entry(CommandClass kind)
{
    return {kind, &Command::serves, [](CommandServices& services, CommandView* view) {
                return std::unique_ptr<CcmdBase>(std::make_unique<Command>(services, view));
            }};
}

constexpr Class classes[] = {
    entry<CcmdEdit>(CommandClass::Edit),           entry<CcmdFind>(CommandClass::Find),
    entry<CcmdAttr>(CommandClass::Attributes),     entry<CcmdTdic>(CommandClass::Dictionary),
    entry<CcmdTrs>(CommandClass::Translation),     entry<CcmdTrm>(CommandClass::Memory),
    entry<CcmdWordLists>(CommandClass::WordLists), entry<CcmdTool>(CommandClass::Tools),
};

const Class* classOf(CommandId id)
{
    const auto found =
        std::ranges::find_if(classes, [id](const Class& commands) { return commands.serves(id); });
    return found == std::end(classes) ? nullptr : found;
}

// For a class that does not exist.
class NoCommand : public CcmdBase
{
public:
    int Exec(CommandId, const CcmdParam&) override { return 0; }
    bool Query() override { return false; }
};

class ClassFactory : public CcmdFactory
{
public:
    ClassFactory(const Class* commands, CommandServices& services, CommandView* view)
        : commands(commands), services(services), view(view)
    {}

private:
    std::unique_ptr<CcmdBase> Create() override
    {
        return commands ? commands->make(services, view) : std::make_unique<NoCommand>();
    }

    const Class* const commands;
    CommandServices& services;
    CommandView* const view;
};

} // namespace

std::unique_ptr<CcmdFactory> makeCommandFactory(CommandClass kind, CommandServices& services,
                                                CommandView* view)
{
    const auto found = std::ranges::find(classes, kind, &Class::kind);
    return std::make_unique<ClassFactory>(found == std::end(classes) ? nullptr : found, services, view);
}

bool isCommandServed(CommandId id)
{
    return classOf(id);
}

void runCommandObject(CommandId id, CommandServices& services, CommandView* view, const CcmdParam& parameter)
{
    if (const Class* commands = classOf(id))
        commands->make(services, view)->Exec(id, parameter);
}
