// What the program was started with. Only known switches are switches: a path may begin with "/" or "-".
// Files that are to be printed are opened, and the user prints them.
#pragma once

#include "platform/files/path.h"

#include <string>
#include <vector>

struct CommandLine
{
    std::vector<platform::Path> files; // absolute, in their order
    bool isAutomated = false;          // started by another program, which works through scripts
    bool isRegistration = false;       // there is nothing to do but to end
};

CommandLine parseCommandLine(const std::vector<std::string>& arguments, const platform::Path& currentFolder);
