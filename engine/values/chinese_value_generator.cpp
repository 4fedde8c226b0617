/*
 * Produces the Chinese wordings of weekdays, numbers, dates and times, on top of what
 * EastAsianValueGenerator supplies. The simplified and traditional generators differ only in the
 * characters they hand to the shared ChineseValueGenerator. The Append methods extend the list
 * they are given: they keep the forms already there and add variants derived from them or from the
 * separate fields.
 */
#include "engine/values/east_asian_value_generator.h"

namespace mvtm {

namespace {

// Indexes into the fields given to AppendTimeForm, so the order must match that list.
enum TimeField { Hour, Minutes, Seconds };

} // namespace

const SimplifiedChineseValueGenerator& SimplifiedChineseValueGenerator::GetInstance()
{
    // Built on the first call and shared by later ones; the language makes this initialization
    // thread-safe.
    static const SimplifiedChineseValueGenerator generator;
    return generator;
}

SimplifiedChineseValueGenerator::SimplifiedChineseValueGenerator()
    : ChineseValueGenerator({.tenThousand = u"万",
                             .hundredMillion = u"亿",
                             .two = u"两",
                             .hour = u"点",
                             .secondHour = u"时",
                             .secondDay = u"号",
                             .weekPrefixes = {u"星期", u"周", u"礼拜", u"拜"}})
{}

const TraditionalChineseValueGenerator& TraditionalChineseValueGenerator::GetInstance()
{
    static const TraditionalChineseValueGenerator generator;
    return generator;
}

TraditionalChineseValueGenerator::TraditionalChineseValueGenerator()
    : ChineseValueGenerator({.tenThousand = u"萬",
                             .hundredMillion = u"億",
                             .two = u"兩",
                             .hour = u"點",
                             .secondHour = u"時",
                             .secondDay = u"號",
                             .weekPrefixes = {u"星期", u"週", u"禮拜", u"拜"}})
{}

// In the initializers, characters means the argument, not the member of the same name, which is
// not yet constructed while the base is being built.
ChineseValueGenerator::ChineseValueGenerator(const Characters& characters)
    : EastAsianValueGenerator(
          {.tenThousand = characters.tenThousand,
           .hundredMillion = characters.hundredMillion,
           .isChinese = true,
           .date = {u"/", u"/-.", {u"年", u"月", u"日"}, {u"年", u"月", u"日号號"}},
           .time = {u":", u":：", {characters.hour, u"分", u"秒"}, {u"点點时時", u"分", u"秒"}}}),
      characters(characters)
{}

std::u16string ChineseValueGenerator::FormatWeekday(const RecognizedValue& value) const
{
    // Two weeks of numbers are accepted and folded onto one, with 0 as Sunday: 3 and 10 both give
    // 星期三. Numbers outside that range give an empty string.
    const int weekday = value.GetWeekday();
    if (weekday < 0 || weekday >= 2 * DaysInWeek)
        return {};
    return std::u16string(u"星期") + u"日一二三四五六"[weekday % DaysInWeek];
}

TextList ChineseValueGenerator::WeekdayVariants(int weekday) const
{
    if (weekday < 0 || weekday >= 2 * DaysInWeek)
        return {};
    const int day = weekday % DaysInWeek;
    TextList forms;
    // Sunday has two characters, so it yields a form for each of them with each prefix, eight in
    // all; other days yield four.
    for (const char16_t character :
         day == 0 ? std::u16string(u"天日") : std::u16string(1, u"日一二三四五六"[day]))
        for (std::u16string_view prefix : characters.weekPrefixes)
            forms.push_back(std::u16string(prefix) + character);
    return forms;
}

TextList ChineseValueGenerator::NumberVariants(const std::u16string& groupedNumber) const
{
    TextList forms = EastAsianValueGenerator::NumberVariants(groupedNumber);
    // Only the bare number 2 gets the counting form; 12 or 20 does not.
    if (groupedNumber == u"2")
        forms.emplace_back(characters.two);
    return forms;
}

void ChineseValueGenerator::AppendDateWordings(TextList& forms) const
{
    // The count is taken before the loop, so added forms are not scanned again. 5月3日 also gives
    // 5月3号 in simplified script.
    const std::size_t count = forms.size();
    for (std::size_t i = 0; i < count; ++i)
        if (const std::u16string form = forms[i]; form.ends_with(u"日"))
            forms.push_back(form.substr(0, form.size() - 1) += characters.secondDay);
}

// Also 9点30, without 分.
void ChineseValueGenerator::AppendTimeForm(TextList& forms, const TextList& fields) const
{
    EastAsianValueGenerator::AppendTimeForm(forms, fields);
    // Empty minutes also count as a whole hour, since nothing other than a zero is found in them.
    // So 9 with 05 gives 9点05, but 9 with 00 gets no short form.
    const bool isWholeHour = fields[Minutes].find_first_not_of(u"0〇") == NoLimit;
    if (!fields[Hour].empty() && !isWholeHour && fields[Seconds].empty())
        forms.push_back((fields[Hour] + std::u16string(characters.hour)) += fields[Minutes]);
}

void ChineseValueGenerator::AppendTimeWordings(TextList& forms) const
{
    const std::u16string hour(characters.hour);
    const std::size_t count = forms.size();
    // Only a leading 二 is replaced, so 十二点 keeps its wording.
    for (std::size_t i = 0; i < count; ++i)
        if (const std::u16string form = forms[i]; form.starts_with(u"二" + hour))
            forms.push_back(std::u16string(characters.two) + form.substr(1));

    // Counting again lets this pass see the forms just added. From 二点 the first pass makes 两点, and
    // this one makes 二时 and 两时; in the reverse order 两时 would be missing.
    const std::size_t countWithTwo = forms.size();
    for (std::size_t i = 0; i < countWithTwo; ++i) {
        std::u16string form = forms[i];
        if (const std::size_t place = form.find(hour); place != NoLimit)
            forms.push_back(form.replace(place, hour.size(), characters.secondHour));
    }
}

} // namespace mvtm
