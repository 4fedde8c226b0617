// What the search methods share while one search runs: the request, the state of each memory, and the hits so
// far.
#pragma once

#include "engine/search/hit.h"
#include "engine/search/language_index.h"
#include "engine/search/search.h"
#include "engine/search/search_listener.h"

#include <functional>
#include <optional>
#include <set>
#include <tuple>

namespace mvtm {

// How much an equal text differs in what the search options ignore; the best comes first.
enum class Likeness { Literal, SameCase, OtherCase };

// An entry that a method has found. Better ones come first: by score and likeness, human before machine
// translation, by memory, then the newest.
struct Candidate
{
    int score;
    int info;
    int memory;
    std::int64_t date, id;
    Likeness likeness = Likeness::Literal;

    static Candidate of(int score, int memory, const IndexPart& rows, Row row)
    {
        return {score, rows.info(row), memory, rows.date(row), rows.id(row)};
    }

    bool isBetterThan(const Candidate& other) const
    {
        return std::tie(other.score, likeness, info, memory, other.date, other.id) <
               std::tie(score, other.likeness, other.info, other.memory, date, id);
    }
};

class SearchRun
{
public:
    explicit SearchRun(const SearchRequest& request);
    // A search for the best translation of a part of another query. It finds nothing that the outer one has
    // found.
    SearchRun(const SearchRun& outer, std::u16string_view query);

    const SearchRequest request;
    const int depth = 0; // of searches within searches
    const LanguageInfo &source, &target;
    const std::u16string query; // with pattern tags replaced by their values
    const std::uint32_t options;
    SearchListener listener;

    int memoryCount() const { return static_cast<int>(request.memories.size()); }
    const EntrySource& memory(int number) const
    {
        *lastAsked = number;
        return request.memories[number]->source();
    }
    // The index of the query's language, brought up to date at the first call; null when the memory lacks it.
    const LanguageIndex* index(int memory);
    // Calls visit(int memory, const LanguageIndex::Part&) for every part of these indexes.
    template <class Visit> void forEachPart(Visit visit)
    {
        for (int memory = 0; memory < memoryCount(); ++memory)
            if (const LanguageIndex* index = this->index(memory))
                for (const LanguageIndex::Part& part : index->parts)
                    visit(memory, part);
    }

    // How many hits the caller still wants. Methods run in the order of their bits, which is the order of
    // hits, so a method need not look for more.
    std::size_t room() const;

    // An entry makes one hit only, of the first method that finds it.
    bool isFound(int memory, std::int64_t id) const { return found.contains({memory, id}); }

    void markAsFound(int memory, std::int64_t id) { found.emplace(memory, id); }

    // Makes hits of the best candidates, as many as there is room for. `finish` gets each hit with its entry
    // and both whole texts; it may set spans, or refuse the hit.
    using Finish = std::function<bool(Hit& hit)>;
    void addBest(std::uint32_t method, std::vector<Candidate> candidates, const Finish& finish = {});
    // The same for one candidate; false when it makes no hit.
    bool addCandidate(std::uint32_t method, const Candidate& candidate, const Finish& finish);
    void add(Hit hit);
    // The hit of a whole entry; none when it has no text in one of the two languages.
    std::optional<Hit> makeHit(std::uint32_t method, int score, int memory, EntryRecord entry) const;

    // Whether no hit has the same texts. Many entries can lead to one translation, which is worth one hit.
    bool isNewTranslation(const Hit& hit) const;

    std::vector<Hit> takeHits() { return std::move(hits); }

    // The memory that was asked last, -1 before any was: whose failure ended the search.
    int askedMemory() const { return *lastAsked; }

private:
    std::vector<std::shared_ptr<const LanguageIndex>> indexes; // by memory, once asked for
    std::vector<bool> isIndexKnown;
    std::vector<Hit> hits;
    std::set<std::pair<int, std::int64_t>> found;
    std::shared_ptr<int> lastAsked; // one for a search and those within it
};

// One function for each method; each adds its hits to the run.
void searchKeywords(SearchRun& run);
void searchWildcard(SearchRun& run);
void searchEqual(SearchRun& run, std::uint32_t method); // Exact, or Learn in learning memories alone
void searchPatterns(SearchRun& run);
void searchAutoPatterns(SearchRun& run);
void searchParts(SearchRun& run, std::uint32_t method); // PartialExact, PartialPattern
void searchSimilar(SearchRun& run);
void translateByListener(SearchRun& run);

} // namespace mvtm
