// No letter belongs to two commands of one menu, or Alt with it would choose neither.
#pragma once

#include "platform/window/command_ids.h"
#include "platform/window/command_tables.h"

#include <gtest/gtest.h>

#include <set>

inline void checkAccessKeys(const Menu& menu, const std::string& place)
{
    std::set<char16_t> taken;
    for (const MenuItem& item : menu) {
        const std::size_t mark = item.text.find(u'&');
        if (mark != std::u16string::npos) {
            EXPECT_TRUE(taken.insert(item.text[mark + 1]).second)
                << place << ": " << commandNumber(item.command);
        }
        checkAccessKeys(item.items, place + '/' + std::to_string(&item - menu.data()));
    }
}
