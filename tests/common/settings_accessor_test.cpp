/*
 * Runs the same reads, writes and deletions on a settings store and on an ini file, then checks
 * what is special to each. Calls without a section use the current one, which SetSection changes,
 * while a section named in a call holds for that call. A missing value yields the default passed
 * in, or else 0 or an empty string.
 */
#include "common/settings_accessor.h"

#include "platform/files/file.h"
#include "platform/system/system.h"
#include "platform/text/cp932.h"

#include <gmock/gmock.h>

using namespace mavoretix;
using platform::SettingsTree;

namespace {

// One piece of code serves both stores.
void checkGroup(RegIniAccessor& group)
{
    // Returns the section that was current before, here the empty one from the constructor.
    EXPECT_EQ(group.SetSection("MODE\\EJ"), "");
    EXPECT_TRUE(group.WriteInt("Colour", -1));
    EXPECT_TRUE(group.WriteString("Name", "a"));
    EXPECT_TRUE(group.WriteInt("FONT", "Size", 12));
    // Names are found whatever their case.
    EXPECT_EQ(group.GetInt("colour"), -1);
    EXPECT_EQ(group.GetInt("missing"), 0);
    EXPECT_EQ(group.GetInt("missing", 7), 7);
    EXPECT_EQ(group.GetInt("font", "size", 7), 12);
    EXPECT_EQ(group.GetString("Name"), "a");
    EXPECT_EQ(group.GetString("missing", "b"), "b");
    EXPECT_EQ(group.SetSection("FONT"), "MODE\\EJ");
    EXPECT_EQ(group.GetInt("Size"), 12);
    EXPECT_EQ(group.GetString("MODE\\EJ", "Name", "b"), "a");
    EXPECT_TRUE(group.DeleteKey("MODE\\EJ", "Name"));
    EXPECT_EQ(group.GetString("MODE\\EJ", "Name", "b"), "b");
    // Removes FONT, which the last SetSection made the current section.
    EXPECT_TRUE(group.DeleteSection());
    EXPECT_EQ(group.GetInt("Size", 7), 7);
    EXPECT_TRUE(group.CreateSection("NEW"));
    EXPECT_TRUE(group.DeleteSection("NEW"));
}

TEST(SettingsAccessor, SameCodeServesStoreAndIniFile)
{
    RegistryAccessor registry(SettingsTree::CurrentUser, "Software\\Maker\\Product", "");
    checkGroup(registry);
    platform::TemporaryFolder temporary;
    IniAccessor ini(temporary.path() / "option.ini", "");
    checkGroup(ini);
}

TEST(SettingsAccessor, IniFilesListTheirNames)
{
    platform::TemporaryFolder temporary;
    // The result is an error, so false means that the file was written.
    ASSERT_FALSE(platform::replaceFile(temporary.path() / "a.ini", "[B]\nz=1\ny=\n[A\\EJ]\nx=2\n"));
    IniAccessor ini;
    EXPECT_THAT(ini.GetSectionNames(), testing::IsEmpty());
    ini.SetFilePath(temporary.path() / "a.ini", "B");
    EXPECT_THAT(ini.GetSectionNames(), testing::ElementsAre("B", "A\\EJ"));
    EXPECT_THAT(ini.GetKeyNames(), testing::ElementsAre("z", "y"));
    EXPECT_THAT(ini.GetKeyNames("A\\EJ"), testing::ElementsAre("x"));
    ini.SetFilePath(temporary.path() / "none.ini", "B");
    EXPECT_EQ(ini.GetInt("z", 7), 7);
}

TEST(SettingsAccessor, StoreKeepsTypesApart)
{
    EXPECT_FALSE(RegistryAccessor().WriteInt("x", 1));
    RegistryAccessor user(SettingsTree::CurrentUser, "Software\\A", "B");
    EXPECT_TRUE(user.WriteString("x", "5"));
    EXPECT_TRUE(user.WriteInt("", 6));
    // x was written as text, and the store does not turn "5" into a number. The 6 went to the
    // empty name, which GetInt() reads.
    EXPECT_EQ(user.GetInt("x", 7), 7);
    EXPECT_EQ(user.GetInt(), 6);
    EXPECT_EQ(user.GetString(), "");

    RegistryAccessor other(SettingsTree::CurrentUser, "Software", "");
    // Reaches the same key as user, with the path split at another place.
    EXPECT_EQ(other.GetString("A\\B", "x", ""), "5");
    // A still has B below it, so it is not deleted.
    EXPECT_FALSE(other.DeleteSection("A"));
    EXPECT_FALSE(RegistryAccessor().CreateSection());
    other.SetKey("HKEY_CURRENT_USER", "Software\\A", "B");
    EXPECT_EQ(other.GetString("x"), "5");
    // The root has to be spelled as above. After one of these names the accessor has no key to
    // work on: reads give the default and CreateSection fails.
    for (const char* root : {"HKU", "hkcu", "HKLM", ""}) {
        other.SetKey(root, "Software\\A", "B");
        EXPECT_EQ(other.GetString("x", "none"), "none") << root;
    }
    EXPECT_FALSE(other.CreateSection());
    RegistryAccessorHKLM machine("Software\\A", "B");
    EXPECT_EQ(machine.GetString("x", "none"), "none");
    // The machine's tree is separate, so x becomes 8 here and stays "5" for the user.
    EXPECT_TRUE(machine.WriteInt("x", 8));
    EXPECT_EQ(user.GetString("x"), "5");
}

TEST(SettingsAccessor, EmptyIniValuesReadAsMissing)
{
    platform::TemporaryFolder temporary;
    IniAccessor ini(temporary.path() / "a.ini", "A");
    EXPECT_TRUE(ini.WriteString("x", ""));
    EXPECT_EQ(ini.GetString("x", "default"), "default");
    EXPECT_EQ(ini.GetInt(), 0);
    EXPECT_EQ(ini.GetString(), "");
}

TEST(DefaultSettings, NameTheProductsKey)
{
    const platform::Path file = DefaultSettingsAccessor::GetDefaultSettingsPath({});
    EXPECT_EQ(DefaultSettingsAccessor().GetProductKeyPath(), "");
    ASSERT_FALSE(platform::replaceFile(file, "[RegistryKey]\nCompany=Maker\n"));
    // The path needs both Company and Product and is empty without one of them. A new accessor is
    // built after each change to the file.
    EXPECT_EQ(DefaultSettingsAccessor().GetProductKeyPath(), "");
    ASSERT_FALSE(platform::replaceFile(file, "[RegistryKey]\nCompany=Maker\nProduct=Editor\n"));
    EXPECT_EQ(DefaultSettingsAccessor().GetProductKeyPath(), "Software\\Maker\\Editor");
    std::filesystem::remove(file);
}

TEST(JoinPath, AddsSeparatorsByCharacter)
{
    // In code page 932 the second byte of this character is 5C, the same as a backslash. Taken for
    // a separator, it would keep JoinPath from adding one.
    const std::string endsLikeSeparator = platform::toCp932(u"ソ").text;
    // The empty part ends the path, so "d" is dropped, and "b\" gets no second separator.
    EXPECT_EQ(JoinPath("a", {"b\\", "c", "", "d"}), "a\\b\\c");
    EXPECT_EQ(JoinPath(endsLikeSeparator, {"b"}), endsLikeSeparator + "\\b");
}

} // namespace
