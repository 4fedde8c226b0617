/*
 * Reads tags such as "<$name#analysis/generation=value>" from a text and checks whether a source
 * and a target text make a pair of patterns. parsePatternText is the base: it gives the tags in
 * the order of the text, with their offsets, and the first error. The other functions cut the text
 * at these offsets, so tags must be used with the very text they were read from. checkPatternPair
 * tests each text by itself before it compares the two.
 */
#include "engine/patterns/pattern_tags.h"

#include "engine/text/text.h"

#include <algorithm>

namespace mvtm {

namespace {

// The ">" that closes the tag whose inner text begins at `from`.
std::size_t findTagEnd(std::u16string_view text, std::size_t from)
{
    // Each "<" inside the tag uses up one ">": in "a=<b>>" the last one closes the tag. If there
    // are too few, the result is npos.
    std::size_t open = text.find(u'<', from), close = text.find(u'>', from);
    while (close != text.npos && open < close) {
        open = text.find(u'<', open + 1);
        close = text.find(u'>', close + 1);
    }
    return close;
}

// Reads what stands between "<$" and ">".
int parseInnerText(std::u16string_view inner, PatternTag& tag)
{
    // The first "=" separates the value, so the value itself may contain "=", "#" and "/".
    const std::size_t equals = inner.find(u'=');
    const std::u16string_view head = inner.substr(0, equals);
    if (equals != inner.npos)
        tag.value = inner.substr(equals + 1);

    const std::size_t nameEnd = std::min(head.find_first_of(u"#/"), head.size());
    tag.name = head.substr(0, nameEnd);
    if (tag.name.empty())
        return PatternNoName;
    // Each round starts on a "#" or "/" and reads up to the next one. "n#NUM/a/b=5" gives the
    // analysis "NUM", the generation parts "a" and "b" and the value "5".
    for (std::size_t mark = nameEnd; mark < head.size();) {
        const std::size_t end = std::min(head.find_first_of(u"#/", mark + 1), head.size());
        const std::u16string part(head.substr(mark + 1, end - mark - 1));
        const bool isAnalysis = head[mark] == u'#';
        if (part.empty())
            return isAnalysis ? PatternEmptyAnalysis : PatternEmptyGeneration;
        // An analysis may only follow the name directly: "n/a#NUM" and a second analysis both end
        // here.
        if (isAnalysis && mark != nameEnd)
            return PatternPartOrder;
        if (isAnalysis)
            tag.analysis = part;
        else
            tag.generation.push_back(part);
        mark = end;
    }
    // "n=" is an error, while "n" without the sign merely has no value.
    return equals != inner.npos && tag.value.empty() ? PatternEmptyValue : Ok;
}

// Names that differ only in case become equal. Sorting puts equal names side by side for the
// search for duplicates, and lets two texts be compared whatever the order of their tags.
std::vector<std::u16string> sortedNames(const std::vector<PatternTag>& tags)
{
    std::vector<std::u16string> names;
    for (const PatternTag& tag : tags) {
        names.push_back(tag.name);
        NormalizeAndLower(names.back());
    }
    std::ranges::sort(names);
    return names;
}

bool hasWords(std::u16string_view text)
{
    return std::ranges::any_of(text,
                               [](char16_t c) { return IsDigit(c) || CharClassOf(c) == CharClass::Letter; });
}

// Whether anything but the tags, blanks and punctuation stands in the text.
bool hasWordsBesideTags(std::u16string_view text, const std::vector<PatternTag>& tags)
{
    std::size_t position = 0;
    for (const PatternTag& tag : tags) {
        if (hasWords(text.substr(position, tag.start - position)))
            return true;
        position = tag.end;
    }
    return hasWords(text.substr(position));
}

std::ptrdiff_t countValues(const std::vector<PatternTag>& tags)
{
    return std::ranges::count_if(tags, [](const PatternTag& tag) { return !tag.value.empty(); });
}

int checkOneText(std::u16string_view text, const PatternText& parsed)
{
    const std::vector<PatternTag>& tags = parsed.tags;
    if (parsed.error != Ok)
        return parsed.error;
    if (tags.empty())
        return Ok;
    if (tags.size() > MaxPatternTags)
        return PatternTooMany;
    const std::vector<std::u16string> names = sortedNames(tags);
    if (std::ranges::adjacent_find(names) != names.end())
        return PatternSameName;
    // With nothing between two tags, no literal would tell where one variable ends and the next
    // begins.
    for (std::size_t i = 1; i < tags.size(); ++i)
        if (tags[i].start == tags[i - 1].end)
            return PatternAdjacent;
    if (!hasWordsBesideTags(text, tags))
        return PatternOnlyTags;
    // Either no tag has a value or each one has.
    const std::size_t values = countValues(tags);
    return values != 0 && values != tags.size() ? PatternSomeValues : Ok;
}

} // namespace

PatternText parsePatternText(std::u16string_view text)
{
    PatternText result;
    for (std::size_t start = text.find(u"<$"); start != text.npos; start = text.find(u"<$", start)) {
        const std::size_t inner = start + 2;
        const std::size_t close = findTagEnd(text, inner);
        PatternTag tag;
        int error = PatternUnclosed;
        if (close != text.npos) {
            const std::u16string_view innerText = text.substr(inner, close - inner);
            error = mayHoldTags(innerText) ? PatternNested : parseInnerText(innerText, tag);
        }
        if (error != Ok) { // plain text then
            // Only the first error is kept, but reading goes on directly behind the "<$", so a
            // later tag can still be found. "<$a<$b>" reports PatternUnclosed and yet yields the
            // tag "b".
            result.error = result.error != Ok ? result.error : error;
            start = inner;
            continue;
        }
        tag.start = start;
        // Also moves the search on, so the inside of a tag that was read is not searched again.
        tag.end = start = close + 1;
        result.tags.push_back(std::move(tag));
    }
    return result;
}

std::u16string textWithoutTags(std::u16string text)
{
    if (!mayHoldTags(text))
        return text;
    const std::vector<PatternTag> tags = parsePatternText(text).tags;
    // From the last tag to the first: a replacement changes the length of the text, but the
    // offsets of the tags before it stay right. A tag without a value disappears.
    for (auto tag = tags.rbegin(); tag != tags.rend(); ++tag)
        text.replace(tag->start, tag->end - tag->start, tag->value);
    return text;
}

std::u16string textWithMarks(std::u16string_view text, const std::vector<PatternTag>& tags, char16_t mark)
{
    std::u16string result;
    std::size_t position = 0;
    for (const PatternTag& tag : tags) {
        result.append(text.substr(position, tag.start - position)) += mark;
        position = tag.end;
    }
    return result.append(text.substr(position));
}

int checkPatternPair(std::u16string_view source, std::u16string_view target)
{
    const PatternText left = parsePatternText(source), right = parsePatternText(target);
    // Errors within one text come first, those of the source before those of the target. The
    // comparisons below rely on names being unique in each text.
    for (const int error : {checkOneText(source, left), checkOneText(target, right)})
        if (error != Ok)
            return error;
    if (left.tags.empty() && right.tags.empty())
        return PatternNone;
    if (left.tags.size() != right.tags.size())
        return PatternCounts;
    if (sortedNames(left.tags) != sortedNames(right.tags))
        return PatternPairing;
    // Each text has values in all of its tags or in none, and the numbers of tags are equal. So
    // the counts differ only when one side has values and the other has not.
    const std::ptrdiff_t values = countValues(left.tags);
    if (values != countValues(right.tags))
        return PatternSomeValues;
    // Pairs with values in all tags get a code of their own instead of Ok.
    return values != 0 ? PatternAllValues : Ok;
}

} // namespace mvtm
