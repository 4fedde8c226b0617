// The inline elements inside one sentence of a tagged document. The text model hides their tags and keeps an
// element and its content together in translation.
#pragma once

#include "client/data/sgml/tag_table.h"

#include <cstddef>
#include <string_view>
#include <vector>

struct CPosData
{
    std::size_t start = 0, length = 0;
    bool isPresent() const { return length > 0; }
    std::size_t end() const { return start + length; }
};

struct CTagPhrase
{
    CPosData startTag, content, endTag; // a tag that lies outside the sentence is not present
    bool isPaired = false;              // an element with content; otherwise a tag alone
};

// In the order in which the phrases end. An element whose start or end lies in another sentence reaches to
// the beginning or end of this one.
std::vector<CTagPhrase> findTagPhrases(std::string_view sentence, const CSpExtTagTbl& translated);

namespace sgml {

// The name in "<name" or "</name", also that of comments; empty when `text` begins otherwise.
std::string_view tagName(std::string_view text);
// Of the tag that begins `text`, without the white space after it; 0 when there is none or it has no end.
// What is embedded counts as one tag.
std::size_t tagLength(std::string_view text);
// Of a comment, picture or formula that begins `text`, with everything in it; otherwise 0.
std::size_t embeddedLength(std::string_view text);

} // namespace sgml
