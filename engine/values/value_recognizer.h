// Finds numbers, dates, times and weekdays in a text. The matchers read one value at `start` within the range
// and answer the number of characters matched, 0 for none; they write their first argument only on a match. A
// language overrides those whose writing is its own. Instances are shared and stateless (see LanguageInfo).
#pragma once

#include "engine/text/text.h"
#include "engine/values/recognized_value.h"

namespace mvtm {

enum RecognizeFlag : unsigned { RecognizeNumbers = 0x100, RecognizeDates = 0x200 };

class ValueRecognizer
{
public:
    static const ValueRecognizer& GetInstance();

    virtual ~ValueRecognizer() = default;

    std::size_t MatchDigits(std::u16string_view text, std::size_t start, std::size_t limit) const;
    virtual std::size_t MatchDecimalNumber(std::u16string& number, std::u16string_view text,
                                           std::size_t start, std::size_t limit) const;
    virtual std::size_t MatchSpelledNumber(std::u16string& number, std::u16string_view text,
                                           std::size_t start, std::size_t limit) const;
    std::size_t MatchSymbolNumber(std::u16string& number, std::u16string_view text, std::size_t start,
                                  std::size_t limit) const;
    virtual std::size_t MatchDate(std::u16string& date, std::u16string_view text, std::size_t start,
                                  std::size_t limit) const;
    virtual std::size_t MatchTime(std::u16string& time, std::u16string_view text, std::size_t start,
                                  std::size_t limit) const;
    // `charsBefore` receives how many characters in front of `start` belong to the match; without it only
    // matches that begin at `start` are found. No match: NoWeekday.
    virtual std::size_t MatchWeekday(int& weekday, std::u16string_view text, std::size_t start,
                                     std::size_t limit, std::size_t* charsBefore = nullptr) const;

    // The longest reading of a number, respectively of a date, weekday and time in a row; 0 leaves `value` as
    // it was.
    std::size_t RecognizeNumber(RecognizedValue& value, std::u16string_view text, std::size_t start,
                                std::size_t limit, bool skipSymbolNumbers) const;
    std::size_t RecognizeDateTime(RecognizedValue& value, std::u16string_view text, std::size_t start,
                                  std::size_t limit) const;

    // Whether the range, but for white space around it, is one value of the kinds that `flags` ask for.
    bool RecognizeWhole(RecognizedValue& value, unsigned flags, std::u16string_view text, std::size_t start,
                        std::size_t limit) const;
    // Reads the one value at the beginning of the range and narrows the range to it, or widens it where the
    // value reaches beyond.
    bool RecognizeAt(RecognizedValue& value, std::size_t& start, std::size_t& length,
                     std::u16string_view text) const;

protected:
    static std::size_t MatchNumber(char16_t groupSeparator, char16_t decimalMark, std::u16string& number,
                                   std::u16string_view text, std::size_t start, std::size_t limit);
    static std::size_t MatchNumericDate(std::u16string& date, std::u16string_view text, std::size_t start,
                                        std::size_t limit);
    static std::size_t MatchNumericTime(std::u16string& time, std::u16string_view text, std::size_t start,
                                        std::size_t limit);

private:
    std::size_t matchOnePart(RecognizedValue& value, std::u16string_view text, std::size_t start,
                             std::size_t limit, std::size_t& charsBefore) const;
};

} // namespace mvtm
