// What keys, typed text and the mouse do in a pane. The window translates its events into these calls. While
// the document is being translated only scrolling and stopping work.
#pragma once

#include "client/modules/edit/desk_edit.h"

#include <string_view>

class PaneInput
{
public:
    explicit PaneInput(CqvDeskEdit& pane) : pane(pane) {}

    struct Modifiers
    {
        bool control = false, shift = false;
    };
    enum class Key {
        Tab,
        Enter,
        Backspace,
        Delete,
        Home,
        End,
        PageDown,
        PageUp,
        Up,
        Down,
        Right,
        Left,
        Escape,
        Menu,
    };
    // False: the key means nothing here.
    bool OnKeyDown(Key key, Modifiers modifiers);
    // Typed characters. One that the document cannot hold is refused with a notice.
    void OnText(std::u16string_view text);
    // What the input method is composing, the caret in UTF-16 units; empty: it has ended.
    void OnComposition(std::u16string_view text, int caret);

    void OnButtonDown(double x, double y, Modifiers modifiers);
    void OnMouseMove(double x, double y, bool leftButton);
    void OnDrag(double x, double y); // also while the pointer rests outside
    void OnButtonUp(double x, double y);
    void OnDoubleClick(double x, double y);
    void OnRightButtonDown(double x, double y);
    void OnRightButtonUp(double x, double y);
    void OnWheel(int notches, int linesPerNotch, Modifiers modifiers); // above 0: towards the start
    void OnScrollBar(int topSentence);

    // A button is held down; the caret is not shown.
    bool isPressed() const { return pressed.has_value(); }

private:
    struct Press
    {
        PaneRegion region = PaneRegion::Outside;
        int sentence = 0;
    };
    CqvDeskEdit& pane;
    std::optional<Press> pressed;
    std::string leadByte;
};
