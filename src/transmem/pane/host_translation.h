// Asks the editor for a machine translation that a running search needs, on the thread of the search, and
// waits for it: through the editor's callback when it has set one, else through its notification window.
#pragma once

#include "platform/window/gui_calls.h"
#include "transmem/api/orlam_exports.h"
#include "transmem/search/searcher.h"

#include <QPointer>
#include <QWidget>

#include <condition_variable>

class CMorvaneParam;

struct HostTranslator
{
    TmTranslationCallback* callback = nullptr;
    void* data = nullptr;
    QPointer<QWidget> notificationWindow; // may only be read in the thread of the windows
    QWidget* pane = nullptr;              // which gets the answer
    CMorvaneBase* engine = nullptr;       // the editor's, handed back with each request
};

class HostTranslation
{
public:
    explicit HostTranslation(HostTranslator host) : host(std::move(host)) {}

    void Answer(mavo::TmSearchProgressEventArgs& request);
    void SetDone(); // the editor has answered
    void Cancel();  // nobody waits any more
    struct Text
    {
        int result = 0;
        std::string text;
    };
    // Texts may be null. The tables have room for TmPositionListSize values.
    Text HostTranslate(const char* text, const char* pattern, std::int16_t* textPhrases,
                       std::int16_t* translationPhrases);

private:
    int RequestHostTranslation(std::unique_ptr<CMorvaneParam>& request);
    void WaitForAnswer();

    const HostTranslator host;
    platform::GuiCalls calls;
    std::mutex guard;
    std::condition_variable changed;
    bool isDone = false, isCancelled = false;
};
