// The commands of the translation menu. They start, advance and stop the translation run that the view keeps.
#pragma once

#include "client/cmd/command_base.h"

class AssistRun;

class CcmdTrs : public CcmdBase
{
public:
    using CcmdBase::CcmdBase;
    struct Operation
    {
        CommandId first, last;
        void (*run)(CcmdTrs&, CommandId);
    };
    static std::span<const Operation> operations();
    void Exec(CommandId id, const CcmdParam& parameter);

private:
    bool isLimitReached() const;
    AssistRun* assistRun() const;
    void execAssist(CommandId id);
    void execTrsRun(CommandId id);
    void execTrsDone();
    void execTrsStop();
    void execTrsLock(CommandId id);
    void showTermsAnew(bool forgetsMarks);
    void registerDefinedWord();
};
