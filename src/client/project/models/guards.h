// Guards that put a variable back when a scope ends, also by an exception.
#pragma once

#include <utility>

namespace mavo {

// Gives the variable its old value back.
template <class T> class AutoValue
{
public:
    explicit AutoValue(T& variable) : variable(variable), old(variable) {}
    AutoValue(T& variable, T value) : variable(variable), old(std::exchange(variable, std::move(value))) {}
    ~AutoValue() { variable = std::move(old); }
    AutoValue(const AutoValue&) = delete;
    AutoValue& operator=(const AutoValue&) = delete;

private:
    T& variable;
    T old;
};

// Makes a flag false; it may be atomic.
template <class Flag> class AutoFalse
{
public:
    explicit AutoFalse(Flag& flag) : flag(flag) {}
    ~AutoFalse() { flag = false; }
    AutoFalse(const AutoFalse&) = delete;
    AutoFalse& operator=(const AutoFalse&) = delete;

private:
    Flag& flag;
};

} // namespace mavo
