/*
 * Keeps which panes show and where the bar was put, and works out all positions from that on each
 * call. resize has to come first, since the heights start at 0.
 */
#include "client/work/pane_split.h"

#include <algorithm>

void PaneSplit::resize(int newHeight, int smallestPane)
{
    height = newHeight;
    smallest = smallestPane;
    // With a split of 100 and a smallest pane of 40, a height of 130 hides the lower pane; at 140
    // it returns with the same split.
    const bool fits = height >= split + smallest;
    if (panes == Shown::Both && !fits) {
        panes = Shown::Upper;
        gaveWay = true;
    } else if (gaveWay && fits) {
        panes = Shown::Both;
        gaveWay = false;
    }
}

void PaneSplit::dropBar(int y)
{
    y = clampBar(y);
    // A choice by the user ends the wait for more room, so resize no longer brings the second pane
    // back.
    gaveWay = false;
    if (y < smallest) {
        panes = Shown::Lower;
    } else if (y > height - smallest) {
        panes = Shown::Upper;
    } else {
        panes = Shown::Both;
        split = y;
    }
}

void PaneSplit::toggle()
{
    gaveWay = false;
    split = height / 2;
    panes = panes == Shown::Both ? Shown::Lower : Shown::Both;
}

int PaneSplit::clampBar(int y) const
{
    return std::clamp(y, 0, std::max(0, height - BarHeight));
}

int PaneSplit::barTop() const
{
    switch (panes) {
    case Shown::Upper:
        // At a height of 300 this is 295: the bar stays visible at the bottom.
        return clampBar(height);
    case Shown::Both:
        return clampBar(split);
    default:
        return 0;
    }
}

int PaneSplit::upperHeight() const
{
    return panes == Shown::Lower ? 0 : barTop();
}

int PaneSplit::lowerHeight() const
{
    return panes == Shown::Upper ? 0 : std::max(0, height - lowerTop());
}
