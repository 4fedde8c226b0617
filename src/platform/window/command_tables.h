// The tables that menus, tool bars and accelerators are made from. Plain data without Qt: the keyboard
// settings read them too. Texts carry "&" before their access key and no key text: that comes from the
// accelerators in force.
#pragma once

#include "platform/window/command_id.h"
#include "platform/window/keys.h"

#include <string>
#include <vector>

struct MenuItem
{
    CommandId command{}; // none with a text: a sub-menu; none without: a separator
    std::u16string text;
    std::vector<MenuItem> items;

    bool isSeparator() const { return command == CommandId{} && text.empty(); }
    bool isSubMenu() const { return command == CommandId{} && !text.empty(); }
};

using Menu = std::vector<MenuItem>;

struct ToolBarTable
{
    int id; // also the object name under which the bar's place is stored
    std::u16string title;
    std::vector<CommandId> buttons; // none: a separator
};

struct Accelerator
{
    platform::PackedKey key;
    CommandId command;
};

// What the program says of a command: in the status line, and as the name of its button.
struct CommandText
{
    CommandId command;
    std::u16string prompt;
    std::u16string name;
};
