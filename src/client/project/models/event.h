// Events: whoever owns one raises it, others connect handlers to it.
//
// Raising calls the handlers one after the other, in the order of their connection, on the raising thread.
// The handlers get the sender and the arguments; they may write answers into the arguments, which the raiser
// reads afterwards. No lock is held meanwhile, so a handler may connect, disconnect or raise. An exception of
// a handler leaves Raise() and skips the rest. Connecting and raising are safe from any thread.
#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace mavo {

// Stays valid when the event is gone. The handler remains connected until Disconnect() is called.
class Connection
{
public:
    Connection() = default;
    explicit Connection(std::weak_ptr<std::atomic<bool>> connected) : connected(std::move(connected)) {}
    void Disconnect()
    {
        if (const auto flag = connected.lock())
            *flag = false;
    }

private:
    std::weak_ptr<std::atomic<bool>> connected;
};

// Disconnects when it goes: for handlers that use an object which may end before the event does.
class ScopedConnection
{
public:
    ScopedConnection() = default;
    ScopedConnection(Connection connection) : connection(std::move(connection)) {}
    ScopedConnection(ScopedConnection&& other) noexcept : connection(std::exchange(other.connection, {})) {}
    ScopedConnection& operator=(ScopedConnection&& other) noexcept
    {
        std::swap(connection, other.connection);
        return *this;
    }
    ~ScopedConnection() { connection.Disconnect(); }

private:
    Connection connection;
};

template <class Args> class Event
{
public:
    using Handler = std::function<void(void* sender, Args* args)>;

    Event() = default;
    // A handler may end the event's owner: those after it would get a sender that is gone.
    ~Event()
    {
        for (const auto& entry : entries)
            entry->connected = false;
    }
    Event(const Event&) = delete;
    Event& operator=(const Event&) = delete;

    Connection Connect(Handler handler)
    {
        auto entry = std::make_shared<Entry>(std::move(handler));
        const std::lock_guard lock(guard);
        std::erase_if(entries, [](const auto& old) { return !old->connected; });
        entries.push_back(entry);
        return Connection(std::shared_ptr<std::atomic<bool>>(entry, &entry->connected));
    }

    void Raise(void* sender, Args& args)
    {
        for (const auto& entry : snapshot())
            if (entry->connected) // an earlier handler may have disconnected it
                entry->handler(sender, &args);
    }

private:
    struct Entry
    {
        explicit Entry(Handler handler) : handler(std::move(handler)) {}
        Handler handler;
        std::atomic<bool> connected = true;
    };

    std::vector<std::shared_ptr<Entry>> snapshot()
    {
        const std::lock_guard lock(guard);
        return entries;
    }

    std::mutex guard;
    std::vector<std::shared_ptr<Entry>> entries;
};

struct PropertyChangedEventArgs
{
    std::u16string Name;
};

// Base of models that tell when one of their properties has changed. The sender is this object's address as a
// NotifyPropertyChanged.
class NotifyPropertyChanged
{
public:
    virtual ~NotifyPropertyChanged() = default;
    Event<PropertyChangedEventArgs> PropertyChanged;

    void RaisePropertyChanged(std::u16string_view name)
    {
        PropertyChangedEventArgs args{std::u16string(name)};
        PropertyChanged.Raise(this, args);
    }
};

} // namespace mavo
