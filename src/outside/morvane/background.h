// One thread that does one thing after another, for as long as its owner lives.
#pragma once

#include <chrono>
#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>

class Background
{
public:
    Background() = default;
    ~Background() // waits for all work
    {
        {
            const std::lock_guard hold(guard);
            ending = true;
        }
        changed.notify_all();
        if (thread.joinable())
            thread.join();
    }
    Background(const Background&) = delete;
    Background& operator=(const Background&) = delete;

    void post(std::function<void()> next) // after what is on; comes back at once
    {
        {
            const std::lock_guard hold(guard);
            if (work.empty())
                busySince = std::chrono::steady_clock::now();
            work.push_back(std::move(next));
        }
        if (!thread.joinable())
            thread = std::thread([this] { loop(); });
        changed.notify_all();
    }
    void wait()
    {
        std::unique_lock hold(guard);
        changed.wait(hold, [this] { return work.empty(); });
    }
    // Zero: it has nothing to do.
    std::chrono::milliseconds busyFor()
    {
        const std::lock_guard hold(guard);
        using namespace std::chrono;
        return work.empty() ? 0ms : 1ms + duration_cast<milliseconds>(steady_clock::now() - busySince);
    }

private:
    void loop()
    {
        std::unique_lock hold(guard);
        while (true) {
            changed.wait(hold, [this] { return !work.empty() || ending; });
            if (work.empty())
                return;
            hold.unlock();
            work.front()(); // nobody else takes from the front
            hold.lock();
            work.pop_front();
            changed.notify_all();
        }
    }

    std::mutex guard;
    std::condition_variable changed;
    std::deque<std::function<void()>> work;
    std::chrono::steady_clock::time_point busySince;
    bool ending = false;
    std::thread thread;
};
