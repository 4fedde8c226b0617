/*
 * Widens a selection to whole words and makes the change that wraps them in a numbered tag.
 * InsertWordTag needs both a free number and a selection that is not empty after the widening;
 * otherwise it gives nothing.
 */
#include "transmem/text/word_tag.h"

#include "platform/text/cp932.h"
#include "transmem/text/pattern_tags.h"

#include <algorithm>

namespace mavo {

namespace {

constexpr std::u16string_view Delimiters = u".,;:!? @<>()'\"";

bool isSpace(char16_t c)
{
    return c == u' ' || (c >= u'\t' && c <= u'\r') || c == u'\u3000';
}

// A double-byte character is a word of its own.
bool endsWord(char16_t c)
{
    return Delimiters.find(c) != Delimiters.npos || platform::toCp932({&c, 1}).text.size() > 1;
}

// Gives only the open beginning, such as "<$1"; InsertWordTag adds the value and the ">".
std::u16string firstFreeTag(std::u16string_view text)
{
    for (std::size_t number = 1; number <= PatternTagUtil::MaximumTags; ++number) {
        const std::u16string tag = u"<$" + platform::fromCp932(std::to_string(number));
        if (text.find(tag) == text.npos)
            return tag;
    }
    return {};
}

} // namespace

mvtm::Span ExpandSelectionToWord(std::u16string_view text, int start, int end)
{
    const int size = int(text.size());
    const auto at = [&](int place) { return text[std::size_t(place)]; };
    start = std::clamp(start, 0, size);
    if (start < size && isSpace(at(start))) {
        while (start < size && isSpace(at(start)))
            ++start;
    } else if (start < size && !endsWord(at(start))) {
        while (start > 0 && !endsWord(at(start - 1)))
            --start;
    }
    // At least one character is taken, which lets a caret select: at 4 in "the red car" the end
    // becomes 5 and the last loop carries it to 7. At the end of the text the length stays 0.
    end = std::min(std::max(end, start + 1), size);
    while (end > start && isSpace(at(end - 1)))
        --end;
    // Only a Latin word is completed; a last delimiter or double-byte character keeps the end
    // where it is.
    if (end > start && !endsWord(at(end - 1)))
        while (end < size && !endsWord(at(end)))
            ++end;
    return {start, std::max(end - start, 0)};
}

std::optional<TextChange> InsertWordTag(std::u16string_view text, int start, int end)
{
    const std::u16string tag = firstFreeTag(text);
    const mvtm::Span word = ExpandSelectionToWord(text, start, end);
    if (tag.empty() || word.length == 0)
        return std::nullopt;
    const std::u16string value(text.substr(std::size_t(word.offset), std::size_t(word.length)));
    return TextChange{word.offset, word.offset + word.length, tag + u"=" + value + u">"};
}

} // namespace mavo
