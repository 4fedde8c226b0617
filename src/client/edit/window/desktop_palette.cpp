/*
 * Picks the colours from a Qt palette, with the grey taken from its disabled group.
 */
#include "client/edit/window/desktop_palette.h"

#include "platform/window/fonts.h"

#include <QPalette>

SystemColours systemColoursOf(const QPalette& palette)
{
    const auto colour = [&](QPalette::ColorRole role) { return platform::fromQColor(palette.color(role)); };
    const QColor grey = palette.color(QPalette::Disabled, QPalette::Text);
    // The values are matched by position, so their order must follow SystemColours; Text serves
    // twice.
    return {colour(QPalette::Base),      colour(QPalette::Text),
            colour(QPalette::Highlight), colour(QPalette::HighlightedText),
            colour(QPalette::Text),      platform::fromQColor(grey),
            colour(QPalette::Mid)};
}
