// One character of UTF-16 text, whatever number of units it has.
#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace platform {

// The character at `position`, which moves behind it. A surrogate without its partner is returned as it is.
inline char32_t takeCharacter(std::u16string_view text, std::size_t& position)
{
    const char32_t first = text[position++];
    if (first < 0xD800 || first >= 0xDC00 || position == text.size())
        return first;
    const char32_t second = text[position];
    if (second < 0xDC00 || second >= 0xE000)
        return first;
    ++position;
    return 0x10000 + ((first - 0xD800) << 10) + (second - 0xDC00);
}

inline void appendCharacter(std::u16string& text, char32_t character)
{
    if (character >= 0x10000) {
        text += static_cast<char16_t>(0xD7C0 + (character >> 10));
        character = 0xDC00 + (character & 0x3FF);
    }
    text += static_cast<char16_t>(character);
}

} // namespace platform
