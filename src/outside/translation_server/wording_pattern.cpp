#include "outside/translation_server/wording_pattern.h"

namespace translation {

namespace {

// Where the pattern's first group or character ends.
std::size_t groupEnd(std::u16string_view pattern)
{
    std::size_t depth = 0, at = 0;
    do {
        depth += pattern[at] == u'(' ? 1 : 0;
        depth -= pattern[at] == u')' ? 1 : 0;
        ++at;
    } while (depth > 0);
    return at;
}

} // namespace

std::size_t lengthCovered(std::u16string_view pattern, std::u16string_view text)
{
    if (pattern.empty())
        return 0;
    if (pattern[0] != u'(') {
        if (text.empty() || text[0] != pattern[0])
            return Text::npos;
        const std::size_t rest = lengthCovered(pattern.substr(1), text.substr(1));
        return rest == Text::npos ? rest : rest + 1;
    }
    const std::size_t end = groupEnd(pattern);
    const std::u16string_view behind = pattern.substr(end);
    std::size_t best = Text::npos;
    for (std::size_t from = 1; from < end;) {
        std::size_t to = from;
        while (pattern[to] != u'|' && to + 1 < end)
            to += pattern[to] == u'(' ? groupEnd(pattern.substr(to)) : 1;
        const Text whole = Text(pattern.substr(from, to - from)) + Text(behind);
        if (const std::size_t length = lengthCovered(whole, text);
            length != Text::npos && (best == Text::npos || length > best))
            best = length;
        from = to + 1;
    }
    return best;
}

void addFirstCharacters(std::u16string_view pattern, std::unordered_set<char16_t>& first)
{
    if (pattern.empty())
        return;
    if (pattern[0] != u'(') {
        first.insert(pattern[0]);
        return;
    }
    const std::size_t end = groupEnd(pattern);
    for (std::size_t from = 1; from < end;) {
        std::size_t to = from;
        while (pattern[to] != u'|' && to + 1 < end)
            to += pattern[to] == u'(' ? groupEnd(pattern.substr(to)) : 1;
        addFirstCharacters(Text(pattern.substr(from, to - from)) + Text(pattern.substr(end)), first);
        from = to + 1;
    }
}

} // namespace translation
