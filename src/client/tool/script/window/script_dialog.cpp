/*
 * Lists the scripts of a folder, lets the user edit and save them, and runs them through a
 * function that the caller passes in. `file` is the open script, empty for a new one, and the
 * modified flag of the editor tells whether there are changes to lose. Opening, starting anew,
 * running and closing first ask offerToSave() and give up if it says Cancelled. showScript() then
 * brings in the other text, and markChosen() sets the list back to `file` with signals blocked,
 * because a change of selection would open a script.
 */
#include "client/tool/script/window/script_dialog.h"

#include "client/tool/script/window/script_colours.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "platform/files/file.h"
#include "platform/window/standard_dialogs.h"

#include <QDialogButtonBox>
#include <QFileInfo>
#include <QFontDatabase>
#include <QHBoxLayout>
#include <QLabel>
#include <QLineEdit>
#include <QListWidget>
#include <QPlainTextEdit>
#include <QProcess>
#include <QPushButton>
#include <QSignalBlocker>
#include <QSplitter>

using platform::numbered;
using platform::Path;

namespace {

constexpr int RunButton = 6355, NewButton = 6448, SaveButton = 6451;

// The list shows the scripts grouped in this order.
const char* const patterns[] = {".vbs", ".vbe", ".js", ".jse", ".wsf"};

const QString saveFilters = u"VScript Files(*.vbs;*.vbe)|*.vbs;*.vbe|JScript Files(*.js;*.jse)|*.js;*.jse|"
                            u"Windows Script Files(*.wsf)|*.wsf|All Files (*.*)|*.*||"_qs;
// Counted from 0 over the pairs in `saveFilters`.
constexpr int JavaScriptFilter = 1;

QString textOf(const Path& path)
{
    return QString::fromStdString(path);
}

// By its own mark: for the system's administrator every file is writable.
bool isReadOnly(const Path& file)
{
    using std::filesystem::perms;
    // With an error code a missing file does not throw. It counts as writable, so a new script can
    // be saved under its name.
    std::error_code error;
    const std::filesystem::file_status status = std::filesystem::status(file, error);
    return exists(status) && ((status.permissions() & perms::owner_write) == perms::none ||
                              !QFileInfo(textOf(file)).isWritable());
}

} // namespace

CtoolScriptDlg::CtoolScriptDlg(const Path& startFolder, Starter start, QWidget* owner)
    : Dialog(owner, 758, {}), start(std::move(start)),
      folder(numbered(6354, new QLineEdit(textOf(startFolder), this))),
      list(numbered(6353, new QListWidget(this))), editor(numbered(6361, new QPlainTextEdit(this))),
      colours(new ScriptColours(editor->document(), ScriptColours::Language::JavaScript))
{
    // The dialog deletes itself when it closes, so it must be made with new.
    setAttribute(Qt::WA_DeleteOnClose);
    setWindowFlag(Qt::WindowMinMaxButtonsHint);
    auto* columns = new QSplitter(this);
    columns->addWidget(makeFileColumn());
    columns->addWidget(makeTextColumn());
    columns->setStretchFactor(1, 1);
    columns->setChildrenCollapsible(false);
    auto* layout = new QVBoxLayout(this);
    layout->addWidget(columns);
    auto* buttons = addButtons({{RunButton, u"実行(&R)"_qs},
                                {NewButton, u"新規(&N)"_qs},
                                {SaveButton, u"保存(&S)"_qs},
                                {cancel, u"キャンセル"_qs}});
    layout->addWidget(buttons);
    runButton = platform::control<QPushButton>(*this, RunButton);
    newButton = platform::control<QPushButton>(*this, NewButton);
    saveButton = platform::control<QPushButton>(*this, SaveButton);
    // Otherwise Enter in the folder field could press one of them.
    for (QPushButton* button : {runButton, newButton, saveButton})
        button->setAutoDefault(false);
    connect(runButton, &QPushButton::clicked, this, &CtoolScriptDlg::runScript);
    connect(newButton, &QPushButton::clicked, this, &CtoolScriptDlg::makeNew);
    connect(saveButton, &QPushButton::clicked, this, &CtoolScriptDlg::save);
    connect(folder, &QLineEdit::textChanged, this, &CtoolScriptDlg::followFolder);
    connect(list, &QListWidget::currentTextChanged, this, &CtoolScriptDlg::choose);
    resize(860, 560);
    // The owner's closing has to be noticed, since it would close this dialog without asking about
    // changes: see eventFilter().
    if (owner)
        owner->installEventFilter(this);
    // An empty script first, so that title, buttons and editor are in a defined state.
    // followFolder() then opens the first script of the folder, if there is one; that works
    // through the connections made above.
    showScript({}, {}, false);
    followFolder();
}

CtoolScriptDlg::~CtoolScriptDlg()
{
    // The pointer is cleared when the process finishes, so here it stands for a script that still
    // runs.
    if (running)
        running->kill();
}

QWidget* CtoolScriptDlg::makeFileColumn()
{
    auto* column = new QWidget(this);
    auto* layout = new QVBoxLayout(column);
    layout->setContentsMargins({});
    auto* folderLabel = new QLabel(u"フォルダ(&D)："_qs, column);
    // The access key of the label leads to the field.
    folderLabel->setBuddy(folder);
    auto* browse = new QPushButton(u"..."_qs, column);
    browse->setAutoDefault(false);
    browse->setFixedWidth(browse->fontMetrics().horizontalAdvance(u"......"_qs));
    browse->setToolTip(u"フォルダの参照"_qs);
    connect(browse, &QPushButton::clicked, this, &CtoolScriptDlg::chooseFolder);
    auto* row = new QHBoxLayout;
    row->addWidget(folder);
    row->addWidget(browse);
    auto* listLabel = new QLabel(u"ファイル(&F):"_qs, column);
    listLabel->setBuddy(list);
    layout->addWidget(folderLabel);
    layout->addLayout(row);
    layout->addWidget(listLabel);
    layout->addWidget(list);
    return column;
}

QWidget* CtoolScriptDlg::makeTextColumn()
{
    editor->setFont(QFontDatabase::systemFont(QFontDatabase::FixedFont));
    editor->setLineWrapMode(QPlainTextEdit::NoWrap);
    constexpr int tabWidth = 4;
    // Measured after the fixed font is set, since the width of a blank depends on it.
    editor->setTabStopDistance(tabWidth * editor->fontMetrics().horizontalAdvance(u' '));
    return editor;
}

// Files

void CtoolScriptDlg::fillList()
{
    {
        // Clearing and filling can change the current item, and choose() would take that for a
        // click of the user. The block ends before markChosen(), which blocks for itself.
        const QSignalBlocker notChosen(list);
        list->clear();
        for (const char* pattern : patterns) {
            for (const Path& found : platform::filesWithExtension(folder->text().toStdString(), pattern))
                list->addItem(QString::fromStdString(found.filename()));
        }
    }
    markChosen();
}

void CtoolScriptDlg::followFolder()
{
    // Marks the open file if the folder holds it. Otherwise no row is current, and selecting the
    // first one below opens it through choose().
    fillList();
    // What is being written stays before the user, whatever the folder holds.
    if (list->currentRow() < 0 && !editor->document()->isModified())
        list->setCurrentRow(0);
}

// The list shows the file that is open, without opening it again.
void CtoolScriptDlg::markChosen()
{
    const QSignalBlocker notChosen(list);
    // The list holds bare names, so a file of the same name in another folder must not be marked.
    const bool isHere = platform::samePath(file.parent_path(), folder->text().toStdString());
    const auto found = isHere ? list->findItems(QString::fromStdString(file.filename()), Qt::MatchExactly)
                              : QList<QListWidgetItem*>();
    list->setCurrentItem(found.isEmpty() ? nullptr : found.front());
}

void CtoolScriptDlg::chooseFolder()
{
    // Setting the text is enough: its signal calls followFolder().
    if (const auto chosen = platform::askFile(
            this, {.kind = platform::FileRequest::Kind::Folder, .start = folder->text().toStdString()}))
        folder->setText(textOf(*chosen));
}

void CtoolScriptDlg::choose(const QString& name)
{
    // The name is empty when the list loses its current item.
    if (name.isEmpty())
        return;
    // Put together before the question, because saving fills the list anew.
    const Path wanted = Path(folder->text().toStdString()) / name.toStdString();
    // The selection has already moved on; after a cancel it goes back to the script that is still
    // open.
    if (offerToSave() == Answer::Cancelled)
        markChosen();
    else
        open(wanted);
}

void CtoolScriptDlg::open(const Path& wanted)
{
    std::string content;
    // On failure nothing has changed yet, so the old script stays open and just the mark goes
    // back.
    if (platform::readFile(wanted, content)) {
        CmsgApi::instance().Display(this, MessageKind::Box | MessageKind::Error, MessageId::FileNotReadable,
                                    {wanted});
        markChosen();
        return;
    }
    // Starts from a fresh form, so nothing of the previous script's encoding is kept. save()
    // writes with the form that read this text.
    form = {};
    const QString text = QString::fromStdU16String(form.read(content));
    showScript(wanted, text, isReadOnly(wanted));
    markChosen();
    editor->setFocus();
}

void CtoolScriptDlg::makeNew()
{
    if (offerToSave() == Answer::Cancelled)
        return;
    form = {};
    showScript({}, {}, false);
    markChosen();
    editor->setFocus();
}

void CtoolScriptDlg::showScript(const Path& wanted, const QString& content, bool isReadOnly)
{
    file = wanted;
    // Extensions other than these two keep the language that was set last; a new script counts as
    // JavaScript.
    const std::string extension = file.extension();
    if (platform::equalNames(extension, ".vbs"))
        colours->setLanguage(ScriptColours::Language::VisualBasic);
    else if (platform::equalNames(extension, ".js") || file.empty())
        colours->setLanguage(ScriptColours::Language::JavaScript);
    editor->setPlainText(content);
    // From here on the flag stands for changes by the user, which is what offerToSave() asks
    // about.
    editor->document()->setModified(false);
    editor->setReadOnly(isReadOnly);
    // Taken from the dialog each time, so the shade of a read-only script does not stay for the
    // next one.
    QPalette shades = palette();
    if (isReadOnly)
        shades.setColor(QPalette::Base, shades.color(QPalette::Window));
    editor->setPalette(shades);
    updateButtons();
}

void CtoolScriptDlg::updateButtons()
{
    setWindowTitle(u"スクリプト(%1)"_qs.arg(file.empty() ? u"新規"_qs : textOf(file)));
    saveButton->setEnabled(!editor->isReadOnly());
    // A script is run from its file, so a new one must be saved first, and just one runs at a
    // time.
    runButton->setEnabled(!file.empty() && !running);
}

// Saving

bool CtoolScriptDlg::save()
{
    // `file` changes only after the writing has succeeded; until then a failure leaves the dialog
    // as it was.
    Path target = file;
    if (target.empty()) {
        const auto chosen = platform::askFile(this, {.kind = platform::FileRequest::Kind::Save,
                                                     .filters = saveFilters,
                                                     .filter = JavaScriptFilter,
                                                     .defaultExtension = u"js"_qs,
                                                     .start = folder->text().toStdString()});
        if (!chosen)
            return false;
        target = *chosen;
    }
    const std::u16string text = editor->toPlainText().toStdU16String();
    std::string content = form.write(text);
    // Reads the result back with a fresh form to see whether the text survives. If the user typed
    // a character that the script's encoding lacks, the two differ and the default form is used
    // instead.
    if (platform::TextForm().read(content) != text) {
        form = {}; // the old encoding lacks a character
        content = form.write(text);
    }
    // The mark is tested first, so a read-only file is never replaced. A true result of
    // replaceFile() means failure.
    if (isReadOnly(target) || platform::replaceFile(target, content)) {
        CmsgApi::instance().Display(this, MessageKind::Box | MessageKind::Error, MessageId::FileNotSaved,
                                    {target});
        return false;
    }
    file = target;
    editor->document()->setModified(false);
    // Needs the new `file`: the list now gains a script saved for the first time, and marks it.
    fillList();
    updateButtons();
    return true;
}

CtoolScriptDlg::Answer CtoolScriptDlg::offerToSave()
{
    using platform::BoxButton;
    // Without changes the file matches the editor, which is as good as saved.
    if (!editor->document()->isModified())
        return Answer::Saved;
    const QString question =
        file.empty() ? u"変更を保存しますか？"_qs : textOf(file) + u"への変更は保存しますか？"_qs;
    const BoxButton answer =
        platform::showBox(this, {.text = question,
                                 .icon = platform::BoxIcon::Warning,
                                 .buttons = {BoxButton::Yes, BoxButton::No, BoxButton::Cancel}});
    // A save that fails or is called off counts as Cancelled, so the caller does not throw the
    // text away.
    if (answer == BoxButton::Yes)
        return save() ? Answer::Saved : Answer::Cancelled;
    return answer == BoxButton::No ? Answer::Discarded : Answer::Cancelled;
}

void CtoolScriptDlg::reject()
{
    // Qt also comes here for Esc and when the window is closed, so those ask too.
    if (offerToSave() != Answer::Cancelled)
        Dialog::reject();
}

// The main window takes this one with it.
bool CtoolScriptDlg::eventFilter(QObject* owner, QEvent* event)
{
    // The question comes up for Close events only. Any answer but a cancel lets the owner close.
    if (event->type() != QEvent::Close || offerToSave() != Answer::Cancelled)
        return Dialog::eventFilter(owner, event);
    // Ignoring the event keeps the owner open, and returning true keeps the event from reaching
    // it.
    event->ignore();
    return true;
}

// Running

void CtoolScriptDlg::runScript()
{
    // Discarded is not enough: the editor would show a text other than the one that runs.
    if (offerToSave() != Answer::Saved)
        return;
    running = start(file);
    if (running)
        connect(running, &QProcess::finished, this, [this] {
            // Allows the next run and keeps the destructor from killing a process that has ended.
            running = nullptr;
            updateButtons();
        });
    // Turns the run button off while the script runs. If nothing was started the pointer is null
    // and the button stays on.
    updateButtons();
}
