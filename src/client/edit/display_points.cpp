// From points to positions and back, and how characters are shown.
#include "client/edit/display_pair.h"

#include <algorithm>

using namespace model;

// Adds up the widths of the cells from the left edge of the column until it reaches x. Behind the
// last cell the row's end is the result.
TextPosition CeditNDispPair::positionInRow(const Row& row, Side side, double x,
                                           std::optional<int>* character) const
{
    const MeasuredText shown = text(row.sentence, side);
    const Row::Part& part = row.part(side);
    double left = columns.textX(side);
    for (int byte = part.start; byte < std::min(part.end, shown.size());) {
        const TextCell cell = shown.cell(byte);
        // The caret goes to the nearer side of the character. For a cell 10 wide that begins at
        // 100, x = 104 gives the position before it and x = 105 the one behind it.
        const bool rightHalf = x >= left + cell.width / 2;
        if (x < left + cell.width) {
            // A point left of the text also ends up at the first cell, but it is not on a
            // character, so `character` stays unset.
            if (character && x >= left)
                *character = shown.side.unitOfByte(byte);
            return {atSentence(row.sentence), shown.side.unitOfByte(byte + (rightHalf ? cell.length : 0)),
                    side};
        }
        left += cell.width;
        byte += cell.length;
    }
    return {atSentence(row.sentence), shown.side.unitOfByte(part.end), side};
}

// Keeps vertical moves in the row they aim at. In a row of bytes 0 to 40 that is not the last, a
// point far to the right gives 40, which would be drawn one row lower; one unit back, clamped to a
// character's start, is the last character of this row.
TextPosition CeditNDispPair::caretInRow(const Row& row, Side side, double x) const
{
    TextPosition position = positionInRow(row, side, x);
    const Row::Part& part = row.part(side);
    // The end of a row is the start of the next one, unless the text ends there.
    if (!part.isLast && text(row.sentence, side).side.byteOfUnit(position.unit) >= part.end)
        position = clamped({position.line, position.unit - 1, side});
    return position;
}

std::optional<CeditNDispPair::Hit> CeditNDispPair::HitTest(double x, double y) const
{
    const std::vector<Row>& shown = rows();
    int index = std::clamp(columns.rowAt(y), 0, int(shown.size()) - 1);
    // The space behind the last sentence counts as its last row. No hit remains when not even the
    // first row has a sentence.
    while (index > 0 && !shown[std::size_t(index)].sentence)
        --index;
    Row row = shown[std::size_t(index)];
    if (!row.sentence)
        return std::nullopt;

    Hit hit;
    hit.region = columns.regionAt(x);
    // Everything left of the target column belongs to the source, including what stands before the
    // texts.
    const Side side = x < columns.columnLeft(Side::Target) ? Side::Source : Side::Target;
    // Below a text: its end.
    if (!row.part(side).exists)
        hit.position = endOf(row.sentence, side);
    else
        hit.position = positionInRow(row, side, x, &hit.character);
    return hit;
}

std::optional<CeditNDispPair::Point> CeditNDispPair::PosToPoint(const TextPosition& position) const
{
    const std::vector<Row>& shown = rows();
    const auto first = std::ranges::find(shown, position.line.n, &Row::sentence);
    // Rows behind the last sentence have the number 0, so a search for 0 would find them without
    // the second test.
    if (first == shown.end() || position.line.n < 1)
        return std::nullopt;
    const MeasuredText line = text(position.line.n, position.side);
    const int byte = line.side.byteOfUnit(position.unit);
    for (auto row = first; row != shown.end() && row->sentence == position.line.n; ++row) {
        const Row::Part& part = row->part(position.side);
        // The end of a row belongs to the next row, except at the end of the text. A position in a
        // row above the window matches none and has no point.
        if (!part.exists || byte < part.start || (byte >= part.end && !part.isLast))
            continue;
        const int index = int(row - shown.begin());
        return Point{columns.textX(position.side) + line.width(part.start, byte), columns.rowTop(index),
                     index};
    }
    return std::nullopt;
}

TextPosition CeditNDispPair::endOf(int sentence, Side side) const
{
    return {atSentence(sentence), model.GetTextLength(atSentence(sentence), side), side};
}

TextPosition CeditNDispPair::clamped(TextPosition position) const
{
    // A line number becomes a sentence number first. The unit has to be converted before the line
    // is replaced, because the conversion needs the old address.
    if (position.line.numbering == Numbering::Line) {
        position.unit = model.CharToUnitPos(position.line, position.side, position.unit);
        position.line = atSentence(model.GetSentNo(position.line.n));
    }
    const int sentence = std::clamp(position.line.n, 1, std::max(1, GetSentenceCount()));
    // A unit means nothing in another sentence, so a corrected sentence number leads to the start
    // of the text.
    if (sentence != position.line.n)
        return {atSentence(sentence), 0, position.side};
    // `Shown` must become a real side before the length of that side can limit the unit.
    if (position.side == Side::Shown)
        position.side = model.IsTranslated(position.line) ? Side::Target : Side::Source;
    position.unit = std::clamp(position.unit, 0, endOf(sentence, position.side).unit);
    // Inside a double-byte character the position moves back to its start. This comes last, since
    // limiting the unit must not be followed by a move that undoes it.
    if (model.GetDoubleByteCharAt(position.line, position.unit, position.side))
        --position.unit;
    return position;
}

// The first state that applies wins: hover covers the corresponding words, these cover a block
// that is being translated, and the selection comes last.
CeditNDispPair::CharacterState CeditNDispPair::GetCharState(int sentence, Side side, int unit) const
{
    if (hover.at(sentence, side, unit))
        return CharacterState::Hover;
    if (correspondence.at(sentence, side, unit))
        return CharacterState::Inverse;
    if (sentence == translatingSentence && selection.kind == PaneSelection::Kind::Block)
        return CharacterState::Inverse;
    if (selection.coversUnit(sentence, side, unit) || selection.coversSide(sentence, side))
        return CharacterState::Selected;
    return CharacterState::Normal;
}
