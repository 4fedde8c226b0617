// One thread that does one thing at a time, for as long as its owner lives.
#pragma once

#include <condition_variable>
#include <functional>
#include <mutex>
#include <thread>

class Background
{
public:
    Background() = default;
    ~Background() // waits for the work that is on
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

    void run(std::function<void()> next) // after what is on
    {
        wait();
        {
            const std::lock_guard hold(guard);
            work = std::move(next);
        }
        if (!thread.joinable())
            thread = std::thread([this] { loop(); });
        changed.notify_all();
    }
    void wait()
    {
        std::unique_lock hold(guard);
        changed.wait(hold, [this] { return !work; });
    }

private:
    void loop()
    {
        std::unique_lock hold(guard);
        while (true) {
            changed.wait(hold, [this] { return work || ending; });
            if (!work)
                return;
            hold.unlock();
            work();
            hold.lock();
            work = nullptr;
            changed.notify_all();
        }
    }

    std::mutex guard;
    std::condition_variable changed;
    std::function<void()> work;
    bool ending = false;
    std::thread thread;
};
