// The clipboard, undo, line breaks, selecting, bookmarks, and the work on single words of a translation.
#pragma once

#include "client/cmd/command_base.h"

struct EditContext;

class CcmdEdit : public CcmdBase
{
public:
    using CcmdBase::CcmdBase;
    enum Trait : unsigned {
        KeepsFocus = 1, // else the document gets it when the command is done
        NeedsEngine = 2,
        MovesBookmarks = 4,
        ChangesWords = 8, // the list of equivalents belongs to what was there before
    };
    struct Operation
    {
        CommandId first, last;
        void (*run)(const EditContext&, const CcmdParam&);
        unsigned traits = 0;
    };
    static std::span<const Operation> operations();
    void Exec(CommandId id, const CcmdParam& parameter);
};
