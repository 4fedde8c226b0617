// Which text colour the words of which dictionary have: the part of a document's colour table that the text
// model needs for colouring a translated sentence and that work files keep. Colours 10 to 127 are handed out
// to dictionary attribute ids; the colours themselves belong to the display.
#pragma once

#include <array>
#include <cstdint>

class CeditNColorTable
{
public:
    static constexpr int FirstSlotColour = 10;
    static constexpr int SlotCount = 118;
    static constexpr std::uint16_t IdMask = 0x0FFF;
    static constexpr std::uint16_t Assigned = 0x1000;

    // One word a slot, 0 when it is free, and a last word that is only kept. A work file stores them as they
    // are.
    using Words = std::array<std::uint16_t, SlotCount + 1>;
    Words words{};

    // The text colour index for an attribute value of the engine; 0 when it has none.
    int ColourIndexOfAttribute(int value) const;
};
