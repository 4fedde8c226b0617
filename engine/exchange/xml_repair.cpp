/*
 * Filters XML text as a stream. Each call adds its part to `held`, strips raw control characters
 * and whatever blanks or byte-order marks lead the file, then copies the text from one "&" to the
 * next and decides on each numeric reference. What cannot be decided yet stays in `held`, so parts
 * must come in order and the last one with `isLast` set.
 */
#include "engine/exchange/xml_repair.h"

#include <algorithm>
#include <charconv>

namespace mvtm {

namespace {

constexpr std::size_t LongestReference = 12; // longer ones are left to the parser

struct Reference
{
    std::uint32_t character = 0;
    std::size_t length = 0; // 0: no reference to a character
};

Reference referenceAt(std::string_view text)
{
    const std::size_t end = text.substr(0, LongestReference).find(';');
    if (!text.starts_with("&#") || end == text.npos)
        return {};
    // The ";" was found at index 2 or later, so text[2] exists.
    const bool isHexadecimal = text[2] == 'x';
    const char *const first = text.data() + (isHexadecimal ? 3 : 2), *const last = text.data() + end;
    Reference reference;
    const auto [stop, error] = std::from_chars(first, last, reference.character, isHexadecimal ? 16 : 10);
    // Refuses "&#;" (no digits), "&#12a;" (stops early) and numbers too large for 32 bits.
    if (first < last && stop == last && error == std::errc())
        reference.length = end + 1;
    return reference;
}

bool isControl(std::uint32_t c)
{
    return c < 0x20 && c != '\t' && c != '\n' && c != '\r';
}

bool isHalf(std::uint32_t c, std::uint32_t firstOfItsKind)
{
    // Clears the low ten bits: 0xD83D becomes 0xD800.
    return (c & ~0x3FFu) == firstOfItsKind;
}

} // namespace

std::string XmlRepair::repair(std::string_view part, bool isLast)
{
    constexpr std::uint32_t High = 0xD800, Low = 0xDC00;
    held += part;
    std::erase_if(held, [](char c) { return isControl(static_cast<unsigned char>(c)); });
    // A part of nothing but blanks is erased whole and leaves hasBegun false, so the next part is
    // trimmed too.
    if (!hasBegun) {
        held.erase(0, held.find_first_not_of(" \t\r\n\xEF\xBB\xBF"));
        hasBegun = !held.empty();
    }
    // A view into `held`, which must not change before the erase at the end.
    const std::string_view text = held;
    std::string result;
    result.reserve(text.size());
    std::size_t position = 0;
    while (position < text.size()) {
        const std::size_t mark = std::min(text.find('&', position), text.size());
        result += text.substr(position, mark - position);
        position = mark;
        // Two references of full length may start here, so a shorter rest waits for the next part.
        if (!isLast && text.size() - mark < 2 * LongestReference)
            break;
        const Reference found = referenceAt(text.substr(mark));
        if (found.length == 0) {
            result += text.substr(mark, 1);
            position += 1;
            continue;
        }
        position += found.length;
        if (isHalf(found.character, High)) {
            // If the second is no low half, only the first is dropped; the next round looks at the
            // second.
            const Reference other = referenceAt(text.substr(position));
            if (other.length > 0 && isHalf(other.character, Low)) {
                position += other.length;
                // 0xD83D and 0xDE00 give 0x10000 + 0xF400 + 0x200 = 0x1F600, written as
                // "&#128512;".
                const std::uint32_t whole =
                    0x10000 + (found.character - High) * 0x400 + other.character - Low;
                result += "&#" + std::to_string(whole) + ";";
            }
        } else if (!isControl(found.character) && !isHalf(found.character, Low)) {
            result += text.substr(mark, found.length);
        }
    }
    held.erase(0, position);
    return result;
}

} // namespace mvtm
