/*
 * Builds and runs a dialog that pairs an exchange file with a memory, either one named by its file
 * or one from the list in use. The Add functions create the controls and must all have run before
 * Show fills them. From then on, browsing and typing lead to the same functions, which keep
 * format, character set and descriptions in step with the paths. accept() passes the choices to
 * Start, and Begin, ShowProgress and End take the controls through the job and back.
 */
#include "transmem/dialogs/exchange_dialog.h"

#include "transmem/models/tm_setting.h"

#include <QDialogButtonBox>
#include <QGroupBox>
#include <QKeyEvent>
#include <QLabel>
#include <QProgressBar>
#include <QPushButton>

using platform::numbered;
using platform::Path;

namespace {

constexpr int Instruction = 1099, RunText = 1132, Percentage = 1131, Progress = 1066;

// The formats behind it are texts, in one of several character sets.
constexpr int FirstTextFormat = mavo::TmImportFileFormat::Tmx;
// SelectFormat compares import and export formats with this one number, so the first text format
// must have the same value in both enumerations.
static_assert(FirstTextFormat == mavo::TmExportFileFormat::Tmx11);

} // namespace

TmExchangeDialog::TmExchangeDialog(QWidget* owner, int number, const QString& title,
                                   const QString& instruction)
    : Dialog(owner, number, title), form(*this)
{
    form.add(numbered(Instruction, new QLabel(instruction, this)));
}

void TmExchangeDialog::AddFile(platform::Form& group, const FileNumbers& numbers, QComboBox* formatBox,
                               const QString& browseText)
{
    file = AddPath(group, numbers.label, numbers.name, numbers.browse, browseText);
    platform::Form& line = group.line(u"フォーマット : "_qs);
    formats = line.add(numbers.format, {}, formatBox);
    auto* title = numbered(numbers.characterSetLabel, new QLabel(u"文字コード : "_qs, this));
    title->setSizePolicy(QSizePolicy::Maximum, QSizePolicy::Preferred);
    line.add(title);
    characterSets = line.add(numbers.characterSet, {}, new mavo::TmCharacterSetComboBox(this));
    // Set only now, because the result of AddPath replaced the whole box above.
    file.description = AddDescription(group, numbers.description);
    setTabOrder(file.name, file.browse);
    setTabOrder(file.browse, formats); // which were made first
    setTabOrder(formats, characterSets);
    connect(file.browse, &QPushButton::clicked, this, &TmExchangeDialog::BrowseFile);
    connect(file.name, &QLineEdit::editingFinished, this, &TmExchangeDialog::TakeTypedFile);
    // Qt sends activated only for a choice by the user, so the calls of SelectFormat elsewhere do
    // not come back through here.
    connect(formats, &QComboBox::activated, this, [this] {
        const int format = formats->currentData().toInt();
        SelectFormat(format);
        ShowDescription(*file.description, file.path(), format);
    });
}

void TmExchangeDialog::AddNamedMemory(platform::Form& group, const MemoryNumbers& numbers,
                                      const QString& browseText)
{
    isNamed = group.add(numbers.choice, {}, new QRadioButton(u"ファイル指定(&F)"_qs, this));
    memory = AddPath(group, numbers.label, numbers.name, numbers.browse, browseText);
    memory.description = AddDescription(group, numbers.description);
    platform::Form::enableWith(isNamed, {memory.name, memory.browse, memory.description});
    connect(memory.browse, &QPushButton::clicked, this, &TmExchangeDialog::BrowseMemory);
    // editingFinished also comes when the box merely loses the focus; TakeTyped lets only edited
    // names through.
    connect(memory.name, &QLineEdit::editingFinished, this, [this] {
        if (TakeTyped(memory))
            ShowNamedMemory(memory.path());
    });
}

void TmExchangeDialog::AddMemoriesInUse(platform::Form& group, int choice, int listNumber, int description)
{
    isInUse = group.add(choice, {}, new QRadioButton(u"使用中の翻訳メモリ(&U)"_qs, this));
    list = group.add(listNumber, {}, new mavo::TmMemoryListCtrl(this));
    list->setMinimumHeight(list->fontMetrics().height() * 8);
    listDescription = AddDescription(group, description);
    platform::Form::enableWith(isInUse, {list, listDescription});
    connect(list, &platform::ReportList::selected, this, &TmExchangeDialog::DescribeMemoryInUse);
}

TmExchangeDialog::PathBox TmExchangeDialog::AddPath(platform::Form& group, int label, int name, int browse,
                                                    const QString& browseText)
{
    platform::Form& line = group.line();
    auto* title = numbered(label, new QLabel(u"ファイル名 : "_qs, this));
    line.add(title);
    // The members of a braced list are evaluated from left to right, which puts the text box
    // before its button in the line.
    PathBox box{line.add(name, {}, new QLineEdit(this)),
                line.add(browse, {}, new QPushButton(browseText, this))};
    title->setBuddy(box.name);
    box.browse->setAutoDefault(false);
    return box;
}

QLineEdit* TmExchangeDialog::AddDescription(platform::Form& group, int id)
{
    return group.fixedText(id, {}, {});
}

void TmExchangeDialog::AddProgress(const QString& text)
{
    platform::Form& line = form.line();
    line.add(runText = numbered(RunText, new QLabel(text, this)));
    line.add(percentage = numbered(Percentage, new QLabel(u"0 %"_qs, this)));
    progress = line.add(Progress, {}, new QProgressBar(this));
    progress->setRange(0, 100);
    progress->setValue(0);
    progress->setTextVisible(false);
    // The labels are hidden while no job runs but keep their space, so the layout does not jump
    // when one starts.
    for (QLabel* label : {runText, percentage}) {
        QSizePolicy policy = label->sizePolicy();
        policy.setRetainSizeWhenHidden(true);
        label->setSizePolicy(policy);
        label->hide();
    }
    // Wide enough for the longest text, so the bar keeps its width while the digits grow from "0
    // %" to "100 %".
    percentage->setMinimumWidth(percentage->fontMetrics().horizontalAdvance(u"100 %"_qs));

    form.add(addButtons({{ok, u"開始(&B)"_qs}, {cancel, u"閉じる(&C)"_qs}}));
}

void TmExchangeDialog::Show(const Choices& choices, std::shared_ptr<mavo::TmMemorySettings> memories)
{
    // Selects the format that the file's name suggests, so the caller's format has to follow it to
    // prevail.
    ShowFile(choices.file);
    SelectFormat(choices.format);
    characterSets->SelectValue(choices.characterSet);
    memory.setPath(choices.memory);
    DescribeNamedMemory();
    // The list needs its items before one of them can be selected by file name.
    list->SetItemsSource(std::move(memories));
    list->SelectItemByFileName(choices.memoryInUse);
    (choices.isInUse ? isInUse : isNamed)->setChecked(true);
    resize(720, sizeHint().height());
}

TmExchangeDialog::Choices TmExchangeDialog::GetChoices() const
{
    // Both memories are handed over whatever the choice; isInUse tells which of them is meant.
    return {.file = file.path(),
            .memory = memory.path(),
            .memoryInUse = list->GetSelectedFileName(),
            .isInUse = isInUse->isChecked(),
            .format = formats->currentData().toInt(),
            .characterSet = characterSets->GetSelectedValue()};
}

// A format that the list does not have leaves its choice as it is.
void TmExchangeDialog::SelectFormat(int format)
{
    if (const int index = formats->findData(format); index >= 0)
        formats->setCurrentIndex(index);
    // Follows the format passed in, even when the list does not have it and the selection has
    // stayed.
    characterSets->setEnabled(format >= FirstTextFormat);
}

void TmExchangeDialog::ShowFile(const Path& path)
{
    // Remembered so that TakeTypedFile can tell whether a newly typed name suggests another
    // format.
    const int format = formatByName = FormatOf(path);
    file.setPath(path);
    SelectFormat(format);
    ShowDescription(*file.description, path, format);
}

// A memory that cannot be opened costs its description, nothing else.
void TmExchangeDialog::ShowDescription(QLineEdit& box, const Path& path, int format)
{
    // Cleared first, so that a failure leaves the box empty and not with the description of the
    // previous file.
    box.clear();
    try {
        box.setText(QString::fromStdU16String(Describe(path, format)));
        // Shows the beginning of a text that is longer than the box.
        box.setCursorPosition(0);
    } catch (const mavo::Exception& failure) {
        mavo::ShowException(failure, this);
    }
}

void TmExchangeDialog::ShowNamedMemory(const Path& path)
{
    memory.setPath(mavo::CompleteTmMemoryName(path));
    DescribeNamedMemory();
}

void TmExchangeDialog::DescribeNamedMemory()
{
    ShowDescription(*memory.description, memory.path(), FormatOf(memory.path()));
}

void TmExchangeDialog::DescribeMemoryInUse()
{
    // Memories in the list are described as Ty3 whatever their file names say.
    ShowDescription(*listDescription, list->GetSelectedFileName(), mavo::TmImportFileFormat::Ty3);
}

void TmExchangeDialog::BrowseFile()
{
    if (const auto chosen = AskFile(file.path())) {
        ShowFile(*chosen);
        FileChosen(*chosen);
    }
}

// Whether the user has written another name since the last time.
bool TmExchangeDialog::TakeTyped(PathBox& box)
{
    if (!box.name->isModified())
        return false;
    box.name->setModified(false); // first: a message takes the focus away once more
    return true;
}

// A typed name says as much as a chosen one. One with the same format keeps what the user has chosen for it.
void TmExchangeDialog::TakeTypedFile()
{
    if (!TakeTyped(file))
        return;
    const Path path = file.path();
    if (FormatOf(path) == formatByName)
        ShowDescription(*file.description, path, formats->currentData().toInt());
    else
        ShowFile(path);
    FileChosen(path);
}

void TmExchangeDialog::BrowseMemory()
{
    if (const auto chosen = AskMemory(memory.path()))
        ShowNamedMemory(*chosen);
}

void TmExchangeDialog::accept()
{
    // The start button serves as the abort button during a job. This only asks the job to stop;
    // the controls return to normal in End.
    if (Job().IsRunning())
        return Job().RequestAbort();
    // The button's key leaves the text boxes as they are.
    TakeTypedFile();
    // The same goes for the memory's name: a press by key need not have moved the focus, so the
    // name may not have been completed yet.
    memory.setPath(mavo::CompleteTmMemoryName(memory.path()));
    try {
        // The base's accept() is not called, so the dialog stays open after a start and also after
        // a failure.
        Start(GetChoices());
    } catch (const mavo::Exception& failure) {
        mavo::ShowException(failure, this);
    }
}

void TmExchangeDialog::reject()
{
    // A running job keeps the dialog open, whichever way the closing was asked for.
    if (!Job().IsRunning())
        Dialog::reject();
}

void TmExchangeDialog::keyPressEvent(QKeyEvent* event)
{
    // Qt's dialogs take Enter as a press of the default button and Escape as reject(). Both end
    // here, so neither starts an exchange nor closes the dialog; a text box sees Enter before this
    // and still reports editingFinished.
    if (event->key() != Qt::Key_Return && event->key() != Qt::Key_Enter && event->key() != Qt::Key_Escape)
        Dialog::keyPressEvent(event);
}

// Qt has just chosen a button for Enter.
void TmExchangeDialog::showEvent(QShowEvent* event)
{
    Dialog::showEvent(event);
    for (const int id : {ok, cancel}) {
        auto* button = platform::control<QPushButton>(*this, id);
        button->setAutoDefault(false);
        button->setDefault(false);
    }
}

void TmExchangeDialog::SetRunning(bool isRunning)
{
    // Disabling the groups locks the controls in them at once. The ok button stays enabled, as it
    // is needed for aborting.
    for (auto* group : findChildren<QGroupBox*>())
        group->setEnabled(!isRunning);
    for (QLabel* label : {runText, percentage})
        label->setVisible(isRunning);
    platform::control<QPushButton>(*this, cancel)->setEnabled(!isRunning);
    platform::control<QPushButton>(*this, ok)->setText(isRunning ? u"中断(&A)"_qs : u"開始(&B)"_qs);
}

void TmExchangeDialog::Begin()
{
    // Comes before the labels are shown, so they do not appear with the percentage of the previous
    // job.
    ShowProgress(0);
    SetRunning(true);
}

void TmExchangeDialog::ShowProgress(double percent)
{
    // The fraction is cut off, not rounded: 99.9 shows as 99 %, and 100 % appears only when it is
    // reached.
    progress->setValue(int(percent));
    percentage->setText(QString::number(int(percent)) + u" %"_qs);
}

void TmExchangeDialog::End(const std::optional<mavo::Exception>& error, const std::u16string& result,
                           unsigned severity)
{
    // The controls are restored before the message at the end, so the dialog behind it already
    // shows that the job is over.
    SetRunning(false);
    SelectFormat(formats->currentData().toInt()); // whatever the file's name said before
    isInUse->isChecked() ? DescribeMemoryInUse() : DescribeNamedMemory(); // it may have new entries
    // Exactly one message closes a job: the error if there is one, else the result with its
    // severity.
    if (error)
        mavo::ShowException(*error, this);
    else
        mavo::DisplayMessageBox(result, severity, this);
}
