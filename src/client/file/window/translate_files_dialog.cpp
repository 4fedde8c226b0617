/*
 * Collects what a batch translation needs: the files, where and in which form the results go, and
 * the filters for reading and writing. The constructor builds three groups of controls, restore()
 * fills them from the settings, and updateFiles() and updateOutput() then enable what fits. The
 * list widget is itself the store of the files, each item's text being a path. choose() runs the
 * dialog and packs the controls into a FileBatch; on the way accept() checks the input and stores
 * the settings, so a cancelled dialog stores nothing.
 */
#include "client/file/window/translate_files_dialog.h"

#include "client/data/formats/encoding.h"
#include "client/file/window/file_dialogs.h"
#include "client/file/window/filter_boxes.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "platform/system/system.h"
#include "platform/window/command_ids.h"

#include <QCheckBox>
#include <QComboBox>
#include <QDialogButtonBox>
#include <QGridLayout>
#include <QGroupBox>
#include <QLabel>
#include <QLineEdit>
#include <QListWidget>
#include <QPushButton>
#include <QRadioButton>

#include <algorithm>

using platform::numbered;
using platform::Path;

namespace {

constexpr char Section[] = "ToolTrsFile";

struct Form
{
    const char16_t* text;
    OutputType type;
};
// The place in this table is the index in the box and also the number stored as OutFileType.
// Reordering the entries would change what stored settings mean, so new ones belong at the end.
constexpr Form outputForms[] = {
    {u"翻訳ファイル", OutputType::WorkFile},
    {u"対訳ファイル", OutputType::PairFile},
    {u"対訳(カンマ区切り)ファイル", OutputType::CsvPairFile},
    {u"訳文ファイル", OutputType::TranslationText},
};

// Made without a parent; the layout that takes the label gives it one. The buddy gets the focus
// when the label's shortcut is pressed.
QLabel* labelOf(int id, const QString& text, QWidget* control)
{
    auto* label = numbered(id, new QLabel(text));
    label->setBuddy(control);
    return label;
}

QString textOf(const Path& path)
{
    return QString::fromStdString(path.string());
}

Path pathOf(const QListWidgetItem& item)
{
    // The view shortens long paths in the middle, but text() still holds them in full.
    return item.text().toStdString();
}

} // namespace

CtoolTrsFileRunDlg::CtoolTrsFileRunDlg(int direction, CdataAppParam& settings, ToolScripts& scripts,
                                       QWidget* owner)
    : Dialog(owner, 764, u"ファイル翻訳(%1)"_qs.arg(direction == DirectionEJ ? u"EJ"_qs : u"JE"_qs)),
      direction(direction), settings(settings), scripts(scripts)
{
    auto* column = new QVBoxLayout(this);
    column->addWidget(makeFileGroup(), 1);
    column->addWidget(makeOutputGroup());
    column->addWidget(makeFilterGroup());
    showsMessages = numbered(ShowMessages, new QCheckBox(u"確認ダイアログを表示する(&C)"_qs));
    column->addWidget(showsMessages);
    column->addWidget(addButtons({{Start, u"翻訳開始(&R)"_qs}, {cancel, u"キャンセル"_qs}}));
    // addButtons() has created the button; it is found again by its number and must be known
    // before updateFiles() enables or disables it.
    startButton = platform::control<QPushButton>(*this, Start);
    connect(startButton, &QPushButton::clicked, this, &CtoolTrsFileRunDlg::accept);
    restore();
    updateFiles();
    // Called explicitly because restoring form 0 does not change the index of the box, and then no
    // signal arrives.
    updateOutput();
    resize(640, sizeHint().height());
}

// Controls

QPushButton* CtoolTrsFileRunDlg::makeButton(int id, const QString& text, void (CtoolTrsFileRunDlg::*action)())
{
    auto* button = numbered(id, new QPushButton(text));
    // Push buttons in a dialog are auto-default by themselves, and Return could then press one of
    // these instead of the start button.
    button->setAutoDefault(false);
    connect(button, &QPushButton::clicked, this, action);
    return button;
}

QGroupBox* CtoolTrsFileRunDlg::makeFileGroup()
{
    auto* group = new QGroupBox(u"翻訳対象ファイルリスト(&L)"_qs);
    list = numbered(FileList, new QListWidget);
    list->setSelectionMode(QAbstractItemView::ExtendedSelection);
    list->setTextElideMode(Qt::ElideMiddle);
    connect(list, &QListWidget::itemSelectionChanged, this, &CtoolTrsFileRunDlg::updateFiles);
    chosenFile = numbered(ChosenFile, new QLineEdit);
    chosenFile->setReadOnly(true);
    count = numbered(FileCount, new QLabel);
    addButton = makeButton(Add, u"追加(&A)"_qs, &CtoolTrsFileRunDlg::addFiles);
    removeButton = makeButton(Remove, u"削除(&D)"_qs, &CtoolTrsFileRunDlg::removeFiles);
    upButton = makeButton(Up, u"↑"_qs, &CtoolTrsFileRunDlg::moveUp);
    downButton = makeButton(Down, u"↓"_qs, &CtoolTrsFileRunDlg::moveDown);
    encodings = numbered(Encoding, new QComboBox);
    // Detection takes index 0, so every code page stands one place further down than in the table;
    // choose() subtracts the 1 again.
    encodings->addItem(u"自動判定"_qs);
    for (int i = 0; i < SupportedCodePageCount; ++i)
        encodings->addItem(QString::fromStdU16String(GetCharsetDisplayName(GetSupportedCodePage(i))));

    auto* buttons = new QVBoxLayout;
    for (QPushButton* button : {addButton, removeButton, upButton, downButton})
        buttons->addWidget(button);
    buttons->addStretch();
    auto* encoding = new QHBoxLayout;
    encoding->addWidget(labelOf(6529, u"エンコード(&E):"_qs, encodings));
    encoding->addWidget(encodings);
    encoding->addStretch();
    encoding->addWidget(count);
    auto* grid = new QGridLayout(group);
    grid->addWidget(list, 0, 0);
    grid->addLayout(buttons, 0, 1);
    grid->addWidget(chosenFile, 1, 0, 1, 2);
    grid->addLayout(encoding, 2, 0, 1, 2);
    return group;
}

QGroupBox* CtoolTrsFileRunDlg::makeOutputGroup()
{
    auto* group = new QGroupBox(u"出力先"_qs);
    intoFolder = numbered(IntoFolder, new QRadioButton(u"フォルダを指定(&F)"_qs));
    besideFiles = numbered(BesideFiles, new QRadioButton(u"対象となるファイルと同じ位置(&S)"_qs));
    folder = numbered(OutputFolder, new QLineEdit);
    browseButton = makeButton(Browse, u"..."_qs, &CtoolTrsFileRunDlg::browse);
    forms = numbered(OutputForm, new QComboBox);
    for (const Form& form : outputForms)
        forms->addItem(QString::fromUtf16(form.text));
    connect(intoFolder, &QRadioButton::toggled, browseButton, &QWidget::setEnabled);
    // Connected only after the entries are in: the first one moves the index from -1 to 0, and
    // updateOutput() would run before makeFilterGroup() has filled savingControls.
    connect(forms, &QComboBox::currentIndexChanged, this, &CtoolTrsFileRunDlg::updateOutput);

    auto* grid = new QGridLayout(group);
    grid->addWidget(intoFolder, 0, 0);
    grid->addWidget(folder, 0, 1);
    grid->addWidget(browseButton, 0, 2);
    grid->addWidget(besideFiles, 1, 0, 1, 3);
    grid->addWidget(labelOf(-1, u"出力形式(&O)"_qs, forms), 2, 0);
    grid->addWidget(forms, 2, 1, Qt::AlignLeft);
    return group;
}

QGroupBox* CtoolTrsFileRunDlg::makeFilterGroup()
{
    struct Row
    {
        int labelId;
        QString label;
        int boxId;
    };
    // The order matters: rows 0 and 1 go to the filters for reading, rows 2 and 3 to those for
    // writing.
    const Row rows[] = {{6423, u"入力フィルタ(&1):"_qs, InputFilter},
                        {6424, u"入力スクリプト(&2):"_qs, InputScript},
                        {6428, u"出力フィルタ(&3):"_qs, OutputFilter},
                        {6427, u"出力スクリプト(&4):"_qs, OutputScript}};
    auto* group = new QGroupBox(u"操作"_qs);
    auto* grid = new QGridLayout(group);
    QComboBox* boxes[std::size(rows)];
    for (int i = 0; i < int(std::size(rows)); ++i) {
        boxes[i] = numbered(rows[i].boxId, new QComboBox(group));
        boxes[i]->setSizeAdjustPolicy(QComboBox::AdjustToContents);
        QLabel* label = labelOf(rows[i].labelId, rows[i].label, boxes[i]);
        grid->addWidget(label, i, 0);
        grid->addWidget(boxes[i], i, 1);
        // Gathers label and box of the two output rows for updateOutput(): row 2 fills places 0
        // and 1, row 3 fills 2 and 3.
        if (i >= 2) {
            savingControls[(i - 2) * 2] = label;
            savingControls[(i - 2) * 2 + 1] = boxes[i];
        }
    }
    grid->setColumnStretch(1, 1);
    opening = new FilterBoxes(FilterBoxes::Way::In, boxes[0], boxes[1], settings, scripts);
    saving = new FilterBoxes(FilterBoxes::Way::Out, boxes[2], boxes[3], settings, scripts);
    return group;
}

// Settings

void CtoolTrsFileRunDlg::restore()
{
    const bool hasFolder = settings.GetDialogProfileInt(Section, "OutDirType", 1) != 0;
    (hasFolder ? intoFolder : besideFiles)->setChecked(true);
    // Set by hand, because toggled is not sent when the folder button was unchecked and stays so.
    browseButton->setEnabled(hasFolder);
    const std::string stored = settings.GetDialogProfileString(Section, "OutDir");
    // Without a stored folder, OUT below the user's folder is proposed. It is created right here,
    // and if that fails, the user's folder itself is taken.
    Path place = stored.empty() ? settings.GetUserPath() / "OUT" : platform::fromStored(stored);
    if (!platform::makeFolder(place))
        place = settings.GetUserPath();
    folder->setText(textOf(place));
    const int form = settings.GetDialogProfileInt(Section, "OutFileType", 1);
    // A stored number outside the table falls back to 1, the file of sentence pairs.
    forms->setCurrentIndex(form >= 0 && form < forms->count() ? form : 1);
    showsMessages->setChecked(settings.GetDialogProfileInt(Section, "StopConf", 0) != 0);
    opening->setDirection(direction);
    // Both pairs of boxes share one section; the suffixes 1 and 2 keep reading and writing apart,
    // and store() must use the same ones.
    opening->restore(Section, "1");
    saving->setDirection(direction);
    saving->restore(Section, "2");
}

void CtoolTrsFileRunDlg::store() const
{
    settings.WriteDialogProfileInt(Section, "OutDirType", intoFolder->isChecked());
    // Stores the complete path, even if the user typed a relative one.
    settings.WriteDialogProfileString(Section, "OutDir", platform::toStored(outputFolder()));
    settings.WriteDialogProfileInt(Section, "OutFileType", forms->currentIndex());
    settings.WriteDialogProfileInt(Section, "StopConf", showsMessages->isChecked());
    opening->store(Section, "1");
    // When the chosen form allows no output filter the controls are disabled, and the choice
    // stored earlier is left alone. The first control speaks for all four, as updateOutput()
    // switches them together.
    if (savingControls[0]->isEnabled())
        saving->store(Section, "2");
}

// Files

void CtoolTrsFileRunDlg::addFiles()
{
    const QString filters =
        QString::fromStdU16String(GetFileFilter(CommandId::TranslateFiles, direction, settings.edition));
    CfileCustomDlg dialog(
        CommandId::Open, {.kind = platform::FileRequest::Kind::OpenMany, .filters = filters}, settings, this);
    const std::vector<Path> files = dialog.askFiles();
    if (files.empty())
        return;
    // Afterwards just the files added now are selected, so that they can be removed again at once.
    list->clearSelection();
    for (const Path& file : files) {
        // Looks for the file among those listed, so none is listed twice. With A and B in the
        // list, choosing B and C finds B at row 1 and adds C at row 2.
        int row = 0;
        while (row < list->count() && !platform::samePath(pathOf(*list->item(row)), file))
            ++row;
        if (row == list->count()) {
            list->addItem(textOf(file));
            list->item(row)->setSelected(true);
        }
        // Makes the row current, for a file already listed too. NoUpdate keeps the selection,
        // which would otherwise shrink to this one row.
        list->setCurrentRow(row, QItemSelectionModel::NoUpdate);
    }
    updateFiles();
}

void CtoolTrsFileRunDlg::removeFiles()
{
    // Deleting an item also takes it out of the list. selectedItems() returns a list of its own,
    // so the loop is not disturbed.
    qDeleteAll(list->selectedItems());
    updateFiles();
    // The remove button that was just pressed may now be disabled and could not keep the focus.
    addButton->setFocus();
}

// Needs a selected item and a target row within the list; updateFiles() sees to it by enabling the
// arrows only for a single file that has room to move. A negative number moves up: from row 2 with
// -1 the item is taken out and put in again at row 1.
void CtoolTrsFileRunDlg::move(int by)
{
    const int row = list->row(list->selectedItems().front());
    QListWidgetItem* item = list->takeItem(row);
    list->insertItem(row + by, item);
    list->clearSelection();
    list->setCurrentItem(item);
    updateFiles();
    // At either end of the list the pressed arrow is disabled, so the focus goes to the opposite
    // one and the keyboard stays usable.
    QPushButton* used = by < 0 ? upButton : downButton;
    if (!used->isEnabled())
        (by < 0 ? downButton : upButton)->setFocus();
}

void CtoolTrsFileRunDlg::updateFiles()
{
    const QList<QListWidgetItem*> chosen = list->selectedItems();
    // The row is -1 unless exactly one file is selected, which clears the path field and disables
    // both arrows. With three files and the first selected, row 0 allows down (0 < 2) but not up.
    const int row = chosen.size() == 1 ? list->row(chosen.front()) : -1;
    count->setText(u"追加されたファイル数 = %1"_qs.arg(list->count()));
    chosenFile->setText(row < 0 ? QString() : chosen.front()->text());
    startButton->setEnabled(list->count() > 0);
    removeButton->setEnabled(!chosen.isEmpty());
    upButton->setEnabled(row > 0);
    downButton->setEnabled(row >= 0 && row < list->count() - 1);
}

// Output

void CtoolTrsFileRunDlg::updateOutput()
{
    // Whether a filter can be used on output depends on the file type behind the chosen form and
    // on the edition.
    const OpenType type = SelectOpenType(outputForms[forms->currentIndex()].type);
    for (QWidget* control : savingControls)
        control->setEnabled(IsOpenTypeAvailable(FilterUse::Output, type, settings.edition));
}

void CtoolTrsFileRunDlg::browse()
{
    // A cancelled request returns nothing, and the folder stays as it was.
    if (const auto chosen = platform::askFile(this, {.kind = platform::FileRequest::Kind::Folder,
                                                     .title = u"出力先となるフォルダを選択して下さい"_qs,
                                                     .start = outputFolder()}))
        folder->setText(textOf(*chosen));
}

Path CtoolTrsFileRunDlg::outputFolder() const
{
    const Path typed = folder->text().trimmed().toStdString();
    // A relative entry is taken from the user's folder, not from the working directory: OUT means
    // OUT below it.
    return typed.is_absolute() ? typed : settings.GetUserPath() / typed;
}

// Start

void CtoolTrsFileRunDlg::accept()
{
    if (list->count() == 0)
        return;
    // The folder is created before the dialog closes, so that a bad one can still be corrected:
    // the message appears, the field gets the focus and nothing is stored. Results that go beside
    // their sources need no folder.
    if (intoFolder->isChecked() && !platform::makeFolder(outputFolder())) {
        CmsgApi::instance().Display(this, MessageKind::Box | MessageKind::Error, MessageId::FileNotSaved,
                                    {outputFolder()});
        folder->setFocus();
        return;
    }
    store();
    Dialog::accept();
}

std::optional<FileBatch> CtoolTrsFileRunDlg::choose()
{
    if (!run())
        return std::nullopt;
    // The dialog is closed by now, but its widgets still exist and keep their values.
    FileBatch batch{.direction = direction,
                    .output = outputForms[forms->currentIndex()].type,
                    .showsMessages = showsMessages->isChecked(),
                    .opening = {opening->filter(), opening->script()},
                    .saving = {saving->filter(), saving->script()}};
    // The order of the list, arranged with the arrows, is the order of the batch.
    for (int row = 0; row < list->count(); ++row)
        batch.files.push_back(pathOf(*list->item(row)));
    // With automatic detection the code page keeps its initial value; index 1 means the first
    // supported one.
    if (const int encoding = encodings->currentIndex(); encoding > 0)
        batch.codePage = GetSupportedCodePage(encoding - 1);
    if (intoFolder->isChecked())
        batch.folder = outputFolder();
    return batch;
}
