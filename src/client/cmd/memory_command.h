// The memory commands that work on the document's sentences: one goes to the memory pane, takes over the
// pane's translation, or is registered; or many are registered at once.
#pragma once

#include "client/cmd/command_base.h"

struct BatchChoice;
struct BatchResult;
class MemoryAccess;

// Registers the caret's pair as it is now; while the module's dialog is open for another, it waits for its
// turn. For requests that nobody would repeat.
void registerInTurn(CqvDeskEdit& pane, CommandServices& services);

class CcmdTrm : public DocumentCommand<CcmdTrm>
{
public:
    using DocumentCommand::DocumentCommand;
    static std::span<const Operation> operations();

private:
    void SendCurrentPair(CqvDeskEdit& pane);
    void AdoptResult(CqvDeskEdit& pane);
    void RegisterCurrent(CqvDeskEdit& pane);
    void BatchRegister(CqvDeskEdit& pane);
    BatchResult RunBatch(CqvDeskEdit& pane, MemoryAccess& memory, const BatchChoice& choice);
};
