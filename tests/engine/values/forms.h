// What a generator writes into a variable of a text, and the forms it lists.
#pragma once

#include "engine/values/value_generator.h"

#include <gmock/gmock.h>

namespace mvtm {

inline RecognizedValue numberValue(std::u16string number)
{
    RecognizedValue value;
    value.SetSpelledNumber(std::move(number));
    return value;
}

// With a date and a time or weekday it is a value of all of them.
inline RecognizedValue calendarValue(std::u16string date, std::u16string time = u"", int weekday = NoWeekday)
{
    RecognizedValue value;
    const int parts = !date.empty() + !time.empty() + (weekday != NoWeekday);
    if (parts > 1)
        value.SetDateTime(date, time, weekday);
    else if (!date.empty())
        value.SetDate(date);
    else if (!time.empty())
        value.SetTime(time);
    else
        value.SetWeekday(weekday);
    return value;
}

// The text with the value in place of its «$».
inline std::u16string written(const ValueGenerator& generator, const RecognizedValue& value,
                              const std::u16string& text = u"$")
{
    AnalyzedSegment segment(text, {{static_cast<std::int32_t>(text.find(u'$')), 1}});
    generator.Generate(value, 0, segment);
    return segment.text();
}

inline std::u16string joinedForms(const ValueGenerator& generator, const RecognizedValue& value)
{
    return JoinStrings(generator.ListForms(value), u"; ");
}

} // namespace mvtm
