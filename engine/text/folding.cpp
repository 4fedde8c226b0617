/*
 * Brings texts to forms that can be compared, character by character. The functions that walk
 * through a text take each character with takeFolded, which may use up two characters of the
 * original for one folded one; positions in both therefore differ, and foldText records where each
 * character came from. What counts as content is looked up in one table of all 16-bit values,
 * filled at the first use and only read afterwards.
 */
#include "engine/text/folding.h"

#include "engine/text/text.h"

#include <algorithm>
#include <array>

namespace mvtm {

namespace {

constexpr char16_t firstHalfWidth = 0xFF61, lastHalfWidth = 0xFF9F;
constexpr char16_t voicedMark = 0xFF9E, semiVoicedMark = 0xFF9F;
// Indexed by the distance from U+FF61, so the order matters as much as the length, and only the
// length is checked below.
constexpr std::u16string_view fullWidthForms =
    u"。「」、・ヲァィゥェォャュョッーアイウエオカキクケコサシスセソタチツテトナニヌネノハヒフヘホマミムメモ"
    u"ヤユヨラリルレロワン゛゜";
static_assert(fullWidthForms.size() == lastHalfWidth - firstHalfWidth + 1);

// Takes a full-width kana and a half-width mark, and gives 0 when they do not join. In Unicode the
// voiced form directly follows its plain kana and the semi-voiced one comes second: ハ, バ, パ. ヴ
// lies elsewhere and needs its own case.
char16_t joinVoicedMark(char16_t kana, char16_t mark)
{
    if (mark == voicedMark && kana == u'ウ')
        return u'ヴ';
    constexpr std::u16string_view canBeVoiced = u"カキクケコサシスセソタチツテトハヒフヘホ";
    constexpr std::u16string_view canBeSemiVoiced = u"ハヒフヘホ";
    if (mark == voicedMark && canBeVoiced.find(kana) != canBeVoiced.npos)
        return kana + 1;
    if (mark == semiVoicedMark && canBeSemiVoiced.find(kana) != canBeSemiVoiced.npos)
        return kana + 2;
    return 0;
}

// The character at `position` without its width; the position moves behind it.
char16_t takeFolded(std::u16string_view text, std::size_t& position)
{
    const char16_t c = text[position++];
    const char16_t kana = withoutHalfWidth(c);
    if (kana == c)
        return FoldChar(c);
    // «ｶﾞ» becomes ガ and moves the position by two. In «ｱﾞ» nothing joins, so ア is returned and
    // the mark is left for the next call.
    const char16_t joined = position < text.size() ? joinVoicedMark(kana, text[position]) : 0;
    position += joined != 0;
    return joined != 0 ? joined : kana;
}

bool classifyAsContent(char16_t c)
{
    // Has to come before the general test at the end, which could take it for content.
    if (c == u'・')
        return false;
    if (c == u'々' || c == u'〆' || c == u'〇')
        return true;
    if (c >= 0xE000 && c <= 0xF8FF) // the users' own characters
        return true;
    const bool isMiscellaneous = CharClassOf(c) == CharClass::Other && c >= 0x0530 && !IsSpace(c);
    return IsDigit(c) || CharClassOf(c) == CharClass::Letter || isMiscellaneous;
}

// For every folded character the small letter or digit that it counts as, 0 for punctuation and blanks.
using ContentTable = std::array<char16_t, 0x10000>;

const ContentTable& contentTable()
{
    static const ContentTable table = [] {
        ContentTable result{};
        // Character 0 is left out and stays 0, the value for everything that is not content.
        for (unsigned c = 1; c < result.size(); ++c)
            if (classifyAsContent(static_cast<char16_t>(c)))
                result[c] = LowerChar(static_cast<char16_t>(c));
        return result;
    }();
    return table;
}

bool isAsciiDigit(char16_t c)
{
    return c >= u'0' && c <= u'9';
}

// Moves behind the number whose first digit has been taken: «1,000.50» is one number.
void skipNumber(std::u16string_view text, std::size_t& position)
{
    // A comma or point belongs to the number only with a digit behind it, so the full stop in
    // «costs 5.» stays outside.
    const auto isDigitAt = [&](std::size_t i) { return i < text.size() && IsDigit(text[i]); };
    while (position < text.size()) {
        const char16_t c = FoldChar(text[position]);
        if (isAsciiDigit(c))
            ++position;
        else if ((c == u',' || c == u'.') && isDigitAt(position + 1))
            position += 2;
        else
            break;
    }
}

bool isApostrophe(char16_t c)
{
    return c == u'\'' || c == u'’';
}

} // namespace

char16_t withoutHalfWidth(char16_t c)
{
    return c < firstHalfWidth || c > lastHalfWidth ? c : fullWidthForms[c - firstHalfWidth];
}

bool isContent(char16_t c)
{
    return contentTable()[c] != 0;
}

// Whatever was dropped between the first and the last character is included: when «a-b» was folded
// to «ab», the place of both letters is 0 with length 3. Unless the length is 0, the stretch must
// lie within the text.
Span FoldedText::placeOf(std::size_t start, std::size_t length) const
{
    if (length == 0)
        return {start < places.size() ? places[start].offset : 0, 0};
    const Span last = places[start + length - 1];
    return {places[start].offset, last.offset + last.length - places[start].offset};
}

FoldedText foldText(std::u16string_view text, std::uint32_t searchOptions)
{
    const bool dropPunctuation =
        (searchOptions & IgnorePunctuation) != 0 && std::ranges::any_of(text, isContent);
    FoldedText result;
    result.text.reserve(text.size());
    result.places.reserve(text.size());
    for (std::size_t position = 0; position < text.size();) {
        const auto start = static_cast<std::int32_t>(position);
        char16_t c = takeFolded(text, position);
        const bool isBlank = IsSpace(c);
        // Blanks obey IgnoreSpaces alone; IgnorePunctuation never removes them.
        if (isBlank ? (searchOptions & IgnoreSpaces) != 0 : dropPunctuation && !isContent(c))
            continue;
        if ((searchOptions & IgnoreCase) != 0)
            c = LowerChar(c);
        result.text += c;
        result.places.push_back({start, static_cast<std::int32_t>(position) - start});
    }
    return result;
}

// With ignoreCase, `wanted` must be in small letters already, since only the text is lowered here.
// The result counts original characters, so ガ found as «ｶﾞ» gives 2. An empty `wanted` gives 0,
// just like a difference.
std::size_t foldedLengthAt(std::u16string_view text, std::size_t position, std::u16string_view wanted,
                           bool ignoreCase)
{
    const std::size_t start = position;
    for (const char16_t expected : wanted) {
        if (position == text.size())
            return 0;
        const char16_t c = takeFolded(text, position);
        if (c != expected && (!ignoreCase || LowerChar(c) != expected))
            return 0;
    }
    return position - start;
}

std::u16string contentOf(std::u16string_view text)
{
    const ContentTable& table = contentTable();
    std::u16string content;
    content.reserve(text.size());
    for (std::size_t position = 0; position < text.size();)
        if (const char16_t c = table[takeFolded(text, position)])
            content += c;
    // «?! ?» has no content and gives «?!?», so that it still differs from other texts of this
    // kind.
    return content.empty() ? foldText(text, IgnoreSpaces).text : content;
}

// «It's 1,000.50 km» becomes «its # km», or «its#km» without blanks.
std::u16string normalForm(std::u16string_view text, bool writesBlanks)
{
    const ContentTable& table = contentTable();
    std::u16string result;
    result.reserve(text.size());
    bool isNewWord = false;
    for (std::size_t position = 0; position < text.size();) {
        const char16_t folded = takeFolded(text, position);
        char16_t c = table[folded];
        if (c == 0) {
            isNewWord |= !isApostrophe(folded);
            continue;
        }
        if (isAsciiDigit(c)) {
            skipNumber(text, position);
            c = NumberMark;
        }
        // The blank waits until the next word begins, so several separators give a single one and
        // none stands at the start or end.
        if (isNewWord && writesBlanks && !result.empty())
            result += u' ';
        isNewWord = false;
        result += c;
    }
    return result;
}

// The order and the number of characters both count, and nothing is folded: texts that should be
// equal must be folded first.
std::uint64_t hashText(std::u16string_view text)
{
    std::uint64_t hash = 0xCBF29CE484222325 ^ text.size();
    for (const char16_t c : text) {
        hash = (hash ^ c) * 0x9E3779B97F4A7C15;
        // Multiplying carries differences only towards the higher bits; this brings them back to
        // the lower ones.
        hash ^= hash >> 29;
    }
    return hash;
}

} // namespace mvtm
