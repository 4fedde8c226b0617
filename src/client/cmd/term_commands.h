// Terms of the document's terminology dictionaries in the caret's sentence: marks in the text, the list in
// the equivalent-word pane, and what the user does with the one that is chosen there.
#pragma once

#include "client/cmd/edit_context.h"

class TermCommands
{
public:
    explicit TermCommands(const EditContext& context) : context(context), pane(context.pane) {}

    void show(bool showPane);
    void insertChosen();    // in the place of what the translation has for it
    void highlightChosen(); // there

private:
    bool canWork() const;

    EditContext context;
    CqvDeskEdit& pane;
};
