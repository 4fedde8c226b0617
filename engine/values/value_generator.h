// Writes recognised values in a language: one text into a pattern variable, or the list of all forms in which
// a value may stand in a text of that language, preferred form first. This class writes values as they were
// recognised; a language overrides what it writes differently. Instances are shared and stateless (see
// LanguageInfo).
#pragma once

#include "engine/text/analyzed_segment.h"
#include "engine/text/text.h"
#include "engine/values/recognized_value.h"

#include <optional>

namespace mvtm {

// An entry's text in one language, as it was put into an assembled translation.
struct EntryPart
{
    std::u16string_view text;
    int type; // SegmentType
};

class ValueGenerator
{
public:
    static const ValueGenerator& GetInstance();

    virtual ~ValueGenerator() = default;

    // Writes the value into variable `index`, unless that is filled already.
    void Generate(const RecognizedValue& value, int index, AnalyzedSegment& segment) const;

    // Empty for symbol numbers and for a date together with a time or weekday.
    TextList ListForms(const RecognizedValue& value) const;

    // The text for `after` where `form`, one of the forms of `before`, stands in a sentence: written in the
    // same way, or the sentence around it would no longer be language. None where that way cannot write it.
    virtual std::optional<std::u16string>
    FormatLike(const std::u16string& form, const RecognizedValue& before, const RecognizedValue& after) const;

    // Whether the text around the place, where a number stood, can stay as it is with the other one: «1 file»
    // cannot become «3 file».
    virtual bool CanStandFor(const RecognizedValue& before, const RecognizedValue& after,
                             std::u16string_view text, Span place) const;

    // Corrects the first letter of a part that was put into `text` at `position`.
    virtual void AdjustInitialCase(std::u16string& text, std::size_t position, const EntryPart& part) const;

    // ---- one text for one place; an empty one is not written ----

    virtual std::u16string FormatSpelledNumber(const std::u16string& number) const;
    virtual std::u16string FormatDateTime(const RecognizedValue& value, int index,
                                          const AnalyzedSegment& segment) const;
    virtual std::u16string FormatDate(const RecognizedValue& value, int index,
                                      const AnalyzedSegment& segment) const;
    virtual std::u16string FormatTime(const RecognizedValue& value, int index,
                                      const AnalyzedSegment& segment) const;
    virtual std::u16string FormatWeekday(const RecognizedValue& value) const;

    // ---- all forms of one value ----

    virtual TextList NumberVariants(const std::u16string& groupedNumber) const;
    TextList DateVariants(const std::u16string& date) const;
    virtual TextList TimeVariants(const std::u16string& time) const;
    virtual TextList WeekdayVariants(int weekday) const;

protected:
    // The forms of a date or time in an order that depends only on which fields it has: what stands at one
    // place of two such lists is written in one way. Equal forms can occur in them.
    virtual TextList DateForms(const std::u16string& date) const;
    virtual TextList TimeForms(const std::u16string& time) const;
    // A form that TimeForms lacks, such as 9時半, as one that it has.
    virtual std::u16string RegularTimeForm(const std::u16string& form) const;
    std::u16string FormatNumber(const RecognizedValue& value) const;

    // The three fields of a date or time text, and how many of them were not written.
    static TextList FieldsOf(std::u16string_view text, std::u16string_view separator);
    static int CountEmpty(const TextList& fields);

    // Whether the variable stands beside a separator, as in «<$1>/15», where a lone field is written as its
    // digits.
    static bool StandsInNumericForm(std::size_t field, int index, const AnalyzedSegment& segment,
                                    std::u16string_view separators);

    static void AppendNumericDates(TextList& forms, const TextList& fields); // with "/", "." and "-"
};

} // namespace mvtm
