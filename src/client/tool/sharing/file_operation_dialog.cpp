/*
 * Shows a tabbed dialog about the files of one subject, with one execute button and a line that
 * tells where the file lies. The pages do the work: run() initialises them, the button follows the
 * selected page's CanExecute(), and the dialog closes once that page's Execute() answers true.
 * Whichever way it closes, done() lets the pages store their settings first. Pages must be added
 * before run(), because the selected tab's index is also the index into pages.
 */
#include "client/tool/sharing/file_operation_dialog.h"

#include "client/data/settings/app_param.h"
#include "outside/tarnell/shared_file_names.h"
#include "platform/system/network_paths.h"
#include "platform/window/standard_dialogs.h"
#include "platform/window/stored_text.h"

#include <QDialogButtonBox>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>
#include <QTabWidget>
#include <QVBoxLayout>

using platform::BoxIcon;
using platform::numbered;
using platform::Path;

namespace {

constexpr int ExecuteButton = 6538, Tabs = 6327, LocationTitle = 6664, LocationBox = 6665;
const QString pageTitles[] = {u"ファイル操作"_qs, u"共有操作"_qs};

Path mainFile(const CfileOperationBaseDlg::Subject& subject)
{
    // The first extension of a type stands for the main file here, so the order of that list
    // matters.
    return SharedFileNames::withExtension(subject.file, SharedFileNames::extensions(subject.type).front());
}

QWidget* makeLocation(const Path& file)
{
    auto* row = new QWidget;
    auto* layout = new QHBoxLayout(row);
    layout->setContentsMargins({});
    layout->addWidget(numbered(LocationTitle, new QLabel(u"ファイルの場所："_qs)));
    auto* box = numbered(LocationBox, new QLineEdit(folderText(file)));
    box->setReadOnly(true);
    box->setMinimumWidth(box->fontMetrics().averageCharWidth() * 60);
    layout->addWidget(box, 1);
    return row;
}

} // namespace

// Page

CfileOperationPage::CfileOperationPage(CfileOperationBaseDlg& dialog) : QWidget(&dialog), dialog(dialog) {}

void CfileOperationPage::UpdateExecute()
{
    dialog.UpdateExecute();
}

void CfileOperationPage::ShowDone(SharedFileAction action)
{
    platform::showBox(this, {.text = QString::fromStdU16String(
                                 CsharedFileMgr::GetErrorMessage(SharedFileCode::Success, action))});
}

void CfileOperationPage::ShowError(SharedFileAction action, int code)
{
    platform::showBox(this, {.text = QString::fromStdU16String(CsharedFileMgr::GetErrorMessage(code, action)),
                             .icon = BoxIcon::Warning});
}

std::optional<Path> CfileOperationPage::BrowseFolder(const Path& start, const QString& title, Root root)
{
    platform::FileRequest request{.kind = platform::FileRequest::Kind::Folder, .title = title};
    request.start = platform::localPath(start);
    if (root == Root::Network) {
        request.places = platform::reachableShares();
        // A start folder without a local path would leave the user nowhere, so the first reachable
        // share is taken. With no share either, the start stays empty.
        if (request.start.empty() && !request.places.empty())
            request.start = request.places.front();
    }
    std::optional<Path> folder = platform::askFile(this, request);
    // A folder that has no network name is returned as it was chosen, and a cancelled choice stays
    // nullopt.
    if (folder && root == Root::Network)
        if (const Path name = platform::networkPath(*folder); !name.empty())
            folder = name;
    return folder;
}

// Dialog

CfileOperationBaseDlg::CfileOperationBaseDlg(QWidget* owner, CdataAppParam& settings, const QString& title,
                                             const Subject& subject)
    : Dialog(owner, 828,
             u"%1 - %2 ( %3 )"_qs.arg(title, platform::toQString(subject.name),
                                      QString::fromStdString(mainFile(subject).filename().string()))),
      file(subject), parameters(settings), tabs(numbered(Tabs, new QTabWidget(this))),
      location(makeLocation(mainFile(subject)))
{
    auto* column = new QVBoxLayout(this);
    column->addWidget(tabs);
    QDialogButtonBox* buttons = addButtons({{ExecuteButton, u"実行"_qs}, {cancel, u"閉じる"_qs}});
    column->addWidget(buttons);
    executeButton = platform::control<QPushButton>(*buttons, ExecuteButton);
    connect(executeButton, &QPushButton::clicked, this, &CfileOperationBaseDlg::execute);
    // The first addTab() already emits this signal, so executeButton must be set before a page is
    // added.
    connect(tabs, &QTabWidget::currentChanged, this, &CfileOperationBaseDlg::ShowSelectedPage);
}

CfileOperationBaseDlg::~CfileOperationBaseDlg() = default;

void CfileOperationBaseDlg::addPage(CfileOperationPage* page)
{
    auto* window = new QWidget;
    auto* column = new QVBoxLayout(window);
    column->addWidget(page, 1);
    // The count of pages so far picks the title: 0 gives the file tab, 1 the sharing tab. There
    // are two titles, hence at most two pages.
    const QString& title = pageTitles[pages.size()];
    // Must come before addTab(), which for the first tab runs ShowSelectedPage() and looks the
    // page up here.
    pages.push_back(page);
    tabs->addTab(window, title);
}

bool CfileOperationBaseDlg::run()
{
    for (CfileOperationPage* page : pages)
        page->InitPage();
    ShowSelectedPage();
    return Dialog::run();
}

CfileOperationPage* CfileOperationBaseDlg::currentPage() const
{
    return pages.at(std::size_t(tabs->currentIndex()));
}

void CfileOperationBaseDlg::ShowSelectedPage()
{
    // The one location row moves to the top of the selected tab, and the layout makes that tab its
    // parent. The cast relies on the QVBoxLayout that addPage() gives its windows. Changing the
    // parent hides a widget, hence the show() that follows.
    static_cast<QVBoxLayout*>(tabs->currentWidget()->layout())->insertWidget(0, location);
    location->show();
    UpdateExecute();
    executeButton->setFocus();
}

void CfileOperationBaseDlg::UpdateExecute()
{
    executeButton->setEnabled(currentPage()->CanExecute());
}

void CfileOperationBaseDlg::execute()
{
    if (currentPage()->Execute())
        accept();
}

void CfileOperationBaseDlg::done(int result)
{
    for (CfileOperationPage* page : pages)
        page->SaveSettings();
    Dialog::done(result);
}

void CfileOperationBaseDlg::CloseAdminFile()
{
    if (!adminFile)
        return;
    // A copy, since reset() destroys the object that knows the path. The object is let go before
    // its file is deleted.
    const Path list = adminFile->path();
    adminFile.reset();
    if (removeFile(list) != SharedFileCode::Success)
        platform::showBox(this,
                          {.text = u"管理者情報ファイルの削除に失敗しました。"_qs, .icon = BoxIcon::Warning});
}

// Folders

QString folderText(const Path& folder)
{
    return QString::fromStdU16String(platform::shownPath(folder));
}

Path folderFromText(const QString& text)
{
    const bool isNetwork = text.startsWith(u"\\\\"_qs);
    // "\\host\share\dic" becomes "//host/share/dic" here. In other text a backslash is left as it
    // is. Empty text gives an empty path, without normalPath().
    const Path folder = (isNetwork ? QString(text).replace(u'\\', u'/') : text).trimmed().toStdString();
    return folder.empty() ? folder : platform::normalPath(folder);
}
