// Searches the memories for a text.
//
//     const auto param = std::make_shared<TmSearchParam>();
//     param->Memories = memories;
//     param->Query = query;
//     param->SearchTypes = MakeInteractiveSearchTypes(application, query);
//     param->SearchOptions = MakeInteractiveSearchOptions(application);
//     const std::shared_ptr<TmResults> results = searcher.Search(param);
//
// A search runs to its end on the thread that asks for it, and its events are raised there. Any other thread
// may stop it with RequestAbort(). One searcher does one search at a time.
#pragma once

#include "client/project/models/event.h"
#include "transmem/models/tm_memory.h"
#include "transmem/search/tm_result.h"

#include <atomic>
#include <optional>

namespace mavo {

class TmCallbackListener;
struct TmIsAbortEventArgs;
struct TmProgressEventArgs;
struct TmTranslatingEventArgs;

struct TmSearchBeginEventArgs
{
    std::optional<Exception> Error;
};

// Either a report of progress, or the engine's wish for a machine translation: then everything from `Result`
// on is set, and the handler writes its answer there (see TmTranslatingEventArgs).
struct TmSearchProgressEventArgs
{
    std::optional<Exception> Error;
    std::optional<double> Progress; // percent
    std::optional<int> Result;
    std::optional<bool> Succeeded;
    std::optional<TmLanguage> SourceLanguage, TargetLanguage;
    std::optional<std::intptr_t> Reserved1;
    std::optional<const char16_t*> Text;
    std::optional<std::intptr_t> Reserved2;
    std::optional<std::u16string> Translation;
    std::optional<std::intptr_t> Reserved3, Reserved4;
    std::optional<int*> Reserved5;
};

struct TmSearchCompleteEventArgs
{
    std::optional<Exception> Error;
    bool Succeeded = false;
    std::shared_ptr<TmResults> Results;
};

// What is searched for, and how.
struct TmSearchTerms
{
    TmLanguage SourceLanguage = TmLanguage::English, TargetLanguage = TmLanguage::Japanese;
    std::vector<TmSearchType> SearchTypes;     // an empty list searches nothing
    std::vector<TmSearchOption> SearchOptions; // likewise; {None} for none
    double Rate = 70;                          // the least score, in percent
    std::u16string Query;
    std::int32_t Items = 100; // the most hits; -1 for all
};

struct TmSearchParam : TmSearchTerms
{
    std::shared_ptr<TmMemories> Memories;
    Event<TmSearchBeginEventArgs> SearchBegin;
    Event<TmSearchProgressEventArgs> SearchProgress;
    Event<TmSearchCompleteEventArgs> SearchComplete;
};

class TmSearcher : public NotifyPropertyChanged
{
public:
    // Null when nothing was searched or the search failed: SearchComplete tells why.
    std::shared_ptr<TmResults> Search(std::shared_ptr<TmSearchParam> param);
    // Ends the running search at the engine's next question, which comes many times a second.
    void RequestAbort() { abortRequest = true; }
    bool IsBusy() const { return isBusy; }
    // Memories that the last search had to leave out because they cannot be read, each named with the reason.
    const std::vector<Exception>& GetFailures() const { return failures; }

private:
    void Execute();
    std::shared_ptr<TmCallbackListener> MakeListener();
    void SearchMemories(const std::vector<platform::Path>& paths);
    void OnIsAbort(TmIsAbortEventArgs& args);
    void OnProgress(TmProgressEventArgs& args);
    void OnTranslating(TmTranslatingEventArgs& args);

    std::shared_ptr<TmSearchParam> param;
    std::atomic<bool> abortRequest = false, isBusy = false;
    std::optional<Exception> listenerError;
    std::vector<Exception> failures;
    std::shared_ptr<TmResults> results;
};

// One search through the process's engine; null when there is nothing to search. Memories that cannot be read
// are left out and named in `failures`; every other failure is thrown.
std::shared_ptr<TmResults> SearchTmMemories(const std::vector<platform::Path>& paths,
                                            const TmSearchTerms& terms,
                                            const std::shared_ptr<TmCallbackListener>& listener = nullptr,
                                            std::vector<Exception>* failures = nullptr);

// The entry of the memory that has the same text in both languages; null when there is none.
std::shared_ptr<TmEntry> FindExactTmEntry(const std::shared_ptr<TmMemory>& memory,
                                          const std::shared_ptr<TmEntry>& entry, TmLanguage source,
                                          TmLanguage target);

} // namespace mavo
