/*
 * Runs a command only after it has agreed to run, and lets commands reset or save a setting.
 */
#include "transmem/models/command.h"

#include "transmem/models/error_texts.h"

namespace mavo {

namespace {

// Called while the member is initialised, so no command is ever made with a null setting.
ISetting* required(ISetting* setting)
{
    if (!setting)
        throw Exception(ErrorText::ArgumentNull());
    return setting;
}

} // namespace

// A derived command must override both methods, since InvokeCommand asks CanExecute() first.
void Command::Execute()
{
    throw Exception(u"未実装です。");
}

bool Command::CanExecute()
{
    throw Exception(u"未実装です。");
}

void CommandInvoker::InvokeCommand(const std::shared_ptr<Command>& command)
{
    if (!command)
        throw Exception(ErrorText::ArgumentNull());
    if (command->CanExecute())
        command->Execute();
}

ResetSettingCommand::ResetSettingCommand(ISetting* setting) : setting(required(setting)) {}

void ResetSettingCommand::Execute()
{
    setting->Reset();
}

SaveSettingCommand::SaveSettingCommand(ISetting* setting) : setting(required(setting)) {}

void SaveSettingCommand::Execute()
{
    setting->Save();
}

} // namespace mavo
