/*
 * Runs a scanner's modes and supplies the token takers that they share. next() fixes the start of
 * a token and calls scan() until it yields flags; the takers move `at`, and the text between
 * `start` and `at` is the token. keep() passes a token to the statistics, on which the judgements
 * about lines rest. Failed searches for closing marks are remembered, so that a text with many
 * lone opening marks is not searched to its end each time.
 */
#include "client/data/segmentation/sentence_scanner.h"

#include "outside/kelpra/kelpra.h"
#include "platform/text/cp932.h"

#include <algorithm>

namespace {

// No word is longer. Without a bound, every word of a long line without blanks would be matched to its end.
constexpr std::size_t LongestMatch = 2048;
constexpr std::size_t LongestTag = 8192;

bool startsJisText(std::string_view text)
{
    constexpr std::string_view escapes[] = {"\x1B$@", "\x1B$B", "\x1B(B", "\x1B(H", "\x1B(J"};
    return text.front() == '\x1B' && std::any_of(std::begin(escapes), std::end(escapes),
                                                 [&](auto escape) { return text.starts_with(escape); });
}

bool isLetter(char c)
{
    return (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z');
}

// The length of the tag at the start of `text`, whose attribute values may hold ">"; 0 when it has no end.
std::size_t tagLength(std::string_view text)
{
    // A ">" within quotes is passed over: with the attribute value "x>y" the tag ends at the
    // second ">". An open quote finds no end within the bound and gives 0.
    char quote = 0;
    for (std::size_t i = 1; i < std::min(text.size(), LongestTag); ++i) {
        if (quote)
            quote = text[i] == quote ? 0 : quote;
        else if (text[i] == '>')
            return i + 1;
        else if (text[i] == '"' || text[i] == '\'')
            quote = text[i];
    }
    return 0;
}

} // namespace

bool isLineBreakTag(std::string_view text)
{
    // The character behind the name must exist and be no letter, or longer tag names with the same
    // beginning would match.
    return platform::equalIgnoringCase(text.substr(0, 3), "<br") && text.size() > 3 && !isLetter(text[3]);
}

Token SentenceScanner::next()
{
    for (;;) {
        // A scan() without flags must have changed the mode, or this loop would not end. The limit
        // moves along with each token, so the bound holds for one match and not for the text.
        start = at;
        limit = std::min(text.size(), at + LongestMatch);
        tag = Token::Tag::None;
        if (at < text.size() && startsJisText(text.substr(at))) {
            isJis = true;
            CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Warning,
                                        u"入力ファイルはJISコードでエンコードされています。");
            // No flags reads as the end of the text to the caller; metJisText() tells the two
            // apart.
            return {start};
        }
        // Tests whether there is a value, not whether it is non-zero: a value of 0 is returned and
        // ends the scan.
        if (const Flags flags = scan())
            return {start, at - start, *flags, tag};
    }
}

std::size_t SentenceScanner::countLines(std::string_view text)
{
    // The larger count, not the sum, makes CR LF one break: two of them have 2 LF and 2 CR and
    // give 2. Text with only one of the two signs is counted right as well.
    return static_cast<std::size_t>(
        std::max(std::count(text.begin(), text.end(), '\n'), std::count(text.begin(), text.end(), '\r')));
}

std::string_view SentenceScanner::restOfLine() const
{
    return text.substr(start, std::min(text.find_first_of("\r\n", start), text.size()) - start);
}

bool SentenceScanner::isTabbedLine() const
{
    const std::string_view line = restOfLine();
    const std::size_t first = line.find_first_not_of(" \t");
    // Tabs before the first text are indentation, and one behind the last text separates nothing:
    // a line needs text on both sides of a tab.
    const std::size_t gap = first == line.npos ? line.npos : line.find('\t', first);
    return gap != line.npos && line.find_first_not_of(" \t", gap) != line.npos;
}

unsigned SentenceScanner::keep(unsigned flags)
{
    stats.add(flags, taken());
    return flags;
}

unsigned SentenceScanner::keepOverLines(unsigned flags)
{
    if (options.lineMode)
        at = std::min(at, text.find_first_of("\r\n", start));
    // The token is counted before the line is cleared, so the new line begins at zero while the
    // segment still holds the whole token.
    keep(flags);
    if (countLines(taken()) > 0)
        stats.newLine();
    return flags;
}

unsigned SentenceScanner::takeBlanks()
{
    at = std::min(text.find_first_not_of(" \t\r\n", start), text.size());
    return Token::Blank;
}

std::size_t SentenceScanner::tagAt(std::size_t position)
{
    if (noMoreTags)
        return 0;
    const std::string_view rest = text.substr(position);
    const std::size_t name = rest.starts_with("</") ? 2 : 1;
    const bool isNamed = rest.size() > name && isLetter(rest[name]);
    std::size_t length = isNamed ? tagLength(rest) : 0;
    // A named tag whose quotes do not close, or that exceeds the bound, ends at the first ">"
    // after all; so does anything without a name, such as a comment or declaration. Without a ">",
    // npos + 1 wraps to 0.
    if (length == 0)
        length = rest.find('>') + 1;
    noMoreTags = length == 0;
    return length;
}

unsigned SentenceScanner::takeTag()
{
    const std::size_t length = tagAt(start);
    if (length == 0) {
        at = start + 1;
        return keep(Token::Symbol);
    }
    // A tag goes past keep(), so it changes no statistics and cannot make a line look longer or
    // richer in symbols.
    at = start + length;
    tag = text[start + 1] == '/' ? Token::Tag::End : Token::Tag::Start;
    return Token::Markup;
}

bool SentenceScanner::tookLineBreak() const
{
    return isLineBreakTag(taken());
}

std::string_view SentenceScanner::restBehindBreak() const
{
    std::string_view rest = text.substr(at);
    for (;;) {
        rest.remove_prefix(std::min(rest.find_first_not_of(" \t\r\n"), rest.size()));
        // tagLength() is used here rather than tagAt(), which may change the scanner's state. A
        // "<" without an end is ordinary text and is returned as such.
        const std::size_t length = rest.starts_with('<') ? tagLength(rest) : 0;
        if (length == 0)
            return rest;
        if (!rest.starts_with("</"))
            return {};
        rest.remove_prefix(length);
    }
}

unsigned SentenceScanner::takeReference()
{
    constexpr std::string_view blanks[] = {"&nbsp;", "&ensp;", "&emsp;", "&thinsp;", "&#160;", "&#12288;"};
    // Any other reference is a letter or sign of the sentence that it stands in.
    if (std::find(std::begin(blanks), std::end(blanks), taken()) != std::end(blanks))
        tag = Token::Tag::Blank;
    return Token::Markup;
}

void SentenceScanner::takeEndTag()
{
    // Blanks are taken only together with an end tag; if none follows, `at` stays put and they
    // remain for the next token.
    const std::size_t next = std::min(text.find_first_not_of(" \t\r\n", at), text.size());
    const std::size_t length = text.substr(next).starts_with("</") ? tagAt(next) : 0;
    if (length > 0)
        at = next + length;
}

// Follows nested elements by depth until the outermost closes. One of them must be raised and at
// least one mark character must stand inside; other text, even a blank, gives 0. Names of start
// and end tags are not compared.
std::size_t SentenceScanner::noteMarkAt(std::size_t position)
{
    constexpr std::string_view raised = "<sup", characters = "0123456789[](),*-";
    std::size_t end = position, depth = 0;
    bool isRaised = false, hasMark = false;
    while (end < text.size()) {
        if (text[end] == '<') {
            const bool isEnd = text.substr(end).starts_with("</");
            const std::size_t length = tagAt(end);
            // An end tag at depth 0 closes an element that began earlier; without this test the
            // unsigned depth would wrap.
            if (length == 0 || (isEnd && depth == 0))
                return 0;
            isRaised = isRaised || platform::equalIgnoringCase(text.substr(end, raised.size()), raised);
            depth = isEnd ? depth - 1 : depth + 1;
            end += length;
        } else if (depth > 0 && characters.find(text[end]) != characters.npos) {
            hasMark = true;
            ++end;
        } else {
            return 0;
        }
        if (depth == 0)
            return isRaised && hasMark ? end - position : 0;
    }
    return 0;
}

bool SentenceScanner::takeNoteMarks()
{
    std::size_t end = start;
    // Several marks in a row are taken as one token. Each round moves on, since a length of 0 ends
    // the loop.
    while (const std::size_t length = noteMarkAt(end))
        end += length;
    // "14C" and "1/2" go on behind what is raised.
    const std::string_view rest = text.substr(end);
    const bool endsHere = rest.empty() || rest.starts_with("</") ||
                          static_cast<unsigned char>(rest[0]) <= ' ' ||
                          static_cast<unsigned char>(rest[0]) >= 0x80;
    if (end == start || !endsHere)
        return false;
    at = end;
    return true;
}

void SentenceScanner::takeProtected()
{
    // The text must hold the character behind the backslash. Each kind of region has its own
    // memory of a failed search, as a missing "\]" says nothing about "\}". Without a closing mark
    // `at` stays where the caller left it.
    const bool square = text[start + 1] == '[';
    if (noMoreRegions[square])
        return;
    const std::string_view closing = square ? "\\]" : "\\}";
    const std::size_t end = platform::findText(text, closing, start + 2);
    noMoreRegions[square] = end == text.npos;
    if (end != text.npos)
        at = end + closing.size();
}
