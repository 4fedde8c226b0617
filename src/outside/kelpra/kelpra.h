// Messages to the user and the trace file.
//
// Everything the program says goes through CmsgApi: status line, boxes, questions and beeps. Logic calls it
// from any thread; what is seen is up to the MessagePresenter that the windows install (without one, messages
// are only recorded). A test installs a RecordingPresenter, prepares the answers and reads what was said.
// Texts with outside data in them are arguments or literal texts, never formats.
#pragma once

#include "platform/files/path.h"

#include <deque>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

// Bits of the display kind. The low digit is the severity.
namespace MessageKind {
enum : unsigned {
    Information = 0,
    Warning = 1,
    Error = 2, // severities
    StatusLine = 0x100,
    Box = 0x200,
    Question = 0x400, // Yes and No
    Beep = 0x2000,    // alone, with an empty text: only the sound
};
}

enum class MessageId : int; // the list is in message_ids.h, for those who name a message

// One value for a message's text. Narrow texts are code page 932; a path keeps its own name.
class MessageArgument
{
public:
    MessageArgument(std::string_view cp932);
    MessageArgument(const std::string& cp932) : MessageArgument(std::string_view(cp932)) {}
    MessageArgument(const char* cp932) : MessageArgument(std::string_view(cp932)) {}
    MessageArgument(std::u16string text) : text(std::move(text)) {}
    MessageArgument(const platform::Path& path);
    template <class Integer, class = std::enable_if_t<std::is_integral_v<Integer>>>
    MessageArgument(Integer number) : MessageArgument(std::string_view(std::to_string(number)))
    {}
    const std::u16string& value() const { return text; }

private:
    std::u16string text;
};

struct Message
{
    unsigned kind = 0;
    int number = 0; // 0 for a literal text
    std::u16string text;
};

class MessagePresenter
{
public:
    enum class Answer { Ok = 1, Cancel = 2, Yes = 6, No = 7 };
    virtual ~MessagePresenter() = default;
    // `window` is the owner's handle, a QWidget* for the program's own presenter, or null.
    virtual Answer show(void* window, const Message&) = 0;
};

class RecordingPresenter : public MessagePresenter
{
public:
    Answer show(void* window, const Message&) override;
    void prepare(Answer answer); // for the next questions, in order; Yes when none is prepared
    std::vector<Message> shown() const;
    void clear();

private:
    mutable std::mutex guard;
    std::vector<Message> messages;
    std::deque<Answer> answers;
};

class CmsgApi
{
public:
    static CmsgApi& instance();
    // Returns the presenter that was there; the caller keeps the new one alive until it is replaced.
    MessagePresenter* setPresenter(MessagePresenter*);

    void Display(void* window, unsigned kind, MessageId, std::initializer_list<MessageArgument> = {});
    void Display(void* window, unsigned kind, std::u16string literalText);
    void Beep();
    // The answer to the last question of this thread.
    MessagePresenter::Answer GetResultCode() const;
    // Shows a question and tells whether the answer was Yes.
    [[nodiscard]] bool Ask(void* window, MessageId, std::initializer_list<MessageArgument> = {});

    // The message for a result code of the translation engine (src/outside/morvane/morvane.h); none for a
    // code that has no text of its own. At level 3 the engine cannot work at all, and a run ends.
    struct EngineMessage
    {
        std::optional<MessageId> id;
        int level = 2;
    };
    static EngineMessage GetId(int engineResult);

    static int Number(MessageId);
    static std::u16string LoadString(MessageId, std::initializer_list<MessageArgument> = {});

    // While confirmations are off (batch work), boxes do not block: they go into the log file with the name
    // of the file at work, and questions answer Yes.
    void ControlConfirm(bool off, const platform::Path& logFile = {});
    void SetControlConfirmFileName(const platform::Path& fileAtWork);

    struct State;

private:
    CmsgApi();
    std::unique_ptr<State> state;
};

enum class TraceLevel { Error = 1, Warning = 2, Information = 4, Detail = 8 };

// The trace file, which the environment variable EDITOR_TRACE names; off without it. A line holds time,
// thread, level, place and text. Users send the file to others: no text of a document, typed key, password or
// address with its query belongs there.
class CtraceApi
{
public:
    static const char* File(); // null: off
    static void Write(TraceLevel, const char* sourceFile, int line, std::string_view utf8);
};

#define TRACE_LINE(level, utf8)                                                                              \
    do {                                                                                                     \
        if (CtraceApi::File())                                                                               \
            CtraceApi::Write(level, __FILE__, __LINE__, utf8);                                               \
    } while (false)
