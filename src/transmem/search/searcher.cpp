/*
 * Runs a search from the request to the completion event and passes the engine's callbacks on to
 * the caller's handlers. Execute() clears what the last search left, then starts the engine with a
 * listener whose events come back to OnIsAbort(), OnProgress() and OnTranslating(). These answer
 * with the abort flag, raise SearchProgress, and note an error that the listener reports, so that
 * Execute() can name it when the search fails. The free functions at the end work without a
 * searcher.
 */
#include "transmem/search/searcher.h"

#include "client/project/models/guards.h"
#include "transmem/models/callback_listener.h"
#include "transmem/models/error_texts.h"
#include "transmem/models/sadrel.h"
#include "transmem/models/tm_entry.h"

namespace mavo {

std::shared_ptr<TmResults> TmSearcher::Search(std::shared_ptr<TmSearchParam> request)
{
    if (!request)
        throw Exception(ErrorText::ArgumentNull());
    param = std::move(request);
    Execute();
    return results;
}

void TmSearcher::Execute()
{
    isBusy = true;
    const AutoFalse notBusy(isBusy);
    // An abort requested before this point is forgotten; only one that arrives later can stop this
    // search.
    abortRequest = false;
    listenerError.reset();
    failures.clear();
    results.reset();
    const std::vector<platform::Path> paths =
        param->Memories ? param->Memories->GetFilePaths() : std::vector<platform::Path>();
    // Without files the search ends here: no event is raised, and results stays null from the
    // reset above.
    if (paths.empty())
        return;

    TmSearchCompleteEventArgs end;
    try {
        // The member results is assigned only when the engine call returns, so after an exception
        // it is still null.
        SearchMemories(paths);
        end.Succeeded = true;
        end.Results = results;
    } catch (const Exception& failure) {
        // An error noted by a callback takes precedence over the exception that ended the search.
        end.Error = listenerError ? listenerError : failure;
    } catch (...) {
        end.Error = listenerError;
    }
    param->SearchComplete.Raise(this, end);
}

void TmSearcher::SearchMemories(const std::vector<platform::Path>& paths)
{
    const std::shared_ptr<TmCallbackListener> listener = MakeListener();
    TmSearchBeginEventArgs begin;
    param->SearchBegin.Raise(this, begin);
    results = SearchTmMemories(paths, *param, listener, &failures);
}

std::shared_ptr<TmCallbackListener> TmSearcher::MakeListener()
{
    auto listener = std::make_shared<TmCallbackListener>();
    // The handlers hold a bare this, so the listener must not be called once the searcher is gone.
    listener->IsAbortEvent.Connect([this](void*, TmIsAbortEventArgs* args) { OnIsAbort(*args); });
    listener->ProgressEvent.Connect([this](void*, TmProgressEventArgs* args) { OnProgress(*args); });
    listener->TranslatingEvent.Connect([this](void*, TmTranslatingEventArgs* args) { OnTranslating(*args); });
    return listener;
}

void TmSearcher::OnIsAbort(TmIsAbortEventArgs& args)
{
    if (args.Error)
        listenerError = args.Error;
    else
        args.Abort = abortRequest;
}

void TmSearcher::OnProgress(TmProgressEventArgs& args)
{
    if (args.Error) {
        listenerError = args.Error;
        return;
    }
    // The flag is read before the handlers run, so a handler that calls RequestAbort() stops the
    // search at a later question, not at this one.
    args.Abort = abortRequest;
    if (args.Abort)
        return;
    TmSearchProgressEventArgs progress;
    progress.Progress = args.Percent;
    param->SearchProgress.Raise(this, progress);
}

void TmSearcher::OnTranslating(TmTranslatingEventArgs& args)
{
    if (args.Error) {
        listenerError = args.Error;
        return;
    }
    // Progress stays unset, which lets a handler tell this request from a report of progress.
    TmSearchProgressEventArgs request{.Result = args.Result,
                                      .Succeeded = args.Succeeded,
                                      .SourceLanguage = args.SourceLanguage,
                                      .TargetLanguage = args.TargetLanguage,
                                      .Reserved1 = args.Reserved1,
                                      .Text = args.Text,
                                      .Reserved2 = args.Reserved2,
                                      .Translation = args.Translation,
                                      .Reserved3 = args.Reserved3,
                                      .Reserved4 = args.Reserved4,
                                      .Reserved5 = args.Reserved5};
    param->SearchProgress.Raise(this, request);
    // An answer that the handler leaves alone or clears keeps the value it had. Text and Reserved2
    // are input only and are not copied back.
    args.Result = request.Result.value_or(args.Result);
    args.Succeeded = request.Succeeded.value_or(args.Succeeded);
    args.SourceLanguage = request.SourceLanguage.value_or(args.SourceLanguage);
    args.TargetLanguage = request.TargetLanguage.value_or(args.TargetLanguage);
    args.Reserved1 = request.Reserved1.value_or(args.Reserved1);
    args.Translation = request.Translation.value_or(args.Translation);
    args.Reserved3 = request.Reserved3.value_or(args.Reserved3);
    args.Reserved4 = request.Reserved4.value_or(args.Reserved4);
    args.Reserved5 = request.Reserved5.value_or(args.Reserved5);
}

std::shared_ptr<TmResults> SearchTmMemories(const std::vector<platform::Path>& paths,
                                            const TmSearchTerms& terms,
                                            const std::shared_ptr<TmCallbackListener>& listener,
                                            std::vector<Exception>* failures)
{
    return Sadrel::GetInstance().Search(paths, terms, listener, failures);
}

std::shared_ptr<TmEntry> FindExactTmEntry(const std::shared_ptr<TmMemory>& memory,
                                          const std::shared_ptr<TmEntry>& entry, TmLanguage source,
                                          TmLanguage target)
{
    if (!memory || !entry)
        return nullptr;
    const std::u16string translation = entry->GetText(target);
    // The engine matches the source text; the translation is compared below. One source text may
    // have several translations, so a limit on the hits could cut off the wanted one. The options
    // need None, as an empty list searches nothing.
    const TmSearchTerms terms{.SourceLanguage = source,
                              .TargetLanguage = target,
                              .SearchTypes = {TmSearchType::Exact},
                              .SearchOptions = {TmSearchOption::None},
                              .Rate = 100,
                              .Query = entry->GetText(source),
                              .Items = -1};
    if (terms.Query.empty() || translation.empty())
        return nullptr;
    const std::shared_ptr<TmResults> results = SearchTmMemories({memory->GetFilePath()}, terms);
    for (std::size_t i = 0; results && i < results->Count(); ++i) {
        const std::shared_ptr<TmResult> result = results->At(i);
        for (unsigned k = 0; k < result->GetEntryCount(); ++k) {
            std::shared_ptr<TmEntry> stored = result->GetEntry(k);
            // The texts must be equal unit for unit, so a difference in case or spacing is no
            // match. The first equal entry wins.
            if (stored->GetText(target) == translation)
                return stored;
        }
    }
    return nullptr;
}

} // namespace mavo
