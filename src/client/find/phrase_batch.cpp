/*
 * Treats the pane's selection as the current match, edits the phrase there and, for a whole
 * document, searches on and repeats. Each edit selects the match again before the search
 * continues.
 */
#include "client/find/phrase_batch.h"

#include "client/edit/desk_edit.h"

#include <set>

std::optional<int> PhraseBatch::codeAtMatch() const
{
    const model::TextPosition start = pane.GetSelection().first;
    const auto phrases = pane.model().GetPhrasesAt(start.line, start.unit, start.side);
    return phrases.empty() ? std::nullopt : std::optional(phrases.back().code);
}

bool PhraseBatch::editMatch(Edit edit)
{
    const model::Selection match = pane.GetSelection();
    const std::optional<int> present = codeAtMatch();
    int result = -1;
    // With code 5 wanted, no phrase or a 5 at the match leads to AddPhrase(), but a 7 is changed
    // into a 5.
    if (edit && (!present || present == edit)) {
        result = pane.AddPhrase(*edit); // at the selection
    } else {
        pane.ClearHighlights(false);
        pane.MoveCaret(match.first);
        result = edit ? pane.ChangePhrase(*edit) : pane.RemovePhrase();
    }
    pane.SetSelection(match.first, match.last, CeditNEditBase::CaretTo::End);
    // A negative result is a failure and adds 0.
    changed += result >= 0;
    return result >= 0;
}

int PhraseBatch::editAll(Edit edit, unsigned findOptions)
{
    const model::Selection start = pane.GetSelection();
    const int before = changed;
    std::set<std::pair<int, int>> seen; // sentence and place of each match
    do {
        const model::TextPosition match = pane.GetSelection().first;
        // A search that wraps around comes back to matches already handled; the first known place
        // ends the loop.
        if (!seen.emplace(match.line.n, match.unit).second)
            break;
        editMatch(edit);
    } while (pane.Find({.options = findOptions, .showsMessages = false}) > 0);
    pane.SetSelection(start.first, start.last, CeditNEditBase::CaretTo::End);
    return changed - before;
}
