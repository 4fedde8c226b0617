// The markup between two sentences that become one: "</li>\n<li>" goes, as both are one item then; what the
// page cannot do without moves behind the sentence.
#pragma once

#include "client/data/sgml/tag_table.h"

#include <string>
#include <string_view>

namespace sgml {

struct JoinedMarkup
{
    std::string inside; // stays between the two: blanks and tags that may stand in a sentence
    std::string behind; // or everything that is left
};

JoinedMarkup joinMarkup(std::string_view between, const CSpExtTagTbl& inlineTags);

} // namespace sgml
