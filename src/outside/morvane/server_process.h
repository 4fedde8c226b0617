// A translation server: a program of its own that answers one JSON message a line on its standard streams.
//
// It is started with the first question and again after it ended. Whatever it does, ask() comes back: a
// server that is silent too long, ends, or writes something else than an answer is ended, and the caller gets
// the code for it. Answers to earlier questions, which come late, are passed over. Needs no event loop.
//
// The question that is likely to follow can be written ahead, so that the server goes on with it while the
// caller reads the answer before. Only the very next question can be that one: what is asked in between may
// change the answer.
#pragma once

#include "platform/files/path.h"

#include <nlohmann/json_fwd.hpp>

#include <atomic>
#include <chrono>
#include <mutex>
#include <string>
#include <vector>

bool isProgram(const platform::Path& file); // one that can be started

class ServerProcess
{
public:
    ServerProcess(platform::Path program, std::vector<std::string> arguments);
    ~ServerProcess(); // ends the server
    ServerProcess(const ServerProcess&) = delete;
    ServerProcess& operator=(const ServerProcess&) = delete;

    // One question at a time; others wait for their turn. Ends early when `stop` becomes true. The result is
    // an EngineResult: Ok, or why there is no answer. `next` is written ahead; null: nothing is.
    int ask(nlohmann::json question, nlohmann::json& answer, int timeOut,
            const std::atomic<bool>* stop = nullptr, const nlohmann::json* next = nullptr);
    // Changes with every start: what the server was told before is forgotten.
    int generation() const { return starts; }
    bool wasSilent() const; // the last question found no working server, for lack of an answer
    void end();             // until the next question
    void close();           // for good: every question fails

private:
    struct Line
    {
        std::string text;
        std::size_t sent = 0;
        bool isSent() const { return sent == text.size(); }
    };

    bool start();
    Line lineOf(nlohmann::json& question); // with the next id; perhaps it was written ahead
    int exchange(Line& line, nlohmann::json& answer, int timeOut, const std::atomic<bool>* stop);
    void send(Line&);
    int readAnswers(nlohmann::json& answer); // Ok, or Busy while there is none
    void kill();

    const platform::Path program;
    const std::vector<std::string> arguments;
    std::mutex turn;
    std::string received; // not yet read
    Line ahead;           // what may be asked next
    int toServer = -1, fromServer = -1;
    int process = -1;
    std::atomic<bool> closed = false;
    long long lastId = 0, answeredId = 0;
    // When the oldest question without an answer should have had one. A stopped question has little time
    // left: the next one waits behind it, and the server may hang. But no less time than a new start takes.
    std::chrono::steady_clock::time_point due, startedAt;
    std::chrono::steady_clock::duration startTime; // until the first answer
    bool hasAnswered = false;
    std::atomic<int> starts = 0;
    std::atomic<int> failure = 0; // of the last question: an EngineResult
};
