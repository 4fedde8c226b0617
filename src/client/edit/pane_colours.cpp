/*
 * Turns the colour indexes used in drawing into actual colours. The text, background and frame
 * indexes are shifted into one table of places, where a chosen colour goes before the standard
 * one, and most results are then adapted to the desktop. Dictionary colours are chosen colours
 * too, each paired with a word in the text model's table that says who holds the slot. Both have
 * to change together, which is why slots are handed out and reset only through the methods at the
 * end.
 */
#include "client/edit/pane_colours.h"

namespace {
constexpr Colour black = 0, white = rgb(255, 255, 255);
}

Colour PaneColours::text(int index) const
{
    return index >= 0 && index < TextColour::Count ? desktop.ink(at(index)) : black;
}

// Only the phrase backgrounds, 1 to 4, are adapted as large areas; the others are returned as they
// were chosen or as the desktop gives them.
Colour PaneColours::background(int index) const
{
    if (index < 0 || index >= Background::Count)
        return black;
    const Colour colour = at(FirstBackground + index);
    return index >= Background::FirstPhrase && index <= Background::LastPhrase ? desktop.largePaper(colour)
                                                                               : colour;
}

Colour PaneColours::frame(int index) const
{
    if (index < 0 || index >= FrameColour::Count)
        return black;
    const Colour colour = at(FirstFrame + index);
    // Indexes below 15 are adapted like text, those from 15 on, the mark columns and sentence
    // backgrounds, like large areas.
    if (index < FrameColour::EnglishMarks)
        return desktop.ink(colour);
    return desktop.largePaper(colour);
}

// Takes a place in the joint table, which callers must have checked. Background 2 is place 128 + 2
// = 130; if nothing was chosen there, it is rgb(128, 255, 128).
Colour PaneColours::at(int place) const
{
    return chosen[std::size_t(place)].value_or(standard(place));
}

// Desktop colours are read anew on each call, so new system colours take effect at once wherever
// nothing was chosen. Places without a case, such as text 8 or frame 0, are black.
Colour PaneColours::standard(int place) const
{
    switch (place) {
    case TextColour::Untranslatable:
        return rgb(0, 0, 255);
    case TextColour::Plain:
        return desktop.system.windowText;
    case TextColour::Learnt:
    case TextColour::Learning:
        return rgb(128, 0, 0);
    case TextColour::Markup:
    case TextColour::Fuzzy:
        return rgb(255, 0, 0);
    case TextColour::NotSentence:
        return desktop.system.greyText;
    case TextColour::Inverse:
        return white;
    case TextColour::Selected:
        return desktop.system.highlightText;

    case FirstBackground + Background::Window:
        return desktop.system.window;
    case FirstBackground + 1:
        return rgb(255, 255, 128);
    case FirstBackground + 2:
        return rgb(128, 255, 128);
    case FirstBackground + 3:
        return rgb(128, 255, 255);
    case FirstBackground + 4:
        return rgb(0, 128, 255);
    case FirstBackground + Background::Inverse:
        return desktop.system.windowText;
    case FirstBackground + Background::Selection:
        return desktop.system.highlight;

    case FirstFrame + 2:
        return rgb(128, 0, 0);
    case FirstFrame + 3:
        return rgb(128, 0, 255);
    case FirstFrame + 4:
        return rgb(255, 160, 2);
    case FirstFrame + 5:
        return rgb(220, 114, 56);
    case FirstFrame + 6:
        return rgb(15, 139, 240);
    case FirstFrame + 7:
        return rgb(255, 0, 0);
    case FirstFrame + FrameColour::Hover:
        return rgb(192, 192, 192);
    case FirstFrame + FrameColour::MenuText:
        return desktop.system.menuText;
    case FirstFrame + FrameColour::EnglishMarks:
        return rgb(128, 255, 255);
    case FirstFrame + FrameColour::JapaneseMarks:
        return rgb(255, 192, 255);
    case FirstFrame + FrameColour::OddSentence:
    case FirstFrame + FrameColour::EvenSentence:
        return desktop.system.window;
    default:
        return black;
    }
}

void PaneColours::SetColour(int place, Colour colour)
{
    if (place < 0 || place >= Places)
        return;
    chosen[std::size_t(place)] = colour;
    // The slots lose their colours but keep their dictionaries' ids.
    if (place == TextColour::Learnt || place == TextColour::Learning)
        ResetSlots(false);
}

void PaneColours::SetGridColour(Colour colour)
{
    SetColour(FirstFrame + FrameColour::Hover, colour);
}

bool PaneColours::AssignDictionaryColour(int dictionaryId, Colour colour)
{
    const auto id = std::uint16_t(dictionaryId & CeditNColorTable::IdMask);
    for (std::size_t slot = 0; slot < CeditNColorTable::SlotCount; ++slot) {
        std::uint16_t& word = table.words[slot];
        // A slot will do if its word is 0 or already carries this id. Slots are filled from the
        // front here and freed only all together, so a dictionary that asks again meets its own
        // slot before a free one and is merely recoloured.
        if (word && (word & CeditNColorTable::IdMask) != id)
            continue;
        word = id | CeditNColorTable::Assigned;
        chosen[CeditNColorTable::FirstSlotColour + slot] = colour;
        return true;
    }
    return false;
}

void PaneColours::ResetSlots(bool freeAll)
{
    for (std::size_t slot = 0; slot < CeditNColorTable::SlotCount; ++slot) {
        // Copies the colour as it is now; a later change to it reaches the slots only with the
        // next reset.
        chosen[CeditNColorTable::FirstSlotColour + slot] = text(TextColour::Untranslatable);
        std::uint16_t& word = table.words[slot];
        // Zero opens the slot to any dictionary. Otherwise the id stays without its flag, and the
        // slot remains closed to other ids.
        word = freeAll ? 0 : word & ~CeditNColorTable::Assigned;
    }
}
