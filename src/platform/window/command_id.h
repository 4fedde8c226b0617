// The number of a command. Headers include this; what names a command includes the list, command_ids.h, so
// that a new command compiles few files again.
#pragma once

enum class CommandId : int; // CommandId{}: none

constexpr int commandNumber(CommandId id)
{
    return static_cast<int>(id);
}

// The command `offset` places after the first of its range, and back.
constexpr CommandId commandAt(CommandId first, int offset)
{
    return CommandId(commandNumber(first) + offset);
}
constexpr int commandOffset(CommandId id, CommandId first)
{
    return commandNumber(id) - commandNumber(first);
}

// Tables say what to do by ranges of commands, `first` to `last`. Gives the first entry with this command, or
// null.
template <class Entry, int Count> constexpr const Entry* entryFor(CommandId id, const Entry (&table)[Count])
{
    for (const Entry& entry : table)
        if (entry.first <= id && id <= entry.last)
            return &entry;
    return nullptr;
}
