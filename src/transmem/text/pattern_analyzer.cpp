/*
 * Finds tags of the form <$name/generation=value> in cp932 text, replaces them by their values,
 * judges what a selection touches, and searches for keywords. Positions are byte offsets, and the
 * last position of a tag or of a returned range is inclusive. Analyze() refills the list found;
 * StripTags() and CheckSelection() call it and then work from that list, so it describes the text
 * analyzed last. FindKeywords() neither reads nor changes it.
 */
#include "transmem/text/pattern_analyzer.h"

#include "platform/text/cp932.h"
#include "transmem/text/pattern_tags.h"

#include <algorithm>

namespace mavo {

namespace {

constexpr std::string_view Punctuation = ".,;:!? @<>()'\"";
constexpr std::string_view Delimiters = " .,'\t\n";
constexpr std::string_view IdeographicSpace = "\x81\x40";

// The characters of `Punctuation` and `Delimiters` can also be second bytes, so texts are walked by
// character.
bool isOneOf(std::string_view set, std::string_view text, std::size_t position)
{
    return platform::characterLength(text, position) == 1 && set.find(text[position]) != set.npos;
}

// The ">" that closes a tag whose inner text begins at `from`.
std::size_t findTagEnd(std::size_t from, std::string_view text)
{
    // Each "<" met before a ">" makes that ">" an inner one, which is passed over. In "<$A=<b>>"
    // the search begins at 2, finds "<" at 4 before ">" at 6, goes on and returns 7. The result is
    // npos when the tag is not closed.
    for (std::size_t open = from, close = from;; ++open, ++close) {
        open = text.find('<', open);
        close = text.find('>', close);
        if (close == text.npos || open == text.npos || close < open)
            return close;
    }
}

// For the inner text "$1/2=abc" the name is "$1", the generation "/2" with its slash, and the
// value "abc". The first "=" divides, so a later "=" or slash belongs to the value.
CPatTag splitTag(std::string_view inner, std::size_t start, std::size_t end)
{
    CPatTag tag{.start = static_cast<int>(start), .end = static_cast<int>(end)};
    const std::size_t equals = inner.find('=');
    if (equals != inner.npos)
        tag.value = inner.substr(equals + 1);
    const std::string_view rest = inner.substr(0, equals);
    const std::size_t slash = std::min(rest.find('/'), rest.size());
    tag.name = rest.substr(0, slash);
    tag.generation = rest.substr(slash);
    return tag;
}

std::string_view withoutPunctuationAtEnd(std::string_view text)
{
    while (!text.empty()) {
        // Stepping back by character keeps the second byte of a double-byte character from passing
        // as punctuation.
        const std::size_t last = platform::previousCharacter(text, text.size());
        if (!isOneOf(Punctuation, text, last))
            break;
        text = text.substr(0, last);
    }
    return text;
}

bool isCaretBeforeDoubleByteWord(std::string_view text, int start, int end)
{
    // Only a caret, that is an empty selection, can qualify. Spaces of both widths are skipped,
    // and the first other character decides.
    if (start != end)
        return false;
    std::size_t position = static_cast<std::size_t>(start);
    while (position < text.size()) {
        const std::size_t length = platform::characterLength(text, position);
        const std::string_view character = text.substr(position, length);
        if (character != " " && character != IdeographicSpace)
            return length == 2;
        position += length;
    }
    return false;
}

// One character of either width is a token, and so is empty text. Longer text is one only without
// double-byte characters, punctuation and inner spaces.
bool isSingleToken(std::string_view text)
{
    text = platform::trimText(text);
    while (text.starts_with(IdeographicSpace))
        text.remove_prefix(IdeographicSpace.size());
    if (!text.empty() && text.substr(platform::previousCharacter(text, text.size())) == IdeographicSpace)
        text.remove_suffix(IdeographicSpace.size());
    if (platform::characterLength(text, 0) == text.size())
        return true;
    return std::none_of(text.begin(), text.end(), [](char c) {
        return platform::isLeadByte(static_cast<unsigned char>(c)) || Punctuation.find(c) != Punctuation.npos;
    });
}

// Whether nothing but one token separates a tag from the character at `position`.
bool isBesideTag(const CPatTag& tag, std::string_view text, int position)
{
    const std::size_t first = static_cast<std::size_t>(tag.end) + 1,
                      last = static_cast<std::size_t>(position);
    if (last < first)
        return true;
    return isSingleToken(text.substr(first, last + platform::characterLength(text, last) - first));
}

// The tag that a selection from `start` touches or could touch first: the one that reaches `start`, else the
// next one, else the last.
std::size_t candidateTag(const std::vector<CPatTag>& tags, int start)
{
    // The list must not be empty, or index - 1 would wrap around. With tags at 2 to 8 and 12 to
    // 18, a start of 5 gives the first tag, while 10 and 20 both give the second.
    const auto next =
        std::find_if(tags.begin(), tags.end(), [start](const CPatTag& tag) { return tag.start > start; });
    const auto index = static_cast<std::size_t>(next - tags.begin());
    if (next == tags.end() || (index > 0 && tags[index - 1].end >= start))
        return index - 1;
    return index;
}

struct Word
{
    std::size_t position, length;
};

std::vector<Word> splitWords(std::string_view text)
{
    std::vector<Word> words;
    bool isInside = false;
    for (std::size_t i = 0; i < text.size();) {
        const std::size_t length = platform::characterLength(text, i);
        const bool isDelimiter = isOneOf(Delimiters, text, i);
        // A word begins only where the character before was a delimiter or the text starts, so
        // runs of delimiters yield no empty words: "a, b" gives {0, 1} and {3, 1}.
        if (!isDelimiter && !isInside)
            words.push_back({i, 0});
        if (!isDelimiter)
            words.back().length += length;
        isInside = !isDelimiter;
        i += length;
    }
    return words;
}

// One word that is searched for, with the place of its next occurrence.
struct Keyword
{
    std::string_view text;
    std::size_t next = 0;
};

} // namespace

int PatternAnalyzer::Analyze(std::string_view text)
{
    found.clear();
    std::size_t start = text.find("<$");
    while (start != text.npos) {
        const std::size_t end = findTagEnd(start + 2, text);
        // An unclosed tag ends the scan, and the tags before it are kept.
        if (end == text.npos)
            break;
        found.push_back(splitTag(text.substr(start + 1, end - start - 1), start, end));
        // Going on from the closing bracket leaves a tag nested in a value as part of that value.
        start = text.find("<$", end);
    }
    return static_cast<int>(found.size());
}

int PatternAnalyzer::StripTags(std::string& text, std::vector<ByteRange>* values)
{
    if (values)
        values->clear();
    if (Analyze(text) == 0)
        return 0;
    std::string plain;
    std::size_t from = 0;
    // The tags hold positions in the tagged text, so the plain text is built apart. "a<$1=bc>d"
    // becomes "abcd" with the value range {1, 2}; an empty value gets -1 as its last position.
    for (const CPatTag& tag : found) {
        plain.append(text, from, static_cast<std::size_t>(tag.start) - from);
        const int first = static_cast<int>(plain.size());
        plain += tag.value;
        if (values)
            values->push_back({first, tag.value.empty() ? -1 : static_cast<int>(plain.size()) - 1});
        from = static_cast<std::size_t>(tag.end) + 1;
    }
    plain.append(text, from);
    text = std::move(plain);
    return static_cast<int>(found.size());
}

PatternAnalyzer::Selection PatternAnalyzer::CheckSelection(std::string_view text, int& start, int& end)
{
    // Punctuation and spaces that end the text are out of bounds: in "abc. " a start of 3 passes
    // and 4 does not.
    if (start < 0 || static_cast<std::size_t>(start) > withoutPunctuationAtEnd(text).size())
        return Selection::None;
    const bool isBeforeWord = isCaretBeforeDoubleByteWord(text, start, end);
    if (Analyze(text) == 0)
        return isBeforeWord ? Selection::None : Selection::Text;

    std::size_t touched = candidateTag(found, start);
    const CPatTag& candidate = found[touched];
    // If no tag begins after start, the candidate is the last tag and start alone decides whether
    // it is touched. Otherwise the farther of start and end must reach the candidate.
    const bool isBehindAll = found.back().start <= start;
    if (isBehindAll ? start <= candidate.end : std::max(start, end) >= candidate.start) {
        // A later tag joins only when the selection reaches its last byte. With tags at 2 to 8 and
        // 12 to 18, the selection 5 to 18 becomes 2 to 18, but 5 to 15 becomes 2 to 8.
        while (touched + 1 < found.size() && found[touched + 1].end <= end)
            ++touched;
        start = candidate.start;
        end = found[touched].end;
        return Selection::Tags;
    }
    // Tags may not stand side by side, and there can only be ten.
    const bool isFull = found.size() >= PatternTagUtil::MaximumTags;
    const bool isBehindTag = isBehindAll ? isBesideTag(candidate, text, start)
                                         : touched > 0 && isBesideTag(found[touched - 1], text, start);
    // A single token between start and the next tag rules the selection out: in "ab cd<$1=x>" a
    // caret at 3 gives None, one at 0 gives Text.
    const bool isBeforeTag =
        !isBehindAll && isSingleToken(text.substr(static_cast<std::size_t>(start),
                                                  static_cast<std::size_t>(candidate.start - start)));
    return isFull || isBehindTag || isBeforeTag || isBeforeWord ? Selection::None : Selection::Text;
}

std::vector<ByteRange> PatternAnalyzer::FindKeywords(std::string_view text, std::string_view keywords,
                                                     bool matchCase, bool wholeWord)
{
    // Positions found in the lowered copy are returned as positions in text, so lowering must not
    // move a byte. The keys in waiting are views into wanted, which has to outlive them.
    const std::string searched = matchCase ? std::string(text) : platform::toLowerAscii(text);
    const std::string wanted = matchCase ? std::string(keywords) : platform::toLowerAscii(keywords);
    std::vector<Keyword> waiting;
    for (const Word& word : splitWords(wanted)) {
        const std::string_view key = std::string_view(wanted).substr(word.position, word.length);
        waiting.push_back({key, platform::findText(searched, key)});
    }
    const std::vector<Word> words = wholeWord ? splitWords(searched) : std::vector<Word>();
    const auto isWord = [&](std::size_t position, std::size_t length) {
        // Both position and length must fit: in "concat cat" the "cat" at 3 is dropped and the one
        // at 7 is kept.
        return std::any_of(words.begin(), words.end(), [&](const Word& word) {
            return word.position == position && word.length == length;
        });
    };

    std::vector<ByteRange> matches;
    while (!waiting.empty()) {
        // This is a copy because the loop below changes next in waiting. As npos is the greatest
        // value, it comes out as the minimum only when no keyword has an occurrence left.
        const Keyword first =
            *std::min_element(waiting.begin(), waiting.end(),
                              [](const Keyword& a, const Keyword& b) { return a.next < b.next; });
        if (first.next == searched.npos)
            break;
        const std::size_t behind = first.next + first.text.size();
        if (!wholeWord || isWord(first.next, first.text.size()))
            matches.push_back({static_cast<int>(first.next), static_cast<int>(behind) - 1});
        // Moving on every keyword that would begin before behind keeps the matches in ascending
        // order and free of overlap: the keywords "ab bc" in "abc bc" give {0, 1} and {4, 5}.
        for (Keyword& keyword : waiting) {
            if (keyword.next < behind)
                keyword.next = platform::findText(searched, keyword.text, behind);
        }
    }
    return matches;
}

} // namespace mavo
