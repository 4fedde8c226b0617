// Whole memories in and out. ENTRIES sets their size (100,000 by default).
#include "engine/exchange/entry_writer.h"
#include "engine/exchange/transfer.h"
#include "engine/store/memory.h"
#include "tests/engine/sample_pairs.h"

#include <benchmark/benchmark.h>

#include <cstdlib>
#include <filesystem>

#include <unistd.h>

namespace {

using namespace mvtm;

// The variable is read anew on each call, and a text that does not begin with a number counts as
// 0.
std::int64_t entryCount()
{
    const char* wanted = std::getenv("ENTRIES");
    return wanted ? std::atoll(wanted) : 100000;
}

// The files of this benchmark, gone when it ends.
struct Folder
{
    // The process number in the name keeps two runs at the same time apart.
    std::filesystem::path path =
        std::filesystem::temp_directory_path() / ("bench-" + std::to_string(getpid()));
    Folder() { std::filesystem::create_directory(path); }
    ~Folder() { std::filesystem::remove_all(path); }
    std::string file(const char* name) const { return path / name; }
};

// Made at the first call and removed when the process exits, so the benchmarks share one folder
// and can reuse each other's exchange files.
const Folder& folder()
{
    static const Folder made;
    return made;
}

std::unique_ptr<SharedMemory> emptyMemory(const char* name)
{
    const std::string path = folder().file(name);
    // A file of this name may be left from the last iteration or the last run of the benchmark. It
    // goes first, so that each memory starts with no entries.
    std::filesystem::remove(path);
    DataFile::create(path, {UserMemory, {English, Japanese}});
    return std::make_unique<SharedMemory>(path);
}

const std::string& exchangeFile(int format)
{
    static const std::string tmx = folder().file("pairs.tmx"), csv = folder().file("pairs.csv");
    const std::string& path = format == FormatCsv ? csv : tmx;
    // Each format is written once, by the first benchmark that asks for it. Callers ask before
    // their timed loop, so the writing is in no result.
    if (!std::filesystem::exists(path)) {
        const auto writer = openEntryWriter({path, format, "", {English, Japanese}, {}});
        for (std::int64_t i = 0; i < entryCount(); ++i)
            writer->write(sample::pair(static_cast<std::uint64_t>(i)));
        writer->finish();
    }
    return path;
}

// Until the memory can be searched.
void importFile(benchmark::State& state)
{
    const std::string& path = exchangeFile(static_cast<int>(state.range(0)));
    for (auto run : state) {
        state.PauseTiming();
        const auto memory = emptyMemory("import.ty3");
        // The clock runs from here to the end of the body, so letting go of the memory is timed
        // along with the import.
        state.ResumeTiming();
        memory->beginUpdate();
        importEntries(*memory, {path, FormatAuto, "", nullptr, {}});
        memory->endUpdate();
    }
    // Iterations times entries makes the reported rate one of entries a second, not of whole
    // files.
    state.SetItemsProcessed(static_cast<std::int64_t>(state.iterations()) * entryCount());
}

void exportFile(benchmark::State& state)
{
    const auto memory = emptyMemory("export.ty3");
    memory->beginUpdate();
    importEntries(*memory, {exchangeFile(FormatTmx), FormatAuto, "", nullptr, {}});
    memory->endUpdate();
    for (auto run : state)
        exportEntries(*memory, {folder().file("out.tmx"), FormatAuto, "", nullptr});
    state.SetItemsProcessed(static_cast<std::int64_t>(state.iterations()) * entryCount());
}

void registerEntry(benchmark::State& state)
{
    const auto memory = emptyMemory("register.ty3");
    // Counts on through the iterations, so each one stores another pair. It starts at 0 again
    // together with a new memory.
    std::uint64_t number = 0;
    for (auto run : state) {
        // One update for each entry, so the cost of beginning and ending it is part of the result.
        memory->beginUpdate();
        memory->change([&](DataFile::Change& change) { change.store(sample::pair(number++)); });
        memory->endUpdate();
    }
}

BENCHMARK(importFile)->Arg(FormatTmx)->Arg(FormatCsv)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(exportFile)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(registerEntry)->Unit(benchmark::kMicrosecond)->UseRealTime();

} // namespace

BENCHMARK_MAIN();
