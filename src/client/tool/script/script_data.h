// One tool script: what the list says of it, and the arguments of one run. Scripts are programs of their own,
// which work on documents for the user.
#pragma once

#include "platform/files/path.h"

#include <array>
#include <string>
#include <string_view>
#include <vector>

struct CtoolScriptData
{
    // Open dialogs offer Input scripts, save dialogs Output scripts. The user runs all but System scripts
    // from the menu: those serve the editor itself.
    enum Category { Unknown = -1, Input = 0, Output = 1, Operation = 2, System = 3 };
    static Category MapCategory(std::string_view word); // without case

    std::u16string name;
    platform::Path path;
    Category category = Unknown;
    std::u16string note;

    // One run
    std::string dataType;                // "Opened", "New" or "Insert"; empty for filters
    std::array<std::string, 2> fileType; // of what the script reads and of what it writes, as scripts name it
    std::vector<platform::Path> arguments;

    // What the script's host is started with, in its order. `programId` names the editor's automation object;
    // a direction that is none leaves the choice to the script.
    std::vector<std::string> hostArguments(int direction, std::string_view programId) const;
    // The same as one line, for reading only.
    std::string BuildCommandLine(int direction, std::string_view programId) const;
};
