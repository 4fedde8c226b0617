/*
 * Answers questions about single UTF-16 units, and folds width and case. Classes come from a
 * sorted table, the other tests from short lists and ranges. Lowering picks a function by block,
 * and each of these relies on being given only characters of its own block. Every mapping here
 * turns one unit into one unit, so folded texts keep their length and offsets into them stay
 * valid.
 */
#include "engine/text/text.h"

#include <algorithm>

namespace mvtm {

namespace {

struct ClassRange
{
    char16_t last;
    CharClass charClass;
};

// Each row begins where the one before ends, so the rows must stay sorted. The digit 5, 0x0035,
// finds 0x0039 as the first end not below it and is Other. The last row ends at 0xFFFF, so a
// search always finds one.
constexpr ClassRange classRanges[] = {
    {0x001F, CharClass::Other},  {0x002F, CharClass::Symbol}, {0x0039, CharClass::Other},
    {0x0040, CharClass::Symbol}, {0x005A, CharClass::Letter}, {0x0060, CharClass::Symbol},
    {0x007A, CharClass::Letter}, {0x007E, CharClass::Symbol}, {0x009F, CharClass::Other},
    {0x00BF, CharClass::Symbol}, {0x00D6, CharClass::Letter}, {0x00D7, CharClass::Symbol},
    {0x00F6, CharClass::Letter}, {0x00F7, CharClass::Symbol}, {0x052F, CharClass::Letter},
    {0x10FF, CharClass::Other},  {0x11FF, CharClass::Letter}, {0x1FFF, CharClass::Other},
    {0x2BFF, CharClass::Symbol}, {0x2FFF, CharClass::Other},  {0x303F, CharClass::Symbol},
    {0x31FF, CharClass::Letter}, {0x33FF, CharClass::Symbol}, {0x9FFF, CharClass::Letter},
    {0xABFF, CharClass::Other},  {0xD7FF, CharClass::Letter}, {0xF8FF, CharClass::Other},
    {0xFAFF, CharClass::Letter}, {0xFDFF, CharClass::Other},  {0xFF0F, CharClass::Symbol},
    {0xFF19, CharClass::Other},  {0xFF20, CharClass::Symbol}, {0xFF3A, CharClass::Letter},
    {0xFF40, CharClass::Symbol}, {0xFF5A, CharClass::Letter}, {0xFF64, CharClass::Symbol},
    {0xFFDF, CharClass::Letter}, {0xFFFF, CharClass::Symbol},
};

bool isWithin(char16_t c, char16_t first, char16_t last)
{
    return c >= first && c <= last;
}

// Blocks where capital and small letter alternate.
char16_t lowerOfPair(char16_t c, bool capitalIsEven)
{
    // With even capitals 0x0100 becomes 0x0101, and 0x0101 stays.
    return (c % 2 == 0) == capitalIsEven ? c + 1 : c;
}

char16_t lowerLatinExtended(char16_t c)
{
    switch (c) {
    case 0x0130: // I with dot
        return u'i';
    case 0x0178: // Y with diaeresis
        return 0x00FF;
    case 0x0131: // small letters without a capital beside them
    // Without its case this even letter would turn into 0x0139, a different one.
    case 0x0138:
    case 0x0149:
    case 0x017F:
        return c;
    default:
        // In these two stretches the capitals are odd: 0x0139 becomes 0x013A.
        return lowerOfPair(c, !isWithin(c, 0x0139, 0x0148) && !isWithin(c, 0x0179, 0x017E));
    }
}

char16_t lowerGreek(char16_t c)
{
    // 0x03A2 is unassigned, a hole in the row of capitals.
    if (isWithin(c, 0x0391, 0x03AB) && c != 0x03A2)
        return c + 0x20;
    if (c == 0x0386)
        return 0x03AC;
    // The accented capitals stand at other distances from their small letters: 0x0388 becomes
    // 0x03AD here, and below 0x038E becomes 0x03CD.
    if (isWithin(c, 0x0388, 0x038A))
        return c + 0x25;
    if (c == 0x038C)
        return 0x03CC;
    return c == 0x038E || c == 0x038F ? c + 0x3F : c;
}

char16_t lowerCyrillic(char16_t c)
{
    // There is no lower bound: LowerChar passes nothing below 0x0400.
    if (c <= 0x040F)
        return c + 0x50;
    if (c <= 0x042F)
        return c + 0x20;
    // This capital has its small letter at the end of the stretch, not beside it, which makes the
    // capitals between them odd.
    if (c == 0x04C0)
        return 0x04CF;
    if (isWithin(c, 0x04C1, 0x04CE))
        return lowerOfPair(c, false);
    // What is in none of these stretches, such as the small letters from 0x0430 and the signs from
    // 0x0482, stays as it is.
    const bool pairs = isWithin(c, 0x0460, 0x0481) || isWithin(c, 0x048A, 0x04BF) || c >= 0x04D0;
    return pairs ? lowerOfPair(c, true) : c;
}

} // namespace

CharClass CharClassOf(char16_t c)
{
    return std::ranges::lower_bound(classRanges, c, {}, &ClassRange::last)->charClass;
}

bool IsDigit(char16_t c)
{
    return isWithin(c, u'0', u'9') || isWithin(c, u'０', u'９');
}

bool IsLineBreak(char16_t c)
{
    switch (c) {
    case 0x000A:
    case 0x000B:
    case 0x000D:
    case 0x0085:
    case 0x008A:
    case 0x008D: // clang-format off
    case 0x2028: case 0x2029: case 0x240A: case 0x240B: case 0x240D: case 0x2424: // clang-format on
        return true;
    default:
        return false;
    }
}

bool IsSpace(char16_t c)
{
    switch (c) {
    case 0x0008:
    case 0x0009:
    case 0x000C:
    case 0x0020:
    case 0x0088:
    case 0x0089: // clang-format off
    case 0x00A0: case 0x1680: case 0x180E: case 0x202F: case 0x205F: case 0x2408: case 0x2409:
    case 0x240C: case 0x2420: case 0x3000: case 0xFF65: case 0xFEFF: // clang-format on
        return true;
    default:
        // Line breaks are spaces too, so a caller that must tell them apart has to ask IsLineBreak
        // first.
        return isWithin(c, 0x2000, 0x200B) || IsLineBreak(c);
    }
}

bool IsNumberSign(char16_t c)
{
    return std::u16string_view(u"+＋-－±").find(c) != std::u16string_view::npos;
}

bool IsAsciiCapital(char16_t c)
{
    return isWithin(c, u'A', u'Z');
}

char16_t FoldChar(char16_t c)
{
    switch (c) {
    case 0x00A5:
    case 0x20A9:
    case 0xFFE5:
    case 0xFFE6:
        // Four signs become one here, so the folded text alone can no longer tell yen from won.
        return u'\\';
    case 0x3000:
        return u' ';
    default:
        return isWithin(c, 0xFF00, 0xFF5F) ? c - 0xFEE0 : c;
    }
}

char16_t LowerChar(char16_t c)
{
    if (c < 0x00C0)
        return IsAsciiCapital(c) ? c + 0x20 : c;
    // From 0x00DF on the letters are small already, and 0x00D7 is the multiplication sign.
    if (c <= 0x00FF)
        return c <= 0x00DE && c != 0x00D7 ? c + 0x20 : c;
    if (c <= 0x017F)
        return lowerLatinExtended(c);
    if (isWithin(c, 0x0386, 0x03AB))
        return lowerGreek(c);
    return isWithin(c, 0x0400, 0x052F) ? lowerCyrillic(c) : c;
}

std::u16string NormalizeChars(std::u16string_view text)
{
    std::u16string folded(text);
    std::ranges::transform(folded, folded.begin(), FoldChar);
    return folded;
}

void NormalizeAndLower(std::u16string& text)
{
    // Folding comes first: a wide A, 0xFF21, becomes 0x0041 and then 0x0061, while LowerChar alone
    // would leave it wide.
    std::ranges::transform(text, text.begin(), [](char16_t c) { return LowerChar(FoldChar(c)); });
}

} // namespace mvtm
