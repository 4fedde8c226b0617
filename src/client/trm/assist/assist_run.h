// The common way of readings and back-translations: from the start through the engine to a page.
//
// A run works on one or more sentences, one after another. It never waits: the page's timer calls Step(), the
// engine's completion command OnEngineAnswered(). While it is on, its document's window counts as
// translating. An engine that is busy is asked again for about a second, one that does not answer is given up
// after one and a half times its time-out.
#pragma once

#include "client/edit/desk_edit.h"
#include "client/trm/assist/assist_host.h"
#include "client/trm/run/run_frame.h"

#include <chrono>
#include <optional>

class AssistRun
{
public:
    static constexpr std::chrono::milliseconds StepTime{50};

    virtual ~AssistRun() = default;
    AssistRun(const AssistRun&) = delete;
    AssistRun& operator=(const AssistRun&) = delete;

    enum class Mode {
        Interactive, // the user's command: works visibly, and brings its page to the front
        Automatic,   // after a translated sentence, when the page is in front anyway
    };
    void Start(Mode);
    void Stop();
    bool Step(); // false: no run is on
    void OnEngineAnswered();
    void OnWindowClosed(const RunFrame&);

    bool isRunning() const { return state != State::Idle; }
    bool isRunning(const RunFrame* window) const { return isRunning() && window == frame; }

    // The page, when no run is on
    void ShowGuidance();
    void ClearPane();
    void RefreshPane(); // the active window's result, in the present fonts and colours, else the guidance

protected:
    enum class Outcome {
        Done,
        Known, // the result is there without the engine
        Empty, // there is nothing to translate
        BadPhrases,
        NotSent,
        NoResult,
        NoWords, // the engine does not tell which words belong together
        Stopped,
        Busy,
        EngineFailed,
    };
    struct Texts
    {
        std::u16string name; // of what the run does
        std::u16string_view noDocument;
        std::u16string_view empty, stopped; // failures
    };
    AssistRun(AssistHost& host, const Texts& texts) : host(host), texts(texts) {}

    // The steps of a run. All but the last two are called while the window is there.
    virtual bool begin(CeditNEditBase::SentenceRange&) = 0; // false: not these sentences, as the user knows
    virtual Outcome openEngine() = 0;
    virtual Outcome request(int sentence) = 0; // may handle events, in which the window closes
    virtual Outcome receive() = 0;
    virtual CMorvaneBase* engine() = 0; // null: none
    virtual void closeEngine() = 0;     // whatever openEngine() has done
    virtual std::u16string resultPage() const = 0;

    Outcome send(EngineRequest, CMorvaneParam&, Outcome failure);

    AssistHost& host;
    RunFrame* frame = nullptr; // of the last run, until it closes

private:
    enum class State { Idle, Opening, Requesting, Waiting, Answered, Ending };

    bool advance(); // false: the state stays for now
    bool settle(Outcome, State next);
    bool fail(Outcome);
    bool nextSentence();
    bool requestCurrent();
    bool waitForAnswer();
    bool receiveAnswer();
    void end();
    void showWorking();
    void leaveWindow();
    void restoreCaret();
    void report();
    std::u16string working() const { return texts.name + u"中"; }
    std::u16string situation() const;
    std::u16string_view textOf(Outcome) const;

    const Texts texts;
    State state = State::Idle;
    Mode mode = Mode::Interactive;
    int first = 0, last = 0, current = 0;
    std::optional<model::TextPosition> caret; // to come back to
    Outcome failure = Outcome::Done;
    int busyAnswers = 0;
    std::chrono::milliseconds waited{0};
    bool stopWanted = false;
    bool isStepping = false; // events may be handled in a step
    bool hasResult = false;  // for RefreshPane()
};
