// From the start of the program until its window takes commands, with the settings of a user who has started
// it before. The window is drawn without a display.
#include "client/app/first_edition.h"
#include "platform/bus/bus.h"
#include "platform/files/path.h"

#include <QCborValue>
#include <QCoreApplication>
#include <QProcess>
#include <benchmark/benchmark.h>

#include <thread>

namespace {

// The editor is started as a separate process and asked over the bus, again and again, until it
// answers with true, and the time up to that answer is measured. A first start outside the timing
// lets it set up its folders. Ending each editor is not timed either, but is waited for, so that
// the next question cannot be answered by the old process.
void start(benchmark::State& state)
{
    const QString program = QString::fromStdString(firstEdition().programName);
    platform::Bus bus(u"StartBench"_qs);
    const auto untilAnswer = [&](QProcess& editor) {
        editor.start(QStringLiteral(EDITOR_STAGE "/bin/rukzem"), QStringList());
        while (editor.state() != QProcess::NotRunning) {
            const auto answer = bus.ask(program, u"OpenFiles"_qs, {}, 10'000);
            if (answer && answer->toBool())
                return true;
            // Keeps the questions from taking up the processor while the editor starts, at the
            // price of noticing the answer up to about 2 ms late.
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
        return false;
    };
    bool isFirst = true;
    for (auto _ : state) {
        if (isFirst) {
            state.PauseTiming();
            QProcess first;
            untilAnswer(first);
            // A request to end, which the program can still act upon, unlike the kill used for the
            // measured ones.
            first.terminate();
            first.waitForFinished();
            isFirst = false;
            state.ResumeTiming();
        }
        QProcess editor;
        if (!untilAnswer(editor))
            state.SkipWithError("the editor did not start");
        state.PauseTiming();
        editor.kill();
        editor.waitForFinished();
        state.ResumeTiming();
    }
}
// Real time, because the work is done in another process and hardly shows in the processor time of
// this one.
BENCHMARK(start)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(10);

} // namespace

int main(int argc, char** argv)
{
    platform::TemporaryFolder folder;
    // The editor inherits these variables, so it reads and writes in the temporary folder and not
    // in the user's own.
    for (const char* place : {"EDITOR_SETTINGS_DIR", "XDG_RUNTIME_DIR", "XDG_DATA_HOME", "HOME"})
        qputenv(place, folder.path().c_str());
    qputenv("QT_QPA_PLATFORM", "offscreen");
    const QCoreApplication application(argc, argv);
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
}
