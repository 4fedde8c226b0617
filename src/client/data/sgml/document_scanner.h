// Finds the tags and the text of a document. Nothing is copied or expanded: every item is a range of its
// bytes.
//
// Besides the markup of SGML it reads what pages of today hold: conditional comments, attributes of any name,
// long and empty values, tags that close themselves, a "<" that is only a character.
#pragma once

#include "client/data/sgml/error_log.h"
#include "client/data/sgml/names.h"

#include <vector>

struct CSgmlPos
{
    enum class Kind { Data, StartTag, EndTag, Comment };
    std::size_t offset = 0, length = 0; // a tag's range includes the white space behind it
    Kind kind = Kind::Data;
    sgml::Name name = sgml::noName;
    bool isClosed = false; // "<a/>", an element without content
};

namespace sgml {

// The items from `start` on; declarations and ignored sections are left out. A document that
// ends inside a tag or section has an error and what comes before it.
std::vector<CSgmlPos> scanDocument(std::string_view document, std::size_t start, NameTable& names,
                                   ErrorLog& errors);

} // namespace sgml
