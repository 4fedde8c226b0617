/*
 * Turns the server's JSON answer for a sentence into a record of code page 932 texts, word pairs,
 * phrases and a syntax tree, and carries the byte positions of these along when a text changes.
 * fromServer() converts character positions through CharacterMap, lets keepNumbers() arrange the
 * words after an earlier record, has Groups append the tree and finally places the phrases.
 * fromBlock() reads a stored analysis and uses Change to move its ranges to the texts of today.
 * Words and groups share one list, analysis.entries: an entry with children is a group, one
 * without is a word. The record and its analysis each hold both texts, and replace() changes them
 * together.
 */
#include "outside/morvane/sentence_record.h"

#include "outside/fendil/word_class.h"
#include "platform/text/cp932.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <climits>
#include <functional>
#include <numeric>

using nlohmann::json;
using Range = AnalysisRecord::Range;

namespace {

// Applies to the words taken from an answer; the groups that are appended afterwards are not
// counted.
constexpr std::size_t MostWords = 1000; // of a sentence

// One line, and one UTF-16 unit for every character, so that positions count the same everywhere.
std::string lineOf(std::u16string text)
{
    std::u16string line;
    for (const char16_t c : text) {
        // A surrogate pair counts as one character: its second half is dropped here and its first
        // becomes a question mark below.
        if (c >= 0xDC00 && c < 0xE000)
            continue;
        // Control characters such as line breaks turn into spaces one for one instead of being
        // removed, because removing them would shift every position behind them.
        line += c >= 0xD800 && c < 0xDC00 ? u'?' : c < u' ' ? u' ' : c;
    }
    return platform::toCp932(line).text;
}

// Items that are malformed, empty or wholly behind the end of the text come back from
// wordOfRange() with length 0 and are left out, so the result may be shorter than the list.
std::vector<Range> rangesOf(const CharacterMap& map, const json& list)
{
    std::vector<Range> ranges;
    if (list.is_array())
        for (const json& item : list)
            if (const EquivRecord::Word word = wordOfRange(map, item); word.length > 0)
                ranges.push_back({word.start, word.length});
    return ranges;
}

// The end is exclusive, so a range of length 0 contains no position at all.
bool isIn(const Range& range, int position)
{
    return range.start <= position && position < range.start + range.length;
}

// ---- Groups of words, for the syntax tree ----

bool isClass(const AnalysisRecord::Entry& entry, std::initializer_list<WordClass> classes)
{
    return std::ranges::find(classes, WordClass(entry.partOfSpeech)) != classes.end();
}

// Builds the tree from the bottom up. Groups are appended behind the words and name their members
// by index, so the numbers of the words stay as they are, and nothing may reorder the entries
// afterwards.
class Groups
{
public:
    explicit Groups(AnalysisRecord& record) : record(record) {}

    void add()
    {
        const int words = static_cast<int>(record.entries.size());
        std::vector<int> row;
        // Entries without a source, such as the placeholders that keepNumbers() leaves, have no
        // position to sort by and stay outside the tree.
        for (int i = 0; i < words; ++i)
            if (!record.entries[static_cast<std::size_t>(i)].source.empty())
                row.push_back(i);
        // Neighbours in the row have to be neighbours in the sentence, whatever order the server
        // or keepNumbers() gave the entries.
        std::ranges::stable_sort(row, {}, [&](int i) { return at(i).source.front().start; });
        if (row.size() < 2)
            return;
        // Nouns come first, because the later passes take a finished noun group as one item. With
        // the classes one would expect, "open the red folder in the window" becomes open, [the red
        // folder], in, [the window]; then "in" takes the group behind it, and the three items that
        // are left form the sentence.
        row = joined(row, WordClass::Noun,
                     {WordClass::Determiner, WordClass::Adjective, WordClass::AdjectivalNoun,
                      WordClass::Number, WordClass::Noun, WordClass::ProperNoun, WordClass::Pronoun});
        row = joined(row, WordClass::Verb, {WordClass::Auxiliary, WordClass::Adverb, WordClass::Verb});
        row = withPrepositions(row);
        // A single item that is left over is the root already and needs no group around it.
        if (row.size() > 1)
            group(row, WordClass::Sentence);
    }

private:
    AnalysisRecord::Entry& at(int index) { return record.entries[static_cast<std::size_t>(index)]; }

    // Appends a group over the members and returns its index. `members` must not be empty, and
    // each member needs a source range.
    int group(const std::vector<int>& members, WordClass wordClass)
    {
        AnalysisRecord::Entry entry;
        // The members of a group lie in one piece in record.children: firstChild is where they
        // begin, children how many there are.
        entry.firstChild = static_cast<int>(record.children.size());
        entry.children = static_cast<int>(members.size());
        entry.attribute = -1; // no word of its own
        entry.partOfSpeech = int(wordClass);
        record.children.insert(record.children.end(), members.begin(), members.end());
        // A group begins where its first word does.
        entry.source = {at(members.front()).source.front()};
        // This may move all entries to new memory, so a reference from at() must not be held
        // across a call of group(); the callers keep indices instead.
        record.entries.push_back(std::move(entry));
        return static_cast<int>(record.entries.size()) - 1;
    }

    // "apples, bananas": what a mark separates belongs to no common group.
    bool isSeparated(int before, int behind)
    {
        // For a group this is the range of its first word, so the text looked at below then
        // includes the other words of the group.
        const Range& first = at(before).source.front();
        const int start = first.start + first.length, end = at(behind).source.front().start;
        // Words that touch or overlap have nothing between them, and a range beyond the text
        // cannot be looked up.
        if (start >= end || end > static_cast<int>(record.source.size()))
            return false;
        const auto between =
            std::string_view(record.source).substr(std::size_t(start), std::size_t(end - start));
        // Searched as UTF-16, because in code page 932 the second byte of a character can equal
        // that of another one, and a search by bytes would find marks that are not there.
        return platform::fromCp932(between).find_first_of(u",;:、，；：") != std::u16string::npos;
    }

    // Rows of neighbours that are all of these classes become groups.
    std::vector<int> joined(const std::vector<int>& row, WordClass name,
                            std::initializer_list<WordClass> classes)
    {
        std::vector<int> result, members;
        // Ends the row collected so far. A single member goes back into the result as it was, so
        // no group has just one child.
        const auto close = [&] {
            if (members.size() > 1)
                result.push_back(group(members, name));
            else
                result.insert(result.end(), members.begin(), members.end());
            members.clear();
        };
        for (const int index : row) {
            // Groups never fit, even when their class is in the list, so a pass does not nest the
            // groups of an earlier one.
            const bool fits = at(index).children == 0 && isClass(at(index), classes);
            // Closing comes before the item is stored, which keeps the result in sentence order.
            // An item that fits but stands behind a mark begins a new row: "red apples, bananas"
            // gives a group of two and a single word.
            if (!fits || (!members.empty() && isSeparated(members.back(), index)))
                close();
            fits ? members.push_back(index) : result.push_back(index);
        }
        close();
        return result;
    }

    // "in the folder", フォルダーで
    std::vector<int> withPrepositions(const std::vector<int>& row)
    {
        std::vector<int> result;
        for (std::size_t i = 0; i < row.size(); ++i) {
            const bool hasNext = i + 1 < row.size() && !isSeparated(row[i], row[i + 1]);
            const bool isNoun = hasNext && isClass(at(row[i]), {WordClass::Noun, WordClass::Pronoun});
            // A preposition takes whatever item follows, word or group; one at the end or in front
            // of a mark stays alone.
            if (hasNext && isClass(at(row[i]), {WordClass::Preposition})) {
                result.push_back(group({row[i], row[i + 1]}, WordClass::Preposition));
                // The partner is in the group now and must not appear in the row a second time.
                ++i;
            } else if (isNoun && isClass(at(row[i + 1]), {WordClass::Particle})) {
                // The pair counts as a noun, unlike the one above, which keeps the class of its
                // preposition.
                result.push_back(group({row[i], row[i + 1]}, WordClass::Noun));
                ++i;
            } else {
                result.push_back(row[i]);
            }
        }
        return result;
    }

    AnalysisRecord& record;
};

} // namespace

// Notes the first byte of each character and, as the last element, the size. For a text of one
// single-byte, one double-byte and one single-byte character the list is 0, 1, 3, 4. It is never
// empty, which byteOf() relies on.
CharacterMap::CharacterMap(const std::string& text)
{
    for (std::size_t i = 0; i < text.size(); i += platform::characterLength(text, i))
        starts.push_back(static_cast<int>(i));
    starts.push_back(static_cast<int>(text.size()));
}

// Numbers outside the text are clamped: negative ones give 0, those behind the last character give
// the size.
int CharacterMap::byteOf(int character) const
{
    return starts[static_cast<std::size_t>(std::clamp(character, 0, static_cast<int>(starts.size()) - 1))];
}

// A byte inside a character gives that character: with starts 0, 1, 3, 4 byte 2 is in character 1.
// The size gives the number of characters, and a negative byte gives -1, which jsonOfPhrases()
// needs for an empty phrase at the start.
int CharacterMap::characterOf(int byte) const
{
    return static_cast<int>(std::ranges::upper_bound(starts, byte) - starts.begin()) - 1;
}

// Reads a pair of start and length in characters and returns bytes. With starts 0, 1, 3, 4 the
// pair [1, 2] becomes start 1, length 3. Anything that is not a pair of integers from 0 to
// SHRT_MAX gives an empty word.
EquivRecord::Word wordOfRange(const CharacterMap& map, const json& range)
{
    if (!range.is_array() || range.size() != 2 || !range[0].is_number_integer() ||
        !range[1].is_number_integer())
        return {};
    const long long first = range[0].get<long long>(), length = range[1].get<long long>();
    // Checked as long long before the narrowing, so that the sum below cannot overflow an int.
    if (first < 0 || length < 0 || first > SHRT_MAX || length > SHRT_MAX)
        return {};
    // Both ends are clamped to the text, so a range that runs over the end is shortened and one
    // that begins behind it gets length 0.
    const int start = map.byteOf(static_cast<int>(first)), end = map.byteOf(static_cast<int>(first + length));
    return {static_cast<std::int16_t>(std::min(start, SHRT_MAX)),
            static_cast<std::int16_t>(std::min(end - start, SHRT_MAX))};
}

// The way back from wordOfRange(): both ends are converted and then subtracted, since a length in
// bytes says nothing about the number of characters.
json jsonOfRanges(const CharacterMap& map, const std::vector<Range>& ranges)
{
    json list = json::array();
    for (const Range& range : ranges) {
        const int start = map.characterOf(range.start);
        list.push_back({start, map.characterOf(range.start + range.length) - start});
    }
    return list;
}

json jsonOfPhrases(const std::string& source, const EnginePhrases& phrases)
{
    const CharacterMap map(source);
    json list = json::array();
    for (const EnginePhrase& phrase : phrases) {
        const int start = map.characterOf(phrase.start);
        // phrase.end is the last byte of the phrase, hence the + 1. An empty phrase has its end
        // one before its start: with starts 0, 1, 3, 4 start 3 and end 2 are characters 2 and 1,
        // which gives length 0.
        list.push_back(
            {{"code", phrase.code}, {"start", start}, {"length", map.characterOf(phrase.end) + 1 - start}});
    }
    return list;
}

// A missing field or one that is not a string gives an empty text. Everything else passes through
// lineOf(), so that character positions fit the text that is kept.
std::string cp932Of(const json& message, const char* name)
{
    const auto found = message.find(name);
    if (found == message.end() || !found->is_string())
        return {};
    return lineOf(platform::fromUtf8(found->get_ref<const std::string&>()));
}

std::string utf8Of(const std::string& cp932)
{
    return platform::toUtf8(platform::fromCp932(cp932));
}

namespace {

bool isBlank(std::string_view text)
{
    return text.find_first_not_of(' ') == text.npos;
}

bool startsWithAny(std::string_view text, std::initializer_list<std::string_view> beginnings)
{
    return std::ranges::any_of(beginnings, [&](std::string_view begin) { return text.starts_with(begin); });
}

// Without the marks that end the sentence.
std::size_t textEnd(std::string_view sentence)
{
    while (!sentence.empty()) {
        // Steps back by whole characters: a second byte 0x81 followed by the letter B would
        // otherwise look like the two bytes of a full stop.
        const std::size_t last = platform::previousCharacter(sentence, sentence.size());
        // 。．！？
        if (!startsWithAny(sentence.substr(last),
                           {".", "!", "?", " ", "\x81\x42", "\x81\x44", "\x81\x49", "\x81\x48"}))
            break;
        sentence = sentence.substr(0, last);
    }
    return sentence.size();
}

// Tells from the word behind a tag whether the tag itself is the noun there. No word behind counts
// as yes; a word of one of these classes does not take the tag as part of its own phrase.
bool standsForNoun(const AnalysisRecord::Entry* next)
{
    return !next || isClass(*next, {WordClass::Preposition, WordClass::Coordinator, WordClass::Conjunction,
                                    WordClass::Auxiliary, WordClass::Determiner, WordClass::Pronoun});
}

} // namespace

// A picture or an input field goes with the word behind it. Where it is the object ("Click [x] to save",
// [x]を押す) it stays with its verb, on the side where the other language has objects.
int SentenceRecord::placeOfTag(int position) const
{
    const std::string_view text = source;
    const auto at = std::min(static_cast<std::size_t>(std::max(position, 0)), text.size());
    // Also covers position 0, so text[at - 1] further down always exists.
    if (isBlank(text.substr(0, at)))
        return 0;
    if (isBlank(text.substr(at)))
        return static_cast<int>(translation.size());

    // The nearest words on both sides that have a counterpart. Groups and words without a
    // translation cannot tell a place and are passed over.
    const AnalysisRecord::Entry *before = nullptr, *behind = nullptr;
    for (const AnalysisRecord::Entry& entry : analysis.entries) {
        if (entry.children > 0 || entry.source.empty() || entry.translation.empty())
            continue;
        const Range& word = entry.source.front();
        if (word.start >= position && (!behind || word.start < behind->source.front().start))
            behind = &entry;
        else if (word.start < position && (!before || word.start > before->source.front().start))
            before = &entry;
    }
    // A word may be translated in several places: the start is that of the first one, the end that
    // of the last one.
    const auto startOf = [](const AnalysisRecord::Entry& entry) {
        return std::ranges::min(entry.translation, {}, &Range::start).start;
    };
    const auto endOf = [](const AnalysisRecord::Entry& entry) {
        const Range last = std::ranges::max(entry.translation, {}, &Range::start);
        return last.start + last.length;
    };
    constexpr std::string_view objectParticle = "\x82\xF0"; // を
    const bool isObject = text.substr(at).starts_with(objectParticle);
    // The tag directly follows a single-byte character that is no space, and a space or mark comes
    // next, so it belongs to the word before it.
    const bool isAttached = text[at - 1] != ' ' && static_cast<unsigned char>(text[at - 1]) < 0x80 &&
                            startsWithAny(text.substr(at), {" ", ".", ",", ";", ":", "!", "?", ")"});
    // These cases go from the most certain to the least. The object particle is asked first, and
    // the tag then goes behind the translation of the word that follows.
    if (isObject && behind)
        return endOf(*behind);
    if (before && isAttached)
        return endOf(*before);
    // Only where the character at the tag has a single byte. In "Click [x] to save" the tag goes
    // in front of the translation of "Click", provided the word behind is of a class that
    // standsForNoun() knows.
    if (before && platform::characterLength(text, at) == 1 && standsForNoun(behind))
        return startOf(*before);
    // Without a word behind, the tag still goes in front of the marks that end the sentence.
    return behind ? startOf(*behind) : static_cast<int>(textEnd(translation));
}

// `answer` must be a JSON object, since value() throws for other types. Bad words inside it are
// skipped one by one and do not spoil the rest.
SentenceRecord SentenceRecord::fromServer(const std::string& source, const EnginePhrases& sourcePhrases,
                                          const json& answer, const SentenceRecord* earlier)
{
    SentenceRecord record;
    record.source = record.analysis.source = source;
    record.translation = record.analysis.translation = cp932Of(answer, "text");
    record.sourcePhrases = sourcePhrases;
    const CharacterMap sourceMap(record.source), map(record.translation);
    const json words = answer.value("words", json::array());
    for (const json& word : words) {
        if (!word.is_object() || record.analysis.entries.size() >= MostWords)
            continue;
        AnalysisRecord::Entry entry;
        entry.source = rangesOf(sourceMap, word.value("source", json()));
        entry.translation = rangesOf(map, word.value("translation", json()));
        const auto number = [&](const char* name, int usual) {
            const json value = word.value(name, json());
            // Keeps the low 12 bits, so a number from the server lies between 0 and 4095 and
            // cannot be mistaken for the -1 of entries without a word of their own.
            return value.is_number_integer() ? static_cast<int>(value.get<long long>() & 0x0FFF) : usual;
        };
        entry.attribute = number("dictionary", DictionaryId::Basic);
        entry.partOfSpeech = number("class", int(WordClass::Noun));
        // equiv() puts the ranges of both sides into one array of MaxWords, so a word with more
        // ranges than that is left out as a whole. One without a source has no place in the
        // sentence.
        if (!entry.source.empty() && entry.source.size() + entry.translation.size() <= EquivRecord::MaxWords)
            record.analysis.entries.push_back(std::move(entry));
    }
    // Has to run before the groups are made, because their children are numbers of entries and
    // this step reorders the entries.
    if (earlier)
        record.keepNumbers(*earlier);
    Groups(record.analysis).add();

    json phrases = answer.value("phrases", json::array());
    if (!phrases.is_array())
        phrases = json::array();
    for (std::size_t i = 0; i < sourcePhrases.size(); ++i) {
        // An end before the start marks an empty phrase, which stands for a tag at that position.
        const bool isTag = sourcePhrases[i].end < sourcePhrases[i].start;
        // Phrases are matched by index alone: the answer has to list them in the order of
        // sourcePhrases.
        const bool isAnswered = i < phrases.size() && phrases[i].is_array();
        EquivRecord::Word place = wordOfRange(map, isAnswered ? phrases[i] : json());
        // A tag that the server gave no place for gets one from the words around it, which are
        // complete by now.
        if (isTag && !isAnswered)
            place = {static_cast<std::int16_t>(std::min(record.placeOfTag(sourcePhrases[i].start), SHRT_MAX)),
                     0};
        // A tag is found even with length 0, other phrases are not. Start 3 and length 4 are
        // stored as 3 and 6, a tag at 5 as 5 and 4, and a phrase that was not found as -1 and -1.
        const bool isFound = isTag || place.length > 0;
        record.phrases.push_back(
            {sourcePhrases[i].code, isFound ? place.start : std::int16_t(-1),
             isFound ? static_cast<std::int16_t>(place.start + place.length - 1) : std::int16_t(-1)});
    }
    return record;
}

json SentenceRecord::origin() const
{
    // With false as its last argument the parser returns a discarded value instead of throwing;
    // that is no object either, so empty or broken text gives an empty object.
    json fields = json::parse(analysis.origin, nullptr, false);
    return fields.is_object() ? fields : json::object();
}

void SentenceRecord::setOrigin(const json& fields)
{
    analysis.origin = fields.empty() ? std::string() : fields.dump();
}

// The editor still shows lists for the old numbers.
void SentenceRecord::keepNumbers(const SentenceRecord& earlier)
{
    std::vector<AnalysisRecord::Entry> found = std::move(analysis.entries), ordered;
    for (const AnalysisRecord::Entry& old : earlier.analysis.entries) {
        if (old.children > 0 || old.source.empty())
            continue;
        // A word counts as the same when its first source range begins at the same byte, whatever
        // its length or translation.
        const auto same = std::ranges::find_if(found, [&](const AnalysisRecord::Entry& entry) {
            return !entry.source.empty() && entry.source.front().start == old.source.front().start;
        });
        ordered.emplace_back().attribute = -1; // a word that is part of another one now
        if (same == found.end())
            continue;
        ordered.back() = std::move(*same);
        // A word that has been given away must not match a second old one. What remains is new and
        // goes to the end: old words at 0, 4 and 9 and new ones at 0, 9 and 12 give 0, a
        // placeholder, 9, 12.
        found.erase(same);
    }
    std::ranges::move(found, std::back_inserter(ordered));
    analysis.entries = std::move(ordered);
}

namespace {

// Where the characters of a text are after somebody has changed it, in one place or in several.
class Change
{
public:
    // Maps the common beginning and the common end directly and leaves only the part between them
    // to compare(). All counting is in characters, so no double-byte character is ever split.
    Change(const std::string& before, const std::string& after)
        : old(before), now(after),
          places(static_cast<std::size_t>(old.characterOf(int(before.size()))) + 1, Gone)
    {
        const int oldCount = static_cast<int>(places.size()) - 1,
                  newCount = now.characterOf(static_cast<int>(after.size()));
        const auto same = [&](int i, int j) {
            return before.compare(std::size_t(old.byteOf(i)), std::size_t(old.byteOf(i + 1) - old.byteOf(i)),
                                  after, std::size_t(now.byteOf(j)),
                                  std::size_t(now.byteOf(j + 1) - now.byteOf(j))) == 0;
        };
        int first = 0, last = 0;
        while (first < std::min(oldCount, newCount) && same(first, first))
            ++first;
        // The limit keeps the end from overlapping the beginning: from "aa" to "a" the one
        // character left is used up by the beginning.
        while (last < std::min(oldCount, newCount) - first && same(oldCount - 1 - last, newCount - 1 - last))
            ++last;
        for (int i = 0; i < first; ++i)
            places[std::size_t(i)] = i;
        // Runs up to and including `last`, because i = 0 is the end of the text itself, which has
        // a place even when no characters are shared.
        for (int i = 0; i <= last; ++i)
            places[std::size_t(oldCount - i)] = newCount - i;
        start = old.byteOf(first);
        compare(first, oldCount - last - first, newCount - last - first, same);
    }

    // False when a part of the range was changed.
    bool move(Range& range) const
    {
        const int first = old.characterOf(range.start), end = old.characterOf(range.start + range.length);
        const int to = places[std::size_t(first)];
        // An empty range has no characters, so the position where it stands is checked instead.
        for (int i = first; i < std::max(end, first + 1); ++i)
            if (places[std::size_t(i)] == Gone || places[std::size_t(i)] != to + i - first)
                return false;
        range = {now.byteOf(to), now.byteOf(to + end - first) - now.byteOf(to)};
        return true;
    }

    int start; // the first byte that differs

private:
    static constexpr int Gone = -1;
    static constexpr int LeastRow = 2;                // a single character may be there by chance
    static constexpr std::size_t MostCells = 1 << 20; // texts that have less in common were written anew

    // The longest common row of characters within the changed parts, which both begin at `first`.
    template <class Same> void compare(int first, int oldCount, int newCount, const Same& same)
    {
        const std::size_t width = std::size_t(newCount) + 1, rows = std::size_t(oldCount) + 1;
        // The middle part then stays Gone, and its words lose their counterparts. The limit allows
        // 1023 by 1023 characters, which also keeps the counts within 16 bits.
        if (width * rows > MostCells)
            return;
        std::vector<std::uint16_t> common(width * rows);
        const auto at = [&](int i, int j) -> std::uint16_t& {
            return common[std::size_t(i) * width + std::size_t(j)];
        };
        // at(i, j) is the length of the longest common sequence of what follows i and j. It is
        // filled from the end, as each cell needs its neighbours at i + 1 and j + 1; the extra row
        // and column stay 0.
        for (int i = oldCount; i-- > 0;)
            for (int j = newCount; j-- > 0;)
                at(i, j) = same(first + i, first + j) ? std::uint16_t(at(i + 1, j + 1) + 1)
                                                      : std::max(at(i + 1, j), at(i, j + 1));
        for (int i = 0, j = 0; i < oldCount && j < newCount;) {
            int row = 0;
            while (i + row < oldCount && j + row < newCount && same(first + i + row, first + j + row))
                ++row;
            // A run that is too short is walked over all the same, but its characters stay Gone.
            for (int k = 0; k < row && row >= LeastRow; ++k)
                places[std::size_t(first + i + k)] = first + j + k;
            i += row;
            j += row;
            if (row > 0)
                continue;
            // Skips a character on the side where more remains in common.
            if (at(i + 1, j) >= at(i, j + 1))
                ++i;
            else
                ++j;
        }
    }

    // Must be declared before `places`, whose size the constructor takes from `old`.
    const CharacterMap old, now;
    std::vector<int> places; // of each old character in the new text, and of the end
};

} // namespace

std::optional<SentenceRecord> SentenceRecord::fromBlock(std::string source, std::string translation,
                                                        std::string_view block, EnginePhrases sourcePhrases,
                                                        EnginePhrases phrases)
{
    std::optional<AnalysisRecord> analysis = AnalysisRecord::read(block);
    if (!analysis)
        return std::nullopt;
    // Compares the texts as they were when the analysis was made, so this must come before
    // analysis gets the new ones below.
    const Change inSource(analysis->source, source), inTranslation(analysis->translation, translation);
    // A lost place in the translation is dropped alone and the other places of the word stay. A
    // lost place in the source costs the word its whole translation.
    for (AnalysisRecord::Entry& entry : analysis->entries) {
        std::erase_if(entry.translation, [&](Range& range) { return !inTranslation.move(range); });
        for (Range& range : entry.source)
            if (!inSource.move(range)) { // the word keeps its place in the tree
                // With length 0 no position falls into the range, so wordAt() cannot find the word
                // by it.
                range = {inSource.start, 0};
                entry.translation.clear();
            }
    }
    if (analysis->source != source)
        analysis->origin.clear(); // it tells of places in the old source
    // Copied here because both strings are moved into the result below.
    analysis->source = source;
    analysis->translation = translation;
    return SentenceRecord{std::move(source), std::move(translation), std::move(sourcePhrases),
                          std::move(phrases), std::move(*analysis)};
}

// To be asked before equiv(), sourceText() and translationText(), whose at() throws for a number
// outside the list. Groups are no words; a placeholder of keepNumbers() is one, but with empty
// texts.
bool SentenceRecord::hasWord(int word) const
{
    return word >= 0 && word < static_cast<int>(analysis.entries.size()) &&
           analysis.entries[static_cast<std::size_t>(word)].children == 0;
}

std::optional<int> SentenceRecord::wordAt(int side, int position) const
{
    for (std::size_t i = 0; i < analysis.entries.size(); ++i) {
        const AnalysisRecord::Entry& entry = analysis.entries[i];
        const std::vector<Range>& ranges = side == 0 ? entry.source : entry.translation;
        if (entry.children == 0 && !entry.source.empty() && !entry.translation.empty() &&
            std::ranges::any_of(ranges, [&](const Range& range) { return isIn(range, position); }))
            return static_cast<int>(i);
    }
    return std::nullopt;
}

void SentenceRecord::addTranslationOf(EquivRecord& record) const
{
    // Two ranges overlap when each begins before the other ends. An empty range, as fromBlock()
    // leaves for changed words, matches nothing.
    const auto isTerm = [&](const Range& range) {
        return std::ranges::any_of(record.source(), [&](const EquivRecord::Word& term) {
            return range.length > 0 && range.start < term.start + term.length &&
                   term.start < range.start + range.length;
        });
    };
    std::vector<Range> places;
    for (const AnalysisRecord::Entry& entry : analysis.entries)
        if (entry.children == 0 && std::ranges::any_of(entry.source, isTerm))
            places.insert(places.end(), entry.translation.begin(), entry.translation.end());
    // Sorted so that places that touch come one after the other and can be merged below.
    std::ranges::sort(places, {}, &Range::start);
    for (const Range& place : places) {
        const auto next = static_cast<std::size_t>(record.sourceCount + record.translationCount);
        EquivRecord::Word* last = record.translationCount > 0 ? &record.words[next - 1] : nullptr;
        // Places that touch or overlap are merged: start 4, length 3 and start 7, length 2 become
        // start 4, length 5. The maximum keeps a place inside the last one from shortening it.
        if (last && last->start + last->length >= place.start) // one word for the reader
            last->length = static_cast<std::int16_t>(
                std::max<int>(last->length, place.start + place.length - last->start));
        else if (next < EquivRecord::MaxWords) {
            record.words[next] = {static_cast<std::int16_t>(place.start),
                                  static_cast<std::int16_t>(place.length)};
            ++record.translationCount;
        }
    }
}

EquivRecord SentenceRecord::equiv(int word) const
{
    EquivRecord record;
    const AnalysisRecord::Entry& entry = analysis.entries.at(static_cast<std::size_t>(word));
    std::size_t next = 0;
    // Both calls share `next`, so the translation's ranges follow the source's directly, the
    // layout that addTranslationOf() also writes. Ranges beyond MaxWords are dropped.
    const auto add = [&](const std::vector<Range>& ranges, std::int16_t& count) {
        for (const Range& range : ranges) {
            if (next == EquivRecord::MaxWords)
                return;
            record.words[next++] = {static_cast<std::int16_t>(range.start),
                                    static_cast<std::int16_t>(range.length)};
            ++count;
        }
    };
    add(entry.source, record.sourceCount);
    add(entry.translation, record.translationCount);
    return record;
}

namespace {

std::string part(const std::string& text, const Range& range)
{
    // substr() throws for a start behind the end, but shortens a length that runs over it.
    if (range.start < 0 || range.length < 0 || range.start > static_cast<int>(text.size()))
        return {};
    return text.substr(static_cast<std::size_t>(range.start), static_cast<std::size_t>(range.length));
}

} // namespace

std::string SentenceRecord::sourceText(int word) const
{
    std::string text;
    for (const Range& range : analysis.entries.at(static_cast<std::size_t>(word)).source)
        text += (!text.empty() && static_cast<unsigned char>(text.back()) < 0x80 ? " " : "") + // "turn … off"
                part(source, range);
    return text;
}

std::string SentenceRecord::translationText(int word) const
{
    const std::vector<Range>& ranges = analysis.entries.at(static_cast<std::size_t>(word)).translation;
    return ranges.empty() ? std::string()
                          : part(translation, *std::ranges::max_element(ranges, {}, &Range::length));
}

// `old` is a copy, so the caller may pass a range out of analysis.entries although the loop below
// changes those. An empty range or one outside the translation changes nothing.
void SentenceRecord::replace(Range old, const std::string& text)
{
    const int oldEnd = old.start + old.length, more = static_cast<int>(text.size()) - old.length;
    if (old.start < 0 || old.length <= 0 || oldEnd > static_cast<int>(translation.size()))
        return;
    translation.replace(static_cast<std::size_t>(old.start), static_cast<std::size_t>(old.length), text);
    analysis.translation = translation;
    // With start 4, length 3 and a new text of 5 bytes, position 7 becomes 9 and 5 stays 5. With a
    // new text of 1 byte, 6 becomes 5, the new end.
    const auto moved = [&](int position) { // one inside the old text stays inside the new one
        return position >= oldEnd ? position + more
                                  : std::min(position, old.start + static_cast<int>(text.size()));
    };
    for (AnalysisRecord::Entry& entry : analysis.entries)
        for (Range& range : entry.translation) {
            // The end is worked out before the start is overwritten. In the example above the
            // replaced range itself goes from length 3 to 5.
            const int end = moved(range.start + range.length);
            range.start = moved(range.start);
            range.length = end - range.start;
        }
    for (EnginePhrase& phrase : phrases) {
        if (!phrase.isFound())
            continue;
        phrase.start = static_cast<std::int16_t>(moved(phrase.start));
        // The end is inclusive, so the byte behind it is moved and 1 taken off again. This lets a
        // phrase that ends with the old text grow or shrink with it, and an empty one stays empty.
        phrase.end = static_cast<std::int16_t>(moved(phrase.end + 1) - 1);
    }
}
