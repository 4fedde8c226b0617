#include "transmem/pane/result_order.h"

#include "platform/text/cp932.h"
#include "transmem/models/tm_entry.h"
#include "transmem/models/tm_memory.h"

#include <algorithm>

namespace {

using Result = std::shared_ptr<mavo::TmResult>;

struct Place
{
    std::u16string text;
    platform::Path memory;
    double score;
    bool operator==(const Place&) const = default;
};

// What a run is sorted by; the smallest comes first.
template <class Key> void sortRuns(mavo::TmResults& results, mavo::TmLanguage source, const Key& key)
{
    const auto placeOf = [&](std::size_t i) {
        const Result result = results.At(i);
        return Place{result->GetText(source), result->GetMemoryPath(0), result->GetScore()};
    };
    const std::size_t count = results.Count();
    for (std::size_t first = 0, end; first < count; first = end) {
        std::vector<std::pair<decltype(key(*results.At(0)->GetEntry(0))), Result>> run;
        const Place place = placeOf(first);
        for (end = first; end < count && placeOf(end) == place; ++end) {
            const auto entry = results.At(end)->GetEntry(0);
            run.emplace_back(entry ? key(*entry) : 0, results.At(end));
        }
        std::ranges::stable_sort(run, {}, [](const auto& element) { return element.first; });
        for (std::size_t i = 0; i < run.size(); ++i)
            results.SetAt(first + i, run[i].second);
    }
}

bool isSameName(const std::u16string& left, const std::u16string& right)
{
    return platform::equalIgnoringCase(platform::toCp932(left).text, platform::toCp932(right).text);
}

} // namespace

void SortRunsByDate(mavo::TmResults& results, mavo::TmLanguage source)
{
    sortRuns(results, source, [](const mavo::TmEntry& entry) { return -entry.GetDate(); });
}

void SortRunsByCreator(mavo::TmResults& results, mavo::TmLanguage source, const std::u16string& name)
{
    if (!name.empty())
        sortRuns(results, source, [&](const mavo::TmEntry& entry) {
            return isSameName(entry.GetCreatorName(), name) ? 0 : 1;
        });
}

void SortRunsByDocument(mavo::TmResults& results, mavo::TmLanguage source, const std::u16string& name)
{
    if (!name.empty())
        sortRuns(results, source, [&](const mavo::TmEntry& entry) {
            return isSameName(entry.GetDocumentName(), name) ? 0 : 1;
        });
}
