// Commands: what the editor or a window asks of the module's models, made for one request.
//
//     CommandInvoker::InvokeCommand(std::make_shared<CloseTmMemoryCommand>(path));
//
// Nothing happens when CanExecute() is false. Exceptions reach the caller.
#pragma once

#include "client/project/models/setting.h"

#include <memory>

namespace mavo {

class Command
{
public:
    virtual ~Command() = default;
    virtual void Execute();
    virtual bool CanExecute();
};

class CommandInvoker
{
public:
    static void InvokeCommand(const std::shared_ptr<Command>& command);
};

class ResetSettingCommand : public Command
{
public:
    explicit ResetSettingCommand(ISetting* setting); // not owned
    void Execute() override;
    bool CanExecute() override { return setting; }

private:
    ISetting* const setting;
};

class SaveSettingCommand : public Command
{
public:
    explicit SaveSettingCommand(ISetting* setting); // not owned
    void Execute() override;
    bool CanExecute() override { return setting; }

private:
    ISetting* const setting;
};

} // namespace mavo
