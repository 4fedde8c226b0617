// The memory engine, as the module uses it: the one place that loads it, and the memories that it has open.
//
// Whoever needs a memory asks for it at each use and keeps it only so long: another holder may close its path
// meanwhile, and a closed memory's files may be replaced. The object itself lives as long as somebody holds
// it. Safe from several threads. Operations that find no engine load it; LoadSadrelCommand says from where.
// Errors are exceptions, except where said otherwise.
#pragma once

#include "client/project/models/event.h"
#include "common/tm_module.h"
#include "transmem/models/engine_object.h"
#include "transmem/models/languages.h"
#include "transmem/models/memory_kinds.h"
#include "transmem/models/search_kinds.h"

#include <mutex>

namespace mavo {

class Exception;
class TmCallbackListener;
class TmEntry;
class TmResults;
struct TmSearchTerms;

struct TmMemoryOpenErrorEventArgs
{
    platform::Path FileName;
};

class Sadrel
{
public:
    static Sadrel& GetInstance();
    static void ReleaseInstance();

    // Raised before an open fails with its exception, on the thread that tried.
    Event<TmMemoryOpenErrorEventArgs> TmMemoryOpenError;

    void SetLibraryPath(const platform::Path& file);
    bool IsLoaded() const;
    void Initialize();
    [[nodiscard]] bool TryInitialize();
    EngineObject<mvtm::TMMemoryEngine> GetEngine();
    std::u16string GetVersion();

    // Never null.
    EngineObject<mvtm::TMMemory> OpenMemory(const platform::Path& path,
                                            const std::vector<TmOpenOption>& options = {TmOpenOption::None});
    // Other holders of the memory can go on with it; the next OpenMemory() opens the files anew.
    void CloseMemory(const platform::Path& path);
    // Closes its files for every holder, so that they can be copied or replaced. Searches go on with the
    // memory opened anew; an import or export ends.
    void CloseMemoryFiles(const platform::Path& path);
    bool IsOpen(const platform::Path& path) const;
    void CreateMemory(const platform::Path& path, TmMemoryPermission permission,
                      const std::vector<TmLanguage>& languages, std::u16string name,
                      const std::u16string& comment);
    void DeleteMemory(const platform::Path& path);
    std::shared_ptr<TmEntry> CreateEntry();

    // Memories that cannot be read are left out and named in `failures`, when wanted. A hit's memory index
    // counts those that were searched. Null when there is nothing to search.
    std::shared_ptr<TmResults> Search(const std::vector<platform::Path>& paths, const TmSearchTerms& terms,
                                      const std::shared_ptr<TmCallbackListener>& listener,
                                      std::vector<Exception>* failures);
    // Null when it cannot be opened.
    EngineObject<mvtm::TMMemory> OpenMemoryForSearch(const platform::Path& path,
                                                     std::vector<Exception>* failures) noexcept;

private:
    struct OpenMemoryEntry
    {
        platform::Path path;
        EngineObject<mvtm::TMMemory> memory;
    };
    void loadLibrary();
    EngineObject<mvtm::TMMemory> findOpen(const platform::Path& path) const;

    mutable std::mutex guard; // never held while the engine works or an event is raised
    platform::Path libraryPath;
    TmModule module;
    EngineObject<mvtm::TMMemoryEngine> engine;
    std::vector<OpenMemoryEntry> openMemories;
};

} // namespace mavo
