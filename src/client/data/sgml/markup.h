// What the scanners of DTDs and documents have in common.
#pragma once

#include <cstddef>
#include <string_view>

namespace sgml {

constexpr bool isLetter(char c)
{
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
}
// Of an element's name in a document.
constexpr bool isNameStart(char c)
{
    return isLetter(c) || c == '_';
}
constexpr bool isDigit(char c)
{
    return c >= '0' && c <= '9';
}
constexpr bool isSpace(char c)
{
    return c == ' ' || c == '\t' || c == '\r' || c == '\n';
}
constexpr bool isOneOf(std::string_view characters, char c)
{
    return characters.find(c) != std::string_view::npos;
}

// The first position from `start` on that is no white space.
std::size_t spaceEnd(std::string_view text, std::size_t start);

// What a catalogue's tables call comments.
constexpr std::string_view commentName = "!--";
// Pictures, formulas and comments that stand in a sentence are not longer.
constexpr std::size_t longestEmbedded = 8192;

// The position behind a comment or an ignored marked section whose content begins at `start`; npos when the
// text ends before. Sections nest.
std::size_t commentEnd(std::string_view text, std::size_t start);
// For DTD files, where whole declarations with their comments may be put into a comment. An inner "<!--"
// without an end of its own is text.
std::size_t nestedCommentEnd(std::string_view text, std::size_t start);
std::size_t ignoredSectionEnd(std::string_view text, std::size_t start);
// The same for a processing instruction, whose "<?" is at `start`. PHP code may hold ">" and need not end.
std::size_t instructionEnd(std::string_view text, std::size_t start);

// A text in ISO-2022-JP, which none of the scanners can read, shows itself by these escapes.
bool isJisEscape(std::string_view rest);

// The line number of positions in a text, for questions that mostly go forward.
class LineCounter
{
public:
    explicit LineCounter(std::string_view text) : text(text) {}
    int lineAt(std::size_t position);

private:
    std::string_view text;
    std::size_t counted = 0, lineFeeds = 0, carriageReturns = 0;
};

} // namespace sgml
