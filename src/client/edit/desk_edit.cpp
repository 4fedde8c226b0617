// The pane's commands, and editing at the caret.
#include "client/edit/desk_edit.h"

#include "outside/kelpra/kelpra.h"
#include "platform/window/command_ids.h"

using namespace model;

CqvDeskEdit::CqvDeskEdit(PaneWindow& window, PaneOwner& owner) : CeditNEditBase(window, owner)
{
    factories = owner.makeFactories(*this);
}

CqvDeskEdit::~CqvDeskEdit() = default;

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

struct CqvDeskEdit::Route
{
    CommandId first, last;
    std::unique_ptr<CcmdFactory> PaneFactories::*factory;
    void (*prepare)(CqvDeskEdit& pane, CommandId id, CcmdParam& parameter) = nullptr;
    void (*finish)(CqvDeskEdit& pane) = nullptr;
    bool (CqvDeskEdit::*condition)() const = nullptr;
};

const CqvDeskEdit::Route* CqvDeskEdit::routeOf(CommandId id)
{
    using enum CommandId;
    using F = PaneFactories;
    static constexpr auto remember = [](CqvDeskEdit& pane, CommandId id, CcmdParam&) {
        pane.lastTranslationCommand = commandNumber(id);
    };
    static constexpr auto passDirection = [](CqvDeskEdit& pane, CommandId, CcmdParam& parameter) {
        parameter.value = pane.direction();
    };
    static constexpr auto bookmarksMayMove = [](CqvDeskEdit& pane) { pane.RefreshBookmarks(); };
    static constexpr auto termsMayChange = [](CqvDeskEdit& pane) { pane.OnCaretMoved(); };
    static constexpr auto termsChange = [](CqvDeskEdit& pane) {
        pane.ClearTermMarks();
        pane.OnCaretMoved();
    };
    static constexpr auto wordsChange = [](CqvDeskEdit& pane) { pane.Execute(ClearEquivalentList); };
    static constexpr auto undone = [](CqvDeskEdit& pane) {
        wordsChange(pane);
        pane.owner().termDisplayOutdated();
        pane.owner().showBackTranslation();
    };
    static constexpr auto learning = [](CqvDeskEdit& pane, CommandId, CcmdParam&) {
        pane.learnsChoice = pane.owner().canLearnWords();
    };
    static constexpr auto lookUp = [](CqvDeskEdit&, CommandId, CcmdParam& parameter) {
        parameter.activateTab = parameter.showPane = true;
    };

    static const Route routes[] = {
        {Undo, Undo, &F::edit, {}, undone},
        {Cut, Cut, &F::edit, {}, bookmarksMayMove},
        {Copy, Copy, &F::edit},
        {SelectAll, SelectAll, &F::edit},
        {Paste, Paste, &F::edit, {}, bookmarksMayMove},
        {PasteLineBySentence, PasteLineBySentence, &F::edit, {}, bookmarksMayMove},
        {PastePreprocessed, PastePreprocessed, &F::edit, {}, bookmarksMayMove},
        {ShowCorrespondingWord, ShowEquivalents, &F::edit, {}, {}, &CqvDeskEdit::isEngineInUse},
        {ShowPartsOfSpeech, ShowPartsOfSpeech, &F::edit, {}, {}, &CqvDeskEdit::isEngineInUse},
        {ForgetPartOfSpeech, ForgetPartOfSpeech, &F::edit, learning, {}, &CqvDeskEdit::isEngineInUse},
        {ForgetEquivalent, ForgetEquivalent, &F::edit, learning, {}, &CqvDeskEdit::isEngineInUse},
        {FirstEquivalent, FirstEquivalent, &F::edit,
         [](CqvDeskEdit& pane, CommandId, CcmdParam& parameter) { parameter.value = pane.equivalentIndex; }},
        {FirstPartOfSpeech, FirstPartOfSpeech, &F::edit,
         [](CqvDeskEdit& pane, CommandId, CcmdParam& parameter) {
             parameter.value = pane.partOfSpeechIndex;
         }},
        {ClearEquivalentList, ClearEquivalentList, &F::edit},
        {AlternativeTranslation, AlternativeTranslation, &F::edit, {}, wordsChange},
        {ShowOriginalText, ShowOriginalText, &F::edit, {}, wordsChange},
        {Thesaurus, Thesaurus, &F::edit, {}, wordsChange},
        {SetBookmark, PreviousBookmark, &F::edit},
        {EditBookmarkCategories, EditBookmarkCategories, &F::edit},
        {FirstBookmarkCategory, LastBookmarkCategory, &F::edit,
         [](CqvDeskEdit&, CommandId id, CcmdParam& parameter) {
             parameter.value = commandOffset(id, FirstBookmarkCategory);
         }},
        {FirstBookmarkMark, LastBookmarkMark, &F::edit,
         [](CqvDeskEdit&, CommandId id, CcmdParam& parameter) {
             parameter.value = commandOffset(id, FirstBookmarkMark);
         }},

        {Find, Replace, &F::find},
        {FindUnknownWord, FindUnknownWord, &F::find},
        {ShowJumpTarget, ShowJumpTarget, &F::find},
        {WebSearch, WebSearch, &F::find},

        {Translate, Translate, &F::translation, remember, {}, &CqvDeskEdit::canTranslateNow},
        {TranslateFromCaret, TranslateNormally, &F::translation, remember},
        {TranslateAsClaim, TranslateAsClaim, &F::translation, remember},
        {SubjectGiven, OmitSubjectThirdPerson, &F::translation, remember},
        {StopTranslation, LastTranslationEnd, &F::translation},
        {TranslationAnswered, TranslationAnswered, &F::translation},
        {EnglishFilesTranslated, JapaneseFilesTranslated, &F::translation},
        {AssignReadings, ReadingsAnswered, &F::translation},
        {BackTranslate, BackTranslationAnswered, &F::translation},
        {LockForTranslation, Unlock, &F::translation},
        {TranslateFiles, TranslateFiles, &F::translation, passDirection},
        {ChooseStyle, TranslationStyles, &F::translation, passDirection, termsChange},
        {DefinedWords, RegisterDefinedWord, &F::translation, passDirection, termsMayChange},

        {CommandId::SetPhrase, SetClause, &F::attributes},
        {ChangeToUntranslated, CommandId::RemovePhrase, &F::attributes},
        {SetPhrasesInBatch, SetPhrasesInBatch, &F::attributes},

        {SendSentenceToMemory, SendSentenceToMemory, &F::memory},
        {AdoptMemoryPair, AdoptMemoryPair, &F::memory},
        {RegisterSentence, RegisterSentence, &F::memory, {}, termsMayChange},

        {LookUpWord, LookUpWord, &F::dictionary, lookUp},
        {RegisterWord, RegisterWord, &F::dictionary, {}, termsMayChange},
    };
    return entryFor(id, routes);
}

bool CqvDeskEdit::Execute(CommandId id)
{
    switch (id) {
    case CommandId::ShowTerms:
        ShowTermMarks(true);
        return true;
    case CommandId::InsertOneSidedBreak:
        DoEnter(true);
        return true;
    case CommandId::JoinWithPrevious:
        DoBackspace(true);
        return true;
    case CommandId::JoinWithNext:
        DoDelete(true);
        return true;
    default:
        break;
    }
    const Route* route = routeOf(id);
    if (!route)
        return false;
    if (route->condition && !(this->*route->condition)())
        return true;
    CcmdParam parameter;
    if (route->prepare)
        route->prepare(*this, id, parameter);
    (factories.*route->factory)->Execute(id, parameter);
    if (route->finish)
        route->finish(*this);
    return true;
}

bool CqvDeskEdit::isEngineInUse() const
{
    return owner().isEngineInUse();
}

bool CqvDeskEdit::canTranslateNow() const
{
    return owner().isEngineInUse() && !owner().isMemorySearching();
}

bool CqvDeskEdit::IsTranslating() const
{
    return factories.translation->Query();
}

void CqvDeskEdit::ClearTrsState()
{
    factories.translation->Execute(CommandId::TranslationFrameClosed);
}

void CqvDeskEdit::InitTrs()
{
    factories.translation->Execute(CommandId::TranslationFrameReady);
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
        return GetSelectionFlags() == SelectionFlag::Highlight || (!inTranslation && !SpansSentences());
    default:
        return true;
    }
}

void CqvDeskEdit::ShowTermMarks(bool showPane)
{
    if (!owner().isEngineInUse() || !owner().hasTermDictionary())
        return;
    CcmdParam parameter;
    parameter.value = showPane;
    factories.edit->Execute(CommandId::ShowTerms, parameter);
}

// Editing at the caret

CqvDeskEdit::Deletion CqvDeskEdit::deleteSelection()
{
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
        const auto before = shown->MoveFrom(caret, CeditNDispPair::Motion::Left);
        model().DeleteChar(caret.line, before->unit, caret.side);
        RefreshBookmark(caret.line.n);
    } else if (caret.line.n > 1) {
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
        model().JoinWithPrevious(next, caret.side);
        RefreshBookmarks();
    } else {
        CmsgApi::instance().Beep();
    }
}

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
