// The start, the steps from sentence to sentence and the end of a run.
#include "client/trm/run/translation_run.h"

#include "client/edit/desk_edit.h"
#include "outside/kelpra/message_ids.h"
#include "platform/window/command_ids.h"

#include <algorithm>

using namespace model;

namespace {

// The kind that a command gives to all sentences of its run.
std::optional<std::uint16_t> kindOf(CommandId command)
{
    // The commands without a subject continue the numbering of kinds here: TranslatePassive
    // becomes 11 and the commands after it count on from there.
    constexpr int FirstWithoutSubject = 11;
    switch (command) {
    case CommandId::TranslateNormally:
        return 0;
    case CommandId::TranslateAsTitle:
        return 1;
    case CommandId::TranslateAsListItem:
        return 2;
    case CommandId::TranslateAsClaim:
        return 3;
    default:
        break;
    }
    // Both ranges are computed by distance from their first command, so they depend on the order
    // of the command numbers. SubjectGiven becomes 1, the command after it 2.
    const int number = commandNumber(command);
    if (command >= CommandId::SubjectGiven && command <= CommandId::SubjectThey)
        return number - commandNumber(CommandId::SubjectGiven) + 1;
    if (command >= CommandId::TranslatePassive && command <= CommandId::OmitSubjectThirdPerson)
        return number - commandNumber(CommandId::TranslatePassive) + FirstWithoutSubject;
    // No value differs from 0: TranslateNormally gives kind 0 to the whole run, while other
    // commands start a run without a kind of its own.
    return std::nullopt;
}

std::u16string working(const RunFrame::BatchFile& file)
{
    if (!file.count)
        return u"翻訳中";
    return platform::fromUtf8("ファイル翻訳中 " + std::to_string(file.number) + "/" +
                              std::to_string(file.count) + " ");
}

// The same number means different things in the two directions: 2 is a list item from English, but
// a given subject from Japanese. Numbers without a message of their own, such as 0 or 10, get the
// general one.
MessageId messageOfOne(int engineType, int kind)
{
    if (engineType == DirectionEJ)
        switch (kind) {
        case 1:
            return MessageId::TranslatedAsTitle;
        case 2:
            return MessageId::TranslatedAsListItem;
        case 3:
            return MessageId::TranslatedAsClaim;
        default:
            return MessageId::SentenceTranslated;
        }
    if (kind >= 1 && kind <= 9)
        return MessageId::TranslatedWithSubject;
    if (kind == 11)
        return MessageId::TranslatedAsPassive;
    return kind >= 12 && kind <= 15 ? MessageId::TranslatedWithoutSubject : MessageId::SentenceTranslated;
}

} // namespace

CcmdTrsState::~CcmdTrsState()
{
    // A sentence still with the engine is broken off before the lock is given back. Unlike end(),
    // this shows no message and does not call runEnded().
    if (state == State::Conduct)
        frame.engine()->Request(EngineRequest::BreakTranslate);
    if (state != State::Done)
        leaveEngine();
}

LineAddress CcmdTrsState::line() const
{
    return atSentence(frame.status().current);
}

CdataNBase& CcmdTrsState::text() const
{
    return frame.edit().model();
}

bool CcmdTrsState::isOne() const
{
    return frame.status().first == frame.status().last;
}

bool CcmdTrsState::stopRequested() const
{
    return frame.status().flags & DtrsStatus::StopRequested;
}

void CcmdTrsState::show(unsigned kind, MessageId id, std::initializer_list<MessageArgument> arguments)
{
    CmsgApi::instance().Display(frame.edit().window().messageOwner(), kind, id, arguments);
}

// Start

bool CcmdTrsState::DoConduct(CommandId started, bool withoutMemory)
{
    // The lock is tried last, since it may show a box and has to be given back. A start refused by
    // an earlier test leaves nothing to undo.
    if (isTranslating() || !frame.engine() || text().GetSentCount() == 0 || !lockEngine())
        return false;
    state = State::Working;
    command = started;
    announced = 0;
    startCaret = frame.edit().GetCaretPos();

    DtrsStatus& status = frame.status();
    // Clears what an earlier run may have left before the mode, the kind and the range are set.
    status = {};
    const std::optional<std::uint16_t> kind = kindOf(command);
    status.runMode = kind ? DtrsStatus::RunWithKind : DtrsStatus::Run;
    status.kind = kind.value_or(0);
    status.noMemory = withoutMemory;
    chooseRange(command);

    frame.edit().SetWaitCursor(true);
    frame.ShowProgress(0, 0, frame.batchFile().count ? u"ファイル翻訳開始" : u"翻訳開始");
    frame.setTranslating(true);
    // This can already end the run, for example after a fatal step. ShowProgress() therefore
    // checks the state itself, and the result is still true because the run did start.
    translateCurrent();
    ShowProgress();
    return true;
}

void CcmdTrsState::chooseRange(CommandId started)
{
    CqvDeskEdit& edit = frame.edit();
    const int count = edit.GetNumberedCount();
    // The selection is the range unless the command asks for the whole document or for all from
    // the caret on.
    CeditNEditBase::SentenceRange range = edit.GetSelectedSentences();
    if (started == CommandId::TranslateAll)
        range = {1, count};
    else if (started == CommandId::TranslateFromCaret)
        range = {edit.GetCaretSentence(), count};

    DtrsStatus& status = frame.status();
    // The last sentence is held between the first one and the count. With 7 sentences, a range of
    // 3 to 9 becomes 3 to 7.
    status.first = status.current = std::clamp(range.first, 1, count);
    status.last = std::clamp(range.last, status.first, count);
}

// True means that the lock is held until leaveEngine(). On failure a box gives the engine's own
// reason, or "busy" when its result code has no message.
bool CcmdTrsState::lockEngine()
{
    CMorvaneBase& engine = *frame.engine();
    if (engine.Request(EngineRequest::Lock))
        return true;
    const CmsgApi::EngineMessage message = CmsgApi::GetId(engine.GetResultCode());
    show(MessageKind::Box | MessageKind::Error, message.id.value_or(MessageId::EngineBusy));
    return false;
}

// From sentence to sentence

void CcmdTrsState::translateCurrent()
{
    // Working tells DoStop() that a step is still on the call stack. Events may arrive during a
    // search of the memory, and ending the run then would pull its status from under
    // doTranslateOne().
    state = State::Working;
    const Step step = doTranslateOne();
    // A stop requested during the step goes before its result, so no further sentence is begun.
    if (stopRequested()) {
        // The engine already has the sentence; only in Conduct does carryOutStop() break it off.
        if (step == Step::Sent)
            state = State::Conduct;
        carryOutStop();
        return;
    }
    switch (step) {
    case Step::Sent:
        state = State::Conduct;
        break;
    case Step::Finished:
        SkipToNext();
        break;
    case Step::Fatal:
        end(End::Failed);
        break;
    }
}

void CcmdTrsState::advance()
{
    // Reached only through OnNext(), which is why the end of a run after a skipped sentence also
    // comes from the event loop.
    DtrsStatus& status = frame.status();
    if (status.current >= status.last) {
        end(End::Finished);
        return;
    }
    ++status.current;
    translateCurrent();
}

// Long rows of locked or known sentences must not keep the window from its events.
void CcmdTrsState::SkipToNext()
{
    state = State::Skip;
    frame.postNext();
}

void CcmdTrsState::OnNext()
{
    // A posted call can arrive after a stop has ended the run. It then finds another state and
    // does nothing.
    if (state == State::Skip)
        advance();
}

void CcmdTrsState::OnTimeOut()
{
    // A time-out counts only while the engine has a sentence.
    if (state != State::Conduct)
        return;
    // Conduct is left before the engine is told to break off, so a stop that comes meanwhile only
    // sets its flag and does not break off a second time.
    state = State::Working;
    TRACE_LINE(TraceLevel::Warning, "--- 一文翻訳時のタイムアウト発生 ---");
    frame.engine()->Request(EngineRequest::BreakTranslate);
    failed(EngineResult::TimedOut);
}

void CcmdTrsState::ShowProgress()
{
    if (!isTranslating())
        return;
    // Sentences 3 to 6 with 4 in work show 3 of 8; with the last one in work it is 7 of 8.
    const DtrsStatus& status = frame.status();
    // The sentence in work counts half: the full count would be the end.
    frame.ShowProgress(2 * (status.current - status.first) + 1, 2 * (status.last - status.first + 1),
                       working(frame.batchFile()));
    // The status line is written only from the user's active window, and not over a result that is
    // already shown there.
    if (!frame.isActive() || status.oneShown)
        return;
    if (isOne())
        show(MessageKind::StatusLine, MessageId::TranslatingSentence, {status.current});
    else
        show(MessageKind::StatusLine, MessageId::TranslatingSentences,
             {status.current, status.last - status.current});
}

// End

void CcmdTrsState::DoStop()
{
    if (state == State::Done)
        return;
    // In Conduct and Skip the run is only waiting for an event, so it can end at once.
    if (state != State::Working) {
        carryOutStop();
        return;
    }
    // Within a step the stop is only noted, and translateCurrent() carries it out when the step
    // comes back. A search of the memory is asked to come back early.
    DtrsStatus& status = frame.status();
    status.flags |= DtrsStatus::StopRequested;
    if (status.flags & DtrsStatus::AnsweredByMemory)
        frame.memory()->TMStop();
}

void CcmdTrsState::carryOutStop()
{
    if (state == State::Conduct)
        frame.engine()->Request(EngineRequest::BreakTranslate);
    CmsgApi::instance().Beep();
    end(End::Stopped);
}

// Shared by end() and the destructor. The timer goes first, so that it does not fire for a run
// that is over; a failed unlock is only logged.
void CcmdTrsState::leaveEngine()
{
    frame.stopResponseTimer();
    if (!frame.engine()->Request(EngineRequest::UnLock))
        TRACE_LINE(TraceLevel::Warning, "eRequestTypeUnLock failed");
    frame.setTranslating(false);
}

// The order matters: the messages still read the status, so it is cleared after them, and
// runEnded() comes last because a new run may start inside it.
void CcmdTrsState::end(End how)
{
    CqvDeskEdit& edit = frame.edit();
    DtrsStatus& status = frame.status();
    takeBackCut();
    edit.SetTranslatingSentence(0);
    if (CeditNEditBase* other = edit.partner())
        other->SetTranslatingSentence(0);
    edit.ClearHighlights(true);
    edit.ClearMarkedSentence();
    // After a stop, or a failure before the last sentence, the caret stays where the run has
    // brought it.
    if (how != End::Stopped && status.current == status.last)
        restoreCaret();
    leaveEngine();
    // The lock is given back before the engine itself. The result tells showEnd() whether the
    // window gave up its engine.
    const bool released = frame.releaseEngine();
    frame.ShowProgress(1, 1, how == End::Finished ? u"翻訳終了" : u"翻訳中止");
    if (how == End::Finished) {
        showEnd(released);
    } else {
        // A run that was stopped or failed names the sentence it had reached. The counts are added
        // only for a range of several sentences.
        std::u16string text = CmsgApi::LoadString(MessageId::TranslationStopped, {status.current});
        if (!isOne()) {
            addMemoryHits(text);
            addFailures(text);
        }
        CmsgApi::instance().Display(edit.window().messageOwner(), MessageKind::StatusLine, text);
    }

    // Only the plain Translate command, finished on a single sentence, reports its number; in all
    // other cases 0 keeps the readings and the back-translation from following.
    const bool translatedOne = how == End::Finished && isOne() && command == CommandId::Translate;
    // Built before the status is cleared, since it takes the sentence number from there.
    const RunFrame::RunEnd ended{how == End::Stopped, translatedOne ? status.current : 0};
    status = {};
    // Done has to be set before runEnded(), or DoConduct() would refuse a run started from there.
    state = State::Done;
    edit.SetWaitCursor(false);
    edit.OnCaretMoved();
    frame.runEnded(ended);
}

// The caret goes to the start of the first sentence, on the side where it was. Only for a single
// sentence that held the caret before is the place within the line kept.
void CcmdTrsState::restoreCaret()
{
    const DtrsStatus& status = frame.status();
    TextPosition caret{atSentence(status.first), 0, startCaret.side};
    if (isOne() && startCaret.line == caret.line) {
        const std::string shown = text().GetDisplayText(caret.line, caret.side);
        // The text may have become shorter. Unit 12 in a text of 8 bytes becomes 8, and a place
        // inside a character moves back to its start.
        const auto unit = static_cast<std::size_t>(std::max(startCaret.unit, 0));
        caret.unit = static_cast<int>(platform::characterStart(shown, std::min(unit, shown.size())));
    }
    frame.edit().MoveCaret(caret);
    frame.edit().ScrollToCaret();
}

void CcmdTrsState::showEnd(bool released)
{
    const DtrsStatus& status = frame.status();
    // The user is elsewhere, and has not seen why the only sentence was skipped.
    const bool skippedUnseen = released && status.lockedSkipped;
    // The message shown for the only sentence stays, unless it was a skip that the user could not
    // see.
    if (isOne() && status.oneShown && !skippedUnseen)
        return;
    const bool memoryOnly = frame.sources().isMemoryOnly;
    // For an unseen skip the summary is used even for one sentence, because it names the locked
    // ones.
    std::u16string text = isOne() && !skippedUnseen ? textOfOne(memoryOnly) : summary(memoryOnly);
    addMemoryHits(text);
    addFailures(text);
    const bool isWarning = memoryOnly || status.failed;
    CmsgApi::instance().Display(
        frame.edit().window().messageOwner(),
        MessageKind::StatusLine | (isWarning ? MessageKind::Warning : MessageKind::Information), text);
}

void CcmdTrsState::addMemoryHits(std::u16string& text) const
{
    const int hits = frame.status().fromMemory;
    // A count of 0 is worth telling only when the memory was the sole source, and only behind
    // another text.
    if (hits || (frame.sources().isMemoryOnly && !text.empty()))
        text += CmsgApi::LoadString(MessageId::SentencesFromMemory, {hits});
}

void CcmdTrsState::addFailures(std::u16string& text) const
{
    const DtrsStatus& status = frame.status();
    if (status.failed)
        text += (text.empty() ? u"" : u" ") +
                CmsgApi::LoadString(MessageId::SentencesNotTranslated, {status.failed, status.firstFailed});
}

std::u16string CcmdTrsState::textOfOne(bool memoryOnly) const
{
    const DtrsStatus& status = frame.status();
    // Empty, so that the message about the failure stands alone, without a leading space.
    if (status.failed)
        return {};
    return CmsgApi::LoadString(memoryOnly ? MessageId::MemorySearchedForSentence
                                          : messageOfOne(frame.engine()->GetEngineType(), status.kind),
                               {status.last});
}

std::u16string CcmdTrsState::summary(bool memoryOnly) const
{
    const DtrsStatus& status = frame.status();
    const int first = status.first, last = status.last;
    const int locked = status.lockedSkipped, busy = status.memoryBusySkipped;
    // A run with the memory only does not report locked or busy sentences.
    if (memoryOnly)
        return CmsgApi::LoadString(MessageId::MemorySearchedForSentences, {first, last});
    // Tested before the single cases, as either of them would hide the other count.
    if (locked && busy)
        return CmsgApi::LoadString(MessageId::TranslatedButLockedAndBusy, {first, last, locked, busy});
    if (locked)
        return CmsgApi::LoadString(MessageId::TranslatedButLocked, {first, last, locked});
    if (busy)
        return CmsgApi::LoadString(MessageId::TranslatedButMemoryBusy, {first, last, busy});
    return CmsgApi::LoadString(MessageId::SentencesTranslated, {first, last});
}
