// Pieces of the reports on translation settings: tables of a page, and lines of a text. Line ends, blanks and
// the order of attributes are what readers of these reports know.
#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

namespace report {

// Outside text, such as names and paths, so that it cannot be markup.
std::u16string escaped(std::u16string_view text);
std::u16string fromSettings(const std::string& cp932); // the same for a stored text

struct Cell
{
    std::u16string_view attributes;
    std::u16string text;
};
std::u16string row(std::initializer_list<Cell> cells);
std::u16string heading(std::u16string_view attributes, std::u16string_view text);
std::u16string tableTitle(std::u16string_view text);
std::u16string tableStart(std::u16string_view attributes);
inline constexpr std::u16string_view tableEnd = u"</table>\n";

inline std::u16string_view plusMinus(int on)
{
    return on ? u"+" : u"-";
}
inline std::u16string box(int on)
{
    return on ? u"■" : u"□";
}
// "　類似文検索 (+)"
std::u16string switchLine(std::u16string_view label, int on);

} // namespace report
