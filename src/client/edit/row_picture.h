// What a row of the window looks like: its texts with their final colours, its sentence number, and its
// marks. The window only has to draw it.
#pragma once

#include "client/edit/display_pair.h"
#include "client/edit/pane_colours.h"

#include <array>
#include <optional>
#include <string>
#include <vector>

// Characters that are drawn alike.
struct TextRun
{
    std::string text; // as shown, in code page 932
    PaneFont font = PaneFont::Japanese;
    double width = 0;
    Colour colour = 0, background = 0;
    bool bold = false;
    bool greenBar = false, redBar = false; // terms
    bool composed = false;                 // not entered yet
    bool looksLike(const TextRun& other) const;
};

// What stands in the mark column.
struct SentenceMark
{
    enum class Shape { None, Lock, UserLock, Title, Square, Arc, Triangle, DoubleTriangle, Digit };
    Shape shape = Shape::None;
    int digit = 0;
    bool operator==(const SentenceMark&) const = default;
};
SentenceMark markOf(std::uint16_t sentenceFlags, int status, bool englishSource);

struct RowPicture
{
    int sentence = 0;
    Colour paper = 0; // behind the texts and the number

    struct Column
    {
        std::vector<TextRun> runs;
        Colour rest = 0; // behind the last run
    };
    std::array<Column, 2> columns;

    struct Number
    {
        std::string text; // may be empty: only the background counts
        Colour colour = 0, background = 0;
    };
    Number number;

    bool hasNumbers = false;

    Colour markPaper = 0;
    SentenceMark mark;
    std::optional<Colour> pressedMark; // the background of a mark that is shown pressed
    std::optional<Colour> bookmark;    // the category's
    bool bookmarkAmongMarks = false;   // there is no bookmark column
    bool ruledLine = false;
};

RowPicture pictureOf(const CeditNDispPair& display, const CdataNBase& model, const PaneColours& colours,
                     const CeditNDispPair::Row& row);
