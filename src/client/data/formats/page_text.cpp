#include "client/data/formats/page_text.h"

#include "client/data/formats/encoding.h"
#include "client/data/sgml/tag_scanner.h"

#include <algorithm>

namespace {

constexpr std::string_view Blanks = " \t\r\n\f";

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
    std::size_t end = 0;
    if (page[0] != '<') {
        end = std::min(page.find('<'), page.size());
    } else if (page.starts_with("<!--")) {
        end = page.find("-->", 4);
        end = end == page.npos ? page.size() : end + 3;
    } else {
        end =
            std::min(sgml::findBareTagEnd(page, std::min(page.find_first_of(" \t\r\n\f/>", 2), page.size())),
                     page.size());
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
    tag.remove_prefix(std::min(at + name.size(), tag.size()));
    tag.remove_prefix(std::min(tag.find_first_not_of(Blanks), tag.size()));
    if (!tag.starts_with('='))
        return {};
    tag.remove_prefix(std::min(tag.find_first_not_of(" \t\r\n\f\"'", 1), tag.size()));
    return tag.substr(0, tag.find_first_of(" \t\r\n\f\"';/>"));
}

} // namespace

int DeclaredCodePage(std::string_view page)
{
    page.remove_prefix(std::min(page.find_first_not_of(Blanks), page.size()));
    if (!page.starts_with('<'))
        return CodePage::None;
    while (!page.empty()) {
        const std::string_view piece = takePiece(page);
        std::string_view name;
        if (startsWith(piece, "<meta"))
            name = valueBehind(piece, "charset");
        else if (startsWith(piece, "<?xml"))
            name = valueBehind(piece, "encoding");
        else if (startsWith(piece, "<body"))
            break;
        if (!name.empty())
            return GetCodePageFromCharset(name);
    }
    return CodePage::None;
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
            if (!isBlank || (!text.empty() && text.back() != ' '))
                text += isBlank ? ' ' : byte;
        }
    }
    return std::string(platform::cutText(text, most));
}
