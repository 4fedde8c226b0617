// Find, replace, and the search for words that the engine does not know.
#include "client/edit/desk_edit.h"
#include "outside/kelpra/message_ids.h"

#include "outside/kelpra/kelpra.h"
#include "outside/morvane/morvane.h"

#include <algorithm>
#include <tuple>

using namespace model;

namespace {

constexpr std::size_t MaxText = 4096;

// Orders positions by sentence and then by unit, so (3, 10) comes before (4, 0). The side is left
// out: compare only positions on the same side.
auto place(const TextPosition& position)
{
    return std::tuple(position.line.n, position.unit);
}

void say(MessageId message, std::initializer_list<MessageArgument> arguments = {})
{
    CmsgApi::instance().Display(nullptr, MessageKind::StatusLine, message, arguments);
}

// A regular expression counts as a forward search even when the Forward option is not set.
bool isForward(unsigned options)
{
    return options & (FindOptions::Forward | FindOptions::RegularExpression);
}

} // namespace

std::vector<std::string> CqvDeskEdit::textsOf(const FindRequest& request) const
{
    return request.text ? std::vector{*request.text} : findHistory;
}

// Each text is searched from the same place. FindText moves match.position to the hit and returns
// its length, where 0 or less means no match.
std::optional<CqvDeskEdit::Match> CqvDeskEdit::nearestMatch(const std::vector<std::string>& texts,
                                                            TextPosition from, unsigned options) const
{
    std::optional<Match> nearest;
    for (const std::string& text : texts) {
        Match match{from, 0};
        match.length = model().FindText(match.position, text, options);
        if (match.length <= 0)
            continue;
        // With hits at units 10 and 4 of one sentence, a forward search keeps 4 and a backward
        // search 10. At equal places the later text in the list wins.
        const bool isNearer =
            !nearest || (isForward(options) ? place(match.position) <= place(nearest->position)
                                            : place(match.position) >= place(nearest->position));
        if (isNearer)
            nearest = match;
    }
    return nearest;
}

int CqvDeskEdit::Find(const FindRequest& request)
{
    const unsigned options = request.options.value_or(findOptions);
    const std::vector<std::string> texts = textsOf(request);
    if (texts.empty())
        return -1;
    // Replacing works on the current selection and searches for nothing, so it leaves before the
    // patterns are checked.
    if (options & FindOptions::Replace)
        return replaceSelection(request.replacement);

    if (!std::ranges::all_of(
            texts, [&](const std::string& text) { return CdataNBase::CheckPattern(text, options); }))
        return 0;
    const bool forward = isForward(options);
    TextPosition from = GetCaretPos();
    // Not the match that is selected now.
    if (shown->selection.kind == PaneSelection::Kind::Text)
        from = forward ? shown->selection.last : shown->selection.first;

    std::optional<Match> match = nearestMatch(texts, from, options);
    if (!match) {
        if (request.showsMessages)
            say(forward ? MessageId::FindReachedEnd : MessageId::FindReachedStart);
        // The second search starts at the very edge of the document and has no stop at the old
        // place, so it can come back to the match that was selected before.
        if (options & FindOptions::WrapAround)
            match = nearestMatch(texts,
                                 forward ? TextPosition{atSentence(1), 0, from.side}
                                         : shown->endOf(GetNumberedCount(), from.side),
                                 options);
    }
    if (!match) {
        if (request.showsMessages)
            CmsgApi::instance().Display(nullptr, MessageKind::StatusLine | MessageKind::Beep,
                                        u"見つかりませんでした。");
        return 0;
    }
    TextPosition end = match->position;
    end.unit += match->length;
    SetSelection(match->position, end, forward ? CaretTo::End : CaretTo::Start);
    if (request.showsMessages)
        say(MessageId::FoundInSentence, {match->position.line.n});
    return 1;
}

int CqvDeskEdit::replaceSelection(const std::string& replacement)
{
    constexpr int Replaced = 2;
    // A copy, so that first and last stay as they are while the model changes the text. With units
    // 5 to 8 selected, 3 units are replaced.
    const PaneSelection selection = shown->selection;
    if (selection.kind != PaneSelection::Kind::Text)
        return -1;
    const TextPosition& first = selection.first;
    if (model().InsertText(first.line, first.unit, first.side, selection.last.unit - first.unit, replacement,
                           Action::New) < 0)
        return -1;
    ClearHighlights(true);
    return Replaced;
}

std::optional<std::string> CqvDeskEdit::SelectionMatches(unsigned options,
                                                         const std::vector<std::string>& texts) const
{
    if (shown->selection.kind != PaneSelection::Kind::Text)
        return std::nullopt;
    // What stands around the selection counts too: a pattern may ask for it.
    const TextPosition &first = shown->selection.first, &last = shown->selection.last;
    const auto matches = [&](const std::string& text) {
        return model().MatchesAt(first, last.unit - first.unit, text, options);
    };
    const auto found = std::ranges::find_if(texts, matches);
    return found == texts.end() ? std::nullopt : std::optional(*found);
}

// Replaces only when the selection is already a match; otherwise the call just selects the next
// one. Starting without a selection, the first call selects a match, and the second replaces it
// and selects the one after it. A failed replacement stops before the search.
int CqvDeskEdit::ReplaceOne(const FindRequest& request)
{
    const unsigned options = request.options.value_or(findOptions);
    const std::vector<std::string> texts = textsOf(request);
    if (texts.empty())
        return -1;
    FindRequest step = request;
    if (SelectionMatches(options, texts)) {
        step.options = options | FindOptions::Replace;
        if (Find(step) < 0)
            return -1;
    }
    step.options = options & ~FindOptions::Replace;
    return Find(step);
}

// Works in two passes: the matches are collected while the text is unchanged, then replaced from
// the last to the first. The replacement text is therefore never searched itself.
int CqvDeskEdit::ReplaceAll(unsigned options, std::string_view replacement)
{
    if (findHistory.empty())
        return -1;
    // By bytes of whole lines: replacing the later matches of a line leaves the earlier ones in their place.
    struct Place
    {
        LineAddress line;
        int first, length;
    };
    const WaitCursor wait(this);
    const TextPosition caret = GetCaretPos();
    const Side side = caret.side;
    const unsigned forward = (options | FindOptions::Forward) & ~FindOptions::Replace;
    std::vector<Place> places;
    // Holds the coming match of each text. Unit -1 lies before the first start, so the first round
    // searches for every text. Later only matches that `from` has passed are looked up again, and
    // a text without a further match stays empty and costs no more searches.
    std::vector<std::optional<Match>> next(findHistory.size(), Match{{atSentence(1), -1, side}, 0});
    for (TextPosition from{atSentence(1), 0, side};;) {
        const std::optional<Match>* nearest = nullptr;
        for (std::size_t i = 0; i < next.size(); ++i) {
            if (next[i] && place(next[i]->position) < place(from))
                next[i] = nearestMatch({findHistory[i]}, from, forward);
            if (next[i] && (!nearest || place(next[i]->position) <= place((*nearest)->position)))
                nearest = &next[i];
        }
        if (!nearest)
            break;
        // With the texts "ab" and "b" in "ab b", the hit of "ab" at 0 moves `from` to 2. The "b"
        // at 1 is then passed and looked up again at 3, so collected matches do not overlap. A
        // match is longer than 0, so the loop gets on.
        const auto& [at, length] = **nearest;
        const int first = model().UnitToCharPos(at.line, side, at.unit);
        const int end = model().UnitToCharPos(at.line, side, at.unit + length, SideView::Snap::Before);
        places.push_back({atLine(model().GetLineFromSentNo(at.line.n)), first, end - first});
        from = {at.line, at.unit + length, side};
    }

    // No return may come between here and ResumeNotify, or the pane would stay locked and silent.
    // OnCaretMoved then reports the caret once for all the replacements.
    SuspendNotify();
    LockRedraw();
    ClearHighlights(false);
    int count = 0;
    for (auto place = places.rbegin(); place != places.rend(); ++place)
        count +=
            model().InsertText(place->line, place->first, side, place->length, replacement, Action::New) >= 0;
    // The places are in rising order, so the first and the last tell whether more than one line
    // was touched.
    if (!places.empty() && places.front().line != places.back().line)
        model().ClearUndo(); // it would take back only the replacements of one sentence
    MoveCaret(caret);
    UnlockRedraw();
    ResumeNotify();
    OnCaretMoved();
    return count;
}

std::string CqvDeskEdit::GetFindText()
{
    if (SpansSentences())
        ClearHighlights(true);
    const unsigned flags = GetSelectionFlags();
    return !flags || flags == SelectionFlag::ReadOnly ? std::string() : GetSelectedText();
}

void CqvDeskEdit::OpenReplaceDialog()
{
    owner().openReplaceDialog(*this, GetFindText());
}

void CqvDeskEdit::GotoJumpSentence()
{
    const int count = GetNumberedCount();
    // 0 goes to the first sentence and a number past the end to the last: in 120 sentences, 500
    // becomes 120.
    const int sentence = jumpSentence < 0 ? count : std::clamp(jumpSentence, 1, count);
    ClearHighlights(true);
    ScrollToSentence(sentence);
    if (jumpSentence > 0)
        MoveCaret({atSentence(sentence), 0, GetCaretPos().side});
}

// Unknown words

int CqvDeskEdit::FindUnknownWord(UnknownWordPosition& position, std::string& word, SearchUntil until)
{
    CMorvaneBase* engine = owner().engine();
    if (!engine)
        return -1;
    const WaitCursor wait(this);
    for (; position.sentence <= GetNumberedCount(); ++position.sentence, position.unit = 0) {
        const std::string whole = model().GetDisplayText(atSentence(position.sentence), Side::Source);
        // Only the first MaxText bytes of a sentence are given to the engine; an unknown word
        // behind them is not found.
        const std::string text(platform::cutText(whole, MaxText));
        const auto size = int(text.size());
        if (position.unit < size) {
            CMorvaneParam request;
            request.SetFindUnknownWord(text, position.unit, size);
            if (!engine->Request(EngineRequest::FindUnknownWord, &request)) {
                ClearHighlights(true);
                ClearMarkedSentence();
                CmsgApi::instance().Display(paneWindow.messageOwner(), MessageKind::Box | MessageKind::Error,
                                            MessageId::UnknownWordSearchFailed, {engine->GetResultCode()});
                return -1;
            }
            if (engine->GetResultCode() > 0) {
                const int start = std::clamp(request.GetFindUnknownWordStartPos(), 0, size);
                // The engine's numbers are kept within the text, or substr could throw: with size
                // 10, start 8 and length 5 the end becomes 10.
                const int end = std::clamp(start + request.GetFindUnknownWordLength(), start, size);
                const LineAddress line = atSentence(position.sentence);
                if (until == SearchUntil::DocumentEnd)
                    SetSelection({line, start, Side::Source}, {line, end, Side::Source}, CaretTo::End);
                word = request.GetDictionaryText(); // as a dictionary would have it
                if (word.empty())
                    word = text.substr(std::size_t(start), std::size_t(end - start));
                // Moves on by at least one unit, so that a hit of length 0 is not found again for
                // ever.
                position.unit = std::max(end, position.unit + 1);
                return 1;
            }
        }
        if (until == SearchUntil::SentenceEnd) {
            position = {position.sentence + 1, 0};
            break;
        }
    }
    return 0;
}

void CqvDeskEdit::StartUnknownWordSearch()
{
    ClearMarkedSentence();
    if (SpansSentences())
        return;
    const TextPosition caret = GetCaretPos();
    UnknownWordPosition position{caret.line.n, caret.unit};
    // A selection in the source starts the search at its first unit, a caret there at the edge of
    // its word, so that this word is checked too. A caret in the translation gives no place in the
    // source, so the sentence is searched from its start.
    const PaneSelection& selection = shown->selection;
    if (selection.kind == PaneSelection::Kind::Text && selection.first.side == Side::Source)
        position.unit = selection.first.unit;
    else if (caret.side == Side::Source)
        position.unit =
            model().FindWordEdge(caret.line, Side::Source, caret.unit, CdataNBase::Direction::Backward);
    else
        position.unit = 0;

    PaneOwner::UnknownWord found;
    const int result = FindUnknownWord(position, found.word);
    if (result == 0)
        EndUnknownWordSearch();
    if (result <= 0)
        return;
    // The position already lies behind the found word, so the dialog gets the place where the
    // search goes on.
    found.sentence = position.sentence;
    found.unit = position.unit;
    owner().openUnknownWordDialog(*this, found);
}

void CqvDeskEdit::EndUnknownWordSearch()
{
    ScrollToSentence(-1);
    MoveCaret(shown->endOf(GetNumberedCount(), Side::Source));
    ClearHighlights(true);
    say(MessageId::UnknownWordsDone);
}
