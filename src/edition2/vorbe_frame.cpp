#include "edition2/vorbe_frame.h"

#include "platform/window/command_ids.h"

std::span<const CommandTarget::Entry> VorbeFrame::commands() const
{
    static const std::vector<Entry> table = [this] {
        std::vector<Entry> entries = {};
        std::ranges::copy(CqvDeskMainFrame::commands(), std::back_inserter(entries));
        return entries;
    }();
    return table;
}
