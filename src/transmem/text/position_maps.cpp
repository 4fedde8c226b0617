/*
 * Builds a table once per text, so that Position only has to index it; PosLenW2A::Character
 * searches the table backwards. Position gives 0 for places before or beyond the table.
 */
#include "transmem/text/position_maps.h"

#include "platform/text/cp932.h"

#include <algorithm>

namespace mavo {

namespace {

int elementOrZero(const std::vector<int>& map, std::size_t index)
{
    return index < map.size() ? map[index] : 0;
}

} // namespace

void PosLenW2A::Convert(std::u16string_view text)
{
    std::vector<std::size_t> starts;
    const std::string narrow = platform::toCp932(text, platform::Unmappable::NearEquivalent, &starts).text;
    starts.push_back(narrow.size());
    bytes.clear();
    for (std::size_t unit = 0; unit < text.size(); ++unit) {
        bytes.push_back(static_cast<int>(starts[unit]));
        // A unit without bytes of its own gets its first byte as its last too. "aあb" gives the
        // pairs 0 0, 1 2, 3 3 and then 4 0.
        bytes.push_back(static_cast<int>(std::max(starts[unit] + 1, starts[unit + 1]) - 1));
    }
    bytes.push_back(static_cast<int>(narrow.size()));
    bytes.push_back(0);
}

int PosLenW2A::Position(int character) const
{
    return character < 0 ? 0 : elementOrZero(bytes, 2 * static_cast<std::size_t>(character));
}

int PosLenW2A::Character(int byte) const
{
    // Starts at the closing pair, whose number is that of the units, so a byte at or beyond the
    // narrow end gives the length of the text.
    int character = static_cast<int>(bytes.size() / 2) - 1;
    while (character > 0 && Position(character) > byte)
        --character;
    return character;
}

ByteRange PosLenW2A::Range(int character, int count) const
{
    const int last = character + count - 1;
    return {Position(character),
            last < 0 ? -1 : elementOrZero(bytes, 2 * static_cast<std::size_t>(last) + 1)};
}

PosLenA2W::PosLenA2W(std::string_view text)
{
    int character = 0;
    for (std::size_t byte = 0; byte < text.size(); ++character) {
        const std::size_t length = platform::characterLength(text, byte);
        // Each byte of a character gets its number: "aあb" gives 0 1 1 2, then 3 for the end.
        characters.insert(characters.end(), length, character);
        byte += length;
    }
    characters.push_back(character);
}

int PosLenA2W::Position(int byte) const
{
    return byte < 0 ? 0 : elementOrZero(characters, static_cast<std::size_t>(byte));
}

} // namespace mavo
