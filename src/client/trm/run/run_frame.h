// What a translation run needs around it: the document's window, and the translation memory. The document
// frame implements the first and the memory module's binding the second; fakes do in tests. All calls come
// from the GUI thread.
#pragma once

#include "client/trm/run/translation_status.h"
#include "outside/morvane/morvane.h"
#include "platform/window/command_id.h"

#include <chrono>
#include <optional>
#include <string>

class CqvDeskEdit;

// Bits of a search of the memory, and of what it found.
namespace MemoryMatch {
enum : int {
    Exact = 0x01,
    Similar = 0x02,
    Pattern = 0x04,
    PartialExact = 0x200,
    PartialPattern = 0x400,
    AutomaticPattern = 0x1000,
};
}

class TranslationMemory
{
public:
    virtual ~TranslationMemory() = default;

    virtual bool isBusy() const = 0; // with a search of its own pane
    struct Hit
    {
        int match = 0;
        std::string translation;
        EnginePhrases phrases; // of the translation: what a pattern took over unchanged
    };
    // Comes back with the answer. The module may have words translated by `engine`, and events may be handled
    // meanwhile.
    virtual std::optional<Hit> TMSrch2(CMorvaneBase& engine, const std::string& source, int matches) = 0;
    virtual void TMStop() = 0; // the search comes back soon, without a hit
};

// Where translations come from; the document's settings.
struct TranslationSources
{
    int memoryMatches = 0;       // 0: the memory is not asked
    bool isMemoryOnly = false;   // the engine translates nothing
    bool memoryWithKind = false; // also when a sentence has a translation kind
    std::chrono::milliseconds engineTimeOut{0};
};

class RunFrame
{
public:
    virtual ~RunFrame() = default;

    virtual CqvDeskEdit& edit() = 0; // the pane that had the focus last
    virtual DtrsStatus& status() = 0;
    virtual TranslationSources sources() const = 0;
    virtual TranslationMemory* memory() = 0; // initialised; null without the module

    virtual CMorvaneBase* engine() = 0;        // null before the window has a connection
    virtual int completionCommand() const = 0; // what the engine posts with its answer
    virtual void setTranslating(bool on) = 0;  // in the engine access, and the animated tab
    virtual bool releaseEngine() = 0;          // unless the window keeps it; true when it was released
    virtual void startResponseTimer(std::chrono::milliseconds) = 0; // comes back once as OnTimeOut()
    virtual void stopResponseTimer() = 0;
    virtual void postNext() = 0; // comes back as OnNext(), from the event loop

    virtual bool isActive() const = 0; // the user's window now
    virtual void activate() = 0;
    virtual void ShowProgress(int position, int range, const std::u16string& text) = 0;
    struct BatchFile
    {
        int number = 0, count = 0;
    };
    // Of files that are translated one after another, the one in the window now; none: no count.
    virtual BatchFile batchFile() const { return {}; }
    virtual void animateTab(bool /*on*/) {} // as while the document is translated
    // A box, once the run is over or waits: nothing may happen to the window within a call of the run.
    virtual void showError(const std::u16string& text) = 0;
    struct RunEnd
    {
        bool stopped = false; // by the user
        int sentence =
            0; // the only one of a run that Translate started: readings and back-translation follow
    };
    virtual void runEnded(const RunEnd&) = 0; // the last call of a run; the next one may start here
};
