// Colours as settings store them, 0x00BBGGRR, and what becomes of them on the user's desktop.
//
// The settings' colours are made for light desktops. On a dark one light papers become dark papers of the
// same hue, and texts are drawn through readable(), so that whatever meets on the screen can be read.
#pragma once

#include <cstdint>

using Colour = std::uint32_t;

constexpr Colour rgb(unsigned red, unsigned green, unsigned blue)
{
    return red | green << 8 | blue << 16;
}

// Of the desktop; those here are a light desktop's.
struct SystemColours
{
    Colour window = rgb(255, 255, 255), windowText = 0;
    Colour highlight = rgb(0, 120, 215), highlightText = rgb(255, 255, 255);
    Colour menuText = 0, greyText = rgb(109, 109, 109);
    Colour line = rgb(105, 105, 105); // between columns
    bool operator==(const SystemColours&) const = default;
};

class DesktopColours
{
public:
    DesktopColours(const SystemColours& system = {}) : system(system) {}

    Colour paper(Colour colour) const;
    Colour largePaper(Colour colour) const; // behind rows, columns and phrases only a hint of the colour
    Colour ink(Colour colour) const;        // settings mean the desktop's text colour by black
    Colour readable(Colour text, Colour background) const;

    SystemColours system;

private:
    bool isDark() const;
};
