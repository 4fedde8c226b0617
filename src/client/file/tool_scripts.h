// Scripts and filters of the user's own, through which documents can go on their way in and out. The
// application runs them; without it there are none.
#pragma once

#include "client/tool/script/script_data.h"

class ToolScripts
{
public:
    virtual ~ToolScripts() = default;
    virtual std::vector<CtoolScriptData> scripts() { return {}; }
    // Waits for its end, while windows stay usable. False: it could not be started, failed or was stopped.
    [[nodiscard]] virtual bool run(int /*direction*/, const CtoolScriptData&) { return false; }
};

// A file with rules, and the script that applies them to a document.
struct FileFilter
{
    platform::Path rules, runner;
    bool isChosen() const { return !rules.empty() && !runner.empty(); }
};
