// Translating a whole document in the editor, beside the time of the translation server itself for the same
// sentences, asked one after another with the same dictionaries. Aim: no more than a twentieth above it.
#include "bench/sample_sentences.h"
#include "client/app/application.h"
#include "client/app/first_edition.h"
#include "client/edit/desk_edit.h"
#include "client/frames/child_frame.h"
#include "client/frames/main_frame.h"
#include "outside/morvane/server_process.h"
#include "platform/settings/settings_store.h"
#include "platform/text/cp932.h"
#include "platform/window/command_ids.h"
#include "platform/window/scripted_dialogs.h"

#include <QApplication>
#include <QEventLoop>
#include <benchmark/benchmark.h>
#include <nlohmann/json.hpp>

using namespace model;
using Clock = std::chrono::steady_clock;

namespace {

// The same sentences are translated by the whole editor and by a translation server that is asked
// directly, and the two times are compared. Editor builds the application with a filled document,
// runs the command and waits in an event loop for its end. Server starts the process, hands it the
// dictionaries found in the settings folder and sends one question after another. The Editor must
// be made first, because the Server looks for the dictionaries that it has created.
constexpr int Sentences = 2000;

// Goes round the list of samples, so any number of sentences can be asked for. Both sides take
// their text from here, which keeps their work equal.
std::string sentence(int direction, int n)
{
    return direction == DirectionEJ ? english[std::size_t(n) % std::size(english)]
                                    : platform::toCp932(japanese[std::size_t(n) % std::size(japanese)]).text;
}

// If the application does not start, `document` stays null and translateAll returns false.
class Editor
{
public:
    explicit Editor(int direction) : application(edition, EDITOR_STAGE)
    {
        if (application.InitInstance({}) != CqvDeskApp::Start::Running)
            return;
        application.mainFrame()->resize(1900, 1000);
        document = dynamic_cast<CqvDeskDoc*>(application.OpenNewDocument(direction));
        CdataNBase& text = document->GetEdit()->model();
        for (int n = 0; n < Sentences; ++n)
            text.InsertSent(atLine(n), {.source = sentence(direction, n)});
        document->GetEdit()->Redraw();
        document->frame()->view()->setFocus();
        QApplication::processEvents();
    }
    bool translateAll()
    {
        if (!document)
            return false;
        QEventLoop loop;
        // Connected before the command runs, so that the end of the translation cannot be missed.
        // The connection ends with `loop`.
        QObject::connect(application.mainFrame(), &CqvDeskMainFrame::translationEnded, &loop,
                         &QEventLoop::quit);
        if (!document->frame()->view()->runCommand(CommandId::TranslateAll))
            return false;
        // Handles the application's events until the signal arrives. The translation needs them to
        // go on, so a plain wait would not do.
        loop.exec();
        // The document was filled with source text only, so a target in the last sentence, number
        // 2,000, shows that the run got to the end.
        return !document->GetEdit()->model().GetDisplayText(atSentence(Sentences), Side::Target).empty();
    }

private:
    // Declared before the application, and so in place before it starts and until after it has
    // been destroyed.
    platform::ScriptedDialogs dialogs;
    const Edition edition = firstEdition();
    CqvDeskApp application;
    CqvDeskDoc* document = nullptr;
};

class Server
{
public:
    explicit Server(int direction)
        : direction(direction), name(direction == DirectionEJ ? "ej" : "je"),
          process(EDITOR_STAGE / platform::Path(name) / "bin" / ("ruk" + name + "11M"), {name})
    {
        // The user's dictionaries are numbered in the order they are found: the size is 0 for the
        // first, which gets 9, and the next one gets 10.
        nlohmann::json dictionaries = nlohmann::json::array();
        // The user's dictionaries, as the editor has made them.
        for (const auto& file :
             std::filesystem::recursive_directory_iterator(platform::SettingsStore::folder()))
            if (file.is_regular_file() && file.path().parent_path().filename() == name &&
                (file.path().stem() == "learn" || file.path().stem() == "rukuser"))
                dictionaries.push_back({{"id", 9 + dictionaries.size()},
                                        {"path", file.path().string()},
                                        {"learning", file.path().stem() == "learn"},
                                        {"write", false}});
        dictionaries.push_back({{"id", 1}, {"path", ""}, {"learning", false}, {"write", false}});
        // After a refusal translateAll fails at its first sentence without asking anything.
        isReady = ask({{"request", "settings"}, {"dictionaries", dictionaries}});
    }
    bool translateAll()
    {
        // Waits for each answer before the next question and stops at the first failure. The
        // conversion to UTF-8, which JSON requires, counts in the server's time.
        for (int n = 0; n < Sentences; ++n)
            if (!isReady || !ask({{"request", "translate"},
                                  {"text", platform::toUtf8(platform::fromCp932(sentence(direction, n)))},
                                  {"kind", 0},
                                  {"phrases", nlohmann::json::array()},
                                  {"solutions", 1}}))
                return false;
        return true;
    }

private:
    bool ask(const nlohmann::json& question)
    {
        constexpr int TimeOut = 20'000;
        nlohmann::json answer;
        // An answer that arrives can still report a failure, so it must also be free of both of
        // these keys.
        return process.ask(question, answer, TimeOut) == EngineResult::Ok && !answer.contains("error") &&
               !answer.contains("refused");
    }

    // The order of these members matters: `name` is made from the direction, and `process` from
    // `name`.
    const int direction;
    const std::string name;
    ServerProcess process;
    bool isReady = false;
};

// Both by turns, so that other work on the machine hits both alike.
void translateDocument(benchmark::State& state)
{
    const int direction = static_cast<int>(state.range(0));
    Editor editor(direction);
    Server server(direction);
    // One untimed pass of each, so that the cost of first use does not distort the comparison, and
    // a side that does not work is found before measuring.
    if (!server.translateAll() || !editor.translateAll())
        return state.SkipWithError("not translated");
    Clock::duration serverTime{}, editorTime{};
    for (auto _ : state) {
        const auto start = Clock::now();
        server.translateAll();
        const auto middle = Clock::now();
        editor.translateAll();
        const auto end = Clock::now();
        serverTime += middle - start;
        editorTime += end - middle;
        // Only the editor's share becomes the reported time. The server's appears in the counters
        // below.
        state.SetIterationTime(std::chrono::duration<double>(end - middle).count());
    }
    state.counters["server alone"] =
        std::chrono::duration<double>(serverTime).count() / double(state.iterations());
    // The aim is met up to 1.05: 2.1 s in the editor against 2.0 s for the server alone.
    state.counters["ratio"] = double(editorTime.count()) / double(serverTime.count());
}
BENCHMARK(translateDocument)
    ->ArgName("direction")
    ->Arg(DirectionEJ)
    ->Arg(DirectionJE)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

} // namespace

int main(int argc, char** argv)
{
    const platform::TemporaryFolder folder;
    // The 1 replaces values already set, so that the run never uses the caller's own settings. The
    // platform below keeps a value given from outside.
    setenv("EDITOR_SETTINGS_DIR", folder.path().c_str(), 1);
    setenv("HOME", folder.path().c_str(), 1);
    setenv("QT_QPA_PLATFORM", "offscreen", 0);
    QApplication application(argc, argv);
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
}
