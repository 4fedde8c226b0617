#include "client/app/about_dialog.h"

#include "common/edition.h"
#include "platform/settings/ini_file.h"
#include "platform/text/cp932.h"

#include <QDialogButtonBox>
#include <QLabel>
#include <QVBoxLayout>

CqvDeskAboutDlg::CqvDeskAboutDlg(QWidget* owner, const Edition& edition, const platform::Path& programFolder)
    : Dialog(owner, 720, QString::fromStdU16String(edition.title) + u"のバージョン情報"_qs)
{
    const platform::IniFile file(programFolder / "VersionInfo.ini");
    auto* column = new QVBoxLayout(this);
    constexpr std::pair<int, const char*> lines[] = {{6339, "Title"}, {6411, "Version"}, {6338, "Copyright"}};
    for (const auto& [id, key] : lines) {
        const std::string text = file.text("Editor", key).value_or(std::string());
        column->addWidget(
            platform::numbered(id, new QLabel(QString::fromStdU16String(platform::fromCp932(text)), this)));
    }
    column->addWidget(addButtons({{ok, u"OK"_qs}}));
}
