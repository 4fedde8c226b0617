#include "platform/files/path.h"

#include "platform/files/file.h"
#include "platform/text/cp932.h"

#include <gmock/gmock.h>

using namespace platform;
namespace fs = std::filesystem;

namespace {

std::string cp932(const char16_t* text)
{
    return toCp932(text).text;
}

TEST(StoredPath, ReadsBothSeparatorsButNoSecondBytes)
{
    const struct
    {
        std::string stored;
        const char* path;
    } cases[] = {{"ej\\style\\a.ini", "ej/style/a.ini"},
                 {"ej/style\\a.ini", "ej/style/a.ini"},
                 {cp932(u"ソ\\表.txt"), "ソ/表.txt"}, // both end in a byte that looks like a backslash
                 {"\\\\host\\share\\x", "//host/share/x"},
                 {"my%20file 100%.txt", "my%20file 100%.txt"},
                 {"%E2%82%AC\\a", "€/a"}};
    for (const auto& c : cases)
        EXPECT_EQ(fromStored(c.stored), Path(c.path)) << c.stored;
}

TEST(StoredPath, EveryNameOfThisSystemComesBack)
{
    for (const char* name :
         {"/home/表/ソ.txt", "/a/€ é 한국어 😀", "a\\b", "50%25", "%E2%82%AC", "100%", "line\nbreak",
          "\xFF\x81 invalid", "/\x8E\xE7", "~¥‾", "//host/share/ソ", "%", "%5C", "a%0"}) {
        const std::string stored = toStored(name);
        EXPECT_EQ(fromStored(stored), Path(name)) << stored;
        EXPECT_EQ(stored.find('\n'), std::string::npos);
    }
    EXPECT_EQ(toStored("//host/share"), "\\\\host\\share");
}

TEST(Path, KnowsAbsoluteAndNormalForms)
{
    for (const char* path : {"/opt/x", "//host/share", "c:/x"})
        EXPECT_TRUE(isAbsolute(path)) << path;
    for (const char* path : {"", "x", "./x", "c:x"})
        EXPECT_FALSE(isAbsolute(path)) << path;
    EXPECT_EQ(normalPath("/bin/Orlamv.so/../Vorbe.ini"), Path("/bin/Vorbe.ini"));
    EXPECT_EQ(normalPath("//host/share/./x"), Path("//host/share/x"));
}

TEST(Path, FindsFilesWithoutCaseAndPrefersTheExactName)
{
    TemporaryFolder temporary;
    const Path root = temporary.path();
    fs::create_directories(root / "Common" / "Dic");
    for (const char* name : {"Basic.UDC", "basic.udc", "Ａé.txt", "b.udc"})
        ASSERT_FALSE(replaceFile(root / "Common" / "Dic" / name, "x"));
    fs::create_directory(root / "Common" / "Dic" / "folder.udc");

    EXPECT_EQ(resolveCase(root / "common/DIC/Ａé.TXT"), root / "Common/Dic/Ａé.txt");
    EXPECT_EQ(resolveCase(root / "common/dic/ａÉ.txt"), root / "Common/Dic/Ａé.txt");
    EXPECT_EQ(resolveCase(root / "common/dic/basic.udc"), root / "Common/Dic/basic.udc");
    EXPECT_EQ(resolveCase(root / "common/dic/New.ini"), root / "Common/Dic/New.ini");

    EXPECT_TRUE(samePath(root / "common/new", root / "Common/NEW"));
    EXPECT_TRUE(samePath(root / "Common/Dic/../Dic/b.udc", root / "Common/Dic/b.udc"));
    EXPECT_FALSE(samePath(root / "Common/Dic/Basic.UDC", root / "Common/Dic/basic.udc")); // two files

    std::vector<std::string> names;
    for (const Path& file : filesWithExtension(root / "Common/Dic", ".Udc"))
        names.push_back(file.filename());
    EXPECT_THAT(names, testing::ElementsAre("Basic.UDC", "b.udc", "basic.udc"));
    EXPECT_TRUE(filesWithExtension(root / "missing", ".udc").empty());
}

TEST(Path, RefusesNamesThatLeaveTheirFolder)
{
    for (const char* name : {"", ".", "..", "../x", "a/b", "a\\b", "c:x", "a\nb"})
        EXPECT_FALSE(isPlainFileName(name)) << name;
    EXPECT_TRUE(isPlainFileName("表..ini"));
    EXPECT_FALSE(isPlainFileName(std::string(256, 'a')));
}

TEST(TemporaryFolder, IsPrivateAndVanishes)
{
    Path folder;
    {
        TemporaryFolder temporary;
        folder = temporary.path();
        EXPECT_EQ(fs::status(folder).permissions(), fs::perms::owner_all);
        const Path first = temporary.newFile("a", ".txt"), second = temporary.newFile("a", ".txt");
        EXPECT_NE(first, second);
        EXPECT_TRUE(fs::exists(second));
        EXPECT_EQ(second.extension(), ".txt");
    }
    EXPECT_FALSE(fs::exists(folder));
}

} // namespace
