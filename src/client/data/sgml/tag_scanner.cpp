/*
 * Finds the end of a tag by walking from behind its name over attribute names, values and quotes,
 * so that a '>' in quotes does not end it. When a '<' or a missing quote shows that the end was
 * lost, repaired() falls back to the first '>' behind the name. The end that findTagEnd reports
 * includes the white space after the tag; findBareTagEnd takes it off and accepts no tag that is
 * broken or truncated.
 */
#include "client/data/sgml/tag_scanner.h"

#include "client/data/sgml/markup.h"
#include "platform/text/cp932.h"

#include <algorithm>

namespace sgml {

namespace {

constexpr std::size_t npos = std::string_view::npos;
// A longer value in quotes probably lacks its closing quote; see quotedEnd.
constexpr std::size_t usualValue = 1024;

class TagScanner
{
public:
    TagScanner(std::string_view text, std::size_t nameEnd) : text(text), nameEnd(nameEnd), position(nameEnd)
    {}

    TagEnd scan()
    {
        bool isFaulty = false;
        // `behindName` holds from a word to the next step, across white space, and only then does
        // '=' introduce a value.
        for (bool behindName = false;;) {
            position = spaceEnd(text, position);
            if (position == text.size())
                return {TagEnd::Kind::Truncated, position};
            const char c = text[position];
            // The next tag begins before this one ended. A '>' that repaired() still finds can
            // only stand in a quoted value.
            if (c == '<')
                return repaired(position);
            if (c == '>')
                return closed(isFaulty ? TagEnd::Kind::Faulty : TagEnd::Kind::Closed);
            if (c == '/') {
                const std::size_t close = spaceEnd(text, position + 1);
                const bool isNullEndTag = position == nameEnd; // "<b/text/"
                if (at(close) != '>' && isNullEndTag)
                    return {TagEnd::Kind::Closed, position + 1};
                // Moves to the '>' across white space, so "<br / >" is self-closed as well; any
                // other slash is skipped.
                position = at(close) == '>' ? close : position + 1;
                if (at(close) == '>')
                    return closed(isFaulty ? TagEnd::Kind::Faulty : TagEnd::Kind::SelfClosed);
                continue;
            }
            if (c == '=' && behindName) {
                position = spaceEnd(text, position + 1);
                // A value without quotes may contain slashes: in "<a href=x/>" the value is "x/"
                // and the tag is closed, not self-closed.
                if (!isQuote(position))
                    position = std::min(text.find_first_of(" \t\r\n<>", position), text.size());
            } else if (!isQuote(position)) {
                // A '=' without a name before it marks the tag as faulty, but the scan goes on to
                // find the end.
                isFaulty = isFaulty || c == '=';
                behindName = c != '=';
                position = wordEnd();
                continue;
            }
            behindName = false;
            if (isQuote(position)) {
                const std::size_t end = quotedEnd();
                if (end == npos)
                    return repaired(
                        std::min(blankLine(position, position + usualValue), position + usualValue));
                position = end;
            }
        }
    }

private:
    char at(std::size_t where) const { return where < text.size() ? text[where] : char(0); }
    bool isQuote(std::size_t where) const { return isOneOf("\"'", at(where)); }

    TagEnd closed(TagEnd::Kind kind) const { return {kind, spaceEnd(text, position + 1)}; }

    // The end of a tag that cannot reach beyond `limit`.
    TagEnd repaired(std::size_t limit) const
    {
        limit = std::min(limit, text.size());
        const std::size_t close = text.substr(0, limit).find('>', nameEnd);
        if (close != npos)
            return {TagEnd::Kind::Repaired, spaceEnd(text, close + 1)};
        // The limit can be a mere count of bytes and fall inside a two-byte character.
        return {TagEnd::Kind::Broken, spaceEnd(text, platform::characterStart(text, limit))};
    }

    // An attribute's name, a value on its own, or a comment.
    std::size_t wordEnd() const
    {
        if (text.substr(position, 2) == "--") {
            const std::string_view comment = text.substr(position + 2, usualValue);
            // The comment must close before the next '>' and within `usualValue` bytes; otherwise
            // "--" is an ordinary word.
            const std::size_t close = comment.substr(0, comment.find('>')).find("--");
            if (close != npos)
                return position + 2 + close + 2;
        }
        // Searching from `position + 1` takes at least one character, even a delimiter such as
        // '=', so the scan cannot stand still.
        return std::min(text.find_first_of(" \t\r\n=<>/\"'", position + 1), text.size());
    }

    std::size_t blankLine(std::size_t from, std::size_t to) const
    {
        const std::string_view part = text.substr(0, to);
        // Gives the line feed that is directly followed by another line break; a line of spaces is
        // not blank here.
        for (; (from = part.find('\n', from)) != npos; ++from)
            if (isOneOf("\r\n", at(from + 1)))
                return from;
        return npos;
    }

    // Behind the closing quote; npos when it is missing. Only quotes tell where a value ends, so a long one
    // or one with a blank line is believed when its end looks like the end of a value.
    std::size_t quotedEnd() const
    {
        const std::size_t close = text.find(text[position], position + 1);
        if (close == npos)
            return npos;
        const bool hasBlankLine = blankLine(position, close) != npos;
        if (!hasBlankLine && close - position <= usualValue)
            return close + 1;
        // A closing quote 1500 bytes on is accepted before white space, '/' or '>', but not before
        // a letter, where it more likely opens the next value.
        const bool endsLikeValue = isSpace(at(close + 1)) || isOneOf("/>", at(close + 1));
        // A '<' speaks against the value only together with a blank line; a long value without one
        // may hold tags.
        const bool holdsTag = hasBlankLine && text.substr(position, close - position).find('<') != npos;
        return endsLikeValue && !holdsTag ? close + 1 : npos;
    }

    const std::string_view text;
    const std::size_t nameEnd;
    std::size_t position;
};

} // namespace

TagEnd findTagEnd(std::string_view text, std::size_t nameEnd)
{
    return TagScanner(text, nameEnd).scan();
}

std::size_t findBareTagEnd(std::string_view text, std::size_t nameEnd)
{
    auto [kind, end] = findTagEnd(text, nameEnd);
    if (kind == TagEnd::Kind::Broken || kind == TagEnd::Kind::Truncated)
        return npos;
    // Stops at the latest at the '>' or '/' that closed the tag.
    while (isSpace(text[end - 1]))
        --end;
    return end;
}

} // namespace sgml
