// Where the keys take the caret.
#include "client/edit/display_pair.h"

#include <algorithm>

using namespace model;

namespace {

constexpr Side other(Side side)
{
    return side == Side::Source ? Side::Target : Side::Source;
}

} // namespace

// Returns the target and leaves the caret itself alone; the caller moves it. Up and Down may
// scroll the window on the way, which is why this is not const.
std::optional<TextPosition> CeditNDispPair::MoveFrom(const TextPosition& position, Motion motion)
{
    const int sentence = position.line.n;
    switch (motion) {
    case Motion::Left:
        return moveByCharacter(position, -1);
    case Motion::Right:
        return moveByCharacter(position, 1);
    case Motion::WordLeft:
        return moveByWord(position, -1);
    case Motion::WordRight:
        return moveByWord(position, 1);
    case Motion::Up:
        return moveByRow(position, -1);
    case Motion::Down:
        return moveByRow(position, 1);
    case Motion::Home:
        return TextPosition{position.line, 0, position.side};
    case Motion::End:
        return endOf(sentence, position.side);
    case Motion::DocumentStart:
        return TextPosition{atSentence(1), 0, position.side};
    case Motion::DocumentEnd:
        return endOf(GetSentenceCount(), position.side);
    case Motion::OtherSide:
        return TextPosition{position.line, 0, other(position.side)};
    }
    return std::nullopt;
}

// Past either end of a text it goes on in the neighbouring sentence on the same side: forwards to
// its start, backwards to its end. There is no target before the first sentence or behind the
// last.
std::optional<TextPosition> CeditNDispPair::moveByCharacter(const TextPosition& position, int direction) const
{
    const int sentence = position.line.n;
    const SideView view = text(sentence, position.side).side;
    const int byte = view.byteOfUnit(position.unit);
    TextPosition target = position;
    if (direction > 0) {
        if (position.unit >= view.unitCount())
            return sentence < GetSentenceCount()
                       ? std::optional(TextPosition{atSentence(sentence + 1), 0, position.side})
                       : std::nullopt;
        // One step passes the whole cell at the caret, which may be longer than one unit.
        target.unit += text(sentence, position.side).cell(byte).length;
    } else {
        if (position.unit <= 0)
            return sentence > 1 ? std::optional(endOf(sentence - 1, position.side)) : std::nullopt;
        // One unit back may land inside a double-byte character; clamped() below then takes it to
        // the start. From unit 4 behind a character at 2 and 3 it goes to 3, then to 2.
        target.unit -= 1;
    }
    return clamped(target);
}

std::optional<TextPosition> CeditNDispPair::moveByWord(const TextPosition& position, int direction) const
{
    const auto way = direction > 0 ? CdataNBase::Direction::Forward : CdataNBase::Direction::Backward;
    TextPosition target = position;
    target.unit = model.FindWordEdge(position.line, position.side, position.unit, way, Counting::Units, true,
                                     direction > 0);
    // At a word's start the way back leads to the word before it.
    if (direction < 0 && target.unit == position.unit && position.unit > 0)
        target.unit = model.FindWordEdge(position.line, position.side, position.unit - 1, way);
    // When no word edge lies further on, a step by character takes over, and that one crosses into
    // the neighbouring sentence.
    return target.unit == position.unit ? moveByCharacter(position, direction) : target;
}

// Looks for the next row with text on this side and puts the caret there at the same x. The
// caret's own row must be in the window first, because the search starts from its index.
std::optional<TextPosition> CeditNDispPair::moveByRow(const TextPosition& position, int direction)
{
    ScrollToPos(position);
    std::optional<Point> from = PosToPoint(position);
    if (!from)
        return std::nullopt;
    // The search may scroll past rows without text before it finds that nothing follows. The old
    // top is put back then, so a failed move leaves the window where it was.
    const TopRow before = top;
    // Rows without text on this side are passed over.
    for (int row = from->row + direction;; row += direction) {
        if (row < 0 || row >= visibleRows()) {
            if (!ScrollRows(direction))
                break;
            // After scrolling by one row the wanted row has the index of the window's edge. With
            // 10 visible rows, going down from row 9 asks for row 10; once scrolled, that row is
            // number 9.
            row -= direction;
        }
        const Row& target = rows()[std::size_t(row)];
        // Such a row lies behind the last sentence, so nothing follows further down.
        if (!target.sentence)
            break;
        if (target.part(position.side).exists)
            return caretInRow(target, position.side, from->x);
    }
    moveTop(before);
    return std::nullopt;
}

TextPosition CeditNDispPair::PageFrom(const TextPosition& position, int direction)
{
    // A caret outside the window is brought to the first row, so that the page is counted from the
    // caret and not from where the user had scrolled.
    ScrollToPos(position, true);
    const std::optional<Point> from = PosToPoint(position);
    const bool moved = ScrollPage(direction);
    // When the window cannot scroll any further, the caret goes to the very end or start of the
    // document instead.
    if (!from || !moved)
        return direction > 0 ? endOf(GetSentenceCount(), position.side)
                             : TextPosition{atSentence(1), 0, position.side};
    // The row of the window where the caret was, or the nearest one with text on its side.
    const std::vector<Row>& shown = rows();
    const auto usable = [&](int row) {
        return row >= 0 && row < visibleRows() && shown[std::size_t(row)].part(position.side).exists;
    };
    // Searches outwards from the old row, the lower neighbour first: from row 5 it tries 5, 6, 4,
    // 7, 3. Separators and rows where this side's text has already ended are not usable.
    for (int distance = 0; distance < visibleRows(); ++distance)
        for (const int row : {from->row + distance, from->row - distance})
            if (usable(row))
                return caretInRow(shown[std::size_t(row)], position.side, from->x);
    return endOf(GetSentenceCount(), position.side);
}
