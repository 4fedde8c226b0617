/*
 * Walks once through a document and records its tags, comments and text as ranges of bytes. scan()
 * looks at the byte at `position` and calls a handler, which moves `position` behind what it took,
 * so the items come in document order. Declarations, instructions and ignored sections leave no
 * item, so there can be gaps between the ranges. A tag or declaration without an end throws
 * Truncated, which ends the walk and keeps the items found so far.
 */
#include "client/data/sgml/document_scanner.h"

#include "client/data/sgml/markup.h"
#include "client/data/sgml/tag_scanner.h"

#include <algorithm>

namespace sgml {

namespace {

constexpr std::size_t npos = std::string_view::npos;
constexpr std::size_t longestGroup = 256;

// Elements that hold a program: no markup but their own end tag.
bool holdsProgram(std::string_view name)
{
    return platform::equalIgnoringCase(name, "script") || platform::equalIgnoringCase(name, "style");
}

// Thrown by truncated() and caught in scan(), so that the handlers need not pass the end of the
// text back through their results.
class Truncated
{};

class DocumentScanner
{
public:
    DocumentScanner(std::string_view text, std::size_t start, NameTable& names, ErrorLog& errors)
        : text(text), position(start), lines(text), names(names), errors(errors)
    {}

    std::vector<CSgmlPos> scan()
    {
        // Has to come first: it can shorten the text, and the handlers take text.size() as the
        // end.
        endAtJisEscape();
        try {
            while (position < text.size())
                if (text[position] == '<')
                    markup();
                else if (text[position] == ']')
                    sectionEnd();
                else
                    data(std::min(text.find_first_of("<]", position), text.size()));
        } catch (Truncated) {
            // A page whose last bytes are missing is still a page.
        }
        return std::move(items);
    }

private:
    // Beyond the end it gives a zero byte, so handlers can look ahead without a bounds check of
    // their own.
    char at(std::size_t where) const { return where < text.size() ? text[where] : char(0); }

    void endAtJisEscape()
    {
        // Other escape bytes are passed over. After a JIS escape the text ends there, so the next
        // search finds nothing and the error is logged once. Offsets stay valid, as only the tail
        // is cut off.
        for (std::size_t escape = position; (escape = text.find('\x1B', escape)) != npos; ++escape)
            if (isJisEscape(text.substr(escape))) {
                errors.error(u"入力ファイルはJISコードでエンコードされています。");
                text = text.substr(0, escape);
            }
    }

    void data(std::size_t end)
    {
        // Text that continues the last item extends it. "a < b" is read in three steps, up to 2, 3
        // and 5, and becomes one item of length 5. After a skipped declaration the ranges do not
        // touch, and a new item begins.
        if (!items.empty() && items.back().kind == CSgmlPos::Kind::Data &&
            items.back().offset + items.back().length == position)
            items.back().length += end - position;
        else if (end > position)
            items.push_back({position, end - position});
        position = end;
    }

    void skipTo(std::size_t end) { position = spaceEnd(text, end); }

    void syntaxError(std::size_t end)
    {
        errors.syntaxError(lines.lineAt(position), text.substr(position, end - position));
    }

    [[noreturn]] void truncated()
    {
        // `position` is still at the start of the unfinished markup here, so the error shows it
        // from there on.
        syntaxError(text.size());
        throw Truncated();
    }

    void markup()
    {
        const char next = at(position + 1);
        if (next == '?')
            skipOver(instructionEnd(text, position));
        else if (next == '!')
            declaration();
        else if (next == '/')
            endTag();
        else if (isNameStart(next))
            startTag();
        else if (const std::size_t name = nameBehindGroup(position + 1); name != npos)
            tag(name);
        else
            data(position + 1);
    }

    // When the end is missing the document is cut off, and what was read so far counts.
    void skipOver(std::size_t end)
    {
        // Unlike truncated() this does not throw. The caller goes on with `position` at the end,
        // so a comment that is never closed still becomes an item that covers the rest.
        if (end == npos)
            syntaxError(text.size());
        position = end == npos ? text.size() : end;
    }

    void sectionEnd()
    {
        // Drops the end of an INCLUDE section, whose start was passed over earlier. A "]" byte
        // inside a multi-byte character is no section end and stays text, as does a lone "]".
        if (text.substr(position, 3) == "]]>" && platform::characterStart(text, position) == position)
            skipTo(position + 3);
        else
            data(position + 1);
    }

    void declaration()
    {
        const std::size_t inner = spaceEnd(text, position + 2);
        if (text.substr(inner, 2) == "--") {
            const std::size_t start = position;
            skipOver(commentEnd(text, inner + 2));
            skipTo(position);
            items.push_back({start, position - start, CSgmlPos::Kind::Comment, names.intern(commentName)});
            return;
        }
        if (at(inner) == '[')
            return markedSection(inner + 1);
        const std::size_t end = text.find('>', inner);
        if (end == npos)
            truncated();
        // The ">" found above ensures that this search has a hit as well. "<!>" gives an empty
        // keyword and is dropped without an error.
        const std::string_view keyword = text.substr(inner, text.find_first_of(" \t\r\n>", inner) - inner);
        const bool isKnown = keyword.empty() || platform::equalIgnoringCase(keyword, "USEMAP") ||
                             platform::equalIgnoringCase(keyword, "USELINK") ||
                             platform::equalIgnoringCase(keyword, "DOCTYPE"); // too late to say anything
        if (!isKnown)
            syntaxError(end + 1);
        skipTo(end + 1);
    }

    // "<![INCLUDE[" and the conditions of some office programs, "<![if …]>", are passed over, their content
    // counts. Every other section is left out up to its end.
    void markedSection(std::size_t keyword)
    {
        std::size_t end = keyword;
        // In "<![endif]>" this stops at "]", so only the text up to ">" is skipped and reading
        // goes on behind it. In "<![ INCLUDE [" it stops at "[", and the trimmed keyword decides.
        while (isLetter(at(end)) || isSpace(at(end)) || isOneOf("%;", at(end)))
            ++end;
        if (at(end) != '[') {
            end = text.find('>', end);
            return end == npos ? truncated() : skipTo(end + 1);
        }
        if (platform::equalIgnoringCase(platform::trimText(text.substr(keyword, end - keyword)), "INCLUDE"))
            return skipTo(end + 1);
        end = ignoredSectionEnd(text, end + 1);
        if (end == npos)
            truncated();
        skipTo(end);
    }

    std::size_t nameEnd(std::size_t start) const
    {
        while (isNameStart(at(start)) || isDigit(at(start)) || isOneOf(".-:", at(start)))
            ++start;
        return start;
    }

    // Where the name begins in "(group|of|names)name"; npos when this is none.
    std::size_t nameBehindGroup(std::size_t start) const
    {
        if (at(start) != '(' || !isNameStart(at(start + 1)))
            return npos;
        // Only the first 256 bytes from the "(" are searched, so that a bracket in running text
        // does not cost a search through the whole document. Cutting the end and not the start
        // keeps offsets absolute: in "<(a|b)c>" the ")" is at 5 and the result is 6.
        const std::size_t close = text.substr(0, start + longestGroup).find(')', start);
        return close != npos && isNameStart(at(close + 1)) ? close + 1 : npos;
    }

    // Moves on behind the tag whose name begins at `name`, and tells when it was not in order.
    TagEnd tag(std::size_t name, bool isValid = true)
    {
        const TagEnd end = findTagEnd(text, nameEnd(name));
        if (end.kind == TagEnd::Kind::Truncated)
            truncated();
        // Reported before `position` moves, so that line and text are those of the tag from its
        // "<" on.
        if (!isValid || !end.isSound())
            syntaxError(end.position);
        position = end.position;
        return end;
    }

    void startTag()
    {
        const std::size_t start = position;
        const std::string_view name = text.substr(start + 1, nameEnd(start + 1) - start - 1);
        const TagEnd end = tag(start + 1);
        if (end.kind == TagEnd::Kind::Faulty) {
            // tag() has already moved on. Going back to the start turns the whole tag into text,
            // while a broken one below leaves neither item nor text.
            position = start;
            return data(end.position);
        }
        if (end.kind == TagEnd::Kind::Broken)
            return;
        const bool isClosed = end.kind == TagEnd::Kind::SelfClosed;
        items.push_back({start, position - start, CSgmlPos::Kind::StartTag, names.intern(name), isClosed});
        // The content is taken as data at once, so that a "<" in a script cannot start markup.
        if (!isClosed && holdsProgram(name))
            program(name);
    }

    void endTag()
    {
        const std::size_t start = position, name = start + 2;
        // "</>" names no element and leaves no item. The same goes for an end tag with a name
        // group.
        if (at(name) == '>')
            return skipTo(name + 1);
        if (const std::size_t grouped = nameBehindGroup(name); grouped != npos) {
            tag(grouped);
            return;
        }
        const std::size_t end = nameEnd(name), close = spaceEnd(text, end);
        // Behind the name only white space may come before "/" or ">". "</a b>" is therefore
        // reported and passed over without an item.
        const bool isPlain = isNameStart(at(name)) && isOneOf("/>", at(close));
        if (tag(name, isPlain).isSound() && isPlain)
            items.push_back({start, position - start, CSgmlPos::Kind::EndTag,
                             names.intern(text.substr(name, end - name))});
    }

    void program(std::string_view name)
    {
        std::size_t end = position;
        // A delimiter has to follow the name, so "</scripts>" does not end a script. The matching
        // end tag is left for the main loop. Without one, the rest of the document is data and an
        // error is logged.
        while ((end = text.find("</", end)) != npos &&
               !(platform::equalIgnoringCase(text.substr(end + 2, name.size()), name) &&
                 isOneOf("/> \t\r\n", at(end + 2 + name.size()))))
            end += 2;
        if (end == npos)
            syntaxError(text.size());
        data(std::min(end, text.size()));
    }

    std::string_view text;
    std::size_t position;
    LineCounter lines;
    NameTable& names;
    ErrorLog& errors;
    std::vector<CSgmlPos> items;
};

} // namespace

std::vector<CSgmlPos> scanDocument(std::string_view document, std::size_t start, NameTable& names,
                                   ErrorLog& errors)
{
    return DocumentScanner(document, start, names, errors).scan();
}

} // namespace sgml
