// The pane's searches, and those of the editor.
#include "transmem/pane/tm_frame.h"

#include "platform/text/cp932.h"
#include "transmem/application/trans_mem_app.h"
#include "transmem/models/command.h"
#include "transmem/models/memory_commands.h"
#include "transmem/models/string_resources.h"
#include "transmem/text/pattern_analyzer.h"
#include "transmem/text/position_maps.h"

#include <QThreadPool>

using mavo::TmLanguage;

namespace {

// Searches come in two forms that share the search pointer, through which Stop reaches the running
// one. The pane's own go through StartSearch to the thread pool and return by the finished
// callback to FinishSearch, which fills the grid and closes with EndSearch. Those of the editor
// run inside the HostSearch call and hand back a translation with its match positions. For a pane
// search, Started must be followed by one Ended, and EndSearch is the place that sends it.
constexpr int SearchingText = 110, StoppedText = 164;
constexpr std::size_t MostRanges = 32; // the editor's phrase limit

PaneSearchKind currentKind()
{
    return PaneSearchKind(CTransMemApp::GetInstance().settings.searchKind);
}

std::u16string number(int value)
{
    return platform::fromUtf8(std::to_string(value));
}

std::u16string statusText(int count, bool isStopped)
{
    // A stopped search without hits reads like a completed one. With 3 hits the count is followed
    // by the stopped text or by the completed text.
    if (count <= 0)
        return u"見つかりません。";
    return isStopped ? number(count) + u" 件目で" + mavo::LoadStringResource(StoppedText)
                     : number(count) + u" 件を検索しました。";
}

std::vector<std::int16_t> positionList(const mavo::TmResult& hit, TmLanguage language)
{
    const std::u16string text = hit.GetText(language);
    const mavo::PosLenW2A bytes(text);
    // Ranges count UTF-16 units, but the list holds byte positions, so each range is converted.
    std::vector<std::int16_t> positions = {0};
    for (const mavo::TmRange& range : hit.GetMatchRanges(language)) {
        // The first element is the number of ranges, and each range adds three more: 0, first and
        // last. Places 4 to 8 and 10 to 12 give {2, 0, 4, 8, 0, 10, 12}. At the limit of 32 the
        // list has 97 elements, and an empty text gives {0}.
        if (text.empty() || std::size_t(positions[0]) == MostRanges)
            break;
        const mavo::ByteRange place = bytes.Range(range.offset, range.length);
        positions.insert(positions.end(), {0, std::int16_t(place.first), std::int16_t(place.last)});
        ++positions[0];
    }
    return positions;
}

} // namespace

// The editor may have changed the settings since the last search.
void CTMFrame::EnsureInitialized()
{
    ShowStatusText(u"翻訳メモリを使用するために準備中です。しばらくお待ちください...");
    CTransMemApp::GetInstance().LoadSettings();
    mavo::CommandInvoker::InvokeCommand(std::make_shared<mavo::LoadSadrelCommand>());
}

std::shared_ptr<PaneSearch> CTMFrame::MakeSearch(const std::string& query, bool isHost, CMorvaneBase* engine)
{
    return std::make_shared<PaneSearch>(
        PaneSearch::Request{.query = query,
                            .language = language,
                            .isHost = isHost,
                            .translator = {.callback = translationCallback,
                                           .data = translationData,
                                           .notificationWindow = notificationWindow,
                                           .pane = this,
                                           .engine = engine}});
}

// The editor is told of every begin and of its end, whatever happens between them.
std::shared_ptr<PaneSearch> CTMFrame::StartSearch(PaneSearchKind kind)
{
    // Returning before the Started notice keeps the notices in pairs, as the running search will
    // send its own Ended.
    if (search)
        return nullptr;
    TmPaneSettings& settings = CTransMemApp::GetInstance().settings;
    settings.searchKind = int(kind);
    // A keyword search leaves the types of the editor's searches as they were.
    if (kind != PaneSearchKind::Keyword)
        settings.hostTypes =
            kind == PaneSearchKind::Exact ? TmTranslationType::Exact : TmTranslationType::Similar;
    Notify(TmSearchNotify::Started);
    std::optional<mavo::Exception> failed;
    try {
        EnsureInitialized();
        ShowStatusText(mavo::LoadStringResource(SearchingText));
        grid->ClearResults();
        const std::string query = kind == PaneSearchKind::Keyword ? pair->GetKeywords() : GetSourceText();
        // A query of nothing but blanks counts as empty. It falls through to EndSearch, whose
        // empty status also clears the texts shown above.
        if (!platform::trimText(query).empty()) {
            search = MakeSearch(std::string(platform::trimText(query)), false, nullptr);
            // The callback and the lock are in place before the search is returned, because
            // SearchInBackground hands it to another thread straight away. EndSearch takes the
            // lock off again.
            search->finished = [this] { FinishSearch(); };
            pair->SetLocked(true);
            return search;
        }
    } catch (const std::exception& failure) {
        failed = ToException(failure);
    }
    // The search is ended before the failure is shown, so the editor does not wait for the user to
    // close a message.
    EndSearch({});
    if (failed)
        DisplayException(*failed);
    return nullptr;
}

void CTMFrame::SearchInBackground(PaneSearchKind kind)
{
    // The task holds its own share of the search, which therefore lives until the run is over
    // whatever becomes of the pane's pointer.
    if (const auto started = StartSearch(kind))
        QThreadPool::globalInstance()->start([started] { started->RunAndReport(); });
}

void CTMFrame::FinishSearch()
{
    // EndSearch lets go of the member, and this method is called from a callback stored in the
    // search. The local share keeps both alive until the return.
    const std::shared_ptr<PaneSearch> finished = search;
    std::vector<mavo::Exception> failures = finished->failures;
    try {
        if (finished->Count() > 0)
            ShowResults(*finished);
    } catch (const std::exception& failure) {
        // A failure to show results joins those of the search instead of leaving, so that
        // EndSearch is reached in any case.
        failures.push_back(ToException(failure));
    }
    EndSearch(statusText(finished->Count(), finished->IsStopped()));
    const QPointer<CTMFrame> self = this; // the user may close the window behind a message
    for (const mavo::Exception& failure : failures)
        if (self)
            DisplayException(failure);
}

void CTMFrame::ShowResults(const PaneSearch& finished)
{
    // Needs at least one hit, which FinishSearch has checked.
    translationType = mavo::ToHostTranType(finished.results->At(0));
    grid->SetResults(finished.results, finished.source, finished.target);
    grid->SelectSide(1, 1);
    const std::u16string translation = finished.results->At(0)->GetText(finished.target);
    // The best hit's text replaces the translation box, except after a keyword search or when the
    // text is empty.
    if (currentKind() != PaneSearchKind::Keyword && boxes[0] && !translation.empty())
        SetBoxText(platform::toCp932(translation).text, PaneSide::Translation);
}

void CTMFrame::EndSearch(const std::u16string& status)
{
    // The pointer and the lock are cleared before the notice goes out, so an editor that answers
    // Ended with a new search is not turned away by StartSearch.
    search.reset();
    pair->SetLocked(false);
    ShowStatusText(status);
    Notify(TmSearchNotify::Ended);
}

void CTMFrame::Stop()
{
    if (!search)
        return;
    // This asks the search to stop but keeps the pointer, so the pane stays busy until the search
    // has really returned.
    search->Stop();
    ShowStatusText(u"ユーザーにより中断されました。");
}

// The editor runs its own search command, which comes back as TMSearchExact() and its like.
void CTMFrame::RequestHostSearch()
{
    // The kind travels in the bits above the low byte: kind 2 sends 512 plus the Search code.
    if (!search)
        Notify(CTransMemApp::GetInstance().settings.searchKind * 256 + TmSearchNotify::Search);
}

// The editor goes on translating without the memory, and its next message takes the place of this one.
void CTMFrame::TellOnce(const mavo::Exception& failure)
{
    // The insert succeeds just the first time a message text appears, so repeats are passed on as
    // not new. The queued call lets the editor's search return first, and it is dropped if the
    // pane is destroyed meanwhile.
    const bool isNew = toldFailures.insert(failure.Message()).second;
    QMetaObject::invokeMethod(
        this, [this, failure, isNew] { DisplayException(failure, isNew); }, Qt::QueuedConnection);
}

CTMFrame::HostHit CTMFrame::HostSearch(CMorvaneBase* engine, const std::string& query, int types)
{
    if (query.empty())
        return {};
    CTransMemApp::GetInstance().settings.hostTypes = types;
    // The local share keeps the search alive during Run, even if the pane and its pointer are gone
    // by the end.
    const auto running = MakeSearch(query, true, engine);
    search = running;
    const QPointer<CTMFrame> self = this; // while the search waits for a translation, everything can happen
    running->Run();
    // After this return no member may be touched, since the pane no longer exists.
    if (!self)
        return {};
    search.reset();
    // Just the first failure is told, and none after a stop.
    if (!running->failures.empty() && !running->IsStopped())
        TellOnce(running->failures.front());
    if (running->Count() == 0)
        return {};
    const std::shared_ptr<mavo::TmResult> hit = running->results->At(0);
    translationType = mavo::ToHostTranType(hit);
    std::string translation = platform::toCp932(hit->GetText(running->target)).text;
    // The very sentence that a pattern was made from has the pattern itself for a translation.
    if (mavo::PatternAnalyzer().StripTags(translation) > 0)
        return {translation, {0}, {0}};
    return {translation, positionList(*hit, running->source), positionList(*hit, running->target)};
}
