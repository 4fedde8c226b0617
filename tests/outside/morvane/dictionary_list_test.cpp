/*
 * Checks the list of dictionaries and the register that gives their paths numbers. The list is
 * searched by path, by name and by id, and entries can be put in at a place or removed by path.
 * The register hands out one id for each path, can be saved as a block of bytes, and gives the
 * same ids again after loading it.
 */
#include "outside/morvane/dictionary_list.h"

#include "platform/text/cp932.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

CMorvaneDataDict entry(const char* path, DictionaryKind kind = DictionaryKind::Technical, int id = 0)
{
    CMorvaneDataDict result;
    result.SetPathName(path);
    result.SetKind(kind);
    result.SetID(id);
    return result;
}

TEST(DictionaryList, FindsByPathNameAndId)
{
    CMorvaneDataDictList list;
    list.Add(entry("/dic/medicine", DictionaryKind::Technical, 20));
    list.Insert(0, entry("/home/me/User", DictionaryKind::UserWritable, 21));
    CMorvaneDataDict named = entry("/dic/law", DictionaryKind::System, 3000);
    named.SetDictName(platform::toCp932(u"法律辞書").text);
    named.SetYougo(true);
    // Place 99 is past the end of a list of two, so the entry is appended and gets index 2.
    list.Insert(99, named);

    EXPECT_EQ(list.Find("/home/me/user"), 0);
    // Without a name of its own, an entry is found by the last part of its path, in either case of
    // letters.
    EXPECT_EQ(list.Find2("MEDICINE"), 1);
    EXPECT_EQ(list.Find2(platform::toCp932(u"法律辞書").text), 2);
    EXPECT_EQ(list.Find2(""), std::nullopt);
    EXPECT_EQ(list.GetWriteUserDicInfo(), &list.GetAt(0));
    EXPECT_EQ(list.GetAtByID(list.CreateYougoDicIDs()), &list.GetAt(2));

    list.RemoveForDictPath("/DIC/Medicine");
    EXPECT_EQ(list.GetCount(), 2u);
}

TEST(DictionaryIds, KeepTheirPathsThroughAWorkFile)
{
    CMorvaneManageDictID ids;
    EXPECT_TRUE(ids.SaveData().empty());
    CMorvaneDataDict basic = entry("", DictionaryKind::Basic), first = entry("/a"), second = entry("/b");
    for (CMorvaneDataDict* dictionary : {&basic, &first, &second})
        dictionary->AssignDictID(ids);
    EXPECT_EQ(basic.GetID(), DictionaryId::Basic);
    EXPECT_NE(first.GetID(), second.GetID());

    CMorvaneManageDictID loaded;
    const std::string block = ids.SaveData();
    ASSERT_TRUE(loaded.LoadData(block));
    EXPECT_EQ(loaded.AssignDictID("/b"), second.GetID());
    EXPECT_THAT(loaded.AssignDictID("/c"), testing::Not(testing::AnyOf(first.GetID(), second.GetID())));
    // Each shortened block is refused and leaves what was loaded before: /a, /b and /c. The basic
    // dictionary, with its fixed id, takes no entry.
    for (std::size_t size = 1; size < block.size(); ++size)
        EXPECT_FALSE(loaded.LoadData(block.substr(0, size))) << size;
    EXPECT_EQ(loaded.entries().size(), 3u);
}

TEST(DictionaryIds, NeverGiveAFixedId)
{
    CMorvaneManageDictID ids;
    using namespace std::string_literals;
    // The block holds one entry: id 0x04EB, which is 1259, a length of 2, and "/a". The next id is
    // 1261, as 1260 is passed over.
    ASSERT_TRUE(ids.LoadData("\x01\0\0\0\xEB\x04\0\0\x02\0\0\0/a"s)); // 1259
    EXPECT_EQ(ids.AssignDictID("/b"), 1261);
    EXPECT_GT(CMorvaneManageDictID().AssignDictID("/b"), 9);
}

} // namespace
