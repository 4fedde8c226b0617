// The list of memories in the user's settings.
//
// Make one to read the stored list, change it as a collection, Save() it and let it go. In full it has what
// each memory's file says, and leaves out those that are missing or cannot be opened; an empty list becomes
// the default one.
#pragma once

#include "client/project/models/observable_collection.h"
#include "client/project/models/setting.h"
#include "platform/files/path.h"
#include "transmem/models/languages.h"
#include "transmem/models/memory_kinds.h"

namespace mavo {

class TmMemorySetting : public NotifyPropertyChanged
{
public:
    platform::Path GetFileName() const { return fileName; }
    platform::Path GetSharingFileName() const { return sharingFileName; }
    TmNetSharingPermission GetSharingPermission() const { return sharingPermission; }
    std::u16string GetName() const { return name; }
    TmMemoryPermission GetType() const { return type; }
    std::u16string GetComment() const { return comment; }
    std::vector<TmLanguage> GetLanguages() const { return languages; }
    std::uint32_t GetColor() const; // 0x00BBGGRR; black without one

    // Each raises PropertyChanged with its name, also for the same value; the two paths then once more as
    // "NoExtensionFileName" and "NoExtensionSharingFileName".
    void SetFileName(const platform::Path& value);
    void SetSharingFileName(const platform::Path& value);
    void SetSharingPermission(TmNetSharingPermission value);
    void SetName(const std::u16string& value);
    void SetType(TmMemoryPermission value);
    void SetComment(const std::u16string& value);
    void SetLanguages(const std::vector<TmLanguage>& value);
    void SetColor(std::optional<std::uint32_t> value);

private:
    friend class TmMemorySettings;
    platform::Path fileName, sharingFileName;
    TmNetSharingPermission sharingPermission;
    std::u16string name, comment;
    TmMemoryPermission type;
    std::vector<TmLanguage> languages;
    std::optional<std::uint32_t> color;
    bool isStoredAsShared = false;
    platform::Path storedPath; // its place in the stored list; empty for one that is not there yet
};

// A memory as the stored list has it.
struct StoredTmMemory
{
    platform::Path path;
    std::u16string name = {};
    std::optional<std::uint32_t> color = {};
    std::uint32_t attributes = 0;
};

class TmMemorySettings : public ObservableCollection<std::shared_ptr<TmMemorySetting>>, public ISettingImpl
{
public:
    explicit TmMemorySettings(TmMemorySettingMode mode = TmMemorySettingMode::Full); // loads the stored list

    void Load();
    void Reset() override; // to the user memory and the system memories
    // Writes the list, then names and comments into the user's memories. Entries without a file are dropped.
    // Memories that others have added to the stored list or taken out of it since Load() stay added or out.
    // When a memory refuses its name, the list is stored all the same, and the first failure is thrown.
    void Save() override;

    // The files of a memory have moved, or are gone (null): the stored list knows at once, and is returned.
    std::shared_ptr<TmMemorySettings> Follow(const platform::Path& former,
                                             const std::shared_ptr<TmMemorySetting>& now);

    // Also by the network path of a shared memory. Null when there is none.
    std::shared_ptr<TmMemorySetting> FindByFileName(const platform::Path& path) const;

private:
    void addStored(const StoredTmMemory& stored);
    std::vector<StoredTmMemory> takeOverChanges(const std::vector<StoredTmMemory>& now);
    std::vector<StoredTmMemory> toStored() const;
    bool hasUsable() const;
    void addDefaults();
    void addDefault(const platform::Path& path, bool (*isExpected)(TmMemoryPermission));
    static void writeHeaders(const std::vector<std::shared_ptr<TmMemorySetting>>& users);
    const TmMemorySettingMode mode;
    std::vector<StoredTmMemory> known; // the stored list when it was last read or written here
};

// An entry with what the memory's file says. Throws when it cannot be opened or has less than two languages.
std::shared_ptr<TmMemorySetting> DescribeTmMemory(const platform::Path& path);

// The colour that the list gives a memory.
std::uint32_t ReadTmMemoryColor(const platform::Path& path);

} // namespace mavo
