// What a translator waits for between two sentences: an entry is registered in a large memory, and the next
// sentence is looked up. ENTRIES sets the size of the memory (100,000 by default).
#include "bench/engine/search/real_pairs.h"
#include "transmem/models/memory_commands.h"
#include "transmem/models/net_sharing.h"
#include "transmem/models/tm_entry.h"
#include "transmem/models/tm_setting.h"

#include <benchmark/benchmark.h>

#include <unistd.h>

namespace {

using namespace mavo;

// Builds the memory once for all benchmarks and supplies fresh pairs afterwards. The large memory
// is the only one opened and also the one for new entries, so registering and looking up work on
// the same file.
class LargeMemory
{
public:
    LargeMemory()
    {
        std::filesystem::create_directory(folder);
        // Set before the first command runs, so that the settings of this run lie in its own
        // folder and not among the user's.
        setenv("EDITOR_SETTINGS_DIR", (folder / "settings").c_str(), 1);
        LoadSadrelCommand().Execute();
        Sadrel::GetInstance().CreateMemory(path, TmMemoryPermission::User, GetDefaultTmLanguages(), u"", u"");
        importPairs();
        WriteEntryTmMemoryFileName(path);
        App::GetInstance().OpenTmMemories({path});
    }
    ~LargeMemory()
    {
        // The application works on files in the folder, so it is released before they are deleted.
        App::ReleaseInstance();
        std::filesystem::remove_all(folder);
    }

    // Goes on in the sequence behind the imported pairs, which came from the same source.
    std::shared_ptr<TmEntry> next()
    {
        const mvtm::EntryRecord pair = pairs.next();
        auto entry = CreateTmEntry();
        entry->SetText(pair.find(mvtm::English)->text, TmLanguage::English);
        entry->SetText(pair.find(mvtm::Japanese)->text, TmLanguage::Japanese);
        return entry;
    }

private:
    void importPairs()
    {
        const char* const wanted = std::getenv("ENTRIES");
        const platform::Path source = folder / "pairs.tmx";
        {
            // The inner scope closes the stream, so the file is complete on disk before the import
            // opens it.
            std::ofstream file(source);
            file << "<tmx version=\"1.4\"><header srclang=\"en\"/><body>\n";
            for (int i = wanted ? std::atoi(wanted) : 100'000; i > 0; --i) {
                const mvtm::EntryRecord pair = pairs.next();
                file << "<tu>";
                write(file, "en", pair.find(mvtm::English)->text);
                write(file, "ja", pair.find(mvtm::Japanese)->text);
                file << "</tu>\n";
            }
            file << "</body></tmx>\n";
        }
        const auto memory = Sadrel::GetInstance().OpenMemory(path);
        // Lives to the end of the function and so spans the whole import.
        const TmMemoryAutoUpdate update(memory);
        std::int64_t imported = 0, skipped = 0;
        memory->Import(source.c_str(), mvtm::FormatTmx, "", 0, nullptr, nullptr, &imported, &skipped);
        std::cout << imported << " entries\n";
    }
    // Writes one text as TMX. Only & and < have to be escaped in element text: "a & <b>" becomes
    // "a &amp; &lt;b>". Control characters are dropped, as XML allows hardly any of them. Without
    // the cast, the bytes of Japanese text would be negative where char is signed, and would be
    // dropped too.
    static void write(std::ostream& file, const char* language, const std::u16string& text)
    {
        file << "<tuv xml:lang=\"" << language << "\"><seg>";
        for (const char c : platform::toUtf8(text))
            if (c == '&' || c == '<')
                file << (c == '&' ? "&amp;" : "&lt;");
            else if (static_cast<unsigned char>(c) >= ' ')
                file << c;
        file << "</seg></tuv>";
    }

    const platform::Path folder =
        std::filesystem::temp_directory_path() / ("registration-bench-" + std::to_string(getpid()));
    // Made from the folder, so it has to be declared after it.
    const platform::Path path = folder / "large.ty3";
    bench::RealPairs pairs;
};

// The first call builds everything, which takes long. The benchmarks therefore call it once before
// their loops, outside the measured time.
LargeMemory& memory()
{
    static LargeMemory made;
    return made;
}

void lookUp(const std::u16string& query)
{
    const auto found = App::GetInstance().FindTmMemories(GetAllTmMemoryPermissions());
    // Keeps the engine's memory alive while the plain pointer to it is in use.
    const auto searched = found->At(0)->GetEngineMemory();
    mvtm::TMMemory* const memories[] = {searched.get()};
    mvtm::TMSearchResults* results = nullptr;
    // 70 and 100 are the lowest rate and the greatest number of hits. The hits are not fetched, so
    // the time is that of the search alone.
    Sadrel::GetInstance().GetEngine()->Search(&results, memories, 1, mvtm::English, mvtm::Japanese,
                                              query.c_str(), mvtm::Exact | mvtm::Fuzzy, mvtm::IgnoreCase, 70,
                                              100, nullptr);
    AdoptEngineObject(results);
}

void lookUpOnly(benchmark::State& state)
{
    memory();
    for (auto run : state)
        lookUp(memory().next()->GetText(TmLanguage::English));
}

void registerEntry(const std::shared_ptr<TmMemory>& target)
{
    int code = 0;
    benchmark::DoNotOptimize(target->AddEntry(memory().next(), code, false));
}

// Has the registration wrapped in a sharing update that is finished before the next sentence is
// looked up. The difference from registerWithoutClosing is what this update costs, in itself and
// for the search behind it.
void registerAndLookUp(benchmark::State& state)
{
    memory();
    for (auto run : state) {
        const auto target = App::GetInstance().GetEntryTmMemory();
        NetSharingAutoUpdate update(target->GetFilePath());
        registerEntry(target);
        update.Finish();
        lookUp(memory().next()->GetText(TmLanguage::English));
    }
}

void registerWithoutClosing(benchmark::State& state)
{
    memory();
    for (auto run : state) {
        registerEntry(App::GetInstance().GetEntryTmMemory());
        lookUp(memory().next()->GetText(TmLanguage::English));
    }
}

// The numbers of iterations are fixed because each registration adds to the memory. The plain
// look-up is registered first and so meets the memory as imported.
BENCHMARK(lookUpOnly)->Name("look up")->Iterations(100)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(registerWithoutClosing)
    ->Name("register in the open memory, look up")
    ->Iterations(100)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime();
BENCHMARK(registerAndLookUp)
    ->Name("register as the pane does, look up")
    ->Iterations(100)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime();

} // namespace

BENCHMARK_MAIN();
