// A memory module that notes what it is asked to do.
#pragma once

#include "client/frames/memory_access.h"

#include <string>
#include <vector>

class FakeMemory : public MemoryAccess
{
public:
    std::vector<std::string> calls;
    bool ready = false;
    CommandId disabled{};
    TranslationMemory* known = nullptr;

    void Init() override { ready = true; }
    bool IsReady() override { return ready; }
    void Create(QWidget&) override {}
    bool TMEnableUpdateCmdUI(CommandId id) override { return id != disabled; }
    void TMExecCommand(CommandId) override {}
    void SearchExact() override { calls.emplace_back("exact"); }
    void SearchKeyword() override { calls.emplace_back("keyword"); }
    void SearchFuzzy() override { calls.emplace_back("similar"); }
    void TMStop() override { calls.emplace_back("stop"); }
    TranslationMemory* sentences() override { return known; }
    void TMAddSentencePair() override { calls.emplace_back("add"); }
    void TMDeleteSentencePair() override { calls.emplace_back("delete"); }
    void TMPatternTag() override {}
    void TMPatternNumberTag() override {}
    void TMPatternDetag() override {}
    void TMImportDialog() override { calls.emplace_back("import"); }
    void TMExportDialog() override {}
    void TMPreferenceDialog() override {}
    void SetActiveDocName() override {}
    int TMCloseAllDB() override { return 0; }
    int TMReopenAllDB() override { return 0; }
};
