// A memory as this process uses it: its data file, its index, and the uses of update mode.
//
// Memory is the object that callers hold: one for each data file, kept by the OpenMemories while anybody
// holds it. It is only a handle on SharedMemory, which an import or a search keeps alive until it ends, even
// when somebody closes the memory meanwhile.
#pragma once

#include "engine/object.h"
#include "engine/search/search.h"
#include "engine/store/data_file.h"

#include <chrono>
#include <condition_variable>
#include <mutex>
#include <set>

namespace mvtm {

class SharedMemory
{
public:
    explicit SharedMemory(const std::string& path) : file(path), index(path, file) {}

    DataFile file;
    MemoryIndex index;

    // Waits until there is no other use when `alone`. Throws Busy after that time.
    void beginUpdate();
    void beginUpdateAlone(std::chrono::milliseconds wait);
    void endUpdate();
    bool isUpdating() const;
    // Ends every use and lets go of the data file for good.
    void close();
    // One transaction; throws NotUsable outside update mode.
    void change(const std::function<void(DataFile::Change&)>& steps);

private:
    mutable std::mutex lock;
    std::condition_variable becameFree;
    int uses = 0;
};

class Memory;

// The memories that this process holds, by path.
class OpenMemories : public std::enable_shared_from_this<OpenMemories>
{
public:
    static std::shared_ptr<OpenMemories> instance();
    // The memory's one object, with a reference for the caller.
    Ref<Memory> open(const std::string& path, bool readOnly);
    // Takes the file away from the one object, if there is one: it shall be deleted.
    void giveUp(const std::string& path);

private:
    friend class Memory;
    Memory* find(const std::string& path) const; // needs the lock
    std::mutex lock;
    std::vector<Memory*> memories;
};

class Memory final : public Counted<TMMemory>
{
public:
    Memory(std::shared_ptr<OpenMemories> owner, const std::string& path, const std::string& realPath,
           bool readOnly);

    std::shared_ptr<SharedMemory> shared() const { return state; }

    void Delete() override;
    int Release() override;
    const char* GetPath() const override { return path.c_str(); }
    int Reopen() override;
    int Open() override;
    bool IsOpen() const override { return state->isUpdating(); }
    int Close() override;
    int OpenAlone(int milliseconds) override;
    int GetPermission() const override;
    int GetLanguages(const int** languages, int* count) const override;
    const char16_t* GetDescription() const override;
    int SetDescription(const char16_t* text) override;
    const char16_t* GetComment() const override;
    int SetComment(const char16_t* text) override;
    std::int64_t GetEntryCount() const override;
    int AddEntry(TMEntry* entry, std::int64_t* ids, int* count) override;
    int AddEntries(TMEntry* const* entries, int count, int* results) override;
    int DeleteEntry(std::int64_t id) override;
    int ReplaceEntries(const std::int64_t* oldIds, int oldCount, TMEntry* entry,
                       std::int64_t* newId) override;
    int CheckPatternPair(const char16_t* source, const char16_t* target) const override;
    int Import(const char* source, int format, const char* encoding, int flags, TMCallback* listener,
               TMEntry* model, std::int64_t* imported, std::int64_t* skipped) override;
    int Export(const char* target, int format, const char* encoding, int flags,
               TMCallback* listener) override;
    int CloseFile() override;

private:
    friend class OpenMemories;
    ~Memory() override;
    const char16_t* keep(std::u16string text) const;
    void refuseReadOnly() const;

    const std::shared_ptr<OpenMemories> owner;
    const std::string path; // as it was first opened: callers compare it with theirs
    const std::shared_ptr<SharedMemory> state;
    std::atomic<bool> readOnly;
    // What getters have returned: it stays valid for callers on other threads.
    mutable std::mutex keptLock;
    mutable std::set<std::u16string> keptTexts;
    mutable std::set<std::vector<int>> keptLanguages;
};

} // namespace mvtm
