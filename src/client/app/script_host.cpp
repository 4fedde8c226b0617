#include "client/app/script_host.h"

#include "client/app/application.h"
#include "client/frames/child_frame.h"
#include "client/frames/main_frame.h"
#include "client/tool/script_runner.h"
#include "outside/kelpra/kelpra.h"

std::vector<CtoolScriptData> ScriptHost::scripts()
{
    CtoolScriptManager manager(application.settings);
    (void)manager.Load();
    return manager.scripts();
}

bool ScriptHost::run(int direction, const CtoolScriptData& script)
{
    return runScript(direction, script, true);
}

bool ScriptHost::start(int direction, const CtoolScriptData& script)
{
    return runScript(direction, script, false);
}

bool ScriptHost::runScript(int direction, const CtoolScriptData& script, bool wait)
{
    const CqvDeskMainFrame& frame = *application.mainFrame();
    if (const CqvDeskChildFrame* active = frame.GetActiveChildFrame(); direction < 0 && active)
        direction = active->direction();
    const std::string& programId = application.settings.edition.templates.back().programId;
    TRACE_LINE(TraceLevel::Information, "script started: " + script.BuildCommandLine(direction, programId));
    ToolScriptRun run{.script = script.path,
                      .program = QString::fromStdString(application.settings.GetProgramPath() / "wscript"),
                      .silent = script.category == CtoolScriptData::Input};
    for (const std::string& argument : script.hostArguments(direction, programId))
        run.arguments << QString::fromStdString(argument);
    return frame.scripts().run(run, wait);
}
