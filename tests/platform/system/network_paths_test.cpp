/*
 * Checks how names such as //server/group/x are turned into local paths and back, and how shares
 * are read from a table of mounts. Shares are registered for the process through setNetworkShare,
 * so the first test withdraws its own at the end.
 */
#include "platform/system/network_paths.h"

#include "platform/files/file.h"

#include <gmock/gmock.h>

namespace {

using platform::Path;

TEST(NetworkPaths, NamesLeadToTheirFoldersAndBack)
{
    const platform::TemporaryFolder folder;
    const Path root = folder.path();
    std::filesystem::create_directories(root / "share/辞書");
    ASSERT_TRUE(platform::setNetworkShare("//server/group", root / "share"));
    // Lies inside the other share's name but leads elsewhere, so the longer name has to win. Its
    // folder need not exist.
    ASSERT_TRUE(platform::setNetworkShare("//server/group/old", root / "archive"));

    // An empty path means that no share leads there. Whole parts are compared, without regard to
    // case, so "groups" is not "group"; an ordinary path comes back unchanged.
    const std::pair<Path, Path> cases[] = {
        {"//server/group/辞書/user", root / "share/辞書/user"},
        {"//SERVER/Group/辞書/user", root / "share/辞書/user"},
        {"//server/group", root / "share"},
        {"//server/group/old/x", root / "archive/x"},
        {"//server/group/../../etc/passwd", ""}, // out of the share
        {"//server/groups/x", ""},
        {"//other/group/x", ""},
        {"/plain/file", "/plain/file"},
    };
    for (const auto& [name, local] : cases)
        EXPECT_EQ(platform::localPath(name), local) << name;
    EXPECT_EQ(platform::networkPath(root / "share/辞書/user"), "//server/group/辞書/user");
    EXPECT_EQ(platform::networkPath(root / "sharex"), "");

    std::filesystem::create_directory_symlink(root / "share", root / "link");
    // The link is resolved before the folders are compared, although "a" does not exist.
    EXPECT_EQ(platform::networkPath(root / "link/a"), "//server/group/a");

    // An empty folder withdraws the share.
    ASSERT_TRUE(platform::setNetworkShare("//server/group", {}));
    EXPECT_EQ(platform::localPath("//server/group/x"), "");
    ASSERT_TRUE(platform::setNetworkShare("//server/group/old", {}));
}

TEST(NetworkPaths, MountedDrivesHaveTheirNames)
{
    const platform::TemporaryFolder folder;
    const Path mounts = folder.path() / "mounts";
    // Only the cifs and nfs4 lines are shares. \040 is a space in octal, and "filer:/srv/dic"
    // becomes "//filer/srv/dic".
    ASSERT_FALSE(platform::replaceFile(mounts, "/dev/sda1 / ext4 rw 0 0\n"
                                               "//nas/my\\040docs /mnt/docs cifs rw 0 0\n"
                                               "filer:/srv/dic /mnt/dic nfs4 rw 0 0\n"
                                               "tmpfs /run tmpfs rw 0 0\n"));
    const auto shares = platform::networkShares(mounts.c_str());
    ASSERT_EQ(shares.size(), 2u);
    EXPECT_EQ(shares[0].name, "//nas/my docs");
    EXPECT_EQ(shares[0].folder, "/mnt/docs");
    EXPECT_EQ(shares[1].name, "//filer/srv/dic");
    EXPECT_EQ(shares[1].folder, "/mnt/dic");
}

} // namespace
