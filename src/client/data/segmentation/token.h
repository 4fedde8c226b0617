// A piece of text as a sentence scanner sees it, and the scanner's judgement whether a sentence ends there.
#pragma once

#include <cstddef>

struct Token
{
    enum Flag : unsigned {
        // What it is.
        LineBreak = 0x0002,
        Blank = 0x0004,
        Symbol = 0x0008,
        Word = 0x0010,
        Number = 0x0020,
        Markup = 0x0040,
        WideText = 0x0080,
        LineStart = 0x0100,
        Label = LineStart | 0x0200, // a line label: a segment of its own
        // The segment ends: behind this token, but before it when it is a line break, a blank or a word.
        End = 0x0800,
        // Of the segment that ends.
        Heading = 0x0400,
        NotTranslated = 0x8000
    };
    enum class Tag { None, Start, End, Blank }; // Blank: a reference that stands for a space

    std::size_t start = 0, length = 0;
    unsigned flags = 0; // 0 at the end of the text
    Tag tag = Tag::None;
};
