// One search of the pane or of the editor, from its query to its results.
//
// Made in the thread of the windows, where it reads the user's settings; Run() works in any thread and uses
// no window. Stop() may come from any thread and at any time, also before Run().
#pragma once

#include "transmem/pane/host_translation.h"

class PaneSearch
{
public:
    struct Request
    {
        std::string query;         // code page 932
        mavo::TmLanguage language; // of the query; else it is found out
        bool isHost = false;       // for TMSrch(): the best hit alone, and only in this language
        HostTranslator translator = {};
    };
    explicit PaneSearch(Request request);

    // A search of the pane that finds nothing is made once more in the other language.
    void Run();
    void Stop();
    void Cancel(); // for when the pane goes
    void SetTranslated() { translation.SetDone(); }

    // Afterwards
    std::shared_ptr<mavo::TmResults> results; // null when no search was possible
    mavo::TmLanguage source, target;
    std::vector<mavo::Exception> failures; // memories that were left out, or why there are no results
    int Count() const { return results ? int(results->Count()) : 0; }
    bool IsStopped() const { return isStopped; }

    // Runs in the thread of the windows after RunAndReport(), unless the search was cancelled.
    std::function<void()> finished;
    void RunAndReport()
    {
        Run();
        (void)calls.run(finished);
    }

private:
    void Search();
    void Sort();

    const bool isHost;
    const std::shared_ptr<mavo::TmSearchParam> param;
    mavo::TmSearchResultSortBy sortBy;
    std::u16string sortUserName, sortDocumentName;
    mavo::TmSearcher searcher;
    HostTranslation translation;
    platform::GuiCalls calls;
    std::atomic<bool> isStopped = false;
};

// What went wrong, for the user; not everything that fails has a text of its own.
mavo::Exception ToException(const std::exception& failure);
