/*
 * Keeps the user's search limits and turns the state of the pane into the methods and options that
 * a search runs with. A limit stays unset until it is read from the registry or reset, and a value
 * that is still unset is not written back. The list builders share no state with the setting: they
 * depend on the application options, and for the methods also on the query.
 */
#include "transmem/search/search_setting.h"

#include "transmem/api/orlam_exports.h"
#include "transmem/models/tm_setting.h"

namespace mavo {

namespace {

constexpr int KeywordSearch = 4; // of TmApplicationOptions::searchKind

// An unset value leaves the registry as it is. The cast stores true and false as 1 and 0 and drops
// a fraction: a rate of 70.5 is written as 70.
template <class Value> void save(const std::optional<Value>& value, std::string_view name)
{
    if (value)
        TmSetting::GetInstance().WriteRegistryDword(name, static_cast<std::uint32_t>(*value));
}

} // namespace

double TmSearchSetting::GetRate()
{
    if (!rate)
        rate = TmSetting::GetInstance().ReadRegistryDword("TMRATE", 70);
    return *rate;
}

std::int32_t TmSearchSetting::GetItems()
{
    if (!items)
        items = static_cast<std::int32_t>(TmSetting::GetInstance().ReadRegistryDword("TMITEMS", 100));
    return *items;
}

TmSearchResultSortBy TmSearchSetting::GetSortBy()
{
    if (!sortBy)
        sortBy = ToTmSearchResultSortBy(static_cast<int>(
            TmSetting::GetInstance().ReadRegistryDword("TMDSPSORT", TmSearchResultSortBy::DocumentName)));
    return *sortBy;
}

void TmSearchSetting::Reset()
{
    // Every member gets a value here, so a Save() that follows writes them all, even those that
    // were never read.
    pattern = matchCase = digits = showsTranslation = showsInformation = true;
    alternativesAndSpaces = false;
    rate = 70;
    items = 100;
    sortBy = TmSearchResultSortBy::DocumentName;
}

void TmSearchSetting::Save()
{
    save(pattern, "TMPAT");
    save(matchCase, "TMCASE");
    // One flag feeds two registry values, so the two are written alike.
    save(alternativesAndSpaces, "TMALT");
    save(alternativesAndSpaces, "TMSPACE");
    save(digits, "TMDIGIT");
    save(rate, "TMRATE");
    save(items, "TMITEMS");
    save(showsTranslation, "TMDSPTRAN");
    save(showsInformation, "TMDSPINFO");
    if (sortBy)
        save(std::optional(ToTmSearchResultSortBy(sortBy->Value()).Value()), "TMDSPSORT");
}

bool IsWildcardQuery(const TmApplicationOptions* application, std::u16string_view query)
{
    // The whole query must be a single asterisk, half or full width: "a*" is an ordinary keyword
    // query.
    return application && application->searchKind == KeywordSearch && (query == u"*" || query == u"＊");
}

std::vector<TmSearchType> MakeHostSearchTypes(const TmApplicationOptions* application,
                                              std::u16string_view query)
{
    constexpr std::pair<int, TmSearchType> typesOfHost[] = {
        {TmTranslationType::Exact, TmSearchType::Exact},
        {TmTranslationType::Pattern, TmSearchType::Pattern},
        {TmTranslationType::AutoPattern, TmSearchType::AutoPattern},
        {TmTranslationType::PartialExact, TmSearchType::PartialExact},
        {TmTranslationType::PartialPattern, TmSearchType::PartialPattern},
        {TmTranslationType::Similar, TmSearchType::Fuzzy},
    };
    std::vector<TmSearchType> types;
    if (!application || query.empty())
        return types;
    // The table sets the order of the result: with the bits of Exact and Similar set, the list is
    // {Exact, Fuzzy}.
    for (const auto& [bit, type] : typesOfHost) {
        if (application->hostTypes & bit)
            types.push_back(type);
    }
    return types;
}

std::vector<TmSearchType> MakeInteractiveSearchTypes(const TmApplicationOptions* application,
                                                     std::u16string_view query)
{
    if (!application || query.empty())
        return {};
    // A wildcard query is also a keyword search, so this test has to come before the next one,
    // which would otherwise catch it.
    if (IsWildcardQuery(application, query))
        return {TmSearchType::Wildcard};
    if (application->searchKind == KeywordSearch)
        return {TmSearchType::Keyword};
    return {TmSearchType::Exact,        TmSearchType::Pattern,        TmSearchType::AutoPattern,
            TmSearchType::PartialExact, TmSearchType::PartialPattern, TmSearchType::Fuzzy};
}

static std::vector<TmSearchOption> chosenOptions(const TmApplicationOptions& application)
{
    std::vector<TmSearchOption> options;
    if (application.ignoresCase)
        options.push_back(TmSearchOption::IgnoreCase);
    if (application.ignoresSpaces)
        options.insert(options.end(), {TmSearchOption::IgnorePunctuation, TmSearchOption::IgnoreSpaces});
    if (application.findsRecursivePattern)
        options.push_back(TmSearchOption::RecursivePatterns);
    return options;
}

std::vector<TmSearchOption> MakeHostSearchOptions(const TmApplicationOptions* application)
{
    if (!application)
        return {};
    const std::vector<TmSearchOption> options = chosenOptions(*application);
    // An empty list would search nothing, so the absence of options has to be spelled out as None.
    return options.empty() ? std::vector<TmSearchOption>{TmSearchOption::None} : options;
}

std::vector<TmSearchOption> MakeInteractiveSearchOptions(const TmApplicationOptions* application)
{
    if (!application)
        return {};
    std::vector<TmSearchOption> options = chosenOptions(*application);
    // This entry also keeps the list from being empty, so None is not needed here.
    options.push_back(TmSearchOption::PaneSearch);
    return options;
}

} // namespace mavo
