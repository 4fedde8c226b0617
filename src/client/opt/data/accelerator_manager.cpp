/*
 * Merges the keys of several menus into one assignment, replaces it with the user's file when that
 * can be read, and derives each menu's accelerator table from it. The constructor has to gather
 * the menu names first, because they decide which commands may keep keys. Shipped keys and file
 * records both enter through addKey(), which refuses keys that are taken or not allowed. Later
 * changes arrive whole through SetCurrent() and reach the disk with ApplyAndSave().
 */
#include "client/opt/data/accelerator_manager.h"

#include "common/edition.h"
#include "outside/kelpra/kelpra.h"
#include "platform/files/file.h"
#include "platform/window/command_ids.h"

#include <algorithm>

using platform::PackedKey;
namespace Key = platform::VirtualKey;
namespace KeyFlag = platform::KeyFlag;

namespace {

// The order counts where two of them give one key to different commands: the first keeps it.
constexpr int menusWithKeys[] = {MenuNumber::EnglishDocument, MenuNumber::JapaneseDocument,
                                 MenuNumber::NoDocument};

constexpr std::uint32_t fileMark = 0xF80AA08F;
constexpr std::size_t wordSize = 4, headSize = 2 * wordSize, recordSize = 2 * wordSize;
// In bytes; handed to readFile() as the limit for a keyboard file.
constexpr std::size_t largestFile = 1 << 20;

bool isBetween(unsigned code, unsigned first, unsigned last)
{
    return code >= first && code <= last;
}

// In the order in which a command's keys are listed; menus show the first.
int sortOrder(PackedKey key)
{
    struct Range
    {
        unsigned first, last;
        int order;
    };
    static constexpr Range ranges[] = {
        {Key::Escape, Key::Escape, 0},
        {Key::F1, Key::F24, 100},
        {'A', 'Z', 200},
        {'0', '9', 300},
        {Key::Space, Key::Space, 400},
        {Key::Enter, Key::Enter, 410},
        {Key::Backspace, Key::Backspace, 420},
        {Key::Insert, Key::Delete, 430},
        {Key::End, Key::Home, 440},
        {Key::PageUp, Key::PageDown, 450},
        {Key::Left, Key::Down, 460},
        {Key::PadMultiply, Key::PadAdd, 500},
        {Key::PadSubtract, Key::PadDivide, 510},
        {Key::Pad0, Key::Pad0 + 9, 520},
    };
    // Modifiers play no part: 'C' gives 200 + 2 = 202 and '1' gives 300 + 1 = 301, so a letter
    // comes before a digit whatever is held down with it. Codes outside the ranges go last with
    // 999.
    const unsigned code = platform::virtualKeyOf(key);
    for (const Range& range : ranges)
        if (isBetween(code, range.first, range.last))
            return range.order + static_cast<int>(code - range.first);
    return 999;
}

bool isRecentFile(CommandId command)
{
    return command >= CommandId::FirstRecentFile && command <= CommandId::LastRecentFile;
}

// "翻訳(&R)..." is the command "翻訳".
std::u16string nameOf(const MenuItem& item)
{
    // Without a "(&" find() returns npos, and substr() then takes the whole text.
    return item.text.substr(0, item.text.find(u"(&"));
}

// Walks sub-menus recursively, with the names passed on the way as prefix. A command that the
// category already has keeps its first name, which also prevents doubles when two menus feed a
// category of the same name. Recent files get no name, so removeCommandsNotInMenus() later drops
// any keys they have.
void addNames(const Menu& menu, const std::u16string& prefix, CoptAccelMenuParam& category)
{
    for (const MenuItem& item : menu) {
        const std::u16string name = prefix.empty() ? nameOf(item) : prefix + u" / " + nameOf(item);
        if (item.isSubMenu())
            addNames(item.items, name, category);
        else if (!item.isSeparator() && !isRecentFile(item.command) && !category.contains(item.command))
            category.elements.push_back({item.command, name});
    }
}

// Adds a command once even if it stands in several sub-menus; otherwise GetAccelTableForMenu()
// would list its keys twice.
void collectCommands(const Menu& menu, std::vector<CommandId>& commands)
{
    for (const MenuItem& item : menu) {
        if (item.isSubMenu())
            collectCommands(item.items, commands);
        else if (!item.isSeparator() && std::ranges::find(commands, item.command) == commands.end())
            commands.push_back(item.command);
    }
}

void addKey(CoptAccelData& data, CommandId command, PackedKey key)
{
    // The command gets its entry even when the key is refused below. The reference stays valid
    // because nothing is appended to the commands before it is used.
    CoptAccelParam& entry = data.FindOrAdd(command);
    if (!data.FindParamByKey(key) && CoptAccelDataMgr::IsValidKey(key))
        entry.keys.push_back(key);
}

// Reads from the highest byte down, so the bytes 8F A0 0A F8 give 0xF80AA08F. The caller must make
// sure that four bytes are there. The cast keeps bytes from 0x80 up from being sign-extended into
// the rest of the word.
std::uint32_t wordAt(std::string_view bytes, std::size_t position)
{
    std::uint32_t word = 0;
    for (std::size_t i = wordSize; i-- > 0;)
        word = word << 8 | static_cast<unsigned char>(bytes[position + i]);
    return word;
}

void appendWord(std::string& bytes, std::uint32_t word)
{
    for (int shift = 0; shift < 32; shift += 8)
        bytes += static_cast<char>(word >> shift);
}

} // namespace

CoptAccelDataMgr::CoptAccelDataMgr(const Menus& menus, const Tables& tables, platform::Path file)
    : userFile(std::move(file))
{
    for (const int number : menusWithKeys) {
        if (const auto table = tables.find(number); table != tables.end())
            for (const Accelerator& accelerator : table->second)
                addKey(shipped, accelerator.command, accelerator.key);
        if (const auto menu = menus.find(number); menu != menus.end()) {
            buildNames(menu->second);
            collectCommands(menu->second, menuCommands[number]);
        }
    }
    // Sorting is for the shipped keys alone: keys from the user's file keep their order, since the
    // first is the one that menus show. Being stable, the sort leaves keys with the same code but
    // different modifiers as the tables gave them.
    for (CoptAccelParam& entry : shipped.commands)
        std::ranges::stable_sort(entry.keys, {}, sortOrder);
    // Has to wait until all menus are read, or commands of a later menu would lose their keys.
    removeCommandsNotInMenus(shipped);

    // On failure LoadFile() leaves the assignment empty, so the shipped keys replace it whole and
    // are never mixed with part of a file.
    if (LoadFile(userFile, assignments))
        removeCommandsNotInMenus(assignments);
    else
        assignments = shipped;
}

void CoptAccelDataMgr::buildNames(const Menu& menu)
{
    for (const MenuItem& item : menu)
        if (item.isSubMenu())
            addNames(item.items, {}, names.FindOrAdd(nameOf(item)));
}

void CoptAccelDataMgr::removeCommandsNotInMenus(CoptAccelData& data) const
{
    std::erase_if(data.commands,
                  [this](const CoptAccelParam& entry) { return !names.contains(entry.command); });
}

bool CoptAccelDataMgr::ApplyAndSave() const
{
    return SaveFile(userFile, assignments);
}

std::vector<Accelerator> CoptAccelDataMgr::GetAccelTableForMenu(int menu) const
{
    std::vector<Accelerator> table;
    const auto commands = menuCommands.find(menu);
    if (commands == menuCommands.end())
        return table;
    // Goes by the menu's own commands, so a key whose command is missing from this menu does
    // nothing there although the assignment is shared.
    for (const CommandId command : commands->second)
        if (const CoptAccelParam* entry = assignments.FindParamByCommand(command))
            for (const PackedKey key : entry->keys)
                table.push_back({key, command});
    return table;
}

std::string CoptAccelDataMgr::MenuKeyText(CommandId command) const
{
    const CoptAccelParam* entry = assignments.FindParamByCommand(command);
    return entry && !entry->keys.empty() ? platform::keyText(entry->keys.front()) : std::string();
}

bool CoptAccelDataMgr::IsValidKey(PackedKey key)
{
    // The flags sit above the low 16 bits of the packed key. Both flags in `always` must be set,
    // and any bit above the lowest five makes the key invalid.
    constexpr unsigned always = KeyFlag::VirtualKey | KeyFlag::NoInvert, allFlags = 0x1F;
    const unsigned flags = key >> 16, code = platform::virtualKeyOf(key);
    if (flags > allFlags || (flags & always) != always)
        return false;
    if (code == Key::Escape || isBetween(code, Key::F1, Key::F24))
        return true;
    // Shift alone is not enough for these keys: Shift+A is refused, while Ctrl+A and Ctrl+Shift+A
    // pass.
    if (isBetween(code, '0', '9') || isBetween(code, 'A', 'Z') || isBetween(code, Key::Pad0, Key::PadAdd) ||
        isBetween(code, Key::PadSubtract, Key::PadDivide) || code == Key::Space)
        return flags & (KeyFlag::Control | KeyFlag::Alt);
    // Here Shift alone will do, so Shift+Insert passes and a bare Insert does not.
    if (isBetween(code, Key::PageUp, Key::Down) || isBetween(code, Key::Insert, Key::Delete) ||
        code == Key::Backspace || code == Key::Enter)
        return flags & (KeyFlag::Control | KeyFlag::Alt | KeyFlag::Shift);
    return false;
}

// Commands without keys leave no record, so they are absent after loading. Three keys in all make
// a file of 8 + 3 * 8 = 32 bytes.
bool CoptAccelDataMgr::SaveFile(const platform::Path& file, const CoptAccelData& data)
{
    std::string records;
    for (const CoptAccelParam& entry : data.commands)
        for (const PackedKey key : entry.keys) {
            appendWord(records, static_cast<std::uint32_t>(entry.command));
            appendWord(records, key);
        }
    std::string bytes;
    appendWord(bytes, fileMark);
    appendWord(bytes, static_cast<std::uint32_t>(records.size() / recordSize));
    return !platform::replaceFile(file, bytes + records);
}

bool CoptAccelDataMgr::LoadFile(const platform::Path& file, CoptAccelData& data)
{
    data = {};
    std::string bytes;
    // readFile() returns true on failure. The size is checked before the mark, because wordAt()
    // does not check bounds itself.
    if (platform::readFile(file, bytes, largestFile) || bytes.size() < headSize ||
        wordAt(bytes, 0) != fileMark)
        return false;
    const std::size_t count = wordAt(bytes, wordSize);
    // Dividing the space that is there avoids a product that could overflow with a huge count. A
    // file of 24 bytes has room for (24 - 8) / 8 = 2 records, so a count of 3 is refused; bytes
    // after the counted records are ignored.
    if (count > (bytes.size() - headSize) / recordSize) {
        TRACE_LINE(TraceLevel::Warning, "keyboard file is cut short: " + file.string());
        return false;
    }
    for (std::size_t i = 0; i < count; ++i) {
        const std::size_t at = headSize + i * recordSize;
        addKey(data, static_cast<CommandId>(wordAt(bytes, at)), wordAt(bytes, at + wordSize));
    }
    // A count of zero is a success too: a user who removed all keys does not get the shipped ones
    // back.
    return true;
}
