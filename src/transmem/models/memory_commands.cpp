#include "transmem/models/memory_commands.h"

#include "transmem/models/error_texts.h"
#include "transmem/models/net_sharing.h"
#include "transmem/models/tm_setting.h"

namespace mavo {

using platform::Path;

namespace {

constexpr std::u16string_view CloseFails = u"翻訳メモリのクローズに失敗しました。";
constexpr std::u16string_view ReadNameFails = u"翻訳メモリの名前の取得に失敗しました。";
constexpr std::u16string_view WriteNameFails = u"翻訳メモリの名前の設定に失敗しました。";
constexpr std::u16string_view WriteCommentFails = u"翻訳メモリのコメントの設定に失敗しました。";
constexpr std::u16string_view EntryFileNameFails = u"登録用翻訳メモリのファイル名の取得に失敗しました。";

} // namespace

bool LoadSadrelCommand::CanExecute()
{
    return !Sadrel::GetInstance().IsLoaded();
}

void LoadSadrelCommand::Execute()
{
    if (!CanExecute())
        return;
    Sadrel::GetInstance().SetLibraryPath(TmModule::GetEngineFile());
    Sadrel::GetInstance().Initialize();
}

LoadTmMemoriesCommand::LoadTmMemoriesCommand(std::shared_ptr<TmMemorySettings> list) : list(std::move(list))
{
    if (!this->list)
        throw Exception(ErrorText::ArgumentNull());
}

void LoadTmMemoriesCommand::Execute()
{
    if (NeedsDefaultUserMemory())
        CreateDefaultUserTmMemory(TmSetting::GetInstance().GetUserTmMemoryFileName());
    std::vector<Path> paths;
    std::optional<Exception> first;
    for (std::size_t i = 0; i < list->Count(); ++i) {
        const auto entry = list->At(i);
        if (!entry || entry->GetFileName().empty())
            continue;
        paths.push_back(entry->GetFileName());
        try {
            NetSharingAutoUpdate(paths.back(), NetSharingAutoUpdate::Aim::Refresh).Finish();
        } catch (const Exception& failure) { // the copy can be used as it is
            if (!first)
                first = failure;
        }
    }
    App::GetInstance().OpenTmMemories(paths);
    if (first)
        throw Exception(*first);
}

bool LoadTmMemoriesCommand::NeedsDefaultUserMemory() const
{
    const Path user = TmSetting::GetInstance().GetUserTmMemoryFileName();
    if (PathExists(user))
        return false;
    for (std::size_t i = 0; i < list->Count(); ++i)
        if (const auto entry = list->At(i); entry && platform::samePath(entry->GetFileName(), user))
            return true;
    return false;
}

NormalizeTmMemoriesForNetSharingCommand::NormalizeTmMemoriesForNetSharingCommand(
    std::shared_ptr<TmMemorySettings> list)
    : list(std::move(list))
{
    if (!this->list)
        throw Exception(ErrorText::ArgumentNull());
}

void NormalizeTmMemoriesForNetSharingCommand::Execute()
{
    std::vector<Path> shared;
    for (std::size_t i = 0; i < list->Count(); ++i)
        if (const auto entry = list->At(i);
            entry && !entry->GetFileName().empty() && !entry->GetSharingFileName().empty())
            shared.push_back(entry->GetFileName());
    NetSharingUtil::KeepSharedMemories(shared);
}

// A memory that cannot be opened leaves the others to the command.
static std::shared_ptr<TmMemories> usableMemories(const std::vector<TmMemoryPermission>& permissions)
{
    std::vector<Exception> failures;
    const auto found = App::GetInstance().FindTmMemories(permissions, &failures);
    if (found->Count() == 0 && !failures.empty())
        throw failures.front();
    return found;
}

bool TmMemoriesCommand::CanExecute()
{
    return usableMemories(permissions)->Count() > 0;
}

void TmMemoriesCommand::Execute()
{
    const auto found = usableMemories(permissions);
    for (std::size_t i = 0; i < found->Count(); ++i)
        (found->At(i).get()->*operation)();
}

TmMemoryCommand::TmMemoryCommand(const Path& path, std::u16string_view whatFails)
    : path(path), whatFails(whatFails)
{
    if (path.empty())
        throw Exception(AppendFileNameEmpty(std::u16string(whatFails)));
}

bool TmMemoryCommand::CanExecute()
{
    return bool(Find());
}

std::shared_ptr<TmMemory> TmMemoryCommand::Find() const
{
    return FindTmMemoryByPath(NetSharingUtil::GetLocalPath(path));
}

CloseTmMemoryCommand::CloseTmMemoryCommand(const Path& path) : TmMemoryCommand(path, CloseFails) {}

void CloseTmMemoryCommand::Execute()
{
    if (const auto memory = Find())
        memory->Close();
}

RefreshTmMemoryCommand::RefreshTmMemoryCommand(const Path& path) : TmMemoryCommand(path, CloseFails) {}

void RefreshTmMemoryCommand::Execute()
{
    if (const auto memory = Find())
        memory->Reload();
}

GetTmMemoryNameBufferACommand::GetTmMemoryNameBufferACommand(const Path& path, const char** name)
    : TmMemoryCommand(path, ReadNameFails), name(name)
{
    if (!name)
        throw Exception(AppendArgumentNull(whatFails));
    *name = "";
}

void GetTmMemoryNameBufferACommand::Execute()
{
    const auto memory = Find();
    if (!memory)
        throw Exception(whatFails);
    memory->Open();
    *name = memory->GetNameA();
}

std::shared_ptr<TmMemory> TmMemoryHeaderCommand::FindOrOpen() const
{
    if (auto memory = Find())
        return memory;
    const Path local = NetSharingUtil::GetLocalPath(path);
    if (!PathExists(local))
        throw Exception(whatFails);
    return std::make_shared<TmMemory>(local);
}

bool TmMemoryHeaderCommand::CanExecute()
{
    return Find() || PathExists(NetSharingUtil::GetLocalPath(path));
}

SetTmMemoryNameCommand::SetTmMemoryNameCommand(const Path& path, std::u16string name)
    : TmMemoryHeaderCommand(path, WriteNameFails), name(std::move(name))
{}

void SetTmMemoryNameCommand::Execute()
{
    const auto memory = FindOrOpen();
    if (!NetSharingUtil::RenameSharedMemory(memory->GetFilePath(), name))
        throw Exception(
            AppendPathText(u"ネット共有翻訳メモリの名前の設定に失敗しました。", memory->GetFilePath()));
    ChangeTmMemoryHeader(memory->GetFilePath(), [&] { memory->SetName(name); });
}

SetTmMemoryCommentCommand::SetTmMemoryCommentCommand(const Path& path, std::u16string comment)
    : TmMemoryHeaderCommand(path, WriteCommentFails), comment(std::move(comment))
{}

void SetTmMemoryCommentCommand::Execute()
{
    const auto memory = FindOrOpen();
    ChangeTmMemoryHeader(memory->GetFilePath(), [&] { memory->SetComment(comment); });
}

GetEntryTmMemoryFileNameCommand::GetEntryTmMemoryFileNameCommand(Path* path) : path(path)
{
    if (!path)
        throw Exception(AppendArgumentNull(std::u16string(EntryFileNameFails)));
    path->clear();
}

bool GetEntryTmMemoryFileNameCommand::CanExecute()
{
    return bool(App::GetInstance().GetEntryTmMemory());
}

void GetEntryTmMemoryFileNameCommand::Execute()
{
    *path = App::GetInstance().GetEntryTmMemory()->GetFilePath();
}

} // namespace mavo
