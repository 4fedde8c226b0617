// The sentence pair in the pane's own text boxes.
#pragma once

#include "transmem/pane/sentence_pair.h"
#include "transmem/pane/text_box.h"

// Maps the two sides of the pair onto text boxes that it holds by reference and does not own, so
// both have to outlive it. Texts and selections are read from the boxes at each call, with no copy
// kept here. The human marks live in the translation box, where an edit sets them again.
class TextBoxPair : public SentencePair
{
public:
    TextBoxPair(CTMView& source, CTMView& translation) : source(source), translation(translation) {}

    std::string GetText(PaneSide side) const override { return boxOf(side).GetText(); }
    void SetText(const std::string& text, PaneSide side) override { boxOf(side).SetText(text); }
    // The words that the user has selected, or the whole source text.
    std::string GetKeywords() const override
    {
        return source.HasSelection() ? source.GetSelectedText() : source.GetText();
    }
    Selection GetSelection(PaneSide side) const override
    {
        // boxOf() takes any side but the source for the translation, so the results have to be
        // sorted out first.
        if (side == PaneSide::Results)
            return {};
        const CTMView& box = boxOf(side);
        return {box.toPlainText().toStdU16String(), box.textCursor().selectionStart(),
                box.textCursor().selectionEnd()};
    }
    bool IsHuman() const override { return translation.isHuman; }
    bool IsHumanAdopted() const override { return translation.isHumanAdopted; }
    // Has to follow SetText(), since a changed text sets both marks to true.
    void SetHuman(bool isHuman) override { translation.isHuman = translation.isHumanAdopted = isHuman; }
    void SetLocked(bool isLocked) override
    {
        source.SetLocked(isLocked);
        translation.SetLocked(isLocked);
    }

private:
    CTMView& boxOf(PaneSide side) const { return side == PaneSide::Source ? source : translation; }
    CTMView &source, &translation;
};
