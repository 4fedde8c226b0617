#pragma once

#include "platform/window/command_ids.h"
#include "platform/window/command_target.h"

#include <QWidget>

#include <vector>

// A window that runs a few commands and remembers them; Print is disabled until `canPrint` is set.
class RecordingTarget : public QWidget, public CommandTarget
{
public:
    using QWidget::QWidget;
    std::vector<CommandId> done;
    bool canPrint = false;

protected:
    std::span<const Entry> commands() const override
    {
        static const Entry table[] = {
            on(CommandId::Open, &RecordingTarget::run),
            on(CommandId::Copy, &RecordingTarget::run),
            on(CommandId::Print, &RecordingTarget::run, &RecordingTarget::updatePrint),
        };
        return table;
    }

private:
    void run(CommandId id) { done.push_back(id); }
    void updatePrint(CommandState& state)
    {
        state.enable(canPrint);
        state.check(canPrint);
    }
};
