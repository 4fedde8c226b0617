// A memory module that notes what it is asked to do.
#pragma once

#include "client/frames/memory_access.h"

#include <functional>
#include <map>
#include <string>
#include <vector>

// Tests set the public fields to choose the answers, and read the same object afterwards to see
// what happened. The searches, stopping, adding, deleting, importing and the end of a registration
// are noted in calls. Pairs written directly show up in steps and registered instead.
class FakeMemory : public MemoryAccess
{
public:
    std::vector<std::string> calls;
    bool ready = false;
    // The one command that is reported as not available.
    CommandId disabled{};
    TranslationMemory* known = nullptr;
    std::u16string document;
    std::optional<Pair> shown;
    bool isShownHuman = false, isWritable = true;
    std::map<std::string, bool> registered; // "source=translation", and whether a person translated it
    int steps = 0;                          // in which they were written
    // Runs in the middle of TMAddSentencePair(), where the real dialog would be open. The default
    // does nothing, because calling an empty std::function throws.
    std::function<void()> whileDialogIsOpen = [] {};

    void Init() override { ready = true; }
    bool IsReady() override { return ready; }
    bool Create(QWidget&, QWidget&) override { return true; }
    void TMResizeWindow(int, int, int, int) override {}
    void SetActiveDocument(const std::u16string& title, int) override { document = title; }
    bool TMEnableUpdateCmdUI(CommandId id) override { return id != disabled; }
    void TMExecCommand(CommandId) override {}
    void SearchExact() override { calls.emplace_back("exact"); }
    void SearchKeyword() override { calls.emplace_back("keyword"); }
    void SearchFuzzy() override { calls.emplace_back("similar"); }
    void TMStop() override { calls.emplace_back("stop"); }
    TranslationMemory* sentences() override { return known; }
    void TMAddSentencePair() override
    {
        calls.emplace_back("add");
        // Copied before the callback, which may set another pair: the one registered is the one
        // shown when the dialog opened. A pair has to be set beforehand, as an empty optional must
        // not be read.
        const Pair asked = *shown;
        whileDialogIsOpen();
        registered.emplace(asked.source + '=' + asked.translation, isShownHuman);
    }
    void TMDeleteSentencePair() override { calls.emplace_back("delete"); }
    void TMPatternTag() override {}
    void TMPatternNumberTag() override {}
    void TMPatternDetag() override {}
    void TMImportDialog() override { calls.emplace_back("import"); }
    void TMExportDialog() override {}
    void TMPreferenceDialog() override {}
    void TMSetSentencePair(const Pair& pair, bool isHuman) override
    {
        shown = pair;
        isShownHuman = isHuman;
    }
    // Gives back the pair set last, or nothing if none was set.
    std::optional<Pair> adoptPair() override { return shown; }
    bool BeginRegistration() override { return isWritable; }
    std::vector<Registration> TMAddSentencePairsDirect(std::span<const NewPair> pairs) override
    {
        // Counts calls, not pairs, so a test can see how the pairs were divided.
        ++steps;
        std::vector<Registration> results;
        // A source of more than 100 characters fails and is not stored, which gives tests a way to
        // provoke an error. A pair that is there already is reported as Exists and keeps its old
        // flag, since emplace() does not overwrite.
        for (const NewPair& pair : pairs)
            results.push_back(pair.source.size() > 100 ? Registration::Failed
                              : registered.emplace(pair.source + '=' + pair.translation, pair.isHuman).second
                                  ? Registration::Done
                                  : Registration::Exists);
        return results;
    }
    bool EndRegistration() override
    {
        calls.emplace_back("end");
        return isStored;
    }
    // When false, the end of the registration reports failure, although the pairs stay in
    // registered.
    bool isStored = true;
    int TMCloseAllDB() override { return 0; }
    int TMReopenAllDB() override { return 0; }
};
