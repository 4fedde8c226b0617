/*
 * Finds the place where a long sentence is cut in two, as byte positions in text of code page 932.
 * The text is first trimmed to a span without blanks at either end and without closing marks; only
 * the middle half of that span may hold the cut. English is then searched for commas and after
 * that for spaces, Japanese for marks and after that for changes from hiragana to kanji. Both
 * searches run from left to right and keep the last place that still brings the cut nearer to the
 * middle. Positions always refer to the untrimmed text.
 */
#include "client/trm/run/split_point.h"

#include "platform/text/cp932.h"

#include <algorithm>
#include <cctype>
#include <iterator>
#include <string>

using namespace std::string_view_literals;

namespace {

// Marks of code page 932, two bytes each.
constexpr std::string_view IdeographicSpace = "\x81\x40"sv;
constexpr std::string_view FullStop = "\x81\x42"sv;       // 。
constexpr std::string_view WideDot = "\x81\x44"sv;        // ．
constexpr std::string_view ClosingBracket = "\x81\x76"sv; // 」
constexpr std::string_view OtherMarks[] = {"\x81\x41"sv,  // 、
                                           "\x81\x43"sv,  // ，
                                           "\x81\x48"sv,  // ？
                                           "\x81\x49"sv,  // ！
                                           "\x81\x47"sv,  // ；
                                           "\x81\x46"sv}; // ：
constexpr std::string_view Delimiters = " ,.?!;:";

// Without the cast, bytes from 0x80 up would be negative where char is signed, and the first byte
// of a Japanese character would pass for a blank.
bool isBlank(char c)
{
    return static_cast<unsigned char>(c) <= 0x20;
}
// The comma is missing here on purpose of the test: a text that ends in a comma keeps it when its
// end is trimmed.
bool endsSentence(std::string_view character)
{
    return character.size() == 1 && (isBlank(character[0]) || ".?!;:"sv.find(character[0]) != character.npos);
}
bool isMark(std::string_view character) // a Japanese one where a text can be cut
{
    return character == FullStop || std::ranges::find(OtherMarks, character) != std::end(OtherMarks);
}

std::string_view characterAt(std::string_view text, int position)
{
    const auto at = static_cast<std::size_t>(position);
    return text.substr(at, platform::characterLength(text, at));
}

// When nothing else follows, find_first_not_of gives npos, the largest value, and min turns it
// into the end of the text.
int behindAny(std::string_view text, int position, std::string_view characters)
{
    const std::size_t found = text.find_first_not_of(characters, static_cast<std::size_t>(position));
    return static_cast<int>(std::min(found, text.size()));
}

// The part of a text that is worth cutting, and the middle half of it, where the cut may lie.
struct Span
{
    int start = 0, end = 0;
    // A span from 0 to 100 allows cuts from 25 to 75. With best at 40, a place at 55 is taken
    // because 45 bytes behind it are more than 40; a place at 62 leaves 38 and ends the search.
    int from() const { return start + (end - start) / 4; }
    int limit() const { return start + 3 * (end - start) / 4; }
    // Later places are nearer to the middle until the left part is longer than the right one.
    bool mayCutAt(int place, int best) const { return place <= limit() && end - place > best; }
    // Refuses a cut that would leave one part empty. A left of 0, which the searches use for
    // "nothing found", is refused here too.
    std::optional<SplitPoint> cut(int left, int right) const
    {
        if (left <= start || right >= end)
            return std::nullopt;
        return SplitPoint{start, left, right, end};
    }
};

// The end is trimmed first. A text of nothing but blanks and closing marks shrinks to an empty
// span at 0, in which no cut is possible.
Span trimmed(std::string_view text, bool english)
{
    Span span{0, static_cast<int>(text.size())};
    while (span.end > 0) {
        const auto last =
            static_cast<int>(platform::previousCharacter(text, static_cast<std::size_t>(span.end)));
        // The text is shortened to the span, so that a character is never read beyond the end
        // reached so far.
        const std::string_view character =
            characterAt(text.substr(0, static_cast<std::size_t>(span.end)), last);
        const bool wide = isMark(character) || character == WideDot || character == IdeographicSpace;
        if (!endsSentence(character) && (english || !wide))
            break;
        span.end = last;
    }
    while (span.start < span.end) {
        const std::string_view character = characterAt(text, span.start);
        // Only blanks go at the start; marks there stay with the left part.
        if (!(character.size() == 1 && isBlank(character[0])) && (english || character != IdeographicSpace))
            break;
        span.start += static_cast<int>(character.size());
    }
    return span;
}

// "is not | yet ready": apart, the first part would deny nothing and the second say the contrary.
bool partsDenial(std::string_view text, int left, int right)
{
    const int reach = text[std::size_t(left)] == ',' ? 1 : 2; // a denial needs as many words behind it
    // The apostrophe counts as part of a word, so that "isn't" is read whole and the test for
    // "n't" can find it.
    const auto isEnd = [](char c) { return !std::isalpha(static_cast<unsigned char>(c)) && c != '\''; };
    const auto denies = [](std::string word) {
        std::ranges::transform(word, word.begin(), [](unsigned char c) { return std::tolower(c); });
        constexpr std::string_view denials[] = {"not",     "no",      "never",   "cannot", "nor",
                                                "neither", "without", "nothing", "hardly"};
        return word.ends_with("n't") || std::ranges::find(denials, word) != std::end(denials);
    };
    const auto next = text.begin() + right;
    // The word behind the gap counts only at a space: "is | not ready" is refused, while a comma
    // before "not" may still be cut.
    if (denies(std::string(next, std::find_if(next, text.end(), isEnd))) && text[std::size_t(left)] != ',')
        return true;
    auto end = text.begin() + left;
    for (int words = 0; words < reach && end != text.begin(); ++words) {
        // Searches backwards for the nearest character that is no letter; base() then points to
        // the first letter of the word. In "is not yet | ready" the first round reads "yet" and
        // the second "not", which refuses the cut.
        const auto start = std::find_if(std::make_reverse_iterator(end), text.rend(), isEnd).base();
        if (denies(std::string(start, end)))
            return true;
        // Steps over one separator only. Where two stand together, the next round reads an empty
        // word, which uses up one of the words in reach.
        end = start == text.begin() ? start : start - 1;
    }
    return false;
}

std::optional<SplitPoint> cutEnglish(std::string_view text, const Span& span)
{
    // Not found gives the end of the span, and mayCutAt() refuses that place, so the loops need no
    // test of their own.
    const auto next = [&](std::string_view wanted, int from) {
        const std::size_t found = text.find(wanted, static_cast<std::size_t>(from));
        return found == text.npos ? span.end : static_cast<int>(found);
    };
    int best = 0, bestRight = 0, right = 0;
    for (int comma = next(", ", span.from()); span.mayCutAt(comma, best); comma = next(", ", right)) {
        const int behind = behindAny(text, comma + 1, Delimiters);
        if (behind >= span.end)
            break;
        // Moved on before the denial is tested: otherwise a refused comma would be found again and
        // the loop would not end.
        right = behind;
        if (partsDenial(text, comma, behind))
            continue;
        best = comma;
        bestRight = behind;
    }
    // Any usable comma wins over all spaces, even over a space nearer to the middle. Since 0
    // stands for "none", spaces are searched only now.
    if (best)
        return span.cut(best, bestRight);
    for (int space = next(" ", span.from()); span.mayCutAt(space, best); space = next(" ", right)) {
        // A run of spaces is one gap: the right part begins behind the last of them.
        right = behindAny(text, space + 1, " ");
        if (partsDenial(text, space, right))
            continue;
        best = space;
        bestRight = right;
    }
    return best ? span.cut(best, bestRight) : std::nullopt;
}

// Behind the mark at `position` and all that closes the same clause; `position` itself when there is none.
int behindMark(std::string_view text, int position)
{
    const std::string_view character = characterAt(text, position);
    const std::string_view two = text.substr(static_cast<std::size_t>(position), 2);
    // A one-byte mark counts only with a space behind it, so "3.5" and "1,000" stay whole. The
    // blanks and marks that follow are then skipped as well.
    if (character.size() == 1)
        return two.size() == 2 && two[1] == ' ' && ",.?!;:"sv.find(two[0]) != two.npos
                   ? behindAny(text, position + 2, Delimiters)
                   : position;
    if (!isMark(character))
        return position;
    const int size = static_cast<int>(text.size());
    // The marks are two bytes long. Further marks, closing brackets and one-byte spaces are taken
    // along, so a full stop with a bracket behind it is one place and not two.
    for (position += 2; position < size;) {
        const std::string_view next = characterAt(text, position);
        if (next != " " && !isMark(next) && next != WideDot && next != ClosingBracket)
            break;
        position += static_cast<int>(next.size());
    }
    return position;
}

// Words mostly begin where kanji follow hiragana.
bool endsWord(std::string_view character, std::string_view next)
{
    constexpr unsigned char KanaLead = 0x82, FirstKana = 0x92, FirstKanjiLead = 0x88;
    return character.size() == 2 && static_cast<unsigned char>(character[0]) == KanaLead &&
           static_cast<unsigned char>(character[1]) >= FirstKana && next.size() == 2 &&
           static_cast<unsigned char>(next[0]) >= FirstKanjiLead;
}

std::optional<SplitPoint> cutJapanese(std::string_view text, const Span& span)
{
    // Walks whole characters from the start of the span, because the first quarter is a byte
    // position and may fall inside a character. With from() at 11 and two-byte characters from 0,
    // the walk stops at 10.
    int start = span.start;
    while (start < span.from() - 1)
        start += static_cast<int>(characterAt(text, start).size());

    int best = 0, right = 0;
    for (int place = start; span.mayCutAt(place, best);) {
        const int behind = behindMark(text, place);
        if (behind >= span.end)
            break;
        if (behind > place) {
            // The left part ends before the mark and the right one begins behind it and its
            // followers, so the marks belong to neither part.
            best = place;
            place = right = behind;
        } else {
            place += static_cast<int>(characterAt(text, place).size());
        }
    }
    if (best)
        return span.cut(best, right);
    // Without a usable mark, the same stretch is searched again for the end of a word.
    for (int place = start; span.mayCutAt(place, best);) {
        const std::string_view character = characterAt(text, place);
        // Steps first, so that best is the border between the two characters. Nothing is dropped
        // there, which is why left and right are the same in the cut.
        place += static_cast<int>(character.size());
        if (place < span.end && endsWord(character, characterAt(text, place)))
            best = place;
    }
    return span.cut(best, best);
}

} // namespace

std::optional<SplitPoint> FindSplitPoint(std::string_view text, bool english)
{
    const Span span = trimmed(text, english);
    return english ? cutEnglish(text, span) : cutJapanese(text, span);
}
