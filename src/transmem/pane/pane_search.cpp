/*
 * Prepares a search from the settings, runs it over the memories and leaves results, languages and
 * failures in public members. The constructor fills the parameters and connects the searcher's
 * events to the stop flag, the translation and the list of failures. Run() then finds the
 * memories, searches and sorts. Errors derived from std::exception end up in the failures instead
 * of leaving Run().
 */
#include "transmem/pane/pane_search.h"

#include "platform/text/cp932.h"
#include "transmem/application/trans_mem_app.h"
#include "transmem/models/app.h"
#include "transmem/pane/result_order.h"
#include "transmem/search/search_setting.h"
#include "transmem/text/pattern_tags.h"

using mavo::TmLanguage;

// Keeps an exception of the program's own type with its content; others are reduced to their
// message, read as UTF-8.
mavo::Exception ToException(const std::exception& failure)
{
    const auto* own = dynamic_cast<const mavo::Exception*>(&failure);
    return own ? *own : mavo::Exception(platform::fromUtf8(failure.what()));
}

PaneSearch::PaneSearch(Request request)
    : isHost(request.isHost), param(std::make_shared<mavo::TmSearchParam>()),
      translation(std::move(request.translator))
{
    const TmPaneSettings& settings = CTransMemApp::GetInstance().settings;
    const std::u16string query = platform::fromCp932(request.query);
    param->Query = mavo::PatternTagUtil::DetagText(query);
    // The language is detected from the query with its tags, while the search uses the text
    // without them.
    source = mavo::TmLanguageUtil::IsEnglishOrJapanese(request.language)
                 ? request.language
                 : mavo::TmLanguageUtil::DetectLanguage(query, true);
    target = source == TmLanguage::English ? TmLanguage::Japanese : TmLanguage::English;

    mavo::TmSearchSetting limits;
    param->Rate = limits.GetRate();
    param->Items = isHost ? 1 : limits.GetItems();
    sortBy = limits.GetSortBy();
    sortUserName = platform::fromCp932(settings.sortUserName);
    sortDocumentName = platform::fromCp932(settings.sortDocumentName);
    param->SearchTypes = isHost ? mavo::MakeHostSearchTypes(&settings, param->Query)
                                : mavo::MakeInteractiveSearchTypes(&settings, param->Query);
    param->SearchOptions =
        isHost ? mavo::MakeHostSearchOptions(&settings) : mavo::MakeInteractiveSearchOptions(&settings);

    // The searcher forgets requests from before its begin.
    param->SearchBegin.Connect([this](void*, mavo::TmSearchBeginEventArgs*) {
        // Repeats a stop that came before the search began, which would otherwise be lost.
        if (isStopped)
            searcher.RequestAbort();
    });
    param->SearchProgress.Connect(
        [this](void*, mavo::TmSearchProgressEventArgs* progress) { translation.Answer(*progress); });
    param->SearchComplete.Connect([this](void*, mavo::TmSearchCompleteEventArgs* end) {
        if (end->Error)
            failures.push_back(*end->Error);
    });
}

void PaneSearch::Run()
try {
    if (param->Query.empty() || !mavo::Sadrel::GetInstance().IsLoaded())
        return;
    param->Memories = mavo::App::GetInstance().FindTmMemories(mavo::GetAllTmMemoryPermissions(), &failures);
    Search();
    // The languages stay exchanged after the second search, so Sort() and the readers of source
    // and target see the direction that was searched last.
    if (Count() == 0 && !isHost && !isStopped) {
        std::swap(source, target);
        Search();
    }
    if (Count() > 0 && !isHost)
        Sort();
} catch (const std::exception& failure) {
    failures.push_back(ToException(failure));
}

void PaneSearch::Search()
{
    param->SourceLanguage = source;
    param->TargetLanguage = target;
    results = searcher.Search(param);
    // Failures already collected, from finding the memories or from the completion event, are kept
    // and not replaced by the searcher's own list.
    if (failures.empty())
        failures = searcher.GetFailures();
}

void PaneSearch::Sort()
{
    // Needs results that are not null, so Run() calls this only when Count() is above zero.
    PutStoredFirst(*results);
    if (sortBy == mavo::TmSearchResultSortBy::Creator)
        SortRunsByCreator(*results, source, sortUserName);
    else if (sortBy == mavo::TmSearchResultSortBy::DocumentName)
        SortRunsByDocument(*results, source, sortDocumentName);
    else
        SortRunsByDate(*results, source);
}

void PaneSearch::Stop()
{
    // The flag is set before the abort. If the search begins only after the abort, the handler of
    // its begin still finds the flag and asks again.
    isStopped = true;
    searcher.RequestAbort();
}

void PaneSearch::Cancel()
{
    // The search is stopped first, so that it is already told to end when the wait for a
    // translation is released. The last call keeps finished from running for a pane that is going
    // away.
    Stop();
    translation.Cancel();
    calls.cancel();
}
