// Keys as keyboard files and accelerator tables hold them.
//
// A packed key has the virtual-key code in bits 0 to 15 and flags in bits 16 to 23. The codes and flags are
// part of the ".acl" file format and so independent of this system's own key numbers (see key_events.h for
// those).
#pragma once

#include <cstdint>
#include <string>

namespace platform {

using PackedKey = std::uint32_t; // 0: no key

namespace KeyFlag {
enum : unsigned { VirtualKey = 0x01, NoInvert = 0x02, Shift = 0x04, Control = 0x08, Alt = 0x10 };
}

constexpr PackedKey packKey(unsigned virtualKey, unsigned modifiers = 0)
{
    return virtualKey | (modifiers | KeyFlag::VirtualKey | KeyFlag::NoInvert) << 16;
}
constexpr unsigned virtualKeyOf(PackedKey key)
{
    return key & 0xFFFF;
}
constexpr unsigned flagsOf(PackedKey key)
{
    return key >> 16 & 0xFF;
}

namespace VirtualKey {
enum : unsigned {
    Backspace = 0x08,
    Tab = 0x09,
    Enter = 0x0D,
    Shift = 0x10,
    Control = 0x11,
    Alt = 0x12,
    Escape = 0x1B,
    Space = 0x20,
    PageUp = 0x21,
    PageDown = 0x22,
    End = 0x23,
    Home = 0x24,
    Left = 0x25,
    Up = 0x26,
    Right = 0x27,
    Down = 0x28,
    Insert = 0x2D,
    Delete = 0x2E,
    Pad0 = 0x60,
    PadMultiply = 0x6A,
    PadAdd = 0x6B,
    PadSubtract = 0x6D,
    PadDecimal = 0x6E,
    PadDivide = 0x6F,
    F1 = 0x70,
    F24 = 0x87,
};
}

// "Enter", "F5", "Num 3"; empty for a code without a name.
std::string virtualKeyName(unsigned virtualKey);

// "Ctrl+Shift+A"; only the modifiers when asked for.
std::string keyText(PackedKey key, bool modifiersOnly = false);

} // namespace platform
