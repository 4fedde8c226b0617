/*
 * Times one read and one write of an integer in a settings store that already holds 2,000 values.
 * Both benchmarks get the store from the same function, which points the settings at a temporary
 * folder before it asks for the instance.
 */
#include "platform/files/path.h"
#include "platform/settings/settings_store.h"

#include <benchmark/benchmark.h>

#include <cstdlib>

using namespace platform;

namespace {

// A store of the size that a user has after a while.
SettingsStore& filledStore()
{
    static const TemporaryFolder folder;
    setenv("EDITOR_SETTINGS_DIR", folder.path().c_str(), 1);
    SettingsStore& store = SettingsStore::instance();
    // Twenty values to a group make 100 groups. Value1010 lands in GROUP50, as 1010 / 20 is 50,
    // and that is the pair both benchmarks use.
    for (int i = 0; i < 2000; ++i)
        benchmark::DoNotOptimize(store.setInteger(SettingsTree::CurrentUser,
                                                  "Software\\Maker\\Product\\GROUP" + std::to_string(i / 20),
                                                  "Value" + std::to_string(i), 1));
    return store;
}

void readSetting(benchmark::State& state)
{
    SettingsStore& store = filledStore();
    for (auto _ : state)
        benchmark::DoNotOptimize(
            store.integer(SettingsTree::CurrentUser, "Software\\Maker\\Product\\GROUP50", "Value1010"));
}
BENCHMARK(readSetting);

void writeSetting(benchmark::State& state)
{
    SettingsStore& store = filledStore();
    // Counting up makes each write differ from the one before it.
    std::uint32_t value = 0;
    for (auto _ : state)
        benchmark::DoNotOptimize(store.setInteger(SettingsTree::CurrentUser,
                                                  "Software\\Maker\\Product\\GROUP50", "Value1010", ++value));
}
BENCHMARK(writeSetting);

} // namespace

BENCHMARK_MAIN();
