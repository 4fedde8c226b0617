// The shipped translation server. Aims: a word within 1 ms, 200 sentences a second through the request
// protocol.
#include "bench/sample_sentences.h"
#include "outside/dictionary/dictionary_file.h"
#include "outside/morvane/morvane.h"
#include "platform/text/cp932.h"

#include <benchmark/benchmark.h>

#include <semaphore>

namespace {

void lookUpWord(benchmark::State& state)
{
    const auto file = dictionary::DictionaryFile::open(EDITOR_STAGE "/ej/data/basic.udc",
                                                       dictionary::DictionaryFile::Access::Read);
    const char* words[] = {"version", "print", "memory", "company", "damaged", "dialog box", "zebra", "quux"};
    // The words are taken in turn: with eight of them, the ninth round asks for the first again.
    for (std::size_t i = 0; auto _ : state)
        benchmark::DoNotOptimize(file->find(words[i++ % std::size(words)]));
}
BENCHMARK(lookUpWord)->Unit(benchmark::kMicrosecond);

// Receives the engine's notice and passes it on to the waiting benchmark. The semaphore holds one
// notice at most, so each answer has to be acquired before the next request is made.
struct Window : MorvaneClient
{
    std::binary_semaphore answered{0};
    void postEngineCommand(int) override { answered.release(); }
};

// One sentence as the editor has it done: request, completion, result with its analysis.
void translate(benchmark::State& state)
{
    const int direction = static_cast<int>(state.range(0));
    CMorvaneManage manage;
    Window window;
    if (!manage.Init(EDITOR_STAGE, 20000, false,
                     {{0, "", "ej\\bin\\rukej11M.exe"}, {1, "", "je\\bin\\rukje11M.exe"}}))
        return state.SkipWithError("no server");
    CMorvaneBase* engine = manage.Connect(direction, &window, 0, true);
    // Sent ahead of the loop, so that the start of the server is not counted as translation.
    CMorvaneParam first; // starts the server
    first.SetTranslateOriginalText(0, "A");
    engine->Request(EngineRequest::Translate, &first);
    for (std::size_t i = 0; auto _ : state) {
        CMorvaneParam request, result;
        // The engine takes CP932 bytes: the English sentences go in as they are, the Japanese ones
        // are converted from UTF-16 first.
        request.SetTranslateOriginalText(0, direction == DirectionEJ
                                                ? english[i % std::size(english)]
                                                : platform::toCp932(japanese[i % std::size(japanese)]).text);
        request.SetTranslateCmdID(1);
        ++i;
        engine->Request(EngineRequest::Translate, &request);
        // The request only starts the work. The result may be fetched once postEngineCommand has
        // released the semaphore.
        window.answered.acquire();
        if (!engine->Request(EngineRequest::TranslateResult, &result))
            return state.SkipWithError("not translated");
    }
    // One item is one sentence, so the rate can be held directly against the aim of sentences a
    // second.
    state.SetItemsProcessed(state.iterations());
}
// Real time counts here, because the work is done in the server and the CPU time of this process
// would not show it.
BENCHMARK(translate)
    ->Arg(DirectionEJ)
    ->Arg(DirectionJE)
    ->ArgName("direction")
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond);

} // namespace

BENCHMARK_MAIN();
