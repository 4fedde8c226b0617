// The translation run of a document window, from a start command to the last sentence.
//
// A run takes one sentence at a time: from the memory when it knows the sentence, else from the engine, which
// answers later. Between two sentences the event loop goes on, so the window stays alive and can stop the run
// at any moment. How far a run has come stands in the frame's DtrsStatus.
//
// The frame owns this object and outlives it; destroying it ends a run. Not to be destroyed from within one
// of its own calls to the frame, the memory or CmsgApi.
#pragma once

#include "client/data/model/positions.h"
#include "client/trm/run/run_frame.h"
#include "outside/kelpra/kelpra.h"

class CdataNBase;

class CcmdTrsState
{
public:
    explicit CcmdTrsState(RunFrame& frame) : frame(frame) {}
    ~CcmdTrsState();
    CcmdTrsState(const CcmdTrsState&) = delete;
    CcmdTrsState& operator=(const CcmdTrsState&) = delete;

    bool isTranslating() const { return state != State::Done; }

    // Starts a run for one of the translation commands. False when there is none: a run is on, the window has
    // no engine or no sentence, or the engine is in use, which the user is told.
    bool DoConduct(CommandId command, bool withoutMemory);
    void DoStop();

    void ShowProgress(); // the frame asks for it every now and then

    void OnAnswer(); // the engine has posted the completion command
    void OnNext();
    void OnTimeOut();

private:
    enum class State {
        Done,    // no run
        Working, // in one of the steps below; events of a message box or the memory change nothing
        Conduct, // the engine has a sentence
        Skip,    // the next sentence was posted
    };
    // What became of a sentence.
    enum class Step {
        Sent,     // to the engine
        Finished, // translated by the memory, or skipped
        Fatal,    // the run cannot go on
    };

    model::LineAddress line() const;
    CdataNBase& text() const;
    bool isOne() const;
    bool stopRequested() const;

    void chooseRange(CommandId command);
    bool lockEngine();

    // One sentence
    void translateCurrent();
    Step doTranslateOne();
    void showCurrent();
    bool skipsLocked();
    bool splitLong();
    enum class Lookup { Hit, NoHit, Unavailable };
    Lookup searchMemory(const std::string& source);
    void storeHit(const TranslationMemory::Hit&);
    bool asksMemory(model::LineAddress line, int kind) const;
    Step askEngine();
    void announceNext();
    Step refused(int code);
    void clearTranslation();
    void countFailure(); // for the report at the end

    // The engine's answer
    void storeResult(const CMorvaneParam&);
    void failed(int code);
    void showError(int code);
    bool SplitSentence();
    void takeBackCut(); // when the parts were not translated either

    // On to the next one, and the end
    void advance();
    void SkipToNext();
    void carryOutStop();
    void leaveEngine();
    enum class End {
        Finished,
        Stopped, // by the user
        Failed,  // by the engine, which the user was told
    };
    void end(End how);
    void restoreCaret();
    void showEnd(bool released);
    void addFailures(std::u16string& text) const;
    void addMemoryHits(std::u16string& text) const;
    std::u16string textOfOne(bool memoryOnly) const;
    std::u16string summary(bool memoryOnly) const;
    void show(unsigned kind, MessageId, std::initializer_list<MessageArgument> = {});

    RunFrame& frame;
    State state = State::Done;
    CommandId command{};
    model::TextPosition startCaret;
    int announced = 0; // the last sentence that the engine was told to expect
};
