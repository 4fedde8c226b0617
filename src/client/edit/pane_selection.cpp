/*
 * Builds selections whose first end never lies after the last, and answers what they cover. The
 * range tests rely on that order, so ends should come from the two factories. These also settle
 * the kind, on which the cover tests and the flags depend. Looking up a highlighted word is
 * separate and uses only the highlight's own sentence and words.
 */
#include "client/edit/pane_selection.h"

#include <algorithm>
#include <tuple>

using namespace model;

namespace {

auto order(const TextPosition& position)
{
    // The side outranks the unit: within a sentence, places on different sides are ordered by
    // side, whatever their units.
    return std::tuple(position.line.n, int(position.side), position.unit);
}

} // namespace

PaneSelection PaneSelection::between(const TextPosition& anchor, const TextPosition& caret)
{
    PaneSelection selection;
    if (anchor == caret)
        return selection;
    std::tie(selection.first, selection.last) = std::minmax(
        anchor, caret, [](const TextPosition& a, const TextPosition& b) { return order(a) < order(b); });
    const bool isText = anchor.line == caret.line && anchor.side == caret.side;
    selection.kind = isText ? Kind::Text : Kind::Sentences;
    return selection;
}

PaneSelection PaneSelection::block(int firstSentence, int lastSentence)
{
    PaneSelection selection;
    selection.kind = Kind::Block;
    selection.first.line = atSentence(std::min(firstSentence, lastSentence));
    selection.last.line = atSentence(std::max(firstSentence, lastSentence));
    return selection;
}

bool PaneSelection::coversSide(int sentence, Side side) const
{
    // Ends on different sides cover both sides of every sentence in the range. From the source of
    // sentence 2 to the source of 4, only the sources of 2, 3 and 4 are covered.
    return kind == Kind::Sentences && holds(sentence) && (first.side != last.side || side == first.side);
}

bool PaneSelection::coversUnit(int sentence, Side side, int unit) const
{
    return kind == Kind::Text && holds(sentence) && side == first.side && first.unit <= unit &&
           unit < last.unit;
}

unsigned PaneSelection::flags() const
{
    const auto sides = [&]() -> unsigned {
        if (first.side != last.side)
            return SelectionFlag::Source | SelectionFlag::Target;
        return first.side == Side::Source ? SelectionFlag::Source : SelectionFlag::Target;
    };
    switch (kind) {
    case Kind::Text:
        return sides();
    case Kind::Sentences:
        return SelectionFlag::SentenceBlock | sides();
    case Kind::Block:
        return SelectionFlag::ReadOnly;
    default:
        return 0;
    }
}

std::optional<EquivRecord::Word> WordHighlight::at(int sentence, Side side, int unit) const
{
    if (sentence != this->sentence)
        return std::nullopt;
    for (const EquivRecord::Word& word : of(side))
        if (word.start <= unit && unit < word.start + word.length)
            return word;
    return std::nullopt;
}
