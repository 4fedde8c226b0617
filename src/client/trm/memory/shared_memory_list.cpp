// The user's list of memories lies in the settings (section TRANSMEM), where the module keeps it. The editor
// reads there which memories are shared, without waiting for the module.
#include "client/data/settings/app_param.h"
#include "client/trm/memory/access_manage.h"
#include "outside/tarnell/tarnell.h"
#include "platform/system/network_paths.h"
#include "platform/text/cp932.h"

namespace {

constexpr std::string_view Section = "TRANSMEM";
constexpr int MostMemories = 32, SharedAttribute = 0x10;
constexpr SharedFileType Memory = SharedFileType::Memory;

// Pads to two digits: 7 gives DBFILE07 and 12 gives DBFILE12.
std::string valueName(const char* name, int number)
{
    return name + std::string(number < 10 ? "0" : "") + std::to_string(number);
}

struct ListedMemory
{
    platform::Path path; // without extension
    std::string name;
};

// An empty slot is passed over and does not end the list, so all 32 numbers are read even when
// there are gaps between them.
std::vector<ListedMemory> GetSharedDBList(const CdataAppParam& settings)
{
    const auto store = settings.accessor();
    std::vector<ListedMemory> memories;
    for (int number = 1; number <= MostMemories; ++number) {
        const std::string path = store->GetString(Section, valueName("DBFILE", number), "");
        // The bit test binds more tightly than &&, so this asks for a path and for the shared bit.
        // A memory without that bit is left out.
        if (!path.empty() && store->GetInt(Section, valueName("DBATTR", number), 0) & SharedAttribute)
            memories.push_back(
                {platform::fromStored(path), store->GetString(Section, valueName("DBNAME", number), "")});
    }
    return memories;
}

// True only when the folder has the ini file of a share and the manager has no entry for it yet.
// This keeps a second registration from adding the same memory twice.
bool isUnknownShare(const platform::Path& path)
{
    const CsharedFileMgr& manager = CsharedFileMgr::GetInstance();
    return manager.IsExistIniFile(Memory, path) && !manager.GetInfoFromDownloadPath(Memory, path);
}

// A refused entry is only logged, so the caller goes on with the memories after it.
void addShare(const ListedMemory& memory)
{
    CsharedFileMgr& manager = CsharedFileMgr::GetInstance();
    if (!manager.AddInfo({Memory, memory.path, memory.path, memory.name}))
        manager.WriteErrorLog(SharedFileCode::NotShared, memory.path.native(), Memory);
}

} // namespace

void CtrmAccessManage::RegisterSharedDBs()
{
    const std::vector<ListedMemory> memories = GetSharedDBList(settings);
    for (const ListedMemory& memory : memories)
        if (isUnknownShare(memory.path))
            addShare(memory);
    // The user's own memory is a fallback: it is added only when the settings list no shared
    // memory at all.
    const platform::Path own = settings.GetUserTmPath() / "user";
    if (!memories.empty() || !isUnknownShare(own))
        return;
    // Stays null when the module is not ready or gives no name; the file name, converted to code
    // page 932, then serves as the title.
    const char* name = nullptr;
    if (isReady)
        module.TMGetOtherDBNameAtPath(own.c_str(), &name);
    addShare({own, name && *name ? name : platform::toCp932(platform::shownPath(own.filename())).text});
}

void CtrmAccessManage::ReloadSharedDBNames()
{
    if (!isReady)
        return;
    const CsharedFileMgr& manager = CsharedFileMgr::GetInstance();
    const auto store = settings.accessor();
    for (const DsharedFileInfo& info : manager.ExtractInfoByType(Memory)) {
        const char* name = nullptr;
        // A failed call or an empty name leaves both the manager's title and the stored name as
        // they were.
        if (module.TMReloadDBNameAtPath(info.downloadPath.c_str(), &name) != 0 || !name || !*name)
            continue;
        const std::string current = name;
        (void)manager.SetTitle(info, current);
        // Paths are compared in all slots without stopping at the first match, so a memory that is
        // listed twice gets the new name in both places.
        for (int number = 1; number <= MostMemories; ++number) {
            const std::string path = store->GetString(Section, valueName("DBFILE", number), "");
            if (!path.empty() && platform::samePath(platform::fromStored(path), info.downloadPath))
                store->WriteString(Section, valueName("DBNAME", number), current);
        }
    }
}
