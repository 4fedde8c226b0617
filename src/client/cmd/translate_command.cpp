/*
 * Sends the commands of the translation menu to their handlers by a table of ID ranges. A
 * translation goes on over several commands: one starts the run, the engine's answers arrive as
 * further commands that advance it, and another stops it. The state between them is in the view's
 * run, the assistants and the English checker, not in the command object. Commands that change
 * settings or words have the terms at the caret shown anew.
 */
#include "client/cmd/translate_command.h"

#include "client/cmd/defined_word_proposal.h"
#include "client/data/settings/app_param.h"
#include "client/edit/desk_edit.h"
#include "client/tool/check/english_checker.h"
#include "client/trm/assist/work_assist.h"
#include "client/trm/run/translation_run.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "outside/oskarn/equivalent_pane.h"
#include "platform/window/command_ids.h"

using namespace model;

std::span<const CcmdTrs::Operation> CcmdTrs::operations()
{
    using enum CommandId;
    // The ID is passed on because a row can cover several commands that the handler must tell
    // apart.
    static constexpr auto start = [](CcmdTrs& command, CommandId id) { command.execTrsRun(id); };
    static constexpr auto answered = [](CcmdTrs& command, CommandId) { command.execTrsDone(); };
    static constexpr auto assist = [](CcmdTrs& command, CommandId id) { command.execAssist(id); };
    // A row stands for the IDs from its first to its last, so it depends on the order of
    // CommandId: a value added between two ends falls to that row.
    static constexpr Operation table[] = {
        {Translate, Translate, start},
        {TranslateFromCaret, TranslateNormally, start},
        {TranslateAsClaim, TranslateAsClaim, start},
        {SubjectGiven, OmitSubjectThirdPerson, start},
        {FirstTranslationEnd, LastTranslationEnd, answered},
        {TranslationAnswered, TranslationAnswered, answered},
        {StopTranslation, StopTranslation, [](CcmdTrs& command, CommandId) { command.execTrsStop(); }},
        {AssignReadings, ReadingsAnswered, assist},
        {BackTranslate, BackTranslate, assist},
        {TranslationSettings, TranslationSettings,
         [](CcmdTrs& command, CommandId) {
             command.services.editTranslationSettings();
             command.showTermsAnew(true);
         }},
        {TranslationStyles, TranslationStyles,
         [](CcmdTrs& command, CommandId) {
             command.services.chooseTranslationStyle(true);
             command.showTermsAnew(true);
         }},
        {ChooseStyle, ChooseStyle,
         [](CcmdTrs& command, CommandId) {
             command.services.chooseTranslationStyle(false);
             command.showTermsAnew(true);
         }},
        {DefinedWords, DefinedWords,
         [](CcmdTrs& command, CommandId) {
             command.GetView()->editDefinedWords();
             command.showTermsAnew(false);
         }},
        {RegisterDefinedWord, RegisterDefinedWord,
         [](CcmdTrs& command, CommandId) {
             command.registerDefinedWord();
             command.showTermsAnew(false);
         }},
        {LockForTranslation, Unlock, [](CcmdTrs& command, CommandId id) { command.execTrsLock(id); }},
    };
    return table;
}

void CcmdTrs::Exec(CommandId id, const CcmdParam&)
{
    const Operation* operation = operationFor(id, operations());
    // The handlers use GetView() without a test of their own, so nothing may run without a view.
    if (operation && GetView())
        operation->run(*this, id);
}

// Other dictionaries or words may count now.
void CcmdTrs::showTermsAnew(bool forgetsMarks)
{
    CqvDeskEdit* pane = GetEdit();
    if (!pane)
        return;
    // Asked for after changes of settings or style. After changes of defined words the marks stay.
    if (forgetsMarks)
        pane->ClearTermMarks();
    // The caret has not moved; the call makes the pane do again what it does for a new caret
    // position.
    pane->OnCaretMoved();
}

// The readings or back-translation that this window has going.
AssistRun* CcmdTrs::assistRun() const
{
    const CommandView* view = GetView();
    const WorkAssist* assist = services.workAssist();
    // Null if there is no view, no assistant or nothing going in this window; execTrsStop then
    // looks for other work.
    return view && assist ? assist->runOf(view->runFrame()) : nullptr;
}

// The settings allow no more translations at a time.
bool CcmdTrs::isLimitReached() const
{
    const int most = services.settings().engine.multiTranMax;
    // A negative maximum means no limit, and 0 allows none. With a maximum of 2, the third
    // translation in the same direction is refused; the other direction is counted apart.
    return most >= 0 && services.settings().windows.CountTranslating(GetTranKind()) >= most;
}

void CcmdTrs::execAssist(CommandId id)
{
    const WorkAssist* assist = services.workAssist();
    if (!assist)
        return;
    // Back-translation and the engine's answers are dealt with before the limit. An answer belongs
    // to readings already started and must get through even when the limit is reached; only a new
    // start of readings is held back.
    if (id == CommandId::BackTranslate) {
        assist->GetVerifyTranMgr().Start(AssistRun::Mode::Interactive);
        return;
    }
    if (id == CommandId::ReadingsAnswered) {
        assist->GetAssignTranMgr().OnEngineAnswered();
        return;
    }
    if (isLimitReached())
        CmsgApi::instance().Display(GetEdit()->window().messageOwner(), MessageKind::Box,
                                    MessageId::TooManyForReadings,
                                    {GetTranKind() == DirectionEJ ? "EJ" : "JE"});
    else
        assist->GetAssignTranMgr().Start(AssistRun::Mode::Interactive);
}

void CcmdTrs::execTrsRun(CommandId id)
{
    CcmdTrsState* run = GetView()->translationRun();
    CqvDeskEdit* pane = GetEdit();
    // A run needs an engine in use and a translation memory that is not being searched; otherwise
    // the command does nothing.
    if (!run || !pane || !pane->owner().isEngineInUse() || pane->owner().isMemorySearching())
        return;
    // Marks and list go before the limit is tested, so they are gone even if the translation is
    // then refused.
    pane->ClearTermMarks();
    services.equivalentPane().ClearList();
    if (isLimitReached()) {
        CmsgApi::instance().Display(pane->window().messageOwner(), MessageKind::Box,
                                    MessageId::TooManyTranslations,
                                    {services.settings().engine.multiTranMax});
        return;
    }
    // A failed start is only traced; the user gets no message from here.
    if (!run->DoConduct(id, services.isShiftDown()))
        TRACE_LINE(TraceLevel::Warning, "CcmdTrs::execTrsRun DoConduct Error");
}

void CcmdTrs::execTrsDone()
{
    // An answer that comes when the view has no run is dropped.
    if (CcmdTrsState* run = GetView()->translationRun())
        run->OnAnswer();
}

void CcmdTrs::execTrsStop()
{
    // One command stops one thing: first readings or back-translation, then the translation, then
    // the English check. The check only gets its flag set, and its loop ends when it next reads
    // that.
    if (AssistRun* run = assistRun())
        run->Stop();
    else if (CcmdTrsState* run = GetView()->translationRun(); run && GetEdit()->IsTranslating())
        run->DoStop();
    else if (EnglishChecker* checker = services.englishChecker(); checker && checker->isRunning)
        checker->DuckStopFlag = true;
}

void CcmdTrs::registerDefinedWord()
{
    CqvDeskEdit* pane = GetEdit();
    if (!pane)
        return;
    const DefinedWordProposal proposal = proposeDefinedWord({services, *GetView(), *pane});
    GetView()->registerDefinedWord(proposal.headword, proposal.translation);
}

void CcmdTrs::execTrsLock(CommandId id)
{
    struct Lock
    {
        LockKind kind;
        std::u16string name;
    };
    // Whatever is not one of the two locks means unlocking, so an ID added to this row of the
    // table would unlock too.
    const Lock lock = id == CommandId::LockForTranslation ? Lock{LockKind::Translation, u"翻訳ロック"}
                      : id == CommandId::LockByUser       ? Lock{LockKind::User, u"ユーザーロック"}
                                                          : Lock{LockKind::None, u"翻訳ロックを解除"};
    CqvDeskEdit* pane = GetEdit();
    if (!pane || pane->IsEmptyDocument())
        return;
    const auto [first, last] = pane->GetSelectedSentences();
    CmsgApi& messages = CmsgApi::instance();
    void* const owner = pane->window().messageOwner();
    // A single sentence is locked as a new undo step of its own; several go to the model as one
    // range. The message names one number or both ends accordingly.
    if (first == last) {
        pane->model().SetLock(atSentence(first), lock.kind, CdataNBase::Action::New);
        messages.Display(owner, MessageKind::StatusLine, MessageId::LockChanged, {first, lock.name});
    } else {
        pane->model().SetLockRange(first, last, lock.kind);
        messages.Display(owner, MessageKind::StatusLine, MessageId::LocksChanged, {first, last, lock.name});
    }
}
