// The document of two panes, their focus, drawing and carets.
#include "client/edit/edit_base.h"

#include "client/edit/edit_document.h"

using namespace model;

// A new pane has no document until one of the Create() functions succeeds. Apart from the
// destructor and Resize(), the functions here expect one.
CeditNEditBase::CeditNEditBase(PaneWindow& window, PaneOwner& owner) : paneWindow(window), paneOwner(owner) {}

CeditNEditBase::~CeditNEditBase()
{
    if (!document)
        return;
    // The document is shared and may live on with the other pane, so every pointer to this one
    // must go: from the list, as the active pane and in the model.
    std::erase(document->panes, this);
    if (document->active == this)
        document->active = nullptr;
    if (document->model.linkedPane() == this)
        document->model.SetPane(nullptr);
}

// Makes the document for the first pane. It is joined at the very end, so when Init() fails its
// negative result is returned and the pane stays without a document.
int CeditNEditBase::Create(int direction, CdataNIo::Options import, const platform::Path& temporaryFolder,
                           bool oneSentence)
{
    auto made = std::make_shared<Document>();
    const auto kind =
        std::uint16_t((direction == DirectionEJ ? EnglishSource : 0) | (oneSentence ? OneSentence : 0));
    if (const int result = made->model.Init(this, kind, temporaryFolder); result < 0)
        return result;
    auto importer = std::make_unique<CdataNIo>(made->model, std::move(import));
    // The model takes over the importer two lines below; the plain pointer has to be fetched
    // before that and is valid as long as the model keeps it.
    made->files = importer.get();
    made->model.SetImporter(std::move(importer));
    join(std::move(made));
    return 0;
}

// Joins the second pane to the document of the first, which must have been created before;
// otherwise the result is -1.
int CeditNEditBase::Create(CeditNEditBase& upper)
{
    if (!upper.document)
        return -1;
    join(upper.document);
    return 0;
}

// The display refers to the model, so the document must be in place before it is made.
void CeditNEditBase::join(std::shared_ptr<Document> shared)
{
    document = std::move(shared);
    document->panes.push_back(this);
    document->colours.setSystemColours(paneWindow.systemColours());
    shown = std::make_unique<CeditNDispPair>(document->model, paneWindow.measurer());
}

CdataNBase& CeditNEditBase::model() const
{
    return document->model;
}

CdataNIo& CeditNEditBase::files() const
{
    return *document->files;
}

PaneColours& CeditNEditBase::colours() const
{
    return document->colours;
}

CeditNEditBase* CeditNEditBase::partner() const
{
    for (CeditNEditBase* pane : document->panes)
        if (pane != this)
            return pane;
    return nullptr;
}

bool CeditNEditBase::isActive() const
{
    return document->active == this;
}

// The pane that was active before gives up its mark and highlights before this one takes its
// place. The input mode is set on every call, even if the pane was active already.
void CeditNEditBase::OnSetFocus()
{
    if (document->active != this) {
        if (CeditNEditBase* before = document->active) {
            before->ClearMarkedSentence();
            before->ClearHighlights(true);
        }
        document->active = this;
        model().SetPane(this);
    }
    paneWindow.preferJapaneseInput(shown->isJapanese(GetCaretPos().side));
    paneWindow.caretMoved();
}

void CeditNEditBase::Resize(int width, int height)
{
    // A window can get its size before Create() has given the pane a document.
    if (!document)
        return;
    shown->Relayout(width, height);
    showScrollBar();
    paneWindow.repaintAll();
    paneWindow.caretMoved();
}

// Drawing

const std::vector<CeditNEditBase*>& CeditNEditBase::panes() const
{
    return document->panes;
}

void CeditNEditBase::LockRedraw()
{
    ++document->locks;
}

// Only the unlock that brings the count to 0 redraws, so nested locks lead to one redraw. Without
// a lock the call does nothing.
void CeditNEditBase::UnlockRedraw()
{
    if (document->locks > 0 && --document->locks == 0)
        Redraw();
}

bool CeditNEditBase::isRedrawLocked() const
{
    return document->locks > 0;
}

void CeditNEditBase::Redraw(RedrawPart part)
{
    // Marks do not change the text, so for them the rows, the number column and the scroll bar
    // stay as they are.
    const bool textChanged = part != RedrawPart::OriginMarks && part != RedrawPart::StateMarks;
    if (document->locks)
        return;
    // An empty document gets an empty sentence here, so that there is one to show and to put the
    // caret in.
    if (!model().GetSentCount())
        model().InsertSent(atLine(model().GetLineCount()), CdataNBase::NewSentence{});
    forBoth([&](CeditNEditBase& pane) {
        if (textChanged) {
            pane.shown->hover = {}; // its places may be other words now
            pane.shown->InvalidateRows();
            pane.shown->GrowDigits();
            pane.showScrollBar();
        }
        pane.paneWindow.repaintAll();
        pane.paneWindow.caretMoved();
    });
}

// Repaints as little as possible after a change in one sentence: here the rows that differ, in the
// other pane everything.
void CeditNEditBase::RedrawEdited(LineAddress line, int unit, RedrawPart part)
{
    const int sentence = line.numbering == Numbering::Sentence ? line.n : model().GetSentNo(line.n);
    // This comes before the test for locks, so the caret follows the edit even while nothing is
    // painted.
    if (part == RedrawPart::Source || part == RedrawPart::Target)
        MoveCaret({line, unit, part == RedrawPart::Target ? Side::Target : Side::Source});
    if (document->locks)
        return;
    // A wider number column moves the texts of all rows, so comparing rows would not be enough.
    if (shown->GrowDigits()) {
        Redraw();
        return;
    }
    ClearHover();
    // This has to be a copy: rows() returns the table itself, which is filled anew below.
    const std::vector<CeditNDispPair::Row> before = shown->rows();
    shown->InvalidateRows();
    const std::vector<CeditNDispPair::Row>& after = shown->rows();
    int first = -1, last = -1;
    for (int row = 0; row < int(after.size()); ++row) {
        const auto at = std::size_t(row);
        // Rows of the edited sentence are always repainted, since equal row borders don't mean
        // equal text. If sentence 4 gets one more row, the rows below it shift, differ too, and
        // are repainted to the bottom.
        if (at < before.size() && after[at] == before[at] && after[at].sentence != sentence)
            continue;
        first = first < 0 ? row : first;
        last = row;
    }
    if (first >= 0)
        paneWindow.repaintRows(first, last);
    paneWindow.caretMoved();
    // With one sentence the scroll bar counts rows, and their number can change with each edit.
    if (model().isOneSentence())
        showScrollBar();
    if (CeditNEditBase* other = partner()) {
        other->shown->InvalidateRows();
        other->shown->GrowDigits();
        if (model().isOneSentence())
            other->showScrollBar();
        other->paneWindow.repaintAll();
    }
}

void CeditNEditBase::SetSwitches(const EditorDisplayRecord& switches)
{
    forBoth([&](CeditNEditBase& pane) {
        pane.shown->SetSwitches(switches);
        pane.shown->ResetDigits();
    });
    RelayoutDisplay();
}

void CeditNEditBase::SetFonts(const platform::FontRecord& japanese, const platform::FontRecord& european,
                              bool condenseLines)
{
    // Both windows need the new fonts before the layout is made, because the texts are measured
    // with them.
    forBoth([&](CeditNEditBase& pane) { pane.paneWindow.setFonts(japanese, european, condenseLines); });
    RelayoutDisplay();
}

// Lays both panes out again at their present size. The layout is renewed even under a lock; only
// the painting waits.
void CeditNEditBase::RelayoutDisplay()
{
    forBoth([](CeditNEditBase& pane) {
        const PaneLayout& layout = pane.shown->layout();
        pane.shown->Relayout(layout.width, layout.height);
    });
    Redraw();
}

void CeditNEditBase::showScrollBar()
{
    // The range is the sentence's rows without the separator, or else the number of sentences.
    paneWindow.setScrollBar(GetScrollPosition(), model().isOneSentence() ? shown->GetSentenceRows(1) - 1
                                                                         : shown->GetSentenceCount());
}

int CeditNEditBase::GetScrollPosition() const
{
    // Scroll positions count from 1 but rows from 0, so row 0 is position 1; ScrollToPosition()
    // subtracts the 1 again.
    return model().isOneSentence() ? shown->GetTopRow() + 1 : shown->GetTopSentence();
}

void CeditNEditBase::ScrollToPosition(int position)
{
    if (model().isOneSentence())
        scrolled(shown->SetTopRow(1, position - 1));
    else
        ScrollToSentence(position);
}

// Follows every scrolling of the display. Under a lock nothing is shown, as the last unlock
// redraws everything.
void CeditNEditBase::scrolled(bool moved)
{
    if (!moved || document->locks)
        return;
    showScrollBar();
    paneWindow.repaintAll();
    paneWindow.caretMoved();
}

// Caret

TextPosition CeditNEditBase::GetCaretPos() const
{
    // The text may have changed since the caret was set, so the stored position is fitted to it on
    // each call.
    return shown->clamped(shown->caret);
}

void CeditNEditBase::MoveCaret(const TextPosition& position, bool keepAnchor)
{
    const TextPosition before = shown->caret;
    shown->caret = shown->clamped(position);
    // This stands before the return below, so a move to the caret's own place still brings the
    // anchor there.
    if (!keepAnchor)
        shown->anchor = shown->caret;
    if (shown->caret == before)
        return;
    if (shown->caret.side != before.side)
        paneWindow.preferJapaneseInput(shown->isJapanese(shown->caret.side));
    paneWindow.caretMoved();
    // Marks and the owner's displays belong to the caret's sentence, so they go out of date when
    // it changes. The pane without focus and suspended notices leave them alone.
    if (shown->caret.line != before.line && isActive() && !document->suspended) {
        shown->termMarks.clear();
        paneOwner.termDisplayOutdated();
        paneOwner.showBackTranslation();
    }
}

void CeditNEditBase::ResetCaret(bool repaint)
{
    forBoth([](CeditNEditBase& pane) {
        pane.clearHighlights(true);
        pane.shown->SetTopRow(1, 0);
        pane.MoveCaret({atSentence(1), 0, Side::Source});
    });
    if (repaint)
        Redraw();
}

bool CeditNEditBase::ScrollToCaret()
{
    return ScrollToPos(GetCaretPos());
}

bool CeditNEditBase::ScrollToPos(const TextPosition& position, bool toTop)
{
    if (document->locks)
        shown->InvalidateRows(); // nobody tells of the changes made since
    const bool moved = shown->ScrollToPos(shown->clamped(position), toTop);
    scrolled(moved);
    return moved;
}

// A negative number means the last numbered sentence.
void CeditNEditBase::ScrollToSentence(int sentence)
{
    scrolled(shown->ScrollToSentence(sentence < 0 ? GetNumberedCount() : sentence));
}

std::optional<TextPosition> CeditNEditBase::FindMotion(CeditNDispPair::Motion motion)
{
    const auto target = shown->MoveFrom(GetCaretPos(), motion);
    // The search may have scrolled and doesn't tell, so the window is refreshed in any case. The
    // caret itself has not moved yet.
    scrolled(true);
    return target;
}

TextPosition CeditNEditBase::FindPageMotion(int direction)
{
    const TextPosition target = shown->PageFrom(GetCaretPos(), direction);
    scrolled(true);
    return target;
}

void CeditNEditBase::SetComposition(std::optional<CeditNDispPair::Composition> composition)
{
    // Nothing was being composed and nothing begins, so there is nothing to repaint.
    if (!composition && !shown->composition())
        return;
    shown->SetComposition(std::move(composition));
    // Follows the caret inside the composed text, which can wrap into rows below the window. The
    // refresh comes even without scrolling, because the text shown has changed.
    shown->ScrollToPos(shown->caretOnScreen());
    scrolled(true);
}

void CeditNEditBase::ScrollRows(int count)
{
    scrolled(shown->ScrollRows(count));
}

void CeditNEditBase::ScrollPage(int direction)
{
    scrolled(shown->ScrollPage(direction));
}

// Notices that follow the caret

void CeditNEditBase::SuspendNotify()
{
    // Counted for both panes together; each call needs one ResumeNotify() after it.
    ++document->suspended;
}

void CeditNEditBase::ResumeNotify()
{
    --document->suspended;
}

// Either searches the terms of the new place at once or takes away the marks of the old one,
// depending on the owner.
void CeditNEditBase::OnCaretMoved()
{
    if (document->suspended || !isActive())
        return;
    if (paneOwner.showsTermsLive())
        ShowTermMarks(false);
    else
        ClearTermMarks();
}

void CeditNEditBase::SetTermMarks(std::vector<TermMark> marks)
{
    // Clearing marks that aren't there costs no repaint, so this can be called on every caret
    // move.
    if (marks.empty() && shown->termMarks.empty())
        return;
    shown->termMarks = std::move(marks);
    paneWindow.repaintAll();
}

void CeditNEditBase::ClearTermMarks()
{
    // The owner's search is cleared as well, even when this pane showed no marks.
    SetTermMarks({});
    paneOwner.clearTermSearch();
}
