/*
 * Carries the user's settings between the registry and a file in the home folder, with the
 * direction deciding which side is overwritten.
 */
#include "client/data/settings/net_mediation.h"

#include "platform/settings/settings_store.h"
#include "platform/system/system.h"

int CnetMediation::UpdateUserSetupData(Exchange direction, const platform::Path& home) const
{
    constexpr int failed = -1;
    if (home.empty())
        return 0;
    platform::SettingsStore& store = platform::SettingsStore::instance();
    const platform::Path file = home / "common/UsrOpt.reg";
    if (direction == Exchange::Export) {
        // The folder must exist before the export, which is not tried if making it fails.
        const bool written = platform::makeFolder(file.parent_path()) &&
                             store.exportTree(platform::SettingsTree::CurrentUser, registryKey, file);
        return written ? 0 : failed;
    }
    std::error_code error;
    // Only a file known to be missing counts as nothing to do. If the question itself fails, the
    // import decides the result.
    if (!std::filesystem::exists(file, error) && !error)
        return 0;
    return store.importTree(file) ? 0 : failed;
}
