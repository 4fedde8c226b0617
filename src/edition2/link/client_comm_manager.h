// The editor's end of the link to a word processor's add-in: one shared record at a time, in either
// direction.
//
// Whoever writes takes the semaphore first; whoever reads acknowledges and gives it back. A thread of the
// manager watches for records and withdraws those that nobody takes. It also frees the link when an add-in
// has taken it and does not go on: one that dies, stalls or writes rubbish costs a request, never the link.
// Everything else is called on the thread of the windows.
#pragma once

#include "edition2/link/comm_record.h"
#include "platform/system/named_objects.h"

#include <atomic>
#include <chrono>
#include <functional>
#include <optional>
#include <string>
#include <thread>

class CvorbeClientCommMgr
{
public:
    // The names of all shared objects begin with the prefix. `recordWaits` is called in the manager's thread,
    // again and again until Receive() has taken the record; `nobodyThere` too, with what a record of the
    // editor asked that no add-in has taken.
    CvorbeClientCommMgr(std::string prefix, std::function<void()> recordWaits,
                        std::function<void(LinkCommand)> nobodyThere = {});
    ~CvorbeClientCommMgr();
    CvorbeClientCommMgr(const CvorbeClientCommMgr&) = delete;
    CvorbeClientCommMgr& operator=(const CvorbeClientCommMgr&) = delete;

    [[nodiscard]] bool Open(); // false: the user has been told why
    void Close();              // may wait two seconds for an answer that is due

    // False: the link is busy or closed, and the record is not sent.
    bool Send(DvorbeCommRecord record);
    // The add-in's record, when one waits.
    std::optional<DvorbeCommRecord> Receive();

private:
    void WatchThreadProc(const std::stop_token& stop);
    void deliverOwnRecord();
    void freeAbandonedLink();
    template <class Condition> bool waitUntil(Condition condition); // false after two seconds
    bool isFromAddIn() const;
    bool isRecordForEditor();

    const std::string prefix;
    const std::function<void()> recordWaits;
    const std::function<void(LinkCommand)> nobodyThere;

    std::optional<platform::NamedMapping> mapping;
    std::optional<platform::NamedSemaphore> semaphore;
    std::optional<platform::NamedEvent> receiveEvent, ackEvent, sendEvent;
    DvorbeCommRecord* view = nullptr;
    std::optional<std::chrono::steady_clock::time_point> stalledSince; // for the watcher
    std::atomic<bool> hasReceived = false, isAckForAddIn = false;      // since the watcher looked
    std::jthread watcher;
};
