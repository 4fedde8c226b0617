// The selection index: which technical dictionaries hold a term. One file for each direction, edsdb.idp and
// jdsdb.idp, made during the build and only read by the editor.
//
// The file is a PATRICIA trie. All numbers are little-endian, all links are places in the file.
//
//     0     "PAIDX" NUL, a state byte (0: complete), a zero byte
//     8     u32 place of the head node; its child 0 is the trie, its key is empty
//     84    'C': keys are counted and scrambled; anything else: plain, ended by NUL
//
//     node  i32 tested bit · u32 child 0 · u32 child 1 · u32 value · u32 place of the next value or 0 ·
//           counted key: u16 length, the bytes · plain key: the bytes, NUL · padding
//     value u32 value · u32 place of the next or 0
//
// A link to a node that tests no higher bit ends a search. The two values of a key are the low and the high
// half of a mask of dictionaries. A dictionary's own bit has the key "    " and its file's name in lower
// case.
#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>

namespace SelectIndexFormat {

constexpr std::string_view magic{"PAIDX\0", 6};
constexpr std::size_t stateAt = 6, headAt = 8, keyFormAt = 84, headerSize = 1024, nodeSize = 20, cellSize = 8;
constexpr std::size_t longestKey = 199;
constexpr char scrambledForm = 'C';

// Nine bits for each byte: whether the key ends before it, then the byte itself, its highest bit first.
// -1 beyond the end.
inline int bitOf(std::string_view key, std::int32_t position)
{
    if (position < 0)
        return 0;
    const auto byte = std::size_t(position) / 9, bit = std::size_t(position) % 9;
    if (byte > key.size() || (byte == key.size() && bit > 0))
        return -1;
    if (bit == 0)
        return byte == key.size();
    return static_cast<unsigned char>(key[byte]) >> (8 - bit) & 1;
}

// Every byte is joined with the stored one behind it, the last with the seed.
constexpr unsigned char seed = 0x5A;
inline std::string scrambled(std::string key)
{
    unsigned char next = seed;
    for (std::size_t i = key.size(); i-- > 0;)
        next = static_cast<unsigned char>(key[i] = static_cast<char>(key[i] ^ next));
    return key;
}
inline std::string unscrambled(std::string stored)
{
    for (std::size_t i = 0; i < stored.size(); ++i)
        stored[i] =
            static_cast<char>(stored[i] ^ (i + 1 < stored.size() ? stored[i + 1] : static_cast<char>(seed)));
    return stored;
}

// A dictionary's own key.
inline std::string dictionaryKey(std::string name)
{
    for (char& c : name)
        if ('A' <= c && c <= 'Z')
            c = static_cast<char>(c - 'A' + 'a');
    return "    " + name;
}

} // namespace SelectIndexFormat
