// A memory, known by its path. It opens its file when an operation needs it, also after somebody closed it.
//
// Several objects may stand for one path. Reads work at any time; each write waits up to five seconds while
// somebody else in this process updates the memory. Operations throw what failed, for the user; those that
// answer bool do not.
#pragma once

#include "client/project/models/observable_collection.h"
#include "engine/include/engine_api.h"
#include "transmem/models/engine_object.h"
#include "transmem/models/exchange_kinds.h"
#include "transmem/models/languages.h"
#include "transmem/models/memory_kinds.h"
#include "transmem/models/search_kinds.h"

namespace mavo {

class TmCallbackListener;
class TmEntry;

class TmMemory : public NotifyPropertyChanged // "AddEntry", "Name", "Comment"
{
public:
    explicit TmMemory(const platform::Path& path); // does not open it
    ~TmMemory() override;                          // closes it, unless others use it

    void Open();
    void Close(); // for everybody: its files can be copied or replaced then
    bool IsOpen() const;
    // Reads the files anew, which may have been replaced.
    void Reload();

    const platform::Path& GetFilePath() const { return path; }
    bool IsEntryTmMemory() const;
    TmMemoryPermission GetPermission() const;
    int GetLanguages(std::vector<TmLanguage>& languages) const;
    std::u16string GetName() const;
    // In code page 932, valid until the next call. Null when the memory is not open or has no name.
    const char* GetNameA();
    std::u16string GetComment() const;
    std::uint32_t GetColor() const; // 0x00BBGGRR; black without one
    std::int64_t GetEntryCount() const;

    // An empty text changes nothing.
    void SetName(const std::u16string& name);
    void SetComment(const std::u16string& comment);

    // `overwrites`: takes the place of equal entries, in one step.
    void AddEntryToEngine(const std::shared_ptr<TmEntry>& entry, bool overwrites);
    [[nodiscard]] bool AddEntry(const std::shared_ptr<TmEntry>& entry, int& code, bool overwrites);
    void DeleteEntry(std::int64_t id);
    [[nodiscard]] bool TryDeleteEntry(std::int64_t id, int& code);

    TmAnalyzePatternTagResult CheckPatternPair(const std::u16string& source,
                                               const std::u16string& target) const;

    void Import(const platform::Path& source, TmImportFileFormat format, TmCharacterSet characterSet,
                const std::vector<TmImportOption>& options, const std::shared_ptr<TmEntry>& model,
                std::int64_t& imported, std::int64_t& skipped,
                const std::shared_ptr<TmCallbackListener>& listener);
    void Export(const platform::Path& target, TmExportFileFormat format, TmCharacterSet characterSet,
                const std::vector<TmExportOption>& options,
                const std::shared_ptr<TmCallbackListener>& listener);

    // For one operation: do not keep it.
    EngineObject<mvtm::TMMemory> GetEngineMemory() const;

private:
    int storeEntry(mvtm::TMEntry* entry, bool overwrites) const;
    int deleteEntry(std::int64_t id) const;
    const platform::Path path;
    std::string nameBuffer;
};

class TmMemories : public ObservableCollection<std::shared_ptr<TmMemory>>
{
public:
    int IndexOfPath(const platform::Path& path) const;
    std::shared_ptr<TmMemory> FindByPath(const platform::Path& path) const; // null when there is none
    std::vector<platform::Path> GetFilePaths() const;
};

// Update mode while a write lasts. Throws when others keep the memory busy for five seconds.
class TmMemoryAutoUpdate
{
public:
    explicit TmMemoryAutoUpdate(EngineObject<mvtm::TMMemory> memory);
    ~TmMemoryAutoUpdate();
    TmMemoryAutoUpdate(const TmMemoryAutoUpdate&) = delete;
    TmMemoryAutoUpdate& operator=(const TmMemoryAutoUpdate&) = delete;

private:
    const EngineObject<mvtm::TMMemory> memory;
};

// Makes an English and Japanese user memory; nothing for an empty path.
void CreateDefaultUserTmMemory(const platform::Path& path);

} // namespace mavo
