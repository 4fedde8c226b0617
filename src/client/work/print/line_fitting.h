// How much of a text fits into a printed line, measured in the fonts in which it is printed.
#pragma once

#include "client/edit/text_measurer.h"

#include <cstddef>
#include <string_view>

// The text of one language. Japanese is printed wholly in the Japanese font, so that its letters and digits
// go with it; of other texts only the double-byte characters are.
struct PrintedLanguage
{
    const TextMeasurer& measurer;
    bool isJapanese = false;

    PaneFont fontAt(std::string_view text, std::size_t place) const;
    double widthAt(std::string_view text, std::size_t place) const; // of the character there
};

// The line's text reaches to `end`; what follows begins at `next`, behind a line break or the blank that
// would have come first.
struct FittedLine
{
    std::size_t end = 0, next = 0;
};

// A word that is too long for the rest of the line goes to the next one, unless it is longer than a whole
// line. At least one character fits.
FittedLine fitLine(std::string_view text, std::size_t start, double width, const PrintedLanguage& language);
