/*
 * Packs numbers and texts into one growing block of bytes and takes them out again from the front.
 * Nothing in a block tells a number from a text, so the reader must ask in the order of writing.
 * It holds a view only, and the block must outlive it.
 */
#include "client/data/settings/counted_string.h"

#include <algorithm>

namespace {

constexpr std::size_t WordSize = 4;

std::uint32_t wordAt(std::string_view bytes)
{
    std::uint32_t value = 0;
    for (std::size_t i = WordSize; i-- > 0;)
        value = value << 8 | static_cast<unsigned char>(bytes[i]);
    return value;
}

} // namespace

void BlockWriter::word(std::uint32_t value)
{
    for (std::size_t i = 0; i < WordSize; ++i)
        bytes += static_cast<char>(value >> 8 * i);
}

void BlockWriter::PackString(std::string_view text)
{
    text = text.substr(0, text.find('\0')); // readers end it there
    word(static_cast<std::uint32_t>(text.size() + 1));
    bytes += text;
    // Adds 1 to 4 zeros, so the zero byte is there even when the text fills its words: 4 letters
    // get 4, 5 letters get 3.
    bytes.append(WordSize - text.size() % WordSize, '\0');
}

std::optional<std::uint32_t> BlockReader::word()
{
    if (rest.size() < WordSize)
        return std::nullopt;
    const std::uint32_t value = wordAt(rest);
    rest.remove_prefix(WordSize);
    return value;
}

std::optional<std::string> BlockReader::UnpackString()
{
    if (rest.size() < WordSize)
        return std::nullopt;
    const std::size_t size = wordAt(rest);
    const std::string_view text = rest.substr(WordSize);
    // The count includes the zero byte, which must be the first one in the text. rest is still
    // unchanged here.
    if (size == 0 || size > text.size() || text.find('\0') != size - 1)
        return std::nullopt;
    const std::size_t filled = (size + WordSize - 1) / WordSize * WordSize;
    // The last text of a block may lack its padding.
    rest = text.substr(std::min(filled, text.size()));
    return std::string(text.substr(0, size - 1));
}
