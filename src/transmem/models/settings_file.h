// What the memory module reads from the installation's settings file ("DefaultSettings.ini" beside it,
// section TRANSMEM): how the result grid marks matches, its font, and the names of the system memories. The
// editor reads it once, when the module is initialised. A missing key keeps what was there.
#pragma once

#include "platform/files/path.h"

#include <array>
#include <string>
#include <vector>

namespace mavo {

struct HighlightStyle
{
    int style, colour; // codes of the grid's text cells
};

enum class Highlight {
    Keyword, // and other matches
    Exact,   // and patterns
    AutoPattern,
    PartialExact,
    PartialPattern,
    Similar,
    Found, // by the grid's find command
    Count,
};

struct ResultFont
{
    std::string face = "MS UI Gothic"; // code page 932
    int points = -1;                   // not set
};

// Written while the module is initialised, read by the grid.
std::array<HighlightStyle, static_cast<std::size_t>(Highlight::Count)>& HighlightStyles();
ResultFont& GetResultFont();

platform::Path GetSettingsIniPath();
void ReadSettingsIniStyles();
void ReadSettingsIniFont(); // only while no size is set
// At least `defaultName`.
std::vector<platform::Path> LoadSystemTmMemoryNames(const platform::Path& defaultName);

} // namespace mavo
