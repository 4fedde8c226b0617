// The clipboard, undo, selecting, bookmarks, and the work on single words of a translation.
#pragma once

#include "client/cmd/command_base.h"

class CcmdEdit : public ViewCommand
{
public:
    using ViewCommand::ViewCommand;
    static bool serves(CommandId id);
    int Exec(CommandId id, const CcmdParam& parameter) override;

private:
    struct Operation;
    static const Operation* find(CommandId id);
};
