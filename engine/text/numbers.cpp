/*
 * Converts between integers and text and rearranges numbers that are kept as text. Working on the
 * digits themselves avoids rounding and sets no limit to their length; only WStringToInt and
 * FormatInteger go through a binary value. Functions that group digits first take the sign and the
 * fraction off, because SplitDigitGroups counts every character it is given.
 */
#include "engine/text/text.h"

#include <algorithm>
#include <limits>

namespace mvtm {

namespace {

constexpr std::size_t groupLength = 3;

std::u16string groupedInteger(std::u16string_view digits)
{
    return JoinStrings(SplitDigitGroups(digits, groupLength, false, 0), u",");
}

} // namespace

// Reads up to the first character that is no digit: «12 km» gives 12, and a text without a number
// gives 0.
int WStringToInt(std::u16string_view text)
{
    std::size_t position = CountSpaces(text, 0);
    const bool negative = position < text.size() && text[position] == u'-';
    if (negative || (position < text.size() && text[position] == u'+'))
        ++position;
    std::int64_t value = 0;
    // Held at the largest int after each digit, so the 64-bit product cannot overflow however long
    // the text is. Large negative numbers end at -2147483647.
    for (; position < text.size() && text[position] >= u'0' && text[position] <= u'9'; ++position)
        value = std::min<std::int64_t>(value * 10 + (text[position] - u'0'), std::numeric_limits<int>::max());
    return static_cast<int>(negative ? -value : value);
}

std::u16string IntToWString(int value)
{
    return FormatInteger(value, false);
}

std::u16string FormatInteger(std::int64_t value, bool grouped)
{
    const std::string narrow = std::to_string(value);
    std::u16string text(narrow.begin(), narrow.end());
    // Left in place, the minus would count as a digit and -123456 would become «-,123,456».
    const std::u16string sign = TakeSign(text);
    return sign + (grouped ? groupedInteger(text) : text);
}

std::u16string TakeSign(std::u16string& number)
{
    // Takes all leading signs; a text of nothing but signs is used up entirely.
    const std::size_t length = std::min(number.find_first_not_of(u"+-±"), number.size());
    std::u16string sign = number.substr(0, length);
    number.erase(0, length);
    return sign;
}

std::u16string TakeFraction(std::u16string& number, bool keepPoint)
{
    const std::size_t point = number.find(u'.');
    if (point == number.npos)
        return {};
    std::u16string fraction = number.substr(keepPoint ? point : point + 1);
    number.erase(point);
    return fraction;
}

// Groups are filled from the right: 1234567 in threes gives 1, 234, 567. When minCount asks for
// more groups, the ones in front stay empty. The group size must not be 0.
TextList SplitDigitGroups(std::u16string_view digits, std::size_t groupSize, bool stripZeros,
                          std::size_t minCount)
{
    const std::size_t count = (digits.size() + groupSize - 1) / groupSize;
    TextList groups(std::max(count, minCount));
    for (auto group = groups.rbegin(); !digits.empty(); ++group) {
        const std::size_t length = std::min(groupSize, digits.size());
        *group = digits.substr(digits.size() - length);
        // A group of zeros becomes empty, not «0».
        if (stripZeros)
            *group = TrimLeftChars(*group, u"0");
        digits.remove_suffix(length);
    }
    return groups;
}

// The second argument is the power itself, 1000 and not 3. The point moves through the text: «1.5»
// times 1000 fills the fraction up to «500» and gives «1,500», while «1.2345» times 100 gives
// «123.45».
std::u16string ScaleNumberText(std::u16string_view number, std::int64_t powerOfTen)
{
    std::size_t exponent = 0;
    for (; powerOfTen >= 10; powerOfTen /= 10)
        ++exponent;

    std::u16string integer = ReplaceAll(number, u",", u"");
    const std::u16string sign = TakeSign(integer);
    std::u16string fraction = TakeFraction(integer, false);
    if (fraction.size() < exponent)
        fraction.append(exponent - fraction.size(), u'0');
    integer += fraction.substr(0, exponent);
    fraction.erase(0, exponent);
    return sign + groupedInteger(integer) + (fraction.empty() ? u"" : u"." + fraction);
}

std::u16string GroupDigits(std::u16string_view number)
{
    // A factor of 1 moves no digit, which leaves the removal of old commas and the new grouping.
    return ScaleNumberText(number, 1);
}

std::u16string StripLeadingZeros(std::u16string_view digits)
{
    std::u16string stripped = TrimLeftChars(digits, u"0");
    // «000» keeps one zero, but an empty text stays empty.
    return stripped.empty() && !digits.empty() ? u"0" : stripped;
}

TextList StripLeadingZerosEach(const TextList& texts)
{
    TextList result(texts.size());
    std::ranges::transform(texts, result.begin(), StripLeadingZeros);
    return result;
}

std::u16string PadWithZeros(std::u16string_view text, std::size_t width)
{
    std::u16string padded(text);
    // An empty text stands for no number and must not turn into zeros; «7» at width 3 gives «007».
    if (!text.empty() && text.size() < width)
        padded.insert(0, width - text.size(), u'0');
    return padded;
}

TextList PadWithZerosEach(const TextList& texts, std::size_t width)
{
    TextList result;
    for (const auto& text : texts)
        result.push_back(PadWithZeros(text, width));
    return result;
}

} // namespace mvtm
