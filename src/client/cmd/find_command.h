// Find, replace, jumping to a sentence, words that the engine does not know, and web searches.
#pragma once

#include "client/cmd/command_base.h"

class CcmdFind : public DocumentCommand<CcmdFind>
{
public:
    using DocumentCommand::DocumentCommand;
    static std::span<const Operation> operations();
    void Exec(CommandId id, const CcmdParam& parameter);

private:
    void findAgain(CqvDeskEdit& pane, bool forward);
    void searchWeb();
};
