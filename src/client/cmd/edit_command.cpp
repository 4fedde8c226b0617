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
    if (category == document.GetBookmarkCategory() || !document.SetBookmarkCategory(category))
        return;
    pane.Redraw();
    pane.owner().refreshBookmarkCategories();
}

} // namespace

struct CcmdEdit::Operation
{
    CommandId first, last;
    void (*run)(const EditContext&, const CcmdParam&);
    bool givesFocus = true; // to the document, when it is done
};

const CcmdEdit::Operation* CcmdEdit::find(CommandId id)
{
    using enum CommandId;
    using On = EditContext;
    using Param = CcmdParam;
    using Choice = WordChoice::Of;
    static constexpr Operation operations[] = {
        {Undo, Undo,
         [](const On& on, const Param&) {
             report(on.pane, on.pane.model().Undo(), MessageId::Undone, MessageId::NothingToUndo);
         }},
        {Cut, Cut,
         [](const On& on, const Param&) {
             report(on.pane, on.pane.model().clipboard().Cut(), MessageId::CutDone, MessageId::CutFailed);
         }},
        {Copy, Copy,
         [](const On& on, const Param&) {
             report(on.pane, on.pane.model().clipboard().Copy(), MessageId::CopyDone, MessageId::CopyFailed);
         }},
        {Paste, Paste, [](const On& on, const Param&) { paste(on.pane, true); }},
        {PasteLineBySentence, PasteLineBySentence, [](const On& on, const Param&) { paste(on.pane, false); }},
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
         [](const On& on, const Param&) { WordCorrespondence(on).showAtCaret(); }},
        {ShowCorrespondingWordAt, ShowCorrespondingWordAt,
         [](const On& on, const Param& parameter) {
             if (parameter.position)
                 WordCorrespondence(on).showUnderMouse(*parameter.position);
         },
         false},
        {ShowEquivalents, ShowEquivalents,
         [](const On& on, const Param&) { WordChoice(on).showMenu(Choice::Equivalents); }},
        {ShowPartsOfSpeech, ShowPartsOfSpeech,
         [](const On& on, const Param&) { WordChoice(on).showMenu(Choice::PartsOfSpeech); }},
        {FirstEquivalent, FirstEquivalent,
         [](const On& on, const Param& parameter) {
             WordChoice(on).choose(Choice::Equivalents, parameter.value);
         }},
        {FirstPartOfSpeech, FirstPartOfSpeech,
         [](const On& on, const Param& parameter) {
             WordChoice(on).choose(Choice::PartsOfSpeech, parameter.value);
         }},
        {ForgetPartOfSpeech, ForgetPartOfSpeech, [](const On& on, const Param&) { WordChoice(on).forget(); }},
        {ForgetEquivalent, ForgetEquivalent, [](const On& on, const Param&) { WordChoice(on).forget(); }},
        {ClearEquivalentList, ClearEquivalentList,
         [](const On& on, const Param&) { on.services.equivalentPane().ClearList(); }},

        {ShowTerms, ShowTerms,
         [](const On& on, const Param& parameter) { TermCommands(on).show(parameter.value); }, false},
        {InsertChosenTerm, InsertChosenTerm,
         [](const On& on, const Param&) { TermCommands(on).insertChosen(); }},
        {HighlightChosenTerm, HighlightChosenTerm,
         [](const On& on, const Param&) { TermCommands(on).highlightChosen(); }},

        {Thesaurus, Thesaurus, [](const On& on, const Param&) { replaceBySynonym(on); }},
        {ShowOriginalText, ShowOriginalText,
         [](const On& on, const Param&) { SentenceCommands(on).restoreOriginal(); }},
        {AlternativeTranslation, AlternativeTranslation,
         [](const On& on, const Param&) { SentenceCommands(on).chooseInterpretation(); }},
    };
    return entryFor(id, operations);
}

bool CcmdEdit::serves(CommandId id)
{
    return find(id) != nullptr;
}

int CcmdEdit::Exec(CommandId id, const CcmdParam& parameter)
{
    CommandView* view = GetView();
    CqvDeskEdit* pane = GetEdit();
    const Operation* operation = find(id);
    if (!pane || !operation)
        return 0;
    operation->run({services, *view, *pane}, parameter);
    if (operation->givesFocus)
        view->takeFocus();
    return 0;
}
