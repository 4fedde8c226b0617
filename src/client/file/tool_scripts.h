// Scripts and filters of the user's own, through which documents can go on their way in and out. The part of
// the program that runs scripts implements this; without it there are none.
#pragma once

#include "platform/files/path.h"

#include <string>
#include <vector>

struct ToolScript
{
    enum Category { Input = 0, Output = 1, Operation = 2, System = 3 };
    std::u16string name;
    platform::Path path;
    int category = Input;
};

// What a script is given beside its arguments.
struct ScriptCall
{
    platform::Path script;
    int direction = 0;
    std::string event; // "Opened", "New" or "Insert"; empty for filters
    std::string fileType;
    std::vector<platform::Path> arguments;
};

class ToolScripts
{
public:
    virtual ~ToolScripts() = default;
    virtual std::vector<ToolScript> scripts() { return {}; }
    // Waits for its end, while windows stay usable. False: it could not be started, or failed.
    [[nodiscard]] virtual bool run(const ScriptCall&) { return false; }
};

// A file with rules, and the script that applies them to a document.
struct FileFilter
{
    platform::Path rules, runner;
    bool isChosen() const { return !rules.empty() && !runner.empty(); }
};
