/*
 * Decides which colour each part of an edit pane is painted in. Text, background and frame colours
 * share one numbering of places, the last two groups shifted by FirstBackground and FirstFrame.
 * text(), background() and frame() check an index and look its place up through at(), which takes
 * a chosen colour or else the standard one; the adaptation to a dark desktop comes after that, so
 * SetColour() stores a colour as it was given. Dictionary slots pair a word of the table with a
 * chosen colour: AssignDictionaryColour() fills them and ResetSlots() clears them.
 */
#include "client/modules/edit/pane_colours.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr Colour black = 0, white = rgb(255, 255, 255);

// Lowest byte first, the order in which mix() and inverted() hand the parts back to rgb() and
// luminance() applies its weights.
std::array<int, 3> channels(Colour colour)
{
    return {int(colour & 0xFF), int(colour >> 8 & 0xFF), int(colour >> 16 & 0xFF)};
}

// How bright a colour looks, 0 to 1.
double luminance(Colour colour)
{
    constexpr std::array weights = {0.2126, 0.7152, 0.0722};
    const std::array parts = channels(colour);
    double sum = 0;
    for (std::size_t i = 0; i < parts.size(); ++i) {
        const double part = parts[i] / 255.0;
        // The stored values are not linear in light, so each is made linear before it is weighted:
        // 128 becomes about 0.22, not 0.5.
        sum += weights[i] * (part <= 0.04045 ? part / 12.92 : std::pow((part + 0.055) / 1.055, 2.4));
    }
    return sum;
}

// 1 for two colours that look the same, 21 for black on white.
double contrast(Colour left, Colour right)
{
    const auto [darker, lighter] = std::minmax({luminance(left), luminance(right)});
    return (lighter + 0.05) / (darker + 0.05);
}

Colour mix(Colour from, Colour to, double share)
{
    const std::array a = channels(from), b = channels(to);
    // Rounds to the nearest whole value: black and white mixed half and half give 128 in each
    // channel.
    const auto part = [&](std::size_t i) { return unsigned(std::lround(a[i] + (b[i] - a[i]) * share)); };
    return rgb(part(0), part(1), part(2));
}

// The same hue, as dark as it was light.
Colour inverted(Colour colour)
{
    const std::array parts = channels(colour);
    const auto [least, most] = std::ranges::minmax(parts);
    // One shift for all three channels keeps their differences, and so the hue. The least becomes
    // 255 - most and the reverse, so no channel leaves 0 to 255: (255, 255, 128) is shifted by
    // -128 to (127, 127, 0).
    const auto part = [&, shift = 255 - least - most](std::size_t i) { return unsigned(parts[i] + shift); };
    return rgb(part(0), part(1), part(2));
}

} // namespace

bool PaneColours::isDark() const
{
    return luminance(system.window) < luminance(system.windowText);
}

Colour PaneColours::paper(Colour colour) const
{
    constexpr double light = 0.35;
    // Colours that are dim already stay: (0, 128, 255) has a luminance of about 0.23.
    return isDark() && luminance(colour) > light ? inverted(colour) : colour;
}

Colour PaneColours::ink(Colour colour) const
{
    // Only pure black is replaced; any other colour is kept, however dark.
    return colour == black && isDark() ? system.windowText : colour;
}

Colour PaneColours::readable(Colour text, Colour background) const
{
    // On a light desktop the settings' colours are the user's choice as long as there is anything to see.
    const double wanted = isDark() ? 4.5 : 1.5;
    if (contrast(text, background) >= wanted)
        return text;
    // The contrasts of a background with white and with black multiply to 21, so the greater is at
    // least 4.58. The target therefore reaches either limit, and returning it after the loop is
    // enough.
    const Colour target = contrast(white, background) > contrast(black, background) ? white : black;
    constexpr int steps = 10;
    // Tries shares of 0.1 to 0.9 and takes the first that suffices, to stay as near to the wanted
    // colour as possible.
    for (int step = 1; step < steps; ++step)
        if (const Colour mixed = mix(text, target, double(step) / steps);
            contrast(mixed, background) >= wanted)
            return mixed;
    return target;
}

Colour PaneColours::text(int index) const
{
    return index >= 0 && index < TextColour::Count ? ink(at(index)) : black;
}

Colour PaneColours::background(int index) const
{
    if (index < 0 || index >= Background::Count)
        return black;
    const Colour colour = at(FirstBackground + index);
    return index >= Background::FirstPhrase && index <= Background::LastPhrase ? paper(colour) : colour;
}

Colour PaneColours::frame(int index) const
{
    if (index < 0 || index >= FrameColour::Count)
        return black;
    const Colour colour = at(FirstFrame + index);
    if (index < FrameColour::EnglishMarks)
        return ink(colour);
    // Behind whole rows and columns a dark desktop bears only a hint of the colour.
    return isDark() && paper(colour) != colour ? mix(paper(colour), system.window, 0.5) : colour;
}

Colour PaneColours::at(int place) const
{
    // The place is not checked here; callers must have done so. The standard is worked out at each
    // call, so a new system colour shows at once wherever nothing was chosen.
    return chosen[std::size_t(place)].value_or(standard(place));
}

Colour PaneColours::standard(int place) const
{
    switch (place) {
    case TextColour::Untranslatable:
        return rgb(0, 0, 255);
    case TextColour::Plain:
        return system.windowText;
    case TextColour::Learnt:
    case TextColour::Learning:
        return rgb(128, 0, 0);
    case TextColour::Markup:
    case TextColour::Fuzzy:
        return rgb(255, 0, 0);
    case TextColour::NotSentence:
        return system.greyText;
    case TextColour::Inverse:
        return white;
    case TextColour::Selected:
        return system.highlightText;

    case FirstBackground + Background::Window:
        return system.window;
    case FirstBackground + 1:
        return rgb(255, 255, 128);
    case FirstBackground + 2:
        return rgb(128, 255, 128);
    case FirstBackground + 3:
        return rgb(128, 255, 255);
    case FirstBackground + 4:
        return rgb(0, 128, 255);
    case FirstBackground + Background::Inverse:
        return system.windowText;
    case FirstBackground + Background::Selection:
        return system.highlight;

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
        return system.menuText;
    case FirstFrame + FrameColour::EnglishMarks:
        return rgb(128, 255, 255);
    case FirstFrame + FrameColour::JapaneseMarks:
        return rgb(255, 192, 255);
    case FirstFrame + FrameColour::OddSentence:
    case FirstFrame + FrameColour::EvenSentence:
        return system.window;
    default:
        return black;
    }
}

void PaneColours::SetColour(int place, Colour colour)
{
    if (place < 0 || place >= Places)
        return;
    chosen[std::size_t(place)] = colour;
    // The slots lose their own colours here but keep their dictionaries.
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
        // Takes the first slot that is free or already belongs to this dictionary. Slots are
        // filled from the front and freed only all together, so no slot of the same dictionary
        // lies behind a free one. When all belong to others, nothing changes and the result is
        // false.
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
        chosen[CeditNColorTable::FirstSlotColour + slot] = text(TextColour::Untranslatable);
        std::uint16_t& word = table.words[slot];
        // Without freeAll the id stays, so that the dictionary finds its old slot again; a word of
        // 0 marks a free slot.
        word = freeAll ? 0 : word & ~CeditNColorTable::Assigned;
    }
}
