// Pattern tags in wide texts: the variable places of a sentence, which the user marks in a text box.
//
//   "<$" name ["#" analysis] {"/" generation} ["=" value] ">"
//
// The module itself names its tags with the numbers 1 to 10. Positions count UTF-16 units. A tag covers the
// places `start` to `start + length`, both included. For texts in code page 932 see PatternAnalyzer.
#pragma once

#include "engine/include/engine_api.h"
#include "transmem/models/search_kinds.h"

#include <string>
#include <string_view>
#include <vector>

namespace mavo {

struct TagParts
{
    std::u16string name, value;
    std::vector<std::u16string> generation;
    std::u16string analysis;
    bool operator==(const TagParts&) const = default;
};

struct PatternTag : TagParts
{
    int start = 0, length = 0;
    std::u16string text; // from the "<" to the ">"
};

namespace PatternTagUtil {

constexpr std::size_t MaximumTags = 10;
constexpr std::u16string_view NumberAnalysis = u"NUM";

std::vector<PatternTag> FindTags(std::u16string_view text);
TagParts ParseTagText(std::u16string_view tagText);
std::u16string MakeTag(const TagParts& parts);
bool HasTagName(std::u16string_view text, std::u16string_view name); // without regard to case

// Whether a tag may take the selection's place: not in an empty text, not with ten tags, not across the edge
// of a tag.
bool CanInsertTag(std::u16string_view text, mvtm::Span selection);
// The selection without blanks around it, widened to whole Latin words.
mvtm::Span AdjustSelection(std::u16string_view text, mvtm::Span selection);

// Whether the pair can be stored as a pattern. Needs a memory of the module; throws when there is none.
TmAnalyzePatternTagResult Analyze(const std::u16string& source, const std::u16string& translation);
// The sentence with the values in the place of its tags.
std::u16string DetagText(std::u16string_view text);

} // namespace PatternTagUtil

} // namespace mavo
