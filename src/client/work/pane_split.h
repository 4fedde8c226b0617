// How the two panes of a document share their view: one above the other with a bar between them that the user
// drags. Plain arithmetic in pixels. Both panes show the whole document; a new view shows only the lower one.
#pragma once

class PaneSplit
{
public:
    static constexpr int BarHeight = 5;
    enum class Shown { Upper = 1, Both = 2, Lower = 3 }; // as the text model numbers them

    // `smallestPane` is the height below which a pane is not worth showing.
    void resize(int height, int smallestPane);
    void dropBar(int y);
    void toggle(); // between one pane and two halves

    Shown shown() const { return panes; }
    int barTop() const;
    int clampBar(int y) const;
    int upperHeight() const;
    int lowerTop() const { return barTop() + BarHeight; }
    int lowerHeight() const;

private:
    Shown panes = Shown::Lower;
    int split = 0;        // height of the upper pane while both are shown
    bool gaveWay = false; // the window became too small for both
    int height = 0, smallest = 0;
};
