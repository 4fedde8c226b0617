/*
 * Turns a dictionary attribute id into a text colour: fixed values come first, then the assigned
 * slots, so an id in slot 5 gives colour 15.
 */
#include "client/data/model/colour_table.h"

int CeditNColorTable::ColourIndexOfAttribute(int value) const
{
    constexpr int LearntWord = 9, DefinedWord = 1260, DefinedWordColour = 8;
    if ((value >= 0 && value < 3) || value == LearntWord)
        return value;
    if (value == DefinedWord)
        return DefinedWordColour;
    for (int slot = 0; slot < SlotCount; ++slot)
        if (words[slot] && (words[slot] & IdMask) == value)
            return FirstSlotColour + slot;
    return 0;
}
