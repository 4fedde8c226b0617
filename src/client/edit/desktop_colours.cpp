/*
 * Fits stored colours to the desktop they are shown on. A desktop counts as dark when its window
 * colour is less luminous than its window text. There paper() mirrors light papers into dark ones,
 * largePaper() then moves the result half way to the window colour, and ink() exchanges black for
 * the window text. readable() works on both kinds of desktop and shifts a text colour until it
 * stands out from its background. Nothing is cached, so a change to `system` counts from the next
 * call.
 */
#include "client/edit/desktop_colours.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace {

constexpr Colour black = 0, white = rgb(255, 255, 255);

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
        sum += weights[i] * (part <= 0.04045 ? part / 12.92 : std::pow((part + 0.055) / 1.055, 2.4));
    }
    return sum;
}

// 1 for two colours that look the same, 21 for black on white.
double contrast(Colour left, Colour right)
{
    // The braces choose the overload that returns values; with two plain arguments minmax would
    // return references to temporaries that are already gone.
    const auto [darker, lighter] = std::minmax({luminance(left), luminance(right)});
    return (lighter + 0.05) / (darker + 0.05);
}

Colour mix(Colour from, Colour to, double share)
{
    const std::array a = channels(from), b = channels(to);
    const auto part = [&](std::size_t i) { return unsigned(std::lround(a[i] + (b[i] - a[i]) * share)); };
    return rgb(part(0), part(1), part(2));
}

// The same hue, as dark as it was light.
Colour inverted(Colour colour)
{
    // Adding one shift to all channels keeps their differences, and thereby the hue. Least becomes
    // 255 - most and most becomes 255 - least, so no channel leaves 0 to 255: (255, 255, 128) has
    // shift -128 and gives (127, 127, 0).
    const std::array parts = channels(colour);
    const auto [least, most] = std::ranges::minmax(parts);
    const auto part = [&, shift = 255 - least - most](std::size_t i) { return unsigned(parts[i] + shift); };
    return rgb(part(0), part(1), part(2));
}

} // namespace

bool DesktopColours::isDark() const
{
    return luminance(system.window) < luminance(system.windowText);
}

Colour DesktopColours::paper(Colour colour) const
{
    constexpr double light = 0.35;
    return isDark() && luminance(colour) > light ? inverted(colour) : colour;
}

Colour DesktopColours::largePaper(Colour colour) const
{
    return paper(colour) == colour ? colour : mix(paper(colour), system.window, 0.5);
}

Colour DesktopColours::ink(Colour colour) const
{
    return colour == black && isDark() ? system.windowText : colour;
}

Colour DesktopColours::readable(Colour text, Colour background) const
{
    // On a light desktop the settings' colours are the user's choice as long as there is anything to see.
    const double wanted = isDark() ? 4.5 : 1.5;
    if (contrast(text, background) >= wanted)
        return text;
    // The two contrasts multiply to 21, so the greater is at least 4.58 and the target itself
    // meets either limit. That is why the loop may stop at nine tenths and return it unchecked.
    const Colour target = contrast(white, background) > contrast(black, background) ? white : black;
    constexpr int steps = 10;
    for (int step = 1; step < steps; ++step)
        if (const Colour mixed = mix(text, target, double(step) / steps);
            contrast(mixed, background) >= wanted)
            return mixed;
    return target;
}
