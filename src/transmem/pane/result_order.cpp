/*
 * Reorders a list of search results in place through At() and SetAt(), so its length stays the
 * same. PutStoredFirst() works on neighbours of equal score; the three sort functions each hand a
 * key to sortRuns(), which cuts the list into runs of neighbours with the same Place and sorts
 * each run by that key. The sorting is stable, so after several calls the last one decides first
 * and the earlier ones order what it leaves equal. Equal results that stand apart are not brought
 * together.
 */
#include "transmem/pane/result_order.h"

#include "platform/text/cp932.h"
#include "transmem/models/tm_entry.h"
#include "transmem/models/tm_memory.h"

#include <algorithm>
#include <functional>

namespace {

using Result = std::shared_ptr<mavo::TmResult>;

// A translation that was put together from patterns or parts; the others stand in a memory as they are.
bool isMade(const Result& result)
{
    using mavo::TmSearchType;
    const std::vector<TmSearchType> types = result->GetSearchTypes();
    // One such type is enough, whatever else the result was found by.
    return std::ranges::any_of(types, [](TmSearchType type) {
        return type == TmSearchType::Pattern || type == TmSearchType::AutoPattern ||
               type == TmSearchType::PartialExact || type == TmSearchType::PartialPattern;
    });
}

struct Place
{
    bool isMade;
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
        return Place{isMade(result), result->GetText(source), result->GetMemoryPath(0), result->GetScore()};
    };
    const std::size_t count = results.Count();
    for (std::size_t first = 0, end; first < count; first = end) {
        // The expression in decltype is not evaluated, so an empty list is not read here.
        std::vector<std::pair<decltype(key(*results.At(0)->GetEntry(0))), Result>> run;
        const Place place = placeOf(first);
        for (end = first; end < count && placeOf(end) == place; ++end) {
            // The first entry speaks for the result. One without an entry gets 0, which for dates
            // puts it behind positive ones.
            const auto entry = results.At(end)->GetEntry(0);
            run.emplace_back(entry ? key(*entry) : 0, results.At(end));
        }
        std::ranges::stable_sort(run, {}, [](const auto& element) { return element.first; });
        for (std::size_t i = 0; i < run.size(); ++i)
            results.SetAt(first + i, run[i].second);
    }
}

// Case does not count, and both names are compared as their bytes in code page 932.
bool isSameName(const std::u16string& left, const std::u16string& right)
{
    return platform::equalIgnoringCase(platform::toCp932(left).text, platform::toCp932(right).text);
}

} // namespace

void PutStoredFirst(mavo::TmResults& results)
{
    std::vector<Result> all;
    for (std::size_t i = 0; i < results.Count(); ++i)
        all.push_back(results.At(i));
    for (auto first = all.begin(); first != all.end();) {
        const auto end = std::find_if(first, all.end(), [&](const Result& result) {
            return result->GetScore() != (*first)->GetScore();
        });
        // With three results of one score in the order made, stored, made, the stored one moves to
        // the front and the two others keep their order.
        std::stable_partition(first, end, std::not_fn(isMade));
        first = end;
    }
    for (std::size_t i = 0; i < all.size(); ++i)
        results.SetAt(i, all[i]);
}

void SortRunsByDate(mavo::TmResults& results, mavo::TmLanguage source)
{
    // Negated because the smallest key comes first: dates 5 and 9 become -5 and -9, so 9 leads.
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
