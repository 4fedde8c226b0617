/*
 * Keeps at most one idle engine under a lock: take() empties the place, giveBack() fills it, and
 * close() leaves it empty for good.
 */
#include "outside/morvane/user_engine.h"

#include <utility>

std::shared_ptr<UserEngine> UserEngines::take()
{
    std::shared_ptr<UserEngine> old; // ends after the lock is free
    const std::lock_guard hold(guard);
    std::swap(old, idle);
    if (closed || !isProgram(program))
        return nullptr;
    std::error_code error;
    const UserEngine::Version version = std::filesystem::last_write_time(program, error);
    if (old && old->version == version)
        return old;
    return std::make_shared<UserEngine>(program, direction, version);
}

void UserEngines::giveBack(std::shared_ptr<UserEngine> engine)
{
    // An engine swapped out, or given back after close(), is released with the parameter, after
    // the lock is free.
    const std::lock_guard hold(guard);
    if (!closed)
        std::swap(idle, engine);
}

void UserEngines::close()
{
    std::shared_ptr<UserEngine> last;
    const std::lock_guard hold(guard);
    closed = true;
    std::swap(idle, last);
}
