/*
 * Carries records between the editor and the add-in through one shared mapping, with a thread of
 * its own as go-between. Send() takes the semaphore, writes the record and wakes the watcher,
 * which raises the receive event and waits until the add-in has taken it. The other way round, the
 * watcher sees that event set and calls recordWaits() until Receive() has copied the record, taken
 * the event down and released the semaphore. Open() must succeed first, and Close() stops the
 * thread before the objects go.
 */
#include "edition2/link/client_comm_manager.h"

#include "outside/kelpra/kelpra.h"

#include <unistd.h>

#include <atomic>
#include <cstdio>

using platform::NamedEvent;
using namespace std::chrono_literals;

namespace {

// The first bounds how late an add-in's record is noticed; the editor's own wakes the watcher at
// once.
constexpr auto PollInterval = 100ms, AnswerInterval = 1ms;
constexpr auto AnswerLimit = 2000ms; // for everything that the other end has to do

// Hands the condition back, so that Open() can report and leave in one step.
bool reportUnless(bool isDone, std::u16string_view problem)
{
    if (!isDone)
        CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Error, std::u16string(problem));
    return isDone;
}

// In hexadecimal, so process 4660 gives "1234". It keeps the send event apart for each editor
// process, while the other names are shared.
std::string processNumber()
{
    char number[16];
    std::snprintf(number, sizeof number, "%x", unsigned(getpid()));
    return number;
}

} // namespace

CvorbeClientCommMgr::CvorbeClientCommMgr(std::string prefix, std::function<void()> recordWaits,
                                         std::function<void(LinkCommand)> nobodyThere)
    : prefix(std::move(prefix) + ".VorbeComm."), recordWaits(std::move(recordWaits)),
      nobodyThere(std::move(nobodyThere))
{}

CvorbeClientCommMgr::~CvorbeClientCommMgr()
{
    Close();
}

bool CvorbeClientCommMgr::Open()
{
    // Objects left by an earlier call are kept and only tested again.
    if (!mapping)
        mapping.emplace(prefix + "FileMap", sizeof(DvorbeCommRecord));
    if (!reportUnless(mapping->data(), u"共有メモリのオープンに失敗しました。"))
        return false;
    view = static_cast<DvorbeCommRecord*>(mapping->data());
    *view = {};

    // One permit for the one record: whoever holds it may write.
    if (!semaphore)
        semaphore.emplace(prefix + "Semaphore", 1, 1);
    if (!reportUnless(semaphore->isValid(), u"送信用セマフォーの生成に失敗しました。"))
        return false;
    // The receive event is reset by hand, because looking at it must not count as taking the
    // record.
    struct Event
    {
        std::optional<NamedEvent>& event;
        std::string name;
        bool manualReset;
        std::u16string_view problem;
    };
    const Event events[] = {
        {receiveEvent, "EventRcv", true, u"受信通知イベントの生成に失敗しました。"},
        {ackEvent, "EventAck", false, u"受信完了通知イベントの生成に失敗しました。"},
        {sendEvent, "EventSend." + processNumber(), false, u"送信用イベントの生成に失敗しました。"},
    };
    for (const auto& [event, name, manualReset, problem] : events) {
        if (!event)
            event.emplace(prefix + name, manualReset);
        if (!reportUnless(event->isValid(), problem))
            return false;
    }
    // Started last, as the thread uses everything made above. From here on joinable() means that
    // the link is open.
    if (!watcher.joinable())
        watcher = std::jthread([this](const std::stop_token& stop) { WatchThreadProc(stop); });
    return true;
}

void CvorbeClientCommMgr::Close()
{
    // The watcher may be inside a callback, so neither callback may wait for the thread that calls
    // Close(), nor call Close() itself.
    if (watcher.joinable()) {
        watcher.request_stop();
        watcher.join();
    }
    view = nullptr;
    mapping.reset();
    semaphore.reset();
    for (auto* event : {&receiveEvent, &ackEvent, &sendEvent})
        event->reset();
}

bool CvorbeClientCommMgr::Send(DvorbeCommRecord record)
{
    // The wait of 0 keeps the windows responsive. The thread is tested first, since a closed link
    // has no semaphore.
    if (!watcher.joinable() || !semaphore->wait(0))
        return false;
    record.writer = DvorbeCommRecord::FromEditor;
    *view = record;
    sendEvent->set();
    return true;
}

std::optional<DvorbeCommRecord> CvorbeClientCommMgr::Receive()
{
    if (!watcher.joinable() || !receiveEvent->wait(0))
        return std::nullopt; // an earlier call has taken it
    // Copied before the semaphore is released, after which the add-in may overwrite the mapping.
    const DvorbeCommRecord record = *view;
    if (record.writer != DvorbeCommRecord::FromAddIn)
        return std::nullopt; // the editor's own, which the add-in has not taken yet
    if (!receiveEvent->reset())
        return std::nullopt; // the add-in has just taken it back
    // With the acknowledgement the add-in may send its next record.
    hasReceived = isAckForAddIn = true;
    (void)semaphore->release();
    ackEvent->set();
    return record;
}

void CvorbeClientCommMgr::WatchThreadProc(const std::stop_token& stop)
{
    do {
        const bool hasOwnRecord = sendEvent->wait(int(PollInterval.count()));
        if (receiveEvent->isSet())
            recordWaits();
        if (hasOwnRecord)
            deliverOwnRecord();
        freeAbandonedLink();
    } while (!stop.stop_requested());
}

// One acknowledgement serves both directions. The add-in may still have to see the one for its last record,
// and has perhaps begun the next one when this thread looks for an answer to this record: whether that was
// taken shows the record itself.
void CvorbeClientCommMgr::deliverOwnRecord()
{
    if (isAckForAddIn.exchange(false))
        (void)waitUntil([this] { return !ackEvent->isSet(); });
    ackEvent->reset();
    // Read before the event is raised, because the add-in may then replace the record.
    const LinkCommand command = view->command;
    receiveEvent->set();
    // After a timeout, reset() decides: true means the record was still untaken and is withdrawn
    // here; false leaves the semaphore to the add-in.
    if (!waitUntil([this] { return !receiveEvent->isSet() || isFromAddIn(); }) && receiveEvent->reset()) {
        (void)semaphore->release();
        if (nobodyThere)
            nobodyThere(command);
    }
    stalledSince.reset();
}

template <class Condition> bool CvorbeClientCommMgr::waitUntil(Condition condition)
{
    const auto end = std::chrono::steady_clock::now() + AnswerLimit;
    while (!condition()) {
        if (std::chrono::steady_clock::now() >= end)
            return false;
        std::this_thread::sleep_for(AnswerInterval);
    }
    return true;
}

bool CvorbeClientCommMgr::isFromAddIn() const
{
    return std::atomic_ref(view->writer).load() == DvorbeCommRecord::FromAddIn;
}

// It waits for the thread of the windows, however long that takes.
bool CvorbeClientCommMgr::isRecordForEditor()
{
    return receiveEvent->isSet() && isFromAddIn();
}

void CvorbeClientCommMgr::freeAbandonedLink()
{
    // Something received since the last pass counts as progress and restarts the clock. If an
    // add-in takes the semaphore and dies, the next pass starts the clock, and the link is freed
    // about two seconds later.
    const bool isAtRest = hasReceived.exchange(false) || (semaphore->count() > 0 && !receiveEvent->isSet());
    const auto now = std::chrono::steady_clock::now();
    if (isAtRest || isRecordForEditor())
        stalledSince.reset();
    else if (!stalledSince)
        stalledSince = now;
    else if (now - *stalledSince >= AnswerLimit) {
        TRACE_LINE(TraceLevel::Warning, "the add-in's link is freed");
        // Taken down before the release, so that the next writer does not start with an old
        // signal.
        receiveEvent->reset();
        (void)semaphore->release();
        stalledSince.reset();
    }
}
