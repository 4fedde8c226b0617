// Shares that are full, forbidden or dead. The troubles are real ones: a process in namespaces of its own may
// mount what it likes, and has no rights over the files of others, also when root runs the tests.
#include "sharing_fixture.h"

#include <fcntl.h>
#include <sched.h>
#include <sys/mount.h>
#include <sys/stat.h>

#include <chrono>
#include <thread>

namespace {

using testing::HasSubstr;
using testing::UnorderedElementsAre;

// Adds to the fixture a way to run part of a test in a forked process with user and mount
// namespaces of its own. Mounts vanish with that process, and so do its changes to memory, whereas
// what it does to ordinary files remains. All checks therefore belong inside the work.
class FailingShare : public Sharing
{
protected:
    enum class Owner { Nobody, Known }; // of files, as the process sees it

    // Known maps the test's own user and group to 0. Nobody leaves the maps empty: the process
    // still owns its files, but has no privilege that would carry it past their permission bits.
    static bool enterNamespaces(Owner owner)
    {
        // Has to be read before unshare, after which the old ids are no longer visible. User 1000
        // gives "0 1000 1": id 0 inside is 1000 outside, for a range of one.
        const std::string user = "0 " + std::to_string(geteuid()) + " 1",
                          group = "0 " + std::to_string(getegid()) + " 1";
        if (unshare(CLONE_NEWUSER | CLONE_NEWNS) != 0)
            return false;
        const auto write = [](const char* file, const std::string& text) {
            return bool(std::ofstream(file) << text << std::flush);
        };
        // The order matters: without privileges outside, the kernel accepts a gid_map only after
        // setgroups has been denied.
        return owner == Owner::Nobody ||
               (write("/proc/self/setgroups", "deny") && write("/proc/self/uid_map", user) &&
                write("/proc/self/gid_map", group));
    }

    static void inNamespaces(Owner owner, const std::function<void()>& work)
    {
        // Has to differ from 0 and 1, with which the child reports HasFailure().
        constexpr int Impossible = 77;
        const pid_t process = fork();
        if (process == 0) {
            if (!enterNamespaces(owner))
                _exit(Impossible);
            work();
            // _exit doesn't flush stdio, so the messages of failed checks would be lost.
            std::fflush(stdout);
            // A failed ASSERT only leaves the work, but it still counts here and reaches the
            // parent as status 1.
            _exit(HasFailure());
        }
        int status = 0;
        waitpid(process, &status, 0);
        // The skip returns from this helper only, so a test should do nothing after calling it.
        if (WIFEXITED(status) && WEXITSTATUS(status) == Impossible)
            GTEST_SKIP() << "this system gives nobody namespaces of his own";
        EXPECT_EQ(status, 0);
    }
};

TEST_F(FailingShare, InAForbiddenFolderTheCopyGoesOnWorking)
{
    const auto copy = join(anna);
    inNamespaces(Owner::Nobody, [&] {
        // Takes all rights from the owner too. Under Owner::Nobody this binds even when root runs
        // the tests.
        ASSERT_EQ(chmod((root / "share").c_str(), 0), 0);
        EXPECT_FALSE(anna.manager.DownloadAll());
        EXPECT_THAT(lastMessage(), HasSubstr("アクセス権がありません"));
        EXPECT_TRUE(WordFile(fileOf(copy)).add("second"));
        // A folder that can't be read is no proof that the file is gone, so the entry has to stay
        // in the list.
        EXPECT_TRUE(anna.manager.VerifyInfoDB().empty());

        ASSERT_EQ(chmod((root / "share").c_str(), 0700), 0);
        EXPECT_TRUE(anna.manager.DownloadAll());
        EXPECT_THAT(wordsOf(master), UnorderedElementsAre("first", "second"));
    });
}

TEST_F(FailingShare, WhatAFullDiskRefusesIsSentWhenThereIsRoom)
{
    inNamespaces(Owner::Known, [&] {
        // The new mount hides the folder that SetUp filled. The master is therefore created again,
        // without "first", and "second" is the only word at the end.
        ASSERT_EQ(mount("none", (root / "share").c_str(), "tmpfs", 0, "size=256k"), 0);
        ASSERT_TRUE(WordFile(master).create());
        const auto copy = join(anna);
        std::ofstream filler(root / "share/filler");
        // Writes pieces of 4096 bytes until one fails for lack of room.
        while (filler << std::string(4096, 'x') << std::flush) {
        }

        auto element = anna.manager.CreateElmObjFromDownloadPath(Type, copy);
        ASSERT_EQ(element->SharedExclusiveForNetFile(), 0);
        ASSERT_TRUE(WordFile(fileOf(copy)).add("second"));
        const int code = element->UpSync();
        EXPECT_EQ(code, SharedFileCode::ofSystem(ENOSPC));
        // The rescue can't send the change either. It reports the reason, and the word waits in
        // the copy for the next DownloadAll.
        EXPECT_NE(element->RescueUpSync(code), 0);
        EXPECT_THAT(lastMessage(), HasSubstr("空き容量が足りません"));
        EXPECT_TRUE(WordFile(master).isSound());
        element.reset();

        std::filesystem::remove(root / "share/filler");
        // The space comes back only now: a removed file keeps its blocks while it is open.
        filler.close();
        EXPECT_TRUE(anna.manager.DownloadAll());
        EXPECT_THAT(wordsOf(master), UnorderedElementsAre("second"));
    });
}

TEST_F(FailingShare, ADeadServerKeepsNobodyWaiting)
{
    std::filesystem::create_directory(root / "dead");
    ASSERT_TRUE(platform::setNetworkShare("//dead/group", root / "dead"));
    ASSERT_TRUE(WordFile(fileOf(root / "copy")).create());
    ASSERT_TRUE(WordFile(fileOf(root / "dead/glossary")).create());
    const platform::Path network = "//dead/group/glossary";
    ASSERT_TRUE(anna.manager.AddInfo({Type, network, root / "copy", "Dead"}));
    inNamespaces(Owner::Known, [&] {
        auto element = anna.manager.CreateElmObjFromNetPath(Type, network);
        // Access is gained while the folder still answers; the mount below then covers it in the
        // middle of the registration.
        ASSERT_EQ(element->SharedExclusiveForNetFile(), 0);
        ASSERT_TRUE(WordFile(fileOf(root / "copy")).add("second"));
        // Nobody reads requests from this descriptor, so a call that reaches the mounted folder
        // waits without end. The manager has to answer UnknownShare instead of waiting with it.
        const int server = open("/dev/fuse", O_RDWR | O_CLOEXEC);
        const std::string options = "fd=" + std::to_string(server) + ",rootmode=40000,user_id=0,group_id=0";
        // Leaves the work without a failure, so the test passes where FUSE can't be mounted.
        if (server < 0 || mount("none", (root / "dead").c_str(), "fuse", 0, options.c_str()) != 0)
            return;                                                   // no such drives here
        std::this_thread::sleep_for(std::chrono::milliseconds(1100)); // it has just answered
        const int code = element->UpSync();
        EXPECT_EQ(code, SharedFileCode::UnknownShare);
        EXPECT_EQ(element->RescueUpSync(code), SharedFileCode::UnknownShare);
        EXPECT_EQ(anna.manager.CheckWritePermission(Type, network), SharedFileCode::UnknownShare);
        EXPECT_FALSE(anna.manager.DownloadAll());
        EXPECT_THAT(lastMessage(), HasSubstr("応答していません"));
        EXPECT_TRUE(anna.manager.VerifyInfoDB().empty());
        // Closing the last descriptor ends the FUSE connection, and requests that are still
        // waiting fail instead of hanging.
        close(server);
    });
}

} // namespace
