// An open selection index (index_format.h). It is searched where it lies: a search reads only the nodes on
// its way, and nothing is kept between two.
#pragma once

#include "platform/files/path.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// A key of the index, and the dictionaries that hold it.
struct CtdicKeyHit
{
    std::uint64_t mask;
    std::size_t length; // bytes of the query
};

class CtdicSelectIndex
{
public:
    enum class Mode { Exact, CommonPrefix };
    struct Value
    {
        std::uint32_t value;
        std::size_t length;
    };

    CtdicSelectIndex() = default;
    ~CtdicSelectIndex() { Close(); }
    CtdicSelectIndex(const CtdicSelectIndex&) = delete;
    CtdicSelectIndex& operator=(const CtdicSelectIndex&) = delete;

    // `basePath` is without ".idp". False when there is no complete index.
    [[nodiscard]] bool Open(const platform::Path& basePath);
    void Close();

    // Adds the values of the key, or of every key that the query begins with, the shortest first. False when
    // the file is damaged.
    [[nodiscard]] bool Search(std::string_view query, Mode, std::vector<Value>& hits) const;
    // The same with the values of each key made one mask; keys without dictionaries are left out.
    [[nodiscard]] bool LookUp(std::string_view query, Mode, std::vector<CtdicKeyHit>& hits) const;

private:
    struct Node;
    bool read(std::uint64_t place, std::size_t size, std::string& bytes) const; // fewer at the file's end
    bool readNode(std::uint32_t place, Node&) const;
    bool addValues(const Node&, std::vector<Value>& hits) const;

    int file = -1;
    std::uint32_t head = 0;
    bool isScrambled = false;
};
