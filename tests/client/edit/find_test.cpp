/*
 * Tests searching and replacing in a pane, and the search for words that the translation engine
 * doesn't know. What to look for comes from the pane's findHistory or, where a request has a text
 * of its own, from that request. A search starts from the caret or the selection and selects what
 * it finds, so the calls within a case build on each other. The cases check the selection, the
 * returned counts and the messages shown.
 */
#include "tests/client/edit/pane_fixture.h"

#include "outside/morvane/scripted_engine.h"

using namespace model;
using Request = CqvDeskEdit::FindRequest;

namespace {

class FindTest : public PaneTest
{
protected:
    static constexpr unsigned Forward = FindOptions::Forward, Wrap = FindOptions::WrapAround,
                              Regex = FindOptions::RegularExpression, Case = FindOptions::MatchCase;
    void SetUp() override { open(); }
    // Gives the start of the selection as sentence and unit. Sentences count from 1, so the pair
    // (0, 0) can stand for no selection.
    std::pair<int, int> selected() const
    {
        const Selection selection = pane.GetSelection();
        return selection.flags ? std::pair(selection.first.line.n, selection.first.unit) : std::pair(0, 0);
    }
};

TEST_F(FindTest, TheNearestOfSeveralTextsIsSelected)
{
    add(u"alpha beta");
    add(u"gamma alphabet beta");
    // The order in the history doesn't matter here: "beta" at unit 6 of sentence 1 comes before
    // "gamma" in sentence 2, and "delta" is nowhere.
    pane.findHistory = {"gamma", "beta", "delta"};
    pane.findOptions = Forward;
    EXPECT_GT(pane.Find({}), 0);
    EXPECT_EQ(selected(), std::pair(1, 6));
    pane.Find({});
    EXPECT_EQ(selected(), std::pair(2, 0));
    // Without the Forward bit the search runs backwards, from "gamma" at (2, 0) to "beta" in the
    // sentence before.
    pane.Find({.options = 0u}); // back
    EXPECT_EQ(selected(), std::pair(1, 6));
    // Of two at one place the later one counts.
    pane.findHistory = {"alpha", "alphabet"};
    pane.MoveCaret(at(2, 0));
    pane.Find({});
    EXPECT_EQ(pane.GetSelectedText(), "alphabet");
}

TEST_F(FindTest, TheSelectedTextIsLookedForUnlessItSpansSentences)
{
    add(u"alpha beta");
    add(u"gamma");
    pane.SetSelection(at(1, 6), at(1, 10));
    EXPECT_EQ(pane.GetFindText(), "beta");
    EXPECT_EQ(selected(), std::pair(1, 6));
    pane.SetSelection(at(1, 6), at(2, 2));
    EXPECT_EQ(pane.GetFindText(), "");
    // Asking for the text has also left the pane without a selection, unlike the case within one
    // sentence above.
    EXPECT_EQ(selected(), std::pair(0, 0));
}

TEST_F(FindTest, ASearchEndsOrGoesAround)
{
    add(u"one");
    add(u"two");
    pane.MoveCaret(at(2, 3));
    // The caret stands behind the last text and Wrap is missing, so "one" isn't reached. The
    // result is 0, the caret stays and a message tells it.
    EXPECT_EQ(pane.Find({.options = Forward, .text = "one"}), 0);
    EXPECT_EQ(pane.GetCaretPos(), at(2, 3));
    EXPECT_EQ(messages.shown().back().text, u"見つかりませんでした。");
    // Case is ignored unless asked for: "ONE" finds "one" after going around, while "TWO" below
    // fails with the Case bit.
    EXPECT_EQ(pane.Find({.options = Forward | Wrap, .text = "ONE"}), 1);
    EXPECT_EQ(selected(), std::pair(1, 0));
    EXPECT_EQ(pane.Find({.options = Forward | Wrap | Case, .text = "TWO"}), 0);
    EXPECT_EQ(pane.Find({}), -1); // nothing to look for
}

TEST_F(FindTest, OneMatchIsReplacedAndTheNextSelected)
{
    add(u"cat, cat and cat");
    const Request request{.options = Forward | Wrap, .text = "cat", .replacement = "catfish"};
    pane.ReplaceOne(request); // only finds
    EXPECT_EQ(text(1), "cat, cat and cat");
    pane.ReplaceOne(request);
    EXPECT_EQ(text(1), "catfish, cat and cat");
    // The search goes on behind the new text. "catfish, " takes units 0 to 8, so the next "cat" is
    // at 9, and the "cat" within "catfish" is not found again.
    EXPECT_EQ(selected(), std::pair(1, 9));
}

TEST_F(FindTest, APatternReplacesItsMatchAndNotWhatIsSelectedAroundIt)
{
    add(u"two apples, one apple, apples");
    // The selection holds a match without being one, so the first call replaces nothing and looks
    // on from the selection's end. "apple" at 16 is followed by a comma and fails the lookahead,
    // which leaves the one at 23.
    pane.SetSelection(at(1, 0), at(1, 20));
    const Request request{.options = Regex | Forward, .text = "apple(?=s)", .replacement = "pear"};
    pane.ReplaceOne(request);
    EXPECT_EQ(text(1), "two apples, one apple, apples");
    EXPECT_EQ(selected(), std::pair(1, 23));
    // The selected "apple" matches only because the "s" behind the selection is seen too. That "s"
    // is no part of the match and stays, giving "pears".
    pane.ReplaceOne(request);
    EXPECT_EQ(text(1), "two apples, one apple, pears");
    messages.clear();
    // An unclosed group is no valid pattern, which must give exactly one message.
    pane.Find({.options = Regex | Forward | Wrap, .text = "("});
    EXPECT_EQ(messages.shown().size(), 1u);
}

TEST_F(FindTest, UndoTakesBackAllReplacementsOrNone)
{
    add(u"a a");
    add(u"a");
    pane.findHistory = {"a"};
    EXPECT_EQ(pane.ReplaceAll(Forward, "b"), 3);
    // Three replacements in two sentences can't be undone, whereas the single one below can.
    EXPECT_LT(pane.model().Undo(), 0);
    pane.findHistory = {"b b"};
    EXPECT_EQ(pane.ReplaceAll(Forward, "c"), 1);
    EXPECT_EQ(pane.model().Undo(), 0);
    EXPECT_EQ(text(1), "b b");
}

TEST_F(FindTest, ReplacingAllTouchesEveryMatchOnce)
{
    struct Case
    {
        std::vector<std::string> texts;
        unsigned options;
        std::string replacement;
        std::u16string before, after;
        int count;
    };
    // New text is not searched again: the four "a" of "a banana" become "ba" once each. "^a" takes
    // one "a" of "aaa", as the rest doesn't move up to a new start. Replacing "two" by itself
    // still counts, and the small ァ is not taken for ア.
    const Case cases[] = {
        {{"a"}, 0, "ba", u"a banana", u"ba bbanbanba", 4},
        {{"^a"}, Regex, "", u"aaa", u"aa", 1},
        {{"one", "two"}, 0, "two", u"one two  one", u"two two two", 3},
        {{sjis(u"ア")}, 0, sjis(u"アア"), u"ラァアイア", u"ラァアアイアア", 2},
        {{"x"}, 0, "y", u"none", u"none", 0},
    };
    int sentence = 0;
    for (const Case& c : cases) {
        pane.LockRedraw();
        pane.model().ResetContents(false, true);
        add(c.before);
        add(c.before);
        pane.UnlockRedraw();
        // The caret stands inside the second sentence and Wrap is not set, yet both sentences must
        // be replaced completely.
        pane.MoveCaret(at(2, 1));
        pane.findHistory = c.texts;
        EXPECT_EQ(pane.ReplaceAll(c.options | Forward, c.replacement), 2 * c.count);
        EXPECT_EQ(text(1), sjis(c.after)) << ++sentence;
        EXPECT_EQ(text(2), sjis(c.after));
    }
}

TEST_F(FindTest, WordsThatTheEngineDoesNotKnow)
{
    ScriptedEngine engine(DirectionEJ);
    owner.connection = &engine;
    add(u"Known.");
    add(u"The frobnicator runs.");
    // One answer is prepared for each of the two sentences: nothing found, then a word at unit 4
    // with 11 bytes. The reported unit 15 is the end of that word, 4 + 11.
    engine.prepare(EngineRequest::FindUnknownWord, 0);
    engine.prepare(EngineRequest::FindUnknownWord, 1,
                   [](CMorvaneParam& answer) { answer.SetFoundWord(4, 11, ""); });
    pane.StartUnknownWordSearch();
    EXPECT_EQ(owner.unknownWord.word, "frobnicator");
    EXPECT_EQ(pane.GetSelectedText(), "frobnicator");
    EXPECT_EQ(owner.unknownWord.unit, 15);

    engine.prepare(EngineRequest::FindUnknownWord, EngineResult::TimedOut);
    CqvDeskEdit::UnknownWordPosition position;
    std::string word;
    // An engine that timed out gives -1 and a message box, apart from the 0 it answers for a
    // sentence without unknown words.
    EXPECT_EQ(pane.FindUnknownWord(position, word), -1);
    EXPECT_TRUE(messages.shown().back().kind & MessageKind::Box);
}

} // namespace
