// A document of 100,000 sentences: typing, structure, search, and the memory it takes for each byte of text.
#include "client/data/model/text_model.h"
#include "tests/client/data/model/fake_pane.h"

#include <benchmark/benchmark.h>

#include <malloc.h>

using namespace model;

namespace {

// Documents are filled sentence by sentence through the text model, without an importer, and
// single operations on them are timed. The fill benchmark builds a new document in each iteration
// and compares the heap it takes with the bytes of its text. The others share one English
// document, which is built at the first use and keeps the changes made to it. Splitting and
// deleting are therefore undone in the same iteration, while typed characters stay.
constexpr int Sentences = 100'000;

struct Document
{
    explicit Document(bool japanese = false)
    {
        // Read before Init, so that the memory of the empty model is counted as well.
        const std::size_t before = mallinfo2().uordblks;
        (void)text.Init(&pane, japanese ? 0x400 : 0x500);
        const std::string kanji = platform::toCp932(u"翻訳の対象になる文書を読み込みます").text;
        for (int i = 0; i < Sentences; ++i) {
            std::string sentence =
                "Sentence " + std::to_string(i) + " has about as many words as real prose has.";
            // The tail varies from 0 to 7 characters of two bytes each, so no character is cut in
            // half: sentence 11 gets 11 % 8 * 2 = 6 bytes, which are 3 characters.
            if (japanese)
                sentence = kanji + std::to_string(i) + kanji.substr(0, static_cast<std::size_t>(i) % 8 * 2);
            // Counted once, although the sentence is handed over in two fields below.
            bytes += sentence.size();
            text.InsertSent(atLine(i), {sentence, {}, sentence});
        }
        memory = mallinfo2().uordblks - before;
    }
    FakePane pane;
    CdataNBase text;
    std::size_t bytes = 0, memory = 0;
};

void fill(benchmark::State& state)
{
    double ratio = 0;
    for (auto _ : state) {
        const Document document(state.range(0));
        ratio = double(document.memory) / double(document.bytes);
    }
    state.counters["memory/text"] = ratio;
}
BENCHMARK(fill)->ArgName("japanese")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

// The build happens before the timed loop of whichever benchmark comes first, because they fetch
// the text ahead of it.
Document& document()
{
    static Document document;
    return document;
}

void typeCharacter(benchmark::State& state)
{
    CdataNBase& text = document().text;
    int n = 1;
    for (auto _ : state) {
        text.InsertChar(atSentence(n), 5, Side::Source, "x");
        // Moving on keeps the sentence from growing without end, which would change what is
        // measured. Sentences count from 1, and after number 100,000 the remainder is 0, so it
        // goes back to 1.
        if (text.GetTextLength(atSentence(n), Side::Source) > 1000)
            n = n % Sentences + 1;
    }
}
BENCHMARK(typeCharacter);

void typeInAnotherSentence(benchmark::State& state)
{
    CdataNBase& text = document().text;
    int n = 1;
    for (auto _ : state) {
        text.InsertChar(atSentence(n), 0, Side::Target, "x");
        // Goes 7,920 sentences on, from 1 to 7,921, and wraps within 1 to 100,000, so no two
        // characters in a row go into the same sentence.
        n = (n + 7919) % Sentences + 1;
    }
}
BENCHMARK(typeInAnotherSentence);

void splitAndUndo(benchmark::State& state)
{
    CdataNBase& text = document().text;
    for (auto _ : state) {
        text.SplitSentence(atSentence(Sentences / 2), 5, Side::Source);
        text.Undo();
    }
}
BENCHMARK(splitAndUndo);

void deleteAllAndUndo(benchmark::State& state)
{
    CdataNBase& text = document().text;
    for (auto _ : state) {
        text.DeleteRange({atSentence(1), 0, Side::Source},
                         {atSentence(text.GetSentCount()), 0, Side::Target});
        text.Undo();
    }
}
BENCHMARK(deleteAllAndUndo)->Unit(benchmark::kMillisecond);

void moveOneSideDown(benchmark::State& state)
{
    CdataNBase& text = document().text;
    for (auto _ : state)
        text.OneSidedLineBreak(1, 3, Side::Source);
}
// Nothing is undone here, so the fixed number limits how far the shared document is changed for
// the search that follows.
BENCHMARK(moveOneSideDown)->Unit(benchmark::kMillisecond)->Iterations(5);

void searchWhole(benchmark::State& state)
{
    CdataNBase& text = document().text;
    // The argument is itself the option to add: 0 leaves a plain search.
    const unsigned options = FindOption::Forward | static_cast<unsigned>(state.range(0));
    for (auto _ : state) {
        // Set anew for every pass, so that each search begins at the first sentence. The word does
        // not occur in the generated text, and no early hit can shorten the way.
        TextPosition position{atSentence(1), 0, Side::Source};
        benchmark::DoNotOptimize(text.FindText(position, "nowhere", options));
    }
}
BENCHMARK(searchWhole)
    ->ArgName("regex")
    ->Arg(0)
    ->Arg(FindOption::RegularExpression)
    ->Unit(benchmark::kMillisecond);

} // namespace

BENCHMARK_MAIN();
