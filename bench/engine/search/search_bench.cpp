// Searches of a large memory. ENTRIES sets its size (100,000 by default). "scan" is the plain way to find
// similar sentences: every entry of a possible length is compared, on all processors.
#include "bench/engine/search/real_pairs.h"
#include "engine/search/similarity.h"
#include "engine/store/memory.h"
#include "engine/text/folding.h"
#include "engine/text/language.h"

#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <thread>

#include <unistd.h>

namespace {

using namespace mvtm;

// One memory file is filled with generated sentence pairs at the first use, together with a list
// of queries drawn from its entries. The benchmarks open that file and pass a search function to
// measure, which runs it for one query after another and takes the time of each. The scan reads
// all texts into main memory first and compares them there, as a yardstick for the indexed
// searches. Each benchmark asks for the queries or the path before its timed loop, so the building
// is not measured.
constexpr int threshold = 70, hitLimit = 100;

// The only instance is a static in a function, so it is built once, and its destructor removes the
// folder when the program ends.
class LargeMemory
{
public:
    static LargeMemory& instance()
    {
        static LargeMemory made;
        return made;
    }

    std::string path() const { return folder / "large.ty3"; }
    // Texts of entries, every second one slightly changed.
    const std::vector<std::u16string>& queries(int language)
    {
        return language == English ? english : japanese;
    }

private:
    LargeMemory()
    {
        std::filesystem::create_directory(folder);
        DataFile::create(path(), {UserMemory, {English, Japanese}});
        SharedMemory memory(path());
        bench::RealPairs pairs;
        const char* wanted = std::getenv("ENTRIES");
        const std::int64_t count = wanted ? std::atoll(wanted) : 100'000;
        // Entries are stored in groups of 10,000 to a change. The last group is cut off at
        // `count`.
        constexpr std::int64_t step = 10'000, queryCount = 300;
        memory.beginUpdate();
        for (std::int64_t done = 0; done < count; done += step)
            memory.change([&](DataFile::Change& change) {
                for (std::int64_t i = done; i < std::min(done + step, count); ++i) {
                    const EntryRecord entry = pairs.next();
                    change.store(entry);
                    // Spreads the queries over the whole memory: with 100,000 entries every 334th
                    // is taken, which gives 300. The 1 added keeps the divisor above zero when
                    // there are fewer than 300 entries.
                    if (i % (count / queryCount + 1) == 0) {
                        // Read before either list grows, so both languages of an entry are treated
                        // alike. The first query is an unchanged text, the second a changed one,
                        // and so on.
                        const bool isKnown = english.size() % 2 == 0;
                        for (const auto& [language, queries] :
                             {std::pair(English, &english), {Japanese, &japanese}})
                            queries->push_back(isKnown ? entry.find(language)->text
                                                       : pairs.changed(entry.find(language)->text));
                    }
                }
            });
        memory.endUpdate();
        const auto start = std::chrono::steady_clock::now();
        // Builds the indexes now, so that the searches measured later find them ready.
        memory.index.update(nullptr);
        std::cout << "indexes of " << memory.file.entryCount() << " entries made in "
                  << std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count()
                  << " s\n";
    }
    ~LargeMemory() { std::filesystem::remove_all(folder); }

    // The process number keeps runs at the same time apart.
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("search-bench-" + std::to_string(getpid()));
    std::vector<std::u16string> english, japanese;
};

// Runs `search` for one query after the other, and reports the middle and the slow end of their times.
template <typename Search> void measure(benchmark::State& state, int language, Search search)
{
    const std::vector<std::u16string>& queries = LargeMemory::instance().queries(language);
    std::vector<double> times;
    std::size_t next = 0, hits = 0;
    for (auto run : state) {
        const auto start = std::chrono::steady_clock::now();
        // Begins again at the first query when the list is used up.
        hits += search(queries[next++ % queries.size()]);
        times.push_back(
            std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
    }
    std::ranges::sort(times);
    // Needs at least one time, which the fixed iteration counts ensure. Of 300 sorted times these
    // are numbers 150 and 285, counted from 0, and of 50 they are 25 and 47.
    state.counters["median_ms"] = times[times.size() / 2];
    state.counters["95%_ms"] = times[times.size() * 95 / 100];
    state.counters["hits"] = static_cast<double>(hits) / static_cast<double>(times.size());
}

int countHits(std::vector<MemoryIndex*> memories, int language, std::u16string_view query,
              std::uint32_t method)
{
    const Ref results(search({std::move(memories), language, language == English ? Japanese : English, query,
                              method, IgnoreCase, threshold, hitLimit}));
    return results->GetCount();
}

void searchMemory(benchmark::State& state, int language, std::uint32_t method)
{
    SharedMemory memory(LargeMemory::instance().path());
    // Brings the index up to date before measuring, so that only the search itself is timed.
    memory.index.update(nullptr);
    measure(state, language, [&](const std::u16string& text) {
        const std::size_t middle = text.size() / 2;
        // A keyword search gets four characters from the middle of the text: from one of 40
        // characters, those at 20 to 23.
        return countHits({&memory.index}, language, method == Keyword ? text.substr(middle, 4) : text,
                         method);
    });
}

void searchThreeMemories(benchmark::State& state)
{
    const std::string path = LargeMemory::instance().path();
    // The same file opened three times, which multiplies the work without needing other data.
    SharedMemory first(path), second(path), third(path);
    measure(state, English, [&](const std::u16string& text) {
        return countHits({&first.index, &second.index, &third.index}, English, text, Fuzzy);
    });
}

// From a closed memory to the first answer.
void openAndSearch(benchmark::State& state, std::uint32_t method)
{
    measure(state, Japanese, [&](const std::u16string& text) {
        // Opened inside the measured function and closed when it returns, so both count in the
        // time.
        SharedMemory memory(LargeMemory::instance().path());
        return countHits({&memory.index}, Japanese, text, method);
    });
}

void scanAll(benchmark::State& state, int language)
{
    const LanguageInfo& info = GetLanguageInfo(language);
    SharedMemory memory(LargeMemory::instance().path());
    std::vector<std::u16string> normals;
    // Reads the texts in groups of up to 10,000, each beginning after the last id of the one
    // before, until a group comes back empty.
    for (std::int64_t last = 0;;) {
        const std::vector<StoredText> texts = memory.file.texts(language, last, 10'000);
        if (texts.empty())
            break;
        // The normal forms are made once in advance, so that the timed part holds little more than
        // the comparisons.
        for (const StoredText& text : texts)
            normals.push_back(normalForm(text.text, language == English));
        last = texts.back().id;
    }
    // The library may report 0 when it does not know the number of processors.
    const std::size_t threadCount = std::max(1u, std::thread::hardware_concurrency());
    measure(state, language, [&](const std::u16string& text) {
        const Similarity similarity(text, info, IgnoreCase);
        // Texts outside these lengths cannot reach the threshold, so a look at the size saves the
        // comparison.
        const std::size_t shortest = similarity.shortestFor(threshold),
                          longest = similarity.longestFor(threshold);
        std::atomic<int> hits = 0;
        std::vector<std::jthread> threads;
        for (std::size_t thread = 0; thread < threadCount; ++thread)
            threads.emplace_back([&, thread] {
                // Each thread takes every n-th text: of 8 threads, number 2 takes 2, 10, 18 and so
                // on. No text is compared twice, and `hits` is the only thing they write in
                // common.
                for (std::size_t i = thread; i < normals.size(); i += threadCount)
                    if (normals[i].size() >= shortest && normals[i].size() <= longest)
                        hits += similarity.compare(PackedText(normals[i]), threshold) >= threshold;
            });
        // Destroying a jthread waits for its end. Without this `hits` would be read too early.
        threads.clear();
        return hits.load();
    });
}

void add(const char* name, void (*run)(benchmark::State&), int queries)
{
    // The number of queries is fixed, so the library does not choose one itself. Real time is used
    // because a search may spread its work over several threads.
    benchmark::RegisterBenchmark(name, run)
        ->Iterations(queries)
        ->Unit(benchmark::kMillisecond)
        ->UseRealTime();
}

} // namespace

int main(int argc, char** argv)
{
    benchmark::Initialize(&argc, argv);
    // Lambdas without captures turn into the plain function pointer that add expects, so their
    // arguments are written inside them.
    add(
        "open and exact", [](auto& state) { openAndSearch(state, Exact); }, 50);
    add(
        "open and similar, Japanese", [](auto& state) { openAndSearch(state, Fuzzy); }, 50);
    add(
        "exact", [](auto& state) { searchMemory(state, English, Exact); }, 300);
    add(
        "similar, Japanese", [](auto& state) { searchMemory(state, Japanese, Fuzzy); }, 300);
    add(
        "similar, English", [](auto& state) { searchMemory(state, English, Fuzzy); }, 300);
    add("similar, English, three memories", searchThreeMemories, 300);
    add(
        "scan, Japanese", [](auto& state) { scanAll(state, Japanese); }, 50);
    add(
        "scan, English", [](auto& state) { scanAll(state, English); }, 50);
    add(
        "keyword, Japanese", [](auto& state) { searchMemory(state, Japanese, Keyword); }, 100);
    add(
        "keyword, English", [](auto& state) { searchMemory(state, English, Keyword); }, 100);
    // The methods are single bits, so one search can ask for several of them at once.
    add(
        "all sentence methods, English",
        [](auto& state) {
            searchMemory(state, English,
                         Exact | Pattern | AutoPattern | PartialExact | PartialPattern | Fuzzy);
        },
        300);
    benchmark::RunSpecifiedBenchmarks();
}
