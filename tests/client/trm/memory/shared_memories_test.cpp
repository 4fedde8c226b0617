/*
 * Plays through the sharing of a memory with a group, using a local folder that a network name is
 * mapped to. Setup creates the group's master file, downloads a copy through the module's
 * callbacks, registers it and makes it the registration memory. The tests then write words into
 * master or copy, call the callbacks or the access object's BeginRegistration and EndRegistration,
 * and compare the words on both sides. The file manager is a singleton shared by the tests, so the
 * fixture initializes it and terminates it around each one.
 */
#include "tests/client/trm/memory/memory_fixture.h"

#include "outside/kelpra/message_ids.h"
#include "outside/tarnell/tarnell.h"
#include "platform/files/file.h"
#include "platform/settings/settings_store.h"
#include "platform/system/network_paths.h"
#include "tests/outside/tarnell/sharing_fixture.h"

using platform::Path;
using testing::UnorderedElementsAre;

namespace {

constexpr SharedFileType Memory = SharedFileType::Memory;

// A memory in a shared folder, its copy in the user's, and the module that writes into the copy.
class SharedMemory : public MemoryTest
{
protected:
    // The steps build on each other: the folder must exist before master is created in it, and the
    // copy's path is known only once Download has filled it in. Registering that path under the
    // network name ties the two together, which is what lets GetNetPath lead from the copy back to
    // the group's memory.
    SharedMemory()
    {
        std::filesystem::create_directory(share);
        EXPECT_TRUE(platform::setNetworkShare("//server/memories", share));
        EXPECT_TRUE(WordFile(fileOf(master)).create());
        EXPECT_TRUE(manager.Initialize(host, folder.path() / "user", folder.path() / "env"));
        access = load();
        access->Init();
        access->shareMemories();
        std::string text;
        EXPECT_TRUE(module->callbacks.Download(network.c_str(), &text));
        copy = text;
        EXPECT_TRUE(module->callbacks.RegisterToSharedDB(network.c_str(), copy.c_str(), "Group"));
        module->registrationMemory = copy.native();
    }
    ~SharedMemory() override
    {
        // The access object goes first, while the manager is still initialized. Terminating the
        // singleton lets the next test initialize it with a folder of its own.
        access.reset();
        manager.Terminate();
    }
    // Memories are named without their extension, so the words of share/group lie in
    // share/group.ty3.
    static Path fileOf(const Path& memory) { return memory.native() + ".ty3"; }
    static std::set<std::string> wordsOf(const Path& memory) { return WordFile(fileOf(memory)).words(); }

    // The order counts, since master is built from share. Master and network lead to the same
    // memory, one through the local folder and the other through the mapped name.
    const Path share = folder.path() / "share", master = share / "group", network = "//server/memories/group";
    SharedFileHost host;
    CsharedFileMgr& manager = CsharedFileMgr::GetInstance();
    std::unique_ptr<CtrmAccessManage> access;
    Path copy;
};

// PreRegDB brings the group's words into the copy and PostRegDB sends the copy's words back. A
// word added on either side before its step therefore ends up in master.
TEST_F(SharedMemory, WhatTheModuleWritesReachesTheGroup)
{
    const TmHostCallbacks& editor = module->callbacks;
    ASSERT_TRUE(WordFile(fileOf(master)).add("from a colleague"));
    EXPECT_TRUE(editor.IsModifiedNetDB(network.c_str()));
    ASSERT_TRUE(editor.PreRegDB(copy.c_str()));
    EXPECT_THAT(wordsOf(copy), UnorderedElementsAre("from a colleague"));
    int writable = 1;
    EXPECT_TRUE(editor.CheckWritePermission(copy.c_str(), 0, 0, &writable)); // does not end the update
    EXPECT_EQ(writable, 0);                                                  // nobody administers it
    ASSERT_TRUE(WordFile(fileOf(copy)).add("mine"));
    EXPECT_TRUE(editor.PostRegDB());
    EXPECT_THAT(wordsOf(master), UnorderedElementsAre("from a colleague", "mine"));

    // A memory that nobody shares needs nothing of it.
    EXPECT_TRUE(editor.PreRegDB((folder.path() / "own").c_str()));
    EXPECT_TRUE(editor.PostRegDB());
}

TEST_F(SharedMemory, WhyNothingCanBeRegisteredIsTold)
{
    // A false result of replaceFile means success here. The text it leaves is not a memory, so
    // PreRegDB refuses and the reason is the last message shown.
    ASSERT_FALSE(platform::replaceFile(fileOf(master), "no memory at all"));
    EXPECT_FALSE(module->callbacks.PreRegDB(copy.c_str()));
    EXPECT_EQ(messages.shown().back().number, CmsgApi::Number(MessageId::SharedFileNotRead));
}

TEST_F(SharedMemory, ABatchIsWrittenWithTheMemoryOpenAndSentWithItClosed)
{
    // The pair of calls encloses a batch as PreRegDB and PostRegDB enclose a single write, and
    // works on the memory in registrationMemory.
    ASSERT_TRUE(access->BeginRegistration());
    EXPECT_TRUE(module->closed.empty());
    ASSERT_TRUE(WordFile(fileOf(copy)).add("many"));
    EXPECT_TRUE(access->EndRegistration());
    EXPECT_TRUE(module->closed.empty());
    EXPECT_THAT(wordsOf(master), UnorderedElementsAre("many"));

    module->opensRegistrationMemory = false;
    EXPECT_FALSE(access->BeginRegistration());
    EXPECT_EQ(messages.shown().back().number, CmsgApi::Number(MessageId::MemoryNotOpened));
}

TEST_F(SharedMemory, PairsCountOnlyWhenTheGroupHasThem)
{
    ASSERT_TRUE(access->BeginRegistration());
    ASSERT_TRUE(WordFile(fileOf(copy)).add("late"));
    // Moving the folder away makes the share unreachable while the copy already holds a new word.
    // EndRegistration must then fail, and the word must survive in the copy until the share is
    // back.
    std::filesystem::rename(share, folder.path() / "unplugged");
    EXPECT_FALSE(access->EndRegistration());
    EXPECT_EQ(messages.shown().back().number, CmsgApi::Number(MessageId::SharedChangesWait));
    std::filesystem::rename(folder.path() / "unplugged", share);

    ASSERT_TRUE(access->BeginRegistration()); // sends them first
    // Looked at before EndRegistration, so it is the new BeginRegistration that has delivered the
    // waiting word.
    EXPECT_THAT(wordsOf(master), UnorderedElementsAre("late"));
    EXPECT_TRUE(access->EndRegistration());
    int administers = 1;
    EXPECT_TRUE(module->callbacks.CheckWritePermission(copy.c_str(), 0, 1, &administers));
    EXPECT_EQ(administers, 0);
    // While nobody is listed as administrator the check succeeds with administers at 0. With the
    // list filled, the same call fails with a message, and a batch is refused too.
    ASSERT_EQ(manager.UpdateAdminInfo(Memory, network, {"ben@desk"}), 0);
    EXPECT_FALSE(module->callbacks.CheckWritePermission(copy.c_str(), 0, 1, &administers));
    EXPECT_EQ(messages.shown().back().text,
              CsharedFileMgr::GetWritePermissionErrorMessage(SharedFileCode::MemoryNotWritable, "Group"));
    EXPECT_FALSE(access->BeginRegistration());
    EXPECT_EQ(messages.shown().back().number, CmsgApi::Number(MessageId::ShareMemoryNotWritable));
}

TEST_F(SharedMemory, AMissingMemoryIsNotWrittenAndCanBeForgotten)
{
    std::filesystem::rename(fileOf(master), share / "elsewhere");
    // Declining the question keeps the registration, which is why GetNetPath still finds the
    // network path below. The later check with 1 as its third argument asks again, and agreeing
    // removes the entry.
    messages.prepare(MessagePresenter::Answer::No);
    EXPECT_FALSE(access->BeginRegistration());
    EXPECT_EQ(messages.shown().back().number, CmsgApi::Number(MessageId::AskForgetMissingMemory));
    EXPECT_TRUE(module->closed.empty());
    std::string path;
    EXPECT_TRUE(module->callbacks.GetNetPath(copy.c_str(), &path));
    EXPECT_EQ(path, network.native());
    int administers = 0;
    EXPECT_FALSE(module->callbacks.CheckWritePermission(copy.c_str(), 0, 0, &administers)); // only looks
    EXPECT_TRUE(module->callbacks.GetNetPath(copy.c_str(), &path));
    EXPECT_FALSE(module->callbacks.CheckWritePermission(copy.c_str(), 0, 1, &administers)); // Yes
    EXPECT_FALSE(module->callbacks.GetNetPath(copy.c_str(), &path));

    // This path was never registered as shared, so there is nothing to forget and the message is a
    // different one.
    module->registrationMemory = (folder.path() / "gone").native();
    EXPECT_FALSE(access->BeginRegistration());
    EXPECT_EQ(messages.shown().back().number, CmsgApi::Number(MessageId::MemoryMissing));
}

TEST_F(SharedMemory, OnlyMemoriesOfTheListKeepTheirCopies)
{
    // A null entry in the list is passed over, and the network name after it still counts.
    const char* kept[] = {nullptr, network.c_str()};
    EXPECT_TRUE(module->callbacks.SlimSharedDB(2, kept));
    EXPECT_EQ(manager.ExtractInfoByType(Memory).size(), 1u);
    // The registered memory is not in this list, so both its entry and the copy on disk go.
    const char* other = "//server/memories/other";
    EXPECT_TRUE(module->callbacks.SlimSharedDB(1, &other));
    EXPECT_TRUE(manager.ExtractInfoByType(Memory).empty());
    EXPECT_FALSE(std::filesystem::exists(fileOf(copy)));
}

// Each edition has a list of its own, and they use one copy.
TEST_F(SharedMemory, TheOtherEditionsMemoriesAreLeftAlone)
{
    ASSERT_TRUE(WordFile(fileOf(copy)).add("not sent yet"));
    std::string path;
    EXPECT_TRUE(module->callbacks.Download(network.c_str(), &path));
    EXPECT_EQ(path, copy.native());
    EXPECT_TRUE(module->callbacks.RegisterToSharedDB(network.c_str(), path.c_str(), "Group"));
    EXPECT_TRUE(manager.CheckModifiedWithInfoType(Memory)) << "it still has to be sent";

    // With the copy entered in the other edition's settings, neither an empty list nor one without
    // this memory may remove it.
    ASSERT_TRUE(platform::SettingsStore::instance().setText(
        platform::SettingsTree::CurrentUser, "Software\\" + settings->edition.company + "\\Other\\TRANSMEM",
        "DBFILE01", platform::toStored(copy)));
    EXPECT_TRUE(module->callbacks.SlimSharedDB(0, nullptr));
    const char* other = "//server/memories/other";
    EXPECT_TRUE(module->callbacks.SlimSharedDB(1, &other));
    EXPECT_EQ(manager.ExtractInfoByType(Memory).size(), 1u);
    EXPECT_TRUE(std::filesystem::exists(fileOf(copy)));
}

TEST_F(SharedMemory, TheListOfTheSettingsAndThatOfTheGroupAgree)
{
    const auto store = settings->accessor();
    const Path local = share / "local";
    ASSERT_TRUE(WordFile(fileOf(local)).create());
    // The memory is used where it lies, without a download, so it is looked up by its own path.
    ASSERT_EQ(manager.CreateIniFile(Memory, local), 0);
    store->WriteString("TRANSMEM", "DBFILE06", platform::toStored(local));
    store->WriteString("TRANSMEM", "DBNAME06", "Old name");
    access->RegisterSharedDBs();
    EXPECT_FALSE(manager.GetInfoFromDownloadPath(Memory, local)); // not marked as shared
    store->WriteInt("TRANSMEM", "DBATTR06", 0x10);
    access->RegisterSharedDBs();
    ASSERT_TRUE(manager.GetInfoFromDownloadPath(Memory, local));
    EXPECT_EQ(manager.GetInfoFromDownloadPath(Memory, local)->title, "Old name");

    // A name changed in the module has to reach both the manager's entry and the stored setting,
    // or the two lists would disagree.
    module->names[local.native()] = "New name";
    access->ReloadSharedDBNames();
    EXPECT_EQ(manager.GetInfoFromDownloadPath(Memory, local)->title, "New name");
    EXPECT_EQ(store->GetString("TRANSMEM", "DBNAME06", ""), "New name");
}

} // namespace
