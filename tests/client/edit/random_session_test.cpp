// Random keys, clicks and commands in both panes. Whatever the order, carets stay between characters of
// existing sentences, and everything visible can be drawn.
#include "tests/client/edit/pane_fixture.h"

#include "client/data/model/clipboard.h"
#include "client/edit/row_picture.h"

#include <random>

using namespace model;

namespace {

// The parameter seeds the generator, so a seed that fails plays the same steps again when it is
// run alone.
class RandomSession : public PaneTest, public testing::WithParamInterface<unsigned>
{
protected:
    int pick(int count) { return int(random() % unsigned(count)); }
    void step();
    void check(const CqvDeskEdit& each) const;

    std::mt19937 random{GetParam()};
    PaneInput upperInput{upper};
};

void RandomSession::step()
{
    // The step goes to whichever pane is active, so the input and the edit are chosen together: a
    // key must not reach one pane while Undo or Cut reaches the other.
    const bool inUpper = upper.isActive();
    PaneInput& active = inUpper ? upperInput : input;
    CqvDeskEdit& edit = inUpper ? upper : pane;
    const PaneWindow::Modifiers modifiers{.control = pick(5) == 0, .shift = pick(3) == 0};
    constexpr std::u16string_view typed[] = {u"a", u" ", u"日本", u"ｶﾞ", u"word. ", u"<b>", u"—", u"\\"};
    // x runs from -10 to 449 and y from -10 to 229, so some clicks and drags fall left of or above
    // the pane.
    const auto x = double(pick(460) - 10), y = double(pick(240) - 10);
    switch (pick(14)) {
    case 0:
    case 1:
    case 2:
        active.OnText(typed[pick(int(std::size(typed)))]);
        break;
    case 3:
        active.OnKeyDown(Key(pick(int(Key::Left) + 1)), modifiers);
        break;
    case 4:
    case 5:
        active.OnKeyDown(Key(int(Key::Home) + pick(int(Key::Left) - int(Key::Home) + 1)), modifiers);
        break;
    // One press in four goes to the upper pane whether it is active or not.
    case 6:
        (pick(4) ? active : upperInput).OnButtonDown(x, y, modifiers);
        break;
    case 7:
        active.OnDrag(x, y);
        break;
    case 8:
        active.OnButtonUp(x, y);
        break;
    case 9:
        edit.model().Undo();
        break;
    case 10:
        edit.model().clipboard().Cut();
        break;
    case 11:
        edit.model().clipboard().Paste(pick(2));
        break;
    case 12:
        active.OnComposition({.text = pick(2) ? u"へんかん" : u"", .caret = pick(5)});
        break;
    case 13:
        // Neither call below is given the text to look for, so it is put into the history first.
        edit.findHistory = {"a"};
        pick(2) ? edit.Find({.options = FindOptions::Forward}) : edit.ReplaceAll(FindOptions::Forward, "bc");
        break;
    }
}

void RandomSession::check(const CqvDeskEdit& each) const
{
    const TextPosition caret = each.GetCaretPos();
    ASSERT_TRUE(each.model().LineExists(caret.line));
    ASSERT_FALSE(each.model().GetDoubleByteCharAt(caret.line, caret.unit, caret.side));
    ASSERT_LE(caret.unit, each.model().GetTextLength(caret.line, caret.side));
    for (const auto& row : each.display().rows()) {
        const RowPicture picture = pictureOf(each.display(), each.model(), each.colours(), row);
        // A run that began or ended inside a two-byte character could not be decoded for drawing.
        for (const RowPicture::Column& column : picture.columns)
            for (const TextRun& run : column.runs)
                ASSERT_TRUE(IsSjisBoundary(run.text).valid);
    }
}

TEST_P(RandomSession, KeepsItsCaretsAndRowsInOrder)
{
    open(int(GetParam() % 2));
    add(u"The first sentence (with some words) is longer than a row.", u"最初の文は一行より長い文です。");
    add(u"Second.", u"二番目");
    for (int n = 0; n < 1500; ++n) {
        step();
        check(pane);
        check(upper);
        // ASSERT leaves check() alone, not this loop, so the failure must be looked up here to
        // stop at the step that caused it.
        if (HasFatalFailure())
            FAIL() << "step " << n;
    }
}

// The end of the range is excluded: seeds 1 to 8, four for each value of GetParam() % 2.
INSTANTIATE_TEST_SUITE_P(Seeds, RandomSession, testing::Range(1u, 9u));

} // namespace
