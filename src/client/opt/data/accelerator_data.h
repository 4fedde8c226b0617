// Which keys run which commands, and the names under which the keyboard dialogs show commands. Plain values.
#pragma once

#include "platform/window/command_tables.h"

#include <string>
#include <vector>

struct CoptAccelParam
{
    CommandId command{};
    std::vector<platform::PackedKey> keys; // menus show the first one
    bool operator==(const CoptAccelParam&) const = default;
};

class CoptAccelData
{
public:
    std::vector<CoptAccelParam> commands; // each once; some have no key

    const CoptAccelParam* FindParamByCommand(CommandId) const; // null when there is none
    const CoptAccelParam* FindParamByKey(platform::PackedKey) const;
    CoptAccelParam& FindOrAdd(CommandId);
    void RemoveKeyFromAll(platform::PackedKey);
    bool operator==(const CoptAccelData&) const = default;
};

struct CoptAccelMenuElement
{
    CommandId command{};
    std::u16string text; // with the names of the sub-menus around it: "ツールバー / 標準"
};

struct CoptAccelMenuParam
{
    std::u16string name; // of the menu
    std::vector<CoptAccelMenuElement> elements;
    bool contains(CommandId) const;
};

class CoptAccelMenuData
{
public:
    std::vector<CoptAccelMenuParam> categories;

    bool contains(CommandId) const;
    CoptAccelMenuParam& FindOrAdd(const std::u16string& category);
    // "[編集] コピー" for each menu that has the command.
    std::vector<std::u16string> GetCommandNames(CommandId) const;
};
