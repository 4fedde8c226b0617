// A pane without a window: keeps caret, selection and clipboard as a test sets them, and counts what the
// model asks to be repainted.
#pragma once

#include "client/data/model/pane_port.h"

// A test puts the answers for the model into the public fields and reads the counters afterwards.
// Overrides with an empty body leave no trace, so a test cannot tell whether they were called.
class FakePane : public model::PanePort
{
public:
    // Answers GetTextSide and also decides how the caret is numbered after ResetDisplay.
    model::Numbering numbering = model::Numbering::Sentence;
    model::TextPosition caret{model::atSentence(1)};
    model::Selection selection;
    // Empty until a test or a successful write fills it; reading hands out a copy.
    std::optional<model::ClipboardContent> clipboard;
    // Concerns writing only: the old content stays and can still be read.
    bool clipboardFails = false;
    bool cancels = false; // the answer to progress
    bool documentModified = false;
    int locks = 0; // must be 0 after every operation
    // A balance and not a number of calls: on adds 1 and off takes 1 away.
    int waitCursors = 0;
    // Redraw, RedrawEdited and RelayoutDisplay all add to it, so it does not tell them apart.
    int repaints = 0;
    int bookmarkRefreshes = 0;

    model::Numbering GetTextSide() const override { return numbering; }
    void LockRedraw() override { ++locks; }
    void UnlockRedraw() override { --locks; }
    void Redraw(model::RedrawPart) override { ++repaints; }
    void RedrawEdited(model::LineAddress, int, model::RedrawPart) override { ++repaints; }
    void RelayoutDisplay() override { ++repaints; }
    void ResetDisplay() override { caret = {{1, numbering}}; }
    model::TextPosition GetCaretPos() const override { return caret; }
    void SetCaretPos(const model::TextPosition& position) override { caret = position; }
    bool ScrollToCaret() override { return false; }
    void TakeFocus() override {}
    model::Selection GetSelection() const override { return selection; }
    void ClearFindHighlight(bool) override {}
    // Drops the selection whatever the flag says, unlike ClearFindHighlight.
    void ClearHighlights(bool) override { selection = {}; }
    void ClearMarkedSentence() override {}
    void ClearTermMarks() override {}
    void SetModified() override { documentModified = true; }
    void ClearModified() override { documentModified = false; }
    void RefreshBookmarks() override { ++bookmarkRefreshes; }
    void RefreshBookmark(int) override { ++bookmarkRefreshes; }
    void SetWaitCursor(bool on) override { waitCursors += on ? 1 : -1; }
    bool UpdateFindCancelDlg(const std::u16string&, int, int) override { return cancels; }
    std::optional<model::ClipboardContent> ReadClipboard() const override { return clipboard; }
    bool WriteClipboard(const model::ClipboardContent& content) override
    {
        if (!clipboardFails)
            clipboard = content;
        return !clipboardFails;
    }
};
