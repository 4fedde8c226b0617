// The sentence pair that the pane works on. In the first edition it stands in the pane's own text boxes; a
// pane without boxes works on the editor's current sentence. Texts are in code page 932. Only the thread of
// the windows calls this.
#pragma once

#include "transmem/grid/grid_owner.h"

#include <string>

class SentencePair
{
public:
    virtual ~SentencePair() = default;

    // False: the editor has not said where its sentence is. Its texts are empty then.
    virtual bool IsAvailable() const { return true; }
    virtual std::string GetText(PaneSide side) const = 0;
    virtual void SetText(const std::string& text, PaneSide side) = 0;
    // What a search by keywords looks for.
    virtual std::string GetKeywords() const = 0;

    // The text where the user was last, with the selection in UTF-16 units; `end` is behind it. Empty when
    // there is no text on that side. `side` counts for a pane with text boxes.
    struct Selection
    {
        std::u16string text;
        int start = 0, end = 0;
    };
    virtual Selection GetSelection(PaneSide side) const = 0;

    // Whether a person made the translation, for the entry that the pair becomes.
    virtual bool IsHuman() const = 0;
    // The same for TMGetTranType() when the translation is adopted.
    virtual bool IsHumanAdopted() const = 0;
    virtual void SetHuman(bool isHuman) = 0;
    virtual void Renew() {} // the editor sets another pair, perhaps without a translation

    virtual void SetLocked(bool) {} // a search runs
};
