#include "engine/values/value_generator.h"

#include <algorithm>

namespace mvtm {

namespace {

// A year that was read from numerals with units is grouped like any number.
std::u16string writableDate(const std::u16string& date)
{
    return ReplaceAll(date, u",", u"");
}

TextList listNumberForms(const ValueGenerator& generator, const std::u16string& number)
{
    const bool isGrouped = number.find(u',') != number.npos;
    const std::u16string plain = ReplaceAll(number, u",", u"");
    const std::u16string grouped = isGrouped ? number : GroupDigits(number);
    TextList forms{plain, grouped};
    std::ranges::copy(generator.NumberVariants(grouped), std::back_inserter(forms));
    RemoveDuplicateStrings(forms);
    return forms;
}

} // namespace

const ValueGenerator& ValueGenerator::GetInstance()
{
    static const ValueGenerator generator;
    return generator;
}

void ValueGenerator::Generate(const RecognizedValue& value, int index, AnalyzedSegment& segment) const
{
    if (segment.isFilled(index))
        return;
    std::u16string text;
    switch (value.GetKind()) {
    case ValueKind::None:
        break;
    case ValueKind::Digits:
    case ValueKind::SymbolNumber:
        text = NormalizeChars(value.GetNumber());
        break;
    case ValueKind::DecimalNumber:
        text = value.GetDecimalNumber();
        break;
    case ValueKind::SpelledNumber:
        text = FormatSpelledNumber(value.GetSpelledNumber());
        break;
    case ValueKind::DateTime:
        text = FormatDateTime(value, index, segment);
        break;
    case ValueKind::Date:
        text = FormatDate(value, index, segment);
        break;
    case ValueKind::Time:
        text = FormatTime(value, index, segment);
        break;
    case ValueKind::Weekday:
        text = FormatWeekday(value);
        break;
    }
    if (!text.empty())
        segment.ReplaceToken(index, text);
}

TextList ValueGenerator::ListForms(const RecognizedValue& value) const
{
    switch (value.GetKind()) {
    case ValueKind::Digits:
    case ValueKind::DecimalNumber:
    case ValueKind::SpelledNumber:
        return listNumberForms(*this, value.GetNumber());
    case ValueKind::Date:
        return DateVariants(writableDate(value.GetDate()));
    case ValueKind::Time:
        return TimeVariants(value.GetTime());
    case ValueKind::Weekday:
        return WeekdayVariants(value.GetWeekday());
    default:
        return {};
    }
}

std::u16string ValueGenerator::FormatLike(const std::u16string& form, const RecognizedValue&,
                                          const RecognizedValue& after) const
{
    const auto isNumeric = [](const std::u16string& text) { return CountDigits(text) == text.size(); };
    if (after.GetKind() == ValueKind::Date && isNumeric(form)) {
        const std::u16string date = TrimSlashes(writableDate(after.GetDate()));
        return isNumeric(date) ? date : u"";
    }
    constexpr std::u16string_view wholeHour = u":00";
    if (after.GetKind() == ValueKind::Time && form.ends_with(wholeHour)) {
        const std::u16string time = TrimColons(after.GetTime());
        return isNumeric(time) ? time + std::u16string(wholeHour) : u"";
    }
    return {};
}

void ValueGenerator::AdjustInitialCase(std::u16string&, std::size_t, const EntryPart&) const {}

std::u16string ValueGenerator::FormatSpelledNumber(const std::u16string& number) const
{
    return number;
}

std::u16string ValueGenerator::FormatDateTime(const RecognizedValue& value, int index,
                                              const AnalyzedSegment& segment) const
{
    if (value.GetWeekday() != NoWeekday || value.GetDate().empty() || value.GetTime().empty())
        return {};
    return FormatDate(value, index, segment) + u" " + FormatTime(value, index, segment);
}

std::u16string ValueGenerator::FormatDate(const RecognizedValue& value, int, const AnalyzedSegment&) const
{
    return TrimSlashes(writableDate(value.GetDate()));
}

std::u16string ValueGenerator::FormatTime(const RecognizedValue& value, int, const AnalyzedSegment&) const
{
    return TrimColons(value.GetTime());
}

std::u16string ValueGenerator::FormatWeekday(const RecognizedValue&) const
{
    return {};
}

TextList ValueGenerator::NumberVariants(const std::u16string&) const
{
    return {};
}

TextList ValueGenerator::DateVariants(const std::u16string& date) const
{
    return {TrimSlashes(date)};
}

TextList ValueGenerator::TimeVariants(const std::u16string& time) const
{
    return {TrimColons(time)};
}

TextList ValueGenerator::WeekdayVariants(int) const
{
    return {};
}

TextList ValueGenerator::FieldsOf(std::u16string_view text, std::u16string_view separator)
{
    constexpr std::size_t fieldCount = 3;
    TextList fields = SplitText(ReplaceAll(text, u",", u""), separator);
    fields.resize(fieldCount);
    return fields;
}

int ValueGenerator::CountEmpty(const TextList& fields)
{
    return static_cast<int>(std::ranges::count_if(fields, &std::u16string::empty));
}

bool ValueGenerator::StandsInNumericForm(std::size_t field, int index, const AnalyzedSegment& segment,
                                         std::u16string_view separators)
{
    constexpr std::size_t firstField = 0, lastField = 2;
    const Span& span = segment.variables().at(index);
    return (field != lastField && SpaceThenCharAfter(segment.text(), span.offset, span.length, separators)) ||
           (field != firstField && SpaceThenCharBefore(segment.text(), span.offset, separators));
}

void ValueGenerator::AppendNumericDates(TextList& forms, const TextList& fields)
{
    const std::u16string date = TrimSlashes(JoinStrings(fields, u"/"));
    for (std::u16string_view separator : {u"/", u".", u"-"})
        forms.push_back(ReplaceAll(date, u"/", separator));
}

} // namespace mvtm
