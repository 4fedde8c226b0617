// Keys and typed text, with both panes open.
#include "platform/window/command_ids.h"
#include "tests/client/edit/pane_fixture.h"

#include "client/data/model/clipboard.h"

using namespace model;

namespace {

class TypingTest : public PaneTest
{};

TEST_F(TypingTest, AnEmptyDocumentHasASentenceToTypeIn)
{
    open();
    pane.Redraw();
    EXPECT_EQ(pane.GetNumberedCount(), 1);
    EXPECT_TRUE(pane.IsEmptyDocument());
    // The sentence made for an empty document is no edit, so the document stays unmodified until
    // something is typed.
    EXPECT_FALSE(owner.modified);
    input.OnText(u"Hello — 日本");
    // U+2014 is stored as U+2015, the dash that the CP932 text has for it.
    EXPECT_EQ(text(1), sjis(u"Hello ― 日本"));
    EXPECT_TRUE(owner.modified);
}

TEST_F(TypingTest, HalfWidthKatakanaBecomesFullWidthAndTakesItsMarks)
{
    open(DirectionJE);
    add(u"");
    // A mark that follows as a character of its own joins the kana before it: ｶ and ﾞ give ガ, ﾊ
    // and ﾟ give パ. ｱ has no voiced form, so its mark stays behind as a full-width ゛.
    input.OnText(u"ｶﾞｲﾄﾞ ﾊﾟﾘ ｳﾞｱﾞ");
    EXPECT_EQ(text(1), sjis(u"ガイド パリ ヴア゛"));
    input.OnText(u"漢😀字");
    EXPECT_EQ(text(1), sjis(u"ガイド パリ ヴア゛漢字"));
    EXPECT_TRUE(beeped()); // one character cannot be had
}

TEST_F(TypingTest, BackspaceAndDeleteTakeWholeCharacters)
{
    open();
    add(u"one", u"日本語a");
    // Units are bytes, two for a kanji: Backspace at 4 takes 本 and leaves the caret at 2, where
    // Delete then takes 語.
    pane.MoveCaret(at(1, 4, target));
    input.OnKeyDown(Key::Backspace, {});
    EXPECT_EQ(text(1, target), sjis(u"日語a"));
    EXPECT_EQ(pane.GetCaretPos(), at(1, 2, target));
    input.OnKeyDown(Key::Delete, {});
    EXPECT_EQ(text(1, target), sjis(u"日a"));
    input.OnKeyDown(Key::Home, {});
    input.OnKeyDown(Key::Backspace, {});
    EXPECT_TRUE(beeped());
    EXPECT_EQ(text(1, target), sjis(u"日a"));
}

TEST_F(TypingTest, UndoLeadsBackToWhereTheUserWas)
{
    open();
    add(u"one two", u"日本語");
    struct Case
    {
        TextPosition caret;
        Key key;
        PaneWindow::Modifiers modifiers;
    };
    // Each case edits the same sentence, so it must leave the text as it found it for the next.
    // Two Backspaces or Deletes fall to one Undo; after two Enters, Undo takes back the second
    // split and a Backspace joins the first.
    for (const Case& c : {Case{at(1, 3), Key::Backspace, {}}, Case{at(1, 3), Key::Delete, {}},
                          Case{at(1, 4, target), Key::Backspace, {}}, Case{at(1, 2, target), Key::Delete, {}},
                          Case{at(1, 4), Key::Enter, {}}}) {
        pane.MoveCaret(c.caret);
        input.OnKeyDown(c.key, c.modifiers);
        input.OnKeyDown(c.key, c.modifiers); // both are one action, but for Enter
        pane.model().Undo();
        if (c.key == Key::Enter)
            pane.DoBackspace();
        EXPECT_EQ(text(1), "one two");
        EXPECT_EQ(text(1, target), sjis(u"日本語"));
        EXPECT_EQ(pane.GetCaretPos(), c.caret);
    }
}

TEST_F(TypingTest, EnterSplitsAndBackspaceAtTheStartJoins)
{
    open();
    add(u"One two.", u"一二。");
    pane.MoveCaret(at(1, 4));
    input.OnKeyDown(Key::Enter, {});
    EXPECT_EQ(pane.GetNumberedCount(), 2);
    EXPECT_EQ(text(2), "two.");
    EXPECT_EQ(pane.GetCaretPos(), at(2, 0));
    input.OnKeyDown(Key::Backspace, {});
    EXPECT_EQ(pane.GetNumberedCount(), 1);
    EXPECT_EQ(text(1), "One two.");
    EXPECT_EQ(pane.GetCaretPos(), at(1, 4));
}

TEST_F(TypingTest, UndoingAJoinLeadsBackToWhereItBegan)
{
    open();
    add(u"one");
    add(u"two");
    // Both keys make the same join, one from the end of the first sentence and one from the start
    // of the second. Undo has to tell them apart, since the caret returns to 3 in sentence 1 or to
    // 0 in sentence 2.
    for (const auto& [key, caret] : {std::pair{Key::Delete, at(1, 3)}, {Key::Backspace, at(2, 0)}}) {
        pane.MoveCaret(caret);
        input.OnKeyDown(key, {});
        EXPECT_EQ(text(1), "one two");
        pane.model().Undo();
        EXPECT_EQ(pane.GetCaretPos(), caret);
    }
}

TEST_F(TypingTest, TypingReplacesSelectedTextButOnlyLeavesAHighlight)
{
    open();
    add(u"One two three.");
    pane.SetSelection(at(1, 4), at(1, 7), CeditNEditBase::CaretTo::End);
    input.OnText(u"2");
    EXPECT_EQ(text(1), "One 2 three.");

    EquivRecord words;
    words.sourceCount = 1;
    // Marks the first three bytes, which GetSelectedText() reports although they are no selection
    // to be replaced: x goes in before them and the highlight is dropped.
    words.words[0] = {0, 3};
    pane.HighlightRanges(1, words, source);
    EXPECT_EQ(pane.GetSelectionFlags(), unsigned(SelectionFlag::Highlight));
    EXPECT_EQ(pane.GetSelectedText(), "One");
    input.OnText(u"x");
    EXPECT_EQ(text(1), "xOne 2 three.");
    EXPECT_EQ(pane.GetSelectionFlags(), 0u);
    // Chosen sentence numbers are no text to be replaced.
    pane.SelectSentences(1, 1);
    input.OnText(u"y");
    EXPECT_EQ(text(1), "xyOne 2 three.");
}

TEST_F(TypingTest, AnEditAppearsInBothPanesWhichKeepTheirPlaces)
{
    open();
    add(u"one");
    add(u"two");
    // The upper caret stands at the end of "two", first behind an edit in sentence 1 that must not
    // move it, then in text that the lower pane deletes, which sends it back to 0.
    upper.MoveCaret(at(2, 3));
    const int repaints = upperWindow.repaints;
    input.OnText(u"first row, second row, third row; ");
    EXPECT_GT(upperWindow.repaints, repaints);
    EXPECT_EQ(upper.display().rows(), pane.display().rows());
    EXPECT_EQ(upper.GetCaretPos(), at(2, 3));
    // The other pane's caret lies behind a text that is gone.
    pane.MoveCaret(at(2, 0));
    pane.SetSelection(at(2, 0), at(2, 3));
    input.OnKeyDown(Key::Delete, {});
    EXPECT_EQ(upper.GetCaretPos(), at(2, 0));
}

TEST_F(TypingTest, TextBeingComposedIsShownButNotEntered)
{
    open();
    add(u"one", u"日本語です");
    pane.MoveCaret(at(1, 6, target));
    input.OnComposition({.text = u"ながいぶんしょう", .caret = 4});
    EXPECT_EQ(text(1, target), sjis(u"日本語です"));
    EXPECT_EQ(pane.display().GetSentenceRows(1), 3);
    // Four composed characters, eight bytes, lie between unit 6 and the caret, so it is drawn 14
    // byte widths into the column though the stored text is unchanged.
    EXPECT_EQ(pane.display().PosToPoint(pane.display().caretOnScreen())->x,
              pane.display().layout().textX(target) + 14 * FixedWidths::Byte);
    input.OnText(u"長い文章");
    EXPECT_EQ(text(1, target), sjis(u"日本語長い文章です"));
    EXPECT_EQ(pane.display().composition(), std::nullopt);
    EXPECT_EQ(pane.GetCaretPos(), at(1, 14, target));
}

TEST_F(TypingTest, CaretMovesByCharactersAndWordsAndSelectsWithShift)
{
    open();
    add(u"One two, three", u"日本語");
    add(u"Next");
    const PaneWindow::Modifiers control{.control = true}, shift{.shift = true};
    struct Step
    {
        Key key;
        PaneWindow::Modifiers modifiers;
        int sentence, unit;
    };
    // Each step starts where the one before it ended, so the order matters. At 14, the end of
    // sentence 1, Right goes on into sentence 2 and Left comes back.
    for (const Step& step :
         {Step{Key::Right, control, 1, 4}, Step{Key::Right, {}, 1, 5}, Step{Key::Left, control, 1, 4},
          Step{Key::Left, control, 1, 0}, Step{Key::End, {}, 1, 14}, Step{Key::Right, {}, 2, 0},
          Step{Key::Left, {}, 1, 14}, Step{Key::End, control, 2, 4}, Step{Key::Home, control, 1, 0}}) {
        input.OnKeyDown(step.key, step.modifiers);
        EXPECT_EQ(pane.GetCaretPos(), at(step.sentence, step.unit));
    }
    EXPECT_FALSE(window.japanese);
    // Control and Home left the caret at the start of sentence 1; Tab takes it across to the
    // Japanese side, and the window is told to take Japanese input.
    input.OnKeyDown(Key::Tab, {});
    EXPECT_TRUE(window.japanese);
    input.OnKeyDown(Key::Right, shift);
    input.OnKeyDown(Key::Right, shift);
    EXPECT_EQ(pane.GetSelectedText(), sjis(u"日本"));
    input.OnKeyDown(Key::Left, shift);
    EXPECT_EQ(pane.GetSelectedText(), sjis(u"日"));
    input.OnKeyDown(Key::Left, {});
    EXPECT_EQ(pane.GetSelectionFlags(), 0u);
}

TEST_F(TypingTest, WithShiftAPhraseTakesWholeWordsAndTheirQuotes)
{
    open(DirectionJE);
    add(u"漢字を読む");
    window.modifiers.shift = true;
    // Bytes 2 to 4 are 字 alone. Shift widens the phrase to the word 漢字, so it is found at 0 but
    // not at 4, where を begins.
    pane.SetSelection(at(1, 2), at(1, 4));
    EXPECT_GT(pane.AddPhrase(8), 0);
    EXPECT_EQ(pane.model().GetPhrasesAt(atSentence(1), 0, source).size(), 1u);
    EXPECT_TRUE(pane.model().GetPhrasesAt(atSentence(1), 4, source).empty());
}

TEST_F(TypingTest, CutTextComesBackByPasteAndUndo)
{
    open();
    add(u"One two.");
    pane.SetSelection(at(1, 0), at(1, 4));
    CdataNClip& clipboard = pane.model().clipboard();
    EXPECT_EQ(clipboard.Cut(), 0);
    EXPECT_EQ(text(1), "two.");
    EXPECT_EQ(pane.GetSelectionFlags(), 0u);
    pane.model().Undo();
    EXPECT_EQ(text(1), "One two.");
    // Undo restored the sentence but left the clipboard as it was, so pasting at the start gives
    // "One " twice.
    pane.MoveCaret(at(1, 0));
    EXPECT_GE(clipboard.Paste(true), 0);
    EXPECT_EQ(text(1), "One One two.");
}

TEST_F(TypingTest, NothingIsTypedWhileTheDocumentIsTranslated)
{
    open();
    add(u"One");
    owner.translating = true;
    input.OnText(u"x");
    EXPECT_TRUE(beeped());
    input.OnKeyDown(Key::Delete, {});
    EXPECT_EQ(text(1), "One");
    EXPECT_TRUE(owner.commands.empty());
    // Escape still works during a translation and is the one key here that sends a command.
    input.OnKeyDown(Key::Escape, {});
    EXPECT_EQ(owner.commandIds(), std::vector{CommandId::StopTranslation});
}

} // namespace
