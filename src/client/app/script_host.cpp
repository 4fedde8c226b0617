/*
 * Starts tool scripts through the main window's runner and keeps what belongs to the last one: its
 * document and whether terms are to be extracted from it. Scripts started here go through
 * `hostRun`, which makes the command for the script program. While a script runs, `setDocument`
 * and `useFile` record what it works on, and `finish` uses that up.
 */
#include "client/app/script_host.h"

#include "client/app/application.h"
#include "client/edit/desk_edit.h"
#include "client/frames/child_frame.h"
#include "client/frames/main_frame.h"
#include "client/tdic/defined_words/word_tables.h"
#include "client/tool/script/script_manager.h"
#include "client/tool/script/window/kind_dialog.h"
#include "client/tool/script/window/script_dialog.h"
#include "client/tool/script/window/select_dialog.h"
#include "client/tool/script_runner.h"
#include "client/work/window/desk_view.h"
#include "outside/kelpra/kelpra.h"

// Loaded anew at each call, so changes to the scripts are seen without a restart.
std::vector<CtoolScriptData> ScriptHost::scripts()
{
    CtoolScriptManager manager(application.settings);
    (void)manager.Load();
    return manager.scripts();
}

// Running

ToolScriptRun ScriptHost::hostRun(int direction, const CtoolScriptData& script) const
{
    // A negative direction stands for that of the active window, and stays -1 if there is none
    // that counts.
    if (direction < 0)
        direction = activeDirection();
    const std::string& programId = application.settings.edition.templates.back().programId;
    TRACE_LINE(TraceLevel::Information, "script started: " + script.path.string());
    ToolScriptRun run{.script = script.path,
                      .program = QString::fromStdString(application.settings.GetProgramPath() / "wscript"),
                      .silent = script.category == CtoolScriptData::Input};
    for (const std::string& argument : script.hostArguments(direction, programId))
        run.arguments << QString::fromStdString(argument);
    return run;
}

bool ScriptHost::run(int direction, const CtoolScriptData& script)
{
    // The former script's document must not pass for that of the new one.
    scriptDocument = nullptr;
    return application.mainFrame()->scripts().run(hostRun(direction, script));
}

int ScriptHost::activeDirection() const
{
    const CqvDeskChildFrame* active = application.mainFrame()->GetActiveChildFrame();
    // A window with a direction above DirectionJE counts as none, the same as no window at all.
    return active && active->direction() <= DirectionJE ? active->direction() : -1;
}

// The user is asked when no active window gives the direction. An empty result means that he has
// cancelled.
std::optional<int> ScriptHost::askDirection() const
{
    if (const int active = activeDirection(); active >= 0)
        return active;
    CfileOpenTypeDlg dialog({}, application.mainFrame());
    return dialog.run() ? std::optional(dialog.direction()) : std::nullopt;
}

void ScriptHost::choose()
{
    const std::optional<int> direction = askDirection();
    if (!direction)
        return;
    CqvDeskMainFrame& frame = *application.mainFrame();
    std::optional<CtoolScriptData> script =
        CtoolScriptSelectDlg(scripts(), application.settings, &frame).choose();
    if (!script)
        return;
    // In an empty window the script can work, else it opens one of its own.
    const CqvDeskEdit* pane = frame.GetActiveEdit();
    script->dataType = pane && pane->model().IsEmpty() ? "Opened" : "New";
    // `hostRun` makes scripts of the category Input silent; this one must not be.
    script->category = CtoolScriptData::Unknown; // the user sees that it runs
    scriptDocument = nullptr;
    (void)frame.scripts().start(hostRun(*direction, *script));
}

void ScriptHost::openEditor()
{
    if (!askDirection())
        return;
    // Called while the script window is open, after this method has returned. So it looks up the
    // direction at each start, and the user may have changed to another document in between.
    const auto start = [this](const platform::Path& script) {
        const int direction = activeDirection();
        return application.mainFrame()->scripts().start(
            hostRun(direction, {.path = script, .arguments = {"/T:" + std::to_string(direction)}}));
    };
    const CtoolScriptManager manager(application.settings);
    (new CtoolScriptDlg(manager.systemFolder(), start, application.mainFrame()))->show();
}

// Documents of scripts

CqvDeskDoc* ScriptHost::document() const
{
    return scriptDocument;
}

void ScriptHost::setDocument(CqvDeskDoc& document)
{
    scriptDocument = &document;
}

// A new choice ends the extraction that an earlier one has asked for. `None` forgets the document
// too, while `Saves` keeps it.
void ScriptHost::useFile(FileUse use)
{
    extracting.reset();
    if (use == FileUse::None)
        scriptDocument = nullptr;
    if (use == FileUse::Opens && application.settings.extractDefinedWords &&
        IsDefwordExtractAvailable(application.settings))
        extracting.emplace();
}

void ScriptHost::finish()
{
    // The pointer is null if the document has been closed meanwhile. Terms are extracted when the
    // user has this document before him: not behind a hidden main window, nor if another document
    // is active.
    if (extracting && scriptDocument && !application.isHiddenByScript() &&
        application.mainFrame()->GetActiveDocument() == scriptDocument) {
        if (auto* view = dynamic_cast<CqvDeskView*>(scriptDocument->frame()->view()))
            view->extractDefinedWords();
    }
    extracting.reset();
    chosenEncodings.clear();
}
