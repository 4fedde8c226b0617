// The shipped translation server. Aims: a word within 1 ms, 200 sentences a second through the request
// protocol.
#include "outside/dictionary/dictionary_file.h"
#include "outside/morvane/morvane.h"
#include "platform/text/cp932.h"

#include <benchmark/benchmark.h>

#include <semaphore>

namespace {

const char* const english[] = {
    "The new version, which was released in 2020, supports Unicode.",
    "If you want to print the document, select Print from the File menu.",
    "Data stored in the memory will be lost when the power is turned off.",
    "Our company develops, manufactures, and sells medical equipment.",
    "The file could not be opened because it is damaged.",
};
const char16_t* const japanese[] = {
    u"設定を変更した後、コンピューターを再起動してください。",
    u"この装置は、信号を受信する受信部と、信号を処理する処理部とを備える。",
    u"私が昨日買った本はとても面白かった。",
    u"お客様の個人情報を第三者に提供しません。",
};

void lookUpWord(benchmark::State& state)
{
    const auto file = dictionary::DictionaryFile::open(EDITOR_STAGE "/ej/data/basic.udc",
                                                       dictionary::DictionaryFile::Access::Read);
    const char* words[] = {"version", "print", "memory", "company", "damaged", "dialog box", "zebra", "quux"};
    for (std::size_t i = 0; auto _ : state)
        benchmark::DoNotOptimize(file->find(words[i++ % std::size(words)]));
}
BENCHMARK(lookUpWord)->Unit(benchmark::kMicrosecond);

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
    CMorvaneParam first; // starts the server
    first.SetTranslateOriginalText(0, "A");
    engine->Request(EngineRequest::Translate, &first);
    for (std::size_t i = 0; auto _ : state) {
        CMorvaneParam request, result;
        request.SetTranslateOriginalText(0, direction == DirectionEJ
                                                ? english[i % std::size(english)]
                                                : platform::toCp932(japanese[i % std::size(japanese)]).text);
        request.SetTranslateCmdID(1);
        ++i;
        engine->Request(EngineRequest::Translate, &request);
        window.answered.acquire();
        if (!engine->Request(EngineRequest::TranslateResult, &result))
            return state.SkipWithError("not translated");
    }
    state.SetItemsProcessed(state.iterations());
}
BENCHMARK(translate)
    ->Arg(DirectionEJ)
    ->Arg(DirectionJE)
    ->ArgName("direction")
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond);

} // namespace

BENCHMARK_MAIN();
