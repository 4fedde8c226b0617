// Applies fonts, colours and switches of the settings to the two panes of a document:
//
//     PaneDisplaySettings display(pane, dictionaries);
//     settings.ApplyDisplaySettings(display);
#pragma once

#include "client/edit/edit_base.h"

// Passes each setting on to the pane, which applies switches and fonts to both panes and keeps one
// set of colours for the document. That is why either pane will do. Pane and dictionaries are held
// by reference and must outlive this object.
class PaneDisplaySettings : public EditDisplayPort
{
public:
    // Either pane; the dictionaries of its document.
    PaneDisplaySettings(CeditNEditBase& pane, const CMorvaneDataDictList& dictionaries)
        : pane(pane), list(dictionaries)
    {}

    const CMorvaneDataDictList& dictionaries() const override { return list; }
    // Locks are counted in the document, so each one needs its UnlockRedraw(); the last of them
    // redraws both panes.
    void LockRedraw() override { pane.LockRedraw(); }
    void UnlockRedraw() override { pane.UnlockRedraw(); }
    void SetSwitches(const EditorDisplayRecord& switches) override { pane.SetSwitches(switches); }
    void SetFonts(const platform::FontRecord& japanese, const platform::FontRecord& european,
                  bool condenseLines) override
    {
        pane.SetFonts(japanese, european, condenseLines);
    }
    void SetColour(int index, std::uint32_t colour) override { pane.colours().SetColour(index, colour); }
    void SetGridColour(std::uint32_t colour) override { pane.colours().SetGridColour(colour); }
    bool AssignDictionaryColour(int dictionaryId, std::uint32_t colour) override
    {
        return pane.colours().AssignDictionaryColour(dictionaryId, colour);
    }
    // The flag changes its sense on the way: keeping the assignments means passing false to
    // ResetSlots().
    void ResetDictionaryColours(bool keepAssignments) override
    {
        pane.colours().ResetSlots(!keepAssignments);
    }

private:
    CeditNEditBase& pane;
    const CMorvaneDataDictList& list;
};
