/*
 * Checks how phrases are marked in HTML, and how a Japanese translation is turned back into
 * English. The fixture is both the host of the run and the source of the second engine. A run asks
 * the scripted memory first and turns to the Japanese-English engine after a miss; the outcome is
 * read from the page that the bar received last.
 */
#include "client/trm/assist/back_translation.h"

#include "tests/client/trm/assist/assist_fixture.h"

namespace {

TEST(MarkedTextTest, MarksPhrasesWhateverTheTextHolds)
{
    using Marks = MarkedText::Marks;
    constexpr int untranslated = 12;
    // A phrase is a kind, a first and a last byte, both inclusive and counted in Shift-JIS: 0 to 5
    // covers three characters of two bytes. In the fourth case the phrase 1 to 3 is cut where the
    // one around it ends, and those with an end past the text or before their start leave no mark.
    const struct
    {
        const char16_t* text;
        EnginePhrases phrases;
        Marks marks;
        const char16_t* markup;
    } cases[] = {
        {u"a<b & \"c\"",
         {{1, 2, 2}, {untranslated, 6, 8}},
         Marks::Nested,
         u"a&lt;<span class=phrs0>b</span> &amp; <span class=ntrn_phrs0>&quot;c&quot;</span>"},
        {u"猫と犬と鳥",
         {{1, 0, 1}, {1, 0, 5}},
         Marks::Nested,
         u"<span class=phrs0><span class=phrs1>猫</span>と犬</span>と鳥"},
        {u"abc",
         {{1, 0, 2}, {1, 0, 2}},
         Marks::Nested,
         u"<span class=phrs1><span class=phrs1>abc</span></span>"},
        {u"abcd",
         {{1, 0, 1}, {1, 1, 3}, {1, 2, 9}, {1, 3, -1}},
         Marks::Nested,
         u"<span class=phrs0>a<span class=phrs0>b</span></span>cd"},
        {u"abcd",
         {{0, 3, 3}, {0, 0, 0}},
         Marks::Pattern,
         u"<span class=phrs>a</span>bc<span class=phrs>d</span>"},
    };
    for (const auto& each : cases)
        EXPECT_EQ((MarkedText{sjis(each.text), each.phrases}.markup(each.marks, untranslated)), each.markup);
}

class Memory : public TranslationMemory
{
public:
    std::optional<Hit> hit;
    // Called in the middle of a search, so a test can let things happen while the run waits for
    // the memory.
    std::function<void()> meanwhile = [] {};
    int searches = 0;

    bool isBusy() const override { return false; }
    std::optional<Hit> TMSrch2(CMorvaneBase& engine, const std::string&, int) override
    {
        EXPECT_EQ(engine.GetEngineType(), DirectionJE);
        ++searches;
        meanwhile();
        return hit;
    }
    void TMStop() override {}
};

class BackTranslationTest : public AssistTest, public BackTranslationEngines
{
protected:
    BackTranslationTest() { known = &memories; }
    void SetUp() override
    {
        open();
        add(u"I am a cat.", u"吾輩は猫である。");
        add(u"No translation.");
        // Bytes 8 to 10 are "cat" without its angle brackets, so these must appear escaped outside
        // the span.
        engineJE.translates(sjis(u"吾輩は猫である。"), "I am a <cat>.", 0, {}, {{1, 8, 10}});
    }
    void start()
    {
        back.Start(AssistRun::Mode::Interactive);
        runTimer(back);
        EXPECT_FALSE(engineActs);
    }

    CMorvaneBase* prepare(int direction) override { return direction == DirectionJE ? engine_ : nullptr; }
    void setTranslating(int, bool on) override { engineActs = on; }
    int memoryMatches(int) const override { return MemoryMatch::Exact; }

    Memory memories;
    ScriptedEngine engineJE{DirectionJE, this};
    CMorvaneBase* engine_ = &engineJE;
    bool engineActs = false;
    CverifyTranMgr back{*this, *this};
};

TEST_F(BackTranslationTest, AsksTheMemoryThenTheOtherEngine)
{
    start();
    EXPECT_TRUE(holds(u"I am a &lt;<span class=phrs0>cat</span>&gt;."));
    EXPECT_EQ(memories.searches, 1);
    EXPECT_TRUE(ownEngine.count(EngineRequest::Translate) == 0);

    memories.hit = {MemoryMatch::Exact, "I, a cat & more.", {}};
    loaded->display.colour(DisplayColour::MemoryMatch) = rgb(1, 2, 3);
    start();
    EXPECT_TRUE(holds(u"I, a cat &amp; more.") && holds(u"color: rgb(1, 2, 3)"));
    // Still one request from the first run: a hit in the memory spares the engine.
    EXPECT_EQ(engineJE.count(EngineRequest::Translate), 1);
}

TEST_F(BackTranslationTest, TellsWhatFailed)
{
    pane.MoveCaret(at(2, 0));
    start();
    EXPECT_EQ(page, u"逆翻訳対象の訳文が空です。");
    // The caret still stands on the sentence without translation, so the new message shows that
    // the missing engine is noticed first.
    engine_ = nullptr;
    start();
    EXPECT_EQ(page, u"翻訳エンジンエラーが発生しました。");
}

TEST_F(BackTranslationTest, TheWindowMayCloseDuringTheSearch)
{
    memories.meanwhile = [this] {
        // A timer tick during the search must do nothing but ask for more ticks.
        EXPECT_TRUE(back.Step()); // the timer goes on
        document = Document::None;
        back.OnWindowClosed(*this);
        record = {};
    };
    start();
    EXPECT_EQ(page, u"逆翻訳の対象の文書が開かれていません。");
    // The search ends without a hit, yet the run must not go on to the engine for a window that is
    // gone.
    EXPECT_EQ(engineJE.count(EngineRequest::Translate), 0);
}

} // namespace
