// The tools: the English check of a document, with the two commands that its checker sends, and the syntax
// analysis of a sentence.
#pragma once

#include "client/cmd/command_base.h"

class CcmdTool : public DocumentCommand<CcmdTool>
{
public:
    using DocumentCommand::DocumentCommand;
    static std::span<const Operation> operations();

private:
    class Checked;
    model::Side englishSide() const;
    void EnglishCheck(EnglishChecker& checker);
    bool isCheckWanted(CqvDeskEdit& pane, int sentence);
    void SelectCheckSpan(CqvDeskEdit& pane, const EnglishChecker& checker);
    void ReplaceCheckSpan(CqvDeskEdit& pane, EnglishChecker& checker);
    void ShowSyntax(CqvDeskEdit& pane);
};
