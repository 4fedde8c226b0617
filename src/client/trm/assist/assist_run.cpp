/*
 * Runs an assist job over a range of sentences, one engine request at a time, without blocking the
 * window. Start() prepares the window and the host's timer then calls Step(), which lets advance()
 * carry the state from Opening through Requesting, Waiting and Answered for each sentence to
 * Ending. Stop(), OnEngineAnswered() and OnWindowClosed() may come in between; the first two only
 * leave a note for the next step. end() is where each run finishes, whether it succeeded, failed
 * or lost its window. Afterwards hasResult decides whether the page shows a result or guidance.
 */
#include "client/trm/assist/assist_run.h"

#include "outside/kelpra/kelpra.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <utility>

using namespace model;

namespace {

constexpr int MostBusyAnswers = 20;

} // namespace

// Start and stop

void AssistRun::Start(Mode newMode)
{
    if (isRunning() || (newMode == Mode::Automatic && !host.isTabActive()))
        return;
    RunFrame* const window = host.activeWindow();
    if (!window || !window->status().isIdle())
        return;
    CqvDeskEdit& edit = window->edit();
    const unsigned selected = edit.GetSelectionFlags();
    // A mere highlight counts as no selection. The caret then returns to its place after the run;
    // with a real selection it goes to the start of the first sentence.
    const bool isCaretSentence = !selected || selected & SelectionFlag::Highlight;
    CeditNEditBase::SentenceRange range = edit.GetSelectedSentences();
    if (!begin(range)) {
        if (host.isBarVisible())
            ShowGuidance();
        return;
    }

    frame = window;
    mode = newMode;
    first = current = range.first;
    last = range.last;
    caret = isCaretSentence ? std::optional(edit.GetCaretPos()) : std::nullopt;
    failure = Outcome::Done;
    busyAnswers = 0;
    stopWanted = hasResult = false;
    state = State::Opening;
    // Makes the window busy, so that another Start() on it is turned away until leaveWindow()
    // resets the status.
    frame->status() = {.runMode = DtrsStatus::Run};
    host.showBar();
    host.ShowMessage(working());
    edit.SetWaitCursor(true);
    if (mode == Mode::Interactive) {
        host.SelectTab();
        edit.SelectSentences(first, last);
        frame->ShowProgress(0, 0, texts.name + u"開始");
        frame->animateTab(true);
    }
    host.StartRefreshTimer();
}

void AssistRun::Stop()
{
    if (!isRunning())
        return;
    // The run goes on until the next step sees this, because a step may be under way right now.
    stopWanted = true;
    if (frame && frame->status().flags & DtrsStatus::AnsweredByMemory)
        frame->memory()->TMStop();
}

void AssistRun::OnEngineAnswered()
{
    // An answer in another state belongs to no open request and is ignored. The work is left to
    // Step().
    if (state == State::Waiting)
        state = State::Answered;
}

void AssistRun::OnWindowClosed(const RunFrame& window)
{
    if (&window != frame)
        return;
    if (isRunning()) {
        if (engine())
            engine()->Request(EngineRequest::BreakTranslate);
        closeEngine();
    }
    frame = nullptr;
    hasResult = false;
    // Inside a step the callers up the stack still use the run, so Step() itself ends it when they
    // have returned.
    if (isRunning() && !isStepping)
        end();
}

// Steps

bool AssistRun::Step()
{
    // A step can handle events and so be called from within itself. True keeps the timer going.
    if (isStepping)
        return true;
    isStepping = true;
    // True from advance() means go on at once, false means wait for the next call.
    while (isRunning() && frame && advance()) {
    }
    isStepping = false;
    if (isRunning() && (!frame || state == State::Ending))
        end();
    return isRunning();
}

bool AssistRun::advance()
{
    // Checked before the state, so that a stop works everywhere. Only in Waiting is there a
    // request for the engine to break off.
    if (stopWanted && state != State::Ending) {
        if (state == State::Waiting)
            engine()->Request(EngineRequest::BreakTranslate);
        return fail(Outcome::Stopped);
    }
    switch (state) {
    case State::Opening:
        return settle(openEngine(), State::Requesting);
    case State::Requesting:
        return requestCurrent();
    case State::Waiting:
        return waitForAnswer();
    case State::Answered:
        return receiveAnswer();
    case State::Ending:
    case State::Idle:
        break;
    }
    return false;
}

bool AssistRun::requestCurrent()
{
    // Not shown again while the same sentence is retried because the engine was busy.
    if (mode == Mode::Interactive && !busyAnswers)
        showWorking();
    const Outcome outcome = request(current);
    // The window may have closed or a stop been asked for during request(). Step() or the next
    // advance() deals with it.
    if (!frame || stopWanted)
        return true;
    // Empty sentences are skipped within a range: of 4 to 6 with 5 empty, 6 comes next. A single
    // empty one is reported.
    if (outcome == Outcome::Known || (outcome == Outcome::Empty && first != last))
        return nextSentence();
    waited = {};
    return settle(outcome, State::Waiting);
}

bool AssistRun::waitForAnswer()
{
    // Counts steps, not clock time. A time-out of 60 seconds gives up after 90.
    waited += StepTime;
    if (waited < frame->sources().engineTimeOut * 3 / 2)
        return false;
    engine()->Request(EngineRequest::BreakTranslate);
    return fail(Outcome::NoResult);
}

bool AssistRun::receiveAnswer()
{
    const Outcome outcome = receive();
    if (outcome == Outcome::Done)
        return nextSentence();
    if (outcome != Outcome::Busy)
        return fail(outcome);
    // The time waited so far is kept, so late answers cannot put off the time-out.
    state = State::Waiting; // it was the late answer to an earlier request
    return false;
}

bool AssistRun::settle(Outcome outcome, State next)
{
    // The first 20 busy answers in a row leave the state alone, so the next step tries again; the
    // 21st fails.
    if (outcome == Outcome::Busy && ++busyAnswers <= MostBusyAnswers)
        return false;
    busyAnswers = 0;
    if (outcome != Outcome::Done)
        return fail(outcome);
    state = next;
    return true;
}

bool AssistRun::fail(Outcome outcome)
{
    failure = outcome;
    // The true that follows brings advance() to Ending, which stops the loop in Step() so that
    // end() can run.
    state = State::Ending;
    return true;
}

bool AssistRun::nextSentence()
{
    // Past the last sentence the failure is still Done, which report() takes as success.
    state = ++current <= last ? State::Requesting : State::Ending;
    return true;
}

AssistRun::Outcome AssistRun::send(EngineRequest request, CMorvaneParam& parameter, Outcome refused)
{
    if (engine()->Request(request, &parameter))
        return Outcome::Done;
    // Busy is told apart from other refusals because settle() retries it.
    return engine()->GetResultCode() == EngineResult::Busy ? Outcome::Busy : refused;
}

void AssistRun::showWorking()
{
    CqvDeskEdit& edit = frame->edit();
    edit.ClearMarkedSentence();
    edit.SetTranslatingSentence(current);
    const TextPosition start{atSentence(current), 0, Side::Source};
    edit.MoveCaret(start, true);
    // Starts one sentence earlier, where the former mark has to go, but not before the first: for
    // 5 of 3 to 7 from 4, for 3 from 3.
    if (!edit.ScrollToPos(start))
        edit.RedrawEdited(atSentence(std::max(current - 1, first)), 0, RedrawPart::Everything);
    frame->ShowProgress(current - first, last - first + 1, working());
}

// End

void AssistRun::end()
{
    closeEngine();
    if (frame)
        leaveWindow();
    state = State::Idle; // first: what follows may show a box, and handle events
    if (frame)
        report();
    else
        RefreshPane();
}

void AssistRun::leaveWindow()
{
    CqvDeskEdit& edit = frame->edit();
    if (mode == Mode::Interactive) {
        frame->ShowProgress(1, 1, texts.name + u"終了");
        frame->animateTab(false);
    }
    edit.SetWaitCursor(false);
    for (CeditNEditBase* pane : {static_cast<CeditNEditBase*>(&edit), edit.partner()})
        if (pane)
            pane->SetTranslatingSentence(0);
    edit.ClearHighlights(true);
    restoreCaret();
    frame->status() = {};
    // Automatic runs leave the focus where the user has it.
    if (mode == Mode::Interactive && frame->isActive())
        edit.Activate();
}

void AssistRun::restoreCaret()
{
    frame->edit().MoveCaret(caret.value_or(TextPosition{atSentence(first), 0, Side::Source}));
    frame->edit().ScrollToCaret();
}

void AssistRun::report()
{
    if (failure == Outcome::Done) {
        host.showBar();
        // Must be set before RefreshPane(), which would show the guidance otherwise.
        hasResult = true;
        RefreshPane();
    } else if (host.isBarVisible()) {
        host.ShowMessage(textOf(failure));
    } else {
        CmsgApi::instance().Display(frame->edit().window().messageOwner(), MessageKind::Box,
                                    std::u16string(textOf(failure)));
    }
}

std::u16string_view AssistRun::textOf(Outcome outcome) const
{
    switch (outcome) {
    case Outcome::Empty:
        return texts.empty;
    case Outcome::BadPhrases:
        return u"原文のフレーズ情報が不正です。";
    case Outcome::NotSent:
        return u"翻訳処理に失敗しました。";
    case Outcome::NoResult:
        return u"翻訳情報の取得に失敗しました。";
    case Outcome::NoWords:
        return u"対訳情報の生成に失敗しました。";
    case Outcome::Stopped:
        return texts.stopped;
    case Outcome::Busy:
        return u"翻訳エンジンが使用中です。";
    case Outcome::EngineFailed:
        return u"翻訳エンジンエラーが発生しました。";
    case Outcome::Done:
    case Outcome::Known:
        break;
    }
    return {};
}

// The page

void AssistRun::ShowGuidance()
{
    if (isRunning())
        return;
    hasResult = false;
    host.ShowMessage(situation());
}

void AssistRun::ClearPane()
{
    if (isRunning())
        return;
    hasResult = false;
    host.ShowMessage({});
}

void AssistRun::RefreshPane()
{
    if (!host.isBarVisible())
        return;
    // A result implies a window, since OnWindowClosed() clears both. While another window is
    // active the result is only hidden and can come back.
    if (!isRunning() && hasResult && frame->isActive())
        host.WriteHtml(resultPage());
    else
        host.ShowMessage(situation());
}

std::u16string AssistRun::situation() const
{
    if (isRunning())
        return working();
    switch (host.activeDocument()) {
    case AssistHost::Document::None:
        return std::u16string(texts.noDocument);
    case AssistHost::Document::WebPage:
        return u"Web検索ウィンドウに対しては、" + texts.name + u"は実行できません。";
    case AssistHost::Document::Text:
        break;
    }
    return u"文にカーソルを置き、" + texts.name + u"ボタンを押してください。";
}
