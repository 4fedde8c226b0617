// Translates a sentence, or a stretch of one, by a memory entry whose texts hold pattern tags.
#pragma once

#include "engine/patterns/pattern_match.h"
#include "engine/search/search_run.h"

namespace mvtm {

struct PatternTranslation
{
    std::u16string text;
    // Of each variable, in the order of their names: in the translated stretch and in `text`.
    std::vector<Span> sourceVariables, targetVariables;
};

// None when the stretch does not have the shape of the entry. Each variable gets, as the search options
// allow, the value written anew, its own translation from the same memories, or else the words of the query.
std::optional<PatternTranslation> translateByPattern(SearchRun& run, const PatternMatcher& stretch,
                                                     std::u16string_view stretchText, int memory,
                                                     const EntryRecord& entry);

} // namespace mvtm
