// Undoing the last action. Edits of the held line need no copy: the list still has the line as it was.
// Actions on whole lines keep what they replaced; the copies share the lines' contents.
#include "client/data/model/text_model.h"
#include "outside/kelpra/message_ids.h"

#include "outside/kelpra/kelpra.h"

using namespace model;

unsigned CdataNBase::GetUndoKind() const
{
    return pane ? undo.kind : UndoKind::None;
}

void CdataNBase::ClearUndo()
{
    FlushCurrent();
    undo = {};
}

void CdataNBase::restore(Snapshot& snapshot)
{
    for (int line = snapshot.last; line >= snapshot.first; --line)
        lines.erase(line);
    int after = snapshot.first - 1;
    for (CdataNSentList::Line& line : snapshot.lines)
        lines.insert(after++, std::move(line));
}

int CdataNBase::Undo()
{
    constexpr unsigned LineActions = UndoKind::Insertion | UndoKind::Split | UndoKind::Join;
    if (!pane)
        return -1;
    if (!undo.kind) {
        CmsgApi::instance().Display(nullptr, MessageKind::StatusLine | MessageKind::Beep,
                                    MessageId::NothingToUndo);
        return -1;
    }
    pane->TakeFocus();
    pane->LockRedraw();
    const TextPosition caret = undo.kind == UndoKind::Edit ? held.caret : undo.caret;
    const bool oneSentence = !(undo.kind & LineActions) && undo.deletion.lines.size() <= 1;
    if (undo.kind & UndoKind::Edit)
        dropHeld();
    else
        FlushCurrent();
    if (undo.kind & LineActions)
        restore(undo.change);
    if (undo.kind & UndoKind::Deletion)
        restore(undo.deletion);
    undo = {};

    SetModified(); // the document may have been saved since the action
    pane->ClearHighlights(false);
    pane->SetCaretPos(caret);
    pane->ScrollToCaret();
    pane->UnlockRedraw();
    if (oneSentence)
        pane->RefreshBookmark(lines.sentenceOfLine(lineOf(caret.line)));
    else
        pane->RefreshBookmarks();
    CmsgApi::instance().Display(nullptr, MessageKind::StatusLine, MessageId::Undone);
    return 0;
}
