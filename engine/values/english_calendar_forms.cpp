// Dates, times and weekdays of the English generator.
#include "engine/values/english_value_generator.h"

namespace mvtm {

namespace {

// Both tables are indexed straight from a number, months by value - 1 and weekdays from Sunday =
// 0, so their order must not change.
constexpr std::u16string_view monthNames[] = {u"January",   u"February", u"March",    u"April",
                                              u"May",       u"June",     u"July",     u"August",
                                              u"September", u"October",  u"November", u"December"};
constexpr std::u16string_view dayNames[] = {u"Sunday",   u"Monday", u"Tuesday", u"Wednesday",
                                            u"Thursday", u"Friday", u"Saturday"};
constexpr std::size_t abbreviationLength = 3;

// The order of the fields between the slashes of a date, «2010/1/15». The enumerators are unscoped
// because they index the field lists directly.
enum DateField { Year, Month, Day };
enum TimeField { Hour, Minutes, Seconds };

// Empty for a month that was not written.
std::u16string_view monthName(const std::u16string& field)
{
    const int month = WStringToInt(field);
    // The range test keeps the index within 0 to 11; other numbers end as an empty name, which the
    // joining functions drop.
    return month >= 1 && month <= 12 ? monthNames[month - 1] : u"";
}

std::u16string abbreviation(std::u16string_view name, std::u16string_view end)
{
    std::u16string result(name.substr(0, abbreviationLength));
    // An empty name stays empty without its end, so a missing month or weekday does not leave a
    // lone «.» behind.
    return result.empty() ? result : result += end;
}

std::u16string JoinNonEmpty(const TextList& texts, std::u16string_view separator)
{
    // Empty texts go before the joining, since a separator would otherwise stand beside each gap:
    // «January», «», «2010» gives «January 2010» with one space.
    TextList written;
    for (const auto& text : texts)
        if (!text.empty())
            written.push_back(text);
    return JoinStrings(written, separator);
}

std::u16string JoinDateParts(const TextList& fields)
{
    // Missing fields simply vanish: ToOrdinal returns an empty text for an empty day, so «2010/1/»
    // becomes «January 2010» and «/1/15» becomes «January 15th».
    return JoinNonEmpty({std::u16string(monthName(fields[Month])),
                         EnglishValueGenerator::ToOrdinal(fields[Day], false), fields[Year]},
                        u" ");
}

std::u16string JoinDateWords(const std::u16string& first, const std::u16string& second,
                             const std::u16string& year)
{
    // The inner join comes first so that the comma stands only between the words and the year. A
    // year alone gets no comma.
    return JoinNonEmpty({JoinNonEmpty({first, second}, u" "), year}, u", ");
}

// Adds four orders for one spelling of day and month: «15 January, 2010», «15th January, 2010»,
// «January 15, 2010» and «January 15th, 2010». Without a day the four are equal.
void appendWordDates(TextList& forms, const std::u16string& day, const std::u16string& month,
                     const std::u16string& year)
{
    const std::u16string ordinal = EnglishValueGenerator::ToOrdinal(day, false);
    for (const auto& [first, second] :
         {std::pair(day, month), std::pair(ordinal, month), std::pair(month, day), std::pair(month, ordinal)})
        forms.push_back(JoinDateWords(first, second, year));
}

TextList monthWords(const std::u16string& field)
{
    const std::u16string_view name = monthName(field);
    // «May» is as long as its abbreviation and takes no point. An empty name also equals its
    // abbreviation, so a missing month stays empty in the whole list.
    const std::u16string withoutPoint = abbreviation(name, u""),
                         withPoint = withoutPoint == name ? withoutPoint : withoutPoint + u"."; // May
    const bool isSeptember = name == u"September"; // the others have no second abbreviation
    // The list has five entries for every month; where there is no second abbreviation the first
    // is repeated. September gives «September», «Sep.», «Sep», «Sept.», «Sept».
    return {std::u16string(name), withPoint, withoutPoint, isSeptember ? u"Sept." : withPoint,
            isSeptember ? u"Sept" : withoutPoint};
}

} // namespace

std::u16string EnglishValueGenerator::FormatDateTime(const RecognizedValue& value, int index,
                                                     const AnalyzedSegment& segment) const
{
    // Parts that the value does not have come back empty and are dropped along with their comma.
    return JoinNonEmpty(
        {FormatWeekday(value), FormatDate(value, index, segment), FormatTime(value, index, segment)}, u", ");
}

std::u16string EnglishValueGenerator::FormatDate(const RecognizedValue& value, int index,
                                                 const AnalyzedSegment& segment) const
{
    const TextList fields = FieldsOf(value.GetDate(), u"/");
    // A field standing alone is ambiguous: month 3 can be shown as «3» or «March», day 15 as «15»
    // or «15th». StandsInNumericForm decides from the place in the segment; if it declines, the
    // words are written.
    if (CountEmpty(fields) == 2)
        for (std::size_t field = Year; field <= Day; ++field)
            if (!fields[field].empty() && StandsInNumericForm(field, index, segment, u"/-."))
                return fields[field];
    return JoinDateParts(fields);
}

std::u16string EnglishValueGenerator::FormatTime(const RecognizedValue& value, int index,
                                                 const AnalyzedSegment& segment) const
{
    const std::u16string time = TrimColons(value.GetTime());
    // The fields are split from the untrimmed time, because the colons tell which field is which.
    const TextList fields = FieldsOf(value.GetTime(), u":");
    const int hour = WStringToInt(fields[Hour]);
    // Only an hour from 13 to 24 without minutes and seconds can change below. Everything else is
    // written as it is.
    if (CountEmpty(fields) < 2 || hour <= 12 || hour > 24)
        return time;
    const Span& span = segment.variables().at(index);
    const std::u16string next = WordAt(segment.text(), span.offset + span.length, true);
    // The text already says «pm» behind the variable, so 15 is written as 3 and 24 as 12. Without
    // that word the 24-hour form stays.
    return next == u"pm" || next == u"p.m" ? IntToWString(hour - 12) : time;
}

std::u16string EnglishValueGenerator::FormatWeekday(const RecognizedValue& value) const
{
    const int weekday = value.GetWeekday();
    // Numbers from 0 to 6 mean a full name, the next seven the abbreviated one: 1 is «Monday», 8
    // is «Mon.». Outside both ranges the text is empty, and FormatDateTime leaves it out.
    if (weekday < 0 || weekday >= 2 * DaysInWeek)
        return {};
    const std::u16string_view name = dayNames[weekday % DaysInWeek];
    return weekday < DaysInWeek ? std::u16string(name) : abbreviation(name, u".");
}

TextList EnglishValueGenerator::DateForms(const std::u16string& date) const
{
    if (date.empty())
        return {};
    // Zeros are stripped before padding, so «5» and «05» lead to the same two lists and the same
    // forms.
    const TextList plain = StripLeadingZerosEach(FieldsOf(date, u"/"));
    const TextList padded = PadWithZerosEach(plain, 2);
    const bool hasDay = !plain[Day].empty(), hasMonth = !plain[Month].empty();

    TextList forms;
    const auto appendNumeric = [&](DateField first, DateField second, DateField third) {
        for (const TextList& fields : {padded, plain})
            AppendNumericDates(forms, {fields[first], fields[second], fields[third]});
    };
    // The year-first order is added for whatever fields there are. The other two orders need a day
    // or a month to lead with.
    appendNumeric(Year, Month, Day);
    if (hasDay)
        appendNumeric(Month, Day, Year);
    if (hasMonth)
        appendNumeric(Day, Month, Year);

    // Two spellings of the day, five of the month and four orders make 40 forms. The padded day
    // also gets its ordinal, «05th», since NumberToWords keeps leading zeros in digits.
    for (const std::u16string& day : {plain[Day], padded[Day]})
        for (const std::u16string& month : monthWords(plain[Month]))
            appendWordDates(forms, day, month, padded[Year]);

    // «15 January 2010» and «January 15th 2010», as FormatDate writes it, have no comma.
    const std::size_t count = forms.size();
    // The count is taken beforehand because the loop appends to the list it reads; a test against
    // forms.size() would never end.
    for (std::size_t i = 0; i < count; ++i)
        forms.push_back(ReplaceAll(forms[i], u",", u""));
    return forms;
}

TextList EnglishValueGenerator::TimeForms(const std::u16string& time) const
{
    if (time.empty())
        return {};
    const TextList plain = StripLeadingZerosEach(FieldsOf(time, u":"));
    const TextList padded = PadWithZerosEach(plain, 2);
    // The usual clock form, hour without a leading zero but minutes and seconds with two digits:
    // «9:05».
    const TextList mixed{plain[Hour], padded[Minutes], padded[Seconds]};
    const int empty = CountEmpty(plain);

    TextList forms;
    // An hour alone may also stand in a text as a full hour, «9:00» or «09:00». These forms come
    // first in the list.
    if (empty == 2 && !plain[Hour].empty())
        forms = {plain[Hour] + u":00", padded[Hour] + u":00"};
    for (const TextList& fields : {padded, mixed, plain})
        forms.push_back(TrimColons(JoinStrings(fields, u":")));

    if (empty == 2) {
        // With two fields empty, joining without a separator leaves just the one that is filled.
        const std::u16string field = JoinStrings(plain, u"");
        forms.insert(forms.end(), {JoinStrings(padded, u""), field, NumberToWords(field, true)});
    }
    return forms;
}

TextList EnglishValueGenerator::TimeVariants(const std::u16string& time) const
{
    TextList forms = TimeForms(time);
    const TextList plain = StripLeadingZerosEach(FieldsOf(time, u":"));
    const int empty = CountEmpty(plain);
    // A full hour such as 9:00 may be written without its minutes, as «09», «9» or «nine».
    if (empty == 1 && plain[Minutes] == u"0") {
        forms.insert(forms.end(),
                     {PadWithZeros(plain[Hour], 2), plain[Hour], NumberToWords(plain[Hour], true)});
    } else if (empty == 1 && plain[Seconds].empty()) {
        const std::u16string hour = NumberToWords(plain[Hour], true);
        const std::u16string minutes = NumberToWords(plain[Minutes], true);
        forms.push_back(hour + u" " + minutes);
        // «nine thirty» is also written «nine-thirty». Words that have a hyphen already, as in
        // «nine forty-five», do not get another one.
        if ((hour + minutes).find(u'-') == hour.npos)
            forms.push_back(hour + u"-" + minutes);
    }
    // The lists overlap, for instance where padding changes nothing, as with 10:30, so repeated
    // forms are taken out at the end.
    RemoveDuplicateStrings(forms);
    return forms;
}

TextList EnglishValueGenerator::WeekdayVariants(int weekday) const
{
    if (weekday < 0 || weekday >= 2 * DaysInWeek)
        return {};
    const std::u16string name(dayNames[weekday % DaysInWeek]);
    TextList forms{abbreviation(name, u"."), abbreviation(name, u" ")};
    // The form that the number stands for comes first: 1 gives «Monday» before «Mon.», 8 gives
    // «Mon.» before «Monday». The plural «Mondays» is last in both cases.
    forms.insert(weekday < DaysInWeek ? forms.begin() : forms.end(), name);
    forms.push_back(name + u"s");
    return forms;
}

} // namespace mvtm
