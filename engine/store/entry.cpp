/*
 * Fills and reads one record. Setters clean their texts with cleanText() and create the segment of
 * a language when it is missing; getters never create one and answer with a default instead.
 * Returned texts are pointers into the record, so they can be relied on only until it changes.
 */
#include "engine/store/entry.h"

namespace mvtm {

std::u16string cleanText(const char16_t* text)
{
    std::u16string clean = text ? text : u"";
    for (std::size_t i = 0; i < clean.size(); ++i) {
        const bool first = (clean[i] & 0xFC00) == 0xD800, second = (clean[i] & 0xFC00) == 0xDC00;
        // A valid pair such as D83D DE00 is skipped as a whole; otherwise the next round would
        // take DE00 for a lone half and replace it.
        if (first && i + 1 < clean.size() && (clean[i + 1] & 0xFC00) == 0xDC00)
            ++i;
        else if (first || second)
            clean[i] = 0xFFFD;
    }
    return clean;
}

namespace {

// A setter without a result: when memory runs out, the entry stays as it is.
template <class Body> void change(Body body)
{
    guarded([&] {
        body();
        return Ok;
    });
}

} // namespace

// A new segment starts with empty text, so SetType alone makes GetText return an empty string
// instead of null. The reference holds until the next segment is added.
SegmentRecord& Entry::segment(int language)
{
    for (SegmentRecord& known : record.segments)
        if (known.language == language)
            return known;
    return record.segments.emplace_back(SegmentRecord{language, {}});
}

const char16_t* Entry::GetText(int language) const
{
    const SegmentRecord* known = record.find(language);
    return known ? known->text.c_str() : nullptr;
}

int Entry::SetText(int language, const char16_t* text)
{
    return guarded([&] {
        if (language <= 0)
            return BadArgument;
        // The right side is evaluated first: when cleanText runs out of memory, no empty segment
        // is added.
        segment(language).text = cleanText(text);
        return Ok;
    });
}

void Entry::SetAuthor(const char16_t* text)
{
    change([&] { record.author = cleanText(text); });
}
void Entry::SetTitle(const char16_t* text)
{
    change([&] { record.title = cleanText(text); });
}
void Entry::SetComment(const char16_t* text)
{
    change([&] { record.comment = cleanText(text); });
}

int Entry::GetType(int language) const
{
    const SegmentRecord* known = record.find(language);
    return known ? known->type : Sentence;
}

void Entry::SetType(int language, int type)
{
    change([&] { segment(language).type = type; });
}

int Entry::GetPartOfSpeech(int language) const
{
    const SegmentRecord* known = record.find(language);
    return known ? known->partOfSpeech : 0;
}

void Entry::SetPartOfSpeech(int language, int code)
{
    change([&] { segment(language).partOfSpeech = code; });
}

int Entry::GetPosition(int language) const
{
    const SegmentRecord* known = record.find(language);
    return known ? known->position : AnyPosition;
}

void Entry::SetPosition(int language, int position)
{
    change([&] { segment(language).position = position; });
}

} // namespace mvtm
