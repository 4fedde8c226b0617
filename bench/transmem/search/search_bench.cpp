// The module's searches of three memories, each beside the same search by the bare engine, with all its hits
// fetched. ENTRIES sets the size of each memory (300,000 by default).
#include "bench/engine/search/real_pairs.h"
#include "common/tm_module.h"
#include "transmem/models/sadrel.h"
#include "transmem/models/tm_entry.h"
#include "transmem/search/searcher.h"

#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>

#include <unistd.h>

namespace {

using namespace mavo;

// Creates and fills the memories when first asked for, and keeps the texts that serve as queries.
// Both sides of the comparison get their memories from here, so they search the same files.
class ThreeMemories
{
public:
    static ThreeMemories& instance()
    {
        static ThreeMemories made;
        return made;
    }
    std::shared_ptr<TmMemories> memories = std::make_shared<TmMemories>();
    // Texts of entries, every second one slightly changed.
    std::vector<std::u16string> english, japanese;

private:
    ThreeMemories()
    {
        // The engine has to be found before importPairs creates the first memory with it.
        Sadrel::GetInstance().SetLibraryPath(TmModule::GetEngineFile());
        std::filesystem::create_directory(folder);
        // One source for all three memories: the second goes on where the first stopped, instead
        // of repeating its pairs.
        bench::RealPairs pairs;
        const char* wanted = std::getenv("ENTRIES");
        const int count = wanted ? std::atoi(wanted) : 300'000;
        for (const char* name : {"a", "b", "c"}) {
            const platform::Path text = folder / (std::string(name) + ".tsv");
            writePairs(text, pairs, count);
            importPairs(text, folder / (std::string(name) + ".ty3"));
        }
    }
    ~ThreeMemories()
    {
        // Members would otherwise live until after this body, and the memories would still be held
        // while their files are deleted.
        memories.reset();
        std::filesystem::remove_all(folder);
    }

    void writePairs(const platform::Path& file, bench::RealPairs& pairs, int count)
    {
        constexpr int queriesOfMemory = 100;
        std::ofstream stream(file, std::ios::binary);
        for (int i = 0; i < count; ++i) {
            const mvtm::EntryRecord entry = pairs.next();
            const std::u16string source = oneLine(entry.find(mvtm::English)->text),
                                 target = oneLine(entry.find(mvtm::Japanese)->text);
            stream << platform::toUtf8(source) << '\t' << platform::toUtf8(target) << "\r\n";
            // Spreads the queries over the file. With 300,000 entries the step is 3,001, which
            // gives 100 from each memory and 300 in all, so a benchmark of 300 iterations asks
            // each once. Adding 1 avoids a step of 0 for small memories.
            if (i % (count / queriesOfMemory + 1) != 0)
                continue;
            // Decided once, before either list grows, so both texts of a pair are kept as they are
            // or both changed. The first query is a known text, the second a changed one, and so
            // on.
            const bool isKnown = english.size() % 2 == 0;
            english.push_back(isKnown ? source : pairs.changed(source));
            japanese.push_back(isKnown ? target : pairs.changed(target));
        }
    }
    // Line ends and tabs would break the columns of the file, and a quotation mark might open a
    // quoted field, so they become blanks.
    static std::u16string oneLine(std::u16string text)
    {
        std::ranges::replace_if(
            text, [](char16_t c) { return c < u' ' || c == u'"'; }, u' ');
        return text;
    }

    void importPairs(const platform::Path& file, const platform::Path& memory)
    {
        Sadrel::GetInstance().CreateMemory(memory, TmMemoryPermission::User, GetDefaultTmLanguages(), u"",
                                           u"");
        memories->Add(std::make_shared<TmMemory>(memory));
        std::int64_t imported = 0, skipped = 0;
        const auto start = std::chrono::steady_clock::now();
        // The memory just added is the last in the list.
        memories->At(memories->Count() - 1)
            ->Import(file, TmImportFileFormat::Tsv, TmCharacterSet::Utf8, {}, CreateTmEntry(), imported,
                     skipped, nullptr);
        const double seconds =
            std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
        std::cout << imported << " entries imported, " << static_cast<int>(imported / seconds)
                  << " a second\n";
    }

    const platform::Path folder =
        std::filesystem::temp_directory_path() / ("transmem-bench-" + std::to_string(getpid()));
};

std::size_t searchByModule(const TmSearchTerms& terms)
{
    // Kept between the calls, so that making a searcher is not part of each measured search.
    static TmSearcher searcher;
    const auto param = std::make_shared<TmSearchParam>();
    // Copies only the terms, which are the base part of the parameters; the rest keeps its initial
    // values.
    static_cast<TmSearchTerms&>(*param) = terms;
    param->Memories = ThreeMemories::instance().memories;
    return searcher.Search(param)->Count();
}

std::size_t searchByEngine(const TmSearchTerms& terms)
{
    // Engine and memories are fetched in the first call only. That falls into the time of one
    // search, which the median hardly notices.
    static const auto engine = Sadrel::GetInstance().GetEngine();
    static const std::vector<mvtm::TMMemory*> memories = [] {
        std::vector<mvtm::TMMemory*> all;
        for (const platform::Path& path : ThreeMemories::instance().memories->GetFilePaths())
            all.push_back(Sadrel::GetInstance().OpenMemory(path).get());
        return all;
    }();
    mvtm::TMSearchResults* results = nullptr;
    engine->Search(&results, memories.data(), static_cast<int>(memories.size()),
                   TmLanguageUtil::ToPrimaryLanguageId(terms.SourceLanguage),
                   TmLanguageUtil::ToPrimaryLanguageId(terms.TargetLanguage), terms.Query.c_str(),
                   ToEngineSearchMethods(terms.SearchTypes), ToEngineSearchOptions(terms.SearchOptions),
                   static_cast<int>(terms.Rate), terms.Items, nullptr);
    // Each hit is fetched although nobody reads it, as a caller that shows the results would have
    // to do so too.
    const int count = results->GetCount();
    for (int i = 0; i < count; ++i)
        results->GetHit(i);
    // The results belong to the caller and are given back here, which is why their number was read
    // before.
    results->Release();
    return static_cast<std::size_t>(count);
}

// Runs one kind of search with the side given as a function, so both sides share the choice of
// queries and the way of timing. The terms are a copy, because the query changes in each round.
// They need at least one search type, since the first is looked at.
void measure(benchmark::State& state, TmSearchTerms terms, std::size_t (*search)(const TmSearchTerms&))
{
    const bool isEnglish = terms.SourceLanguage == TmLanguage::English;
    // The first benchmark that runs builds the memories here, ahead of its loop and so outside the
    // times.
    const ThreeMemories& texts = ThreeMemories::instance();
    const std::vector<std::u16string>& queries = isEnglish ? texts.english : texts.japanese;
    terms.TargetLanguage = isEnglish ? TmLanguage::Japanese : TmLanguage::English;
    terms.SearchOptions = {TmSearchOption::IgnoreCase, TmSearchOption::PaneSearch};
    std::vector<double> times;
    std::size_t hits = 0;
    for (auto run : state) {
        terms.Query = queries[times.size() % queries.size()];
        // A whole sentence is no keyword, so four characters from its middle are used: of 20
        // characters, those at 10 to 13. A short text gives fewer, as 5 characters leave the three
        // from index 2. The start never lies behind the end, so substr does not throw.
        if (terms.SearchTypes.front() == TmSearchType::Keyword)
            terms.Query = terms.Query.substr(terms.Query.size() / 2, 4);
        // The clock starts only now, so that cutting and copying the query do not count.
        const auto start = std::chrono::steady_clock::now();
        hits += search(terms);
        times.push_back(
            std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
    }
    // With 300 times, the median is at index 150 and the 95% value at index 285.
    std::ranges::sort(times);
    state.counters["median_ms"] = times[times.size() / 2];
    state.counters["95%_ms"] = times[times.size() * 95 / 100];
    // The average for each search. Both sides show it, so a difference in speed can be judged
    // together with a difference in what was found.
    state.counters["hits"] = static_cast<double>(hits) / static_cast<double>(times.size());
}

// Registers a search twice, as in "exact, engine" and "exact, module", so that the two results
// stand one below the other. The benchmarks run long after this function has returned, so the
// lambda holds copies of the terms and of the function.
void add(const std::string& name, const std::vector<TmSearchType>& types, TmLanguage source)
{
    const TmSearchTerms terms{.SourceLanguage = source, .SearchTypes = types};
    const std::pair<const char*, std::size_t (*)(const TmSearchTerms&)> sides[] = {
        {", engine", searchByEngine}, {", module", searchByModule}};
    for (const auto& [side, search] : sides)
        benchmark::RegisterBenchmark((name + side).c_str(),
                                     [terms, search = search](auto& state) { measure(state, terms, search); })
            ->Iterations(300)
            ->Unit(benchmark::kMillisecond)
            ->UseRealTime();
}

} // namespace

int main(int argc, char** argv)
{
    benchmark::Initialize(&argc, argv);
    // The combined types that the benchmarks named after the pane search for in one call.
    const std::vector<TmSearchType> sentences = {TmSearchType::Exact,          TmSearchType::Pattern,
                                                 TmSearchType::AutoPattern,    TmSearchType::PartialExact,
                                                 TmSearchType::PartialPattern, TmSearchType::Fuzzy};
    add("exact", {TmSearchType::Exact}, TmLanguage::English);
    add("similar, Japanese", {TmSearchType::Fuzzy}, TmLanguage::Japanese);
    add("similar, English", {TmSearchType::Fuzzy}, TmLanguage::English);
    add("keyword, Japanese", {TmSearchType::Keyword}, TmLanguage::Japanese);
    add("as the pane searches, Japanese", sentences, TmLanguage::Japanese);
    add("as the pane searches, English", sentences, TmLanguage::English);
    benchmark::RunSpecifiedBenchmarks();
}
