/*
 * Carries out the editing commands on a document pane. A table pairs each command id, or a range
 * of ids, with a small function; serves and Exec both look ids up there through find, so they
 * agree on which commands are known. The functions pass the work to the pane or its model, and
 * those for undo and the clipboard also report the outcome.
 */
#include "client/modules/cmd/edit_command.h"

#include "client/modules/data/model/clipboard.h"
#include "client/modules/edit/desk_edit.h"
#include "outside/kelpra/kelpra.h"

#include <algorithm>

namespace {

// Only a negative result is a failure, which also beeps; zero counts as success.
void report(CqvDeskEdit& pane, int result, MessageId done, MessageId failed)
{
    const unsigned kind = result < 0 ? MessageKind::StatusLine | MessageKind::Beep : MessageKind::StatusLine;
    CmsgApi::instance().Display(pane.window().messageOwner(), kind, result < 0 ? failed : done);
}

void paste(CqvDeskEdit& pane, bool useFlagWord)
{
    report(pane, pane.model().clipboard().Paste(useFlagWord), MessageId::PasteDone, MessageId::PasteFailed);
}

void selectAll(CqvDeskEdit& pane)
{
    using namespace model::SelectionFlag;
    // All three bits must be set for the whole document to be selected without regard to side. A
    // block with only Source set, for instance, still gives the side of the caret.
    constexpr unsigned bothSides = SentenceBlock | Source | Target;
    if (pane.GetNumberedCount() == 0)
        return;
    if ((pane.GetSelectionFlags() & bothSides) == bothSides)
        pane.SelectAll(std::nullopt);
    else
        pane.SelectAll(pane.GetCaretPos().side);
}

void chooseCategory(CqvDeskEdit& pane, int category)
{
    CdataNBase& document = pane.model();
    // Choosing the category already in force stops here without a call to the model. The redraw
    // and the refresh follow only a change that the model accepted.
    if (category == document.GetBookmarkCategory() || !document.SetBookmarkCategory(category))
        return;
    pane.Redraw();
    pane.owner().refreshBookmarkCategories();
}

} // namespace

struct CcmdEdit::Operation
{
    // Both ends belong to the range; a single command has the same id twice.
    CommandId first, last;
    void (*run)(CqvDeskEdit&, const CcmdParam&);
};

const CcmdEdit::Operation* CcmdEdit::find(CommandId id)
{
    using enum CommandId;
    using Pane = CqvDeskEdit;
    using Param = CcmdParam;
    // Static, because find returns a pointer into this table that is used after it has returned.
    static constexpr Operation operations[] = {
        {Undo, Undo,
         [](Pane& pane, const Param&) {
             report(pane, pane.model().Undo(), MessageId::Undone, MessageId::NothingToUndo);
         }},
        {Cut, Cut,
         [](Pane& pane, const Param&) {
             report(pane, pane.model().clipboard().Cut(), MessageId::CutDone, MessageId::CutFailed);
         }},
        {Copy, Copy,
         [](Pane& pane, const Param&) {
             report(pane, pane.model().clipboard().Copy(), MessageId::CopyDone, MessageId::CopyFailed);
         }},
        {Paste, Paste, [](Pane& pane, const Param&) { paste(pane, true); }},
        {PasteLineBySentence, PasteLineBySentence, [](Pane& pane, const Param&) { paste(pane, false); }},
        {SelectAll, SelectAll, [](Pane& pane, const Param&) { selectAll(pane); }},
        {SetBookmark, SetBookmark, [](Pane& pane, const Param&) { pane.BookmarkSelection(true); }},
        {RemoveBookmark, RemoveBookmark, [](Pane& pane, const Param&) { pane.BookmarkSelection(false); }},
        {NextBookmark, NextBookmark, [](Pane& pane, const Param&) { pane.GotoBookmark(true); }},
        {PreviousBookmark, PreviousBookmark, [](Pane& pane, const Param&) { pane.GotoBookmark(false); }},
        {FirstBookmarkMark, LastBookmarkMark,
         [](Pane& pane, const Param& parameter) { pane.ToggleBookmarkCategory(parameter.value); }},
        {FirstBookmarkCategory, LastBookmarkCategory,
         [](Pane& pane, const Param& parameter) { chooseCategory(pane, parameter.value); }},
    };
    const auto found = std::ranges::find_if(operations, [id](const Operation& operation) {
        return operation.first <= id && id <= operation.last;
    });
    return found == std::end(operations) ? nullptr : found;
}

bool CcmdEdit::serves(CommandId id)
{
    return find(id) != nullptr;
}

// Returns 0 whether or not a command ran, so the result tells the caller nothing. Without a pane,
// as during the print preview, nothing happens.
int CcmdEdit::Exec(CommandId id, const CcmdParam& parameter)
{
    CqvDeskEdit* pane = GetEdit();
    const Operation* operation = find(id);
    if (!pane || !operation)
        return 0;
    operation->run(*pane, parameter);
    // The focus goes back to the view only after the command has run.
    if (CommandView* view = GetView())
        view->takeFocus();
    return 0;
}
