// Texts in a pool of bytes: one byte a character when none is above 255, else two. A place in the pool is one
// number, so that a column of them stays small.
#pragma once

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace mvtm {

class PackedText
{
public:
    PackedText() = default;
    explicit PackedText(std::u16string_view text) : wide(text) {}
    explicit PackedText(std::string_view text) : narrow(text), isNarrow(true) {}

    std::size_t size() const { return isNarrow ? narrow.size() : wide.size(); }
    std::span<const std::byte> bytes() const
    {
        return isNarrow ? std::as_bytes(std::span(narrow)) : std::as_bytes(std::span(wide));
    }
    std::u16string unpacked() const;

    // Calls `use` with a view of char (Latin-1) or char16_t.
    template <typename Use> decltype(auto) visit(Use&& use) const
    {
        return isNarrow ? use(narrow) : use(wide);
    }

private:
    std::u16string_view wide;
    std::string_view narrow;
    bool isNarrow = false;
};

inline char16_t characterOf(char16_t c)
{
    return c;
}

inline char16_t characterOf(char c)
{
    return static_cast<unsigned char>(c);
}

using TextPlace = std::uint64_t;

// From the lowest bit: whether the text is narrow (1), its length (23), its first byte (40).
inline constexpr int lengthBits = 23;
inline constexpr std::size_t maxLength = (std::size_t{1} << lengthBits) - 1;

constexpr TextPlace placeAt(std::size_t offset, std::size_t length, bool isNarrow = false)
{
    return TextPlace{offset} << (lengthBits + 1) | std::min(length, maxLength) << 1 | TextPlace{isNarrow};
}
constexpr std::size_t offsetAt(TextPlace place)
{
    return place >> (lengthBits + 1);
}
constexpr std::size_t lengthAt(TextPlace place)
{
    return place >> 1 & maxLength;
}

// Texts of more than eight million characters are cut.
TextPlace packText(std::u16string_view text, std::vector<std::byte>& pool);
// An empty text for a place that does not lie in the pool.
PackedText textAt(TextPlace place, std::span<const std::byte> pool);
// Appends a text of one pool to another, which begins at `poolStart` of the bytes. The answer is its new
// place.
TextPlace repackText(TextPlace place, std::span<const std::byte> from, std::vector<std::byte>& bytes,
                     std::size_t poolStart);

} // namespace mvtm
