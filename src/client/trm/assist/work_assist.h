// The work-assist bar as commands and documents see it.
#pragma once

#include "client/trm/assist/assist_run.h"

#include <array>

class WorkAssist
{
public:
    virtual ~WorkAssist() = default;

    virtual AssistRun& GetAssignTranMgr() const = 0; // readings
    virtual AssistRun& GetVerifyTranMgr() const = 0; // back-translation
    std::array<AssistRun*, 2> runs() const { return {&GetAssignTranMgr(), &GetVerifyTranMgr()}; }
    // What this window has going; null: nothing.
    AssistRun* runOf(const RunFrame* window) const
    {
        for (AssistRun* run : runs())
            if (run->isRunning(window))
                return run;
        return nullptr;
    }

    // Text selected on a result page
    virtual bool HasViewSelection() const = 0;
    virtual void ClearViewSelections() = 0;
    virtual void CopySelection() = 0;
};
