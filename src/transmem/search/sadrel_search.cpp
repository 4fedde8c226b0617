// The engine model's search over several memories.
#include "transmem/models/callback_listener.h"
#include "transmem/models/error_texts.h"
#include "transmem/models/sadrel.h"
#include "transmem/search/searcher.h"

#include <algorithm>

namespace mavo {

namespace {

// Searches several memories with one engine call and tries again when a memory was closed in the
// meantime. Sadrel::Search makes a fresh Attempt for each try, which opens the memories, searches
// them and keeps the outcome of each. Memories that fail are reported beside the results of the
// others, while a failure of the call itself is thrown. Failures must be collected before the
// results are taken, because taking them moves the paths away.
constexpr std::u16string_view SearchFails = u"翻訳メモリからの検索に失敗しました。";

// One attempt, with the memories as they are open now.
class Attempt
{
public:
    void open(Sadrel& engine, const std::vector<platform::Path>& paths)
    {
        // Paths and memories grow together, and just for memories that opened, so one index fits
        // both lists and the engine's failure codes.
        for (const platform::Path& path : paths)
            if (auto memory = engine.OpenMemoryForSearch(path, &unreadable)) {
                opened.push_back(path);
                memories.push_back(std::move(memory));
            }
    }

    void search(mvtm::TMMemoryEngine& engine, const TmSearchTerms& terms, TmCallbackListener* listener)
    {
        // The code stays Ok and the results null, so takeResults returns null here instead of
        // throwing.
        if (memories.empty())
            return;
        // The engine gets plain pointers, while the memories member goes on owning the objects.
        std::vector<mvtm::TMMemory*> searched;
        for (const auto& memory : memories)
            searched.push_back(memory.get());
        mvtm::TMSearchResults* found = nullptr;
        code = engine.Search(&found, searched.data(), static_cast<int>(searched.size()),
                             TmLanguageUtil::ToPrimaryLanguageId(terms.SourceLanguage),
                             TmLanguageUtil::ToPrimaryLanguageId(terms.TargetLanguage), terms.Query.c_str(),
                             ToEngineSearchMethods(terms.SearchTypes),
                             ToEngineSearchOptions(terms.SearchOptions), static_cast<int>(terms.Rate),
                             terms.Items, listener);
        results = AdoptEngineObject(found);
    }

    // Somebody has closed one of the memories meanwhile, for instance to register an entry.
    bool hasLostMemory() const
    {
        for (std::size_t i = 0; i < memories.size(); ++i)
            if (failureOf(i) == mvtm::NotUsable)
                return true;
        return false;
    }

    // The memories that could not be read, each with the reason.
    std::vector<Exception> failures() const
    {
        std::vector<Exception> all = unreadable;
        // Without results there are no separate codes to report. The code of the call is thrown by
        // takeResults, so it is not repeated here for each memory.
        for (std::size_t i = 0; results && i < memories.size(); ++i)
            if (const int failure = failureOf(i); failure != mvtm::Ok)
                all.emplace_back(
                    AppendSadrelErrorTextAndPath(std::u16string(SearchFails), failure, opened[i]));
        return all;
    }

    // Null when there was nothing to search.
    std::shared_ptr<TmResults> takeResults()
    {
        if (code != mvtm::Ok)
            throw Exception(AppendSadrelErrorText(std::u16string(SearchFails), code));
        // The moved paths leave this attempt without the names that failures() needs.
        return results ? std::make_shared<TmResults>(results, std::move(opened)) : nullptr;
    }

private:
    int failureOf(std::size_t memory) const
    {
        // When the call gave no results, its code stands for every memory, so a NotUsable from the
        // call itself also leads to another attempt.
        return results ? results->GetFailure(static_cast<int>(memory)) : code;
    }

    std::vector<platform::Path> opened;
    std::vector<EngineObject<mvtm::TMMemory>> memories; // of these paths
    std::vector<Exception> unreadable;
    EngineObject<mvtm::TMSearchResults> results;
    int code = mvtm::Ok;
};

} // namespace

std::shared_ptr<TmResults> Sadrel::Search(const std::vector<platform::Path>& paths,
                                          const TmSearchTerms& terms,
                                          const std::shared_ptr<TmCallbackListener>& listener,
                                          std::vector<Exception>* failures)
{
    constexpr int mostAttempts = 5;
    const EngineObject<mvtm::TMMemoryEngine> searching = GetEngine();
    // Null is returned without a search or a failure if any of these is empty.
    if (paths.empty() || terms.Query.empty() || terms.SearchTypes.empty() || terms.SearchOptions.empty())
        return nullptr;
    Attempt attempt;
    // The first attempt is unconditional. If memories are lost in attempts 1 and 2 but not in 3,
    // the loop ends after 3; after the fifth it ends regardless, and what is still lost is
    // reported as a failure.
    for (int number = 1; number == 1 || (attempt.hasLostMemory() && number <= mostAttempts); ++number) {
        // Starting afresh releases the memories of the last attempt and drops its open errors,
        // which would otherwise be reported twice.
        attempt = {};
        attempt.open(*this, paths);
        attempt.search(*searching, terms, listener.get());
    }
    // Copied before takeResults, which may throw, so the caller learns of unreadable memories even
    // then.
    if (failures)
        std::ranges::copy(attempt.failures(), std::back_inserter(*failures));
    return attempt.takeResults();
}

EngineObject<mvtm::TMMemory> Sadrel::OpenMemoryForSearch(const platform::Path& path,
                                                         std::vector<Exception>* failures) noexcept
{
    try {
        // An empty path gives null without a failure. A memory that cannot be opened also gives
        // null, so the search carries on with the others.
        return path.empty() ? nullptr : OpenMemory(path);
    } catch (const Exception& failure) {
        if (failures)
            failures->push_back(failure);
    } catch (...) { // of a handler of the open error
    }
    return nullptr;
}

} // namespace mavo
