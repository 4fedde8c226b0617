/*
 * Builds the find dialog for either kind of window and reports a wanted search as a signal,
 * without searching itself. The constructor sets the controls from the previous mode bits, and
 * search() turns the controls back into such bits. In between, updateControls() follows changes of
 * the text and of the regular expression box.
 */
#include "client/find/window/text_dialog.h"

#include "client/edit/find_options.h"
#include "client/find/window/search_box.h"

#include <QCheckBox>
#include <QDialogButtonBox>
#include <QGroupBox>
#include <QLabel>
#include <QPushButton>
#include <QRadioButton>
#include <QVBoxLayout>

using platform::numbered;

CfindTextDlg::CfindTextDlg(QWidget* window, For kind, const std::string& text, const FindHistory& history)
    : Dialog(window, 738, u"文字列を検索"_qs), kind(kind),
      box(numbered(6623, new SearchBox(text, history.texts, this))),
      matchCase(numbered(6018, new QCheckBox(u"大文字と小文字を区別する(&C)"_qs, this))),
      regularExpression(numbered(6019, new QCheckBox(u"正規表現を使用する(&X)"_qs, this))),
      wholeWords(new QCheckBox(u"単語単位で探す(&W)"_qs, this)), up(new QRadioButton(u"上へ(&U)"_qs, this)),
      down(new QRadioButton(u"下へ(&D)"_qs, this))
{
    auto* label = new QLabel(u"検索する文字列(&N)"_qs, this);
    label->setBuddy(box);
    auto* direction = new QGroupBox(u"検索する方向"_qs, this);
    auto* directions = new QHBoxLayout(direction);
    // The layout makes the group box the parent of both radio buttons, so checking one unchecks
    // the other.
    directions->addWidget(up);
    directions->addWidget(down);
    auto* buttons = addButtons({{6023, u"次を検索(&F)"_qs}, {cancel, u"閉じる"_qs}});
    findNext = platform::control<QWidget>(*this, 6023);

    auto* column = new QVBoxLayout(this);
    column->addWidget(label);
    column->addWidget(box);
    column->addWidget(matchCase);
    column->addWidget(regularExpression);
    column->addWidget(wholeWords);
    column->addWidget(direction);
    column->addWidget(buttons);
    regularExpression->setVisible(kind == For::Translation);
    wholeWords->setVisible(kind == For::WebPage);

    const unsigned mode = unsigned(history.mode);
    matchCase->setChecked(mode & FindOptions::MatchCase);
    regularExpression->setChecked(mode & FindOptions::RegularExpression);
    wholeWords->setChecked(mode & FindOptions::WholeWords);
    (mode & FindOptions::Forward ? down : up)->setChecked(true);

    // Connected after the boxes have been set, so that setting them calls nothing; the one call at
    // the end brings the controls into line.
    connect(platform::control<QPushButton>(*this, 6023), &QPushButton::clicked, this, &CfindTextDlg::search);
    connect(box, &SearchBox::textChanged, this, &CfindTextDlg::updateControls);
    connect(regularExpression, &QCheckBox::toggled, this, &CfindTextDlg::updateControls);
    updateControls();
}

void CfindTextDlg::updateControls()
{
    // Regular expressions are only searched forwards.
    const bool forwardOnly = kind == For::Translation && regularExpression->isChecked();
    // Down is checked before both buttons are disabled, so the direction that search() reads is
    // the one shown.
    if (forwardOnly)
        down->setChecked(true);
    up->setEnabled(!forwardOnly);
    down->setEnabled(!forwardOnly);
    findNext->setEnabled(!box->isEmpty());
}

void CfindTextDlg::search()
{
    unsigned mode = FindOptions::WrapAround;
    if (matchCase->isChecked())
        mode |= FindOptions::MatchCase;
    // A hidden box can still be checked from the history, so the kind is tested as well as the
    // box.
    if (kind == For::Translation && regularExpression->isChecked())
        mode |= FindOptions::RegularExpression;
    if (kind == For::WebPage && wholeWords->isChecked())
        mode |= FindOptions::WholeWords;
    if (down->isChecked())
        mode |= FindOptions::Forward;
    // takeTerms() also replaces what Ctrl+P inserts, so it is called here and not while the user
    // is typing.
    emit searchWanted({.texts = box->takeTerms(), .mode = int(mode)});
}
