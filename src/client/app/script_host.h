// Runs tool scripts for the whole editor: those that the user starts, filters and scripts that open or save a
// document, and those of batch work. Each runs in the program `wscript` beside the editor, which reaches the
// editor's automation objects and nothing else.
#pragma once

#include "client/file/tool_scripts.h"
#include "client/tool/script/script_manager.h"

#include <optional>

class CqvDeskApp;
class ScriptRunner;

class ScriptHost : public ToolScripts
{
public:
    explicit ScriptHost(CqvDeskApp& application) : application(application) {}

    std::vector<CtoolScriptData> scripts() override;
    [[nodiscard]] bool run(int direction, const CtoolScriptData& script) override;
    // Goes on by itself. False: the user knows why.
    bool start(int direction, const CtoolScriptData& script);

private:
    bool runScript(int direction, const CtoolScriptData& script, bool wait);

    CqvDeskApp& application;
};
