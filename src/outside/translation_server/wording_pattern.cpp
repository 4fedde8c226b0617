/*
 * Fits text to a pattern by trying the alternatives of a group in turn, each followed by all that
 * stands behind the group. That remainder is a chain of Rest nodes on the call stack, so the
 * matcher copies no text. Brackets in a pattern have to be balanced, because groupEnd() counts
 * them without looking for the pattern's end.
 */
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

// What a pattern has behind the group that is being read.
struct Rest
{
    std::u16string_view pattern;
    const Rest* behind;
};

std::size_t lengthCovered(std::u16string_view pattern, const Rest* rest, std::u16string_view text,
                          std::size_t covered)
{
    while (pattern.empty() || pattern[0] != u'(') {
        if (pattern.empty()) {
            if (!rest)
                return covered;
            pattern = rest->pattern;
            rest = rest->behind;
            continue;
        }
        if (covered == text.size() || text[covered] != pattern[0])
            return Text::npos;
        pattern.remove_prefix(1);
        ++covered;
    }
    const std::size_t end = groupEnd(pattern);
    const Rest behind{pattern.substr(end), rest};
    std::size_t best = Text::npos;
    // The longest fit wins, not the first: "(a|ab)" covers 2 characters of "abc". An empty
    // alternative counts as well: the last one of "(a|)" runs from 3 to 3.
    for (std::size_t from = 1; from < end;) {
        std::size_t to = from;
        while (pattern[to] != u'|' && to + 1 < end)
            to += pattern[to] == u'(' ? groupEnd(pattern.substr(to)) : 1;
        if (const std::size_t length = lengthCovered(pattern.substr(from, to - from), &behind, text, covered);
            length != Text::npos && (best == Text::npos || length > best))
            best = length;
        from = to + 1;
    }
    return best;
}

} // namespace

std::size_t lengthCovered(std::u16string_view pattern, std::u16string_view text)
{
    return lengthCovered(pattern, nullptr, text, 0);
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
        // What follows the group is joined on because an alternative can be empty: "(a|)b" gives
        // both a and b.
        addFirstCharacters(Text(pattern.substr(from, to - from)) + Text(pattern.substr(end)), first);
        from = to + 1;
    }
}

} // namespace translation
