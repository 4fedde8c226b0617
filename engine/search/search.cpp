#include "engine/search/search.h"

#include "engine/search/search_run.h"

#include <numeric>
#include <optional>

namespace mvtm {

namespace {

struct Method
{
    std::uint32_t bit;
    void (*run)(SearchRun&);
};

constexpr Method methods[] = {
    // The order of the bits is the order of the hits.
    {Keyword, searchKeywords},
    {Wildcard, searchWildcard},
    {Learn, [](SearchRun& run) { searchEqual(run, Learn); }},
    {Exact, [](SearchRun& run) { searchEqual(run, Exact); }},
    {Pattern, searchPatterns},
    {AutoPattern, searchAutoPatterns},
    {PartialExact, [](SearchRun& run) { searchParts(run, PartialExact); }},
    {PartialPattern, [](SearchRun& run) { searchParts(run, PartialPattern); }},
    {Fuzzy, searchSimilar},
    {Translate, translateByListener},
};

// None when a memory failed, whose code and place in the request are set then: Ok when it is worth another
// try.
std::optional<std::vector<Hit>> searchAll(const SearchRequest& request, int& code, int& place)
{
    const std::uint32_t wanted = request.methods & AllMethods;
    SearchRun run(request);
    try {
        run.listener.reached(0, 1);
        for (std::size_t i = 0; i < std::size(methods); ++i) {
            const SearchListener::Step step(run.listener, i, std::size(methods));
            if ((wanted & methods[i].bit) != 0 && !run.query.empty() && run.room() > 0)
                methods[i].run(run);
        }
        run.listener.reached(1, 1);
        return run.takeHits();
    } catch (const EndedByListener&) {
        throw;
    } catch (const TMException& failure) {
        if (run.askedMemory() < 0)
            throw;
        place = run.askedMemory();
        code = failure.code();
        // An index that is made anew stays in memory, so it cannot fail again.
        if (dynamic_cast<const DamagedIndex*>(&failure)) {
            request.memories[place]->discard(request.source);
            code = Ok;
        }
        return std::nullopt;
    }
}

} // namespace

TMSearchResults* search(const SearchRequest& request)
{
    if (request.source == 0 || (request.methods & AllMethods) == 0 || request.limit == 0)
        throw TMException(BadArgument, "a search needs a language, a method and a limit");
    std::vector<int> failures(request.memories.size(), Ok);
    std::vector<int> numbers(request.memories.size()); // in the caller's array, of those still searched
    std::iota(numbers.begin(), numbers.end(), 0);
    SearchRequest sound = request;
    for (int code = Ok, place = 0;;) {
        if (std::optional<std::vector<Hit>> hits = searchAll(sound, code, place)) {
            for (Hit& hit : *hits)
                for (Hit::Source& entry : hit.entries)
                    entry.memory = numbers[entry.memory];
            return makeResults(std::move(*hits), std::move(failures));
        }
        if (code == Ok)
            continue;
        failures[numbers[place]] = code;
        numbers.erase(numbers.begin() + place);
        sound.memories.erase(sound.memories.begin() + place);
        if (numbers.empty())
            throw TMException(failures.front(), "no memory could be searched");
    }
}

} // namespace mvtm
