// The result pages of the work-assist bar as HTML texts.
//
// A page has its own background, so its colours come through DesktopColours like those of the edit panes.
#pragma once

#include "client/edit/desktop_colours.h"
#include "platform/window/font_record.h"

#include <string>

namespace assist {

Colour pageColour(const DesktopColours&);
std::u16string css(Colour colour);
// Size, family and colour; black is the desktop's text colour.
std::u16string css(const DesktopColours&, const platform::FontRecord& font, int points, Colour colour);

// `style`: further rules; `body`: markup.
std::u16string resultPage(const DesktopColours&, std::u16string_view style, std::u16string_view body);

} // namespace assist
