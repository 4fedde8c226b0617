/*
 * Reads and writes the kinds of output as one switch per bit, and the searched keywords as a count
 * with numbered keys. The installation's defaults have to be loaded before the user's store,
 * because they stand in for switches that the store lacks. Keywords pass through
 * AddKeywordHistory(), which trims them and bounds the list.
 */
#include "edition2/memory_search_settings.h"

#include "platform/text/cp932.h"

#include <algorithm>

namespace {

constexpr int mostKeywords = 20;
constexpr std::string_view section = "TRANSMEM", frameSection = "FRAME", dialogKey = "TMKWSrchDlgVisible";

struct Switch
{
    std::string_view key;
    int bit;
};
constexpr Switch switches[] = {
    {"TMSrchExact", OutputKind::ExactMatches},
    {"TMSrchNear", OutputKind::SimilarMatches},
    {"TMSrchPattern", OutputKind::PatternMatches},
    {"TMSrchAutoPattern", OutputKind::AutomaticPatternMatches},
    {"TMSrchPartialPerfect", OutputKind::PartialExactMatches},
    {"TMSrchPartialPattern", OutputKind::PartialPatternMatches},
    {"TMSrchZembrat", OutputKind::MachineTranslation},
};

// A missing key falls back to its bit in `missing`. With 0x11 and a store that holds only
// TMSrchExact = 0, the result is 0x10.
int readKinds(const mavoretix::RegIniAccessor& store, int missing)
{
    int kinds = 0;
    for (const Switch& each : switches)
        if (store.GetInt(section, each.key, (missing & each.bit) != 0))
            kinds |= each.bit;
    return kinds;
}

// Two digits at least: 1 gives "Keyword01", 20 gives "Keyword20".
std::string keywordKey(std::size_t number)
{
    const std::string digits = std::to_string(number);
    return "Keyword" + (digits.size() < 2 ? "0" + digits : digits);
}

} // namespace

void DdataAppParamTmSearch::LoadTmSearchDefaults(const mavoretix::RegIniAccessor& installation)
{
    kinds = defaultKinds = readKinds(installation, defaultKinds);
    keywords.clear();
    preferredKeyword.clear();
}

void DdataAppParamTmSearch::LoadTmSearch(const mavoretix::RegIniAccessor& store)
{
    kinds = readKinds(store, defaultKinds);
    keywords.clear();
    // A larger count is cut to 20, and a negative one reads nothing. Empty entries are skipped, so
    // the list has no gaps.
    const int count = std::min(store.GetInt(section, "KeywordCount", 0), mostKeywords);
    for (int number = 1; number <= count; ++number)
        if (std::string keyword = store.GetString(section, keywordKey(std::size_t(number)), "");
            !keyword.empty())
            keywords.push_back(std::move(keyword));
    preferredKeyword = store.GetString(section, "PreKeyword", "");
    keywordDialogShown = store.GetInt(frameSection, dialogKey, keywordDialogShown);
}

void DdataAppParamTmSearch::SaveTmSearch(mavoretix::RegIniAccessor& store) const
{
    for (const Switch& each : switches)
        store.WriteInt(section, each.key, (kinds & each.bit) != 0);
    // The count tells the next load how many numbered keys to read.
    store.WriteInt(section, "KeywordCount", int(keywords.size()));
    for (std::size_t place = 0; place < keywords.size(); ++place)
        store.WriteString(section, keywordKey(place + 1), keywords[place]);
    store.WriteString(section, "PreKeyword", preferredKeyword);
    store.WriteInt(frameSection, dialogKey, keywordDialogShown);
}

bool DdataAppParamTmSearch::AddKeywordHistory(std::string& keyword)
{
    // The caller's string is changed too, so it can go on with the trimmed keyword.
    keyword = platform::trimSpaces(keyword);
    if (keyword.empty())
        return false;
    if (std::ranges::count(keywords, keyword) == 0) {
        // A full list is cut to 19, which makes room for the new one in front.
        if (keywords.size() >= mostKeywords)
            keywords.resize(mostKeywords - 1);
        keywords.insert(keywords.begin(), keyword);
    }
    return true;
}
