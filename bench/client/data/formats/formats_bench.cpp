// Documents of 100,000 sentences: opening a plain text, saving and reopening its work file.
//
// The text repeats a paragraph with numbers in it; TEXT names a file of code page 932 to take instead.
#include "client/data/formats/work_file.h"
#include "platform/files/file.h"
#include "tests/client/data/model/fake_pane.h"

#include <benchmark/benchmark.h>

#include <malloc.h>

#include <cstdlib>

namespace {

// Input is written to one shared temporary folder before the timed loop, unless the environment
// names another file, and the importer or the work file code is then timed on it. textFile gives
// the path of the text, and Document joins a pane, a text model and its importer so that they can
// be filled, saved and loaded. Where a Document is built inside the loop, its construction and
// destruction count in the time. Saving and copying use one that was filled beforehand.
constexpr int Sentences = 100'000;
constexpr auto newDocument = model::atSentence(0);

// Made at the first call and kept until the program ends, so the benchmarks share one place for
// their files.
const platform::TemporaryFolder& folder()
{
    static const platform::TemporaryFolder made;
    return made;
}

platform::Path textFile(bool english)
{
    // A given file serves both language runs: the argument then still chooses how the document is
    // initialised, but no longer the text.
    if (const char* given = std::getenv("TEXT"))
        return given;
    const platform::Path path = folder().path() / (english ? "e.txt" : "j.txt");
    const std::string japanese[] = {
        platform::toCp932(u"　翻訳者は第").text,
        platform::toCp932(u"文を読み、辞書を引きながら訳文を入力していきます。\n").text};
    std::string text;
    // The English sentences have a line break in the middle and end in a space, so lines and
    // sentences do not coincide there. A Japanese line holds exactly one sentence.
    for (int i = 0; i < Sentences; ++i)
        text += english ? "Sentence " + std::to_string(i) +
                              " has about as many words, e.g. these ones,\nas real prose has. "
                        : japanese[0] + std::to_string(i) + japanese[1];
    (void)platform::replaceFile(path, text);
    return path;
}

struct Document
{
    explicit Document(bool english)
    {
        (void)text.Init(&pane, english ? 0x500 : 0x400);
        auto owned = std::make_unique<CdataNIo>(text, CdataNIo::Options{platform::Path(EDITOR_STAGE)});
        // Taken before the move below, which leaves `owned` null. The text is the owner from then
        // on, so this pointer must not be used after the text has gone.
        importer = owned.get();
        text.SetImporter(std::move(owned));
    }
    // Declared before the text, whose Init gets its address, and therefore destroyed after it.
    FakePane pane;
    CdataNBase text;
    CdataNIo* importer;
};

void openText(benchmark::State& state)
{
    const platform::Path file = textFile(state.range(0));
    double ratio = 0;
    for (auto _ : state) {
        // Read before the document exists. The difference is taken below while the document is
        // still alive: 30 MB more heap for a file of 10 MB gives a ratio of 3. The last
        // iteration's value is reported.
        const std::size_t before = mallinfo2().uordblks;
        Document document(state.range(0));
        const int sentences = document.importer->InsertTextFile(file, newDocument);
        state.counters["sentences"] = sentences;
        ratio = double(mallinfo2().uordblks - before) / double(file_size(file));
    }
    state.counters["memory/text"] = ratio;
}
BENCHMARK(openText)->ArgName("english")->Arg(1)->Arg(0)->Unit(benchmark::kMillisecond);

// A page of 5 MB with a link in every sentence; PAGE names another one.
void openPage(benchmark::State& state)
{
    platform::Path file = folder().path() / "page.html";
    if (const char* given = std::getenv("PAGE")) {
        file = given;
    } else {
        std::string page = "<!DOCTYPE html><title>Page</title>";
        // Whole sections are added until the limit is reached, so the last one is complete.
        while (page.size() < 5'000'000)
            page += "<div class=\"section\"><h2>Heading</h2><p>The first sentence names <a href=\"x\">a "
                    "page</a>.\n"
                    "The second one <em>does not</em>, but has more words.</p></div>\n";
        (void)platform::replaceFile(file, page);
    }
    for (auto _ : state) {
        Document document(true);
        document.importer->SetKind(model::SourceKind::Html);
        state.counters["sentences"] =
            document.importer->ImportSgml(file, platform::Path(EDITOR_STAGE) / "common/DTD/html.cat");
    }
}
BENCHMARK(openPage)->Unit(benchmark::kMillisecond);

void saveWorkFile(benchmark::State& state)
{
    Document document(state.range(0));
    document.importer->InsertTextFile(textFile(state.range(0)), newDocument);
    const platform::Path file = folder().path() / "a.edh";
    // A result that counts as true means here that saving failed. Every pass writes to the same
    // path.
    for (auto _ : state)
        if (SaveWorkFile(file, document.text, *document.importer, StoredSettings{}))
            state.SkipWithError("not saved");
    state.counters["file/text"] = double(file_size(file)) / double(file_size(textFile(state.range(0))));
}
BENCHMARK(saveWorkFile)->ArgName("english")->Arg(1)->Arg(0)->Unit(benchmark::kMillisecond);

// What holds the user up when a backup is made.
void copyForBackup(benchmark::State& state)
{
    Document document(true);
    document.importer->InsertTextFile(textFile(true), newDocument);
    for (auto _ : state)
        benchmark::DoNotOptimize(WorkFileCopy(document.text, *document.importer, StoredSettings{}));
}
BENCHMARK(copyForBackup)->Unit(benchmark::kMillisecond);

void openWorkFile(benchmark::State& state)
{
    const platform::Path file = folder().path() / "a.edh";
    {
        // Destroyed at the end of this block, so that only its file is left when the timed loop
        // begins.
        Document document(state.range(0));
        document.importer->InsertTextFile(textFile(state.range(0)), newDocument);
        (void)SaveWorkFile(file, document.text, *document.importer, StoredSettings{});
    }
    for (auto _ : state) {
        Document document(state.range(0));
        StoredSettings settings;
        if (!LoadWorkFile(file, document.text, *document.importer, settings).isComplete)
            state.SkipWithError("not read");
    }
}
BENCHMARK(openWorkFile)->ArgName("english")->Arg(1)->Arg(0)->Unit(benchmark::kMillisecond);

} // namespace

BENCHMARK_MAIN();
