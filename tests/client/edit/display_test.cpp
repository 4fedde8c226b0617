// Wrapping, and the way between positions and points.
#include "tests/client/edit/pane_fixture.h"

#include "client/edit/wrap.h"

using namespace model;
using testing::ElementsAre;

namespace {

// Wraps the text and returns the CP932 bytes of each row. The width is given in single-byte
// characters, so a Japanese character takes two.
std::vector<std::string> rowsOf(std::u16string_view text, int bytes, bool japanese = false)
{
    const FixedWidths widths;
    SideText side;
    side.setText(sjis(text), Attributes::Recompute);
    CeditNWrap wrap;
    wrap.Wrap({side.view(), japanese, &widths}, bytes * FixedWidths::Byte);
    std::vector<std::string> rows;
    for (int row = 0; row < wrap.rowCount(); ++row)
        rows.push_back(side.text().substr(std::size_t(wrap.GetRowStart(row)),
                                          std::size_t(wrap.GetRowEnd(row) - wrap.GetRowStart(row))));
    return rows;
}

TEST(Wrap, RowsEndBehindWordsAndJapaneseCharacters)
{
    // An empty text still has one row, so there is a place for the caret.
    EXPECT_THAT(rowsOf(u"", 10), ElementsAre(""));
    EXPECT_THAT(rowsOf(u"one two three", 8), ElementsAre("one two ", "three"));
    // A hyphen ends a row like a space does. "verylongword" is longer than 8 and has no such
    // place, so it is cut after 8 letters.
    EXPECT_THAT(rowsOf(u"a-verylongword", 8), ElementsAre("a-", "verylong", "word"));
    // Two characters take 4 of the 5 bytes and a third would need 6, so one byte stays free.
    EXPECT_THAT(rowsOf(u"日本語の文", 5), ElementsAre(sjis(u"日本"), sjis(u"語の"), sjis(u"文")));
    // The first part takes 6 of the 7 bytes. The a would still fit, but a row may end behind a
    // Japanese character and not inside "abc".
    EXPECT_THAT(rowsOf(u"Qt日本abc", 7), ElementsAre(sjis(u"Qt日本"), "abc"));
    EXPECT_THAT(rowsOf(u"日本", 1), ElementsAre(sjis(u"日本"))); // no room for anything
}

class DisplayTest : public PaneTest
{};

TEST_F(DisplayTest, EveryPositionIsFoundAgainWhereItIsShown)
{
    open();
    add(u"The editor shows 日本語 and English words, wrapped <b>and</b> mixed.",
        u"エディターは日本語とEnglishの単語を、折り返して混ぜて表示します。");
    add(u"", u"");
    add(u"Last.", u"最後。");
    for (int sentence = 1; sentence <= 3; ++sentence)
        for (const Side side : {source, target}) {
            int found = 0;
            // Goes right through one sentence on one side; the first position in the next
            // sentence, or none at all, ends the loop.
            for (auto position = std::optional(at(sentence, 0, side));
                 position && position->line.n == sentence;
                 position = pane.display().MoveFrom(*position, CeditNDispPair::Motion::Right)) {
                const auto point = pane.display().PosToPoint(*position);
                ASSERT_TRUE(point);
                // One pixel below the top, so that the point lies inside the row and not on its
                // edge.
                const auto hit = pane.display().HitTest(point->x, point->y + 1);
                ASSERT_TRUE(hit);
                EXPECT_EQ(hit->position.line, position->line);
                EXPECT_EQ(hit->position.unit, position->unit);
                EXPECT_EQ(hit->position.side, side);
                ++found;
            }
            // Sentence 2 is empty but must still have a position. Without this check a loop that
            // never ran would pass.
            EXPECT_GT(found, 0);
        }
}

TEST_F(DisplayTest, ASentenceHasTheRowsOfItsLongerSideAndASeparator)
{
    open();
    add(u"one two three four five six seven", u"一");
    add(u"next");
    const auto& rows = pane.display().rows();
    // The source side takes two rows and the target one, so the longer side counts, plus the
    // separator.
    EXPECT_EQ(pane.display().GetSentenceRows(1), 3);
    EXPECT_TRUE(rows[1].part(source).exists);
    EXPECT_FALSE(rows[1].part(target).exists);
    EXPECT_TRUE(rows[2].isSeparator());
    EXPECT_EQ(rows[3].sentence, 2);
    // The caret passes rows without text on its side.
    input.OnKeyDown(Key::Tab, {});
    // Tab has moved the caret to the target side. Row 1 has no part there and row 2 is the
    // separator, so Down goes straight to sentence 2.
    input.OnKeyDown(Key::Down, {});
    EXPECT_EQ(pane.GetCaretPos(), at(2, 0, target));
    // No row is left below, so the key only beeps and the caret stays.
    input.OnKeyDown(Key::Down, {});
    EXPECT_TRUE(beeped());
    EXPECT_EQ(pane.GetCaretPos(), at(2, 0, target));
}

TEST_F(DisplayTest, RowsCoverTheWindowWhateverItsHeight)
{
    open();
    for (int n = 1; n <= 20; ++n)
        add(u"short");
    for (int height = 1; height < 100; ++height) {
        pane.Resize(442, height);
        const CeditNDispPair& display = pane.display();
        // The top of the row behind the last one is the lower edge of what is laid out. It must
        // reach the window's height, or a strip at the bottom would have no row.
        EXPECT_GE(display.layout().rowTop(int(display.rows().size())), height);
    }
}

TEST_F(DisplayTest, ScrollingShowsWhatWasAskedForAndKeepsTheCaretsRow)
{
    open();
    // Every third sentence is long and wraps, so rows and sentences do not advance together.
    for (int n = 1; n <= 120; ++n)
        add(n % 3 ? u"short" : u"a sentence that needs more than one row");
    // 120 sentences need three digits for their numbers, in both panes.
    EXPECT_EQ(pane.display().digits(), 3);
    EXPECT_EQ(upper.display().digits(), 3);

    // The result tells whether the view moved. Sentence 3 is already visible, so nothing happens.
    EXPECT_FALSE(pane.ScrollToPos(at(3, 0)));
    EXPECT_TRUE(pane.ScrollToPos(at(60, 0)));
    const auto point = pane.display().PosToPoint(at(60, 0));
    ASSERT_TRUE(point);
    EXPECT_EQ(point->row, 9); // just at the bottom
    // Going down puts the sentence in the bottom row, going up in the top row, so the view moves
    // no further than it must. The upper pane stays at sentence 1 meanwhile.
    EXPECT_TRUE(pane.ScrollToPos(at(10, 0)));
    EXPECT_EQ(pane.display().PosToPoint(at(10, 0))->row, 0);
    EXPECT_EQ(upper.GetTopSentence(), 1);

    input.OnKeyDown(Key::Home, {.control = true});
    input.OnKeyDown(Key::Down, {});
    const int row = pane.display().PosToPoint(pane.GetCaretPos())->row;
    input.OnKeyDown(Key::PageDown, {});
    EXPECT_GT(pane.GetCaretSentence(), 3);
    // One row of difference is allowed, because wrapped sentences and separators can keep the
    // caret from landing on exactly the same row.
    EXPECT_NEAR(pane.display().PosToPoint(pane.GetCaretPos())->row, row, 1);
    // Far more pages than there are, so the last ones check that the caret stays at the end. 120
    // is divisible by 3, so the last sentence is the long one with 39 characters.
    for (int page = 0; page < 100; ++page)
        input.OnKeyDown(Key::PageDown, {});
    EXPECT_EQ(pane.GetCaretPos(), at(120, 39));
    for (int page = 0; page < 100; ++page)
        input.OnKeyDown(Key::PageUp, {});
    EXPECT_EQ(pane.GetCaretPos(), at(1, 0));
}

} // namespace
