/*
 * Turns the numeral at the start of a range into a number text and answers how many characters it
 * took. One cursor moves through sign, integer part, fraction and multiplying units, in that
 * order, since each step begins where the one before it stopped. Digits gather in a run, a small
 * unit moves the run into the group, and a large unit moves both into the total. An overflow
 * leaves the total empty, which ends as the answer 0 with the caller's number untouched.
 */
#include "engine/values/east_asian_numeral.h"

#include "engine/text/text.h"
#include "engine/values/checked_arithmetic.h"

#include <algorithm>

namespace mvtm {

namespace {

// The index is the exponent, so the table has to reach 12 for 兆.
constexpr std::int64_t powersOfTen[] = {
    1,          10,          100,           1'000,          10'000,          100'000,          1'000'000,
    10'000'000, 100'000'000, 1'000'000'000, 10'000'000'000, 100'000'000'000, 1'000'000'000'000};
// Zero, so that the unit lookups can be used as conditions.
constexpr int noUnit = 0;
constexpr int tenThousand = 4, million = 6, hundredMillion = 8, trillion = 12; // as exponents of 10
constexpr std::int64_t largestGroup = 9999;

// Good for one read: nothing resets the fields. The rules are held by reference and must outlive
// the reader.
class NumeralReader
{
public:
    NumeralReader(const NumeralRules& rules, std::u16string_view range) : rules(rules), range(range) {}

    std::size_t read(std::u16string& number)
    {
        position = CountSpaces(range, 0);
        std::u16string sign;
        if (position < range.size() && IsNumberSign(range[position]))
            sign = FoldChar(range[position++]);
        if (!readInteger())
            return 0;
        readFraction();
        readMultipliers();
        if (!total)
            return 0;

        if (hasUnit && *total != 0)
            leadingZeros = 0; // 0.5千 is 500
        // A zero total gives no digits of its own, as leadingZeros already holds them: 00 stays
        // 00, and 007 is two zeros and a 7.
        std::u16string digits = *total != 0 ? FormatInteger(*total, hasUnit || separators > 0) : u"";
        if (leadingZeros == 0 && digits.empty())
            digits = u"0";
        number = sign + std::u16string(leadingZeros, u'0') + digits + fraction;
        return position + CountSpaces(range, position);
    }

private:
    int digitAt(std::size_t place) const // -1 for no digit
    {
        // Three runs of ten, each from 0 to 9, and 零 at place 30, so the place modulo 10 is the
        // digit: ５ at place 15 gives 5.
        constexpr std::u16string_view digits = u"0123456789０１２３４５６７８９〇一二三四五六七八九零";
        if (place >= range.size())
            return -1;
        if (rules.counts.find(range[place]) != NoLimit)
            return 2;
        const std::size_t found = digits.find(range[place]);
        return found == NoLimit ? -1 : static_cast<int>(found % 10);
    }

    int smallUnitAt(std::size_t place) const // exponent of 10
    {
        const std::size_t found =
            place < range.size() ? std::u16string_view(u"十百千").find(range[place]) : NoLimit;
        return found == NoLimit ? noUnit : static_cast<int>(found) + 1;
    }

    int largeUnitAt(std::size_t place) const
    {
        if (place >= range.size())
            return noUnit;
        const char16_t c = range[place];
        if (rules.tenThousands.find(c) != NoLimit)
            return tenThousand;
        if (rules.hundredMillions.find(c) != NoLimit)
            return hundredMillion;
        return c == u'兆' ? trillion : noUnit;
    }

    // Has no range check; callers pass a place inside the range.
    bool isSeparatorAt(std::size_t place) const { return range[place] == u',' || range[place] == u'，'; }

    // The integer part: groups of up to 9999, each closed by a large unit. False when it is no numeral.
    bool readInteger()
    {
        const std::size_t start = position;
        bool isValid = true;
        // A unit whose condition fails ends the integer part without making it invalid: 12百 stops
        // at 百 because the run is above 9, and readMultipliers() then makes 1200 of it.
        while (isValid && position < range.size()) {
            if (const int digit = digitAt(position); digit >= 0)
                takeDigit(digit, position - start);
            else if (smallUnitAt(position) && run && *run <= 9)
                isValid = takeSmallUnit();
            else if (largeUnitAt(position) && isWithinGroup())
                isValid = takeLargeUnit();
            else if (isSeparatorAt(position))
                ++separators;
            else
                break;
            ++position;
        }
        // Separators at the end are given back to the text: "5," is the number 5 and counts no
        // separator.
        while (position > start && isSeparatorAt(position - 1)) {
            --separators;
            --position;
        }
        // The last unit may be left out and is then a tenth of the one before: 一百五 is 100 + 5 *
        // 10. 一百零五 stays 105 because its run begins with zero, and 十五 stays 15 because its unit is
        // below 100.
        if (rules.isChinese && !runBeginsWithZero && lastUnit >= 100 && run && *run <= 9)
            run = Multiply(run, lastUnit / 10);
        total = Add(total, Add(group, run));
        return isValid && position > start;
    }

    void takeDigit(int digit, std::size_t taken)
    {
        // Holds only while nothing but zeros has been taken, so the 0 in 105 is no leading zero.
        if (digit == 0 && taken == leadingZeros)
            ++leadingZeros;
        if (digit == 0 && !digitInRun)
            runBeginsWithZero = true;
        run = Add(Multiply(run, 10), digit);
        digitInRun = true;
    }

    bool takeSmallUnit()
    {
        const int exponent = smallUnitAt(position);
        if (rules.isChinese && *run == 0 && exponent > 1)
            return false;
        // A bare 十 counts once, but a written zero counts as zero. The product is at most 9 *
        // 1000, as readInteger() lets no larger run through.
        const std::int64_t count = *run == 0 && !digitInRun ? 1 : *run;
        group = Add(group, count * powersOfTen[exponent]);
        closeRun(powersOfTen[exponent]);
        return true;
    }

    bool isWithinGroup() const
    {
        const CheckedInt value = Add(group, run);
        return value && *value <= largestGroup;
    }

    bool takeLargeUnit()
    {
        // isWithinGroup() has already made sure that this sum exists. A bare 万 has the value 0 and
        // makes the whole numeral invalid.
        const CheckedInt value = Add(group, run);
        if (*value == 0)
            return false;
        int exponent = largeUnitAt(position);
        std::int64_t unit = powersOfTen[exponent];
        // 万亿 is 10^4 * 10^8 = 10^12. The cursor steps onto the second character here, and the loop
        // in readInteger() steps past it.
        if (rules.isChinese && exponent == tenThousand && largeUnitAt(position + 1))
            unit *= powersOfTen[largeUnitAt(++position)];
        total = Add(total, Multiply(value, unit));
        group = 0;
        closeRun(unit);
        return true;
    }

    void closeRun(std::int64_t unit)
    {
        run = 0;
        lastUnit = unit;
        digitInRun = runBeginsWithZero = false;
        hasUnit = true;
    }

    void readFraction()
    {
        if (position >= range.size() || rules.decimalMarks.find(range[position]) == NoLimit)
            return;
        std::u16string digits;
        for (int digit; (digit = digitAt(position + 1 + digits.size())) >= 0;)
            digits += static_cast<char16_t>(u'0' + digit);
        // A mark without a digit behind it stays in the text, since the position has not moved
        // yet.
        if (digits.empty())
            return;
        position += 1 + digits.size();
        fraction = u"." + digits;
    }

    // Units behind the whole number. The first one absorbs the fraction; it must be large enough for that.
    void readMultipliers()
    {
        while (const int exponent = multiplierAt(position)) {
            const std::size_t fractionDigits = fraction.empty() ? 0 : fraction.size() - 1;
            // Every fraction digit must become a whole place: 1.5万 is 10000 + 5 * 10^3 = 15000,
            // while 1.23十 stops before 十 and stays 1.23.
            if (fractionDigits > static_cast<std::size_t>(exponent))
                return;
            total = Multiply(total, powersOfTen[exponent]);
            if (fractionDigits > 0) {
                // At most 12 digits get here, so neither this value nor its scaled form can
                // overflow.
                std::int64_t value = 0;
                for (char16_t digit : fraction.substr(1))
                    value = value * 10 + (digit - u'0');
                total = Add(total, value * powersOfTen[exponent - fractionDigits]);
                fraction.clear();
            }
            hasUnit = true;
            position += exponent == million ? 2 : 1;
        }
    }

    int multiplierAt(std::size_t place) const
    {
        // Taken as one unit so that it can absorb six digits: 百 alone could not take the three of
        // 1.234百万.
        if (place + 1 < range.size() && range[place] == u'百' && largeUnitAt(place + 1) == tenThousand)
            return million;
        const int small = smallUnitAt(place);
        return small ? small : largeUnitAt(place);
    }

    const NumeralRules& rules;
    std::u16string_view range;
    std::size_t position = 0;

    CheckedInt total = 0; // closed by large units
    CheckedInt group = 0; // closed by small units since then
    CheckedInt run = 0;   // digits since the last unit
    std::int64_t lastUnit = 1;
    bool digitInRun = false, runBeginsWithZero = false, hasUnit = false;
    std::size_t leadingZeros = 0;
    int separators = 0;
    std::u16string fraction;
};

} // namespace

std::size_t ReadEastAsianNumeral(const NumeralRules& rules, std::u16string& number, std::u16string_view text,
                                 std::size_t start, std::size_t limit)
{
    // substr() throws for a start beyond the text, so the start is clipped; the limit may reach
    // past the end.
    return NumeralReader(rules, text.substr(std::min(start, text.size()), limit)).read(number);
}

} // namespace mvtm
