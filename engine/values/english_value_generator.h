// Writes values in English: numbers in digits, words and ordinals, dates with month names, weekdays; and
// decides the case of the first letter where parts of entries are put together to a sentence.
#pragma once

#include "engine/values/value_generator.h"

namespace mvtm {

class EnglishValueGenerator : public ValueGenerator
{
public:
    static const EnglishValueGenerator& GetInstance();

    // «1500»: «1 thousand 500», or in words «one thousand five hundred». More than 15 digits stay as they
    // are.
    static std::u16string NumberToWords(std::u16string_view digits, bool spell);
    static std::u16string ToOrdinal(std::u16string_view digits, bool spell);

    // Ordinals stay ordinals: «the 3rd question», «the third question».
    std::optional<std::u16string> FormatLike(const std::u16string& form, const RecognizedValue& before,
                                             const RecognizedValue& after) const override;
    bool CanStandFor(const RecognizedValue& before, const RecognizedValue& after, std::u16string_view text,
                     Span place) const override;
    void AdjustInitialCase(std::u16string& text, std::size_t position, const EntryPart& part) const override;

    std::u16string FormatSpelledNumber(const std::u16string& number) const override;
    std::u16string FormatDateTime(const RecognizedValue& value, int index,
                                  const AnalyzedSegment& segment) const override;
    std::u16string FormatDate(const RecognizedValue& value, int index,
                              const AnalyzedSegment& segment) const override;
    std::u16string FormatTime(const RecognizedValue& value, int index,
                              const AnalyzedSegment& segment) const override;
    std::u16string FormatWeekday(const RecognizedValue& value) const override;

    TextList NumberVariants(const std::u16string& groupedNumber) const override;
    TextList TimeVariants(const std::u16string& time) const override;
    TextList WeekdayVariants(int weekday) const override;

protected:
    TextList DateForms(const std::u16string& date) const override;
    TextList TimeForms(const std::u16string& time) const override;
};

} // namespace mvtm
