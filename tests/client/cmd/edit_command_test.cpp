/*
 * Checks what edit commands do to text and selection, and which message tells the user about it.
 * Without an open document they must change nothing and stay silent.
 */
#include "tests/client/cmd/command_fixture.h"

#include "platform/window/command_ids.h"

using testing::ElementsAre;
using enum CommandId;

TEST_F(CommandTest, TellsWhatBecameOfAnEdit)
{
    open();
    add(u"One.");
    // What add() put in is no step for Undo, so there is nothing to take back.
    run(Undo);
    EXPECT_TRUE(beeped());
    EXPECT_EQ(lastMessage(), u"元に戻せる操作はありません。");

    // The clipboard is static and may still hold what another test left there.
    FakeWindow::clipboard.reset();
    run(Paste);
    EXPECT_EQ(lastMessage(), u"貼り付けられませんでした。");

    pane.SetSelection(at(1, 0), at(1, 3));
    run(Cut);
    EXPECT_EQ(lastMessage(), u"切り取りました。");
    EXPECT_EQ(text(1), ".");
    run(Undo);
    EXPECT_EQ(text(1), "One.");
}

TEST_F(CommandTest, PastesLinesAsSentencesOnlyWhenAsked)
{
    open();
    add(u"One.");
    FakeWindow::clipboard = {.text = u"Two\r\nwords. Three."};
    pane.MoveCaret(at(1, 4));
    // Only the line break separates here: the full stop after "words" does not start another
    // sentence.
    run(PasteLineBySentence);
    EXPECT_EQ(text(2), "Two");
    EXPECT_EQ(text(3), "words. Three.");
}

TEST_F(CommandTest, SelectsTheSideOfTheCaretFirstAndBothWhenBothAreSelected)
{
    open();
    add(u"One.", u"一。");
    add(u"Two.", u"二。");
    pane.MoveCaret(at(1, 0, target));
    run(SelectAll);
    EXPECT_EQ(pane.GetSelection().first.side, target);
    EXPECT_EQ(pane.GetSelection().last.side, target);
    // A selection from source to translation makes SelectAll take both sides, down to sentence 2.
    pane.SetSelection(at(1, 0), at(1, 1, target));
    run(SelectAll);
    const model::Selection all = pane.GetSelection();
    EXPECT_EQ(all.flags & (model::SelectionFlag::Source | model::SelectionFlag::Target),
              unsigned(model::SelectionFlag::Source | model::SelectionFlag::Target));
    EXPECT_EQ(all.last.line.n, 2);
}

TEST_F(CommandTest, NeedsADocument)
{
    open();
    add(u"One.");
    // Gives Cut something to remove, so that an unchanged text proves something.
    pane.SetSelection(at(1, 0), at(1, 3));
    isOpen = false;
    messages.clear();
    for (const CommandId id : {Cut, Find, FindNext, Replace, SetBookmark})
        run(id);
    EXPECT_EQ(text(1), "One.");
    EXPECT_TRUE(messages.shown().empty());
}
