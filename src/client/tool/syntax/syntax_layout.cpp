/*
 * Turns an analysis record into a row of word segments and a list of phrases with their levels.
 * wordsOf picks and sorts the entries that count as words, and withGaps adds the text between them
 * as segments without a part of speech. PhraseMeasurer finds the extent and depth of entries with
 * children. Positions are byte offsets into the source, not character counts.
 */
#include "client/tool/syntax/syntax_layout.h"

#include "outside/fendil/fendil.h"
#include "outside/morvane/dictionary_list.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <limits>

using Range = AnalysisRecord::Range;

namespace {

constexpr std::size_t MaxSegments = 1024, MaxPhrases = 500;

int endOf(const Range& range)
{
    return range.start + range.length;
}

// Finds where a phrase begins and ends. Records come out of files: an entry that holds itself has no extent.
class PhraseMeasurer
{
public:
    explicit PhraseMeasurer(const AnalysisRecord& record)
        : record(record), known(record.entries.size()), isOpen(record.entries.size())
    {}

    struct Extent
    {
        // Neutral values: the first range or child to come lowers start and raises end.
        int start = std::numeric_limits<int>::max(), end = 0, depth = 0;
    };

    // Depth is 0 for an entry without children, else one more than its deepest child. Words at 0
    // to 3 and 4 to 9 give their phrase start 0, end 9, depth 1; a phrase around that one has
    // depth 2.
    std::optional<Extent> MeasurePhrase(int index)
    {
        if (index < 0 || index >= int(record.entries.size()))
            return std::nullopt;
        const auto place = std::size_t(index);
        // Must come before the test of isOpen, since a finished entry stays marked as open too.
        if (known[place])
            return known[place];
        if (isOpen[place])
            return std::nullopt;
        // Never reset. An entry that failed once therefore fails at once when asked for again.
        isOpen[place] = true;
        const AnalysisRecord::Entry& entry = record.entries[place];
        Extent extent;
        if (!entry.source.empty()) {
            extent.start = entry.source[0].start;
            extent.end = endOf(entry.source[0]);
        }
        for (int i = 0; i < entry.children; ++i) {
            // One child without an extent leaves the whole phrase without one, and so the phrases
            // above it.
            const std::optional<Extent> child = childExtent(entry.firstChild + i);
            if (!child)
                return std::nullopt;
            extent.start = std::min(extent.start, child->start);
            extent.end = std::max(extent.end, child->end);
            extent.depth = std::max(extent.depth, child->depth + 1);
        }
        return known[place] = extent;
    }

private:
    // An entry's children are a run in record.children, and what stands there are the indices of
    // the entries.
    std::optional<Extent> childExtent(int place)
    {
        return place >= 0 && place < int(record.children.size())
                   ? MeasurePhrase(record.children[std::size_t(place)])
                   : std::nullopt;
    }

    // Held by reference: the record must outlive the measurer.
    const AnalysisRecord& record;
    std::vector<std::optional<Extent>> known;
    std::vector<bool> isOpen;
};

std::vector<SyntaxSegment> wordsOf(const AnalysisRecord& record, int direction)
{
    std::vector<SyntaxSegment> words;
    const int size = int(record.source.size());
    for (const AnalysisRecord::Entry& entry : record.entries) {
        // For DirectionJE an entry with children may be a word as well; otherwise only those
        // without children are.
        const bool isWord = direction == DirectionJE || entry.children <= 0;
        if (!isWord || entry.attribute < 0 || entry.source.empty())
            continue;
        const Range& range = entry.source[0];
        // The length is held against what is left after start, because start + length could
        // overflow with numbers from a damaged record.
        if (range.start < 0 || range.length < 0 || range.start > size || range.length > size - range.start)
            continue;
        words.push_back({range, std::nullopt, entry.partOfSpeech});
        if (!entry.translation.empty())
            words.back().translation = entry.translation[0];
    }
    // withGaps needs ascending starts. Words with the same start keep the record's order.
    std::ranges::stable_sort(words, {}, [](const SyntaxSegment& word) { return word.source.start; });
    return words;
}

// With what stands between them; text behind the last word is left out.
std::vector<SyntaxSegment> withGaps(const std::vector<SyntaxSegment>& words, const std::string& text)
{
    std::vector<SyntaxSegment> segments;
    const auto afterBlanks = [&](int at) {
        while (at < int(text.size()) && text[std::size_t(at)] == ' ')
            ++at;
        return at;
    };
    // Up to here the text is covered. In "He , ran" with words at 0 and 5, at becomes 3 after the
    // first word, and the comma becomes a segment with start 3 and length 1.
    int at = 0;
    for (const SyntaxSegment& word : words) {
        if (at < word.source.start) {
            const std::string_view gap =
                std::string_view(text).substr(std::size_t(at), std::size_t(word.source.start - at));
            const std::size_t last = gap.find_last_not_of(' ');
            if (last != gap.npos)
                segments.push_back({{at, int(last) + 1}, std::nullopt, -1});
        }
        segments.push_back(word);
        // Words may overlap; max keeps a short word inside a longer one from moving at backwards.
        at = afterBlanks(std::max(at, endOf(word.source)));
    }
    segments.resize(std::min(segments.size(), MaxSegments));
    return segments;
}

} // namespace

std::u16string GetJapanesePosName(int code)
{
    // Tested first, because 256 & 0xF0 is 0 and would end up without a name.
    if (code == 256)
        return u"文";
    switch (code & 0xF0) {
    case 0x10:
        return u"名詞";
    case 0x20:
        return code == 0x21 ? u"動詞" : code == 0x22 ? u"形容詞" : code == 0x23 ? u"形容動詞" : u"活用語";
    case 0x30:
        return u"副詞";
    case 0x40:
        return u"限定詞";
    case 0x50:
        return u"並列詞";
    case 0x60:
        return u"接続詞";
    case 0xA0:
        return u"感動詞";
    default:
        return {};
    }
}

std::u16string SyntaxLayout::markOf(int partOfSpeech) const
{
    const std::u16string name = direction == DirectionJE
                                    ? GetJapanesePosName(partOfSpeech)
                                    : platform::fromCp932(td_get_posname_ej(partOfSpeech));
    return name.substr(0, 1);
}

SyntaxLayout layOutSyntax(std::string_view block, int direction)
{
    const std::optional<AnalysisRecord> record = AnalysisRecord::read(block);
    if (!record)
        return {};
    SyntaxLayout layout{.source = record->source, .translation = record->translation, .direction = direction};
    layout.segments = withGaps(wordsOf(*record, direction), record->source);
    PhraseMeasurer measurer(*record);
    for (int i = 0; i < int(record->entries.size()) && layout.phrases.size() < MaxPhrases; ++i) {
        const AnalysisRecord::Entry& entry = record->entries[std::size_t(i)];
        if (entry.children <= 0)
            continue;
        // A phrase that cannot be measured is left out; the others are still laid out.
        if (const auto extent = measurer.MeasurePhrase(i)) {
            layout.phrases.push_back(
                {extent->depth, {extent->start, extent->end - extent->start}, entry.partOfSpeech});
            layout.depth = std::max(layout.depth, extent->depth);
        }
    }
    return layout;
}
