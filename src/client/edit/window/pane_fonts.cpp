/*
 * Measures the characters of a pane's two fonts and works out one row height, baseline and digit
 * width that suit both. The constructor and set() both end in use(), which brings the fonts to the
 * same plain style and empties the width tables. width() then fills the tables again, one
 * character at a time as they are asked for.
 */
#include "client/edit/window/pane_fonts.h"

#include "platform/window/fonts.h"
#include "platform/window/stored_text.h"

#include <QFontDatabase>
#include <QFontInfo>
#include <QFontMetricsF>

#include <cmath>

PaneFonts::PaneFonts()
{
    const QFont font = QFontDatabase::systemFont(QFontDatabase::GeneralFont);
    use(font, font, false);
}

void PaneFonts::set(const platform::FontRecord& japanese, const platform::FontRecord& european,
                    bool condenseLines)
{
    platform::FontRecord forJapanese = japanese;
    forJapanese.characterSet = platform::CharacterSet::Japanese;
    use(platform::toQFont(forJapanese), platform::toQFont(european), condenseLines);
}

void PaneFonts::use(QFont japanese, QFont european, bool condenseLines)
{
    fonts[0].font = std::move(japanese);
    fonts[1].font = std::move(european);
    double above = 0, below = 0, digit = 0;
    for (Font& each : fonts) {
        QFont& font = each.font;
        font.setItalic(false);
        font.setUnderline(false);
        font.setWeight(QFont::Normal);
        font.setKerning(false);
        font.setStyleStrategy(QFont::PreferNoShaping);
        // Below 0 means not measured, so refilling the table also drops the widths of the former
        // font.
        each.widths.assign(0x10000, -1);
        const QFontMetricsF metrics(font);
        // Half of the space that the font leaves above its letters can go.
        const double spare =
            condenseLines ? std::max(0.0, metrics.height() - QFontInfo(font).pixelSize()) / 2 : 0;
        // With a height of 20 for a 16 pixel font, spare is 2 and an ascent of 15 counts as 13.
        above = std::max(above, metrics.ascent() - spare);
        below = std::max(below, metrics.descent());
        digit = std::max(digit, metrics.horizontalAdvance(u'8'));
    }
    // Rounded up separately, so that the baseline is a whole pixel: 11.2 and 3.1 give 12 + 4 = 16.
    ascent = int(std::ceil(above));
    height = ascent + int(std::ceil(below));
    digitWidth = int(std::ceil(digit));
}

double PaneFonts::width(PaneFont which, model::DoubleByte character) const
{
    const Font& font = fonts[std::size_t(which)];
    float& width = font.widths[character];
    if (width < 0) {
        std::string text;
        // The high byte goes first: 0x82A0 becomes the bytes 82 A0.
        if (character > 0xFF)
            text += char(character >> 8);
        text += char(character & 0xFF);
        width = float(QFontMetricsF(font.font).horizontalAdvance(platform::toQString(text)));
    }
    return width;
}
