/*
 * Lets the user look through one user dictionary at a time and add, change or delete its entries.
 * Choosing a dictionary opens its file, load() copies the entries into memory, filter() picks the
 * positions of those that match, and updateButtons() fits the buttons to the file and the
 * selection. Edits go to the file first and load() then reads it again, so the table is not
 * patched in place. A row of the list is thus a position in `shown`, which leads to one in
 * `entries`.
 */
#include "outside/palvoe/browser_dialog.h"

#include "outside/tovrax/word_dialog.h"
#include "platform/window/report_list.h"
#include "platform/window/standard_dialogs.h"
#include "platform/window/stored_text.h"

#include <QComboBox>
#include <QDialogButtonBox>
#include <QGridLayout>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>

using dictionary::DictionaryFile;
using dictionary::Entry;
using platform::numbered;
using platform::ReportCell;

BrowserDialog::BrowserDialog(QWidget* owner, int direction,
                             const std::vector<BrowsedDictionary>& dictionaries)
    : Dialog(owner, Number, u"ユーザー辞書ブラウザ"_qs), direction(direction), dictionaries(dictionaries),
      names(numbered(DictionaryBox, new QComboBox)), filterBox(numbered(FilterBox, new QLineEdit)),
      list(numbered(WordList, new platform::ReportList)),
      add(numbered(AddButton, new QPushButton(u"新規(&N)..."_qs))),
      change(numbered(ChangeButton, new QPushButton(u"変更(&E)..."_qs))),
      remove(numbered(DeleteButton, new QPushButton(u"削除(&D)"_qs))), count(new QLabel)
{
    for (const BrowsedDictionary& browsed : dictionaries) {
        names->addItem(platform::toQString(browsed.dictionary.GetDictName()));
        // The item just added becomes the current one, so with several writable dictionaries the
        // last wins. With none, the combo box keeps its first item, which Qt selects when it is
        // added to an empty box.
        if (browsed.dictionary.GetKind() == DictionaryKind::UserWritable) // where new words go
            names->setCurrentIndex(names->count() - 1);
    }
    filterBox->setClearButtonEnabled(true);
    list->setSelectionMode(QAbstractItemView::ExtendedSelection);
    addColumns();

    auto* grid = new QGridLayout(this);
    const auto label = [](const QString& text, QWidget* control) {
        auto* made = new QLabel(text);
        made->setBuddy(control);
        return made;
    };
    grid->addWidget(label(u"辞書(&B):"_qs, names), 0, 0);
    grid->addWidget(names, 0, 1);
    grid->addWidget(label(u"検索(&F):"_qs, filterBox), 1, 0);
    grid->addWidget(filterBox, 1, 1);
    // The list covers rows 2 to 6 and the buttons take rows 2 to 4 beside it. Row 6 gets the spare
    // height, which keeps the buttons together at the top.
    grid->addWidget(list, 2, 0, 5, 2);
    int row = 2;
    for (QPushButton* button : {add, change, remove}) {
        // Push buttons in a QDialog are automatic defaults otherwise, and Enter in the filter box
        // would press one.
        button->setAutoDefault(false);
        grid->addWidget(button, row++, 2);
    }
    grid->addWidget(count, 7, 0, 1, 2);
    auto* end = addButtons({{cancel, u"閉じる"_qs}});
    platform::control<QPushButton>(*this, cancel)->setAutoDefault(false);
    grid->addWidget(end, 7, 2);
    grid->setRowStretch(6, 1);
    grid->setColumnStretch(1, 1);
    resize(680, 520);

    // Connected only now, after the box has been filled: its first item changes the current index
    // and would open a file too early. The constructor makes the first call itself, below.
    connect(names, &QComboBox::currentIndexChanged, this, &BrowserDialog::openDictionary);
    connect(filterBox, &QLineEdit::textChanged, this, &BrowserDialog::filter);
    connect(list, &platform::ReportList::selected, this, &BrowserDialog::updateButtons);
    connect(list->selectionModel(), &QItemSelectionModel::selectionChanged, this,
            &BrowserDialog::updateButtons);
    // The state of the button stands for all conditions of editWord(false): an open file,
    // permission to change it and exactly one selected row.
    connect(list, &QAbstractItemView::doubleClicked, this, [this] {
        if (change->isEnabled())
            editWord(false);
    });
    connect(add, &QPushButton::clicked, this, [this] { editWord(true); });
    connect(change, &QPushButton::clicked, this, [this] { editWord(false); });
    connect(remove, &QPushButton::clicked, this, &BrowserDialog::deleteWords);
    // The index is -1 when there are no dictionaries; then `file` stays null and hasDictionary()
    // is false.
    openDictionary(names->currentIndex());
    filterBox->setFocus();
}

void BrowserDialog::addColumns()
{
    list->addColumn(
        {.title = u"見出し語"_qs,
         .cell =
             [this](int row) { return ReportCell{.text = QString::fromStdString(entryAt(row).headword)}; },
         .share = 3});
    list->addColumn({.title = u"品詞"_qs,
                     .cell =
                         [this](int row) {
                             // A string_view need not end in a zero, so the length goes along.
                             const std::string_view name = wordClassName(entryAt(row).wordClass);
                             return ReportCell{.text =
                                                   QString::fromUtf8(name.data(), qsizetype(name.size()))};
                         },
                     .width = 80});
    list->addColumn(
        {.title = u"訳語"_qs,
         .cell =
             [this](int row) { return ReportCell{.text = QString::fromStdString(entryAt(row).translation)}; },
         .share = 4});
}

void BrowserDialog::openDictionary(int index)
{
    // The old file is let go before the next is opened, and no earlier file remains when there is
    // no index or opening fails.
    file.reset();
    if (index >= 0) {
        const BrowsedDictionary& browsed = dictionaries.at(std::size_t(index));
        // `direction` picks the file of the dictionary. One that must not be changed is opened for
        // reading only.
        file = DictionaryFile::open(browsed.dictionary.GetFile(direction).string(),
                                    browsed.canChange ? DictionaryFile::Access::Write
                                                      : DictionaryFile::Access::Read);
    }
    load();
}

// Until filter() has run, `shown` still has positions in the old entries, so entryAt() must not be
// used in between.
void BrowserDialog::load()
{
    entries.clear();
    if (file)
        file->forEach([this](const Entry& entry) {
            entries.push_back(entry);
            return true;
        });
    filter();
}

void BrowserDialog::filter()
{
    // Both sides of the comparison go through keyOf(), so they meet in the same form. The text may
    // stand anywhere in the headword or the translation: where keyOf() leaves the words as they
    // are, "file" finds "file" and "profile". An empty key shows everything.
    const std::string wanted = dictionary::keyOf(filterBox->text().trimmed().toStdString());
    shown.clear();
    for (std::size_t i = 0; i < entries.size(); ++i)
        if (wanted.empty() || dictionary::keyOf(entries[i].headword).find(wanted) != std::string::npos ||
            dictionary::keyOf(entries[i].translation).find(wanted) != std::string::npos)
            shown.push_back(i);
    list->setRows(int(shown.size()));
    // The message is for a dictionary that was chosen but did not open; without any dictionaries
    // the count is simply 0.
    count->setText(file || names->count() == 0 ? u"%1 件"_qs.arg(shown.size())
                                               : u"辞書を開けませんでした。"_qs);
    updateButtons();
}

void BrowserDialog::updateButtons()
{
    // `file` has to be tested first. It is null when nothing is selected in `names`, and the index
    // -1 would make at() throw.
    const bool canChange = file && dictionaries.at(std::size_t(names->currentIndex())).canChange;
    const std::size_t selected = list->selectedRows().size();
    add->setEnabled(canChange);
    change->setEnabled(canChange && selected == 1);
    remove->setEnabled(canChange && selected > 0);
}

// Needs an open file, and a selected row unless the word is new. The callers reach it only through
// enabled buttons, or after testing one.
void BrowserDialog::editWord(bool isNew)
{
    WordDialog dialog(this, *file, direction);
    if (!isNew)
        dialog.change(entryAt(list->selectedRows().front()));
    (void)dialog.run();
    // Whether to reload depends on what the dialog has changed, not on how it was closed, so the
    // result of run() is dropped.
    if (dialog.hasChanged())
        load();
}

void BrowserDialog::deleteWords()
{
    // The button is enabled only with a selection, so there is a first row for the question.
    const std::vector<int> rows = list->selectedRows();
    const QString question =
        rows.size() == 1
            ? u"「%1」を削除しますか？"_qs.arg(QString::fromStdString(entryAt(rows.front()).headword))
            : u"選択した %1 件を削除しますか？"_qs.arg(rows.size());
    if (platform::showBox(this, {.text = question,
                                 .icon = platform::BoxIcon::Question,
                                 .buttons = {platform::BoxButton::Yes, platform::BoxButton::No},
                                 .title = windowTitle()}) != platform::BoxButton::Yes)
        return;
    // The entries themselves are collected, since the file knows nothing of rows. They go to
    // replace() in one call with nothing to take their place, which deletes them.
    std::vector<Entry> old;
    for (const int row : rows)
        old.push_back(entryAt(row));
    if (!file->replace(old, {}))
        platform::showBox(this, {.text = u"ユーザー辞書に書き込めませんでした。"_qs,
                                 .icon = platform::BoxIcon::Warning,
                                 .title = windowTitle()});
    // The selection is by row: after reloading, the same rows would be other words, and the next
    // deletion would take those. The reload also follows a failed write, so the list shows what
    // the file has.
    list->clearSelection();
    load();
}

int CallPalvoeDlg(QWidget* owner, int direction, const std::vector<BrowsedDictionary>& dictionaries)
{
    // The constructor has already tried to open the initial dictionary, so the test below can
    // return before a window appears.
    BrowserDialog dialog(owner, direction, dictionaries);
    if (!dialog.hasDictionary())
        return 0;
    (void)dialog.run();
    return 1;
}
