/*
 * Copies the document and leaves out the start and end tags whose names are in `removed`. At a '<'
 * that begins no such tag, this one character is copied and the search goes on behind it.
 */
#include "client/data/sgml/tag_filter.h"

#include "client/data/sgml/markup.h"
#include "client/data/sgml/tag_scanner.h"

namespace {

// A longer tag is kept whatever its name: its end was probably lost with a missing quote.
constexpr std::size_t longestTag = 4095;

} // namespace

std::string CTagFilter::Apply(std::string_view document) const
{
    std::string kept;
    kept.reserve(document.size());
    while (!document.empty()) {
        const std::size_t start = std::min(document.find('<'), document.size());
        kept += document.substr(0, start);
        document.remove_prefix(start);

        const std::string_view tag = document.substr(0, longestTag);
        const std::size_t name = tag.starts_with("</") ? 2 : 1;
        const std::size_t nameEnd = std::min(tag.find_first_of(" \t\r\n</>", name), tag.size());
        // Stays npos, which means keep, if the name is not listed or the tag does not end within
        // `longestTag` bytes.
        std::size_t end = std::string_view::npos;
        if (nameEnd > name && sgml::isLetter(tag[name]) && removed.Find(tag.substr(name, nameEnd - name)))
            end = sgml::findBareTagEnd(tag, nameEnd);
        if (end == std::string_view::npos) {
            kept += document.substr(0, 1);
            end = 1;
        }
        // Behind the last '<' the document is empty here while `end` is 1, and remove_prefix must
        // not be given more than is left.
        document.remove_prefix(std::min(end, document.size()));
    }
    return kept;
}
