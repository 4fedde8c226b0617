/*
 * Compares the version of the installed program with that in the update folder named by its
 * settings. lookForUpdate() reads both through versionOf() and leaves the comparison to
 * isNewerVersion(), which looks at the numbers only. An absent entry counts as an empty string.
 */
#include "outside/tessaly/update_check.h"

#include "platform/settings/ini_file.h"
#include "platform/system/network_paths.h"

#include <algorithm>
#include <cstdlib>
#include <vector>

using platform::IniFile;
using platform::Path;

namespace {

std::string versionOf(const Path& programFolder)
{
    return IniFile(programFolder / "VersionInfo.ini").text("Editor", "Version").value_or("");
}

std::vector<unsigned long> numbersIn(const std::string& version)
{
    constexpr const char* digits = "0123456789";
    std::vector<unsigned long> numbers;
    // Each run of digits is one number, whatever stands between: "5.10b2" gives 5, 10, 2.
    for (std::size_t at = 0; (at = version.find_first_of(digits, at)) != std::string::npos;
         at = version.find_first_not_of(digits, at))
        numbers.push_back(std::strtoul(version.c_str() + at, nullptr, 10));
    return numbers;
}

} // namespace

bool isNewerVersion(const std::string& offered, const std::string& installed)
{
    // Compared number by number, so 5.10 is newer than 5.9; after an equal beginning the longer
    // one wins, 5.9.0 over 5.9.
    return numbersIn(offered) > numbersIn(installed);
}

UpdateCheck lookForUpdate(const Path& programFolder)
{
    using Result = UpdateCheck::Result;
    UpdateCheck check{.installed = versionOf(programFolder)};
    const std::string stored =
        IniFile(programFolder / "DefaultSettings.ini").text("Product", "UpdateFolder").value_or("");
    if (stored.empty())
        return check;
    check.folder = platform::fromStored(stored);
    const Path found = platform::localPath(check.folder); // none: the share does not answer
    if (!found.empty())
        check.offered = versionOf(found / "bin");
    // Empty both when the share does not answer and when no version is found there.
    check.result = check.offered.empty()                            ? Result::FolderUnreadable
                   : isNewerVersion(check.offered, check.installed) ? Result::Newer
                                                                    : Result::Current;
    return check;
}
