/*
 * Copies a document without the tags whose names are in `removed`. Apply copies the text up to
 * each '<', reads the name behind it and asks tagEnd where the tag stops; tagEnd leaves unquoted
 * values to valueEnd. Opening and closing tags are treated alike, and the text between them stays.
 * A tag whose end can't be found is kept.
 */
#include "client/modules/data/sgml/tag_filter.h"

#include "client/modules/data/sgml/markup.h"

namespace {

// A longer tag is kept whatever its name: its end was probably lost with a missing quote.
constexpr std::size_t longestTag = 4096;

bool isValueCharacter(char c)
{
    return sgml::isLetter(c) || sgml::isDigit(c) ||
           std::string_view("&-@_~").find(c) != std::string_view::npos;
}

// The end of an unquoted address or path, whose slashes do not end the tag.
std::size_t valueEnd(std::string_view text, std::size_t position)
{
    bool isAddress = false;
    for (;;) {
        while (position < text.size() && isValueCharacter(text[position]))
            ++position;
        const std::string_view rest = text.substr(position);
        if (rest.starts_with("://")) {
            isAddress = true;
            position += 3;
        } else if (rest.size() > 1 && std::string_view("./\\").find(rest[0]) != std::string_view::npos &&
                   isValueCharacter(rest[1])) {
            ++position;
        } else {
            return position + (isAddress && rest.starts_with('/') && !rest.starts_with("/>"));
        }
    }
}

// The position behind the tag whose name ends at `position`; the end of the text when it has no end.
std::size_t tagEnd(std::string_view text, std::size_t position)
{
    while (position < text.size()) {
        const char c = text[position];
        if (c == '>')
            return position + 1;
        // A slash outside a value ends the tag even without a '>' behind it.
        if (c == '/')
            return position + (text.substr(position).starts_with("/>") ? 2 : 1);
        if (isValueCharacter(c)) {
            // Moves on by at least one character, since `c` is a value character, so the loop
            // can't stall.
            position = valueEnd(text, position);
            continue;
        }
        // A '>' between quotes does not end the tag. A quote without a partner is skipped like any
        // other character.
        const std::size_t closing =
            c == '"' || c == '\'' ? text.find(c, position + 1) : std::string_view::npos;
        position = closing == std::string_view::npos ? position + 1 : closing + 1;
    }
    return position;
}

} // namespace

std::string CTagFilter::Apply(std::string_view document) const
{
    std::string kept;
    kept.reserve(document.size());
    for (std::size_t position = 0; position < document.size();) {
        const std::size_t tag = std::min(document.find('<', position), document.size());
        kept.append(document.substr(position, tag - position));
        std::size_t name = tag + 1;
        // Without a further '<', `name` lies one past the end of the document, where substr would
        // throw; hence the min.
        name += document.substr(std::min(name, document.size())).starts_with('/');
        std::size_t nameEnd = name;
        while (nameEnd < document.size() &&
               (sgml::isLetter(document[nameEnd]) || sgml::isDigit(document[nameEnd]) ||
                document[nameEnd] == '.' || document[nameEnd] == '-'))
            ++nameEnd;
        // Unless the tag is removed, only its '<' is copied now, and the rest goes through the
        // loop as ordinary text.
        position = std::min(tag + 1, document.size());
        if (nameEnd > name && sgml::isLetter(document[name]) &&
            removed.Find(document.substr(name, nameEnd - name))) {
            const std::string_view candidate = document.substr(tag, longestTag);
            const std::size_t end = tagEnd(candidate, nameEnd - tag);
            // The first test keeps a tag that reaches the cut at longestTag and guards the access
            // to candidate[end - 1]. The second keeps one that the document breaks off, such as
            // "<b x".
            if (end < longestTag && (candidate[end - 1] == '>' || candidate[end - 1] == '/')) {
                position = tag + end;
                continue;
            }
        }
        kept.append(document.substr(tag, position - tag));
    }
    return kept;
}
