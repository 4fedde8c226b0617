// The memory module as the editor has it: a library that is loaded at the start and made ready by a thread of
// its own, at once, or with the first memory command, as the settings say.
//
// The application makes the one object, lends it to the windows, and has it end its work before they go.
#pragma once

#include "client/data/settings/settings_ports.h"
#include "client/frames/memory_access.h"
#include "client/tool/sharing/memory_files.h"
#include "client/trm/memory/memory_exports.h"
#include "client/trm/run/run_frame.h"

#include <QObject>
#include <QThread>

#include <atomic>
#include <functional>
#include <memory>

class CdataAppParam;

class CtrmAccessManage : public QObject,
                         public MemoryAccess,
                         public MemoryFiles,
                         private TranslationMemory,
                         private MemoryDisplayPort
{
    Q_OBJECT
public:
    // The module that the settings name. Null: it is missing or lacks a function.
    static std::unique_ptr<CtrmAccessManage> Load(CdataAppParam& settings);
    ~CtrmAccessManage() override;

    // What the program's start does of Init(). False: the module cannot be used.
    [[nodiscard]] bool initAtStart();
    // Once the sharing of files has begun: the module then knows which memories are shared.
    void shareMemories();
    // Shared memories of the user's list that the sharing of files does not know yet enter its own.
    void RegisterSharedDBs();
    void ReloadSharedDBNames() override;
    // Stops a search and waits for all threads, with windows alive: before the first of them goes.
    void endWork();

    void Init() override;
    bool IsReady() override { return isReady; }
    bool Create(QWidget& host, QWidget& mainWindow) override;
    void TMResizeWindow(int x, int y, int width, int height) override;
    void SetActiveDocument(const std::u16string& title, int direction) override;

    bool TMEnableUpdateCmdUI(CommandId id) override;
    void TMExecCommand(CommandId id) override;

    void SearchExact() override { search("SearchExact", module.TMSearchExact); }
    void SearchKeyword() override { search("SearchKeyword", module.TMSearchKeyword); }
    void SearchFuzzy() override { search("SearchFuzzy", module.TMSearchFuzzy); }
    void TMStop() override { module.TMStop(); }
    TranslationMemory* sentences() override { return this; }

    void TMAddSentencePair() override { module.TMAddSentencePair(); }
    void TMDeleteSentencePair() override { module.TMDeleteSentencePair(); }
    void TMPatternTag() override { module.TMPatternTag(); }
    void TMPatternNumberTag() override { module.TMPatternNumberTag(); }
    void TMPatternDetag() override { module.TMPatternDetag(); }
    void TMImportDialog() override { module.TMImportDialog(); }
    void TMExportDialog() override { module.TMExportDialog(); }
    void TMPreferenceDialog() override { module.TMPreferenceDialog(); }

    void TMSetSentencePair(const Pair&, bool isHuman) override;
    std::optional<Pair> adoptPair() override;
    bool BeginRegistration() override;
    std::vector<Registration> TMAddSentencePairsDirect(std::span<const NewPair> pairs) override;
    bool EndRegistration() override;

    int TMCloseAllDB() override { return module.TMCloseAllDB(); }
    int TMReopenAllDB() override { return module.TMReopenAllDB(); }
    int TMCloseAllUserDB() override;
    int TMReopenAllUserDB() override { return module.TMReopenAllUserDB(); }
    int TMSetDBNameAtPath(const platform::Path&, const std::string& name,
                          const std::string& comment) override;

protected:
    // For editions whose module exports more.
    using BindMore = std::function<bool(const platform::Module&, const char*& missing)>;
    static std::optional<MemoryExports> LoadExports(const CdataAppParam& settings,
                                                    const BindMore& bindMore = {});
    CtrmAccessManage(CdataAppParam& settings, const MemoryExports& module);

private:
    // A thread that has ended may still have its signal on the way, and stays until that has come.
    struct DeleteLater
    {
        void operator()(QThread* thread) const { thread->deleteLater(); }
    };
    using Worker = std::unique_ptr<QThread, DeleteLater>;
    Worker startWorker(std::function<void()> work, void (CtrmAccessManage::*ended)());
    void waitForWork();
    void startInitThread();
    void initEnded();
    void searchEnded();
    void setReady(bool isInitialised);
    void search(const char* name, int (*operation)());
    void applyDocument();

    bool isBusy() const override { return searcher != nullptr; }
    std::optional<Hit> TMSrch2(CMorvaneBase& engine, const std::string& source, int matches) override;

    void SetFonts(const platform::FontRecord& japanese, const platform::FontRecord& european) override;

    void setResultFont();

    CdataAppParam& settings;
    const MemoryExports module;
    bool isReady = false;
    Worker initialiser;
    std::atomic<bool> isInitialised = false; // by that thread
    Worker searcher;                         // while a search runs

    std::u16string documentTitle;
    int direction = 0;
};
