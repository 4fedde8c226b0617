// The tools: the English check of a document, with the two commands that its checker sends, and the syntax
// analysis of a sentence.
#pragma once

#include "client/cmd/command_base.h"

class CcmdTool : public ViewCommand
{
public:
    using ViewCommand::ViewCommand;
    static bool serves(CommandId id);
    int Exec(CommandId id, const CcmdParam& parameter) override;

private:
    class Checked;
    model::Side englishSide() const;
    void EnglishCheck(EnglishChecker& checker);
    bool isCheckWanted(CqvDeskEdit& pane, int sentence);
    void SelectCheckSpan(CqvDeskEdit& pane, const EnglishChecker& checker);
    void ReplaceCheckSpan(CqvDeskEdit& pane, EnglishChecker& checker);
    void ShowSyntax(CqvDeskEdit& pane);
};
