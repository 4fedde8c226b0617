// Typing, scrolling and replacing in a split window over 100,000 sentences, painted as on a screen of high
// resolution: each step takes as long as the user waits for it.
#include "client/edit/window/edit_pane_widget.h"
#include "platform/window/fonts.h"
#include "tests/client/edit/fake_owner.h"

#include <QApplication>
#include <QScrollBar>
#include <benchmark/benchmark.h>

using namespace model;

namespace {

// A view with an upper and a lower pane is built once, filled through the lower pane's model and
// kept for all benchmarks. They drive the lower pane as a user would, by typing, Enter and
// Backspace, scrolling or replacing, and most then let Qt handle its events, so that the painting
// falls into the measured time. Caret, scroll position and text carry over from one benchmark to
// the next, so those that depend on the caret set it first.
constexpr int Sentences = 100'000;

struct Window
{
    Window()
    {
        (void)upper.pane().Create(DirectionEJ, {});
        (void)lower.pane().Create(upper.pane());
        CdataNBase& text = lower.pane().model();
        const std::string kanji =
            platform::toCp932(u"翻訳の対象になる文書を読み込み、対訳を一文ずつ編集します。").text;
        for (int n = 0; n < Sentences; ++n) {
            const std::string source =
                "Sentence " + std::to_string(n) + " has about as many words as a sentence of real prose has.";
            text.InsertSent(atLine(n), {.source = source, .target = kanji, .flags = 0x101});
        }
        view.resize(1900, 1000);
        // The heights 495 and 500 with a gap of 5 between them fill the 1000 of the view.
        upper.setGeometry(0, 0, 1900, 495);
        lower.setGeometry(0, 500, 1900, 500);
        view.show();
        lower.pane().Activate();
        lower.pane().Redraw();
        // Handles the events of showing and first painting now, so that they do not fall into the
        // first measurement.
        QApplication::processEvents();
    }
    // Must outlive both panes, which are given a reference to it. Members are destroyed from the
    // last to the first, so the panes also leave their parent view before it goes, and it does not
    // delete them a second time.
    FakeOwner owner;
    QWidget view;
    EditPaneWidget upper{&view, owner}, lower{&view, owner};
};

// An optional and not a static inside the function, because main has to destroy the widgets while
// the QApplication still exists.
std::optional<Window> made;

Window& window()
{
    return made ? *made : made.emplace();
}

void typeCharacter(benchmark::State& state)
{
    CqvDeskEdit& pane = window().lower.pane();
    PaneInput input(pane);
    pane.MoveCaret({atSentence(Sentences / 2), 0, Side::Target});
    pane.ScrollToCaret();
    int typed = 0;
    for (auto _ : state) {
        // Empties the sentence before every 60th character, which keeps its length, and so the
        // cost of laying it out, within bounds.
        if (++typed % 60 == 0)
            pane.model().SetText(atSentence(Sentences / 2), Side::Target, "", Action::New);
        input.OnText(u"字");
        QApplication::processEvents();
    }
}
BENCHMARK(typeCharacter)->Unit(benchmark::kMillisecond);

void splitAndJoin(benchmark::State& state)
{
    CqvDeskEdit& pane = window().lower.pane();
    pane.MoveCaret({atSentence(1000), 8, Side::Source});
    for (auto _ : state) {
        pane.DoEnter();
        // Takes back the break made by Enter, so that the next pass splits the same sentence
        // again.
        pane.DoBackspace();
        QApplication::processEvents();
    }
}
BENCHMARK(splitAndJoin)->Unit(benchmark::kMillisecond);

void scrollRow(benchmark::State& state)
{
    for (auto _ : state) {
        window().lower.pane().ScrollRows(1);
        QApplication::processEvents();
    }
}
BENCHMARK(scrollRow)->Unit(benchmark::kMillisecond);

void dragScrollBar(benchmark::State& state)
{
    int place = 0;
    for (auto _ : state) {
        // A far jump each time: 0, 7919, 15838 and so on, and after 95028 comes 2947. As 7919 and
        // 100,000 have no common factor, no place repeats until all have been used.
        window().lower.verticalScrollBar()->setSliderPosition(place = (place + 7919) % Sentences);
        QApplication::processEvents();
    }
}
BENCHMARK(dragScrollBar)->Unit(benchmark::kMillisecond);

void replaceAll(benchmark::State& state)
{
    CqvDeskEdit& pane = window().lower.pane();
    pane.MoveCaret({atSentence(1), 0, Side::Source});
    static int replaced = 0; // the text stays changed between runs
    for (auto _ : state) {
        // Odd passes turn "prose" into "verse" and even ones turn it back. Each source sentence
        // has the word once, so the count must be 100,000.
        pane.findHistory = {++replaced % 2 ? "prose" : "verse"};
        if (pane.ReplaceAll(FindOptions::Forward, replaced % 2 ? "verse" : "prose") != Sentences)
            state.SkipWithError("not every sentence was changed");
    }
}
BENCHMARK(replaceAll)->Unit(benchmark::kMillisecond);

} // namespace

int main(int argc, char** argv)
{
    // Set before the QApplication, which reads both variables when it is made. The 0 keeps a value
    // that the caller has already set.
    setenv("QT_QPA_PLATFORM", "offscreen", 0);
    setenv("QT_SCALE_FACTOR", "2", 0);
    QApplication application(argc, argv);
    platform::addFontSubstitutes();
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
    // Without this the widgets would be destroyed after `application`, which Qt does not allow.
    made.reset();
}
