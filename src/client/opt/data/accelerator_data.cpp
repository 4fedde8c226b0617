/*
 * Linear searches over plain vectors, which keep commands and menus in the order in which they
 * were added. The Find functions hand out pointers into those vectors, and the FindOrAdd functions
 * references, so appending another entry can leave earlier results dangling.
 */
#include "client/opt/data/accelerator_data.h"

#include <algorithm>

const CoptAccelParam* CoptAccelData::FindParamByCommand(CommandId command) const
{
    const auto found = std::ranges::find(commands, command, &CoptAccelParam::command);
    return found == commands.end() ? nullptr : &*found;
}

// Should two commands hold the key, the one that stands earlier in the list answers.
const CoptAccelParam* CoptAccelData::FindParamByKey(platform::PackedKey key) const
{
    const auto found = std::ranges::find_if(commands, [key](const CoptAccelParam& entry) {
        return std::ranges::find(entry.keys, key) != entry.keys.end();
    });
    return found == commands.end() ? nullptr : &*found;
}

CoptAccelParam& CoptAccelData::FindOrAdd(CommandId command)
{
    const auto found = std::ranges::find(commands, command, &CoptAccelParam::command);
    // A new entry starts with the command alone and an empty key list.
    return found == commands.end() ? commands.emplace_back(command) : *found;
}

// A command that loses its last key stays in the list, with no keys.
void CoptAccelData::RemoveKeyFromAll(platform::PackedKey key)
{
    for (CoptAccelParam& entry : commands)
        std::erase(entry.keys, key);
}

bool CoptAccelMenuParam::contains(CommandId command) const
{
    return std::ranges::find(elements, command, &CoptAccelMenuElement::command) != elements.end();
}

bool CoptAccelMenuData::contains(CommandId command) const
{
    return std::ranges::any_of(categories,
                               [command](const auto& category) { return category.contains(command); });
}

CoptAccelMenuParam& CoptAccelMenuData::FindOrAdd(const std::u16string& category)
{
    const auto found = std::ranges::find(categories, category, &CoptAccelMenuParam::name);
    return found == categories.end() ? categories.emplace_back(category) : *found;
}

// The names come in menu order, and an empty list means that no menu has the command.
std::vector<std::u16string> CoptAccelMenuData::GetCommandNames(CommandId command) const
{
    std::vector<std::u16string> names;
    for (const CoptAccelMenuParam& category : categories)
        for (const CoptAccelMenuElement& element : category.elements)
            if (element.command == command)
                names.push_back(u"[" + category.name + u"] " + element.text);
    return names;
}
