// Phrases: marking parts of the source that the engine translates as a unit, or not at all.
#pragma once

#include "client/cmd/command_base.h"

class CcmdAttr : public CcmdBase
{
public:
    using CcmdBase::CcmdBase;
    struct Operation
    {
        CommandId first, last;
        void (*run)(CcmdAttr&, CqvDeskEdit&, CommandId);
    };
    static std::span<const Operation> operations();
    void Exec(CommandId id, const CcmdParam& parameter);
};
