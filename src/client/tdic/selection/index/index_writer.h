// Makes a selection index (index_format.h) from terms and the dictionaries that hold them.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

class SelectIndexWriter
{
public:
    SelectIndexWriter();
    void add(std::string_view key, std::uint64_t dictionaries); // joined with those that the key has already
    std::string file(bool isScrambled) const;

private:
    struct Node
    {
        std::int32_t bit;
        std::size_t children[2];
        std::string key;
        std::uint64_t mask;
    };
    template <class Ends> std::size_t& linkFor(std::string_view key, Ends ends);
    std::vector<Node> nodes; // the first is the head
};
