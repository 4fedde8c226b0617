/*
 * Looks up words of like meaning for a text and lets the user pick or type the one that replaces
 * it. lookUp() clears the tree, asks the thesaurus and passes each meaning to add(), which makes a
 * heading row with its words below. When a word becomes the current row, a signal copies it into
 * the lower box, and replacement() reads only that box. So the text found there may come from the
 * tree or from the keyboard. The buttons follow the focus and the contents of both boxes.
 */
#include "outside/sylmar/thesaurus_dialog.h"

#include <QApplication>
#include <QDialogButtonBox>
#include <QGridLayout>
#include <QHeaderView>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>
#include <QTreeWidget>

using platform::numbered;

namespace {

constexpr int WordRole = Qt::UserRole; // only words to choose have it

// A plain synonym gets no label, so its second column stays empty and only the other relations
// stand out.
QString nameOf(sylmar::Relation relation)
{
    switch (relation) {
    case sylmar::Relation::Related:
        return u"関連語"_qs;
    case sylmar::Relation::Wider:
        return u"上位語"_qs;
    case sylmar::Relation::Opposite:
        return u"反意語"_qs;
    default:
        return {};
    }
}

} // namespace

ThesaurusDialog::ThesaurusDialog(QWidget* owner, const platform::Path& installation, const QString& text)
    : Dialog(owner, Number, u"シソーラス"_qs), thesaurus(installation),
      word(numbered(WordBox, new QLineEdit(text.simplified()))),
      chosen(numbered(ReplacementBox, new QLineEdit)),
      search(numbered(LookUpButton, new QPushButton(u"検索(&F)"_qs))),
      meanings(numbered(MeaningList, new QTreeWidget)), message(new QLabel)
{
    // The buddy lets the Alt key of the caption move the focus to the control.
    const auto label = [](const QString& caption, QWidget* control) {
        auto* made = new QLabel(caption);
        made->setBuddy(control);
        return made;
    };
    meanings->setColumnCount(2);
    meanings->setHeaderHidden(true);
    // Otherwise the narrow column of relations, being the last, would take the width that the
    // words need.
    meanings->header()->setStretchLastSection(false);
    meanings->header()->setSectionResizeMode(0, QHeaderView::Stretch);
    meanings->header()->setSectionResizeMode(1, QHeaderView::ResizeToContents);
    message->setWordWrap(true);
    auto* buttons = addButtons({{ok, u"置換(&R)"_qs}, {cancel, u"キャンセル"_qs}});

    auto* grid = new QGridLayout(this);
    grid->addWidget(label(u"語(&W)"_qs, word), 0, 0);
    grid->addWidget(word, 0, 1);
    grid->addWidget(search, 0, 2);
    grid->addWidget(label(u"類義語(&S)"_qs, meanings), 1, 0, Qt::AlignTop);
    grid->addWidget(meanings, 1, 1, 1, 2);
    grid->addWidget(message, 2, 1, 1, 2);
    grid->addWidget(label(u"置換後の語(&N)"_qs, chosen), 3, 0);
    grid->addWidget(chosen, 3, 1, 1, 2);
    grid->addWidget(buttons, 4, 0, 1, 3);
    grid->setRowStretch(1, 1);
    resize(480, 460);

    // Enter in the upper box looks up, anywhere else it replaces.
    const auto updateButtons = [this] {
        // Qt presses the default button on Enter, so moving the default between the two buttons is
        // what gives the key its two meanings.
        auto* replace = platform::control<QPushButton>(*this, ok);
        const bool looks = word->hasFocus();
        replace->setEnabled(!replacement().isEmpty());
        search->setEnabled(!word->text().trimmed().isEmpty());
        replace->setDefault(!looks);
        search->setDefault(looks);
    };
    // The signal covers the whole application; with `this` as context the connection ends with the
    // dialog.
    connect(qApp, &QApplication::focusChanged, this, updateButtons);
    connect(word, &QLineEdit::textChanged, this, updateButtons);
    connect(chosen, &QLineEdit::textChanged, this, updateButtons);
    connect(search, &QPushButton::clicked, this, &ThesaurusDialog::lookUp);
    connect(meanings, &QTreeWidget::currentItemChanged, this, [this](QTreeWidgetItem* item) {
        // The item is null when the tree is cleared, and a heading has no WordRole data. In both
        // cases the lower box keeps its text.
        if (item && item->data(0, WordRole).isValid())
            chosen->setText(item->data(0, WordRole).toString());
    });
    // The click that makes a row current has already put its word into the lower box, so accepting
    // is enough here.
    connect(meanings, &QTreeWidget::itemDoubleClicked, this, [this](QTreeWidgetItem* item) {
        if (item->data(0, WordRole).isValid())
            accept();
    });
    // Must come after the layout is filled: showMessage() may make the label visible, and a label
    // without a parent would open as a window of its own. With an empty text this shows the
    // prompt, and the focus goes to the upper box.
    lookUp();
    (word->text().isEmpty() ? static_cast<QWidget*>(word) : meanings)->setFocus();
    // Sets the first state by hand, since no focus signal comes before the window is shown.
    updateButtons();
}

// Blanks alone count as no replacement, which also keeps the replace button disabled.
QString ThesaurusDialog::replacement() const
{
    return chosen->text().trimmed();
}

void ThesaurusDialog::showMessage(const QString& text)
{
    message->setText(text);
    message->setVisible(!text.isEmpty());
}

void ThesaurusDialog::lookUp()
{
    // The old choice goes together with the old rows, so a failed search leaves nothing to replace
    // with.
    meanings->clear();
    chosen->clear();
    const QString text = word->text().simplified();
    if (text.isEmpty())
        return showMessage(u"類義語を調べる語を入力してください。"_qs);
    for (const sylmar::Meaning& meaning : thesaurus.meaningsOf(text.toStdString()))
        add(meaning);
    if (meanings->topLevelItemCount() == 0)
        return showMessage(u"「%1」の類義語は見つかりませんでした。"_qs.arg(text));
    showMessage({});
    meanings->expandAll();
    // Making the first word current fires the signal that fills the lower box.
    meanings->setCurrentItem(meanings->topLevelItem(0)->child(0));
}

void ThesaurusDialog::add(const sylmar::Meaning& meaning)
{
    // The count is taken before the new heading joins the tree: with one meaning present, the next
    // title begins with "2. ".
    QString title = u"%1. "_qs.arg(meanings->topLevelItemCount() + 1);
    const std::string_view name = wordClassName(meaning.wordClass);
    title += QString::fromUtf8(name.data(), qsizetype(name.size()));
    if (!meaning.note.empty())
        title += u"（%1）"_qs.arg(QString::fromStdString(meaning.note));
    auto* parent = new QTreeWidgetItem(meanings, {title});
    parent->setFirstColumnSpanned(true);
    // Without the selectable flag a heading cannot be chosen like a word.
    parent->setFlags(Qt::ItemIsEnabled);
    for (const sylmar::Synonym& synonym : meaning.synonyms) {
        const QString text = QString::fromStdString(synonym.word);
        auto* item = new QTreeWidgetItem(parent, {text, nameOf(synonym.relation)});
        item->setData(0, WordRole, text);
        item->setForeground(1, palette().brush(QPalette::Disabled, QPalette::Text));
    }
}
