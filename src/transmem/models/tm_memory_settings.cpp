/*
 * Keeps the user's list of memories, stored as numbered registry values and held here as a
 * collection of entries. Load() reads the stored list, remembers it in `known` and makes an entry
 * of each memory it can use. Save() reads the stored list again, compares it with `known` to find
 * what others changed meanwhile, and writes the merged list under the same lock as that reading.
 * Memory files are opened outside the lock. Follow() carries one memory's new path, or its
 * removal, into the stored list through a second list that holds names only.
 */
#include "transmem/models/tm_memory_settings.h"

#include "platform/system/named_objects.h"
#include "platform/text/cp932.h"
#include "transmem/models/error_texts.h"
#include "transmem/models/net_sharing.h"
#include "transmem/models/tm_memory.h"
#include "transmem/models/tm_setting.h"

#include <algorithm>
#include <cstdio>

namespace mavo {

using platform::Path;

namespace {

constexpr std::size_t MostMemories = 10000;
constexpr std::uint32_t SharedAttribute = 0x10;

// Each memory has the values DBFILEnn (path without extension), DBNAMEnn, DBCOLORnn (when the user has chosen
// one) and DBATTRnn, with nn from 01. The first number without a path ends the list. DBFILE is the path of
// the memory that receives new entries.
std::string valueName(std::string_view base, std::size_t index)
{
    char number[16];
    // The index counts from 0 and the stored numbers from 1: index 0 gives DBFILE01, index 99
    // gives DBFILE100.
    std::snprintf(number, sizeof number, "%02zu", index + 1);
    return std::string(base) + number;
}

TmSetting& setting()
{
    return TmSetting::GetInstance();
}

Path readPath(std::size_t index)
{
    const Path stored = setting().ReadRegistryPath(valueName("DBFILE", index), {});
    // An empty path marks the end of the list and has to stay empty; with an extension added it
    // would pass for a memory.
    return stored.empty() ? stored : platform::resolveCase(AddTmMemoryExtension(stored));
}

using StoredMemory = StoredTmMemory;

StoredMemory readStored(std::size_t index, const Path& path)
{
    // The file name without extension stands in for a missing name. A missing colour stays unset,
    // unlike a stored 0.
    const std::u16string fileName = platform::fromUtf8(path.stem().native());
    return {path, setting().ReadRegistryString(valueName("DBNAME", index), fileName),
            setting().FindRegistryDword(valueName("DBCOLOR", index)),
            setting().ReadRegistryDword(valueName("DBATTR", index), 0)};
}

// The list is many values: whoever reads or changes it as a whole keeps others away from it, also the other
// threads of this program.
class ListLock
{
public:
    ListLock() { (void)mutex.acquire(LongestWait); } // better a list without the lock than none

private:
    static constexpr int LongestWait = 10000; // milliseconds
    platform::NamedMutex mutex{"TmMemoryList"};
};

std::vector<StoredMemory> readList()
{
    std::vector<StoredMemory> list;
    while (list.size() < MostMemories) {
        // The next index is the length so far, so the numbers are read without gaps and anything
        // behind a gap is not seen.
        const Path path = readPath(list.size());
        if (path.empty())
            break;
        list.push_back(readStored(list.size(), path));
    }
    return list;
}

void writeStored(std::size_t index, const StoredMemory& memory)
{
    // Stored without the extension, which readPath() adds again.
    setting().WriteRegistryPath(valueName("DBFILE", index), RemoveExtension(memory.path));
    setting().WriteRegistryString(valueName("DBNAME", index), memory.name);
    setting().WriteRegistryDword(valueName("DBATTR", index), memory.attributes);
    // Without a colour the value is deleted, or this number would keep the colour of the memory
    // that had it before.
    if (memory.color)
        setting().WriteRegistryDword(valueName("DBCOLOR", index), *memory.color);
    else
        setting().DeleteRegistryValue(valueName("DBCOLOR", index));
}

void deleteStored(std::size_t index)
{
    for (const char* const base : {"DBFILE", "DBNAME", "DBCOLOR", "DBATTR"})
        setting().DeleteRegistryValue(valueName(base, index));
}

bool contains(const std::vector<StoredMemory>& list, const Path& path)
{
    return std::ranges::any_of(
        list, [&](const StoredMemory& stored) { return platform::samePath(stored.path, path); });
}

std::optional<std::uint32_t> findColor(const Path& path)
{
    for (const StoredMemory& stored : readList())
        if (platform::samePath(stored.path, path))
            return stored.color;
    return {};
}

bool isUsers(TmMemoryPermission type)
{
    return type == TmMemoryPermission::Registration || type == TmMemoryPermission::User;
}

// Used for the default user memory: one that cannot be opened at the moment still gets its place
// in the list.
bool isUsersOrUnknown(TmMemoryPermission type)
{
    return isUsers(type) || type == TmMemoryPermission::Unknown;
}

// A memory that cannot be opened stays in the list, as one of an unknown kind: another program may be writing
// into it, or others have put a file beside it that must not be used. Its first search says what is wrong.
std::shared_ptr<TmMemorySetting> describe(const StoredMemory& stored)
{
    try {
        return DescribeTmMemory(stored.path);
    } catch (const Exception&) {
        auto entry = std::make_shared<TmMemorySetting>();
        entry->SetFileName(stored.path);
        entry->SetName(stored.name);
        entry->SetSharingFileName(NetSharingUtil::GetNetPath(stored.path));
        entry->SetSharingPermission(NetSharingUtil::GetSharingPermission(stored.path));
        return entry;
    }
}

// Writes the name and the comment where they are kept, in the memory and for those who share it.
void writeHeader(const TmMemorySetting& entry)
{
    const Path path = entry.GetFileName();
    if (!entry.GetName().empty() && !NetSharingUtil::RenameSharedMemory(path, entry.GetName()))
        throw Exception(AppendPathText(u"ネット共有翻訳メモリの名前の設定に失敗しました。", path));
    TmMemory memory(path);
    // An unchanged memory is left alone, which spares it the wait for update mode.
    if (memory.GetName() == entry.GetName() && memory.GetComment() == entry.GetComment())
        return;
    ChangeTmMemoryHeader(path, [&] {
        memory.SetName(entry.GetName());
        memory.SetComment(entry.GetComment());
    });
}

} // namespace

std::shared_ptr<TmMemorySetting> DescribeTmMemory(const Path& path)
{
    // A temporary object: when the method ends, its destructor closes the memory again unless
    // others use it.
    const TmMemory memory(path);
    std::vector<TmLanguage> languages;
    // A memory holds sentence pairs, so fewer than two languages make it unusable. describe()
    // catches this and lists the memory as unknown.
    if (memory.GetLanguages(languages) < 2)
        throw Exception(ErrorText::LanguageNotSpecified());
    auto entry = std::make_shared<TmMemorySetting>();
    entry->SetFileName(path);
    entry->SetSharingFileName(NetSharingUtil::GetNetPath(path));
    entry->SetSharingPermission(NetSharingUtil::GetSharingPermission(path));
    entry->SetName(memory.GetName());
    entry->SetType(memory.GetPermission());
    entry->SetComment(memory.GetComment());
    entry->SetLanguages(languages);
    return entry;
}

void TmMemorySetting::SetFileName(const Path& value)
{
    // The name without extension follows from the path, so listeners are told of both.
    // SetSharingFileName() does likewise.
    fileName = value;
    RaisePropertyChanged(u"FileName");
    RaisePropertyChanged(u"NoExtensionFileName");
}

void TmMemorySetting::SetSharingFileName(const Path& value)
{
    sharingFileName = value;
    RaisePropertyChanged(u"SharingFileName");
    RaisePropertyChanged(u"NoExtensionSharingFileName");
}

void TmMemorySetting::SetSharingPermission(TmNetSharingPermission value)
{
    sharingPermission = value;
    RaisePropertyChanged(u"SharingPermission");
}

void TmMemorySetting::SetName(const std::u16string& value)
{
    name = value;
    RaisePropertyChanged(u"Name");
}

void TmMemorySetting::SetType(TmMemoryPermission value)
{
    type = value;
    RaisePropertyChanged(u"Type");
}

void TmMemorySetting::SetComment(const std::u16string& value)
{
    comment = value;
    RaisePropertyChanged(u"Comment");
}

void TmMemorySetting::SetLanguages(const std::vector<TmLanguage>& value)
{
    languages = value;
    RaisePropertyChanged(u"Languages");
}

std::uint32_t TmMemorySetting::GetColor() const
{
    // Black stands for no colour here. toStored() takes the field itself, so a chosen black stays
    // distinct from none.
    return color.value_or(0);
}

void TmMemorySetting::SetColor(std::optional<std::uint32_t> value)
{
    color = value;
    RaisePropertyChanged(u"Color");
}

TmMemorySettings::TmMemorySettings(TmMemorySettingMode mode) : mode(mode)
{
    Load();
}

void TmMemorySettings::Load()
{
    Clear();
    {
        // Covers the reading only. addStored() may open or even create files, and others need not
        // wait for that.
        const ListLock lock;
        // Includes memories whose files are gone and which get no entry below. Save() therefore
        // does not mistake them for memories that others have added.
        known = readList();
    }
    // Read as a whole first: a memory that has gone leaves the stored list at once.
    for (const StoredMemory& stored : known)
        addStored(stored);
    // Entries of an unknown kind do not count as usable, so a list with nothing else gets the
    // defaults besides them.
    if (mode == TmMemorySettingMode::Full && !hasUsable())
        addDefaults();
}

bool TmMemorySettings::hasUsable() const
{
    for (std::size_t i = 0; i < Count(); ++i)
        if (At(i)->GetType() != TmMemoryPermission::Unknown)
            return true;
    return false;
}

// In names-only mode the stored values are taken without a look at the file. Otherwise a memory
// whose file is missing is left out, except the default user memory, which is created anew.
void TmMemorySettings::addStored(const StoredTmMemory& stored)
{
    std::shared_ptr<TmMemorySetting> entry;
    if (mode == TmMemorySettingMode::FileNamesOnly) {
        entry = std::make_shared<TmMemorySetting>();
        entry->SetFileName(stored.path);
        entry->SetName(stored.name);
    } else {
        const bool isThere = PathExists(stored.path);
        if (!isThere && platform::samePath(stored.path, setting().GetUserTmMemoryFileName()))
            CreateDefaultUserTmMemory(stored.path);
        else if (!isThere)
            return;
        entry = describe(stored);
    }
    entry->SetColor(stored.color);
    entry->isStoredAsShared = stored.attributes & SharedAttribute;
    // Remembers the path under which the stored list has this entry, even if its file name changes
    // later. takeOverChanges() goes by it.
    entry->storedPath = stored.path;
    Add(entry);
}

void TmMemorySettings::Reset()
{
    Clear();
    addDefaults();
    // There is no such entry when the file is missing or of another kind.
    if (const auto user = FindByFileName(setting().GetUserTmMemoryFileName())) {
        user->SetSharingFileName({});
        user->SetSharingPermission(TmNetSharingPermission::NotShared);
    }
}

void TmMemorySettings::addDefaults()
{
    const Path user = setting().GetUserTmMemoryFileName();
    if (mode == TmMemorySettingMode::Full && !PathExists(user))
        CreateDefaultUserTmMemory(user);
    // Load() may have put it in already, as an entry of an unknown kind.
    if (!FindByFileName(user))
        addDefault(user, isUsersOrUnknown);
    for (const Path& path : setting().GetSystemTmMemoryFileNames())
        addDefault(path, [](TmMemoryPermission type) { return type == TmMemoryPermission::System; });
}

void TmMemorySettings::addDefault(const Path& path, bool (*isExpected)(TmMemoryPermission))
{
    // Neither the file nor its kind is looked at in this mode, so isExpected is not called.
    if (mode == TmMemorySettingMode::FileNamesOnly) {
        const auto entry = std::make_shared<TmMemorySetting>();
        entry->SetFileName(path);
        Add(entry);
        return;
    }
    if (!PathExists(path))
        return;
    const auto entry = describe({.path = path, .name = platform::fromUtf8(path.stem().native())});
    if (!isExpected(entry->GetType()))
        return;
    // The user's default memory becomes the one that receives new entries; Save() writes its path
    // as such.
    if (isUsers(entry->GetType()))
        entry->SetType(TmMemoryPermission::Registration);
    // A default may still be in the stored list, for instance after Reset(), and keeps its colour
    // then.
    entry->SetColor(findColor(path));
    Add(entry);
}

// With A and B stored at Load(), C stored since by another program and D added here, the stored
// list becomes A, B, D, C, provided their files exist. Reading, merging and writing happen under
// one lock, so no change by others can fall between them.
void TmMemorySettings::Save()
{
    std::vector<StoredMemory> added;
    {
        const ListLock lock;
        const std::vector<StoredMemory> old = readList();
        added = takeOverChanges(old);
        known = toStored();
        std::ranges::copy(added, std::back_inserter(known));
        for (std::size_t i = 0; i < known.size(); ++i)
            writeStored(i, known[i]);
        // Clears the numbers a longer list leaves behind: with five stored before and three now,
        // 04 and 05 go. Otherwise the next reading would run on into them.
        for (std::size_t i = known.size(); i < old.size(); ++i)
            deleteStored(i);
    }
    std::vector<std::shared_ptr<TmMemorySetting>> users;
    for (std::size_t i = 0; i < Count(); ++i) {
        const auto entry = At(i);
        if (!entry || !PathExists(entry->GetFileName()))
            continue;
        // The path just stored is what the next Save() compares with.
        entry->storedPath = entry->GetFileName();
        // Entries read by name only have no kind, and their headers stay untouched.
        if (mode == TmMemorySettingMode::FileNamesOnly)
            continue;
        if (entry->GetType() == TmMemoryPermission::Registration)
            WriteEntryTmMemoryFileName(entry->GetFileName());
        if (isUsers(entry->GetType()))
            users.push_back(entry);
    }
    // Comes after the loop, so headers of memories that others added are not rewritten, and
    // outside the lock because it may open files.
    for (const StoredMemory& stored : added)
        addStored(stored);
    writeHeaders(users);
}

// Drops what others have taken out of the stored list since it was read here, and returns what they have put
// in.
std::vector<StoredTmMemory> TmMemorySettings::takeOverChanges(const std::vector<StoredTmMemory>& now)
{
    std::vector<StoredMemory> added = now;
    // A path in `known` that has no entry here was removed here, or its file is gone. It must not
    // come back as somebody's addition.
    std::erase_if(added, [&](const StoredMemory& stored) { return contains(known, stored.path); });
    // Backwards, as RemoveAt() moves the later entries down by one; counting up would skip the one
    // after a removal.
    for (std::size_t i = Count(); i-- > 0;) {
        const auto entry = At(i);
        if (!entry)
            continue;
        // When both sides added the same memory, the entry here wins and the stored one is not
        // added twice.
        std::erase_if(added, [&](const StoredMemory& stored) {
            return platform::samePath(stored.path, entry->GetFileName());
        });
        // An empty storedPath means the entry was never stored, so its absence from the stored
        // list does not mean that others removed it.
        if (!entry->storedPath.empty() && !contains(now, entry->storedPath))
            RemoveAt(i);
    }
    return added;
}

std::vector<StoredTmMemory> TmMemorySettings::toStored() const
{
    std::vector<StoredMemory> list;
    for (std::size_t i = 0; i < Count(); ++i) {
        const auto entry = At(i);
        // Memories whose files are gone drop out of the stored list here.
        if (!entry || !PathExists(entry->GetFileName()))
            continue;
        // Only the full mode goes by the present sharing name; the others hand on the attribute as
        // it was stored.
        const bool isShared = mode == TmMemorySettingMode::Full ? !entry->GetSharingFileName().empty()
                                                                : entry->isStoredAsShared;
        list.push_back(
            {entry->GetFileName(), entry->GetName(), entry->color, isShared ? SharedAttribute : 0});
    }
    return list;
}

// The list is stored by now: a memory that refuses its name costs no other.
void TmMemorySettings::writeHeaders(const std::vector<std::shared_ptr<TmMemorySetting>>& users)
{
    // Each memory gets its turn; the first failure is kept and thrown at the end, later ones are
    // dropped.
    std::optional<Exception> first;
    for (const auto& entry : users)
        try {
            writeHeader(*entry);
        } catch (const Exception& failure) {
            if (!first)
                first = failure;
        }
    if (first)
        throw Exception(*first);
}

// Takes over that the memory at `former` is now described by `now`, or is gone when `now` is null.
// The change is saved through a fresh names-only list, which is returned, so other unsaved edits
// in this object are not written. A path that list does not have changes nothing in storage.
std::shared_ptr<TmMemorySettings> TmMemorySettings::Follow(const Path& former,
                                                           const std::shared_ptr<TmMemorySetting>& now)
{
    const bool isRegistration = IsEntryTmMemoryFileName(former);
    const auto list = std::make_shared<TmMemorySettings>(TmMemorySettingMode::FileNamesOnly);
    if (list->Count() == 0) { // nothing was ever stored
        list->addDefaults();
        // This object has to know the defaults too, or its next Save() would take them for
        // additions by others.
        known = list->toStored();
    }
    const auto entry = list->FindByFileName(former);
    if (!entry)
        return list;
    if (now) {
        // From here on the stored list has the new path. With the former one left in place, the
        // next Save() of this object would miss it there and drop the entry.
        now->storedPath = now->GetFileName();
        known.push_back({now->storedPath});
        // This entry's storedPath stays the former path, which the stored list still has, so the
        // Save() below keeps the entry and writes the new path at its position.
        entry->SetFileName(now->GetFileName());
        entry->SetName(now->GetName());
        entry->isStoredAsShared = !now->GetSharingFileName().empty();
        // Done here because Save() skips this step in names-only mode.
        if (isRegistration)
            WriteEntryTmMemoryFileName(now->GetFileName());
    } else {
        list->Remove(entry);
    }
    list->Save();
    if (list->Count() == 0) // a new one of the user's own takes the place of the last
        list->addDefaults();
    return list;
}

std::shared_ptr<TmMemorySetting> TmMemorySettings::FindByFileName(const Path& path) const
{
    if (path.empty())
        return nullptr;
    // Entries are compared with what GetLocalPath() makes of the path, not with the path as given.
    const Path local = NetSharingUtil::GetLocalPath(path);
    for (std::size_t i = 0; i < Count(); ++i)
        if (const auto entry = At(i); entry && platform::samePath(entry->GetFileName(), local))
            return entry;
    return nullptr;
}

std::uint32_t ReadTmMemoryColor(const Path& path)
{
    // Black also for a path that is not in the list. Each call reads the stored list again.
    return findColor(path).value_or(0);
}

} // namespace mavo
