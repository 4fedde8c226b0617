/*
 * Builds the HTML page around a result's markup, and the CSS for its colours and fonts. Text
 * colours are fitted to pageColour(), the same background that resultPage() paints, so the two
 * must stay in step.
 */
#include "client/trm/assist/result_page.h"

#include "platform/text/cp932.h"

namespace assist {

namespace {

std::u16string number(int value)
{
    return platform::fromUtf8(std::to_string(value));
}

} // namespace

Colour pageColour(const DesktopColours& colours)
{
    return colours.paper(rgb(238, 238, 238));
}

std::u16string css(Colour colour)
{
    // Red is in the lowest byte: 0xFF8000 gives rgb(0, 128, 255).
    return u"rgb(" + number(colour & 0xFF) + u", " + number(colour >> 8 & 0xFF) + u", " +
           number(colour >> 16 & 0xFF) + u")";
}

std::u16string css(const DesktopColours& colours, const platform::FontRecord& font, int points, Colour colour)
{
    std::u16string face = platform::fromCp932(font.face);
    // The name stands in a quoted string inside the style element; these characters could end the
    // string or the element early.
    std::erase_if(face,
                  [](char16_t unit) { return unit < u' ' || unit == u'"' || unit == u'\\' || unit == u'<'; });
    return u"font-size: " + number(points) + u"pt; font-family: \"" + face + u"\"; color: " +
           css(colours.readable(colours.ink(colour), pageColour(colours))) + u";";
}

std::u16string resultPage(const DesktopColours& colours, std::u16string_view style, std::u16string_view body)
{
    constexpr Colour white = rgb(255, 255, 255);
    const std::u16string scrollBars = colours.paper(white) == white ? u"light" : u"dark";
    // The caller's rules come last and win over the shared BODY rule where both set a property.
    // The body goes in as it is, so its text must already be escaped.
    return u"<!DOCTYPE html>\n<html><head><meta charset=\"utf-8\"><style>\n"
           u"HTML { color-scheme: " +
           scrollBars + u"; }\nBODY { margin: 0; padding: 0 8px; background: " + css(pageColour(colours)) +
           u"; }\n" + std::u16string(style) + u"</style></head>\n<body>" + std::u16string(body) +
           u"</body></html>\n";
}

} // namespace assist
