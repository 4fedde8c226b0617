/*
 * Walks through the unknown words of a pane, one at a time. The state of the walk is kept in
 * words; the buttons move it on, and the result goes to goOn(), which shows the next word or ends
 * the dialog. Showing a word refills the replacement field, whose text decides whether the replace
 * button is enabled.
 */
#include "client/find/window/unknown_word_dialog.h"

#include "platform/window/stored_text.h"

#include <QCheckBox>
#include <QDialogButtonBox>
#include <QFormLayout>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>

using platform::numbered;

namespace {

std::string textOf(const QLineEdit& box)
{
    return platform::fromQString(box.text());
}

} // namespace

CfindUnknownWordDlg::CfindUnknownWordDlg(QWidget* window, CqvDeskEdit& pane,
                                         const PaneOwner::UnknownWord& found,
                                         std::function<void(const std::string&)> registerWord)
    : Dialog(window, 740, u"未知語検索"_qs), words(pane, found), registerWord(std::move(registerWord)),
      word(new QLabel(this)), replacement(new QLineEdit(this)),
      skipKnown(numbered(6352, new QCheckBox(u"同じ未知語は検索しない(&S)"_qs, this)))
{
    auto* buttons = addButtons({{6024, u"次を検索(&F)"_qs},
                                {6032, u"置換(&R)"_qs},
                                {6293, u"辞書登録(&W)"_qs},
                                {cancel, u"キャンセル"_qs}});
    replace = platform::control<QPushButton>(*this, 6032);
    close = platform::control<QPushButton>(*this, cancel);
    // As plain text, a word that contains markup characters is shown as it stands.
    word->setTextFormat(Qt::PlainText);
    auto* form = new QFormLayout(this);
    form->addRow(u"未知語"_qs, word);
    form->addRow(u"置換後の文字列(&P)"_qs, replacement);
    form->addRow(skipKnown);
    form->addRow(buttons);

    skipKnown->setChecked(words.skipsKnown);
    connect(skipKnown, &QCheckBox::toggled, this, [this](bool on) { words.skipsKnown = on; });
    connect(replacement, &QLineEdit::textChanged, this, &CfindUnknownWordDlg::updateButtons);
    connect(platform::control<QPushButton>(*this, 6024), &QPushButton::clicked, this,
            [this] { goOn(words.next()); });
    connect(replace, &QPushButton::clicked, this, [this] { goOn(words.replace(textOf(*replacement))); });
    auto* registration = platform::control<QPushButton>(*this, 6293);
    // The parameter of the same name has been moved from, so the member has to be reached through
    // this.
    registration->setEnabled(bool(this->registerWord));
    connect(registration, &QPushButton::clicked, this, [this] { this->registerWord(words.word()); });
    showWord();
}

void CfindUnknownWordDlg::goOn(bool found)
{
    // From the first step on the button reads 閉じる instead of キャンセル.
    close->setText(u"閉じる"_qs);
    if (found)
        showWord();
    else
        accept();
}

void CfindUnknownWordDlg::showWord()
{
    word->setText(platform::toQString(words.word()));
    replacement->setText(platform::toQString(words.replacement()));
    replacement->selectAll();
    // setText() emits textChanged only if the text differs. When two words in a row have the same
    // replacement, no signal comes, and the button would keep the state of the word before.
    updateButtons();
}

void CfindUnknownWordDlg::updateButtons()
{
    // An unchanged word cannot be replaced by itself. An empty field differs from a non-empty word
    // and leaves the button enabled.
    replace->setEnabled(textOf(*replacement) != words.word());
}
