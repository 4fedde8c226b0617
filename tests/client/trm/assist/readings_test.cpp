/*
 * Checks readings set over the words of a source text, first as bare formatting, then as a run in
 * a window. The first part packs a record by hand and formats it. The second lets the scripted
 * engine deliver such records and follows the run through locking, translating, fetching the
 * result and unlocking, including refusal, timeout, stopping and a closing window.
 */
#include "client/trm/assist/readings.h"

#include "tests/client/trm/assist/assist_fixture.h"

namespace {

using Range = AnalysisRecord::Range;
using Position = CassignTranEquivInfo::Position;

// Each word pairs its places in the source with those in the translation. Ranges are start and
// length in Shift-JIS bytes, so 猫 at the beginning is {0, 2}.
std::string packed(std::u16string_view source, std::u16string_view translation,
                   std::vector<std::pair<std::vector<Range>, std::vector<Range>>> words)
{
    AnalysisRecord record;
    record.source = sjis(source);
    record.translation = sjis(translation);
    for (auto& [from, to] : words)
        record.entries.push_back({.source = from, .translation = to});
    return record.pack();
}

// Gives "none" if the record cannot be read, which keeps that case apart from a text without
// readings.
std::u16string ruby(const std::string& record, Position position = Position::Distributed)
{
    ScriptedEngine engine(DirectionEJ);
    engine.prepare(EngineRequest::FindEquiv, EngineResult::NoWord); // the record alone counts
    const auto info = CassignTranEquivInfo::read(engine, record);
    return info ? info->FormatRuby(position) : u"none";
}

TEST(RubyTest, SetsWordsOverTheSource)
{
    const std::u16string open = u"<RUBY class=\"CRHTML_RUBY\"><RB>";
    // In the source 猫 is at 0, the sign at 2 and 犬 at 3. {2, 5} takes "cat" with its quotation
    // marks, and the unassigned "a" and "&" of the translation do not appear.
    EXPECT_EQ(ruby(packed(u"猫<犬", u"a \"cat\" & dog", {{{{0, 2}}, {{2, 5}}}, {{{3, 2}}, {{10, 3}}}})),
              u"<DIV>" + open + u"猫<RT>&quot;cat&quot;</RUBY>&lt;" + open + u"犬<RT>dog</RUBY></DIV>");
    // Words of one phrase stay together, others are joined by a wave.
    EXPECT_EQ(ruby(packed(u"look up x", u"調べ上げる", {{{{0, 4}, {5, 2}}, {{0, 4}, {4, 4}}}})),
              u"<DIV>" + open + u"look<RT>調べ上げ</RUBY> up x</DIV>");
    // The ranges are given as "running" (9) before "has" (0) but come out in the order of the
    // text; the wave stands for the skipped "been".
    EXPECT_EQ(ruby(packed(u"走った", u"has been running", {{{{0, 6}}, {{9, 7}, {0, 3}}}})),
              u"<DIV>" + open + u"走った<RT>has～running</RUBY></DIV>");
    // Only a blank lies between the two ranges, so they are joined without a wave.
    EXPECT_EQ(ruby(packed(u"走った", u"has run", {{{{0, 6}}, {{0, 3}, {4, 3}}}}), Position::Left),
              u"<DIV>" + open + u"走った<RT>has run&nbsp;</RUBY></DIV>");
    // Damaged places, and a second word at the same place.
    EXPECT_EQ(ruby(packed(u"cat", u"猫", {{{{0, 9}}, {{0, 2}}}, {{{0, 3}}, {{0, 2}}}, {{{0, 3}}, {{0, 1}}}})),
              u"<DIV>" + open + u"cat<RT>猫</RUBY></DIV>");
    // Without words the source is still escaped and wrapped.
    EXPECT_EQ(ruby(packed(u"a & b", u"x", {})), u"<DIV>a &amp; b</DIV>");
    EXPECT_EQ(ruby("damaged"), u"none");
}

class ReadingsTest : public AssistTest
{
protected:
    void SetUp() override
    {
        open();
        loaded->ruby.maxSentences = 3;
        for (const char16_t* source : {u"cat", u"", u"dog"})
            add(source);
        ownEngine.translates("cat", sjis(u"猫"), 0, packed(u"cat", u"猫", {{{{0, 3}}, {{0, 2}}}}));
        ownEngine.translates("dog", sjis(u"犬"), 0, packed(u"dog", u"犬", {{{{0, 3}}, {{0, 2}}}}));
        // One answer for each of the two words, so that the readings come from the records.
        for (int word = 0; word < 2; ++word)
            ownEngine.prepare(EngineRequest::FindEquiv, EngineResult::NoWord);
    }
    void start(AssistRun::Mode mode = AssistRun::Mode::Interactive)
    {
        readings.Start(mode);
        runTimer(readings);
    }

    CassignTranMgr readings{*this};
};

TEST_F(ReadingsTest, ShowsAllSelectedSentences)
{
    // The selection includes the empty second sentence, which must not stop the run.
    pane.SelectSentences(1, 3);
    start();
    EXPECT_TRUE(holds(u"猫") && holds(u"犬") && holds(u"<hr>"));
    // The engine is locked once for the whole run, not once per sentence.
    EXPECT_EQ(ownEngine.count(EngineRequest::Lock), 1);
    EXPECT_EQ(ownEngine.count(EngineRequest::UnLock), 1);

    loaded->ruby.sourceSize = 33;
    // No run takes place here: the readings already held are drawn again with the new size.
    readings.RefreshPane();
    EXPECT_TRUE(holds(u"font-size: 33pt") && holds(u"猫"));
    document = Document::WebPage;
    readings.RefreshPane();
    EXPECT_EQ(page, u"Web検索ウィンドウに対しては、訳振りは実行できません。");
}

TEST_F(ReadingsTest, RefusesMoreSentencesThanAllowed)
{
    loaded->ruby.maxSentences = 2;
    // Only two of the three sentences have text, so the empty one counts towards the limit as
    // well.
    pane.SelectSentences(1, 3);
    start();
    EXPECT_EQ(messages.shown().back().text, u"選択している文が多すぎます。訳振り可能な文は2文までです。");
    EXPECT_EQ(ownEngine.count(EngineRequest::Translate), 0);
}

TEST_F(ReadingsTest, LeavesTheCaretAndTellsWhatFailed)
{
    // Apart from the empty sentence, each case fails one stage later than the one before, and each
    // stage has its own text.
    const struct
    {
        int sentence;
        EngineRequest request;
        int code;
        const char16_t* text;
    } cases[] = {
        {2, EngineRequest::Lock, 0, u"訳振り処理対象の原文が空です。"},
        {1, EngineRequest::Lock, EngineResult::ServerEnded, u"翻訳エンジンエラーが発生しました。"},
        {1, EngineRequest::Translate, EngineResult::TooLong, u"翻訳処理に失敗しました。"},
        {1, EngineRequest::TranslateResult, EngineResult::TimedOut, u"翻訳情報の取得に失敗しました。"},
    };
    for (const auto& each : cases) {
        // Inside "cat" the caret is put at 2, so a run that moved it to the start of the sentence
        // would be noticed.
        const model::TextPosition caret = at(each.sentence, each.sentence == 1 ? 2 : 0);
        pane.MoveCaret(caret);
        ownEngine.prepare(each.request, each.code);
        start();
        EXPECT_EQ(page, each.text);
        EXPECT_EQ(pane.GetCaretPos(), caret);
    }
    // Enough refusals that a run which tries the lock repeatedly still ends with the message.
    for (int answer = 0; answer < 21; ++answer)
        ownEngine.prepare(EngineRequest::Lock, EngineResult::Busy);
    start();
    EXPECT_EQ(page, u"翻訳エンジンが使用中です。");
}

TEST_F(ReadingsTest, GivesUpASilentEngineAndIgnoresItsLateAnswer)
{
    ownEngine.holdAnswers = true;
    start();
    EXPECT_EQ(page, u"翻訳情報の取得に失敗しました。");
    // Having given up, the run also tells the engine to break off.
    EXPECT_EQ(ownEngine.count(EngineRequest::BreakTranslate), 1);

    readings.Start(AssistRun::Mode::Interactive);
    EXPECT_TRUE(readings.Step());
    // Plays the stray answer of the earlier run: fetching finds the engine busy, so the new run
    // must keep waiting instead of failing.
    ownEngine.prepare(EngineRequest::TranslateResult, EngineResult::Busy);
    readings.OnEngineAnswered();
    EXPECT_TRUE(readings.Step());
    ownEngine.answerNow();
    runTimer(readings);
    EXPECT_TRUE(holds(u"猫"));
}

TEST_F(ReadingsTest, StopsAndSurvivesItsWindow)
{
    ownEngine.holdAnswers = true;
    readings.Start(AssistRun::Mode::Interactive);
    readings.Step();
    EXPECT_TRUE(readings.isRunning(this));
    readings.Stop();
    // After Stop the timer still runs until the run has wound down.
    runTimer(readings);
    EXPECT_EQ(page, u"訳振り処理を中止しました。");

    readings.Start(AssistRun::Mode::Interactive);
    readings.Step();
    document = Document::None;
    readings.OnWindowClosed(*this);
    // A closing window ends the run at once, without another step.
    EXPECT_FALSE(readings.isRunning());
    EXPECT_EQ(page, u"訳振り対象の文書が開かれていません。");
    // Neither way of ending may leave the engine locked.
    EXPECT_EQ(ownEngine.count(EngineRequest::Lock), ownEngine.count(EngineRequest::UnLock));
}

TEST_F(ReadingsTest, FollowATranslationOnlyWhenTheirPageIsInFront)
{
    inFront = false;
    start(AssistRun::Mode::Automatic);
    EXPECT_EQ(page, u"");
    inFront = true;
    start(AssistRun::Mode::Automatic);
    EXPECT_TRUE(holds(u"猫"));
}

} // namespace
