// What all objects behind the engine's interface share: the reference count, the pointer that keeps it, and
// the way out of an operation, where exceptions become codes.
#pragma once

#include "engine/exception.h"

#include <atomic>
#include <cerrno>
#include <new>
#include <utility>

namespace mvtm {

// Begins with one reference, which belongs to whoever made the object.
template <class Interface> class Counted : public Interface
{
public:
    void Delete() override { delete this; }
    int AddRef() override { return ++references; }
    int Release() override
    {
        const int left = --references;
        if (left == 0)
            delete this;
        return left;
    }

protected:
    Counted() = default;
    virtual ~Counted() = default;
    Counted(const Counted&) = delete;
    Counted& operator=(const Counted&) = delete;

private:
    std::atomic<int> references = 1;
};

// Owns one reference.
template <class T> class Ref
{
public:
    Ref() = default;
    explicit Ref(T* owned) : object(owned) {}
    Ref(const Ref& other) : object(other.object)
    {
        if (object)
            object->AddRef();
    }
    Ref(Ref&& other) noexcept : object(std::exchange(other.object, nullptr)) {}
    Ref& operator=(Ref other) noexcept
    {
        std::swap(object, other.object);
        return *this;
    }
    ~Ref()
    {
        if (object)
            object->Release();
    }

    T* get() const { return object; }
    T* operator->() const { return object; }
    T& operator*() const { return *object; }
    explicit operator bool() const { return object; }
    T* release() { return std::exchange(object, nullptr); } // hands the reference to the caller

private:
    T* object = nullptr;
};

class ErrnoKeeper
{
public:
    ~ErrnoKeeper() { errno = saved; }

private:
    int saved = errno;
};

// Runs an operation of the interface: its result, or the code of the exception that left it.
template <class Body> int guarded(Body&& body, int unexpected = Failure) noexcept
{
    const ErrnoKeeper keeper;
    try {
        return body();
    } catch (const TMException& failure) {
        return failure.code();
    } catch (const std::bad_alloc&) {
        return OutOfMemory;
    } catch (...) {
        return unexpected;
    }
}

} // namespace mvtm
