// One entry of a memory as plain data: a text for each language, with the properties of the pair and of each
// text. The store reads and writes it, the exchange formats and the search pass it on; TMEntry objects wrap
// one. Texts hold no NUL and no unpaired surrogate.
#pragma once

#include "engine/include/engine_api.h"

#include <string>
#include <string_view>
#include <vector>

namespace mvtm {

struct SegmentRecord
{
    int language = 0;
    std::u16string text;
    int type = Sentence;
    int partOfSpeech = 0;
    int position = AnyPosition;

    bool operator==(const SegmentRecord&) const = default;
};

struct EntryRecord
{
    std::int64_t id = -1; // -1 while it is not stored
    int info = HumanTranslation;
    std::int64_t date = -1; // seconds since 1970-01-01 UTC, -1 when unset
    std::u16string author, title, comment;
    std::vector<SegmentRecord> segments; // one for each language at most

    const SegmentRecord* find(int language) const
    {
        for (const SegmentRecord& segment : segments)
            if (segment.language == language)
                return &segment;
        return nullptr;
    }

    bool operator==(const EntryRecord&) const = default;
};

} // namespace mvtm
