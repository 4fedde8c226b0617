/*
 * Writes numbers, dates and times the way Japanese and Chinese do, and lists the forms that a
 * value can take. Numbers pass through ConvertNumber(), which splits off sign and fraction, sets
 * the units group by group and turns ASCII digits into numerals last. For the forms with units,
 * dates and times are split into fields, converted field by field and joined with the units from
 * `writing`; an empty field stays empty on the way and drops out together with its unit.
 * Subclasses add to the lists through the Append methods.
 */
#include "engine/values/east_asian_value_generator.h"

#include <algorithm>
#include <iterator>

namespace mvtm {

namespace {

constexpr std::size_t groupLength = 4;
constexpr std::size_t groupCount = 4;

// Places of the fields in a split time and in the unit arrays.
enum TimeField { Hour, Minutes, Seconds };

// Takes at most three fields, one for each unit.
std::u16string joinWithUnits(const TextList& fields, const std::u16string_view (&units)[3])
{
    std::u16string joined;
    for (std::size_t i = 0; i < fields.size(); ++i)
        if (!fields[i].empty())
            (joined += fields[i]) += units[i];
    return joined;
}

void replaceDigits(std::u16string& text)
{
    // The two strings pair by place, so they must keep the same length and order.
    constexpr std::u16string_view ascii = u"0123456789,.";
    constexpr std::u16string_view numerals = u"〇一二三四五六七八九，．";
    for (char16_t& c : text)
        if (const std::size_t place = ascii.find(c); place != NoLimit)
            c = numerals[place];
}

// 9時30分 is also 9時半.
void appendHalfHours(TextList& forms)
{
    // All three endings below have this length, so one cut fits each of them.
    constexpr std::size_t length = 3;
    // The list grows inside the loop, so the count is taken first and each form is copied:
    // push_back() may move the elements.
    const std::size_t count = forms.size();
    for (std::size_t i = 0; i < count; ++i) {
        const std::u16string form = forms[i];
        if (form.size() > length &&
            (form.ends_with(u"30分") || form.ends_with(u"三十分") || form.ends_with(u"三〇分")))
            forms.push_back(form.substr(0, form.size() - length) + u"半");
    }
}

} // namespace

std::u16string EastAsianValueGenerator::ConvertNumber(const std::u16string& number, NumeralStyle style) const
{
    constexpr std::size_t twoDigits = 2;
    if (number.empty())
        return {};
    std::u16string integer = number;
    const std::u16string sign = TakeSign(integer);
    const std::u16string fraction = TakeFraction(integer, true);
    const std::u16string digits = ReplaceAll(integer, u",", u"");
    // Units take the place of the commas. Beyond 16 digits there is no unit for the highest group,
    // so the bare digits remain. Digits keeps the commas.
    if (style == NumeralStyle::Myriads || style == NumeralStyle::Numerals)
        integer = digits.size() <= groupLength * groupCount ? writeWithUnits(digits, style) : digits;
    else if (style == NumeralStyle::TwoDigits && digits.size() < twoDigits)
        integer = PadWithZeros(digits, twoDigits);

    std::u16string text = sign + integer + fraction;
    // Myriads keeps its ASCII digits. In the other styles this also replaces those that
    // writeNumeralGroup() has left.
    if (style != NumeralStyle::Myriads)
        replaceDigits(text);
    return text;
}

std::u16string EastAsianValueGenerator::writeWithUnits(std::u16string digits, NumeralStyle style) const
{
    const std::u16string_view units[groupCount] = {u"兆", writing.hundredMillion, writing.tenThousand, u""};
    const bool inNumerals = style == NumeralStyle::Numerals;
    // writeNumeralGroup() reads four characters of its group, so the length is filled up to a
    // multiple of four: 12345 becomes 00012345. The outer % adds nothing when the length already
    // fits.
    if (inNumerals)
        digits.insert(0, (groupLength - digits.size() % groupLength) % groupLength, u'0');

    std::u16string text;
    // The list must hold one entry for each unit, highest first, because both are read with the
    // same index.
    const TextList groups = SplitDigitGroups(digits, groupLength, !inNumerals, groupCount);
    for (std::size_t i = 0; i < groupCount; ++i) {
        const bool isLast = i == groupCount - 1;
        std::u16string group = groups[i];
        // In Chinese Myriads, a last group of a single digit gets a 零 when something stands before
        // it, as in 1万零5.
        if (inNumerals && !group.empty())
            group = writeNumeralGroup(group, isLast, text.empty());
        else if (writing.isChinese && isLast && group.size() == 1 && !text.empty())
            group.insert(group.begin(), u'零');
        // A group that comes out empty loses its unit too: 100000005 in Japanese numerals is 一億五,
        // without 万.
        if (!group.empty())
            (text += group) += units[i];
    }
    // No group left anything, so the number is zero; ConvertNumber() makes 〇 of it in the Numerals
    // style.
    return text.empty() ? u"0" : text;
}

// Needs exactly four digits and answers an empty text for 0000. The digits stay ASCII until
// ConvertNumber() replaces them.
std::u16string EastAsianValueGenerator::writeNumeralGroup(std::u16string_view group, bool isLast,
                                                          bool isFirst) const
{
    constexpr std::u16string_view units[groupLength] = {u"千", u"百", u"十", u""};
    constexpr std::size_t tens = 2, ones = 3;
    std::u16string text;
    for (std::size_t i = 0; i < groupLength; ++i) {
        if (group[i] == u'0')
            continue;
        // A zero in the tens leaves a gap before the ones if anything is written before it, here
        // or in an earlier group: 105 is 一百零五 and 10005 is 一万零五, but 5 is just 五.
        const bool isGap = i == ones && group[tens] == u'0' && !(isFirst && text.empty());
        if (writing.isChinese && isLast && isGap)
            text += u"零";
        // A 1 goes unwritten before 十, and in Japanese before 百 and 千 too: 1111 is 千百十一 there and
        // 一千一百十一 in Chinese.
        const bool oneIsSilent = i != ones && (i == tens || !writing.isChinese);
        if (group[i] != u'1' || !oneIsSilent)
            text += group[i];
        text += units[i];
    }
    return text;
}

TextList EastAsianValueGenerator::convertEach(const TextList& fields, NumeralStyle style) const
{
    TextList converted;
    // ConvertNumber() answers empty for empty, so joinWithUnits() can still tell which fields are
    // absent.
    for (const std::u16string& field : fields)
        converted.push_back(ConvertNumber(field, style));
    return converted;
}

std::optional<std::u16string> EastAsianValueGenerator::FormatLike(const std::u16string& form,
                                                                  const RecognizedValue& before,
                                                                  const RecognizedValue& after) const
{
    if (before.IsNumber() && after.IsNumber()) {
        // A new number with a sign or a fraction is not made of digits alone and is left to the
        // base class.
        const std::u16string digits = ReplaceAll(after.GetNumber(), u",", u"");
        const bool isInteger = !digits.empty() && CountDigits(digits) == digits.size();
        // A form of ASCII digits shows no style, so only one with some other character is
        // compared. If 120,000 in Myriads gives the form 12万, then 130,000 is written 13万.
        if (isInteger && form.find_first_not_of(u"0123456789,.") != form.npos)
            for (const NumeralStyle style : {NumeralStyle::Myriads, NumeralStyle::Numerals})
                if (form == ConvertNumber(before.GetNumber(), style))
                    return ConvertNumber(digits, style);
    }
    std::optional<std::u16string> written = ValueGenerator::FormatLike(form, before, after);
    // The hour unit is part of the comparison, so 9時10分, which ends in 0分 as well, keeps its
    // minutes.
    if (written && after.GetKind() == ValueKind::Time)
        for (const std::u16string_view noMinutes : {u"0分", u"〇分"})
            if (written->ends_with(std::u16string(writing.time.written[Hour]) += noMinutes))
                written->resize(written->size() - noMinutes.size());
    return written;
}

// 9つ, but 10個.
bool EastAsianValueGenerator::CanStandFor(const RecognizedValue&, const RecognizedValue& after,
                                          std::u16string_view text, Span place) const
{
    // つ counts from one to nine, so the new number must be a single digit other than zero. The
    // place must lie within the text, or substr() throws.
    const std::u16string& number = after.GetNumber();
    const bool isCountedInTsu = text.substr(place.offset + place.length).starts_with(u"つ");
    return !isCountedInTsu || (number.size() == 1 && number[0] >= u'1' && number[0] <= u'9');
}

std::u16string EastAsianValueGenerator::FormatSpelledNumber(const std::u16string& number) const
{
    // Without a comma the number stays as it is: 12,345 becomes 1万2345, but 2024 is not touched.
    const bool isGroupedInteger = number.find(u',') != NoLimit && number.find(u'.') == NoLimit;
    return isGroupedInteger ? ConvertNumber(number, NumeralStyle::Myriads) : number;
}

std::u16string EastAsianValueGenerator::formatFields(const std::u16string& value, const FieldUnits& units,
                                                     int index, const AnalyzedSegment& segment)
{
    const TextList fields = FieldsOf(value, units.separator);
    // Two empty fields mean that the third stands alone and may need its unit. Other values keep
    // the numeric form, without separators at the ends: /5/3 becomes 5/3.
    if (CountEmpty(fields) != 2)
        return TrimChars(JoinStrings(fields, units.separator), units.separator);
    const std::size_t field = std::ranges::find_if_not(fields, &std::u16string::empty) - fields.begin();
    const Span& span = segment.variables().at(index);
    // The unit is added only where the text does not supply it: 9:: is written 9 before 時 or
    // within a numeric time, and 9時 elsewhere.
    const bool hasUnit =
        SpaceThenCharAfter(segment.text(), span.offset, span.length, units.characters[field]);
    return hasUnit || StandsInNumericForm(field, index, segment, units.separators)
               ? fields[field]
               : joinWithUnits(fields, units.written);
}

std::u16string EastAsianValueGenerator::FormatDate(const RecognizedValue& value, int index,
                                                   const AnalyzedSegment& segment) const
{
    return formatFields(value.GetDate(), writing.date, index, segment);
}

std::u16string EastAsianValueGenerator::FormatTime(const RecognizedValue& value, int index,
                                                   const AnalyzedSegment& segment) const
{
    return formatFields(value.GetTime(), writing.time, index, segment);
}

std::u16string EastAsianValueGenerator::FormatDateTime(const RecognizedValue& value, int index,
                                                       const AnalyzedSegment& segment) const
{
    const std::u16string date = FormatDate(value, index, segment);
    const std::u16string time = FormatTime(value, index, segment);
    const std::u16string weekday = FormatWeekday(value);
    // A weekday stands between date and time and parts them; without one a blank has to.
    const bool needsBlank = !date.empty() && !time.empty() && weekday.empty();
    return date + (needsBlank ? u" " : u"") + weekday + time;
}

TextList EastAsianValueGenerator::NumberVariants(const std::u16string& groupedNumber) const
{
    if (groupedNumber.empty())
        return {};
    const std::u16string numerals = ConvertNumber(groupedNumber, NumeralStyle::Numerals);
    const std::u16string digits = ConvertNumber(groupedNumber, NumeralStyle::Digits);
    TextList forms{ConvertNumber(groupedNumber, NumeralStyle::Myriads), numerals};
    // Only Japanese numerals can begin with a bare 千: 1,234 gives 千二百三十四 and, here, 一千二百三十四.
    if (numerals.starts_with(u"千"))
        forms.push_back(u"一" + numerals);
    forms.push_back(digits);
    forms.push_back(ReplaceAll(digits, u"，", u""));
    // Small numbers look the same in several styles: 5 is 五 both as Numerals and as Digits.
    RemoveDuplicateStrings(forms);
    return forms;
}

TextList EastAsianValueGenerator::DateForms(const std::u16string& date) const
{
    if (date.empty())
        return {};
    const TextList plain = StripLeadingZerosEach(FieldsOf(date, u"/"));
    const TextList padded = PadWithZerosEach(plain, 2);
    TextList forms;
    AppendNumericDates(forms, padded);
    AppendNumericDates(forms, plain);
    // TwoDigits differs from Digits only in fields of one digit: month 5 gives 五 and 〇五.
    for (const TextList& fields :
         {plain, padded, convertEach(plain, NumeralStyle::Numerals), convertEach(plain, NumeralStyle::Digits),
          convertEach(plain, NumeralStyle::TwoDigits)})
        forms.push_back(joinWithUnits(fields, writing.date.written));
    AppendDateWordings(forms);
    return forms;
}

TextList EastAsianValueGenerator::TimeForms(const std::u16string& time) const
{
    if (time.empty())
        return {};
    const TextList plain = StripLeadingZerosEach(FieldsOf(time, u":"));
    const TextList padded = PadWithZerosEach(plain, 2);
    // Pads the minutes and seconds but not the hour, as in 9:05.
    const TextList mixed{plain[Hour], padded[Minutes], padded[Seconds]};

    TextList forms;
    // Trimming the colons below leaves just 9 of an hour alone, so the forms with zero minutes are
    // added here.
    if (!plain[Hour].empty() && plain[Minutes].empty() && plain[Seconds].empty())
        forms = {plain[Hour] + u":00", padded[Hour] + u":00"};
    for (const TextList& fields : {padded, mixed, plain})
        forms.push_back(TrimColons(JoinStrings(fields, u":")));
    // Padded fields keep their zero as a numeral: the minutes 05 become 〇五.
    for (const TextList& fields :
         {plain, mixed, padded, convertEach(plain, NumeralStyle::Numerals),
          convertEach(plain, NumeralStyle::Digits), convertEach(mixed, NumeralStyle::Digits),
          convertEach(padded, NumeralStyle::Digits)})
        AppendTimeForm(forms, fields);
    AppendTimeWordings(forms);
    return forms;
}

// Undoes the shortenings of appendHalfHours() and FormatLike(): 9時半 becomes 9時30分, 九時半 becomes
// 九時三十分, and 9時 becomes 9時0分. The first character decides between digits and numerals.
std::u16string EastAsianValueGenerator::RegularTimeForm(const std::u16string& form) const
{
    const std::u16string_view hour = writing.time.written[Hour];
    if (form.ends_with(u"半"))
        return form.substr(0, form.size() - 1) + (IsDigit(form[0]) ? u"30分" : u"三十分");
    return form.ends_with(hour) ? form + (IsDigit(form[0]) ? u"0分" : u"〇分") : form;
}

TextList EastAsianValueGenerator::TimeVariants(const std::u16string& time) const
{
    TextList forms = TimeForms(time);
    const TextList fields = StripLeadingZerosEach(FieldsOf(time, u":"));
    const bool hasMinutesAtMost = !fields[Hour].empty() && fields[Seconds].empty();
    if (hasMinutesAtMost && fields[Minutes] == u"30")
        appendHalfHours(forms);
    // A full hour can do without its minutes, so 9:00 also gets the forms of 9::. The minutes are
    // empty in that inner call, so it goes no deeper.
    if (hasMinutesAtMost && fields[Minutes] == u"0")
        std::ranges::copy(TimeVariants(fields[Hour] + u"::"), std::back_inserter(forms));
    RemoveDuplicateStrings(forms);
    return forms;
}

// No wordings are shared by both languages here; a subclass overrides this to add its own.
void EastAsianValueGenerator::AppendDateWordings(TextList&) const {}

void EastAsianValueGenerator::AppendTimeWordings(TextList&) const {}

// Called once for each list of fields, so an override can add several forms for the same fields.
void EastAsianValueGenerator::AppendTimeForm(TextList& forms, const TextList& fields) const
{
    forms.push_back(joinWithUnits(fields, writing.time.written));
}

} // namespace mvtm
