// The editor's current sentence as the memory pane's pair: read and written through the functions that the
// editor has set, on the thread of the windows. A function that is not set gives empty texts and writes
// nothing.
#pragma once

#include "transmem/api/orlam_exports.h"
#include "transmem/pane/sentence_pair.h"

class HostSentencePair : public SentencePair
{
public:
    explicit HostSentencePair(const TmHostCallbacks& editor) : editor(editor) {}

    bool IsAvailable() const override { return editor.GetEditorText; }
    std::string GetText(PaneSide side) const override;
    void SetText(const std::string& text, PaneSide side) override;
    std::string GetKeywords() const override;
    Selection GetSelection(PaneSide) const override;

    bool IsHuman() const override { return isHuman; }
    bool IsHumanAdopted() const override { return false; } // the editor knows what it adopts
    void SetHuman(bool value) override { isHuman = value; }
    void Renew() override { isHuman = false; }

private:
    const TmHostCallbacks& editor;
    bool isHuman = false;
};
