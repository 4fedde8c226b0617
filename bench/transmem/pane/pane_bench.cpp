// A similar sentence in the pane, from the key to the filled grid, beside the search alone; and how long the
// window stands still for it. ENTRIES sets the size of the memory (1,000,000 by default).
#include "bench/engine/search/real_pairs.h"
#include "transmem/application/trans_mem_app.h"
#include "transmem/models/memory_commands.h"
#include "transmem/models/tm_entry.h"
#include "transmem/models/tm_setting.h"
#include "transmem/pane/tm_frame.h"

#include <QApplication>
#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>

#include <unistd.h>

namespace {

using Clock = std::chrono::steady_clock;

// Milliseconds with their fraction, so that short turns do not round to 0.
double since(Clock::time_point start)
{
    return std::chrono::duration<double, std::milli>(Clock::now() - start).count();
}

// Sentences in CP932, filled by importPairs and shared by the three benchmarks. They choose by
// remainder, so there has to be at least one.
std::vector<std::string> queries;

// Into the memory of a new user.
void importPairs(const platform::Path& folder)
{
    using namespace mavo;
    // The names and folders have to stand before the settings are loaded, and the memories are
    // loaded from those settings.
    TmSetting::GetInstance().SetNames(u"Bench", u"Pane", u"x", folder, folder);
    CTransMemApp::GetInstance().LoadSettings();
    LoadSadrelCommand().Execute();
    LoadTmMemoriesCommand(std::make_shared<TmMemorySettings>()).Execute();

    const char* wanted = std::getenv("ENTRIES");
    const int count = wanted ? std::atoi(wanted) : 1'000'000;
    bench::RealPairs pairs;
    std::ofstream stream(folder / "pairs.tsv", std::ios::binary);
    for (int i = 0; i < count; ++i) {
        const mvtm::EntryRecord entry = pairs.next();
        std::string line;
        for (const int language : {mvtm::English, mvtm::Japanese}) {
            std::u16string text = entry.find(language)->text;
            // A tab or a line end within a text would break the line into wrong columns or
            // records, and a quotation mark could be taken for the start of a quoted field. All of
            // them become blanks.
            std::ranges::replace_if(
                text, [](char16_t c) { return c < u' ' || c == u'"'; }, u' ');
            line += platform::toUtf8(text) + (language == mvtm::English ? "\t" : "\r\n");
            // Picks up to 100 queries spread evenly over the file. For 1,000,000 entries the step
            // is 10,001, which gives exactly 100; adding 1 keeps the step from being 0 for fewer
            // than 100 entries. The texts are changed a little, so that the search has to find
            // similar sentences and not just equal ones.
            if (i % (count / 100 + 1) == 0 && language == mvtm::English)
                queries.push_back(platform::toCp932(pairs.changed(text)).text);
        }
        stream << line;
    }
    // Writes out what is still buffered; the import reads the file by its path.
    stream.close();
    std::int64_t imported = 0, skipped = 0;
    App::GetInstance().GetEntryTmMemory()->Import(folder / "pairs.tsv", TmImportFileFormat::Tsv,
                                                  TmCharacterSet::Utf8, {}, CreateTmEntry(), imported,
                                                  skipped, nullptr);
}

// Takes a copy of the times because it sorts them. Of 200 values, the median is the one at index
// 100 and the 95% value the one at index 190. At least one time is needed.
void report(benchmark::State& state, std::vector<double> times, const std::string& name)
{
    std::ranges::sort(times);
    state.counters[name + "_median_ms"] = times[times.size() / 2];
    state.counters[name + "_95%_ms"] = times[times.size() * 95 / 100];
}

void searchAlone(benchmark::State& state)
{
    std::vector<double> times;
    for (auto run : state) {
        const auto start = Clock::now();
        // The number of times taken so far serves as the counter of the rounds, so the queries
        // come in the same order in each benchmark and the results can be compared.
        PaneSearch search(
            {.query = queries[times.size() % queries.size()], .language = mavo::TmLanguage::English});
        search.Run();
        times.push_back(since(start));
    }
    report(state, times, "search");
}

void searchInPane(benchmark::State& state)
{
    QWidget host;
    host.resize(900, 400);
    host.show();
    CTMFrame pane(&host, nullptr);
    pane.SetTranKind(0);
    pane.ResizeWindow(0, 0, 900, 400);
    pane.show();
    std::vector<double> times, stands;
    for (auto run : state) {
        // Done before the clock starts: handing over the sentence is not part of the search.
        pane.SetSentencePair(queries[times.size() % queries.size()], "", true);
        const auto start = Clock::now();
        pane.SearchInBackground(PaneSearchKind::Similar);
        // The call that starts the search also holds up the window, so its time is the first
        // candidate for the longest standstill.
        double longest = since(start);
        // Plays the part of the event loop until the pane has finished. Each turn is timed by
        // itself, since a key pressed during a turn has to wait for its end. Yielding gives the
        // search in the background room to run.
        while (pane.IsBusy()) {
            const auto turn = Clock::now();
            QCoreApplication::processEvents();
            longest = std::max(longest, since(turn));
            std::this_thread::yield();
        }
        times.push_back(since(start));
        stands.push_back(longest);
    }
    report(state, times, "search");
    report(state, stands, "window_stands");
}

// What a translation run asks: the window stands still for each of them.
void searchForRun(benchmark::State& state)
{
    QWidget host;
    CTMFrame pane(&host, nullptr);
    pane.SetTranKind(0);
    std::vector<double> times;
    for (auto run : state) {
        const auto start = Clock::now();
        // The call returns only with its answer, so here its whole time is a standstill of the
        // window. The argument of the benchmark is the set of translation types as bits.
        benchmark::DoNotOptimize(
            pane.HostSearch(nullptr, queries[times.size() % queries.size()], int(state.range(0))));
        times.push_back(since(start));
    }
    report(state, times, "window_stands");
}

} // namespace

int main(int argc, char** argv)
{
    benchmark::Initialize(&argc, argv);
    // The 0 leaves a value from outside in place, so the benchmark can also be run on a real
    // display. It has to be set before the QApplication is made.
    setenv("QT_QPA_PLATFORM", "offscreen", 0);
    const platform::Path folder =
        std::filesystem::temp_directory_path() / ("pane-bench-" + std::to_string(getpid()));
    std::filesystem::create_directory(folder);
    // Set before importPairs loads the settings, which then come from the new folder.
    setenv("EDITOR_SETTINGS_DIR", (folder / "settings").c_str(), 1);
    QApplication application(argc, argv);
    importPairs(folder);
    benchmark::RegisterBenchmark("search alone", searchAlone)->Iterations(200)->Unit(benchmark::kMillisecond);
    benchmark::RegisterBenchmark("in the pane", searchInPane)->Iterations(200)->Unit(benchmark::kMillisecond);
    // Each set contains the one before it, so the step from one result to the next shows what the
    // added types cost.
    constexpr int exact = TmTranslationType::Exact,
                  patterns = exact | TmTranslationType::Pattern | TmTranslationType::AutoPattern,
                  partial = patterns | TmTranslationType::PartialExact | TmTranslationType::PartialPattern,
                  everything = partial | TmTranslationType::Similar;
    for (const int types : {exact, patterns, partial, everything})
        benchmark::RegisterBenchmark("for a run", searchForRun)
            ->ArgName("types")
            ->Arg(types)
            ->Iterations(200)
            ->Unit(benchmark::kMillisecond);
    benchmark::RunSpecifiedBenchmarks();
    std::filesystem::remove_all(folder);
}
