#include "client/frames/memory_commands.h"

#include "client/frames/child_frame.h"
#include "client/frames/main_frame.h"
#include "client/frames/memory_access.h"
#include "platform/window/command_bars.h"
#include "platform/window/command_ids.h"

#include <QTimer>

#include <algorithm>

namespace {

// What the module does for a command of the editor, and the module's own command that has the same state.
struct ModuleCommand
{
    CommandId command, ownCommand;
    void (MemoryAccess::*operation)();
    bool starts; // the module is initialised for it; other commands need what it already shows
};

constexpr ModuleCommand moduleCommands[] = {
    {CommandId::SearchMemoryExact, CommandId::PaneSearchExact, &MemoryAccess::SearchExact, true},
    {CommandId::SearchMemorySimilar, CommandId::PaneSearchSimilar, &MemoryAccess::SearchFuzzy, true},
    {CommandId::SearchMemoryKeyword, CommandId::PaneSearchKeyword, &MemoryAccess::SearchKeyword, true},
    {CommandId::RegisterMemoryPair, CommandId::PaneRegister, &MemoryAccess::TMAddSentencePair, true},
    {CommandId::DeleteMemoryPair, CommandId::PaneDelete, &MemoryAccess::TMDeleteSentencePair, false},
    {CommandId::TagForMemory, CommandId::PaneTag, &MemoryAccess::TMPatternTag, true},
    {CommandId::NumberTagForMemory, CommandId::PaneNumberTag, &MemoryAccess::TMPatternNumberTag, true},
    {CommandId::RemoveMemoryTag, CommandId::PaneRemoveTag, &MemoryAccess::TMPatternDetag, false},
    {CommandId::ImportMemory, CommandId::None, &MemoryAccess::TMImportDialog, true},
    {CommandId::ExportMemory, CommandId::None, &MemoryAccess::TMExportDialog, true},
    {CommandId::MemorySettings, CommandId::None, &MemoryAccess::TMPreferenceDialog, true},
};

const ModuleCommand& moduleCommand(CommandId id)
{
    return *std::ranges::find(moduleCommands, id, &ModuleCommand::command);
}

} // namespace

MemoryCommands::MemoryCommands(CqvDeskMainFrame& frame) : frame(frame), module(frame.services().memory)
{
    platform::Notices& notices = platform::Notices::instance();
    const auto setSearching = [this](bool on) {
        return [this, on](const QPointer<QWidget>& pane) {
            if (pane)
                searching = on;
            platform::CommandBars::updateSoon();
        };
    };
    connect(&notices, &platform::Notices::memorySearchStarted, this, setSearching(true));
    connect(&notices, &platform::Notices::memorySearchFinished, this, setSearching(false));
    connect(&notices, &platform::Notices::memorySearchWanted, this,
            [this](const QPointer<QWidget>& pane, platform::MemorySearch kind) {
                if (pane)
                    searchWanted(kind);
            });
    connect(&notices, &platform::Notices::translationWanted, this, &MemoryCommands::translate);
}

std::span<const CommandTarget::Entry> MemoryCommands::commands() const
{
    static const std::vector<Entry> table = [] {
        std::vector<Entry> entries;
        for (const ModuleCommand& command : moduleCommands)
            entries.push_back(
                on(command.command, &MemoryCommands::onCommand, &MemoryCommands::updateCommand));
        entries.push_back(
            on(CommandId::StopMemorySearch, &MemoryCommands::onStop, &MemoryCommands::updateStop));
        return entries;
    }();
    return table;
}

CommandTarget* MemoryCommands::nextCommandTarget() const
{
    return &frame.services().application;
}

void MemoryCommands::onCommand(CommandId id)
{
    const ModuleCommand& command = moduleCommand(id);
    if (command.starts)
        module->Init();
    if (module->IsReady())
        (module->*command.operation)();
}

void MemoryCommands::updateCommand(CommandId id, CommandState& state)
{
    const CommandId own = moduleCommand(id).ownCommand;
    state.enable(module && !searching && isDocumentReady() &&
                 (own == CommandId::None || module->TMEnableUpdateCmdUI(own)));
}

void MemoryCommands::onStop()
{
    stopSearch();
}

void MemoryCommands::updateStop(CommandState& state)
{
    state.enable(module && searching && isDocumentReady());
}

bool MemoryCommands::stopSearch()
{
    if (!searching || !module || !module->IsReady())
        return false;
    module->TMStop();
    return true;
}

bool MemoryCommands::isDocumentReady() const
{
    const FrameView* view = frame.GetActiveView();
    return view && view->GetEdit() && !view->isPrinting() && !view->isTranslating() && frame.IsEngineInUse();
}

void MemoryCommands::searchWanted(platform::MemorySearch kind)
{
    switch (kind) {
    case platform::MemorySearch::Exact:
        frame.runCommand(CommandId::SearchMemoryExact);
        break;
    case platform::MemorySearch::Similar:
    case platform::MemorySearch::SimilarAgain:
        frame.runCommand(CommandId::SearchMemorySimilar);
        break;
    case platform::MemorySearch::Keyword:
        frame.runCommand(CommandId::SearchMemoryKeyword);
        break;
    case platform::MemorySearch::None:
        break;
    }
    platform::CommandBars::updateSoon();
}

// The module searches for a sentence that has no match and wants the engine's translation. It waits; the
// windows do not.
void MemoryCommands::translate(const platform::TranslationRequest& request)
{
    const Translator translator = translatorOf(*request.parameter);
    if (!translator.engine) {
        request.parameter->SetResultCode(EngineResult::NotStarted);
        request.answered();
        return;
    }
    translator.engine->Request(EngineRequest::Lock);
    request.parameter->SetTranslateCmdID(commandNumber(CommandId::TranslationAnswered)); // no run hears it
    if (translator.engine->Request(EngineRequest::Translate, request.parameter)) {
        answer(request, translator);
        return;
    }
    request.parameter->SetResultCode(translator.engine->GetResultCode());
    translator.engine->Request(EngineRequest::UnLock);
    request.answered();
}

MemoryCommands::Translator MemoryCommands::translatorOf(const CMorvaneParam& parameter) const
{
    CqvDeskChildFrame* window = frame.GetActiveChildFrame();
    CMorvaneBase* const wanted = parameter.GetParamData();
    if (!wanted)
        return {window ? window->connection() : nullptr, true, window};
    for (CqvDeskChildFrame* each : frame.childFrames())
        if (each->connection() == wanted)
            return {wanted, true, each};
    return {wanted, false, nullptr};
}

void MemoryCommands::answer(const platform::TranslationRequest& request, const Translator& translator)
{
    constexpr int Interval = 10;          // milliseconds
    int code = EngineResult::ServerEnded; // with its window
    if (translator.isThere()) {
        translator.engine->Request(EngineRequest::TranslateResult, request.parameter);
        code = translator.engine->GetResultCode();
        if (code == EngineResult::Busy) {
            QTimer::singleShot(Interval, this, [=, this] { answer(request, translator); });
            return;
        }
        translator.engine->Request(EngineRequest::UnLock);
    }
    request.parameter->SetResultCode(code);
    request.answered();
}
