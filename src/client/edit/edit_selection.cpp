// Selection and highlights of a pane.
#include "client/edit/edit_document.h"

#include <algorithm>

using namespace model;

// Looks in three places: the pane's own selection, then the first highlighted range on the caret's
// side, then an empty range at the caret with flags 0. Flags alone therefore tell whether there is
// anything to act on. A highlighted word with start 4 and length 6 comes back as units 4 to 10,
// flagged Highlight.
Selection CeditNEditBase::GetSelection() const
{
    const PaneSelection& selection = shown->selection;
    if (!selection.isEmpty())
        return {selection.flags(), selection.first, selection.last};
    const TextPosition caret = GetCaretPos();
    const auto words = shown->correspondence.of(caret.side);
    if (words.empty())
        return {0, caret, caret};
    TextPosition first{atSentence(shown->correspondence.sentence), words.front().start, caret.side};
    TextPosition last = first;
    last.unit += words.front().length;
    return {SelectionFlag::Highlight, first, last};
}

// A selection and the found words exclude each other, so setting one drops the other, in this pane
// alone. An equal selection returns early only when there are no found words; otherwise they would
// stay on the screen.
void CeditNEditBase::select(const PaneSelection& selection)
{
    if (selection == shown->selection && !shown->correspondence.sentence)
        return;
    shown->selection = selection;
    shown->correspondence = {};
    paneWindow.repaintAll();
}

void CeditNEditBase::SetSelection(const TextPosition& first, const TextPosition& last, CaretTo caret)
{
    const TextPosition from = shown->clamped(first), to = shown->clamped(last);
    if (caret != CaretTo::Stay) {
        MoveCaret(caret == CaretTo::Start ? from : to);
        // MoveCaret has just taken the anchor along to the caret's end. Putting it at the opposite
        // end afterwards lets a later ExtendSelection grow or shrink the range from there.
        shown->anchor = caret == CaretTo::Start ? to : from;
        ScrollToCaret();
    }
    select(PaneSelection::between(from, to));
}

void CeditNEditBase::ExtendSelection()
{
    // The anchor is stored as it was set, so it is clamped again on use; the range then fits the
    // text as it is now.
    select(PaneSelection::between(shown->clamped(shown->anchor), GetCaretPos()));
}

void CeditNEditBase::SelectAll(std::optional<Side> side)
{
    // Without a side the range runs from the source of sentence 1 to the target of the last
    // sentence; with one, both ends lie on that side. The caret stays where it is.
    SetSelection({atSentence(1), 0, side.value_or(Side::Source)},
                 shown->endOf(GetNumberedCount(), side.value_or(Side::Target)));
}

// Without a repaint the found words are kept as well, and the caller has to see to the drawing.
// GetSelection still reports the block, because it looks at the selection first.
void CeditNEditBase::SelectSentences(int first, int last, bool repaint)
{
    if (repaint)
        select(PaneSelection::block(first, last));
    else
        shown->selection = PaneSelection::block(first, last);
}

CeditNEditBase::SentenceRange CeditNEditBase::GetSelectedSentences() const
{
    // Read directly and not through GetSelection(), which would give the sentence of a highlighted
    // word instead of the caret's.
    const PaneSelection& selection = shown->selection;
    if (selection.isEmpty())
        return {GetCaretSentence(), GetCaretSentence()};
    return {selection.first.line.n, selection.last.line.n};
}

// The first case that fits sets the line and the range. If none does, as with a block of sentences
// or a selection on the other side, both ends stay 0 and the result is empty.
std::string CeditNEditBase::GetSelectedText(Side side) const
{
    constexpr std::size_t MaxText = 4096;
    const TextPosition caret = GetCaretPos();
    if (side == Side::Shown)
        side = caret.side;
    LineAddress line = caret.line;
    int first = 0, end = 0;
    const PaneSelection& selection = shown->selection;
    if (const auto words = shown->correspondence.of(side); selection.isEmpty() && !words.empty()) {
        line = atSentence(shown->correspondence.sentence);
        first = words.front().start;
        end = first + words.front().length;
    } else if (selection.kind == PaneSelection::Kind::Text && selection.first.side == side) {
        line = selection.first.line;
        first = selection.first.unit;
        end = selection.last.unit;
    } else if (selection.isEmpty() && side == caret.side) {
        first = model().FindWordEdge(line, side, caret.unit, CdataNBase::Direction::Backward);
        end = model().FindWordEdge(line, side, caret.unit, CdataNBase::Direction::Forward);
    }
    const std::string text = model().GetDisplayText(line, side);
    const auto size = int(text.size());
    // The end is clamped against the already clamped start, so the length below cannot be
    // negative. With 10 bytes of text, a range of 8 to 14 becomes 8 to 10.
    first = std::clamp(first, 0, size);
    end = std::clamp(end, first, size);
    return std::string(platform::cutText(
        std::string_view(text).substr(std::size_t(first), std::size_t(end - first)), MaxText));
}

// If neither side has words, nothing changes and an earlier highlight stays. Hover words leave the
// selection and the caret alone, while found words replace the selection in both panes and take
// both carets along.
void CeditNEditBase::HighlightRanges(int sentence, const EquivRecord& words, Side side, HighlightKind kind)
{
    const WordHighlight highlight{sentence, words};
    if (highlight.of(Side::Source).empty() && highlight.of(Side::Target).empty())
        return;
    if (kind == HighlightKind::Hover) {
        forBoth([&](CeditNEditBase& pane) {
            pane.shown->hover = highlight;
            pane.paneWindow.repaintAll();
        });
        return;
    }
    // Settled before the loop, which moves the carets; both panes then go to the same side.
    if (side == Side::Shown)
        side = GetCaretPos().side;
    const auto first = highlight.of(side);
    forBoth([&](CeditNEditBase& pane) {
        pane.shown->selection = {};
        pane.shown->correspondence = highlight;
        // The chosen side may have no words although the other has some. The highlight is still
        // shown then, but the carets stay.
        if (!first.empty())
            pane.MoveCaret({atSentence(sentence), first.front().start, side});
        // The other pane keeps its scroll position unless Ctrl is held down.
        if (&pane == this || paneWindow.pressedModifiers().control)
            pane.ScrollToCaret();
        pane.paneWindow.repaintAll();
    });
}

const WordHighlight& CeditNEditBase::GetHighlight(HighlightKind kind) const
{
    return kind == HighlightKind::Hover ? shown->hover : shown->correspondence;
}

const WordHighlight& CeditNEditBase::shownWords() const
{
    // Sentence 0 stands for no highlight, so hover words go first for as long as there are some.
    return GetHighlight(shown->hover.sentence ? HighlightKind::Hover : HighlightKind::Correspondence);
}

// Changes state only; callers decide on the repaint. The sentence being translated is reset too,
// but the marked sentence has its own calls.
void CeditNEditBase::clearHighlights(bool hoverToo)
{
    shown->selection = {};
    shown->correspondence = {};
    shown->translatingSentence = 0;
    if (hoverToo)
        shown->hover = {};
}

void CeditNEditBase::ClearHighlights(bool repaint)
{
    forBoth([&](CeditNEditBase& pane) {
        pane.clearHighlights(true);
        if (repaint)
            pane.paneWindow.repaintAll();
    });
}

void CeditNEditBase::ClearFindHighlight(bool repaint)
{
    forBoth([&](CeditNEditBase& pane) {
        pane.clearHighlights(false);
        if (repaint)
            pane.paneWindow.repaintAll();
    });
}

void CeditNEditBase::ClearHover()
{
    forBoth([](CeditNEditBase& pane) {
        // A pane without hover words is not repainted, so a call with nothing to clear draws
        // nothing.
        if (pane.shown->hover.sentence)
            pane.paneWindow.repaintAll();
        pane.shown->hover = {};
    });
}

void CeditNEditBase::SetMarkedSentence(int sentence)
{
    // At most one pane carries the mark, so the partner's is removed first. There may be no
    // partner.
    if (CeditNEditBase* other = partner())
        other->mark(0);
    mark(sentence);
}

void CeditNEditBase::ClearMarkedSentence()
{
    forBoth([](CeditNEditBase& pane) { pane.mark(0); });
}

// Sentence 0 removes the mark. Setting the same sentence again costs no repaint.
void CeditNEditBase::mark(int sentence)
{
    if (shown->markedSentence == sentence)
        return;
    shown->markedSentence = sentence;
    paneWindow.repaintAll();
}

// Set in this pane alone, but clearing the highlights resets it in both.
void CeditNEditBase::SetTranslatingSentence(int sentence)
{
    shown->translatingSentence = sentence;
    paneWindow.repaintAll();
}
