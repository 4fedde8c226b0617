#include "client/opt/data/accelerator_manager.h"
#include "platform/window/command_ids.h"

#include "platform/files/file.h"

#include <gmock/gmock.h>

using platform::packKey;
using platform::KeyFlag::Control;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Id = CommandId;
constexpr int English = 611, NoDocument = 610;

const CoptAccelDataMgr::Menus menus = {
    {English,
     {{.text = u"編集(&E)",
       .items = {{Id::Copy, u"コピー(&C)"},
                 {},
                 {.text = u"片側(&O)", .items = {{Id::JoinWithNext, u"下と結合(&D)"}}}}},
      {.text = u"ファイル(&F)", .items = {{Id::New, u"新規(&N)..."}, {Id::FirstRecentFile, u"ファイル"}}}}},
    {NoDocument, {{.text = u"ファイル(&F)", .items = {{Id::New, u"新規(&N)..."}, {Id::Exit, u"終了(&X)"}}}}},
};
const CoptAccelDataMgr::Tables keys = {
    {English,
     {{packKey(platform::VirtualKey::Insert, Control), Id::Copy},
      {packKey('C', Control), Id::Copy},
      {packKey('N', Control), Id::New},
      {packKey('Z', Control), Id::Undo}}},
    {NoDocument, {{packKey('N', Control), Id::Exit}, {packKey('Q', Control), Id::Exit}}},
};

class AcceleratorManager : public testing::Test
{
protected:
    CoptAccelDataMgr manager() const { return {menus, keys, file}; }
    void write(std::string_view bytes) const { ASSERT_FALSE(platform::replaceFile(file, bytes)); }

    platform::TemporaryFolder folder;
    platform::Path file = folder.path() / "user.acl";
};

TEST_F(AcceleratorManager, ShippedKeysBelongToOneCommandOfTheMenus)
{
    const CoptAccelDataMgr keyboard = manager();
    EXPECT_EQ(keyboard.current().FindParamByCommand(Id::Undo), nullptr) << "no menu holds it";
    EXPECT_EQ(keyboard.MenuKeyText(Id::Copy), "Ctrl+C");
    EXPECT_EQ(keyboard.MenuKeyText(Id::New), "Ctrl+N");
    EXPECT_EQ(keyboard.MenuKeyText(Id::Exit), "Ctrl+Q") << "an earlier table gave Ctrl+N away";
    EXPECT_EQ(keyboard.GetAccelTableForMenu(English).size(), 3u);
    EXPECT_EQ(keyboard.GetAccelTableForMenu(NoDocument).size(), 2u);
    EXPECT_THAT(keyboard.GetAccelTableForMenu(613), IsEmpty());
    EXPECT_THAT(keyboard.commandNames().GetCommandNames(Id::JoinWithNext),
                ElementsAre(u"[編集] 片側 / 下と結合"));
    EXPECT_FALSE(keyboard.commandNames().contains(Id::FirstRecentFile));
}

TEST_F(AcceleratorManager, TheUsersKeysHoldAtTheNextStart)
{
    CoptAccelDataMgr first = manager();
    CoptAccelData data = first.current();
    data.RemoveKeyFromAll(packKey('N', Control));
    data.FindOrAdd(Id::Exit).keys = {packKey('N', Control)};
    first.SetCurrent(data);
    ASSERT_TRUE(first.ApplyAndSave());

    const CoptAccelDataMgr second = manager();
    EXPECT_EQ(second.MenuKeyText(Id::Exit), "Ctrl+N");
    EXPECT_EQ(second.MenuKeyText(Id::New), "");
    EXPECT_EQ(second.defaults(), first.defaults());
}

using namespace std::string_literals;
const std::string head = "\x8F\xA0\x0A\xF8"s;
const std::string copyWithA = "\x22\xE1\0\0\x41\0\x0B\0"s, newWithA = "\0\xE1\0\0\x41\0\x0B\0"s,
                  copyWithPlainB = "\x22\xE1\0\0\x42\0\x03\0"s, unknownWithF5 = "\x01\0\0\0\x74\0\x03\0"s;

TEST_F(AcceleratorManager, ReadsOnlySoundRecords)
{
    write(head + "\x04\0\0\0"s + copyWithA + newWithA + copyWithPlainB + unknownWithF5 + "more");
    const CoptAccelDataMgr keyboard = manager();
    ASSERT_EQ(keyboard.current().commands.size(), 2u);
    EXPECT_THAT(keyboard.current().FindParamByCommand(Id::Copy)->keys, ElementsAre(packKey('A', Control)));
    EXPECT_THAT(keyboard.current().FindParamByCommand(Id::New)->keys, IsEmpty());
}

TEST_F(AcceleratorManager, ADamagedFileLeavesTheShippedKeys)
{
    for (const std::string& bytes : {""s, "text"s, head, head + "\x03\0\0\0"s + copyWithA + newWithA,
                                     head + "\xFF\xFF\xFF\xFF"s + copyWithA}) {
        write(bytes);
        EXPECT_EQ(manager().current(), manager().defaults()) << bytes.size();
    }
}

TEST_F(AcceleratorManager, TypingKeysNeedAModifier)
{
    namespace Key = platform::VirtualKey;
    namespace Flag = platform::KeyFlag;
    const struct
    {
        unsigned code, modifiers;
        bool valid;
    } cases[] = {
        {'F', Control, true},   {'F', Flag::Shift, false},        {'F', 0, false},
        {Key::F1 + 4, 0, true}, {Key::Escape, 0, true},           {Key::Tab, Control, false},
        {Key::Enter, 0, false}, {Key::Enter, Flag::Shift, true},  {Key::Pad0 + 9, Flag::Alt, true},
        {0x6C, Control, false}, {Key::Space, Flag::Shift, false}, {Key::Down, Flag::Shift, true},
    };
    for (const auto& [code, modifiers, valid] : cases)
        EXPECT_EQ(CoptAccelDataMgr::IsValidKey(packKey(code, modifiers)), valid) << code << ' ' << modifiers;
    EXPECT_FALSE(CoptAccelDataMgr::IsValidKey('F' | (Flag::VirtualKey | Flag::Control) << 16));
    EXPECT_FALSE(CoptAccelDataMgr::IsValidKey(packKey('F', Control) | 1u << 24));
}

} // namespace
