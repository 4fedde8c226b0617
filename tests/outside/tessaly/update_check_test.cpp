/*
 * Checks how versions are compared and where an update is looked for. The second test builds up
 * two installations in a temporary folder, writing one file before each call of lookForUpdate, so
 * each new result is due to that file alone.
 */
#include "outside/tessaly/update_check.h"

#include "platform/files/file.h"

#include <gmock/gmock.h>

using platform::Path;
using Result = UpdateCheck::Result;

namespace {

TEST(UpdateCheck, ComparesVersionsByTheirNumbers)
{
    // As text "11.10" would come before "11.9"; as numbers 10 is more than 9. A further number, as
    // in "11.00.1", also makes a version newer.
    EXPECT_TRUE(isNewerVersion("Version 11.10", "Version 11.9"));
    EXPECT_TRUE(isNewerVersion("Version 11.00.1", "Version 11.00"));
    EXPECT_FALSE(isNewerVersion("Version 11.00", "Version 11.00"));
    EXPECT_FALSE(isNewerVersion("V9", "Version 11.00"));
}

TEST(UpdateCheck, LooksIntoTheFolderThatTheInstallationNames)
{
    const platform::TemporaryFolder folder;
    const Path own = folder.path() / "own/bin", offered = folder.path() / "new";
    const auto write = [](const Path& file, const std::string& text) {
        std::filesystem::create_directories(file.parent_path());
        ASSERT_FALSE(platform::replaceFile(file, text));
    };
    write(own / "VersionInfo.ini", "[Editor]\r\nVersion=Version 11.00\r\n");
    EXPECT_EQ(lookForUpdate(own).result, Result::NoFolder);
    // Names a folder that doesn't exist yet, hence FolderUnreadable. The setting leads to the
    // folder above bin, whereas lookForUpdate itself is given the bin folder.
    write(own / "DefaultSettings.ini", "[Product]\r\nUpdateFolder=" + offered.string() + "\r\n");
    EXPECT_EQ(lookForUpdate(own).result, Result::FolderUnreadable);
    write(offered / "bin/VersionInfo.ini", "[Editor]\r\nVersion=Version 11.00\r\n");
    EXPECT_EQ(lookForUpdate(own).result, Result::Current);
    write(offered / "bin/VersionInfo.ini", "[Editor]\r\nVersion=Version 11.10\r\n");
    const UpdateCheck check = lookForUpdate(own);
    EXPECT_EQ(check.result, Result::Newer);
    EXPECT_EQ(check.offered, "Version 11.10");
}

} // namespace
