// Translates a pattern of the scripting dialect into the one of PCRE2; none when the dialect does not allow
// it. The result relies on PCRE2_MATCH_UNSET_BACKREF and on no other option of PCRE2's syntax.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace platform {

std::optional<std::u16string> translateScriptPattern(std::u16string_view pattern, bool multiline);

} // namespace platform
