/*
 * Passes the engine's callbacks to event handlers and turns what they leave in the arguments into
 * return codes. Each callback here fills an argument record and gives it to Ask, with a small
 * function that reads the answer.
 */
#include "transmem/models/callback_listener.h"

#include "transmem/models/tm_entry.h"

#include <algorithm>
#include <cstring>

namespace mavo {

namespace {

// 1 has two meanings: Importing returns it to replace the stored entry, Translating to say that
// there is no translation.
constexpr int GoOn = 0, OverwriteStored = 1, NotTranslated = 1;

// Takes a reference of its own, since the engine keeps owning the one it passed in.
std::shared_ptr<TmEntry> wrapEntry(mvtm::TMEntry* entry)
{
    return entry ? std::make_shared<TmEntry>(ShareEngineObject(entry)) : nullptr;
}

} // namespace

template <class Args, class Answer>
int TmCallbackListener::Ask(Event<Args>& event, Args args, const Answer& answer)
{
    // Nothing may be thrown through the engine.
    try {
        try {
            event.Raise(this, args);
            return answer(args);
        } catch (const Exception& failure) {
            // A fresh record, without line or entries. Answers written into it are not read: the
            // engine gets Aborted in any case. The outer catch takes what this second call throws
            // and whatever is no Exception.
            Args report;
            report.Error = failure;
            event.Raise(this, report);
        }
    } catch (...) {
    }
    return mvtm::Aborted;
}

int TmCallbackListener::IsAbort()
{
    return Ask(IsAbortEvent, {}, [](const auto& args) { return args.Abort ? int(mvtm::Aborted) : GoOn; });
}

int TmCallbackListener::Progress(int percent)
{
    return Ask(ProgressEvent, {.Percent = percent},
               [](const auto& args) { return args.Abort ? int(mvtm::Aborted) : GoOn; });
}

int TmCallbackListener::Importing(int code, std::uint32_t lineLow, std::uint32_t lineHigh,
                                  const char16_t* line, mvtm::TMEntry* imported, mvtm::TMEntry* stored)
{
    TmImportingEventArgs args{.Code = code, .LineNumber = std::int64_t(lineHigh) << 32 | lineLow};
    if (line)
        args.LineText = line;
    args.Entry = wrapEntry(imported);
    args.ExistingEntry = wrapEntry(stored);
    return Ask(ImportingEvent, std::move(args), [](const TmImportingEventArgs& answered) {
        // Continue is true at first and wins, so a handler must clear it for Overwrite to count.
        if (answered.Continue)
            return GoOn;
        return answered.Overwrite ? OverwriteStored : int(mvtm::Aborted);
    });
}

int TmCallbackListener::Translating(int source, int target, std::intptr_t reserved1, const char16_t* text,
                                    std::intptr_t reserved2, std::uint32_t bufferSize, char16_t* buffer,
                                    std::intptr_t reserved3, std::intptr_t reserved4, int* reserved5)
{
    TmTranslatingEventArgs args{.SourceLanguage = TmLanguageUtil::FromPrimaryLanguageId(source),
                                .TargetLanguage = TmLanguageUtil::FromPrimaryLanguageId(target),
                                .Reserved1 = reserved1,
                                .Text = text,
                                .Reserved2 = reserved2,
                                .Reserved3 = reserved3,
                                .Reserved4 = reserved4,
                                .Reserved5 = reserved5};
    return Ask(TranslatingEvent, std::move(args), [=](const TmTranslatingEventArgs& answered) {
        const std::u16string& translation = answered.Translation;
        // The size includes the closing null: three characters take 8 bytes. An empty translation
        // leaves the buffer as it was.
        if (!translation.empty() && buffer)
            std::memcpy(buffer, translation.c_str(),
                        std::min<std::size_t>(bufferSize, (translation.size() + 1) * sizeof(char16_t)));
        return answered.Succeeded ? answered.Result : NotTranslated;
    });
}

} // namespace mavo
