// What keys, typed text and the mouse do in a pane. The window translates its events into these calls. While
// the document is being translated, the translation can be stopped and all else is refused.
#pragma once

#include "client/edit/desk_edit.h"

#include <string_view>

class PaneInput
{
public:
    explicit PaneInput(CqvDeskEdit& pane) : pane(pane) {}

    using Modifiers = PaneWindow::Modifiers;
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
    // What the input method is composing; empty: it has ended.
    struct Composition
    {
        std::u16string_view text;
        int caret = 0;
        int clauseStart = 0, clauseEnd = 0; // what is being converted
    };
    void OnComposition(const Composition& composition);

    // The text in which the input method works, to convert again what was entered before. Here and above,
    // places are UTF-16 units.
    struct Surroundings
    {
        std::u16string text; // of the caret's sentence, on its side
        int caret = 0, anchor = 0;
    };
    Surroundings surroundings() const;
    // The next text takes the place of this one, which starts so far from the caret.
    void OnReplace(int start, int length);

    void OnButtonDown(double x, double y, Modifiers modifiers);
    void OnMouseMove(double x, double y); // without a button
    void OnDrag(double x, double y);      // also while the pointer rests outside
    void OnButtonUp(double x, double y);
    void OnDoubleClick(double x, double y);
    void OnRightButtonDown(double x, double y);
    void OnRightButtonUp(double x, double y);
    void OnWheel(int notches, int linesPerNotch, Modifiers modifiers); // above 0: towards the start
    void OnScrollBar(int position);

    // A button is held down; the caret is not shown.
    bool isPressed() const { return pressed.has_value(); }

private:
    // A click on a highlighted word offers other translations or parts of speech for it.
    struct WordChoice
    {
        CommandId command;
        model::TextPosition word;
    };
    struct Press
    {
        PaneRegion region = PaneRegion::Outside;
        int sentence = 0;
        std::optional<WordChoice> choice = std::nullopt; // made when the button is released
    };
    bool isRefused() const; // and says so
    void move(CeditNDispPair::Motion motion, bool extend);
    void moveTo(const model::TextPosition& position, bool extend);
    void type(std::string_view character);
    std::optional<WordChoice> choiceAt(const CeditNDispPair::Hit& hit, Modifiers modifiers) const;
    void offer(const WordChoice& choice);
    void showPhrases(const CeditNDispPair::Hit& hit, bool all) const;
    void toggleLock(int sentence, model::LockKind lock) const;

    CqvDeskEdit& pane;
    std::optional<Press> pressed;
    model::TextPosition underMouse; // whose counterpart was asked for last
};
