// What the menus of all editions are put together from.
#pragma once

#include "platform/window/command_tables.h"

namespace EditionMenus {

// Of the document whose menus they are.
enum class Kind { None, English, Japanese, Web };

inline const MenuItem separator;
inline MenuItem subMenu(std::u16string text, Menu items)
{
    return {.text = std::move(text), .items = std::move(items)};
}
inline Menu operator+(Menu left, const Menu& right)
{
    left.insert(left.end(), right.begin(), right.end());
    return left;
}

Menu optionTranslations(Kind);
enum class Place { MenuBar, ContextMenu };
Menu phraseItems(Kind, Place);
Menu memorySearchesAndTags(); // ends with a separator
// The program removes it, with a separator behind it, while no files are shared.
MenuItem sharedFilesMenu();
MenuItem customizeMenu();

} // namespace EditionMenus
