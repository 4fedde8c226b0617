/*
 * Lets the user add, change or delete entries of one open dictionary. Each change of the headword
 * field reloads the known entries, and choosing one of them fills the other fields unless an entry
 * is being edited. propose() or change() prepares the fields before the dialog runs; accept()
 * builds the entry from them, checks it and writes it. Successful writes and deletions set the
 * flag that the caller reads afterwards.
 */
#include "outside/tovrax/word_dialog.h"

#include "outside/morvane/dictionary_list.h"
#include "outside/tovrax/proposal.h"
#include "platform/window/standard_dialogs.h"

#include <QComboBox>
#include <QDialogButtonBox>
#include <QFormLayout>
#include <QLabel>
#include <QLineEdit>
#include <QListWidget>
#include <QPushButton>

using dictionary::Entry;
using platform::numbered;

namespace {

QString nameOf(WordClass wordClass)
{
    const std::string_view name = wordClassName(wordClass);
    return QString::fromUtf8(name.data(), qsizetype(name.size()));
}

constexpr WordClass choices[] = {
    WordClass::Noun,           WordClass::ProperNoun, WordClass::Verb,        WordClass::Adjective,
    WordClass::AdjectivalNoun, WordClass::Adverb,     WordClass::Preposition, WordClass::Conjunction,
    WordClass::Interjection,   WordClass::Sentence,
};

bool exists(WordClass wordClass, int direction)
{
    // The class that the language of the headword lacks: English has no adjectival nouns, Japanese
    // no prepositions.
    const WordClass foreign = direction == DirectionEJ ? WordClass::AdjectivalNoun : WordClass::Preposition;
    return wordClass != foreign;
}

} // namespace

WordDialog::WordDialog(QWidget* owner, dictionary::DictionaryFile& file, int direction)
    : Dialog(owner, Number, u"辞書登録"_qs), file(file), isEnglishFirst(direction == DirectionEJ),
      headword(numbered(HeadwordBox, new QLineEdit)), translation(numbered(TranslationBox, new QLineEdit)),
      wordClass(numbered(ClassBox, new QComboBox)), list(numbered(KnownList, new QListWidget)),
      remove(numbered(DeleteButton, new QPushButton(u"削除(&D)"_qs)))
{
    // The number of the class goes along as item data; entry() and showClass() rely on it, not on
    // the name shown or the row.
    for (const WordClass choice : choices)
        if (exists(choice, direction))
            wordClass->addItem(nameOf(choice), int(choice));
    // Qt makes buttons in a dialog auto-default, and then Enter could press this one and delete an
    // entry.
    remove->setAutoDefault(false);
    auto* rows = new QFormLayout(this);
    rows->addRow(u"辞書:"_qs, new QLabel(QString::fromStdString(file.name())));
    rows->addRow(u"見出し語(&W):"_qs, headword);
    rows->addRow(u"品詞(&P):"_qs, wordClass);
    rows->addRow(u"訳語(&T):"_qs, translation);
    rows->addRow(u"登録済み(&K):"_qs, list);
    rows->addRow(QString(), remove);
    rows->addRow(addButtons({{ok, u"登録(&R)"_qs}, {cancel, u"閉じる"_qs}}));
    resize(460, 360);

    connect(headword, &QLineEdit::textChanged, this, &WordDialog::showKnown);
    connect(list, &QListWidget::itemSelectionChanged, this, &WordDialog::takeKnown);
    connect(remove, &QPushButton::clicked, this, &WordDialog::deleteKnown);
    // The signals above come only with a change, so the state for the empty headword is set here
    // by hand.
    showKnown();
}

void WordDialog::propose(const QString& text)
{
    const WordProposal proposed =
        proposalFor(isEnglishFirst ? DirectionEJ : DirectionJE, text.simplified().toStdString());
    // Setting the text also fills the list of known entries, through textChanged.
    headword->setText(QString::fromStdString(proposed.headword));
    showClass(proposed.wordClass);
    (text.isEmpty() ? headword : translation)->setFocus();
}

void WordDialog::change(const Entry& entry)
{
    // Set before the fields are filled: from here on takeKnown() leaves them alone and accept()
    // replaces instead of adding.
    edited = entry;
    setWindowTitle(u"単語の変更"_qs);
    platform::control<QPushButton>(*this, ok)->setText(u"変更(&R)"_qs);
    headword->setText(QString::fromStdString(entry.headword));
    showClass(entry.wordClass);
    translation->setText(QString::fromStdString(entry.translation));
    translation->setFocus();
}

void WordDialog::showClass(WordClass shown)
{
    // Without the added item findData would give -1, the box would show nothing, and entry() would
    // read its class as 0.
    if (wordClass->findData(int(shown)) < 0) // one that is not offered for new words
        wordClass->addItem(nameOf(shown), int(shown));
    wordClass->setCurrentIndex(wordClass->findData(int(shown)));
}

Entry WordDialog::entry() const
{
    Entry made{.headword = headword->text().simplified().toStdString(),
               .wordClass = WordClass(wordClass->currentData().toInt()),
               .translation = translation->text().simplified().toStdString()};
    // It tells how the Japanese word is read or inflects, and stays true as long as that is the same.
    const auto japanese = isEnglishFirst ? &Entry::translation : &Entry::headword;
    std::vector<Entry> others = known;
    // Put last because the last match wins below: the grammar of the edited entry goes before that
    // of its neighbours.
    if (edited)
        others.push_back(*edited);
    for (const Entry& other : others)
        if (other.*japanese == made.*japanese && other.wordClass == made.wordClass)
            made.grammar = other.grammar;
    return made;
}

void WordDialog::showKnown()
{
    // `known` and the rows of the list are filled together in the same order, so that a row number
    // is also an index into `known`.
    known = file.find(dictionary::keyOf(headword->text().simplified().toStdString()));
    list->clear();
    for (const Entry& entry : known)
        list->addItem(u"%1　%2"_qs.arg(nameOf(entry.wordClass), QString::fromStdString(entry.translation)));
    remove->setEnabled(false);
}

void WordDialog::takeKnown()
{
    const int row = list->currentRow();
    const bool isChosen = row >= 0 && !list->selectedItems().isEmpty();
    remove->setEnabled(isChosen);
    // An entry being edited keeps its fields, but the chosen row can still be deleted.
    if (!isChosen || edited)
        return;
    const Entry& entry = known.at(std::size_t(row));
    showClass(entry.wordClass);
    translation->setText(QString::fromStdString(entry.translation));
}

void WordDialog::deleteKnown()
{
    // The button is enabled only while a row is chosen, which is what makes the row number a valid
    // index here.
    if (!file.remove(known.at(std::size_t(list->currentRow()))))
        return tell(u"ユーザー辞書に書き込めませんでした。"_qs, list);
    changed = true;
    showKnown();
}

void WordDialog::tell(const QString& text, QWidget* place)
{
    platform::showBox(this, {.text = text, .icon = platform::BoxIcon::Warning, .title = windowTitle()});
    place->setFocus();
}

void WordDialog::accept()
{
    // Each failure below returns without Dialog::accept(), so the dialog stays open with what was
    // typed.
    Entry made = entry();
    if (made.headword.empty())
        return tell(u"見出し語を入力してください。"_qs, headword);
    if (made.translation.empty())
        return tell(u"訳語を入力してください。"_qs, translation);
    // entry() knows nothing of the rank; without this line the changed entry would lose its place
    // among the others.
    if (edited)
        made.rank = edited->rank;
    if (edited ? !file.replace({*edited}, {made}) : !file.putFirst(made))
        return tell(u"ユーザー辞書に書き込めませんでした。"_qs, translation);
    changed = true;
    Dialog::accept();
}
