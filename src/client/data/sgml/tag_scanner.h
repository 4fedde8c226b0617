// Finds where a tag ends. Attributes are read over; as in the pages of today their names can have any form
// and their values may be long, empty or without quotes.
#pragma once

#include <cstddef>
#include <string_view>

namespace sgml {

struct TagEnd
{
    enum class Kind {
        Closed,
        SelfClosed, // "/>"
        Faulty,     // closed, but the attributes make no sense
        Repaired,   // a closing quote is missing; the tag ends at the first ">"
        Broken,     // no end before the next tag or paragraph; text goes on at `position`
        Truncated,  // the document ends first
    };
    Kind kind;
    std::size_t position; // behind the tag and the white space after it

    bool isSound() const { return kind == Kind::Closed || kind == Kind::SelfClosed; }
};

// `nameEnd` is the position behind the element's name.
TagEnd findTagEnd(std::string_view text, std::size_t nameEnd);

// The position behind the tag alone, without the white space after it; npos when it has no end.
std::size_t findBareTagEnd(std::string_view text, std::size_t nameEnd);

} // namespace sgml
