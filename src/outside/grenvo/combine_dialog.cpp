/*
 * Lets the user gather source files and choose the user dictionary that is to take them in. The
 * dialog only collects: sources() and target() give the caller the choice, and nothing is
 * registered here. Every change of the list or its selection ends in update(), which decides which
 * buttons can be pressed.
 */
#include "outside/grenvo/combine_dialog.h"

#include "platform/window/standard_dialogs.h"
#include "platform/window/stored_text.h"

#include <QComboBox>
#include <QDialogButtonBox>
#include <QGridLayout>
#include <QLabel>
#include <QListWidget>
#include <QPushButton>

using platform::numbered;

QComboBox* makeDictionaryBox(int id, const std::vector<CMorvaneDataDict>& dictionaries)
{
    auto* box = numbered(id, new QComboBox);
    // One item for each dictionary in the given order, so an item's index is also the index in the
    // vector.
    for (const CMorvaneDataDict& dictionary : dictionaries)
        box->addItem(platform::toQString(dictionary.GetDictName()));
    box->setMinimumContentsLength(24);
    return box;
}

CombineDialog::CombineDialog(QWidget* owner, int direction, const platform::Path& folder,
                             const std::vector<CMorvaneDataDict>& dictionaries)
    : Dialog(owner, Number, u"辞書一括登録"_qs), direction(direction), folder(folder),
      list(numbered(SourceList, new QListWidget)), targets(makeDictionaryBox(TargetBox, dictionaries)),
      remove(numbered(RemoveButton, new QPushButton(u"削除(&D)"_qs)))
{
    auto* add = numbered(AddButton, new QPushButton(u"追加(&A)..."_qs));
    // Buttons in a dialog are otherwise automatic defaults and would take the Enter key when they
    // have the focus.
    for (QPushButton* button : {add, remove})
        button->setAutoDefault(false);
    // Several rows can be selected and removed at once.
    list->setSelectionMode(QAbstractItemView::ExtendedSelection);
    list->setTextElideMode(Qt::ElideMiddle);
    auto* title = new QLabel(u"登録する辞書ソースと辞書(&S):"_qs);
    // The letter after "&" in a label moves the focus to its buddy.
    title->setBuddy(list);
    auto* targetTitle = new QLabel(u"登録先のユーザー辞書(&T):"_qs);
    targetTitle->setBuddy(targets);
    auto* grid = new QGridLayout(this);
    grid->addWidget(title, 0, 0, 1, 2);
    // The list covers rows 1 to 3. Only row 3 stretches, so the two buttons beside it stay at the
    // top.
    grid->addWidget(list, 1, 0, 3, 1);
    grid->addWidget(add, 1, 1);
    grid->addWidget(remove, 2, 1);
    grid->addWidget(targetTitle, 4, 0, 1, 2);
    grid->addWidget(targets, 5, 0);
    grid->addWidget(addButtons({{ok, u"登録(&R)"_qs}, {cancel, u"キャンセル"_qs}}), 6, 0, 1, 2);
    grid->setRowStretch(3, 1);
    grid->setColumnStretch(0, 1);
    resize(520, 340);
    connect(add, &QPushButton::clicked, this, &CombineDialog::addSources);
    connect(remove, &QPushButton::clicked, this, [this] {
        // Deleting an item also takes it out of the list widget.
        qDeleteAll(list->selectedItems());
        update();
    });
    connect(list, &QListWidget::itemSelectionChanged, this, &CombineDialog::update);
    // Sets the first state of the buttons. It has to follow addButtons, because update() looks up
    // the ok button.
    update();
}

void CombineDialog::update()
{
    remove->setEnabled(!list->selectedItems().isEmpty());
    // Registering needs a source and a target; target() relies on this.
    platform::control<QPushButton>(*this, ok)->setEnabled(list->count() > 0 && targets->count() > 0);
}

void CombineDialog::addSources()
{
    // The direction only chooses which file types are offered first; tables and all files can be
    // picked in both.
    const bool isEnglish = direction == DirectionEJ;
    const auto files = platform::askFiles(
        this,
        {.kind = platform::FileRequest::Kind::OpenMany,
         .title = u"辞書ソースと辞書の追加"_qs,
         .filters =
             isEnglish
                 ? u"英日辞書ソースと辞書 (*.opt;*.udc)|*.opt;*.udc|表 (*.csv;*.tsv;*.txt)|*.csv;*.tsv;*.txt|すべてのファイル|*||"_qs
                 : u"日英辞書ソースと辞書 (*.dic;*.jdc)|*.dic;*.jdc|表 (*.csv;*.tsv;*.txt)|*.csv;*.tsv;*.txt|すべてのファイル|*||"_qs,
         .start = folder});
    for (const platform::Path& file : files) {
        const QString text = QString::fromStdString(file.string());
        // A path that is already listed is not added again. The comparison is by text, so two
        // spellings of one path count as two.
        if (list->findItems(text, Qt::MatchExactly).isEmpty())
            list->addItem(text);
    }
    update();
}

std::vector<platform::Path> CombineDialog::sources() const
{
    std::vector<platform::Path> files;
    for (int row = 0; row < list->count(); ++row)
        files.emplace_back(list->item(row)->text().toStdU16String());
    return files;
}

std::size_t CombineDialog::target() const
{
    // An empty box has the index -1, which is no valid result here; the ok button is disabled
    // then, so ask only after the dialog was accepted.
    return std::size_t(targets->currentIndex());
}
