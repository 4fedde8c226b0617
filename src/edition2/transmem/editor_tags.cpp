/*
 * Sets and removes word tags in code page 932 text, where positions count bytes, although the
 * tagging itself works on UTF-16. Both functions go through apply(), which converts text and
 * positions, asks for one change and puts only that back. If it returns false, text and positions
 * are untouched.
 */
#include "edition2/transmem/editor_tags.h"

#include "platform/text/cp932.h"
#include "transmem/text/position_maps.h"
#include "transmem/text/word_tag.h"

namespace {

using Change = std::optional<mavo::TextChange>(std::u16string_view text, int start, int end);

// Only the changed part is converted: the rest keeps its bytes.
bool apply(Change* make, std::string& text, int& start, int& end)
{
    // `end` may equal the size. Refusing empty text also lets TagWord() step back one character
    // from the end.
    if (text.empty() || start < 0 || end < start || std::size_t(end) > text.size())
        return false;
    const std::u16string wide = platform::fromCp932(text);
    const mavo::PosLenA2W characters(text);
    const auto change = make(wide, characters.Position(start), characters.Position(end));
    if (!change)
        return false;
    // Maps back: in "あb", character 1 is byte 2.
    const mavo::PosLenW2A bytes(wide);
    const int first = bytes.Position(change->start), last = bytes.Position(change->end);
    const std::string made = platform::toCp932(change->text).text;
    text.replace(std::size_t(first), std::size_t(last - first), made);
    // The selection collapses to a caret behind the new part.
    start = end = first + int(made.size());
    return true;
}

} // namespace

bool TagWord(std::string& text, int& start, int& end)
{
    return apply(
        [](std::u16string_view whole, int from, int to) {
            // A caret behind the text belongs to its last word.
            return from == int(whole.size()) ? mavo::InsertWordTag(whole, from - 1, from)
                                             : mavo::InsertWordTag(whole, from, to);
        },
        text, start, end);
}

bool RemoveTags(std::string& text, int& start, int& end)
{
    return apply(&mavo::RemoveTag, text, start, end);
}
