// How a search is made: the user's limits and order, and the methods and options that follow from the pane's
// state. Make a TmSearchSetting for each search; it reads every value once, when it is first asked.
#pragma once

#include "client/project/models/event.h"
#include "client/project/models/setting.h"
#include "transmem/models/application_options.h"
#include "transmem/models/search_kinds.h"

#include <optional>

namespace mavo {

class TmSearchSetting : public NotifyPropertyChanged, public ISettingImpl
{
public:
    double GetRate();        // the least score, in percent
    std::int32_t GetItems(); // the most hits
    TmSearchResultSortBy GetSortBy();

    void Reset() override;
    void Save() override; // only values that were read or reset

private:
    std::optional<bool> pattern, matchCase, alternativesAndSpaces, digits;
    std::optional<double> rate;
    std::optional<std::int32_t> items;
    std::optional<bool> showsTranslation, showsInformation;
    std::optional<TmSearchResultSortBy> sortBy;
};

// "*" as the words of a keyword search: every entry.
bool IsWildcardQuery(const TmApplicationOptions* application, std::u16string_view query);

// For searches of the editor (TMSrch) and for those that the user starts in the pane. Without an application
// or a query the lists are empty, and nothing is searched.
std::vector<TmSearchType> MakeHostSearchTypes(const TmApplicationOptions* application,
                                              std::u16string_view query);
std::vector<TmSearchType> MakeInteractiveSearchTypes(const TmApplicationOptions* application,
                                                     std::u16string_view query);
std::vector<TmSearchOption> MakeHostSearchOptions(const TmApplicationOptions* application);
std::vector<TmSearchOption> MakeInteractiveSearchOptions(const TmApplicationOptions* application);

} // namespace mavo
