/*
 * Two dialogs that ask for a category before bookmarks are put on sentences. The first keeps a
 * range in step with two number boxes and leaves setting the bookmarks to its caller; the second
 * sets them itself on the sentences it was given. Both accept methods check the form, take its
 * values and apply the category in that order, and the dialog stays open if the form or the
 * category refuses.
 */
#include "client/tool/window/bookmark_dialogs.h"

#include "client/edit/desk_edit.h"
#include "client/tool/bookmark_manager.h"
#include "client/tool/window/category_choice.h"
#include "outside/kelpra/kelpra.h"

#include <QDialogButtonBox>
#include <QLabel>
#include <QPushButton>

#include <algorithm>

// A range of sentences

CbookmarkAddDialog::CbookmarkAddDialog(QWidget* owner, CqvDeskEdit& pane, const CbookmarkMgr& bookmarks,
                                       Range proposal)
    : Dialog(owner, 807, u"ブックマークを追加"_qs), pane(pane), bookmarks(bookmarks),
      total(std::max(pane.model().GetSentCount(), 1)), chosen{std::clamp(proposal.first, 1, total),
                                                              std::clamp(proposal.last, 1, total)},
      form(*this)
{
    platform::Form& numbers = form.group(u"文番号："_qs).line();
    first = numbers.add(6499, u"先頭(&S)："_qs, new QLineEdit);
    last = numbers.add(6500, u"末尾(&E)："_qs, new QLineEdit);
    category = new BookmarkCategoryChoice(form, pane, u"既存の項目(&K)："_qs, this);
    form.add(addButtons({{ok, u"追加(&A)"_qs}, {cancel, u"キャンセル"_qs}}));
    // textEdited comes from the user's typing and not from setText, so showNumbers can rewrite the
    // boxes without calling takeFirst or takeLast again.
    connect(first, &QLineEdit::textEdited, this, &CbookmarkAddDialog::takeFirst);
    connect(last, &QLineEdit::textEdited, this, &CbookmarkAddDialog::takeLast);
    connect(category, &BookmarkCategoryChoice::changed, this, &CbookmarkAddDialog::updateOk);
    form.show();
    showNumbers();
    first->selectAll(); // to be typed over
}

// Makes a valid sentence number of whatever was typed. With a total of 120, "abc" and "0" give 1,
// while "500" and a number too long for an int give 120. Callers keep empty text away, which would
// come out as the total. As total is at least 1, the bounds of clamp are in order for an empty
// document too.
int CbookmarkAddDialog::numberIn(const QString& text) const
{
    const bool isNumber = std::ranges::all_of(text, [](QChar c) { return c >= u'0' && c <= u'9'; });
    bool fits = false;
    const int number = text.toInt(&fits);
    return !isNumber ? 1 : fits ? std::clamp(number, 1, total) : total;
}

void CbookmarkAddDialog::takeFirst()
{
    // An emptied box is left empty for further typing. chosen keeps its old number meanwhile, and
    // updateOk holds OK back.
    if (!first->text().isEmpty()) {
        chosen.first = numberIn(first->text());
        // The end moves along: with 3 to 5 chosen, typing 8 here gives 8 to 8.
        chosen.last = std::max(chosen.first, chosen.last);
        showNumbers();
    }
    updateOk();
}

void CbookmarkAddDialog::takeLast()
{
    if (!last->text().isEmpty()) {
        // The start does not follow. On the way to 12 the box holds 1 for a moment, and pulling a
        // start of 10 down to 1 would lose it. The range may thus be the wrong way round for a
        // while, which updateOk answers by disabling OK.
        chosen.last = numberIn(last->text());
        showNumbers();
    }
    updateOk();
}

// Setting a text moves the caret to its end.
void CbookmarkAddDialog::showNumbers()
{
    for (const auto& [box, number] : {std::pair(first, chosen.first), std::pair(last, chosen.last)}) {
        if (const QString text = QString::number(number); box->text() != text)
            box->setText(text);
    }
}

void CbookmarkAddDialog::updateOk()
{
    platform::control<QPushButton>(*this, ok)->setEnabled(!first->text().isEmpty() &&
                                                          !last->text().isEmpty() && category->isComplete() &&
                                                          chosen.first <= chosen.last);
}

bool CbookmarkAddDialog::hasRoom()
{
    // With no bookmarks yet, the range alone is too long, hence the two texts.
    if (!bookmarks.IsOverLimit(chosen.first, chosen.last))
        return true;
    CmsgApi::instance().Display(
        this, MessageKind::Box | MessageKind::Warning,
        bookmarks.GetBookmarkCount() == 0
            ? u"10000件を超えるブックマークは登録できません。"
            : u"これ以上ブックマークを追加できません。\n登録できるブックマークは10000件までです。");
    return false;
}

void CbookmarkAddDialog::accept()
{
    if (!form.isValid())
        return;
    form.take();
    // Comes before hasRoom, so the category has already been applied when there turns out to be no
    // room, and the choice is refreshed below.
    if (!category->apply())
        return;
    if (hasRoom())
        Dialog::accept();
    else
        category->refresh();
}

// Extracted terms

CtoolYougoExtractBookmarkDlg::CtoolYougoExtractBookmarkDlg(QWidget* owner, CqvDeskEdit& pane,
                                                           std::vector<int> sentences)
    : Dialog(owner, 848, u"ブックマーク"_qs), pane(pane), sentences(std::move(sentences)), form(*this)
{
    form.add(new QLabel(u"抽出した用語が存在する文に、ブックマークをつけます"_qs));
    category = new BookmarkCategoryChoice(form, pane, u"既存の項目(&E)："_qs, this);
    form.add(addButtons({{ok, u"追加(&A)"_qs}, {cancel, u"キャンセル"_qs}}));
    connect(category, &BookmarkCategoryChoice::changed, this,
            [this] { platform::control<QPushButton>(*this, ok)->setEnabled(category->isComplete()); });
    form.show();
}

void CtoolYougoExtractBookmarkDlg::accept()
{
    if (!form.isValid())
        return;
    form.take();
    if (!category->apply())
        return;
    for (const int sentence : sentences) {
        // Numbers of 0 and less are passed over, as sentences count from 1.
        if (sentence > 0)
            pane.model().SetBookmarkRange(sentence, sentence, true);
    }
    // Once for the whole lot, not for each sentence.
    pane.RefreshBookmarks();
    Dialog::accept();
}
