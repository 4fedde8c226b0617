/*
 * Reads and exchanges the first sentence of the active pane. A replacement tests for room before
 * it touches the model, flushes the current sentence, changes the text and ends in replaced(),
 * which removes undo steps and highlights and redraws. sideText and GetCurTextAndSel only read.
 */
#include "edition2/vorbe_view.h"

#include "client/cmd/memory_command.h"
#include "client/cmd/word_correspondence.h"
#include "client/frames/child_frame.h"
#include "platform/text/cp932.h"

using namespace model;

namespace {

constexpr LineAddress first = atSentence(1);

} // namespace

void VorbeView::DeleteFirstSentence()
{
    if (frame().isTranslating())
        return;
    CqvDeskEdit& pane = activePane();
    // The pane is not redrawn between the steps; each lock needs its unlock.
    pane.LockRedraw();
    pane.model().FlushCurrent();
    pane.model().DeleteSent(first);
    pane.ClearHighlights(false);
    pane.UnlockRedraw();
}

std::string VorbeView::sideText(LineAddress sentence, Side side) const
{
    constexpr std::size_t longest = 2048;
    const std::string text = activePane().model().GetDisplayText(sentence, side);
    // Text of nothing but spaces and tabs counts as none, so the link does not send it as a
    // translation.
    if (text.find_first_not_of(" \t") == std::string::npos)
        return {};
    // A two-byte character can lie across the limit, so the cut is left to the function for this
    // code page.
    return std::string(platform::cutText(text, longest));
}

bool VorbeView::ReplaceCurrentSideText(std::string_view text, Side side)
{
    if (frame().isTranslating())
        return false;
    CdataNBase& document = activePane().model();
    const int length = document.GetTextLength(first, side);
    // Only the source has this limit. The old length goes along because that text makes way for
    // the new one.
    if (side == Side::Source && !document.hasRoomForSource(text.size(), std::size_t(length)))
        return false;
    document.FlushCurrent();
    document.ClearUndo();
    if (length > 0 && document.DeleteRange({first, 0, side}, {first, length, side}) < 0)
        return false;
    // The sentence stays and only this side's text is exchanged; an empty text just leaves the
    // side empty.
    if (!text.empty() && document.InsertSentences({first, 0, side}, text, PieceOfSentence) < 0)
        return false;
    replaced();
    return true;
}

// The caller sees to it that no translation is running: the link comes here only when the editor
// is not busy.
bool VorbeView::InsertSourceSentence(std::string_view text)
{
    CdataNBase& document = activePane().model();
    if (!document.hasRoomForSource(text.size(), std::size_t(document.GetTextLength(first, Side::Source))))
        return false;
    document.FlushCurrent();
    if (document.InsertSent(first, CdataNBase::NewSentence{.source = text}) < 0)
        return false;
    // The old sentence is still number 1 here, and its deletion lets the new one move up. In this
    // order a failed insertion leaves the old sentence in place.
    document.DeleteSent(first);
    document.SetModified();
    activePane().MoveCaret({first, 0, Side::Source});
    replaced();
    return true;
}

void VorbeView::RegisterInTurn()
{
    registerInTurn(activePane(), commandServices);
}

void VorbeView::replaced()
{
    activePane().model().ClearUndo();
    activePane().ClearHighlights(false);
    activePane().Redraw();
}

VorbeView::TextAndSelection VorbeView::GetCurTextAndSel()
{
    CqvDeskEdit& pane = activePane();
    const Selection selection = pane.GetSelection();
    const TextPosition caret = pane.GetCaretPos();
    const TextPosition start = selection.flags ? selection.first : caret;
    const TextPosition end = selection.flags ? selection.last : caret;
    // The empty result has start 0 and a text of size 0, which is where ConvertTagInEditor stops.
    if (start.line != first || end.line != first || start.side != end.side)
        return {};
    TextAndSelection result{pane.model().GetDisplayText(first, start.side), start.unit, end.unit, start.side};
    if (selection.flags)
        return result;

    WordCorrespondence words({commandServices, *this, pane});
    EquivRecord found;
    constexpr auto hidden = WordCorrespondence::Messages::Hidden;
    // The order counts: the engine's data is set up only for a sentence that the engine
    // translated, and the word is looked up in that data.
    if (words.isTranslatedByEngine(first) && words.SetEquivToEngine(1, hidden) &&
        words.GetEquivAt(caret, found, hidden)) {
        const auto known = caret.side == Side::Source ? found.source() : found.translation();
        if (!known.empty()) {
            // Only the first piece of a word in several pieces is taken: start 6 and length 4
            // select 6 to 10.
            result.start = known.front().start;
            result.end = known.front().start + known.front().length;
        }
    }
    return result;
}
