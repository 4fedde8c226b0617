// The translation memory module, as the rest of the editor uses it. The editor's memory commands go through
// it, and translation runs ask it for sentences. Init() makes the module ready, and waits for that; most
// operations may only be called then. GUI thread only. Texts are code page 932.
#pragma once

#include "platform/window/command_id.h"

#include <optional>
#include <span>
#include <string>
#include <vector>

class QWidget;
class TranslationMemory;

class MemoryAccess
{
public:
    virtual ~MemoryAccess() = default;

    virtual void Init() = 0;
    virtual bool IsReady() = 0;

    // The pane. These two do not wait for Init().
    virtual bool Create(QWidget& host, QWidget& mainWindow) = 0; // inside the host
    virtual void TMResizeWindow(int x, int y, int width, int height) = 0;

    // What entries are registered with, and which languages the pane has. May be told at any time.
    virtual void SetActiveDocument(const std::u16string& title, int direction) = 0;

    // The module's own commands; see the end of command_ids.h. Their state may be asked at any time: a
    // command may be what the module is made ready for.
    virtual bool TMEnableUpdateCmdUI(CommandId id) = 0;
    virtual void TMExecCommand(CommandId id) = 0;

    // Searches run by themselves; the main window hears of their start and end (search_notification.h).
    virtual void SearchExact() = 0;
    virtual void SearchKeyword() = 0;
    virtual void SearchFuzzy() = 0;
    virtual void TMStop() = 0;
    // For translation runs (run/run_frame.h), once the module is initialised; null: it has none.
    virtual TranslationMemory* sentences() { return nullptr; }

    virtual void TMAddSentencePair() = 0;
    virtual void TMDeleteSentencePair() = 0;
    virtual void TMPatternTag() = 0;
    virtual void TMPatternNumberTag() = 0;
    virtual void TMPatternDetag() = 0;
    virtual void TMImportDialog() = 0;
    virtual void TMExportDialog() = 0;
    virtual void TMPreferenceDialog() = 0;

    // The pane's sentence pair. An empty text leaves the pane's as it is.
    struct Pair
    {
        std::string source, translation;
    };
    virtual void TMSetSentencePair(const Pair&, bool isHuman) = 0;
    // The pane's pair, which the user takes over. None: it has no translation.
    virtual std::optional<Pair> adoptPair() = 0;

    // Many pairs at once, between BeginRegistration() and EndRegistration(). When that is refused, the user
    // has been told why.
    [[nodiscard]] virtual bool BeginRegistration() = 0;
    enum class Registration { Done, Exists, Failed };
    struct NewPair : Pair
    {
        bool isHuman = true;
    };
    // In one step, which takes little longer than one pair alone.
    virtual std::vector<Registration> TMAddSentencePairsDirect(std::span<const NewPair> pairs) = 0;
    // False, after a message: nobody but this user has the pairs.
    [[nodiscard]] virtual bool EndRegistration() = 0;

    // So that other programs can change the files. 0: done.
    virtual int TMCloseAllDB() = 0;
    virtual int TMReopenAllDB() = 0;
};
