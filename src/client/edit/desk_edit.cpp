// The pane's commands, and editing at the caret.
#include "client/edit/desk_edit.h"

#include "outside/kelpra/kelpra.h"
#include "platform/window/command_ids.h"

using namespace model;

CqvDeskEdit::CqvDeskEdit(PaneWindow& window, PaneOwner& owner) : CeditNEditBase(window, owner) {}

CqvDeskEdit::~CqvDeskEdit() = default;

// If the pane is not active after TakeFocus, OnSetFocus is called by hand; otherwise the owner
// would not hear through paneActivated which pane now has the commands.
void CqvDeskEdit::Activate()
{
    TakeFocus();
    if (!isActive()) // its window is in the background
        OnSetFocus();
}

void CqvDeskEdit::OnSetFocus()
{
    CeditNEditBase::OnSetFocus();
    owner().paneActivated(*this);
}

// Commands

void CqvDeskEdit::Execute(CommandId id)
{
    owner().execute(id, {.activateTab = true, .showPane = true});
}

bool CqvDeskEdit::IsTranslating() const
{
    return owner().isAnythingRunning();
}

bool CqvDeskEdit::allowsInMenu(CommandId id) const
{
    using enum CommandId;
    const bool inTranslation = GetCaretPos().side == Side::Target;
    switch (id) {
    case Cut:
    case Copy:
        return GetSelectionFlags() != 0;
    case ShowCorrespondingWord:
    case ShowEquivalents:
    case ShowPartsOfSpeech:
    case Thesaurus:
        return !SpansSentences();
    case LookUpWord:
    case RegisterWord:
        // Look-up and registration need a highlight in the translation, while in the source a
        // caret or a selection within one sentence will do.
        return GetSelectionFlags() == SelectionFlag::Highlight || (!inTranslation && !SpansSentences());
    default:
        return true;
    }
}

void CqvDeskEdit::ShowTermMarks(bool showPane)
{
    if (owner().isEngineInUse() && owner().hasTermDictionary())
        owner().execute(CommandId::ShowTerms, {.showPane = showPane});
}

// Editing at the caret

CqvDeskEdit::Deletion CqvDeskEdit::deleteSelection()
{
    // A highlight is only removed, not its text, yet this counts as Done. The callers go on only
    // after NothingSelected, so one Backspace on a highlighted word takes the highlight away and
    // the next one deletes a character.
    const Selection selection = GetSelection();
    if (!selection.flags)
        return Deletion::NothingSelected;
    if (selection.flags == SelectionFlag::ReadOnly)
        return Deletion::Refused;
    if (selection.flags == SelectionFlag::Highlight) {
        ClearHighlights(true);
        return Deletion::Done;
    }
    model().DeleteRange(selection.first, selection.last);
    RefreshBookmarks();
    return Deletion::Done;
}

void CqvDeskEdit::DoEnter(bool oneSided)
{
    ScrollToCaret();
    if (deleteSelection() != Deletion::NothingSelected)
        return;
    const TextPosition caret = GetCaretPos();
    if (oneSided) {
        model().OneSidedLineBreak(caret.line.n, caret.unit, caret.side);
    } else {
        model().ClearUndo();
        model().SplitSentence(caret.line, caret.unit, caret.side);
    }
    RefreshBookmarks();
}

void CqvDeskEdit::DoBackspace(bool oneSided)
{
    ScrollToCaret();
    if (deleteSelection() != Deletion::NothingSelected)
        return;
    const TextPosition caret = GetCaretPos();
    if (oneSided) {
        model().OneSidedJoin(caret.line.n, caret.side, CdataNBase::JoinWith::Previous);
        RefreshBookmarks();
    } else if (caret.unit > 0) {
        // The unit is above 0, so there is a place to the left in this sentence and the result can
        // be dereferenced. MoveFrom finds where the previous character begins, which is what
        // DeleteChar is given.
        const auto before = shown->MoveFrom(caret, CeditNDispPair::Motion::Left);
        model().DeleteChar(caret.line, before->unit, caret.side);
        RefreshBookmark(caret.line.n);
    } else if (caret.line.n > 1) {
        // Joining renumbers the sentences behind, so all bookmarks are refreshed; deleting a
        // character touches only one sentence.
        model().JoinWithPrevious(caret.line, caret.side);
        RefreshBookmarks();
    } else {
        CmsgApi::instance().Beep();
    }
}

void CqvDeskEdit::DoDelete(bool oneSided)
{
    ScrollToCaret();
    if (deleteSelection() != Deletion::NothingSelected)
        return;
    const TextPosition caret = GetCaretPos();
    const LineAddress next = atSentence(caret.line.n + 1);
    if (oneSided) {
        model().OneSidedJoin(caret.line.n, caret.side, CdataNBase::JoinWith::Next);
        RefreshBookmarks();
    } else if (caret.unit < shown->endOf(caret.line.n, caret.side).unit) {
        model().DeleteChar(caret.line, caret.unit, caret.side);
        RefreshBookmark(caret.line.n);
    } else if (model().LineExists(next)) {
        // At the end of sentence 4 the next one is 5, and joining 5 with its predecessor is what
        // Backspace does at the start of 5.
        model().JoinWithPrevious(next, caret.side);
        RefreshBookmarks();
    } else {
        CmsgApi::instance().Beep();
    }
}

// A highlight or a read-only selection is only cleared, and the character goes in at the caret.
// Other selections are deleted first, and if the model refuses that, nothing is typed. The caret
// is read after this step, since deleting can move it.
void CqvDeskEdit::TypeCharacter(std::string_view character)
{
    const Selection selection = GetSelection();
    if (selection.flags == SelectionFlag::Highlight || selection.flags == SelectionFlag::ReadOnly)
        ClearHighlights(true);
    else if (selection.flags && model().DeleteRange(selection.first, selection.last) < 0)
        return;
    ScrollToCaret();
    const TextPosition caret = GetCaretPos();
    model().InsertChar(caret.line, caret.unit, caret.side, character);
    ScrollToCaret();
    if (caret.side == Side::Source)
        RefreshBookmark(caret.line.n);
}
