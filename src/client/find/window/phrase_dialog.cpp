/*
 * Couples a search with setting or removing phrases at its matches. A search leaves the match
 * selected in the pane, showMatch() reads the phrase there and sets the buttons and the kind to
 * suit, and an edit passes the chosen kind to the batch. Single edits go on to the next match,
 * while bulk edits run through the document and report a count. Any change to the search locks the
 * edit buttons until a match is found again.
 */
#include "client/find/window/phrase_dialog.h"

#include "client/edit/desk_edit.h"
#include "client/edit/phrase_kinds.h"
#include "client/find/window/find_controls.h"
#include "client/find/window/search_box.h"
#include "outside/kelpra/kelpra.h"

#include <QCheckBox>
#include <QComboBox>
#include <QDialogButtonBox>
#include <QLabel>
#include <QPushButton>
#include <QVBoxLayout>

#include <algorithm>

using platform::numbered;

namespace {

// The three entries without a value count on from SetButton, to 6536 for RemoveAllButton;
// inserting one between them shifts those behind it.
enum : int {
    FindButton = 6024,
    KindBox = 6530,
    SetButton = 6533,
    SetAllButton,
    RemoveButton,
    RemoveAllButton
};

// With nothing selected, this selects the word at the caret in the pane itself. The constructor's
// showMatch() then works on that same selection.
std::string textToSearch(CqvDeskEdit& pane)
{
    if (!pane.GetSelectionFlags())
        pane.SelectWordAt(pane.GetCaretPos());
    return pane.GetFindText();
}

} // namespace

CattrPhraseCollectDlg::CattrPhraseCollectDlg(QWidget* window, CqvDeskEdit& pane, FindHistories& histories)
    : Dialog(window, 817, u"一括フレーズ"_qs), pane(pane), batch(pane),
      find(new FindControls(*this, pane, histories, textToSearch(pane))),
      kinds(numbered(KindBox, new QComboBox))
{
    auto* kindLabel = new QLabel(u"フレーズ種別(&T)"_qs);
    kindLabel->setBuddy(kinds);
    auto* one = addButtons({{FindButton, u"次を検索(&F)"_qs},
                            {SetButton, u"フレーズ指定(&S)"_qs},
                            {RemoveButton, u"フレーズ解除(&R)"_qs}});
    auto* all = addButtons({{SetAllButton, u"全てを指定(&A)"_qs},
                            {RemoveAllButton, u"全てを解除(&B)"_qs},
                            {cancel, u"閉じる"_qs}});
    // Enter should search, not edit the whole document, so the default is taken from one button
    // and given to the other.
    platform::control<QPushButton>(*this, SetAllButton)->setDefault(false);
    platform::control<QPushButton>(*this, FindButton)->setDefault(true);

    auto* column = new QVBoxLayout(this);
    for (QWidget* widget : std::initializer_list<QWidget*>{
             find->label, find->box, find->matchCase, find->regularExpression, kindLabel, kinds, one, all})
        column->addWidget(widget);
    setTabOrder(find->regularExpression, kinds);

    const auto onClick = [this](int id, auto operation) {
        connect(platform::control<QPushButton>(*this, id), &QPushButton::clicked, this, operation);
    };
    onClick(FindButton, &CattrPhraseCollectDlg::findNext);
    onClick(SetButton, [this] { editOne(true); });
    onClick(RemoveButton, [this] { editOne(false); });
    onClick(SetAllButton, [this] { editAll(true); });
    onClick(RemoveAllButton, [this] { editAll(false); });
    connect(find, &FindControls::changed, this, &CattrPhraseCollectDlg::searchChanged);

    // The list must be filled first, because showMatch() looks up the match's code in it.
    fillKinds();
    showMatch();
}

void CattrPhraseCollectDlg::fillKinds()
{
    const bool english = pane.direction() == DirectionEJ;
    auto shown = phraseKindNames;
    // For the other direction, the first two entries keep their place and the rest are sorted by
    // their japanese code.
    if (!english) // the grammatical ones by their code
        std::sort(shown.begin() + 2, shown.end(),
                  [](const PhraseKindName& a, const PhraseKindName& b) { return a.japanese < b.japanese; });
    for (const PhraseKindName& kind : shown)
        if (kind.code(english) != PhraseKindName::None)
            kinds->addItem(QString::fromUtf16(kind.name), kind.code(english));
}

// An empty search box disables all five buttons, whatever is passed. With text, enable(true,
// false) leaves searching and both ways of setting available.
void CattrPhraseCollectDlg::enable(bool set, bool remove)
{
    const bool hasText = !find->box->isEmpty();
    const auto enableButton = [&](int id, bool on) {
        platform::control<QPushButton>(*this, id)->setEnabled(on && hasText);
    };
    enableButton(FindButton, true);
    enableButton(SetButton, set);
    enableButton(SetAllButton, set);
    enableButton(RemoveButton, remove);
    enableButton(RemoveAllButton, remove);
}

// The buttons only work on what the user sees selected.
void CattrPhraseCollectDlg::searchChanged()
{
    enable(false, false);
}

void CattrPhraseCollectDlg::showMatch()
{
    const std::optional<int> code = batch.codeAtMatch();
    enable(pane.CanSetPhrase(), code.has_value());
    // findData() gives -1 for a code that is not in the list; the first entry is then chosen
    // instead of none. Without a phrase at the match, the user's kind stays, ready for setting.
    if (code)
        kinds->setCurrentIndex(std::max(kinds->findData(*code), 0));
}

void CattrPhraseCollectDlg::findNext()
{
    // Only a positive result is a match. Otherwise the selection is no match to work on, so just
    // searching stays enabled.
    if (pane.Find({.options = find->store()}) > 0)
        return showMatch();
    pane.ClearHighlights(true);
    enable(false, false);
}

PhraseBatch::Edit CattrPhraseCollectDlg::edit(bool sets) const
{
    return sets ? PhraseBatch::Edit(kinds->currentData().toInt()) : std::nullopt;
}

void CattrPhraseCollectDlg::editOne(bool sets)
{
    // After a failed edit the match stays selected, and the user can choose another kind.
    if (batch.editMatch(edit(sets)))
        findNext();
}

void CattrPhraseCollectDlg::editAll(bool sets)
{
    // As an argument, store() runs before editAll() does, so the pane has the box's current terms
    // when the batch searches on.
    const int count = batch.editAll(edit(sets), find->store());
    // The batch puts the first selection back, but its phrase may be new or gone, so the buttons
    // are set afresh.
    showMatch();
    const QString report =
        count > 0 ? (sets ? u"%1 箇所フレーズをセットしました。"_qs : u"%1 箇所フレーズを解除しました。"_qs)
                        .arg(count)
        : sets ? u"フレーズをセットできませんでした。"_qs
               : u"フレーズを解除できませんでした。"_qs;
    CmsgApi::instance().Display(this, MessageKind::StatusLine, report.toStdU16String());
}

// Qt's accept() and reject() both end here, so this runs whichever way the dialog is closed.
// Single and bulk edits count together: one change keeps its undo step, two or more clear it.
void CattrPhraseCollectDlg::done(int result)
{
    // Undo would take back only the last of them.
    if (batch.changes() > 1) {
        pane.model().ClearUndo();
        pane.model().SetModified();
    }
    Dialog::done(result);
}
