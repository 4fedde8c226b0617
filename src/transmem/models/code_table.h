// Tables that turn a value of an enumeration into a code of the engine and back. What a table does not list
// becomes the other side's `missing`.
#pragma once

#include "client/project/models/safe_enum.h"

#include <algorithm>
#include <iterator>

namespace mavo {

struct CodePair
{
    std::int32_t value;
    int code;
};

template <class Enum, std::size_t Size> int ToCode(const CodePair (&table)[Size], Enum value, int missing = 0)
{
    const auto found = std::ranges::find(table, value.Value(), &CodePair::value);
    return found == std::end(table) ? missing : found->code;
}

template <class Enum, std::size_t Size>
Enum FromCode(const CodePair (&table)[Size], int code, std::int32_t missing = 0)
{
    const auto found = std::ranges::find(table, code, &CodePair::code);
    return found == std::end(table) ? missing : found->value;
}

// The bits of all values of a list.
template <class Enum, std::size_t Size, class List>
int ToBits(const CodePair (&table)[Size], const List& values)
{
    int bits = 0;
    for (const Enum value : values)
        bits |= ToCode(table, value);
    return bits;
}

} // namespace mavo
