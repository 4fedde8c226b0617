// Lists of a document's words, written to a file: those that no dictionary has, and all with their frequency.
#pragma once

#include "client/cmd/command_base.h"

#include <vector>

class CcmdWordLists : public DocumentCommand<CcmdWordLists>
{
public:
    using DocumentCommand::DocumentCommand;
    static std::span<const Operation> operations();
    void Exec(CommandId id, const CcmdParam& parameter);

private:
    void WriteUnknownWords(CqvDeskEdit& pane);
    void WriteFrequencies(const CqvDeskEdit& pane);
    // Each once, in the order of the text. None: stopped or failed, and the user knows.
    std::optional<std::vector<std::string>> getUnknownWordList(CqvDeskEdit& pane);
};
