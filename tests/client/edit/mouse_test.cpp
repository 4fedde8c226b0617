// What the mouse does in the columns.
#include "platform/window/command_ids.h"
#include "tests/client/edit/pane_fixture.h"

#include "client/data/model/bookmark_list.h"

using namespace model;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class MouseTest : public PaneTest
{
protected:
    // Twelve sentences don't fit into the ten rows of the window, so the last ones are reached by
    // scrolling. Sentence 1 has 13 bytes in the source and three double-byte characters in the
    // translation.
    void SetUp() override
    {
        open();
        add(u"One two three", u"一二三");
        add(u"Next one", u"次");
        for (int n = 3; n <= 12; ++n)
            add(u"More");
    }
    // Leaves the button down, so that a test can look at the state before the release or drag
    // further.
    void drag(std::pair<double, double> from, std::pair<double, double> to)
    {
        input.OnButtonDown(from.first, from.second, {});
        input.OnDrag(to.first, to.second);
    }
    void release(std::pair<double, double> point) { input.OnButtonUp(point.first, point.second); }
    // Marks "two" (unit 4, 3 bytes) in the source and 二 (unit 2, 2 bytes) in the translation of
    // sentence 1. The source ranges come first in words, followed by those of the translation.
    void highlight()
    {
        EquivRecord words;
        words.sourceCount = words.translationCount = 1;
        words.words[0] = {4, 3};
        words.words[1] = {2, 2};
        pane.HighlightRanges(1, words, source);
    }
};

TEST_F(MouseTest, DraggingSelectsTextAndGoesOnOutsideTheWindow)
{
    drag(pointOf(at(1, 4)), pointOf(at(1, 7)));
    EXPECT_EQ(pane.GetSelectedText(), "two");
    release(pointOf(at(1, 7)));
    click(pointOf(at(1, 1)));
    EXPECT_EQ(pane.GetSelectionFlags(), 0u);
    // The plain click before has set the start at unit 1. With shift the selection reaches from
    // there to unit 3, the end not included: "ne".
    click(pointOf(at(1, 3)), {.shift = true});
    EXPECT_EQ(pane.GetSelectedText(), "ne");

    // The height 1000 is far below the window. Repeated drags to the same place let the selection
    // grow downwards, and 50 steps are more than enough to show that it stops at sentence 12.
    drag(pointOf(at(1, 0)), {pointOf(at(1, 0)).first, 1000});
    for (int step = 0; step < 50; ++step)
        input.OnDrag(pointOf(at(12, 0)).first, 1000);
    EXPECT_TRUE(pane.SpansSentences());
    EXPECT_EQ(pane.GetSelectedSentences().last, 12);
}

TEST_F(MouseTest, SentenceNumbersChooseWhatIsTranslated)
{
    const auto first = inColumn(PaneRegion::Numbers, 1), second = inColumn(PaneRegion::Numbers, 2);
    drag(first, second);
    EXPECT_EQ(pane.GetSelectedSentences().last, 2);
    // The command must wait for the release, since the block can still change until then.
    EXPECT_THAT(owner.commands, IsEmpty());
    release(second);
    EXPECT_THAT(owner.commandIds(), ElementsAre(CommandId::Translate));
    owner.commands.clear();
    // The block is still selected; only the number column translates it.
    click(inColumn(PaneRegion::Marks, 1));
    EXPECT_THAT(owner.commands, IsEmpty());
    drag(first, second);
    // Leaving the number column before the release takes the order to translate back, although the
    // drag began there.
    input.OnDrag(pointOf(at(2, 0)).first, second.second);
    release(pointOf(at(2, 0)));
    EXPECT_THAT(owner.commands, IsEmpty());
}

TEST_F(MouseTest, MarksLockSentencesAndBookmarksAreSetWhereTheyShow)
{
    // Read anew at each use, as the clicks between change it.
    const auto lock = [&] { return pane.model().GetLockKind(atSentence(2)); };
    const auto mark = inColumn(PaneRegion::Marks, 2);
    click(mark);
    EXPECT_EQ(lock(), LockKind::Translation);
    click(mark);
    EXPECT_EQ(lock(), LockKind::None);
    // The right button sets a lock of its own in this column instead of opening a menu. After the
    // release no sentence may be left marked; 0 stands for none.
    input.OnRightButtonDown(mark.first, mark.second);
    input.OnRightButtonUp(mark.first, mark.second);
    EXPECT_EQ(lock(), LockKind::User);
    EXPECT_THAT(owner.menus, IsEmpty());
    EXPECT_EQ(pane.display().markedSentence, 0);

    EditorDisplayRecord switches;
    switches.bookmarks = 1;
    pane.SetSwitches(switches);
    // With bookmarks switched on, x = 2 lies in their strip at the left edge. Just the height of
    // the old point is used again, as the marks now begin further right.
    click({2, mark.second});
    EXPECT_TRUE(pane.model().IsBookmarked(atSentence(2)));
    pane.GotoBookmark(true);
    EXPECT_EQ(pane.GetCaretSentence(), 2);
    // The height is worked out anew because going to the bookmark may have scrolled the rows.
    click({2, pointOf(at(2, 0)).second});
    EXPECT_FALSE(pane.model().IsBookmarked(atSentence(2)));
}

TEST_F(MouseTest, AClickOnAHighlightedWordOffersOthers)
{
    struct Case
    {
        TextPosition position;
        bool shift;
        CommandId command;
    };
    owner.wordsUnderMouse = true; // none is shown while words are highlighted
    // Unit 5 lies within the highlighted "two" and unit 2 of the translation within 二, where shift
    // asks for the parts of speech instead. Unit 0 is outside the highlighted words, so the list
    // is cleared.
    for (const Case& c : {Case{at(1, 5), false, CommandId::ShowEquivalents},
                          Case{at(1, 2, target), true, CommandId::ShowPartsOfSpeech},
                          Case{at(1, 0), false, CommandId::ClearEquivalentList}}) {
        // Set again for each case, so that none depends on what the click before left highlighted.
        highlight();
        owner.commands.clear();
        click(pointOf(c.position), {.shift = c.shift});
        EXPECT_THAT(owner.commandIds(), ElementsAre(c.command));
        EXPECT_EQ(pane.GetCaretPos(), c.position); // where the user may go on writing
    }
}

TEST_F(MouseTest, ADragFromAHighlightedWordSelects)
{
    highlight();
    // Moving within the same character is no selection yet, and the press alone must not send a
    // command.
    drag(pointOf(at(1, 5)), pointOf(at(1, 5)));
    EXPECT_THAT(owner.commandIds(), IsEmpty());
    input.OnDrag(pointOf(at(1, 9)).first, pointOf(at(1, 9)).second);
    release(pointOf(at(1, 9)));
    EXPECT_EQ(pane.GetSelectedText(), "wo t");
    // Having become a selection, the drag clears the list on its way and must not offer
    // equivalents for the word it started on.
    EXPECT_THAT(owner.commandIds(), ElementsAre(CommandId::ClearEquivalentList));
}

TEST_F(MouseTest, WordsUnderTheMouseAreShownUntilItLeavesThem)
{
    owner.wordsUnderMouse = true;
    const auto word = pointOf(at(1, 5));
    input.OnMouseMove(word.first, word.second);
    EXPECT_THAT(owner.commandIds(), ElementsAre(CommandId::ShowCorrespondingWordAt));
    EXPECT_EQ(owner.commands[0].parameter.position, at(1, 5));
    EquivRecord words;
    words.sourceCount = 1;
    words.words[0] = {4, 3};
    // Plays the answer to the command, which the fake owner has merely recorded. Both panes must
    // show it.
    pane.HighlightRanges(1, words, source, CeditNEditBase::HighlightKind::Hover);
    EXPECT_EQ(upper.display().hover.sentence, 1);
    // 130 pixels are 13 bytes, so the point moves from unit 5 to 18, behind the 13 bytes of the
    // text.
    input.OnMouseMove(word.first + 130, word.second);
    EXPECT_EQ(pane.display().hover.sentence, 0);
    EXPECT_EQ(upper.display().hover.sentence, 0);
    input.OnMouseMove(word.first, word.second);
    // Leaving the word sent no command; coming back to it asks a second time.
    EXPECT_EQ(owner.commands.size(), 2u);

    pane.HighlightRanges(1, words, source, CeditNEditBase::HighlightKind::Hover);
    input.OnText(u"X"); // moves the word away
    EXPECT_EQ(pane.display().hover.sentence, 0);
    EXPECT_EQ(upper.display().hover.sentence, 0);
}

TEST_F(MouseTest, TooManyBookmarksAreRefusedAtOnce)
{
    // Sentence n goes in at line n - 1, the end. With the twelve from SetUp the document then has
    // one sentence more than can be bookmarked.
    for (int n = 13; n <= BookmarkList::MaxCount + 1; ++n)
        pane.model().InsertSent(atLine(n - 1), CdataNBase::NewSentence{});
    pane.AddBookmark(1, 1, true);
    // Sentence 1 is marked already, so these MaxCount new ones would make MaxCount + 1. The whole
    // range is refused, not just its last sentence.
    pane.AddBookmark(2, BookmarkList::MaxCount + 1, true);
    EXPECT_TRUE(messages.shown().back().kind & MessageKind::Box);
    EXPECT_FALSE(pane.model().IsBookmarked(atSentence(2)));
    // Of this range MaxCount - 1 are new, which fills the list exactly.
    pane.AddBookmark(1, BookmarkList::MaxCount, true); // one of them is there already
    EXPECT_TRUE(pane.model().IsBookmarked(atSentence(BookmarkList::MaxCount)));
}

TEST_F(MouseTest, ADoubleClickSelectsAWordOrTheWholeText)
{
    const auto word = pointOf(at(1, 5));
    input.OnDoubleClick(word.first, word.second);
    EXPECT_EQ(pane.GetSelectedText(), "two");
    EXPECT_THAT(owner.commandIds(), ElementsAre(CommandId::ShowCorrespondingWord, CommandId::LookUpWord));
    EXPECT_FALSE(owner.commands.back().parameter.showPane);
    // Behind the end of the text there is no word, so the whole sentence is selected.
    input.OnDoubleClick(word.first + 130, word.second);
    EXPECT_EQ(pane.GetSelectedText(), "One two three");
}

TEST_F(MouseTest, ADoubleClickedCharacterTellsWhichWordOfAJapaneseRunIsMeant)
{
    const auto word = pointOf(at(1, 2, target));
    input.OnDoubleClick(word.first, word.second);
    EXPECT_EQ(pane.GetSelectedText(), sjis(u"一二三"));
    // The selection covers the whole run of characters, so the caret is what tells the clicked
    // one: unit 2 is 二, as 一 takes two bytes.
    EXPECT_EQ(pane.GetCaretPos(), at(1, 2, target));
}

TEST_F(MouseTest, TheWordUnderTheMouseIsHighlightedAgainAfterAClickHasClearedIt)
{
    owner.wordsUnderMouse = true;
    const auto word = pointOf(at(1, 5));
    const auto highlight = [&] {
        input.OnMouseMove(word.first, word.second);
        pane.HighlightRanges(1, {.sourceCount = 1, .words = {{{4, 3}}}}, source,
                             CeditNEditBase::HighlightKind::Hover);
    };
    highlight();
    input.OnMouseMove(word.first, word.second);
    // While the word is highlighted, another move over it must not ask again.
    EXPECT_EQ(owner.commands.size(), 1u);
    // Has to forget the last word asked for too, or the move to the same point would send nothing.
    pane.ClearHighlights(true);
    highlight();
    EXPECT_EQ(owner.commandIds(), std::vector(2, CommandId::ShowCorrespondingWordAt));
}

TEST_F(MouseTest, ARightClickKeepsTheSelectionItHits)
{
    pane.SetSelection(at(1, 4), at(1, 7));
    const auto inside = pointOf(at(1, 5)), outside = pointOf(at(1, 0));
    input.OnRightButtonDown(inside.first, inside.second);
    EXPECT_EQ(pane.GetSelectedText(), "two");
    EXPECT_TRUE(pane.allowsInMenu(CommandId::Copy));
    input.OnRightButtonUp(inside.first, inside.second);
    // This press gets no release and so adds no menu; the two menus expected below belong to the
    // other clicks.
    input.OnRightButtonDown(outside.first, outside.second);
    EXPECT_EQ(pane.GetSelectionFlags(), 0u);
    EXPECT_FALSE(pane.allowsInMenu(CommandId::Copy));
    const auto number = inColumn(PaneRegion::Numbers, 2);
    input.OnRightButtonDown(number.first, number.second);
    input.OnRightButtonUp(number.first, number.second);
    EXPECT_THAT(owner.menus, ElementsAre(PaneMenu::Text, PaneMenu::Sentence));
    EXPECT_EQ(pane.GetCaretSentence(), 2);
}

TEST_F(MouseTest, TheOtherPaneTakesOverWithoutTheSelection)
{
    pane.SetSelection(at(1, 4), at(1, 7));
    PaneInput other(upper);
    // Points taken from the lower pane fit the upper one as well, because open gives both the same
    // size.
    const auto point = pointOf(at(2, 2));
    other.OnButtonDown(point.first, point.second, {});
    other.OnButtonUp(point.first, point.second);
    EXPECT_EQ(owner.active, &upper);
    EXPECT_EQ(pane.GetSelectionFlags(), 0u);
    EXPECT_EQ(upper.GetCaretPos(), at(2, 2));
    EXPECT_EQ(pane.model().linkedPane(), &upper);
    other.OnText(u"x");
    // The text was typed into the upper pane and is read through the lower one: both show one
    // document. The "x" goes in at unit 2.
    EXPECT_EQ(text(2), "Nexxt one");
}

} // namespace
