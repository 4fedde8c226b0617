/*
 * Carries out what the run's logic in `state` decides for one document window: it supplies pane,
 * engine, memory and timers, and reports progress, errors and the end. make() obtains a completion
 * command first, and the object holds it until it is destroyed. setTranslating() brackets a run:
 * in between, the panes do not show changes, and a timer lets them catch up at intervals. The next
 * step, error boxes and the end notice go through the event loop, so that the logic has returned
 * before they run.
 */
#include "client/work/window/document_run.h"

#include "client/data/document_settings/dictionary_lending.h"
#include "client/frames/child_frame.h"
#include "client/frames/editor_services.h"
#include "client/frames/main_frame.h"
#include "client/frames/memory_access.h"
#include "client/work/window/desk_view.h"
#include "platform/window/command_bars.h"
#include "platform/window/command_ids.h"

namespace {

// Sets the pace of painting apart from that of translating: a run of two seconds is painted about
// 20 times at most, however many sentences it has.
constexpr int DisplayInterval = 100; // milliseconds

} // namespace

std::unique_ptr<DocumentRun> DocumentRun::make(CqvDeskView& view)
{
    CqvDeskMainFrame& mainFrame = view.frame().mainFrame();
    // With several servers all runs use the same command. Otherwise each needs one of its own from
    // the supply for its direction, which can run out; then there is no run object.
    const std::optional<CommandId> completion = mainFrame.services().engine.IsMultiServer()
                                                    ? CommandId::TranslationAnswered
                                                    : mainFrame.completionIds.Take(view.direction());
    return completion ? std::unique_ptr<DocumentRun>(new DocumentRun(view, *completion)) : nullptr;
}

DocumentRun::DocumentRun(CqvDeskView& view, CommandId completion)
    : view(view), frame(view.frame()), completion(completion)
{
    // One timeout for each start, so an answer that fails to come is reported to the logic once,
    // not again and again.
    responseTimer.setSingleShot(true);
    connect(&responseTimer, &QTimer::timeout, this, [this] { state.OnTimeOut(); });
    displayTimer.setInterval(DisplayInterval);
    connect(&displayTimer, &QTimer::timeout, this, &DocumentRun::showRun);
}

DocumentRun::~DocumentRun()
{
    // Given back only here and not after each run, so a window keeps its number between
    // translations.
    frame.mainFrame().completionIds.Release(completion);
}

// The pane that had the focus last, also behind a print preview.
CqvDeskEdit& DocumentRun::edit()
{
    return view.activePane();
}

DtrsStatus& DocumentRun::status()
{
    return view.translation;
}

TranslationSources DocumentRun::sources() const
{
    // Put together anew at each call, so changed settings count from the next call on.
    const CdataDocParam& settings = *frame.documentSettings();
    const CqvDeskMainFrame& mainFrame = frame.mainFrame();
    TranslationSources sources = {
        .memoryMatches = settings.GetTMSearchFlags(),
        .isMemoryOnly = settings.CanSearchTM(),
        .memoryWithKind = settings.mode.useMemory != 0,
        .engineTimeOut = std::chrono::milliseconds(mainFrame.services().settings.engine.timeOut)};
    mainFrame.chooseSources(sources);
    return sources;
}

TranslationMemory* DocumentRun::memory()
{
    MemoryAccess* const module = frame.mainFrame().services().memory;
    if (!module)
        return nullptr;
    // Init() comes before the question whether the memory is ready. The caller gets null both for
    // a missing module and for one that is not ready.
    module->Init();
    return module->IsReady() ? module->sentences() : nullptr;
}

CMorvaneBase* DocumentRun::engine()
{
    return frame.connection();
}

void DocumentRun::setTranslating(bool on)
{
    // Lent dictionaries have to be back before the engine is told that this window translates.
    if (on)
        DictionaryLending::instance().takeBack(frame.mainFrame().services().documentSettings);
    frame.mainFrame().services().engine.SetAction(frame.direction(), &frame, on);
    animateTab(on);
    // Painting a sentence takes longer than translating it.
    showTexts(!on);
    if (on)
        displayTimer.start();
    else
        displayTimer.stop();
    platform::CommandBars::updateSoon();
}

void DocumentRun::showTexts(bool on)
{
    // Searches the whole view, so panes without the focus are held back too, not just the one
    // being translated.
    for (EditPaneWidget* pane : view.findChildren<EditPaneWidget*>())
        pane->showChanges(on);
}

void DocumentRun::showRun()
{
    // Opens the panes for a single painting. repaint() paints at once; an update() would be
    // handled later, when the panes are closed again.
    showTexts(true);
    view.repaint();
    showTexts(false);
    state.ShowProgress();
    platform::CommandBars::updateSoon();
}

bool DocumentRun::releaseEngine()
{
    CMorvaneManage& manager = frame.mainFrame().services().engine;
    // An engine that the manager reports as active for this frame is not disconnected; false tells
    // the caller that it was kept.
    if (manager.IsActivate(&frame))
        return false;
    manager.DisConnect(&frame);
    return true;
}

void DocumentRun::startResponseTimer(std::chrono::milliseconds time)
{
    responseTimer.start(time);
}

void DocumentRun::postNext()
{
    // Queued, so each step starts from the event loop with an empty call stack. Called directly,
    // the steps would nest deeper with every sentence and the window would not react. If the run
    // is destroyed first, Qt drops the call.
    QMetaObject::invokeMethod(
        this, [this] { state.OnNext(); }, Qt::QueuedConnection);
}

bool DocumentRun::isActive() const
{
    return frame.mainFrame().GetActiveChildFrame() == &frame;
}

void DocumentRun::activate()
{
    frame.mainFrame().activateSheet(frame);
}

void DocumentRun::ShowProgress(int position, int range, const std::u16string& text)
{
    frame.ShowProgress(position, range, QString::fromStdU16String(text), true);
}

void DocumentRun::animateTab(bool on)
{
    frame.StartIconTimer(on);
}

// From the event loop: the box has one of its own, in which the window may close.
void DocumentRun::showError(const std::u16string& text)
{
    // The lambda holds the frame and a copy of the text but not the run, which may end while the
    // box is open.
    QMetaObject::invokeMethod(
        this,
        [window = &frame, text] {
            CmsgApi::instance().Display(window, MessageKind::Box | MessageKind::Error, text);
        },
        Qt::QueuedConnection);
}

void DocumentRun::runEnded(const RunEnd& end)
{
    // A batch file counts for one run. Left in place, it would also be attached to the next one.
    batch = {};
    // Listeners may start another run or close the window, so they are called after the logic has
    // finished. Nothing after the signal uses the frame or the run.
    QMetaObject::invokeMethod(
        this,
        [window = &frame, end] {
            emit window->mainFrame().translationEnded(window, end.sentence, end.stopped);
            platform::CommandBars::updateSoon();
        },
        Qt::QueuedConnection);
}
