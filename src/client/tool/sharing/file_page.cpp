/*
 * Lets the user copy, move or delete the files of the dialog's subject, with a target folder, a
 * name and a comment. Changes in the controls lead to UpdateExecute(), which makes the dialog ask
 * CanExecute() again. Execute() passes the choice to FileOperations, shows what failed or was left
 * over, and on success fills the dialog's result(). The kind and the folder are restored in
 * InitPage() and stored when the dialog closes. Without write permission only copying can be
 * chosen.
 */
#include "client/tool/sharing/file_page.h"

#include "client/data/settings/app_param.h"
#include "platform/system/network_paths.h"
#include "platform/window/standard_dialogs.h"
#include "platform/window/stored_text.h"

#include <QFormLayout>
#include <QGroupBox>
#include <QLabel>
#include <QLineEdit>
#include <QPlainTextEdit>
#include <QPushButton>
#include <QRadioButton>

using platform::numbered;
using platform::Path;
using Code = DfileOperationResult::Code;

namespace {

// Names under which the settings are stored. With another name the user's stored choice is no
// longer found.
constexpr char Section[] = "CfileOperationFilePage", KindKey[] = "OperationType", FolderKey[] = "DstDirPath";

QString titleOf(SharedFileType type, CsharedFileMgr::TitleForm form)
{
    return QString::fromStdU16String(CsharedFileMgr::GetInfoTitleByType(type, form));
}

QString whyOnlyCopying(int permission)
{
    switch (permission) {
    case SharedFileCode::DictionaryNotWritable:
        return u"※ この辞書に対して移動・削除の権限がありません"_qs;
    case SharedFileCode::MemoryNotWritable:
        return u"※ この翻訳メモリに対して移動・削除の権限がありません"_qs;
    // Other codes mean that the permission could not be found out, so the text speaks of the
    // administrators' information.
    default:
        return u"※ 管理者情報が取得できないため、移動・削除ができません"_qs;
    }
}

} // namespace

CfileOperationFilePage::CfileOperationFilePage(CfileOperationBaseDlg& dialog, const std::string& comment)
    : CfileOperationPage(dialog)
{
    auto* column = new QVBoxLayout(this);
    column->setContentsMargins({});
    column->addWidget(makeKinds());
    column->addWidget(makeTarget());
    column->addWidget(makeInformation(comment), 1);
    // Connected after the controls are built, so filling them does not ask the dialog about a page
    // it does not have yet. A change of kind signals twice, for the button going off and the one
    // going on, and EnableTargetControls() can be repeated at will.
    for (QRadioButton* kind : {copies, moves, deletes})
        connect(kind, &QRadioButton::toggled, this, &CfileOperationFilePage::EnableTargetControls);
    for (QLineEdit* box : {folderBox, nameBox})
        connect(box, &QLineEdit::textChanged, this, [this] { UpdateExecute(); });
}

QGroupBox* CfileOperationFilePage::makeKinds()
{
    auto* group = numbered(KindGroup, new QGroupBox(u"操作の種類"_qs));
    copies = numbered(CopyRadio, new QRadioButton(u"コピー(&C)"_qs));
    moves = numbered(MoveRadio, new QRadioButton(u"移動(&M)"_qs));
    deletes = numbered(DeleteRadio, new QRadioButton(u"削除(&D)"_qs));
    note = numbered(NoteLabel, new QLabel);
    auto* line = new QHBoxLayout;
    for (QRadioButton* kind : {copies, moves, deletes})
        line->addWidget(kind);
    line->addStretch();
    auto* column = new QVBoxLayout(group);
    column->addLayout(line);
    column->addWidget(note);
    note->hide();
    return group;
}

QGroupBox* CfileOperationFilePage::makeTarget()
{
    target = numbered(TargetGroup, new QGroupBox(u"転送先"_qs));
    auto* label = numbered(FolderLabel, new QLabel(u"フォルダ(&J)："_qs));
    folderBox = numbered(FolderBox, new QLineEdit);
    label->setBuddy(folderBox);
    auto* button = numbered(BrowseButton, new QPushButton(u"フォルダ選択(&O)..."_qs));
    // In a dialog, Enter could otherwise press this button and open the folder choice instead of
    // executing.
    button->setAutoDefault(false);
    connect(button, &QPushButton::clicked, this, &CfileOperationFilePage::browse);
    auto* line = new QHBoxLayout(target);
    line->addWidget(label);
    line->addWidget(folderBox, 1);
    line->addWidget(button);
    return target;
}

QGroupBox* CfileOperationFilePage::makeInformation(const std::string& comment)
{
    information = numbered(InformationGroup, new QGroupBox(u"辞書情報"_qs));
    nameLabel = numbered(NameLabel, new QLabel(u"辞書名(&N)："_qs));
    // The name and comment are not written into the files by this page. A move uses the name as
    // the title of the shared file, and both go back to the caller in result().
    nameBox = numbered(NameBox, new QLineEdit(platform::toQString(dialog.subject().name)));
    nameLabel->setBuddy(nameBox);
    commentLabel = numbered(CommentLabel, new QLabel(u"コメント(&K)："_qs));
    commentBox = numbered(CommentBox, new QPlainTextEdit(platform::toQString(comment)));
    // Tab goes on to the next control instead of into the comment.
    commentBox->setTabChangesFocus(true);
    commentBox->setMinimumHeight(commentBox->fontMetrics().lineSpacing() * 4);
    commentLabel->setBuddy(commentBox);
    auto* rows = new QFormLayout(information);
    rows->addRow(nameLabel, nameBox);
    rows->addRow(commentLabel, commentBox);
    return information;
}

void CfileOperationFilePage::InitPage()
{
    CdataAppParam& settings = dialog.settings();
    // The order gives the stored numbers their meaning and must match SaveSettings(): 0 copies, 1
    // moves, 2 deletes.
    QRadioButton* const kinds[] = {copies, moves, deletes};
    const int kind = settings.GetDialogProfileInt(Section, KindKey, 0);
    // A stored number outside 0 to 2, such as 5, falls back to copying.
    kinds[kind >= 0 && kind < 3 ? kind : 0]->setChecked(true);
    folderBox->setText(folderText(platform::fromStored(settings.GetDialogProfileString(Section, FolderKey))));
    const CfileOperationBaseDlg::Subject& subject = dialog.subject();
    const int permission = CsharedFileMgr::GetInstance().CheckWritePermission(subject.type, subject.file);
    // Comes after the stored kind is restored, so a remembered move or deletion gives way to
    // copying.
    if (!SharedFileCode::allowsWriting(permission))
        allowOnlyCopying(permission);
    EnableTargetControls();
}

void CfileOperationFilePage::allowOnlyCopying(int permission)
{
    // Checked before the others are disabled, so that no disabled kind stays selected.
    copies->setChecked(true);
    moves->setEnabled(false);
    deletes->setEnabled(false);
    note->setText(whyOnlyCopying(permission));
    note->show();
}

void CfileOperationFilePage::SaveSettings()
{
    CdataAppParam& settings = dialog.settings();
    settings.WriteDialogProfileInt(Section, KindKey, deletes->isChecked() ? 2 : isMoving() ? 1 : 0);
    // Goes through folderFromText(), so the stored form is that of a path and not of the text
    // shown, and InitPage() turns it back with folderText().
    settings.WriteDialogProfileString(Section, FolderKey,
                                      platform::toStored(folderFromText(folderBox->text())));
}

void CfileOperationFilePage::EnableTargetControls()
{
    target->setEnabled(!deletes->isChecked());
    information->setEnabled(!deletes->isChecked());
    UpdateExecute();
}

bool CfileOperationFilePage::CanExecute() const
{
    // Deleting needs neither name nor folder. For the rest it is enough that both boxes have text;
    // whether the folder exists is checked only in CopyOrMove().
    return deletes->isChecked() || (!nameBox->text().isEmpty() && !folderBox->text().isEmpty());
}

bool CfileOperationFilePage::isMoving() const
{
    return moves->isChecked();
}

std::string CfileOperationFilePage::name() const
{
    return platform::fromQString(nameBox->text());
}

std::string CfileOperationFilePage::comment() const
{
    return platform::fromQString(commentBox->toPlainText());
}

void CfileOperationFilePage::browse()
{
    // A cancelled choice leaves the box as it was. With Root::Desktop the folder comes back as
    // chosen, and a network name is looked up only when the operation starts.
    if (const auto folder = BrowseFolder(folderFromText(folderBox->text()),
                                         u"転送先のフォルダを選択して下さい"_qs, Root::Desktop))
        folderBox->setText(folderText(*folder));
}

bool CfileOperationFilePage::Execute()
{
    // Clears what an earlier attempt left, so that after a failure isValid is false.
    dialog.result() = {};
    return deletes->isChecked() ? Delete() : CopyOrMove(isMoving());
}

FileOperation CfileOperationFilePage::operation(const Callback& before, const Callback& after)
{
    const CfileOperationBaseDlg::Subject& subject = dialog.subject();
    return {subject.type, subject.file, this, before, after};
}

// The parameter hides the radio button of the same name, so moves is a plain bool in here.
bool CfileOperationFilePage::CopyOrMove(bool moves)
{
    Path folder = folderFromText(folderBox->text());
    std::error_code error;
    // By its network name, where it has one: the share may not answer.
    const Path network = platform::networkPath(folder);
    const Path local = platform::localPath(network.empty() ? folder : network);
    // The error code keeps is_directory() from throwing. A folder that cannot be looked at counts
    // as not found.
    if (!local.is_absolute() || !std::filesystem::is_directory(local, error)) {
        platform::showBox(
            this, {.text = u"転送先のフォルダがみつかりません。"_qs, .icon = platform::BoxIcon::Warning});
        return false;
    }
    // FileOperations::move() shares the file when it sees a network name, so a folder given by its
    // local path is renamed first. The box shows that name too, and it is the one stored on
    // closing. A copy keeps the folder as typed.
    if (moves && !network.empty()) {
        folder = network;
        folderBox->setText(folderText(folder));
    }
    const FileOperation work = operation(GetCopyPreCallback(), GetCopyPostCallback());
    MoveRemainder remainder;
    const int code = moves ? FileOperations::move(work, folder, name(), newPlaces, remainder)
                           : FileOperations::copy(work, folder, newPlaces);
    // The dialog stays open with the user's entries, so he can change them and try again.
    if (code) {
        ShowError(moves ? SharedFileAction::Move : SharedFileAction::Copy, code);
        return false;
    }
    // The file is at its new place here, so the leftovers are only warnings. The list kept open by
    // the dialog belongs to the old place and goes now.
    if (moves) {
        showRemainder(remainder);
        dialog.CloseAdminFile();
    }
    showDone(moves);
    // The values stand in the order of the fields of DfileOperationResult, so a new field there
    // must be added here as well. The download path is empty unless the file became shared.
    dialog.result() = {moves ? Code::Moved : Code::Copied,
                       moves,
                       work.file,
                       newPlaces.destination,
                       newPlaces.download,
                       name(),
                       comment(),
                       true};
    return true;
}

void CfileOperationFilePage::showDone(bool moves)
{
    QString text = QString::fromStdU16String(CsharedFileMgr::GetErrorMessage(
        SharedFileCode::Success, moves ? SharedFileAction::Move : SharedFileAction::Copy));
    // Only a move into a network folder sets the download place, so this sentence appears just
    // when the file has become shared.
    if (!newPlaces.download.empty())
        text += u"\n%1はネットワーク上に共有されました。"_qs.arg(
            titleOf(dialog.subject().type, CsharedFileMgr::TitleForm::InSentence));
    platform::showBox(this, {.text = text});
}

void CfileOperationFilePage::showRemainder(const MoveRemainder& remainder)
{
    const SharedFileType type = dialog.subject().type;
    // The move has succeeded without its administrators' list: the code is logged and the user
    // learns that only the files were moved.
    if (remainder.administratorsCode) {
        CsharedFileMgr::GetInstance().WriteErrorLog(remainder.administratorsCode,
                                                    dialog.subject().file.native(), type);
        platform::showBox(this,
                          {.text = u"管理者情報の移動ができません。\n%1ファイルのみの移動を行います。"_qs.arg(
                               titleOf(type, CsharedFileMgr::TitleForm::Heading)),
                           .icon = platform::BoxIcon::Warning});
    }
    showLeft(remainder.files);
}

void CfileOperationFilePage::showLeft(const std::vector<Path>& files)
{
    if (files.empty())
        return;
    QString text = u"次のファイルを削除できませんでした。"_qs;
    for (const Path& file : files)
        text += u'\n' + folderText(file);
    platform::showBox(this, {.text = text, .icon = platform::BoxIcon::Warning});
}

bool CfileOperationFilePage::Delete()
{
    const FileOperation work = operation(GetDeletePreCallback(), GetDeletePostCallback());
    std::vector<Path> left;
    // On failure only the error is shown and left is dropped. After success it holds files beside
    // the main one that are still there.
    if (const int code = FileOperations::remove(work, left)) {
        ShowError(SharedFileAction::Delete, code);
        return false;
    }
    dialog.CloseAdminFile();
    showLeft(left);
    ShowDone(SharedFileAction::Delete);
    // Destination, name and comment stay empty, since nothing new was made.
    dialog.result() = {.code = Code::Deleted, .source = work.file, .isValid = true};
    return true;
}
