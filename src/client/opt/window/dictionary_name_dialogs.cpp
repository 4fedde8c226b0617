/*
 * Asks for the name of a user dictionary, either to rename one or to create one together with its
 * file. On OK the input is checked first, then CoptDataMgr carries out the change, and only a
 * result of 0 closes the dialog. A refused input brings a warning and puts the user back into the
 * box at fault. The caller reads the outcome from name() or made() afterwards and updates its own
 * record with it.
 */
#include "client/opt/window/dictionary_name_dialogs.h"

#include "platform/window/standard_dialogs.h"
#include "platform/window/stored_text.h"

#include <QDialogButtonBox>
#include <QFormLayout>
#include <QHBoxLayout>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>

using platform::numbered;
using platform::Path;

namespace {

// Selecting the whole text lets the next key press replace it.
void goBack(QLineEdit& box)
{
    box.setFocus();
    box.selectAll();
}

void refuse(QWidget& dialog, const QString& text, QLineEdit& box)
{
    platform::showBox(&dialog,
                      {.text = text, .icon = platform::BoxIcon::Warning, .title = dialog.windowTitle()});
    goBack(box);
}

// Why the name cannot be taken; empty when it can.
QString problemOfName(const std::string& name, const CoptDictData& known, int ownId)
{
    if (name.empty())
        return u"辞書名を入力してください。"_qs;
    // Renaming passes the id of its own dictionary, creating passes 0 because no entry exists yet.
    return known.FindName(name, ownId) ? u"すでに同じ名称の辞書があります。別の名称を入力してください。"_qs
                                       : QString();
}

} // namespace

CoptDictRenameDlg::CoptDictRenameDlg(QWidget* owner, CoptDataMgr& options, const CoptDictData& known,
                                     const CoptDictParam& dictionary)
    : Dialog(owner, Number, u"辞書名称の変更"_qs), options(options), known(known), dictionary(dictionary),
      nameBox(numbered(NameBox, new QLineEdit(platform::toQString(dictionary.name))))
{
    auto* rows = new QFormLayout(this);
    rows->addRow(u"辞書名(&D):"_qs, nameBox);
    rows->addRow(addButtons({{ok, u"OK"_qs}, {cancel, u"キャンセル"_qs}}));
    nameBox->setMinimumWidth(300);
    goBack(*nameBox);
}

std::string CoptDictRenameDlg::name() const
{
    return platform::fromQString(nameBox->text().trimmed());
}

void CoptDictRenameDlg::accept()
{
    // The name is checked before anything is renamed, so a refusal leaves the dictionary as it
    // was.
    if (const QString problem = problemOfName(name(), known, dictionary.id); !problem.isEmpty())
        return refuse(*this, problem, *nameBox);
    if (options.RenameDictionary(dictionary, name()) != 0)
        return goBack(*nameBox); // the user has been told
    Dialog::accept();
}

CoptDictCreateDlg::CoptDictCreateDlg(QWidget* owner, CoptDataMgr& options, const CoptDictData& known)
    : Dialog(owner, Number, u"辞書の新規作成"_qs), options(options), known(known),
      extension(CMorvaneDataDict().GetDictExt(options.info.kind)), nameBox(numbered(NameBox, new QLineEdit)),
      fileBox(numbered(FileBox, new QLineEdit))
{
    auto* browseButton = numbered(BrowseButton, new QPushButton(u"参照(&B)..."_qs));
    // In a dialog Qt makes push buttons automatic defaults, and Enter in a box could then open the
    // file dialog instead of confirming.
    browseButton->setAutoDefault(false);
    connect(browseButton, &QPushButton::clicked, this, &CoptDictCreateDlg::browse);
    auto* file = new QHBoxLayout;
    file->addWidget(fileBox);
    file->addWidget(browseButton);
    auto* rows = new QFormLayout(this);
    rows->addRow(u"辞書名(&D):"_qs, nameBox);
    rows->addRow(u"ファイル名(&P):"_qs, file);
    // The field of this row is a layout, for which the form sets no buddy. Without this line the
    // label's shortcut would not reach the file box.
    qobject_cast<QLabel*>(rows->labelForField(file))->setBuddy(fileBox);
    rows->addRow(addButtons({{ok, u"OK"_qs}, {cancel, u"キャンセル"_qs}}));
    fileBox->setMinimumWidth(320);
}

// What is wrong with the file; without an answer `file` is the whole path of a good one.
QString CoptDictCreateDlg::problemOf(Path& file) const
{
    if (file.empty())
        return u"ファイル名を入力してください。"_qs;
    // A relative name lands in the direction's folder, while an absolute path replaces that folder
    // altogether.
    file = platform::normalPath(options.info.directionFolder / file);
    // The ending is appended and replaces nothing: "my.words" keeps ".words" and gets the ending
    // after it.
    if (!platform::equalNames(file.extension().string(), extension))
        file += extension;
    std::error_code ignored;
    // A stem with a leading dot is refused. For ".abc" the standard library sees no extension, so
    // the ending is appended and the stem is ".abc". A folder that cannot be examined counts as no
    // folder.
    if (!platform::isPlainFileName(file.filename().string()) || file.stem().string().starts_with('.') ||
        !std::filesystem::is_directory(file.parent_path(), ignored))
        return u"ファイル名が無効です。"_qs;
    // The record holds paths without the ending, so a copy is stripped for the search and `file`
    // stays whole.
    if (known.FindPath(Path(file).replace_extension()))
        return u"すでに同じファイル名の辞書が登録されています。別のファイル名を入力してください。"_qs;
    return std::filesystem::exists(platform::resolveCase(file), ignored)
               ? u"すでにファイルが存在しています。別のファイル名を入力してください。"_qs
               : QString();
}

void CoptDictCreateDlg::accept()
{
    const std::string name = platform::fromQString(nameBox->text().trimmed());
    if (const QString problem = problemOfName(name, known, 0); !problem.isEmpty())
        return refuse(*this, problem, *nameBox);
    // Backslashes become slashes before the text is turned into a path, so both ways of typing a
    // folder work.
    Path file = fileBox->text().trimmed().replace(u'\\', u'/').toStdU16String();
    if (const QString problem = problemOf(file); !problem.isEmpty())
        return refuse(*this, problem, *fileBox);
    // The box gets the whole path now, since replace_extension() below cuts the ending off `file`
    // itself.
    fileBox->setText(QString::fromStdString(file.string()));
    entry = {};
    entry.name = name;
    entry.path = file.replace_extension();
    entry.kind = DictionaryKind::UserReadOnly;
    if (options.CreateDictionary(entry, true) != 0)
        return goBack(*fileBox); // the user has been told
    Dialog::accept();
}

void CoptDictCreateDlg::browse()
{
    const QString ending = QString::fromStdString(extension);
    // What is typed already becomes the starting point, with the same folder rule as in
    // problemOf().
    const Path typed = fileBox->text().trimmed().replace(u'\\', u'/').toStdU16String();
    const auto file = platform::askFile(
        this, {.kind = platform::FileRequest::Kind::Save,
               .title = windowTitle(),
               .filters = u"辞書ファイル (*%1)|*%1|すべてのファイル|*||"_qs.arg(ending),
               .defaultExtension = ending.mid(1),
               .start = typed.empty() ? options.info.directionFolder : options.info.directionFolder / typed});
    if (file)
        fileBox->setText(QString::fromStdString(file->string()));
}
