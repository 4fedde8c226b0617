// Commands about the caret's whole sentence: its text as it was read in, and other translations of it.
#pragma once

#include "client/cmd/edit_context.h"

class SentenceCommands
{
public:
    explicit SentenceCommands(const EditContext& context) : context(context), pane(context.pane) {}

    void restoreOriginal();
    void chooseInterpretation();

private:
    bool splitLong(int sentence);
    std::optional<CMorvaneParam> interpretations(int sentence);
    bool translate(CMorvaneParam& parameter);
    void useInterpretation(int sentence, int index, int count);

    EditContext context;
    CqvDeskEdit& pane;
};
