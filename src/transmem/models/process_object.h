// The one object of its class in this process, made at its first use. The module releases its own when it
// ends, after the threads that use them; what nobody releases stays until the process has ended.
#pragma once

#include <memory>
#include <mutex>
#include <utility>

namespace mavo {

template <class T> class ProcessObject
{
public:
    // When making it throws, the next call tries again.
    T& Get()
    {
        const std::lock_guard lock(guard);
        if (!object)
            object = std::make_unique<T>().release();
        return *object;
    }
    void Release()
    {
        std::unique_ptr<T> last; // ends after the lock: others may be needed for it
        const std::lock_guard lock(guard);
        last.reset(std::exchange(object, nullptr));
    }

private:
    std::mutex guard;
    T* object = nullptr;
};

} // namespace mavo
