// Phrases: marking parts of the source that the engine translates as a unit, or not at all.
#pragma once

#include "client/cmd/command_base.h"

class CcmdAttr : public ViewCommand
{
public:
    using ViewCommand::ViewCommand;
    static bool serves(CommandId id);
    int Exec(CommandId id, const CcmdParam& parameter) override;
};
