// Takes a memory into the list: the user names its file, which may be a new one or lie in a shared folder.
#pragma once

#include "transmem/models/command.h"
#include "transmem/models/tm_memory_settings.h"

class QWidget;

namespace mavo {

// Throws when the list is full, and what fails. A cancelled question changes nothing.
class InsertTmMemorySettingCommand : public Command
{
public:
    InsertTmMemorySettingCommand(QWidget* owner, std::shared_ptr<TmMemorySettings> list, std::size_t index);
    void Execute() override;
    bool CanExecute() override;

private:
    platform::Path AskFile() const;                         // empty: cancelled
    bool CreateNewMemory(const platform::Path& path) const; // false: cancelled
    bool HasRegistrationMemory() const;

    QWidget* const owner;
    const std::shared_ptr<TmMemorySettings> list;
    const std::size_t index;
};

} // namespace mavo
