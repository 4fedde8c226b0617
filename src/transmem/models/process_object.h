// The one object of its class in this process, made at its first use. The module releases its own when it
// ends, after the threads that use them.
#pragma once

#include <memory>
#include <mutex>

namespace mavo {

template <class T> class ProcessObject
{
public:
    // When making it throws, the next call tries again.
    T& Get()
    {
        const std::lock_guard lock(guard);
        if (!object)
            object = std::make_unique<T>();
        return *object;
    }
    void Release()
    {
        std::unique_ptr<T> last; // ends after the lock: others may be needed for it
        const std::lock_guard lock(guard);
        last.swap(object);
    }

private:
    std::mutex guard;
    std::unique_ptr<T> object;
};

} // namespace mavo
