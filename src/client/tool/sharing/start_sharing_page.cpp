/*
 * Offers a folder and an administrator choice for sharing, then publishes the dialog's file there.
 * InitPage fills the controls from the stored settings and SaveSettings writes them back under the
 * same keys. Publish turns the folder text into a path, has problemOf judge it and then hands the
 * work to FileOperations::publish. The outcome goes back through dialog.result(), which is emptied
 * first, so a refused or failed attempt leaves no earlier success behind.
 */
#include "client/data/settings/app_param.h"
#include "client/tool/sharing/sharing_pages.h"
#include "platform/system/network_paths.h"
#include "platform/window/standard_dialogs.h"

#include <QCheckBox>
#include <QGroupBox>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>
#include <QVBoxLayout>

using platform::numbered;
using platform::Path;

namespace {

constexpr char Section[] = "fileOperationStartSharedPage", FolderKey[] = "DstDirPath",
               AdministratorKey[] = "AdminLockCheck";

// Compares part by part, not as text: C:\ab is not inside C:\a, though the text begins alike. A
// folder counts as inside itself.
bool isInside(const Path& folder, const Path& parent)
{
    std::error_code error;
    // With an error code given, a failure yields an empty path instead of an exception. If either
    // path is empty, the answer is false.
    const Path inner = std::filesystem::weakly_canonical(folder, error),
               outer = std::filesystem::weakly_canonical(parent, error);
    auto part = inner.begin();
    for (const Path& wanted : outer) {
        if (wanted.empty()) // behind a closing slash
            break;
        if (part == inner.end() || !platform::equalNames(part->native(), wanted.native()))
            return false;
        ++part;
    }
    // An empty parent passes the loop without a mismatch and would otherwise hold every folder.
    return !outer.empty();
}

} // namespace

CfileOperationStartSharedPage::CfileOperationStartSharedPage(CfileOperationBaseDlg& dialog)
    : CfileOperationPage(dialog)
{
    auto* group = numbered(TargetGroup, new QGroupBox(u"公開先"_qs));
    auto* label = numbered(FolderLabel, new QLabel(u"フォルダ(&J)："_qs));
    folderBox = numbered(FolderBox, new QLineEdit);
    label->setBuddy(folderBox);
    // textChanged also fires for setText, so a folder filled in by InitPage or by the browse
    // button updates the execute state just like a typed one.
    connect(folderBox, &QLineEdit::textChanged, this, [this] { UpdateExecute(); });
    auto* button = numbered(BrowseButton, new QPushButton(u"フォルダ選択(&O)..."_qs));
    // Otherwise Enter in the folder box could press this button.
    button->setAutoDefault(false);
    connect(button, &QPushButton::clicked, this, [this] {
        if (const auto folder = BrowseFolder(folderFromText(folderBox->text()),
                                             u"公開先のフォルダを選択して下さい"_qs, Root::Network))
            folderBox->setText(folderText(*folder));
    });
    becomesAdministrator = numbered(AdministratorCheck, new QCheckBox(u"管理者になる(&L)"_qs));

    auto* line = new QHBoxLayout;
    line->addWidget(label);
    line->addWidget(folderBox, 1);
    line->addWidget(button);
    auto* rows = new QVBoxLayout(group);
    rows->addLayout(line);
    rows->addWidget(becomesAdministrator);
    auto* column = new QVBoxLayout(this);
    column->setContentsMargins({});
    column->addWidget(new QLabel(u"共有を開始します"_qs));
    column->addWidget(group);
    column->addStretch();
}

void CfileOperationStartSharedPage::InitPage()
{
    const CdataAppParam& settings = dialog.settings();
    folderBox->setText(folderText(platform::fromStored(settings.GetDialogProfileString(Section, FolderKey))));
    becomesAdministrator->setChecked(settings.GetDialogProfileInt(Section, AdministratorKey, 1) != 0);
}

void CfileOperationStartSharedPage::SaveSettings()
{
    CdataAppParam& settings = dialog.settings();
    // The reverse of InitPage, which goes through fromStored and folderText: change both together.
    settings.WriteDialogProfileString(Section, FolderKey,
                                      platform::toStored(folderFromText(folderBox->text())));
    settings.WriteDialogProfileInt(Section, AdministratorKey, becomesAdministrator->isChecked());
}

// Asks only for some text. Whether the folder will do is found out in Publish, not at each key
// press.
bool CfileOperationStartSharedPage::CanExecute() const
{
    return !folderBox->text().isEmpty();
}

bool CfileOperationStartSharedPage::isUsersOwn(const Path& folder) const
{
    const CdataAppParam& settings = dialog.settings();
    const Path local = platform::localPath(folder);
    return platform::isOnThisComputer(folder) &&
           (isInside(local, settings.GetUserSubPath(0)) || isInside(local, settings.GetUserSubPath(1)) ||
            isInside(local, settings.GetUserTmPath()));
}

QString CfileOperationStartSharedPage::problemOf(const Path& folder) const
{
    std::error_code error;
    if (!platform::isNetworkPath(folder))
        return u"共有を開始する場合は、転送先にネットワーク上のフォルダを指定してください。"_qs;
    // Reports an unreachable folder as missing instead of throwing.
    if (!std::filesystem::is_directory(platform::localPath(folder), error))
        return u"転送先のフォルダがみつかりません。"_qs;
    return isUsersOwn(folder) ? u"このフォルダにはファイルを公開できません。"_qs : QString();
}

bool CfileOperationStartSharedPage::Publish()
{
    dialog.result() = {};
    Path folder = folderFromText(folderBox->text());
    // A local folder that has a network name goes on under that name. Without one it stays as
    // typed, for problemOf to turn down.
    if (const Path name = platform::networkPath(folder); !name.empty())
        folder = name;
    if (const QString problem = problemOf(folder); !problem.isEmpty()) {
        platform::showBox(this, {.text = problem, .icon = platform::BoxIcon::Warning});
        return false;
    }
    const CfileOperationBaseDlg::Subject& subject = dialog.subject();
    const FileOperation work{subject.type, subject.file, this, GetPublishPreCallback(),
                             GetPublishPostCallback()};
    // Any code but 0 is a failure. newPlaces is read below, after success.
    if (const int code = FileOperations::publish(work, folder, subject.name,
                                                 becomesAdministrator->isChecked(), newPlaces)) {
        ShowError(SharedFileAction::Copy, code);
        return false;
    }
    // Values meet members by position, so moving a member of DfileOperationResult changes what
    // they mean here.
    dialog.result() = {DfileOperationResult::Code::SharingStarted,
                       true,
                       subject.file,
                       newPlaces.destination,
                       newPlaces.destination,
                       subject.name,
                       {},
                       true};
    ShowDone(SharedFileAction::Share);
    return true;
}
