// One editor runs for each user and settings. A later start hands its files over and ends.
#pragma once

#include "client/app/command_line.h"
#include "platform/bus/bus.h"
#include "platform/system/named_objects.h"

class SingleInstance
{
public:
    // `name` is that of the lock, `program` the one that the running editor has on the bus.
    SingleInstance(const std::string& name, std::string program, platform::Bus& bus);

    enum class Role { First, HandedOver, NoAnswer };
    // An editor that is still starting, or about to end, is waited for: no file gets lost between the two.
    [[nodiscard]] Role enter(const CommandLine& line, int milliseconds = 10000);

    // The answer to a later start; none while this editor cannot take files any more.
    static std::optional<CommandLine> filesOf(const QString& question, const QCborArray& values);

private:
    platform::NamedMutex lock;
    const std::string program;
    platform::Bus& bus;
};
