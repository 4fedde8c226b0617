// The commands of the translation menu. They start, advance and stop the window's translation run, which the
// view keeps from TranslationFrameReady to TranslationFrameClosed.
#pragma once

#include "client/cmd/command_base.h"

class AssistRun;

class CcmdTrs : public ViewCommand
{
public:
    using ViewCommand::ViewCommand;
    static bool serves(CommandId id);
    int Exec(CommandId id, const CcmdParam& parameter) override;
    bool Query() override;

private:
    struct Operation;
    static const Operation* find(CommandId id);

    bool isLimitReached() const;
    AssistRun* assistRun() const;
    void execAssist(CommandId id);
    void execTrsRun(CommandId id);
    void execTrsDone();
    void execTrsStop();
    void execTrsLock(CommandId id);
    void registerDefinedWord();
};
