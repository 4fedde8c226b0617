// Find, replace, jumping to a sentence, words that the engine does not know, and web searches.
#pragma once

#include "client/cmd/command_base.h"

class CcmdFind : public CcmdBase
{
public:
    using CcmdBase::CcmdBase;
    struct Operation
    {
        CommandId first, last;
        void (*run)(CcmdFind&, CqvDeskEdit&);
    };
    static std::span<const Operation> operations();
    void Exec(CommandId id, const CcmdParam& parameter);

private:
    void findAgain(CqvDeskEdit& pane, bool forward);
    void searchWeb();
};
