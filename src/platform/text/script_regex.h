// Regular expressions in the dialect that the find dialog's users know from scripting: a small grammar reader
// that writes PCRE2. Unknown escapes are the letter itself, `\v` is U+000B, groups open only with "(", "(?:",
// "(?=" and "(?!", "$" matches only at the very end, and `\w \d \b \s` stay ASCII. Everything else is an
// error. A compiled pattern can be used by several threads. Without one, nothing matches.
#pragma once

#include <cstddef>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

class ScriptRegex
{
public:
    enum class Status { Ok, BadPattern, LimitReached };
    struct Range
    {
        std::size_t start = 0, length = 0; // UTF-16 units
    };
    struct Match
    {
        Range whole;
        std::vector<std::optional<Range>> groups; // group 1 first; none for a group that took no part
    };

    ScriptRegex();
    ~ScriptRegex();
    ScriptRegex(ScriptRegex&&) noexcept;
    ScriptRegex& operator=(ScriptRegex&&) noexcept;

    [[nodiscard]] Status compile(std::u16string_view pattern, bool ignoreCase, bool multiline = false);
    // The first match at or behind `from`; "^" and `\b` see the text before it. None with Status::Ok: no
    // match.
    std::optional<Match> find(std::u16string_view text, std::size_t from, Status& status) const;
    // $1 to $99, $&, $`, $' and $$ filled for one match.
    static std::u16string expand(std::u16string_view replacement, std::u16string_view text,
                                 const Match& match);

private:
    struct State;
    std::unique_ptr<State> state;
};

} // namespace platform
