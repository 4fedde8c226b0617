/*
 * Tests the stored list of memories: what it keeps, what it drops, and how it copes with other
 * writers, missing files and memories that refuse a change. Most tests write a list with store and
 * read it back by constructing a new TmMemorySettings, which loads what is stored. Saving joins
 * the changes made to one list with those that others have saved since it was read. App works on
 * the same stored list and takes a vanished memory off it.
 */
#include "models_fixture.h"

#include <fstream>
#include <thread>

using namespace mavo;

namespace {

class MemoryList : public ModelsTest
{
protected:
    // Makes an entry for a user memory; a test changes the kind or other fields before storing it.
    static std::shared_ptr<TmMemorySetting> listed(const Path& path, const std::u16string& name = u"")
    {
        auto made = std::make_shared<TmMemorySetting>();
        made->SetFileName(path);
        made->SetName(name);
        made->SetType(TmMemoryPermission::User);
        return made;
    }
    static std::vector<Path> pathsOf(const TmMemorySettings& list)
    {
        std::vector<Path> paths;
        for (std::size_t i = 0; i < list.Count(); ++i)
            paths.push_back(list.At(i)->GetFileName());
        return paths;
    }
    static void store(const std::vector<std::shared_ptr<TmMemorySetting>>& entries)
    {
        TmMemorySettings list(TmMemorySettingMode::Full);
        // The constructor has already read the stored list, so it is emptied to leave exactly the
        // given entries.
        list.Clear();
        for (const auto& entry : entries)
            list.Add(entry);
        list.Save();
    }
};

TEST_F(MemoryList, BeginsWithTheUserMemoryAndThoseOfTheSystem)
{
    TmMemorySettings list;
    ASSERT_THAT(pathsOf(list), testing::ElementsAre(userMemory()));
    EXPECT_EQ(list.At(0)->GetType(), TmMemoryPermission::Registration);
    EXPECT_EQ(list.At(0)->GetName(), u"ユーザー翻訳メモリ");
    // Compares pointers: the entry found is the very one in the list, not a copy.
    EXPECT_EQ(list.FindByFileName(userMemory()), list.At(0));
}

TEST_F(MemoryList, KeepsOrderNamesAndColours)
{
    // The second name has a kanji, a space and a percent sign, which must all come through storing
    // unharmed.
    const Path a = makeMemory("a"), b = makeMemory("案 %b");
    // b is listed before a, so that an order made by sorting the names would be noticed.
    const auto first = listed(b, u"二番目"), second = listed(a, u"一番目");
    first->SetColor(0x0000FF);
    second->SetType(TmMemoryPermission::Registration);
    second->SetComment(u"注釈");
    // The entry in the middle has no file and is left out when the list is read.
    store({first, listed(file("missing")), second});

    const TmMemorySettings list;
    ASSERT_THAT(pathsOf(list), testing::ElementsAre(b, a));
    EXPECT_EQ(list.At(0)->GetName(), u"二番目");
    EXPECT_EQ(list.At(0)->GetColor(), 0x0000FFu);
    EXPECT_EQ(list.At(1)->GetType(), TmMemoryPermission::Registration);
    // Saving also writes the name and comment into the memories themselves, not just into the
    // list.
    EXPECT_EQ(TmMemory(b).GetName(), u"二番目");
    EXPECT_EQ(TmMemory(a).GetComment(), u"注釈");
    EXPECT_EQ(TmMemory(a).GetColor(), 0u);
}

TEST_F(MemoryList, EndsAtItsFirstGapAndIsShortenedBySaving)
{
    const Path a = makeMemory("a"), b = makeMemory("b");
    store({listed(a), listed(b)});
    TmMemorySettings list(TmMemorySettingMode::FileNamesOnly);
    // In this mode the kind stays unknown, although the entries were stored with one.
    EXPECT_EQ(list.At(0)->GetType(), TmMemoryPermission::Unknown);
    list.RemoveAt(0);
    list.Save();
    EXPECT_THAT(pathsOf(TmMemorySettings()), testing::ElementsAre(b));
    // One entry is left after saving, so number 2 is free. An entry at number 3 lies behind that
    // gap and is not read.
    TmSetting::GetInstance().WriteRegistryPath("DBFILE03", RemoveExtension(a));
    EXPECT_EQ(TmMemorySettings(TmMemorySettingMode::FileNamesOnly).Count(), 1u);
}

TEST_F(MemoryList, KeepsWhatOthersHaveChangedSinceItWasRead)
{
    const Path a = makeMemory("a"), b = makeMemory("b"), c = makeMemory("c"), d = makeMemory("d");
    store({listed(a), listed(b), listed(c)});
    // Both lists start from a, b, c. The other one saves b, c, d. This one becomes a, c, b by the
    // move and then loses c. Joined, the removals of a and c and the addition of d all hold, which
    // leaves b, d.
    TmMemorySettings mine, others;
    others.RemoveAt(0);
    others.Add(listed(d, u"D"));
    others.Save();
    mine.Move(1, 2);
    mine.RemoveAt(1);
    mine.Save();
    EXPECT_THAT(pathsOf(mine), testing::ElementsAre(b, d));
    EXPECT_THAT(pathsOf(TmMemorySettings()), testing::ElementsAre(b, d));
    // The last save brought d into this list, so it can now be removed from here for good.
    mine.RemoveAt(1);
    mine.Save();
    EXPECT_THAT(pathsOf(TmMemorySettings()), testing::ElementsAre(b));
}

TEST_F(MemoryList, TakesInWhatSeveralAddAtOnce)
{
    std::vector<Path> paths;
    for (const char* const name : {"a", "b", "c", "d", "e", "f"})
        paths.push_back(makeMemory(name));
    {
        // Leaving this block joins the threads, so all of them have saved before the list is read.
        // The order in which they finish is open, hence the comparison without order.
        std::vector<std::jthread> users;
        for (const Path& path : paths)
            users.emplace_back([&path] {
                TmMemorySettings list(TmMemorySettingMode::FileNamesOnly);
                list.Add(listed(path));
                list.Save();
            });
    }
    EXPECT_THAT(pathsOf(TmMemorySettings(TmMemorySettingMode::FileNamesOnly)),
                testing::UnorderedElementsAreArray(paths));
}

// Archives of other systems leave such names behind.
TEST_F(MemoryList, TakesFilesWhoseNamesAreNoText)
{
    // These bytes are not valid UTF-8, so the path must be stored without a conversion that fails
    // or replaces them.
    const Path path = makeMemory("\x8E\xE7");
    store({listed(path)});
    EXPECT_THAT(pathsOf(TmMemorySettings()), testing::ElementsAre(path));
}

TEST_F(MemoryList, LosesAMemoryThatCannotBeOpened)
{
    const Path a = makeMemory("a"), b = makeMemory("b");
    store({listed(a), listed(b)});
    App::GetInstance().OpenTmMemories({a, b});
    // The file goes away after the list was opened but before the first use, and it is the use
    // that notices.
    std::filesystem::remove(a);
    // The first call fails and names the file. It also drops the memory, so the next call succeeds
    // with b alone and the stored list has lost a.
    EXPECT_EQ(failureOf([] { App::GetInstance().FindTmMemories(GetAllTmMemoryPermissions()); }),
              u"翻訳メモリのオープンに失敗しました。ファイルが存在しません。" + a.u16string());
    EXPECT_EQ(App::GetInstance().FindTmMemories(GetAllTmMemoryPermissions())->Count(), 1u);
    EXPECT_THAT(pathsOf(TmMemorySettings(TmMemorySettingMode::FileNamesOnly)), testing::ElementsAre(b));
}

TEST_F(MemoryList, KeepsAMemoryThatCannotBeOpenedNow)
{
    // A foreign file under this name keeps the memory from being opened while its own file is
    // intact. That must not cost it its place in the list, as a missing file does.
    const Path a = makeMemory("a"), b = makeMemory("b"), letter = a.native() + "-journal";
    store({listed(a, u"A"), listed(b)});
    std::ofstream(letter) << "Dear Ben, this is no journal.";

    TmMemorySettings list;
    ASSERT_THAT(pathsOf(list), testing::ElementsAre(a, b));
    EXPECT_EQ(list.At(0)->GetType(), TmMemoryPermission::Unknown);
    App::GetInstance().OpenTmMemories({a, b});
    std::vector<Exception> failures;
    // With a vector to put failures in, the call collects them and still returns the memories that
    // open.
    EXPECT_EQ(App::GetInstance().FindTmMemories(GetAllTmMemoryPermissions(), &failures)->Count(), 1u);
    EXPECT_EQ(failures.size(), 1u);
    // Saves while a cannot be read. The unknown kind must not replace the stored one, and the name
    // must stay too, as the checks below show once the obstacle is gone.
    list.Save();

    std::filesystem::remove(letter);
    const TmMemorySettings later;
    ASSERT_THAT(pathsOf(later), testing::ElementsAre(a, b));
    EXPECT_EQ(later.At(0)->GetName(), u"A");
    EXPECT_EQ(later.At(0)->GetType(), TmMemoryPermission::User);
}

TEST_F(MemoryList, IsStoredWholeWhenAMemoryRefusesItsName)
{
    const Path a = makeMemory("a"), b = makeMemory("b");
    // The host declares only the memory at a to be shared, and its answer of 0 to the wait makes
    // naming that memory fail.
    TmHostCallbacks host;
    host.GetNetPath = [](const char* local, std::string* network) {
        *network = "//server/tm/x";
        return int(std::string_view(local).ends_with("/a"));
    };
    host.WaitForWritable = [](const char*) { return 0; };
    NetSharingUtil::SetHostCallbacks(&host);
    const auto shared = listed(a, u"A");
    shared->SetSharingFileName("//server/tm/x.ty3");
    // The failure is reported after the rest is done: b stands behind a in the list and still gets
    // its name, and both entries are stored.
    EXPECT_EQ(failureOf([&] {
                  store({shared, listed(b, u"B")});
              }),
              u"ネット共有翻訳メモリの名前の設定に失敗しました。" + a.u16string());
    EXPECT_THAT(pathsOf(TmMemorySettings()), testing::ElementsAre(a, b));
    EXPECT_EQ(TmMemory(b).GetName(), u"B");
    // The fallbacks differ from the expected numbers, so a value that was not stored could not
    // pass.
    EXPECT_EQ(TmSetting::GetInstance().ReadRegistryDword("DBATTR01", 0), 0x10u);
    EXPECT_EQ(TmSetting::GetInstance().ReadRegistryDword("DBATTR02", 1), 0u);
}

} // namespace
