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
    bool isRegistration = false;       // there is nothing to do but to end
};

CommandLine parseCommandLine(const std::vector<std::string>& arguments, const platform::Path& currentFolder);
