// The two fonts of a pane and the widths of their characters. Kerning and shaping are off, so that a text is
// as wide as its characters together, wherever it is cut into runs.
#pragma once

#include "client/edit/text_measurer.h"
#include "platform/window/font_record.h"

#include <QFont>

#include <array>
#include <vector>

class PaneFonts : public TextMeasurer
{
public:
    PaneFonts(); // the desktop's font
    void set(const platform::FontRecord& japanese, const platform::FontRecord& european, bool condenseLines);

    double width(PaneFont font, model::DoubleByte character) const override;
    int characterWidth() const override { return digitWidth; }
    int lineHeight() const override { return height; }
    // From the top of a row to the line on which both fonts' letters stand.
    int baseline() const { return ascent; }
    const QFont& font(PaneFont which) const { return fonts[std::size_t(which)].font; }

private:
    struct Font
    {
        QFont font;
        mutable std::vector<float> widths; // by character; below 0: not measured yet
    };
    void use(QFont japanese, QFont european, bool condenseLines);

    std::array<Font, 2> fonts;
    int digitWidth = 0, height = 0, ascent = 0;
};
