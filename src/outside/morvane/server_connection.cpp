/*
 * Turns the requests of a window into JSON questions for the dictionary server, or for the user's
 * own engine where a translation can go to one, and turns the answers back into CP932 texts and
 * word records. Word lookups pass through ask(), which waits briefly for a job of the worker
 * thread; translations become tasks that the worker runs and giveResult() reads once they are
 * done. Both reach the dictionary server through askServer(), which holds the turn and lets
 * tellSettings() go first. Sentences announced by expect() are translated ahead and claimed later
 * by an equal question in translate(). A delivered result or setEquiv() fills the current
 * sentence, without which the requests about its words fail.
 */
#include "outside/morvane/server_connection.h"

#include "outside/dictionary/dictionary_file.h"
#include "outside/fendil/word_class.h"
#include "outside/morvane/dictionary_requests.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <future>
#include <utility>

using nlohmann::json;
using std::chrono::milliseconds;

namespace {

constexpr milliseconds FreeTime(500);        // until another connection has let go of the server
constexpr milliseconds WindowPatience(2000); // before a window goes on without an answer
constexpr milliseconds TranslationPatience(5000);
constexpr int MostMilliseconds = 5000; // that a server has for anything but a translation

// The error names of the protocol.
int codeOf(const json& answer)
{
    const auto error = answer.find("error");
    if (error == answer.end())
        return EngineResult::Ok;
    static const std::pair<const char*, int> codes[] = {{"not translatable", EngineResult::NotTranslatable},
                                                        {"too long", EngineResult::TooLong},
                                                        {"not supported", EngineResult::NotSupported},
                                                        {"cannot learn", EngineResult::NotSupported},
                                                        {"not usable", EngineResult::Unchanged}};
    // The whole error value must equal a name in the table. A name that is not listed, or an error
    // that is not a string, counts as a bad answer.
    const auto code = std::ranges::find_if(codes, [&](const auto& row) { return *error == row.first; });
    return code == std::end(codes) ? int(EngineResult::BadAnswer) : code->second;
}

} // namespace

EngineServers::EngineServers(const platform::Path& program, const std::string& direction,
                             std::shared_ptr<UserEngines> userEngines)
    : dictionary(program, {direction}), userEngines(std::move(userEngines))
{}

// The guard makes two first callers share one engine. The caller gets its own shared pointer, so
// the object outlives a giveEngineBack() that comes while a question to it is running. If there
// was none to take, the next call tries again.
std::shared_ptr<UserEngine> EngineServers::takeEngine()
{
    const std::lock_guard hold(engineGuard);
    if (!engine)
        engine = userEngines->take();
    return engine;
}

void EngineServers::giveEngineBack()
{
    const std::lock_guard hold(engineGuard);
    // The member is already null when giveBack() runs, so a second call, such as the one from the
    // destructor after close(), does nothing.
    if (engine)
        userEngines->giveBack(std::exchange(engine, nullptr));
}

ServerConnection::ServerConnection(int direction, MorvaneClient* client, int timeOut,
                                   std::shared_ptr<EngineServers> servers)
    : direction(direction), timeOut(timeOut), client(client), servers(std::move(servers))
{}

ServerConnection::~ServerConnection()
{
    // The jobs of the worker use this object, so they are told to stop and waited for before
    // anything is taken apart.
    stopAll();
    worker.wait();
    // One unlock() must release the server however often it was locked: 3 locks become 1, then 0,
    // and lockedBy is cleared. With 0 locks, unlock() changes nothing, so the lock of another
    // connection stays.
    locks = std::min(locks, 1);
    unlock();
}

// Unlike rest(), this leaves the stop flag raised, so each later ask() hands its job a flag that
// already says stop.
void ServerConnection::close()
{
    stopAll();
    worker.wait();
    servers->dictionary.close();
    servers->giveEngineBack();
}

void ServerConnection::rest()
{
    if (isTranslating())
        return;
    stopAll();
    worker.wait();
    // Jobs hold the flag they were posted with, so the old one stays raised for them. Later
    // questions need a new one, or they would be stopped before they began. It is made only after
    // the wait, when the old jobs have ended.
    stopped = std::make_shared<std::atomic<bool>>(false);
    servers->dictionary.end();
    servers->giveEngineBack();
}

bool ServerConnection::Request(EngineRequest request, CMorvaneParam* parameter)
{
    // Stands in for a missing parameter, so that run() can take a reference; what a request writes
    // into it is lost.
    CMorvaneParam none;
    result = run(request, parameter ? *parameter : none);
    // Negative codes are failures. The exact code, also of a success, stays in result for
    // GetResultCode().
    return result >= 0;
}

int ServerConnection::run(EngineRequest request, CMorvaneParam& parameter)
{
    switch (request) {
    case EngineRequest::Lock:
        return lock();
    case EngineRequest::UnLock:
        unlock();
        return EngineResult::Ok;
    case EngineRequest::Attributes: {
        // The worker copies the settings in tellSettings(), so a change and its new version number
        // must appear to it together. The new version also keeps translations that were begun
        // under the old settings from being taken, since it is part of each Question.
        const std::lock_guard hold(settingsGuard);
        settings["options"] = direction == DirectionEJ ? jsonOfMode(parameter.GetAttributeModeEJ())
                                                       : jsonOfMode(parameter.GetAttributeModeJE());
        ++settingsVersion;
        return EngineResult::Ok;
    }
    case EngineRequest::Specification:
        return specify(parameter.GetAttributeModeTranSpec());
    case EngineRequest::Translate:
        return translate(parameter);
    case EngineRequest::TranslateResult:
        return giveResult(parameter);
    case EngineRequest::SetEquiv:
        return setEquiv(parameter);
    case EngineRequest::BreakTranslate:
        stopTranslation();
        return EngineResult::Ok;
    case EngineRequest::FindEquiv:
        return findEquiv(parameter);
    case EngineRequest::Equivalents:
        return listWords(parameter, false);
    case EngineRequest::PartsOfSpeech:
        return listWords(parameter, true);
    case EngineRequest::ChangeEquivalent:
        return changeWord(parameter, false);
    case EngineRequest::ChangePartOfSpeech:
        return changeWord(parameter, true);
    case EngineRequest::Learn:
        return learn(parameter);
    case EngineRequest::Dictionaries:
        return useDictionaries(parameter.GetDictList());
    case EngineRequest::ClassifyDictionary:
        return classifyDictionary(parameter, direction);
    case EngineRequest::CreateDictionary:
        return createDictionary(parameter, direction);
    case EngineRequest::DictionaryProperties:
        return nameDictionary(parameter, direction);
    case EngineRequest::FindUnknownWord:
        return findUnknown(parameter);
    case EngineRequest::GuessEquivalents:
        return findTerms(parameter, true);
    case EngineRequest::SearchDictionary:
        return findTerms(parameter, false);
    }
    return EngineResult::NotSupported;
}

// ---- The server ----

// Called with the turn held.
int ServerConnection::tellSettings(int limit, const std::atomic<bool>& stop)
{
    // The server may have ended since; its next start forgets everything, so the question after that says it
    // again.
    json question, answer;
    int version = 0;
    {
        const std::lock_guard hold(settingsGuard);
        // All three must match: the server may serve several connections, the settings may have
        // changed, and a new run of the server knows none of them.
        if (servers->toldBy == this && servers->toldVersion == settingsVersion &&
            servers->toldGeneration == servers->dictionary.generation())
            return EngineResult::Ok;
        // Copied so that the guard is free during the question, and the window can change settings
        // meanwhile. The version belongs to the copy: if it is 4 and a change makes it 5 while the
        // server answers, 4 is recorded and the next question sends the settings again.
        question = settings;
        version = settingsVersion;
    }
    question["request"] = "settings";
    while (true) {
        const int code = servers->dictionary.ask(question, answer, limit, &stop);
        if (code != EngineResult::Ok)
            return code;
        // A dictionary that could be used when it was chosen: the others still can.
        const auto refused = answer.find("refused");
        // The index counts in the list as just sent. If 2 of five is refused, that entry goes and
        // four are sent; a further index counts among those four. The list shrinks with each
        // round, so the loop ends, and an index outside it ends the loop too.
        if (refused == answer.end() || !refused->is_number_unsigned() ||
            refused->get<std::size_t>() >= question["dictionaries"].size())
            break;
        question["dictionaries"].erase(refused->get<std::size_t>());
    }
    servers->toldBy = this;
    servers->toldVersion = version;
    // Read after the question, because asking may itself have started the server and so changed
    // the generation.
    servers->toldGeneration = servers->dictionary.generation();
    return codeOf(answer);
}

// So that the server has started, and opened its dictionaries, before somebody waits for an answer.
void ServerConnection::tellSettingsSoon()
{
    // One waiting job is enough for several changes in a row, because it reads the settings only
    // when it runs.
    if (isTellingSoon.exchange(true))
        return;
    worker.post([this, stop = stopped] {
        // Cleared before the settings are read: a change that comes later posts a new job instead
        // of relying on this one.
        isTellingSoon = false;
        // If another connection keeps the turn for longer than FreeTime, nothing is lost, as
        // askServer() tells the settings before its question anyway.
        if (const std::unique_lock hold(servers->turn, FreeTime); hold && !*stop)
            (void)tellSettings(MostMilliseconds, *stop);
    });
}

// Called in the window's thread. The worker does the asking, and this waits for it only as long as
// the patience lasts; on TimedOut the caller's answer is left untouched.
int ServerConnection::ask(const json& question, json& answer)
{
    if (isTranslating())
        return EngineResult::Busy;
    const milliseconds busy = worker.busyFor();
    // Time that the worker has already spent counts against the window: after 1500 ms of work 500
    // ms remain, after 2500 ms none. After a silent answer the patience is 0 from the start.
    const milliseconds patience =
        servers->dictionary.wasSilent() ? milliseconds(0) : std::max(WindowPatience - busy, milliseconds(0));
    // Without patience, a busy worker gets no further question, so they do not pile up behind a
    // slow server. An idle one still gets it, which lets a server that was silent show that it
    // works again.
    if (patience.count() == 0 && busy.count() > 0)
        return EngineResult::TimedOut;
    // Shared with the job, which may end long after this function has returned; for the same
    // reason the job copies the question instead of referring to it.
    const auto reply = std::make_shared<std::promise<std::pair<int, json>>>();
    std::future<std::pair<int, json>> coming = reply->get_future();
    worker.post([this, question, reply, stop = stopped] {
        json found;
        const int code = askServer(question, found, MostMilliseconds, *stop);
        reply->set_value({code, std::move(found)});
    });
    if (coming.wait_for(patience) != std::future_status::ready)
        return EngineResult::TimedOut; // it goes on: its end tells whether the server works
    int code = EngineResult::Ok;
    std::tie(code, answer) = coming.get();
    return code;
}

int ServerConnection::askServer(const json& question, json& answer, int limit, const std::atomic<bool>& stop,
                                const json* next)
{
    // Held over the settings and the question, so that no other connection can put its own
    // settings between them.
    const std::unique_lock hold(servers->turn, FreeTime);
    if (!hold)
        return EngineResult::Busy;
    for (int attempt = 0; attempt < 2; ++attempt) {
        if (const int code = tellSettings(limit, stop); code != EngineResult::Ok)
            return code;
        // Read after tellSettings(), which may have started the server itself. A difference after
        // the question then means a start during the question.
        const int before = servers->dictionary.generation();
        const int code = servers->dictionary.ask(question, answer, limit, &stop, next);
        if (code != EngineResult::Ok)
            return code;
        // For example, the settings were told to generation 3 and the answer came from generation
        // 4. The second round finds 3 recorded in toldGeneration, sends the settings again and
        // repeats the question.
        if (servers->dictionary.generation() == before)
            return codeOf(answer);
        // It had ended while idle, and answered without its settings.
    }
    return EngineResult::ServerEnded; // with its settings, the question ends it
}

// ---- Translation ----

int ServerConnection::lock()
{
    const std::lock_guard hold(servers->guard);
    if (servers->lockedBy && servers->lockedBy != this)
        return EngineResult::Busy;
    servers->lockedBy = this;
    // The connection that holds the lock may take it again; each lock() needs its own unlock().
    ++locks;
    return EngineResult::Ok;
}

void ServerConnection::unlock()
{
    const std::lock_guard hold(servers->guard);
    if (locks > 0 && --locks == 0) {
        servers->lockedBy = nullptr;
        // Takes tasksGuard while servers->guard is held. Code that holds tasksGuard must therefore
        // not take servers->guard, or the two threads could wait for each other.
        forgetExpected();
    }
}

// Nothing is written ahead to the user's own engine: it may be slow, and no question can be taken back.
ServerConnection::Answer ServerConnection::translated(const Task& wanted, const Task* next)
{
    const json& question = wanted.question.message;
    const std::atomic<bool>& stop = wanted.stopped;
    const std::shared_ptr<UserEngine> engine = servers->takeEngine();
    Answer given{EngineResult::Ok, json::array(), engine != nullptr};
    json answer;
    if (!engine) {
        // The sentence expected next goes along, so that it can be written to the server before
        // this one is answered.
        given.code = askServer(question, answer, timeOut, stop, next ? &next->question.message : nullptr);
    } else {
        given.code = engine->ask(question, answer, timeOut, &stop);
        if (given.code == EngineResult::Ok)
            given.code = codeOf(answer);
    }
    if (given.code != EngineResult::Ok)
        return given;
    // An answer may hold a list of solutions or be a single solution itself; from here on both are
    // a list.
    if (const auto solutions = answer.find("solutions"); solutions != answer.end())
        given.solutions = std::move(*solutions);
    else
        given.solutions.push_back(std::move(answer));
    if (!given.solutions.is_array())
        given.solutions = json::array();
    // Solutions without text are removed before the test for an empty list, so an answer of
    // nothing but empty texts becomes NotTranslatable.
    std::erase_if(given.solutions.get_ref<json::array_t&>(),
                  [](const json& solution) { return cp932Of(solution, "text").empty(); });
    if (given.solutions.empty())
        given.code = EngineResult::NotTranslatable;
    // An engine that gives only a text: the dictionaries find out which words belong together.
    for (json& solution : given.solutions)
        if (engine && !solution.contains("words")) {
            json words;
            // The question goes to the dictionary server, not to the user's engine. If it fails,
            // the solution keeps its text and merely has no words.
            if (askServer(
                    {{"request", "align"}, {"text", question["text"]}, {"translation", solution["text"]}},
                    words, timeOut, stop) == EngineResult::Ok)
                solution["words"] = words.value("words", json::array());
        }
    return given;
}

std::optional<ServerConnection::Question> ServerConnection::questionOf(const CMorvaneParam& parameter)
{
    const std::string& source = parameter.GetTranslateOriginalText();
    const EnginePhrases& phrases = parameter.GetTranslatePhraseOrg();
    if (phrases.size() > MaxEnginePhrases)
        return std::nullopt;
    // The two directions keep their kinds in different bits of one number: from Japanese, 48
    // becomes 48 >> 4 = 3, while the other direction uses the number as it is.
    constexpr int JapaneseKindShift = 4;
    const int kind = direction == DirectionEJ ? parameter.GetTranslateKind()
                                              : parameter.GetTranslateKind() >> JapaneseKindShift;
    const std::lock_guard hold(settingsGuard);
    return Question{{{"request", "translate"},
                     {"text", utf8Of(source)},
                     {"kind", kind},
                     {"phrases", jsonOfPhrases(source, phrases)},
                     {"solutions", parameter.GetTranslateMaxSol()}},
                    source,
                    phrases,
                    settingsVersion};
}

// The connection's thread will do it; what a window waits for comes before what it may want.
std::shared_ptr<ServerConnection::Task> ServerConnection::start(Question question)
{
    auto started = std::make_shared<Task>();
    started->question = std::move(question);
    // The job names no task; runNextTask() chooses when it runs. Callers hold tasksGuard until the
    // new task is stored in task or expected, or the worker could look for it too early and find
    // nothing.
    worker.post([this] { runNextTask(); });
    return started;
}

std::shared_ptr<ServerConnection::Task> ServerConnection::nextExpected() const
{
    // Begun tasks stay in the list until they are claimed or forgotten, so they must be skipped
    // here.
    const auto waiting = std::ranges::find_if(expected, [](const auto& each) { return !each->begun; });
    return waiting == expected.end() ? nullptr : *waiting;
}

void ServerConnection::runNextTask()
{
    std::shared_ptr<Task> next, following;
    {
        const std::lock_guard hold(tasksGuard);
        // A translation that was asked for overtakes the expected ones, even if they were posted
        // earlier. Each task has its own job, so those passed over still get their turn.
        next = task && !task->begun ? task : nextExpected();
        if (!next)
            return; // it was dropped
        // Set under the guard and before the search for the following task, so that a task is
        // neither run twice nor named as its own successor.
        next->begun = true;
        following = nextExpected();
    }
    if (next->stopped)
        next->answer.code = EngineResult::Stopped;
    else
        next->answer = translated(*next, following.get());
    // The answer must be complete before done is set, because giveResult() in the other thread
    // reads it as soon as it sees done. The promise comes last and wakes a translate() that waits
    // without a command.
    next->done = true;
    finish(*next);
    next->end.set_value();
}

// Called by both threads when a task is done or wanted: the later one tells the client.
void ServerConnection::finish(Task& ended)
{
    if (!ended.done)
        return;
    // The exchange lets just one thread post. The worker sets done before it calls this, and
    // translate() sets command before it does, so whichever comes second finds both; with command
    // 7, one gets 7 and the other 0.
    if (const int command = ended.command.exchange(0); command && client && !ended.stopped)
        client->postEngineCommand(command);
}

void ServerConnection::expect(const CMorvaneParam& sentence)
{
    std::optional<Question> question = questionOf(sentence);
    // A sentence with too many phrases is not translated ahead; translate() reports it when it is
    // really wanted.
    if (!question)
        return;
    const std::lock_guard hold(tasksGuard);
    expected.push_back(start(std::move(*question)));
}

// Null: something else was expected.
std::shared_ptr<ServerConnection::Task> ServerConnection::takeExpected(const Question& question)
{
    const auto found =
        std::ranges::find_if(expected, [&](const auto& each) { return each->question == question; });
    // The expected tasks stay when nothing matches, as they may still be wanted after the other
    // sentence.
    if (found == expected.end())
        return nullptr;
    const std::shared_ptr<Task> taken = *found;
    // Sentences before the one found were skipped by the user. With A, B and C expected and B
    // wanted, A is stopped, A and B leave the list, and C goes on waiting.
    std::for_each(expected.begin(), found, [](const auto& passed) { passed->stopped = true; });
    expected.erase(expected.begin(), found + 1);
    return taken;
}

void ServerConnection::forgetExpected()
{
    const std::lock_guard hold(tasksGuard);
    // The flags are raised before the list lets go of the tasks, because the worker may still be
    // running one of them and sees only its flag.
    for (const std::shared_ptr<Task>& each : expected)
        each->stopped = true;
    expected.clear();
}

int ServerConnection::translate(CMorvaneParam& parameter)
{
    if (isTranslating())
        return EngineResult::Busy;
    {
        const std::lock_guard hold(servers->guard);
        if (servers->lockedBy && servers->lockedBy != this)
            return EngineResult::Busy;
    }
    std::optional<Question> question = questionOf(parameter);
    if (!question)
        return EngineResult::PhraseNotTranslatable;
    // From here until giveResult() delivers, requests about words find no sentence, rather than
    // answering for the previous one.
    current.reset();
    {
        // Held over the search, the start and the assignment, so that the worker cannot run the
        // new job before task points to it.
        const std::lock_guard hold(tasksGuard);
        task = takeExpected(*question);
        if (!task)
            task = start(std::move(*question));
    }
    // With a command the client is told later and then asks for the result itself. The task may
    // have been finished ahead, in which case finish() posts the command right here.
    if (const int command = parameter.GetTranslateCmdID()) {
        task->command = command;
        finish(*task);
        return EngineResult::Ok;
    }
    // A promise gives out its future only once. That holds here, since the task is either new or
    // was just taken from the expected ones, which nobody has waited for.
    if (task->end.get_future().wait_for(TranslationPatience) != std::future_status::ready) {
        stopTranslation();
        return EngineResult::TimedOut;
    }
    // Zero asks giveResult() for the first solution and the texts of all the others.
    parameter.SetTranslateNSol(0);
    return giveResult(parameter);
}

void ServerConnection::stopTranslation()
{
    forgetExpected();
    // Only raises the flag; the worker may still be busy with the task for a while.
    // isTranslating() is false at once, so a new translation can be requested meanwhile.
    if (task)
        task->stopped = true;
}

void ServerConnection::stopAll()
{
    stopTranslation();
    *stopped = true;
}

// The result becomes the current sentence, so that its words can be asked for at once.
int ServerConnection::giveResult(CMorvaneParam& parameter)
{
    if (!task)
        return EngineResult::NoResult;
    // done is tested first, so a task that was stopped after its end still gives its result.
    if (!task->done)
        return task->stopped ? EngineResult::Stopped : EngineResult::Busy;
    const Question& question = task->question;
    const Answer& sentence = task->answer;
    if (sentence.code != EngineResult::Ok)
        return sentence.code;
    // A count above 0 means that the caller picks one solution by number; otherwise it is the
    // first. A negative number becomes a huge one in the cast and is rejected as out of range
    // below.
    const std::size_t chosen =
        parameter.GetTranslateNSol() > 0 ? static_cast<std::size_t>(parameter.GetTranslateSolNo()) : 0;
    if (chosen >= sentence.solutions.size())
        return EngineResult::NoResult;
    current = SentenceRecord::fromServer(question.source, question.phrases, sentence.solutions[chosen]);
    // Kept with the sentence, so that questionAbout() can repeat it to the server when a word is
    // changed later.
    json origin = json::object();
    if (const json& kind = question.message["kind"]; kind != 0)
        origin["kind"] = kind;
    if (sentence.isUserEngines)
        origin["onlyWord"] = true;
    current->setOrigin(origin);
    std::vector<std::string> texts = {current->translation};
    std::size_t bytes = current->translation.size();
    if (parameter.GetTranslateNSol() == 0)
        for (std::size_t i = 1; i < sentence.solutions.size(); ++i) {
            texts.push_back(cp932Of(sentence.solutions[i], "text"));
            bytes += texts.back().size();
        }
    // Size 0 means no limit. Otherwise the size must exceed the text: 100 bytes fit from 101 on.
    // Only the chosen solution is measured. The current sentence is already set, so its words can
    // be asked for even after TooLong.
    if (parameter.GetTranslateBufferSize() > 0 &&
        current->translation.size() >= parameter.GetTranslateBufferSize())
        return EngineResult::TooLong;
    // The count and the size now describe the result: texts of 10 and 12 bytes give 2 and 22. A
    // parameter that is used again therefore asks for a single solution unless its count is set
    // back to 0.
    parameter.SetTranslateNSol(static_cast<int>(texts.size()));
    parameter.SetTranslateBufferSize(bytes);
    parameter.SetTranslateTexts(std::move(texts));
    parameter.SetTranslateInfo(current->block());
    parameter.SetTranslatePhraseTrs(current->phrases);
    return EngineResult::Ok;
}

// ---- Settings ----

int ServerConnection::specify(const CMorvaneParam::TranSpec& specification)
{
    const std::string headword = utf8Of(specification.headword), &code = specification.code;
    const std::lock_guard hold(settingsGuard);
    // Raised for every kind of specification, since each path below changes the settings or may do
    // so.
    ++settingsVersion;
    if (code == "DEFINE") {
        settings["definedWords"].push_back({{"headword", headword},
                                            {"features", utf8Of(specification.notes)},
                                            {"translation", utf8Of(specification.values)}});
        return EngineResult::Ok;
    }
    if (code == "-DEFINE") {
        settings.erase("definedWords");
        return EngineResult::Ok;
    }
    // Without a headword, all wordings are dropped at once.
    if (headword.empty()) {
        settings.erase("wordings");
        return EngineResult::Ok;
    }
    json values = json::array();
    std::string_view rest = specification.values;
    // Splits at tabs: "a<TAB>b" gives two values, and a text without a tab gives one, even if it
    // is empty. The last piece is stored before the loop ends.
    while (true) {
        const std::size_t tab = rest.find('\t');
        values.push_back(utf8Of(std::string(rest.substr(0, tab))));
        if (tab == std::string_view::npos)
            break;
        rest.remove_prefix(tab + 1);
    }
    json& wordings = settings["wordings"];
    if (!wordings.is_array())
        wordings = json::array();
    // A headword has one entry at most, so a repeated one gets new values in its old place.
    for (json& wording : wordings)
        if (wording["headword"] == headword) {
            wording["values"] = std::move(values);
            return EngineResult::Ok;
        }
    wordings.push_back({{"headword", headword}, {"values", std::move(values)}});
    return EngineResult::Ok;
}

int ServerConnection::useDictionaries(const CMorvaneDataDictList& list)
{
    // The position of the refused dictionary is part of the code: position 2 gives
    // RefusedDictionary - 2. Positions too far down share LastRefusedDictionary. The settings stay
    // as they were.
    if (const std::optional<std::size_t> refused = firstUnusable(list, direction))
        return std::max(EngineResult::RefusedDictionary - static_cast<int>(*refused),
                        int(EngineResult::LastRefusedDictionary));
    {
        const std::lock_guard hold(settingsGuard);
        settings["dictionaries"] = jsonOfDictionaries(list, direction);
        ++settingsVersion;
    }
    tellSettingsSoon();
    return EngineResult::Ok;
}

// ---- Words of a sentence ----

int ServerConnection::setEquiv(const CMorvaneParam& parameter)
{
    current = SentenceRecord::fromBlock(parameter.GetTranslateOriginalText(), parameter.GetTranslateText(),
                                        parameter.GetTranslateInfo(), parameter.GetTranslatePhraseOrg(),
                                        parameter.GetTranslatePhraseTrs());
    return current ? EngineResult::Ok : EngineResult::NoWord;
}

int ServerConnection::findEquiv(CMorvaneParam& parameter) const
{
    if (!current)
        return EngineResult::NoWord;
    const std::optional<int> word = current->wordAt(parameter.GetEquivSide(), parameter.GetEquivPosition());
    if (!word)
        return EngineResult::NoEquiv;
    parameter.SetEquiv(current->equiv(*word), *word);
    return EngineResult::Ok;
}

// Lists the equivalents of a word or, with classes, the parts of speech that it can have. The
// server's choices go to entries in the same order as the list, so that changeWord() can turn a
// position in the list back into a choice.
int ServerConnection::listWords(CMorvaneParam& parameter, bool classes, json* entries)
{
    const int word = parameter.GetWord();
    if (!current || !current->hasWord(word))
        return EngineResult::NoWord;
    const int partOfSpeech = current->analysis.entries[static_cast<std::size_t>(word)].partOfSpeech;
    json answer;
    const int code = ask(questionAbout(word, "equivalents"), answer);
    if (code != EngineResult::Ok)
        return code;
    const json choices = answer.value("words", json::array());
    CMorvaneDataWordList list;
    // Remembered so that changeWord() can build the same list again; a list of parts of speech
    // must not overwrite it.
    if (!classes)
        equivalentsOption = parameter.GetWordOption();
    // "has" may be analysed as an auxiliary, and means a verb: any meaning is better than none.
    const bool everyClass =
        classes || parameter.GetWordOption() > 0 || std::ranges::none_of(choices, [&](const json& choice) {
            return choice.value("class", 0) == partOfSpeech;
        });
    json kept = json::array();
    bool complete = true;
    for (const json& choice : choices) {
        const int wordClass = choice.value("class", 0);
        if (!everyClass && wordClass != partOfSpeech) {
            // Tells the caller that there are more equivalents under other parts of speech.
            complete = false;
            continue;
        }
        CMorvaneDataWord entry{cp932Of(choice, "text"), choice.value("dictionary", 0),
                               cp932Of(choice, "dictionaryName")};
        if (classes)
            entry.word = partOfSpeechName(WordClass(wordClass), direction);
        // What was learnt stands before the entry that it came from.
        const bool isListed = std::ranges::any_of(kept, [&](const json& other) {
            return other["class"] == choice["class"] && other["text"] == choice["text"];
        });
        // With classes, the first choice of each part of speech stands for it, so changing the
        // part of speech also takes the text of that choice.
        if (isListed ||
            (classes && std::ranges::find(list, entry.word, &CMorvaneDataWord::word) != list.end()))
            continue;
        list.push_back(std::move(entry));
        kept.push_back(choice);
    }
    if (entries)
        *entries = std::move(kept);
    // An unknown word is offered as its own equivalent. This line has no counterpart in entries,
    // so it cannot be chosen through changeWord().
    if (choices.empty() && !classes && isUnknown(current->sourceText(word)))
        list.push_back({current->sourceText(word), 0, {}});
    parameter.SetWordList(std::move(list), complete, answer.value("canLearn", false));
    return EngineResult::Ok;
}

// No dictionary has it. Numbers and words like "must" have no other equivalents either, but are known.
bool ServerConnection::isUnknown(const std::string& word)
{
    json answer;
    // The search starts at the beginning of the word, and "start" in the answer means that
    // something unknown was found. A question that fails also counts as unknown.
    return ask({{"request", "unknown"}, {"text", utf8Of(word)}, {"from", 0}}, answer) != EngineResult::Ok ||
           answer.contains("start");
}

int ServerConnection::changeWord(CMorvaneParam& parameter, bool partOfSpeech)
{
    const int word = parameter.GetWord(), index = parameter.GetEquivChangeIndex();
    if (!current || !current->hasWord(word) ||
        current->analysis.entries[static_cast<std::size_t>(word)].source.empty())
        return EngineResult::NoWord;
    // Other lists may have been asked for since the user saw this one.
    CMorvaneParam list;
    // The list is built again in a parameter of its own, with the option of the list that the user
    // saw, so that the index means the same choice and the caller's parameter stays untouched.
    list.SetWord(word, partOfSpeech ? 0 : equivalentsOption);
    json choices;
    if (const int code = listWords(list, partOfSpeech, &choices); code != EngineResult::Ok)
        return code;
    if (index < 0 || index >= static_cast<int>(choices.size()))
        return EngineResult::NoWord;
    const json& choice = choices[static_cast<std::size_t>(index)];
    // Taken before reword(), which may replace the current sentence.
    const std::string source = utf8Of(current->sourceText(word));
    const int code = reword(word, choice);
    if (code < 0)
        return code;
    if (learns && code != EngineResult::Unchanged) {
        json ignored; // without a learning dictionary the change still counts for this sentence
        (void)ask(
            {{"request", "learn"}, {"word", source}, {"text", choice["text"]}, {"class", choice["class"]}},
            ignored);
    }
    parameter.SetTranslateTexts({current->translation});
    parameter.SetTranslateInfo(current->block());
    parameter.SetTranslatePhraseOrg(current->sourcePhrases);
    parameter.SetTranslatePhraseTrs(current->phrases);
    return code;
}

// With all that the server must know of its sentence.
json ServerConnection::questionAbout(int word, const char* request) const
{
    const AnalysisRecord::Entry& entry = current->analysis.entries[static_cast<std::size_t>(word)];
    // The record counts places in its CP932 text and the server counts characters, so CharacterMap
    // converts them.
    const json places = jsonOfRanges(CharacterMap(current->source), entry.source);
    json question = {{"request", request},
                     {"text", utf8Of(current->source)},
                     {"phrases", jsonOfPhrases(current->source, current->sourcePhrases)},
                     {"word", utf8Of(current->sourceText(word))},
                     {"class", entry.partOfSpeech},
                     {"source", places.empty() ? json() : places[0]},
                     {"translation", utf8Of(current->translation)},
                     {"places", jsonOfRanges(CharacterMap(current->translation), entry.translation)}};
    const json origin = current->origin();
    for (const char* field : {"kind", "choices", "onlyWord"}) // it comes from a file
        if (origin.contains(field))
            question[field] = origin[field];
    return question;
}

int ServerConnection::reword(int word, const json& choice)
{
    json question = questionAbout(word, "reword");
    question["chosen"] = choice["text"];
    question["chosenClass"] = choice["class"];
    question["dictionary"] = choice["dictionary"];
    json answer;
    if (const int code = ask(question, answer); code != EngineResult::Ok)
        return code;
    // The server answers either with a whole new sentence or with edits to the present
    // translation.
    if (const auto sentence = answer.find("sentence"); sentence != answer.end()) {
        // The new record replaces the old one entirely, so what is known of the sentence's origin
        // is carried over by hand.
        const std::string made = current->analysis.origin;
        current = SentenceRecord::fromServer(current->source, current->sourcePhrases, *sentence, &*current);
        current->analysis.origin = made;
    } else {
        for (const json& edit : answer.value("edits", json::array())) { // the last one first
            // Made anew for each edit, because the one before has changed the text. Going from the
            // end keeps the remaining places right: a replacement at character 10 does not move
            // one at character 3.
            const CharacterMap translation(current->translation);
            const EquivRecord::Word place = wordOfRange(translation, edit.value("place", json()));
            current->replace({place.start, place.length}, cp932Of(edit, "text"));
        }
        // Edits change only the text, so the entry must be told its new dictionary and part of
        // speech. Otherwise the next question about this word would send the old class.
        AnalysisRecord::Entry& changed = current->analysis.entries[static_cast<std::size_t>(word)];
        changed.attribute = choice.value("dictionary", 0);
        changed.partOfSpeech = choice.value("class", 0);
    }
    json origin = current->origin();
    // The next question about this sentence sends these choices back, since the server is told
    // everything about it each time.
    origin["choices"] = answer.value("choices", json::array());
    if (origin["choices"].empty())
        origin.erase("choices");
    current->setOrigin(origin);
    return EngineResult::Ok;
}

int ServerConnection::learn(const CMorvaneParam& parameter)
{
    using Learn = CMorvaneParam::Learn;
    // Anything but On ends the learning by changeWord(), Cancel included. Cancel then also sends a
    // question about the word.
    learns = parameter.GetLearnWord() == Learn::On;
    if (parameter.GetLearnWord() != Learn::Cancel)
        return EngineResult::Ok;
    if (!current || !current->hasWord(parameter.GetWord()))
        return EngineResult::NoWord;
    json answer;
    // The same request as in changeWord(), but without a text.
    return ask(
        {{"request", "learn"},
         {"word", utf8Of(current->sourceText(parameter.GetWord()))},
         {"class", current->analysis.entries[static_cast<std::size_t>(parameter.GetWord())].partOfSpeech}},
        answer);
}

// ---- Words in a text ----

int ServerConnection::findUnknown(CMorvaneParam& parameter)
{
    const std::string& text = parameter.GetTranslateOriginalText();
    const CharacterMap map(text);
    json answer;
    const int code = ask({{"request", "unknown"},
                          {"text", utf8Of(text)},
                          {"from", map.characterOf(parameter.GetFindUnknownWordStartPos())}},
                         answer);
    // Without "start" the server found nothing unknown; the code is then Ok and the parameter
    // keeps its old word.
    if (code != EngineResult::Ok || !answer.contains("start"))
        return code;
    const EquivRecord::Word place =
        wordOfRange(map, json::array({answer["start"], answer.value("length", json())}));
    parameter.SetFoundWord(place.start, place.length, cp932Of(answer, "word"));
    // Found is returned only for a place that has a length in the caller's own text.
    return place.length > 0 ? EngineResult::Found : EngineResult::Ok;
}

int ServerConnection::findTerms(CMorvaneParam& parameter, bool inTranslation)
{
    const std::string &source = parameter.GetTranslateOriginalText(),
                      translation = parameter.GetTranslateText();
    json question = {{"request", "terms"},
                     {"text", utf8Of(source)},
                     {"dictionaries", CMorvaneDataDict::IdsOfCodes(parameter.GetDictionaryIds())}};
    if (inTranslation)
        question["translation"] = utf8Of(translation);
    json answer;
    if (const int code = ask(question, answer); code != EngineResult::Ok)
        return code;
    const CharacterMap sourceMap(source), map(translation);
    // Needed only to fill in missing places in the translation; if no record can be made of the
    // block, those terms simply keep none.
    const std::optional<SentenceRecord> translated =
        inTranslation ? SentenceRecord::fromBlock(source, translation, parameter.GetTranslateInfo(), {}, {})
                      : std::nullopt;
    std::vector<DictionaryEquiv> found;
    std::vector<std::string> lines;
    for (const json& term : answer.value("terms", json::array())) {
        DictionaryEquiv entry;
        entry.dictionary = CMorvaneDataDict::IdCode(term.value("dictionary", 0));
        // Both sides share one array, source first: with 2 places in the source and 1 in the
        // translation, words 0 and 1 are the source's and word 2 is the translation's. The two
        // calls of add must keep this order. Places beyond MaxWords are dropped.
        std::size_t next = 0;
        const auto add = [&](const char* side, const CharacterMap& positions, std::int16_t& count) {
            for (const json& range : term.value(side, json::array()))
                if (next < EquivRecord::MaxWords) {
                    entry.place.words[next++] = wordOfRange(positions, range);
                    ++count;
                }
        };
        add("source", sourceMap, entry.place.sourceCount);
        add("translation", map, entry.place.translationCount);
        // Must be set before addTranslationOf(), which can add places that did not come from the
        // dictionary's own translation.
        entry.isTranslationOwn = entry.place.translationCount > 0;
        // The sentence may have another word for the term than the dictionary.
        if (translated && entry.place.translationCount == 0)
            translated->addTranslationOf(entry.place);
        found.push_back(std::move(entry));
        // One line for each entry of found, at the same index: headword, part of speech and
        // meaning, with tabs between them.
        lines.push_back(cp932Of(term, "headword") + '\t' +
                        partOfSpeechName(WordClass(term.value("class", 0)), direction) + '\t' +
                        cp932Of(term, "meaning"));
    }
    parameter.SetEquivArray(std::move(found), std::move(lines));
    return EngineResult::Ok;
}
