// A pane over a document: caret, selection and highlights, scrolling, redrawing, and what the text model asks
// of its pane. The two panes of a view show the same text, each with its own place in it; a change in one
// appears in both at once. The one that had the focus last is the active one: it gets the commands.
//
// The upper pane makes the document, the lower one joins it. Positions count visible units in numbered
// sentences. Everything runs in the GUI thread; no operation needs a real window (see PaneWindow).
#pragma once

#include "client/data/formats/importer.h"
#include "client/data/model/text_model.h"
#include "client/data/settings/settings_ports.h"
#include "client/edit/display_pair.h"
#include "client/edit/pane_colours.h"
#include "client/edit/pane_owner.h"
#include "client/edit/pane_window.h"

#include <memory>
#include <string>

class CeditNEditBase : public model::PanePort
{
public:
    using Side = model::Side;
    using TextPosition = model::TextPosition;

    CeditNEditBase(PaneWindow& window, PaneOwner& owner);
    ~CeditNEditBase() override;
    CeditNEditBase(const CeditNEditBase&) = delete;
    CeditNEditBase& operator=(const CeditNEditBase&) = delete;

    // 0, or the text model's negative code: the view cannot be opened then.
    [[nodiscard]] int Create(int direction, CdataNIo::Options import,
                             const platform::Path& temporaryFolder = {}, bool oneSentence = false);
    [[nodiscard]] int Create(CeditNEditBase& upper);

    bool exists() const { return document != nullptr; }

    CdataNBase& model() const;
    CdataNIo& files() const; // imports and exports
    PaneColours& colours() const;
    CeditNDispPair& display() const { return *shown; }
    PaneWindow& window() const { return paneWindow; }
    PaneOwner& owner() const { return paneOwner; }
    int direction() const { return model().isEnglishSource() ? DirectionEJ : DirectionJE; }
    CeditNEditBase* partner() const;
    bool isActive() const;
    void Resize(int width, int height);

    // Caret. Moving it also takes the selection's anchor along, unless told otherwise.
    TextPosition GetCaretPos() const override;
    int GetCaretSentence() const { return GetCaretPos().line.n; }
    void SetCaretPos(const TextPosition& position) override { MoveCaret(position); }
    void MoveCaret(const TextPosition& position, bool keepAnchor = false);
    void ResetCaret(bool repaint); // to the start of the document, without a selection
    bool ScrollToCaret() override;
    // True when it scrolled, and so repainted.
    bool ScrollToPos(const TextPosition& position, bool toTop = false);
    void ScrollToSentence(int sentence); // to the first row; negative: the last one
    // Where a key would take the caret; may scroll.
    std::optional<TextPosition> FindMotion(CeditNDispPair::Motion motion);
    TextPosition FindPageMotion(int direction);
    void SetComposition(std::optional<CeditNDispPair::Composition> composition);
    void ScrollRows(int count); // towards the start when negative
    void ScrollPage(int direction);
    int GetTopSentence() const { return shown->GetTopSentence(); }
    // The scroll bar counts sentences, in a work area for one of them its rows; both from 1.
    int GetScrollPosition() const;
    void ScrollToPosition(int position);
    int GetNumberedCount() const { return model().GetSentCount(); }

    // Selection
    enum class CaretTo { Stay, Start, End };
    model::Selection GetSelection() const override;
    unsigned GetSelectionFlags() const { return GetSelection().flags; }
    void SetSelection(const TextPosition& first, const TextPosition& last, CaretTo caret = CaretTo::Stay);
    void ExtendSelection();                                         // from the anchor to the caret
    void SelectAll(std::optional<Side> side);                       // none: both
    void SelectSentences(int first, int last, bool repaint = true); // as chosen in the number column
    struct SentenceRange
    {
        int first = 0, last = 0;
    };
    // The caret's sentence when nothing or only a word highlight is selected.
    SentenceRange GetSelectedSentences() const;
    bool SpansSentences() const { return shown->selection.kind == PaneSelection::Kind::Sentences; }
    // At most 4096 bytes of the selected text, else of the highlighted word, else the word at the caret.
    // Empty when several sentences are selected.
    std::string GetSelectedText(Side side = Side::Shown) const;

    // Highlights, in both panes. Words that the last command found, and words under the mouse.
    enum class HighlightKind { Correspondence, Hover };
    void HighlightRanges(int sentence, const EquivRecord& words, Side side,
                         HighlightKind kind = HighlightKind::Correspondence);
    // Words that a click can choose: under the mouse, or of the last command.
    const WordHighlight& shownWords() const;
    const WordHighlight& GetHighlight(HighlightKind kind) const;
    void ClearHighlights(bool repaint) override;    // and the selection
    void ClearFindHighlight(bool repaint) override; // the same without the words under the mouse
    void ClearHover();
    // The sentence that a command works on.
    void SetMarkedSentence(int sentence);
    void ClearMarkedSentence() override;
    void SetTranslatingSentence(int sentence);
    void SetTermMarks(std::vector<TermMark> marks);
    void ClearTermMarks() override;

    // Drawing. Between Lock and Unlock neither pane paints; calls nest.
    void LockRedraw() override;
    void UnlockRedraw() override;
    bool isRedrawLocked() const;
    void Redraw(model::RedrawPart part = model::RedrawPart::Everything) override;
    void RedrawEdited(model::LineAddress line, int unit, model::RedrawPart part) override;
    void RelayoutDisplay() override;
    // Of both panes; see display_settings.h.
    void SetSwitches(const EditorDisplayRecord& switches);
    void SetFonts(const platform::FontRecord& japanese, const platform::FontRecord& european,
                  bool condenseLines);
    void ResetDisplay() override { ResetCaret(false); }

    // Notices that follow the caret: terms and back-translation of its sentence. Commands that edit in
    // several steps suspend them.
    void SuspendNotify();
    void ResumeNotify();
    void OnCaretMoved();
    virtual void ShowTermMarks(bool /*showPane*/) {}

    // The document's modified flag, and the bookmark list.
    void SetModified() override { paneOwner.setDocumentModified(true); }
    void ClearModified() override { paneOwner.setDocumentModified(false); }
    void RefreshBookmarks() override { paneOwner.refreshBookmarks(); }
    void RefreshBookmark(int sentence) override { paneOwner.refreshBookmark(sentence); }

    // Other services of the text model
    model::Numbering GetTextSide() const override { return model::Numbering::Sentence; }
    void TakeFocus() override { paneWindow.takeFocus(); }
    virtual void OnSetFocus();
    void SetWaitCursor(bool on) override { paneWindow.showWaitCursor(on); }
    bool UpdateFindCancelDlg(const std::u16string& text, int position, int range) override
    {
        return paneOwner.updateProgress(text, position, range);
    }
    std::optional<model::ClipboardContent> ReadClipboard() const override
    {
        return paneWindow.readClipboard();
    }
    bool WriteClipboard(const model::ClipboardContent& content) override
    {
        return paneWindow.writeClipboard(content);
    }

protected:
    struct Document;

    PaneWindow& paneWindow;
    PaneOwner& paneOwner;
    std::shared_ptr<Document> document; // the same for both panes
    std::unique_ptr<CeditNDispPair> shown;

private:
    void join(std::shared_ptr<Document> shared);
    template <class Change> void forBoth(Change change)
    {
        for (CeditNEditBase* pane : panes())
            change(*pane);
    }
    const std::vector<CeditNEditBase*>& panes() const;
    void select(const PaneSelection& selection);
    void clearHighlights(bool hoverToo);
    void mark(int sentence);
    void scrolled(bool moved);
    void showScrollBar();
};
