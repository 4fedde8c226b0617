/*
 * Lets the user change the administrators of a shared file or end its sharing. InitPage reads the
 * stored keys and makes a working copy, `keys`; the buttons edit only that copy, and FillList then
 * refreshes the rows and the state of the controls. Execute writes the copy back, or takes the
 * user off the stored list and removes the file's entry from the database. dialog.adminFile,
 * opened while reading, is released before the list is written.
 */
#include "client/data/settings/app_param.h"
#include "client/tool/sharing/sharing_pages.h"
#include "platform/window/report_list.h"
#include "platform/window/standard_dialogs.h"
#include "platform/window/stored_text.h"

#include <QApplication>
#include <QDialogButtonBox>
#include <QGroupBox>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>
#include <QRadioButton>
#include <QStyle>
#include <QVBoxLayout>

using platform::BoxButton;
using platform::BoxIcon;
using platform::numbered;
using platform::ReportCell;
using Code = DfileOperationResult::Code;
using TitleForm = CsharedFileMgr::TitleForm;

namespace {

constexpr char Section[] = "fileOperationEditSharedPage", KindKey[] = "OperationType";

CsharedFileMgr& manager()
{
    return CsharedFileMgr::GetInstance();
}

QString titleOf(SharedFileType type, TitleForm form)
{
    return QString::fromStdU16String(CsharedFileMgr::GetInfoTitleByType(type, form));
}

bool ask(QWidget* owner, const QString& question)
{
    return platform::showBox(owner, {.text = question,
                                     .icon = BoxIcon::Question,
                                     .buttons = {BoxButton::Yes, BoxButton::No}}) == BoxButton::Yes;
}

void warn(QWidget* owner, const QString& text)
{
    platform::showBox(owner, {.text = text, .icon = BoxIcon::Warning});
}

QPushButton* makeButton(int id, const QString& text)
{
    auto* button = numbered(id, new QPushButton(text));
    // In a dialog, Enter would otherwise press such a button when it has the focus or comes first.
    button->setAutoDefault(false);
    return button;
}

} // namespace

CfileOperationEditSharedPage::CfileOperationEditSharedPage(CfileOperationBaseDlg& dialog)
    : CfileOperationPage(dialog)
{
    auto* column = new QVBoxLayout(this);
    column->setContentsMargins({});
    column->addWidget(makeKinds());
    column->addWidget(makeAdministrators(), 1);
    // Connected last, as UpdateControls touches controls that both make functions create. One
    // button is enough: the two exclude each other, so choosing either toggles this one.
    connect(changes, &QRadioButton::toggled, this, &CfileOperationEditSharedPage::UpdateControls);
}

QGroupBox* CfileOperationEditSharedPage::makeKinds()
{
    auto* kinds = numbered(KindGroup, new QGroupBox(u"操作の種類"_qs));
    changes = numbered(ChangeRadio, new QRadioButton(u"管理者の変更(&M)"_qs));
    stops = numbered(StopRadio, new QRadioButton(u"共有解除(&R)"_qs));
    note = numbered(NoteLabel, new QLabel);
    auto* line = new QHBoxLayout(kinds);
    line->addWidget(changes);
    line->addWidget(stops);
    line->addWidget(note, 1);
    return kinds;
}

QGroupBox* CfileOperationEditSharedPage::makeAdministrators()
{
    group = numbered(AdministratorsGroup, new QGroupBox(u"現在の管理者"_qs));
    list = numbered(List, new platform::ReportList);
    // The cells hold no text of their own but read `keys` when asked, so each change of `keys`
    // must be followed by FillList to keep the row count in step. A part that cannot be extracted
    // shows as empty.
    const auto addColumn = [this](const QString& title, auto part) {
        list->addColumn({.title = title, .cell = [this, part](int row) {
                             const auto text = part(keys[std::size_t(row)]);
                             return ReportCell{.text = platform::toQString(text.value_or(""))};
                         }});
    };
    addColumn(u"ユーザ"_qs, &CadminInfoParser::ExtractUserAccount);
    addColumn(u"所属"_qs, &CadminInfoParser::ExtractNetBiosName);
    connect(list, &platform::ReportList::selected, this, &CfileOperationEditSharedPage::UpdateControls);

    becomeButton = makeButton(BecomeButton, u"管理者になる(&B)"_qs);
    addButton = makeButton(AddButton, u"追加(&A)"_qs);
    removeButton = makeButton(RemoveButton, u"削除(&D)"_qs);
    connect(becomeButton, &QPushButton::clicked, this, &CfileOperationEditSharedPage::become);
    connect(addButton, &QPushButton::clicked, this, &CfileOperationEditSharedPage::add);
    connect(removeButton, &QPushButton::clicked, this, &CfileOperationEditSharedPage::remove);
    auto* buttons = new QVBoxLayout;
    for (QPushButton* button : {becomeButton, addButton, removeButton})
        buttons->addWidget(button);
    buttons->addStretch();

    failure = numbered(FailureLabel, new QLabel);
    auto* line = new QHBoxLayout;
    line->addWidget(list, 1);
    line->addLayout(buttons);
    auto* column = new QVBoxLayout(group);
    column->addLayout(line, 1);
    column->addWidget(failure);
    failure->hide();
    return group;
}

void CfileOperationEditSharedPage::InitPage()
{
    // 1 stands for ending the sharing; SaveSettings writes the same value, as a checked button
    // converts to 1.
    const bool wantsStop = dialog.settings().GetDialogProfileInt(Section, KindKey, 0) == 1;
    (wantsStop ? stops : changes)->setChecked(true);
    readAdministrators();
    if (!mayChange) {
        // Overrules the remembered kind, since ending the sharing is the only choice left.
        stops->setChecked(true);
        changes->setEnabled(false);
        note->setText(u"※ この%1に対して管理者の変更はできません"_qs.arg(
            titleOf(dialog.subject().type, TitleForm::InSentence)));
    }
    FillList();
}

// Whoever changes the list keeps others from it as long as the dialog is open.
void CfileOperationEditSharedPage::readAdministrators()
{
    const auto& [type, file, name] = dialog.subject();
    if (!manager().IsExistIniFile(type, file)) {
        // Without a stored list there are no rights to check. Both key vectors stay as they are
        // and adminFile is not opened, so UpdateControls does not enable adding on account of this
        // file.
        mayChange = true;
        return;
    }
    // A result other than zero is an error.
    if (manager().GetAdminInfoArray(type, file, storedKeys)) {
        failure->setText(u"※ 管理者情報の取得に失敗しました"_qs);
        failure->show();
        isUnreadable = true;
        return;
    }
    // storedKeys stays as read; CanExecute compares with it, and leaveAdministrators starts from
    // it.
    keys = storedKeys;
    const int permission = manager().CheckWritePermission(type, file);
    mayChange = SharedFileCode::allowsWriting(permission);
    // Only plain success opens the file, whatever other codes allowsWriting accepts.
    if (permission == SharedFileCode::Success)
        dialog.adminFile = manager().OpenIniFile(type, file);
}

void CfileOperationEditSharedPage::SaveSettings()
{
    dialog.settings().WriteDialogProfileInt(Section, KindKey, stops->isChecked());
}

void CfileOperationEditSharedPage::FillList()
{
    list->setRows(int(keys.size()));
    UpdateControls();
}

void CfileOperationEditSharedPage::UpdateControls()
{
    const bool isChanging = changes->isChecked();
    group->setEnabled(isChanging);
    // Adding needs the opened file, while removing needs the right to change and at least one key.
    // An unreadable list blocks all three buttons, so that a list nobody has seen is not edited.
    addButton->setEnabled(isChanging && !isUnreadable && dialog.adminFile);
    removeButton->setEnabled(isChanging && !isUnreadable && mayChange && !keys.empty());
    becomeButton->setEnabled(isChanging && !isUnreadable && CanBecomeAdministrator());
    UpdateExecute();
}

bool CfileOperationEditSharedPage::CanBecomeAdministrator() const
{
    // An empty list can be joined by whoever may change it, even without a valid key of their own;
    // become() checks the key then. Otherwise the own key must be valid and not yet listed.
    if (!mayChange || keys.empty())
        return mayChange;
    const auto own = CadminInfoParser::GetOwnAdminInfoStr();
    return own && CadminInfoParser::IsValidAdminInfo(*own) && std::ranges::find(keys, *own) == keys.end();
}

bool CfileOperationEditSharedPage::CanExecute() const
{
    // The comparison heeds order: removing A from {A, B} and adding it again gives {B, A}, which
    // counts as a change. Adding C and removing it again does not.
    return stops->isChecked() || (!isUnreadable && mayChange && keys != storedKeys);
}

void CfileOperationEditSharedPage::become()
{
    const auto own = CadminInfoParser::GetOwnAdminInfoStr();
    // Needed despite the disabled button, because CanBecomeAdministrator does not look at the key
    // when the list is empty.
    if (!own || !CadminInfoParser::IsValidAdminInfo(*own))
        return ShowError(SharedFileAction::Other, SharedFileCode::NoOwnKey);
    keys.push_back(*own);
    FillList();
}

void CfileOperationEditSharedPage::add()
{
    CfileOperationAddAdminDlg question(this);
    if (!question.run())
        return;
    // Keeps the keys distinct, so that erasing the first match elsewhere is enough to remove a
    // person.
    if (std::ranges::find(keys, question.key()) != keys.end())
        return warn(this, u"同じキーの管理者が存在します。管理者の追加は失敗しました。"_qs);
    keys.push_back(question.key());
    FillList();
}

void CfileOperationEditSharedPage::remove()
{
    const int row = list->currentRow();
    // The button is enabled by the length of the list, not by a selection, so there may be no
    // current row.
    if (row < 0)
        return;
    keys.erase(keys.begin() + row);
    FillList();
}

bool CfileOperationEditSharedPage::Execute()
{
    // Cleared first, so that a failed or declined run leaves no valid result behind. The value
    // returned tells whether the dialog is done: false keeps it open after the user has said no.
    dialog.result() = {};
    return changes->isChecked() ? ChangeAdministrators() : StopSharing();
}

// After a failure the dialog closes too: what it shows may no longer hold.
bool CfileOperationEditSharedPage::ChangeAdministrators()
{
    const auto& [type, file, name] = dialog.subject();
    const auto own = CadminInfoParser::GetOwnAdminInfoStr();
    if (!own) {
        ShowError(SharedFileAction::Other, SharedFileCode::NoOwnKey);
        return true;
    }
    // With the own key A, a new list {B} brings up the question; {A, B} and an empty list do not.
    const bool losesRights = !keys.empty() && std::ranges::find(keys, *own) == keys.end();
    if (losesRights &&
        !ask(this, u"ネットワーク上の%1の書き込み権限が失われます。\n"
                   "以後、登録などの%1への書き込みはできなくなります。\n\n"
                   "管理者の変更処理を実行しますか？"_qs.arg(titleOf(type, TitleForm::InSentence))))
        return false;
    // The page's own hold on the file has to end before the manager updates it.
    dialog.adminFile.reset();
    if (const int code = manager().UpdateAdminInfo(type, file, keys)) {
        ShowError(SharedFileAction::Other, code);
        return true;
    }
    ShowDone(SharedFileAction::Administrators);
    dialog.result() = {.code = Code::AdministratorsChanged, .isValid = true};
    return true;
}

bool CfileOperationEditSharedPage::StopSharing()
{
    if (!ask(this, u"共有を解除しますがよろしいですか？"_qs))
        return false;
    // Leaving comes before removing the entry: if the list cannot be written, the file stays
    // shared and its entry remains.
    if (!leaveAdministrators())
        return true;
    const auto& [type, file, name] = dialog.subject();
    // Read before the removal, because the title and the download path are needed afterwards.
    const auto info = manager().GetInfoFromNetPath(type, file);
    if (!info || !manager().RemoveInfoFromNetPath(type, file)) {
        warn(this, u"共有ファイルデータベースにデータが見つかりません。"_qs);
        return true;
    }
    platform::showBox(this, {.text = u"%1 \"%2\" の共有を解除しました。"_qs.arg(
                                 titleOf(type, TitleForm::Heading), platform::toQString(info->title))});
    const platform::Path& copy = info->downloadPath;
    dialog.result() = {.code = Code::SharingStopped,
                       .source = copy,
                       .destination = copy,
                       .secondDestination = copy,
                       .isValid = true};
    return true;
}

bool CfileOperationEditSharedPage::leaveAdministrators()
{
    // No file was opened for writing, so there is no list to leave, and the sharing can end.
    if (!dialog.adminFile)
        return true;
    dialog.adminFile.reset();
    if (storedKeys.empty())
        return true;
    const auto own = CadminInfoParser::GetOwnAdminInfoStr();
    if (!own) {
        ShowError(SharedFileAction::Other, SharedFileCode::NoOwnKey);
        return false;
    }
    // Starts from the stored list, not from the edited one, so that unsaved edits are not written
    // along: with stored {A, B}, edited {A, B, C} and the own key A, {B} is written.
    std::vector<std::string> others = storedKeys;
    if (const auto key = std::ranges::find(others, *own); key != others.end())
        others.erase(key);
    // The manager's own code is dropped here; the user is told only that the administrators were
    // not written.
    if (manager().UpdateAdminInfo(dialog.subject().type, dialog.subject().file, others)) {
        ShowError(SharedFileAction::Other, SharedFileCode::AdministratorsNotWritten);
        return false;
    }
    return true;
}

// The question for a key

CfileOperationAddAdminDlg::CfileOperationAddAdminDlg(QWidget* owner)
    : Dialog(owner, Number, u"管理者の追加"_qs), box(numbered(KeyBox, new QLineEdit))
{
    auto* title = new QLabel(u"管理者キー(&K)："_qs);
    title->setBuddy(box);
    box->setMinimumWidth(box->fontMetrics().averageCharWidth() * 50);
    auto* line = new QHBoxLayout;
    line->addWidget(title);
    line->addWidget(box, 1);
    auto* picture = numbered(Picture, new QLabel);
    picture->setPixmap(style()->standardIcon(QStyle::SP_MessageBoxInformation).pixmap(32));
    auto* hint = new QHBoxLayout;
    hint->addWidget(picture);
    hint->addWidget(new QLabel(u"管理者キーは、追加するユーザーが発行します。\n"
                               "［ファイル］メニューの［共有］－［管理者キーの確認］で表示できます。"_qs),
                    1);
    QDialogButtonBox* buttons = addButtons({{ok, u"追加"_qs}, {cancel, u"キャンセル"_qs}});
    auto* add = platform::control<QPushButton>(*buttons, ok);
    // textChanged comes only with a change, so the state for the empty box has to be set by hand.
    add->setEnabled(false);
    connect(box, &QLineEdit::textChanged, add,
            [add](const QString& text) { add->setEnabled(!text.isEmpty()); });
    auto* column = new QVBoxLayout(this);
    column->addWidget(new QLabel(u"追加するユーザーの管理者キーを入力してください"_qs));
    column->addLayout(line);
    column->addLayout(hint);
    column->addWidget(buttons);
    box->setFocus();
}

std::string CfileOperationAddAdminDlg::key() const
{
    return platform::fromQString(box->text());
}

// A key in the wrong format keeps the dialog open with the text in place, so add() receives only
// keys that passed this check. It does not look for duplicates; add() does.
void CfileOperationAddAdminDlg::accept()
{
    if (CadminInfoParser::IsValidAdminInfo(key()))
        return Dialog::accept();
    warn(this, u"管理者キーの書式が正しくありません。"_qs);
}
