/*
 * Holds the process-wide set of translation memories and answers questions about it. Queries copy
 * the list under the lock and ask the memories afterwards, without it. That order matters: asking
 * a memory can open it, a failed opening raises an event, and the handler takes the same lock to
 * remove the memory.
 */
#include "transmem/models/app.h"

#include "transmem/models/process_object.h"
#include "transmem/models/tm_memory_settings.h"
#include "transmem/models/tm_setting.h"

#include <algorithm>

namespace mavo {

using platform::Path;

namespace {

ProcessObject<App> instance;

} // namespace

App& App::GetInstance()
{
    return instance.Get();
}

void App::ReleaseInstance()
{
    instance.Release();
}

// The connection is the last member, so the lock and the set exist before the handler can run.
App::App()
    : openErrors(Sadrel::GetInstance().TmMemoryOpenError.Connect(
          [this](void* sender, TmMemoryOpenErrorEventArgs* args) { OnTmMemoryOpenError(sender, args); }))
{}

std::shared_ptr<TmMemories> App::GetOpenMemories() const
{
    const auto all = std::make_shared<TmMemories>();
    const std::lock_guard lock(guard);
    for (const auto& memory : memories)
        all->Add(memory);
    return all;
}

std::shared_ptr<TmMemories> App::FindTmMemories(const std::vector<TmMemoryPermission>& permissions,
                                                std::vector<Exception>* failures)
{
    const auto found = std::make_shared<TmMemories>();
    const auto open = GetOpenMemories();
    // Runs over a copy, so a memory that fails and leaves the set meanwhile does not shift the
    // indexes.
    for (std::size_t i = 0; i < open->Count(); ++i)
        try {
            const auto memory = open->At(i);
            if (std::ranges::find(permissions, memory->GetPermission()) != permissions.end())
                found->Add(memory);
        } catch (const Exception& failure) {
            if (!failures)
                throw;
            failures->push_back(failure);
        }
    return found;
}

std::shared_ptr<TmMemory> App::GetEntryTmMemory()
{
    std::vector<Exception> failures; // a broken memory leaves the others usable
    const auto found = FindTmMemories(GetEntryTmMemoryPermissions(), &failures);
    // A failure counts only when nothing was found; it tells more than the general message below.
    if (found->Count() == 0 && !failures.empty())
        throw failures.front();
    if (found->Count() == 0)
        throw Exception(u"登録用の翻訳メモリが見つかりませんでした。");
    return found->At(0);
}

void App::OpenTmMemories(const std::vector<Path>& paths)
{
    std::vector<std::shared_ptr<TmMemory>> opened;
    for (const Path& path : paths)
        if (!path.empty())
            opened.push_back(std::make_shared<TmMemory>(path));
    // The lock ends before `opened`, which by then holds the former set, so no old memory is
    // released under the lock.
    const std::lock_guard lock(guard);
    memories.swap(opened);
}

void App::OnTmMemoryOpenError(void*, TmMemoryOpenErrorEventArgs* args)
{
    if (!args || args->FileName.empty())
        return;
    std::vector<std::shared_ptr<TmMemory>> lost; // they end after the lock
    {
        const std::lock_guard lock(guard);
        const auto isOther = [&](const auto& memory) {
            return !platform::samePath(memory->GetFilePath(), args->FileName);
        };
        // Stable, because GetEntryTmMemory takes the first match and the order decides which one
        // that is.
        const auto first = std::stable_partition(memories.begin(), memories.end(), isOther);
        lost.assign(first, memories.end());
        memories.erase(first, memories.end());
    }
    if (PathExists(args->FileName)) // what is wrong with it may be over at the next start
        return;
    TmMemorySettings list(TmMemorySettingMode::FileNamesOnly);
    if (const auto entry = list.FindByFileName(args->FileName)) {
        list.Remove(entry);
        list.Save();
    }
}

std::shared_ptr<TmMemory> FindTmMemoryByPath(const Path& path)
{
    return App::GetInstance().GetOpenMemories()->FindByPath(path);
}

void CloseTmMemoryAtPath(const Path& path)
{
    // The memory is closed but not taken out of the set.
    if (const auto memory = FindTmMemoryByPath(path))
        memory->Close();
}

} // namespace mavo
