// What entries tell besides their texts: who made them, when, and from what.
#pragma once

#include "transmem/models/tm_entry.h"

// Of new entries, as the user has set it.
std::string CreatorOfNewEntries(); // code page 932
std::int64_t DateOfNewEntries();   // 0 when the date in the settings is none

// An entry in three lines, for questions about it.
std::u16string DescribeTmEntry(const mavo::TmEntry& entry);
