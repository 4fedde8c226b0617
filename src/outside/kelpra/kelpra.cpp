/*
 * Delivers messages to whoever shows or records them, and writes trace lines. Catalogue messages
 * and literal texts meet in the static show function, which tries the presenter of the current
 * thread, then the log of a batch, then the common presenter. The answer stays in a variable of
 * the thread, where Ask and GetResultCode read it. The batch settings are shared by all threads
 * under a lock. Trace lines take their own way to the file that an environment variable names.
 */
#include "outside/kelpra/kelpra.h"

#include "outside/kelpra/message_ids.h"
#include "outside/kelpra/thread_messages.h"
#include "platform/system/network_paths.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <fcntl.h>
#include <thread>
#include <utility>

namespace {

struct CatalogueEntry
{
    // A negative number can be found by GetId as a result code of the engine.
    int number;
    const char16_t* text;
};

// In the order of the enumerators. Their values are places in this table.
constexpr CatalogueEntry catalogue[] = {
#define MESSAGE(name, number, text) {number, u##text},
#include "outside/kelpra/messages.def"
#undef MESSAGE
};

// There is no range check: id has to be an enumerator, since its value is used as the index.
const CatalogueEntry& entryOf(MessageId id)
{
    return catalogue[static_cast<int>(id)];
}

// %1 to %9; any other "%" stands for itself, and arguments are never looked through again.
std::u16string fill(std::u16string_view format, std::initializer_list<MessageArgument> arguments)
{
    std::u16string result;
    for (std::size_t i = 0; i < format.size(); ++i) {
        // "%2" gives 1, the place of the second argument. "%0" and "%%" give a negative
        // difference, which becomes a huge std::size_t and fails the comparison below. 9 stands
        // for no placeholder, so a call may pass nine arguments at most; with ten it would count
        // as a place.
        const std::size_t number = format[i] == u'%' && i + 1 < format.size() ? format[i + 1] - u'1' : 9;
        if (number < arguments.size()) {
            result += arguments.begin()[number].value();
            ++i;
        } else {
            result += format[i];
        }
    }
    return result;
}

// One for each thread, so that a message in one thread cannot overwrite the answer to a question
// in another.
thread_local MessagePresenter::Answer lastAnswer = MessagePresenter::Answer::Ok;
thread_local MessagePresenter* ofThread = nullptr;

} // namespace

// Redirects the messages of the creating thread and remembers the presenter before it, so these
// objects can be nested. They have to end in reverse order and in the same thread, or the wrong
// presenter is put back.
ThreadMessages::ThreadMessages(MessagePresenter& presenter) : before(std::exchange(ofThread, &presenter)) {}

ThreadMessages::~ThreadMessages()
{
    ofThread = before;
}

MessageArgument::MessageArgument(std::string_view cp932) : text(platform::fromCp932(cp932)) {}
MessageArgument::MessageArgument(const platform::Path& path) : text(platform::shownPath(path)) {}

// Each message is recorded, but only a question uses up a prepared answer.
MessagePresenter::Answer RecordingPresenter::show(void*, const Message& message)
{
    const std::lock_guard lock(guard);
    messages.push_back(message);
    if (!(message.kind & MessageKind::Question))
        return Answer::Ok;
    if (answers.empty())
        return Answer::Yes;
    const Answer answer = answers.front();
    answers.pop_front();
    return answer;
}

void RecordingPresenter::prepare(Answer answer)
{
    const std::lock_guard lock(guard);
    answers.push_back(answer);
}

std::vector<Message> RecordingPresenter::shown() const
{
    // The copy is made under the lock, so the caller can read it while other threads go on
    // recording.
    const std::lock_guard lock(guard);
    return messages;
}

void RecordingPresenter::clear()
{
    const std::lock_guard lock(guard);
    messages.clear();
    answers.clear();
}

struct CmsgApi::State
{
    // Atomic, because show reads it without taking the lock.
    std::atomic<MessagePresenter*> presenter = nullptr;
    std::mutex guard; // of what follows
    bool confirmationsOff = false;
    platform::Path logFile, fileAtWork;

    // True when the message went into the log of a batch instead of a box.
    bool logged(const Message& message)
    {
        // Held until the line is written, so that threads do not mix their lines and fileAtWork
        // cannot change halfway.
        const std::lock_guard lock(guard);
        // Kinds with neither the Box nor the Question bit, such as a plain status line or beep,
        // still go to the presenter during a batch.
        if (!confirmationsOff || !(message.kind & (MessageKind::Box | MessageKind::Question)))
            return false;
        // Without a log file, or when it cannot be opened, the text is dropped. The result is true
        // all the same, because a box would block the batch.
        if (std::FILE* log = logFile.empty() ? nullptr : std::fopen(logFile.c_str(), "ab")) {
            const std::string file = platform::toCp932(platform::fromUtf8(fileAtWork.string())).text;
            const std::string text = platform::toCp932(message.text).text;
            std::fprintf(log, "%s\t%s\r\n", file.c_str(), text.c_str());
            std::fclose(log);
        }
        return true;
    }
};

CmsgApi::CmsgApi() : state(std::make_unique<State>()) {}

CmsgApi& CmsgApi::instance()
{
    static CmsgApi only;
    return only;
}

MessagePresenter* CmsgApi::setPresenter(MessagePresenter* presenter)
{
    return state->presenter.exchange(presenter);
}

static void show(CmsgApi::State& state, void* window, const Message& message);

void CmsgApi::Display(void* window, unsigned kind, MessageId id,
                      std::initializer_list<MessageArgument> arguments)
{
    show(*state, window, {kind, Number(id), LoadString(id, arguments)});
}

void CmsgApi::Display(void* window, unsigned kind, std::u16string literalText)
{
    // The text does not go through fill, so a "%1" in outside data stays as it is.
    show(*state, window, {kind, 0, std::move(literalText)});
}

static void show(CmsgApi::State& state, void* window, const Message& message)
{
    if (message.kind & (MessageKind::Warning | MessageKind::Error)) // others may quote the document
        TRACE_LINE(TraceLevel::Detail, platform::toUtf8(message.text));
    const bool asks = message.kind & MessageKind::Question;
    // Read once, since another thread may exchange the presenter between the test for null and the
    // call.
    MessagePresenter* presenter = state.presenter;
    // The thread's own presenter comes first, even before the batch log. After it, logged has to
    // stand before the test for null, so that a batch writes its log without any window, too. With
    // no receiver a question counts as Yes.
    if (ofThread)
        lastAnswer = ofThread->show(window, message);
    else if (state.logged(message) || !presenter)
        lastAnswer = asks ? MessagePresenter::Answer::Yes : MessagePresenter::Answer::Ok;
    else
        lastAnswer = presenter->show(window, message);
}

void CmsgApi::Beep()
{
    Display(nullptr, MessageKind::Beep, std::u16string());
}

// Each message sets this value, also a status line or a beep, so read it before the thread
// displays anything else.
MessagePresenter::Answer CmsgApi::GetResultCode() const
{
    return lastAnswer;
}

bool CmsgApi::Ask(void* window, MessageId id, std::initializer_list<MessageArgument> arguments)
{
    Display(window, MessageKind::Question, id, arguments);
    return lastAnswer == MessagePresenter::Answer::Yes;
}

// Only negative results are looked up. Zero, positive and unlisted ones give no id and level 2.
// The index of the match is itself the id.
CmsgApi::EngineMessage CmsgApi::GetId(int engineResult)
{
    if (engineResult < 0)
        for (std::size_t i = 0; i < std::size(catalogue); ++i)
            if (catalogue[i].number == engineResult) {
                const auto id = static_cast<MessageId>(i);
                return {id, id == MessageId::EngineNotStarted ? 3 : 2};
            }
    return {};
}

int CmsgApi::Number(MessageId id)
{
    return entryOf(id).number;
}

std::u16string CmsgApi::LoadString(MessageId id, std::initializer_list<MessageArgument> arguments)
{
    return fill(entryOf(id).text, arguments);
}

void CmsgApi::ControlConfirm(bool off, const platform::Path& logFile)
{
    const std::lock_guard lock(state->guard);
    state->confirmationsOff = off;
    state->logFile = off ? logFile : platform::Path();
    // Cleared when switching on as well as off, so SetControlConfirmFileName has to be called
    // after this.
    state->fileAtWork.clear();
}

void CmsgApi::SetControlConfirmFileName(const platform::Path& fileAtWork)
{
    const std::lock_guard lock(state->guard);
    state->fileAtWork = fileAtWork;
}

const char* CtraceApi::File()
{
    // The environment is asked on each call; a variable with an empty value counts as not set.
    const char* file = std::getenv("EDITOR_TRACE");
    return file && *file ? file : nullptr;
}

// File() must not be null here; TRACE_LINE tests that before it calls.
void CtraceApi::Write(TraceLevel level, const char* sourceFile, int line, std::string_view utf8)
{
    // Other programs of the editor write there too: each line is added as one piece.
    const int descriptor = open(File(), O_WRONLY | O_APPEND | O_CREAT | O_CLOEXEC, 0600);
    std::FILE* file = descriptor < 0 ? nullptr : fdopen(descriptor, "ab");
    // When the file cannot be opened, the line is dropped and the caller is not told.
    if (!file)
        return;
    const std::time_t now = std::chrono::system_clock::to_time_t(std::chrono::system_clock::now());
    std::tm local{};
    // Fills a struct of this call, where plain localtime may share one between threads.
    localtime_r(&now, &local);
    char time[32];
    std::strftime(time, sizeof time, "%Y-%m-%d %H:%M:%S", &local);
    const std::string name = platform::Path(sourceFile).filename().string();
    // A thread id has no number to print, so its hash is written. The view may lack a zero at its
    // end, so "%.*s" gets the length.
    std::fprintf(file, "%s\t%zx\t%d\t%s:%d\t%.*s\r\n", time,
                 std::hash<std::thread::id>()(std::this_thread::get_id()), static_cast<int>(level),
                 name.c_str(), line, static_cast<int>(utf8.size()), utf8.data());
    // Sends the buffered line to the file and closes the descriptor with it.
    std::fclose(file);
}
