// English numbers in digits and words, dates with month names, hours with «pm» or «o'clock», and weekday
// names.
#pragma once

#include "engine/values/value_recognizer.h"

namespace mvtm {

class EnglishValueRecognizer : public ValueRecognizer
{
public:
    static const EnglishValueRecognizer& GetInstance();

    std::size_t MatchDecimalNumber(std::u16string& number, std::u16string_view text, std::size_t start,
                                   std::size_t limit) const override;
    std::size_t MatchSpelledNumber(std::u16string& number, std::u16string_view text, std::size_t start,
                                   std::size_t limit) const override;
    std::size_t MatchDate(std::u16string& date, std::u16string_view text, std::size_t start,
                          std::size_t limit) const override;
    // The word behind the hour decides the match but is not part of it, and «pm» does not change the hour.
    std::size_t MatchTime(std::u16string& time, std::u16string_view text, std::size_t start,
                          std::size_t limit) const override;
    std::size_t MatchWeekday(int& weekday, std::u16string_view text, std::size_t start, std::size_t limit,
                             std::size_t* charsBefore = nullptr) const override;

    // A number in words, or in digits with a scale word or an ordinal suffix: «twenty-first», «1.5 million»,
    // «3rd». The first word must end within the range; a later word that completes it may stand behind.
    std::size_t MatchNumberWords(std::u16string& number, bool& isOrdinal, std::u16string_view text,
                                 std::size_t start, std::size_t limit) const;
};

} // namespace mvtm
