// Copy, cut and paste of sentence pairs and pieces of text, for the selection and the caret of the linked
// pane. Beside the text the clipboard holds a flag word that tells a later paste what the lines are.
#pragma once

class CdataNBase;

class CdataNClip
{
public:
    explicit CdataNClip(CdataNBase& model) : model(model) {}

    bool CanPaste() const;
    // 0, or -1 when nothing is selected, the selection cannot be copied or the clipboard refuses.
    int Copy() const;
    int Cut();
    // Without the flag word every line of the text becomes a sentence on the caret's side.
    int Paste(bool useFlagWord);

private:
    CdataNBase& model;
};
