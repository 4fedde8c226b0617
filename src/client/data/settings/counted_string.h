// Texts inside binary blocks, as work files hold the values of settings.
//
// A counted string is a u32 (little-endian) with the text's length plus 1, the text, a zero byte, and zero
// bytes up to the next multiple of 4.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

class BlockWriter
{
public:
    void word(std::uint32_t value);
    void PackString(std::string_view text);
    const std::string& block() const { return bytes; }

private:
    std::string bytes;
};

// Reading never leaves the block; what does not fit its own counts reads as nothing and takes nothing.
class BlockReader
{
public:
    explicit BlockReader(std::string_view block) : rest(block) {}
    bool atEnd() const { return rest.empty(); }
    std::optional<std::uint32_t> word();
    std::optional<std::string> UnpackString();

private:
    std::string_view rest;
};
