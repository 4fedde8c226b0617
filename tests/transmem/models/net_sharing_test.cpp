/*
 * Checks how memories shared over the network are read, written and listed through the callbacks
 * of the host. A fixture plays the editor with lambdas that answer from static flags and log what
 * they were asked into calls. Tests switch a flag or replace a callback, run NetSharingUtil,
 * NetSharingAutoUpdate or a command, and compare the log with the expected order. An update has
 * two halves: its constructor prepares and closes the memory, and Finish uploads it.
 */
#include "models_fixture.h"
#include "outside/kelpra/message_ids.h"

using namespace mavo;

namespace {

// The editor's side: one memory, whose copy is "…/copy", is shared.
class NetSharing : public ModelsTest
{
protected:
    void SetUp() override
    {
        // The base must run first because copyBase is built from its folder. The flags and the log
        // are static and survive from test to test, so they are set afresh here.
        ModelsTest::SetUp();
        calls.clear();
        permissionResult = isWritable = isPrepared = isUploaded = 1;
        copyBase = folder.path() / "copy";
        // The host deals in paths without the extension, while the tests pass "copy.ty3". The
        // comparison succeeds only if the extension was taken off before the call. The network
        // path is written even when the answer is 0, so only the return value counts.
        host.GetNetPath = [](const char* local, std::string* network) {
            *network = "//server/tm/master";
            return int(local == copyBase.native());
        };
        host.GetDownloadPath = [](const char* network, std::string* local) {
            *local = copyBase.native();
            return int(std::string_view(network) == "//server/tm/master");
        };
        host.CheckWritePermission = [](const char*, int, int, int* writable) {
            *writable = isWritable;
            return permissionResult;
        };
        host.CheckExistSharedDB = [](const char*) { return 1; };
        host.PreRegDB = [](const char* path) {
            calls.push_back("prepare " + Path(path).filename().string());
            return isPrepared;
        };
        // Logs "open" instead of "upload" if the engine still holds the copy at this moment. An
        // expected "upload" therefore also proves that the memory was closed before the host took
        // it.
        host.PostRegDB = [] {
            calls.push_back(Sadrel::GetInstance().IsOpen(AddTmMemoryExtension(copyBase)) ? "open" : "upload");
            return isUploaded;
        };
        // Tests change host after this call and expect the change to count, so the object has to
        // stay in place until TearDown withdraws it.
        NetSharingUtil::SetHostCallbacks(&host);
    }

    TmHostCallbacks host;
    static inline std::vector<std::string> calls;
    static inline int permissionResult, isWritable, isPrepared, isUploaded;
    static inline Path copyBase;
};

TEST_F(NetSharing, TellsWhoMayWrite)
{
    // The answer depends on two values: what the callback returns and what it writes. 1 and 1 give
    // Administered, 1 and 0 Unadministered, and a returned 0 gives NotWritable whatever was
    // written. The local file is refused by GetNetPath and so is not shared.
    const Path copy = AddTmMemoryExtension(copyBase);
    EXPECT_EQ(NetSharingUtil::GetSharingPermission(copy), TmNetSharingPermission::Administered);
    EXPECT_EQ(NetSharingUtil::GetSharingPermission(file("local")), TmNetSharingPermission::NotShared);
    isWritable = 0;
    EXPECT_EQ(NetSharingUtil::GetSharingPermission(copy), TmNetSharingPermission::Unadministered);
    EXPECT_TRUE(NetSharingUtil::CanWriteMemory(copy, false));
    permissionResult = 0;
    EXPECT_EQ(NetSharingUtil::GetSharingPermission(copy), TmNetSharingPermission::NotWritable);
    // With sharing switched off the path is treated like a local one: it is writable although
    // permissionResult is still 0.
    host.netShareAvailable = 0;
    EXPECT_EQ(NetSharingUtil::GetSharingPermission(copy), TmNetSharingPermission::NotShared);
    EXPECT_TRUE(NetSharingUtil::IsWritable(copy, false));
}

TEST_F(NetSharing, SurroundsAWriteWithTheClosedMemory)
{
    const Path copy = makeMemory("copy");
    TmMemory memory(copy);
    // A search and another object for the path have it open, too.
    const auto searched = memory.GetEngineMemory();
    TmMemory(copy).Open();
    // The constructor closes the memory for everyone, not just for this object: the engine memory
    // fetched earlier now answers NotUsable.
    NetSharingAutoUpdate update(copy);
    EXPECT_FALSE(memory.IsOpen());
    EXPECT_EQ(searched->GetEntryCount(), mvtm::NotUsable);
    memory.AddEntryToEngine(entry(u"Yes", u"はい"), false);
    // The entry was written through a memory that had been closed. Should the write have opened it
    // again, Finish must close it before the upload, or the log would say "open".
    update.Finish();
    EXPECT_THAT(calls, testing::ElementsAre("prepare copy", "upload"));
}

TEST_F(NetSharing, LeavesLocalMemoriesToTheirUsers)
{
    const Path local = makeMemory("local");
    // Held across the update to show that a memory that is not shared stays open: it still counts
    // its 0 entries instead of answering NotUsable.
    const auto imported = TmMemory(local).GetEngineMemory();
    NetSharingAutoUpdate(local).Finish();
    EXPECT_EQ(imported->GetEntryCount(), 0);
}

TEST_F(NetSharing, SaysWhenTheSharedMemoryIsNotReached)
{
    const Path copy = makeMemory("copy");
    const std::u16string text = u"ネット共有されている翻訳メモリの更新に失敗しました。" + copy.u16string();
    // Preparation fails in the constructor, so nothing is uploaded and the log ends after "prepare
    // copy". With isUploaded at 0 the same message comes from Finish instead.
    isPrepared = 0;
    EXPECT_EQ(failureOf([&] { NetSharingAutoUpdate update(copy); }), text);
    EXPECT_THAT(calls, testing::ElementsAre("prepare copy"));
    isPrepared = 1;
    isUploaded = 0;
    EXPECT_EQ(failureOf([&] { NetSharingAutoUpdate(copy).Finish(); }), text);
    // The update is left by an exception and never finished. Its destructor must not throw or
    // replace the message, even though an upload would fail here.
    EXPECT_EQ(failureOf([&] {
                  const NetSharingAutoUpdate update(copy);
                  throw Exception(u"own failure");
              }),
              u"own failure");
}

TEST_F(NetSharing, NothingIsWrittenThatTheOthersWouldNeverSee)
{
    const Path copy = makeMemory("copy");
    permissionResult = 0; // no right, or the shared memory is out of reach
    // The right to write is checked before the host prepares anything, which is why the log stays
    // empty. With the aim Refresh the same missing right is no obstacle.
    EXPECT_NE(failureOf([&] { NetSharingAutoUpdate update(copy); }), u"");
    EXPECT_THAT(calls, testing::IsEmpty());
    NetSharingAutoUpdate(copy, NetSharingAutoUpdate::Aim::Refresh).Finish(); // the copy can be searched
}

TEST_F(NetSharing, ANewNameReachesTheOthers)
{
    const Path copy = makeMemory("copy");
    host.ModifySharedDBName = [](const char*, const char*) { return 1; };
    // The command makes the update itself: a rename passes through the same two steps as a new
    // entry. The name is then read through a fresh object.
    CommandInvoker::InvokeCommand(std::make_shared<SetTmMemoryNameCommand>(copy, u"新しい名前"));
    EXPECT_EQ(TmMemory(copy).GetName(), u"新しい名前");
    EXPECT_THAT(calls, testing::ElementsAre("prepare copy", "upload"));
}

TEST_F(NetSharing, ARefusalDiffersFromNoSharingAtAll)
{
    // Starts with a value so that a refusal can be seen to clear it. A refusal gives false and an
    // empty path, but sharing switched off gives true and an empty path. Callers have to look at
    // both.
    Path found = "old";
    EXPECT_TRUE(NetSharingUtil::TryGetNetPath(AddTmMemoryExtension(copyBase), found));
    EXPECT_EQ(found, "//server/tm/master.ty3");
    EXPECT_TRUE(NetSharingUtil::TryGetDownloadPath("//server/tm/master.ty3", found));
    EXPECT_EQ(found, AddTmMemoryExtension(copyBase));
    EXPECT_FALSE(NetSharingUtil::TryGetDownloadPath("//server/tm/other.ty3", found));
    EXPECT_EQ(found, "");
    EXPECT_FALSE(NetSharingUtil::TryGetNetPath(file("local"), found));
    host.netShareAvailable = 0;
    EXPECT_TRUE(NetSharingUtil::TryGetNetPath(file("local"), found));
    EXPECT_EQ(found, "");
}

TEST_F(NetSharing, NetworkPathsLeadToTheCopy)
{
    App::GetInstance().OpenTmMemories({makeMemory("copy")});
    App::GetInstance().GetOpenMemories()->At(0)->Open();
    // The network path is turned into the local copy through GetDownloadPath, and that copy is
    // closed. It stays in the list of open memories, where At(0) still finds it.
    CommandInvoker::InvokeCommand(std::make_shared<CloseTmMemoryCommand>("//server/tm/master.ty3"));
    EXPECT_FALSE(App::GetInstance().GetOpenMemories()->At(0)->IsOpen());
}

} // namespace

TEST_F(NetSharing, TakesAMemoryOfASharedFolderIn)
{
    // Only the name without its extension matches, so "mounted.ty3" is turned into a network path.
    // A path that already begins with "//server" comes back unchanged although this callback would
    // refuse it.
    host.Local2UNCPath = [](const char* path, std::string* network) {
        *network = "//server/tm/master";
        return int(Path(path).filename() == "mounted");
    };
    EXPECT_EQ(NetSharingUtil::ToNetPath(file("mounted")), "//server/tm/master.ty3");
    EXPECT_EQ(NetSharingUtil::ToNetPath("//server/x.ty3"), "//server/x.ty3");
    EXPECT_EQ(NetSharingUtil::ToNetPath(file("local")), "");

    Path local;
    const auto add = [&] {
        return NetSharingUtil::AddSharedMemory("//server/tm/master.ty3", u"共有", local);
    };
    // Without a Download callback the memory cannot be added. Once it is set, the order matters:
    // the download supplies the local path under which the memory is then entered.
    EXPECT_FALSE(add()) << "nobody downloads it";
    host.Download = [](const char* network, std::string* path) {
        calls.push_back(std::string("download ") + network);
        *path = copyBase.native();
        return 1;
    };
    host.RegisterToSharedDB = [](const char*, const char* path, const char*) {
        calls.push_back("enter " + Path(path).filename().string());
        return 1;
    };
    EXPECT_TRUE(add());
    EXPECT_EQ(local, AddTmMemoryExtension(copyBase));
    EXPECT_THAT(calls, testing::ElementsAre("download //server/tm/master", "enter copy"));
    // Left unset, CanReadFiles did not stand in the way above. An answer of 0 does.
    host.CanReadFiles = [](const char*) { return 0; };
    EXPECT_FALSE(add());
}

TEST_F(NetSharing, ForgetsTheMemoriesThatAreNotListed)
{
    // Logs the count followed by the first name, and reads names[0] only if there is one.
    host.SlimSharedDB = [](int count, const char* const* names) {
        calls.push_back(count ? std::to_string(count) + names[0] : "none");
        return 1;
    };
    // Two paths go in but the host gets a count of 1, as the local memory has no network path. The
    // empty list after it is still passed on and logged as "none".
    NetSharingUtil::KeepSharedMemories({AddTmMemoryExtension(copyBase), file("local")});
    NetSharingUtil::KeepSharedMemories({});
    EXPECT_THAT(calls, testing::ElementsAre("1//server/tm/master", "none"));
}
