// The command ids by which windows hear of the engine's answers when all windows of a direction share one
// engine: five for each direction, and so at most five windows. A window takes one when it is set up and
// gives it back when it closes. With an engine for each window all use CommandId::TranslationAnswered
// instead.
#pragma once

#include "outside/morvane/morvane.h"
#include "platform/window/command_ids.h"

#include <algorithm>
#include <array>
#include <optional>

class CompletionIds
{
public:
    static constexpr int PerDirection = 5;

    // The id that Take() would give; none when all are in use: no window can be opened then.
    std::optional<CommandId> GetFreeCmdID(int direction) const
    {
        const auto first = taken.begin() + firstOf(direction);
        const auto free = std::find(first, first + PerDirection, false);
        if (free == first + PerDirection)
            return std::nullopt;
        return CommandId(commandNumber(CommandId::FirstTranslationEnd) +
                         static_cast<int>(free - taken.begin()));
    }
    std::optional<CommandId> Take(int direction)
    {
        const std::optional<CommandId> id = GetFreeCmdID(direction);
        if (id)
            taken[indexOf(*id)] = true;
        return id;
    }
    void Release(CommandId id)
    {
        if (id >= CommandId::FirstTranslationEnd && id <= CommandId::LastTranslationEnd)
            taken[indexOf(id)] = false;
    }

private:
    static int firstOf(int direction) { return direction == DirectionEJ ? 0 : PerDirection; }
    static std::size_t indexOf(CommandId id)
    {
        return static_cast<std::size_t>(commandNumber(id) - commandNumber(CommandId::FirstTranslationEnd));
    }

    std::array<bool, 2 * PerDirection> taken{};
};
