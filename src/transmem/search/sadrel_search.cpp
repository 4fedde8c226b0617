// The engine model's search over several memories.
#include "transmem/models/callback_listener.h"
#include "transmem/models/error_texts.h"
#include "transmem/models/sadrel.h"
#include "transmem/search/searcher.h"

namespace mavo {

namespace {

constexpr std::u16string_view SearchFailed = u"翻訳メモリからの検索に失敗しました。";

struct SearchedMemories
{
    std::vector<platform::Path> paths;
    std::vector<EngineObject<mvtm::TMMemory>> memories;

    void add(const platform::Path& path, EngineObject<mvtm::TMMemory> memory)
    {
        paths.push_back(path);
        memories.push_back(std::move(memory));
    }
};

// The search of one engine for some terms, over any of the memories.
class EngineSearch
{
public:
    EngineSearch(mvtm::TMMemoryEngine& engine, const TmSearchTerms& terms, TmCallbackListener* listener)
        : engine(engine), terms(terms), listener(listener)
    {}

    int run(const std::vector<EngineObject<mvtm::TMMemory>>& searched)
    {
        std::vector<mvtm::TMMemory*> memories;
        for (const auto& memory : searched)
            memories.push_back(memory.get());
        mvtm::TMSearchResults* found = nullptr;
        const int code = engine.Search(&found, memories.data(), static_cast<int>(memories.size()),
                                       TmLanguageUtil::ToPrimaryLanguageId(terms.SourceLanguage),
                                       TmLanguageUtil::ToPrimaryLanguageId(terms.TargetLanguage),
                                       terms.Query.c_str(), ToEngineSearchMethods(terms.SearchTypes),
                                       ToEngineSearchOptions(terms.SearchOptions),
                                       static_cast<int>(terms.Rate), terms.Items, listener);
        results = AdoptEngineObject(found);
        return code;
    }

    EngineObject<mvtm::TMSearchResults> results;

private:
    mvtm::TMMemoryEngine& engine;
    const TmSearchTerms& terms;
    TmCallbackListener* const listener;
};

bool isFaultOfMemory(int code)
{
    return code != mvtm::Ok && code != mvtm::Aborted && code != mvtm::BadArgument &&
           code != mvtm::OutOfMemory;
}

// The engine fails as a whole when one memory cannot be read, and does not say which. So each is tried alone.
SearchedMemories readableMemories(EngineSearch& search, const SearchedMemories& all,
                                  std::vector<Exception>* failures)
{
    SearchedMemories readable;
    for (std::size_t i = 0; i < all.memories.size(); ++i) {
        const int code = search.run({all.memories[i]});
        if (!isFaultOfMemory(code))
            readable.add(all.paths[i], all.memories[i]);
        else if (failures)
            failures->emplace_back(
                AppendSadrelErrorTextAndPath(std::u16string(SearchFailed), code, all.paths[i]));
    }
    return readable;
}

} // namespace

std::shared_ptr<TmResults> Sadrel::Search(const std::vector<platform::Path>& paths,
                                          const TmSearchTerms& terms,
                                          const std::shared_ptr<TmCallbackListener>& listener,
                                          std::vector<Exception>* failures)
{
    const EngineObject<mvtm::TMMemoryEngine> searching = GetEngine();
    if (terms.Query.empty() || terms.SearchTypes.empty() || terms.SearchOptions.empty())
        return nullptr;
    SearchedMemories searched;
    for (const platform::Path& path : paths) {
        if (auto memory = OpenMemoryForSearch(path, failures))
            searched.add(path, std::move(memory));
    }
    if (searched.memories.empty())
        return nullptr;

    EngineSearch search(*searching, terms, listener.get());
    int code = search.run(searched.memories);
    if (isFaultOfMemory(code)) {
        SearchedMemories readable = readableMemories(search, searched, failures);
        if (!readable.memories.empty()) {
            searched = std::move(readable);
            code = search.run(searched.memories);
        }
    }
    if (code != mvtm::Ok)
        throw Exception(AppendSadrelErrorText(std::u16string(SearchFailed), code));
    return std::make_shared<TmResults>(search.results, std::move(searched.paths));
}

EngineObject<mvtm::TMMemory> Sadrel::OpenMemoryForSearch(const platform::Path& path,
                                                         std::vector<Exception>* failures) noexcept
{
    try {
        return path.empty() ? nullptr : OpenMemory(path);
    } catch (const Exception& failure) {
        if (failures)
            failures->push_back(failure);
    } catch (...) { // of a handler of the open error
    }
    return nullptr;
}

} // namespace mavo
