// What the engine asks and reports during a search, an import or an export, as events.
//
// Make one for each operation of the engine, connect handlers and pass it on. Handlers run on the thread that
// called the engine and write their answers into the arguments; without a handler everything goes on. When a
// handler throws, the operation ends, and the same event is raised once more with the exception in `Error`.
#pragma once

#include "client/project/models/event.h"
#include "client/project/models/exception.h"
#include "engine/include/engine_api.h"
#include "transmem/models/languages.h"

#include <optional>

namespace mavo {

class TmEntry;

struct TmIsAbortEventArgs
{
    std::optional<Exception> Error;
    bool Abort = false;
};

struct TmProgressEventArgs
{
    std::optional<Exception> Error;
    bool Abort = false;
    int Percent = 0;
};

// Something in an imported file that cannot be taken over as it is. With neither answer the import ends.
struct TmImportingEventArgs
{
    std::optional<Exception> Error;
    bool Continue = true;   // pass over it; an equal entry stays as it is
    bool Overwrite = false; // the imported entry takes the place of the equal one
    int Code = 0;           // mvtm::EntryExists, or why it cannot be read
    std::int64_t LineNumber = 0;
    std::u16string LineText;
    std::shared_ptr<TmEntry> Entry, ExistingEntry; // may be null
};

// The engine wants a machine translation. The reserved values go through unchanged.
struct TmTranslatingEventArgs
{
    std::optional<Exception> Error;
    int Result = 0;
    bool Succeeded = true; // cleared by a handler that cannot translate
    TmLanguage SourceLanguage, TargetLanguage;
    std::intptr_t Reserved1 = 0;
    const char16_t* Text = nullptr;
    std::intptr_t Reserved2 = 0;
    std::u16string Translation; // the answer
    std::intptr_t Reserved3 = 0, Reserved4 = 0;
    int* Reserved5 = nullptr;
};

class TmCallbackListener final : public mvtm::TMCallback
{
public:
    Event<TmIsAbortEventArgs> IsAbortEvent;
    Event<TmProgressEventArgs> ProgressEvent;
    Event<TmImportingEventArgs> ImportingEvent;
    Event<TmTranslatingEventArgs> TranslatingEvent;

    std::int64_t ReplacedCharacters = 0; // of an export that is complete

    int IsAbort() override;
    int Progress(int percent) override;
    int Importing(int code, std::uint32_t lineLow, std::uint32_t lineHigh, const char16_t* line,
                  mvtm::TMEntry* imported, mvtm::TMEntry* stored) override;
    // `bufferSize` is taken for a number of bytes.
    int Translating(int source, int target, std::intptr_t reserved1, const char16_t* text,
                    std::intptr_t reserved2, std::uint32_t bufferSize, char16_t* buffer,
                    std::intptr_t reserved3, std::intptr_t reserved4, int* reserved5) override;
    void Exported(std::int64_t replacedCharacters) override { ReplacedCharacters = replacedCharacters; }

private:
    // The answer to the engine for what the handlers left in `args`.
    template <class Args, class Answer> int Ask(Event<Args>& event, Args args, const Answer& answer);
};

} // namespace mavo
