/*
 * Works out places and tab widths from plain values and changes nothing itself; the caller moves
 * the sheets.
 */
#include "client/exp/sheet_list.h"

#include <algorithm>

namespace {

constexpr int WidestTab = 140; // about 16 letters and the border
constexpr int AreaBorder = 5;

bool lastIsFixed(std::span<const SheetKind> sheets, bool webPageStaysLast)
{
    return webPageStaysLast && !sheets.empty() && sheets.back() == SheetKind::WebPage;
}

} // namespace

int placeOfNewSheet(std::span<const SheetKind> sheets, SheetKind kind, bool webPageStaysLast)
{
    // Searched from the right: a new English sheet among English, Japanese, WebPage gets place 1.
    // A kind not yet there goes to the end, but before a fixed web page.
    for (std::size_t place = sheets.size(); place > 0; --place) {
        if (sheets[place - 1] == kind)
            return int(place);
    }
    return int(sheets.size()) - (lastIsFixed(sheets, webPageStaysLast) ? 1 : 0);
}

std::optional<int> placeOfMovedSheet(std::span<const SheetKind> sheets, int from, int to,
                                     bool webPageStaysLast)
{
    const int movable = int(sheets.size()) - (lastIsFixed(sheets, webPageStaysLast) ? 1 : 0);
    if (from < 0 || from >= movable || to < 0)
        return std::nullopt;
    // A target behind the last movable place is pulled back to it.
    const int place = std::min(to, movable - 1);
    return place == from ? std::nullopt : std::optional(place);
}

int tabWidth(int areaWidth, int tabCount)
{
    // Six tabs in 595 get 600 / 6 = 100 each; two would get 300 and are held at 140.
    return tabCount < 1 ? WidestTab : std::clamp((areaWidth + AreaBorder) / tabCount, 1, WidestTab);
}
