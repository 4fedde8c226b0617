/*
 * Tests cutting sentences in two and joining them, for whole pairs and for one side that moves
 * against the other. Most tests fill the fixture's text with add() or InsertSent(), edit it by
 * sentence number and compare the lists from sources() and targets(). Sentences are renumbered by
 * an edit, so later calls in a test depend on the earlier ones.
 */
#include "tests/client/data/model/model_fixture.h"

using namespace model;
using testing::ElementsAre;

namespace {

constexpr auto New = Action::New;
constexpr auto Source = Side::Source, Target = Side::Target;

class SplitTest : public ModelTest
{
protected:
    void addFive()
    {
        for (int i = 1; i <= 5; ++i)
            add("s" + std::to_string(i), "t" + std::to_string(i), SentenceFlag::Translated);
    }
};

TEST_F(SplitTest, SplitsAndJoinsSentences)
{
    add("one two", "ichi");
    text.SetPhrase(atSentence(1), 4, 7, 6, true, New);
    text.SplitSentence(atSentence(1), 4, Source);
    EXPECT_THAT(sources(), ElementsAre("one ", "two"));
    EXPECT_EQ(text.GetLineCount(), 3); // a paragraph break between them
    // The phrase on "two" began at unit 4 of the whole and now begins its own sentence; the join
    // moves it back to 4.
    EXPECT_EQ(text.GetPhrases(atSentence(2), Source)[0].start, 0);
    EXPECT_EQ(pane.caret, (TextPosition{atSentence(2), 0, Source}));
    text.JoinWithPrevious(atSentence(2), Source);
    EXPECT_THAT(sources(), ElementsAre("one two"));
    EXPECT_EQ(text.GetPhrases(atSentence(1), Source)[0].start, 4);
    EXPECT_EQ(text.GetLineCount(), 1);
    EXPECT_EQ(pane.caret.unit, 4);
    text.Undo();
    EXPECT_THAT(sources(), ElementsAre("one ", "two"));

    // A cut at the start leaves an empty sentence before the text, and one at the end leaves it
    // behind.
    text.SplitSentence(atSentence(1), 0, Source);
    EXPECT_THAT(sources(), ElementsAre("", "one ", "two"));
    text.Undo();
    text.SplitSentence(atSentence(1), 4, Source);
    EXPECT_THAT(sources(), ElementsAre("one ", "", "two"));
    // The first sentence has nothing before it to join with.
    EXPECT_EQ(text.JoinWithPrevious(atSentence(1), Source), -1);
}

TEST_F(SplitTest, AnEmptySideIsSplitAtItsEnd)
{
    add("", "ichi");
    // Unit 0 of an empty source is both its start and its end. It counts as the end, so the target
    // stays in the first sentence.
    text.SplitSentence(atSentence(1), 0, Source);
    EXPECT_THAT(targets(), ElementsAre("ichi", ""));
}

TEST_F(SplitTest, JoiningOverBlankLinesKeepsBookmarks)
{
    add("One.");
    add("\n\n", "\n\n", SentenceFlag::NotSentence);
    add("Two.");
    text.SetBookmarkBits(atSentence(1), 1, New);
    text.SetBookmarkBits(atSentence(2), 2, New);
    text.JoinWithPrevious(atSentence(2), Source);
    EXPECT_THAT(sources(), ElementsAre("One. Two."));
    EXPECT_THAT(targets(), ElementsAre("")); // a line break is no translation
    EXPECT_EQ(text.GetBookmarkBits(atSentence(1)), 3u);

    // Unlike the line breaks above, a wide blank between the sentences is kept in the source, but
    // it still makes no translation.
    add(sjis(u"　"), sjis(u"　"), SentenceFlag::NotSentence);
    add(sjis(u"三。"));
    text.JoinWithPrevious(atSentence(2), Source);
    EXPECT_THAT(sources(), ElementsAre(sjis(u"One. Two.　三。")));
    EXPECT_THAT(targets(), ElementsAre(""));
    EXPECT_EQ(text.GetBookmarkBits(atSentence(1)), 3u);
}

TEST_F(SplitTest, JoinsWithABlankOnlyBetweenWords)
{
    add("one", sjis(u"一"), SentenceFlag::Translated);
    add("two", sjis(u"二"), SentenceFlag::Translated);
    text.JoinWithPrevious(atSentence(2), Target);
    EXPECT_EQ(sources()[0], "one two");
    EXPECT_EQ(targets()[0], sjis(u"一二"));
    EXPECT_TRUE(text.IsTranslated(atSentence(1)));
    // The caret is at the seam, behind 一, which takes two units.
    EXPECT_EQ(pane.caret.unit, 2);
}

TEST_F(SplitTest, EveryPieceHasItsPartOfTheOriginal)
{
    text.InsertSent(atLine(0), {.source = "One, two, three.", .original = "One, two, three.  "});
    // The later cut is made first, so unit 5 still lies in sentence 1 and the numbers of both
    // calls are easy to follow.
    text.SplitSentence(atSentence(1), 10, Source);
    text.SplitSentence(atSentence(1), 5, Source);
    EXPECT_EQ(text.GetOriginalText(atSentence(1)), "One, ");
    EXPECT_EQ(text.GetOriginalText(atSentence(2)), "two, ");
    EXPECT_EQ(text.GetOriginalText(atSentence(3)), "three.  ");
    text.SetText(atSentence(3), Source, "four, five.", CdataNBase::Action::New);
    // The source no longer matches its original, so there is no place to cut the original and both
    // parts get all of it.
    text.SplitSentence(atSentence(3), 6, Source); // nobody knows where
    EXPECT_EQ(text.GetOriginalText(atSentence(3)), "three.  ");
    EXPECT_EQ(text.GetOriginalText(atSentence(4)), "three.  ");
}

TEST_F(SplitTest, AVeryLongTextIsCutWhole)
{
    constexpr int Longest = 100;
    std::string list;
    for (int i = 0; i < 2000; ++i)
        list += "item " + std::to_string(i) + "\n";
    text.InsertSent(atLine(0), {.source = list, .original = list});
    // The count is asked anew on each turn, because every cut adds a sentence after n that must be
    // looked at as well. A result other than 0 ends the inner loop.
    for (int n = 1; n <= text.GetSentCount(); ++n)
        while (text.GetTextLength(atSentence(n), Source) > Longest &&
               text.SplitAtByte(atSentence(n), Longest) == 0)
            ;
    std::string sources, originals;
    for (int n = 1; n <= text.GetSentCount(); ++n) {
        EXPECT_LE(text.GetTextLength(atSentence(n), Source), Longest);
        sources += text.GetText(atSentence(n), Source);
        originals += text.GetOriginalText(atSentence(n));
    }
    // Joined up again, the pieces must give the list exactly, so no cut may drop or add a byte.
    EXPECT_EQ(sources, list);
    EXPECT_EQ(originals, list);
}

TEST_F(SplitTest, JoiningKeepsTheOriginalOfBoth)
{
    const auto addOriginal = [&](std::string_view source, std::string_view original) {
        text.InsertSent(atLine(text.GetLineCount()), {.source = source, .original = original});
    };
    addOriginal("One!", "One.  ");
    addOriginal("Two.", "Two. ");
    addOriginal("Three.", "Three.");
    text.JoinWithPrevious(atSentence(2), Source);
    EXPECT_EQ(text.GetOriginalText(atSentence(1)), "One. Two. ");
    text.OneSidedJoin(2, Source, CdataNBase::JoinWith::Previous);
    EXPECT_EQ(text.GetOriginalText(atSentence(1)), "One. Two. Three.");
    // Cutting the joined sentence and joining it again must not change its original.
    text.SplitSentence(atSentence(1), 4, Source);
    text.JoinWithPrevious(atSentence(2), Source);
    EXPECT_EQ(text.GetOriginalText(atSentence(1)), "One. Two. Three.");
}

TEST_F(SplitTest, CutsAnOverlongSourceAtAWord)
{
    add("aaaa bbbb cccc dddd");
    // The cut is not at the last blank that fits. The one ending at byte 15 would do for a limit
    // of 16, but the cut comes after byte 10 and leaves parts of 10 and 9 bytes.
    EXPECT_EQ(text.SplitAtByte(atSentence(1), 16), 0);
    EXPECT_THAT(sources(), ElementsAre("aaaa bbbb ", "cccc dddd"));
    add(sjis(u"漢字漢字漢字"));
    EXPECT_EQ(text.SplitAtByte(atSentence(3), 9), 0);
    EXPECT_EQ(sources()[2], sjis(u"漢字"));
    // One byte cannot hold a double-byte character. The failure is what ends a loop that cuts
    // until the text is short enough.
    EXPECT_EQ(text.SplitAtByte(atSentence(3), 1), -1); // must not go on for ever
    add(sjis(u"漢字、漢字漢字"));
    EXPECT_EQ(text.SplitAtByte(atSentence(5), 10), 0);
    add("aa (bb), cc dd");
    // The cut comes before the bracket and leaves 11 bytes behind it, just the limit, although the
    // blank after the comma would fit too.
    EXPECT_EQ(text.SplitAtByte(atSentence(7), 11), 0);
    EXPECT_THAT(sources(), ElementsAre("aaaa bbbb ", "cccc dddd", sjis(u"漢字"), sjis(u"漢字漢字"),
                                       sjis(u"漢字、"), sjis(u"漢字漢字"), "aa ", "(bb), cc dd"));
}

TEST_F(SplitTest, MovesOneSideDown)
{
    addFive();
    text.SetBookmarkBits(atSentence(4), 1, New);
    text.SetPhrase(atSentence(3), 0, 2, 6, true, New);
    // Cuts "t3" after its first unit and moves the targets below down by one. The sources stay, so
    // the last pair has an empty source.
    text.OneSidedLineBreak(3, 1, Target);
    EXPECT_TRUE(text.HasPhrases(atSentence(3), Source)); // on the side that stays
    EXPECT_THAT(targets(), ElementsAre("t1", "t2", "t", "3", "t4", "t5"));
    EXPECT_THAT(sources(), ElementsAre("s1", "s2", "s3", "s4", "s5", ""));
    // The bookmark was on sentence 4 and has followed "t4" down to 5.
    EXPECT_TRUE(text.GetBookmarkBits(atSentence(5)));
    EXPECT_EQ(text.GetUndoKind(), 0u);
    text.OneSidedLineBreak(1, 0, Source);
    // Moving the sources down adds no sentence this time: the empty last source takes up "s5".
    EXPECT_THAT(sources(), ElementsAre("", "s1", "s2", "s3", "s4", "s5"));
    EXPECT_EQ(text.GetOriginalText(atSentence(2)), "s1");

    add("last");
    EXPECT_EQ(text.OneSidedLineBreak(7, 0, Target), 0); // nothing to move
    EXPECT_EQ(text.GetSentCount(), 7);
}

TEST_F(SplitTest, MovesOneSideUp)
{
    addFive();
    text.OneSidedJoin(3, Target, CdataNBase::JoinWith::Previous);
    EXPECT_THAT(targets(), ElementsAre("t1", "t2 t3", "t4", "t5", ""));
    // The caret is behind "t2 ", where the joined text begins.
    EXPECT_EQ(pane.caret, (TextPosition{atSentence(2), 3, Target}));
    text.OneSidedJoin(4, Source, CdataNBase::JoinWith::Next);
    EXPECT_THAT(sources(), ElementsAre("s1", "s2", "s3", "s4 s5", ""));
    text.OneSidedJoin(2, Target, CdataNBase::JoinWith::Previous);
    // Both sides of the fifth pair are empty now, so it is gone and four remain.
    EXPECT_THAT(targets(), ElementsAre("t1 t2 t3", "t4", "t5", "")); // nothing left of the last sentence
    // Neither call has a target to join: nothing comes before the first sentence, and the fourth
    // target is empty.
    text.OneSidedJoin(1, Target, CdataNBase::JoinWith::Previous);
    text.OneSidedJoin(3, Target, CdataNBase::JoinWith::Next);
    EXPECT_EQ(targets().size(), 4u);
}

TEST_F(SplitTest, AsksOnceBeforeLosingResults)
{
    addFive();
    text.SetExtraData(atSentence(4), "x");
    text.SetExtraData(atSentence(5), "x");
    messages.prepare(MessagePresenter::Answer::No);
    text.OneSidedLineBreak(3, 0, Target);
    // Two sentences with extra data would move, but there is one question. The answer No leaves
    // the targets as they were.
    EXPECT_EQ(messages.shown().size(), 1u);
    EXPECT_EQ(targets()[2], "t3");
    text.OneSidedJoin(4, Target, CdataNBase::JoinWith::Next);
    EXPECT_EQ(targets()[3], "t4 t5");
    EXPECT_EQ(text.GetWorkOffset(atSentence(4)), -1);
}

} // namespace
