// Removes tags from a document before it is parsed: those that a catalogue lists because they neither split
// sentences nor should appear in them. The text between the tags stays, every other byte too.
#pragma once

#include "client/data/sgml/tag_table.h"

#include <string>
#include <string_view>

class CTagFilter
{
public:
    explicit CTagFilter(const platform::Path& table) : removed(table) {}
    std::string Apply(std::string_view document) const;

private:
    CSpExtTagTbl removed;
};
