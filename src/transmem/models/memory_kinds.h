// What a memory is, who may write into it, and how it is listed and opened.
#pragma once

#include "client/project/models/safe_enum.h"

#include <vector>

namespace mavo {

struct TmMemoryPermissions
{
    enum Value : std::int32_t {
        Unknown,
        System,
        Registration, // the user memory that receives new entries
        User,
        ReadOnlyUser,
        Learning,
        ReadOnlyLearning,
    };
};
using TmMemoryPermission = SafeEnum<TmMemoryPermissions>;

const DisplayNames<TmMemoryPermission>& TmMemoryPermissionNames();
TmMemoryPermission ToTmMemoryPermission(int engineType, bool isRegistrationMemory);
int ToEnginePermissionCode(TmMemoryPermission permission);

std::vector<TmMemoryPermission> GetAllTmMemoryPermissions();
std::vector<TmMemoryPermission> GetUserTmMemoryPermissions();
std::vector<TmMemoryPermission> GetEntryTmMemoryPermissions();

struct TmNetSharingPermissions
{
    enum Value : std::int32_t {
        NotShared,
        Unadministered, // everybody may write
        Administered,   // by the user
        NotWritable,
        Missing,
    };
};
using TmNetSharingPermission = SafeEnum<TmNetSharingPermissions>;

// How the list of memories is loaded: with what each memory's file says, or only what the settings hold.
struct TmMemorySettingModes
{
    enum Value : std::int32_t { Full, FileNamesOnly };
};
using TmMemorySettingMode = SafeEnum<TmMemorySettingModes>;

struct TmOpenOptions
{
    enum Value : std::int32_t { None, ReadOnly };
};
using TmOpenOption = SafeEnum<TmOpenOptions>;

// What the editor's dialog for memory files did.
struct TmMemoryDialogResults
{
    enum Value : std::int32_t {
        Nothing = -1,
        Copied = 0,
        HasSecondPath = 1, // where the memory is now
        Removed = 2,
        AdministratorsChanged = 5,
        LastValue = AdministratorsChanged,
    };
};
using TmMemoryDialogResult = SafeEnum<TmMemoryDialogResults>;
TmMemoryDialogResult ToTmMemoryDialogResult(int operation);

} // namespace mavo
