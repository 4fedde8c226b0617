// What the result grid asks of the pane that it stands in. Texts are in code page 932.
#pragma once

#include <string>

// The three parts of the pane, from top to bottom.
enum class PaneSide { Source, Translation, Results };

class GridOwner
{
public:
    // Gives the focus to the part after `from`, or to the one before it.
    virtual void CycleFocus(PaneSide from, bool backwards) = 0;
    // Takes the place of the whole text on this side of the sentence pair.
    virtual void SetBoxText(const std::string& text, PaneSide side) = 0;
    virtual void ShowStatusText(const std::u16string& text) = 0; // empty: clears the line
    virtual bool IsBusy() const = 0;                             // a search runs

protected:
    ~GridOwner() = default;
};
