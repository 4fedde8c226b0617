/*
 * Translates between the numbers that entries hold and their spelling in exchange files. Language
 * tags are tried in full first and then by their primary part. Property names go through constant
 * tables that are searched in both directions, and dates are converted between seconds since 1970
 * and a compact UTC text. Nothing is kept between calls, and unknown input gives a fallback value
 * instead of an exception.
 */
#include "engine/exchange/names.h"

#include "engine/text/language.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <chrono>
#include <cstdio>
#include <span>

namespace mvtm {

namespace {

struct Name
{
    int value;
    std::string_view text;
};

constexpr Name Infos[] = {{HumanTranslation, "human"}, {MachineTranslation, "machine"}};
constexpr Name SegmentTypes[] = {{Phrase, "phrase"}, {Clause, "clause"}, {Sentence, "sentence"}};
constexpr Name Positions[] = {
    {AnyPosition, "any"}, {AtBeginning, "begin"}, {AtEnd, "end"}, {InMiddle, "middle"}};
constexpr Name PartsOfSpeech[] = {{0, "auto"},
                                  {1000, "notran"},
                                  {2000, "NP"},
                                  {3000, "ADJ"},
                                  {3001, "ADJ_DESC_PRE"},
                                  {3002, "ADJ_DESC_POST"},
                                  {3003, "ADJ_DECL"},
                                  {4000, "ADV"},
                                  {4001, "ADV_SENT_BEG"},
                                  {4002, "ADV_SENT_END"},
                                  {4003, "ADV_PRED_END"},
                                  {4004, "ADV_PRED_PRE"},
                                  {4005, "ADV_PRED_POST"},
                                  {4006, "ADV_INSERTION"},
                                  {4007, "ADV_MODALITY"},
                                  {4008, "ADV_TIME"},
                                  {4009, "ADV_SPACE"},
                                  {4010, "ADV_DEGREE"},
                                  {4011, "ADV_MANNER"},
                                  {4012, "ADV_STATE"},
                                  {4013, "ADV_FREQ"},
                                  {4014, "ADV_AMOUNT"},
                                  {5000, "VP"},
                                  {6000, "PREP"},
                                  {7000, "SN"}};

// An empty result means that the value is not in the table; valueOf relies on this to check
// numbers.
std::string_view nameOf(std::span<const Name> names, int value)
{
    const auto found = std::ranges::find(names, value, &Name::value);
    return found == names.end() ? std::string_view() : found->text;
}

// Names are tried first, ignoring case, then the whole text as a decimal number that the table
// must contain. For parts of speech "np" and "2000" both give 2000, while "2001", "2000x" and an
// empty text give the fallback.
int valueOf(std::span<const Name> names, std::string_view text, int otherwise)
{
    for (const Name& name : names)
        if (platform::equalIgnoringCase(name.text, text))
            return name.value;
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    const bool known =
        error == std::errc() && end == text.data() + text.size() && !nameOf(names, number).empty();
    return known ? number : otherwise;
}

} // namespace

int languageFromTag(std::string_view tag)
{
    // Case and separator are evened out first, so "EN_us" is compared as "en-us".
    std::string lower = platform::toLowerAscii(tag);
    std::ranges::replace(lower, '_', '-');
    for (const LanguageInfo& info : AllLanguages())
        if (platform::equalIgnoringCase(info.tag, lower))
            return info.id;
    static constexpr std::pair<std::string_view, int> OtherNames[] = {
        {"eng", English}, {"jpn", Japanese}, {"jp", Japanese}}; // some tools write the country instead
    // Without a dash find gives npos, and the whole tag is the primary part.
    const std::string primary = lower.substr(0, lower.find('-'));
    for (const auto& [name, language] : OtherNames)
        if (name == primary)
            return language;
    // Chinese cannot be settled by the primary part. The marks are searched anywhere behind it, so
    // "zh-Hant-HK" and "zh_TW" are traditional, and a tag with none of them, such as plain "zh",
    // is simplified.
    if (primary == "zh") {
        const bool traditional = lower.find("-hant") != lower.npos || lower.find("-tw") != lower.npos ||
                                 lower.find("-hk") != lower.npos || lower.find("-cht") != lower.npos ||
                                 lower.find("-mo") != lower.npos;
        return traditional ? ChineseTraditional : ChineseSimplified;
    }
    // Comes last, so that a tag with an unlisted country still finds a language listed without
    // one.
    for (const LanguageInfo& info : AllLanguages())
        if (info.tag == primary)
            return info.id;
    return 0;
}

std::string_view infoName(int info)
{
    return nameOf(Infos, info);
}
int infoFromName(std::string_view name, int otherwise)
{
    return valueOf(Infos, name, otherwise);
}
std::string_view segmentTypeName(int type)
{
    return nameOf(SegmentTypes, type);
}
int segmentTypeFromName(std::string_view name, int otherwise)
{
    return valueOf(SegmentTypes, name, otherwise);
}
std::string_view positionName(int position)
{
    return nameOf(Positions, position);
}
int positionFromName(std::string_view name, int otherwise)
{
    return valueOf(Positions, name, otherwise);
}
std::string_view partOfSpeechName(int code)
{
    return nameOf(PartsOfSpeech, code);
}
int partOfSpeechFromName(std::string_view name, int otherwise)
{
    return valueOf(PartsOfSpeech, name, otherwise);
}

std::string dateText(std::int64_t seconds)
{
    using namespace std::chrono;
    // The first second of year 0 and the first of year 10000; the upper bound is excluded, as its
    // year would need a fifth digit.
    constexpr std::int64_t YearZero = -62167219200, Year10000 = 253402300800;
    if (seconds < YearZero || seconds >= Year10000)
        return {};
    const sys_seconds time{std::chrono::seconds(seconds)};
    // Rounding down, not towards zero, keeps the clock from going negative before 1970: -60
    // becomes 19691231T235900Z.
    const sys_days day = floor<days>(time);
    const year_month_day date(day);
    const hh_mm_ss clock(time - day);
    char text[32];
    std::snprintf(text, sizeof text, "%04d%02u%02uT%02d%02d%02dZ", static_cast<int>(date.year()),
                  static_cast<unsigned>(date.month()), static_cast<unsigned>(date.day()),
                  static_cast<int>(clock.hours().count()), static_cast<int>(clock.minutes().count()),
                  static_cast<int>(clock.seconds().count()));
    return text;
}

std::int64_t dateFromText(std::string_view text)
{
    using namespace std::chrono;
    // The length is checked before single characters are looked at. The closing Z may be missing;
    // the time is taken as UTC either way.
    if (text.size() < 15 || text.size() > 16 || text[8] != 'T' || (text.size() == 16 && text[15] != 'Z'))
        return -1;
    // Reads digit by digit and gives -1 for a part that holds anything else, a sign or a space
    // included.
    const auto part = [&](std::size_t from, std::size_t length) {
        int number = 0;
        for (const char c : text.substr(from, length)) {
            if (c < '0' || c > '9')
                return -1;
            number = number * 10 + (c - '0');
        }
        return number;
    };
    const std::array dateParts{part(0, 4), part(4, 2), part(6, 2)},
        clock{part(9, 2), part(11, 2), part(13, 2)};
    const year_month_day date{year{dateParts[0]}, month{static_cast<unsigned>(dateParts[1])},
                              day{static_cast<unsigned>(dateParts[2])}};
    // The calendar is checked too: 20230229 is refused and 20240229 accepted. A leap second
    // written as 60 is refused.
    if (dateParts[0] < 0 || !date.ok() || std::ranges::min(clock) < 0 || clock[0] > 23 || clock[1] > 59 ||
        clock[2] > 59)
        return -1;
    // The days are multiplied in 64 bits, as the seconds of later years do not fit 32. For
    // example, 19700102T000001Z gives 86401.
    return sys_days(date).time_since_epoch().count() * std::int64_t(86400) + clock[0] * 3600 + clock[1] * 60 +
           clock[2];
}

} // namespace mvtm
