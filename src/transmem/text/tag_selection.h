// The tag commands of text boxes: what they can do with a selection, and the texts that they make. Positions
// count UTF-16 units, `end` is behind the selection.
#pragma once

#include "transmem/text/pattern_analyzer.h"

#include <optional>
#include <string>
#include <string_view>

namespace mavo {

// Selection::None also for an empty text.
PatternAnalyzer::Selection TestTagAtSelection(std::u16string_view text, int start, int end);

// `text` takes the place of the units `start` to `end`.
struct TextChange
{
    int start = 0, end = 0;
    std::u16string text;
};

// The selection becomes the value of the first free tag; nothing when it cannot be tagged.
std::optional<TextChange> InsertPatternTag(std::u16string_view text, int start, int end);
std::optional<TextChange> InsertNumberPatternTag(std::u16string_view text, int start, int end);
// The tags at the selection become their values; nothing when there is none.
std::optional<TextChange> RemoveTag(std::u16string_view text, int start, int end);

} // namespace mavo
