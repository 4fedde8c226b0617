/*
 * Keeps a value as its kind and the texts that belong to it; the four kinds of number share one
 * text. A setter replaces the kind and its own fields and leaves the others alone, and a getter
 * checks the kind before it returns a field, so leftovers of an earlier value cannot be read.
 */
#include "engine/values/recognized_value.h"

#include "engine/exception.h"

namespace mvtm {

void RecognizedValue::SetDate(std::u16string text)
{
    kind = ValueKind::Date;
    date = std::move(text);
}

void RecognizedValue::SetTime(std::u16string text)
{
    kind = ValueKind::Time;
    time = std::move(text);
}

void RecognizedValue::SetWeekday(int day)
{
    kind = ValueKind::Weekday;
    weekday = day;
}

// Overwrites all three parts, so a part that was not written has to be passed as an empty text or
// NoWeekday.
void RecognizedValue::SetDateTime(std::u16string dateText, std::u16string timeText, int day)
{
    kind = ValueKind::DateTime;
    date = std::move(dateText);
    time = std::move(timeText);
    weekday = day;
}

const std::u16string& RecognizedValue::GetNumber() const
{
    require(IsNumber());
    return number;
}

const std::u16string& RecognizedValue::GetDate() const
{
    require(kind == ValueKind::Date || kind == ValueKind::DateTime);
    return date;
}

const std::u16string& RecognizedValue::GetTime() const
{
    require(kind == ValueKind::Time || kind == ValueKind::DateTime);
    return time;
}

int RecognizedValue::GetWeekday() const
{
    require(kind == ValueKind::Weekday || kind == ValueKind::DateTime);
    return weekday;
}

void RecognizedValue::setNumber(ValueKind newKind, std::u16string text)
{
    kind = newKind;
    number = std::move(text);
}

const std::u16string& RecognizedValue::numberOf(ValueKind expected) const
{
    // Must match exactly: after SetSpelledNumber, GetDigits throws although the text is there.
    // GetNumber accepts all four kinds.
    require(kind == expected);
    return number;
}

void RecognizedValue::require(bool isKind) const
{
    if (!isKind)
        throw TMException(NotUsable, "the value is of another kind");
}

} // namespace mvtm
