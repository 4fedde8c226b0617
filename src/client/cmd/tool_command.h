// The tools: the English check of a document, with the two commands that its checker sends, and the syntax
// analysis of a sentence.
#pragma once

#include "client/cmd/command_base.h"

class CcmdTool : public CcmdBase
{
public:
    using CcmdBase::CcmdBase;
    struct Operation
    {
        CommandId first, last;
        void (*run)(CcmdTool&, CqvDeskEdit&);
    };
    static std::span<const Operation> operations();
    void Exec(CommandId id, const CcmdParam& parameter);

private:
    class Checked;
    model::Side englishSide() const;
    void EnglishCheck(EnglishChecker& checker);
    bool isCheckWanted(CqvDeskEdit& pane, int sentence);
    void SelectCheckSpan(CqvDeskEdit& pane, const EnglishChecker& checker);
    void ReplaceCheckSpan(CqvDeskEdit& pane, EnglishChecker& checker);
    void ShowSyntax(CqvDeskEdit& pane);
};
