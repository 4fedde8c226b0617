/*
 * Runs editing commands on the document pane. One table joins each command number, or a range of
 * numbers, with a function and a set of traits. Exec finds the row, gives up without a pane, a row
 * or an engine that the row needs, and then calls the function with the services, the view and the
 * pane. What has to follow, such as refreshed bookmarks, a cleared list of equivalents or the
 * focus, hangs on the traits, so the functions stay short and mostly pass the work on.
 */
#include "client/cmd/edit_command.h"
#include "platform/window/command_ids.h"

#include "client/cmd/sentence_commands.h"
#include "client/cmd/synonym.h"
#include "client/cmd/term_commands.h"
#include "client/cmd/word_choice.h"
#include "client/data/model/clipboard.h"
#include "outside/kelpra/message_ids.h"
#include "outside/oskarn/equivalent_pane.h"

namespace {

// A result below zero is a failure and adds a beep to the status line; zero counts as done. An
// undo that returns -1, for example, beeps and shows NothingToUndo.
void report(CqvDeskEdit& pane, int result, MessageId done, MessageId failed)
{
    const unsigned kind = result < 0 ? MessageKind::StatusLine | MessageKind::Beep : MessageKind::StatusLine;
    CmsgApi::instance().Display(pane.window().messageOwner(), kind, result < 0 ? failed : done);
}

// Paste passes true and PasteLineBySentence false; that flag is all that differs between the two
// commands.
void paste(CqvDeskEdit& pane, bool useFlagWord)
{
    report(pane, pane.model().clipboard().Paste(useFlagWord), MessageId::PasteDone, MessageId::PasteFailed);
}

void selectAll(CqvDeskEdit& pane)
{
    using namespace model::SelectionFlag;
    // All three flags must be set for a selection of everything. With SentenceBlock and Source
    // alone, only the caret's side is selected; a block over both sides leads to the call without
    // a side.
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
    // Choosing the category that is already set ends here before the model is asked to change
    // anything, and so does a category that the model refuses. The redraw and the owner's refresh
    // follow only a real change.
    if (category == document.GetBookmarkCategory() || !document.SetBookmarkCategory(category))
        return;
    pane.Redraw();
    pane.owner().refreshBookmarkCategories();
}

} // namespace

std::span<const CcmdEdit::Operation> CcmdEdit::operations()
{
    using enum CommandId;
    using On = EditContext;
    using Param = CcmdParam;
    using Choice = WordChoice::Of;
    // Static, because the returned span points into it. Most rows give one number twice; a row
    // such as FirstEquivalent to LastEquivalent covers a range, and its function learns from
    // `value` which one was meant. A row without traits needs no engine and hands the focus to the
    // view.
    static constexpr Operation table[] = {
        {Undo, Undo,
         [](const On& on, const Param&) {
             report(on.pane, on.pane.model().Undo(), MessageId::Undone, MessageId::NothingToUndo);
             // These two run whatever Undo returned, also when there was nothing to undo.
             on.pane.owner().termDisplayOutdated();
             on.pane.owner().showBackTranslation();
         },
         ChangesWords},
        {Cut, Cut,
         [](const On& on, const Param&) {
             report(on.pane, on.pane.model().clipboard().Cut(), MessageId::CutDone, MessageId::CutFailed);
         },
         MovesBookmarks},
        {Copy, Copy,
         [](const On& on, const Param&) {
             report(on.pane, on.pane.model().clipboard().Copy(), MessageId::CopyDone, MessageId::CopyFailed);
         }},
        {Paste, Paste, [](const On& on, const Param&) { paste(on.pane, true); }, MovesBookmarks},
        {PasteLineBySentence, PasteLineBySentence, [](const On& on, const Param&) { paste(on.pane, false); },
         MovesBookmarks},
        {InsertOneSidedBreak, InsertOneSidedBreak, [](const On& on, const Param&) { on.pane.DoEnter(true); }},
        {JoinWithPrevious, JoinWithPrevious, [](const On& on, const Param&) { on.pane.DoBackspace(true); }},
        {JoinWithNext, JoinWithNext, [](const On& on, const Param&) { on.pane.DoDelete(true); }},
        {SelectAll, SelectAll, [](const On& on, const Param&) { selectAll(on.pane); }},
        {SetBookmark, SetBookmark, [](const On& on, const Param&) { on.pane.BookmarkSelection(true); }},
        {RemoveBookmark, RemoveBookmark,
         [](const On& on, const Param&) { on.pane.BookmarkSelection(false); }},
        {NextBookmark, NextBookmark, [](const On& on, const Param&) { on.pane.GotoBookmark(true); }},
        {PreviousBookmark, PreviousBookmark, [](const On& on, const Param&) { on.pane.GotoBookmark(false); }},
        {EditBookmarkCategories, EditBookmarkCategories,
         [](const On& on, const Param&) { on.pane.EditBookmarkCategories(); }},
        {FirstBookmarkMark, LastBookmarkMark,
         [](const On& on, const Param& parameter) { on.pane.ToggleBookmarkCategory(parameter.value); }},
        {FirstBookmarkCategory, LastBookmarkCategory,
         [](const On& on, const Param& parameter) { chooseCategory(on.pane, parameter.value); }},

        {ShowCorrespondingWord, ShowCorrespondingWord,
         [](const On& on, const Param&) { WordCorrespondence(on).showAtCaret(); }, NeedsEngine},
        {ShowCorrespondingWordAt, ShowCorrespondingWordAt,
         [](const On& on, const Param& parameter) {
             if (parameter.position)
                 WordCorrespondence(on).showUnderMouse(*parameter.position);
         },
         KeepsFocus},
        {ShowEquivalents, ShowEquivalents,
         [](const On& on, const Param&) { WordChoice(on).showMenu(Choice::Equivalents); }, NeedsEngine},
        {ShowPartsOfSpeech, ShowPartsOfSpeech,
         [](const On& on, const Param&) { WordChoice(on).showMenu(Choice::PartsOfSpeech); }, NeedsEngine},
        {FirstEquivalent, LastEquivalent,
         [](const On& on, const Param& parameter) {
             WordChoice(on).choose(Choice::Equivalents, parameter.value);
         },
         NeedsEngine},
        {FirstPartOfSpeech, LastPartOfSpeech,
         [](const On& on, const Param& parameter) {
             WordChoice(on).choose(Choice::PartsOfSpeech, parameter.value);
         },
         NeedsEngine},
        {ForgetPartOfSpeech, ForgetPartOfSpeech, [](const On& on, const Param&) { WordChoice(on).forget(); },
         NeedsEngine},
        {ForgetEquivalent, ForgetEquivalent, [](const On& on, const Param&) { WordChoice(on).forget(); },
         NeedsEngine},
        {ClearEquivalentList, ClearEquivalentList,
         [](const On& on, const Param&) { on.services.equivalentPane().ClearList(); }},

        {ShowTerms, ShowTerms,
         [](const On& on, const Param& parameter) { TermCommands(on).show(parameter.showPane); }, KeepsFocus},
        {InsertChosenTerm, InsertChosenTerm,
         [](const On& on, const Param&) { TermCommands(on).insertChosen(); }},
        {HighlightChosenTerm, HighlightChosenTerm,
         [](const On& on, const Param&) { TermCommands(on).highlightChosen(); }},

        {Thesaurus, Thesaurus, [](const On& on, const Param&) { replaceBySynonym(on); }, ChangesWords},
        {ShowOriginalText, ShowOriginalText,
         [](const On& on, const Param&) { SentenceCommands(on).restoreOriginal(); }, ChangesWords},
        {AlternativeTranslation, AlternativeTranslation,
         [](const On& on, const Param&) { SentenceCommands(on).chooseInterpretation(); }, ChangesWords},
    };
    return table;
}

void CcmdEdit::Exec(CommandId id, const CcmdParam& parameter)
{
    CommandView* view = GetView();
    CqvDeskEdit* pane = GetEdit();
    const Operation* operation = operationFor(id, operations());
    // The last test uses both the pane and the row, so their own tests must stay in front of it.
    if (!pane || !operation || (operation->traits & NeedsEngine && !pane->owner().isEngineInUse()))
        return;
    // The caller's parameter is const, so a copy takes the place of the id within the row's range.
    // It is added to the caller's value, which lets one function serve the whole range.
    CcmdParam placed = parameter;
    placed.value += commandOffset(id, operation->first);
    operation->run({services, *view, *pane}, placed);
    // Exec does not learn whether the function succeeded, so the traits take effect after a
    // failure too: a cut that failed still refreshes the bookmarks.
    if (operation->traits & MovesBookmarks)
        pane->RefreshBookmarks();
    if (operation->traits & ChangesWords)
        services.equivalentPane().ClearList();
    // ShowCorrespondingWordAt and ShowTerms are the rows that leave the focus where it is.
    if (!(operation->traits & KeepsFocus))
        view->takeFocus();
}
