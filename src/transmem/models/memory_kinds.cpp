#include "transmem/models/memory_kinds.h"

#include "engine/include/engine_api.h"
#include "transmem/models/code_table.h"

namespace mavo {

namespace {

constexpr int UnknownType = -1;

constexpr CodePair memoryTypes[] = {
    {TmMemoryPermissions::System, mvtm::SystemMemory},
    {TmMemoryPermissions::User, mvtm::UserMemory},
    {TmMemoryPermissions::Registration, mvtm::UserMemory},
    {TmMemoryPermissions::ReadOnlyUser, mvtm::ReadOnlyUserMemory},
    {TmMemoryPermissions::Learning, mvtm::LearningMemory},
    {TmMemoryPermissions::ReadOnlyLearning, mvtm::ReadOnlyLearningMemory},
};

} // namespace

const DisplayNames<TmMemoryPermission>& TmMemoryPermissionNames()
{
    static const DisplayNames<TmMemoryPermission> names = {
        {TmMemoryPermission::Unknown, u"【不明】"},
        {TmMemoryPermission::System, u"【システム翻訳メモリ】"},
        {TmMemoryPermission::Registration, u"【ユーザー翻訳メモリ (書込み)】"},
        {TmMemoryPermission::User, u"【ユーザー翻訳メモリ】"},
        {TmMemoryPermission::ReadOnlyUser, u"【ユーザー翻訳メモリ (読取り専用)】"},
        {TmMemoryPermission::Learning, u"【学習用翻訳メモリ】"},
        {TmMemoryPermission::ReadOnlyLearning, u"【学習用翻訳メモリ (読取り専用)】"},
    };
    return names;
}

TmMemoryPermission ToTmMemoryPermission(int engineType, bool isRegistrationMemory)
{
    if (engineType == mvtm::UserMemory && isRegistrationMemory)
        return TmMemoryPermission::Registration;
    return FromCode<TmMemoryPermission>(memoryTypes, engineType);
}

int ToEnginePermissionCode(TmMemoryPermission permission)
{
    return ToCode(memoryTypes, permission, UnknownType);
}

std::vector<TmMemoryPermission> GetAllTmMemoryPermissions()
{
    return {TmMemoryPermission::System,   TmMemoryPermission::Registration,
            TmMemoryPermission::User,     TmMemoryPermission::ReadOnlyUser,
            TmMemoryPermission::Learning, TmMemoryPermission::ReadOnlyLearning};
}

std::vector<TmMemoryPermission> GetUserTmMemoryPermissions()
{
    return {TmMemoryPermission::Registration, TmMemoryPermission::User, TmMemoryPermission::ReadOnlyUser};
}

std::vector<TmMemoryPermission> GetEntryTmMemoryPermissions()
{
    return {TmMemoryPermission::Registration};
}

TmMemoryDialogResult ToTmMemoryDialogResult(int operation)
{
    const bool isKnown = operation >= 0 && operation <= TmMemoryDialogResult::LastValue;
    return isKnown ? operation : TmMemoryDialogResult::Nothing;
}

} // namespace mavo
