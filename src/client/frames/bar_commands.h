// Which tool bar or pane a command shows and hides.
#pragma once

#include "client/frames/main_frame.h"
#include "platform/window/command_ids.h"

struct BarCommand
{
    CommandId command;
    int bar;
};
// The commands and the bar numbers here are all different, so a search by either one finds a
// single entry.
inline constexpr BarCommand barCommands[] = {
    {CommandId::ShowStandardBar, 59392}, {CommandId::ShowTranslationBar, 59396},
    {CommandId::ShowMemoryBar, 59397},   {CommandId::ShowPaneSwitchBar, 59398},
    {CommandId::ShowWebBar, 59399},
};

struct PaneCommand
{
    CommandId command;
    WorkPane pane;
};
// Each pane has two entries, its Show command before its Switch command. A search by command finds
// one pane, but a search by pane stops at the Show command unless it goes on.
inline constexpr PaneCommand paneCommands[] = {
    {CommandId::ShowDictionaryPane, WorkPane::Dictionary},
    {CommandId::SwitchDictionaryPane, WorkPane::Dictionary},
    {CommandId::ShowEquivalentPane, WorkPane::EquivalentWords},
    {CommandId::SwitchEquivalentPane, WorkPane::EquivalentWords},
    {CommandId::ShowMemoryPane, WorkPane::Memory},
    {CommandId::SwitchMemoryPane, WorkPane::Memory},
    {CommandId::ShowBookmarkPane, WorkPane::Bookmarks},
    {CommandId::SwitchBookmarkPane, WorkPane::Bookmarks},
    {CommandId::ShowAssistPane, WorkPane::Assist},
    {CommandId::SwitchAssistPane, WorkPane::Assist},
};
