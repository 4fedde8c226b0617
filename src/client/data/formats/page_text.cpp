/*
 * Walks over a page piece by piece, a piece being a tag or the text between two tags, to find or
 * replace the names of its encoding and language or to collect its text. The loops rest on
 * takePiece, which shortens the view it is given, so the pieces put together are the page again.
 * Values are found as views into a piece, and their place is computed from the pointers, so the
 * page must stay unchanged while it is read. The search for names ends at the body tag.
 */
#include "client/data/formats/page_text.h"

#include "client/data/formats/encoding.h"
#include "client/data/sgml/tag_scanner.h"

#include <algorithm>

namespace {

constexpr std::string_view Blanks = " \t\r\n\f";

// Compares the beginning only, so "<header" also starts with "<head"; callers that mind must
// exclude it.
bool startsWith(std::string_view text, std::string_view name)
{
    return platform::equalIgnoringCase(text.substr(0, name.size()), name);
}

// "<" is never part of a character in the encodings that tell themselves by their tags.
std::size_t findTag(std::string_view page, std::string_view start, std::size_t from)
{
    while ((from = page.find('<', from)) != page.npos && !startsWith(page.substr(from), start))
        ++from;
    return std::min(from, page.size());
}

// Takes a tag, with what is no text behind it, or the text before the next tag.
std::string_view takePiece(std::string_view& page)
{
    // The page must not be empty, which the loops of the callers ensure. At least one byte is
    // taken from it, or they would not end.
    std::size_t end = 0;
    if (page[0] != '<') {
        end = std::min(page.find('<'), page.size());
    } else if (page.starts_with("<!--")) {
        // A comment that is never closed takes the rest of the page.
        end = page.find("-->", 4);
        end = end == page.npos ? page.size() : end + 3;
    } else {
        // The end of the name is sought from index 2, so that the slash of "</p>" at index 1 is
        // not taken for it.
        end =
            std::min(sgml::findBareTagEnd(page, std::min(page.find_first_of(" \t\r\n\f/>", 2), page.size())),
                     page.size());
        // The content belongs to the piece, as a "<" in it begins no tag. Of
        // "<script>a<b</script>" the first 11 bytes are taken, and the end tag is the next piece.
        for (const std::string_view name : {"script", "style"})
            if (startsWith(page.substr(1), name))
                end = findTag(page, std::string("</").append(name), end);
    }
    const std::string_view piece = page.substr(0, end);
    page.remove_prefix(end);
    return piece;
}

// The value in `charset=x`, `charset = "x"`, or `content="text/html; charset=x"`.
std::string_view valueBehind(std::string_view tag, std::string_view name)
{
    std::size_t at = 1;
    while (at < tag.size() && !startsWith(tag.substr(at), name))
        ++at;
    // When the name is not found, nothing is left of the tag, and the test for "=" below returns
    // an empty value.
    tag.remove_prefix(std::min(at + name.size(), tag.size()));
    tag.remove_prefix(std::min(tag.find_first_not_of(Blanks), tag.size()));
    if (!tag.starts_with('='))
        return {};
    tag.remove_prefix(std::min(tag.find_first_not_of(" \t\r\n\f\"'", 1), tag.size()));
    return tag.substr(0, tag.find_first_of(" \t\r\n\f\"';/>"));
}

// Where the piece names an encoding; empty when it names none.
std::string_view charsetIn(std::string_view piece)
{
    if (startsWith(piece, "<meta"))
        return valueBehind(piece, "charset");
    return startsWith(piece, "<?xml") ? valueBehind(piece, "encoding") : std::string_view();
}

// `lang`, `xml:lang`, or the `content` of a <meta> element. `name` begins behind a blank or a prefix.
std::string withValue(std::string_view tag, std::string_view name, std::string_view value)
{
    std::string result;
    for (std::size_t at = 1; at < tag.size(); ++at) {
        // Keeps "lang" from being found inside "hreflang".
        const bool begins = tag[at - 1] == ':' || Blanks.find(tag[at - 1]) != Blanks.npos;
        // The view begins one character early because valueBehind starts its search at index 1.
        const std::string_view old = begins && startsWith(tag.substr(at), name)
                                         ? valueBehind(tag.substr(at - 1), name)
                                         : std::string_view();
        if (old.empty())
            continue;
        const auto start = std::size_t(old.data() - tag.data());
        result.append(tag.substr(0, start)).append(value);
        tag.remove_prefix(start + old.size());
        // The loop goes on behind the replaced value, starting at 1 again, so both `lang` and
        // `xml:lang` of one tag are changed.
        at = 0;
    }
    return result.append(tag);
}

bool isBeforeHead(std::string_view piece)
{
    return piece.starts_with("<!") || piece.starts_with("<?") || startsWith(piece, "<html") ||
           piece.find_first_not_of(Blanks) == piece.npos;
}

} // namespace

int DeclaredCodePage(std::string_view page)
{
    page.remove_prefix(std::min(page.find_first_not_of(Blanks), page.size()));
    if (!page.starts_with('<'))
        return CodePage::None;
    while (!page.empty()) {
        const std::string_view piece = takePiece(page);
        if (startsWith(piece, "<body"))
            break;
        const std::string_view name = charsetIn(piece);
        if (!name.empty())
            return GetCodePageFromCharset(name);
    }
    return CodePage::None;
}

std::string WithCharset(std::string page, std::string_view charset)
{
    std::string result;
    std::size_t head = 0; // where a new name belongs
    bool isNamed = false, isHeadOver = false;
    // A view into `page`, which must therefore stay as it is; the changes go into `result`.
    std::string_view rest = page;
    while (!rest.empty() && !startsWith(rest, "<body")) {
        const std::string_view piece = takePiece(rest), name = charsetIn(piece);
        isNamed = isNamed || !name.empty();
        if (name.empty()) {
            result += piece;
        } else {
            result += piece.substr(0, std::size_t(name.data() - piece.data()));
            result += charset;
            result += piece.substr(std::size_t(name.data() + name.size() - piece.data()));
        }
        const bool isHead = startsWith(piece, "<head") && !startsWith(piece, "<header");
        // The place moves on behind each leading piece and stops behind <head>, or before the
        // first piece that belongs to neither. In "<html><p>" it is behind "<html>".
        if (!isHeadOver && (isHead || isBeforeHead(piece)))
            head = result.size();
        isHeadOver = isHeadOver || isHead || !isBeforeHead(piece);
    }
    result += rest;
    // Bytes from 0x80 on are negative as signed char.
    const bool isAscii = std::ranges::all_of(page, [](char c) { return static_cast<signed char>(c) >= 0; });
    if (!isNamed && !isAscii)
        result.insert(head, "<meta charset=\"" + std::string(charset) + "\">");
    return result;
}

std::string WithLanguage(std::string_view page, std::string_view language)
{
    std::string result;
    bool isInHead = true;
    while (isInHead && !page.empty()) {
        const std::string_view piece = takePiece(page);
        // The body tag ends the loop but is still handled in this round, as it can carry a `lang`
        // too.
        isInHead = !startsWith(piece, "<body");
        const bool isRoot = startsWith(piece, "<html") || !isInHead;
        const bool isMeta = startsWith(piece, "<meta") &&
                            platform::equalIgnoringCase(valueBehind(piece, "http-equiv"), "content-language");
        result += isRoot   ? withValue(piece, "lang", language)
                  : isMeta ? withValue(piece, "content", language)
                           : std::string(piece);
    }
    return result.append(page);
}

std::string TextOfPage(std::string_view page, std::size_t most)
{
    std::string text;
    while (!page.empty() && text.size() < most) {
        const std::string_view piece = takePiece(page);
        if (piece.starts_with('<'))
            continue;
        for (const char byte : piece) {
            const bool isBlank = Blanks.find(byte) != Blanks.npos;
            // Looks at the text collected so far, so blanks on both sides of a tag become one: "
            // a\n<b> b" gives "a b".
            if (!isBlank || (!text.empty() && text.back() != ' '))
                text += isBlank ? ' ' : byte;
        }
    }
    // The last piece was taken whole, so the text can be longer than `most` here.
    return std::string(platform::cutText(text, most));
}
