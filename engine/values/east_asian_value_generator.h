// Writes values in Japanese and Chinese. Both count in groups of four digits (万 億 兆) and write the units
// of dates and times behind the numbers; the subclasses add their characters and the forms that only they
// have.
#pragma once

#include "engine/values/value_generator.h"

namespace mvtm {

enum class NumeralStyle {
    Myriads,   // 12,345: 1万2345
    Numerals,  // 一万二千三百四十五
    Digits,    // 一二，三四五
    TwoDigits, // as Digits, with 〇 in front of a single one: 〇五
};

class EastAsianValueGenerator : public ValueGenerator
{
public:
    // A number text in one of the styles. More than 16 digits are written without units.
    std::u16string ConvertNumber(const std::u16string& number, NumeralStyle style) const;

    // Numerals stay numerals and 12万 does not become 130,000; a full hour is 9時, not 9時0分.
    std::optional<std::u16string> FormatLike(const std::u16string& form, const RecognizedValue& before,
                                             const RecognizedValue& after) const override;
    bool CanStandFor(const RecognizedValue& before, const RecognizedValue& after, std::u16string_view text,
                     Span place) const override;

    std::u16string FormatSpelledNumber(const std::u16string& number) const override;
    std::u16string FormatDateTime(const RecognizedValue& value, int index,
                                  const AnalyzedSegment& segment) const override;
    std::u16string FormatDate(const RecognizedValue& value, int index,
                              const AnalyzedSegment& segment) const override;
    std::u16string FormatTime(const RecognizedValue& value, int index,
                              const AnalyzedSegment& segment) const override;

    TextList NumberVariants(const std::u16string& groupedNumber) const override;
    TextList TimeVariants(const std::u16string& time) const override;

protected:
    struct FieldUnits
    {
        std::u16string_view separator;     // between the fields of a value
        std::u16string_view separators;    // what can stand between them in a text
        std::u16string_view written[3];    // behind each field
        std::u16string_view characters[3]; // all that can stand there already
    };
    struct Writing
    {
        std::u16string_view tenThousand, hundredMillion;
        bool isChinese; // numerals have 一千 and 零
        FieldUnits date, time;
    };
    explicit EastAsianValueGenerator(const Writing& writing) : writing(writing) {}

    TextList DateForms(const std::u16string& date) const override;
    TextList TimeForms(const std::u16string& time) const override;
    std::u16string RegularTimeForm(const std::u16string& form) const override;

    // Further forms, made from those in the list.
    virtual void AppendDateWordings(TextList& forms) const;
    virtual void AppendTimeWordings(TextList& forms) const;
    virtual void AppendTimeForm(TextList& forms, const TextList& fields) const;

private:
    static std::u16string formatFields(const std::u16string& value, const FieldUnits& units, int index,
                                       const AnalyzedSegment& segment);
    std::u16string writeWithUnits(std::u16string digits, NumeralStyle style) const;
    std::u16string writeNumeralGroup(std::u16string_view group, bool isLast, bool isFirst) const;
    TextList convertEach(const TextList& fields, NumeralStyle style) const;

    const Writing writing;
};

class JapaneseValueGenerator : public EastAsianValueGenerator
{
public:
    static const JapaneseValueGenerator& GetInstance();

    std::u16string FormatDateTime(const RecognizedValue& value, int index,
                                  const AnalyzedSegment& segment) const override;
    std::u16string FormatWeekday(const RecognizedValue& value) const override;
    TextList WeekdayVariants(int weekday) const override;

private:
    JapaneseValueGenerator();
};

// Simplified and traditional Chinese differ in their characters alone.
class ChineseValueGenerator : public EastAsianValueGenerator
{
public:
    std::u16string FormatWeekday(const RecognizedValue& value) const override;
    TextList NumberVariants(const std::u16string& groupedNumber) const override;
    TextList WeekdayVariants(int weekday) const override;

protected:
    struct Characters
    {
        std::u16string_view tenThousand, hundredMillion, two, hour, secondHour, secondDay;
        std::u16string_view weekPrefixes[4];
    };
    explicit ChineseValueGenerator(const Characters& characters);

private:
    void AppendDateWordings(TextList& forms) const override;
    void AppendTimeWordings(TextList& forms) const override;
    void AppendTimeForm(TextList& forms, const TextList& fields) const override;

    const Characters characters;
};

class SimplifiedChineseValueGenerator : public ChineseValueGenerator
{
public:
    static const SimplifiedChineseValueGenerator& GetInstance();

private:
    SimplifiedChineseValueGenerator();
};

class TraditionalChineseValueGenerator : public ChineseValueGenerator
{
public:
    static const TraditionalChineseValueGenerator& GetInstance();

private:
    TraditionalChineseValueGenerator();
};

} // namespace mvtm
