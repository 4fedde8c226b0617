// Access to the translation engine.
//
// The application has one CMorvaneManage. It gives every window that translates a connection, which carries
// out requests. Behind it stands a server program that the editor starts itself (docs/translation-server.md);
// a server that hangs, ends or writes nonsense costs one request, with a result code, and the next one finds
// a fresh server.
//
// Request, what the caller sets, and (->) what it reads from the same parameter:
//
// - Lock, UnLock, BreakTranslate
// - Attributes: SetAttributeMode
// - Specification: SetAttributeModeTranSpec
// - Translate with a command id: SetTranslateOriginalText, SetTranslatePhraseOrg -> nothing yet
// - Translate without one: the same, SetTranslateMaxSol -> GetTranslateTexts, GetTranslateNSol and the rest
// - TranslateResult: nothing, or SetTranslateNSol and SetTranslateSolNo -> GetTranslateText,
// GetTranslateInfo,
//   GetTranslatePhraseTrs
// - SetEquiv: SetEquivText, SetEquivTranslateInfo, SetEquivPhraseOrg, SetEquivPhraseTrs
// - FindEquiv: SetEquivWhichStart -> GetEquiv
// - Equivalents, PartsOfSpeech: SetWord -> GetWordList, IsAllList, IsCanLearn
// - ChangeEquivalent, ChangePartOfSpeech: SetEquivChangeData with an index in that list
//   -> GetTranslateText, GetTranslateInfo, GetEquivPhraseOrg; result code Unchanged when it cannot be used
// - Learn: SetLearnWord, to forget a word also SetWord
// - Dictionaries: SetDictList -> result code RefusedDictionary less the index of the one that cannot be used
// - ClassifyDictionary, CreateDictionary, DictionaryProperties: SetDictionaryData -> GetDictionaryData
// - FindUnknownWord: SetFindUnknownWord -> result code above 0 when found, GetFindUnknownWordStartPos,
//   GetFindUnknownWordLength, GetDictionaryText
// - GuessEquivalents: SetGuessAllEquiv -> GetEquivArray
// - SearchDictionary: SetSentenceSearchDictionary -> GetEquivArray, GetDictionaryLines
//
// One translated sentence: Translate with a command id comes back at once; when the engine has answered, the
// client is told once, for failures too; TranslateResult then gives the result or the failure's code. The
// result stays the current sentence: FindEquiv and the requests after it work on it, or on the one that
// SetEquiv handed over last.
#pragma once

#include "outside/morvane/engine_parameter.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

enum class EngineRequest : int {
    Lock = 3,
    UnLock = 4,
    Attributes = 7,
    Specification = 8,
    Translate = 9,
    TranslateResult = 10,
    SetEquiv = 12,
    BreakTranslate = 13,
    FindEquiv = 14,
    Equivalents = 15,
    ChangeEquivalent = 16,
    PartsOfSpeech = 17,
    ChangePartOfSpeech = 18,
    Learn = 19,
    Dictionaries = 20,
    ClassifyDictionary = 28,
    CreateDictionary = 29,
    DictionaryProperties = 30,
    FindUnknownWord = 31,
    GuessEquivalents = 33,
    SearchDictionary = 34,
};

// Negative: the request failed. CmsgApi::GetId has a message for each.
namespace EngineResult {
enum : int {
    Ok = 0,
    Found = 1,
    Unchanged = 2,           // the sentence would lose something with this choice; it stays as it is
    Busy = -104,             // another translation is on; try again in a moment
    NoResult = -105,         // TranslateResult without a translation before it
    Stopped = -106,          // by BreakTranslate
    NotStarted = -110,       // the server program is missing or cannot be started
    TimedOut = -111,         // the server did not answer in time and was ended
    ServerEnded = -112,      // the server ended before it answered
    BadAnswer = -113,        // the server wrote something else than an answer
    NotSupported = -114,     // this server cannot do that
    NotTranslatable = -1000, // the sentence; it may go in two parts
    NoWord = -1001,          // no such word number
    PhraseNotTranslatable = -1002,
    TooComplex = -1003,
    NoEquiv = -1012, // this place has no corresponding word
    TooLong = -3000,
    RefusedDictionary = -4020, // and below, to -4039: less the index in the list
    DictionaryFailed = -4100,  // it could not be read, made or written
};
constexpr int LastRefusedDictionary = RefusedDictionary - 19;
} // namespace EngineResult

// Who asks the engine: a window, known by its address. It must stay until CMorvaneManage::Release().
class MorvaneClient
{
public:
    virtual ~MorvaneClient() = default;
    // The engine has answered the request with this command id. Called from any thread: post the command to
    // the window's own event loop and come back at once.
    virtual void postEngineCommand(int command) = 0;
};

class CMorvaneBase
{
public:
    virtual ~CMorvaneBase() = default;
    // False: refused or failed, see GetResultCode().
    virtual bool Request(EngineRequest, CMorvaneParam* = nullptr) = 0;
    // This sentence will probably be the next one, or one of the next, to be translated with a command id.
    // The engine may begin with it when it has nothing else to do, so that it need not wait for the window.
    // Until UnLock or BreakTranslate; no answer comes before the request itself.
    virtual void expect(const CMorvaneParam& /*sentence*/) {}
    virtual int GetResultCode() const = 0;
    virtual int GetEngineType() const = 0; // the direction
};

// A row of the server table. The path is relative to the installation, as a stored text.
struct DengineSet
{
    int kind = DirectionEJ;
    std::string programId;
    std::string path;
};

class CMorvaneManage
{
public:
    // Several servers: every connection has its own, and all translate at once. One server: the connections
    // of a direction share it, and one of them can translate at a time.
    enum class Servers { One, Several };
    using ConnectionFactory =
        std::function<std::unique_ptr<CMorvaneBase>(int direction, MorvaneClient&, int timeOut)>;

    explicit CMorvaneManage(Servers = Servers::Several);
    // With connections of the caller's making, for tests.
    explicit CMorvaneManage(ConnectionFactory, Servers = Servers::Several);
    ~CMorvaneManage();
    CMorvaneManage(const CMorvaneManage&) = delete;
    CMorvaneManage& operator=(const CMorvaneManage&) = delete;

    bool IsMultiServer() const;
    // Time-outs are milliseconds. False when a direction has no server program; `forcedStart` also starts
    // them.
    [[nodiscard]] bool Init(const platform::Path& systemFolder, int timeOut, bool forcedStart,
                            const std::vector<DengineSet>& servers);
    void Term();                                       // ends all servers; connections stay valid and fail
    std::string GetEngineVersion(int direction) const; // code page 932

    // The client's connection, made at the first call and valid until Release(). A time-out of 0 is that of
    // Init(). Null before Init().
    CMorvaneBase* Connect(int direction, MorvaneClient*, int timeOut, bool onlyWindow);
    // The client does not need a server now; one of its own ends. A later request finds one by itself.
    void DisConnect(MorvaneClient*);
    void Release(MorvaneClient*);

    // Whether a client keeps its server when its run ends.
    void SetActivate(int direction, MorvaneClient*, bool);
    bool IsActivate(MorvaneClient*) const;
    // Whether a run of the client is on.
    void SetAction(int direction, MorvaneClient*, bool);
    bool IsAction(int direction, MorvaneClient*) const;
    // Whether the engine can be used now; the count is that of the runs in this direction.
    bool IsUse(int direction, int* actions = nullptr) const;
    // The client's last request found no working server.

private:
    struct State;
    std::unique_ptr<State> state;
};
