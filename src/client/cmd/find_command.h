// Find, replace, jumping to a sentence, words that the engine does not know, and web searches.
#pragma once

#include "client/cmd/command_base.h"

class CcmdFind : public ViewCommand
{
public:
    using ViewCommand::ViewCommand;
    static bool serves(CommandId id);
    int Exec(CommandId id, const CcmdParam& parameter) override;

private:
    void findAgain(CqvDeskEdit& pane, bool forward);
    void searchWeb();
};
