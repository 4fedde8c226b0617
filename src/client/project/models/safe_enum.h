// One value of a named enumeration that may come from outside: from settings, from the memory engine. A value
// that the enumeration does not list is carried unchanged, so that storing it back loses nothing.
//
//     struct Colours { enum Value : std::int32_t { Red, Green }; };
//     using Colour = SafeEnum<Colours>;
//     Colour colour = Colour::Red;
#pragma once

#include <compare>
#include <cstdint>
#include <map>
#include <string>

namespace mavo {

template <class Traits> class SafeEnum : public Traits
{
public:
    constexpr SafeEnum(std::int32_t value = 0) : value(value) {}
    constexpr std::int32_t Value() const { return value; }
    constexpr bool operator==(const SafeEnum& other) const { return value == other.value; }
    constexpr auto operator<=>(const SafeEnum& other) const { return value <=> other.value; }

private:
    std::int32_t value;
};

// What lists and messages show for the values, in the order in which a combo box offers them.
template <class Enum> using DisplayNames = std::map<Enum, std::u16string>;

// Empty for a value without a name.
template <class Enum> std::u16string DisplayName(const DisplayNames<Enum>& names, Enum value)
{
    const auto found = names.find(value);
    return found == names.end() ? std::u16string() : found->second;
}

} // namespace mavo
