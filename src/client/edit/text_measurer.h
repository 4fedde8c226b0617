// The one way in which text is measured. Wrapping, hit testing, the caret and drawing all add up these
// widths, so a character is drawn exactly where a click finds it. Windows answer with their fonts, tests with
// fixed widths.
#pragma once

#include "client/data/model/sjis.h"

enum class PaneFont { Japanese = 0, European = 1 };

class TextMeasurer
{
public:
    virtual ~TextMeasurer() = default;
    // A byte of code page 932, or a double-byte character with its lead byte high.
    virtual double width(PaneFont font, model::DoubleByte character) const = 0;
    virtual int characterWidth() const = 0; // of a digit, the wider font counts
    virtual int lineHeight() const = 0;
};
