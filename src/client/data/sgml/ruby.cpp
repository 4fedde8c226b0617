/*
 * Walks from the "ruby" start tag at the beginning of `text` to the matching end tag and joins all
 * that stands outside readings, other markup included. `reading` is the state that decides whether
 * a piece goes into the word.
 */
#include "client/data/sgml/ruby.h"

#include "client/data/sgml/tag_phrases.h"
#include "platform/text/cp932.h"

#include <algorithm>

namespace sgml {

namespace {

constexpr std::size_t longestRuby = 4096; // a longer one lacks its end tag

bool isNamed(std::string_view tag, std::initializer_list<std::string_view> names)
{
    return std::ranges::any_of(
        names, [&](std::string_view name) { return platform::equalIgnoringCase(tagName(tag), name); });
}

} // namespace

Ruby rubyAt(std::string_view text)
{
    text = text.substr(0, longestRuby);
    if (text.starts_with("</") || !isNamed(text, {"ruby"}))
        return {};
    Ruby ruby;
    std::string_view reading; // the tag that began it; its end tag may be left out
    for (std::size_t at = tagLength(text); at > 0 && at < text.size();) {
        const std::string_view rest = text.substr(at);
        const std::size_t tag = tagLength(rest);
        const bool isEnd = rest.starts_with("</");
        // What is no tag runs to the next '<'; the search starts at 1, so a lone '<' is taken as
        // text and `at` moves on.
        const std::size_t length = tag > 0 ? tag : std::min(rest.find('<', 1), rest.size());
        at += length;
        if (tag > 0 && isNamed(rest, {"ruby"})) {
            if (!isEnd)
                return {};
            ruby.length = at;
            return ruby;
        }
        if (tag > 0 && isNamed(rest, {"rb", "rt", "rp", "rtc"})) {
            // Inside an open "rtc" the tags of "rt" and "rp" leave `reading` alone, so text behind
            // "</rt>" still belongs to the reading until "</rtc>" or "<rb>".
            const bool isInner = isNamed(reading, {"rtc"}) && !isNamed(rest, {"rb", "rtc"});
            if (!isInner)
                reading = isEnd || isNamed(rest, {"rb"}) ? std::string_view() : rest;
        } else if (reading.empty()) {
            ruby.base += rest.substr(0, length);
        }
    }
    return {};
}

} // namespace sgml
