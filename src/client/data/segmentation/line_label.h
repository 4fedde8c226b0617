// Recognises the label that begins a line: "1. ", "(a)", "・", "①" and the like. It stands apart from the
// sentence.
#pragma once

#include <cstddef>
#include <string_view>

struct LineLabel
{
    enum Kind { None, Ascii, DoubleByte };
    Kind kind = None;
    std::size_t length = 0; // of the label, without white space before it
};

LineLabel recogniseLineLabel(std::string_view line);

// No double-byte character, and at least as many letters as other characters.
bool isMostlyLetters(std::string_view text);
