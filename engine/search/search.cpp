#include "engine/search/search.h"

#include "engine/search/search_run.h"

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

} // namespace

TMSearchResults* search(const SearchRequest& request)
{
    const std::uint32_t wanted = request.methods & AllMethods;
    if (request.source == 0 || wanted == 0 || request.limit == 0)
        throw TMException(BadArgument, "a search needs a language, a method and a limit");
    SearchRun run(request);
    run.listener.reached(0, 1);
    for (std::size_t i = 0; i < std::size(methods); ++i) {
        const SearchListener::Step step(run.listener, i, std::size(methods));
        if ((wanted & methods[i].bit) != 0 && !run.query.empty() && run.room() > 0)
            methods[i].run(run);
    }
    run.listener.reached(1, 1);
    return makeResults(run.takeHits());
}

} // namespace mvtm
