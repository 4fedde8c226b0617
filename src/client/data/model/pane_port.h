// What the text model asks of the pane that shows it: repainting, caret, selection, clipboard. The edit pane
// implements it and passes each call on to its partner pane where both are concerned. All calls come from the
// GUI thread. A model without a pane can be read and filled, but refuses editing commands.
#pragma once

#include "client/data/model/positions.h"

#include <cstdint>
#include <optional>
#include <string>

namespace model {

enum class RedrawPart {
    Source = 0,
    Target = 1,
    OriginMarks = 4,
    StateMarks = 5,
    Everything = 6,
};

namespace SelectionFlag {
enum : unsigned {
    Source = 0x01,
    Target = 0x02,
    ReadOnly = 0x04, // alone: nothing to copy; in any case: nothing may be pasted
    SentenceBlock = 0x10,
    Highlight = 0x20, // alone: a word highlight, no block of sentences
};
}

struct Selection
{
    unsigned flags = 0; // 0: nothing is selected
    TextPosition first, last;
};

// Text beside the editor's own flag word ("application/x-qetazembratclipflag", 16 bits, little-endian).
struct ClipboardContent
{
    std::u16string text;
    std::optional<std::uint16_t> flag;
};

class PanePort
{
public:
    virtual ~PanePort() = default;

    // How the pane numbers its lines; positions go in and out in this numbering.
    virtual Numbering GetTextSide() const = 0;

    // Between the two nothing is painted; unlocking repaints everything. Calls nest.
    virtual void LockRedraw() = 0;
    virtual void UnlockRedraw() = 0;
    virtual void Redraw(RedrawPart part) = 0;
    // One line changed; the caret goes to `unit` when the part is a side.
    virtual void RedrawEdited(LineAddress line, int unit, RedrawPart part) = 0;
    virtual void RelayoutDisplay() = 0;
    virtual void ResetDisplay() = 0;

    virtual TextPosition GetCaretPos() const = 0; // never inside a double-byte character
    virtual void SetCaretPos(const TextPosition& position) = 0;
    virtual bool ScrollToCaret() = 0; // true when it scrolled, and so painted
    virtual void TakeFocus() = 0;

    virtual Selection GetSelection() const = 0;
    virtual void ClearFindHighlight(bool repaint) = 0;
    virtual void ClearHighlights(bool repaint) = 0;
    virtual void ClearMarkedSentence() = 0;
    virtual void ClearTermMarks() = 0;

    // The document's flag.
    virtual void SetModified() = 0;
    virtual void ClearModified() = 0;

    // The bookmark list shows the texts of marked sentences.
    virtual void RefreshBookmarks() = 0;
    virtual void RefreshBookmark(int sentence) = 0;

    virtual void SetWaitCursor(bool on) = 0;
    // Progress of a long import; true when the user cancelled. A range of 0 takes the display away.
    virtual bool UpdateFindCancelDlg(const std::u16string& text, int position, int range) = 0;

    virtual std::optional<ClipboardContent> ReadClipboard() const = 0; // none without text
    virtual bool WriteClipboard(const ClipboardContent& content) = 0;  // both parts at once, or false
};

// The pane shows that the user has to wait as long as this lives.
class WaitCursor
{
public:
    explicit WaitCursor(PanePort* pane) : pane(pane) // null: nobody sees it
    {
        show(true);
    }
    ~WaitCursor() { show(false); }
    WaitCursor(const WaitCursor&) = delete;
    WaitCursor& operator=(const WaitCursor&) = delete;

private:
    void show(bool on) const
    {
        if (pane)
            pane->SetWaitCursor(on);
    }
    PanePort* const pane;
};

} // namespace model
