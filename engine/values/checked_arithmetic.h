// Sums and products of numbers read from outside text: a result that leaves 64 bits is no number.
#pragma once

#include <cstdint>
#include <optional>

namespace mvtm {

using CheckedInt = std::optional<std::int64_t>;

inline CheckedInt Multiply(CheckedInt a, CheckedInt b)
{
    std::int64_t result = 0;
    return a && b && !__builtin_mul_overflow(*a, *b, &result) ? CheckedInt(result) : std::nullopt;
}

inline CheckedInt Add(CheckedInt a, CheckedInt b)
{
    std::int64_t result = 0;
    return a && b && !__builtin_add_overflow(*a, *b, &result) ? CheckedInt(result) : std::nullopt;
}

} // namespace mvtm
