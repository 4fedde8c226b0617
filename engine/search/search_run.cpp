/*
 * Holds the state of one running search: the index of each memory, the hits so far and the entries
 * already used. A method goes through the indexes, gathers candidates and hands them to addBest,
 * which reads their entries from the memories, builds hits and stores them until the limit is
 * reached. A search within a search starts with copies of the indexes and found entries, so its
 * own finds stay with it, while both write the memory asked last to the same place.
 */
#include "engine/search/search_run.h"

#include "engine/patterns/pattern_tags.h"
#include "engine/text/language.h"

#include <algorithm>

namespace mvtm {

SearchRun::SearchRun(const SearchRequest& request)
    : request(request), source(GetLanguageInfo(request.source)), target(GetLanguageInfo(request.target)),
      query(textWithoutTags(std::u16string(request.query))), options(request.options & AllOptions),
      listener(request.listener), indexes(request.memories.size()), isIndexKnown(request.memories.size()),
      lastAsked(std::make_shared<int>(-1))
{}

// The limit of 1 lets addBest stop at the first hit, and without a listener the inner search
// neither reports progress nor can be ended by an answer.
SearchRun::SearchRun(const SearchRun& outer, std::u16string_view query)
    : request{outer.request.memories,
              outer.source.id,
              outer.target.id,
              query,
              outer.request.methods,
              outer.options,
              outer.request.minimumScore,
              1,
              nullptr},
      depth(outer.depth + 1), source(outer.source), target(outer.target), query(query),
      options(outer.options), listener(nullptr), indexes(outer.indexes), isIndexKnown(outer.isIndexKnown),
      found(outer.found), lastAsked(outer.lastAsked)
{}

const LanguageIndex* SearchRun::index(int memory)
{
    // Null is a valid answer, so a flag of its own tells that the memory was asked. If language()
    // throws, the flag stays false and lastAsked names the memory that failed.
    if (!isIndexKnown[memory]) {
        *lastAsked = memory;
        indexes[memory] = request.memories[memory]->language(source.id, listener);
        isIndexKnown[memory] = true;
    }
    return indexes[memory].get();
}

std::size_t SearchRun::room() const
{
    // A limit of -1 becomes the largest unsigned number. The subtraction is unsigned, too, so hits
    // must never outnumber the limit, or the room would wrap to a huge number; add() does not
    // check this.
    return static_cast<unsigned>(request.limit) - hits.size();
}

std::optional<Hit> SearchRun::makeHit(std::uint32_t method, int score, int memory, EntryRecord entry) const
{
    const SegmentRecord *text = entry.find(source.id), *translation = entry.find(target.id);
    if (!text || !translation || translation->text.empty())
        return std::nullopt;
    // Both texts are taken before the entry is moved into the hit, because they are looked up in
    // it.
    Hit hit{.method = method, .score = score};
    hit.texts = {HitText::covered(source.id, text->text), HitText::covered(target.id, translation->text)};
    hit.entries.push_back({memory, std::move(entry)});
    return hit;
}

bool SearchRun::isNewTranslation(const Hit& hit) const
{
    return std::ranges::none_of(hits, [&](const Hit& other) {
        return other.texts[0].text == hit.texts[0].text && other.texts[1].text == hit.texts[1].text;
    });
}

void SearchRun::add(Hit hit)
{
    // Only a hit of exactly one entry marks it as found here; a method that joins several must
    // call markAsFound itself if they are to count as used.
    if (hit.entries.size() == 1)
        found.emplace(hit.entries[0].memory, hit.entries[0].entry.id);
    hits.push_back(std::move(hit));
}

bool SearchRun::addCandidate(std::uint32_t method, const Candidate& candidate, const Finish& finish)
{
    // Nothing here asks isFound, so a method has to leave out found entries while it gathers
    // candidates. An entry that finish refuses is not marked and stays open to later methods.
    listener.looked();
    std::vector<EntryRecord> entries = memory(candidate.memory).entries({&candidate.id, 1});
    if (entries.empty())
        return false;
    std::optional<Hit> hit = makeHit(method, candidate.score, candidate.memory, std::move(entries[0]));
    if (!hit || (finish && !finish(*hit)))
        return false;
    add(std::move(*hit));
    return true;
}

void SearchRun::addBest(std::uint32_t method, std::vector<Candidate> candidates, const Finish& finish)
{
    // Entries may lack the target language or be gone, so the best are taken one after the other until it is
    // enough.
    const auto isWorse = [](const Candidate& a, const Candidate& b) { return b.isBetterThan(a); };
    // A heap spares sorting all candidates when only a few are wanted. Ordered by isWorse it has
    // the best on top, and pop_heap moves that one to the back.
    std::ranges::make_heap(candidates, isWorse);
    while (room() > 0 && !candidates.empty()) {
        std::ranges::pop_heap(candidates, isWorse);
        const Candidate best = candidates.back();
        candidates.pop_back();
        addCandidate(method, best, finish);
    }
}

} // namespace mvtm
