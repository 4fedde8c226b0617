#include "outside/translation_server/je_numbers.h"

#include "platform/text/cp932.h"

#include <algorithm>
#include <cstdlib>
#include <unordered_map>

namespace translation::je {

namespace {

void addCommas(Text& digits)
{
    for (int place = static_cast<int>(digits.size()) - 3; place > 0; place -= 3)
        digits.insert(static_cast<std::size_t>(place), 1, u',');
}

// "二十五" is 25, "二〇二〇" 2020; empty for numbers that are not written in kanji alone.
Text kanjiNumber(const Text& number)
{
    static constexpr std::u16string_view digits = u"〇一二三四五六七八九", tens = u"十百千",
                                         groups = u"万億兆";
    constexpr std::size_t longest = 20; // 九千九百九十九億…
    if (number.empty() || number.size() > longest)
        return {};
    unsigned long long sum = 0, group = 0, digit = 0;
    const auto power = [](unsigned base, std::size_t exponent) {
        unsigned long long value = 1;
        for (; exponent; --exponent)
            value *= base;
        return value;
    };
    for (const char16_t c : number) {
        if (const std::size_t value = digits.find(c); value != digits.npos) {
            digit = digit * 10 + value;
        } else if (const std::size_t ten = tens.find(c); ten != tens.npos) {
            group += std::max(digit, 1ULL) * power(10, ten + 1);
            digit = 0;
        } else if (const std::size_t size = groups.find(c); size != groups.npos) {
            sum += std::max(group + digit, 1ULL) * power(10000, size + 1);
            group = digit = 0;
        } else {
            return {};
        }
    }
    sum += group + digit;
    Text western = platform::fromUtf8(std::to_string(sum));
    if (sum >= 10000)
        addCommas(western);
    return western;
}

std::string spelledOut(long long number)
{
    static constexpr const char* small[] = {"zero",    "one",     "two",       "three",    "four",
                                            "five",    "six",     "seven",     "eight",    "nine",
                                            "ten",     "eleven",  "twelve",    "thirteen", "fourteen",
                                            "fifteen", "sixteen", "seventeen", "eighteen", "nineteen"};
    static constexpr const char* tens[] = {"",      "",      "twenty",  "thirty", "forty",
                                           "fifty", "sixty", "seventy", "eighty", "ninety"};
    static constexpr std::pair<long long, const char*> sizes[] = {
        {1000000000, "billion"}, {1000000, "million"}, {1000, "thousand"}, {100, "hundred"}};
    for (const auto& [size, name] : sizes)
        if (number >= size)
            return spelledOut(number / size) + " " + name +
                   (number % size ? " " + spelledOut(number % size) : "");
    if (number < 20)
        return small[number];
    return std::string(tens[number / 10]) + (number % 10 ? std::string("-") + small[number % 10] : "");
}

} // namespace

Text westernNumber(const Text& number)
{
    static constexpr std::pair<char16_t, int> sizes[] = {
        {u'兆', 12}, {u'億', 8}, {u'万', 4}, {u'千', 3}, {u'百', 2}};
    if (Text western = kanjiNumber(number); !western.empty())
        return western;
    Text digits;
    for (const char16_t c : number)
        digits += c >= u'０' && c <= u'９' ? static_cast<char16_t>(c - u'０' + u'0') : c;
    const auto size = std::ranges::find(sizes, digits.empty() ? u'\0' : digits.back(),
                                        [](const auto& s) { return s.first; });
    if (size == std::end(sizes) || digits.size() < 2 ||
        !std::all_of(digits.begin(), digits.end() - 1, [](char16_t c) { return c >= u'0' && c <= u'9'; }))
        return digits;
    digits.pop_back();
    digits.append(static_cast<std::size_t>(size->second), u'0');
    addCommas(digits);
    return digits;
}

Text numberText(const Text& digits, const Style& style)
{
    const auto wording = style.wordings.find("NUM");
    const Text wanted =
        wording == style.wordings.end() || wording->second.empty() ? Text() : wording->second.front();
    std::string plain;
    for (const char16_t c : digits)
        if (c >= u'0' && c <= u'9')
            plain += static_cast<char>(c);
        else if (c != u',')
            return digits;
    if ((wanted != u"legal" && wanted != u"spellout") || plain.empty() || plain.size() > 12)
        return digits;
    const Text words = platform::fromUtf8(spelledOut(std::stoll(plain)));
    return wanted == u"legal" ? words + u" (" + digits + u")" : words;
}

Text monthName(const Text& number)
{
    static constexpr std::u16string_view months[] = {u"January",   u"February", u"March",    u"April",
                                                     u"May",       u"June",     u"July",     u"August",
                                                     u"September", u"October",  u"November", u"December"};
    const std::string digits = platform::toUtf8(westernNumber(number));
    const int month = digits.size() <= 2 ? std::atoi(digits.c_str()) : 0;
    return month >= 1 && month <= 12 ? Text(months[month - 1]) : Text();
}

Text unitName(const std::string& unit, bool isSingular)
{
    static const std::unordered_map<std::string, const char*> units = {{"人", "people"},
                                                                       {"時", "o'clock"},
                                                                       {"分", "minutes"},
                                                                       {"日", "days"},
                                                                       {"時間", "hours"},
                                                                       {"年", "years"},
                                                                       {"年間", "years"},
                                                                       {"日間", "days"},
                                                                       {"分間", "minutes"},
                                                                       {"秒間", "seconds"},
                                                                       {"か月間", "months"},
                                                                       {"か月", "months"},
                                                                       {"ヶ月", "months"},
                                                                       {"週間", "weeks"},
                                                                       {"円", "yen"},
                                                                       {"回", "times"},
                                                                       {"ページ", "pages"},
                                                                       {"%", "%"},
                                                                       {"％", "%"},
                                                                       {"パーセント", "percent"},
                                                                       {"秒", "seconds"},
                                                                       {"度", "degrees"},
                                                                       {"歳", "years old"},
                                                                       {"か国", "countries"},
                                                                       {"カ国", "countries"},
                                                                       {"メートル", "meters"},
                                                                       {"ポイント", "points"},
                                                                       {"ドル", "dollars"},
                                                                       {"キロ", "kilometers"},
                                                                       {"ユーロ", "euros"},
                                                                       {"営業日", "business days"},
                                                                       {"週", "weeks"}};
    const auto found = units.find(unit);
    if (found == units.end())
        return {};
    Text name = platform::fromUtf8(found->second);
    if (isSingular && name.ends_with(u's'))
        name.pop_back();
    return name;
}

} // namespace translation::je
