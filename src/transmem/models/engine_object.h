// Keeps one reference to an object of the memory engine.
#pragma once

#include <memory>

namespace mavo {

template <class T> using EngineObject = std::shared_ptr<T>;

// For an object that the engine has handed out through an out-pointer; null stays null.
template <class T> EngineObject<T> AdoptEngineObject(T* owned)
{
    if (!owned)
        return nullptr;
    return EngineObject<T>(owned, [](T* object) { object->Release(); });
}

// For one that stays owned by another object.
template <class T> EngineObject<T> ShareEngineObject(T* borrowed)
{
    if (borrowed)
        borrowed->AddRef();
    return AdoptEngineObject(borrowed);
}

} // namespace mavo
