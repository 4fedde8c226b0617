/*
 * Splits a header into its three texts and replaces the codes in a text by their values. Splitting
 * belongs before filling: a separator inside a title or path would otherwise divide the text.
 * valueOf decides what a code stands for, and whatever it has no value for is left as written.
 */
#include "client/work/print/header_text.h"

#include "common/editor_tables.h"
#include "platform/system/network_paths.h"
#include "platform/text/cp932.h"

#include <string>

namespace {

std::u16string number(int value)
{
    return platform::fromUtf8(std::to_string(value));
}

// None: the code has no value, or there is no such code.
std::optional<std::u16string> valueOf(char16_t code, const HeaderFields& fields)
{
    const auto time = [&](const platform::LocalTime& time, int picture) {
        return platform::fromUtf8(platform::formatDateTime(time, fields.pictures[std::size_t(picture)]));
    };
    // The place of a letter is the index of its picture, so both strings must keep the order of
    // HeaderFields::pictures: M and V are both number 3.
    constexpr std::u16string_view ofNow = u"dDmM", ofFile = u"uUvV";
    if (const std::size_t picture = ofNow.find(code); picture != ofNow.npos)
        return time(fields.now, int(picture));
    if (const std::size_t picture = ofFile.find(code); picture != ofFile.npos)
        return fields.changed ? std::optional(time(*fields.changed, int(picture))) : std::nullopt;
    switch (code) {
    case u'T':
        return platform::shownPath(platform::Path(fields.title).stem());
    case u'f':
        return fields.title;
    case u'F':
        return platform::shownPath(fields.path);
    case u'p':
        return number(fields.page);
    case u'P':
        return number(fields.pages);
    default:
        return std::nullopt;
    }
}

} // namespace

// With the separator "|", the text a\|b|c gives "a|b", "c" and an empty third part. A third
// separator ends the loop, and what follows it is dropped.
std::array<std::u16string, 3> splitHeader(std::u16string_view text)
{
    std::array<std::u16string, 3> parts;
    std::size_t part = 0;
    for (std::size_t i = 0; i < text.size() && part < parts.size(); ++i) {
        if (text[i] == EditorTables::printFieldSeparator)
            ++part;
        else if (text[i] != u'\\')
            parts[part] += text[i];
        else if (i + 1 < text.size() && text[i + 1] == EditorTables::printFieldSeparator)
            parts[part] += text[++i];
    }
    return parts;
}

// In one pass: a title may hold what looks like a code.
std::u16string fillHeader(std::u16string_view text, const HeaderFields& fields)
{
    std::u16string result;
    for (std::size_t i = 0; i < text.size(); ++i) {
        // An ampersand at the very end has no code behind it and is copied.
        const bool isCode = text[i] == u'&' && i + 1 < text.size();
        if (const auto value = isCode ? valueOf(text[i + 1], fields) : std::nullopt) {
            result += *value;
            ++i;
        } else {
            // Only the ampersand is copied here; the sign behind it gets its own turn. On page 3,
            // &&p becomes &3.
            result += text[i];
        }
    }
    return result;
}
