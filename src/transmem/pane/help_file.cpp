/*
 * Finds a help file and shows it. The path stored in the profile comes first, then the configured
 * name in the install folder, and if the path so found does not exist, the user is asked for a
 * file. A chosen path is stored, so the next call starts from it.
 */
#include "transmem/pane/help_file.h"

#include "platform/system/system.h"
#include "platform/window/standard_dialogs.h"
#include "platform/window/stored_text.h"
#include "transmem/application/trans_mem_app.h"
#include "transmem/models/tm_setting.h"

using platform::Path;

namespace {

constexpr std::string_view Section = "Settings", Key = "HelpFile";

// Empty: there is none, and the user names none.
Path helpFile(QWidget* owner)
{
    const CTransMemApp& application = CTransMemApp::GetInstance();
    Path file = platform::fromStored(application.GetProfileStringEx(Section, Key, ""));
    // Only an empty stored path falls back to the install folder. A stored path whose file is gone
    // leads to the question below.
    if (file.empty())
        file = mavo::TmSetting::GetInstance().GetInstallFolder() / application.settings.helpFile;
    if (mavo::PathExists(file))
        return file;
    const platform::BoxRequest question{
        .text = u"翻訳メモリのヘルプファイルがみつかりません\nヘルプファイルを自分で指定しますか？"_qs,
        .icon = platform::BoxIcon::Warning,
        .buttons = {platform::BoxButton::Yes, platform::BoxButton::No}};
    if (platform::showBox(owner, question) != platform::BoxButton::Yes)
        return {};
    const auto chosen = platform::askFile(owner, {.filters = u"Compiled Help Files (*.chm)|*.chm||"_qs,
                                                  .defaultExtension = u"chm"_qs,
                                                  .start = "orlm300.chm"});
    // A cancelled dialog stores nothing and gives an empty path.
    if (chosen)
        application.WriteProfileStringEx(Section, Key, platform::toStored(*chosen));
    return chosen.value_or(Path());
}

} // namespace

void ShowPaneHelp(QWidget* owner, platform::HelpView view)
{
    // The attempts run from left to right and end at the first success. An empty path ends here
    // without a further box, since the user has just declined to name a file.
    const Path file = helpFile(owner);
    // A file of another kind, named by the user, belongs to another program.
    if (file.empty() || platform::HelpWindow::open(file, view) ||
        platform::openWithDesktop(file.string()) == platform::OpenResult::Opened)
        return;
    platform::showBox(owner, {.text = u"このヘルプファイルを開くプログラムがありません。\n\n"_qs +
                                      QString::fromStdString(file.string()),
                              .icon = platform::BoxIcon::Warning});
}
