/*
 * Stores texts in a pool of bytes and finds them again by one number. packText appends a text and
 * returns its place; textAt turns a place into a view that does not own its bytes, so the pool
 * must not move or shrink while the view is in use; repackText carries the stored bytes into
 * another pool.
 */
#include "engine/search/packed_text.h"

#include <algorithm>

namespace mvtm {

namespace {

bool isNarrowAt(TextPlace place)
{
    return place & 1;
}

// A wide text must start at an even offset, else textAt refuses it: a pool of 5 bytes gets one
// zero byte and grows to 6.
void alignForWideText(std::vector<std::byte>& pool)
{
    if (pool.size() % sizeof(char16_t) != 0)
        pool.push_back({});
}

void append(std::vector<std::byte>& pool, const void* bytes, std::size_t size)
{
    const auto* first = static_cast<const std::byte*>(bytes);
    pool.insert(pool.end(), first, first + size);
}

} // namespace

std::u16string PackedText::unpacked() const
{
    if (!isNarrow)
        return std::u16string(wide);
    std::u16string text(narrow.size(), u'\0');
    std::ranges::transform(narrow, text.begin(), [](char c) { return characterOf(c); });
    return text;
}

TextPlace packText(std::u16string_view text, std::vector<std::byte>& pool)
{
    text = text.substr(0, maxLength);
    const bool isNarrow = std::ranges::all_of(text, [](char16_t c) { return c <= UINT8_MAX; });
    if (!isNarrow)
        alignForWideText(pool);
    const TextPlace place = placeAt(pool.size(), text.size(), isNarrow);
    if (isNarrow)
        std::ranges::transform(text, std::back_inserter(pool),
                               [](char16_t c) { return static_cast<std::byte>(c); });
    else
        append(pool, text.data(), text.size() * sizeof(char16_t));
    return place;
}

PackedText textAt(TextPlace place, std::span<const std::byte> pool)
{
    const std::size_t offset = offsetAt(place), length = lengthAt(place);
    const std::size_t size = isNarrowAt(place) ? length : length * sizeof(char16_t);
    // The offset is tested first, so the subtraction cannot wrap. In a pool of 10 bytes, 2 wide
    // characters at offset 8 need 4 bytes where 2 are left, and the answer is an empty text.
    if (offset > pool.size() || size > pool.size() - offset ||
        (!isNarrowAt(place) && offset % sizeof(char16_t) != 0))
        return {};
    const std::byte* first = pool.data() + offset;
    if (isNarrowAt(place))
        return PackedText(std::string_view(reinterpret_cast<const char*>(first), length));
    return PackedText(std::u16string_view(reinterpret_cast<const char16_t*>(first), length));
}

TextPlace repackText(TextPlace place, std::span<const std::byte> from, std::vector<std::byte>& bytes,
                     std::size_t poolStart)
{
    return textAt(place, from).visit([&](auto text) {
        const bool isNarrow = sizeof(text[0]) == 1;
        if (!isNarrow)
            alignForWideText(bytes);
        // The padding went by the length of `bytes`, while the offset counts from `poolStart`; so
        // `poolStart` must be even for wide texts.
        const std::size_t offset = bytes.size() - poolStart;
        append(bytes, text.data(), text.size() * sizeof(text[0]));
        return placeAt(offset, text.size(), isNarrow);
    });
}

} // namespace mvtm
