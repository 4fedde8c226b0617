// The order of a workbook's sheets and the size of their tabs, without windows.
//
// Sheets of one kind stand together. Where the settings want a single web page, its sheet stays at the right
// end: no sheet goes behind it, and it goes nowhere itself.
#pragma once

#include <optional>
#include <span>

enum class SheetKind : int { English = 0, Japanese = 1, WebPage = 2 };

// Behind the last sheet of its kind.
int placeOfNewSheet(std::span<const SheetKind> sheets, SheetKind kind, bool webPageStaysLast);

// The place that a sheet gets when it is moved to another one's; none when it has to stay.
std::optional<int> placeOfMovedSheet(std::span<const SheetKind> sheets, int from, int to,
                                     bool webPageStaysLast);

// All tabs have the same width: they share the area, up to a limit.
int tabWidth(int areaWidth, int tabCount);
