/*
 * Talks to a child process over one socket pair, one JSON message a line, and matches answers to
 * questions by id. ask() holds turn throughout: it gets the text from lineOf(), starts a process
 * if there is none, and lets exchange() write, wait and read until the answer with lastId is
 * there. answeredId is the highest id answered; if it is more than one behind during a question,
 * the server still owes older answers, and due limits the wait for them. start(), kill() and the
 * other private helpers do not lock, so they need turn held.
 */
#include "outside/morvane/server_process.h"

#include "outside/kelpra/kelpra.h"
#include "outside/morvane/morvane.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <chrono>
#include <csignal>
#include <fcntl.h>
#include <poll.h>
#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>
#include <utility>

using nlohmann::json;
using Clock = std::chrono::steady_clock;

extern char** environ;

namespace {

constexpr std::size_t LongestAnswer = 16 << 20;
constexpr int StopInterval = 20;               // milliseconds between two looks at the stop mark
constexpr std::chrono::seconds StoppedTime(3); // for the answer that nobody waits for any more, at least

// Writes the id into the caller's object. dump() escapes line breaks inside strings, so the one
// added here is the only one; invalid UTF-8 is replaced, where the default would throw.
std::string textOf(json& question, long long id)
{
    question["id"] = id;
    return question.dump(-1, ' ', false, json::error_handler_t::replace) + '\n';
}

} // namespace

bool isProgram(const platform::Path& file)
{
    std::error_code error;
    return std::filesystem::is_regular_file(file, error) && access(file.c_str(), X_OK) == 0;
}

ServerProcess::ServerProcess(platform::Path program, std::vector<std::string> arguments)
    : program(std::move(program)), arguments(std::move(arguments))
{}

ServerProcess::~ServerProcess()
{
    end();
}

void ServerProcess::end()
{
    const std::lock_guard hold(turn);
    kill();
}

void ServerProcess::close()
{
    // Set before waiting for turn, so that a running exchange() can see it, return and let end()
    // have the lock.
    closed = true;
    end();
}

bool ServerProcess::start()
{
    // A socket instead of pipes: writing to a server that has ended is an error then, not a signal.
    int ends[2];
    if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0)
        return false;
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, ends[1], STDIN_FILENO);
    posix_spawn_file_actions_adddup2(&actions, ends[1], STDOUT_FILENO);
    // A group of its own, so that it ends with everything that it has started.
    // What a server says of its troubles.
    if (const char* trace = CtraceApi::File())
        posix_spawn_file_actions_addopen(&actions, STDERR_FILENO, trace, O_WRONLY | O_APPEND | O_CREAT, 0600);
    posix_spawnattr_t attributes;
    posix_spawnattr_init(&attributes);
    // Group 0 gives the child a group with its own process id, which is why kill() can signal
    // -process.
    posix_spawnattr_setflags(&attributes, POSIX_SPAWN_SETPGROUP);
    posix_spawnattr_setpgroup(&attributes, 0);

    std::string path = program.string();
    std::vector<std::string> copies = arguments;
    std::vector<char*> values = {path.data()};
    for (std::string& argument : copies)
        values.push_back(argument.data());
    values.push_back(nullptr);
    pid_t started = -1;
    const int error = posix_spawn(&started, path.c_str(), &actions, &attributes, values.data(), environ);
    posix_spawnattr_destroy(&attributes);
    // The parent's copy of the child's end is closed next, after a failure too: while it is open,
    // recv() cannot report that the server has ended.
    posix_spawn_file_actions_destroy(&actions);
    ::close(ends[1]);
    if (error) {
        ::close(ends[0]);
        TRACE_LINE(TraceLevel::Error,
                   "translation server " + path + " does not start: " + std::strerror(error));
        return false;
    }
    fcntl(ends[0], F_SETFL, O_NONBLOCK);
    toServer = fromServer = ends[0];
    process = started;
    // Half a line from the last server would spoil the first answer of this one.
    received.clear();
    startedAt = Clock::now();
    hasAnswered = false;
    ++starts;
    return true;
}

void ServerProcess::kill()
{
    // What was written ahead went to the process that ends here, so it must not count as sent to
    // the next.
    ahead = {};
    if (process < 0)
        return;
    ::close(fromServer);
    toServer = fromServer = -1;
    ::kill(-process, SIGKILL);
    ::kill(process, SIGKILL); // when it has left its group
    while (waitpid(process, nullptr, 0) < 0 && errno == EINTR)
        ;
    process = -1;
}

// Uses the text written ahead only if it is the same to the byte, id included, and keeps its sent
// count so that exchange() goes on from there. Otherwise its id is used up: with lastId 4 and
// question 5 written, lastId becomes 5, the new question gets 6, and answer 5 is passed over.
ServerProcess::Line ServerProcess::lineOf(json& question)
{
    std::string text = textOf(question, lastId + 1);
    const Line written = std::exchange(ahead, {});
    if (written.sent == 0)
        return {std::move(text)};
    if (written.text == text)
        return written;
    // Something else is asked: the server owes an answer that nobody waits for.
    if (!written.isSent())
        kill(); // half a question cannot be taken back
    if (answeredId == lastId)
        due = Clock::now() + StoppedTime;
    ++lastId;
    return {textOf(question, lastId + 1)};
}

int ServerProcess::ask(json question, json& answer, int timeOut, const std::atomic<bool>* stop,
                       const json* next)
{
    const std::lock_guard hold(turn);
    // An idle server may have ended since the last question; that is nobody's failure.
    if (process >= 0) {
        // Peeking leaves a waiting byte for later; 0 means that the other end is closed. This
        // comes before lineOf(), since kill() drops what was written ahead to the dead server.
        char byte = 0;
        if (recv(fromServer, &byte, 1, MSG_PEEK | MSG_DONTWAIT) == 0)
            kill();
    }
    Line line = lineOf(question);
    const bool isNew = process < 0;
    if (closed || (isNew && !start()))
        return failure = EngineResult::NotStarted;
    ++lastId;
    if (isNew)
        answeredId = lastId - 1; // it owes no other answer
    if (next) {
        json following = *next;
        ahead.text = textOf(following, lastId + 1);
    }
    int result = exchange(line, answer, timeOut, stop);
    const bool failed = result != EngineResult::Ok && result != EngineResult::Stopped;
    // Perhaps not for this question: an older one has no answer, or the server was ending already.
    if (failed && (answeredId + 1 < lastId || (!isNew && result == EngineResult::ServerEnded))) {
        // One more try with a new server: the whole line goes out again under the same id, nothing
        // is ahead, and timeOut begins anew.
        kill();
        answeredId = lastId - 1;
        line.sent = 0;
        result = start() ? exchange(line, answer, timeOut, stop) : EngineResult::NotStarted;
    }
    failure = result == EngineResult::Stopped ? int(EngineResult::Ok) : result;
    if (failure) {
        TRACE_LINE(TraceLevel::Error,
                   "translation server " + program.string() + " was ended, code " + std::to_string(result));
        kill();
    }
    return result;
}

bool ServerProcess::wasSilent() const
{
    return failure == EngineResult::TimedOut;
}

int ServerProcess::readAnswers(json& answer)
{
    for (std::size_t end; (end = received.find('\n')) != std::string::npos;) {
        json message = json::parse(received.begin(), received.begin() + static_cast<std::ptrdiff_t>(end),
                                   nullptr, false);
        received.erase(0, end + 1);
        const json id = message.is_object() ? message.value("id", json()) : json();
        if (!id.is_number_integer() || id.get<long long>() > lastId)
            return EngineResult::BadAnswer;
        answeredId = std::max(answeredId, id.get<long long>());
        if (!std::exchange(hasAnswered, true))
            startTime = Clock::now() - startedAt;
        if (id.get<long long>() == lastId) {
            // Later lines stay in received. The answer to the question written ahead is found
            // there by the next exchange(), when lastId has reached its id.
            answer = std::move(message);
            return EngineResult::Ok;
        }
    }
    return received.size() > LongestAnswer ? EngineResult::BadAnswer : EngineResult::Busy;
}

void ServerProcess::send(Line& line)
{
    const ssize_t count =
        ::send(toServer, line.text.data() + line.sent, line.text.size() - line.sent, MSG_NOSIGNAL);
    if (count > 0)
        line.sent += static_cast<std::size_t>(count);
}

int ServerProcess::exchange(Line& line, json& answer, int timeOut, const std::atomic<bool>* stop)
{
    const Clock::time_point deadline = Clock::now() + std::chrono::milliseconds(timeOut);
    // With nothing older owed, this question's deadline counts. Otherwise due keeps the older
    // limit: with 3 s left there and 10 s here, silence gives TimedOut after 3 s, and ask() tries
    // a new server.
    if (answeredId + 1 == lastId)
        due = deadline;
    while (true) {
        if (const int result = readAnswers(answer); result != EngineResult::Busy)
            return result;
        if (answeredId + 1 == lastId)
            due = deadline;
        const Clock::time_point now = Clock::now();
        if (now >= deadline)
            return EngineResult::TimedOut;
        if (closed || (stop && *stop)) {
            if (line.sent > 0 && !line.isSent())
                kill(); // half a question cannot be taken back
            // An unsent question frees its id. A sent one leaves an answer owed, and due may only
            // move closer: with startTime 5 s to at most 5 s from now, with 1 s to 3 s. Before the
            // first answer it stays.
            if (line.sent == 0)
                --lastId; // it was never asked
            else if (hasAnswered)
                due = std::min(due, now + std::max<Clock::duration>(StoppedTime, startTime));
            return EngineResult::Stopped;
        }

        // The line ahead waits for the whole current one, or the two would mix. An empty Line
        // counts as sent; asking for POLLOUT then would wake poll() at once, over and over.
        Line& writing = line.isSent() ? ahead : line;
        pollfd ready{fromServer, static_cast<short>(POLLIN | (writing.isSent() ? 0 : POLLOUT)), 0};
        // Rounded up, so that the last 0.4 ms waits 1 ms instead of spinning at 0; not below 0,
        // which would make poll() wait without limit.
        const long long left =
            std::max(std::chrono::ceil<std::chrono::milliseconds>(std::min(due, deadline) - now).count(), 0L);
        poll(&ready, 1, static_cast<int>(stop ? std::min<long long>(left, StopInterval) : left));
        // A late answer may have come in time, while nobody read.
        if (now >= due && !(ready.revents & (POLLIN | POLLHUP | POLLERR)))
            return EngineResult::TimedOut;
        if (ready.revents & POLLOUT)
            send(writing);
        if (ready.revents & (POLLIN | POLLHUP | POLLERR)) {
            char block[65536];
            const ssize_t count = recv(fromServer, block, sizeof block, 0);
            if (count > 0)
                received.append(block, static_cast<std::size_t>(count));
            else if (count == 0 || (errno != EAGAIN && errno != EINTR))
                return EngineResult::ServerEnded;
        }
    }
}
