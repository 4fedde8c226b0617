// An engine connection that answers from a script, for the tests of everything that translates.
//
//     ScriptedEngine engine(DirectionEJ, &window);
//     engine.translates("Hello.", "こんにちは。"_932);
//     engine.prepare(EngineRequest::Dictionaries, EngineResult::RefusedDictionary - 1);
//     …
//     EXPECT_EQ(engine.count(EngineRequest::Lock), 1);
//
// What the script does not name succeeds and changes nothing. A translation's completion goes to the client
// at once, which posts it; with `holdAnswers` it waits for answerNow(), as from a slow server.
#pragma once

#include "outside/morvane/morvane.h"

#include <deque>
#include <map>
#include <utility>

// Plays the engine without any server: Request first records what it was sent, then uses up a
// prepared answer of that kind if there is one, and only otherwise falls back on its own
// behaviour. For Translate that means looking the source up among the scripted sentences and
// keeping the match as the current one. With a command id the client is told and fetches the text
// by TranslateResult; without one the text comes back in the same call.
class ScriptedEngine : public CMorvaneBase
{
public:
    explicit ScriptedEngine(int direction, MorvaneClient* client = nullptr)
        : direction(direction), client(client)
    {}

    using Fill = std::function<void(CMorvaneParam&)>;
    // The answer to the next request of this kind; several are used up in order.
    void prepare(EngineRequest request, int code, Fill fill = {})
    {
        prepared[request].push_back({code, std::move(fill)});
    }
    // Every translation of this source ends so.
    void translates(std::string source, std::string translation, int code = EngineResult::Ok,
                    std::string info = {}, EnginePhrases phrases = {})
    {
        CMorvaneParam answer;
        answer.SetTranslateTexts({std::move(translation)});
        answer.SetTranslateInfo(std::move(info));
        answer.SetTranslatePhraseTrs(std::move(phrases));
        // A second script for the same source replaces the first.
        sentences[std::move(source)] = {code, std::move(answer)};
    }

    bool holdAnswers = false;
    void answerNow()
    {
        // The id is cleared before the client is told, so each held command is posted at most
        // once. Without a client it is dropped.
        if (const int command = std::exchange(waiting, 0); command && client)
            client->postEngineCommand(command);
    }

    struct Seen
    {
        EngineRequest request;
        CMorvaneParam parameter;
    };
    std::vector<Seen> seen;
    int count(EngineRequest request) const
    {
        return static_cast<int>(std::ranges::count(seen, request, &Seen::request));
    }

    bool Request(EngineRequest request, CMorvaneParam* parameter = nullptr) override
    {
        // The copy is taken before an answer is filled in, so tests see the parameter as it was
        // sent.
        seen.push_back({request, parameter ? *parameter : CMorvaneParam()});
        // A prepared answer replaces the whole behaviour: for Translate, neither the current
        // sentence nor the waiting command changes, and the client is not told.
        if (std::deque<Answer>& answers = prepared[request]; !answers.empty()) {
            const Answer answer = std::move(answers.front());
            // Taken off the queue before the fill runs, so a fill may itself prepare further
            // answers.
            answers.pop_front();
            if (answer.fill && parameter)
                answer.fill(*parameter);
            return finish(answer.code);
        }
        if (request == EngineRequest::Translate && parameter)
            return translate(*parameter);
        if (request == EngineRequest::TranslateResult && parameter)
            return giveResult(*parameter);
        // Drops a held completion, so a later answerNow() posts nothing.
        if (request == EngineRequest::BreakTranslate)
            waiting = 0;
        return finish(EngineResult::Ok);
    }
    void expect(const CMorvaneParam& sentence) override
    {
        expected.push_back(sentence.GetTranslateOriginalText());
    }
    std::vector<std::string> expected;
    int GetResultCode() const override { return result; }
    int GetEngineType() const override { return direction; }

private:
    struct Answer
    {
        int code = EngineResult::Ok;
        Fill fill;
    };
    using Sentence = std::pair<int, CMorvaneParam>;

    bool finish(int code)
    {
        result = code;
        // Codes from 0 up count as success: Unchanged, 2, gives true, Busy, -104, gives false.
        return code >= 0;
    }
    bool translate(CMorvaneParam& parameter)
    {
        const auto found = sentences.find(parameter.GetTranslateOriginalText());
        // A source that the script does not know fails as NotTranslatable, which shows up a text
        // the test did not expect.
        current = found == sentences.end() ? Sentence{EngineResult::NotTranslatable, {}} : found->second;
        if (!parameter.GetTranslateCmdID())
            return giveResult(parameter);
        waiting = parameter.GetTranslateCmdID();
        if (!holdAnswers)
            answerNow();
        // Ok even for a sentence scripted to fail; its code comes with TranslateResult.
        return finish(EngineResult::Ok);
    }
    bool giveResult(CMorvaneParam& parameter)
    {
        const auto& [code, answer] = current;
        // After a failure the parameter keeps the texts it came with.
        if (code >= 0) {
            parameter.SetTranslateTexts(answer.GetTranslateTexts());
            parameter.SetTranslateNSol(static_cast<int>(answer.GetTranslateTexts().size()));
            parameter.SetTranslateInfo(answer.GetTranslateInfo());
            parameter.SetTranslatePhraseTrs(answer.GetTranslatePhraseTrs());
        }
        return finish(code);
    }

    int direction;
    MorvaneClient* client;
    std::map<EngineRequest, std::deque<Answer>> prepared;
    std::map<std::string, Sentence> sentences;
    // Until the first Translate that reaches the script, TranslateResult fails with NoResult.
    Sentence current{EngineResult::NoResult, {}};
    int waiting = 0, result = 0;
};
