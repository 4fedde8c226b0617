// What an edit pane's logic asks of the window that shows it. The painted widget implements it; a fake does
// in tests. Coordinates are pixels of the window's client area without its scroll bar.
#pragma once

#include "client/data/model/pane_port.h"
#include "client/edit/pane_colours.h"
#include "client/edit/text_measurer.h"
#include "platform/window/font_record.h"

#include <optional>

class PaneWindow
{
public:
    virtual ~PaneWindow() = default;

    virtual const TextMeasurer& measurer() const = 0;
    virtual void setFonts(const platform::FontRecord& japanese, const platform::FontRecord& european,
                          bool condenseLines) = 0;
    virtual SystemColours systemColours() const = 0;

    virtual void repaintAll() = 0;
    virtual void repaintRows(int first, int last) = 0; // as counted from the top of the window, from 0
    virtual void caretMoved() = 0;
    virtual void setScrollBar(int position, int last) = 0; // from 1

    virtual void takeFocus() = 0;
    struct Modifiers
    {
        bool control = false, shift = false;
    };
    virtual Modifiers pressedModifiers() const = 0;
    virtual void showWaitCursor(bool on) = 0;
    // The caret has come to text of the other language.
    virtual void preferJapaneseInput(bool japanese) = 0;

    virtual std::optional<model::ClipboardContent> readClipboard() const = 0;
    virtual bool writeClipboard(const model::ClipboardContent& content) = 0;

    virtual void* messageOwner() = 0; // for CmsgApi
};
