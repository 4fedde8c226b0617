// The commands on memories. A path may be the network path of a shared memory.
#pragma once

#include "transmem/models/app.h"
#include "transmem/models/command.h"
#include "transmem/models/tm_memory_settings.h"

namespace mavo {

// Loads the engine that lies beside the module, once.
class LoadSadrelCommand : public Command
{
public:
    void Execute() override;
    bool CanExecute() override;
};

// Makes the memories of a list the module's open ones; the default user memory is made when it is listed and
// missing.
class LoadTmMemoriesCommand : public Command
{
public:
    explicit LoadTmMemoriesCommand(std::shared_ptr<TmMemorySettings> list);
    void Execute() override;
    bool CanExecute() override { return bool(list); }

private:
    bool NeedsDefaultUserMemory() const;
    const std::shared_ptr<TmMemorySettings> list;
};

// The editor releases the copies of shared memories that are not in the list.
class NormalizeTmMemoriesForNetSharingCommand : public Command
{
public:
    explicit NormalizeTmMemoriesForNetSharingCommand(std::shared_ptr<TmMemorySettings> list);
    void Execute() override;
    bool CanExecute() override { return bool(list); }

private:
    const std::shared_ptr<TmMemorySettings> list;
};

// One operation on every open memory of some permissions.
class TmMemoriesCommand : public Command
{
public:
    void Execute() override;
    bool CanExecute() override;

protected:
    using Operation = void (TmMemory::*)();
    TmMemoriesCommand(std::vector<TmMemoryPermission> permissions, Operation operation)
        : permissions(std::move(permissions)), operation(operation)
    {}

private:
    const std::vector<TmMemoryPermission> permissions;
    const Operation operation;
};

struct CloseAllTmMemoriesCommand : TmMemoriesCommand
{
    CloseAllTmMemoriesCommand() : TmMemoriesCommand(GetAllTmMemoryPermissions(), &TmMemory::Close) {}
};
struct CloseUserTmMemoriesCommand : TmMemoriesCommand
{
    CloseUserTmMemoriesCommand() : TmMemoriesCommand(GetUserTmMemoryPermissions(), &TmMemory::Close) {}
};
struct CloseEntryTmMemoriesCommand : TmMemoriesCommand
{
    CloseEntryTmMemoriesCommand() : TmMemoriesCommand(GetEntryTmMemoryPermissions(), &TmMemory::Close) {}
};
struct RefreshAllTmMemoriesCommand : TmMemoriesCommand
{
    RefreshAllTmMemoriesCommand() : TmMemoriesCommand(GetAllTmMemoryPermissions(), &TmMemory::Reload) {}
};
struct RefreshUserTmMemoriesCommand : TmMemoriesCommand
{
    RefreshUserTmMemoriesCommand() : TmMemoriesCommand(GetUserTmMemoryPermissions(), &TmMemory::Reload) {}
};
struct RefreshEntryTmMemoriesCommand : TmMemoriesCommand
{
    RefreshEntryTmMemoriesCommand() : TmMemoriesCommand(GetEntryTmMemoryPermissions(), &TmMemory::Reload) {}
};

// An operation on the open memory of one path.
class TmMemoryCommand : public Command
{
public:
    bool CanExecute() override;

protected:
    TmMemoryCommand(const platform::Path& path, std::u16string_view whatFails);
    std::shared_ptr<TmMemory> Find() const; // null when it is not open
    const platform::Path path;
    const std::u16string whatFails;
};

class CloseTmMemoryCommand : public TmMemoryCommand
{
public:
    explicit CloseTmMemoryCommand(const platform::Path& path);
    void Execute() override;
};

class RefreshTmMemoryCommand : public TmMemoryCommand
{
public:
    explicit RefreshTmMemoryCommand(const platform::Path& path);
    void Execute() override;
};

// The name in code page 932; it belongs to the memory and stays valid until its name is asked again. Empty
// when no memory is open there, null when the memory is not open in the engine or has no name.
class GetTmMemoryNameBufferACommand : public TmMemoryCommand
{
public:
    GetTmMemoryNameBufferACommand(const platform::Path& path, const char** name);
    void Execute() override;

private:
    const char** const name;
};

// Writes what the memory says about itself, also when it is not one of the open ones: the editor names the
// copies that it makes.
class TmMemoryHeaderCommand : public TmMemoryCommand
{
public:
    using TmMemoryCommand::TmMemoryCommand;
    bool CanExecute() override;

protected:
    std::shared_ptr<TmMemory> FindOrOpen() const;
};

class SetTmMemoryNameCommand : public TmMemoryHeaderCommand
{
public:
    SetTmMemoryNameCommand(const platform::Path& path, std::u16string name);
    void Execute() override;

private:
    const std::u16string name;
};

class SetTmMemoryCommentCommand : public TmMemoryHeaderCommand
{
public:
    SetTmMemoryCommentCommand(const platform::Path& path, std::u16string comment);
    void Execute() override;

private:
    const std::u16string comment;
};

// The file of the memory that receives new entries.
class GetEntryTmMemoryFileNameCommand : public Command
{
public:
    explicit GetEntryTmMemoryFileNameCommand(platform::Path* path);
    void Execute() override;
    bool CanExecute() override;

private:
    platform::Path* const path;
};

} // namespace mavo
