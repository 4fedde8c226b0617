// A translation window that works on one sentence: the first of its text, wherever the caret is. What the
// link and the memory module read and write goes through here. Such changes are nobody's editing and cannot
// be undone; a sentence that is being translated does not change. Texts are code page 932, positions count
// their bytes.
#pragma once

#include "client/work/window/desk_view.h"

class VorbeView : public CqvDeskView
{
    Q_OBJECT
public:
    VorbeView(CqvDeskChildFrame& frame, CommandServices& services)
        : CqvDeskView(frame, services), commandServices(services)
    {}

    void DeleteFirstSentence();
    // Cut behind 2048 bytes. Empty when there are only blanks.
    std::string GetCurrentSideText(model::Side side) const { return sideText(model::atSentence(1), side); }
    std::string sideText(model::LineAddress sentence, model::Side side) const;
    // Both: false and nothing changed when the text is too long; the user has been told.
    bool ReplaceCurrentSideText(std::string_view text, model::Side side);
    bool InsertSourceSentence(std::string_view text); // a new sentence in the place of the first
    void RegisterInTurn(); // the pair of now, also when the user has still to confirm others

    // The whole text of the caret's side and the selection in it; without one, the word at the caret that the
    // engine knows, or only the caret's place. Empty when more than one text is selected.
    struct TextAndSelection
    {
        std::string text;
        int start = 0, end = 0;
        model::Side side = model::Side::Source;
    };
    TextAndSelection GetCurTextAndSel();

private:
    void replaced();

    CommandServices& commandServices;
};
