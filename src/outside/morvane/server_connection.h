// A window's connection, with a server program behind it.
//
// Settings are kept here and told to the server before the first question after each change and each start,
// so that a server may end at any time. Only a thread of the connection's own speaks with the servers. The
// caller shows a window: it waits a moment for an answer and no longer, and not at all for a server that has
// just been silent.
#pragma once

#include "outside/morvane/background.h"
#include "outside/morvane/morvane.h"
#include "outside/morvane/sentence_record.h"
#include "outside/morvane/server_process.h"
#include "outside/morvane/user_engine.h"

#include <nlohmann/json.hpp>

#include <atomic>
#include <deque>
#include <future>
#include <memory>
#include <mutex>
#include <optional>

// The programs of one connection, or of all connections of a direction.
struct EngineServers
{
    EngineServers(const platform::Path& program, const std::string& direction,
                  std::shared_ptr<UserEngines> userEngines);
    ~EngineServers() { giveEngineBack(); }

    // The user's own, for translations alone; or null. Kept from the first call until it is given back.
    std::shared_ptr<UserEngine> takeEngine();
    void giveEngineBack();

    ServerProcess dictionary; // the shipped server

    std::timed_mutex turn; // settings and the question after them belong together
    const void* toldBy = nullptr;
    int toldVersion = -1, toldGeneration = -1;

    std::mutex guard;
    const void* lockedBy = nullptr;

private:
    const std::shared_ptr<UserEngines> userEngines;
    std::mutex engineGuard;
    std::shared_ptr<UserEngine> engine;
};

class ServerConnection : public CMorvaneBase
{
public:
    ServerConnection(int direction, MorvaneClient* client, int timeOut,
                     std::shared_ptr<EngineServers> servers);
    ~ServerConnection() override; // stops a translation; the client is not called any more

    bool Request(EngineRequest, CMorvaneParam* = nullptr) override;
    void expect(const CMorvaneParam& sentence) override;
    int GetResultCode() const override { return result; }
    int GetEngineType() const override { return direction; }
    void close(); // requests for the server fail from now on
    // Ends the dictionary server until the next request and lets others have the user's engine; not for
    // servers that others use too.
    void rest();

private:
    struct Question
    {
        nlohmann::json message; // to the server
        std::string source;
        EnginePhrases phrases;
        int settingsVersion = 0;
        bool operator==(const Question&) const = default;
    };
    struct Answer
    {
        int code = EngineResult::NoResult;
        nlohmann::json solutions;
        bool isUserEngines = false;
    };

    struct Task
    {
        Question question;
        std::atomic<bool> begun = false, stopped = false, done = false;
        std::atomic<int> command = 0; // what the client waits for; 0: nothing, or it was posted
        Answer answer;                // once it is done
        std::promise<void> end;
    };

    int run(EngineRequest, CMorvaneParam&);
    // Server
    int ask(const nlohmann::json& question, nlohmann::json& answer); // for a window
    // In the connection's thread, with a time limit in milliseconds
    int askServer(const nlohmann::json& question, nlohmann::json& answer, int limit,
                  const std::atomic<bool>& stop, const nlohmann::json* next = nullptr);
    int tellSettings(int limit, const std::atomic<bool>& stop);
    void tellSettingsSoon();
    Answer translated(const Task&, const Task* next);
    std::shared_ptr<Task> nextExpected() const; // with the guard held; null: none
    void runNextTask();
    void finish(Task&);
    // Requests
    int lock();
    void unlock();
    int specify(const CMorvaneParam::TranSpec&);
    int useDictionaries(const CMorvaneDataDictList&);
    std::optional<Question> questionOf(const CMorvaneParam&); // none: too many phrases
    std::shared_ptr<Task> start(Question);
    std::shared_ptr<Task> takeExpected(const Question&);
    void forgetExpected();
    int translate(CMorvaneParam&);
    int giveResult(CMorvaneParam&);
    void stopTranslation();
    void stopAll();
    bool isTranslating() const { return task && !task->done && !task->stopped; }
    int setEquiv(const CMorvaneParam&);
    int findEquiv(CMorvaneParam&) const;
    int listWords(CMorvaneParam&, bool classes, nlohmann::json* entries = nullptr);
    int changeWord(CMorvaneParam&, bool partOfSpeech);
    int reword(int word, const nlohmann::json& choice);
    nlohmann::json questionAbout(int word, const char* request) const;
    bool isUnknown(const std::string& word);
    int learn(const CMorvaneParam&);
    int findUnknown(CMorvaneParam&);
    int findTerms(CMorvaneParam&, bool inTranslation);

    const int direction, timeOut;
    MorvaneClient* const client;
    const std::shared_ptr<EngineServers> servers;
    int result = EngineResult::Ok;
    int locks = 0;

    std::mutex settingsGuard;
    nlohmann::json settings = nlohmann::json::object(); // as the server gets them
    int settingsVersion = 0;
    std::atomic<bool> isTellingSoon = false;

    std::mutex tasksGuard;      // held to change these two, and by the connection's thread to read them
    std::shared_ptr<Task> task; // the last translation; null before the first
    std::deque<std::shared_ptr<Task>> expected;

    // Ends what the connection's thread does besides translations; every rest() leaves a new one.
    std::shared_ptr<std::atomic<bool>> stopped = std::make_shared<std::atomic<bool>>(false);

    std::optional<SentenceRecord> current;
    int equivalentsOption = 0; // of the last list of equivalents, for the choice that follows
    bool learns = false;

    Background worker; // last, so that it ends before what it uses
};
