/*
 * Drives a translation run from its start to its end without a window or a real engine. The
 * fixture is itself the frame of the run: whatever the run posts goes into a queue, and
 * handleEvents plays it back as calls of OnNext and OnAnswer. A scripted engine and a fake memory
 * supply the answers, and the tests hold them back, refuse them or let the time run out. The
 * results are then read from the pane's sentences, the messages shown and the ends reported. A
 * test that lets a run finish or stops it mostly closes with expectIdle, which looks for anything
 * left behind.
 */
#include "client/trm/run/translation_run.h"
#include "outside/kelpra/message_ids.h"
#include "platform/window/command_ids.h"

#include "outside/morvane/scripted_engine.h"
#include "tests/client/edit/pane_fixture.h"

using namespace model;

namespace {

// Answers from a map whose keys are source texts in CP932, and counts searches and stops so that
// tests can tell whether the memory was asked at all.
class FakeMemory : public TranslationMemory
{
public:
    bool busy = false;
    std::map<std::string, Hit> hits;
    std::function<void()> meanwhile;
    int searches = 0, stops = 0;

    bool isBusy() const override { return busy; }
    std::optional<Hit> TMSrch2(CMorvaneBase&, const std::string& source, int) override
    {
        ++searches;
        // Runs in the middle of a search, after it is counted and before it answers. A stop made
        // here is still followed by a hit, which the run has to discard.
        if (meanwhile)
            meanwhile();
        const auto found = hits.find(source);
        return found == hits.end() ? std::nullopt : std::optional(found->second);
    }
    void TMStop() override { ++stops; }
};

// Steps and answers wait in a queue, as in a window's event loop.
class RunTest : public PaneTest, public RunFrame, public MorvaneClient
{
protected:
    void SetUp() override
    {
        open();
        settings.engineTimeOut = std::chrono::seconds(10);
    }
    // Adds the sentence and teaches the engine its translation. A sentence added with plain add is
    // unknown to the engine unless a test teaches it.
    void addKnown(std::u16string_view source, std::u16string_view translation, int flags = 0)
    {
        add(source, {}, flags);
        engine_.translates(sjis(source), sjis(translation));
    }
    void handleEvents()
    {
        // Events may post further events, and those are run in the same call. With holdAnswers
        // set, the queue runs dry while the run is still waiting, and the call returns in that
        // state.
        while (!events.empty()) {
            const auto event = std::move(events.front());
            events.pop_front();
            event();
        }
    }
    // Expects the run to start, so a test of a refused start calls DoConduct itself.
    void translate(CommandId command = CommandId::TranslateAll, bool withoutMemory = false)
    {
        EXPECT_TRUE(run->DoConduct(command, withoutMemory));
        handleEvents();
    }
    std::u16string targetOf(int sentence) const { return platform::fromCp932(text(sentence, target)); }
    std::uint16_t flagsOf(int sentence) const { return pane.model().GetSentFlags(atSentence(sentence)); }
    // Searches every message shown since the last clear, and a part of a text is enough. To prove
    // that a later run does not show something, clear the messages first.
    bool showed(MessageId id, std::initializer_list<MessageArgument> arguments = {}) const
    {
        const std::u16string wanted = CmsgApi::LoadString(id, arguments);
        return std::ranges::any_of(
            messages.shown(), [&](const Message& each) { return each.text.find(wanted) != wanted.npos; });
    }
    // What must hold after any end of a run, be it finished, stopped or failed: no timer is left,
    // the status record is free, and each Lock of the engine has its UnLock.
    void expectIdle() const
    {
        EXPECT_FALSE(run->isTranslating());
        EXPECT_TRUE(record.isIdle());
        EXPECT_FALSE(translating);
        EXPECT_FALSE(timer);
        EXPECT_EQ(engine_.count(EngineRequest::Lock), engine_.count(EngineRequest::UnLock));
    }

    CqvDeskEdit& edit() override { return pane; }
    DtrsStatus& status() override { return record; }
    // Returned by value, so a test changes settings between runs and the next run picks the
    // changes up.
    TranslationSources sources() const override { return settings; }
    TranslationMemory* memory() override { return &known; }
    CMorvaneBase* engine() override { return &engine_; }
    int completionCommand() const override { return commandNumber(CommandId::TranslationAnswered); }
    void setTranslating(bool on) override { translating = on; }
    bool releaseEngine() override { return false; }
    // No clock runs. The time is only noted, and a test that wants it to expire calls OnTimeOut
    // itself.
    void startResponseTimer(std::chrono::milliseconds time) override { timer = time; }
    void stopResponseTimer() override { timer.reset(); }
    // Queued and not called directly, so the run returns between its steps and a test can stop it
    // there.
    void postNext() override
    {
        events.push_back([this] { run->OnNext(); });
    }
    void postEngineCommand(int) override
    {
        events.push_back([this] { run->OnAnswer(); });
    }
    bool isActive() const override { return true; }
    void activate() override {}
    void ShowProgress(int, int, const std::u16string& text) override { progress.push_back(text); }
    BatchFile batchFile() const override { return batch; }
    void showError(const std::u16string& text) override
    {
        CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Error, text);
    }
    void runEnded(const RunEnd& end) override { ends.push_back(end); }

    ScriptedEngine engine_{DirectionEJ, this};
    FakeMemory known;
    TranslationSources settings;
    DtrsStatus record;
    bool translating = false;
    std::optional<std::chrono::milliseconds> timer;
    std::deque<std::function<void()>> events;
    std::vector<RunEnd> ends;
    std::vector<std::u16string> progress;
    BatchFile batch;
    // Declared last so that it is destroyed first: a run that is still going calls the engine and
    // the frame's timer from its destructor, and those members must still exist.
    std::unique_ptr<CcmdTrsState> run = std::make_unique<CcmdTrsState>(*this);
};

TEST_F(RunTest, TranslatesOneSentenceAndKeepsTheCaretInIt)
{
    addKnown(u"One.", u"一。");
    addKnown(u"Two.", u"二。");
    pane.MoveCaret(at(2, 2));
    translate(CommandId::Translate);
    EXPECT_EQ(targetOf(1), u"");
    EXPECT_EQ(targetOf(2), u"二。");
    // An engine translation leaves 0x101. One taken from the memory leaves 0x301, as a later test
    // shows.
    EXPECT_EQ(flagsOf(2), 0x101);
    EXPECT_EQ(pane.GetCaretPos(), at(2, 2));
    EXPECT_TRUE(showed(MessageId::SentenceTranslated, {2}));
    ASSERT_EQ(ends.size(), 1u);
    EXPECT_EQ(ends[0].sentence, 2);
    expectIdle();
}

TEST_F(RunTest, ProgressTellsWhichOfSeveralFilesIsTranslated)
{
    addKnown(u"One.", u"一。");
    translate();
    EXPECT_EQ(progress, (std::vector<std::u16string>{u"翻訳開始", u"翻訳中", u"翻訳終了"}));
    progress.clear();
    // The second of three files. The numbers appear in the middle text alone, as 2/3, while the
    // start text only changes its wording and the end text stays the same.
    batch = {2, 3};
    translate();
    EXPECT_EQ(progress,
              (std::vector<std::u16string>{u"ファイル翻訳開始", u"ファイル翻訳中 2/3 ", u"翻訳終了"}));
}

TEST_F(RunTest, RangesFollowTheCommandAndTheSelection)
{
    // TranslateAll ignores the selection, TranslateFromCaret goes from the caret's sentence, here
    // 3, to the last, and Translate takes the selected sentences.
    const struct
    {
        CommandId command;
        bool selected; // sentences 2 and 3
        std::vector<int> translated;
    } cases[] = {
        {CommandId::TranslateAll, false, {1, 2, 3, 4}},
        {CommandId::TranslateFromCaret, false, {3, 4}},
        {CommandId::Translate, true, {2, 3}},
        {CommandId::TranslateAll, true, {1, 2, 3, 4}},
    };
    for (const char16_t* each : {u"One.", u"Two.", u"Three.", u"Four."})
        addKnown(each, u"訳");
    for (const auto& each : cases) {
        // Emptied before each case, so a translation found afterwards comes from this case and
        // shows the range it covered.
        for (int i = 1; i <= 4; ++i)
            pane.model().SetText(atSentence(i), target, "", Action::New);
        pane.ResetCaret(false);
        pane.MoveCaret(at(3, 0));
        if (each.selected)
            pane.SelectSentences(2, 3);
        translate(each.command);
        std::vector<int> translated;
        for (int i = 1; i <= 4; ++i)
            if (!targetOf(i).empty())
                translated.push_back(i);
        EXPECT_EQ(translated, each.translated);
        EXPECT_TRUE(
            showed(MessageId::SentencesTranslated, {each.translated.front(), each.translated.back()}));
        expectIdle();
    }
}

// A forced kind is stored as the status of the sentence and replaces the one before: 3 for a
// claim, then 13 and 8 for the two subject commands.
TEST_F(RunTest, ForcedKindsGoToEngineAndSentence)
{
    addKnown(u"One.", u"一。");
    translate(CommandId::TranslateAsClaim);
    EXPECT_EQ(pane.model().GetSentStatus(atSentence(1)), 3);
    EXPECT_TRUE(showed(MessageId::TranslatedAsClaim, {1}));
    // Without a forced kind a sentence keeps its own.
    translate(CommandId::Translate);
    EXPECT_EQ(pane.model().GetSentStatus(atSentence(1)), 3);
    translate(CommandId::OmitSubjectFirstPerson);
    EXPECT_EQ(pane.model().GetSentStatus(atSentence(1)), 13);
    translate(CommandId::SubjectThey);
    EXPECT_EQ(pane.model().GetSentStatus(atSentence(1)), 8);
}

TEST_F(RunTest, LockedSentencesAreCountedAndKept)
{
    // The two kinds of lock protect a translation alike. The message below counts them: sentences
    // 1 to 3 were gone through and 2 of them were locked.
    add(u"One.", u"私訳", SentenceFlag::Translated | SentenceFlag::TranslationLock);
    addKnown(u"Two.", u"二。");
    add(u"Three.", u"私訳", SentenceFlag::Translated | SentenceFlag::UserLock);
    translate();
    EXPECT_EQ(targetOf(1), u"私訳");
    EXPECT_EQ(targetOf(2), u"二。");
    EXPECT_EQ(targetOf(3), u"私訳");
    EXPECT_TRUE(showed(MessageId::TranslatedButLocked, {1, 3, 2}));
    expectIdle();

    messages.clear();
    pane.MoveCaret(at(1, 0));
    translate(CommandId::Translate);
    EXPECT_TRUE(showed(MessageId::SentenceLocked));
    EXPECT_FALSE(showed(MessageId::TranslatingSentence, {1})); // would stay in its place
    EXPECT_FALSE(showed(MessageId::SentenceTranslated, {1}));
    expectIdle();
}

TEST_F(RunTest, StopAnswersAtOnceAndLateAnswersChangeNothing)
{
    addKnown(u"One.", u"一。");
    addKnown(u"Two.", u"二。");
    // The engine accepts the request but sends no notice, so the run is left waiting with its
    // timer on.
    engine_.holdAnswers = true;
    translate();
    EXPECT_TRUE(run->isTranslating());
    // SetUp gives the engine 10 seconds, and the run asks the frame for 15.
    EXPECT_EQ(timer, std::chrono::seconds(15));
    run->DoStop();
    expectIdle();
    EXPECT_EQ(engine_.count(EngineRequest::BreakTranslate), 1);
    EXPECT_TRUE(showed(MessageId::TranslationStopped, {1}));
    EXPECT_TRUE(ends.back().stopped);
    // Notices that were already under way when the run was stopped may still arrive. None of them
    // may write a translation or report a second end.
    run->OnAnswer();
    run->OnNext();
    run->OnTimeOut();
    run->DoStop();
    EXPECT_EQ(targetOf(1), u"");
    EXPECT_EQ(ends.size(), 1u);

    engine_.holdAnswers = false;
    translate();
    EXPECT_EQ(targetOf(2), u"二。");
}

TEST_F(RunTest, AStoppedRunLeavesTheUsersLastEditToUndo)
{
    for (int n = 1; n <= 9; ++n)
        addKnown(u"One.", u"一。");
    pane.MoveCaret(at(7, 0));
    input.OnText(u"X");
    engine_.holdAnswers = true;
    translate();
    run->DoStop();
    // One step back removes the typed X, so the stopped run has put nothing of its own on top of
    // it. The next step finds nothing more to undo.
    EXPECT_EQ(pane.model().Undo(), 0);
    EXPECT_EQ(text(7), "One.");
    EXPECT_EQ(pane.GetCaretSentence(), 7);
    EXPECT_LT(pane.model().Undo(), 0);
}

TEST_F(RunTest, AnswersOfAnEarlierRequestDoNotCountForTheNext)
{
    addKnown(u"One.", u"一。");
    engine_.holdAnswers = true;
    translate();
    // The notice arrives, but the result is not ready. The run must keep waiting with its timer
    // on, until answerNow brings the answer that belongs to the request.
    engine_.prepare(EngineRequest::TranslateResult, EngineResult::Busy);
    run->OnAnswer();
    EXPECT_TRUE(run->isTranslating());
    EXPECT_TRUE(timer);
    engine_.answerNow();
    handleEvents();
    EXPECT_EQ(targetOf(1), u"一。");
}

TEST_F(RunTest, SilentEngineCostsOneSentence)
{
    addKnown(u"One.", u"一。");
    addKnown(u"Two.", u"二。");
    engine_.holdAnswers = true;
    translate();
    // Released before the time runs out, so only the first sentence stays unanswered. The run
    // breaks off that request and the second one is answered as usual.
    engine_.holdAnswers = false;
    run->OnTimeOut();
    handleEvents();
    EXPECT_EQ(engine_.count(EngineRequest::BreakTranslate), 1);
    EXPECT_EQ(targetOf(1), u"");
    EXPECT_EQ(targetOf(2), u"二。");
    expectIdle();
}

TEST_F(RunTest, RefusedRequestsSkipTheSentenceOrEndTheRun)
{
    addKnown(u"One.", u"一。");
    addKnown(u"Two.", u"二。");
    addKnown(u"Three.", u"三。");
    // A prepared result is used once: the request for the first sentence is refused and the others
    // go through.
    engine_.prepare(EngineRequest::Translate, EngineResult::Busy);
    translate();
    EXPECT_EQ(targetOf(1), u"");
    EXPECT_EQ(targetOf(3), u"三。");
    EXPECT_TRUE(showed(MessageId::SentencesNotTranslated, {1, 1}));
    expectIdle();

    // These results end the run, which shows in the count: one request is made although three
    // sentences were due. The code -77 has no message of its own and is shown as a number.
    for (const int fatal : {int(EngineResult::NotStarted), -77}) {
        messages.clear();
        const int before = engine_.count(EngineRequest::Translate);
        engine_.prepare(EngineRequest::Translate, fatal);
        translate();
        EXPECT_EQ(engine_.count(EngineRequest::Translate), before + 1);
        EXPECT_FALSE(showed(MessageId::SentencesTranslated, {1, 3}));
        expectIdle();
    }
    EXPECT_TRUE(showed(MessageId::TranslationError, {1, -77}));
}

TEST_F(RunTest, TheEngineExpectsOnlyWhatWillReachItAsItStands)
{
    addKnown(u"One.", u"一。");
    add(u"Locked.", {}, SentenceFlag::UserLock);
    addKnown(u"Two.", u"二。");
    addKnown(u"My phrase.", u"句。");
    pane.model().SetPhrase(atSentence(4), 0, 2, 5, true, Action::New);
    add(u"   ");
    addKnown(u"Three.", u"三。");
    translate();
    // The sentences announced to the engine ahead of their turn. Left out are the first one, the
    // locked one, the one with a phrase and the blank one. Sentence 4 is translated all the same,
    // just not announced.
    EXPECT_EQ(engine_.expected, (std::vector<std::string>{"Two.", "Three."}));
    EXPECT_EQ(targetOf(4), u"句。");

    engine_.expected.clear();
    settings.memoryMatches = MemoryMatch::Exact; // seldom knows them
    translate();
    EXPECT_EQ(engine_.expected, (std::vector<std::string>{"Two.", "Three."}));
}

TEST_F(RunTest, WithoutTheEnginesLockNothingStarts)
{
    addKnown(u"One.", u"一。");
    // The refusal must leave nothing behind, so the status record is free and the same run can be
    // started straight afterwards.
    engine_.prepare(EngineRequest::Lock, EngineResult::Busy);
    EXPECT_FALSE(run->DoConduct(CommandId::Translate, false));
    EXPECT_TRUE(showed(MessageId::EngineBusy));
    EXPECT_TRUE(record.isIdle());
    EXPECT_FALSE(run->isTranslating());
    translate();
    EXPECT_EQ(targetOf(1), u"一。");
}

TEST_F(RunTest, HardSentenceIsCutOnceAndTriedAgain)
{
    addKnown(u"When it rains, we stay at home.", u"雨、家。");
    // Only the first result fails. The run then cuts the sentence into phrases and sends it a
    // second time, which makes two requests.
    engine_.prepare(EngineRequest::TranslateResult, EngineResult::NotTranslatable);
    translate(CommandId::Translate);
    EXPECT_EQ(engine_.count(EngineRequest::Translate), 2);
    const EnginePhrases phrases =
        std::ranges::find_if(engine_.seen.rbegin(), engine_.seen.rend(), [](const auto& seen) {
            return seen.request == EngineRequest::Translate;
        })->parameter.GetTranslatePhraseOrg();
    // Both ends are inclusive. "When it rains" takes up 0 to 12, the comma and the space are 13
    // and 14, and "we stay at home" takes up 15 to 29.
    EXPECT_EQ(phrases, (EnginePhrases{{5, 0, 12}, {5, 15, 29}}));
    EXPECT_EQ(targetOf(1), u"雨、家。");
    expectIdle();
}

TEST_F(RunTest, SentenceThatFailsInPartsTooIsLeftWithoutPhrases)
{
    // The engine does not know this sentence, so the whole and the cut attempt both fail. The
    // phrases set for the second attempt must not stay in the document.
    add(u"When it rains, we stay at home.");
    translate(CommandId::Translate);
    EXPECT_EQ(engine_.count(EngineRequest::Translate), 2);
    EXPECT_FALSE(pane.model().HasPhrases(atSentence(1), source));
    EXPECT_TRUE(showed(MessageId::EngineNotTranslatable));
    EXPECT_FALSE(showed(MessageId::SentenceTranslated, {1}));
    expectIdle();

    // Phrases of the translator's own stay.
    pane.model().SetPhrase(atSentence(1), 0, 4, 5, true, Action::New);
    translate(CommandId::Translate);
    // One request more, not two: a sentence that already has phrases is not cut, so there is no
    // second attempt.
    EXPECT_EQ(engine_.count(EngineRequest::Translate), 3);
    EXPECT_TRUE(pane.model().HasPhrases(atSentence(1), source));
}

TEST_F(RunTest, CutsLeaveTheRangeSelectedAndAStopTakesThemBack)
{
    add(u"When it snows, we stay at home.");
    add(u"When it rains, we stay at home.");
    EXPECT_TRUE(run->DoConduct(CommandId::TranslateAll, false));
    // Events are run one by one to look at the selection between them. The first answer gets
    // sentence 1 cut, the second gives it up, and the third gets sentence 2 cut.
    for (int answer = 0; answer < 3; ++answer) {
        ASSERT_FALSE(events.empty());
        const auto event = std::move(events.front());
        events.pop_front();
        event();
        EXPECT_EQ(pane.GetSelectedSentences().first, 1) << answer;
        EXPECT_EQ(pane.GetSelectedSentences().last, 2) << answer;
    }
    EXPECT_TRUE(pane.model().HasPhrases(atSentence(2), source));
    // Sentence 2 is stopped between its cut and its second attempt, so the stop has to remove the
    // phrases that the run has set.
    run->DoStop();
    EXPECT_FALSE(pane.model().HasPhrases(atSentence(2), source));
    EXPECT_TRUE(showed(MessageId::TranslationStopped, {2}));
    EXPECT_TRUE(showed(MessageId::SentencesNotTranslated, {1, 1}));
}

TEST_F(RunTest, OverlongSentenceBecomesTwo)
{
    std::u16string words;
    // 300 words of 5 characters and the 4 of the last make 1504, more than the 1024 allowed for a
    // sentence. The cut moves "Last." from second to third place, and the run must still reach it.
    for (int i = 0; i < 300; ++i)
        words += u"word ";
    add(words + u"end.");
    addKnown(u"Last.", u"終。");
    translate();
    ASSERT_EQ(pane.GetNumberedCount(), 3);
    EXPECT_LE(text(1).size(), 1024u);
    EXPECT_EQ(targetOf(3), u"終。");
    EXPECT_TRUE(showed(MessageId::SentencesTranslated, {1, 3}));
}

TEST_F(RunTest, TheMemoryIsAskedFirst)
{
    addKnown(u"One.", u"一。");
    addKnown(u"Two.", u"二。");
    settings.memoryMatches = MemoryMatch::Exact | MemoryMatch::Pattern;
    known.hits[sjis(u"One.")] = {MemoryMatch::Pattern, sjis(u"壱。"), {{0, 0, 1}}};
    translate();
    EXPECT_EQ(targetOf(1), u"壱。");
    EXPECT_EQ(flagsOf(1), 0x301);
    EXPECT_EQ(pane.model().GetPhrases(atSentence(1), target).size(), 1u);
    EXPECT_EQ(targetOf(2), u"二。");
    // Only the second sentence reaches the engine, since the first was found in the memory. Both
    // had been looked up, so searches stands at 2 from here on.
    EXPECT_EQ(engine_.count(EngineRequest::Translate), 1);
    EXPECT_TRUE(showed(MessageId::SentencesFromMemory, {1}));

    translate(CommandId::TranslateAll, true);
    EXPECT_EQ(targetOf(1), u"一。");
    EXPECT_EQ(flagsOf(1), 0x101);
    EXPECT_EQ(known.searches, 2);

    // A busy memory does not hold up the run: the engine translates, and the message says that 2
    // of the sentences 1 to 2 were not looked up.
    known.busy = true;
    translate();
    EXPECT_EQ(known.searches, 2);
    EXPECT_TRUE(showed(MessageId::TranslatedButMemoryBusy, {1, 2, 2}));
}

TEST_F(RunTest, MemoryOnlyDocumentsDoNotAskTheEngine)
{
    addKnown(u"One.", u"一。");
    add(u"Two.", u"旧訳", SentenceFlag::Translated);
    settings.memoryMatches = MemoryMatch::Exact;
    settings.isMemoryOnly = true;
    known.hits[sjis(u"One.")] = {MemoryMatch::Exact, sjis(u"壱。"), {}};
    // An old translation is cleared only after a search that found nothing. While the memory is
    // busy no search takes place, so the old one stays.
    known.busy = true;
    translate();
    EXPECT_EQ(targetOf(2), u"旧訳"); // nobody has looked it up
    known.busy = false;
    translate();
    EXPECT_EQ(targetOf(1), u"壱。");
    EXPECT_EQ(targetOf(2), u"");
    EXPECT_EQ(engine_.count(EngineRequest::Translate), 0);
    EXPECT_TRUE(showed(MessageId::MemorySearchedForSentences, {1, 2}));
    EXPECT_TRUE(showed(MessageId::SentencesFromMemory, {1}));
}

TEST_F(RunTest, StopDuringTheMemorySearch)
{
    addKnown(u"One.", u"一。");
    settings.memoryMatches = MemoryMatch::Exact;
    known.hits[sjis(u"One.")] = {MemoryMatch::Exact, sjis(u"壱。"), {}};
    // The stop comes from inside the search, and the hit returned after it must not be written.
    known.meanwhile = [this] { run->DoStop(); };
    translate();
    EXPECT_EQ(known.stops, 1);
    EXPECT_EQ(targetOf(1), u"");
    expectIdle();
}

TEST_F(RunTest, ClosingTheWindowEndsTheRun)
{
    addKnown(u"One.", u"一。");
    engine_.holdAnswers = true;
    translate();
    // Destroying the run has to do what a stop does for the engine and the timer: break off the
    // request, give the lock back and stop the timer.
    run.reset();
    EXPECT_EQ(engine_.count(EngineRequest::BreakTranslate), 1);
    EXPECT_EQ(engine_.count(EngineRequest::UnLock), 1);
    EXPECT_FALSE(timer);
}

} // namespace
