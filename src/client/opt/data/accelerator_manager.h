// The keys of the program's commands: the shipped ones, those the user gave, and the file that keeps them.
//
// The application makes one at its start, from the edition's menus and keys. All menus share one assignment:
// a key belongs to one command, and only commands that some menu holds have keys. Who shows menus asks
// MenuKeyText() each time, and hands GetAccelTableForMenu() to platform::setAccelerators() again after
// ApplyAndSave().
//
// Keyboard files (.acl), little-endian: u32 0xF80AA08F, u32 number of records; for each: u32 command, u32
// packed key (platform/window/keys.h). A command's records stand together, the key that menus show first.
#pragma once

#include "client/opt/data/accelerator_data.h"
#include "platform/files/path.h"

#include <map>

class CoptAccelDataMgr
{
public:
    using Menus = std::map<int, Menu>; // by number, see MenuNumber
    using Tables = std::map<int, std::vector<Accelerator>>;

    // Reads the user's file; the shipped keys hold when it is missing or damaged.
    CoptAccelDataMgr(const Menus&, const Tables& shipped, platform::Path userFile);

    const CoptAccelData& defaults() const { return shipped; }
    const CoptAccelData& current() const { return assignments; }
    const CoptAccelMenuData& commandNames() const { return names; }

    void SetCurrent(CoptAccelData data) { assignments = std::move(data); }
    // Stores them for the next start; false when the file could not be written.
    [[nodiscard]] bool ApplyAndSave() const;

    // Empty for a menu without keys of its own.
    std::vector<Accelerator> GetAccelTableForMenu(int menu) const;
    std::string MenuKeyText(CommandId) const; // "Ctrl+T"

    // Whether a command can have this key: letters and the like need a modifier.
    static bool IsValidKey(platform::PackedKey);
    [[nodiscard]] static bool SaveFile(const platform::Path&, const CoptAccelData&);
    // False for a file that is no keyboard file; the data is empty then. Keys that cannot be, or that an
    // earlier command has, are left out.
    [[nodiscard]] static bool LoadFile(const platform::Path&, CoptAccelData&);

private:
    void buildNames(const Menu&);
    void removeCommandsNotInMenus(CoptAccelData&) const;

    platform::Path userFile;
    CoptAccelMenuData names;
    std::map<int, std::vector<CommandId>> menuCommands;
    CoptAccelData shipped, assignments;
};
