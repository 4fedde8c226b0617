// The translation styles of both directions. A style is a named set of translation settings in an ini file of
// its own: in the user's style folder, and, when it came with the program, also in the installation's.
//
// Names are code page 932. They also reach the editor inside documents, so a name that is no plain file name
// never becomes a path.
#pragma once

#include "platform/files/path.h"

#include <array>
#include <string>
#include <string_view>
#include <vector>

namespace StyleFlag {
enum : int { None = 1, System = 2, User = 4, Any = 7 }; // None: the entry that stands for no style
}

std::string emptyStyleName(); // "<スタイルなし>", kept in the file "#default#.ini"

class CdataStyleInfo
{
public:
    CdataStyleInfo(std::string name, int direction, int flags)
        : name(std::move(name)), kind(direction), flagBits(flags)
    {}
    const std::string& GetName() const { return name; }
    std::string GetFileName() const;
    int direction() const { return kind; }
    int flags() const { return flagBits; }

private:
    std::string name;
    int kind, flagBits;
};

class CdataStyleInfoList
{
public:
    static constexpr std::size_t LongestName = 128; // bytes
    static bool IsValidNameLength(std::string_view name) { return name.size() <= LongestName; }
    // Whether a file can have this name.
    static bool IsValidName(std::string_view name);

    // By direction.
    void SetFolders(std::array<platform::Path, 2> user, std::array<platform::Path, 2> installed);

    void RemoveAll() { styles.clear(); }
    void Add(std::string_view name, int direction, int flags);
    // False for a name that is no style file's.
    bool AddFromFileName(std::string_view fileName, int direction, int flags);
    void Remove(std::string_view name, int direction);

    const std::vector<CdataStyleInfo>& all() const { return styles; }
    int CountKind(int direction) const;
    bool ContainsFileName(std::string_view fileName, int direction) const;
    bool Find(std::string_view name, int direction, int flagMask) const;
    std::u16string GetLocationText(std::string_view name, int direction) const; // where it comes from

    // Empty for an impossible name, or when a mask is given and no such style is listed.
    platform::Path GetStyleFilePath(std::string_view name, int direction, int flagMask = 0) const;
    platform::Path GetSystemStyleFilePath(std::string_view name, int direction) const;
    bool StyleFileExists(std::string_view name, int direction) const;
    // "base", "base2", "base3" …, or from "base1" on: the first that has no file. The number stands behind
    // the name, or in `format` at %d, with the name at %s.
    std::string MakeUniqueName(std::string_view base, int direction, bool alwaysNumber = false,
                               std::string_view format = "%s%d") const;
    // To be called when the settings are safe in the new name's file: lists that name and deletes the old
    // file. False when the names are equal, the new file is missing or the old one cannot be deleted; then
    // the old style stays.
    [[nodiscard]] bool Rename(std::string_view oldName, std::string_view newName, int direction);

private:
    std::vector<CdataStyleInfo>::const_iterator find(std::string_view name, int direction) const;
    std::vector<CdataStyleInfo> styles;
    std::array<platform::Path, 2> userFolders, installedFolders;
};
