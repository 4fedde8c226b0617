/*
 * Sends the editor's memory commands through one table to the module's operations, and handles the
 * notifications that the module sends to the main window. An event filter on the frame catches
 * these; they set the searching flag, which greys the commands, start another search or ask for a
 * translation. A translation is asynchronous: translate() locks the engine and starts it, fetch()
 * polls by timer until there is a result, unlocks, and answer() wakes the pane that asked.
 */
#include "client/frames/memory_commands.h"

#include "client/data/document_settings/dictionary_lending.h"
#include "client/frames/child_frame.h"
#include "client/frames/main_frame.h"
#include "client/frames/memory_access.h"
#include "platform/window/command_bars.h"
#include "platform/window/command_ids.h"
#include "transmem/api/search_notification.h"

#include <QCoreApplication>
#include <QTimer>

#include <algorithm>

namespace {

// What the module does for a command of the editor, and the module's own command that has the same state.
struct ModuleCommand
{
    // With None as ownCommand the module is not asked for a state: the command is enabled whenever
    // the document is ready and no search runs.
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

// Only for commands in the table, as the search result is dereferenced at once. That holds for
// both callers, because commands() registers them from this same table.
const ModuleCommand& moduleCommand(CommandId id)
{
    return *std::ranges::find(moduleCommands, id, &ModuleCommand::command);
}

} // namespace

MemoryCommands::MemoryCommands(CqvDeskMainFrame& frame) : frame(frame), module(frame.services().memory)
{
    frame.installEventFilter(this);
}

bool MemoryCommands::eventFilter(QObject* watched, QEvent* event)
{
    if (event->type() != SearchNotification::Number)
        return QObject::eventFilter(watched, event);
    const auto& notification = *static_cast<const SearchNotification*>(event);
    notified(notification.code, notification.parameter);
    return true;
}

// The remainder of the code by 256 is the kind of notification, and for Search the quotient tells
// which search. Search + 3 * 256 thus arrives at searchWanted(3), which runs the search for
// similar sentences.
void MemoryCommands::notified(int code, void* parameter)
{
    TRACE_LINE(TraceLevel::Detail, "CqvDeskMainFrame::OnOrlmSearchNotify Code = " + std::to_string(code));
    constexpr int KindUnit = 256;
    switch (code % KindUnit) {
    case TmSearchNotify::Started:
    case TmSearchNotify::Ended:
        searching = code == TmSearchNotify::Started;
        break;
    case TmSearchNotify::Translate: {
        auto* const request = static_cast<CMorvaneParam*>(parameter);
        translate({request, static_cast<QWidget*>(request->GetClientWnd())});
        break;
    }
    case TmSearchNotify::Search:
        searchWanted(code / KindUnit);
        break;
    }
    platform::CommandBars::updateSoon();
}

std::span<const CommandTarget::Entry> MemoryCommands::commands() const
{
    // Built once and kept for the life of the program, since the returned span only points into
    // it.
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

// A window with web pages is passed over, so the module keeps the document it was last told of.
void MemoryCommands::followDocument()
{
    const CqvDeskChildFrame* window = frame.GetActiveChildFrame();
    if (module && window && window->document() && window->direction() != CqvDeskChildFrame::WebPages)
        module->SetActiveDocument(frame.documentNameForMemory().toStdU16String(), window->direction());
}

MemoryAccess* MemoryCommands::prepare()
{
    if (!module)
        return nullptr;
    // Init() runs before every operation that may start the module, and readiness is asked only
    // after it has returned.
    module->Init();
    followDocument(); // it may have another name now
    return module->IsReady() ? module : nullptr;
}

void MemoryCommands::onCommand(CommandId id)
{
    const ModuleCommand& command = moduleCommand(id);
    // A command that does not start the module does nothing while that is not ready, instead of
    // initialising it.
    if (command.starts ? prepare() != nullptr : module->IsReady())
        (module->*command.operation)();
}

void MemoryCommands::updateCommand(CommandId id, CommandState& state)
{
    const CommandId own = moduleCommand(id).ownCommand;
    // The tests run from left to right, so the module is asked for its state only when it exists,
    // no search runs and the document is ready.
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

// Only passes the wish on. The searching flag stays set until the module reports the end to
// notified().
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

// Kinds 1 and 3 both mean the search for similar sentences. A number that is not listed, such as
// 2, starts nothing.
void MemoryCommands::searchWanted(int kind)
{
    constexpr std::pair<int, CommandId> searches[] = {
        {0, CommandId::SearchMemoryExact},
        {1, CommandId::SearchMemorySimilar},
        {3, CommandId::SearchMemorySimilar},
        {4, CommandId::SearchMemoryKeyword},
    };
    for (const auto& [number, command] : searches)
        if (number == kind)
            frame.runCommand(command);
}

// The module searches for a sentence that has no match and wants the engine's translation. It waits; the
// windows do not.
void MemoryCommands::translate(const TranslationRequest& request)
{
    const Translator translator = translatorOf(*request.parameter);
    if (!translator.engine) {
        answer(request, EngineResult::NotStarted);
        return;
    }
    DictionaryLending::instance().takeBack(frame.services().documentSettings);
    // The lock outlasts this method when the translation starts: fetch() releases it once the
    // engine is no longer busy. If the start fails, it is released below.
    translator.engine->Request(EngineRequest::Lock);
    request.parameter->SetTranslateCmdID(commandNumber(CommandId::TranslationAnswered)); // no run hears it
    if (translator.engine->Request(EngineRequest::Translate, request.parameter)) {
        fetch(request, translator);
        return;
    }
    const int code = translator.engine->GetResultCode();
    translator.engine->Request(EngineRequest::UnLock);
    answer(request, code);
}

// The code is stored before the event is posted, so the pane finds it when the event arrives. If
// the pane has been destroyed meanwhile, its pointer is null and only the code is stored.
void MemoryCommands::answer(const TranslationRequest& request, int code)
{
    request.parameter->SetResultCode(code);
    if (request.pane)
        QCoreApplication::postEvent(request.pane,
                                    new SearchNotification(TmSearchNotify::Translated, nullptr));
}

// A request that names no engine gets the active window's. A named engine is looked up among the
// windows so that the closing of its window can be noticed; if no window has it, isWindows is
// false and isThere() does not ask for one.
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

// The window pointer turns null when the window is destroyed, while the engine pointer would keep
// its old value. This test must therefore come before each use of the engine after a wait.
bool MemoryCommands::Translator::isThere() const
{
    return engine && (!isWindows || window);
}

// Asks once for the result and, while the engine is busy, calls itself again after 10 ms. A
// translation that takes 35 ms is fetched at about the fifth call. The timer holds copies of both
// arguments, because the caller's are gone by then, and does not fire once this object is
// destroyed.
void MemoryCommands::fetch(const TranslationRequest& request, const Translator& translator)
{
    constexpr int Interval = 10;          // milliseconds
    // This code stays when the engine's window has closed between two calls. The pane still gets
    // its answer, but the engine is neither asked nor unlocked.
    int code = EngineResult::ServerEnded; // with its window
    if (translator.isThere()) {
        translator.engine->Request(EngineRequest::TranslateResult, request.parameter);
        code = translator.engine->GetResultCode();
        if (code == EngineResult::Busy) {
            QTimer::singleShot(Interval, this, [=, this] { fetch(request, translator); });
            return;
        }
        translator.engine->Request(EngineRequest::UnLock);
    }
    answer(request, code);
}
