/*
 * Finds where comments, instructions and ignored sections end, and which line a position is on.
 * The searches keep no state and return the position just behind the closing characters.
 * LineCounter remembers its last position and counts on from there.
 */
#include "client/data/sgml/markup.h"

#include <algorithm>

namespace sgml {

std::size_t spaceEnd(std::string_view text, std::size_t start)
{
    while (start < text.size() && isSpace(text[start]))
        ++start;
    return start;
}

std::size_t commentEnd(std::string_view text, std::size_t start)
{
    // Moves on by one character only, so that "--->" is closed by its second and third hyphen.
    for (; (start = text.find("--", start)) != std::string_view::npos; ++start) {
        const std::size_t close = spaceEnd(text, start + 2);
        if (close < text.size() && text[close] == '>')
            return close + 1;
    }
    return start;
}

std::size_t nestedCommentEnd(std::string_view text, std::size_t start)
{
    int depth = 1;
    for (std::size_t mark = start; (mark = text.find("--", mark)) != std::string_view::npos;) {
        std::size_t opening = mark;
        while (opening > start && isSpace(text[opening - 1]))
            --opening;
        const std::size_t close = spaceEnd(text, mark + 2);
        // Blanks before the "--" were passed over, so "<! --" opens a level too. The bound keeps
        // the "<!" within the content.
        if (opening >= start + 2 && text.substr(opening - 2, 2) == "<!") {
            ++depth;
            mark += 2;
        } else if (close == text.size() || text[close] != '>') {
            ++mark;
        } else if (--depth == 0) {
            return close + 1;
        } else {
            mark = close + 1;
        }
    }
    // Some level stayed open, so the plain rule decides: in "<!-- a <!-- b -->" the only "-->"
    // ends the comment.
    return commentEnd(text, start);
}

std::size_t instructionEnd(std::string_view text, std::size_t start)
{
    const std::string_view rest = text.substr(start);
    const bool isPhp = rest.starts_with("<?php") || rest.starts_with("<?=");
    const std::size_t end = text.find(isPhp ? "?>" : ">", start + 2);
    // Unfinished PHP takes the rest of the text, while other instructions report npos.
    if (end == std::string_view::npos)
        return isPhp ? text.size() : end;
    return end + (isPhp ? 2 : 1);
}

std::size_t ignoredSectionEnd(std::string_view text, std::size_t start)
{
    // One step at a time, so "]]]>" is recognised from its second bracket.
    for (int depth = 1; (start = text.find_first_of("<]", start)) != std::string_view::npos; ++start) {
        const std::string_view found = text.substr(start, 3);
        depth += found == "<![" ? 1 : found == "]]>" ? -1 : 0;
        if (depth == 0)
            return start + 3;
    }
    return start;
}

int LineCounter::lineAt(std::size_t position)
{
    position = std::min(position, text.size());
    // A question about an earlier position starts the count again from the beginning.
    if (position < counted)
        counted = lineFeeds = carriageReturns = 0;
    const std::string_view passed = text.substr(counted, position - counted);
    lineFeeds += static_cast<std::size_t>(std::count(passed.begin(), passed.end(), '\n'));
    carriageReturns += static_cast<std::size_t>(std::count(passed.begin(), passed.end(), '\r'));
    counted = position;
    return 1 + static_cast<int>(std::max(lineFeeds, carriageReturns)); // CR LF is one
}

bool isJisEscape(std::string_view rest)
{
    if (!rest.starts_with('\x1B'))
        return false;
    for (const char* escape : {"\x1B$@", "\x1B$B", "\x1B(B", "\x1B(H", "\x1B(J"})
        if (rest.starts_with(escape))
            return true;
    return false;
}

} // namespace sgml
