// Words, phrases and bookmarks at the caret.
#include "client/edit/desk_edit.h"
#include "platform/window/command_ids.h"

#include "client/data/model/bookmark_list.h"
#include "outside/kelpra/kelpra.h"
#include "platform/text/word_extent.h"

#include <algorithm>

using namespace model;

void CqvDeskEdit::SelectWordAt(const TextPosition& position)
{
    // The unit serves directly as an index into the display text, so a place outside the line has
    // to be brought back first.
    const TextPosition at = shown->clamped(position);
    const auto [start, end] =
        platform::GetWordExtent(model().GetDisplayText(at.line, at.side), std::size_t(at.unit));
    SetSelection({at.line, int(start), at.side}, {at.line, int(end), at.side}, CaretTo::Start);
}

void CqvDeskEdit::ShowWordUnderMouse(const TextPosition& position)
{
    // activateTab and showPane stay false here, unlike in Execute, so the mouse alone asks for no
    // pane to appear.
    owner().execute(CommandId::ShowCorrespondingWordAt, {.position = position});
}

void CqvDeskEdit::LookUpSelectedWord()
{
    owner().execute(CommandId::LookUpWord);
}

// Phrases

bool CqvDeskEdit::CanSetPhrase() const
{
    return GetCaretPos().side == Side::Source && !SpansSentences() &&
           GetSelectionFlags() != SelectionFlag::ReadOnly;
}

bool CqvDeskEdit::CanChangePhrase() const
{
    // A click on a translated word highlights it.
    const unsigned selected = GetSelectionFlags();
    return (!selected || selected == SelectionFlag::Highlight) && GetPhraseAtCaret().count > 0;
}

CqvDeskEdit::PhraseAtCaret CqvDeskEdit::GetPhraseAtCaret() const
{
    const TextPosition caret = GetCaretPos();
    const auto phrases = model().GetPhrasesAt(caret.line, caret.unit, caret.side);
    return {int(phrases.size()), phrases.empty() ? 0 : phrases.back().code};
}

int CqvDeskEdit::AddPhrase(int attributeCode)
{
    const Selection selection = GetSelection();
    // The line of the selection's start is used for the whole phrase. That holds because
    // selections over several sentences and carets in the translation are refused here.
    if (!CanSetPhrase())
        return -1;
    int first = selection.first.unit, end = selection.last.unit;
    // With Shift the quotes around a word belong to it.
    const bool withQuotes = paneWindow.pressedModifiers().shift;
    const LineAddress line = selection.first.line;
    // For units 3 to 8 the forward search starts at the character that holds unit 7; from 8 it
    // could run on into the next word. std::max keeps the end from falling before the selected
    // one. When first and end are equal, both searches start there.
    if (withQuotes) {
        using enum CdataNBase::Direction;
        // From the last selected character, so that an end on a word edge stays there.
        const int last = end > first ? shown->clamped({line, end - 1, Side::Source}).unit : end;
        first = model().FindWordEdge(line, Side::Source, first, Backward, Counting::Units, false);
        end = std::max(end, model().FindWordEdge(line, Side::Source, last, Forward, Counting::Units, false));
    }
    return model().SetPhrase(line, first, end, attributeCode, withQuotes, Action::New);
}

int CqvDeskEdit::ChangePhrase(int attributeCode)
{
    const TextPosition caret = GetCaretPos();
    return model().ChangePhraseKind(caret.line, caret.unit, caret.side, attributeCode, Action::New);
}

int CqvDeskEdit::RemovePhrase()
{
    const TextPosition caret = GetCaretPos();
    return model().RemovePhraseAt(caret.line, caret.unit, caret.side, Action::New);
}

// Bookmarks

void CqvDeskEdit::AddBookmark(int first, int last, bool on)
{
    // The limit is tested before anything is set, so a range is refused as a whole. Removing
    // bookmarks skips the test.
    if (on && BookmarkList(model()).isOverLimit(first, last)) {
        CmsgApi::instance().Display(
            paneWindow.messageOwner(), MessageKind::Box | MessageKind::Warning,
            u"これ以上ブックマークをつけることはできません。\nブックマークは10000件までです。");
        return;
    }
    if (model().SetBookmarkRange(first, last, on) < 0)
        return;
    RefreshBookmarks();
    SetModified();
}

void CqvDeskEdit::BookmarkSelection(bool on)
{
    const SentenceRange range = GetSelectedSentences();
    AddBookmark(range.first, range.last, on);
}

void CqvDeskEdit::GotoBookmark(bool forward)
{
    // The search starts from the first selected sentence. Nothing is cleared until a bookmark is
    // found, so without one the selection and the caret stay.
    const std::optional<int> found = BookmarkList(model()).next(GetSelectedSentences().first, forward);
    if (!found)
        return;
    ClearHighlights(true);
    ScrollToSentence(*found);
    MoveCaret({atSentence(*found), 0, GetCaretPos().side});
}

void CqvDeskEdit::ToggleBookmarkCategory(int category)
{
    const LineAddress line = GetCaretPos().line;
    if (!model().LineExists(line) || category < 0 || category >= int(MaxBookmarkCategories))
        return;
    // The shift binds tighter than ^, so one bit is flipped: bits 5 (101) with category 1 give 7
    // (111), and a second call gives 5 again. The other categories keep their state. The range
    // check above keeps the shift count valid.
    model().SetBookmarkBits(line, model().GetBookmarkBits(line) ^ BookmarkMask(1) << category, Action::New);
    Redraw(RedrawPart::StateMarks);
    RefreshBookmarks();
    SetModified();
}

void CqvDeskEdit::EditBookmarkCategories()
{
    // When the owner answers false, nothing is refreshed and the document is not marked as
    // modified.
    if (!owner().editBookmarkCategories(*this))
        return;
    SetModified();
    Redraw();
    RefreshBookmarks();
    owner().refreshBookmarkCategories();
}
