/*
 * Builds the trie in memory in `nodes`, where links are indices into the vector, and writes it out
 * as one string in which they have become places in the file. The head is made first and stays at
 * index 0, so each walk can start from its child 0. Keys may come in any order, and more can be
 * added after a call of file, which changes nothing.
 */
#include "client/tdic/selection/index/index_writer.h"

#include "client/tdic/selection/index_format.h"

#include <algorithm>

using namespace SelectIndexFormat;

namespace {

void put(std::string& bytes, std::size_t at, std::uint64_t value, int size = 4)
{
    for (int i = 0; i < size; ++i)
        bytes[at + std::size_t(i)] = static_cast<char>(value >> (8 * i));
}

// Gives 1 to 4, not 0 to 3: a key of 4 bytes gets 4 more, so a plain key has a NUL behind it
// whatever its length.
std::size_t paddingOf(std::size_t length)
{
    return 4 - length % 4;
}

} // namespace

SelectIndexWriter::SelectIndexWriter() : nodes{{-1, {0, 0}, {}, 0}} {}

// The link on the key's way where the search ends: at a node that `ends` accepts, or with a link upwards.
template <class Ends> std::size_t& SelectIndexWriter::linkFor(std::string_view key, Ends ends)
{
    std::size_t* link = &nodes[0].children[0];
    for (std::int32_t parentBit = -1; nodes[*link].bit > parentBit && !ends(nodes[*link].bit);) {
        Node& node = nodes[*link];
        parentBit = node.bit;
        link = &node.children[bitOf(key, node.bit) > 0];
    }
    return *link;
}

void SelectIndexWriter::add(std::string_view key, std::uint64_t dictionaries)
{
    key = key.substr(0, longestKey);
    Node& nearest = nodes[linkFor(key, [](std::int32_t) { return false; })];
    if (nearest.key == key) {
        nearest.mask |= dictionaries;
        return;
    }
    // The keys differ, so the loop stops at the latest at the end bit of the shorter one: "ab" and
    // "abc" part at bit 18, the first of byte 2.
    std::int32_t bit = 0;
    while (bitOf(key, bit) == bitOf(nearest.key, bit))
        ++bit;
    const std::size_t own = nodes.size();
    std::size_t& link = linkFor(key, [bit](std::int32_t tested) { return tested > bit; });
    // Both children take the old link before one is turned to the node itself. The link has to be
    // set before push_back, which may move the vector that it lies in.
    Node node{bit, {link, link}, std::string(key), dictionaries};
    node.children[bitOf(key, bit)] = own;
    link = own;
    nodes.push_back(std::move(node));
}

std::string SelectIndexWriter::file(bool isScrambled) const
{
    std::vector<std::size_t> places;
    std::size_t size = headerSize;
    // Links can point forwards, so all places must be known before the first node is written.
    for (const Node& node : nodes) {
        places.push_back(size);
        size += nodeSize + (isScrambled ? 2 : 0) + node.key.size() + paddingOf(node.key.size());
        size += node.key.empty() ? 0 : cellSize;
    }
    std::string bytes(size, '\0');
    std::ranges::copy(magic, bytes.begin());
    put(bytes, headAt, headerSize);
    bytes[keyFormAt] = isScrambled ? scrambledForm : '\0';
    for (std::size_t i = 0; i < nodes.size(); ++i) {
        const Node& node = nodes[i];
        const std::size_t place = places[i], key = place + nodeSize + (isScrambled ? 2 : 0);
        const std::size_t cell = key + node.key.size() + paddingOf(node.key.size());
        put(bytes, place, std::uint32_t(node.bit));
        put(bytes, place + 4, places[node.children[0]]);
        put(bytes, place + 8, places[node.children[1]]);
        put(bytes, place + 12, node.mask & 0xFFFFFFFF);
        if (isScrambled)
            put(bytes, place + nodeSize, node.key.size(), 2);
        std::ranges::copy(isScrambled ? scrambled(node.key) : node.key, bytes.begin() + std::ptrdiff_t(key));
        if (!node.key.empty()) {
            put(bytes, place + 16, cell);
            put(bytes, cell, node.mask >> 32);
        }
    }
    return bytes;
}
