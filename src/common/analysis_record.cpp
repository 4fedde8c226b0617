/*
 * Converts an AnalysisRecord to a compact byte string and back. Between the two lies the expanded
 * form: 16-bit words, low byte first, with a head that gives the byte offsets of the tables and of
 * the two texts behind them. pack() builds the words and writes them as numbers of varying length;
 * read() expands them again and picks the entries out by the offsets. Since stored bytes may be
 * damaged, reading checks each place against the size. A record that is too large loses detail in
 * stages, but keeps its texts.
 */
#include "common/analysis_record.h"

#include <algorithm>
#include <cstdint>

namespace {

// Word numbers in the expanded form.
enum Head {
    // These number words while the offsets stored in them count bytes: EntryTable is word 2, at
    // byte 4, and holds a byte position.
    EntryCount = 0,
    EntryTable = 2,
    RangeTable = 3,
    ChildTable = 4,
    SourceText = 5,
    TranslationText = 6,
    State = 13,
    HeadSize = 16
};
// Stands in the State word of a record that has texts only; read() then returns nothing.
constexpr int NoAnalysis = 4095;
// In bytes: an entry is seven words, a range is two, start and length. pack() and read() must
// agree on both.
constexpr std::size_t EntrySize = 14, RangeSize = 4;

std::optional<int> readPackedNumber(std::string_view& packed)
{
    if (packed.empty())
        return std::nullopt;
    const auto first = static_cast<unsigned char>(packed[0]);
    // The first byte tells how many follow: none below 0x80, one below 0xC0, two below 0xE0,
    // otherwise three. 0xFF stands alone and means -1.
    const std::size_t more = first == 0xFF || first < 0x80 ? 0 : first < 0xC0 ? 1 : first < 0xE0 ? 2 : 3;
    // A number cut off at the end is refused, and nothing is taken from `packed`.
    if (packed.size() <= more)
        return std::nullopt;
    // Removes the length bits from the first byte. For 0x81 0x2C that leaves 1, and 1 << 8 | 0x2C
    // gives 300.
    int value = first == 0xFF ? -1 : more == 0 ? first : more == 1 ? first & 0x3F : first & 0x1F;
    for (std::size_t i = 1; i <= more; ++i)
        value = value << 8 | static_cast<unsigned char>(packed[i]);
    packed.remove_prefix(1 + more);
    return value;
}

// Reads words and texts anywhere in the expanded form; what lies outside is 0 or empty.
class Expanded
{
public:
    explicit Expanded(std::string_view bytes) : bytes(bytes) {}

    bool holds(std::size_t offset, std::size_t size) const
    {
        // Written with a subtraction because offset + size could overflow and seem to fit. The
        // first comparison keeps the subtraction from going below zero.
        return offset <= bytes.size() && size <= bytes.size() - offset;
    }
    int word(std::size_t offset) const
    {
        if (!holds(offset, 2))
            return 0;
        // The masks are needed where char is signed. The cast brings the sign back: 0xFF 0xFF
        // becomes -1, not 65535.
        return static_cast<std::int16_t>((bytes[offset] & 0xFF) | (bytes[offset + 1] & 0xFF) << 8);
    }
    // Offsets use all 16 bits, so the sign is taken off again: a word of 0x8000 reads as -32768
    // and means byte 32768.
    std::size_t offset(Head head) const { return static_cast<std::uint16_t>(word(2 * std::size_t(head))); }
    std::string text(Head head) const
    {
        if (offset(head) >= bytes.size())
            return {};
        const std::string_view rest = bytes.substr(offset(head));
        // Without a closing zero the text runs to the end of the bytes.
        return std::string(rest.substr(0, rest.find('\0')));
    }

private:
    std::string_view bytes;
};

void appendPackedNumber(std::string& packed, int value)
{
    const auto byte = [&](int bits) { packed += static_cast<char>(bits); };
    // All negative numbers share one byte and come back as -1, whatever they were.
    if (value < 0)
        return byte(0xFF);
    if (value < 0x80)
        return byte(value);
    // Counterpart of readPackedNumber(): 300 is 0x12C and becomes 0x81 0x2C. From 0x4000 on three
    // bytes are used: 20000 is 0x4E20 and becomes 0xC0 0x4E 0x20.
    if (value < 0x4000) {
        byte(0x80 | value >> 8);
        return byte(value);
    }
    byte(0xC0 | value >> 16);
    byte(value >> 8);
    byte(value);
}

std::string packedForm(const std::vector<int>& words, const std::string& source,
                       const std::string& translation, const std::string& origin)
{
    // Two leading zero bytes, which expand() skips without looking at them.
    std::string packed(2, '\0');
    appendPackedNumber(packed, static_cast<int>(words.size()));
    for (const int word : words)
        appendPackedNumber(packed, word);
    // Zeros end the texts, so neither may contain one, or the reader would split them in the wrong
    // place.
    packed.append(source).append(1, '\0').append(translation).append(1, '\0');
    return origin.empty() ? packed : packed.append(origin).append(1, '\0');
}

// Leaves in `packed` what follows the two texts.
bool expand(std::string_view& packed, std::string& expanded, std::size_t capacity)
{
    if (packed.size() < 2)
        return false;
    packed.remove_prefix(2);
    const std::optional<int> count = readPackedNumber(packed);
    // Checked before the words are read, so a wrong count cannot make the result grow far beyond
    // the capacity. A negative count passes and yields no words.
    if (!count || (*count > 0 && 2 * std::size_t(*count) > capacity))
        return false;
    for (int i = 0; i < *count; ++i) {
        const std::optional<int> number = readPackedNumber(packed);
        if (!number)
            return false;
        // Low byte first, as Expanded::word() reads it. Higher bits than the lower 16 are lost; -1
        // becomes 0xFF 0xFF.
        expanded += static_cast<char>(*number);
        expanded += static_cast<char>(*number >> 8);
    }
    for (int text = 0; text < 2; ++text) {
        const std::size_t end = packed.find('\0');
        if (end == std::string_view::npos)
            return false;
        // Copied with its zero, which the offsets computed in pack() count in.
        expanded += packed.substr(0, end + 1);
        packed.remove_prefix(end + 1);
    }
    return expanded.size() <= capacity;
}

} // namespace

std::string AnalysisRecord::pack() const
{
    std::vector<int> words(HeadSize), ranges;
    const int count = static_cast<int>(entries.size());
    for (const Entry& entry : entries) {
        // Ranges are numbered in pairs: with six numbers stored, the next range is number 3. An
        // entry's source ranges come first and its translation ranges directly after, so one start
        // number is enough for both.
        const int first = static_cast<int>(ranges.size()) / 2;
        for (const std::vector<Range>* side : {&entry.source, &entry.translation})
            for (const Range& range : *side)
                ranges.insert(ranges.end(), {range.start, range.length});
        words.insert(words.end(), {first, static_cast<int>(entry.source.size()),
                                   static_cast<int>(entry.translation.size()), entry.firstChild,
                                   entry.children, entry.attribute, entry.partOfSpeech});
    }
    // The byte offset of the next word to be added. Each table's offset must therefore be taken
    // just before the table is appended.
    const auto here = [&] { return static_cast<int>(2 * words.size()); };
    words[EntryCount] = count;
    words[EntryTable] = 2 * HeadSize;
    words[RangeTable] = here();
    words.insert(words.end(), ranges.begin(), ranges.end());
    words[ChildTable] = here();
    words.insert(words.end(), children.begin(), children.end());
    words[SourceText] = here();
    // One more for the zero after the source: with words up to byte 200 and a source of 10 bytes,
    // the translation starts at 211.
    words[TranslationText] = here() + static_cast<int>(source.size()) + 1;
    // The 2 stands for the closing zeros. The origin is left out of the sum because it does not
    // get into the expanded form.
    if (static_cast<std::size_t>(here()) + source.size() + translation.size() + 2 <= AnalysisCapacity)
        return packedForm(words, source, translation, origin);

    AnalysisRecord smaller = *this;
    // First the entries with children go, and the child table with them. The second call finds
    // none of these left, so it cannot come here a third time.
    if (std::erase_if(smaller.entries, [](const Entry& entry) { return entry.children > 0; }) > 0) {
        smaller.children.clear();
        return smaller.pack();
    }
    // Still too large: only head and texts remain. `words` now has just the head, so here() gives
    // 32, where the source starts.
    words.assign(HeadSize, 0);
    words[SourceText] = here();
    words[TranslationText] = here() + static_cast<int>(source.size()) + 1;
    words[State] = NoAnalysis;
    return packedForm(words, source, translation, origin);
}

// Returns 0 on success and -1 on failure, and then leaves `expanded` empty instead of half filled.
int td_get_data_je(std::string_view packed, std::string& expanded, std::size_t capacity)
{
    expanded.clear();
    if (expand(packed, expanded, capacity))
        return 0;
    expanded.clear();
    return -1;
}

std::optional<AnalysisRecord> AnalysisRecord::read(std::string_view packed)
{
    std::string bytes;
    // Moves `packed` past the two texts, so that what is left further down is the origin.
    if (!expand(packed, bytes, AnalysisCapacity))
        return std::nullopt;
    const Expanded expanded(bytes);
    const int count = expanded.word(2 * EntryCount);
    const std::size_t entryTable = expanded.offset(EntryTable), rangeTable = expanded.offset(RangeTable);
    // The whole entry table must lie within the bytes before the loop starts; ranges and children
    // are checked one by one later.
    if (expanded.word(2 * State) == NoAnalysis || count < 0 ||
        !expanded.holds(entryTable, static_cast<std::size_t>(count) * EntrySize))
        return std::nullopt;

    AnalysisRecord record;
    record.source = expanded.text(SourceText);
    record.translation = expanded.text(TranslationText);
    // Empty if the record was packed without an origin.
    record.origin = packed.substr(0, packed.find('\0'));
    for (int i = 0; i < count; ++i) {
        const std::size_t at = entryTable + static_cast<std::size_t>(i) * EntrySize;
        const auto field = [&](std::size_t number) { return expanded.word(at + 2 * number); };
        // Runs on through both calls below, so the source must be read before the translation.
        // Starting at 3 with two source ranges and one translation range, it reads 3 and 4, then
        // 5.
        int range = field(0);
        const auto ranges = [&](int number) {
            std::vector<Range> result;
            for (; number > 0; --number, ++range) {
                const std::size_t place = rangeTable + static_cast<std::size_t>(range) * RangeSize;
                // A range outside the bytes ends the list; those read before it are kept, and the
                // record stays usable.
                if (range < 0 || !expanded.holds(place, RangeSize))
                    break;
                result.push_back({expanded.word(place), expanded.word(place + 2)});
            }
            return result;
        };
        Entry entry;
        entry.source = ranges(field(1));
        entry.translation = ranges(field(2));
        entry.firstChild = field(3);
        entry.children = field(4);
        entry.attribute = field(5);
        entry.partOfSpeech = field(6);
        const std::size_t childTable = expanded.offset(ChildTable);
        for (int child = 0; child < entry.children; ++child) {
            const std::size_t place = childTable + 2 * static_cast<std::size_t>(entry.firstChild + child);
            if (entry.firstChild < 0 || !expanded.holds(place, 2)) {
                // Cut down to the children really read, so the entry does not point beyond the
                // table.
                entry.children = child;
                break;
            }
            // Children keep their stored places, so firstChild remains valid: with firstChild 4
            // and two children the table grows to at least 6. Places that no entry has filled are
            // 0.
            record.children.resize(
                std::max(record.children.size(), static_cast<std::size_t>(entry.firstChild + child) + 1));
            record.children[static_cast<std::size_t>(entry.firstChild + child)] = expanded.word(place);
        }
        record.entries.push_back(std::move(entry));
    }
    return record;
}
