/*
 * Reads and writes pattern tags in UTF-16 texts and decides where a new one may go. FindTags cuts
 * the text at "<" and ">" and lets ParseTagText split each stretch into its parts; MakeTag goes
 * the other way. HasTagName, CanInsertTag and the snapping behind AdjustSelection rest on what
 * FindTags returns, so a change there shifts them too.
 */
#include "transmem/text/pattern_tags.h"

#include "client/project/models/exception.h"
#include "platform/files/path.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <utility>

namespace mavo::PatternTagUtil {

namespace {

constexpr std::u16string_view Marks = u"<$/=#>";
constexpr std::u16string_view EmptyArgument = u"入力された引数は空です。";

void store(char16_t mark, std::u16string&& part, TagParts& parts)
{
    if (mark == u'$')
        parts.name = std::move(part);
    else if (mark == u'/')
        parts.generation.push_back(std::move(part));
    else if (mark == u'=')
        parts.value = std::move(part);
    else if (mark == u'#')
        parts.analysis = std::move(part);
}

bool isAscii(char16_t c)
{
    return c < 0x80;
}
bool isSpace(char16_t c)
{
    return c == u' ' || (c >= u'\t' && c <= u'\r') || c == u'\u3000' || c == u'\u00A0';
}
// Digits, commas, brackets and the marks of a tag count as word characters too; a period or a
// blank ends a word.
bool isWordCharacter(char16_t c)
{
    return isAscii(c) && !isSpace(c) && c != u'.';
}

// The four steps from a selection to whole words.
class Snapping
{
public:
    // Members are initialised in the order of their declaration, so `size` must stay declared
    // before `start`, which is clamped with it.
    Snapping(std::u16string_view text, mvtm::Span selection)
        : text(text), size(static_cast<int>(text.size())), start(std::clamp(selection.offset, 0, size)),
          length(std::max(selection.length, 0))
    {
        for (const PatternTag& tag : FindTags(text))
            tagEnds.push_back(tag.start + tag.length);
    }

    mvtm::Span run()
    {
        extendStartToWord();
        skipLeadingSpace();
        if (trimTrailingSpace())
            extendEndToWord();
        return {start, length};
    }

private:
    bool isTagEnd(int position) const
    {
        return std::find(tagEnds.begin(), tagEnds.end(), position) != tagEnds.end();
    }
    char16_t at(int position) const { return text[static_cast<std::size_t>(position)]; }

    // A selection that begins inside a word goes back to its first letter, and the length grows so
    // that the end stays: in "the red car" offset 5, length 1 becomes 4 and 2. The ">" of a tag
    // stops the walk, so a word behind a tag does not swallow it.
    void extendStartToWord()
    {
        if (start < size && (!isWordCharacter(at(start)) || isTagEnd(start)))
            return;
        while (start > 0 && isWordCharacter(at(start - 1)) && !isTagEnd(start - 1)) {
            --start;
            ++length;
        }
    }

    void skipLeadingSpace()
    {
        int first = start;
        while (first < size && isSpace(at(first)))
            ++first;
        if (first == size)
            return;
        length = std::max(start + length - first, 0);
        start = first;
    }

    // False when the selection is final: it ends with a character that belongs to no Latin word.
    bool trimTrailingSpace()
    {
        const int end = std::min(start + length, size);
        if (end < size && !isAscii(at(end)))
            return true;
        int last = end - 1;
        while (last >= start && isSpace(at(last)))
            --last;
        // One less than what is left, so that extendEndToWord starts on the last character itself.
        // With "re" selected in "red car" the length drops to 1 and then grows to 3; a final
        // period is not taken back.
        length = std::max(last - start, 0);
        if (last < start || isAscii(at(last)))
            return true; // the last letter comes back with the rest of its word
        ++length;
        return false;
    }

    void extendEndToWord()
    {
        int end = start + length;
        if (end >= size || !isAscii(at(end)))
            return;
        while (end < size && isWordCharacter(at(end)) && !isTagEnd(end))
            ++end;
        length = end - start;
    }

    const std::u16string_view text;
    const int size;
    int start, length;
    std::vector<int> tagEnds;
};

} // namespace

TagParts ParseTagText(std::u16string_view tagText)
{
    if (tagText.empty())
        throw Exception(u"文型タグ文字列の解析に失敗しました。" + std::u16string(EmptyArgument));
    TagParts parts;
    std::u16string pending;
    char16_t mark = 0;
    for (const char16_t c : tagText) {
        if (Marks.find(c) == Marks.npos) {
            pending += c;
            continue;
        }
        // A part is stored when the next mark arrives, so it is the ">" that stores the last one.
        // Empty parts are passed over: "<$>" gives no name.
        const bool isPartBegun = mark != 0 && mark != u'<' && mark != u'>';
        if (isPartBegun && !pending.empty())
            store(mark, std::exchange(pending, {}), parts);
        mark = c;
    }
    return parts;
}

std::vector<PatternTag> FindTags(std::u16string_view text)
{
    std::vector<PatternTag> tags;
    std::size_t start = text.find(u'<');
    while (start != text.npos) {
        const std::size_t end = text.find(u'>', start);
        if (end == text.npos)
            break;
        PatternTag tag;
        tag.start = static_cast<int>(start);
        // The length leaves out the ">", so start + length is its place: "<$1=a>" at 0 has length
        // 5 and a text of 6 units.
        tag.length = static_cast<int>(end - start);
        tag.text = text.substr(start, end - start + 1);
        static_cast<TagParts&>(tag) = ParseTagText(tag.text);
        const bool isTag = !tag.name.empty();
        if (isTag)
            tags.push_back(std::move(tag));
        start = text.find(u'<', isTag ? end + 1 : start + 1);
    }
    return tags;
}

// Empty parts are left out together with their marks. Name "1", analysis "NUM" and value "25" give
// "<$1#NUM=25>".
std::u16string MakeTag(const TagParts& parts)
{
    if (parts.name.empty())
        throw Exception(u"文型タグ文字列の構築に失敗しました。" + std::u16string(EmptyArgument));
    std::u16string tag = u"<$" + parts.name;
    if (!parts.analysis.empty())
        tag += u"#" + parts.analysis;
    for (const std::u16string& part : parts.generation) {
        if (!part.empty())
            tag += u"/" + part;
    }
    if (!parts.value.empty())
        tag += u"=" + parts.value;
    return tag + u">";
}

bool HasTagName(std::u16string_view text, std::u16string_view name)
{
    if (name.empty())
        return false;
    const std::string wanted = platform::toUtf8(name);
    const std::vector<PatternTag> tags = FindTags(text);
    return std::any_of(tags.begin(), tags.end(), [&](const PatternTag& tag) {
        return platform::equalNames(platform::toUtf8(tag.name), wanted);
    });
}

bool CanInsertTag(std::u16string_view text, mvtm::Span selection)
{
    const std::vector<PatternTag> tags = FindTags(text);
    if (text.empty() || tags.size() >= MaximumTags)
        return false;
    const auto isWithin = [](const PatternTag& tag, int position) {
        return position >= tag.start && position <= tag.start + tag.length;
    };
    // Both ends are tested, the second being the place behind the selection, and the "<" and ">"
    // count as part of the tag. A tag that lies wholly between the ends does not prevent the new
    // one.
    return std::none_of(tags.begin(), tags.end(), [&](const PatternTag& tag) {
        return isWithin(tag, selection.offset) || isWithin(tag, selection.offset + selection.length);
    });
}

mvtm::Span AdjustSelection(std::u16string_view text, mvtm::Span selection)
{
    return text.empty() ? selection : Snapping(text, selection).run();
}

} // namespace mavo::PatternTagUtil
