// All keys with the names of their commands: once for each menu that has the command.
#pragma once

#include "client/opt/data/accelerator_data.h"
#include "platform/files/path.h"

#include <array>

using KeyListRow = std::array<std::u16string, 3>; // key, menu, command
extern const KeyListRow keyListHeading;

std::vector<KeyListRow> listKeys(const CoptAccelData& keys, const CoptAccelMenuData& names);

// In columns, or with commas between the values for a ".csv" file; code page 932 with the heading first.
[[nodiscard]] bool WriteKeyList(const platform::Path& file, const std::vector<KeyListRow>& rows);
