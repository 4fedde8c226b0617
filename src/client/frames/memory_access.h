// The translation memory module, as the editor's windows use it. Operations that need the module initialised
// do nothing before; Init() starts that, or waits for it. GUI thread only.
#pragma once

#include "platform/window/command_id.h"

class QWidget;
class TranslationMemory;

class MemoryAccess
{
public:
    virtual ~MemoryAccess() = default;

    virtual void Init() = 0;
    virtual bool IsReady() = 0;
    // Makes the module's pane inside the host, which it fills from then on.
    virtual void Create(QWidget& host) = 0;

    // The module's own commands; see the end of command_ids.h.
    virtual bool TMEnableUpdateCmdUI(CommandId id) = 0;
    virtual void TMExecCommand(CommandId id) = 0;

    // Searches run by themselves; Notices tells of their start and end.
    virtual void SearchExact() = 0;
    virtual void SearchKeyword() = 0;
    virtual void SearchFuzzy() = 0;
    virtual void TMStop() = 0;
    // For translation runs (run/run_frame.h), once the module is initialised; null: it has none.
    virtual TranslationMemory* sentences() { return nullptr; }

    virtual void TMAddSentencePair() = 0;
    virtual void TMDeleteSentencePair() = 0;
    virtual void TMPatternTag() = 0;
    virtual void TMPatternNumberTag() = 0;
    virtual void TMPatternDetag() = 0;
    virtual void TMImportDialog() = 0;
    virtual void TMExportDialog() = 0;
    virtual void TMPreferenceDialog() = 0;
    virtual void SetActiveDocName() = 0; // the active document is another one now

    // So that other programs can change the files. 0: done.
    virtual int TMCloseAllDB() = 0;
    virtual int TMReopenAllDB() = 0;
};
