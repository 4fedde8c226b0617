// What the program was started with. Only known switches are switches: a path may begin with "/" or "-".
#pragma once

#include "platform/files/path.h"

#include <string>
#include <vector>

struct CommandLine
{
    std::vector<platform::Path> files; // absolute, in their order
    bool prints = false;               // them, instead of showing them
    std::string printer;               // its name; empty: the usual one
    bool isAutomated = false;          // started by another program, which works through scripts
    // Only to tell the desktop of the program and its file types, or to take that back.
    enum class Registration { None, Register, Unregister } registration = Registration::None;
};

CommandLine parseCommandLine(const std::vector<std::string>& arguments, const platform::Path& currentFolder);
// Of a start that opens or prints these files.
std::vector<std::string> argumentsOf(const CommandLine& line);
