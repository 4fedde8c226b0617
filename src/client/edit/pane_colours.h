// The colours of one document, shared by its two panes: fixed ones, those of the desktop, those that the
// settings choose, and the text colours handed out to dictionaries.
#pragma once

#include "client/data/model/colour_table.h"
#include "client/edit/desktop_colours.h"

#include <array>
#include <optional>

// Texts carry an index in their attributes.
namespace TextColour {
enum : int {
    Untranslatable = 0, // and dictionaries without a colour of their own
    Plain = 1,
    Learnt = 2,
    Markup = 3,
    NotSentence = 4,
    Inverse = 5,
    Selected = 6,
    Fuzzy = 7,
    DefinedWord = 8,
    Learning = 9,
    Count = 128,
};
}
namespace Background {
enum : int { Window = 0, FirstPhrase = 1, LastPhrase = 4, Inverse = 6, Selection = 7, Count = 10 };
}
namespace FrameColour {
enum : int {
    FirstOrigin = 0, // in the order of model::Origin
    Hover = 8,       // words that belong to the one under the mouse
    MenuText = 9,
    EnglishMarks = 15, // mark columns, by the language of the source
    JapaneseMarks = 16,
    OddSentence = 17,
    EvenSentence = 18,
    Count = 19,
};
}

class PaneColours
{
public:
    // The table belongs to the text model, which colours words by it, and outlives this.
    explicit PaneColours(CeditNColorTable& table) : table(table) {}

    void setSystemColours(const SystemColours& colours) { desktop = colours; }
    const SystemColours& systemColours() const { return desktop.system; }

    // Black for an index out of range.
    Colour text(int index) const;
    Colour background(int index) const;
    Colour frame(int index) const;
    Colour readable(Colour text, Colour background) const { return desktop.readable(text, background); }

    // Settings name a colour by its place in one table: texts, then backgrounds, then frames. The colours of
    // learnt words take every dictionary's colour away, until the dictionaries' are given out anew.
    void SetColour(int place, Colour colour);
    void SetGridColour(Colour colour);
    // False when every slot is held by another dictionary.
    [[nodiscard]] bool AssignDictionaryColour(int dictionaryId, Colour colour);
    void ResetSlots(bool freeAll);

private:
    static constexpr int FirstBackground = TextColour::Count;
    static constexpr int FirstFrame = FirstBackground + Background::Count;
    static constexpr int Places = FirstFrame + FrameColour::Count;

    Colour at(int place) const;
    Colour standard(int place) const;

    CeditNColorTable& table;
    DesktopColours desktop;
    std::array<std::optional<Colour>, Places> chosen;
};
