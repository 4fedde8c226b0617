/*
 * Runs publish, copy, move and remove on real files, with a temporary folder standing in for the
 * network share. Each operation has to keep three things in step: the master in the share, the
 * local copy, and the entry in CsharedFileMgr that links them. The `after` callback of a
 * FileOperation runs while the operation is under way, and the tests use it to write names, to
 * write into the source or to fail. The later tests check that a failure, a busy colleague or a
 * lost share leaves files and entries untouched.
 */
#include "client/tool/sharing/file_operations.h"

#include "tests/outside/tarnell/sharing_fixture.h"

using platform::Path;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

namespace {

// This program's user, and Ben, who reaches the share by another name.
class FileOperationsTest : public Sharing
{
protected:
    // The base class has to build the share first, since the folder for the targets is created
    // inside it. `mine` starts as an unshared file with one word, by which its content can be
    // followed through the operations.
    void SetUp() override
    {
        Sharing::SetUp();
        ASSERT_TRUE(own.Initialize(host, root / "own/user", root / "own/env"));
        std::filesystem::create_directories(root / "own/mine");
        std::filesystem::create_directory(root / "share/new");
        ASSERT_TRUE(WordFile(fileOf(mine)).create());
        ASSERT_TRUE(WordFile(fileOf(mine)).add("mine"));
    }
    // The manager is a singleton and outlives the test, so it must be ended here; otherwise the
    // next test would start with the entries of this one.
    void TearDown() override
    {
        own.Terminate();
        Sharing::TearDown();
    }
    // Makes this user a participant in the shared glossary: fetch a copy, then register it.
    // Without AddInfo the manager would not know that the copy belongs to the master.
    Path joinOwn()
    {
        Path copy;
        EXPECT_EQ(own.Download(Type, shared, copy), 0);
        EXPECT_TRUE(own.AddInfo({Type, shared, copy, "glossary"}));
        return copy;
    }

    CsharedFileMgr& own = CsharedFileMgr::GetInstance();
    SharedFileHost host;
    // These paths have no extension; fileOf leads from such a path to the file on disk. `target`
    // is the folder share/new created in SetUp, seen by its network name.
    const Path mine = root / "own/mine/terms", shared = "//server/group/glossary",
               target = "//server/group/new";
    FilePlaces places;
    MoveRemainder remainder;
};

TEST_F(FileOperationsTest, APublishedFileIsTheCopyOfItsMaster)
{
    ASSERT_EQ(FileOperations::publish({.type = Type, .file = mine}, target, "Terms", true, places), 0);
    // The destination takes its name from the file, "terms", while the title "Terms" is kept only
    // in the entry.
    EXPECT_EQ(places.destination, target / "terms");
    // The user's own file becomes the local copy; no second one is made.
    const auto info = own.GetInfoFromDownloadPath(Type, mine);
    ASSERT_TRUE(info);
    EXPECT_EQ(info->networkPath, target / "terms");
    EXPECT_EQ(info->title, "Terms");
    EXPECT_FALSE(own.CheckModifiedAll());
    EXPECT_EQ(own.CheckWritePermission(Type, places.destination),
              SharedFileCode::Success); // as administrator

    // Ben reads the master through his own name for the share, which shows that others really can
    // reach it.
    const Path bens = join(ben, "new/terms");
    EXPECT_THAT(wordsOf(fileOf(bens)), UnorderedElementsAre("mine"));
}

TEST_F(FileOperationsTest, WhatIsWrittenDuringThePublicationIsSentLater)
{
    // The callback writes to the source after its content has been taken for the master. The new
    // word must not be lost: it is missing from the master at first and arrives there with the
    // next DownloadAll.
    const FileOperation work{
        .type = Type, .file = mine, .after = [&] { return WordFile(fileOf(mine)).add("late") ? 0 : 1; }};
    ASSERT_EQ(FileOperations::publish(work, target, "Terms", false, places), 0);
    EXPECT_THAT(wordsOf(root / "share/new/terms.udc"), UnorderedElementsAre("mine"));
    EXPECT_TRUE(own.DownloadAll());
    EXPECT_THAT(wordsOf(root / "share/new/terms.udc"), UnorderedElementsAre("mine", "late"));
}

TEST_F(FileOperationsTest, AFileMovedIntoAShareIsSharedWithItsNewNameInBothCopies)
{
    // The callback can use places.download, so the places are filled in before it is called. It
    // returns 0 for success and has to change both copies; if only one got the name, they would
    // differ and CheckModifiedAll below would report a change.
    const auto rename = [&] {
        return WordFile(fileOf(root / "share/new/terms")).add("name") &&
                       WordFile(fileOf(places.download)).add("name")
                   ? 0
                   : 1;
    };
    const FileOperation work{.type = Type, .file = mine, .after = rename};
    ASSERT_EQ(FileOperations::move(work, target, "New name", places, remainder), 0);
    EXPECT_THAT(remainder.files, IsEmpty());
    EXPECT_FALSE(std::filesystem::exists(fileOf(mine)));
    EXPECT_EQ(own.GetInfoFromNetPath(Type, places.destination)->downloadPath, places.download);
    EXPECT_EQ(own.GetInfoFromNetPath(Type, places.destination)->title, "New name");
    EXPECT_THAT(wordsOf(fileOf(places.download)), UnorderedElementsAre("mine", "name"));
    EXPECT_FALSE(own.CheckModifiedAll());
}

TEST_F(FileOperationsTest, AMoveTakesTheEntriesOfAllAlong)
{
    const Path copy = joinOwn(), bens = join(ben);
    ASSERT_EQ(own.CreateIniFile(Type, shared), 0);
    // This word exists only in the local copy. The move has to merge it into the new master,
    // because the old copy is deleted afterwards.
    ASSERT_TRUE(WordFile(fileOf(copy)).add("not sent yet"));
    ASSERT_EQ(FileOperations::move({.type = Type, .file = shared}, target, "glossary", places, remainder), 0);
    EXPECT_THAT(wordsOf(root / "share/new/glossary.udc"), UnorderedElementsAre("first", "not sent yet"));
    EXPECT_TRUE(own.IsExistIniFile(Type, places.destination));
    EXPECT_FALSE(std::filesystem::exists(master));
    EXPECT_FALSE(std::filesystem::exists(fileOf(copy)));
    // The entry for the old place is replaced, not joined by a second one.
    EXPECT_EQ(own.GetAllInfo().size(), 1u);

    // Ben hears that his master has gone, and keeps his copy.
    EXPECT_EQ(ben.manager.DownSyncWithNetPath(Type, "//backup-name/g/glossary"), SharedFileCode::Missing);
    EXPECT_THAT(wordsOf(fileOf(bens)), UnorderedElementsAre("first"));
}

TEST_F(FileOperationsTest, NothingHappensWhileAColleagueWrites)
{
    const Path copy = joinOwn();
    // Held in an optional so that the colleague can let go of the master in the middle of the
    // test.
    auto colleague = std::make_optional<BusyColleague>(master);
    std::vector<Path> left;
    EXPECT_EQ(FileOperations::remove({.type = Type, .file = shared}, left), SharedFileCode::InUse);
    EXPECT_EQ(FileOperations::move({.type = Type, .file = shared}, target, "glossary", places, remainder),
              SharedFileCode::InUse);
    colleague.reset();
    EXPECT_TRUE(std::filesystem::exists(master));
    EXPECT_TRUE(std::filesystem::exists(fileOf(copy)));

    // The same call now succeeds, which it could not do if one of the refused attempts had left
    // its own lock behind.
    EXPECT_EQ(FileOperations::remove({.type = Type, .file = shared}, left), 0); // no lock stays
    EXPECT_FALSE(std::filesystem::exists(master));
    EXPECT_FALSE(std::filesystem::exists(fileOf(copy)));
    EXPECT_THAT(own.GetAllInfo(), IsEmpty());
}

TEST_F(FileOperationsTest, AFailureLeavesEverythingAsItWas)
{
    // A code from the callback ends the operation and is returned unchanged, so the caller learns
    // the real reason.
    const auto fail = [] { return int(SharedFileCode::NameNotWritten); };
    const FileOperation work{.type = Type, .file = mine, .after = fail};
    EXPECT_EQ(FileOperations::copy(work, target, places), SharedFileCode::NameNotWritten);
    EXPECT_EQ(FileOperations::move(work, target, "", places, remainder), SharedFileCode::NameNotWritten);
    EXPECT_EQ(FileOperations::publish(work, target, "", true, places), SharedFileCode::NameNotWritten);
    // Written by another program of the same user while it moves.
    const FileOperation disturbed{
        .type = Type, .file = mine, .after = [&] { return WordFile(fileOf(mine)).add("late") ? 0 : 1; }};
    // The source has changed since it was copied. Deleting it now would lose "late", so the move
    // gives up with InUse and keeps the source.
    EXPECT_EQ(FileOperations::move(disturbed, target, "", places, remainder), SharedFileCode::InUse);

    // "late" is there because the disturbing program wrote it, not the move.
    EXPECT_THAT(wordsOf(fileOf(mine)), UnorderedElementsAre("mine", "late"));
    EXPECT_THAT(own.GetAllInfo(), IsEmpty());
    // Copies already made in the target have to be taken back; only lock files may remain.
    for (const auto& entry : std::filesystem::directory_iterator(root / "share/new"))
        EXPECT_TRUE(entry.path().filename().string().ends_with(".lock")) << entry;
}

TEST_F(FileOperationsTest, AShareThatIsGoneTakesNoCopyWithIt)
{
    const Path copy = joinOwn();
    std::filesystem::rename(root / "share", root / "unplugged");
    // The folder still exists but is empty, so the master merely seems to be deleted. The
    // operation has to report an unreachable host here; treating the file as gone would remove the
    // user's last copy along with its entry.
    std::filesystem::create_directory(root / "share"); // the empty mount point
    std::vector<Path> left;
    EXPECT_EQ(FileOperations::remove({.type = Type, .file = shared}, left),
              SharedFileCode::ofSystem(EHOSTUNREACH));
    EXPECT_THAT(wordsOf(fileOf(copy)), UnorderedElementsAre("first"));
    EXPECT_EQ(own.GetAllInfo().size(), 1u);
}

} // namespace
