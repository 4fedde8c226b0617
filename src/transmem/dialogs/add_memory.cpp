/*
 * Adds a memory to the list in one pass: ask for the file, refuse one that is already listed,
 * create it if it does not exist, swap a shared file for its local copy, and insert the
 * description. Cancelling either question ends the pass before the list changes, and failures
 * leave as exceptions. The file must exist before the sharing step, which reads the memory's name
 * from it.
 */
#include "transmem/dialogs/add_memory.h"

#include "platform/system/network_paths.h"
#include "platform/text/cp932.h"
#include "platform/window/standard_dialogs.h"
#include "transmem/dialogs/memory_dialogs.h"
#include "transmem/exchange/importer.h"
#include "transmem/models/error_texts.h"
#include "transmem/models/net_sharing.h"
#include "transmem/models/sadrel.h"
#include "transmem/models/string_resources.h"
#include "transmem/models/tm_memory.h"
#include "transmem/models/tm_setting.h"

#include <QString>

namespace mavo {

using platform::Path;

namespace {

constexpr std::size_t MostMemories = 10;
constexpr int ListFull = 163, SharingFailed = 3251; // string resources

// The file that the module works on: the copy of a memory in a shared folder.
Path shareMemory(const Path& path)
{
    const Path shared = NetSharingUtil::ToNetPath(path);
    // An empty network path means that the memory is not shared. The file itself is then used,
    // once its refresh has finished.
    if (shared.empty()) {
        NetSharingAutoUpdate(path, NetSharingAutoUpdate::Aim::Refresh).Finish();
        return path;
    }
    Path local;
    if (!NetSharingUtil::AddSharedMemory(shared, TmMemory(path).GetName(), local))
        throw Exception(LoadStringResource(SharingFailed));
    return local;
}

} // namespace

InsertTmMemorySettingCommand::InsertTmMemorySettingCommand(QWidget* owner,
                                                           std::shared_ptr<TmMemorySettings> list,
                                                           std::size_t index)
    : owner(owner), list(std::move(list)), index(index)
{
    // The parameter of the same name has been moved from, so the checks must go through the
    // member.
    if (!this->list)
        throw Exception(ErrorText::ArgumentNull());
    // Checked on construction only; Execute relies on the list not having been filled up since.
    if (this->list->Count() >= MostMemories)
        throw Exception(LoadStringResource(ListFull));
}

bool InsertTmMemorySettingCommand::CanExecute()
{
    return Sadrel::GetInstance().IsLoaded();
}

void InsertTmMemorySettingCommand::Execute()
{
    if (!CanExecute())
        return;
    const Path path = AskFile();
    if (path.empty())
        return;
    // Stands before the creation, so a listed memory whose file is gone is reported and not made
    // anew.
    if (list->FindByFileName(path))
        throw Exception(u"指定された翻訳メモリは既に登録されています。");
    if (!PathExists(path) && !CreateNewMemory(path))
        return;
    // Looks again, because the file may have just been created and has to be there for
    // shareMemory.
    if (!PathExists(path))
        throw Exception(AppendFileNotFoundText(u"翻訳メモリのオープンに失敗しました。", path));
    list->Insert(index, DescribeTmMemory(shareMemory(path)));
}

Path InsertTmMemorySettingCommand::AskFile() const
{
    // A file that does not exist may be named, since that is how a new memory is made. A cancelled
    // question becomes an empty path, which Execute takes as the end.
    const auto chosen = platform::askFile(owner, {.filters = u"翻訳メモリファイル (*.ty3)|*.ty3||"_qs,
                                                  .defaultExtension = u".ty3"_qs,
                                                  .start = TmSetting::GetInstance().GetUserDictionaryFolder(),
                                                  .mustExist = false,
                                                  .places = platform::reachableShares()});
    return CompleteTmMemoryName(chosen.value_or(Path()));
}

bool InsertTmMemorySettingCommand::CreateNewMemory(const Path& path) const
{
    // The file name without extension is the name first proposed; the creation below uses what the
    // information holds after the question.
    TmMemoryInformation information{path, platform::fromUtf8(path.stem().native()), {}};
    if (!AskNewMemory(owner, information))
        return false;
    CreateTmMemoryFile(path, TmMemoryPermission::User, GetDefaultTmLanguages(), information.name,
                       information.comment);
    // The new memory is not in the list yet, so only the earlier ones count. If none of them is
    // for registration, this file is recorded as the entry memory.
    if (!HasRegistrationMemory())
        WriteEntryTmMemoryFileName(path);
    return true;
}

bool InsertTmMemorySettingCommand::HasRegistrationMemory() const
{
    for (std::size_t i = 0; i < list->Count(); ++i)
        if (list->At(i)->GetType() == TmMemoryPermission::Registration)
            return true;
    return false;
}

} // namespace mavo
