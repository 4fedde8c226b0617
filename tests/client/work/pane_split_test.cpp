/*
 * Takes a split of two panes through window sizes, bar drops and toggles, checking which pane
 * shows and how high it is. A pane that lacks room comes back when the window grows, while one
 * dragged away stays closed until it is toggled or the bar is dropped elsewhere.
 */
#include "client/work/pane_split.h"

#include <gmock/gmock.h>

using Shown = PaneSplit::Shown;

constexpr int smallest = 40, bar = PaneSplit::BarHeight;

TEST(PaneSplit, GivesWayInASmallWindowAndComesBack)
{
    PaneSplit split;
    split.resize(400, smallest);
    EXPECT_EQ(split.shown(), Shown::Lower);
    EXPECT_EQ(split.barTop(), 0);
    EXPECT_EQ(split.lowerHeight(), 400 - bar);

    split.dropBar(150);
    EXPECT_EQ(split.upperHeight(), 150);
    EXPECT_EQ(split.lowerTop(), 155);
    // 150 above, a bar of 5 and at least 40 below would need 195.
    split.resize(189, smallest);
    EXPECT_EQ(split.shown(), Shown::Upper);
    EXPECT_EQ(split.upperHeight(), 189 - bar);
    split.resize(300, smallest);
    EXPECT_EQ(split.shown(), Shown::Both);
    EXPECT_EQ(split.upperHeight(), 150);
}

TEST(PaneSplit, ClosesAPaneThatIsDraggedAway)
{
    PaneSplit split;
    split.resize(400, smallest);
    split.dropBar(1000);
    EXPECT_EQ(split.shown(), Shown::Upper);
    split.resize(800, smallest); // the user's own choice stays
    EXPECT_EQ(split.shown(), Shown::Upper);
    split.dropBar(39);
    EXPECT_EQ(split.shown(), Shown::Lower);
    split.toggle();
    EXPECT_EQ(split.shown(), Shown::Both);
    EXPECT_EQ(split.upperHeight(), 400);
    split.toggle();
    EXPECT_EQ(split.shown(), Shown::Lower);
}
