/*
 * Lists the bookmarked sentences of the active document and moves its caret to the one selected.
 * updateList rebuilds sentences, the numbers behind the rows, which cells, jumps and deletion look
 * up by row. The manager's signals and the command bar updates report changes, and requestUpdate
 * gathers them into a single rebuild. document() gives the pane to read from and editable() the
 * one that may be changed; either can be null, so the actions ask again at each call. isUpdating
 * keeps selections made by code from moving the document.
 */
#include "client/tool/window/bookmark_pane.h"

#include "client/edit/desk_edit.h"
#include "client/frames/frame_view.h"
#include "client/frames/main_frame.h"
#include "client/opt/window/bookmark_categories.h"
#include "client/tool/bookmark_manager.h"
#include "client/tool/window/bookmark_dialogs.h"
#include "platform/window/command_ids.h"
#include "platform/window/report_list.h"
#include "platform/window/stored_text.h"

#include <QAbstractItemView>
#include <QKeyEvent>
#include <QLabel>
#include <QPushButton>
#include <QScopedValueRollback>
#include <QTimer>
#include <QVBoxLayout>

#include <algorithm>

using model::atSentence;
using model::Side;
using platform::numbered;
using platform::ReportCell;

namespace {

// Without it a sentence has no row.
bool hasSource(const CdataNBase& document, int sentence)
{
    return !document.GetDisplayText(atSentence(sentence), Side::Source).empty();
}

} // namespace

// makeControls must run before listenTo, which connects the list and the categories made there.
CbookmarkPane::CbookmarkPane(CqvDeskMainFrame& frame) : frame(frame), timer(new QTimer(this))
{
    setMinimumSize(200, 125); // two rows of the list
    makeControls();
    listenTo(frame);
    // Started with 0, it fires when the event loop comes round. Starting it again before then
    // still leads to one updateList.
    timer->setSingleShot(true);
    connect(timer, &QTimer::timeout, this, &CbookmarkPane::updateList);
    fillCategoryCombo();
}

void CbookmarkPane::makeControls()
{
    list = numbered(6486, new platform::ReportList(this));
    // The cells read sentences with at, which throws for a row that is not there. setRows must
    // therefore follow whenever the length of sentences changes.
    list->addColumn(
        {.title = u"文番号"_qs,
         .cell = [this](int row) { return ReportCell{QString::number(sentences.at(std::size_t(row)))}; },
         .share = 1,
         .alignment = Qt::AlignRight});
    list->addColumn({.title = u"原文"_qs,
                     .cell =
                         [this](int row) {
                             // The text is fetched from the document when the cell is asked for,
                             // and no copy is kept. That is why a repaint is enough after a text
                             // has changed.
                             const CqvDeskEdit* pane = document();
                             const int sentence = sentences.at(std::size_t(row));
                             return ReportCell{pane ? platform::toQString(pane->model().GetDisplayText(
                                                          atSentence(sentence), Side::Source))
                                                    : QString()};
                         },
                     .share = 2});
    list->installEventFilter(this);
    categories = numbered(6642, new CbookmarkCategoryComboBox(this));
    // The view inside the popup is watched, not the box: it gets a Hide event whether or not a
    // category was chosen.
    categories->view()->installEventFilter(this);
    const auto button = [this](int id, const QString& text, void (CbookmarkPane::*action)()) {
        auto* made = numbered(id, new QPushButton(text, this));
        connect(made, &QPushButton::clicked, this, action);
        return made;
    };
    categoryButton = button(6497, u"..."_qs, &CbookmarkPane::editCategory);
    categoryButton->setToolTip(u"分類の名称と色を変更します"_qs);
    categoryButton->setFixedWidth(categoryButton->fontMetrics().horizontalAdvance(u"..."_qs) + 20);
    addButton = button(6494, u"追加"_qs, &CbookmarkPane::addBookmarks);
    deleteButton = button(6496, u"削除"_qs, &CbookmarkPane::deleteBookmark);

    auto* head = new QHBoxLayout;
    head->addWidget(numbered(6643, new QLabel(u"分類："_qs, this)));
    head->addWidget(categories, 1);
    head->addWidget(categoryButton);
    auto* foot = new QHBoxLayout;
    foot->addWidget(addButton);
    foot->addWidget(deleteButton);
    foot->addStretch();
    auto* column = new QVBoxLayout(this);
    column->setContentsMargins(5, 4, 5, 4);
    column->setSpacing(4);
    column->addLayout(head);
    column->addWidget(list, 1);
    column->addLayout(foot);
}

void CbookmarkPane::listenTo(CqvDeskMainFrame& frame)
{
    const CbookmarkMgr& bookmarks = frame.bookmarks();
    connect(&bookmarks, &CbookmarkMgr::listChanged, this, &CbookmarkPane::requestUpdate);
    connect(&bookmarks, &CbookmarkMgr::itemChanged, this, &CbookmarkPane::updateRow);
    connect(&bookmarks, &CbookmarkMgr::categoriesChanged, this, &CbookmarkPane::fillCategoryCombo);
    // Another document's texts must not appear beside these numbers.
    connect(&bookmarks, &CbookmarkMgr::enabledChanged, this, &CbookmarkPane::updateList);
    connect(&frame.commandBars(), &platform::CommandBars::updated, this, &CbookmarkPane::followEdits);

    // Moving through the list with the keys takes the document along. Selections made by
    // updateList and selectRow, or while the focus is elsewhere, do not.
    connect(list, &platform::ReportList::selected, this, [this] {
        updateButtons();
        if (!isUpdating && list->hasFocus())
            jumpToSelection(Focus::List);
    });
    // Needed besides selected: a click on the row that is already current changes no selection,
    // yet should go back to its sentence.
    connect(list, &QAbstractItemView::clicked, this, [this] { jumpToSelection(Focus::List); });
    connect(list, &QAbstractItemView::doubleClicked, this, [this] { jumpToSelection(Focus::Document); });
    // activated comes only from the user, so filling the box in fillCategoryCombo does not set a
    // category.
    connect(categories, &QComboBox::activated, this, &CbookmarkPane::chooseCategory);
}

// Null without an active view, without a text in it and during printing.
CqvDeskEdit* CbookmarkPane::document() const
{
    const FrameView* view = frame.GetActiveView();
    return view && view->text() && !view->isPrinting() ? view->GetEdit() : nullptr;
}

// Asks the state of the category command, so the buttons here and that command are enabled by one
// rule. A state that is not set counts as disabled.
CqvDeskEdit* CbookmarkPane::editable() const
{
    FrameView* view = frame.GetActiveView();
    const bool canEdit =
        view && view->commandState(CommandId::EditBookmarkCategories).enabled.value_or(false);
    return canEdit ? document() : nullptr;
}

// Following the document

void CbookmarkPane::showEvent(QShowEvent* event)
{
    QWidget::showEvent(event);
    // Requests were dropped while the pane was hidden, so the list is built anew.
    updateList();
}

void CbookmarkPane::requestUpdate()
{
    if (isVisible())
        timer->start(0);
}

void CbookmarkPane::updateList()
{
    // A rebuild that is still waiting is covered by this one.
    timer->stop();
    const CqvDeskEdit* pane = isVisible() ? document() : nullptr;
    // The selected sentence is noted before sentences is cleared, since afterwards the row no
    // longer leads to it. 0 stands for no selection.
    const int row = list->currentRow(), sentence = row < 0 ? 0 : sentences[std::size_t(row)];
    const std::size_t before = sentences.size();
    sentences.clear();
    sentenceCount = pane ? pane->model().GetSentCount() : 0;
    if (pane) {
        std::ranges::copy_if(frame.bookmarks().bookmarks(), std::back_inserter(sentences),
                             [&](int marked) { return hasSource(pane->model(), marked); });
    }
    // Holds until the end of the method, as setRows and selectRow can change the selection, and
    // that must not move the caret in the document.
    const QScopedValueRollback quiet(isUpdating, true);
    list->setRows(int(sentences.size()));
    // As many rows as before: sentences have moved. Else there are other bookmarks.
    const auto same = std::ranges::find(sentences, sentence);
    // With 3, 7, 9 listed and 7 selected, a new bookmark at 5 makes 3, 5, 7, 9, and the selection
    // goes to row 2, where 7 now stands. If a sentence inserted before 7 makes it 3, 8, 10, the
    // number of rows is the same and row 1 is left alone.
    if (row >= 0 && sentences.size() != before && same != sentences.end())
        selectRow(int(same - sentences.begin()));
    updateButtons();
}

// Rebuilds only if the sentence gains or loses its row or the sentence count has changed;
// otherwise a repaint does.
void CbookmarkPane::updateRow(int sentence)
{
    const CqvDeskEdit* pane = isVisible() ? document() : nullptr;
    if (!pane)
        return;
    // Binary search, here and in addBookmarks, relies on sentences being in ascending order.
    const bool hasRow = std::ranges::binary_search(sentences, sentence);
    const CdataNBase& text = pane->model();
    const bool wantsRow = text.IsBookmarked(atSentence(sentence)) && hasSource(text, sentence);
    if (hasRow != wantsRow || text.GetSentCount() != sentenceCount)
        requestUpdate();
    else if (hasRow)
        list->viewport()->update();
}

// After whatever the user did: replacing and inserting texts tells nobody of bookmarks.
void CbookmarkPane::followEdits()
{
    const CqvDeskEdit* pane = isVisible() ? document() : nullptr;
    // A different count means that the numbers behind the rows may have shifted.
    if (pane && pane->model().GetSentCount() != sentenceCount)
        requestUpdate();
    list->viewport()->update();
    updateButtons();
}

void CbookmarkPane::selectRow(int row)
{
    const QScopedValueRollback quiet(isUpdating, true);
    // A row past the end becomes the last one. In an empty list that is -1, which counts as no row
    // here.
    list->setCurrentRow(std::min(row, int(sentences.size()) - 1));
}

void CbookmarkPane::fillCategoryCombo()
{
    const CqvDeskEdit* pane = document();
    if (pane)
        categories->setCategories(pane->model().GetCategories(), pane->model().GetBookmarkCategory());
    else
        categories->clear();
    updateButtons();
}

void CbookmarkPane::updateButtons()
{
    const bool canEdit = editable();
    // Reading and choosing a category need just a document; the buttons below need one that may be
    // changed.
    for (QWidget* control : std::initializer_list<QWidget*>{list, categories})
        control->setEnabled(document());
    addButton->setEnabled(canEdit);
    categoryButton->setEnabled(canEdit && categories->currentIndex() >= 0);
    deleteButton->setEnabled(canEdit && list->currentRow() >= 0);
}

// Going to sentences

void CbookmarkPane::jumpToSelection(Focus afterwards)
{
    CqvDeskEdit* pane = document();
    const int row = list->currentRow();
    if (!pane || row < 0)
        return;
    const int sentence = sentences[std::size_t(row)];
    // Clears and scrolls before the caret is set at the start of the source text. For Focus::List
    // the pane is not activated, so the arrow keys go on working in the list.
    pane->ClearHighlights(true);
    pane->ScrollToSentence(sentence);
    pane->MoveCaret({atSentence(sentence), 0, Side::Source});
    if (afterwards == Focus::Document)
        pane->Activate();
}

void CbookmarkPane::returnToDocument()
{
    if (CqvDeskEdit* pane = document())
        pane->Activate();
}

bool CbookmarkPane::eventFilter(QObject* watched, QEvent* event)
{
    if (watched != list) { // the list of categories: also who chose none goes on in the document
        // Queued, so that the focus moves after the popup's closing has been dealt with and not in
        // the middle of it.
        if (event->type() == QEvent::Hide)
            QMetaObject::invokeMethod(this, &CbookmarkPane::returnToDocument, Qt::QueuedConnection);
        return QWidget::eventFilter(watched, event);
    }
    if (event->type() == QEvent::KeyPress) {
        const int key = static_cast<QKeyEvent*>(event)->key();
        if (key == Qt::Key_Return || key == Qt::Key_Enter) {
            jumpToSelection(Focus::Document);
            // The key is used up and does not reach the list as well.
            return true;
        }
    }
    if (event->type() == QEvent::FocusIn) {
        const Qt::FocusReason reason = static_cast<QFocusEvent*>(event)->reason();
        // Only for arriving by Tab. A mouse click jumps through clicked, and other ways of getting
        // the focus leave the caret where it is.
        if (reason == Qt::TabFocusReason || reason == Qt::BacktabFocusReason)
            jumpToSelection(Focus::List);
    }
    return QWidget::eventFilter(watched, event);
}

// Changing bookmarks and categories

void CbookmarkPane::addBookmarks()
{
    CqvDeskEdit* pane = editable();
    if (!pane)
        return;
    CbookmarkAddDialog dialog(this, *pane, frame.bookmarks(), pane->GetSelectedSentences());
    if (!dialog.run())
        return;
    const CbookmarkAddDialog::Range range = dialog.range();
    pane->AddBookmark(range.first, range.last, true);
    // Done at once, not through the timer: the search below needs the new numbers.
    updateList();
    // lower_bound, not an exact search, because the first sentence may have no source and so no
    // row. For 4 to 6 with 4 lacking a source, the row of 5 is selected.
    if (const auto row = std::ranges::lower_bound(sentences, range.first); row != sentences.end())
        selectRow(int(row - sentences.begin()));
}

void CbookmarkPane::deleteBookmark()
{
    CqvDeskEdit* pane = editable();
    const int row = list->currentRow();
    if (!pane || row < 0)
        return;
    pane->model().SetBookmark(atSentence(sentences[std::size_t(row)]), false, model::Action::New);
    pane->Redraw();
    pane->SetModified();
    updateList();
    // The next bookmark has moved up into this row, or the last one is taken, so the button can be
    // pressed again and again. The selection is set quietly and the document does not jump.
    selectRow(row);
}

void CbookmarkPane::chooseCategory(int category)
{
    CqvDeskEdit* pane = document();
    if (!pane)
        return;
    // Redraws only if the category is another one and the model took it. The document gets the
    // focus back in either case.
    if (category != pane->model().GetBookmarkCategory() && pane->model().SetBookmarkCategory(category)) {
        pane->Redraw();
        pane->owner().refreshBookmarkCategories();
    }
    pane->Activate();
}

void CbookmarkPane::editCategory()
{
    CqvDeskEdit* pane = editable();
    const int chosen = categories->currentIndex();
    if (!pane || chosen < 0)
        return;
    // A copy, changed here and given back as a whole, so a cancelled dialog leaves the document
    // untouched.
    std::vector<BookmarkCategory> all = pane->model().GetCategories();
    std::vector<std::string> others = pane->model().GetCategoryNames();
    // The names without the edited one, which would otherwise stand among the others given to the
    // dialog. chosen is an index of the box and fits here because fillCategoryCombo fills the box
    // from the same model.
    others.erase(others.begin() + chosen);
    CbookmarkCategoryEditDlg dialog(this, all[std::size_t(chosen)], std::move(others));
    // Pressing OK without a change does not mark the document as modified.
    if (!dialog.run() || dialog.category() == all[std::size_t(chosen)])
        return;
    all[std::size_t(chosen)] = dialog.category();
    pane->model().SetCategories(std::move(all));
    pane->SetModified();
    pane->Redraw();
    pane->owner().refreshBookmarkCategories();
}
