// One hit of a search while it is put together, and the object that callers then see.
#pragma once

#include "engine/store/entry.h"

namespace mvtm {

// A hit's text in one language; see TMSearchHit for the two kinds of spans.
struct HitText
{
    int language = 0;
    std::u16string text;
    std::vector<Span> matched, parts;

    // A text that the memory covers whole.
    static HitText covered(int language, std::u16string text);
};

struct Hit
{
    std::uint32_t method = 0;
    int score = 0;
    struct Source
    {
        int memory; // in the search's array
        EntryRecord entry;
    };
    std::vector<Source> entries;
    std::vector<HitText> texts; // for the query's language and the target language
    std::vector<KeywordSpan> keywords;
};

// The result object with one reference. `failures` has a code for each memory of the search.
TMSearchResults* makeResults(std::vector<Hit> hits, std::vector<int> failures);

} // namespace mvtm
