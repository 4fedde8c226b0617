// Reads numbers in Japanese and Chinese: digits of every form, the units 十百千 and 万億兆, fractions, and
// units that multiply what stands before them («1.5万», «2,000万»).
#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace mvtm {

// What differs between the two languages. Numeral characters of the other language are no numerals.
struct NumeralRules
{
    std::u16string_view tenThousands;    // characters for 10^4
    std::u16string_view hundredMillions; // for 10^8
    std::u16string_view counts;          // further characters for 2
    std::u16string_view decimalMarks;
    bool isChinese; // 百 and 千 need a digit, 万亿 is one unit, 一百五 is 150
};

// Answers the characters matched, white space around the number included; 0 for no number or one beyond 64
// bits.
std::size_t ReadEastAsianNumeral(const NumeralRules& rules, std::u16string& number, std::u16string_view text,
                                 std::size_t start, std::size_t limit);

} // namespace mvtm
