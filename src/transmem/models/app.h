// The memories that the module works with, in the order of the list in the settings.
//
// They are opened when they are asked for something. One that cannot be opened leaves this set and the stored
// list, and the exception names it. Safe from several threads.
#pragma once

#include "transmem/models/sadrel.h"
#include "transmem/models/tm_memory.h"

namespace mavo {

class App : public NotifyPropertyChanged
{
public:
    static App& GetInstance();
    static void ReleaseInstance();
    App(); // for GetInstance()

    // Those with one of the permissions, in a collection of its own. Memories that cannot be opened go into
    // `failures`, and the others are found all the same; without it the first failure is thrown.
    std::shared_ptr<TmMemories> FindTmMemories(const std::vector<TmMemoryPermission>& permissions,
                                               std::vector<Exception>* failures = nullptr);
    // The memory that receives new entries; throws when there is none.
    std::shared_ptr<TmMemory> GetEntryTmMemory();
    // Replaces the set. Opens nothing yet.
    void OpenTmMemories(const std::vector<platform::Path>& paths);

    // All of them, in a collection of its own; none is opened.
    std::shared_ptr<TmMemories> GetOpenMemories() const;

private:
    void OnTmMemoryOpenError(void* sender, TmMemoryOpenErrorEventArgs* args);

    mutable std::mutex guard;
    std::vector<std::shared_ptr<TmMemory>> memories;
    ScopedConnection openErrors;
};

// Opens nothing. Null when no memory of the set has this path.
std::shared_ptr<TmMemory> FindTmMemoryByPath(const platform::Path& path);
void CloseTmMemoryAtPath(const platform::Path& path);

} // namespace mavo
