/*
 * Turns a selection into the change that inserts or removes tags, without touching the text
 * itself. Inserting works on the wide text through PatternTagUtil; testing and removing go through
 * PatternAnalyzer, which counts bytes of code page 932, so PosLenW2A translates the positions
 * there and back.
 */
#include "transmem/text/tag_selection.h"

#include "platform/text/cp932.h"
#include "transmem/text/pattern_tags.h"
#include "transmem/text/position_maps.h"

namespace mavo {

namespace {

std::u16string firstFreeName(std::u16string_view text)
{
    for (std::size_t number = 1; number <= PatternTagUtil::MaximumTags; ++number) {
        const std::u16string name = platform::fromCp932(std::to_string(number));
        if (!PatternTagUtil::HasTagName(text, name))
            return name;
    }
    return {};
}

std::optional<TextChange> insertTag(std::u16string_view text, mvtm::Span selection,
                                    std::u16string_view analysis)
{
    const std::u16string name = firstFreeName(text);
    // The test comes before the substr below and also refuses an empty text, on which
    // InsertNumberPatternTag relies.
    if (name.empty() || !PatternTagUtil::CanInsertTag(text, selection))
        return std::nullopt;
    const std::u16string value(text.substr(selection.offset, selection.length));
    // The braces follow the declaration of TagParts: name, value, generation, analysis.
    return TextChange{selection.offset, selection.offset + selection.length,
                      PatternTagUtil::MakeTag({name, value, {}, std::u16string(analysis)})};
}

} // namespace

PatternAnalyzer::Selection TestTagAtSelection(std::u16string_view text, int start, int end)
{
    if (text.empty())
        return PatternAnalyzer::Selection::None;
    const PosLenW2A bytes(text);
    int first = bytes.Position(start), last = bytes.Position(end);
    return PatternAnalyzer().CheckSelection(platform::toCp932(text).text, first, last);
}

std::optional<TextChange> InsertPatternTag(std::u16string_view text, int start, int end)
{
    if (text.empty())
        return std::nullopt;
    return insertTag(text, PatternTagUtil::AdjustSelection(text, {start, end - start}), {});
}

std::optional<TextChange> InsertNumberPatternTag(std::u16string_view text, int start, int end)
{
    // The selection is taken as it stands, without the snapping to words that InsertPatternTag
    // does.
    return insertTag(text, {start, end - start}, PatternTagUtil::NumberAnalysis);
}

std::optional<TextChange> RemoveTag(std::u16string_view text, int start, int end)
{
    const std::string narrow = platform::toCp932(text).text;
    const PosLenW2A bytes(text);
    int first = bytes.Position(start), last = bytes.Position(end);
    PatternAnalyzer analyzer;
    // The same analyzer has to serve here and in the loop below, which reads the tags that this
    // call found.
    if (analyzer.CheckSelection(narrow, first, last) != PatternAnalyzer::Selection::Tags)
        return std::nullopt;
    // The texts themselves are taken from the wide form: the narrow one does not have every character.
    const auto between = [&](int from, int to) {
        const int begin = bytes.Character(from);
        return text.substr(std::size_t(begin), std::size_t(bytes.Character(to) - begin));
    };
    TextChange change{bytes.Character(first), bytes.Character(last) + 1, {}};
    int behindTag = first;
    for (const CPatTag& tag : analyzer.tags())
        if (tag.start >= first && tag.end <= last) {
            change.text += between(behindTag, tag.start);
            // The value stands directly before the ">", so its length tells where it begins. In
            // "a<$1=b>c" the tag covers 1 to 6, the value is taken from 5, and the units 1 to 7
            // become "b".
            change.text += between(tag.end - int(tag.value.size()), tag.end);
            behindTag = tag.end + 1;
        }
    return change;
}

} // namespace mavo
