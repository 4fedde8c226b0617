// Moves the keyboard focus between the panes of the main window: the halves of a split document, then the
// panes around it.
#pragma once

#include <vector>

class QWidget;

class PaneFocus
{
public:
    // The panes in the order in which the user comes to them. Those that are hidden or take no focus are
    // left out.
    explicit PaneFocus(const std::vector<QWidget*>& panes);

    // Whether there is another pane to go to.
    bool canMove() const;
    void move(bool forward);

private:
    std::vector<QWidget*> stops; // what gets the focus in each pane
    int current = -1;            // none: the focus is elsewhere
};
