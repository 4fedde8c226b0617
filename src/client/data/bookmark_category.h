// What bookmarks of one kind are called and drawn in. Settings hold the list that a new document starts with;
// each document has its own from then on.
#pragma once

#include <cstdint>
#include <string>

struct BookmarkCategory
{
    std::string name;
    std::uint32_t colour = 0; // red in the low byte, then green, then blue
    bool operator==(const BookmarkCategory&) const = default;
};
