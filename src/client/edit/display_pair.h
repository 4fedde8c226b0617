// A document as one pane shows it: which rows of which sentences are in the window, where every character
// stands, the caret, the selection and the highlighted words. It knows no window and changes no text; the
// pane calls it for every paint, scroll, key and mouse operation. Only the sentences in the window are
// wrapped.
//
// Positions are visible units in numbered sentences, and lie between two characters. Rows count from 0: in a
// sentence from its first row, in the window from the top. The last row of every sentence has no text; it
// separates the sentence from the next. While an input method is composing, its text is part of the caret's
// sentence here, though not in the model.
#pragma once

#include "client/data/model/text_model.h"
#include "client/edit/pane_layout.h"
#include "client/edit/pane_selection.h"
#include "client/edit/wrap.h"

#include <array>
#include <optional>
#include <vector>

class CeditNDispPair
{
public:
    using Side = model::Side;
    using TextPosition = model::TextPosition;

    CeditNDispPair(const CdataNBase& model, const TextMeasurer& measurer);

    // Layout
    void Relayout(int width, int height); // also after a change of fonts
    void SetSwitches(const EditorDisplayRecord& switches);
    const EditorDisplayRecord& GetSwitches() const { return switches; }
    const PaneLayout& layout() const { return columns; }
    // The number column widens with the sentence count, and never shrinks by itself. True when it widened.
    bool GrowDigits();
    void ResetDigits();
    int digits() const { return digitCount; }

    // Rows
    struct Row
    {
        struct Part
        {
            int start = 0, end = 0; // bytes
            bool exists = false;    // the text has such a row; it may be empty
            bool isLast = false;
            bool operator==(const Part&) const = default;
        };
        int sentence = 0; // 0: behind the last one
        int row = 0;
        std::array<Part, 2> parts;

        const Part& part(Side side) const { return parts[side == Side::Target]; }
        bool isSeparator() const { return sentence && !parts[0].exists && !parts[1].exists; }
        bool operator==(const Row&) const = default;
    };
    // Those in the window; the last ones are cut off at the bottom, or outside.
    const std::vector<Row>& rows() const;
    void InvalidateRows();                   // the text has changed
    int GetSentenceRows(int sentence) const; // with the separator
    int GetTopSentence() const { return top.sentence; }
    int GetTopRow() const { return top.row; } // of that sentence
    int GetSentenceCount() const { return model.GetSentCount(); }

    // Scrolling; true when the window shows something else now.
    bool SetTopRow(int sentence, int row);
    bool SetBottomRow(int sentence, int row);
    bool ScrollRows(int count); // upwards when negative
    bool ScrollPage(int direction);
    bool ScrollToSentence(int sentence) { return SetTopRow(sentence, 0); }
    // Only when the position is not visible; `toTop` then puts it in the first row.
    bool ScrollToPos(const TextPosition& position, bool toTop = false);

    // Points
    struct Hit
    {
        PaneRegion region = PaneRegion::Outside;
        TextPosition position;        // left of the texts: the row's start
        std::optional<int> character; // the unit of the one under the point
    };
    // None where there is no sentence: above and below the window the first and last row count.
    std::optional<Hit> HitTest(double x, double y) const;
    struct Point
    {
        double x = 0;
        int y = 0;
        int row = 0; // in the window
    };
    std::optional<Point> PosToPoint(const TextPosition& position) const; // none: not visible

    // Caret motion: where the caret would come to, none at the ends of the document.
    enum class Motion {
        Left,
        Right,
        WordLeft,
        WordRight,
        Up,
        Down,
        Home,
        End,
        DocumentStart,
        DocumentEnd,
        OtherSide
    };
    std::optional<TextPosition> MoveFrom(const TextPosition& position, Motion motion);
    // Scrolls a page and stays in the same row of the window.
    TextPosition PageFrom(const TextPosition& position, int direction);
    TextPosition endOf(int sentence, Side side) const;
    // On a character's start in an existing sentence.
    TextPosition clamped(TextPosition position) const;

    // Text as it is shown and measured.
    MeasuredText text(int sentence, Side side) const;
    bool isJapanese(Side side) const { return model.isEnglishSource() == (side == Side::Target); }

    struct Composition
    {
        TextPosition at;
        std::string text; // code page 932
        int caret = 0;    // in the text, in bytes
        // The clause that is being converted, in bytes; none while they are equal.
        int clauseStart = 0, clauseEnd = 0;
    };
    void SetComposition(std::optional<Composition> composition);
    const std::optional<Composition>& composition() const { return composing; }
    TextPosition caretOnScreen() const; // behind what is being composed

    // State, without rules of its own.
    TextPosition caret{model::atSentence(1)}, anchor{model::atSentence(1)};
    PaneSelection selection;
    WordHighlight correspondence, hover;
    int markedSentence = 0; // whose mark is shown pressed: a command works on it, or the mouse is on it
    int translatingSentence = 0;
    std::vector<TermMark> termMarks;

    enum class CharacterState { Normal, Selected, Inverse, Hover };
    CharacterState GetCharState(int sentence, Side side, int unit) const;

private:
    struct TopRow
    {
        int sentence = 1, row = 0;
        bool operator==(const TopRow&) const = default;
    };
    void wrap(int sentence) const;
    void fillRows() const;
    int rowOf(const TextPosition& position) const; // in its sentence
    int visibleRows() const { return std::max(1, columns.rowCount()); }
    bool moveTop(TopRow row);
    TextPosition positionInRow(const Row& row, Side side, double x,
                               std::optional<int>* character = nullptr) const;
    TextPosition caretInRow(const Row& row, Side side, double x) const;
    std::optional<TextPosition> moveByRow(const TextPosition& position, int direction);
    std::optional<TextPosition> moveByCharacter(const TextPosition& position, int direction) const;
    std::optional<TextPosition> moveByWord(const TextPosition& position, int direction) const;

    const CdataNBase& model;
    const TextMeasurer& measurer;
    EditorDisplayRecord switches;
    PaneLayout columns;
    int digitCount = 2;

    TopRow top;
    mutable std::vector<Row> table;
    mutable bool rowsAreValid = false;
    mutable std::array<CeditNWrap, 2> wraps; // of the sentence that was wrapped last

    std::optional<Composition> composing;
    mutable model::SideText composed; // the caret's text with it
};
