// What the dialog for a new defined word starts with: the selected word, or the one at the caret, and what a
// noun has become in the translation.
#pragma once

#include "client/cmd/edit_context.h"

struct DefinedWordProposal
{
    std::string headword, translation;
};
DefinedWordProposal proposeDefinedWord(const EditContext& context);
