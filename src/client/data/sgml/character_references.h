// Characters that a page names instead of writing them: "&eacute;", "&#233;", "&#xE9;".
#pragma once

#include <cstddef>
#include <string_view>

namespace sgml {

struct CharacterReference
{
    char32_t character = 0;
    std::size_t length = 0; // with "&" and ";"; 0: none that HTML knows
};

// The one at the start of `text`.
CharacterReference characterReference(std::string_view text);
// The one that lacks its ";", as in "&copy 2024". Browsers know the older names and numbers so too.
CharacterReference unfinishedReference(std::string_view text);

} // namespace sgml
