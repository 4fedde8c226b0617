// Whether a sentence has the shape of a pattern, and which of its words stand in the variables.
#pragma once

#include "engine/patterns/pattern_tags.h"
#include "engine/text/folding.h"

#include <optional>

namespace mvtm {

struct LanguageInfo;

class PatternMatcher
{
public:
    // The text stays as it is while the matcher is used.
    PatternMatcher(std::u16string_view text, const LanguageInfo& language, std::uint32_t searchOptions);

    // The places of the variables in the text, in the order of the tags. The text between the tags must be
    // equal as the options say; a variable takes whole words, as few as possible, and for the analysis "NUM"
    // only a number.
    std::optional<std::vector<Span>> match(std::u16string_view pattern,
                                           const std::vector<PatternTag>& tags) const;

private:
    struct Attempt;
    bool matchRest(Attempt& attempt, std::size_t position, std::size_t variable) const;
    bool hasSameMarks(std::u16string_view pattern, const std::vector<PatternTag>& tags,
                      const std::vector<Span>& variables) const;
    bool canBeVariable(const PatternTag& tag, std::size_t start, std::size_t end) const;

    const std::u16string_view text;
    const LanguageInfo& language;
    const std::uint32_t options;
    const FoldedText folded;
    std::vector<bool> isWordStart, isWordEnd; // by folded character; one more for the end of the text
};

} // namespace mvtm
