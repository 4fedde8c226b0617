/*
 * Walks the trie in the file with one pread for each node, using the open descriptor and the two
 * header facts that Open keeps. Search goes down from the head while the tested bits rise, then
 * compares the whole key, since the walk skips bits on which it did not branch. LookUp runs Search
 * and folds its flat list of values into masks. Without a successful Open, both return false.
 */
#include "client/tdic/selection/select_index.h"

#include "client/tdic/selection/index_format.h"

#include <algorithm>
#include <array>
#include <fcntl.h>
#include <unistd.h>

using namespace SelectIndexFormat;

namespace {

// More values than any writer gives a key: the chain runs in a circle.
constexpr int mostValues = 64;

std::uint32_t number(std::string_view bytes, std::size_t at, std::size_t size = 4)
{
    std::uint32_t value = 0;
    for (std::size_t i = 0; i < size; ++i)
        value |= std::uint32_t(static_cast<unsigned char>(bytes[at + i])) << (8 * i);
    return value;
}

} // namespace

struct CtdicSelectIndex::Node
{
    std::int32_t bit = -1;
    std::array<std::uint32_t, 2> children{};
    std::uint32_t value = 0, next = 0;
    std::string key;
};

bool CtdicSelectIndex::Open(const platform::Path& basePath)
{
    Close();
    platform::Path path = basePath;
    path += ".idp";
    file = open(platform::resolveCase(path).c_str(), O_RDONLY | O_CLOEXEC);
    std::string header;
    // A header of 85 bytes is enough, up to the key form byte. A shorter file, another magic or a
    // state other than 0 closes the file again.
    if (file >= 0 && read(0, headerSize, header) && header.size() > keyFormAt && header.starts_with(magic) &&
        header[stateAt] == 0) {
        head = number(header, headAt);
        isScrambled = header[keyFormAt] == scrambledForm;
        return true;
    }
    Close();
    return false;
}

void CtdicSelectIndex::Close()
{
    if (file >= 0)
        close(file);
    file = -1;
}

bool CtdicSelectIndex::read(std::uint64_t place, std::size_t size, std::string& bytes) const
{
    bytes.resize(size);
    const ssize_t count = pread(file, bytes.data(), size, static_cast<off_t>(place));
    bytes.resize(count > 0 ? std::size_t(count) : 0);
    return count >= 0;
}

bool CtdicSelectIndex::readNode(std::uint32_t place, Node& node) const
{
    std::string bytes;
    // One read takes the node with the longest key, 20 + 2 + 199 bytes. Near the file's end it
    // gives fewer, so the size is checked again once the key's form is known.
    if (!read(place, nodeSize + 2 + longestKey, bytes) || bytes.size() < nodeSize + 1)
        return false;
    node = {std::int32_t(number(bytes, 0)),
            {number(bytes, 4), number(bytes, 8)},
            number(bytes, 12),
            number(bytes, 16),
            {}};
    if (!isScrambled) {
        const std::size_t end = bytes.find('\0', nodeSize);
        if (end == std::string::npos)
            return false;
        node.key = bytes.substr(nodeSize, end - nodeSize);
        return true;
    }
    if (bytes.size() < nodeSize + 2)
        return false;
    const std::size_t length = number(bytes, nodeSize, 2);
    if (length > longestKey || bytes.size() < nodeSize + 2 + length)
        return false;
    node.key = unscrambled(bytes.substr(nodeSize + 2, length));
    return true;
}

bool CtdicSelectIndex::addValues(const Node& node, std::vector<Value>& hits) const
{
    hits.push_back({node.value, node.key.size()});
    std::string cell;
    std::uint32_t next = node.next;
    for (int count = 1; next != 0; ++count) {
        // A key has at most 64 values, the node's own included. On failure, hits may already hold
        // some of them.
        if (count >= mostValues || !read(next, cellSize, cell) || cell.size() < cellSize)
            return false;
        hits.push_back({number(cell, 0), node.key.size()});
        next = number(cell, 4);
    }
    return true;
}

bool CtdicSelectIndex::Search(std::string_view query, Mode mode, std::vector<Value>& hits) const
{
    query = query.substr(0, longestKey);
    const bool findsPrefixes = mode == Mode::CommonPrefix;
    Node node, ending;
    if (file < 0 || !readNode(head, node))
        return false;
    std::int32_t parentBit = node.bit;
    if (!readNode(node.children[0], node))
        return false;
    // Each step needs a higher bit than the last, so links that run in a circle end the walk too.
    while (node.bit > parentBit) {
        const int bit = bitOf(query, node.bit);
        // The query is too short for this bit, and the keys below are longer still, so none of
        // them can match.
        if (bit < 0)
            return true;
        // The query goes on where other keys end.
        if (findsPrefixes && node.bit != 0 && node.bit % 9 == 0 && bit == 0) {
            // Child 1 leads to the key that ends at this byte. With the keys "ab" and "abc", the
            // query "abcd" meets bit 18, adds "ab" from here and goes on to "abc" by child 0.
            if (!readNode(node.children[1], ending))
                return false;
            if (query.starts_with(ending.key) && !addValues(ending, hits))
                return false;
        }
        parentBit = node.bit;
        if (!readNode(node.children[std::size_t(bit)], node))
            return false;
    }
    const bool isFound = findsPrefixes ? query.starts_with(node.key) : query == node.key;
    return !isFound || addValues(node, hits);
}

bool CtdicSelectIndex::LookUp(std::string_view query, Mode mode, std::vector<CtdicKeyHit>& hits) const
{
    std::vector<Value> values;
    if (!Search(query, mode, values))
        return false;
    // Keys found for one query differ in length, so a run of equal lengths is one key: the values
    // {1, 2}, {0, 2}, {4, 3} give mask 1 with length 2 and mask 4 with length 3.
    for (auto first = values.begin(); first != values.end();) {
        const auto end = std::find_if(first, values.end(),
                                      [&](const Value& each) { return each.length != first->length; });
        std::uint64_t mask = first->value;
        if (end - first > 1)
            mask |= std::uint64_t(first[1].value) << 32;
        if (mask != 0)
            hits.push_back({mask, first->length});
        first = end;
    }
    return true;
}
