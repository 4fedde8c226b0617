// What a search has found.
//
// Results hold copies of everything that they show: they stay valid when their memories are closed, changed
// or dropped. To change an entry behind a result, find its memory by GetMemoryPath(); an index into the
// memories of now may mean another one.
#pragma once

#include "client/project/models/observable_collection.h"
#include "engine/include/engine_api.h"
#include "platform/files/path.h"
#include "transmem/models/engine_object.h"
#include "transmem/models/languages.h"
#include "transmem/models/search_kinds.h"

namespace mavo {

class TmEntry;
class TmMemory;

using TmRange = mvtm::Span; // of a text, in UTF-16 units
using TmKeywordRange = mvtm::KeywordSpan;
using TmSearchedPaths = std::shared_ptr<const std::vector<platform::Path>>;

class TmResult : public NotifyPropertyChanged
{
public:
    TmResult(EngineObject<mvtm::TMSearchHit> hit, TmSearchedPaths searched);

    std::u16string GetText(TmLanguage language) const; // empty when it has none
    double GetScore() const;                           // in percent
    std::vector<TmSearchType> GetSearchTypes() const;

    unsigned GetEntryCount() const;
    std::shared_ptr<TmEntry> GetEntry(unsigned index) const;
    int GetMemoryIndex(unsigned entry) const; // among the memories that were searched
    // Of the memory that holds the entry; empty when there is no such entry.
    platform::Path GetMemoryPath(unsigned entry) const;
    // That memory, among those that the module has open now; null when it is gone.
    std::shared_ptr<TmMemory> FindMemory(unsigned entry) const;

    // For the host's marks: the stretches of the text that no memory covers, and then the variable parts
    // within what is covered.
    std::vector<TmRange> GetMatchRanges(TmLanguage language) const;
    // For the grid, as the engine reports them: what the memory covers of the text; the variable and inserted
    // parts within that; the words of the query in query and source text.
    std::vector<TmRange> GetMatchedSpans(TmLanguage language) const;
    std::vector<TmRange> GetPartSpans(TmLanguage language) const;
    std::vector<TmKeywordRange> GetKeywordRanges() const;

private:
    mvtm::TMSearchHit& engineHit(std::u16string_view whatFailed = {}) const;
    const EngineObject<mvtm::TMSearchHit> hit;
    const TmSearchedPaths searched;
};

class TmResults : public ObservableCollection<std::shared_ptr<TmResult>>
{
public:
    TmResults(EngineObject<mvtm::TMSearchResults> results, std::vector<platform::Path> searched);

private:
    void Fill();
    std::shared_ptr<TmResult> MakeResult(int index) const;
    const EngineObject<mvtm::TMSearchResults> results;
    const TmSearchedPaths searched;
};

// The host's code for the way in which a result was found (bits of TmTranslationType), -1 for the others.
int ToHostTranType(const std::shared_ptr<TmResult>& result);

} // namespace mavo
