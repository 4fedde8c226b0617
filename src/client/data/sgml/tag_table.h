// The tables that a catalogue names: lists of tags, one a line, read without regard to case.
//
// A tag may be written bare, with angle brackets or as an end tag. A line that names a tag twice ("<B></B>",
// "B /B") stands for an element with start and end tag; once ("BR"), for a tag of its own. "!--" is a
// comment, and
// "*:*" any name with a prefix ("o:p"). Empty lines and lines that begin with "#" say nothing.
#pragma once

#include "platform/files/path.h"

#include <string>
#include <string_view>
#include <unordered_map>

struct CExtTag
{
    bool isPaired = false;
};

class CSpExtTagTbl
{
public:
    CSpExtTagTbl() = default;
    // A file that cannot be read gives an empty table.
    explicit CSpExtTagTbl(const platform::Path& file);

    const CExtTag* Find(std::string_view name) const;
    bool isEmpty() const { return tags.empty(); }

private:
    std::unordered_map<std::string, CExtTag> tags; // by the name in small letters
};
