/*
 * Turns recognised values into text in three ways: Generate fills one variable of a segment,
 * ListForms gives the forms to look for, and FormatLike writes a new value in the way an old one
 * stands in a sentence. All three pick a branch by the kind of value and then call virtual
 * methods, whose versions here use plain digits and separators. An empty text or list means that
 * the value cannot be written. FormatLike depends on form lists whose places correspond, so
 * DateForms and TimeForms must keep their order and their duplicates.
 */
#include "engine/values/value_generator.h"

#include <algorithm>

namespace mvtm {

namespace {

// A year that was read from numerals with units is grouped like any number.
std::u16string writableDate(const std::u16string& date)
{
    return ReplaceAll(date, u",", u"");
}

// Compares which fields are empty, not what they hold: «2008/5/» and «2010/6/» agree, «2008/5/»
// and «/5/3» do not.
bool hasSameFields(const std::u16string& a, const std::u16string& b, std::u16string_view separator)
{
    const TextList first = SplitText(a, separator), second = SplitText(b, separator);
    return std::ranges::equal(first, second, {}, &std::u16string::empty, &std::u16string::empty);
}

bool isNumeric(std::u16string_view text)
{
    // True for an empty text as well. A letter, a unit such as 年 or a space makes it false.
    return text.find_first_not_of(u"0123456789/.-:") == text.npos;
}

// «2024/03/05» as «2024/3/5».
std::u16string withoutPadding(const std::u16string& date)
{
    std::u16string text;
    // A zero goes only if no digit stands before it and one follows. «10» and «0:30» stay, and
    // «00:30» becomes «0:30», because the test looks at the source and not at what was already
    // dropped.
    for (std::size_t i = 0; i < date.size(); ++i)
        if (date[i] != u'0' || (i > 0 && IsDigit(date[i - 1])) || i + 1 == date.size() ||
            !IsDigit(date[i + 1]))
            text += date[i];
    return text;
}

// «9:3» is no time.
bool hasLoneMinute(std::u16string_view form)
{
    const std::size_t colon = form.find(u':');
    return colon != form.npos && CountDigits(form, colon + 1) == 1;
}

// What stands in `after` where `before` has the form. Where that can be padded or not, as with «10:15», the
// digits stay as they were `written`. None when it says two things: «03/03» can lead to «03/05» and «05/03».
std::optional<std::u16string> formAtSamePlace(const std::u16string& form, const std::u16string& written,
                                              const TextList& before, const TextList& after)
{
    // Place i of both lists is written in the same way, so each place where the old form occurs
    // proposes the new text at that place.
    TextList found;
    for (std::size_t i = 0; i < std::min(before.size(), after.size()); ++i)
        if (before[i] == form && !hasLoneMinute(after[i]))
            found.push_back(after[i]);
    if (found.empty())
        return std::nullopt;
    // With a month name or units the first proposal is taken; the comparison of digits below is
    // for purely numeric forms.
    if (!isNumeric(form))
        return found.front();
    // Proposals that differ only in padding, such as «03/05» and «3/5», count as one. Anything
    // else is ambiguous and gives none.
    const std::u16string plain = withoutPadding(found.front());
    if (std::ranges::any_of(found,
                            [&](const std::u16string& other) { return withoutPadding(other) != plain; }))
        return std::nullopt;
    if (std::ranges::find(found, written) != found.end())
        return written;
    // With hyphens the first proposal stands, otherwise the shortest: of «2024/03/05» and
    // «2024/3/5» the second is chosen.
    const bool isPadded = form.find(u'-') != form.npos; // 2024-03-05
    return isPadded ? found.front() : *std::ranges::min_element(found, {}, &std::u16string::size);
}

TextList listNumberForms(const ValueGenerator& generator, const std::u16string& number)
{
    const bool isGrouped = number.find(u',') != number.npos;
    const std::u16string plain = ReplaceAll(number, u",", u"");
    const std::u16string grouped = isGrouped ? number : GroupDigits(number);
    // The plain form is the preferred one: «1,234» gives «1234» and then «1,234». Short numbers
    // give the same text twice, which is removed below.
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
    // A filled variable is never overwritten, so when several values are offered for one variable,
    // the first that can be written wins.
    if (segment.isFilled(index))
        return;
    std::u16string text;
    switch (value.GetKind()) {
    case ValueKind::None:
        break;
    case ValueKind::Digits:
    case ValueKind::SymbolNumber:
    case ValueKind::DecimalNumber:
    case ValueKind::SpelledNumber:
        text = FormatNumber(value);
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
    // An empty text says that the value has no form here; the variable then stays unfilled.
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

std::u16string ValueGenerator::FormatNumber(const RecognizedValue& value) const
{
    // Only a number in words goes through the virtual method, where a language can write it in its
    // own way.
    return value.GetKind() == ValueKind::SpelledNumber ? FormatSpelledNumber(value.GetNumber())
                                                       : NormalizeChars(value.GetNumber());
}

std::optional<std::u16string> ValueGenerator::FormatLike(const std::u16string& form,
                                                         const RecognizedValue& before,
                                                         const RecognizedValue& after) const
{
    // Any two kinds of number can replace each other, while the other kinds must be equal. Pairs
    // of date with time fall through to none.
    if (before.IsNumber() && after.IsNumber()) {
        // Groups and a leading sign do not count against a numeric form: «-1,234» is one, and its
        // replacement is written in digits. For a form such as «twenty» the new number is written
        // as FormatNumber does it.
        if (!isNumeric(TrimLeftChars(ReplaceAll(form, u",", u""), u"+-±")))
            return FormatNumber(after);
        const std::u16string number = NormalizeChars(after.GetNumber());
        // «05» loses its zero where «3» stood and keeps it where «03» stood. «0.5» is not padded,
        // since no digit follows its zero.
        const bool isPadded = number.size() > 1 && number[0] == u'0' && IsDigit(number[1]);
        return isPadded && form[0] != u'0' ? StripLeadingZeros(number) : number;
    }
    if (before.GetKind() != after.GetKind())
        return std::nullopt;
    if (after.GetKind() == ValueKind::Date) {
        const std::u16string first = writableDate(before.GetDate()), second = writableDate(after.GetDate());
        // The order of the forms depends on which fields a date has. With different fields the
        // same place in the two lists would mean different ways of writing, so no form is derived.
        return hasSameFields(first, second, u"/")
                   ? formAtSamePlace(form, TrimSlashes(second), DateForms(first), DateForms(second))
                   : std::nullopt;
    }
    if (after.GetKind() == ValueKind::Time) {
        const std::u16string &first = before.GetTime(), &second = after.GetTime();
        if (!hasSameFields(first, second, u":"))
            return std::nullopt;
        const std::u16string written = TrimColons(second);
        const TextList forms = TimeForms(first), newForms = TimeForms(second);
        const auto found = formAtSamePlace(form, written, forms, newForms);
        // The form is tried as it stands first; the second attempt is for forms that TimeForms
        // does not list and RegularTimeForm can translate.
        return found ? found : formAtSamePlace(RegularTimeForm(form), written, forms, newForms);
    }
    if (after.GetKind() == ValueKind::Weekday) {
        // The remainder brings both days to the long form, so both lists have the same order. In
        // Japanese, for Monday and Tuesday, (月) is at place 1 of its list and place 1 of the other
        // is (火).
        const TextList days = WeekdayVariants(before.GetWeekday() % DaysInWeek),
                       newDays = WeekdayVariants(after.GetWeekday() % DaysInWeek);
        const std::size_t way = std::ranges::find(days, form) - days.begin();
        // An unknown form gives a place equal to the size and leads to none. The remainder keeps
        // the place inside a shorter list: place 4 of 6 falls on place 1 of 3.
        if (way < days.size() && !newDays.empty())
            return newDays[way % newDays.size()]; // Sunday has two names in Chinese, each with all prefixes
    }
    return std::nullopt;
}

bool ValueGenerator::CanStandFor(const RecognizedValue&, const RecognizedValue&, std::u16string_view,
                                 Span) const
{
    return true;
}

void ValueGenerator::AdjustInitialCase(std::u16string&, std::size_t, const EntryPart&) const {}

std::u16string ValueGenerator::FormatSpelledNumber(const std::u16string& number) const
{
    return number;
}

std::u16string ValueGenerator::FormatDateTime(const RecognizedValue& value, int index,
                                              const AnalyzedSegment& segment) const
{
    // Without a language there is no name for a weekday, so a value that has one is not written at
    // all rather than without it.
    if (value.GetWeekday() != NoWeekday || value.GetDate().empty() || value.GetTime().empty())
        return {};
    return FormatDate(value, index, segment) + u" " + FormatTime(value, index, segment);
}

std::u16string ValueGenerator::FormatDate(const RecognizedValue& value, int, const AnalyzedSegment&) const
{
    // Fields missing at either end leave no slash behind: «/5/3» is written as «5/3».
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

// Duplicates are removed here and not in DateForms, because FormatLike needs the places of the
// full list.
TextList ValueGenerator::DateVariants(const std::u16string& date) const
{
    TextList forms = DateForms(date);
    RemoveDuplicateStrings(forms);
    return forms;
}

TextList ValueGenerator::TimeVariants(const std::u16string& time) const
{
    return TimeForms(time);
}

TextList ValueGenerator::DateForms(const std::u16string& date) const
{
    return {TrimSlashes(date)};
}

TextList ValueGenerator::TimeForms(const std::u16string& time) const
{
    return {TrimColons(time)};
}

std::u16string ValueGenerator::RegularTimeForm(const std::u16string& form) const
{
    return form;
}

TextList ValueGenerator::WeekdayVariants(int) const
{
    return {};
}

TextList ValueGenerator::FieldsOf(std::u16string_view text, std::u16string_view separator)
{
    constexpr std::size_t fieldCount = 3;
    TextList fields = SplitText(ReplaceAll(text, u",", u""), separator);
    // Makes all three fields exist, so callers can index them without a check: «9:30» gives «9»,
    // «30» and an empty one. Further fields would be cut off.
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
    // The first field has no separator before it that belongs to the date or time, and the last
    // none after it. In «<$1>/15» the month, field 1, is in numeric form; a day, field 2, would
    // need the slash before it. An index without a variable makes at() throw.
    return (field != lastField && SpaceThenCharAfter(segment.text(), span.offset, span.length, separators)) ||
           (field != firstField && SpaceThenCharBefore(segment.text(), span.offset, separators));
}

void ValueGenerator::AppendNumericDates(TextList& forms, const TextList& fields)
{
    const std::u16string date = TrimSlashes(JoinStrings(fields, u"/"));
    // Adds three forms whatever the fields are, which keeps the places of two lists in step:
    // «/5/3» gives «5/3», «5.3» and «5-3», and a lone «//3» gives «3» three times.
    for (std::u16string_view separator : {u"/", u".", u"-"})
        forms.push_back(ReplaceAll(date, u"/", separator));
}

} // namespace mvtm
