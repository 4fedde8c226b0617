// Tessaly [/all] [/showmsgifnone] [/winpos rightbottom] [/forced]
//
// Shows a message when there is a newer version, each version once; with /forced always. With /showmsgifnone
// also when there is none.
#include "outside/tessaly/update_check.h"
#include "platform/settings/settings_store.h"
#include "platform/system/network_paths.h"
#include "platform/system/system.h"
#include "platform/window/application.h"
#include "platform/window/stored_text.h"

#include <QApplication>
#include <QMessageBox>
#include <QScreen>

#include <algorithm>

namespace {

// Looks for an update, decides whether the user is to hear of it, and shows one box. The decision
// falls before QApplication is made, so a quiet run ends without a window. A newer version is
// stored as told after the box closes and compared at the next start.
constexpr auto tree = platform::SettingsTree::CurrentUser;
constexpr const char *key = "Software\\Mavoretix\\Tessaly", *toldVersion = "ToldVersion";

QString textOf(const UpdateCheck& check)
{
    using Result = UpdateCheck::Result;
    const QString installed = platform::toQString(check.installed);
    const QString folder = QString::fromStdU16String(platform::shownPath(check.folder));
    switch (check.result) {
    case Result::NoFolder:
        return u"アップデートの配布元が設定されていないため、確認できません。\nシステム管理者に確認してくださ"
               u"い。\n\n"
               u"お使いのバージョン：%1"_qs.arg(installed);
    case Result::FolderUnreadable:
        return u"アップデートの配布元「%1」を読み込めないため、確認できません。"_qs.arg(folder);
    case Result::Current:
        return u"お使いのバージョンは最新です。\n\nお使いのバージョン：%1"_qs.arg(installed);
    case Result::Newer:
        // All three are put in by one arg() call, so a %2 in a folder name is not replaced.
        return u"新しいバージョンがあります。\n\n新しいバージョン：%1\nお使いのバージョン：%2\n配布元：%3"_qs
            .arg(platform::toQString(check.offered), installed, folder);
    }
    return {};
}

} // namespace

int main(int count, char** words)
{
    const auto has = [&](const char* word) {
        return std::any_of(words + 1, words + count,
                           [word](const char* given) { return std::string_view(given) == word; });
    };
    const UpdateCheck check = lookForUpdate(platform::programFolder());
    platform::SettingsStore& store = platform::SettingsStore::instance();
    const bool isNewer = check.result == UpdateCheck::Result::Newer;
    // With 5.2 told and 5.3 offered the box comes; with 5.2 offered again, only /forced brings it.
    // /showmsgifnone covers the failed checks too, not just an up-to-date program.
    const bool isToShow = isNewer ? has("/forced") || store.text(tree, key, toldVersion) != check.offered
                                  : has("/showmsgifnone");
    if (!isToShow)
        return EXIT_SUCCESS;

    QApplication application(count, words);
    const QString title = u"アップデートの確認"_qs;
    platform::setUpApplication(application, title);
    QMessageBox box(QMessageBox::Information, title, textOf(check), QMessageBox::Ok);
    if (has("rightbottom")) {
        const QRect screen = box.screen()->availableGeometry();
        // Sizes the box before it is shown, since its place is reckoned from the size: on a screen
        // ending at x 1919, a box 400 wide has its right edge at 399 and goes to 1520.
        box.adjustSize();
        box.move(screen.bottomRight() - box.rect().bottomRight());
    }
    box.exec();
    if (isNewer)
        (void)store.setText(tree, key, toldVersion, check.offered); // else it is told again
    return EXIT_SUCCESS;
}
